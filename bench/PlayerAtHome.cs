using System.Diagnostics;
using Crownmere.App;
using Crownmere.Server;

namespace Crownmere.Bench;

/// <summary>A player in his city, with a server of his own.</summary>
sealed class PlayerAtHome : IDisposable
{
    static readonly TimeSpan s_frame = TimeSpan.FromSeconds(1 / 30.0), s_patience = TimeSpan.FromMinutes(1);

    readonly string m_saves = Directory.CreateTempSubdirectory("crownmere-").FullName;
    readonly GameServer m_server;

    /// <param name="frame">Runs one frame of the game.</param>
    /// <param name="veteran">Late in the game, when all is open, and not new.</param>
    public PlayerAtHome(Action frame, bool veteran = false)
    {
        m_server = new(new() { SaveFolder = m_saves, Veterans = veteran });
        m_server.Start().Wait();
        World.Reset();
        LayoutSources.Read();
        GlobalManager.LogWriter = static (_, _) => { };
        BuiltIn.Change("server", m_server.ClientSettings);
        Desktop.Resize(720, 1280);
        // A newcomer's story would stand before the city, and what is new today over it.
        GuideManager.IsOff = CityMgr.IsVisit = true;
        StartScene.Build();
        GlobalManager.Begin();
        ComeHome(frame);
    }

    /// <summary>A frame that lasts as long as the game believes, as a player's do.</summary>
    public static void Live(Action frame)
    {
        var start = Stopwatch.GetTimestamp();
        frame();
        var rest = s_frame - Stopwatch.GetElapsedTime(start);
        if (rest > TimeSpan.Zero) Thread.Sleep(rest);
    }

    /// <summary>
    /// The server answers in its own time. Frames without pictures are so quick that hours of the game would pass meanwhile, and it would
    /// give up waiting.
    /// </summary>
    static void ComeHome(Action frame)
    {
        for (var start = Stopwatch.GetTimestamp(); !UIMgr.instance.IsUIActive("MainCityUI");)
        {
            if (Stopwatch.GetElapsedTime(start) > s_patience) throw new TimeoutException("The player didn't come home.");
            Live(frame);
        }
    }

    public void Dispose()
    {
        World.Reset();
        m_server.Stop().Wait();
        Directory.Delete(m_saves, recursive: true);
    }
}

using Crownmere.App;
using Crownmere.Server;

namespace Crownmere.Bench;

/// <summary>A player in his city, with a server of his own.</summary>
sealed class PlayerAtHome : IDisposable
{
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
        // A newcomer's story would stand before the city.
        GuideManager.IsOff = true;
        StartScene.Build();
        GlobalManager.Begin();
        while (!UIMgr.instance.IsUIActive("MainCityUI")) frame();
    }

    public void Dispose()
    {
        World.Reset();
        m_server.Stop().Wait();
        Directory.Delete(m_saves, recursive: true);
    }
}

/*
 * Sets up the game's global state, starts the judge's routine, then steps the world on the calling
 * thread. Run returns only once `leave` is cancelled, by its owner or by the game through
 * CloseProgram.
 */
using System.Diagnostics;

namespace Crownmere.App;

/// <summary>The game as a judge, without window or player: fights battles again that players have reported to a server.</summary>
static class Verifier
{
    const int QueryNumber = 10, QuerySeconds = 2, PauseMilliseconds = 10;

    public static void Run(string server, CancellationTokenSource leave)
    {
        PlayerPrefs.Open(null);
        SecretStore.Keeper = null;
        // Ends in exactly one slash: "host" and "host//" both become "host/".
        ResourceManager.battleServerConfig = JsonTree.Create("server_url", server.TrimEnd('/') + "/", "query_num", QueryNumber,
            "query_interval", QuerySeconds, "is_log_detail", true);
        StartScene.Build();
        GlobalManager.BringToLife();
        GlobalManager.CloseProgram = leave.Cancel;
        var judge = GlobalManager.root.AddComponent<BattleServerMgr>();
        judge.StartRoutine(judge.Begin());

        for (var last = Stopwatch.GetTimestamp(); !leave.IsCancellationRequested;)
        {
            var now = Stopwatch.GetTimestamp();
            // Passes the real time since the last step, so pauses and slow steps count too.
            World.Step((float)Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
            Thread.Sleep(PauseMilliseconds);
        }
        GlobalManager.AppQuit();
    }
}

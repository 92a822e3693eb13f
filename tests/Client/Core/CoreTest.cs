using System.Runtime.CompilerServices;

namespace Crownmere.Tests;

/// <summary>A fresh world with the server's clock on its root, a clock that only the test moves, and the errors of the log.</summary>
[Collection("World")]
public abstract class CoreTest : IDisposable
{
    protected const float Frame = 1 / 30f;

    protected CoreTest()
    {
        Hooks.Restore();
        World.Reset();
        GlobalManager.currentScene = new();
        ForgetBattles();
        PlayerPrefs.Open(null);
        OtherManager.Reload();
        UIShowWebLog.Folder = Path.Combine(Path.GetTempPath(), "crownmere-logs");
        // "GAME_LANGUAGE=de ./test --filter ScreenTour" looks whether that language fits on all screens.
        DeviceLanguage.Code = Environment.GetEnvironmentVariable("GAME_LANGUAGE") ?? "en";
        DeviceClock.Provider = Clock;
        GlobalManager.random = new(Luck.Of(this));
        GlobalManager.LogWriter = (line, isError) => { if (isError) Errors.Add(line); };
        World.Report = ex => GlobalManager.LogException(ex);
        Root = new GameObject("Root");
        Root.AddComponent<TimeMgr>();
    }

    protected ManualClock Clock { get; } = new();

    protected List<string> Errors { get; } = [];

    protected GameObject Root { get; }

    public virtual void Dispose()
    {
        World.Reset();
        ResourceManager.serverConfig = new();
        DeviceClock.Provider = TimeProvider.System;
    }

    /// <summary>Runs frames of a 30 Hz screen; the device's clock goes along.</summary>
    protected void Run(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            Clock.Advance(Frame);
            World.Step(Frame);
        }
    }

    protected void RunSeconds(float seconds) => Run((int)MathF.Round(seconds / Frame));

    /// <summary>Runs frames until something has happened beside the game too.</summary>
    protected void RunUntil(Func<bool> isSo, [CallerArgumentExpression(nameof(isSo))] string what = "") =>
        Patience.Until(isSo, () => Run(1), what, () => string.Join('\n', Errors));

    /// <summary>An earlier test may have left one in the middle.</summary>
    static void ForgetBattles()
    {
        GlobalManager.battleTimeMgr.Init();
        CombatStatMgr.instance.EndCombat(0);
        BattleMgr.instance?.SetIsNoGraphics(false);
        BattleMgr.instance?.SetNoWinnerAni(false);
    }
}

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
        GlobalManager.SELF_IN_ANCIENT = false;
        PlayerPrefs.Open(null);
        UIShowWebLog.Folder = Path.Combine(Path.GetTempPath(), "crownmere-logs");
        // "GAME_LANGUAGE=de ./test --filter ScreenTour" looks whether that language fits on all screens.
        DeviceLanguage.Code = Environment.GetEnvironmentVariable("GAME_LANGUAGE") ?? "en";
        DeviceClock.Provider = Clock;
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
        DeviceClock.Provider = TimeProvider.System;
    }

    /// <summary>Runs frames of a 30 Hz screen; the device's clock goes along.</summary>
    protected void Run(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            Clock.UtcNow = Clock.UtcNow.AddSeconds(Frame);
            World.Step(Frame);
        }
    }

    protected void RunSeconds(float seconds) => Run((int)MathF.Round(seconds / Frame));

    /// <summary>Runs frames until something has happened beside the game too.</summary>
    protected void RunUntil(Func<bool> isSo, [CallerArgumentExpression(nameof(isSo))] string what = "") =>
        Patience.Until(isSo, () => Run(1), what, () => string.Join('\n', Errors));

    protected sealed class ManualClock : TimeProvider
    {
        public DateTime UtcNow { get; set; } = new(2024, 3, 10, 12, 0, 0, DateTimeKind.Utc);

        public TimeSpan Offset { get; set; }

        public override DateTimeOffset GetUtcNow() => new(UtcNow);

        public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.CreateCustomTimeZone("test", Offset, null, null);
    }
}

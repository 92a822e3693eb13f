using Crownmere.App;

namespace Crownmere.Bench;

/// <summary>
/// What the game with its server takes when every screen was open once and the player rests, and what one more round adds. Pictures
/// count, also those that a graphics card would hold. Wants a display.
/// </summary>
sealed class MemoryFigures : IFigures
{
    /// <summary>So many frames may pass until a screen opens; battles are loaded first.</summary>
    const int MostFrames = 200;

    /// <summary>A list that has to grow lasts for many rounds, and so does what the server remembers of them.</summary>
    const int MoreRounds = 2;

    public IEnumerable<Figure> Measure()
    {
        if (!GameWindow.HasDisplay)
        {
            Console.WriteLine("no display: the memory is left out");
            yield break;
        }
        using var stage = new Stage();
        using var home = new PlayerAtHome(stage.Frame, veteran: true);
        OpenAll(stage);
        // His rest begins with the last thing that he does. Models of heroes are kept for some seconds of the real clock, so his frames may
        // not be quicker than a player's: the housekeeper would come before those are dropped.
        Touches.Move(0, 0, 0);
        for (var start = Time.RealNow; Time.RealNow < start + Housekeeper.RestSeconds + 1;) PlayerAtHome.Live(stage.Frame);
        yield return new("own memory at rest after all screens were open", OwnBytes() / 1e6, 520, "MB");
        yield return new("memory that one more round takes", Enumerable.Range(0, MoreRounds).Min(_ => More()) / 1e6, 3, "MB");

        long More()
        {
            var before = InUse();
            OpenAll(stage);
            return Math.Max(0, InUse() - before);
        }

        // The pictures have a limit of their own.
        static long InUse() => GC.GetTotalMemory(forceFullCollection: true);
    }

    /// <summary>Without what lies unchanged on disk too, such as libraries: the system drops that when it wants the room.</summary>
    static long OwnBytes()
    {
        const string summary = "/proc/self/smaps_rollup";
        if (!File.Exists(summary)) return Environment.WorkingSet;
        var kilobytes = File.ReadLines(summary).Skip(1).Select(static line => line.Split([':', ' '], StringSplitOptions.RemoveEmptyEntries))
            .ToDictionary(static line => line[0], static line => long.Parse(line[1]));
        return (kilobytes["Rss"] - kilobytes["Shared_Clean"] - kilobytes["Private_Clean"]) * 1024;
    }

    static void OpenAll(Stage stage)
    {
        foreach (var name in Samples.Names.Order().ToList())
        {
            Samples.Open(name);
            Wait(stage, () => UIMgr.instance.IsUIActive(Samples.ScreenOf(name)));
            // It asks for its pictures when it is drawn, and for some when the server has answered.
            stage.Frame();
            stage.Frame();
            stage.Until(static () => true);
            stage.Frame();
            foreach (var open in GlobalManager.uiRoot.Children.Where(static one => one.ActiveSelf && one.GetComponent<XUI>() is not null)
                .ToList())
                UIMgr.instance.CloseUI(open.Name);
            if (GlobalManager.currentState is { name: not GlobalManager.SN_CITY } elsewhere)
                elsewhere.ReturnToLastUI();
            Wait(stage, static () => GlobalManager.currentState is CityState { isStartOK: true });
            UIMgr.instance.ShowUI("MainCityUI");
        }
    }

    static void Wait(Stage stage, Func<bool> done)
    {
        for (var i = 0; i < MostFrames && !done(); i++) stage.Frame();
    }
}

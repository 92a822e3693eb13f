using System.Diagnostics;

namespace Crownmere.Bench;

/// <summary>How long a player waits for a window: one of 400 elements, the main one, and the slowest of the game.</summary>
sealed class ScreenFigures : IFigures
{
    const string Name = "BenchUI";
    const float Frame = 1 / 30f;

    /// <summary>So many frames may pass until a screen opens: the land or a battle comes first.</summary>
    const int MostFrames = 200;

    static readonly DrawList s_list = new();

    public IEnumerable<Figure> Measure()
    {
        World.Reset();
        GlobalManager.LogWriter = static (_, _) => { };
        StartScene.Build();
        GlobalManager.root.AddComponent<UIMgr>();
        var row =
            """
            <row name="row" height="40" sprite="row" gap="8">
              <icon icon="Barley" size="28 28"/><label name="name" text="Grain"/>
              <box name="Get" size="80 34" sprite="button_teal" add="Button Collider"/>
            </row>
            """;
        Layouts.Add(Name, $"""
            <screen name="{Name}" class="XUI">
              <window name="UI" size="600 1060" title="Bag">
                <scroll name="Panel">
                  <column name="list" height="4000" top="0">{string.Concat(Enumerable.Repeat(row, 100))}</column>
                </scroll>
              </window>
            </screen>
            """);
        World.Step(0.02f);

        yield return new("building, opening and destroying a screen", Meter.Milliseconds(static () =>
        {
            Open();
            UIMgr.instance.ResetAllUI();
            World.Step(0.02f);
        })[0], 50, "ms");
        yield return new("opening a screen again and closing it", Meter.Milliseconds(static () =>
        {
            Open();
            UIMgr.instance.CloseUI(Name);
            World.Step(0.02f);
        })[0], 5, "ms");

        using var home = new PlayerAtHome(Step, veteran: true);
        var main = UIMgr.instance.GetUI(UIMain.Name)!.GetComponent<UIMain>()!;
        yield return new("showing the main screen anew after a reply", Meter.Milliseconds(main.UpdateUI)[0], 2, "ms");

        // Only those who work on the game see the gallery.
        var times = Samples.Names.Except(["GalleryUI"]).ToArray()
            .Select(static name => (Name: name, Again: Reopen(name), First: Build(name))).ToList();
        var (first, again) = (times.MaxBy(static one => one.First), times.MaxBy(static one => one.Again));
        yield return new($"opening {first.Name} for the first time, the slowest of all", first.First, 50, "ms");
        yield return new($"opening {again.Name} again, the slowest of all", again.Again, 5, "ms");
    }

    /// <summary>Milliseconds until a screen shows that has to be built. Its code is compiled already, as it is for players.</summary>
    static double Build(string name)
    {
        var best = double.MaxValue;
        for (var round = 0; round < 2; round++)
        {
            UIMgr.instance.ResetAllUI("MainCityUI");
            Rest();
            best = Math.Min(best, Open(name));
        }
        Leave(name);
        return best;
    }

    /// <summary>
    /// Milliseconds until a screen shows again what it showed before, where the player is already: the best of several times.
    /// </summary>
    static double Reopen(string name)
    {
        var screen = Samples.ScreenOf(name);
        Samples.Open(name);
        for (var i = 0; i < MostFrames && !UIMgr.instance.IsUIActive(screen); i++) Step();
        Rest();
        var best = double.MaxValue;
        for (var round = 0; round < 4; round++)
        {
            UIMgr.instance.CloseUI(screen);
            Rest();
            var start = Stopwatch.GetTimestamp();
            UIMgr.instance.ShowUI(screen, null);
            Step();
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            Rest();
        }
        Leave(name);
        return best;
    }

    static double Open(string name)
    {
        var start = Stopwatch.GetTimestamp();
        Samples.Open(name);
        Step();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    static void Leave(string name)
    {
        UIMgr.instance.CloseUI(Samples.ScreenOf(name));
        Rest();
        if (!UIMgr.instance.IsUIActive("MainCityUI")) UIMgr.instance.ShowUI("MainCityUI");
    }

    /// <summary>Long enough for a window to open or close.</summary>
    static void Rest()
    {
        for (var i = 0; i < 12; i++) Step();
    }

    static void Step() => World.Step(Frame, static () => Panel.DrawAll(s_list));

    static void Open()
    {
        UIMgr.instance.ShowUI(Name);
        World.Step(0.02f, static () => { });
    }
}

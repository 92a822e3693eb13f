namespace Crownmere.Bench;

/// <summary>How long a player waits for a window of 400 elements.</summary>
sealed class ScreenFigures : IFigures
{
    const string Name = "BenchUI";

    public IEnumerable<Figure> Measure()
    {
        World.Reset();
        GlobalManager.LogWriter = static (_, _) => { };
        StartScene.Build();
        GlobalManager.root.AddComponent<UIMgr>();
        var row = """<row name="row" height="40" sprite="row" gap="8"><icon icon="Barley" size="28 28"/><label name="name" text="Grain"/><box name="Get" size="80 34" sprite="button_teal" add="Button Collider"/></row>""";
        Layouts.Add(Name, $"""
            <screen name="{Name}" class="XUI">
              <window name="UI" size="600 1060" title="Bag"><scroll name="Panel"><column name="list" height="4000" top="0">{string.Concat(Enumerable.Repeat(row, 100))}</column></scroll></window>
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
    }

    static void Open()
    {
        UIMgr.instance.ShowUI(Name);
        World.Step(0.02f, static () => { });
    }
}

/*
 * Asks that scrolling a long list costs at most 20% more than scrolling a short one, for plain
 * rows and for chat lines. Measure sets up a bare world and registers each layout before a screen
 * is built from it by name. Long and Talk fill a list and return an action made by Scroll, which
 * moves the view, steps the world and draws into the one shared draw list. The last figure times
 * layout alone.
 */
namespace Crownmere.Bench;

/// <summary>Lists under the finger: a long one against a short one, and laying out elements.</summary>
public sealed class ListFigures : IFigures
{
    const string Row =
        """
        <row name="row" size="560 62" sprite="row" gap="8">
          <icon icon="Barley" size="28 28"/><label name="name" text="Grain"/>
          <box size="80 34" sprite="button_teal" add="Button Collider"/>
        </row>
        """;

    static readonly DrawList s_list = new();

    public IEnumerable<Figure> Measure()
    {
        World.Reset();
        GlobalManager.LogWriter = static (_, _) => { };
        StartScene.Build();
        GlobalManager.root.AddComponent<UIMgr>();
        Layouts.Add("LongUI", $"""
            <screen name="LongUI" class="XUI">
              <templates>{Row}</templates><longlist name="list" size="600 900" m_element="@row"/>
            </screen>
            """);
        Layouts.Add("ShortUI", $"""
            <screen name="ShortUI" class="XUI">
              <templates>{Row}</templates><list name="list" size="600 900" m_element="@row"/>
            </screen>
            """);
        World.Step(0.02f);

        var (few, many) = (Long(50), Long(10_000));
        var times = Meter.Milliseconds(many, few);
        // Milliseconds times 1000 are microseconds, and times 1200 the same plus 20%. If 50 rows
        // take 0.5 ms, the goal is 600 µs.
        yield return new("a frame of scrolling 10,000 rows (goal: 50 rows, +20%)", times[0] * 1000, times[1] * 1200, "µs");

        Layouts.AddAssembly(typeof(TalkScreen).Assembly);
        Layouts.Add("TalkUI", $"""
            <screen name="TalkUI" class="TalkScreen" line="@row"><templates>{Row}</templates>
              <scroll name="view" size="600 900" ScrollView.ContentOrigin="Bottom"><XBubbleList name="list" size="560 10"/></scroll>
            </screen>
            """);
        times = Meter.Milliseconds(Talk(500), Talk(20));
        yield return new("a frame of scrolling 500 lines of chat (goal: 20 lines, +20%)", times[0] * 1000, times[1] * 1200, "µs");

        var list = UIMgr.instance.ShowUI("ShortUI")!.GetWidget<XList>("list");
        list.Resize(100);
        // Only the layout is timed; making the 100 elements happened before.
        yield return new("laying out 100 elements", Meter.Milliseconds(() => list.Layout(false))[0] * 1000, 200, "µs");
    }

    /// <summary>A frame in which a list of so many rows moves by half a row, back and forth.</summary>
    static Action Long(int count)
    {
        var screen = LayoutOf("LongUI");
        var list = screen.GetWidget<XScrollList>("list");
        // The remainder keeps each label to one or two digits, so row 9,912 shows 12 and costs no
        // more text than a row of the short list.
        list.m_cb = static (index, row, _) => row.GetWidget<Label>("name").SetInt(index % 100);
        list.Resize(count);
        return Scroll(screen.GetWidget<ScrollView>("list"), 100, 2000);
    }

    /// <summary>The same for lines of different heights, the newest at the bottom.</summary>
    static Action Talk(int count)
    {
        var screen = LayoutOf("TalkUI");
        var list = screen.GetWidget<XBubbleList>("list");
        for (var i = 0; i < count; i++)
            list.Add(screen.GetComponent<TalkScreen>()!.line, isNewest: true);
        list.Stack();
        list.ShowEnd();
        var view = screen.GetWidget<ScrollView>("view");
        // Read after ShowEnd, because the place where the view rests at its end is the upper limit
        // of the swing; the lower one lies 500 units before it.
        var end = (int)view.gameObject.LocalPosition.Y;
        return Scroll(view, end - 500, end);
    }

    /// <summary>
    /// The direction lives in the returned action, so each action swings on its own. It turns only
    /// beyond a limit: with a high of 2000, a view at 2015 goes to 1984 and keeps moving by -31
    /// until it is below the low limit.
    /// </summary>
    static Action Scroll(ScrollView view, int low, int high)
    {
        var by = 31;
        return () =>
        {
            var y = view.gameObject.LocalPosition.Y;
            by = y < low ? 31 : y > high ? -31 : by;
            view.MoveRelative(new(0, by, 0));
            World.Step(0.02f, static () => Panel.DrawAll(s_list));
        };
    }

    static GameObject LayoutOf(string name) => Layouts.Find(name)!.Build(GlobalManager.uiRoot);
}

public sealed class TalkScreen : XUI
{
    public Template line = null!;
}

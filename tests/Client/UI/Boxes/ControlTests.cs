/*
 * Drives check boxes, page buttons and drop-down lists by taps and by their setters, and collects
 * what they report in a list. Comparing the whole list shows the order of the reports and also
 * that nothing else was reported.
 */
namespace Crownmere.Tests;

/// <summary>Check boxes, pages, lists that drop down and tabs.</summary>
public sealed class ControlTests : BoxTest
{
    [Fact]
    public void A_check_box_tells_what_the_player_changes()
    {
        var (screen, check) = Show<XCheckBox>("""<check name="it" text="Fixed" add="XCheckBox"/>""");
        var told = new List<bool>();
        check.Init(true);
        check.SetListener(told.Add);
        Step();
        // Init sets the state silently, even with a listener in place, whereas SetCheck below
        // reports as a tap does.
        check.Init(true);
        Assert.Empty(told);

        Tap(screen, "it");
        check.SetCheck(true);
        Assert.Equal([false, true], told);

        check.SetDisable(true);
        Tap(screen, "it");
        Assert.Equal([false, true, true], told);
        // Once disabled, the box keeps its tick in spite of the tap, though the listener has heard
        // true once more.
        Assert.True(check.isCheck && check.GetComponent<Toggle>()!.Value);
    }

    [Fact]
    public void Pages_turn_within_their_number()
    {
        var (screen, pages) = Show<XPageBtn>("""<pages name="it"/>""");
        var told = new List<int>();
        pages.ChangeCb = told.Add;
        pages.Max = 2;
        Tap(screen, "left");
        Tap(screen, "right");
        Tap(screen, "right");
        // From here taps change nothing, so the label stays at 2/2. Without any pages the current
        // number drops to 0 too.
        pages.CanClick = false;
        Tap(screen, "left");
        Assert.Equal([1, 2], told);
        Assert.Equal("2/2", Text(screen, "page"));
        pages.Max = 0;
        Assert.Equal("0/0", Text(screen, "page"));
    }

    [Fact]
    public void One_list_of_a_group_is_open_at_a_time()
    {
        var screen = Show("""
            <drop_list name="a" top="0" defaultIndex="2"/><drop_list name="b" top="200"/>
            <drop_list name="other" top="400" dropListGroup="2"/>
            """);
        var calls = new List<string>();
        screen.GetWidget<XDropList>("a").SetInfo(["w", "x", "y", "z"],
            ps => calls.Add("show " + ps.GetString("data")), ps => calls.Add("choose " + ps.GetString("data")));
        screen.GetWidget<XDropList>("b").SetInfo([1, 2], null, null);
        screen.GetWidget<XDropList>("other").SetInfo([1, 2], null, null);
        // The default index counts from zero, so 2 is "y". It is chosen while the list is being
        // filled, just before its own entry is shown.
        Assert.Equal(["show w", "show x", "choose y", "show y", "show z"], calls);

        // This list has a group of its own and must still be open after "a" opens, while "a" and
        // "b" close each other.
        Tap(screen, "other");
        Tap(screen, "a");
        Assert.Equal(("shown", "", "shown"),
            (Shown(screen, "room/a/drop"), Shown(screen, "room/b/drop"), Shown(screen, "room/other/drop")));
        Tap(screen, "b");
        Assert.Equal(("", "shown"), (Shown(screen, "room/a/drop"), Shown(screen, "room/b/drop")));

        Tap(screen, "a");
        // Choosing an entry reports it, keeps it as selectItem and folds the list away.
        Touches.Click(screen.GetWidget<XDropList>("a").dropList![0].gameObject);
        Assert.Equal(("choose w", "w", ""),
            (calls[^1], screen.GetWidget<XDropList>("a").selectItem!.GetString("data"), Shown(screen, "room/a/drop")));
    }
}

/*
 * Checks how screens open, close, cover each other and come back, including the back key, modal
 * shades, depths, the history, the queue of pop-ups and rebuilt layouts. The constructor registers
 * small layouts that differ in their m_ settings, nearly all of them run by TestScreen. TestScreen
 * writes its events to one static list, which the Log property hands out and empties, so each
 * check sees what happened since the last reading. RestlessScreen serves the one test about
 * overtaken questions.
 */
namespace Crownmere.Tests;

/// <summary>Writes down what happens to it.</summary>
public class TestScreen : XUI
{
    /// <summary>
    /// Shared by all TestScreen instances, so entries stand in the order of events across screens;
    /// the constructor of UIMgrTests clears what an earlier test left.
    /// </summary>
    public static List<string> Log { get; } = [];

    public override void OnStart() => Log.Add(uiName + " start");

    /// <summary>
    /// TrimEnd drops the blank that remains when the screen was opened without an "n".
    /// </summary>
    public override void OnShow(XEvent e) => Log.Add($"{uiName} show {e.ps.GetString("n")}".TrimEnd());

    public override void OnRestore(XEvent e)
    {
        Log.Add(uiName + " restore");
        base.OnRestore(e);
    }

    public override void OnClose(XEvent e) => Log.Add(uiName + " close");
}

/// <summary>Asks for something else as soon as it shows that it has asked.</summary>
public sealed class RestlessScreen : XUI
{
    public List<UIEventCallback> Questions { get; } = [];

    public string Answer { get; private set; } = "";

    public override void OnShow(XEvent e) => Ask(isFirst: true);

    /// <summary>
    /// AskAnew calls the handler with null before it passes the question to Questions.Add. The
    /// first null makes the handler ask again from inside, so the inner, newer question reaches the
    /// list first, at index 0, and the outer one follows at index 1. The inner call has isFirst
    /// false, which ends the recursion.
    /// </summary>
    void Ask(bool isFirst) => AskAnew(Questions.Add, reply =>
    {
        Answer = reply?.GetString("of") ?? "";
        if (reply is null && isFirst)
            Ask(isFirst: false);
    });
}

public sealed class UIMgrTests : ScreenTest
{
    public UIMgrTests()
    {
        TestScreen.Log.Clear();
        Layouts.AddAssembly(typeof(TestScreen).Assembly);
        Layout("PageA", """m_uiType="FULL_SCREEN" m_isNeedGoBack="yes" """);
        Layout("PageB", """m_uiType="FULL_SCREEN" m_isNeedGoBack="yes" """);
        Layout("MainCityUI", """m_uiType="FULL_SCREEN" """);
        Layout("PopX", """m_isNeedGoBack="yes" """);
        Layout("Soft", """m_animationMode="ALPHA" m_modal="MODAL_WITH_DARK" """);
        Layout("Growing", """m_animationMode="SCALE" """);
        Layout("NetworkLoadingUI", """m_uiType="TOP" """);
        Layout("Feast", """m_uiType="TOP" m_modal="MODAL_WITH_DARK" """);
        Layout("Curtain", """m_uiType="LoadingUI" """);
        foreach (var name in (string[])["One", "Two"])
            Layout(name, """m_mutexGroup="pair" """);
        // Five more than the twenty closed screens that are kept, so the limit can be seen to
        // work.
        for (var i = 0; i < 25; i++)
            Layout("Pop" + i, "");
        Layout("TaskRewardUI", "");
        Layout("SwitchUI", "");
        Step();
    }

    /// <summary>
    /// Reading empties the list. A test that needs the same entries twice has to keep the returned
    /// copy.
    /// </summary>
    static List<string> Log
    {
        get
        {
            List<string> log = [.. TestScreen.Log];
            TestScreen.Log.Clear();
            return log;
        }
    }

    [Fact]
    public void A_screen_starts_once_and_is_shown_at_each_opening()
    {
        Screens.ShowUI("PopX", JsonTree.Create("n", 1));
        // A screen opened for the first time starts and shows in the next frame. Once it exists,
        // ShowUI calls OnShow at once, as the check without a Step further down proves.
        Assert.Empty(Log);
        Step();
        Assert.Equal(["PopX start", "PopX show 1"], Log);

        Screens.CloseUI("PopX");
        Screens.ShowUI("PopX", JsonTree.Create("n", 2));
        Assert.Equal(["PopX close", "PopX show 2"], Log);

        // Null data means the data of the last opening, so "show 2" comes again. As the screen is
        // still open, there is neither a close nor a second start.
        Screens.ShowUI("PopX", null);
        Assert.Equal(["PopX show 2"], Log);
    }

    [Fact]
    public void Only_the_answer_to_the_last_question_is_shown()
    {
        Layouts.Add("RestlessUI", """<screen name="RestlessUI" class="RestlessScreen"/>""");
        Step();
        var screen = Open("RestlessUI").GetComponent<RestlessScreen>()!;
        // The second question is on its way before the first.
        screen.Questions[0](JsonTree.Create("of", "second"));
        screen.Questions[1](JsonTree.Create("of", "first"));
        // The late answer to the outer question must be dropped, though it arrives last.
        Assert.Equal("second", screen.Answer);
    }

    [Theory]
    [InlineData("Soft")]
    [InlineData("Growing")]
    public void A_closing_screen_that_is_opened_again_stays(string name)
    {
        var screen = Open(name);
        Screens.CloseUI(name);
        Step(0.05f);
        // OnClose waits for the end of the closing animation, which still runs after 0.05 seconds.
        Assert.DoesNotContain(name + " close", Log);

        // Opening stops the running animation. The wait of 0.5 seconds would be long enough for a
        // forgotten one to finish and switch the screen off, or to leave its alpha below 1.
        Screens.ShowUI(name);
        Step(0.5f);
        Assert.True(screen.Active);
        Assert.Equal(1, screen.GetComponent<Panel>()!.Alpha);

        Screens.CloseUI(name);
        Step(0.5f);
        Assert.False(screen.Active);
        Assert.Contains(name + " close", Log);
    }

    [Fact]
    public void A_page_hides_all_others_but_loading_screens_and_tells_nobody()
    {
        var told = 0;
        Screens.eventService.SetEventListener("ui_close", null, _ => told++);
        Open("PageA");
        Open("PopX");
        Open("Curtain");
        Open("PageB");

        Assert.Equal((false, false, true, true), (Shown("PageA"), Shown("PopX"), Shown("Curtain"), Shown("PageB")));
        // PageB hides PageA and PopX without a ui_close event; an explicit CloseUI sends one.
        Assert.Equal(0, told);
        Screens.CloseUI("PageB");
        Assert.Equal(1, told);
    }

    [Fact]
    public void Screens_of_one_group_take_turns()
    {
        Open("PopX");
        Open("One");
        Open("Two");
        // One and Two share the mutex group "pair", so Two drives out One. PopX has no group and
        // stays.
        Assert.Equal((true, false, true), (Shown("PopX"), Shown("One"), Shown("Two")));
    }

    [Fact]
    public void The_back_key_closes_the_newest_window_first()
    {
        Open("One");
        Open("PopX");
        // Opened last but of type TOP and without a shade, so the back key passes over it both
        // times.
        Open("NetworkLoadingUI");

        PressBack();
        Assert.Equal((true, false, true), (Shown("One"), Shown("PopX"), Shown("NetworkLoadingUI")));
        PressBack();
        Assert.Equal((false, true), (Shown("One"), Shown("NetworkLoadingUI")));
    }

    /// <summary>His lord has risen in a fight, and he reads of it over the window that he has asked for there.</summary>
    [Fact]
    public void The_back_key_closes_no_window_under_the_shade_of_another()
    {
        Open("Feast");
        Open("PopX");
        PressBack();
        // PopX was opened later, yet Feast is of type TOP with a shade and lies over it, so Feast
        // has to go first.
        Assert.Equal((false, true), (Shown("Feast"), Shown("PopX")));
    }

    [Fact]
    public void A_tap_beside_a_modal_window_stops_at_its_shade()
    {
        var below = Open("One");
        var screen = Open("Soft");
        // The box of 400 by 300 sits in the middle of 640 by 1138 and covers x 120 to 520 and y
        // 419 to 719. The point (5, 5) therefore meets the shade, and (320, 500) meets the box.
        Assert.Equal(XScreenModalShade.screenModalShadeName, Touches.Under(new(5, 5))!.Name);
        Assert.Equal("UI", Touches.Under(new(320, 500))!.Name);
        Tap(screen, "Close");
        Step(0.5f);
        Assert.False(screen.Active);
        Tap(below, "Close");
        Assert.False(below.Active);
    }

    [Fact]
    public void The_newest_screen_lies_in_front_and_gives_its_place_back()
    {
        var (one, popup) = (Open("One"), Open("PopX"));
        Assert.Equal(UIMgr.GetDepth(one) + 20, UIMgr.GetDepth(popup));
        // Showing the foremost screen again must not lift it by another 20.
        Screens.ShowUI("PopX");
        Assert.Equal(UIMgr.GetDepth(one) + 20, UIMgr.GetDepth(popup));
        Open("NetworkLoadingUI");
        // The left side is worked out before Open runs. Growing lies 20 above PopX, not above
        // NetworkLoadingUI, so a TOP screen doesn't raise the depth of ordinary ones.
        Assert.Equal(UIMgr.GetDepth(popup) + 20, UIMgr.GetDepth(Open("Growing")));
        Screens.CloseUI("PopX");
        Assert.Equal(0, UIMgr.GetDepth(popup));
    }

    [Fact]
    public void What_the_player_has_opened_over_a_screen_closes_with_it_but_no_reward()
    {
        Open("Pop1");
        Open("Pop2");
        Open("Pop3");
        // Comes from the queue and not from the player, so it doesn't belong to the screens opened
        // over Pop2.
        UIShowQueueMgr.instance!.ShowUI("SwitchUI");
        Step(0.1f);
        Screens.ShowUI("Pop4");
        Step();
        Screens.FindUI("Pop2")!.GetComponent<XUI>()!.CloseUI();
        // Pop3 was opened over Pop2 and closes with it. SwitchUI stays, and so does Pop4, which
        // was opened after it; Pop1 lies below and isn't touched.
        Assert.Equal(["Pop1", "Pop4", "SwitchUI"],
            ((string[])["Pop1", "Pop2", "Pop3", "Pop4", "SwitchUI"]).Where(Screens.IsUIActive));
    }

    [Fact]
    public void Going_back_shows_the_page_before_with_its_pop_up()
    {
        Open("PageA", "n", 1);
        Open("PopX", "n", 2);
        Open("PageB", "n", 3);
        // Throws away the entries of the three openings, so the next check sees just the way back.
        _ = Log;

        UIOpenRecordMgr.instance.BackToLastUI();
        Step(0.2f);

        Assert.Equal((true, true, false), (Shown("PageA"), Shown("PopX"), Shown("PageB")));
        // Page and pop-up return with the data of their own openings, 1 and 2, in the order in
        // which they were first opened.
        Assert.Equal(["PageB close", "PageA show 1", "PopX show 2"], Log);

        UIOpenRecordMgr.instance.BackToLastUI();
        Step(0.2f);
        Assert.Equal((true, false), (Shown("PageA"), Shown("PopX")));

        // The history holds nothing before PageA, so the way back ends at MainCityUI.
        UIOpenRecordMgr.instance.BackToLastUI();
        Step(0.2f);
        Assert.Equal((false, true), (Shown("PageA"), Shown("MainCityUI")));
    }

    [Fact]
    public void Twenty_closed_screens_are_kept_and_those_of_the_history_besides()
    {
        var page = Open("PageA");
        Open("MainCityUI");
        // PageA lies hidden in the history meanwhile and isn't counted. Of the 25 pop-ups the
        // oldest five, Pop0 to Pop4, are destroyed, and Pop5 to Pop24 make up the twenty.
        for (var i = 0; i < 25; i++)
        {
            Screens.ShowUI("Pop" + i);
            Screens.CloseUI("Pop" + i);
        }
        Open("PopX");
        Assert.False(page.Destroyed);
        Assert.Null(Screens.FindUI("Pop4"));
        Assert.NotNull(Screens.FindUI("Pop5"));
    }

    [Fact]
    public void Queued_pop_ups_come_one_at_a_time_by_weight()
    {
        var queue = UIShowQueueMgr.instance!;
        // Queued in another order than they appear: SwitchUI weighs more than TaskRewardUI, and
        // that more than PopX. NoSuchUI has no layout and must not block those behind it.
        foreach (var name in (string[])["PopX", "NoSuchUI", "TaskRewardUI", "SwitchUI"])
            queue.ShowUI(name);
        Step();
        Assert.Equal((true, false, false), (Shown("SwitchUI"), Shown("TaskRewardUI"), Shown("PopX")));

        Screens.CloseUI("SwitchUI");
        Step();
        Assert.Equal((true, false), (Shown("TaskRewardUI"), Shown("PopX")));

        // A page covers the pop-up without closing it; the queue goes on all the same.
        Open("PageA");
        Assert.True(Shown("PopX"));
        Screens.CloseUI("PopX");
        Step(0.1f);
        Assert.Equal(0, queue.ShowListCount);
        Expect("fail to create ui NoSuchUI");
        Expect("no layout \"NoSuchUI\"");
    }

    [Fact]
    public void Saving_a_layout_shows_the_open_screen_anew()
    {
        var before = Open("PopX", "n", 7);
        Layouts.Add("PopX", """<screen name="PopX" class="TestScreen"><box name="UI" size="10 10"/><label name="new"/></screen>""");
        Step(0.1f);
        Assert.True(before.Destroyed);
        Assert.NotNull(Screens.GetUI("PopX")!.Find("new"));
        // The rebuilt screen gets the data of the old one. The last two entries are read because
        // the old screen may log its own end before them.
        Assert.Contains("PopX show 7", Log[^2..]);

        // A broken layout is reported with file and line, and the screen built from the last good
        // one stays open.
        Layouts.Add("PopX", "<screen name=");
        Step(0.1f);
        Assert.True(Shown("PopX"));
        Expect("PopX.xml(1)");
    }

    [Fact]
    public void Whoever_comes_back_finds_lists_at_their_beginning()
    {
        Layouts.Add("Long", """
            <screen name="Long" class="TestScreen"><scroll name="view" size="100 200"><box size="90 900" top="0"/></scroll></screen>
            """);
        Step();
        var view = Open("Long", "uid", "anna").GetWidget<ScrollView>("view");
        var beginning = view.gameObject.LocalPosition;
        view.MoveRelative(new(0, 300, 0));
        // News that the screen is opened with while it shows leaves the list where the player reads, but not another lord's.
        Open("Long", "uid", "anna", "news", 1);
        Assert.NotEqual(beginning, view.gameObject.LocalPosition);
        Open("Long", "uid", "ben");
        Assert.Equal(beginning, view.gameObject.LocalPosition);
        view.MoveRelative(new(0, 300, 0));
        // Closing ends the visit, so even the same uid begins at the top again.
        Screens.CloseUI("Long");
        Open("Long", "uid", "ben");
        Assert.Equal(beginning, view.gameObject.LocalPosition);
    }

    /// <summary>
    /// Front is 300 high and both windows are centred. A height of 400 leaves (400 - 300) / 2 = 50
    /// showing above it, which isn't enough to keep Behind visible; 900 leaves 300, which is.
    /// </summary>
    [Theory]
    [InlineData(400, false)]
    [InlineData(900, true)]
    public void A_window_shows_behind_another_only_if_more_than_its_title_would(int height, bool isSeen)
    {
        foreach (var (name, size) in (ReadOnlySpan<(string, int)>)[("Behind", height), ("Front", 300)])
            Layouts.Add(name, $"""
                <screen name="{name}" class="TestScreen" m_modal="MODAL_WITH_DARK"><window name="UI" size="400 {size}" title=""/></screen>
                """);
        Step();
        var window = Open("Behind").Find("UI")!.GetComponent<Widget>()!;
        Open("Front");
        Assert.Equal(isSeen, window.IsVisible);
        Screens.CloseUI("Front");
        Step();
        Assert.True(window.IsVisible);
    }

    static bool Shown(string name) => Screens.IsUIActive(name);

    /// <summary>
    /// The settings go into the screen element as raw attributes. The box size and the button named
    /// Close are relied on by the tests that tap.
    /// </summary>
    static void Layout(string name, string settings) => Layouts.Add(name, $"""
        <screen name="{name}" class="TestScreen" {settings}>
          <box name="UI" size="400 300"><close right="0" top="0"/></box>
        </screen>
        """);
}

/*
 * Checks the short notices that rise over the game, the block of changed values and the copies
 * that fly to a target. A test starts them by a static call, moves time on with Step and reads the
 * visible texts through Shown. The notices share one screen, which goes away after the last of
 * them, and several tests depend on that moment.
 */
namespace Crownmere.Tests;

public sealed class FlowTests : ScreenTest
{
    /// <summary>
    /// xUnit makes a new object for each test, so the pool is on the root before any notice is
    /// asked for.
    /// </summary>
    public FlowTests() => GlobalManager.root.AddComponent<UIObjectPool>();

    [Fact]
    public void Notices_rise_one_after_another()
    {
        // The five are asked for at once but wait for each other. At 0.9 seconds two are up, at
        // 2.5 the first has gone and three others are up, and at 5.4 the screen itself is closed.
        for (var i = 0; i < 5; i++)
            UIFlowTip.FlowTip(Vector3.Zero, $"tip {i}");
        Step(0.1f);
        Assert.Equal(["tip 0"], Shown());
        Step(0.8f);
        Assert.Equal(["tip 0", "tip 1"], Shown());
        Step(1.6f);
        Assert.Equal(["tip 1", "tip 2", "tip 3"], Shown());
        Step(2.9f);
        Assert.False(Screens.IsUIActive("FlowTipUI"));
    }

    [Fact]
    public void A_notice_that_fades_keeps_nobody_from_tapping_on()
    {
        Screens.ShowOKMessageBox("Hello");
        Step(0.5f);
        var window = Elements.Find(Screens.GetUI("MessageBox")!, "UI")!;
        Tap(window);
        LastClick.Finish();
        UIFlowTip.FlowTip(Vector3.Zero, "tip");
        // Stops in the very step in which the notice screen goes, which is when its closing could
        // have made the last click cover the window again.
        do
            Step();
        while (Screens.IsUIActive("FlowTipUI"));
        Assert.False(LastClick.Covers(Reach(window).At));
    }

    [Fact]
    public void The_back_key_leaves_the_window_below_a_notice()
    {
        Screens.ShowOKMessageBox("Hello");
        UIFlowTip.FlowTip(Vector3.Zero, "tip");
        Step(0.1f);
        PressBack();
        // The notice lies on top, yet the back key passes it by and closes the message box.
        Assert.Equal((false, true), (Screens.IsUIActive("MessageBox"), Screens.IsUIActive("FlowTipUI")));
    }

    [Fact]
    public void A_notice_that_comes_late_is_not_lost()
    {
        UIFlowTip.FlowTip(Vector3.Zero, "first");
        UIFlowTip.FlowTip(Vector3.Zero, "second", flow_delay: 3, times: 0, needTipColor: false);
        // By now the first notice has gone and the second is not yet due. It must still come at 3
        // seconds, although nothing was on show in between.
        Step(2.5f);
        Assert.Empty(Shown());
        Step(0.7f);
        Assert.Equal(["second"], Shown());
    }

    [Fact]
    public void Rewards_are_told_resource_by_resource_and_item_by_item()
    {
        var done = false;
        // item_list holds an id followed by its count, while items maps ids to counts. EXP3 has a
        // count of 0 and is not told.
        var rewards = JsonTree.Create(
            "money", 5, "item_list", new List<string> { "EXP1", "2" }, "items", JsonTree.Create("EXP2", 1, "EXP3", 0));
        UIFlowTip.FlowGetRewards(Vector3.Zero, rewards, cb: () => done = true);
        var heard = new List<string>();
        // Looks ten times a second for 6 seconds, because a notice is there for a short while
        // only; each text is noted once, in the order in which it appears.
        for (var i = 0; i < 60; i++)
        {
            Step(0.1f);
            heard.AddRange(Shown().Where(text => !heard.Contains(text)));
        }
        Assert.Equal(["Short Tale X 2", "Old Saga X 1"], heard.Select(Markup.Strip).Where(text => text.Contains('X')));
        Assert.True(done);
    }

    [Fact]
    public void Changes_rise_as_one_coloured_block_that_takes_the_place_of_the_last()
    {
        UIFlowList.FlowNcpChangeList(JsonTree.Create("word_S", 5), time: 2);
        UIFlowTip.FlowTip(Vector3.Zero, "tip");
        Step(0.5f);
        Assert.Equal([Tints.Better + "stone +5[-]", "tip"], Shown("FlowListUI").Concat(Shown()));
        // The new block replaces the old one instead of queueing behind it, and the 0 for stone
        // gets no line.
        UIFlowList.FlowNcpChangeList(JsonTree.Create("word_W", 12, "word_S", 0, "word_I", -3), time: 2);
        Step(0.1f);
        Assert.Equal([Tints.Better + "wood +12[-]", Tints.Worse + "iron -3[-]"], Shown("FlowListUI"));
        Step(1.3f);
        Assert.False(Screens.IsUIActive("FlowListUI"));
    }

    [Fact]
    public void What_grows_by_less_than_can_be_written_does_not_rise()
    {
        // Size alone does not decide: -0.3 of attack would be written as 0 and is dropped, while
        // -0.2 of word_I is written as -20% and stays.
        UIFlowList.FlowNcpChangeList(JsonTree.Create("physical_defense", 0.3f, "word_W", 12, "attack", -0.3f, "word_I", -0.2f), time: 2);
        Step(0.5f);
        Assert.Equal([Tints.Better + "wood +12[-]", Tints.Worse + "iron -20%[-]"], Shown("FlowListUI"));
    }

    [Fact]
    public void Copies_of_things_fly_and_the_things_stay()
    {
        var thing = new GameObject("thing", GlobalManager.uiRoot) { LocalPosition = new(50, 0, 0) };
        thing.AddComponent<Sprite>().SpriteName = "star_on";
        var done = false;
        UIFlyObject.FlyToClone([thing, thing, thing], GlobalManager.uiRoot.ToWorld(new(0, 100, 0)), 0.5f, 0.2f, 0.5f, () => done = true);
        Step(0.5f);
        var copies = Screens.FindUI("FlyObjectUI")!.GetComponentsInChildren<Sprite>();
        Assert.Equal(["star_on", "star_on", "star_on"], copies.Select(copy => copy.SpriteName));
        // The first copy is ahead of the third, so they set off one after another. The callback
        // waits for the flight and comes between 0.5 and 1.2 seconds.
        Assert.True(copies[0].gameObject.LocalPosition.Y > copies[2].gameObject.LocalPosition.Y);
        Assert.Equal(new(50, 0, 0), thing.LocalPosition);
        Assert.False(done);
        Step(0.7f);
        Assert.True(done);
    }

    /// <summary>
    /// Gives an empty list when the screen does not exist, so a test may ask before the first
    /// notice or after the last.
    /// </summary>
    static IEnumerable<string> Shown(string screen = "FlowTipUI") => Screens.GetUI(screen) is { } flow
        ? flow.GetComponentsInChildren<Label>().Where(label => label.gameObject.Name is "tip" or "name").Select(label => label.Text) : [];
}

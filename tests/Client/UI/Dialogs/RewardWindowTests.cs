/*
 * Checks the windows that show rewards: when rows and items appear, where they fly to and what the
 * callbacks are told. The tests step exact amounts of time and read m_log, which the callbacks
 * fill, so a change to an animation's length shows up here as a different log or count.
 */
namespace Crownmere.Tests;

public sealed class RewardWindowTests : ScreenTest
{
    /// <summary>
    /// Pairs of item id and count. The tests rely on there being three kinds.
    /// </summary>
    static readonly JsonTree s_items = JsonTree.Create("SPDB1", 1, "SPDB2", 2, "EXP1", 3);

    readonly List<string> m_log = [];

    public RewardWindowTests() => GlobalManager.root.AddComponent<UIObjectPool>();

    [Fact]
    public void Rows_of_rewards_wait_for_each_other_and_the_screen_closes_after_the_last()
    {
        var start = 0.0;
        foreach (var name in new[] { "a", "b", "c" })
            UITaskReward.Show(JsonTree.Create("EXP1", 1), null, flowType: UITaskReward.FlowType.ToPosition,
                cb: () => m_log.Add($"{name} {Time.Now - start:0.0}"));
        Step();
        // The callbacks capture the variable and not its value, so they measure from here although
        // they were made earlier. The last is due after 1.4 + 2 * 1.2 = 3.8 seconds, which leaves
        // time for the screen to close.
        start = Time.Now;
        Step(5);
        // Each row takes 1.4 seconds, and they start 1.2 seconds apart.
        Assert.Equal(["a 1.4", "b 2.6", "c 3.8"], m_log);
        Assert.False(Screens.IsUIActive("TaskRewardUI"));
    }

    [Fact]
    public void Every_item_flies_to_its_place_and_tells_when_it_arrives()
    {
        var (here, there) = (new Vector3(100, 200, 0), new Vector3(-50, 0, 0));
        // Three items and W make four boxes; S has a count of zero and gets none. Only SPDB2 has a
        // place of its own, the others fly to the common one.
        UITaskReward.ShowToTargetPos(s_items, JsonTree.Create("W", 5, "S", 0), 0, 0, UITaskReward.FlowType.ToPosition, here,
            () => m_log.Add("arrived"), null, JsonTree.Create("SPDB2", there));
        Step();
        var boxes = Screens.FindUI("TaskRewardUI")!.GetComponentsInChildren<XZemViewBox>();
        Assert.Equal(4, boxes.Count);
        Step(1.3f);
        Assert.Equal(3, m_log.Count);
        Assert.Equal([here, there, here, here], boxes.Select(box => Round(GlobalManager.uiRoot.ToLocal(box.gameObject.Position))));

        // Going to world space and back leaves small float errors, which would spoil an exact
        // comparison.
        static Vector3 Round(Vector3 place) => new(MathF.Round(place.X), MathF.Round(place.Y), 0);
    }

    /// <summary>
    /// As a float 0.15 is slightly too large, so simply rounding up 100 times it could give 16
    /// instead of 15. A real fraction, 7 * 0.15 = 1.05, does go up to 2.
    /// </summary>
    [Theory]
    [InlineData(100, 0.15f, 15)]
    [InlineData(7, 0.15f, 2)]
    public void A_share_on_top_is_rounded_up_but_no_rounding_error(int count, float share, int bonus) =>
        Assert.Equal(bonus, DailyBoxes.Bonus(count, share));

    [Fact]
    public void Special_rewards_tell_whether_they_were_taken()
    {
        UISpecialReward.ShowUI(s_items, Note);
        Step(0.3f);
        Tap(Screens.FindUI("SpecialRewardUI")!, "BtnOk");
        // With a text as the third argument the button is hidden. Back then answers with state 0,
        // where the button gave 1, and the items are handed over in both cases.
        UISpecialReward.ShowUI(s_items, Note, "Not yet");
        Step(0.3f);
        Assert.False(Elements.Find(Screens.FindUI("SpecialRewardUI"), "BtnOk")!.ActiveSelf);
        PressBack();
        Assert.Equal(["1 3", "0 3"], m_log);

        // Without items an error is reported. Expect takes it off the list, as Dispose would fail
        // the test otherwise.
        UISpecialReward.ShowUI(new JsonTree(), Note);
        Expect("item_list.Count == 0");

        void Note(JsonTree answer) => m_log.Add($"{answer.GetInt("state")} {((List<ID_Count>)answer["item_list"]!).Count}");
    }

    [Fact]
    public void Rewards_appear_one_after_another()
    {
        UIShowRewards.Show(s_items);
        Step();
        var list = Elements.Find<XList>(Screens.FindUI("ShowRewardsUI"), "List")!;
        Assert.Equal(0, Shown());
        Step(0.13f);
        Assert.Equal(1, Shown());
        Step(0.2f);
        Assert.Equal(3, Shown());

        int Shown() => list.Count(cell => cell.gameObject.ActiveSelf);
    }

    [Fact]
    public void A_reply_shows_its_gains_only()
    {
        var changes = new List<JsonTree> { JsonTree.Create("itemId", "EXP1", "diff", 2), JsonTree.Create("itemId", "RW1", "diff", -1) };
        UICommonReward.Show(changes, answer => m_log.Add(answer.GetString("btnName")), "word_getProps");
        Step(0.3f);
        // The loss is taken out of the caller's own list, not just left off the screen.
        Assert.Single(changes);
        Assert.Single(Elements.Find<XList>(Screens.FindUI("CommonRewardUI"), "List")!);
        Tap(Screens.FindUI("CommonRewardUI")!, "GetBtn");
        Assert.Equal(["GetBtn"], m_log);
    }
}

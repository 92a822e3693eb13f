namespace Crownmere.Tests;

/// <summary>What levels that were won still have for the player.</summary>
public sealed class BossGiftTests : GameTest
{
    [Fact]
    public void The_present_for_a_beaten_boss_is_taken_once()
    {
        Given(static state => state.SetString("dungeonView.dungeon", "BR1_4"));
        GoHome();
        var diamonds = Lord.Count("D");
        Tap("BARRIERALL");
        StepUntil(static () => Screens.IsUIActive("LevelUI"), "The campaign doesn't open.");
        Settle();
        var gift = Screens.GetUI("LevelUI")!.GetComponentsInChildren<Widget>().Find(static widget => widget.gameObject.Name == "gift")!;
        Tap(gift.gameObject.Parent!);
        Settle();
        Assert.Equal((diamonds + 20, 2), (Lord.Count("D"), Truth.GetInt("dungeonView.boss_reward.BR1_4")));
        Assert.False(gift.gameObject.Active);
        AssertInStep();
    }

    [Fact]
    public void A_level_is_won_again_only_so_often_a_day()
    {
        Given(static state => state.SetString("dungeonView.dungeon", "BR1_4"));
        Give("BS1", 5);
        GoHome();
        UILevelInfo.Show("CP1", "BR1_1");
        Settle();
        Tap("SweepBtn");
        Assert.Equal("4", Text("challengeTimes/value"));
        AssertInStep();

        // A tap shows all victories at once.
        Screens.CloseUI("SweepsLevelRewardUI");
        UISweepsLevelReward.Show("BR1_1", 4);
        Settle();
        var close = Screens.GetUI("SweepsLevelRewardUI")!.GetElement("Close");
        Assert.False(close.Active);
        Touches.Down(0, 320, 500);
        Touches.Up(0, 320, 500);
        Step();
        Assert.True(close.Active);
        Assert.False(Screens.GetUI("SweepsLevelRewardUI")!.GetElement("againBtn").Active);
    }

    [Fact]
    public void Whoever_wants_another_victory_can_buy_the_pass_that_he_needs()
    {
        Given(static state => state.SetString("dungeonView.dungeon", "BR1_4"));
        Give("BS1", 1);
        GoHome();
        UISweepsLevelReward.Show("BR1_1", 1);
        Settle();
        Step(3);
        Tap("againBtn");
        Tap("btn");
        Assert.Equal(2, Truth.GetInt("dungeonView.dayoff.no_.BR1_1.num"));
        AssertInStep();
    }

    [Fact]
    public void Only_the_passes_that_are_missing_are_sold()
    {
        Given(static state => state.SetString("dungeonView.dungeon", "BR1_4"));
        Give("BS1", 3);
        GoHome();
        var diamonds = Lord.Count("D");
        UILevelInfo.Show("CP1", "BR1_1");
        Settle();
        Tap("SweepAllBtn");
        Tap("btn");
        Assert.Equal((5, diamonds - 2 * ZemItemController.GetItemPrice("BS1")),
            (Truth.GetInt("dungeonView.dayoff.no_.BR1_1.num"), Lord.Count("D")));
        AssertInStep();
    }

    [Fact]
    public void Vigour_that_comes_back_shows_while_the_player_waits_for_it()
    {
        Given(state =>
        {
            state.SetString("dungeonView.dungeon", "BR1_4");
            (state["stamina"], state["re_st"]) = (3, Now);
        });
        GoHome();
        UILevelInfo.Show("CP1", "BR1_1");
        Settle();
        for (var vigour = 3; vigour <= 5; vigour++)
        {
            Assert.Equal($"5 / {vigour}", Text("stamina/value"));
            Wait(361);
            Step();
        }
    }

    [Fact]
    public void The_next_fight_does_not_begin_while_the_player_is_busy()
    {
        Given(static state =>
        {
            state.SetString("dungeonView.dungeon", "BR1_11");
            state.SetInt("maincity.building_list.1.build_lv", 10);
        });
        GoHome();
        Tap("BARRIERALL");
        StepUntil(static () => Screens.IsUIActive("LevelUI") && !Screens.IsUIActive("CloudLoadingUI"), "The campaign doesn't open.");
        Step(1);
        Tap("autoBattleBtn");
        Tap("quickHangupBtn");
        Step(9);
        Assert.False(Screens.IsUIActive("DupTeamUI"));
        Screens.CloseUI("QuickHangupUI");
        StepUntil(static () => Screens.IsUIActive("DupTeamUI"), "The series doesn't go on.");
        // Nor while he changes his team.
        Step(4);
        Tap("MyHeroList/H1");
        Step(4);
        Tap("HeroFilterTab/all");
        Step(4);
        // A finger on the screen is busy too.
        Touches.Down(0, 1, 1);
        Step(8);
        Touches.Up(0, 1, 1);
        Assert.True(Screens.IsUIActive("DupTeamUI"));
        Assert.DoesNotContain("AttackAction.attackPreInfo", AllAsked);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_a_series_has_brought_beside_the_spoils_the_player_hears_after_it(bool isAtHome)
    {
        Given(static state =>
        {
            state.SetString("dungeonView.dungeon", "BR1_11");
            state.SetInt("maincity.building_list.1.build_lv", 10);
        });
        GoHome();
        Actor.GetMainActorController().needShowLvUp = Actor.GetMainlineController().is_auto_battle = true;
        GuideActionManager.Await("H1", "{}");
        UILevel.ShowLatest();
        StepUntil(static () => Screens.IsUIActive("DupTeamUI"), "The series doesn't go on.");
        Assert.False(Screens.IsUIActive("LordLevelUpUI") || Screens.IsUIActive("ShowLotteryHeroUI"));
        Screens.CloseUI("DupTeamUI");
        if (isAtHome)
            GoHome();
        else
            UILevel.ShowLatest();
        Settle();
        Assert.True(Screens.IsUIActive("LordLevelUpUI") && Screens.IsUIActive("ShowLotteryHeroUI"));
        // Whoever has joined him introduces himself once, though another page asks for that before he has.
        GuideActionManager.MeetLate();
        Screens.CloseUI("ShowLotteryHeroUI");
        Step(1);
        Assert.False(Screens.IsUIActive("ShowLotteryHeroUI"));
    }

    [Fact]
    public void The_first_finds_show_while_the_player_waits_for_them()
    {
        Given(static state =>
        {
            state.SetString("dungeonView.dungeon", "BR1_4");
            state.SetInt("dungeonView.gj_start_time", Now - 50);
        });
        UIHangup.ShowUI(null);
        Settle();
        Assert.False(Screens.GetUI("HangupUI")!.GetElement("takeBtn").Active);
        Wait(12);
        Step(1);
        Settle();
        Tap("takeBtn");
        Assert.False(Screens.IsUIActive("HangupUI"));
        AssertInStep();
    }
}

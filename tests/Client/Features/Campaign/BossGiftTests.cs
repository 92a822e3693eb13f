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
}

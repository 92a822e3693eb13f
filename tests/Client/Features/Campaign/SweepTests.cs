/*
 * Checks that a level of the campaign which is already won can be won again without a fight. The
 * constructor puts the campaign at BR1_4, so BR1_1 lies behind the player in each test. A test
 * gives BS1 passes or sets the vigour, goes home, opens a screen and reads the result from the
 * screen or from the state behind the game.
 */
namespace Crownmere.Tests;

/// <summary>Levels that were won before are won again in no time.</summary>
public sealed class SweepTests : GameTest
{
    public SweepTests() => Given(static state => state.SetString("dungeonView.dungeon", "BR1_4"));

    [Fact]
    public void A_level_is_won_again_only_so_often_a_day()
    {
        Give("BS1", 5);
        GoHome();
        UILevelInfo.Show("CP1", "BR1_1");
        Settle();
        Tap("SweepBtn");
        // Five passes are given and one victory is taken, so four is expected.
        Assert.Equal("4", Text("challengeTimes/value"));
    }

    [Fact]
    public void A_tap_shows_all_victories_at_once()
    {
        Give("BS1", 4);
        GoHome();
        UISweepsLevelReward.Show("BR1_1", 4);
        Settle();
        var close = Screens.GetUI("SweepsLevelRewardUI")!.GetElement("Close");
        // The way out has to be hidden first, or the check after the tap would prove nothing.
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
        Give("BS1", 1);
        GoHome();
        UISweepsLevelReward.Show("BR1_1", 1);
        Settle();
        Step(3);
        Tap("againBtn");
        Tap("btn");
        // Show takes the first victory with the pass that was given, and the second needs the pass
        // that is bought, so two count for the day.
        Assert.Equal(2, Truth.GetInt("dungeonView.dayoff.no_.BR1_1.num"));
    }

    [Fact]
    public void Only_the_passes_that_are_missing_are_sold()
    {
        Give("BS1", 3);
        GoHome();
        var diamonds = TheLord.Count("D");
        UILevelInfo.Show("CP1", "BR1_1");
        Settle();
        Tap("SweepAllBtn");
        Tap("btn");
        // With three passes in hand, five victories need two more, so the price is paid twice and
        // not five times.
        Assert.Equal((5, diamonds - 2 * ZemItemController.GetItemPrice("BS1")),
            (Truth.GetInt("dungeonView.dayoff.no_.BR1_1.num"), TheLord.Count("D")));
    }

    [Fact]
    public void Vigour_that_comes_back_shows_while_the_player_waits_for_it()
    {
        Given(static state => (state["stamina"], state["re_st"]) = (3, Now));
        GoHome();
        UILevelInfo.Show("CP1", "BR1_1");
        Settle();
        // The screen has to go from 5 / 3 to 5 / 5 without being opened again, with one point of
        // vigour for each wait of 361 seconds.
        for (var vigour = 3; vigour <= 5; vigour++)
        {
            Assert.Equal($"5 / {vigour}", Text("stamina/value"));
            Wait(361);
            Step();
        }
    }
}

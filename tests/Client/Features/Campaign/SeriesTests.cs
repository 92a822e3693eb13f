/*
 * Checks when a series of fights may go on by itself, when it has to wait and what the player
 * hears once it is over. The constructor runs before each test and puts progress at BR1_11 with a
 * castle of level 10, which the last test changes to 2. Whether a series goes on is read from
 * DupTeamUI, the page that opens before the next fight.
 */
namespace Crownmere.Tests;

/// <summary>Fights that follow each other by themselves.</summary>
public sealed class SeriesTests : GameTest
{
    public SeriesTests() => Given(static state =>
        {
            state.SetString("dungeonView.dungeon", "BR1_11");
            state.SetInt("maincity.building_list.1.build_lv", 10);
        });

    [Fact]
    public void The_next_fight_does_not_begin_while_the_player_is_busy()
    {
        GoToMap();
        Tap("autoBattleBtn");
        Tap("quickHangupBtn");
        Step(9);
        Assert.False(Screens.IsUIActive("DupTeamUI"));
        // The series was only held up, not ended: it has to go on once this page is closed.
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
        // The page being open isn't enough: through all these steps no request for a fight may
        // have gone to the server either.
        Assert.DoesNotContain("AttackAction.attackPreInfo", AllAsked);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_a_series_has_brought_beside_the_spoils_the_player_hears_after_it(bool isAtHome)
    {
        GoHome();
        // A level gained and a running series are set at once, and the hero awaited below is the
        // second piece of news that has to wait.
        Actor.GetMainActorController().needShowLvUp = Actor.GetMainlineController().is_auto_battle = true;
        GuideActionManager.Await("H1", "{}");
        UILevel.ShowLatest();
        StepUntil(static () => Screens.IsUIActive("DupTeamUI"), "The series doesn't go on.");
        Assert.False(Screens.IsUIActive("LordLevelUpUI") || Screens.IsUIActive("ShowLotteryHeroUI"));
        // Leaving the team page lets the news out, at home as well as on the map.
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
    public void A_fight_for_which_the_castle_is_too_small_says_so_and_waits_until_it_has_grown()
    {
        const string Fight = "battleBtn";
        GrowTo(2);
        GoToMap();
        Assert.True(IsGrey());
        Tap(Fight);
        Tap("autoBattleBtn");
        Step(9);
        // One message for each of the two taps: the 9 steps with the series switched on must not
        // add a third.
        Assert.Equal(["Needs a castle of level 3.", "Needs a castle of level 3."], Messages);
        // The map stays open meanwhile, so the button has to lose its grey without the page being
        // opened anew.
        Change(static state => state.SetInt("maincity.building_list.1.build_lv", 3));
        Settle();
        Assert.False(IsGrey());
        Tap(Fight);
        StepUntil(static () => Screens.IsUIActive("DupTeamUI"), "The fight still waits.");

        static bool IsGrey() => Screens.GetUI("LevelUI")!.GetElement(Fight).GetComponent<Widget>()!.Grey;
    }

    void GoToMap()
    {
        GoHome();
        Tap("BARRIERALL");
        // LevelUI can be active while CloudLoadingUI is still up, and a tap would then come too
        // early.
        StepUntil(static () => Screens.IsUIActive("LevelUI") && !Screens.IsUIActive("CloudLoadingUI"), "The campaign doesn't open.");
        Step(1);
    }
}

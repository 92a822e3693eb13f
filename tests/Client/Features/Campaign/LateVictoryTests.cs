namespace Crownmere.Tests;

/// <summary>The server's word on a fight comes late.</summary>
public sealed class LateVictoryTests : GameTest
{
    static MainlineController Campaign => Actor.GetMainlineController();

    [Fact]
    public void Whoever_leaves_before_has_what_he_won_and_hears_of_it_at_home()
    {
        Fight();
        Lag = 100;
        StepUntil(static () => GlobalManager.isBattleEnd, "The battle doesn't end.");
        GoHome();
        Lag = 0;
        StepUntil(static () => Screens.IsUIActive("TaskRewardUI"), "What he has won doesn't show.");
        Assert.False(Screens.IsUIActive("LevelCombatSuccessUI"));
        Assert.Equal(("BR1_6", "You have won level 6."), (Campaign.GetCurrentLevel(), Messages[^1]));
        AssertInStep();
    }

    [Fact]
    public void A_bad_line_takes_no_victory_away()
    {
        Fight();
        Assert.Equal("", Server.Console.Run("lost 3"));
        StepUntil(static () => Screens.IsUIActive("CommonTipUI"), "The player isn't told.");
        Screens.CloseUI("CommonTipUI");
        StepUntil(static () => Screens.IsUIActive("LevelCombatSuccessUI"), "The victory doesn't show.");
        Assert.Equal("BR1_6", Campaign.GetCurrentLevel());
        AssertInStep();
    }

    /// <summary>Begins a level that the player will win.</summary>
    void Fight()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 8);
            state.SetString("dungeonView.dungeon", "BR1_5");
            foreach (var hero in state.GetSubJsonTreeList("heroView.had"))
                hero["lv"] = 60;
        });
        GoHome();
        Campaign.AttackPreInfo("BR1_6", 4, 1, 1, Campaign.TeamByPlace, isSkipBattle: true, null, false);
        StepUntil(static () => GlobalManager.currentState is { name: GlobalManager.SN_MAINLINE, isStartOK: true }, "No battle begins.");
    }
}

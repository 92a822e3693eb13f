namespace Crownmere.Tests;

/// <summary>The server's word on a fight comes when the player has left the field.</summary>
public sealed class LateVictoryTests : GameTest
{
    [Fact]
    public void Whoever_leaves_before_has_what_he_won_and_hears_of_it_at_home()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 8);
            state.SetString("dungeonView.dungeon", "BR1_5");
            foreach (var hero in state.GetSubJsonTreeList("heroView.had"))
                hero["lv"] = 60;
        });
        GoHome();
        var campaign = Actor.GetMainlineController();
        campaign.AttackPreInfo("BR1_6", 4, 1, 1, campaign.TeamByPlace, isSkipBattle: true, null, false);
        StepUntil(static () => GlobalManager.currentState is { name: GlobalManager.SN_MAINLINE, isStartOK: true }, "No battle begins.");
        Lag = 100;
        StepUntil(static () => GlobalManager.isBattleEnd, "The battle doesn't end.");
        GoHome();
        Lag = 0;
        StepUntil(static () => Screens.IsUIActive("TaskRewardUI"), "What he has won doesn't show.");
        Assert.False(Screens.IsUIActive("LevelCombatSuccessUI"));
        Assert.Equal(("BR1_6", "You have won level 6."), (campaign.GetCurrentLevel(), Messages[^1]));
        AssertInStep();
    }
}

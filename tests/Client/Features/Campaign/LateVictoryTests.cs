/*
 * Wins fights while the server's answers come late or the line is bad, and checks that the victory
 * still counts. Both tests begin with Fight, which puts progress one level earlier, makes the
 * heroes strong and returns once the battle runs. Only then is the line disturbed, so the start of
 * the battle isn't touched by it.
 */
namespace Crownmere.Tests;

/// <summary>The server's word on a fight comes late.</summary>
public sealed class LateVictoryTests : GameTest
{
    static MainlineController Campaign => Actor.GetMainlineController();

    [Fact]
    public void Whoever_leaves_before_has_what_he_won_and_hears_of_it_at_home()
    {
        Fight("BR1_11", "BR1_12");
        Lag = 100;
        StepUntil(static () => GlobalManager.isBattleEnd, "The battle doesn't end.");
        GoHome();
        // He is at home by now, so the answer finds him away from the battle, and the success
        // screen must not open.
        Lag = 0;
        foreach (var news in (string[])["ShowLotteryHeroUI", "LordLevelUpUI", "TaskRewardUI"])
        {
            StepUntil(() => Screens.IsUIActive(news), $"{news} doesn't show.");
            Assert.False(Screens.IsUIActive("LevelCombatSuccessUI"));
            // Each news is closed so that the next can show; the last one may stay open.
            if (news != "TaskRewardUI")
                Screens.CloseUI(news);
        }
        Assert.Equal(("BR1_12", "You have won level 12."), (Campaign.GetCurrentLevel(), Messages[^1]));
    }

    [Fact]
    public void A_bad_line_takes_no_victory_away()
    {
        Fight("BR1_5", "BR1_6");
        Assert.Equal("", Server.Console.Run("lost 4"));
        StepUntil(static () => Screens.IsUIActive("CommonTipUI"), "The player isn't told.");
        Screens.CloseUI("CommonTipUI");
        StepUntil(static () => Screens.IsUIActive("LevelCombatSuccessUI"), "The victory doesn't show.");
        Assert.Equal("BR1_6", Campaign.GetCurrentLevel());
    }

    /// <summary>Begins a level that the player will win.</summary>
    void Fight(string before, string level)
    {
        Given(state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 8);
            state.SetString("dungeonView.dungeon", before);
            foreach (var hero in state.GetSubJsonTreeList("heroView.had"))
                hero["lv"] = 60;
        });
        GoHome();
        Campaign.AttackPreInfo(level, 4, 1, 1, Campaign.TeamByPlace, isSkipBattle: true, null, false);
        StepUntil(static () => GlobalManager.currentState is { name: GlobalManager.SN_MAINLINE, isStartOK: true }, "No battle begins.");
    }
}

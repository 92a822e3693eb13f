/*
 * Opens a level for veterans to a strong lord, fights for it and checks that the campaign itself
 * does not move. GivenVeteran has to come before the fight, as it raises the building, the
 * campaign and the heroes. Fight sends the request straight to the campaign controller, without a
 * team screen.
 */
namespace Crownmere.Tests;

/// <summary>Levels for veterans, to which the things that can be found there lead.</summary>
public sealed class VeteranLevelTests : RoadTest
{
    const string Level = "BRE1_1";

    static MainlineController Campaign => GlobalManager.main_actor.GetMainlineController();

    [Fact]
    public void A_level_for_veterans_opens_late_and_leaves_the_campaign_where_it_is()
    {
        GoToCity();
        // Both levels must be closed beforehand, or finding them open later would prove nothing.
        Assert.False(Campaign.IsLevelActive(Level) || Campaign.IsLevelActive("BR1_2"));
        GivenVeteran();
        UILevelInfo.Show("CPE1", Level);
        RunUntilOpen("LevelInfoUI");
        Assert.True(Campaign.IsLevelActive(Level) && Campaign.IsLevelActive("BR1_2") && !Campaign.IsPassLevel(Level));
        Fight();
        RunUntil(static () => UIMgr.instance.IsUIActive("LevelCombatSuccessUI") || UIMgr.instance.IsUIActive("LevelCombatFailUI"));
        Assert.True(UIMgr.instance.IsUIActive("LevelCombatSuccessUI"));
        // The victory is recorded for the level alone, and the campaign still stands where
        // GivenVeteran put it.
        Assert.Equal("BR1_12", Campaign.GetCurrentLevel());
        Assert.True(Campaign.IsPassLevel(Level));
        // Only further victories count for the day.
        Assert.Equal(0, TheLord.State.GetInt($"dungeonView.dayoff.no_.{Level}.num"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Who_leaves_while_the_winners_cheer_has_won_all_the_same()
    {
        GoToCity();
        GivenVeteran();
        // With stars the level counts as won before, so this victory is a further one and raises
        // the count of the day.
        Given(static state => state.SetInt($"dungeonView.star.{Level}", 3));
        Arrive();
        Fight();
        RunUntil(() => TheLord.State.GetInt($"dungeonView.dayoff.no_.{Level}.num") == 1);
        Run(5);
        // The server has counted the victory, but its screen must not be open yet. Only then does
        // the player really leave in between.
        Assert.False(UIMgr.instance.IsUIActive("LevelCombatSuccessUI"));
        GlobalManager.currentState!.ReturnToLastUI();
        RunUntil(IsHome);
        // The client must have taken over the count too, although the victory screen never opened.
        Assert.Equal(1, GlobalManager.main_actor.GetPropController().GetInt($"dungeonView.dayoff.no_.{Level}.num"));
        Assert.Empty(Errors);
    }

    void GivenVeteran() => Given(static state =>
    {
        state.SetInt("maincity.building_list.1.build_lv", 12);
        state.SetString("dungeonView.dungeon", "BR1_12");
        foreach (var hero in state.GetSubJsonTree("heroView.had")!.GetKeys())
            state.SetInt($"heroView.had.{hero}.lv", 60);
    });

    static void Fight() => Campaign.AttackPreInfo(Level, 4, 1, 1, Campaign.TeamByPlace, isSkipBattle: true, null, false);
}

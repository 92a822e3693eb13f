namespace Crownmere.Tests;

/// <summary>The way home from a battle, with something to do there.</summary>
public sealed class WayHomeTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Whoever_logs_in_on_the_way_home_stays_there()
    {
        GoHome();
        Fight(GlobalManager.SN_MAINLINE);
        UIWorldMap.Show();
        LogIn();
        GoHome();
        Assert.False(Screens.IsUIActive("WorldMapUI"));
    }

    [Fact]
    public void A_team_fights_for_whoever_chooses_it_now()
    {
        GoHome();
        Game.Campaign.ShowTeam(Game.Campaign.teamCacheForGuaji, Game.Campaign.GetLatestLevel(), isAuto: false);
        LogIn();
        GoHome();
        Samples.Open("ArenaPlaybackCombatFailUI");
        Step(1);
        Tap("Another formation");
        Tap("SkipBattle");
        StepUntil(static () => Screens.IsUIActive("LevelCombatSuccessUI"), "The battle isn't won.");
    }

    /// <summary>The page from which he fought comes back as well, and may have to ask what is new.</summary>
    [Theory]
    [InlineData("LevelUI", nameof(UILevelCombatFail.RetureFormationView), "DupTeamUI")]
    [InlineData("LevelUI", nameof(UILevelCombatFail.RetureHeroListView), "AllHeroListUI")]
    [InlineData("WorldMapUI", nameof(UILevelCombatFail.RetureFormationView), "DupTeamUI")]
    [InlineData("ArenaNewUI", nameof(UILevelCombatFail.RetureHeroListView), "AllHeroListUI")]
    [InlineData("AdvancedArenaUI", nameof(UILevelCombatFail.RetureHeroListView), "AllHeroListUI")]
    public void What_the_player_asks_for_after_a_fight_opens_last(string from, string hint, string page)
    {
        GoHome();
        Samples.Open(from);
        StepUntil(() => Screens.IsUIActive(from), $"{from} doesn't open.");
        Settle();
        Fight(GlobalManager.SN_MAINLINE);
        UILevelCombatFail.Show(JsonTree.Empty);
        Step(1);
        Actor.GetPropController().SetInt("dungeonView.end_time", 0, false);
        Lag = 30;
        Screens.OnEvent("LevelCombatFailUI", hint);
        StepUntil(() => Screens.IsUIActive(page), $"{page} doesn't open.");
        Step(3);
        Lag = 0;
        Settle();
        Assert.Equal((page, true), (FrontToBack.First().Name, Screens.IsUIActive(from)));
    }

    [Fact]
    public void What_is_asked_for_on_the_way_home_waits_until_he_is_there()
    {
        GoHome();
        Fight(GlobalManager.SN_ARENA);
        CityMgr.instance.EnterCity();
        CityMgr.instance.DoInCity(static () => UIAllHeroList.Show(""));
        StepUntil(static () => GlobalManager.currentState!.isStartOK, "The city doesn't open.");
        Step(1);
        Assert.True(Screens.IsUIActive("AllHeroListUI"));
    }

    /// <summary>Since he fought it, the player may have chosen the heroes on his wall.</summary>
    [Fact]
    public void A_lost_duel_that_was_seen_again_leads_to_the_arena_for_another_team()
    {
        GoHome();
        Samples.Open("DupTeamUI defence");
        Fight(GlobalManager.SN_PLAYBACK_GENERAL);
        UILevelCombatFail.Show(JsonTree.Empty);
        Step(1);
        Tap("Another formation");
        StepUntil(static () => Screens.IsUIActive("ArenaNewUI"), "The arena doesn't open.");
    }

    void Fight(string kind)
    {
        TestBattle.Start("H1,H2 M1", 1, BattleDisplayType.Normal, static _ => { }, kind);
        StepUntil(() => GlobalManager.currentState is { isStartOK: true } state && state.name == kind, "No battle begins.");
    }
}

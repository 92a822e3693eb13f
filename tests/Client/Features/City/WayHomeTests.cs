namespace Crownmere.Tests;

/// <summary>The way home from a battle, with something to do there.</summary>
public sealed class WayHomeTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Whoever_logs_in_on_the_way_home_stays_there()
    {
        GoHome();
        TestBattle.Start("H1,H2 M1", 1, BattleDisplayType.Normal, static _ => { }, GlobalManager.SN_MAINLINE);
        StepUntil(static () => GlobalManager.currentState is { name: GlobalManager.SN_MAINLINE, isStartOK: true }, "No battle begins.");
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

    /// <summary>Since he fought it, the player may have chosen the heroes on his wall.</summary>
    [Fact]
    public void A_lost_duel_that_was_seen_again_leads_to_the_arena_for_another_team()
    {
        GoHome();
        Samples.Open("DupTeamUI defence");
        TestBattle.Start("H1,H2 M1", 1, BattleDisplayType.Normal, static _ => { }, GlobalManager.SN_PLAYBACK_GENERAL);
        StepUntil(static () => GlobalManager.currentState is { name: GlobalManager.SN_PLAYBACK_GENERAL, isStartOK: true }, "No battle begins.");
        UILevelCombatFail.Show(JsonTree.Empty);
        Step(1);
        Tap("Another formation");
        StepUntil(static () => Screens.IsUIActive("ArenaNewUI"), "The arena doesn't open.");
    }
}

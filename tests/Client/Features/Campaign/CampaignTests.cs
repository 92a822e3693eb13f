/*
 * Drives a new player through the campaign by its screens: each test goes to the city, puts
 * progress or a building level into the state where it needs one, and then runs until a screen or
 * a state shows up. OpenTeam and Win belong together in this order, as the first ends with
 * DupTeamUI open and the second waits for the success screen and ends on LevelUI. Between them the
 * test has to start the fight itself. The test of the first ten levels goes round both and calls
 * AttackPreInfo directly.
 */
namespace Crownmere.Tests;

/// <summary>A newcomer goes through the campaign, against the server and without pictures.</summary>
public sealed class CampaignTests : RoadTest
{
    const int AtOnce = 5, Tries = 4;

    static MainlineController Campaign => GlobalManager.main_actor.GetMainlineController();

    static PropController Player => GlobalManager.main_actor.GetPropController();

    [Fact]
    public void After_the_last_level_nothing_is_left_to_go_on_by_itself()
    {
        GoToCity();
        var levels = Server.Tables["barrier"];
        var last = levels.Keys.First();
        // Follows next_id until a level has none, so the test finds the end of the road by itself
        // when the table grows. It relies on the first key being the start of the chain.
        while (levels.GetString(last + ".next_id") is { Length: > 0 } next)
            last = next;
        Given(state => state.SetString("dungeonView.dungeon", last));
        Arrive();
        UILevel.ShowLatest();
        RunUntilOpen("LevelUI");
        Run(5);
        Assert.False(UIMgr.instance.GetUI("LevelUI").GetElement("autoBattleBtn").ActiveSelf);
    }

    [Fact]
    public void The_first_levels_are_won_at_once_and_the_next_ones_soon()
    {
        GoToCity();
        // As large as the tenth level asks for.
        Given(static state => state.SetInt("maincity.building_list.1.build_lv", 3));
        for (var sort = 1; sort <= 10; sort++)
        {
            var level = Campaign.GetLatestLevel();
            for (var tries = 1; !Campaign.IsPassLevel(level); tries++)
            {
                // Checked before the fight: level 5 may be fought once, level 6 up to four times,
                // and a fifth round fails here.
                Assert.True(tries <= (sort <= AtOnce ? 1 : Tries), $"{level} is too hard.");
                var team = new JsonTree();
                // The cache gives a place for each hero, while the fight wants the place as the
                // key, so every pair is turned round.
                foreach (var (hero, place) in Campaign.teamCacheForGuaji)
                    team[$"{place}"] = JsonTree.Create("heroidu", hero, "hero_pos", place);
                Campaign.AttackPreInfo(level, 4, 1, 1, team, isSkipBattle: true, null, false);
                // Either end will do, since the loop asks IsPassLevel whether another try is
                // needed.
                RunUntil(() => UIMgr.instance.IsUIActive("LevelCombatSuccessUI") || UIMgr.instance.IsUIActive("LevelCombatFailUI"));
                // The way to a building leads home as well.
                if (tries == 1)
                    GlobalManager.main_actor.GetZemCityController().FindBuildingById(EnumBuildName.Castle);
                else
                    GlobalManager.currentState!.ReturnToLastUI();
                RunUntil(IsHome);
            }
        }
        Assert.True(Player.GetInt("heroView.had.H1.lv") > 1, "Nobody has learnt anything.");
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_player_fights_comes_back_to_the_map_and_takes_what_his_heroes_found()
    {
        GoToCity();
        OpenTeam();
        Assert.Equal(3, UIDupTeam.GetTeamIds().Count);
        Press("DupTeamUI", Localization.Get("s_start_combat"));
        Win();
        // Step gives 0 while the label isn't there, so this waits for the strip instead of failing
        // on it.
        RunUntil(() => Step == 2);
        // A victory doesn't cost him his name as a fighter.
        RunUntil(() => Game.Lord.sword == TheLord.State.GetInt64("lord.sword"));

        Clock.UtcNow = Clock.UtcNow.AddHours(1);
        var before = Player.GetInt64("user_info.score.M");
        UIHangup.ShowUI(null);
        RunUntilOpen("HangupUI");
        Run(5);
        Press("HangupUI", Localization.Get("hangup_take"));
        RunUntil(() => !UIMgr.instance.IsUIActive("HangupUI"));
        // The hour that the clock was moved on counts as 60 times the crystal of BR1_1, the level
        // just won, and the sum must match exactly.
        Assert.Equal(before + 60 * MainlineController.GetLevelCfg("BR1_1")!.GetInt("crystal"), Player.GetInt64("user_info.score.M"));
        // Taking has to begin the count anew, or the whole hour would still stand here.
        Assert.True(Game.HangUp.Elapsed < 60);
        Assert.Empty(Errors);
    }

    [Fact]
    public void After_a_boss_the_series_goes_on_as_well()
    {
        GoToCity();
        Given(static state => state.SetString("dungeonView.dungeon", "BR1_3"));
        OpenTeam();
        Press("DupTeamUI", Localization.Get("s_start_combat"));
        // The next line reaches into the player's formation, which belongs to the battle, so the
        // fight must be running first.
        RunUntil(static () => GlobalManager.isBattleStart && GlobalManager.currentState!.name == GlobalManager.SN_MAINLINE);
        GlobalManager.currentBattleState!.bPlayerFormation!.m_heros[0].GetPropController().SetInt("hp", 1, true);
        Win();
        Assert.Empty(Errors);
    }

    /// <summary>Goes to the latest level, where his team waits for the fight.</summary>
    void OpenTeam()
    {
        UILevel.ShowLatest();
        RunUntilOpen("LevelUI");
        Run(5);
        Press("LevelUI", Localization.Get("word_StartBattle"));
        RunUntilOpen("DupTeamUI");
        Run(30);
    }

    /// <summary>Sees the fight to its end and goes back to the map.</summary>
    void Win()
    {
        RunUntilOpen("LevelCombatSuccessUI");
        RunSeconds(5);
        Press("LevelCombatSuccessUI", Localization.Get("s_ok"));
        RunUntilOpen("LevelUI");
    }

    /// <summary>The level that the strip marks as the next one.</summary>
    static int Step =>
        int.Parse(UIMgr.instance.FindUI("LevelUI")!.GetComponentsInChildren<Label>().Find(label => label.gameObject.Name == "levelNum_now")
            ?.Text ?? "0");
}

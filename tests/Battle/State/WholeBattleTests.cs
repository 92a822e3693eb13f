/*
 * Plays battles through the running game, from the city to the result or back home. Each test
 * calls GoToCity first, starts a battle or takes the one that is already there, and then steps the
 * game with Run and RunUntil until the state it waits for is reached. Results come through a
 * callback, so a local that is still null means that the battle goes on. Fight turns a finished
 * battle into text, by which two battles can be compared.
 */
namespace Crownmere.Tests;

/// <summary>Battles of all kinds from their start to their end, in the whole game.</summary>
public sealed class WholeBattleTests : RoadTest
{
    /// <summary>
    /// Read anew at each use, because the current battle changes within a test: the city has a
    /// battle of its own, and a started one takes its place.
    /// </summary>
    static BattleState Battle => GlobalManager.currentBattleState!;

    [Fact]
    public void The_same_seed_gives_the_same_battle_with_and_without_pictures()
    {
        GoToCity();
        var unseen = Fight(77, BattleDisplayType.NoGraphics);
        // Two battles that both went wrong could also be equal, so the first must be a success.
        // The different seed further down shows that the text does depend on the seed.
        Assert.StartsWith("success", unseen);
        Assert.Equal(unseen, Fight(77, BattleDisplayType.Normal));
        Assert.NotEqual(unseen, Fight(78, BattleDisplayType.NoGraphicsNoWinnerAni));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_level_begins_with_its_boss_and_ends_where_the_player_wants()
    {
        GoToCity();
        JsonTree? result = null;
        var team = new JsonTree();
        foreach (var hero in (string[])["H1", "H2", "H3"])
            team[hero] = JsonTree.Create("heroidu", hero, "hero_pos", 0, "lv", 20,
                "skills", GlobalManager.main_actor.GetHeroController().GetHeroByID(hero)!.GetSubJsonTree("skills"));
        // Whoever turns away now finds the fight waiting for him.
        GlobalManager.instance.OnApplicationFocus(false);
        // The focus is already lost here, before there is a battle to pause. The request has to
        // outlast the boss's entry and take effect only after it.
        BattleMgr.instance.MainlineBattle(new(), team, 4, "BR1_4", MainlineController.GetLevelCfg("BR1_4")!, new(),
            BattleDisplayType.Normal, new(e => result = e.ps), false);
        RunUntil(() => Battle.m_isOnBossShow);
        // No tick may pass during the entry. Afterwards the state is START, but the pause window
        // holds the count at 0 for the 30 steps as well.
        Assert.Equal((BATTLE_STATE.IDLE, 0), (Battle.battleState, Battle.tickCount));
        RunUntilOpen("BattlePauseUI");
        Run(30);
        Assert.Equal((BATTLE_STATE.START, 0), (Battle.battleState, Battle.tickCount));
        GlobalManager.instance.OnApplicationFocus(true);
        UIMgr.instance.OnEscape();
        RunUntil(() => Battle.tickCount > 0);
        Assert.Equal(GameValue.Time_Scale_1, Time.Scale);
        Assert.False(Battle.IsTeamAutoUseActiveSkill());
        // The switch returns the new setting, so true means that the team now uses its active
        // skills by itself.
        Assert.True(Battle.SwitchTeamAutoUseActiveSkill());

        GlobalManager.instance.OnApplicationFocus(false);
        RunUntilOpen("BattlePauseUI");
        var ticks = Battle.tickCount;
        Run(30);
        Assert.Equal(ticks, Battle.tickCount);
        // More than relogin_threshold passes while the focus is away, and the same battle must
        // still go on to its result afterwards.
        World.Step(ConfigManager.misc.GetInt("relogin_threshold") + 1);
        GlobalManager.instance.OnApplicationFocus(true);
        UIMgr.instance.FindUI("BattlePauseUI")!.GetComponent<UIBattlePause>()!.OnEscape();

        // What his deeds have brought for an event can wait until he has seen what he has won.
        GlobalManager.main_actor!.GetPropController().SetString("armsRaceView.team_type", "1", false);
        var isTold = false;
        // The listener is set before ShowUI is called, so a window that opened too early, in the
        // middle of the battle, would be noticed by the check after the result.
        UIMgr.instance.eventService.SetEventListener("ui_show.ActivityScoreProcessChangeUI", GlobalManager.instance, _ => isTold = true);
        UIActivityScoreProcessChange.ShowUI(0, 1, UIActivityScoreProcessChange.enActivityScoreProcessChangeType.ArmsRace);
        RunUntil(() => result is not null);
        Assert.Equal(("success", "BR1_4"), (result!.GetString("result"), result.GetString("level_info.level_id")));
        Assert.False(isTold);
        Arrive(GlobalManager.currentState!.ReturnToLastUI);
        RunUntil(() => isTold);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_series_goes_on_while_the_player_looks_at_another_window()
    {
        GoToCity();
        var team = JsonTree.Create("H1", JsonTree.Create("heroidu", "H1", "hero_pos", 0, "lv", 1));
        // The only difference that matters from the level above is is_auto_battle: with it, losing
        // the focus must not stop the ticks.
        BattleMgr.instance.MainlineBattle(new(), team, 4, "BR1_1", MainlineController.GetLevelCfg("BR1_1")!, new(),
            BattleDisplayType.Normal, new(static _ => { }), is_auto_battle: true);
        RunUntil(() => GlobalManager.isBattleStart);
        GlobalManager.instance.OnApplicationFocus(false);
        // Counted after the focus is gone, so only ticks from the ten steps that follow can make
        // the number grow.
        var ticks = Battle.tickCount;
        Run(10);
        Assert.True(Battle.tickCount > ticks);
    }

    [Fact]
    public void At_home_the_last_team_fights_on_wave_after_wave_when_someone_looks()
    {
        GoToCity();
        RunUntil(() => Battle.isStartOK);
        // The battle at home is ready but stands still until Resume is called.
        Assert.True(Battle.IsPause());
        Assert.Equal((3, 1), (Battle.aPlayerFormation.Count, Battle.bPlayerFormation!.Count));

        var deaths = 0;
        GlobalManager.eventService.SetEventListener("GuaJiMonsterDie", null, _ => deaths++);
        Battle.Resume();
        // One monster stands there at first, so a second death proves that another has come.
        RunUntil(() => deaths == 2);

        // All fall at once, and both sides come again.
        RunUntil(() => !Battle.bPlayerFormation!.IsAllDead());
        // A copy is walked, since a death may change the formations while they are being
        // enumerated.
        foreach (var unit in Battle.bPlayerFormation!.Concat(Battle.aPlayerFormation).ToList())
            unit.GetBehaviorController().GotoState("Death");
        // RunUntil waits for exactly 2, and the count has already reached that. Without the reset
        // the wait would end at once or, with a higher count, never.
        deaths = 0;
        RunUntil(() => deaths == 2);
        Assert.Equal(3, Battle.aPlayerFormation.Count);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Heroes_show_their_skills_and_the_player_is_back_at_home()
    {
        GoToCity();
        SkillController.OnStartCombat(["H4"], ["H2"]);
        RunUntil(() => GlobalManager.isBattleStart);
        Assert.Equal((1, 1), (Battle.aPlayerFormation.Count, Battle.bPlayerFormation!.Count));

        // The hero's rage is still low, and this is no skill that he uses by himself.
        var hero = Battle.aPlayerFormation.GetHero("H4")!;
        var skill = hero.GetCombatController().GetSkillObject(hero.GetActiveSkillController().activeSkillID)!;
        // Once H4_1 has been used the fight is under way, and only then is the other skill asked
        // for.
        RunUntil(() => hero.GetCombatController().GetSkillObject("H4_1")!.useCount > 0);
        // The button is found by the translated name of the skill on its label; the label's parent
        // is what takes the click.
        var button = UIMgr.instance.FindUI("SkillPreviewCombatUI")!.GetComponentsInChildren<Label>()
            .Find(label => label.Text == Localization.Get(skill.skillProp.GetString("name")))!.gameObject.Parent!;
        // The click is repeated at each check until the use is counted, so the test does not rest
        // on the first click being accepted.
        RunUntil(() =>
        {
            Listener.Get(button).Click!(button);
            return skill.useCount > 0;
        });
        // Nothing here asks for the way back: the show has to end and lead home by itself.
        RunUntil(IsHome);
        Assert.Empty(Errors);
    }

    /// <summary>The result, then who did what in each tick.</summary>
    string Fight(uint seed, BattleDisplayType display)
    {
        JsonTree? result = null;
        TestBattle.Start("H1,H2,H3 M1,M2,M3", seed, display, e => result = e.ps);
        RunUntil(() => result is not null);
        var record = result!.GetSubJsonTree("playback_seq")!;
        // Deeds are read up to the first "result" record. Each uid is replaced by its entry in the
        // record's "uids", so that battles can be compared whose units have other uids.
        var deeds = record.GetSubJsonTreeList("seq").Select(PlaybackRecorder.Decode)
            .TakeWhile(static deed => deed.GetString("record_type") != "result")
            // Units come in the order in which their models were loaded.
            .Where(static deed => deed.GetInt("tick") > 0)
            .Select(deed => string.Join(' ', deed["tick"], deed["record_type"], record.GetString("uids." + deed.GetString("uid")),
                deed["value"], string.Join(' ', deed.GetFloatList("pos"))));
        // The result stands first, which the check for "success" relies on. A difference in
        // seed_count alone is enough to make two battles unequal.
        return $"{result.GetString("result")} {result.GetInt("use_time")} s, {result.GetInt("seed_count")}\n{string.Join('\n', deeds)}";
    }
}

/*
 * Checks that a battle fought once can be fought again from its replay data and shown again from
 * its playback_seq. While the first battle runs, the tests write down where every unit stands at
 * each tick, and AssertPlaces later holds the shown battle against these notes. OnOver puts each
 * result into m_result, which the waiting loops look at. The last test skips a replay and checks
 * that it stays still and ends with the recorded result.
 */
namespace Crownmere.Tests;

/// <summary>Battles that were fought once and are seen again.</summary>
public sealed class ReplayTests : RoadTest
{
    JsonTree? m_result;

    [Fact]
    public void A_level_with_all_that_the_player_did_can_be_fought_and_shown_again()
    {
        GoToCity();
        StartLevel("BR1_8");
        RunUntil(() => GlobalManager.isBattleStart);
        var inputs = BattleMgr.instance.battleUserInputMgr;
        // What the player does, by the tick at which he does it: a change of speed, one skill by
        // hand, then automatic skills. All three must be in the recording for the battle to come
        // out the same.
        Dictionary<int, Action> deeds = new()
        {
            [60] = () => inputs.SetBattleTimeScale(60, GameValue.Time_Scale_3),
            [240] = () => inputs.ManualUseSkill(240, "H2"),
            [270] = () => inputs.SetAutoUseActiveSkill(270, true),
        };
        var places = new Dictionary<int, Dictionary<string, Vector3>>();
        RunUntil(() =>
        {
            var tick = GlobalManager.battleTimeMgr.m_frameCount;
            // Several frames can fall on one tick. TryAdd succeeds only for the first of them, so
            // each deed is done once.
            if (places.TryAdd(tick, Places()) && deeds.TryGetValue(tick, out var deed))
                deed();
            return m_result is not null;
        });
        var fought = Copy(m_result!);

        // Reports come as text from a server.
        BattleMgr.instance.SetIsNoGraphics(true);
        PlaybackMgr.instance.StartPlaybackBatteByPKData(
            JsonTree.Create("pk_type", (int)BattleMgr.enPkType.Mainline, "level_id", "BR1_8", "replay", fought["replay"]), OnOver);
        // The result of the first fight is still here, and without clearing it the next wait would
        // end at once.
        m_result = null;
        RunUntil(() => m_result is not null);
        foreach (var what in (string[])["result", "use_time", "seed_count", "replay.winner", "replay.combatStat"])
            Assert.Equal(fought.GetObject(what)?.ToString(), Copy(m_result!).GetObject(what)?.ToString());

        // This time the recorded sequence is shown with pictures, where the run above worked out
        // the battle from its inputs.
        PlaybackMgr.instance.StartPlayback(GlobalManager.SN_PLAYBACK, JsonTree.Create("playback_seq", fought["playback_seq"]));
        RunUntil(() => GlobalManager.isBattleStart);
        AssertPlaces(places);
        var shown = GlobalManager.currentBattleState!;
        // AssertPlaces has let the replay run to its end, so the winner is known by now and the
        // matching end screen is open.
        Assert.Equal(fought.GetString("result") == "success", shown.winner == shown.GetAPlayer());
        var ending = UIMgr.instance.FindUI(shown.winner == shown.GetAPlayer() ? "LevelCombatSuccessUI" : "LevelCombatFailUI")!;
        Assert.Equal($"{fought.GetObject("playback_seq.stat")}", $"{ending.GetComponent<XUI>()!.viewData!.GetObject("combatStat")}");
    }

    /// <summary>One rises from the dead, one is struck in the middle of his leap, and some are drawn together.</summary>
    [Theory]
    [InlineData("H21,H29,H22,H3 H19,H10,H6,H23", 9)]
    [InlineData("H23,H27,H24,H12 H7,H20,H6,H2", 6)]
    public void A_replay_shows_everybody_where_he_stood(string teams, uint seed)
    {
        GoToCity();
        var places = new Dictionary<int, Dictionary<string, Vector3>>();
        TestBattle.Start(teams, seed, BattleDisplayType.Normal, OnOver);
        RunUntil(() => GlobalManager.isBattleStart);
        RunUntil(() =>
        {
            places.TryAdd(GlobalManager.battleTimeMgr.m_frameCount, Places());
            return m_result is not null;
        });
        // No inputs were given in this battle, so differences in place can only come from the
        // units' own movements.
        PlaybackMgr.instance.StartPlayback(GlobalManager.SN_PLAYBACK, JsonTree.Create("playback_seq", Copy(m_result!)["playback_seq"]));
        RunUntil(() => GlobalManager.isBattleStart);
        AssertPlaces(places);
    }

    [Fact]
    public void A_skipped_replay_stands_still_behind_its_result()
    {
        GoToCity();
        StartLevel("BR1_8");
        RunUntil(() => m_result is not null);
        PlaybackMgr.instance.PlaybackCurrentBattle((int)BattleMgr.enPkType.Mainline);
        // The battle just fought may still count as started, so the wait also asks for the
        // playback flag.
        RunUntil(static () => GlobalManager.isPlaybackBattle && GlobalManager.isBattleStart);
        PlaybackMgr.instance.SkipReplay();
        // This page holds a battle while it is open and lets it go on when it closes. Closing it
        // must not wake a replay that was skipped, so the tick has to stay the same for ten frames
        // more.
        UIHeroMini.Show("H1", []);
        Run(2);
        var tick = GlobalManager.currentBattleState!.tickCount;
        UIMgr.instance.CloseUI("HeroMiniUI");
        Run(10);
        Assert.Equal(tick, GlobalManager.currentBattleState.tickCount);

        // By newer rules it may end otherwise than it did.
        var wasWon = m_result!.GetString("result") == "success";
        // An end screen left over from the battle itself would satisfy the wait below, so both are
        // closed first.
        foreach (var ending in (ReadOnlySpan<string>)["LevelCombatSuccessUI", "LevelCombatFailUI"])
            UIMgr.instance.CloseUI(ending);
        // Reports the opposite of what happened. The screen awaited is still the one for the
        // recorded result.
        PlaybackMgr.instance.OnPlaybackOver(XEvent.Create("battle_over", "result", wasWon ? "fail" : "success"));
        RunUntil(() => UIMgr.instance.IsUIActive(wasWon ? "LevelCombatSuccessUI" : "LevelCombatFailUI"));
        Assert.Empty(Errors);
    }

    /// <summary>Lets a replay run and compares where its units stand with where they stood at the same tick.</summary>
    void AssertPlaces(Dictionary<int, Dictionary<string, Vector3>> places)
    {
        var (seen, same) = (0, 0);
        for (; GlobalManager.isBattleStart; Run(1))
        {
            Assert.Empty(Errors);
            // Ticks without notes are passed over, as are units that were not there at the time.
            // At a higher speed a frame may cover several ticks, so not every tick has been
            // written down.
            if (places.GetValueOrDefault(GlobalManager.currentBattleState!.tickCount) is { } was)
                foreach (var (unit, place) in Places())
                    if (was.TryGetValue(unit, out var old))
                        (seen, same) = (seen + 1, same + (Vector3.Distance(old, place) < 0.01f ? 1 : 0));
        }
        // Few misses are allowed: of 2000 comparisons more than 1900 must fit, and 1600 of 1700
        // would be too few. The floor of 1500 keeps a replay from passing when hardly anything
        // could be compared.
        Assert.True(same > 1500 && same > seen * 0.95f, $"{same} of {seen} places are right.");
    }

    /// <summary>
    /// Needs a battle that has begun, since the second side may be null before. A uid that occurred
    /// twice would throw.
    /// </summary>
    static Dictionary<string, Vector3> Places() =>
        GlobalManager.currentBattleState!.aPlayerFormation.Concat(GlobalManager.currentBattleState.bPlayerFormation!)
            .ToDictionary(static unit => unit.GetPropController().GetString("uid"), static unit => unit.Position);

    /// <summary>
    /// A result read back from its own text shares nothing with the battle that made it, and it
    /// shows that the data survives being sent.
    /// </summary>
    static JsonTree Copy(JsonTree result) => JsonTree.Parse(result.ToString())!;

    /// <summary>
    /// Gives the player three heroes and sends them out with positions 0 to 2. The heroes are added
    /// first, and the team is keyed by their ids.
    /// </summary>
    void StartLevel(string id)
    {
        var (heroes, team) = (GlobalManager.main_actor.GetHeroController(), new JsonTree());
        foreach (var (place, hero) in ((string[])["H1", "H2", "H5"]).Index())
        {
            heroes.AddHeroData(JsonTree.Create("id", hero, "star", 2, "quality", 2, "guard", 1));
            team[hero] = JsonTree.Create("heroidu", hero, "hero_pos", place, "lv", 9,
                "skills", JsonTree.Create(hero + "_2", 2, hero + "_3", 2));
        }
        BattleMgr.instance.MainlineBattle([], team, (int)BattleMgr.enPkType.Mainline, id, MainlineController.GetLevelCfg(id)!, [],
            BattleDisplayType.Normal, new(OnOver), false);
    }

    void OnOver(XEvent e) => m_result = e.ps;
}

using Crownmere.Tests.Client;

namespace Crownmere.Tests;

/// <summary>Battles that were fought once and are seen again.</summary>
public sealed class ReplayTests : RoadTest
{
    JsonTree? m_result;

    /// <summary>Another test may have left a battle in the middle.</summary>
    public ReplayTests() => CombatStatMgr.instance.EndCombat(0);

    [Fact]
    public void An_arena_battle_that_is_fought_again_from_its_package_ends_the_same()
    {
        GoToCity();
        var data = JsonTree.Create("seed", 77, "campList", JsonTree.Create("1", Team("H1", "H2", "H5"), "2", Team("H4", "H3", "H9")),
            "names", JsonTree.Create("1", "Aldric", "2", "Berta"));
        ArenaBattleMgr.instance.StartArenaBattle(data, OnOver, 0, 0, (int)BattleMgr.enPkType.Arena, BattleDisplayType.NoGraphics);
        var fought = Result();

        PlaybackMgr.instance.StartPlaybackBatteByPKData(Report(fought, BattleMgr.enPkType.Arena), OnOver);
        var again = Result(); Assert.Empty(Errors); AssertSame(fought, again);
        Assert.Empty(Errors);
    }

    [Fact]
    public void What_the_player_did_in_a_level_is_done_again()
    {
        GoToCity();
        var fought = FightLevel("BR1_8", () =>
        {
            var battle = BattleMgr.instance.battleUserInputMgr;
            RunSeconds(2);
            battle.SetBattleTimeScale(GlobalManager.battleTimeMgr.m_frameCount, GameValue.Time_Scale_3);
            RunSeconds(6);
            battle.ManualUseSkill(GlobalManager.battleTimeMgr.m_frameCount, "H2");
            RunSeconds(1);
            battle.SetAutoUseActiveSkill(GlobalManager.battleTimeMgr.m_frameCount, true);
        });

        BattleMgr.instance.SetIsNoGraphics(true);
        var report = Report(fought, BattleMgr.enPkType.Mainline);
        report.SetString("level_id", "BR1_8");
        PlaybackMgr.instance.StartPlaybackBatteByPKData(report, OnOver);
        var again = Result(); Assert.Empty(Errors); AssertSame(fought, again);
        Assert.Empty(Errors);
    }

    JsonTree FightLevel(string id, Action play)
    {
        var (heroes, team) = (GlobalManager.main_actor.GetHeroController(), new JsonTree());
        foreach (var (place, hero) in ((string[])["H1", "H2", "H5"]).Index())
        {
            heroes.AddHeroData(JsonTree.Create("id", hero, "star", 2, "quality", 2));
            team[hero] = JsonTree.Create("heroidu", hero, "hero_pos", place, "lv", 9, "skills", JsonTree.Create(hero + "_2", 2, hero + "_3", 2));
        }
        BattleMgr.instance.MainlineBattle([], team, (int)BattleMgr.enPkType.Mainline, id, MainlineController.GetLevelCfg(id)!, [],
            BattleDisplayType.Normal, new(OnOver), false);
        RunUntil(() => GlobalManager.isBattleStart);
        play();
        return Result();
    }

    void OnOver(XEvent e) => m_result = e.ps;

    JsonTree Result()
    {
        m_result = null;
        RunUntil(() => m_result is not null);
        return m_result!;
    }

    /// <summary>What a server would hand out: the package has been text.</summary>
    static JsonTree Report(JsonTree result, BattleMgr.enPkType kind) =>
        JsonTree.Parse(JsonTree.Create("pk_type", (int)kind, "replay", result["replay"]).ToString())!;

    static void AssertSame(JsonTree fought, JsonTree again)
    {
        foreach (var what in (string[])["result", "use_time", "seed_count", "replay.winner", "replay.combatStat"])
            Assert.Equal(fought.GetObject(what)?.ToString(), again.GetObject(what)?.ToString());
    }

    static List<JsonTree> Team(params string[] heroes) => [.. heroes.Select(static (id, i) => JsonTree.Create("heroid", id, "hero_pos", i,
        "property", JsonTree.Create("lv", 20, "quality", 2), "star", 2, "military_lv", 1, "skills", JsonTree.Create(id + "_2", 3, id + "_3", 2)))];
}

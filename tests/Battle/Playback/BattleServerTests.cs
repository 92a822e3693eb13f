/*
 * Tests BattleServerMgr, which fetches reported battles, fights them again and sends back its
 * verdicts. The first test fights an arena battle for a real replay package, spoils copies of it
 * in several ways, and serves all of them through a fake HTTP handler that keeps the answer. The
 * second sends one honest and one forged victory to the test server, then builds the world anew
 * and lets the verifier judge both. Battles hand over their results through callbacks, so the
 * tests run the game until a result or a line in the server's log appears.
 */
using System.Net;

namespace Crownmere.Tests;

/// <summary>Battles that players report, judged without pictures.</summary>
public sealed class BattleServerTests : RoadTest
{
    JsonTree? m_result;

    [Fact]
    public void Each_reported_battle_is_fought_again_and_answered()
    {
        GoToCity();
        var teams = JsonTree.Create("1", Team("H1", "H2", "H3"), "2", Team("H4", "H5"));
        ArenaBattleMgr.instance.StartArenaBattle(JsonTree.Create("seed", 77, "campList", teams),
            e => m_result = e.ps, 0, 0, (int)BattleMgr.enPkType.Arena, BattleDisplayType.NoGraphics);
        RunUntil(() => m_result is not null);
        var package = m_result!.GetSubJsonTree("replay")!;
        // Going through text gives a separate tree, so changing the version here leaves the
        // package intact for the other reports.
        var old = JsonTree.Parse(package.ToString())!;
        old.SetString("ver", "0.0.12");
        // Nothing moves at such a speed, and nobody comes to fight.
        var still = JsonTree.Parse(package.ToString())!;
        still.SetInt("user_input.battle_scale.5", 0);
        // Keeps the right version, so that this report gets past the version check and fails only
        // because its one side has no heroes.
        var empty = JsonTree.Create("ver", package["ver"], "playerdata", JsonTree.Create("1", new JsonTree()));

        // Each key is the name under which the verdict is looked up in the answer's map. "empty"
        // holds a plain 0 where a report should be, which must not stop the others from being
        // judged.
        var reports = new Reports(JsonTree.Create("info", JsonTree.Create("pk_data", JsonTree.Create(
            "true", Report("true", BattleMgr.enPkType.Arena, package), "old", Report("old", BattleMgr.enPkType.Arena, old),
            "lost level", Report("lost level", BattleMgr.enPkType.Mainline, package), "empty", 0,
            "still", Report("still", BattleMgr.enPkType.Arena, still),
            "nobody", Report("nobody", BattleMgr.enPkType.Arena, empty)))).ToString());
        // The client and the settings must be in place before the routine starts, since its first
        // request already goes to the fake handler.
        GlobalManager.http.Client = new(reports);
        ResourceManager.battleServerConfig = JsonTree.Create("server_url", "http://judge/", "query_num", 4, "query_interval", 1000,
            "is_debug_mode", true, "battle_max_cost_time", 10);
        var judge = GlobalManager.root.AddComponent<BattleServerMgr>();
        judge.StartRoutine(judge.OnInit());
        RunUntil(() => reports.Answer != "");

        var answer = JsonTree.Parse(reports.Answer)!;
        Assert.Equal(BattleCodeVersionNo.core_version_string, answer.GetString("ver"));
        // Three different causes share one error: an old version, a level that isn't in the
        // tables, and an entry that is no report.
        foreach (var key in (string[])["old", "lost level", "empty"])
            Assert.Equal("ver_not_match", answer.GetString($"map.{key}.error"));
        Assert.Equal("timeout", answer.GetString("map.nobody.error"));
        // A speed of 0 in the player's inputs must not hold up the judge: the battle still ends,
        // and with the same winner.
        Assert.Equal(package.GetInt("winner"), answer.GetInt("map.still.winner"));
        var verdict = answer.GetSubJsonTree("map.true")!;
        // An equal seed_count asks for more than the same winner: a battle that took another
        // course to the same end would fail here.
        Assert.Equal((package.GetInt("winner"), m_result.GetInt("seed_count")), (verdict.GetInt("winner"), verdict.GetInt("seed_count")));
        Assert.Equal(package["combatStat"]!.ToString(), verdict.GetSubJsonTree("playback_seq.stat")!.ToString());
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_true_victory_is_confirmed_and_a_forged_one_refused()
    {
        GoToCity();
        var levels = GlobalManager.main_actor.GetMainlineController();
        levels.AttackPreInfo("BR1_1", 4, 1, 1, Line("H1", "H2", "H3"), true, null, false);
        RunUntil(() => HasServed("AttackAction.attack1: ok"));

        // The boss is too much for one hero, but his lord says that he has won.
        Given(static state => state.SetString("dungeonView.dungeon", "BR1_3"));
        JsonTree? lost = null;
        GlobalManager.requestMgr.Request("AttackAction.attackPreInfo",
            JsonTree.Create("index", "BR1_4", "form_json", Line("H1").ToString()));
        RunUntil(() => HasServed("AttackAction.attackPreInfo: ok"));
        // The battle is really fought and lost, so the replay sent below is genuine. Only the
        // claim that goes with it is false.
        BattleMgr.instance.MainlineBattle(new(), Line("H1"), 4, "BR1_4", MainlineController.GetLevelCfg("BR1_4")!, new(),
            BattleDisplayType.NoGraphics, new(e => lost = e.ps), false);
        RunUntil(() => lost is not null);
        levels.AttackOver("BR1_4", 1, 1, true, lost!.GetSubJsonTree("replay")!, null);
        // The honest victory has already left one such line, so waiting for any line of this kind
        // would end at once.
        RunUntil(() => Served.FindAll(static line => line.StartsWith("AttackAction.attack1: ok")).Count == 2);

        // The verifier has no player.
        World.Reset();
        StartScene.Build();
        GlobalManager.BringToLife();
        ResourceManager.battleServerConfig = JsonTree.Create("server_url", Server.Url, "query_num", 9);
        var judge = GlobalManager.root.AddComponent<BattleServerMgr>();
        judge.StartRoutine(judge.Begin());
        RunUntil(() => HasServed("BR1_4 is"));
        Assert.True(HasServed("in BR1_1 is true") && HasServed("in BR1_4 is forged"));
        Assert.Empty(Errors);
    }

    bool HasServed(string line)
    {
        lock (Served)
            return Served.Exists(served => served.Contains(line));
    }

    /// <summary>
    /// Builds a line-up with keys and positions counted from 1. The skills come from the player's
    /// own heroes, so he must have each hero named here.
    /// </summary>
    static JsonTree Line(params string[] heroes)
    {
        var team = new JsonTree();
        foreach (var (i, id) in heroes.Index())
            team[$"{i + 1}"] = JsonTree.Create("heroidu", id, "hero_pos", i + 1, "lv", 1,
                "skills", GlobalManager.main_actor.GetHeroController().GetHeroByID(id)!["skills"]);
        return team;
    }

    /// <summary>
    /// A mainline report names the level BR99_1, which is what makes "lost level" fail. Arena
    /// reports have no level.
    /// </summary>
    static JsonTree Report(string key, BattleMgr.enPkType kind, JsonTree package) =>
        JsonTree.Create("uni_key", key, "pk_type", (int)kind, "replay", package,
            "index", kind == BattleMgr.enPkType.Mainline ? "BR99_1" : "");

    /// <summary>
    /// Here the positions count from 0, unlike in Line. Each hero gets his second skill at 3 and
    /// his third at 2, as H1_2 and H1_3 for H1.
    /// </summary>
    static List<JsonTree> Team(params string[] heroes) => [.. heroes.Select(static (id, i) => JsonTree.Create("heroid", id, "hero_pos", i,
        "property", JsonTree.Create("lv", 20, "quality", 2), "star", 2, "military_lv", 1,
        "skills", JsonTree.Create(id + "_2", 3, id + "_3", 2)))];

    /// <summary>The game server that wants to know.</summary>
    sealed class Reports(string battles) : HttpMessageHandler
    {
        public string Answer { get; private set; } = "";

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken end)
        {
            if (request.RequestUri!.Query.Contains("setAttackList"))
            {
                var form = await request.Content!.ReadAsStringAsync(end);
                // The JSON is wrapped in other form text, so the part from the first brace to the
                // last is cut out. Setting Answer is also what ends the wait in the test.
                Answer = form[form.IndexOf('{')..(form.LastIndexOf('}') + 1)];
            }
            var reply = request.RequestUri.Query.Contains("getAttackData") ? battles : "{}";
            return new(HttpStatusCode.OK) { Content = new StringContent(reply) };
        }
    }
}

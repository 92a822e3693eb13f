using System.Net;
using Crownmere.Tests.Client;

namespace Crownmere.Tests;

/// <summary>Battles that players report, judged without pictures.</summary>
public sealed class BattleServerTests : RoadTest
{
    JsonTree? m_result;

    /// <summary>Another test may have left a battle in the middle.</summary>
    public BattleServerTests() => CombatStatMgr.instance.EndCombat(0);

    [Fact]
    public void Each_reported_battle_is_fought_again_and_answered()
    {
        GoToCity();
        var teams = JsonTree.Create("1", Team("H1", "H2", "H3"), "2", Team("H4", "H5"));
        ArenaBattleMgr.instance.StartArenaBattle(JsonTree.Create("seed", 77, "campList", teams),
            e => m_result = e.ps, 0, 0, (int)BattleMgr.enPkType.Arena, BattleDisplayType.NoGraphics);
        RunUntil(() => m_result is not null);
        var package = m_result!.GetSubJsonTree("replay")!;
        var old = JsonTree.Parse(package.ToString())!;
        old.SetString("ver", "0.0.12");

        var reports = new Reports(JsonTree.Create("info", JsonTree.Create("pk_data", JsonTree.Create(
            "true", Report("true", BattleMgr.enPkType.Arena, package), "old", Report("old", BattleMgr.enPkType.Arena, old),
            "lost level", Report("lost level", BattleMgr.enPkType.Mainline, package), "empty", 0))).ToString());
        GlobalManager.http.Client = new(reports);
        ResourceManager.battleServerConfig = JsonTree.Create("server_url", "http://judge/", "query_num", 4, "query_interval", 1000,
            "is_debug_mode", true, "battle_max_cost_time", 100);
        var judge = GlobalManager.root.AddComponent<BattleServerMgr>();
        judge.StartRoutine(judge.OnInit());
        RunUntil(() => reports.Answer != "");

        var answer = JsonTree.Parse(reports.Answer)!;
        Assert.Equal(BattleCodeVersionNo.core_version_string, answer.GetString("ver"));
        foreach (var key in (string[])["old", "lost level", "empty"])
            Assert.Equal("ver_not_match", answer.GetString($"map.{key}.error"));
        var verdict = answer.GetSubJsonTree("map.true")!;
        Assert.Equal((package.GetInt("winner"), m_result.GetInt("seed_count")), (verdict.GetInt("winner"), verdict.GetInt("seed_count")));
        Assert.Equal(package["combatStat"]!.ToString(), verdict.GetSubJsonTree("playback_seq.stat")!.ToString());
        Assert.Empty(Errors);
    }

    static JsonTree Report(string key, BattleMgr.enPkType kind, JsonTree package) =>
        JsonTree.Create("uni_key", key, "pk_type", (int)kind, "replay", package,
            "index", kind == BattleMgr.enPkType.Mainline ? "BR99_1" : "");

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
                Answer = form[form.IndexOf('{')..(form.LastIndexOf('}') + 1)];
            }
            var reply = request.RequestUri.Query.Contains("getAttackData") ? battles : "{}";
            return new(HttpStatusCode.OK) { Content = new StringContent(reply) };
        }
    }
}

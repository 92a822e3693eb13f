using Crownmere.Tests.Client;

namespace Crownmere.Tests;

/// <summary>A newcomer goes through the campaign, against the server and without pictures.</summary>
public sealed class CampaignTests : RoadTest
{
    [Fact]
    public void Tune()
    {
        GoToCity();
        var campaign = GlobalManager.main_actor.GetMainlineController();
        var log = new List<string>();
        for (var i = 0; i < 36; i++)
        {
            campaign = GlobalManager.main_actor.GetMainlineController();
            var level = i == 0 ? "BR1_1" : MainlineController.GetLevelCfg(campaign.GetCurrentLevel())!.GetString("next_id");
            Server.Players.All.First().State.SetInt64("stamina", 500);
            Server.Players.All.First().State.SetInt("maincity.building_list.1.build_lv", 20);
            var team = JsonTree.Create("1", Hero("H1", 1), "7", Hero("H2", 7), "8", Hero("H3", 8));
            campaign.AttackPreInfo(level, 4, 1, 1, team, true, null, false);
            RunUntil(() => GlobalManager.currentState!.name == "mainline");
            RunUntil(() => GlobalManager.currentBattleState?.battleState == BATTLE_STATE.END && UIMgr.instance is not null && Served.Exists(l => l.Contains("attack1")));
            var battle = GlobalManager.currentBattleState!;
            var alive = battle.aPlayerFormation.m_heros.Where(h => !h.IsNullOrDead()).Select(h => $"{h.GetPropController().GetString("id")}:{h.GetCombatController().GetHP() / h.GetCombatController().GetMaxHP():P0}");
            var p = Server.Players.All.First();
            log.Add($"{level} {(battle.winner == battle.m_aPlayer ? "won" : "LOST")} {battle.useBattleTime}s {string.Join(" ", alive)} lv {p.State.GetInt("heroView.had.H1.lv")} lord {p.State.GetInt("lord.lv")}");
            Served.Clear();
            Run(30);
            if (battle.winner != battle.m_aPlayer)
                GlobalManager.main_actor.GetPropController().SetString("dungeonView.dungeon", level, true);
            p.State.SetString("dungeonView.dungeon", level);
            GlobalManager.currentState!.ReturnToLastUI();
            RunUntil(IsHome);
        }
        File.WriteAllText("/tmp/campaign.txt", string.Join('\n', log) + "\n" + string.Join('\n', Errors.Distinct()));
    }

    static JsonTree Hero(string id, int place) => JsonTree.Create("heroidu", id, "hero_pos", place);
}

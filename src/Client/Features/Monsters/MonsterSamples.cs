/*
 * Supplies named samples that open the boss and rebel screens in chosen states, mostly from
 * made-up data handed straight to their Show methods. A key is the screen's name, followed by a
 * word for the state where there are several. View and Ranking build the base data, and With
 * changes a few values of View for one sample. The reward screen reads config instead, and the
 * history samples go through Activities.
 */
namespace Crownmere;

/// <summary>The kingdom's boss and the rebels, in each of their phases.</summary>
sealed class MonsterSamples : ISamples
{
    /// <summary>
    /// Each read builds a new dictionary, but a sample's data is made only when its action runs, so
    /// Lord.x and Lord.y are those of that moment.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["MonsterInvadeUI"] = static () => UIMonsterInvade.Show(
            JsonTree.Create("fn", 1, "last_time", 31 * Span.Hour, "boss_hp", 63.27, "x", Lord.x, "y", Lord.y)),
        ["MonsterInvadeUI waiting"] = static () => UIMonsterInvade.Show(JsonTree.Create("fn", 2, "last_time", 90 * Span.Hour)),
        ["MonsterInvadeUI slain"] = static () => UIMonsterInvade.Show(JsonTree.Create("fn", 3, "last_time", 20 * Span.Hour)),
        ["MonsterInvadeRankUI"] = static () => UIMonsterInvadeRank.Show("personal", Ranking),
        ["MonsterInvadeRankUI alliances"] = static () => UIMonsterInvadeRank.Show("union", Ranking),
        ["MonsterInvadeRewardUI"] = static () => UIMonsterInvadeReward.Show(),
        ["RebellionAttackUI"] = static () => UIRebellionAttack.Show(View),
        ["RebellionAttackUI soon"] = static () => UIRebellionAttack.Show(With("fn", 2, "last_time", 40 * Span.Hour)),
        ["RebellionAttackUI attack"] = static () => UIRebellionAttack.Show(With("guild_last_time", Span.Hour / 3,
            "rebel", JsonTree.Create("index", 4, "x", $"{Lord.x + 8}", "y", $"{Lord.y + 4}", "next_time", 140))),
        ["RebellionAttackUI over"] = static () => UIRebellionAttack.Show(With("call_rebel", 0, "open_lv", 2)),
        ["RebellionAttackSelectLvUI"] = static () => UIRebellionAttackSelectLv.Show(2, 3, null),
        ["RankingAwardUI"] = static () => UIRankingAward.Show(View, UIRankingAward.Const.Tab_DefReward),
        ["RankingAwardUI points"] = static () => UIRankingAward.Show(View, UIRankingAward.Const.Tab_AllianceScore),
        ["RankingAwardUI lords"] = static () => UIRankingAward.Show(View, UIRankingAward.Const.Tab_PersonalScoreRank),
        ["HistoryRankUI"] = static () => Activities.UpdateRebellionAttackRanking(1, UIHistoryRank.Show),
        ["HistoryRankUI alliances"] = static () => Activities.UpdateRebellionAttackRanking(2, UIHistoryRank.Show),
    };

    /// <summary>
    /// Built anew on every read. That matters because UIRankingAward.Show writes "tabName" into the
    /// tree it gets, and With merges into it; a shared tree would carry such changes into the next
    /// sample.
    /// </summary>
    static JsonTree View => JsonTree.Create("fn", 1, "last_time", 50 * Span.Hour, "rebel_lv", 3, "open_lv", 2, "call_rebel", 1,
        "guild_score", 4120, "shared_score", 4120, "person_score", 560, "guild_rank", "3", "person_rank", "17", "win_num", 7);

    static JsonTree Ranking
    {
        get
        {
            var lords = RankingSamples.Rows().GetSubJsonTreeList("rank_list");
            var alliances = RankingSamples.Rows().GetSubJsonTreeList("rank_list");
            // The damage is derived from "num", so 500 becomes 5000. As "hurt" is never its own
            // source, a row visited twice would still come out right.
            foreach (var row in lords.Concat(alliances))
                row["hurt"] = row.GetInt64("num") * 10;
            return JsonTree.Create("rank", lords, "group_rank", alliances, "my_rank", 4, "my_hurt", 184200);
        }
    }

    /// <summary>
    /// Takes keys and values in turn and lays them over a fresh View: With("fn", 2, "last_time",
    /// ...) replaces those two and leaves "rebel_lv" at 3.
    /// </summary>
    static JsonTree With(params object?[] changes)
    {
        var view = View;
        view.Merge(JsonTree.Create(changes));
        return view;
    }
}

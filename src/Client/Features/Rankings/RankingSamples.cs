/*
 * Lists named samples, each with an action that opens a ranking screen in a certain state. Most go
 * through the screen's own Show method with arguments a player could cause. Others pass the
 * made-up rows of Rows along, so that UIRank has something to show without asking the server.
 */
namespace Crownmere;

/// <summary>The hall of fame and rankings of each kind. What waits for wars and arenas comes with rows of its own.</summary>
sealed class RankingSamples : ISamples
{
    public string[] OnlyHere => ["RankRewardUI"];

    /// <summary>
    /// The first word of a key is the screen, and a second one tells samples of the same screen
    /// apart. The dictionary is built anew on each read.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["RankMainUI"] = static () => UIRankMain.Show(""),
        ["RankMainUI world"] = static () => UIRankMain.Show("World"),
        ["RankUI"] = static () => UIRank.Show("Local", "1"),
        ["RankUI alliances"] = static () => UIRank.Show("Local", "4"),
        ["RankUI campaign"] = static () => UIRank.Show("Local", "13"),
        ["RankUI castles"] = static () => UIRank.Show("Local", "15"),
        ["RankUI equipment"] = static () => UIRank.Show("World", Ranking.Gear),
        ["RankUI war"] = static () => UIRank.Show("CrossWar", "CrossWar_1"),
        ["RankUI kingdoms at war"] = static () => Show("CrossWar", "CrossWar_1"),
        ["RankUI lords at war"] = static () => Show("CrossWar", Ranking.WarPersonal),
        ["RankUI titles"] = static () => Show("World", RankingRules.Titles),
        ["RankUI temple"] = static () => Show("HolyRank", Ranking.TempleLords),
        ["RankUI event"] = static () => UIRank.ShowAncientBigEventRank("1", Ranking.OfAlliances, Rows()),
        ["RankRewardUI"] = static () => UIRankReward.Show(Localization.Get("word_rankingAward"),
            ConfigManager.GetConfig("arms_race_rank", "1"), multiply: 1.5f),
        ["ArenaRankRewardUI"] = UIArenaRankReward.Show,
        ["ArenaHighestRankUI"] = static () => UIArenaHighestRank.Show(JsonTree.Create("rank", 12, "history_rank", 31, "arena_type", 1)),
        ["KingdomRankUI"] = static () => UIKingdomRank.Show("World", RankingRules.KingdomPower),
        ["KingdomRankUI realm"] = static () => UIKingdomRank.Show("World", RankingRules.AncientPoints),
    };

    /// <summary>
    /// Goes past UIRank.Show, which takes no rows. The "info" key makes UIRank.OnShow draw them at
    /// once instead of asking. The type has to belong to the tab, or the first ranking of that tab
    /// shows instead. In Rows the player is the fourth name, which agrees with "my_rank", and the
    /// times lie a day before and after now, so a war counts as running.
    /// </summary>
    static void Show(string tab, string type) =>
        UIMgr.instance.ShowUI("RankUI", JsonTree.Create("tab", tab, "subTab", type, "info", Rows()));

    /// <summary>Rows that have something for every kind of ranking.</summary>
    internal static JsonTree Rows() => JsonTree.Create("my_rank", 4, "my_score", 1150, "s_time", Now - Span.Day, "e_time", Now + Span.Day,
        "rank_list",
        ((string[])["Sunniva", "Roderick", "Quenby", Lord.lordName, "Odila", "Norwin", "Maelys", "Leofric"])
        .Select(static (name, i) => JsonTree.Create(
            "rank", i + 1, "name", name, "uidk", name == Lord.lordName ? Lord.uidk : $"GU_2_{519 - i}", "head", $"H{21 + i}",
            "kid", 2 + i % 3, "gKid", $"{2 + i % 3}", "gSName", i % 3 == 2 ? "FAR" : "OAK",
            "gName", i % 3 == 2 ? "The Far Reach" : "Order of the Oak",
            "gid", "103", "g_img", $"BAN{1 + i}", "cu_name", name, "k_uname", name,
            "country_code", i % 2 == 0 ? "DE" : "FR", "lang", i % 2 == 0 ? "de" : "fr", "num", 91400 / (i + 1), "score", 4600 / (i + 1),
            "time", 91400 / (i + 1), "hold_type", i == 0 ? 2 : 1)).ToList());
}

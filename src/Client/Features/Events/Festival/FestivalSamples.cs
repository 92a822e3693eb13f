/*
 * Names sample screens and the action that opens each of them with made-up data. Screens that read
 * the festival's state need Live first, which writes a whole festival into the player's
 * properties; others are handed their data as a tree. What has to happen on a screen once it is
 * there, such as choosing a tab or filling in a ranking, comes after the call that shows it,
 * through Samples.Then or Samples.Choose.
 */
namespace Crownmere;

/// <summary>Both themes of the festival, on their third day.</summary>
sealed class FestivalSamples : ISamples
{
    /// <summary>
    /// ShowRanking uses all nine, with the player in place of the fourth, and Wins takes the first
    /// five.
    /// </summary>
    static readonly string[] s_lords = ["Isolde", "Wulfric", "Rosamund", "Quenby", "Thyra", "Leofric", "Maelys", "Tancred", "Odila"];

    public Dictionary<string, Action> Screens => new()
    {
        ["FestivalActivityUI"] = static () => Show("SUNFIRE", "DailyTask"),
        ["FestivalActivityUI dragons"] = static () => Show("SUNFIRE", "FestivalCarnival"),
        ["FestivalActivityUI kings"] = static () => Show("SUNFIRE", "LuckyDraw"),
        ["FestivalActivityUI treats"] = static () => Show("SUNFIRE", "FestivalTask"),
        ["FestivalActivityUI market"] = static () => Show("STARFROST", "Shop"),
        ["FestivalActivityUI pass"] = static () => Show("STARFROST", "SpecialPass"),
        ["FestivalActivityUI packs"] = static () => Show("SUNFIRE", "LimitedGift"),
        ["FestivalActivityUI frost"] = static () => Show("STARFROST", "FestivalCarnival"),
        ["DailyFreeGiftPackUI"] = static () =>
        {
            // The gift screen reads the times as it draws, so they must be there before it opens.
            // Live sets "festival_gift" to 0, which IsReady takes as a gift still to be had.
            Live("STARFROST");
            UIDailyFreeGiftPack.Show();
        },
        ["FestivalCarnivalRewardUI"] = static () => UIFestivalCarnivalReward.Show(JsonTree.Create("log",
            Enumerable.Range(0, 10).Select(static i =>
                JsonTree.Create("dargon_id", i < 6 ? 2 : 3, "gift_id", i % 4, "double", i % 5 == 1 ? 1 : 0,
                    "full_gift_id", i == 5 ? 2 : 0)).ToList())),
        ["FestivalCarnivalRewardDetailUI"] = static () =>
        {
            Live("SUNFIRE");
            UIFestivalCarnivalRewardDetail.Show();
        },
        ["FestivalCarnivalRewardDetailUI friendship"] = static () =>
        {
            Live("SUNFIRE");
            UIFestivalCarnivalRewardDetail.Show();
            // OnShow puts the screen on its "detail" tab, so the other one can only be chosen
            // afterwards.
            Samples.Choose("FestivalCarnivalRewardDetailUI", "Toggle", "task");
        },
        ["LuckyDrawRateUI"] = UILuckyDrawRate.Show,
        ["LuckyDrawRecordUI"] = static () => UIMgr.instance.ShowUI("LuckyDrawRecordUI",
            JsonTree.Create("data", JsonTree.Create("super_reward", Wins("1", "2"), "big_reward", Wins("3", "4")))),
        ["RankWithRewardUI"] = static () => ShowRanking(RankType.FestivalCarnival),
        ["RankWithRewardUI defenders"] = static () => ShowRanking(RankType.GreatInvasion),
        ["RankRewardBigFrameUI"] = static () => UIRankRewardBigFrame.Show("word_rankingAward",
            ConfigManager.GetConfig("festival_dragon_rank"), 7),
    };

    /// <summary>
    /// The theme must be live before the hub opens, because OnShow takes its title and its tabs
    /// from it. SetToggle then draws the part anew, even if the hub has already opened on it.
    /// </summary>
    internal static void Show(string theme, string part)
    {
        Live(theme);
        UIMgr.instance.ShowUI(UIFestivalActivity.Screen);
        Samples.Then(UIFestivalActivity.Screen, screen => screen.GetComponent<UIFestivalActivity>()!.SetToggle(part));
    }

    /// <summary>The server of a new city has nobody to rank: such events take place only on some days.</summary>
    static void ShowRanking(RankType type)
    {
        // Opened without data, then filled by hand below through UpdateUI, in place of an answer
        // from the server.
        UIRankWithReward.Show(type, null);
        // The points are a whole-number division, so they fall with the rank: 8600, 4300, 2866,
        // 2150 and so on. Row 3 bears the player's own name and uid, and its rank of 4 must agree
        // with "my_rank" below.
        var rows = s_lords.Select(static (name, i) => JsonTree.Create("rank", i + 1, "num", 8600 / (i + 1),
            "name", i == 3 ? Player.GetString("name") : name, "uid", i == 3 ? Lord.uidk : $"GU_2_{501 + i}", "head", $"H{i + 2}",
            "kid", Lord.k, "gSName", i % 3 == 0 ? "OWL" : "", "country_code", i % 4 == 1 ? "DE" : "")).ToList();
        Samples.Then("RankWithRewardUI", screen =>
            screen.GetComponent<UIRankWithReward>()!.UpdateUI(JsonTree.Create("my_rank", 4, "rank_list", rows)));
    }

    /// <summary>
    /// Gives five wins, the newest first: 2400 before now, then 19200, and 69600 for the last. The
    /// prizes take turns, so "1" and "2" become 1, 2, 1, 2, 1. At least one must be passed, since
    /// their number is the divisor.
    /// </summary>
    static List<JsonTree> Wins(params string[] prizes) => [.. s_lords.Take(5)
        .Select((name, i) => JsonTree.Create("id", prizes[i % prizes.Length],
        "time", Now - (i * 7 + 1) * 2400, "k", 2, "g_shot_name", i % 2 == 0 ? "OWL" : "", "name", name, "uid", $"GU_2_{501 + i}"))];

    static void Live(string theme)
    {
        var market = new JsonTree();
        // Keys count from 1, as "buy" below expects: it has 2 under "1", whose limit is 2, and 3
        // under "5", whose limit is 10. The levels run 4, 3, 2 and then stay at 1.
        foreach (var (i, (item, price)) in (((string Item, int Price)[])[("CALL_STAR", 600), ("H7S", 240), ("CREST3", 200), ("DIA2", 150),
            ("CALL_SEAL", 60), ("SPDA5", 90),
            ("EXP3", 40), ("EN2", 40)]).Index())
            market[$"{i + 1}"] = JsonTree.Create("item", item, "num", i == 1 ? 5 : 1, "point", price, "limit", i < 3 ? 2 : 10,
                "level", Math.Max(1, 4 - i));
        var parts = new JsonTree();
        // These are ids of subtasks, not names of tabs. The hub gets from one to the other with
        // GetSubtaskId.
        foreach (var part in (ReadOnlySpan<string>)["festival_everyday", "festival_target", "festival_orgy", "lucky_draw", "festival_task",
            "festival_shop",
            "discount_token", "time_limit_gift", "festival_gift", "world_cup_guess", "world_cup_shoot"])
            parts[part] = "on";
        // A start two days ago and an end in six make this the third day of eight, with two more
        // for prizes. "pay_type" 1 opens the common and the premium track of PassTracks.All but
        // not the best one, as 1 & 2 is 0. In the pass's "get", state 2 means that both open
        // tracks were collected, and state 1 only the common one. Under "dragon_reward", steps 1
        // and 2 are marked as collected.
        Player.UpdatePropertySet(new()
        {
            ["bagView.item_list.TREAT"] = 268, ["bagView.item_list.FEAST_COIN"] = 540, ["bagView.item_list.PT1"] = 760,
            [FestivalActivityController.View] = JsonTree.Create(
                "times", JsonTree.Create("id", theme, "start_time", Now - 2 * Span.Day, "end_time", Now + 6 * Span.Day,
                    "prize_time", Now + 8 * Span.Day, "item_id", "TREAT", "count_egg", 60, "subtask", parts),
                "festival_everyday", JsonTree.Create("daily_task", JsonTree.Create("2", 12, "3", 260, "4", 1, "5", 30, "6", 1),
                    "daily_reward", JsonTree.Create("5", 2),
                    "activity_task", JsonTree.Create("2", 46, "3", 1260, "4", 7, "5", 180, "6", 1),
                        "activity_reward", JsonTree.Create("3", 2)),
                "discount_token", JsonTree.Create("pay_type", 1, "pay_list", JsonTree.Create("48204", 1),
                    "get", JsonTree.Create("1", 2, "2", 2, "3", 1, "4", 1)),
                "festival_shop", JsonTree.Create("item", "FEAST_COIN", "list", market, "buy", JsonTree.Create("1", 2, "5", 3)),
                "festival_orgy", JsonTree.Create("gift_num", 1240, "dragon", JsonTree.Create("id", theme == "SUNFIRE" ? 3 : 2, "lk", 90),
                    "dragon_reward", JsonTree.Create("1", 1, "2", 1)),
                "lucky_draw", JsonTree.Create("point", 34, "get", JsonTree.Create("1", 1)), "super_prize", Wins("1", "2"),
                "time_limit_gift", JsonTree.Create("pack_list",
                    JsonTree.Create("20700", 5, "20701", 4, "20702", 3, "20703", 0, "20704", 2)),
                "festival_task", JsonTree.Create("max_egg", 24), "festival_gift", 0),
        });
    }
}

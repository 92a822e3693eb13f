/*
 * Opens the screens of the mine war with made-up data, so that each can be looked at without a
 * server's war. Screens maps a name to an action; Today builds a war and Ranking a list of lords,
 * and Open or a screen's own Show hands them over. All times are counted from Now, so the fourth
 * round is running whenever a sample is opened. Keep also stores the war in the player's data, for
 * screens that don't get all they need as a parameter.
 */
namespace Crownmere;

/// <summary>A day of the mine war: its rounds, its rewards and those who fought.</summary>
sealed class MineWarSamples : ISamples
{
    const int Rounds = 12;

    /// <summary>
    /// The two numbers given to Today choose the stage that UIMiningArea shows: (0, 0) has no round
    /// signed, so sign-up; (5, 0) waits for a round that starts in 35 minutes; (4, 0) is in battle;
    /// (2, 2) has fought a round that is over, so the result.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["MiningAreaUI"] = static () => Open("MiningAreaUI", Today(0, 0)),
        ["MiningAreaUI waiting"] = static () => Open("MiningAreaUI", Today(5, 0)),
        ["MiningAreaUI battle"] = static () => Open("MiningAreaUI", Today(4, 0)),
        ["MiningAreaUI over"] = static () => Open("MiningAreaUI", Today(2, 2)),
        ["MiningAreaSignUpTimeUI"] = static () => UIMiningAreaSignUpTime.Show(Today(5, 0)),
        ["MiningAreaReadyPlayMessageBox"] = static () =>
        {
            Keep(Today(5, 0));
            UIMiningAreaReadyPlayMessageBox.Show(static () => { });
        },
        ["MiningAreaMessageBox"] = static () => UIMiningAreaMessageBox.Show(static () => { }),
        ["MiningAreaRewardUI"] = static () => UIMiningAreaReward.Show(Keep(Today(4, 4))),
        ["MiningAreaOccupyRewardUI"] = static () => UIMiningAreaOccupyReward.Show(Ranking(700, 4)),
        ["MiningAreaOccupyRewardSimpleUI"] = UIMiningAreaOccupyRewardSimple.Show,
        ["MiningAreaEndShowRewardUI"] = static () => Open("MiningAreaEndShowRewardUI", Ranking(16000, 4)),
        ["MiningAreaDetailRankUI"] = static () =>
        {
            // The page takes the crystal totals from the kept war and just the ranking from its
            // parameter, so the war has to be stored first.
            Keep(Today(4, 4));
            Open("MiningAreaDetailRankUI", Ranking(16000, 4));
        },
        ["MiningAreaOverallRankUI"] = static () => UIMiningAreaOverallRank.Show(MineRanking.Crystals, Ranking(16000, 0)),
        ["MiningAreaRecordsRankUI"] = static () => Open("MiningAreaRecordsRankUI", JsonTree.Create(
            "list", Enumerable.Range(1, 6).Select(static i => JsonTree.Create("war_no", 12 - i, "rank", i * 5 % 7 + 1,
                "start_time", Now - i * Span.Day, "collect_num", 16000 - i * 2100)).ToList())),
    };

    static void Open(string screen, JsonTree data) => UIMgr.instance.ShowUI(screen, JsonTree.Create("data", data));

    static JsonTree Keep(JsonTree war)
    {
        Player.SetSubJsonTree(ActivityController.MineWar, war, true);
        return war;
    }

    /// <summary>In the middle of the fourth round.</summary>
    static JsonTree Today(int signed, int joined)
    {
        var rounds = new JsonTree();
        for (var i = 1; i <= Rounds; i++)
        {
            // Rounds start 45 minutes apart and last 40. Round 4 began 10 minutes ago and ends in
            // 30; round 3 ended 15 minutes ago; round 12 starts in 350.
            var start = Now - 10 * Span.Minute + (i - 4) * 45 * Span.Minute;
            rounds[$"{i}"] = JsonTree.Create("sign_end_time", start - 5 * Span.Minute, "matching_start_time", start - 5 * Span.Minute,
                "times_start_time", start, "times_end_time", start + 40 * Span.Minute);
        }
        return JsonTree.Create("war_no", 17, "sign_times_no", signed, "join_times_no", joined, "matching_kid", 92, "times_list", rounds,
            "mineral_crystal", 640, "mineral_crystal_by_collecting", 3810, "mineral_crystal_by_skill", 300,
            "collect_sum_rank", joined > 0 ? 4 : 0, "had_collect_reward_list", JsonTree.Create("1", Now - Span.Minute));
    }

    /// <param name="best">What the first one has.</param>
    /// <param name="own">The player's place; 0 for none.</param>
    static JsonTree Ranking(int best, int own)
    {
        // The player must stay fourth, at index 3: callers pass 4 as his place, and his own row is
        // taken from there.
        string[] names = ["Isolde", "Roderick", "Maelys", Lord.name, "Tancred", "Wenna", "Godwin", "Hesper", "Anselm", "Delphine",
            "Ingram", "Odila"];
        var fighters = names.Where(name => own > 0 || name != Lord.name);
        var lords = fighters.Select((name, i) => JsonTree.Create("rank", i + 1, "name", name, "g_shortname", i % 3 == 0 ? "LIO" : "OAK",
            "head", Heroes.ownHero.GetKeys()[i % Heroes.ownHero.Count], "num", best * (20 - i) / 20, "uid", $"{i}")).ToList();
        // Cloned so that the changes below don't reach the fourth row of the list. With own 0 the
        // player is left out of the list, this is Tancred's row, and it gets the player's name and
        // a score of 0.
        var mine = lords[3].Clone();
        mine["rank"] = own;
        if (own == 0)
            (mine["name"], mine["num"]) = (Lord.name, 0);
        return JsonTree.Create("list", lords, "myRankInfo", mine);
    }
}

/*
 * Fills the cup's screens with made-up data, so that they can be shown without a server that runs
 * a cup. Each entry of Screens opens one state: ShowPart the parts of the festival screen,
 * ShowMatch the window for a bet. Live writes matches, targets, shots and balls into Player, and
 * Matches builds the fixtures around the present time. Live runs before a screen opens and again
 * when it is there, before the screen gets its sample rows.
 */
namespace Crownmere;

/// <summary>A cup on its third day: half of the first stage is played, and the player has bet on a few matches.</summary>
sealed class CupSamples : ISamples
{
    static readonly string[] s_lords = ["Isolde", "Wulfric", "Rosamund", "Quenby", "Thyra", "Leofric", "Maelys", "Tancred", "Odila"];

    public Dictionary<string, Action> Screens => new()
    {
        ["FestivalActivityUI cup"] = static () => ShowPart("WorldCupGuess"),
        ["FestivalActivityUI penalties"] = static () => ShowPart("WorldCupGuessShoot"),
        ["FestivalActivityUI guessers"] = static () => ShowPart("WorldCupGuessRank"),
        ["WorldCupGuessBetUI"] = static () => ShowMatch("84", 0),
        ["WorldCupGuessBetUI raise"] = static () => ShowMatch("83", 30),
        ["WorldCupGuessBetUI won"] = static () => ShowMatch("73", 40),
        ["WorldCupShootBuyNumUI"] = static () =>
        {
            Live();
            UIWorldCupShootBuyNum.ShowUI(null);
        },
        ["WorldCupGuessRewardUI"] = static () => UIWorldCupGuessReward.Show("Stage", "2"),
    };

    /// <summary>
    /// Only the list of matches and the ranking need a push once the screen is there; the shooting
    /// part gets no more than the data from Live.
    /// </summary>
    static void ShowPart(string part)
    {
        FestivalSamples.Show("SUNFIRE", part);
        Live();
        // A new city has no festival: its server says so, and only then the sample has its turn.
        Samples.Then(UIFestivalActivity.Screen, screen =>
        {
            Live();
            if (part == "WorldCupGuess")
                screen.GetWidget<XWorldCupGuess>("WorldCupGuessView").Show();
            else if (part == "WorldCupGuessRank")
                screen.GetWidget<XWorldCupGuessRank>("WorldCupGuessRankView")
                    .UpdateRankInfo(JsonTree.Create("my_rank", 4, "rank_list", Lords()));
        });
    }

    /// <summary>
    /// The id must be one that Matches makes, from 73 up to CupRules.Final, or there is no match to
    /// merge into.
    /// </summary>
    static void ShowMatch(string id, int staked)
    {
        Live();
        // With an empty id the window asks the server for nothing, and OnDetail below brings the
        // match instead.
        UIWorldCupGuessBet.ShowWorldCupGuessBet("");
        var match = Matches().Find(match => match.GetString("id") == id)!;
        // A stake of 0 gives an empty bet, which the window takes as none. The shares fit the
        // totals: 1240 of 2100 is .59 and 860 is .41.
        match.Merge(JsonTree.Create("round", 32, "score_rs", 1.5,
            "my_bet", staked > 0 ? JsonTree.Create("side", "a", "amount", staked, "team", match["team_a"]) : new(),
            "totals", JsonTree.Create("a", 1240, "b", 860, "ratio_a", 0.59, "ratio_b", 0.41)));
        Samples.Then("WorldCupGuessBetUI", screen =>
        {
            Live();
            screen.GetComponent<UIWorldCupGuessBet>()!.OnDetail(match);
        });
    }

    /// <summary>
    /// Scores fall by 57 from 640, which leaves 184 for the ninth. The fourth row is the player
    /// himself and must agree with the my_rank of 4 in ShowPart.
    /// </summary>
    static List<JsonTree> Lords() => [.. s_lords.Select(static (name, i) => JsonTree.Create("rank", i + 1, "score", 640 - 57 * i,
        "name", i == 3 ? Player.GetString("name") : name, "uid", i == 3 ? Lord.uidk : $"GU_2_{501 + i}", "head", $"H{i + 2}",
        "k", i % 4 == 1 ? Lord.k + 1 : Lord.k, "gSName", i % 3 == 0 ? "OWL" : ""))];

    /// <summary>Who plays later follows from who has won.</summary>
    static List<JsonTree> Matches()
    {
        var teams = CupRules.Flags.Keys.Order().ToList();
        var winners = new Dictionary<int, string>();
        var matches = new List<JsonTree>();
        // Counts upwards, because a later match looks up the winners that earlier rounds of this
        // loop have stored.
        for (var number = 73; number <= CupRules.Final; number++)
        {
            var i = number - 73;
            // The match for third place gets no matches before it here, so both its teams stay
            // empty.
            var before = number == CupRules.Third ? [] : CupRules.Before(number);
            // The first 16 matches take two names out of every three: match 73 has names 0 and 1,
            // match 74 names 3 and 4. That needs at least 47 names.
            var (a, b) = i < 16 ? (teams[i * 3], teams[i * 3 + 1])
                : (winners.GetValueOrDefault(before.FirstOrDefault(), ""), winners.GetValueOrDefault(before.LastOrDefault(), ""));
            // Matches are four hours apart. With i = 8 one began three hours ago and is over; with
            // i = 9 the next begins in an hour.
            var (start, isOver) = (Now + (i - 9) * 4 * Span.Hour + Span.Hour, i < 9);
            if (isOver)
                winners[number] = i % 3 == 0 ? a : b;
            var isReady = a != "" && b != "";
            // The player's bets cover three outcomes: 73 is won and can be claimed, 77 is lost
            // since team b wins there, and 82 is still to be played.
            matches.Add(JsonTree.Create("id", $"{number}", "match_number", number, "team_a", a, "team_b", b, "teams_ready", isReady ? 1 : 0,
                "start_time", start, "bet_stop_time", start - 600, "status", isOver ? 1 : 0,
                    "winner", winners.GetValueOrDefault(number, ""),
                "can_bet", isReady && !isOver && i != 9 ? 1 : 0, "can_claim", i == 0 ? 1 : 0, "bet_team", i is 0 or 4 or 9 ? a : ""));
        }
        return matches;
    }

    static void Live()
    {
        var boxes = ConfigManager.GetTable("world_cup_guess_target");
        var prices = ConfigManager.rules.GetSubJsonTree("cup_prices");
        // The targets show each state: the first is claimed, the second and third can be claimed,
        // and the others can't yet.
        Player.UpdatePropertySet(new()
        {
            ["bagView.item_list." + ItemIds.CupFootball] = 126,
            [WorldCupActivityController.Guesses] = JsonTree.Create("matches", Matches(), "times", JsonTree.Create("fn", 1)),
            [WorldCupActivityController.Targets] = JsonTree.Create("cost_num", 130, "targets", boxes.GetKeys()
                .ConvertAll(id => JsonTree.Create(
                "id", id, "target", boxes.GetInt(id + ".target"), "claimed", id == "1" ? 1 : 0, "can_claim", id is "2" or "3" ? 1 : 0))),
            [WorldCupActivityController.Shots] = JsonTree.Create("remain", 3, "max_remain", 5, "buy_num", 0, "can_buy_num", 10,
                "next_recover_time", Now + Span.Hour, "next_buy_price", prices!.GetInt("1"), "pay_prices", prices,
                "times", JsonTree.Create("fn", 1)),
        });
    }
}

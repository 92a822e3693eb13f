namespace Crownmere.Server;

/// <summary>
/// The cup, a game of the festival. Lords stake balls on the teams that they trust, and get coins for the festival's market when they are
/// right. The more they stake, the more boxes they open.
/// </summary>
[Answers("WorldCupAction")]
public sealed partial class WorldCupActions(GameServer server) : ActionGroup(server)
{
    const string Guessing = "world_cup_guess", Targets = "world_cup_guess_target", Prizes = "world_cup_rank";
    const string Bets = "bets", Staked = "cost_num", Taken = "targets", Side = "side", Amount = "amount", Claimed = "claimed", A = "a",
        B = "b";
    const string BettingOver = "World_Cup_predictions_26";

    /// <summary>Every client asks for it when it enters, also while there is no cup. Like the other views it is empty then.</summary>
    public JsonTree? worldCupGuessView(Player player, JsonTree request)
    {
        if (GameOf(player) is not { } game)
            return JsonTree.Create("matches", new List<JsonTree>(), "times", JsonTree.Create("fn", 2));
        return JsonTree.Create("matches", MatchesOf(game).ConvertAll(match => Describe(game, match)), "times", TimesOf(game),
            "target_can_claim", Waiting(game).Count > 0 ? 1 : 0,
            "shoot_has_remain", GameOf(player, Shooting) is { } shots && Left(shots) > 0 ? 1 : 0);
    }

    /// <summary>All about one match: what the player has staked, and what others have.</summary>
    public JsonTree? worldCupGuessMatch(Player player, JsonTree request)
    {
        var game = TakeGame(player, Guessing);
        var match = Find(game, request.Id("match_id"));
        var (bet, shown, (a, b)) = (BetOn(game, match), Describe(game, match), StakesOn(game, match));
        shown.Merge(JsonTree.Create("round", match.Stage.GetInt("type"), "score_rs", match.Stage["odds"],
            "totals", JsonTree.Create("a", a, "b", b, "ratio_a", a + b > 0 ? (double)a / (a + b) : 0.5,
                "ratio_b", a + b > 0 ? (double)b / (a + b) : 0.5)));
        if (bet is not null)
            shown["my_bet"] = Show(match, bet);
        return JsonTree.Create("match", shown);
    }

    /// <summary>Stakes balls on a team. Later the player may add some, as long as he stays with it.</summary>
    public JsonTree? worldCupGuessBet(Player player, JsonTree request)
    {
        var game = TakeGame(player, Guessing, isPlay: true);
        var side = request.Id("side");
        var count = request.Count("amount");
        var match = Find(game, request.Id("match_id"));
        if (!IsOpen(game, match))
            throw new Refusal(BettingOver);
        var bet = BetOn(game, match) ?? JsonTree.Create(Side, side);
        if (side is not (A or B) || side != bet.GetString(Side))
            throw new Refusal(Refusal.BadRequest);
        if (match.Stage.GetInt64("bet_uplimit") is > 0 and var limit && count > limit - bet.GetInt64(Amount))
            throw new Refusal("World_Cup_predictions_29");
        player.Pay(JsonTree.Create(ItemIds.CupFootball, count));
        Put(game, match, bet, count);
        return JsonTree.Create("bet", Show(match, bet));
    }

    /// <summary>Pays out a bet on the winner.</summary>
    public JsonTree? worldCupGuessClaim(Player player, JsonTree request)
    {
        var game = TakeGame(player, Guessing);
        var match = Find(game, request.Id("match_id"));
        if (!HasWon(game, match))
            throw new Refusal(Refusal.BadRequest);
        BetOn(game, match)![Claimed] = 1;
        return JsonTree.Create("syncItem", new List<JsonTree> { player.Change(game.Coin,
            Gain(match, BetOn(game, match)!.GetInt64(Amount))) });
    }

    public JsonTree? worldCupGuessTargetView(Player player, JsonTree request)
    {
        if (GameOf(player) is not { } game)
            return JsonTree.Create(Staked, 0, "targets", new List<JsonTree>());
        var (steps, waiting) = (StepsOf(), Waiting(game));
        return JsonTree.Create(Staked, game.Book.GetInt64(Staked), "targets", steps.GetKeys().ConvertAll(id => JsonTree.Create(
            "id", id, "target", steps[id], "claimed", TakenOf(game).GetInt(id), "can_claim", waiting.Contains(id) ? 1 : 0)));
    }

    /// <summary>Opens a box for what was staked in all.</summary>
    public JsonTree? worldCupGuessTargetReward(Player player, JsonTree request)
    {
        var (game, id) = (TakeGame(player, Guessing), request.Id("target_id"));
        Ladder.Take(StepsOf(), TakenOf(game), id, game.Book.GetInt64(Staked));
        return JsonTree.Create("syncItem", player.Receive(Server.Tables[Targets].GetSubJsonTree(id + ".reward")));
    }

    /// <summary>Who guesses best, in a stage or in all.</summary>
    public JsonTree? worldCupGuessRank(Player player, JsonTree request)
    {
        var type = request.Id("rank_type");
        if (!Server.Tables[Prizes].ContainsKey(type))
            throw new Refusal(Refusal.BadRequest);
        return Contest.Reply(GameOf(player) is { } game ? Rank(player, game, type, Now) : [], row => row.GetString("uid") == player.Key);
    }

    /// <summary>In the midst of the cup: some bets are won, one is lost, and one is open.</summary>
    internal void PlayAsVeteran(Player player, FestivalGame game)
    {
        const int Bag = 260, Stake = 30;
        player.Change(ItemIds.CupFootball, Bag);
        var matches = MatchesOf(game);
        foreach (var (i, match) in matches.Where(match => match.End <= Now).Take(4)
            .Concat(matches.Where(match => IsOpen(game, match)).Take(1)).Index())
            Put(game, match, JsonTree.Create(Side, match.IsOnA == (i != 1) ? A : B, Claimed, i == 0 ? 1 : 0), Stake);
    }

    /// <summary>
    /// The cup is over: boxes that were left come by mail, and prizes for places. Their coins, those of bets that were won, and one for each
    /// ball that he hasn't staked are the player's at once, since the market closes.
    /// </summary>
    internal void End(Player player, FestivalGame game)
    {
        var left = new JsonTree();
        foreach (var id in Waiting(game))
            left.AddNumberic(Server.Tables[Targets].GetSubJsonTree(id + ".reward")!);
        player.Change(game.Coin, left.GetInt64(game.Coin) + player.Count(ItemIds.CupFootball)
            + MatchesOf(game).Where(match => HasWon(game, match)).Sum(match => Gain(match, BetOn(game, match)!.GetInt64(Amount))));
        left.Remove(game.Coin);
        Mail.SendGoods(player, "cup_left", left);
        // Who has staked nothing has no place.
        if (game.Book.GetInt64(Staked) == 0)
            return;
        foreach (var type in Server.Tables[Prizes].GetKeys())
            if (Rank(player, game, type, game.End).Find(row => row.GetString("uid") == player.Key)?.GetInt("rank") is { } place
                && Contest.PrizeOf(Server.Tables[Prizes].GetSubJsonTree(type), place) is { } prize)
                Mail.Send(player, type == CupRules.Overall ? "cup_rank" : "cup_stage", prize, $"{place}", type);
    }

    static JsonTree Part(FestivalGame game, string name) => (game.Book[name] ??= new JsonTree()) as JsonTree ?? new();

    static JsonTree TakenOf(FestivalGame game) => Part(game, Taken);

    static JsonTree? BetOn(FestivalGame game, CupMatch match) => Part(game, Bets).GetSubJsonTree(match.Id);

    static JsonTree Show(CupMatch match, JsonTree bet) => JsonTree.Create(Side, bet[Side], Amount, bet[Amount], "team", TeamOf(match, bet));

    static string TeamOf(CupMatch match, JsonTree? bet) => bet is null ? "" : bet.GetString(Side) == A ? match.TeamA : match.TeamB;

    /// <summary>What a right guess brings. Halves go to the even neighbour, as the client shows it.</summary>
    static long Gain(CupMatch match, long staked) => (long)Math.Round(staked * match.Stage.GetDouble("odds"));

    static void Put(FestivalGame game, CupMatch match, JsonTree bet, long count)
    {
        bet.AddInt64(Amount, count);
        Part(game, Bets)[match.Id] = bet;
        game.Book.AddInt64(Staked, count);
    }

    FestivalGame? GameOf(Player player, string part = Guessing) => Group<FestivalActions>().GameOf(player, part);

    FestivalGame TakeGame(Player player, string part, bool isPlay = false) =>
        GameOf(player, part) is { } game && (!isPlay || Now < game.End) ? game : throw new Refusal("msg_event_end");

    List<CupMatch> MatchesOf(FestivalGame game) =>
        CupMatch.Draw(Server.Tables[Guessing], Server.Realm.LuckOf(game.Number), game.Start);

    CupMatch Find(FestivalGame game, string id) => MatchesOf(game).Find(match => match.Id == id) ?? throw new Refusal(Refusal.BadRequest);

    JsonTree TimesOf(FestivalGame game) => JsonTree.Create("fn", Now < game.End ? 1 : 2);

    long BetStop(CupMatch match) => match.Start - Rules.GetInt64("guess_countdown");

    bool IsOpen(FestivalGame game, CupMatch match) => match.Open <= Now && Now <= BetStop(match) && Now < game.End;

    bool HasWon(FestivalGame game, CupMatch match) => match.End <= Now && BetOn(game, match) is { } bet && bet.GetInt(Claimed) == 0
        && TeamOf(match, bet) == match.Winner;

    /// <summary>A match as the bracket shows it.</summary>
    JsonTree Describe(FestivalGame game, CupMatch match)
    {
        var (bet, isOver) = (BetOn(game, match), match.End <= Now);
        return JsonTree.Create("id", match.Id, "match_number", match.Number, "team_a", match.Known(true, Now),
            "team_b", match.Known(false, Now),
            "teams_ready", match.Open <= Now ? 1 : 0, "start_time", match.Start, "bet_stop_time", BetStop(match), "end_time", match.End,
            "status", isOver ? 1 : 0, "winner", isOver ? match.Winner : "", "can_bet", bet is null && IsOpen(game, match) ? 1 : 0,
            "can_claim", HasWon(game, match) ? 1 : 0, "bet_team", TeamOf(match, bet));
    }

    JsonTree StepsOf()
    {
        var steps = new JsonTree();
        foreach (var id in Server.Tables[Targets].GetKeys())
            steps[id] = Server.Tables[Targets].GetInt64(id + ".target");
        return steps;
    }

    List<string> Waiting(FestivalGame game) => Steps.Waiting(StepsOf(), TakenOf(game), game.Book.GetInt64(Staked));

    /// <summary>What a lord stakes in a cup. Those of the server have their own luck in each.</summary>
    List<(CupMatch Match, string Side, long Amount)> BetsOf(Player lord, FestivalGame game, List<CupMatch> matches)
    {
        if (lord.HasAccount)
            return Group<FestivalActions>().GameOf(lord, Guessing, game.Number) is { } own
                ? [.. from match in matches let bet = BetOn(own, match) where bet is not null
                    select (match, bet.GetString(Side), bet.GetInt64(Amount))]
                : [];
        var luck = Contest.LuckOf(lord, game.Number);
        return matches.ConvertAll(match =>
            (match, luck.NextDouble() < match.Trust ? A : B, (long)(match.Stage.GetInt64("bet_uplimit") * luck.NextDouble())));
    }

    /// <summary>What all have staked on both sides so far. The lords come one by one until it is too late.</summary>
    (long A, long B) StakesOn(FestivalGame game, CupMatch match)
    {
        var open = Math.Max(match.Open, game.Start);
        var lords = Neighbours.Elders;
        var matches = MatchesOf(game);
        var here = (int)(lords.Count * Math.Clamp((Now - open) / (double)(BetStop(match) - open), 0, 1));
        var bets = lords.Take(here).Union(Server.Players.WithAccount)
            .Select(lord => BetsOf(lord, game, matches).Find(bet => bet.Match.Number == match.Number)).ToList();
        return (Sum(A), Sum(B));

        long Sum(string side) => bets.Where(bet => bet.Side == side).Sum(static bet => bet.Amount);
    }

    /// <summary>All who have guessed right, the best first.</summary>
    List<JsonTree> Rank(Player player, FestivalGame game, string type, long now)
    {
        var ids = Server.Tables["world_cup_rank_type"].GetSubJsonTree(type)?.Values.Select(static id => $"{id}").ToHashSet();
        var matches = MatchesOf(game);
        var ranking = Group<Contest>().RankLords(Group<RankingActions>().Rivals(player, ofWorld: true), ScoreOf);
        ranking.ForEach(static row => row["k"] = row["kid"]);
        return ranking;

        long ScoreOf(Player lord) => BetsOf(lord, game, matches)
            .Where(bet => bet.Match.End <= now && (ids?.Contains(bet.Match.Id) ?? true) && (bet.Side == A) == bet.Match.IsOnA)
            .Sum(static bet => Gain(bet.Match, bet.Amount));
    }
}

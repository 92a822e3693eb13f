namespace Crownmere.Server;

/// <summary>
/// The races of a lord's first days: for power, for his own level, for that of his castle, and for what he buys. The first three have
/// targets with rewards, and all of them prizes for places, which come by mail.
/// </summary>
[Answers("FeedAction")]
public sealed class RaceActions(GameServer server) : ActionGroup(server)
{
    const string View = "celebration", Paid = "race_paid", Prized = "race_prized", End = "reward_time", Shopping = "4";
    const int DaysOfPrizes = 2, BestBuyer = 20000;

    /// <summary>How many days each is run, what the client calls the number that counts, and what ranking rows call it.</summary>
    static readonly Dictionary<string, (int Days, string Value, string Column)> s_races = new()
    {
        ["1"] = (7, "sword", "sword"), ["2"] = (5, "lord_lv", "lv"), ["3"] = (3, "city_lv", "cityLv"), [Shopping] = (7, "", "pay_num"),
    };

    public override void Prepare(Player player)
    {
        if (!player.HasAccount)
            return;
        var start = Server.Clock.DayOf(Now);
        foreach (var (race, (days, _, _)) in s_races.Where(race => !player.State.HaveOwnValue($"{View}.{race.Key}")))
        {
            // What is finished by the end counts, and so does his place then, however late he comes back: the others grow on.
            var end = start + days * Span.Day;
            foreach (var time in (ReadOnlySpan<long>)[end - 1, end])
                Server.Agenda.Add(time, Finish, JsonTree.Create("uid", player.Id));
            player.Default($"{View}.{race}", JsonTree.Create(End, end, "end_time", end + DaysOfPrizes * Span.Day,
                "status", JsonTree.Create("list", new JsonTree())));
        }
    }

    /// <summary>What counts stands still when a race is over.</summary>
    public override void Settle(Player player)
    {
        foreach (var race in s_races.Keys)
            if (Now >= player.State.GetInt64($"{View}.{race}.{End}", long.MaxValue) && player.Notes.GetInt($"{Prized}.{race}") == 0)
                Reward(player, race);
    }

    /// <summary>What a lord reaches in the last hour counts too, though he may come back only when the race is over.</summary>
    public override void Adjust(Player player)
    {
        foreach (var (race, (_, value, _)) in s_races)
            if (value != "" && player.State.GetSubJsonTree($"{View}.{race}") is { } state && Now < state.GetInt64(End))
                state[value] = $"{ValueOf(player, race)}";
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (deed != Deed.Purchase)
            return;
        // Whoever buys packs is a special guest, and the more so the more he buys.
        player.State.SetInt("svip_lv", PackActions.PaymentsOf(player));
        if (Now < player.State.GetInt64($"{View}.{Shopping}.{End}"))
            player.Notes.AddInt64(Paid, count);
    }

    /// <summary>Gives the reward of a target that is reached.</summary>
    public JsonTree? getCelebrationRewrad(Player player, JsonTree request) // sic
    {
        var (race, index) = (request.Id("type"), request.Id("index"));
        var state = player.State.GetSubJsonTree($"{View}.{race}");
        if (state is null)
            throw new Refusal(Refusal.BadRequest);
        var row = Server.Tables.Row(View, race).GetSubJsonTree(index) ?? throw new Refusal(Refusal.BadRequest);
        Ladder.Take(JsonTree.Create(index, row["condition"]), state.GetSubJsonTree("status.list")!, index,
            state.GetInt64(s_races[race].Value));
        return JsonTree.Create("syncItem", player.Receive(row.GetSubJsonTree("reward")));
    }

    /// <summary>A page of the ranking of a race.</summary>
    internal JsonTree Ranking(Player player, string race, int page, int size)
    {
        var reply = Contest.Reply(Rank(player, race), row => row.GetString("uid") == player.Key, page, size);
        reply["my_num"] = ValueOf(player, race);
        return reply;
    }

    /// <summary>
    /// Taking a lord counts what he has finished by now, and gives him the prizes of all that is over. Who is here is taken all the time,
    /// unless his machine sleeps with the game open.
    /// </summary>
    internal void Finish(JsonTree about)
    {
        if (Server.Players.Find(about.GetString("uid")) is { } lord && (lord.Gate is null || HasWorkEnded(lord)))
            Server.Players.Take(lord);
    }

    /// <summary>Whether builders or scholars of a lord have come to an end since he was last taken.</summary>
    bool HasWorkEnded(Player lord)
    {
        var city = CityOf(lord);
        return city.Queues.Values.OfType<JsonTree>().Select(static queue => queue.GetInt64("time"))
            .Concat(city.Buildings.Values.OfType<JsonTree>().Select(static building => building.GetInt64("end_time")))
            .Any(end => end > lord.Reckoned && end <= Now);
    }

    void Reward(Player player, string race)
    {
        player.Notes.SetInt($"{Prized}.{race}", 1);
        var place = Rank(player, race).Find(row => row.GetString("uid") == player.Key)?.GetInt("rank") ?? 0;
        if (Contest.PrizeOf(Server.Tables["celebration_rank"].GetSubJsonTree(race), place) is { } prize)
            Mail.Send(player, "race_prize_" + race, prize, $"{place}");
    }

    /// <summary>All lords of the land run. Who has bought nothing has no place among the buyers.</summary>
    List<JsonTree> Rank(Player player, string race)
    {
        var end = player.State.GetInt64($"{View}.{race}.{End}");
        var (start, column) = (end - s_races[race].Days * Span.Day, s_races[race].Column);
        var rows = Group<Contest>().Rank(Group<Contest>().Lords.Where(lord => Score(lord) > 0), Score);
        foreach (var row in rows)
        {
            row[column] = row["score"];
            row["time"] = Math.Min(Now, end) - row.GetInt64("rank") * Span.Hour;
            row["v_uid"] = Veil(row.GetString("name"));
        }
        return rows;

        long Score(Player lord) => race == Shopping && !lord.HasAccount ? Contest.ScoreOf(lord, BestBuyer, start, end, Math.Min(Now, end))
            : Now >= end && race != Shopping && lord.State.GetInt64($"{View}.{race}.{End}") == end
                ? lord.State.GetInt64($"{View}.{race}.{s_races[race].Value}")
            : ValueOf(lord, race);
    }

    long ValueOf(Player lord, string race) => race switch
    {
        "1" => lord.State.GetInt64("lord.sword"),
        "2" => lord.State.GetInt64("lord.lv"),
        "3" => CityOf(lord).Level("1"),
        _ => lord.Notes.GetInt64(Paid),
    };

    /// <summary>Nobody needs to know who buys.</summary>
    static string Veil(string name) => name[..Math.Min(2, name.Length)] + "***";
}

/// <summary>The rankings of the races.</summary>
[Answers("RankingAction")]
public sealed class RaceRanking(GameServer server) : ActionGroup(server)
{
    const int MostRows = 200;

    public JsonTree? celebrationRankView(Player player, JsonTree request)
    {
        var race = request.Id("type");
        if (player.State.GetSubJsonTree("celebration." + race) is null)
            throw new Refusal(Refusal.BadRequest);
        return Group<RaceActions>().Ranking(player, race, request.Number("page", 1, MostRows), request.Number("page_num", 1, MostRows));
    }
}

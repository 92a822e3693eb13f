namespace Crownmere.Server;

/// <summary>
/// A player in the battle of his alliance. Each day other deeds bring him points; they open boxes, count for his alliance, and give him
/// a place among all who fight.
/// </summary>
[Answers("UnionBattleAction")]
public sealed partial class BattleActions(GameServer server) : TimedEvent(server, BattleLeague.Event), ISharedByAllies
{
    const int Notice = 20, ByWeek = 2;

    /// <summary>The rows of prizes for those whose alliance has won, and has lost.</summary>
    const int Won = 1, Lost = 2;

    const string Score = "score", Boxes = "boxes", DayNumber = "day", Tier = "tier";

    BattleLeague League => Group<BattleLeague>();

    /// <summary>Deeds that the day asks for bring points.</summary>
    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (BookOf(player) is not { } book || deed == Deed.Kill && !IsOpponent(player, what))
            return;
        var day = League.Today;
        var points = new JsonTree();
        var technologies = Server.Tables["tolvar_technology"].GetSubJsonTree("10");
        foreach (var (id, row) in Server.Tables["union_battle_task"])
            if (row is JsonTree task && task.GetInt("task_group") == day && task.GetInt("type") == (int)deed)
                points[id] = (long)Math.Round(count * task.GetDouble("score")
                    * (1 + BattleRules.BonusOf(task, technologies, technology => player.State.GetInt("techView.tech." + technology))));
        var sum = points.GetKeys().Sum(id => points.GetInt64(id));
        if (sum == 0)
            return;
        var today = book.GetSubJsonTree(Today)!;
        today[DayNumber] = day;
        today.AddInt64(Score, sum);
        book.AddInt64(Score, sum);
        League.AddPoints(player, sum);
        player.Push(ZemMsgNo.ACK_SYS_NOTICE_ACT_STAGE,
            JsonTree.Create("type", "task", "taskInfo", JsonTree.Create("type", Notice, "num", count, "task", points).ToString()));
    }

    /// <summary>Opens a box that is reached, or all of them. Each puts a chest among the gifts of all allies.</summary>
    public JsonTree? openBox(Player player, JsonTree request)
    {
        var (today, wanted) = (TakeBook(player).GetSubJsonTree(Today)!, request.Number("index"));
        var alliance = Alliances.Of(player) ?? throw new Refusal("msg_join_Clan");
        var boxes = Waiting(player, today, League.Today).FindAll(id => wanted == BattleRules.AllBoxes || id == $"{wanted}");
        if (boxes.Count == 0)
            throw new Refusal(Refusal.BadRequest);
        var finds = Open(today, League.Today, boxes);
        foreach (var ally in Alliances.Members(alliance).Where(static member => member.HasAccount))
            for (var i = 0; i < boxes.Count; i++)
                Group<AllianceGiftActions>().Give(Server.Players.Take(ally), Group<AllianceGiftActions>().AnyChest, isOwn: ally == player);
        return JsonTree.Create("get_box", today[Boxes], "syncItem", player.Receive(finds));
    }

    /// <summary>Who has the most points of today, or of the week.</summary>
    public JsonTree? rank(Player player, JsonTree request)
    {
        TakeBook(player);
        var (round, today) = (League.Round.Number, League.Today);
        var ranking = request.Number("type") == ByWeek
            ? Rank(lord => lord.HasAccount ? BookOf(lord, round)?.GetInt64(Score) ?? 0
                : Enumerable.Range(1, today).Sum(day => League.PointsOf(lord, round, day)))
            : RankOfDay(round, today, League.StartOf(round, today + 1));
        return Contest.Reply(ranking, row => row.GetString("uid") == player.Key);
    }

    [Command("<day>: begins that day of the alliance battle, 6 being the raid")]
    public string battle(string arguments)
    {
        if (!int.TryParse(arguments, out var day) || day is < 1 or > 7)
            return "A week has days from 1 to 7.";
        Calendar.Advance(BattleLeague.Event, (day - League.Today + 7) % 7 * Span.Day);
        foreach (var player in Server.Players.TakePresent())
        {
            BookOf(player)?.SetSubJsonTree(Today, new());
            player.Tell(State, Own(player));
        }
        return $"Day {League.Today}, week {League.Week}.";
    }

    /// <summary>What waited in boxes, a prize for the place, and thanks from an alliance that has won.</summary>
    protected override void EndDay(Player player, JsonTree book, long end)
    {
        var (round, today) = (book.GetInt(Number), book.GetSubJsonTree(Today)!);
        var day = today.GetInt(DayNumber);
        var score = today.GetInt64(Score);
        if (score == 0)
            return;
        if (Waiting(player, today, day) is { Count: > 0 } boxes)
            Send(player, "union_battle_left", Open(today, day, boxes));
        var place = RankOfDay(round, day, end).FindIndex(row => row.GetString("uid") == player.Key) + 1;
        var tier = Math.Max(book.GetInt(Tier), TierOf(Alliances.Of(player), round));
        Send(player, "union_battle_place",
            Contest.PrizeOf(Server.Tables["union_battle_rank"].GetSubJsonTree($"{tier}"), place), $"{place}");
        Alliances.Pay(player, PrizeOfDay(book, round));
    }

    /// <summary>His own place is worth what it was in the tier for which he has fought.</summary>
    void ISharedByAllies.Part(Player player, Alliance alliance)
    {
        if (BookOf(player) is { } book)
            book[Tier] = Math.Max(book.GetInt(Tier), TierOf(alliance, book.GetInt(Number)));
    }

    IEnumerable<SharedPrize> ISharedByAllies.PrizesOf(Player player) => BookOf(player) is not { } book ? []
        : [PrizeOfDay(book, book.GetInt(Number)), PrizeOfWeek(book, book.GetInt(Number)), PrizeOfSeason(player, book.GetInt(Number))];

    /// <summary>What the week brings, and after the third one the season.</summary>
    protected override void EndRound(Player player, JsonTree book)
    {
        var round = book.GetInt(Number);
        if (book.GetInt64(Score) > 0)
            Group<ChurchActions>().Thank(player, book.GetInt64(PlayEnd));
        Alliances.Pay(player, PrizeOfWeek(book, round));
        // Not everybody has an opponent in the last week.
        if (round / BattleRules.Weeks != League.Round.Number / BattleRules.Weeks)
            Alliances.Pay(player, PrizeOfSeason(player, round));
    }

    /// <summary>Thanks for a day that his alliance has won.</summary>
    SharedPrize PrizeOfDay(JsonTree book, int round)
    {
        var (day, score) = (book.GetInt($"{Today}.{DayNumber}"), book.GetInt64($"{Today}.{Score}"));
        return new("battle_day", League.StartOf(round, day), League.StartOf(round, day + 1), alliance =>
            Server.Tables["union_battle_daliy_reward"].GetTree($"{TierOf(alliance, round)}.{Won}") is var row
                && DuelOf(alliance, round)?.Days.GetString($"{day}.gid") == alliance.Id && score >= row.GetInt64(Score)
                    ? AwardOf("union_battle_day_won", row) : null);
    }

    /// <summary>His share of what his alliance has won in a week. Whoever joins it on the day of rest has fought for another.</summary>
    SharedPrize PrizeOfWeek(JsonTree book, int round) => new("battle_week", League.StartOf(round, 1), EndOf(round), alliance =>
    {
        if (DuelOf(alliance, round) is not { } duel)
            return null;
        var isWon = duel.Leader(League.Worth) == alliance.Id;
        var row = Server.Tables["union_battle_dan_reward"].GetTree($"{TierOf(alliance, round)}.{(isWon ? Won : Lost)}");
        return book.GetInt64(Score) >= row.GetInt64(Score)
            ? AwardOf(isWon ? "union_battle_week_won" : "union_battle_week_lost", row) : null;
    });

    /// <summary>His share of what his alliance has won in the season to which a week belongs.</summary>
    SharedPrize PrizeOfSeason(Player player, int round)
    {
        var first = round - round % BattleRules.Weeks;
        return new("battle_season", League.StartOf(first, 1), EndOf(first + BattleRules.Weeks - 1),
            alliance => AwardOfSeason(player, alliance, round));
    }

    /// <summary>When a week is decided.</summary>
    long EndOf(int round) => League.StartOf(round, BattleRules.RaidDay + 1);

    Award? AwardOfSeason(Player player, Alliance alliance, int round)
    {
        if (League.SeasonOf(round) is not { } season || season.Tiers.GetInt(alliance.Id) is not (> 0 and var tier)
            || League.DaysWon(season, alliance.Id) < Rules.GetInt("league_match_reward_limit"))
            return null;
        var place = League.Standings(season, tier).FindIndex(one => one.Id == alliance.Id) + 1;
        var first = round - round % BattleRules.Weeks;
        // What he has done for others counts for him, but takes no place from his friends. So two may be the first.
        var mine = season.EarnedBy(player);
        var better = Alliances.SharersOf(PrizeOfSeason(player, round), alliance).Count(lord => mine < EarnedHere(lord));
        var prize = Server.Tables["union_battle_lm_reward"].GetSubJsonTreeList($"{tier}.{place}")
            .Find(row => row.GetInt("member_rank1") <= better + 1 && better < row.GetInt("member_rank2"));
        return AwardOf("union_battle_season", prize ?? JsonTree.Empty, $"{place}", $"{better + 1}");

        long EarnedHere(Player lord) => lord.HasAccount ? season.EarnedFor(alliance.Id, lord) : Enumerable.Range(first, BattleRules.Weeks)
            .Sum(week => Enumerable.Range(1, BattleRules.RaidDay).Sum(day => League.PointsOf(lord, week, day)));
    }

    static Award AwardOf(string letter, JsonTree row, params List<MailWord> words) =>
        new(row.GetInt64("reward.D"), MailActions.Letter(letter, row.GetSubJsonTree("reward"), words));

    void Send(Player player, string letter, JsonTree? reward, params List<MailWord> words) =>
        Mail.Send(player, letter, reward, words);

    /// <summary>The pair of an alliance in a week, with the present day as it stands.</summary>
    Duel? DuelOf(Alliance alliance, int round) => League.SeasonOf(round) is { } season
        && BattleLeague.Find(season, BattleLeague.WeekOf(round), alliance.Id) is { } duel ? League.AsItStands(duel, round) : null;

    /// <summary>The row of the prize tables that is for an alliance. Outside the league it is the first one.</summary>
    int TierOf(Alliance? alliance, int round) =>
        Math.Max(1, alliance is null ? 0 : League.SeasonOf(round)?.Tiers.GetInt(alliance.Id) ?? 0);

    /// <summary>The alliance that raids a player's today, and is raided by it.</summary>
    internal Alliance? RaidersOf(Player player) => League.Today == BattleRules.RaidDay && Alliances.Of(player) is { } alliance
        && League.DuelOf(alliance) is { } duel ? Alliances.Find(duel.Other(alliance.Id)) : null;

    bool IsOpponent(Player player, string lord) => Alliances.Of(player) is { } alliance
        && League.DuelOf(alliance) is { } duel && Alliances.Find(duel.Other(alliance.Id))?.Has(lord) == true;

    List<JsonTree> RankOfDay(int round, int day, long end) =>
        Rank(lord => lord.HasAccount ? DayOf(lord, end).GetInt64(Score) : League.PointsOf(lord, round, day));

    /// <summary>All members of alliances and all players, as far as they have points.</summary>
    List<JsonTree> Rank(Func<Player, long> scoreOf) => Group<Contest>().Rank(Alliances.All.SelectMany(Alliances.Members)
        .Union(Server.Players.WithAccount).Where(lord => scoreOf(lord) > 0), scoreOf);

    /// <summary>The boxes of a day that a player has reached and not opened, on the pages that are open to him.</summary>
    List<string> Waiting(Player player, JsonTree today, int day)
    {
        var boxes = BoxesOf(day);
        var steps = new JsonTree();
        var known = CityOf(player).Researched;
        foreach (var id in boxes.GetKeys())
        {
            var key = BattleRules.KeyOf(BattleRules.PageOf(int.Parse(id)));
            if (key == "" || known.GetValueOrDefault(key) > 0)
                steps[id] = boxes.GetInt64(id + ".point");
        }
        return [.. Steps.Waiting(steps, today.GetSubJsonTree(Boxes), today.GetInt64(Score))];
    }

    JsonTree Open(JsonTree today, int day, List<string> boxes)
    {
        var finds = new JsonTree();
        today[Boxes] ??= new JsonTree();
        foreach (var id in boxes)
        {
            today.SetInt($"{Boxes}.{id}", 1);
            foreach (var (item, count) in BoxesOf(day).GetSubJsonTree(id + ".reward")!)
                finds.AddInt64(item, Convert.ToInt64(count));
        }
        return finds;
    }

    JsonTree BoxesOf(int day) => Server.Tables["union_battle_reward"].GetTree($"{day}");
}

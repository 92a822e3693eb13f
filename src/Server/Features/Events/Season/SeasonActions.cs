namespace Crownmere.Server;

/// <summary>
/// The season: tasks bring points, points raise a level, and each level has a reward. Who has bought the pass gets them all.
/// </summary>
[Answers("ActivityAction")]
public sealed class SeasonActions(GameServer server) : TimedEvent(server, Event), ISellPacks
{
    const string Event = "BATTLE_PASS", View = "battleSeasonView", Points = "point", Pass = "pay", Experience = "SEASON_EXP";
    const string Days = "days", Weeks = "weeks", Task = "task", Finished = "done", Chest = "box", FirstChest = "first_box";
    const int VeteransSurplus = 1500;

    static readonly PassTrack s_track = new("common_reward", "premium_reward");

    /// <summary>The season that goes on, or the next one.</summary>
    Round Season => Calendar.RoundOf(Event)!;

    string SeasonId => IdOf(Season.Number);

    JsonTree Row => RowOf(SeasonId);

    JsonTree Levels => Server.Tables["battle_pass_lv_reward"].GetSubJsonTree(SeasonId)!;

    long Top => TopOf(Levels);

    /// <summary>The last day counts on while prizes wait.</summary>
    int Day => Math.Clamp(Season.DayAt(Now), 1, Season.DayAt(Season.End - 1));

    int Week => (Day - 1) / Span.DaysOfWeek;

    /// <summary>The client must know the season before it asks.</summary>
    public override void Greet(Player player, JsonTree info) => info[View] = battleSeasonView(player, info);

    public override void MakeVeteran(Player player)
    {
        Settle(player);
        if (BookOf(player) is not { } book)
            return;
        book[Points] = Top + VeteransSurplus;
        s_track.Take(Levels, Part(book, "reward"), 1, Levels.Count * 2 / 3, false);
        foreach (var type in DeedNumbers.Season.All)
            Progress(player, $"{type}", 3);
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        var type = DeedNumbers.Season[deed];
        if (deed == Deed.Purchase)
            Open(player, what);
        else if (type > 0)
            Progress(player, $"{type}", count);
    }

    public JsonTree? battleSeasonView(Player player, JsonTree request)
    {
        var season = Season;
        var row = Row;
        var book = BookOf(player) ?? new();
        // The client lets players in until the last second, and with it.
        var times = JsonTree.Create("id", SeasonId, "start_time", season.Start, "end_time", season.End, "prize_time", season.Gone - 1,
            "week_end", Math.Min(season.StartOf((Week + 1) * Span.DaysOfWeek + 1), season.End),
            "pack", row["pack"], "s_pack", row["s_pack"],
            "e_pack", WhyNot(player, row.GetString("e_pack")) is null ? row["e_pack"] : "0");
        var view = Tasks(book);
        view.Merge(JsonTree.Create("times", times, Points, book.GetInt64(Points), Pass, book.GetInt(Pass), "reward", Part(book, "reward"),
            "box", row["box"], "box_reward", book.GetInt($"{Weeks}.{Week}.box"), "shop", row["shop"],
            "shop_reward", Part(book, "shop_reward"),
            "u_buy", WhyNot(player, row.GetString("u_buy")) is null ? row["u_buy"] : "0"));
        return view;
    }

    /// <summary>Takes the points of one finished task, or of all of a kind.</summary>
    public JsonTree? finishBattleSeasonTask(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        var index = request.Id("index");
        var isDaily = request.Id("type") == "1";
        var day = request.Number("day", most: 2);
        var places = isDaily ? Sets.Where(set => day == 0 || day == set).Select(Place) : [$"{Weeks}.{Week}"];
        if (Finish(book, isDaily, places, index) == 0)
            throw new Refusal(Refusal.BadRequest);
        var info = Tasks(book);
        info[Points] = book.GetInt64(Points);
        return info;
    }

    /// <summary>Takes all rewards of the levels that the player has reached.</summary>
    public JsonTree? getBattleSeasonReward(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        var gains = s_track.Claim(player, Levels, Part(book, "reward"), 1, LevelOf(book), book.GetInt(Pass) > 0);
        return JsonTree.Create("reward", book["reward"], "syncItem", gains);
    }

    /// <summary>Opens the week's chest, for who has the pass.</summary>
    public JsonTree? battleSeasonBox(Player player, JsonTree request)
    {
        var (book, place) = (TakeBook(player, isPlay: true), $"{Weeks}.{Week}.box");
        if (book.GetInt(Pass) == 0 || book.GetInt(place) > 0)
            throw new Refusal(Refusal.BadRequest);
        book.SetInt(place, 1);
        var gains = player.Receive(Row.GetSubJsonTree(Chest));
        Group<AllianceGiftActions>().Unpack(player);
        foreach (var gain in gains)
            gain["num"] = player.Count(gain.GetString("itemId"));
        return JsonTree.Create("box_reward", 1, "syncItem", gains);
    }

    /// <summary>Sells goods for points beyond the top level.</summary>
    public JsonTree? battleSeasonShop(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        var id = request.Id("index");
        var count = request.Count("num");
        var good = Row.GetSubJsonTree("shop." + id) ?? throw new Refusal(Refusal.BadRequest);
        var gains = Group<Exchange>().Trade(player, book, good.GetInt64("point"),
            JsonTree.Create(good.GetString("item"), good.GetInt64("num")),
            Part(book, "shop_reward"), id, count, good.GetInt64("limit"), Top);
        return JsonTree.Create("shop_reward", book["shop_reward"], Points, book.GetInt64(Points), "syncItem", gains);
    }

    /// <summary>The address at which a friend finds the game. Here is none: nobody else can reach this machine.</summary>
    public JsonTree? shareGame(Player player, JsonTree request) => JsonTree.Create("url", "");

    /// <summary>The player has told his friends; that counts once a day.</summary>
    public JsonTree? finishShareTask(Player player, JsonTree request)
    {
        var book = TakeBook(player, isPlay: true);
        if (book.GetInt($"{Place(2)}.{Task}.{SeasonTask.Share}") == 0)
            Progress(player, SeasonTask.Share, 1);
        return Tasks(book);
    }

    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) => WhyNot(player, pack);

    /// <summary>Finished tasks that nobody can take any more give their points by themselves.</summary>
    protected override void EndDay(Player player, JsonTree book, long end)
    {
        var day = (Math.Min(Now, book.GetInt64(PlayEnd) - 1) - book.GetInt64(PlayStart)) / Span.Day + 1;
        if (Finish(book, isDaily: true, Before(book, Days, day - 1))
            + Finish(book, isDaily: false, Before(book, Weeks, (day - 1) / Span.DaysOfWeek)) > 0)
            player.Tell(View, JsonTree.Create(Points, book.GetInt64(Points)));
    }

    /// <summary>
    /// What the player has reached with all his tasks, the chests of the weeks in which he had the pass, and goods for the points beyond
    /// the top.
    /// </summary>
    protected override void EndRound(Player player, JsonTree book)
    {
        Finish(book, isDaily: true, Before(book, Days, long.MaxValue));
        Finish(book, isDaily: false, Before(book, Weeks, long.MaxValue));
        var (season, hasPass) = (IdOf(book.GetInt(Number)), book.GetInt(Pass) > 0);
        var (row, levels) = (RowOf(season), Server.Tables["battle_pass_lv_reward"].GetSubJsonTree(season)!);
        var left = s_track.Take(levels, Part(book, "reward"), 1,
            Steps.LevelOf(levels, "need_exp_total", book.GetInt64(Points)), hasPass);
        var weeks = (book.GetInt64(PlayEnd) - book.GetInt64(PlayStart)) / (Span.DaysOfWeek * Span.Day);
        for (var week = book.GetInt(FirstChest); hasPass && week < weeks; week++)
            if (book.GetInt($"{Weeks}.{week}.{Chest}") == 0)
                left.AddNumberic(row.GetTree(Chest));
        left.AddNumberic(Group<Exchange>().TradeLeft(player, Math.Max(0, book.GetInt64(Points) - TopOf(levels)), row.GetTree("shop"),
            "point", Part(book, "shop_reward")));
        Mail.SendGoods(player, "season_left", left);
    }

    JsonTree RowOf(string season) => Server.Tables["battle_pass_season"].GetSubJsonTree(season)!;

    static long TopOf(JsonTree levels) => levels.GetInt64($"{levels.Count - 1}.need_exp_total");

    /// <summary>The places of all days or weeks before one.</summary>
    static List<string> Before(JsonTree book, string spans, long first) =>
        Part(book, spans).GetKeys().FindAll(number => int.Parse(number) < first).ConvertAll(number => $"{spans}.{number}");

    /// <summary>Takes the points of finished tasks, and says how many those are.</summary>
    long Finish(JsonTree book, bool isDaily, IEnumerable<string> places, string index = RewardState.All)
    {
        var tasks = Server.Tables["battle_pass_task"].GetSubJsonTree(isDaily ? "1" : "2")!;
        var points = 0L;
        foreach (var place in places)
            foreach (var id in tasks.GetKeys().Where(id => index == RewardState.All || index == id))
                if (book.GetInt($"{place}.{Finished}.{id}") == 0
                    && SeasonTask.IsComplete(tasks.GetSubJsonTree(id)!, book.GetSubJsonTree($"{place}.{Task}")))
                {
                    book.SetInt($"{place}.{Finished}.{id}", 1);
                    points += tasks.GetInt64(id + ".exp_get");
                }
        book.AddInt64(Points, points);
        return points;
    }

    /// <summary>The seasons follow each other, and begin anew after the last one.</summary>
    string IdOf(int number) => $"{number % Server.Tables["battle_pass_season"].Count + 1}";

    int LevelOf(JsonTree book) => Steps.LevelOf(Levels, "need_exp_total", book.GetInt64(Points));

    /// <summary>A day's tasks stay until the next day is over too: 1 are yesterday's, 2 are those of today.</summary>
    int[] Sets => Day > 1 ? [1, 2] : [2];

    string Place(int set) => $"{Days}.{Day - 2 + set}";

    JsonTree Tasks(JsonTree book)
    {
        var view = JsonTree.Create("day_task", new JsonTree(), "day_done", new JsonTree(),
            "week_task", book.GetSubJsonTree($"{Weeks}.{Week}.{Task}") ?? new(),
            "week_done", book.GetSubJsonTree($"{Weeks}.{Week}.{Finished}") ?? new());
        foreach (var set in Sets)
        {
            view.SetSubJsonTree($"day_task.{set}", book.GetSubJsonTree($"{Place(set)}.{Task}") ?? new());
            view.SetSubJsonTree($"day_done.{set}", book.GetSubJsonTree($"{Place(set)}.{Finished}") ?? new());
        }
        return view;
    }

    /// <summary>Counts a deed for all tasks that are open, and lets the client's red dots know.</summary>
    void Progress(Player player, string type, long count)
    {
        if (PlayOf(player) is not { } book)
            return;
        foreach (var place in Sets.Select(Place).Append($"{Weeks}.{Week}"))
            book.AddInt64($"{place}.{Task}.{type}", count);
        player.Tell(View, Tasks(book));
    }

    /// <summary>A pack was paid. The points in it aren't for the bag.</summary>
    void Open(Player player, string pack)
    {
        if (BookOf(player) is not { } book)
            return;
        var hadPass = book.GetInt(Pass) > 0;
        if (pack == Row.GetString("pack"))
            book[Pass] = 1;
        else if (pack == Row.GetString("s_pack") || pack == Row.GetString("u_buy"))
            book[Pass] = 2;
        if (!hadPass)
            book[FirstChest] = Week;
        var points = player.Count(Experience);
        player.Change(Experience, -points);
        book.AddInt64(Points, points);
        player.Tell(View, JsonTree.Create(Pass, book.GetInt(Pass), Points, book.GetInt64(Points)));
    }

    /// <summary>The pass is sold once a season; who has the smaller one may buy what the larger one has more.</summary>
    string? WhyNot(Player player, string pack)
    {
        string[] packs = [Row.GetString("pack"), Row.GetString("s_pack"), Row.GetString("u_buy"), Row.GetString("e_pack")];
        var place = Array.IndexOf(packs, pack);
        if (place < 0)
            return null;
        if (PlayOf(player) is not { } book)
            return "activity_alreadyEnd";
        var pass = book.GetInt(Pass);
        return (place switch { 0 or 1 => pass == 0, 2 => pass == 1, _ => pass > 0 }) ? null : "pack_sold_out";
    }
}

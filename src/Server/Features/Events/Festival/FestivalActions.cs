namespace Crownmere.Server;

/// <summary>
/// The festival: tasks, a pass, treats that are found in the land, a market, a hungry young dragon and a slot machine. Each round has the
/// next theme of the table "festival", which also says what there is of all this.
/// </summary>
[Answers("ActivityAction")]
public sealed partial class FestivalActions(GameServer server) : TimedEvent(server, "FESTIVAL_ACTIVITY"), ISellPacks
{
    const string View = "easterActivityView", Told = "told";

    // What there can be in a festival, as the client calls it.
    const string Everyday = "festival_everyday", Targets = "festival_target", Hunt = "festival_task", Pass = "discount_token",
        Market = "festival_shop", Offers = "time_limit_gift", Feast = "festival_orgy", Machine = "lucky_draw", DailyGift = "festival_gift",
        Cup = "world_cup_guess";

    /// <summary>He is in the midst of it.</summary>
    public override void MakeVeteran(Player player)
    {
        Calendar.BringOthersFirst(Key);
        Settle(player);
        if (BookOf(player) is not { } book)
            return;
        foreach (var (type, count) in ((string, int)[])[(Feeding, 12), ("3", 260), ("4", 3), ("5", 45)])
            Progress(player, book, type, count);
        foreach (var (item, count) in ((string, int)[])[(ItemIds.FeastPoint, 760), (TreatOf(book), 640), (CoinOf(book), 900)])
            player.Change(item, count);
        (book[Given], book[Draws]) = (1240, 34);
        if (GameOf(book, Cup) is { } cup)
            Group<WorldCupActions>().PlayAsVeteran(player, cup);
    }

    /// <summary>The client must know of the festival before it asks.</summary>
    public override void Greet(Player player, JsonTree info) => info[View] = BookOf(player) is { } book ? ViewOf(player, book)
        : new JsonTree();

    /// <summary>A new day, or a new festival, changes what the client shows. Who is here at midnight hears of it at once.</summary>
    public override void Settle(Player player)
    {
        base.Settle(player);
        if (BookOf(player) is not { } book || Part(book, Today).GetInt64(Told) == Server.Clock.DayOf(Now))
            return;
        Part(book, Today)[Told] = Server.Clock.DayOf(Now);
        player.Tell(View, ViewOf(player, book));
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (BookOf(player) is not { } book)
            return;
        if (deed == Deed.Purchase)
            CountPack(book, what);
        var type = DeedNumbers.Festival[deed];
        if (type > 0)
            Progress(player, book, $"{type}", DeedNumbers.Times(deed, count));
        Find(player, book, deed);
    }

    public JsonTree? easterActivityView(Player player, JsonTree request) => ViewOf(player, TakeBook(player));

    /// <summary>A game of the festival that has a class of its own; none while there is no such game for the player.</summary>
    internal FestivalGame? GameOf(Player player, string part) => BookOf(player) is { } book ? GameOf(book, part) : null;

    /// <summary>The same game of another lord, who may have his prizes already.</summary>
    internal FestivalGame? GameOf(Player lord, string part, int round) => BookOf(lord, round) is { } book ? GameOf(book, part) : null;

    protected override void EndDay(Player player, JsonTree book, long end) =>
        Mail.SendGoods(player, "festival_day", Lasting(player, book, TakeTasks(book, isDaily: true)));

    /// <summary>
    /// What was reached and left comes by mail, with the prize for the place. Treats are played out, and coins become goods, since both
    /// are sold too and of no use any more.
    /// </summary>
    protected override void EndRound(Player player, JsonTree book)
    {
        var left = Lasting(player, book, TakeTasks(book, isDaily: false));
        foreach (var take in (ReadOnlySpan<Func<JsonTree>>)[() => TakeTiers(player, book), () => TakeSteps(book, s_friendship),
            () => PlayOut(player, book), () => TakeSteps(book, s_luck)])
            left.AddNumberic(Lasting(player, book, take()));
        // The cup pays coins of the market, too.
        if (GameOf(book, Cup) is { } cup)
            Group<WorldCupActions>().End(player, cup);
        if (Has(book, Market))
            left.AddNumberic(Group<Exchange>().TradeLeft(player, player.Count(CoinOf(book)), ThemeOf(book).GetTree("market"), "point",
                Part(book, Traded)));
        Mail.SendGoods(player, "festival_left", left);
        SendPrize(player, book);
        if (GameOf(book, WorldCupActions.Shooting) is { } shots)
            Group<WorldCupActions>().EndShots(player, shots);
        foreach (var thing in ThingsOf(book))
            player.Change(thing, -player.Count(thing));
        // Its button goes, also when the console has ended it before its time.
        player.Tell(View + ".times", JsonTree.Create("prize_time", 0));
    }

    /// <summary>
    /// What a letter may bring. What is good for this festival alone would come too late with it, and goes to the bag at once.
    /// </summary>
    JsonTree Lasting(Player player, JsonTree book, JsonTree reward)
    {
        foreach (var thing in ThingsOf(book))
        {
            player.Change(thing, reward.GetInt64(thing));
            reward.Remove(thing);
        }
        return reward;
    }

    /// <summary>All that is good for nothing but this festival.</summary>
    List<string> ThingsOf(JsonTree book) => [ItemIds.FeastPoint, TreatOf(book), CoinOf(book), ItemIds.CupFootball];

    /// <summary>The book for an action in a part of the festival, which is refused when there is no such part.</summary>
    JsonTree TakePart(Player player, string part, bool isPlay = false)
    {
        var book = TakeBook(player, isPlay);
        return Has(book, part) ? book : throw new Refusal("msg_code_1366");
    }

    FestivalGame? GameOf(JsonTree book, string part) => !Has(book, part) ? null
        : new(Part(book, part), book.GetInt(Number), book.GetInt64(PlayStart), book.GetInt64(PlayEnd), CoinOf(book));

    JsonTree ThemeOf(JsonTree book) => Server.Tables["festival"].GetSubJsonTree(NameOf(book))!;

    string NameOf(JsonTree book)
    {
        var names = Server.Tables["festival"].GetKeys();
        return names[book.GetInt(Number) % names.Count];
    }

    string TreatOf(JsonTree book) => ThemeOf(book).GetString("treat");

    string CoinOf(JsonTree book) => ThemeOf(book).GetString("coin");

    bool Has(JsonTree book, string part) => ThemeOf(book).GetString("parts." + part) == "on";

    /// <summary>All that the client shows. It names also what is 0, since the client keeps what a message leaves out.</summary>
    JsonTree ViewOf(Player player, JsonTree book)
    {
        var (round, theme) = (RoundOf(player)!, ThemeOf(book));
        return JsonTree.Create(
            "times", JsonTree.Create("id", NameOf(book), "start_time", round.Start, "end_time", round.End, "prize_time", round.Gone,
                "today", Server.Clock.DayOf(Now), "item_id", TreatOf(book), "count_egg", theme["finds"], "subtask", theme["parts"]),
            Everyday, TasksOf(book),
            Pass, JsonTree.Create("pay_type", PassesOf(book), "pay_list", All(s_passes, Part(book, Packs)), "get", TiersOf(book)),
            Market, JsonTree.Create("item", CoinOf(book), "list", theme["market"],
                "buy", All(theme.GetSubJsonTree("market")!.Keys, Part(book, Traded))),
            Offers, JsonTree.Create("pack_list", PacksLeft(book)),
            Feast, JsonTree.Create("gift_num", book.GetInt64(Given), "dragon", DragonOf(book),
                "dragon_reward", StepsOf(book, s_friendship)),
            Machine, JsonTree.Create("point", book.GetInt64(Draws), "get", StepsOf(book, s_luck)),
                "super_prize", Winners(player, FestivalPrize.Great),
            Hunt, JsonTree.Create("max_egg", Part(book, Today).GetInt(Found)), DailyGift, book.GetInt64(DailyGift));
    }

    /// <summary>A number for each id; 0 where there is none yet.</summary>
    static JsonTree All(IEnumerable<string> ids, JsonTree numbers)
    {
        var all = new JsonTree();
        foreach (var id in ids)
            all[id] = numbers.GetInt64(id);
        return all;
    }
}

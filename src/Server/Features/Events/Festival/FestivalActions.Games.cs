/*
 * Two games of chance run on the player's book, which holds the friendship and draw totals, the
 * dragon and the rewards already taken. Feeding and drawing check the request and the purse first,
 * then roll through Feed or Draw, which gather gains in a shared tree, and change the purse last,
 * while the reply is built. Both totals open step rewards through TakeSteps. Friendship also ranks
 * the lords and earns a prize by mail, while notable draws go into one record that Winners mixes
 * with reckoned wins.
 */
namespace Crownmere.Server;

/// <summary>Who has won the great prizes of the slot machine: the lords and the times, the latest last.</summary>
public sealed class FestivalWins : Record;

/// <remarks>The hungry dragon and the slot machine. Both take treats.</remarks>
public sealed partial class FestivalActions
{
    /// <summary>
    /// "given" sums friendship over all dragons, while a dragon's own "lk" starts again with the
    /// next one. "1" and "2" are the keys under a quality in the gift table: gifts for a meal, and
    /// gifts for a full dragon.
    /// </summary>
    const string Given = "given", Dragon = "dragon", Draws = "draws", Gift = "1", FullGift = "2", Nothing = "0", Wins = "wins";
    const int MostMeals = 100, MostWins = 12, HoursBetweenWins = 5, BestFriend = 9000;

    /// <summary>The rewards for reaching a number: their table, its column with the number, and where the book has that.</summary>
    static readonly (string Table, string Column, string Number) s_friendship = ("festival_dragon_target", "favorability", Given),
        s_luck = ("festival_target", "target", Draws);

    /// <summary>
    /// One record under the key "1" serves all players and outlives a round, so readers must filter
    /// by time.
    /// </summary>
    readonly Records<FestivalWins> m_wins = new(server, "festival");

    JsonTree Dragons => Server.Tables["festival_dragon"];

    JsonTree Prizes => Server.Tables["festival_draw"];

    /// <summary>Feeds the young dragon. When it likes the player enough it leaves him a gift, and the next one comes.</summary>
    public JsonTree? festivalCarnivalGift(Player player, JsonTree request)
    {
        var book = TakePart(player, Feast, isPlay: true);
        var treats = request.Count("num");
        var price = Rules.GetInt64("dragon_donate_min");
        var treat = TreatOf(book);
        // The division is exact only once the remainder is checked below; with a price of 5, 12
        // treats would make 2 meals and are refused.
        var meals = treats / price;
        var gains = new JsonTree();
        var log = new List<JsonTree>();
        if (treats % price != 0 || meals > MostMeals)
            throw new Refusal(Refusal.BadRequest);
        // This must come before Feed, which changes the book at once.
        if (player.Count(treat) < treats)
            throw new Refusal(Refusal.NotEnough);
        // The log is also the counter, since each meal adds one entry.
        while (log.Count < meals)
            log.Add(Feed(book, gains));
        Progress(player, book, Feeding, meals);
        // Arguments run from left to right, so the treats are paid before the gains are received.
        return JsonTree.Create("gift_num", book.GetInt64(Given), "dragon", DragonOf(book), "log", log,
            "syncItem", (List<JsonTree>)[player.Change(treat, -treats), .. player.Receive(gains)]);
    }

    /// <summary>Collects what the dragons' friendship has brought so far.</summary>
    public JsonTree? dragonGiftTargetReward(Player player, JsonTree request)
    {
        var book = TakePart(player, Feast);
        // The steps are marked as taken first; if none was open the tree is empty, and Receive
        // refuses the request.
        var gains = Receive(player, TakeSteps(book, s_friendship));
        return JsonTree.Create("dragon_reward", StepsOf(book, s_friendship), "syncItem", gains);
    }

    public JsonTree? festivalCarnivalRank(Player player, JsonTree request)
    {
        var (book, round) = (TakePart(player, Feast), RoundOf(player)!);
        // The cast keeps the fraction: 3 days of 10 give 0.3, where whole numbers would give 0.
        return Contest.Reply(Rank(player, book, (Now - round.Start) / (double)(round.End - round.Start)), row =>
            row.GetString("uid") == player.Key);
    }

    /// <summary>Draws as often as one of the machine's levers does.</summary>
    public JsonTree? easterLuckyDraw(Player player, JsonTree request)
    {
        var book = TakePart(player, Machine, isPlay: true);
        var treats = request.Count("num");
        var price = Rules.GetInt64("festival_item3");
        // These are the levers' numbers of draws from the rules, not the prize table of the same
        // name. With levers of 1 and 10 and a price of 5, only 5 or 50 treats pass.
        if (!Rules.GetSubJsonTree("festival_draw")!.Values.Any(count => Convert.ToInt64(count) * price == treats))
            throw new Refusal(Refusal.BadRequest);
        if (player.Count(TreatOf(book)) < treats)
            throw new Refusal(Refusal.NotEnough);
        var gains = new JsonTree();
        var log = Draw(book, treats / price, gains);
        log.FindAll(id => Prizes.GetInt(id + ".first_prize") != 0).ForEach(id => Remember(player, id));
        return JsonTree.Create("point", book.GetInt64(Draws), "super_reward", Winners(player, FestivalPrize.Great), "log", log,
            "syncItem", (List<JsonTree>)[player.Change(TreatOf(book), -treats), .. player.Receive(gains)]);
    }

    /// <summary>Collects the rewards for the number of draws.</summary>
    public JsonTree? easterLuckyDrawTarget(Player player, JsonTree request)
    {
        var book = TakePart(player, Machine);
        var gains = Receive(player, TakeSteps(book, s_luck));
        return JsonTree.Create("get", StepsOf(book, s_luck), "syncItem", gains);
    }

    /// <summary>Who has won the best prizes.</summary>
    public JsonTree? easterLuckyDrawLog(Player player, JsonTree request) =>
        JsonTree.Create("super_reward", Winners(player, FestivalPrize.Great), "big_reward", Winners(player, FestivalPrize.Big));

    /// <summary>Nobody plays any more, so the machine takes the treats that a player has left.</summary>
    JsonTree PlayOut(Player player, JsonTree book)
    {
        var gains = new JsonTree();
        // The purse isn't touched here, and wins aren't remembered. Whole draws only: 13 treats at
        // a price of 5 make 2 draws.
        if (Has(book, Machine))
            Draw(book, player.Count(TreatOf(book)) / Rules.GetInt64("festival_item3"), gains);
        return gains;
    }

    /// <summary>Pulls the lever so often, and gives the prizes that came.</summary>
    List<string> Draw(JsonTree book, long times, JsonTree gains)
    {
        var log = new List<string>();
        while (log.Count < times)
        {
            var id = Pick(Prizes);
            log.Add(id);
            gains.AddNumberic(Prizes.GetSubJsonTree(id + ".reward")!);
        }
        book.AddInt64(Draws, log.Count);
        return log;
    }

    /// <summary>
    /// A book without a dragon gets number 1, not yet fed, and this is stored at once, even when
    /// only a reply needs it.
    /// </summary>
    static JsonTree DragonOf(JsonTree book) => Part(book, Dragon) is { Count: > 0 } dragon ? dragon
        : (JsonTree)(book[Dragon] = JsonTree.Create("id", 1, "lk", 0));

    JsonTree StepsOf(JsonTree book, (string Table, string, string) steps) => All(Server.Tables[steps.Table].Keys, Part(book, steps.Table));

    JsonTree TakeSteps(JsonTree book, (string Table, string Column, string Number) steps)
    {
        var (table, rewards) = (Server.Tables[steps.Table], new JsonTree());
        // With 60 reached, steps at 10 and 50 are both given in one call, and their marks keep
        // them from being given again.
        foreach (var id in table.GetKeys().Where(id => table.GetInt64($"{id}.{steps.Column}") <= book.GetInt64(steps.Number)
            && !Part(book, steps.Table).ContainsKey(id)))
        {
            Part(book, steps.Table)[id] = 1;
            rewards.AddNumberic(table.GetSubJsonTree(id + ".reward")!);
        }
        return rewards;
    }

    /// <summary>One of some rows, each as likely as its "odds" say; "0" for the chance that is left.</summary>
    string Pick(JsonTree rows)
    {
        // Odds of 0.3 and 0.2 leave 0.5 for nothing. Ten odds of 0.1 sum to slightly less than 1,
        // and rounding removes that false remainder; Max keeps out a negative one when odds exceed
        // 1.
        var left = Math.Round(1 - rows.Keys.Sum(id => rows.GetDouble(id + ".odds")), 4);
        return Lots.Draw([JsonTree.Create("id", Nothing, "odds", Math.Max(0, left)),
            .. rows.Keys.Select(id => JsonTree.Create("id", id, "odds", rows.GetDouble(id + ".odds")))], Server.Chance).GetString("id");
    }

    /// <summary>One meal. The client shows the entry, and reckons from it what it has brought.</summary>
    JsonTree Feed(JsonTree book, JsonTree gains)
    {
        var dragon = DragonOf(book);
        // Kept now because a full dragon is replaced below, while the entry must name the one that
        // ate.
        var id = dragon.GetInt("id");
        var row = Dragons.GetSubJsonTree(dragon.GetString("id"))!;
        var isDouble = Server.Chance.NextDouble() < Rules.GetDouble("dragon_double_odds");
        var gifts = Server.Tables["festival_dragon_gift"].GetSubJsonTree(row.GetString("quality"))!;
        var times = isDouble ? Rules.GetInt64("dragon_double_multiple") : 1;
        // Picked once, so a double meal repeats the same gift rather than drawing another.
        var gift = Pick(gifts.GetSubJsonTree(Gift)!);
        var joy = Rules.GetInt64("dragon_donate_once") * times;
        for (var i = 0; i < times && gift != Nothing; i++)
            gains.AddNumberic(gifts.GetSubJsonTree($"{Gift}.{gift}.reward")!);
        book.AddInt64(Given, joy);
        var (full, next) = (0, 0);
        // What exceeds the maximum is lost to the next dragon: 95 of 100 plus 10 starts the new
        // one at 0, though "given" still gains all 10.
        if (dragon.AddInt64("lk", joy) >= row.GetInt64("favorability_max"))
        {
            (full, next) = (Number(Pick(gifts.GetSubJsonTree(FullGift)!)), Number(Pick(Dragons)));
            gains.AddNumberic(gifts.GetSubJsonTree($"{FullGift}.{full}.reward")!);
            (dragon["id"], dragon["lk"]) = (next, 0);
        }
        return JsonTree.Create("dargon_id", id, "like", dragon["lk"], "gift_id", gift, "double", isDouble ? 1 : 0, // sic
            "full_gift_id", full, "new_dragon_id", next);

        static int Number(string id) => int.Parse(id);
    }

    /// <summary>All who have fed dragons, the kindest first.</summary>
    /// <param name="length">How much of the festival is over, from 0 to 1.</param>
    List<JsonTree> Rank(Player player, JsonTree book, double length)
    {
        var rows = Group<Contest>().Rank(Group<Contest>().Lords.Where(lord => Score(lord) > 0), Score);
        rows.ForEach(static row => row["num"] = row["score"]);
        return rows;

        // The asking player's score comes from the book in hand, other accounts' from their book
        // of the same festival, or 0 without one. Lords without an account get a reckoned score
        // cut to tens, so 4567 becomes 4560.
        long Score(Player lord) => lord == player ? book.GetInt64(Given)
            : lord.HasAccount ? BookOf(lord, book.GetInt(Number))?.GetInt64(Given) ?? 0
            : Contest.ScoreOf(lord, BestFriend, book.GetInt(Number), Math.Min(1, length)) / 10 * 10;
    }

    void SendPrize(Player player, JsonTree book)
    {
        // A length of 1 ranks the festival as finished; place 0 means that the player isn't on the
        // list.
        var place = Rank(player, book, 1).Find(row => row.GetString("uid") == player.Key)?.GetInt("rank") ?? 0;
        if (Has(book, Feast) && Contest.PrizeOf(Server.Tables["festival_dragon_rank"], place) is { } prize)
            Mail.Send(player, "festival_rank", prize, $"{place}");
    }

    void Remember(Player player, string prize)
    {
        var record = m_wins.Find("1") is { } known ? m_wins.Take(known) : m_wins.Create("1");
        var wins = record.State.GetSubJsonTreeList(Wins);
        // Both kinds of prize share these 12 places, so a new win of either kind can push out the
        // oldest of the other.
        record.State[Wins] = wins.Append(JsonTree.Create("uid", player.Id, "id", prize, "time", Now)).TakeLast(MostWins).ToList();
    }

    /// <summary>The latest winners of this festival. The lords of the land draw too, and some win.</summary>
    List<JsonTree> Winners(Player player, int kind)
    {
        if (RoundOf(player) is not { } round)
            return [];
        var prizes = Prizes.GetKeys().FindAll(id => Prizes.GetInt(id + ".first_prize") == kind);
        var wins = (m_wins.Find("1")?.State.GetSubJsonTreeList(Wins) ?? []).Where(win => prizes.Contains(win.GetString("id")))
            .Select(win => Win(Server.Players.Find(win.GetString("uid")), win.GetString("id"), win.GetInt64("time"))).ToList();
        var lords = Neighbours.Elders;
        var step = HoursBetweenWins * Span.Hour * (kind == FestivalPrize.Great ? 2 : 1);
        // Whole steps passed, stopping at the round's end: after 52 hours, 5 for great prizes
        // (every 10 hours) and 10 for the others (every 5).
        var last = (Math.Min(Now, round.End) - round.Start) / step;
        for (var i = Math.Max(1, last - MostWins); i <= last; i++)
        {
            // The number comes from round, step and kind alone, not from the player or the moment
            // of asking; round 3, step 5 gives 3010 plus the kind. The order of the picks below
            // matters too, as they share one source.
            var luck = Server.Realm.LuckOf(round.Number * 1000 + i * 2 + kind);
            wins.Add(Win(luck.Pick(lords), luck.Pick(prizes), round.Start + i * step - luck.Next(Span.Hour)));
        }
        // Drops remembered wins from before this round, then cuts the mixture to the newest 12.
        return [.. wins.Where(win => win.GetInt64("time") >= round.Start).OrderByDescending(static win => win.GetInt64("time"))
            .Take(MostWins)];
    }

    /// <summary>
    /// A winner who can't be found keeps his row, with empty texts in place of his details.
    /// </summary>
    JsonTree Win(Player? lord, string prize, long time) => JsonTree.Create("id", prize, "time", time, "uid", lord?.Key ?? "",
        "name", lord?.Name ?? "",
        "k", lord is null ? "" : MoveActions.HomeOf(lord),
            "g_shot_name", lord is null ? "" : Group<ArmyReports>().Describe(lord)["g_shortname"]);
}

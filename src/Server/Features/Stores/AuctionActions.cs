namespace Crownmere.Server;

/// <summary>What lords have bid in an auction, by their ids.</summary>
public sealed class Auction : Record;

/// <summary>
/// A new auction every day, for all lords. The highest few bids win the prize, and all others come back. What the lords of the server bid
/// follows from who they are and from the time, so nothing of it is kept.
/// </summary>
[Answers("ActivityAction")]
public sealed class AuctionActions(GameServer server) : ActionGroup(server)
{
    const int Open = 20 * Span.Hour, Rivals = 12, VeteranPennies = 900;
    const string Penny = "BID_PENNY", Property = "mysteriousBiddingView", Seen = "auction_seen", TooLow = "bidEventMail2";

    readonly Records<Auction> m_auctions = new(server, "auction");

    long Number => (Now - Server.Realm.Born) / Span.Day;

    public override void MakeVeteran(Player player) => player.Change(Penny, VeteranPennies);

    public override void Greet(Player player, JsonTree info)
    {
        player.Notes[Seen] = Number;
        info[Property] = Announce(player);
    }

    /// <summary>A player who is here when an auction begins hears of it.</summary>
    public override void Settle(Player player)
    {
        if (player.Gate is null || player.Notes.GetInt64(Seen) == Number)
            return;
        player.Notes[Seen] = Number;
        player.Tell(Property, Announce(player));
    }

    public JsonTree? mysteriousBiddingView(Player player, JsonTree request) => View(player);

    /// <summary>Raises the player's bid; he pays what it is above his last one.</summary>
    public JsonTree? setMysteriousBiddingPrice(Player player, JsonTree request)
    {
        var price = request.Count("price");
        request.CheckShown($"{StartOf(Number)}");
        var own = BidOf(player);
        var row = RowOf(Number);
        if (Now >= StartOf(Number) + Open)
            throw new Refusal("msg_event_end");
        if (price < row.GetInt64("item_num") || price <= own)
            throw new Refusal(TooLow);
        player.Pay(JsonTree.Create(Penny, price - own));
        var bids = m_auctions.Take(m_auctions.Find(Id(Number)) ?? Begin()).State;
        // They stand in the order in which they came.
        bids.Remove(player.Id);
        bids[player.Id] = price;
        return JsonTree.Create("my_price", price, "last_price", LastPrice(player));
    }

    public JsonTree? getMysteriousBiddingRank(Player player, JsonTree request)
    {
        var ranking = Rank(Number);
        foreach (var row in ranking)
            (row["price"], row["uid"]) = (row["score"], PlayerKey.Mask(row.GetString("uidk")));
        return JsonTree.Create("rank_list", ranking);
    }

    /// <summary>
    /// Sees who has won. Each lord gets what is his in a turn of his own, so that nobody goes without when it fails for another one.
    /// </summary>
    internal void Close(JsonTree auction)
    {
        var number = auction.GetInt64("number");
        foreach (var (i, entry) in Rank(number).Index())
            if (Server.Players.ByKey(entry.GetString("uidk")) is { HasAccount: true } bidder)
                Server.Agenda.Add(Now, Pay, JsonTree.Create("uid", bidder.Id, "number", number, "place", i + 1, "price", entry["score"]));
        // The ranking can be read until the next auction begins.
        foreach (var old in m_auctions.All.Where(old => long.Parse(old.Id) < number).ToList())
            m_auctions.Remove(old);
    }

    /// <summary>Gives a winner the prize, and everybody else his pennies.</summary>
    internal void Pay(JsonTree bid)
    {
        var (lord, row, place) = (Server.Players.Take(bid.GetString("uid")), RowOf(bid.GetInt64("number")), bid.GetInt("place"));
        if (place <= row.GetInt("winners"))
            Mail.Send(lord, "bid_won", row.GetSubJsonTree("reward")!.Clone(), $"{place}");
        else
            Mail.Send(lord, "bid_lost", JsonTree.Create(Penny, bid["price"]), $"{place}");
    }

    static string Id(long number) => number.ToString();

    long StartOf(long number) => Server.Realm.Born + number * Span.Day;

    JsonTree RowOf(long number)
    {
        var rows = Server.Tables["auction"];
        return rows.GetSubJsonTree(rows.GetKeys()[(int)(number % rows.Count)])!;
    }

    Auction Begin()
    {
        Server.Agenda.Add(StartOf(Number) + Open, Close, JsonTree.Create("number", Number));
        return m_auctions.Create(Id(Number));
    }

    long BidOf(Player player) => m_auctions.Find(Id(Number))?.State.GetInt64(player.Id) ?? 0;

    JsonTree View(Player player)
    {
        var view = Announce(player);
        view["last_price"] = LastPrice(player);
        return view;
    }

    /// <summary>What there is and how long. What others bid would take long to find out at a log-in.</summary>
    JsonTree Announce(Player player)
    {
        var row = RowOf(Number);
        return JsonTree.Create("reward", row["reward"], "item_id", row["item_id"], "item_num", row["item_num"], "my_price", BidOf(player),
            "user_num", row["winners"], "start_time", StartOf(Number), "end_time", StartOf(Number) + Open,
            "show_time", StartOf(Number + 1) - 1);
    }

    /// <summary>The lowest bid that wins by now. Who isn't among the winners has to bid more than another player, who came first.</summary>
    long LastPrice(Player player)
    {
        var row = RowOf(Number);
        var winners = Rank(Number).Take(row.GetInt("winners")).ToList();
        if (winners.Count < row.GetInt("winners"))
            return row.GetInt64("item_num");
        var last = winners[^1].GetInt64("score");
        return winners.Exists(winner => winner.GetString("uid") == player.Key)
            || !Server.Players.ByKey(winners[^1].GetString("uid"))!.HasAccount ? last : last + 1;
    }

    List<JsonTree> Rank(long number) =>
        Group<Contest>().Rank(Lords(number), lord => PriceOf(lord, number)).FindAll(static row => row.GetInt64("score") > 0);

    /// <summary>
    /// Those who may have bid: the players, and some neighbours, others each day. Of equal bids the first wins, and the player has read
    /// that his would.
    /// </summary>
    IEnumerable<Player> Lords(long number)
    {
        var (neighbours, bids) = (Neighbours.Elders, m_auctions.Find(Id(number))?.State);
        return (bids?.GetKeys() ?? []).Select(id => Server.Players.Find(id)!)
            .Concat(Enumerable.Range(0, Rivals).Select(i => neighbours[(int)((number * Rivals + i) % neighbours.Count)]));
    }

    long PriceOf(Player lord, long number)
    {
        if (lord.HasAccount)
            return m_auctions.Find(Id(number))?.State.GetInt64(lord.Id) ?? 0;
        var (row, start) = (RowOf(number), StartOf(number));
        var price = Contest.ScoreOf(lord, row.GetInt64("best"), start, start + Open, Math.Min(Now, start + Open));
        return price < row.GetInt64("item_num") ? 0 : price;
    }
}

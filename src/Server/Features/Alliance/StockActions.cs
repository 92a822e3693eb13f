namespace Crownmere.Server;

/// <summary>
/// What an alliance has in store. Its land yields goods, members donate more, and officers spend them on buildings and research.
/// </summary>
[Answers("GroupAction")]
public sealed class StockActions(GameServer server) : ActionGroup(server)
{
    /// <summary>The alliance's points, which no warehouse limits.</summary>
    internal const string Points = "Score";

    internal const string NotEnough = "word_resourceClan_lack";

    const int MinutesInHour = 60, LongestLog = 50;

    /// <summary>What goods were spent on, by the numbers of the client's list.</summary>
    internal enum Use { Research = 1, Building, Repairs }

    JsonTree Stocks => Server.Tables["union"];

    public JsonTree? groupWarehouseView(Player player, JsonTree request)
    {
        var alliance = Alliances.TakeOf(player);
        var stock = GoodsOf(alliance);
        var yields = Yields(alliance);
        var view = new JsonTree();
        foreach (var good in stock.GetKeys())
            view[good] = JsonTree.Create("curCap", stock.GetInt64(good), "cap", good == Points ? 0 : Stocks.GetInt64("warehouse"),
                "speed", yields.GetInt64(good));
        return JsonTree.Create("warehouseView", view, "warehouseLog", alliance.Notes.GetSubJsonTreeList("stock_log"));
    }

    /// <summary>What there is to build with.</summary>
    public JsonTree? getWarehouseRes(Player player, JsonTree request) => GoodsOf(Alliances.TakeOf(player)).Clone();

    /// <summary>The goods of an alliance that was taken, with all that its land has yielded until now.</summary>
    internal JsonTree GoodsOf(Alliance alliance)
    {
        var notes = alliance.Notes;
        if (notes.GetSubJsonTree("stock") is not { } stock)
        {
            notes["stock"] = stock = Stocks.GetSubJsonTree("first_stock")!.Clone();
            notes["stock_time"] = Now;
        }
        // Whole minutes only, so that looking often loses nothing.
        var minutes = (Now - notes.GetInt64("stock_time")) / Span.Minute;
        if (minutes <= 0)
            return stock;
        notes.AddInt64("stock_time", minutes * Span.Minute);
        var yields = Yields(alliance);
        foreach (var good in yields.Keys)
            Add(alliance, good, yields.GetInt64(good) * minutes / MinutesInHour);
        return stock;
    }

    /// <summary>Books what the land of an alliance has yielded, since that land is about to grow or to shrink.</summary>
    internal void BookYields(string gid)
    {
        if (Alliances.Find(gid) is { } alliance)
            GoodsOf(Alliances.Take(alliance.Id));
    }

    /// <summary>Adds to the stock as much as the warehouse has room for.</summary>
    internal void Add(Alliance alliance, string good, long count)
    {
        var stock = alliance.Notes.GetSubJsonTree("stock")!;
        var room = good == Points ? long.MaxValue : Stocks.GetInt64("warehouse");
        stock.AddInt64(good, Math.Clamp(room - stock.GetInt64(good), 0, count));
    }

    /// <summary>Brings the goods of an alliance into the store of another one, also where that is full.</summary>
    internal void PassOn(Alliance from, Alliance to)
    {
        var (goods, stock) = (GoodsOf(from), GoodsOf(to));
        foreach (var good in goods.GetKeys())
            stock.AddInt64(good, goods.GetInt64(good));
    }

    internal bool Has(Alliance alliance, JsonTree? price)
    {
        var stock = GoodsOf(alliance);
        return price?.Keys.All(good => stock.GetInt64(good) >= price.GetInt64(good)) != false;
    }

    /// <summary>Takes all of a price or refuses, and writes down who has spent it on what.</summary>
    internal void Spend(Alliance alliance, Player player, Use use, string id, JsonTree price, long count = 1)
    {
        var stock = GoodsOf(alliance);
        if (!Has(alliance, price))
            throw new Refusal(NotEnough);
        if (price.IsEmpty())
            return;
        foreach (var good in price.Keys)
            stock.AddInt64(good, -price.GetInt64(good));
        var entry = JsonTree.Create("head", player.State.GetString("lord.head"), "userName", player.Name, "useTime", Now,
            "type", (int)use, "id", id, "useList", price.Clone());
        if (use == Use.Repairs)
            entry["buyList"] = JsonTree.Create(id, count);
        alliance.Notes.SetSubJsonTreeList("stock_log",
            [entry, .. alliance.Notes.GetSubJsonTreeList("stock_log").Take(LongestLog - 1)]);
        Group<AllianceNews>().TellPages(alliance, player);
    }

    /// <summary>What bases and flags yield in an hour, and the ore below the bases. Land that is cut off yields nothing.</summary>
    JsonTree Yields(Alliance alliance)
    {
        var kingdom = Kingdoms.Of(alliance.State.GetInt("s_id"));
        var buildings = Group<Territories>().Of(kingdom, alliance.Id)
            .Count(static cell => cell.Info.IsActivity == (int)TerritoryStatus.T_ACTIVITY);
        var ore = Group<Territories>().OresOf(kingdom, alliance.Id).Sum(static vein => vein.Lv);
        var yields = new JsonTree();
        foreach (var good in Stocks.GetSubJsonTree("yield")!.Keys)
            yields[good] = buildings * Stocks.GetInt64("yield." + good) + ore * Stocks.GetInt64("ore." + good);
        return yields;
    }
}

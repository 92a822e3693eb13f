/*
 * Pays coupons for tasks and keeps a shelf of discounted goods in the player's book. ViewStore
 * shows the shelf and, when asked to draw, replaces it through Fill; Buy then sells from what was
 * stored, at the prices fixed at that time. LuckyStoreActions answers the shop's requests and
 * hands them on to LuckyGiftActions, which holds all the state.
 */
namespace Crownmere.Server;

/// <summary>Lucky gifts: tasks that bring coupons, and a shelf of goods at a discount, which coupons fill anew.</summary>
[Answers("ActivityAction")]
public sealed class LuckyGiftActions(GameServer server) : TaskEvent(server, "LUCKY_GIFT", "lucky_task", "lucky_gift_left")
{
    const string Store = "store", Draws = "draws", Goods = "list";
    const int Offers = 6, BestPrice = 5, WorstPrice = 9, VeteranCoupons = 30;

    public override void MakeVeteran(Player player)
    {
        Calendar.Begin("LUCKY_GIFT");
        player.Change(ItemIds.CloverCoupon, VeteranCoupons);
    }

    public JsonTree? luckyGiftView(Player player, JsonTree request) => JsonTree.Create("task_list", List(TakeBook(player)));

    /// <summary>Takes a task's reward, or with 0 those of all that are done.</summary>
    public JsonTree? luckyGiftReward(Player player, JsonTree request)
    {
        var (book, id) = (TakeBook(player), request.Id("index"));
        // Nothing to take leaves an empty reward, which is refused below.
        var reward = id == "0" ? TakeAll(book) : Take(book, id);
        return reward.IsEmpty() ? throw new Refusal(Refusal.BadRequest)
            : JsonTree.Create("task_list", List(book), "syncItem", player.Receive(reward));
    }

    /// <summary>The shelf as it is, or filled anew: once a day for nothing, then for coupons.</summary>
    internal JsonTree ViewStore(Player player, bool isDraw)
    {
        var book = TakeBook(player, isPlay: isDraw);
        var today = book.GetSubJsonTree(Today)!;
        var changes = new List<JsonTree>();
        if (isDraw)
        {
            // The free draw counts towards the day's limit too.
            if (today.GetInt(Draws) >= Rules.GetInt("refresh_time"))
                throw new Refusal("msg_code_323");
            var price = today.GetInt(Draws) == 0 ? 0 : Rules.GetInt("coupon_cost");
            if (player.Count(ItemIds.CloverCoupon) < price)
                throw new Refusal(Refusal.NotEnough);
            // On the free draw this is a change by zero, which still puts the coupons into the
            // answer.
            changes.Add(player.Change(ItemIds.CloverCoupon, -price));
            today.AddInt(Draws, 1);
            book[Store] = Fill(player);
        }
        // The field free_num says whether the free draw is used up: 0 before the first draw of the
        // day, 1 after it.
        return JsonTree.Create("end_time", RoundOf(player)!.End, "free_num", today.GetInt(Draws) > 0 ? 1 : 0,
            "day_num", today.GetInt(Draws),
            Store, Part(book, Store), "syncItem", changes);
    }

    /// <param name="index">The place on the shelf.</param>
    internal JsonTree Buy(Player player, int index)
    {
        var store = Part(TakeBook(player, isPlay: true), Store);
        // A shelf that was never filled has no goods, so this refuses as it does for an unknown
        // place or one already sold.
        if (store.GetSubJsonTreeList(Goods).Find(offer => offer.GetInt("index") == index) is not { } offer || offer.GetInt("is_buy") == 1)
            throw new Refusal(Refusal.BadRequest);
        player.PayDiamonds(offer.GetInt64("new_price"));
        offer["is_buy"] = 1;
        var changes = player.Receive(offer.GetSubJsonTree("item"));
        return JsonTree.Create(Store, store, "syncItem", changes);
    }

    /// <summary>Each thing lies there once, and all for the same part of its price.</summary>
    JsonTree Fill(Player player)
    {
        // Goods that are of no use to this player are left out before drawing, so they take no
        // place on the shelf.
        var left = Server.Tables["lucky_store"].Values.OfType<JsonTree>()
            .Where(offer => DoorRules.IsOfUse(Server.Tables, player.State, offer)).ToList();
        var goods = new List<JsonTree>();
        // The discount is the price in tenths, from 5 to 9. Next leaves out its upper bound, hence
        // the 1 added.
        var discount = Server.Chance.Next(BestPrice, WorstPrice + 1);
        // Each row drawn is removed, so the shelf stays shorter than six when fewer goods are
        // left.
        while (goods.Count < Offers && left.Count > 0)
        {
            var row = Lots.Draw(left, Server.Chance);
            left.Remove(row);
            var price = row.GetInt64("price");
            // Adding 9 before dividing rounds up in the buyer's disfavour: 99 at 7 tenths is 69.3
            // and costs 70, while 100 at 5 tenths costs exactly 50. The item is cloned so that the
            // shelf does not share the table's row.
            goods.Add(JsonTree.Create("index", goods.Count + 1, "item", row.GetSubJsonTree("item")!.Clone(),
                "old_price", $"{price}", "new_price", $"{(price * discount + 9) / 10}", "is_buy", 0));
        }
        return JsonTree.Create("discount", discount, Goods, goods);
    }

    /// <summary>
    /// Here "reward" is the mark for a task that was taken, 0 if it was not, and no reward itself.
    /// </summary>
    JsonTree List(JsonTree book)
    {
        var list = new JsonTree();
        foreach (var id in Tasks.GetKeys())
            list[id] = JsonTree.Create("num", ProgressOf(book, id), "reward", Part(book, Taken).GetInt(id));
        return list;
    }
}

/// <summary>The shelf of the lucky gifts.</summary>
[Answers("ShopAction")]
public sealed class LuckyStoreActions(GameServer server) : ActionGroup(server)
{
    public JsonTree? luckyStoreView(Player player, JsonTree request) =>
        Group<LuckyGiftActions>().ViewStore(player, request.Number("refresh") == 1);

    public JsonTree? luckyStoreBuy(Player player, JsonTree request) => Group<LuckyGiftActions>().Buy(player, request.Number("index"));
}

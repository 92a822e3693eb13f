/*
 * Lets a player mine a limited number of times a day, with loose goods handed over at once and
 * carts put into numbered slots. Mine draws the finds and fills the slots, beginMineralTycoon sets
 * a waiting cart going, and getMineralTycoonReward empties slots through Unload and takes seals
 * for the time still missing. They share the event's book, where the day's counts lie in a part of
 * their own beside the carts. EndRound empties the remaining slots by the same Unload and mails
 * the load.
 */
namespace Crownmere.Server;

/// <summary>
/// The mineral tycoon's men mine a few times a day. What they find they bring along, or load into carts, which take hours on their way,
/// one after the other.
/// </summary>
[Answers("FeedAction")]
public sealed class MineralActions(GameServer server) : TimedEvent(server, "MINERAL_TYCOON")
{
    /// <summary>
    /// These keys serve twice: "dig_time" is the limit in the rules and the count in the day's
    /// part, "get_limit" a cart's limit in the table and the day's counts by cart id. The view
    /// sends them under the same names.
    /// </summary>
    const string Carts = "list", Mined = "dig_time", CartsToday = "get_limit";
    const int VeteransSeals = 30;

    JsonTree Finds => Server.Tables["mineral_tycoon"];

    public override void MakeVeteran(Player player)
    {
        Calendar.Bring(Key);
        player.Change(ItemIds.CartSeal, VeteransSeals);
    }

    public JsonTree? mineralTycoonView(Player player, JsonTree request) => ViewOf(player, TakeBook(player));

    /// <summary>Mines as often as is left for today.</summary>
    public JsonTree? getMineralTycoonList(Player player, JsonTree request) => Mine(player, int.MaxValue);

    /// <summary>Mines once.</summary>
    public JsonTree? getMineralTycoon(Player player, JsonTree request) => Mine(player, 1);

    /// <summary>Sends a cart on its way, unless another one is.</summary>
    public JsonTree? beginMineralTycoon(Player player, JsonTree request)
    {
        var (carts, slot) = (Part(TakeBook(player), Carts), request.Id("index"));
        // A waiting cart has end_time 0 and so blocks no other. One that has arrived blocks none
        // either, but its status stays, so it can't be sent twice.
        if (CartIn(carts, slot) is not var (id, cart) || cart.GetInt("status") == MineralCart.OnItsWay
            || carts.GetKeys().Exists(other => CartIn(carts, other)?.Cart.GetInt64("end_time") > Now))
            throw new Refusal(Refusal.BadRequest);
        var end = Now + Finds.GetInt64(id + ".unlock_time");
        (cart["status"], cart["end_time"]) = (MineralCart.OnItsWay, end);
        return JsonTree.Create("end_time", end);
    }

    /// <summary>Unloads a cart, or all. Each hour that one would still need costs a seal.</summary>
    public JsonTree? getMineralTycoonReward(Player player, JsonTree request)
    {
        var (book, index) = (TakeBook(player), request.Id("index"));
        var carts = Part(book, Carts);
        var slots = carts.GetKeys().FindAll(slot => index == MineralCart.All || index == slot);
        if (slots.Count == 0)
            throw new Refusal(Refusal.BadRequest);
        var seals = slots.Sum(slot => CartIn(carts, slot) is var (id, cart)
            ? MineralCart.Seals(MineralCart.SecondsLeft(cart, Finds.GetInt64(id + ".unlock_time"), Now)) : 0);
        // Checked before anything is paid or unloaded, so a refusal leaves the carts in their
        // slots.
        if (player.Count(ItemIds.CartSeal) < seals)
            throw new Refusal("msg_code_723");
        player.Pay(JsonTree.Create(ItemIds.CartSeal, seals));
        return JsonTree.Create(Carts, carts, "syncItem", player.Receive(Unload(carts, slots)));
    }

    /// <summary>Carts that were left behind are unloaded by the tycoon's men.</summary>
    protected override void EndRound(Player player, JsonTree book)
    {
        // No seals are asked here, and carts that were never sent are emptied too.
        var carts = Part(book, Carts);
        if (Unload(carts, carts.GetKeys()) is { Count: > 0 } left)
            Mail.Send(player, "minerals_left", left);
    }

    /// <summary>
    /// A slot holds a tree with one key, the cart's id in the table, and its state beneath. A
    /// missing or empty slot gives null.
    /// </summary>
    static (string Id, JsonTree Cart)? CartIn(JsonTree carts, string slot) =>
        carts.GetSubJsonTree(slot) is { } tree && tree.GetKeys() is [var id, ..] ? (id, tree.GetSubJsonTree(id)!) : null;

    JsonTree? Mine(Player player, int most)
    {
        var book = TakeBook(player, isPlay: true);
        var today = Part(book, Today);
        var carts = Part(book, Carts);
        var rewards = new JsonTree();
        // With 5 a day and 3 done, "all" gives 2 and "once" gives 1; with 5 done both give 0 and
        // are refused.
        var times = Math.Min(most, Rules.GetInt(Mined) - today.GetInt(Mined));
        if (times <= 0)
            throw new Refusal("minerals_all_mined");
        for (var i = 0; i < times; i++)
        {
            // Looked up anew for each find, since the one before may have filled a slot. It is
            // null when all slots are taken.
            var free = Enumerable.Range(1, MineralCart.Most).Select(static slot => $"{slot}")
            .FirstOrDefault(slot => !carts.ContainsKey(slot));
            // Carts stay in the draw only with a free slot and below their own daily limit, which
            // is why free can't be null once a cart is drawn.
            var ids = Finds.GetKeys().FindAll(id => !IsCart(id)
                || free is not null && Part(today, CartsToday).GetInt(id) < Finds.GetInt(id + ".get_limit"));
            var find = Lots.Draw(ids.ConvertAll(id => Finds.GetSubJsonTree(id)!), Server.Chance);
            var found = find.GetString("id");
            if (IsCart(found))
            {
                carts[free!] = JsonTree.Create(found, JsonTree.Create("status", MineralCart.Waiting, "end_time", 0));
                Part(today, CartsToday).AddInt(found, 1);
            }
            else
            {
                rewards.AddInt64(find.GetString("item"), find.GetInt64("num"));
            }
        }
        today.AddInt(Mined, times);
        var changes = player.Receive(rewards);
        var view = ViewOf(player, book);
        view["syncItem"] = changes;
        return view;
    }

    bool IsCart(string id) => Finds.GetInt(id + ".unlock_time") > 0;

    /// <summary>Takes carts away, and gives what was in them.</summary>
    JsonTree Unload(JsonTree carts, List<string> slots)
    {
        var load = new JsonTree();
        foreach (var slot in slots)
        {
            // Goes from the cart to its item, and by that item's funct_id to a list, of which
            // every entry is given; nothing is drawn.
            if (CartIn(carts, slot) is var (id, _))
                foreach (var thing in Server.Tables["f_lottery_list"].GetSubJsonTree(
                    Server.Tables["item"].GetString(Finds.GetString(id + ".item") + ".funct_id"))!.Values.OfType<JsonTree>())
                    load.AddNumberic(thing.GetSubJsonTree("item")!);
            carts.Remove(slot);
        }
        return load;
    }

    JsonTree ViewOf(Player player, JsonTree book)
    {
        var (round, today) = (RoundOf(player)!, Part(book, Today));
        return JsonTree.Create("end_time", round.End, "prize_time", round.Gone, Mined, today.GetInt(Mined), Carts, Part(book, Carts),
            CartsToday, Part(today, CartsToday));
    }
}

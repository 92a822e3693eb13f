/*
 * Goods gather in a player's notes under "gifts", as counts by item, until the client fetches them
 * all at once. Bring puts them there, for SendGoods and for both commands; a caravan comes to it
 * later, through the agenda and Arrive. GiftWaits in the player's state changes along with the
 * notes: 1 when something is brought, RewardState.Taken once it is fetched.
 */
namespace Crownmere.Server;

/// <summary>Gifts that make up for something; a cart brings them to the city.</summary>
[Answers("FeedAction")]
public sealed class GiftActions(GameServer server) : ActionGroup(server)
{
    static readonly string[] s_goods = ["RR2", "RW2", "RS2", "RI2"];

    public JsonTree? viewCompensateReward(Player player, JsonTree request) =>
        JsonTree.Create("item_list", player.Notes.GetSubJsonTree("gifts") ?? new());

    public JsonTree? getCompensateReward(Player player, JsonTree request)
    {
        // Since fetching removes the whole entry, a second request is refused until another cart
        // has come.
        var gifts = player.Notes.GetSubJsonTree("gifts") ?? throw new Refusal(Refusal.BadRequest);
        player.Notes.Remove("gifts");
        player.State.SetInt(CityNews.GiftWaits, RewardState.Taken);
        return JsonTree.Create("syncItem", player.Receive(gifts));
    }

    /// <summary>Goods that help a city to its feet again: the higher its castle, the more.</summary>
    internal void SendGoods(Player player)
    {
        // A castle of level 10 brings 10 of each.
        foreach (var item in s_goods)
            Bring(player, item, CityOf(player).Level(City.Castle));
    }

    [Command("<item> [count]: a cart brings everyone something that he may fetch")]
    public string cart(string arguments)
    {
        var parts = arguments.Split(' ');
        if (!Server.Tables["item"].ContainsKey(parts[0]))
            return $"There is no item {parts[0]}";
        var count = parts.Length > 1 ? long.Parse(parts[1]) : 1;
        foreach (var player in Server.Players.TakePresent())
            Bring(player, parts[0], count);
        return "";
    }

    [Command("<lord> <seconds> <item>: a cart sets out and reaches a lord after a time, whether he is here or not")]
    public string caravan(string arguments)
    {
        var parts = arguments.Split(' ');
        if (Server.Players.Find(parts[0]) is not { } lord || !Server.Tables["item"].ContainsKey(parts[2]))
            return $"There is no lord {parts[0]}, or no item {parts[2]}";
        var arrival = Now + long.Parse(parts[1]);
        // The agenda keeps the lord's id, not the player himself, so Arrive looks him up when the
        // cart is due.
        Server.Agenda.Add(arrival, Arrive, JsonTree.Create("uid", lord.Id, "item", parts[2]));
        return "";
    }

    internal void Arrive(JsonTree cart) => Bring(Server.Players.Take(cart.GetString("uid")), cart.GetString("item"), 1);

    static void Bring(Player player, string item, long count)
    {
        // Adds to what hasn't been fetched yet: carts with 3 and 2 of an item leave 5.
        player.Notes.AddInt64("gifts." + item, count);
        player.State.SetInt(CityNews.GiftWaits, 1);
        player.Push(ZemMsgNo.ACK_SYS_CITY_BROKEN_ID, JsonTree.Create("msg", CityNews.GiftCame));
    }
}

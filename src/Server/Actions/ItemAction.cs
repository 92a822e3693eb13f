/*
 * Shows the player's bag and spends what is in it. useAllItem is the way in for spending: with a
 * building named, the item shortens work there; without one, it is opened for its resources. Both
 * ways throw a Refusal when the item doesn't serve, and otherwise answer with the changed amounts
 * under "syncItem".
 */
namespace Crownmere.Server;

/// <summary>The bag.</summary>
public sealed class ItemAction(GameServer server) : ActionGroup(server)
{
    public JsonTree? bagView(Player player, JsonTree request) => player.State.GetSubJsonTree("bagView");

    /// <summary>Uses a number of one item, for itself or on the work in a building.</summary>
    public JsonTree? useAllItem(Player player, JsonTree request)
    {
        var (item, count) = (request.GetString("itemId"), request.GetInt64("itemNum"));
        return request.GetString("object") is { Length: > 0 } building
            ? SpeedUp(player, building, item, count)
            : Use(player, item, count);
    }

    /// <summary>What the bag holds of the kinds that a list of items shows.</summary>
    public JsonTree? classification(Player player, JsonTree request)
    {
        var have = new JsonTree();
        var kind = request.GetInt("type");
        // Goes through what he has, not through the table, so kinds that his bag lacks are absent
        // from the answer.
        foreach (var item in player.State.GetSubJsonTree("bagView.item_list")!.Keys)
            if (Server.Tables["item"].GetInt(item + ".type") == kind)
                have[item] = player.Count(item);
        return JsonTree.Create("have", have);
    }

    JsonTree SpeedUp(Player player, string idu, string item, long count)
    {
        // A building may have several works under way; the first one that this item can shorten is
        // taken. If there is none, he is refused before anything is spent.
        var work = new City(player, Server.Tables, Now).WorkIn(idu).FirstOrDefault(work => Server.Prices.SecondsOf(item, work.Effect) > 0)
            ?? throw new Refusal("msg_use_failed");
        var (end, spent) = Server.Prices.SpeedUp(player, work, item, count, Now);
        return JsonTree.Create("extra", JsonTree.Create("endTime", end), "syncItem", new List<JsonTree> { spent }, "money", player.Money);
    }

    /// <summary>Opens packs of resources. Their effect names each resource and its amount.</summary>
    JsonTree Use(Player player, string item, long count)
    {
        var effects = Server.Tables["item"].GetSubJsonTree(item + ".effect");
        // Only the resources among the effects count. An item without effects gives an empty list,
        // which is refused below.
        var gains = effects?.Keys.Where(Player.IsResource).ToList() ?? [];
        // Both refusals come before the first change, so a refused use costs nothing. A change by
        // 0 leaves the amount as it is and supplies the item's entry for the client.
        if (count < 1 || player.Count(item) < count)
            throw new Refusal("no_enough_item", JsonTree.Create("syncItem", new List<JsonTree> { player.Change(item, 0) }));
        if (gains.Count == 0)
            throw new Refusal(Refusal.BadRequest);

        // Three packs of 500 give 1500. ToList makes the gains happen here, before the packs are
        // taken away.
        var changes = gains.Select(id => player.Change(id, effects!.GetInt64(id) * count)).ToList();
        changes.Add(player.Change(item, -count));
        return JsonTree.Create("syncItem", changes);
    }
}

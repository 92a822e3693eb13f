namespace Crownmere.Server;

/// <summary>Tells what the player has for the stone cutters, and what they are at.</summary>
[Answers("GiftAction")]
public sealed class RoughStones(GameServer server) : ActionGroup(server)
{
    public JsonTree? diamondGiftList(Player player, JsonTree request)
    {
        var (stones, order) = (new JsonTree(), player.State.GetTree("maincity.combine_diamond"));
        var needs = Server.Tables["diamond_factory"].Values.OfType<JsonTree>()
            .SelectMany(static row => row.GetSubJsonTree("item")!.GetKeys());
        foreach (var stone in needs.Distinct())
            if (player.Count(stone) is > 0 and var count)
                stones[stone] = count;
        var list = JsonTree.Create("end_time", order.GetInt64("end_time"), "type", order.GetInt("type"), "today_get", 0);
        if (!stones.IsEmpty())
            list["my_gift"] = stones;
        return list;
    }
}

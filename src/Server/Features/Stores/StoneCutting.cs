/*
 * Turns rough stones into diamonds through a single order kept in the player's state.
 * combineDiamond takes the stones and writes down the end time and type; getCombineDiamond pays
 * out by that type once the time has come, then removes the order, which makes room for the next.
 */
namespace Crownmere.Server;

/// <summary>The cutters make diamonds of rough stones, one order at a time.</summary>
[Answers("FriendAction")]
public sealed class StoneCutting(GameServer server) : ActionGroup(server)
{
    const string Order = "maincity.combine_diamond", Stone = "ROUGH";

    static readonly int[] s_veteran = [30, 16, 6];

    public override void MakeVeteran(Player player)
    {
        // The index starts at 0 and the names at 1: 30 of ROUGH1, 16 of ROUGH2, 6 of ROUGH3.
        foreach (var (i, count) in s_veteran.Index())
            player.Change($"{Stone}{i + 1}", count);
    }

    public JsonTree? combineDiamond(Player player, JsonTree request)
    {
        var type = request.Id("type");
        var row = Server.Tables.Row("diamond_factory", type);
        if (player.State.GetSubJsonTree(Order) is { Count: > 0 })
            throw new Refusal(Refusal.BadRequest);
        var stones = row.GetSubJsonTree("item")!;
        player.Pay(stones);
        // Keeps today's gain in RoughStones right: with 10 at the day's start and 4 cut, 6 are
        // compared with 6, not with 10.
        Group<RoughStones>().NoteCut(player, stones);
        var order = JsonTree.Create("end_time", Now + row.GetInt64("time"), "type", int.Parse(type));
        player.State.SetSubJsonTree(Order, order.Clone());
        return order;
    }

    public void getCombineDiamond(Player player, JsonTree request)
    {
        if (player.State.GetSubJsonTree(Order) is not { Count: > 0 } order || order.GetInt64("end_time") > Now)
            throw new Refusal(Refusal.BadRequest);
        player.Change("D", Server.Tables.Row("diamond_factory", order.GetString("type")).GetInt64("d"));
        player.State.GetSubJsonTree("maincity")!.Remove("combine_diamond");
    }
}

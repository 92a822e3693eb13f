namespace Crownmere.Server;

/// <summary>Tells what the player has for the stone cutters, and what they are at.</summary>
[Answers("GiftAction")]
public sealed class RoughStones(GameServer server) : ActionGroup(server)
{
    /// <summary>When today ends, and how many stones the player had when it began.</summary>
    const string Today = "stones_today", End = Today + ".end", Before = Today + ".had";

    IEnumerable<string> Stones => Server.Tables["diamond_factory"].Values.OfType<JsonTree>()
        .SelectMany(static row => row.GetSubJsonTree("item")!.GetKeys()).Distinct();

    /// <summary>What he begins with hasn't come today.</summary>
    public override void MakeVeteran(Player player) => player.Notes.Remove(Today);

    public override void Settle(Player player)
    {
        if (player.HasAccount && player.Notes.GetInt64(End) <= Now)
            player.Notes[Today] = JsonTree.Create("end", Server.Clock.NextMidnight, "had", Stones.Sum(player.Count));
    }

    /// <summary>Stones that the cutters took came all the same.</summary>
    internal void NoteCut(Player player, JsonTree stones) =>
        player.Notes.AddInt64(Before, -stones.GetKeys().Sum(stone => stones.GetInt64(stone)));

    public JsonTree? diamondGiftList(Player player, JsonTree request)
    {
        var (stones, order) = (new JsonTree(), player.State.GetTree("maincity.combine_diamond"));
        foreach (var stone in Stones)
            if (player.Count(stone) is > 0 and var count)
                stones[stone] = count;
        var list = JsonTree.Create("end_time", order.GetInt64("end_time"), "type", order.GetInt("type"), "today_get",
            Math.Max(0, Stones.Sum(player.Count) - player.Notes.GetInt64(Before)));
        if (!stones.IsEmpty())
            list["my_gift"] = stones;
        return list;
    }
}

/*
 * Breaks items down into the parts that their table rows list. One loop checks and takes each item
 * while the parts add up, and they are handed over together at the end, so the answer shows losses
 * before gains.
 */
namespace Crownmere.Server;

/// <summary>Takes apart what nobody needs.</summary>
[Answers("ItemAction")]
public sealed class ScrapActions(GameServer server) : ActionGroup(server)
{
    public JsonTree? resolveEquip(Player player, JsonTree request)
    {
        var (changes, yield) = (new List<JsonTree>(), new JsonTree());
        var items = request.Counts("item");
        foreach (var id in items.Keys)
        {
            var (count, row) = (items.GetInt64(id), Server.Tables.Row("item", id));
            if (row.GetSubJsonTree("resolve") is not { } gives || player.Count(id) < count)
                throw new Refusal(Refusal.NotEnough);
            changes.Add(player.Change(id, -count));
            // Adds to what earlier items gave of the same part: 2 items of 3 and 1 of 4 make 10.
            foreach (var part in gives.Keys)
                yield[part] = yield.GetInt64(part) + gives.GetInt64(part) * count;
        }
        return JsonTree.Create("syncItem", changes.Concat(player.Receive(yield)).ToList());
    }
}

namespace Crownmere.Server;

/// <summary>What the shop for real money has for a player.</summary>
[Answers("ShopAction")]
public sealed class ShopWindowActions(GameServer server) : ActionGroup(server)
{
    public JsonTree? buyDiamondView(Player player, JsonTree request)
    {
        var (packs, diamonds) = (new List<JsonTree>(), new JsonTree());
        foreach (var (id, value) in Server.Tables["payment_pc_h5"])
        {
            if (value is not JsonTree row || Group<PackActions>().WhyNot(player, id, row) is not null)
                continue;
            if (row.GetString("type") == "cash")
                diamonds[id] = new JsonTree();
            else if (row.GetInt("belong") > 0)
                packs.Add(JsonTree.Create("id", id, "last_time", 0));
        }
        return JsonTree.Create("activity", packs, "normal", diamonds);
    }
}

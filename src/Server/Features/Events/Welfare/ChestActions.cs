namespace Crownmere.Server;

/// <summary>Chests that are sold for some days, each once. Then there are new ones.</summary>
[Answers("FeedAction")]
public sealed class ChestActions(GameServer server) : ActionGroup(server)
{
    public override void Greet(Player player, JsonTree info)
    {
        if (Group<OfferActions>().Chests(player) is { } chests)
            info["rand_gift_data"] = chests;
    }

    public JsonTree? randGift(Player player, JsonTree request) => JsonTree.Create("rand_gift_data", Group<OfferActions>().Chests(player));
}

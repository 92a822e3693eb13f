/*
 * Shows the gifts of VIP levels and hands each over once. vipLevelGiftView works out every state
 * from the marks in the player's notes and his present level, and getVipGift asks that same view
 * before it gives, so the rule for a ready gift stands in one place.
 */
namespace Crownmere.Server;

/// <summary>A gift for each VIP level that a lord reaches.</summary>
[Answers("FeedAction")]
public sealed class VipGiftActions(GameServer server) : ActionGroup(server)
{
    const string Given = "vip_gifts";
    const int VeteransLast = 8;

    JsonTree Levels => Server.Tables["payment_vip_effect"];

    /// <summary>He has had those of the lower levels.</summary>
    public override void MakeVeteran(Player player)
    {
        foreach (var level in Enumerable.Range(1, VeteransLast))
            player.Notes.SetInt($"{Given}.{level}", 1);
    }

    public override void Greet(Player player, JsonTree info) => info["vipLevelGift"] = vipLevelGiftView(player, info);

    public JsonTree? vipLevelGiftView(Player player, JsonTree request)
    {
        var list = new JsonTree();
        // Levels without items are left out. A mark comes before the level: at VIP level 5 with
        // gifts 1 to 3 taken, 4 and 5 are ready and 6 is not yet.
        foreach (var level in Levels.GetKeys().Where(level => Levels.GetSubJsonTree(level + ".item") is { Count: > 0 }))
            list[level] = JsonTree.Create("fn", player.Notes.GetInt($"{Given}.{level}") == 1 ? RewardState.Taken
                : int.Parse(level) <= player.State.GetInt("user_info.vip_lv") ? RewardState.Ready : RewardState.NotYet);
        return JsonTree.Create("list", list);
    }

    /// <summary>Hands a level's gift over.</summary>
    public JsonTree? getVipGift(Player player, JsonTree request)
    {
        var level = request.Id("index");
        if (vipLevelGiftView(player, request)!.GetInt($"list.{level}.fn") != RewardState.Ready)
            throw new Refusal(Refusal.BadRequest);
        // This mark makes the next view say Taken, which is what refuses a second request.
        player.Notes.SetInt($"{Given}.{level}", 1);
        var gift = Levels.GetSubJsonTree(level + ".item")!;
        player.Receive(gift);
        return JsonTree.Create("item_list", gift);
    }
}

namespace Crownmere.Server;

/// <summary>The player's VIP level, which rises with its points.</summary>
[Answers("FeedAction")]
public sealed class VipActions(GameServer server) : ActionGroup(server)
{
    const string VipItem = "effect.vip_score";
    const int VeteranLevel = 12;

    public override void MakeVeteran(Player player) =>
        AddPoints(player, Server.Tables["payment_vip_effect"].GetInt64($"{VeteranLevel}.need_score"));

    /// <summary>Turns items into points. The client takes them out of the bag itself.</summary>
    public JsonTree? addVipPoint(Player player, JsonTree request)
    {
        var (item, count) = (request.Id("item_id"), request.Count("num"));
        var points = Server.Tables["item"].GetInt64($"{item}.{VipItem}");
        if (count < 1 || player.Count(item) < count || points < 1)
            throw new Refusal(Refusal.NotEnough);
        player.Change(item, -count);
        AddPoints(player, points * count);
        return JsonTree.Create("vip_score", player.State.GetInt64("user_info.vip_score"), "vip_lv", player.State.GetInt64("user_info.vip_lv"),
            "vip_time", player.State.GetInt64("user_info.vip_time"));
    }

    void AddPoints(Player player, long points)
    {
        var (levels, score) = (Server.Tables["payment_vip_effect"], player.State.GetInt64("user_info.vip_score") + points);
        player.State.SetInt64("user_info.vip_score", score);
        player.State.SetInt("user_info.vip_lv", levels.Keys.Select(int.Parse).Where(level => levels.GetInt64($"{level}.need_score") <= score).Max());
    }
}

using System.Globalization;

namespace Crownmere.Server;

/// <summary>Gifts that make up for something; a cart brings them to the city.</summary>
[Answers("FeedAction")]
public sealed class GiftActions(GameServer server) : ActionGroup(server)
{
    const string Waiting = "compensate_reward_fn";
    const int GiftCame = 2;

    public JsonTree? viewCompensateReward(Player player, JsonTree request) =>
        JsonTree.Create("item_list", player.Notes.GetSubJsonTree("gifts") ?? new());

    public JsonTree? getCompensateReward(Player player, JsonTree request)
    {
        var gifts = player.Notes.GetSubJsonTree("gifts") ?? throw new Refusal(Refusal.BadRequest);
        player.Notes.Remove("gifts");
        player.State.SetInt(Waiting, 0);
        return JsonTree.Create("syncItem", player.Receive(gifts));
    }

    [Command("<item> [count]: a cart brings everyone something that he may fetch")]
    public string cart(string arguments)
    {
        var parts = arguments.Split(' ');
        if (!Server.Tables["item"].ContainsKey(parts[0]))
            return $"There is no item {parts[0]}";
        foreach (var player in Server.Players.TakePresent())
        {
            player.Notes.SetSubJsonTree("gifts", player.Notes.GetSubJsonTree("gifts") ?? new());
            player.Notes.SetInt64("gifts." + parts[0], parts.Length > 1 ? long.Parse(parts[1], CultureInfo.InvariantCulture) : 1);
            player.State.SetInt(Waiting, 1);
            player.Push(ZemMsgNo.ACK_SYS_CITY_BROKEN_ID, JsonTree.Create("msg", GiftCame));
        }
        return "";
    }
}

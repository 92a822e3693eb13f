namespace Crownmere;

/// <summary>The tavern, where heroes are found. It calls the player when he can draw one.</summary>
public sealed class PubItem : SceneItem
{
    const string FreeDraw = "lottery.free_one";

    /// <summary>
    /// The draws by what the player likes best, each with a ticket and a room of its own. Only the first is free now and then.
    /// </summary>
    static readonly (string Id, UIPubLottery.LOTTERYTYPE Room)[] s_draws =
        [("3", UIPubLottery.LOTTERYTYPE.ADVANCED), ("1", UIPubLottery.LOTTERYTYPE.FRIEND), ("9", UIPubLottery.LOTTERYTYPE.MYTHIC)];

    protected override string[] Watched => [FreeDraw, "bagView.item_list"];

    protected override Tip? Wish => CheckShowTip() is var (ticket, room) ? new(ticket, () => UIPubLottery.Show(room)) : null;

    protected override void Enter() => UIPubLottery.Show();

    /// <summary>The ticket of the best draw that the player can make now, and where.</summary>
    static (string Ticket, UIPubLottery.LOTTERYTYPE Room)? CheckShowTip()
    {
        var table = ConfigManager.GetTable("f_hero_call");
        foreach (var (id, room) in s_draws)
        {
            var isFree = id == s_draws[0].Id && Player.GetInt(FreeDraw) > 0;
            var ticket = table.GetString(id + ".cost_type");
            if ((isFree || Bag.GetItemCount(ticket) >= table.GetInt(id + ".cost_num", 1)) && UIPubLottery.IsRoomOpen(room))
                return (ticket, room);
        }
        return null;
    }
}

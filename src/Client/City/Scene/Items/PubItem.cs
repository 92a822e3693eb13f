namespace Crownmere;

/// <summary>The tavern, where heroes are found. It calls the player when he can draw one.</summary>
public sealed class PubItem : SceneItem
{
    /// <summary>The draws by what the player likes best, each with a ticket of its own.</summary>
    static readonly string[] s_draws = ["3", "1", "9"];

    const string FreeDraw = "lottery.free_one";

    protected override string[] Watched => [FreeDraw, "bagView.item_list"];

    protected override Tip? Wish => CheckShowTip() is { } ticket ? new(ticket, Enter) : null;

    protected override void OnTap()
    {
        PlayClickSound();
        UIMainCity.MoveToBuildIdu(idu, Enter);
    }

    /// <summary>The ticket of the best draw that the player can make now.</summary>
    static string? CheckShowTip()
    {
        foreach (var id in s_draws)
            if (ConfigManager.GetConfig("f_hero_call", id) is { } draw && draw.GetString("cost_type") is var ticket
                && (id == s_draws[0] && m_propCtrl.GetInt(FreeDraw) > 0 || Actor.GetZemItemController().GetItemCount(ticket) >= draw.GetInt("cost_num", 1)))
                return ticket;
        return null;
    }

    static void Enter() => Doors.Open("UIPubLottery");
}

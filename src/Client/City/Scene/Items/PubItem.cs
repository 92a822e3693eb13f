namespace Crownmere;

/// <summary>The tavern, where heroes are found. It calls the player when he can draw one.</summary>
public sealed class PubItem : SceneItem
{
    const string FreeDraw = "lottery.free_one";

    /// <summary>The draws by what the player likes best, each with a ticket of its own. Only the first is free now and then.</summary>
    static readonly string[] s_draws = ["3", "1", "9"];

    protected override string[] Watched => [FreeDraw, "bagView.item_list"];

    protected override Tip? Wish => CheckShowTip() is { } ticket ? new(ticket, Enter) : null;

    protected override void Enter() => UIPubLottery.Show();

    /// <summary>The ticket of the best draw that the player can make now.</summary>
    static string? CheckShowTip()
    {
        var draws = ConfigManager.GetConfig("f_hero_call") ?? JsonTree.Empty;
        var best = Player.GetInt(FreeDraw) > 0 ? s_draws[0] : Array.Find(s_draws, id =>
            Bag.GetItemCount(draws.GetString(id + ".cost_type")) >= draws.GetInt(id + ".cost_num", 1));
        return best is null ? null : draws.GetString(best + ".cost_type");
    }
}

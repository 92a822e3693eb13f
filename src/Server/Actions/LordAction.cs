namespace Crownmere.Server;

/// <summary>The player's lord.</summary>
public sealed class LordAction(GameServer server) : ActionGroup(server)
{
    public override void Prepare(Player player)
    {
        player.Default("lord.lv", 1);
        player.Default("lord.exp", 0);
        player.Default("lord.sword", 0L);
        player.Default("lord.lordState", 1);
        player.Default("lord.head", "H21");
        player.Default("user_info.vip_lv", 0);
    }

    /// <summary>The complete record: the client puts it in place of its own.</summary>
    public JsonTree? lordView(Player player, JsonTree request) => player.State.GetSubJsonTree("lord");
}

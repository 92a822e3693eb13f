namespace Crownmere.Server;

/// <summary>
/// Whenever the world is another thirty days old, a gift awaits each lord at his next log-in. They add up while he is away.
/// </summary>
public sealed class AgeGifts(GameServer server) : ActionGroup(server)
{
    const int Month = 30 * Span.Day;

    /// <summary>The world's age when the player last had such a gift. A newcomer waits for the next one.</summary>
    const string Given = "age_gift";

    long Age => (Now - Server.Realm.Born) / Month;

    public override void Prepare(Player player)
    {
        if (player.HasAccount && !player.Notes.ContainsKey(Given))
            player.Notes[Given] = Age;
    }

    public override void Greet(Player player, JsonTree info)
    {
        var months = Age - player.Notes.GetInt64(Given);
        if (months <= 0)
            return;
        player.Notes[Given] = Age;
        info["res_send"] = Rules.GetSubJsonTree("res_send")!.Times(months);
        player.Receive(info.GetSubJsonTree("res_send"));
    }
}

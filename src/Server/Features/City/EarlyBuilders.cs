namespace Crownmere.Server;

/// <summary>For an hour after a player's first log-in of a day, buildings cost a little less and grow a little faster.</summary>
public sealed class EarlyBuilders(GameServer server) : ActionGroup(server)
{
    /// <summary>The part of the price and of the time that is left.</summary>
    const float Left = 0.95f;

    const string Seen = "builders_day", Bonus = "login_buff.spd_build_res";

    public override void Greet(Player player, JsonTree info)
    {
        var (before, today) = (player.Notes.GetInt64(Seen), Server.Clock.NextMidnight);
        player.Notes[Seen] = today;
        // Whoever begins today has no day to compare it with.
        if (before != 0 && before != today)
            player.State.SetSubJsonTree(Bonus, JsonTree.Create("add", Left, "end_time", Now + Span.Hour));
    }

    internal static float PartLeft(Player player, long now) =>
        player.State.GetInt64(Bonus + ".end_time") > now ? player.State.GetFloat(Bonus + ".add") : 1;
}

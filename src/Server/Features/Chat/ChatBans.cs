/*
 * Keeps each player's ban in his own state as a flag and an end time. Silence writes both, and
 * IsBanned compares the end with the clock, so a ban runs out without anybody clearing it.
 */
namespace Crownmere.Server;

/// <summary>Players who may not speak in the chat for a while.</summary>
[Answers("UserAction")]
public sealed class ChatBans(GameServer server) : ActionGroup(server)
{
    const string Ban = "chat_forbid";

    public override void Prepare(Player player) => player.Default(Ban, JsonTree.Create("forbid", 0, "cd_time", 0));

    public JsonTree getUserForbid(Player player, JsonTree request) => player.State.GetSubJsonTree(Ban)!;

    [Command("<seconds>: nobody who is here may speak in the chat for so long; -1 for ever, 0 ends it")]
    public void mute(string arguments)
    {
        var seconds = long.Parse(arguments);
        foreach (var player in Server.Players.TakePresent())
            Silence(player, seconds);
    }

    /// <param name="player">Who.</param>
    /// <param name="seconds">For how long; -1 for ever, 0 ends it.</param>
    internal void Silence(Player player, long seconds) =>
        player.State[Ban] = JsonTree.Create("forbid", seconds == 0 ? 0 : 1, "cd_time", seconds < 0 ? -1 : Now + seconds);

    internal bool IsBanned(Player player)
    {
        var end = player.State.GetInt64(Ban + ".cd_time");
        // Whoever is silenced at 1000 for 600 seconds has the end 1600 and may speak again from
        // 1600 on. A negative end never passes.
        return player.State.GetInt(Ban + ".forbid") == 1 && (end < 0 || end > Now);
    }
}

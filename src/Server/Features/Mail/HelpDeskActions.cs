/*
 * Keeps one flag in a player's notes: the command sets it to 1 for those present, gmRedPointInfo
 * removes it, and Tell sends its current value. Welcome sends it too, so an answer not yet looked
 * at is announced again.
 */
namespace Crownmere.Server;

/// <summary>Tells a player that the help desk has answered him, until he has looked.</summary>
[Answers("ClientAction2")]
public sealed class HelpDeskActions(GameServer server) : ActionGroup(server)
{
    public override void Welcome(Player player) => Tell(player);

    public void gmRedPointInfo(Player player, JsonTree request) => player.Notes.Remove("help_desk");

    [Command(": the help desk has an answer for everyone who is here")]
    public void helpdesk(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
        {
            player.Notes.SetInt("help_desk", 1);
            Tell(player);
        }
    }

    static void Tell(Player player) => player.Tell((MAIL_RED_TYPE.GM_AIHELP, player.Notes.GetInt("help_desk")));
}

/*
 * Lets an operator disturb or steer the running server by typed commands, each of which parses its
 * own argument string. Those that spoil replies only leave a plan with Mischief: the next replies
 * use it up one by one, and a new plan replaces whatever was left of the old one. The others take
 * effect at once, on the clock, the notice or the players present.
 */
using System.Globalization;

namespace Crownmere.Server;

/// <summary>What the operator can do to the server and its line.</summary>
public sealed class Operator(GameServer server) : ActionGroup(server)
{
    [Command("<seconds>: sets the server's clock ahead")]
    public void skip(string arguments) => Server.Clock.Skip(long.Parse(arguments));

    [Command("<seconds> [count]: holds the next replies back")]
    public void slow(string arguments)
    {
        // "2.5 3" holds three replies back for 2.5 seconds each; the point is the decimal sign
        // whatever the server's culture.
        var parts = arguments.Split(' ');
        Server.Mischief.Plan(Trouble.Slow, Count(parts, 1), TimeSpan.FromSeconds(double.Parse(parts[0], CultureInfo.InvariantCulture)));
    }

    [Command("[count] [page|empty|cut|hollow|bare|wrong]: damages the next replies; without a word a web page comes in their place")]
    public string broken(string arguments)
    {
        // The last word decides: "3 cut" halves three replies, "cut" one, and "3" puts a page in
        // place of three. An unknown word throws before anything is planned.
        var how = arguments.Split(' ')[^1];
        return Plan(how != "" && char.IsLetter(how[0]) ? Enum.Parse<Trouble>(how, ignoreCase: true) : Trouble.Page, arguments);
    }

    [Command("[count]: answers the next requests with a server error")]
    public string failed(string arguments) => Plan(Trouble.Failed, arguments);

    [Command("[count]: cuts the line in place of the next replies")]
    public string lost(string arguments) => Plan(Trouble.Lost, arguments);

    [Command(": throws everyone out; the next action leads back to the log-in")]
    public void kick(string arguments)
    {
        foreach (var player in Server.Players.Present.ToList())
        {
            // Goes first, since Push needs the player's line and drops the message without one.
            player.Push(ZemMsgNo.ACK_GATE_USER_LOGIN_TICK, new JsonTree());
            Server.Sessions.Close(player);
        }
    }

    [Command(": cuts every socket, as a lost network would")]
    public void cut(string arguments)
    {
        foreach (var player in Server.Players.Present.ToList())
            player.Gate?.Close();
    }

    [Command("<text key>: shows everyone a message")]
    public void tell(string arguments)
    {
        foreach (var player in Server.Players.Present)
            player.Push(ZemMsgNo.ACK_ERR, JsonTree.Create("code", arguments, "msg", "", "replace", ""));
    }

    [Command("<title>|<text>: the notice shown before the next log-in; nothing clears it")]
    public void notice(string arguments)
    {
        var text = arguments.Replace('|', '\n');
        Server.Notice = text == "" ? "" : string.Join('\n', UpdateFiles.Languages().Select(language => $"---{language}\n{text}"));
    }

    string Plan(Trouble trouble, string arguments)
    {
        Server.Mischief.Plan(trouble, Count(arguments.Split(' '), 0));
        return "";
    }

    /// <summary>
    /// A missing or unreadable count means 1; 0 ends a running plan.
    /// </summary>
    static int Count(string[] parts, int index) =>
        int.TryParse(parts.ElementAtOrDefault(index), out var count) ? count : 1;
}

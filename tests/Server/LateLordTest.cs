/*
 * Opens a server with veterans and sleeping neighbours, and connects one listening lord whom
 * derived tests steer through Lord. Change alters the player within the server's turn, and Pass
 * moves time on by a console command. When a test ends, the log is searched, so a deed that failed
 * in the background fails the test even if its own assertions held.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>A player late in the game, who is here. Nothing may fail for him.</summary>
public abstract class LateLordTest : SavedWorldTest
{
    protected LateLordTest()
    {
        Open(Usual with { Veterans = true, DoNeighboursSleep = true });
        Lord = new OtherLord(Server, "device-1").Listen();
    }

    protected OtherLord Lord { get; }

    public override void Dispose()
    {
        base.Dispose();
        // Looked at only after the base class has cleaned up, so failures logged during that count
        // too.
        Assert.DoesNotContain(Log, static line => line.Contains(" failed: "));
    }

    protected void Change(Action<Player> change) => Server.InTurn(() => change(Server.Players.Take(Player)));

    /// <summary>What the mails with a text hold.</summary>
    protected JsonTree Gifts(string text)
    {
        // Collects the reward of each mail whose title key is the text with "_title" and whose
        // `reward_fn` is 1, and adds the amounts up in one tree. Calling it therefore changes the
        // player.
        var gifts = new JsonTree();
        foreach (var id in Lord.Do("MailAction.getMailInfo", "type", 0).GetTree("mail").Rows
            .Where(mail => mail.Row.GetInt("reward_fn") == 1 && mail.Row.GetString("preview1.key") == text + "_title")
            .Select(static mail => mail.Id).ToList())
            gifts.AddNumberic(Lord.Do("MailAction.getMailReward", "mail", id).GetSubJsonTree("reward")!);
        return gifts;
    }

    protected void Pass(long seconds) => Server.Console.Run($"skip {seconds}");
}

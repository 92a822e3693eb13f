using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>Some players late in the game who have an alliance of their own. Nothing may fail for any of them.</summary>
public abstract class AlliedLordsTest : SavedWorldTest
{
    readonly int m_count;

    protected AlliedLordsTest(int count = 3)
    {
        m_count = count;
        Open(Usual with { Veterans = true, DoNeighboursSleep = true });
        LogIn();
        Lords.ForEach(static lord => lord.Listen().Do("GroupAction.doQuit"));
        Lords[0].Do("GroupAction.create", "name", "Three Friends", "shortName", "TRI", "img", "BAN1", "lang", "en");
        var gid = Lords[0].Do("GroupAction.myGroup").GetString("group.gid");
        // Nobody joins an alliance in the second in which it is founded.
        Pass(1);
        foreach (var lord in Lords.Skip(1))
            lord.Do("GroupAction.join", "gid", gid);
    }

    protected List<OtherLord> Lords { get; private set; } = [];

    /// <summary>All armies that are out, whoever sent them.</summary>
    protected IEnumerable<March> Out => new Records<March>(Server, "march").All;

    public override void Dispose()
    {
        base.Dispose();
        Assert.DoesNotContain(Log, static line => line.Contains(" failed: "));
    }

    protected void LogIn() => Lords = [.. Enumerable.Range(1, m_count).Select(i => new OtherLord(Server, $"device-{i}"))];

    protected void Restart()
    {
        Server.Stop().Wait();
        Open(Usual with { DoNeighboursSleep = true });
    }

    protected void Pass(long seconds)
    {
        Clock.Advance((int)seconds);
        Server.Tick();
    }

    protected void PassUntil(long time)
    {
        while (Server.Clock.Now < time)
            Pass(Math.Min(time - Server.Clock.Now, Span.Hour * 6));
    }

    /// <summary>Moves a lord's city into the land of his enemies, as long as kingdoms fight.</summary>
    protected void GoToWar(OtherLord lord)
    {
        const int Enemies = 3;
        const string Wind = "TRANSFER_RANDOM";
        Server.InTurn(() => Server.Players.Take(lord.Player).Change(Wind, 1));
        lord.Say(ZemMsgNo.REQ_MOVE_RAND_IN_BATTLE_K, "k", Enemies, "itemId", Wind);
    }

    /// <summary>Sends a hundred soldiers to a lord.</summary>
    protected static void Send(OtherLord lord, MARCH_TP kind, Player to, params ReadOnlySpan<object?> more) =>
        Send(lord, kind, to.State["x"], to.State["y"], more);

    /// <summary>The same to another place of the land where the lord is.</summary>
    /// <param name="more">What else is said about it.</param>
    protected static void Send(OtherLord lord, MARCH_TP kind, object? x, object? y, params ReadOnlySpan<object?> more)
    {
        var soldier = lord.Player.State.GetSubJsonTreeList("soldier_list").Find(static kind => kind.GetInt("curnum") > 100)!["soldier_id"];
        lord.Say(ZemMsgNo.REQ_MARCH_OUT, ["k", lord.Player.State["k"], "x", x, "y", y, "tp", (int)kind,
            "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", soldier, "v", 100) }), .. more]);
        Assert.Empty(lord.Hear(ZemMsgNo.ACK_ERR));
    }
}

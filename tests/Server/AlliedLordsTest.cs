using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>Three players late in the game who have an alliance of their own. Nothing may fail for any of them.</summary>
public abstract class AlliedLordsTest : SavedWorldTest
{
    protected AlliedLordsTest()
    {
        Open(Usual with { Veterans = true, DoNeighboursSleep = true });
        LogIn();
        Lords.ForEach(static lord => lord.Listen().Do("GroupAction.doQuit"));
        Lords[0].Do("GroupAction.create", "name", "Three Friends", "shortName", "TRI", "img", "BAN1", "lang", "en");
        var gid = Lords[0].Do("GroupAction.myGroup").GetString("group.gid");
        foreach (var lord in Lords.Skip(1))
            lord.Do("GroupAction.join", "gid", gid);
    }

    protected List<OtherLord> Lords { get; private set; } = [];

    public override void Dispose()
    {
        base.Dispose();
        Assert.DoesNotContain(Log, static line => line.Contains(" failed: "));
    }

    protected void LogIn() => Lords = [.. Enumerable.Range(1, 3).Select(i => new OtherLord(Server, $"device-{i}"))];

    protected void Pass(long seconds)
    {
        Clock.Advance((int)seconds);
        Server.Tick();
    }
}

using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>One lord's trouble stays his own.</summary>
public sealed class SetbackTests : AlliedLordsTest
{
    [Fact]
    public void What_fails_for_a_lord_keeps_nobody_out_and_is_tried_again()
    {
        // The time to go home has come for him, and his home lies on no map.
        var home = Lords[1].Player.State;
        Server.InTurn(() => Server.Players.Take(Lords[1].Player).Notes["home"] =
            JsonTree.Create("k", home["k"], "x", 9_999_999, "y", home["y"], "until", 1));
        for (var start = 0; start < 2; start++)
        {
            LogIn();
            Assert.All(Lords, static lord => lord.Listen().Do("IndexAction.run"));
            Assert.All(Lords, static lord => lord.Do("GroupAction.myGroup"));
            Pass(Span.Minute);
            // It is tried once an hour.
            Assert.Single(Log, static line => line.Contains("MoveActions.Settle for 1002 failed: "));
            Log.Clear();
            Restart();
        }
        LogIn();
        Server.InTurn(() => Server.Players.Take(Lords[1].Player).Notes.SetInt("home.x", home.GetInt("x")));
        Pass(Span.Hour);
        LogIn();
        Assert.False(Lords[1].Player.Notes.ContainsKey("home"));
        Log.Clear();
    }
}

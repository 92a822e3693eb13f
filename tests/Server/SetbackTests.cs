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

    [Fact]
    public void A_bonus_that_cant_be_reckoned_stays_as_it_was()
    {
        var lord = Lords[1].Player;
        var before = Standing();
        Assert.NotEqual(0, lord.State.GetInt("jail_num"));
        // His strongest prisoner, who makes his army stronger, is nobody whom the world knows.
        Server.InTurn(() => Server.Players.Take(lord).Notes.GetSubJsonTreeList("jail")[0]["id"] = "nobody");
        Pass(Span.Minute);
        Assert.Contains(Log, static line => line.Contains("PrisonActions.AddBuffs for 1002 failed: "));
        // Saved fractions come back a little changed.
        Assert.Equal(before.Keys.Order(), Standing().Keys.Order());
        Assert.All(Standing(), one => Assert.Equal(before[one.Key], one.Value, tolerance: 0.001));
        Log.Clear();

        Dictionary<string, double> Standing()
        {
            var buffs = lord.State.GetTree("update_buff");
            return buffs.GetKeys().ToDictionary(static key => key, key => buffs.GetDouble(key))
                .Append(new("sword", lord.State.GetInt64("lord.sword"))).ToDictionary();
        }
    }

    [Fact]
    public void What_a_lord_lacks_since_something_failed_comes_while_he_plays()
    {
        // He has an account, and a name from before there were any.
        Server.InTurn(() => Server.Players.Take(Lords[1].Player).Notes.SetStringList("accounts", ["somebody"]));
        LogIn();
        Assert.Single(Log, static line => line.Contains("Accounts.Prepare for 1002 failed: "));
        Server.InTurn(() => Server.Players.Take(Lords[1].Player).State.Remove("binding_data"));
        Server.InTurn(() => Server.Players.Take(Lords[1].Player).Notes.Remove("accounts"));
        Pass(Span.Hour);
        Assert.True(Lords[1].Player.State.ContainsKey("binding_data"));
        Log.Clear();
    }
}

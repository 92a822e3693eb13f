namespace Crownmere.Tests;

/// <summary>The war between kingdoms: the way there and home, and what is earned on it.</summary>
public sealed class CrossWarTests() : GameTest(asVeteran: true)
{
    const int Enemy = 3;

    [Fact]
    public void A_city_goes_to_war_and_home_again()
    {
        var home = Player.GetInt("lord.k");
        Server.Console.Run("war open");
        Wait(2);
        Assert.Equal([$"{home}", $"{Enemy}"], CrossWarController.GetCrossWarKingdomList());
        Assert.True(CrossWarController.isCrossWarTime());
        Assert.False(Game.CrossWar.IsJoinCrossWar());

        Game.CrossWar.RequestMoveInCrossWarKingdom(Enemy);
        Step(1);
        Tap("btn");
        Tap("ResetBtn");
        Settle();
        Assert.Equal(Enemy, Player.GetInt("lord.k"));
        Assert.True(Game.CrossWar.IsJoinCrossWar());

        var before = Server.Actions.Group<Crownmere.Server.CrossWarActions>().crossPersonalAct(Lord, new())!.GetInt("score");
        Server.InTurn(() => Server.Actions.Group<Crownmere.Server.CrossWarActions>().Count(Server.Players.Take(Lord), Crownmere.Server.Deed.Attack, "", 1));
        CrossWarController.RequestCrossWarPersonalInfo(info => before = info.GetInt("score") - before);
        Settle();
        Assert.Equal(60, before);

        Wait(CrossWarController.GetBackTime() - Now + 1);
        Settle();
        Assert.Equal((home, false), (Player.GetInt("lord.k"), Game.CrossWar.IsJoinCrossWar()));
        AssertInStep();
    }

    [Fact]
    public void Levels_that_bring_the_same_share_a_line()
    {
        Assert.StartsWith("Level 1-5: 2 points each\nLevel 6-10: 4 points each\n", CrossWarController.GetTaskTipsKey("4"));
        Assert.Equal("100 soldiers: 10 points", CrossWarController.GetTaskTipsKey("3"));
        Assert.Equal("", CrossWarController.GetTaskTipsKey("no such task"));
    }
}

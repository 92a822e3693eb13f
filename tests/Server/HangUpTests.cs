/*
 * Empties the chest every ten minutes for half a day and compares the gain of each item with its
 * rate in the table.
 */
namespace Crownmere.Tests.Server;

/// <summary>What heroes find by themselves.</summary>
public sealed class HangUpTests : LateLordTest
{
    [Fact]
    public void Whoever_empties_his_teams_chest_often_finds_as_much()
    {
        var finds = Server.Tables["barrier"].GetTree(Player.State.GetString("dungeonView.dungeon") + ".finds");
        Lord.Ask("AttackAction.getGjBoxReward");
        var before = finds.GetKeys().ToDictionary(static item => item, Player.Count);
        for (var i = 0; i < 72; i++)
        {
            Pass(10 * Span.Minute);
            Lord.Do("AttackAction.getGjBoxReward");
        }
        // 72 times ten minutes are 720, so a rate of 0.5 must bring 360, give or take one.
        Assert.All(before, find => Assert.InRange(Player.Count(find.Key) - find.Value - finds.GetDouble(find.Key) * 720, -1, 1.01));
    }
}

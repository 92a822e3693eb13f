/*
 * Buys more tries than are used, in the cup and in the arena, and notes after each try how far
 * DiamondsSpent has risen. The count starts before the purchase, so diamonds counted at the moment
 * of buying would already show in the first number.
 */
namespace Crownmere.Tests.Server;

/// <summary>Diamonds that may come back count as spent when they have bought something, and not before.</summary>
public sealed class LentDiamondTests : LateLordTest
{
    const int TitleFight = 16;

    long Spent => Player.DiamondsSpent;

    [Fact]
    public void Shots_of_the_cup()
    {
        Server.Console.Run("events FESTIVAL_ACTIVITY start");
        var spent = Spent;
        Lord.Do("WorldCupAction.worldCupShootBuy", "num", 4);
        List<long> counted = [];
        // The free ones are used first.
        for (var shot = 0; shot < 8; shot++)
        {
            Lord.Do("WorldCupAction.worldCupShootKick", "direction", 1);
            counted.Add(Spent - spent);
        }
        // Five free shots cost nothing, then three of the four bought ones count 10, 10 and 20.
        // The fourth is never shot, so its price doesn't appear.
        Assert.Equal([0, 0, 0, 0, 0, 10, 20, 40], counted);
    }

    [Fact]
    public void Attempts_in_the_arena_of_titles()
    {
        Server.Console.Run("events H_CROSS_ARENA start");
        var hero = Player.State.GetSubJsonTree("heroView.had")!.GetKeys()[0];
        var team = JsonTree.Create("1", JsonTree.Create("1", JsonTree.Create("heroidu", hero, "hero_pos", 0)));
        var spent = Spent;
        Lord.Do("HighArenaAction.buyTimes", "num", 3);
        List<long> counted = [];
        for (var fight = 0; fight < 7; fight++)
        {
            var rival = Lord.Do("HighArenaAction.changeRival").GetSubJsonTreeList("rival_data")[0];
            Lord.Do("AttackAction.attackPreInfo", "pk_type", TitleFight, "fuidk", rival["uidk"], "form_json", team);
            counted.Add(Spent - spent);
        }
        // Five free fights, then two of the three bought ones at 20 each. The third stays unused
        // and uncounted.
        Assert.Equal([0, 0, 0, 0, 0, 20, 40], counted);
    }
}

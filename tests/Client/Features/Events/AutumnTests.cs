/*
 * Searches the sixteen heaps of the autumn hunt and rakes them together again in each situation:
 * all searched, none searched and some searched. The bag, the points and the messages tell what
 * each tap has done.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The treasure hunt of autumn.</summary>
public sealed class AutumnTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Heaps_are_searched_one_by_one_and_raked_together_again()
    {
        Server.Console.Run("events AUTUMN_TREASURE start");
        LogIn();
        GoHome();
        Tap("AUTUMN_TREASURE");
        var rakes = Bag.GetItemCount("LEAF_RAKE");
        for (var i = 0; i < 16; i++)
        {
            Tap("TreasureBtn");
            Step(6);
        }
        Assert.Equal((rakes - 16, "160"), (Bag.GetItemCount("LEAF_RAKE"), Text("Num1")));
        Tap("TreasureBtn");
        Assert.Equal("resetThePoolBitte", Messages[^1]);
        var (diamonds, draughts) = (TheLord.Count("D"), Bag.GetItemCount("EN1"));
        // With all heaps searched the first tap rakes at once, and the second finds them
        // untouched. After a single search further down, raking asks for an OK.
        Tap("ResetBtn");
        Tap("ResetBtn");
        Assert.Equal("autumn_untouched", Messages[^1]);
        Tap("Boxs/BoxList/0/btnReward");
        Assert.Equal((diamonds, draughts + 1, 1), (TheLord.Count("D"), Bag.GetItemCount("EN1"), Player.GetInt("autumnView.box.1")));
        Tap("TreasureBtn");
        Step(6);
        Tap("ResetBtn");
        Tap("OK");
        Assert.Empty(Player.GetSubJsonTree("autumnView.reward")!);
    }
}

/*
 * Lets ten fights of one war fall on the same kind of soldier, then checks the goddess's view, the
 * list of the wounded and, four days later, the whole number of that kind.
 */
namespace Crownmere.Tests.Server;

/// <summary>The goddess of war wakes those who have fallen far from home.</summary>
public sealed class GoddessTests : LateLordTest
{
    [Fact]
    public void The_goddess_counts_the_fights_of_a_war_together_and_brings_back_whom_nobody_asks_for()
    {
        Server.Console.Run("war open");
        var before = Player.State.GetInt64("soldier_list.S30.sum");
        for (var i = 0; i < 10; i++)
            Server.Console.Run("fall S30 100");
        var view = Lord.Do("CrossWarAction.warGoddessView");
        // Ten times 100 have fallen and half of the 1000 wake up, so the lord ends 500 short.
        Assert.Equal((1000, 500), (view.GetInt("dead_soldier.S30"), view.GetInt("wake_up_soldier.S30")));
        Assert.Equal(250, Player.State.GetTree("icuSoliderView.icu_list").Values.OfType<JsonTree>() // sic
            .Where(static entry => entry.GetString("id") == "S30" && entry.GetInt("num") != 310).Sum(static entry => entry.GetInt("num")));
        Pass(4 * Span.Day);
        Lord.Do("LordAction.lordView");
        Assert.Equal(before - 500, Player.State.GetInt64("soldier_list.S30.sum"));
    }
}

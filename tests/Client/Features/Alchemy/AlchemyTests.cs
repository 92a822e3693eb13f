/*
 * Tests when the alchemist calls for the player and what his window does if an essence is finished
 * while it is open. Given lays the essences down, taps work the window, and Truth tells what has
 * come of it.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

public sealed class AlchemyTests() : GameTest(asVeteran: true)
{
    const int Rest = 3;

    [Fact]
    public void The_alchemist_calls_when_he_is_done_and_more_waits()
    {
        // Neither has an end_time yet: the first is started below, and the second is what waits
        // for it.
        Given(static state => state.SetSubJsonTree("alchemy_data",
            JsonTree.Create("1", JsonTree.Create("id", "ESSENCE1"), "2", JsonTree.Create("id", "ESSENCE2"))));
        City.AlchemyRun(1, null);
        Settle();
        Assert.False(Guide.IsNeedHandle("alchemy"));
        Wait(Span.Hour);
        Assert.True(Guide.IsNeedHandle("alchemy"));
    }

    [Fact]
    public void Whoever_waits_until_an_essence_is_done_can_begin_the_next_one()
    {
        OpenSecond(Now + Rest, JsonTree.Create("id", "ESSENCE2"));
        Step(Rest + 1);
        Tap("btn");
        Assert.True(Truth.GetInt("alchemy_data.2.end_time") > Now);
    }

    [Fact]
    public void An_essence_that_is_done_while_the_player_is_asked_is_not_thrown_away()
    {
        OpenSecond(Now, JsonTree.Create("id", "ESSENCE2", "end_time", Now + Rest));
        // The essence ends after 3 seconds while the question is open, and Step takes 4, so the OK
        // comes too late to delete it.
        Tap("del");
        Step(Rest + 1);
        Tap("OK");
        Assert.Equal("ESSENCE2", Truth.GetString("alchemy_data.2.id"));
    }

    /// <summary>Looks at the second of two essences.</summary>
    void OpenSecond(int firstEnd, JsonTree second)
    {
        Given(state => state.SetSubJsonTree("alchemy_data",
            JsonTree.Create("1", JsonTree.Create("id", "ESSENCE1", "end_time", firstEnd), "2", second)));
        GoHome();
        UIAlchemy.Show();
        Settle();
        // Chests are counted from 0, essences from 1.
        Tap("chests/1");
    }
}

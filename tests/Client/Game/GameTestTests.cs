/*
 * Tries out the helpers that other tests rest on. Two tests put a value on one side only, in the
 * game or at the server, expect AssertInStep or Untold to notice, and then expect quiet once the
 * difference is excused or told. The others walk a short journey and let a second player act and
 * listen.
 */
using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>What every journey stands on.</summary>
public sealed class GameTestTests : GameTest
{
    [Fact]
    public void A_journey_from_the_city_ends_in_step()
    {
        GoHome();
        Give("W", 500);
        Tap("PACK");
        Assert.True(Screens.IsUIActive("PacketUI"));
        AssertInStep();
    }

    [Theory]
    [InlineData("user_info.score.W")]
    [InlineData("stamina")]
    public void What_the_game_books_twice_is_found(string path)
    {
        AssertInStep();
        Player.SetInt64(path, Player.GetInt64(path) + 1, false);
        Assert.ThrowsAny<Exception>(AssertInStep);
        // Names the path as set on one side only, so the next check passes over it.
        SetsByHand(path);
        AssertInStep();
    }

    [Fact]
    public void How_far_events_are_and_the_game_doesnt_know_is_found()
    {
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.SetInt("seven_days.1.task_info.1.5", 20));
        Assert.Contains("sevenTaskView1.task_info.1.5: 0 in the game, 20 at the server", Untold());
        Tell<SevenDayActions>(Deed.Train, 5);
        Assert.Empty(Untold());
    }

    [Fact]
    public void Another_lord_is_heard_of()
    {
        var friend = Join();
        Assert.NotEqual(TheLord.Id, friend.Id);
        Assert.Equal(friend.Id, friend.Do("IndexAction.run").GetString("id"));

        Server.Console.Run("chat hello");
        Assert.Equal("hello", Assert.Single(friend.Hear(ZemMsgNo.ACK_CHAT)).GetSubJsonTreeList("chatData")[0].GetString("content"));
        // Hear empties the line as it reads, so the same chat isn't given twice.
        Assert.Empty(friend.Hear(ZemMsgNo.ACK_CHAT));
    }
}

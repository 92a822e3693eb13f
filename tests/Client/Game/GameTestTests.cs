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

    [Fact]
    public void Goods_that_the_game_books_twice_are_found()
    {
        AssertInStep();
        const string Wood = "user_info.score.W";
        Player.SetInt64(Wood, Player.GetInt64(Wood) + 1, false);
        Assert.ThrowsAny<Exception>(AssertInStep);
        SetsByHand(Wood);
        AssertInStep();
    }

    [Fact]
    public void Another_lord_is_heard_of()
    {
        var friend = Join();
        Assert.NotEqual(TheLord.Id, friend.Id);
        Assert.Equal(friend.Id, friend.Do("IndexAction.run").GetString("id"));

        Server.Console.Run("chat hello");
        Assert.Equal("hello", Assert.Single(friend.Hear(ZemMsgNo.ACK_CHAT)).GetSubJsonTreeList("chatData")[0].GetString("content"));
        Assert.Empty(friend.Hear(ZemMsgNo.ACK_CHAT));
    }
}

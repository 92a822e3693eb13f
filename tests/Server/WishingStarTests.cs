/*
 * Empties the wishing star's board by draws of ten, then ends the event with wishes left over.
 */
namespace Crownmere.Tests.Server;

public sealed class WishingStarTests : LateLordTest
{
    [Fact]
    public void An_empty_board_of_the_wishing_star_is_filled_again_and_the_last_wishes_come_true()
    {
        Server.Console.Run("events STAR start");
        var wishes = Server.Tables["lucky_star"].Values.OfType<JsonTree>().Sum(static prize => prize.GetInt("num")) + 11;
        Change(lord => lord.Notes.SetInt("events.STAR.flower", wishes));
        // A board of 100 gives 111 wishes, so eleven draws take 110, more than it held.
        for (var left = wishes; left >= 10; left -= 10)
            Lord.Do("TaskAction.luckStarLottery", "num", 10);
        Change(static lord => lord.Notes.SetInt("events.STAR.flower", 3));
        Server.Console.Run("events STAR end");
        Assert.False(Gifts("lucky_star_left").IsEmpty());
    }
}

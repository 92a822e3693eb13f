/*
 * Takes the player to the mine war among other lords and watches what they do there. The
 * constructor wakes the neighbours, the console starts a round, and the player moves to the
 * kingdom of the mines. After 300 seconds of watching, one test looks at the map round his camp
 * and the other starts a further round while he is still there.
 */
namespace Crownmere.Tests;

/// <summary>The mine war with those who come after the player.</summary>
public sealed class MineLifeTests : GameTest
{
    /// <summary>
    /// Number of the kingdom in which the mines lie, compared with a lord's "k" to tell who is
    /// there.
    /// </summary>
    const int Mines = 92;

    public MineLifeTests() : base(asVeteran: true) => WakeNeighbours();

    [Fact]
    public void Other_lords_come_to_the_mines_dig_there_and_go_home()
    {
        GoIntoTheWorld();
        Assert.Equal("", Server.Console.Run("mines start"));
        Settle();
        Do(static cb => Actor.GetWorldController().MoveToMineWar(Mines, cb));
        Watch(300);
        var (x, y) = (Player.GetInt("x"), Player.GetInt("y"));
        // Looks at the cells round the player's own place and keeps those with a holder. Cells of
        // which the client knows nothing drop out.
        var held = MapCells.Footprint(x, y, 40).Select(static cell => Actor.GetWorldController().GetMapGridData(Mines, cell.X, cell.Y))
            .OfType<JsonTree>().Where(static cell => cell.GetString("uid") != "")
            .Select(static cell => cell.GetEnum<MAP_TP>("tp")).ToList();
        // A city shows that lords have come, and a held resource that they dig.
        Assert.Contains(MAP_TP.CITY, held);
        Assert.Contains(MAP_TP.RES, held);
        // No shaft hides a camp.
        Assert.DoesNotContain(Server.Players.All.Where(static lord => lord.State.GetInt("k") == Mines)
            .SelectMany(static lord => MapCells.Ring(lord.State.GetInt("x"), lord.State.GetInt("y"), 1)),
            static cell => Actor.GetWorldController().GetMapGridData(Mines, cell.X, cell.Y) is not null);

        // What helps there lies in the bag.
        Tap("MINE_PACK");
        Assert.False(Elements.Find(Screens.FindUI("PacketUI")!, "Empty")!.ActiveSelf);
        Screens.CloseUI("PacketUI");

        Assert.Equal("", Server.Console.Run("mines end"));
        Settle();
        // The end of the round sends everybody home, so no lord may be left in that kingdom.
        Assert.DoesNotContain(Server.Players.All, static lord => lord.State.GetInt("k") == Mines);
    }

    [Fact]
    public void Lords_who_stayed_there_wait_until_the_next_round_is_ready()
    {
        GoIntoTheWorld();
        Server.Console.Run("mines start");
        Settle();
        Do(static cb => Actor.GetWorldController().MoveToMineWar(Mines, cb));
        Watch(300);
        Server.Console.Run("mines start");
        Wait(60);
        // Asks the server's own state: a minute into the new start the lord still stands where he
        // was.
        Assert.Equal(Mines, Truth.GetInt("lord.k"));
    }
}

using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>What an alliance has won on the map stays its own, also while nobody plays.</summary>
public sealed class WonderHolderTests : ServerTest
{
    [Fact]
    public async Task A_contest_ends_in_its_time_also_across_a_restart()
    {
        await LogIn();
        await Do("GroupAction.join", "gid", "102");
        Assert.Equal("", Server.Console.Run("contest 101"));
        Server.InTurn(() => Wonders.Hold(Wonders.Take(2, "101"), Server.Players.Take(Player)));
        await Server.Stop();
        await StartServer();

        Assert.Equal((true, "102"), (Tower.IsContested, Tower.Notes.GetString("gid")));
        // Whoever holds it for an hour has won it.
        Server.Clock.Skip(3600);
        Server.InTurn(static () => { });
        Assert.Equal((false, false, Player.Id), (Tower.IsContested, Tower.IsNew, Tower.Notes.GetString("uid")));
        Assert.Contains(Player.State.GetSubJsonTreeList("group.wonder"), static wonder => wonder.GetString("wonderId") == "101");
    }

    Wonders Wonders => Server.Group<Wonders>();

    Wonder Tower => Wonders.Find(2, "101")!;
}

/*
 * Follows who holds wonders and thrones: through a contest, a restart of the server, a change of
 * alliance and the hours after. Each test logs in, and those about winning join alliance 102 and
 * pass the gate before Server.Console decides a contest. They then skip the clock and compare what
 * wonderView, the player's state or his buffs tell.
 */
namespace Crownmere.Tests.Server;

/// <summary>What an alliance has won on the map stays its own, also while nobody plays.</summary>
public sealed class WonderHolderTests : ServerTest
{
    [Fact]
    public async Task A_contest_ends_in_its_time_also_across_a_restart()
    {
        await LogIn();
        await Do("GroupAction.join", "gid", "102");
        using var socket = await PassGate();
        Server.Console.Run("contest 101");
        Server.Console.Run("win 101");
        // The server stops in the middle of the contest, so its end has to come from what was
        // stored.
        await Server.Stop();
        await StartServer();
        await LogIn();

        Assert.Equal((1, "102"), await Tower());
        // Whoever holds it for an hour needs no more of the contest.
        Server.Clock.Skip(Span.Hour);
        Assert.Equal((0, "102"), await Tower());
        Assert.Contains(Player.State.GetSubJsonTreeList("group.wonder"), static wonder => wonder.GetString("wonderId") == "101");

        // The next time it is theirs already, and the same holds.
        Server.Console.Run("contest 101");
        // Ten short of the hour the contest must still run, and end with the last ten; the hour
        // counts from this contest, though the alliance has held the tower since before.
        Server.Clock.Skip(Span.Hour - 10);
        Assert.Equal((1, "102"), await Tower());
        Server.Clock.Skip(10);
        Assert.Equal((0, "102"), await Tower());

        async Task<(int, string)> Tower()
        {
            var view = await Do("WorldwarAction.wonderView", "k", 2, "wonderId", 101);
            return (view.GetInt("status"), view.GetString("gid"));
        }
    }

    /// <summary>Of a kingdom that nobody has seen yet the globe tells what its row says.</summary>
    [Fact]
    public async Task The_globe_names_those_who_hold_the_thrones()
    {
        const int Throne = 100;
        await LogIn();
        var kings = Server.Tables["kingdom"].Rows.Where(static kingdom => kingdom.Row.GetString("king") != "").ToList();
        // Without a single king the loop would check nothing and pass.
        Assert.NotEmpty(kings);
        foreach (var (k, row) in kings)
        {
            var throne = await Do("WorldwarAction.wonderView", "k", k, "wonderId", Throne);
            Assert.Equal((row.GetString("name"), row.GetString("gSName"), row.GetString("gFName")),
                (throne.GetString("name"), throne.GetString("gSName"), throne.GetString("gName")));
        }
    }

    [Fact]
    public async Task What_land_brings_goes_on_for_an_hour_when_a_stronghold_is_lost()
    {
        const int Everywhere = 2000;
        const string Food = "10_R_yield";
        await LogIn();
        using var socket = await PassGate();
        var sizes = Server.Tables["union_build"].GetTree("UB1");
        var size = sizes.GetInt("size");
        // Land this wide reaches the player's city wherever it stands. The finally puts the old
        // size back, also when a check fails.
        sizes["size"] = Everywhere;
        try
        {
            await Do("GroupAction.join", "gid", "102");
            // Taken after joining but before the win, so that the difference is due to the
            // stronghold alone.
            var before = Player.Buff(Food, Now);
            Server.Console.Run("win 101");
            var held = Player.Buff(Food, Now);
            Assert.True(held > before);

            // He takes it from those whom he has left.
            await Do("GroupAction.doQuit");
            await Do("GroupAction.join", "gid", "101");
            Server.Console.Run("win 101");
            await Do("GroupAction.doQuit");
            await Do("GroupAction.join", "gid", "102");
            // The lost stronghold stays listed as no longer occupied, with the end of its hour;
            // until then the yield is the same as when it was held.
            Assert.Equal([(0, Now + Span.Hour)], List());
            Assert.Equal(held, Player.Buff(Food, Now));
            Server.Clock.Skip(Span.Hour);
            Server.Tick();
            // After the hour the entry and its yield must go together, or the list would promise
            // what the buff no longer gives.
            Assert.Empty(List());
            Assert.Equal(before, Player.Buff(Food, Now));
        }
        finally
        {
            sizes["size"] = size;
        }

        List<(int, long)> List() => Player.State.GetSubJsonTreeList("group.wonder")
            .ConvertAll(static wonder => (wonder.GetInt("isOccupy"), wonder.GetInt64("connectBuffTime")));
    }

    [Fact]
    public async Task Whoever_helps_a_king_to_his_throne_may_say_so()
    {
        await LogIn();
        await Do("GroupAction.join", "gid", "102");
        using var socket = await PassGate();
        Server.Console.Run("contest 100");
        Server.Console.Run("win 100");
        // Three hours are well past the one hour of holding that ends a contest, so the throne is
        // decided when the titles are viewed.
        Server.Clock.Skip(3 * Span.Hour);
        Assert.Equal(1, (await Do("LordAction.lordTitleView")).GetInt("10"));
    }
}

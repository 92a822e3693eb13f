/*
 * Checks what outlives a single player by opening a server, acting through its console or inside
 * InTurn, and reading the result back. Where a test is about keeping, it disposes the first server
 * before it opens a second, which must then find what the first one left. Time moves only when a
 * test sets or advances Clock, so a day or a year costs no waiting.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>The world that all players share: its time, and who lives in it.</summary>
public sealed class WorldTests : SavedWorldTest
{
    [Fact]
    public async Task Time_never_runs_backwards()
    {
        // Declared outside the block because both values are compared again after the first server
        // is gone.
        long born, latest;
        await using (var server = Open())
        {
            born = Now(server);
            server.Console.Run("skip 100");
            // The machine's clock falls back a whole day, yet the world stays at born + 100. The
            // next 5 seconds count from there and give born + 105, not from a time the world must
            // first catch up with.
            Clock.Advance(-Span.Day);
            Assert.Equal(born + 100, Now(server));
            Clock.Advance(5);
            latest = Now(server);
            Assert.Equal(born + 105, latest);
        }
        Clock.Advance(1);
        await using var next = Open();
        Assert.Equal((latest + 1, born), (Now(next), next.Realm.Born));

        static long Now(GameServer server) => server.InTurn(() => server.Clock.Now);
    }

    [Fact]
    public async Task The_days_of_a_world_begin_where_it_was_born()
    {
        const double Delhi = 5.5, Auckland = 13;
        Clock.Offset = TimeSpan.FromHours(Delhi);
        // 18:29:59 UTC plus 5:30 is 23:59:59 in Delhi, so one second is left of the day.
        Clock.UtcNow = new(2024, 3, 10, 18, 29, 59);
        await using (var server = Open())
            Assert.Equal((1, Delhi), Midnight(server));

        // The journey with the whole machine takes a year.
        Clock.UtcNow = new(2025, 3, 10, 18, 29, 58);
        // The machine now lives 13 hours ahead of UTC, but 18:29:58 must still be 23:59:58 in
        // Delhi with two seconds left. Counted in the new zone it would be 07:29:58, far from
        // midnight.
        Clock.Offset = TimeSpan.FromHours(Auckland);
        await using var next = Open();
        Assert.Equal((2, Delhi), Midnight(next));

        // Creates a new player on each call, so the zone is read from a state made under the
        // present offset, not from one saved earlier.
        static (long Left, double Zone) Midnight(GameServer server) => server.InTurn(() =>
            (server.Clock.NextMidnight - server.Clock.Now,
                server.Players.Take(server.Players.Create()).State.GetDouble("server_timezone")));
    }

    [Fact]
    public async Task Sixty_lords_of_all_strengths_live_here_and_stay()
    {
        string first;
        await using (var server = Open())
            first = server.Console.Run("neighbours");
        var lords = first.Split('\n');
        // The last word of a line is the lord's power, and the second word is what must differ
        // between all sixty.
        var powers = lords.Select(static line => long.Parse(line.Split(' ')[^1])).ToList();
        Assert.Equal((60, 60), (lords.Length, lords.Select(static line => line.Split(' ')[1]).Distinct().Count()));
        Assert.True(powers.Min() * 100 < powers.Max(), first);

        await using var next = Open();
        // Compares the whole text, so order, names and powers must all survive the reopening.
        Assert.Equal(first, next.Console.Run("neighbours"));
    }

    [Fact]
    public async Task Lords_and_ladies_have_faces_that_fit_and_those_who_live_side_by_side_look_different()
    {
        await using var server = Open();
        server.Console.Run("neighbours");
        var (lords, heroes) = (server.Tables["neighbour"], server.Tables["hero"]);
        // ToList runs the query while the turn still lasts; without it the states would be read
        // later, outside the turn.
        var faces = server.InTurn(() => server.Players.All.OrderBy(static lord => lord.Id)
            .Select(static lord => (Lord: lord.Id, Hero: lord.State.GetString("lord.head"))).ToList());
        Assert.All(faces, face => Assert.Equal(lords.GetInt(face.Lord + ".is_woman"), heroes.GetInt(face.Hero + ".is_woman")));
        // Neighbours here are six in a row by Id, so a face may come back in another group of six.
        Assert.All(faces.Chunk(6), static six => Assert.Distinct(six.Select(static face => face.Hero)));
    }

    [Fact]
    public async Task Children_who_stand_in_one_list_of_suitors_take_after_different_mothers()
    {
        await using var server = Open();
        server.Console.Run("neighbours");
        var lists = server.InTurn(() => server.Players.All
            .SelectMany(static lord => lord.State.GetSubJsonTreeList("ladyInfo.OffspringList"))
            .GroupBy(static child => (child.GetInt("Qual"), child.GetInt("Gender"))).ToList());
        // Only the first six of each quality and gender must differ; a shorter list is checked
        // whole.
        Assert.All(lists, static list => Assert.Distinct(list.Take(6).Select(static child => child.GetString("model"))));
    }

    [Fact]
    public async Task Whoever_begins_in_an_old_world_finds_equals()
    {
        await using var server = Open();
        server.Console.Run("neighbours");
        Clock.Advance(365 * Span.Day);
        new OtherLord(server, "device-1").Listen();
        Clock.Advance(60);
        server.Tick();
        // HasAccount leaves out the player who has just joined, so only the other lords with a
        // castle of at most level 6 are counted.
        Assert.InRange(server.Players.All.Count(lord => !lord.HasAccount
            && new City(lord, server.Tables, server.Clock.Now).Level(City.Castle) <= 6), 5, 20);
    }

    [Fact]
    public async Task Whoever_has_lost_everything_has_it_again_after_a_day_although_nobody_comes_to_him()
    {
        const string Norwin = "514";
        await using var server = Open();
        var first = Power();
        server.InTurn(() =>
        {
            var lord = server.Players.Take(Norwin);
            foreach (var kind in lord.State.GetSubJsonTreeList("soldier_list"))
                (kind["sum"], kind["curnum"]) = (0, 0);
            // Takes away exactly what he has, so 500 would become 0.
            lord.Change("G", -lord.Count("G"));
        });
        Clock.Advance(23 * Span.Hour);
        Assert.True(Power() < first);
        Clock.Advance(Span.Hour);
        Assert.True(Power() >= first);
        Assert.True(server.Players.Find(Norwin)!.Count("G") > 0);

        // Nothing calls Tick after the clock moves, so the recovery must come about through the
        // calls made here. The listing runs before the value is read; keep that order.
        long Power()
        {
            server.Console.Run("neighbours");
            return server.Players.Find(Norwin)!.State.GetInt64("lord.sword");
        }
    }

    [Fact]
    public async Task Things_of_any_kind_are_kept_changed_and_removed_like_players()
    {
        await using (var server = Open())
        {
            var bridges = new Records<Bridge>(server, "bridge");
            server.InTurn(() => bridges.Create("north").State.SetInt("toll", 3));
            server.InTurn(() => bridges.Create("south"));
            // Taking "west", which does not exist, refuses the turn after three changes were made.
            // All of them must be undone: "south" is back, "east" is gone, and the toll is 3
            // again, as the reopened world shows below.
            Assert.Throws<Refusal>(() => server.InTurn(() =>
            {
                bridges.Take("north").State.SetInt("toll", 9);
                bridges.Remove(bridges.Take("south"));
                bridges.Create("east");
                bridges.Take("west");
            }));
            Assert.Equal(["north", "south"], bridges.All.Select(static bridge => bridge.Id));
            server.InTurn(() => bridges.Remove(bridges.Take("south")));
        }
        await using var next = Open();
        // A turn must also pass while no Records of bridges has been made on this server, though
        // the saved world holds one.
        next.InTurn(() => { });
        // Single also fails if the removed "south" has come back.
        Assert.Equal(("north", 3),
            new Records<Bridge>(next, "bridge").All.Select(static bridge => (bridge.Id, bridge.State.GetInt("toll"))).Single());
    }

    sealed class Bridge : Crownmere.Server.Record;
}

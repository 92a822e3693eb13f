using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>The world's time follows the machine's clock wherever it can, and never runs backwards.</summary>
public sealed class ClockTests : SavedWorldTest
{
    const int Soldiers = 20, Year = 365 * Span.Day;

    /// <summary>More than anybody has planned in so few moments, and less than a year brings in which all goes on.</summary>
    const int MostEntries = 5000;

    long Machine => new DateTimeOffset(Clock.UtcNow).ToUnixTimeSeconds();

    /// <summary>For one start the clock shows another day, as after an empty battery. Then it is right again.</summary>
    [Theory]
    [InlineData(-3652)]
    [InlineData(-365)]
    [InlineData(-1)]
    [InlineData(1)]
    [InlineData(365)]
    [InlineData(3652)]
    public async Task A_wrong_clock_costs_nothing_and_is_forgotten_when_it_can_be(int days)
    {
        Open();
        LogIn();
        SetOut();
        var (wrong, left) = ((double)days * Span.Day, Now);

        await Restart(wrong);
        Assert.Equal(Math.Max(left, Machine), Now);
        var isAhead = days > 0;
        AssertDone(isAhead);
        Clock.Advance(Span.Minute);
        Assert.Equal(Math.Max(left + Span.Minute, Machine), Now);
        Change(static state => state.SetInt("lord.sex", 1));
        left = Now;

        await Restart(-wrong);
        var lead = isAhead ? left - Machine : 0;
        Assert.Equal(Machine + lead, Now);
        AssertDone(isAhead);
        await Restart(Span.Hour);
        Assert.Equal(Machine + lead, Now);

        await Restart(Math.Max(wrong, 0) + Span.Day);
        Assert.Equal(Machine, Now);
        AssertDone(true);
        Assert.InRange(Server.Realm.State.GetInt("entries"), 1, MostEntries);
        Assert.DoesNotContain(Log, static line => line.Contains("failed"));
    }

    [Fact]
    public async Task What_was_skipped_on_purpose_stays_and_older_worlds_come_back_to_the_present()
    {
        Open().Console.Run($"skip {Span.Day}");
        await Restart(-Span.Week);
        await Restart(Span.Week);
        Assert.Equal(Machine + Span.Day, Now);

        // They didn't tell one from the other.
        await Server.Stop();
        using (var old = new Store(SaveFolder, Log.Add))
        {
            old.Open();
            old.Change("realm", static realm =>
            {
                realm.GetTree("state").Remove("skipped");
                return realm;
            });
        }
        await Restart(Span.Hour);
        Assert.Equal(Machine + Span.Day, Now);
        await Restart(Span.Day);
        Assert.Equal(Machine, Now);
    }

    /// <summary>Who was really away for so long says so, and then all of it has passed.</summary>
    [Fact]
    public async Task A_leap_passes_when_the_player_confirms_it_and_never_beyond_what_can_be_saved()
    {
        Open().InTurn(static () => { });
        var left = Now;
        await Server.Stop();
        Clock.Advance(20d * Year);
        Open(Usual with { DoubtsLeaps = true }).InTurn(static () => { });
        Server.Clock.Believe();
        Assert.Equal((left, true), (Now, Server.Clock.IsSourceLost));

        await Server.Stop();
        Clock.Advance(-19d * Year);
        Open(Usual with { DoubtsLeaps = true }).InTurn(static () => { });
        Assert.Equal((left, Year), (Now, Server.Clock.Leap));
        Server.Clock.Believe();
        Assert.Equal((Machine, 0), (Now, Server.Clock.Leap));
    }

    [Fact]
    public async Task A_world_that_begins_under_an_impossible_date_has_time_left_and_finds_the_right_one()
    {
        Clock.UtcNow = new(2040, 5, 1);
        Open(Usual with { DoubtsLeaps = true }).InTurn(static () => { });
        Assert.True(Now + Year < int.MaxValue);
        await Server.Stop();
        Clock.UtcNow = new(2027, 1, 1);
        Open(Usual with { DoubtsLeaps = true }).InTurn(static () => { });
        Server.Clock.Believe();
        Assert.Equal(Machine, Now);
    }

    /// <summary>Sends out an army and a cart, and takes part in an event.</summary>
    void SetOut()
    {
        Change(static state => state.SetInt("maincity.building_list.1.build_lv", 5));
        Server.Console.Run("events ARMS_RACE start");
        Server.Console.Run($"caravan {Player.Id} {Span.Hour / 2} RW1");
        var field = JsonTree.Parse(Server.Answer("WorldwarAction.findPos", Player,
            JsonTree.Create("map_tp", (int)MAP_TP.RES, "map_lv", 1, "map_id", "1")))!.GetTree("info.pos");
        Server.InTurn(() =>
        {
            Server.Players.Take(Player).Notes.SetInt("events.ARMS_RACE.today.score", 60);
            Server.Hear("REQ_MARCH_OUT", Player, JsonTree.Create("k", 2, "x", field["x"], "y", field["y"],
                "tp", (int)MARCH_TP.MARCH_TP_COLLECT,
                "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", "S1", "v", Soldiers) })));
        });
        AssertDone(false);
    }

    /// <summary>The army is home, the cart has come, and the event has paid once; or nothing of that yet.</summary>
    void AssertDone(bool isDone)
    {
        LogIn();
        var mails = new Records<Mailbox>(Server, "mail").Find(Player.Id)?.State.Values
            .Count(static mail => $"{mail}".Contains("arms_race_rank_title"));
        Assert.Equal(isDone ? (0, 1, 1) : (Soldiers, 0, 0),
            (Player.State.GetInt("soldier_list.S1.march"), Player.Notes.GetInt("gifts.RW1"), mails ?? 0));
    }

    void LogIn() => Assert.Equal("ok",
        JsonTree.Parse(Server.Answer("IndexAction.index", JsonTree.Create("uid_type", "GU", "uid", "device-1")))!.GetString("msg"));

    async Task Restart(double later)
    {
        await Server.Stop();
        Clock.Advance(later);
        Open().InTurn(static () => { });
    }
}

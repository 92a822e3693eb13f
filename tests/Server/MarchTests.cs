/*
 * Sends armies out through the same requests a player makes, moves the clock, and checks that
 * soldiers, goods and reports come out right, also across refusals, restarts and a lost agenda.
 * Search finds a goal, Send asks for the march and has to run inside a turn, which Gather
 * provides, and AssertComplete does the sums for the 20 soldiers of kind S1. The later tests need
 * no march: they call Fight directly with hosts made on the spot and fixed seeds, so that each
 * result can be repeated.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>Armies and goods are never lost or doubled, whatever happens while they are under way.</summary>
public sealed class MarchTests : SavedWorldTest
{
    /// <summary>The kinds of reports.</summary>
    const int Hunted = 2, Scouted = 7, Gathered = 8;

    public MarchTests()
    {
        OpenAndGoOn();
        Assert.Equal("ok",
            JsonTree.Parse(Server.Answer("IndexAction.index", JsonTree.Create("uid_type", "GU", "uid", "device-1")))!.GetString("msg"));
    }

    long Away => Player.State.GetInt64("soldier_list.S1.march");

    [Fact]
    public async Task Soldiers_add_up_at_every_moment_also_after_a_refusal_and_restarts()
    {
        const int Soldiers = 20;
        var food = Player.Count("R");
        var field = Search();
        Assert.Throws<Refusal>(() => Gather(field, Soldiers + 1));
        // The march is accepted first and the refusal comes after it in the same turn. The count
        // below then shows that the whole turn was undone, not just its last step.
        Assert.Throws<Refusal>(() => Server.InTurn(() =>
        {
            Send(field, Soldiers);
            throw new Refusal("");
        }));
        AssertComplete(0);
        Gather(field, Soldiers);
        // Each round stops the server, lets 25 seconds pass and opens it again, so the army is met
        // at many points of its way. All 20 set out together, hence they must all be away as long
        // as any is.
        for (var restarts = 0; Away > 0; restarts++)
        {
            AssertComplete(Soldiers);
            await Server.Stop();
            Clock.Advance(25);
            OpenAndGoOn();
            Assert.True(restarts < 100, "They never come home.");
        }
        AssertComplete(0);
        // Exactly one full load is expected. A load lost in a restart or paid out twice would
        // change the sum.
        Assert.Equal(food + Soldiers * Server.Tables["soldier"].GetInt("S1.weight"), Player.Count("R"));
        Assert.DoesNotContain(Log, static line => line.Contains("failed"));
    }

    [Theory]
    [InlineData(MAP_TP.RES, MARCH_TP.MARCH_TP_COLLECT, Gathered)]
    [InlineData(MAP_TP.NPC, MARCH_TP.MARCH_TP_MONSTER, Hunted)]
    [InlineData(MAP_TP.BOSS, MARCH_TP.MARCH_TP_SCOUT, Scouted)]
    public void What_an_army_sets_out_to_is_there_however_soon_the_land_renews_itself(MAP_TP target, MARCH_TP purpose, int report)
    {
        Server.Tables["tolvar_rule"].SetInt("land_season", 1);
        // Five rounds of 5 soldiers are more than the 20 there are, so the gathering armies must
        // also come home between rounds.
        for (var i = 0; i < 5; i++)
        {
            var found = Search(target);
            Server.InTurn(() => Send(found, purpose == MARCH_TP.MARCH_TP_SCOUT ? 0 : 5, purpose));
            Clock.Advance(10_000);
            // An empty turn is enough to let everything that has fallen due happen before the
            // mails are read.
            Server.InTurn(static () => { });
            var mails = new Records<Mailbox>(Server, "mail").Find(Player.Id)!.State;
            Assert.Equal(report, mails.Values.OfType<JsonTree>().Last().GetInt("tp"));
        }
    }

    [Fact]
    public void A_search_leads_past_the_field_to_which_an_army_goes()
    {
        var first = Search();
        Gather(first, 20);
        // Compared as text, so the two answers must differ in content and not merely be two
        // objects.
        Assert.NotEqual($"{first}", $"{Search()}");
    }

    [Fact]
    public void An_army_that_was_forgotten_comes_home_after_the_next_log_in()
    {
        Gather(Search(), 20);
        // Takes the march's entries off the agenda, so that time alone no longer brings the army
        // back. ToList makes a copy first, because entries are removed while the list is walked.
        Server.InTurn(() =>
            Server.Agenda.All.Where(static entry => entry.Method.Contains("March")).ToList().ForEach(Server.Agenda.Remove));
        Clock.Advance(10_000);
        Server.InTurn(() => Server.Players.Welcome(Player));
        // Logging in does not put the soldiers back at once. They still count as away, and come
        // home only when more time has passed.
        AssertComplete(20);
        Clock.Advance(10_000);
        Server.InTurn(static () => { });
        AssertComplete(0);
    }

    [Theory]
    [InlineData(300, 100, true)]
    [InlineData(100, 300, false)]
    [InlineData(100, 0, true)]
    public void The_stronger_side_wins_with_smaller_losses_and_every_time_alike(int attackers, int defenders, bool isWon)
    {
        // The same fight is fought twice with the same seed, and both the losses and the winner
        // are compared.
        var (one, other) = (Fallen(out var result), Fallen(out _));
        Assert.Equal((isWon, one), (result, other));
        // Losses are compared as shares of each side, not as numbers. With 0 defenders both shares
        // are 0, so neither is smaller and the expected value is false; Math.Max avoids dividing 0
        // by 0.
        Assert.Equal(isWon && defenders > 0, (double)one.Attackers / attackers < (double)one.Defenders / Math.Max(1, defenders));
        Assert.True(one.Attackers <= attackers && one.Defenders <= defenders && (defenders > 0 || one.Attackers == 0));

        (long Attackers, long Defenders) Fallen(out bool isWonByFirst)
        {
            var hosts = new[] { attackers, defenders }.Select(static count => new Host(JsonTree.Create("S1", count), static _ => 0))
                .ToArray();
            isWonByFirst = Fight.IsWon(Server.Tables["soldier"], hosts[0], hosts[1], seed: 7);
            return (hosts[0].Fallen.GetInt64("S1"), hosts[1].Fallen.GetInt64("S1"));
        }
    }

    [Theory]
    [InlineData("S5", "S3")]
    [InlineData("S30", "S28")]
    public void Pikemen_hold_the_line_when_as_many_riders_charge(string pikemen, string riders)
    {
        // IsWon answers for the side given first, here the pikemen, and they must win with each of
        // the 20 seeds.
        for (var seed = 0; seed < 20; seed++)
            Assert.True(Fight.IsWon(Server.Tables["soldier"], new(JsonTree.Create(pikemen, 500), static _ => 0),
                new Host(JsonTree.Create(riders, 500), static _ => 0), seed));
    }

    /// <summary>Whoever sets out against a city reckons with its strength.</summary>
    [Fact]
    public void Of_two_equally_strong_armies_either_may_win_also_when_one_has_recruits()
    {
        const string Veterans = "S21", Recruits = "S1";
        var table = Server.Tables["soldier"];
        var wanted = Fight.Strength(table, Of(Veterans, 6700, Recruits, 1000));
        // The number of veterans that alone are as strong as the mixed army. If 1000 veterans had
        // a strength of 50 and the mixed army 340, it would be 6800.
        var count = (long)(1000 * wanted / Fight.Strength(table, Of(Veterans, 1000)));
        // Were recruits overrated by Strength, the veterans would be too many and win nearly
        // always; were they underrated, they would nearly always lose. Either way the count would
        // leave the range.
        Assert.InRange(Enumerable.Range(0, 100).Count(seed =>
            Fight.IsWon(table, [Of(Veterans, count)], [Of(Veterans, 6700, Recruits, 1000)], seed, Fight.Fortune)), 10, 90);

        static Host Of(params object[] soldiers) => new(JsonTree.Create(soldiers), static _ => 0);
    }

    /// <summary>Recruits, an ally who has learnt little, or anybody else.</summary>
    [Theory]
    [InlineData("S21", 0, "S1", 2000)]
    [InlineData("S21", 0, "S1", 200_000)]
    [InlineData("S21", 0, "S22", 50)]
    [InlineData("S30", 9, "S26", 3000)]
    [InlineData("S2", 9, "S1", 3000)]
    public void More_soldiers_never_make_an_army_weaker(string kind, double learnt, string more, int count)
    {
        var (table, veterans) = (Server.Tables["soldier"], 3000);
        foreach (var isAttacking in (bool[])[true, false])
        {
            var (alone, together) = (Wins(isAttacking, 0), Wins(isAttacking, count));
            // The fight must be open without the others, for if no seed were won alone, the subset
            // below would hold whatever happened.
            Assert.InRange(alone.Count, 5, 95);
            // Stricter than comparing counts: each seed won alone must also be won with the
            // others. If seeds 3 and 8 win alone, both must be among the wins together.
            Assert.Subset(together.ToHashSet(), alone.ToHashSet());
        }

        // Gives the seeds with which our side wins. IsWon speaks for the attackers, so as
        // defenders we win when it is false, hence the comparison with isAttacking.
        List<int> Wins(bool isAttacking, int others) => [.. Enumerable.Range(0, 100).Where(seed =>
        {
            List<Host> ours = [new(JsonTree.Create(kind, veterans), _ => learnt), new(JsonTree.Create(more, others), static _ => 0)];
            List<Host> theirs = [new(JsonTree.Create(kind, veterans), _ => learnt)];
            return Fight.IsWon(table, isAttacking ? ours : theirs, isAttacking ? theirs : ours, seed, Fight.Fortune) == isAttacking;
        })];
    }

    /// <summary>The nearest thing of a kind, as the map's search finds it.</summary>
    JsonTree Search(MAP_TP kind = MAP_TP.RES) => JsonTree.Parse(Server.Answer("WorldwarAction.findPos", Player,
        JsonTree.Create("map_tp", (int)kind, "map_lv", 1, "map_id", kind == MAP_TP.BOSS ? "lair1_1" : "1")))!;

    void Gather(JsonTree field, int soldiers) => Server.InTurn(() => Send(field, soldiers));

    /// <summary>
    /// Only a hunt takes a hero along; for other purposes the list is empty.
    /// </summary>
    void Send(JsonTree found, int soldiers, MARCH_TP purpose = MARCH_TP.MARCH_TP_COLLECT) => Server.Hear("REQ_MARCH_OUT", Player,
        JsonTree.Create("k", 2, "x", found.GetInt("info.pos.x"), "y", found.GetInt("info.pos.y"), "tp", (int)purpose,
            "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", "S1", "v", soldiers) },
                "hero", purpose == MARCH_TP.MARCH_TP_MONSTER ? new List<JsonTree> { JsonTree.Create("k", "H1", "v", 0) } : [])));

    /// <summary>
    /// The wounded count as being at home. With all 20 away the expected numbers are 20, 20 and 0,
    /// and the total stays 20 throughout.
    /// </summary>
    void AssertComplete(int away)
    {
        var kind = Player.State.GetSubJsonTree("soldier_list.S1")!;
        Assert.Equal((20, away, 20 - away), (kind.GetInt("sum"), kind.GetInt("march"), kind.GetInt("curnum") + kind.GetInt("hurt")));
    }

    /// <summary>
    /// The empty turn catches up with what fell due while the server was stopped, before a test
    /// looks at the state.
    /// </summary>
    void OpenAndGoOn() => Open().InTurn(static () => { });
}

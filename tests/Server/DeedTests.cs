/*
 * Sends game requests to a test server and checks what they leave in the lord's growth_stat
 * counters, his event points or his energy. InitializeAsync gives the tests a rich lord with a
 * high castle; from there each one sets the state it needs with Change, plays through Do or
 * Server.Hear, and moves the server's clock instead of waiting. Counters are read again after a
 * cancel, a repeat or a recall, since a deed that counts too early or twice shows only then. The
 * expected counts are running totals, so the order of the steps matters.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>A deed counts when it is done, and by what was spent on it.</summary>
public sealed class DeedTests : ServerTest
{
    /// <summary>
    /// Keys in maincity.building_list, not kinds of building: the kind is in build_id, B6 for the
    /// farm and B17 for the hospital.
    /// </summary>
    const string Farm = "61", Wall = "2", Hospital = "63";

    public override async Task InitializeAsync()
    {
        // The base set-up and the login come first, because Change needs a player to work on.
        await base.InitializeAsync();
        await LogIn();
        Change(static state =>
        {
            // The 900,000 of R also matter to the harvest test below, which needs a store without
            // room at its start.
            foreach (var good in (string[])["R", "W", "S", "I", "G", "D"])
                state.SetInt("user_info.score." + good, 900_000);
            state.SetInt("maincity.building_list.1.build_lv", 25);
        });
    }

    [Fact]
    public async Task Traps_count_when_they_are_built()
    {
        // Two batches of 20 are cancelled and a third is finished. Counting at the start would
        // show 40 after the loop, and 60 at the end instead of 20.
        Change(static state => state.SetInt($"maincity.building_list.{Wall}.build_lv", 5));
        for (var i = 0; i < 2; i++)
        {
            await Build();
            await Do("BuildingAction.cancelTrainTraps");
        }
        Assert.Equal(0, Player.State.GetInt("growth_stat.44.T1"));
        var end = (await Build()).GetInt64("train_data.end_time");
        // The skip lands exactly on the end time that the server named, so the batch is due but
        // not yet looked at; the wall's view follows before the count is read.
        Server.Clock.Skip((int)(end - Now));
        await Do("BuildingAction.wallView");
        Assert.Equal(20, Player.State.GetInt("growth_stat.44.T1"));

        Task<JsonTree> Build() => Do("BuildingAction.trainTraps", "id", "T1", "num", 20, "quick", 0);
    }

    [Fact]
    public async Task Wounded_soldiers_count_the_same_at_once_and_one_by_one_and_a_farm_only_when_it_grows_higher_than_ever()
    {
        // The table is changed for all days and levels, so the points don't depend on which day of
        // the event the test meets.
        foreach (var day in Server.Tables["personal_activity_reward"].Values.OfType<JsonTree>())
            foreach (var level in day.Values.OfType<JsonTree>())
                level.SetStringList("type_show", ["1", "8"]);
        Assert.StartsWith("Round", Server.Console.Run("events PERSONAL_ACTIVITY start"));
        Change(static state =>
        {
            state.SetInt("soldier_list.S1.hurt", 30);
            state.SetSubJsonTree($"maincity.building_list.{Hospital}",
                JsonTree.Create("build_idu", Hospital, "build_id", "B17", "build_lv", 3, "start_time", 0));
            // Level 3 is set directly and is the height that the farm must pass later on.
            state.SetInt($"maincity.building_list.{Farm}.build_lv", 3);
        });
        // The parts make 1 + 1 + 28 = 30 soldiers for 30 points. A loss by rounding in the single
        // cures would show in the sum.
        foreach (var patients in (int[])[1, 1, 28])
            await Do("BuildingAction.cureSoldier", "build_idu", Hospital, "type", 1, "cure_json", JsonTree.Create("S1", patients));
        Assert.Equal(30, await Points());

        // The farm is torn down and built anew. Climbing back to level 3 must leave the 30 points
        // alone; only level 4, higher than before, adds 100.
        await Do("BuildingAction.agreeDelet", "build_idu", Farm, "build_id", "B6");
        await Do("BuildingAction.add", "index", Farm, "build_id", "B6", "quick", 1);
        await Grow(3);
        Assert.Equal(30, await Points());
        await Grow(4);
        Assert.Equal(130, await Points());

        async Task<int> Points() => (await Do("TaskAction.personActivityView")).GetInt("scores");

        async Task Grow(int level)
        {
            // Upgrades are repeated until the state shows the level, so Grow works from any lower
            // level and does nothing when it is reached already.
            while (Player.State.GetInt($"maincity.building_list.{Farm}.build_lv") < level)
                await Do("BuildingAction.immediatelyBuildingUpgrade", "build_idu", Farm, "type", 1);
        }
    }

    /// <summary>Or a few soldiers at the next gate would win a war, again and again.</summary>
    [Fact]
    public void A_fight_counts_once_a_day_with_each_lord()
    {
        Server.Console.Run("neighbours");
        var (x, y) = (Player.State.GetInt("x"), Player.State.GetInt("y"));
        // Takes the two nearest lords without an account in kingdom 2 who have no shield, by the
        // sum of the distances in x and y. They must be near, since Fight allows an hour for the
        // march.
        var foes = Server.Players.All.Where(lord => !lord.HasAccount && lord.State.GetInt("k") == 2
                && Server.Tables["neighbour"].GetInt(lord.Id + ".is_shielded") == 0)
            .OrderBy(lord => Math.Abs(lord.State.GetInt("x") - x) + Math.Abs(lord.State.GetInt("y") - y)).Take(2).ToList();
        // Starting at midnight keeps the three fights, an hour each, within one day. The second
        // against the same lord leaves the count at 1, another lord makes it 2, and the first
        // counts again a day later.
        Server.Clock.Skip(Server.Clock.NextMidnight - Now);
        Fight(foes[0], 1);
        Fight(foes[0], 1);
        Fight(foes[1], 2);
        Server.Clock.Skip(Span.Day);
        Fight(foes[0], 3);

        void Fight(Player foe, int counted)
        {
            Server.InTurn(() => Server.Hear("REQ_MARCH_OUT", Player, JsonTree.Create("k", 2, "x", foe.State["x"], "y", foe.State["y"],
                "tp", (int)MARCH_TP.MARCH_TP_ATK_PLAYER, "formation", JsonTree.Create("soldier", new List<JsonTree>
                {
                    JsonTree.Create("k", "S1", "v", 1),
                }))));
            Server.Clock.Skip(Span.Hour);
            // An empty turn after the skip lets the server run once more before the counter is
            // read.
            Server.InTurn(static () => { });
            Assert.Equal(counted, Player.State.GetInt("growth_stat.107"));
        }
    }

    [Fact]
    public async Task A_field_counts_when_it_has_brought_something()
    {
        // Ten minutes let the field grow something, so the first harvest fails to count for want
        // of room and not for want of a yield.
        Server.Clock.Skip(600);
        // There is no room for it.
        await Harvest(0);
        Change(static state => state.SetInt("user_info.score.R", 0));
        await Harvest(1);
        // The field was emptied a moment ago, so this harvest brings nothing and the count stays
        // at 1.
        await Harvest(1);

        async Task Harvest(int counted)
        {
            await Do("BuildingAction.win", "build_list", $"[{Farm}]");
            Assert.Equal(counted, Player.State.GetInt("growth_stat.4"));
        }
    }

    /// <summary>The institute has an hour to study, and the bag an hourglass for each minute of it.</summary>
    [Theory]
    [InlineData("BuildingAction.buildUseItem", "item_id", "SPDR1", "num_item", 60, "type", 7)]
    [InlineData("BuildingAction.useAllItem", "type", 7)]
    [InlineData("BuildingAction.immediatelyStudyTech", "tech_id", "DRILL", "type", 2)]
    public async Task Time_that_items_save_counts_however_they_are_used(string action, params object[] how)
    {
        Change(state =>
        {
            state.SetInt("bagView.item_list.SPDR1", 60);
            // A study that began now and ends in an hour; 60 hourglasses cover just that.
            state.SetSubJsonTree("maincity.building_list.20", JsonTree.Create("build_idu", "20", "build_id", "B19", "build_lv", 3,
                "tech_id", "DRILL", "tech_lv", 1, "study_time", Now, "end_time", Now + Span.Hour));
        });
        await Do(action, ["build_idu", "20", .. how]);
        // All three ways must count between 3,300 and 3,600 seconds, so up to five minutes may be
        // missing.
        Assert.InRange(Player.State.GetInt("growth_stat.204"), Span.Hour - 300, Span.Hour);
    }

    /// <summary>Energy comes back while a lord hunts again and again, and hunters who turn back bring theirs along.</summary>
    [Fact]
    public async Task A_lord_who_hunts_often_gets_his_energy_back()
    {
        // Seven minutes are less than the ten that one point of energy takes. Were the time since
        // the last point dropped at each hunt, none would ever come back.
        const int Often = 7 * Span.Minute, Hunts = 10;
        Change(state =>
        {
            (state["a_power"], state["a_power_t"]) = (50, Now);
            state.SetInt("bagView.item_list.MARCH_RECALL", Hunts);
        });
        var pos = (await Do("WorldwarAction.findPos", "map_tp", (int)MAP_TP.NPC, "map_lv", 1, "map_id", "")).GetSubJsonTree("pos")!;
        for (var i = 0; i < Hunts; i++)
        {
            Server.Clock.Skip(Often);
            // March and recall share one turn, so no energy can come back between the two readings
            // and the march itself must not raise it.
            Server.InTurn(() =>
            {
                var energy = Player.State.GetInt("a_power");
                Server.Hear("REQ_MARCH_OUT", Player, JsonTree.Create("k", 2, "x", pos["x"], "y", pos["y"],
                    "tp", (int)MARCH_TP.MARCH_TP_MONSTER, "formation", JsonTree.Create("soldier", Entry("S1", 6), "hero", Entry("H1", 0))));
                Assert.True(Player.State.GetInt("a_power") <= energy);
                // The march's id is made of the player's id and his counter of marches, so it
                // names the one just sent out.
                Server.Hear("REQ_MARCH_RECALL", Player,
                    JsonTree.Create("mId", $"{Player.Id}-{Player.Notes.GetInt("marches")}", "itemId", "MARCH_RECALL"));
            });
        }
        // 420 seconds times 10 hunts are 4,200, and at 600 a point that makes 7. The energy must
        // end at 56 or 57.
        const int Points = Often * Hunts / (10 * Span.Minute);
        Assert.InRange(Player.State.GetInt("a_power"), 50 + Points - 1, 50 + Points);
        // Hunts that were called back must leave nothing in this counter.
        Assert.Equal(0, Player.State.GetInt64("growth_stat.202"));

        static List<JsonTree> Entry(string id, int count) => [JsonTree.Create("k", id, "v", count)];
    }
}

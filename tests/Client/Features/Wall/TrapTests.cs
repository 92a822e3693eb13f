/*
 * Plays through the traps that stand before the wall, from being built and mended to being sped
 * up, called off and torn down. GivenWall prepares the state, then a test either taps through the
 * screens or calls City directly and lets the clock run. Building and repairing are timed work: a
 * batch is kept with its end_time, and its traps join the ready ones once that time has passed.
 * The tests therefore compare counts after a Wait or Step, in City, in the widgets or in Truth.
 */
namespace Crownmere.Tests;

/// <summary>Traps before the wall: built, worn out by an attack, and mended.</summary>
public sealed class TrapTests : GameTest
{
    const string Wall = "2";

    /// <summary>
    /// One Add makes a batch of two, and tearing one down leaves one. The T3 tap comes first
    /// because the wall stands at level 3 and the message asks for 5.
    /// </summary>
    [Fact]
    public void Traps_are_built_sped_up_torn_down_and_mended()
    {
        GivenWall();
        GoHome();
        Do(static _ => UICityDefenseWall.Show(Wall));
        Tap("trap_workshop");
        Tap("T3");
        Assert.Equal("Your wall needs level 5 for this trap.", Messages.Last());
        Tap("T2");
        Tap("Add");
        Tap("TrainingBtn");
        Assert.Equal("Caltrops: 2", Text("BuildQueueList/1/name"));
        Give("SPDX1", 1);
        Tap("UseItem");
        Tap("UseBtn");
        Tap("use");
        Step(1);
        Assert.Equal("Traps: 2/210", Text("trap_sum"));
        AssertInStep();

        Tap("T2");
        Tap("DestroyBtn");
        Tap("DestroyTrapBtn");
        Assert.True(Reads("Caltrops ×1"));
        Tap("OK");
        Assert.Equal("Ready: 1", Text("TrapNum"));
        Screens.CloseUI("TrapWorkShopUI");
        Screens.CloseUI("TrapWorkShop1UI");

        // The entry of T2 is replaced as a whole, so the trap that was still ready is now the
        // damaged one. The wall is shown again afterwards, before the repair is opened. With a
        // single damaged trap, the repair must end at sum 1 and hurt 0.
        Change(static state => state.SetSubJsonTree("wall_data.traps_list.T2", JsonTree.Create("sum", 0, "hurt", 1)));
        Do(static _ => UICityDefenseWall.Show(Wall));
        Tap("trap_repair");
        Tap("Add");
        Tap("RepairBtn");
        Step(3);
        Assert.Equal((1, 0), (City.GetTrapnum("T2"), Player.GetInt("wall_data.traps_list.T2.hurt")));
    }

    /// <summary>
    /// The bonus arrives while the speed-up page is open, so the page has to correct its own
    /// countdown. A bonus of 1 doubles the speed and halves what is left: with 100 seconds to go,
    /// the new reading may lie between 47 and 51, which leaves room for the time that passes
    /// meanwhile.
    /// </summary>
    [Fact]
    public void Whoever_is_about_to_speed_up_a_build_sees_what_a_bonus_leaves_of_it()
    {
        GivenWall();
        Given(static state => state.SetInt("techView.tech.DRILL", 1));
        GoHome();
        Do(City.WallView);
        Do(static then => City.TrainTraps(50, "T1", then, 0));
        UITrapWorkShop1.Show(EnumBuildName.Door, "3");
        Step(1);
        Tap("UseItem");
        var seconds = Left();
        Server.InTurn(() =>
        {
            Server.Players.Take(TheLord);
            Server.Tables["tolvar_technology"].SetSubJsonTree("1.DRILL.1.buff_effect", JsonTree.Create("10_spd_trap", 1f));
        });
        Settle();
        Assert.InRange(Left(), seconds / 2 - 3, seconds / 2 + 1);

        static int Left() => Screens.GetUI("UseSpeedItemUI")!.GetWidget<XCountdown>("Time").remainingSeconds;
    }

    /// <summary>
    /// Runs the same check on the repair page and then on the workshop, which opens on top of it.
    /// In each round one T1 becomes ready while 3 are chosen, and the choice must survive that
    /// refresh. The repair page stays open beneath, so its 3 can be mended at the end: of 5 damaged
    /// T2, 2 remain to choose from and 3 are ready.
    /// </summary>
    [Fact]
    public void How_many_traps_the_player_has_chosen_stays_when_others_are_ready()
    {
        GivenWall("T2");
        GoHome();
        Do(City.WallView);
        foreach (var open in (Action[])
            [static () => UITrapRepair.Show(EnumBuildName.Door, 3), static () => UITrapWorkShop.Show("T2", 0, 210)])
        {
            Do(static then => City.TrainTraps(1, "T1", then, 0));
            open();
            Step(0.3f);
            Bar().SetNum(3);
            // One second past the end, so that the batch is over and GetTrapdata has become null.
            Wait(City.GetTrapdata!.GetInt("end_time") - Now + 1);
            Assert.Equal((null, 3), (City.GetTrapdata, Bar().curNum));
        }
        Screens.CloseUI("TrapWorkShopUI");
        Tap("SpeedRepairBtn");
        Tap("btn");
        Step(1);
        // Afterwards nothing is chosen.
        Assert.Equal((0, 2, 3), (Bar().curNum, Bar().MaxNum, City.GetTrapnum("T2")));
        AssertInStep();

        // Takes the frontmost screen whose name starts with Trap, because in the second round both
        // pages are open and the workshop is the one in use.
        static XNumSelectProcessBar Bar() => FrontToBack.First(static screen => screen.Name.StartsWith("Trap"))
            .GetComponentInChildren<XNumSelectProcessBar>()!;
    }

    /// <summary>By the game's clock they are ready before the server answers.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Work_on_traps_that_is_called_off_at_the_last_moment_leaves_none(bool isBuild)
    {
        GivenWall("T2");
        Do(City.WallView);
        if (isBuild)
            Do(static then => City.TrainTraps(10, "T1", then, 0));
        else
            Do(static then => City.TrapsRepair(0, JsonTree.Create("T2", 3), then));
        // Stops two seconds before the end. The five seconds stepped after the cancelling then
        // carry the game's clock past end_time while the answer is held up by Lag.
        Wait(Player.GetInt($"wall_data.{(isBuild ? "train" : "repair")}_data.end_time") - Now - 2);
        Lag = 120;
        if (isBuild)
            City.CancelTrainTraps(null);
        else
            City.CancelTrapsRepair(null);
        Step(5);
        Lag = 0;
        Assert.Empty(Refused);
        // T2 began with none ready and five damaged, so zero shows for the repair, too, that
        // nothing was finished.
        Assert.Equal((0, 0), (City.GetTrapnum("T1"), City.GetTrapnum("T2")));
    }

    /// <summary>
    /// A second batch is refused while the first is under way. Once the time is up, tearing down
    /// must already count the finished ten, although nobody asked for the wall in between: 10 - 4 =
    /// 6. Asking for the wall again must give the same sum.
    /// </summary>
    [Fact]
    public void Traps_are_built_one_batch_after_the_other_and_torn_down()
    {
        GivenWall();
        Do(City.WallView);
        Do(static then => City.TrainTraps(10, "T1", then, 0));
        Do(static then => City.TrainTraps(10, "T1", then, 0));
        Assert.Equal(["Maincity_193"], Refused);

        Wait(City.GetTrapdata!.GetInt("end_time") - Now);
        Do(static then => City.DelTraps(4, "T1", then));
        Assert.Equal((6, null), (City.GetTrapnum("T1"), City.GetTrapdata));
        Do(City.WallView);
        Assert.Equal(6, City.GetAllTrapSum());
    }

    /// <summary>
    /// A batch and a repair run side by side and both end during the day that passes. Their traps
    /// must be there on coming home, whether or not the player was at home when the work began.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Traps_that_are_ready_count_whoever_looked_at_the_time(bool isAtHome)
    {
        GivenWall("T2");
        if (isAtHome)
            GoHome();
        Do(static then => City.TrainTraps(10, "T1", then, 0));
        Do(static then => City.TrapsRepair(0, JsonTree.Create("T2", 3), then));
        Wait(Span.Day);
        GoHome();
        Assert.Equal((10, 3), (City.GetTrapnum("T1"), City.GetTrapnum("T2")));
    }

    /// <summary>
    /// Each new piece of work follows a finished batch that has not been looked at. The batch must
    /// be added then, and not a second time later: 10 + 7 = 17, whereas counting the first batch
    /// twice would give 27.
    /// </summary>
    [Fact]
    public void Traps_that_are_ready_count_once_when_new_work_begins()
    {
        GivenWall("T2");
        Do(static then => City.TrainTraps(10, "T1", then, 0));
        Wait(Span.Day);
        Do(static then => City.TrainTraps(7, "T1", then, 0));
        Wait(Span.Day);
        Do(static then => City.TrapsRepair(0, JsonTree.Create("T2", 3), then));
        GoHome();
        Assert.Equal(17, City.GetTrapnum("T1"));
    }

    [Fact]
    public void A_kind_of_traps_that_was_set_back_to_none_is_not_repaired()
    {
        GivenWall("T1", "T2");
        GoHome();
        Do(City.WallView);
        UITrapRepair.Show(EnumBuildName.Door, 3);
        Step(1);
        // The rows come in an order that the test does not rely on, so the expected text takes its
        // key from rows[1].Soldier.
        var rows = Screens.FindUI("TrapRepairUI")!.GetComponentsInChildren<SoldierChoice>();
        rows[0].Choose(3);
        rows[0].Choose(0);
        rows[1].Choose(2);
        Tap("RepairBtn");
        // Compares the whole list as text, so that an entry of 0 for the first row would fail as
        // well.
        Assert.Equal($"{{\"{rows[1].Soldier}\":2}}", Truth.GetTree("wall_data.repair_data.traps_list").ToString());
    }

    /// <summary>A wall that is high enough for two kinds of traps, goods for more of them, and five damaged ones of some kinds.</summary>
    void GivenWall(params string[] damaged) => Given(state =>
    {
        // Level 3 allows T1 and T2 but lies below the 5 that T3 needs, which the first test
        // depends on.
        state.SetInt($"maincity.building_list.{Wall}.build_lv", 3);
        state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 90000, "R", 90000, "G", 90000, "S", 90000, "I", 9000, "D", 9000));
        // No trap of these kinds is ready at the start, so a later count is exactly the number
        // that was mended.
        foreach (var trap in damaged)
            state.SetSubJsonTree("wall_data.traps_list." + trap, JsonTree.Create("sum", 0, "hurt", 5));
    });
}

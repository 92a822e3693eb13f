/*
 * Trains, promotes, heals and dismisses soldiers through the city's methods, without opening the
 * screens for it. The constructor gives every test the same city with a barracks, two hospitals
 * and plenty of resources, and the lord owns 20 soldiers of kind S1 from the start. Do starts a
 * request and hands it the callback, and Wait lets the time of a batch pass. Tests that change the
 * army end with AssertArmyAsOnServer or AssertInStep, which catches a client that has counted
 * differently from the server. The squares of the parade ground and the choice of speed-up items
 * are checked as calculations of their own.
 */
namespace Crownmere.Tests;

public sealed class ArmyTests : GameTest
{
    const string Barracks = "41", Hospital = "64";

    /// <summary>
    /// Place writes the buildings directly into the state, so nothing has to be built or waited
    /// for. The second hospital at 65 is there for the test that tries to use two at once.
    /// </summary>
    public ArmyTests() => Given(state =>
    {
        Place(state, Barracks, "B7", 10);
        Place(state, Hospital, "B17", 1);
        Place(state, "65", "B17", 1);
        state.SetInt("maincity.building_list.1.build_lv", 12);
        state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 900000, "R", 900000, "S", 900000, "I", 900000, "D", 90000));
    });

    [Fact]
    public void Soldiers_are_trained_and_wait_to_be_collected()
    {
        // The time of a batch is the number of soldiers times the time for one, and the caller
        // passes it along with the request.
        var time = 10 * ConfigManager.GetConfig("soldier", "S1")!.GetInt("train_time");
        Do(cb => City.TrainSoldierBuilding("S1", Barracks, 10, time, ZemCityController.TrainSoldierType.Normal, cb));
        Assert.True(City.IsSoldierTraining(Barracks, false));
        // Collecting before the time is up is refused, and the 20 soldiers of the beginning remain
        // the only ones.
        Assert.Equal("msg_code_412", Do(cb => City.TrainSoldierBuildingEnd(0, Barracks, cb))!.GetString("error"));
        Assert.Equal(20, City.GetSoldierCurNum("S1"));

        Wait(time);
        // The last argument chooses the question: false asks for a batch that is still running,
        // true for one that is finished and waits to be collected.
        Assert.Equal((false, true), (City.IsSoldierTraining(Barracks, false), City.IsSoldierTraining(Barracks, true)));
        Do(cb => City.TrainSoldierBuildingEnd(0, Barracks, cb));
        Do(cb => City.TrainSoldierBuilding("S1", Barracks, 5, 0, ZemCityController.TrainSoldierType.UseDiamond, cb));
        // 20 at the start, 10 collected and 5 for diamonds make 35. The batch for diamonds leaves
        // nothing to collect.
        Assert.Equal((35, false), (City.GetSoldierCurNum("S1"), City.IsSoldierTraining(Barracks, true)));
        // The task counts those who were trained, 10 + 5, and not the 20 whom he had before.
        Assert.Equal(15, Actor.GetTaskController().GetGrowTaskProcessValue(TASK_SUB_TYPE.TRAINING_SOLIDER, "S1"));
        AssertArmyAsOnServer();
    }

    [Fact]
    public void Items_shorten_a_training_or_end_it()
    {
        Do(cb => City.TrainSoldierBuilding("S6", Barracks, 60, 540, ZemCityController.TrainSoldierType.Normal, cb));
        var end = City.GetBuildingTrainData(Barracks)!.GetInt("time");
        Do(cb => City.AccelTrainSoldier("SPDT1", 1, Barracks, 13, new(null, cb)));
        // One SPDT1 takes a minute off the end.
        Assert.Equal(end - 60, City.GetBuildingTrainData(Barracks)!.GetInt("time"));

        // Nine minutes take more than the bag holds; the batch stays and ends sooner.
        Given(state => state.SetSubJsonTree("bagView.item_list", JsonTree.Create("SPDT2", 1)));
        // About 480 seconds are left and an SPDT2 takes 300, so one of them can't end the training
        // and about 180 seconds remain.
        Do(cb => City.TrainSoldierBuildingEnd(2, Barracks, cb));
        Assert.True(City.IsSoldierTraining(Barracks, false));
        Given(state => state.SetSubJsonTree("bagView.item_list", JsonTree.Create("SPDT2", 5)));
        Do(cb => City.TrainSoldierBuildingEnd(2, Barracks, cb));
        Assert.Equal((60, false), (City.GetSoldierCurNum("S6"), City.IsSoldierTraining(Barracks, true)));
        AssertArmyAsOnServer();
    }

    [Fact]
    public void Hourglasses_for_soldiers_leave_the_masons_at_their_barracks_alone()
    {
        Do(cb => City.UpgradeBuilding("B7", Barracks, cb));
        Do(cb => City.TrainSoldierBuilding("S6", Barracks, 60, 540, ZemCityController.TrainSoldierType.Normal, cb));
        // The building and the training at the same barracks have an end each; both are read
        // before the item is used, because only the second may move.
        var (built, trained) = Ends();
        Do(cb => City.AccelTrainSoldier("SPDA1", 1, Barracks, 13, new(null, cb)));
        Assert.Equal((built, trained - 60), Ends());
        AssertInStep();

        static (int, int) Ends() => (City.GetBuildQueueData(Barracks)!.GetInt("time"), City.GetBuildingTrainData(Barracks)!.GetInt("time"));
    }

    [Fact]
    public void Soldiers_become_better_ones()
    {
        Do(cb => City.UpgradeSoldier(0, "S1", "S6", 8, Barracks, cb));
        Assert.True(City.IsSoldierUpgrading(Barracks, out var batch, false));
        // The eight leave S1 at once, 20 - 8 = 12, but don't count as S6 until the batch is
        // collected.
        Assert.Equal((12, 0, 8), (City.GetSoldierCurNum("S1"), City.GetSoldierCurNum("S6"), batch!.GetInt("num")));

        Wait(batch.GetInt("total_time"));
        Do(cb => City.FinishSoldierUp(Barracks, 0, cb));
        // A first argument of 1 promotes at once, without a batch: 12 - 2 = 10 of S1 remain, and
        // S6 has 8 + 2 = 10.
        Do(cb => City.UpgradeSoldier(1, "S1", "S6", 2, Barracks, cb));
        Assert.Equal((10, 10), (City.GetSoldierCurNum("S1"), City.GetSoldierCurNum("S6")));
        AssertArmyAsOnServer();
    }

    [Fact]
    public void The_wounded_are_healed_or_dismissed()
    {
        // The sum covers the healthy and the wounded, 60 + 40 = 100, and cnum counts those under
        // treatment. Numbers that don't add up would spoil the results below.
        Given(state =>
            state.SetSubJsonTree("soldier_list.S1", JsonTree.Create("soldier_id", "S1", "sum", 100, "hurt", 40, "curnum", 60, "cnum", 0)));
        var hospital = Game.Hospital;
        Do(cb => hospital.TreatHurtSoldier(0, Hospital, JsonTree.Create("S1", 20), cb));
        Assert.Equal(Hospital, City.GetSoldierIntreatmentInfo()!.GetString("idu"));
        Do(cb => hospital.TreatHurtSoldier(0, "65", JsonTree.Create("S1", 5), cb));
        // While the first hospital treats 20, the second gets nobody: the count is still 20 and
        // not 25.
        Assert.Equal(20, Truth.GetInt("soldier_list.S1.cnum"));
        Assert.Equal("msg_code_4", Do(cb => hospital.TreatSoldierFinish(0, Hospital, new(null, cb)))!.GetString("error"));

        City.RemoveBuilding("B17", Hospital, null);
        Settle();
        // A hospital with patients can't be pulled down.
        Assert.Equal("Maincity_171", Refused.Last());
        Wait(Player.GetInt($"maincity.building_list.{Hospital}.curetime") - Now);
        Do(cb => hospital.TreatSoldierFinish(0, Hospital, new(null, cb)));
        Do(cb => hospital.TreatHurtSoldier(1, Hospital, JsonTree.Create("S1", 5), cb));
        // 60 healthy, 20 healed after the wait and 5 healed at once make 85, and 15 wounded are
        // left.
        Assert.Equal((85, 85, null), (City.GetSoldierCurNum("S1"), City.GetSoliderCount("S1"), City.SelectHospital()));

        Do(cb => City.DeleteSoldier("S1", 10, 1, cb));
        Do(cb => City.DeleteSoldier("S1", 25, 0, cb));
        // The third argument tells who goes: 1 takes 10 of the 15 wounded, 0 takes 25 of the 85
        // healthy. That leaves 60 healthy and 5 wounded, 65 in all.
        Assert.Equal((60, 60, 65), (City.GetSoldierCurNum("S1"), City.GetSoliderCount("S1"), Player.GetInt("soldier_list.S1.sum")));
        AssertArmyAsOnServer();
    }

    /// <summary>
    /// A square holds up to nine figures. 5000 soldiers give 50 figures, one for a hundred, and 950
    /// are rounded up to ten. Large armies are cut down: 100000 stop at twelve full squares, and
    /// 9000 among 80000 get a single square instead of 90 figures.
    /// </summary>
    [Theory]
    [InlineData(950, 950, "9 1")]
    [InlineData(50, 100, "1")]
    [InlineData(5000, 10000, "9 9 9 9 9 5")]
    [InlineData(100000, 100000, "9 9 9 9 9 9 9 9 9 9 9 9")]
    [InlineData(9000, 80000, "9")]
    public void Squares_show_the_size_of_the_army(int soldiers, int army, string figures)
    {
        var squares = ZemCityController.CalcSoldierSquareData(ZemCityController.SoldierType.archer, soldiers, army);

        Assert.Equal(figures, string.Join(' ', squares.Select(square => square.number)));
    }

    [Fact]
    public void The_parade_ground_follows_the_army()
    {
        Do(cb => City.TrainSoldierBuilding("S5", Barracks, 30, 0, ZemCityController.TrainSoldierType.UseDiamond, cb));

        // Neither the 20 soldiers of the beginning nor the 30 new ones reach a hundred, so both
        // kinds show one figure.
        Assert.Equal([new(ZemCityController.SoldierType.pikeman, 1), new(ZemCityController.SoldierType.infantry, 1)],
            ZemCityController.soldierSquares);
    }

    /// <summary>
    /// In a plan, a minus is spent and a plus is given back as change. For 700 seconds, three SPDT2
    /// of 300 are 900: the 200 too many return as three SPDT1 of a minute and one SPDT6 for the
    /// last 20 seconds. With SPDT1 in the bag, two of each make 720 and just the 20 seconds return.
    /// If the bag can't cover the time, as with 900 of 1000 seconds, it is emptied and there is no
    /// change.
    /// </summary>
    [Theory]
    [InlineData(700, "SPDT2 3", "SPDT2 -3, SPDT1 3, SPDT6 1")]
    [InlineData(700, "SPDT2 3, SPDT1 9", "SPDT2 -2, SPDT1 -2, SPDT6 1")]
    [InlineData(1000, "SPDT2 3, SPDA1 9", "SPDT2 -3, SPDA1 -2, SPDT6 1")]
    [InlineData(1000, "SPDT2 3", "SPDT2 -3")]
    [InlineData(100, "", "")]
    [InlineData(240, "SPDA6 1, SPDA1 9", "SPDA1 -4")] // Nobody breaks a day for four minutes,
    [InlineData(240, "SPDT5 1, SPDA1 9", "SPDA1 -4")] // nor eight hours that are only good for this.
    [InlineData(18000, "SPDT5 1, SPDA4 9", "SPDT5 -1, SPDT1 180")] // But what helps anywhere isn't spent in their place.
    [InlineData(3300, "SPDT4 1, SPDT2 3", "SPDT4 -1, SPDT1 5")]
    public void A_plan_spends_no_more_items_than_a_training_needs(int seconds, string bag, string plan)
    {
        SetsByHand("bagView");
        var items = new JsonTree();
        // An empty text yields no entries and so an empty bag, which is the case that expects an
        // empty plan.
        foreach (var item in bag.Split(", ", StringSplitOptions.RemoveEmptyEntries))
            items[item.Split(' ')[0]] = int.Parse(item.Split(' ')[1]);
        Player.SetSubJsonTree("bagView.item_list", items, true);

        Assert.Equal(plan, string.Join(", ", City.CheckTrainItems(seconds).Select(entry => $"{entry["id"]} {entry["num"]}")));
    }

    static void Place(JsonTree state, string place, string kind, int level) =>
        state.SetSubJsonTree($"maincity.building_list.{place}", JsonTree.Create("build_idu", place, "build_id", kind, "build_lv", level));

    /// <summary>
    /// Notes down the army as the client has counted it, then logs in again, which loads it from
    /// the server, and compares. The first text must be made before LogIn, since afterwards the
    /// client's own count is gone.
    /// </summary>
    void AssertArmyAsOnServer()
    {
        var mine = Army();
        LogIn();
        Assert.Equal(Army(), mine);

        // Sorted by id, so that the order in which soldiers were added makes no difference.
        static string Army() => string.Join(' ', City.SoldierList.Select(pair => pair.Value).OfType<JsonTree>()
            .OrderBy(soldiers => soldiers.GetString("soldier_id"), StringComparer.Ordinal)
            .Select(soldiers =>
                $"{soldiers["soldier_id"]}:{soldiers.GetInt("sum")}/{soldiers.GetInt("hurt")}/{soldiers.GetInt("curnum")}"));
    }
}

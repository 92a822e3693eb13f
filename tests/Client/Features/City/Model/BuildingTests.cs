/*
 * Takes buildings through upgrades, new builds, harvests, speed-ups and hired queues, and compares
 * what the client shows with what the server holds. Most tests set a state with Given or GrowTo,
 * start work through Upgrade, let time pass with Wait, and then check the level together with the
 * number of idle queues. That pair matters because a finished build must both raise the level and
 * free its queue. AssertSameAsServer ends some tests with a new log-in, to catch levels that the
 * client reckoned wrongly.
 */
namespace Crownmere.Tests;

public sealed class BuildingTests : GameTest
{
    /// <summary>
    /// Keys of maincity.building_list: the castle B1 stands at 1 and a B6 at 61, while 63 is empty
    /// until a test builds there.
    /// </summary>
    const string Castle = "1", Farm = "61", Plot = "63";

    [Fact]
    public void An_upgrade_shows_the_old_level_until_its_time_is_over()
    {
        // The castle reaches level 3 only with the farm at level 2, so the second upgrade below
        // would be refused without this.
        Given(state => state.SetInt("maincity.building_list.61.build_lv", 2));
        var wood = City.SelfRes.GetInt64("W");
        Upgrade("B1", Castle);
        Assert.True(City.SelfRes.GetInt64("W") < wood);
        // Ends the first build ahead of its time, which frees the only queue for the next one.
        Do(cb => City.FreeBuildBuilding(Castle, cb));
        Assert.Equal((2, 1), (City.castleLevel, City.GetIdleBuildingQueue()));

        Upgrade("B1", Castle);
        var seconds = Row("B1", 3).GetInt("need_time");
        // The stored time is the moment of the end, not a duration, so Now is taken off. A second
        // either way allows for the time the request takes.
        Assert.InRange(City.TryGetBuildOnUpgradeQueenData(Castle)!.GetInt("time") - Now, seconds - 1, seconds + 1);
        Assert.Equal((2, 0), (City.castleLevel, City.GetIdleBuildingQueue()));
        Assert.Equal(ZemCityController.BuildButton.SpeedUp, City.GetUpgradeBuildBtnState(Castle));

        // A new log-in knows of the running build too.
        LogIn();
        Assert.Equal(2, City.castleLevel);
        Wait(seconds);
        // Nothing here asks for the finish: the client has to end the build by itself when the
        // time is over.
        Assert.Equal((3, 1), (City.castleLevel, City.GetIdleBuildingQueue()));
        Assert.Contains(Localization.Get("build_complete", 3, Localization.Get("build_name_B1")), Messages);
    }

    [Fact]
    public void A_field_is_built_harvested_and_torn_down()
    {
        Assert.Equal(Plot, City.FindBuild("B6", newBuild: true));
        Do(cb => City.AddBuilding("B6", Plot, cb));
        // While the first build runs the place is taken but its level is still 0.
        Assert.Equal((0, true), (City.GetBuildLvByIdu(Plot), City.IsBuilding("B6")));
        Wait(Row("B6", 1).GetInt("need_time"));
        Assert.Equal(1, City.GetBuildLvByIdu(Plot));
        // The farm at 61 and the new one at 63.
        Assert.Equal(2, City.GetBuildNumOfLv("B6", 1));

        Wait(600);
        var food = City.SelfRes.GetInt64("R");
        var harvest = Do(cb => City.GetBuildingResource([61, 63], cb))!;
        // The reply lists the yield by place, and the stock must grow by exactly the sum of both.
        Assert.Equal(food + harvest.GetInt64("build_list_win.61.R") + harvest.GetInt64("build_list_win.63.R"), City.SelfRes.GetInt64("R"));
        // A harvest starts the count anew, so the start time moves to the moment of the harvest.
        Assert.InRange(Now - Player.GetInt("maincity.building_list.63.start_time"), 0, 1);

        Do(cb => City.RemoveBuilding("B6", Plot, cb));
        Assert.Null(City.GetBuildByIdu(Plot));
        AssertSameAsServer("maincity.building_list");
    }

    [Fact]
    public void Diamonds_and_items_shorten_a_build_or_end_it()
    {
        Given(state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetInt("maincity.building_list.2.build_lv", 7);
            state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 900000, "R", 900000, "S", 900000, "I", 900000, "D", 90000));
        });
        Upgrade("B2", "2");
        var end = City.TryGetBuildOnUpgradeQueenData("2")!.GetInt("time");
        // Two items bring the end forward by 120 seconds, 60 for one, and 8 remain.
        Do(cb => City.AccelBuildingUpgrade("SPDB1", 2, "2", 15, new(null, cb)));
        Assert.Equal((end - 120, 8), (City.GetBuildQueueData("2")!.GetInt("time"), City.ZemItemList.GetInt("SPDB1")));

        // This call ends the running build at level 8. The next one finds no build running and
        // lifts the building straight to 9.
        Do(cb => City.BuildingDiamondBuild("2", 1, cb));
        Assert.Equal((8, 1), (City.GetBuildLvByIdu("2"), City.GetIdleBuildingQueue()));
        Do(cb => City.BuildingDiamondBuild("2", 1, cb));
        Assert.Equal(9, City.GetBuildLvByIdu("2"));

        // With so many items nothing is left, and what the player has for free isn't waited for.
        Wait(1);
        Upgrade("B20", "23");
        Do(cb => City.AccelUseSpeedItems(1, 15, 2, "23", cb));
        Wait(1);
        Assert.Equal((2, 1), (City.GetBuildLvByIdu("23"), City.GetIdleBuildingQueue()));
        AssertSameAsServer("maincity.building_list");
    }

    [Fact]
    public void Work_that_goes_on_ends_sooner_when_a_bonus_begins()
    {
        Given(static state =>
        {
            state.SetInt("techView.tech.DRILL", 1);
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetInt("maincity.building_list.2.build_lv", 7);
            state.SetSubJsonTree("maincity.building_list.41",
                JsonTree.Create("build_idu", "41", "build_id", "B22", "build_lv", 1, "start_time", 0));
            state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 900000, "R", 900000, "S", 900000, "I", 900000, "G", 900000));
            state.GetSubJsonTree("bagView.item_list")!.Merge(JsonTree.Create("MAT_ORE1", 100, "MAT_LEATHER1", 100));
        });
        Upgrade("B2", "2");
        Do(static cb => Actor.GetComponent<EquipController>()!.EquipForging(EquipController.WithGold, "EQ1_1", cb, false));
        // Both remaining times are taken before the bonus begins, as the measure for the shorter
        // ones below.
        var (build, smith) = (City.GetBuildQueueActiveTime(1), Player.GetInt("maincity.building_list.41.eq_f_t") - Now);

        // The bonus is put into the server's own table, under a technology the player already has,
        // so the client can learn of it only from the server.
        Server.InTurn(() =>
        {
            Server.Players.Take(TheLord);
            Server.Tables["tolvar_technology"].SetSubJsonTree("1.DRILL.1.buff_effect",
                JsonTree.Create("10_spd_build", 1f, "10_forging_time", 1f));
        });
        AssertInStep();
        // A bonus of 1 doubles the speed and halves what is left: 600 seconds would become 298 to
        // 301 within these bounds.
        Assert.InRange(City.GetBuildQueueActiveTime(1), build / 2 - 2, build / 2 + 1);
        Assert.InRange(Player.GetInt("maincity.building_list.41.eq_f_t") - Now, smith / 3, smith * 2 / 3);
        // It is done as soon as the new time is over, and nobody has to look for it.
        Wait(Math.Max(build, smith) / 2 + 2);
        Assert.Equal((8, 1), (City.GetBuildLvByIdu("2"), City.GetIdleBuildingQueue()));
    }

    [Fact]
    public void A_second_queue_can_be_hired()
    {
        GrowTo(2);
        Upgrade("B2", "2");
        Upgrade("B6", Farm);
        // The first build holds the only queue, so the farm is turned away, and Upgrade leaves the
        // refusal here to be read.
        Assert.Equal(["msg_buildQueue_full"], Refused);

        Assert.True(City.CanBuyBuildQueue);
        Do(cb => City.BuySecondQueue("BUILD_HIRE", 1, 1, cb));
        Upgrade("B6", Farm);
        // The farm runs in queue 2, no queue is idle, and a further one can't be bought.
        Assert.Equal((2, 0, false), (City.GetBuildQueue(Farm), City.GetIdleBuildingQueue(), City.CanBuyBuildQueue));
        // The hired queue must stay active for longer than the farm needs, or it would end under
        // the running build.
        Assert.True(City.GetBuildQueueActiveTime(2) > Row("B6", 2).GetInt("need_time"));
        Wait(600);
        Assert.Equal((2, 2), (City.GetBuildLvByIdu("2"), City.GetBuildLvByIdu(Farm)));
    }

    [Fact]
    public void A_finish_that_comes_too_early_is_tried_again()
    {
        Given(state => state.SetInt("maincity.building_list.61.build_lv", 2));
        Upgrade("B1", Castle);
        Do(cb => City.FreeBuildBuilding(Castle, cb));
        Upgrade("B1", Castle);
        var seconds = Row("B1", 3).GetInt("need_time");

        // The client believes that the time is over.
        City.SetTiemrFreeBuilding(Castle, Now);
        // Nothing is asked for here; it only gives the early finish and its answer time to pass.
        Do(_ => { });
        Assert.Equal(2, City.castleLevel);
        // The false end set above must have given way to the real one, less the few seconds gone
        // by.
        Assert.InRange(City.GetBuildQueueActiveTime(1), seconds - 3, seconds);
        Wait(seconds);
        Assert.Equal(3, City.castleLevel);
    }

    /// <summary>Builders go on to the next place before the game has heard that they are done with the last one.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_queue_with_new_work_ends_both_in_their_time(bool isAsked)
    {
        GrowTo(3);
        Upgrade("B6", Farm);
        // Only the clock and the server move on, so the server has finished the farm while the
        // client still takes it for running.
        Clock.Advance(Row("B6", 2).GetInt("need_time"));
        Server.Tick();
        // Called without Do, so that the new work starts before the client has caught up with the
        // finished farm.
        City.UpgradeBuilding("B2", "2", null);
        if (isAsked)
            City.FreeBuildBuilding(Farm);
        Wait(1);
        // The late news of the farm may raise only the farm. It must neither lift B2 early nor
        // free the queue that B2 now holds.
        Assert.Equal((2, 1, 0), (City.GetBuildLvByIdu(Farm), City.GetBuildLvByIdu("2"), City.GetIdleBuildingQueue()));
        Wait(Row("B2", 2).GetInt("need_time"));
        Assert.Equal((2, 1), (City.GetBuildLvByIdu("2"), City.GetIdleBuildingQueue()));
    }

    /// <summary>
    /// A reply can hold a level that isn't to be shown yet. At 40 a star is full, so 39 is shown
    /// and 40 is kept as the tip; at 41 with a build begun, the level before it is shown and no tip
    /// is kept.
    /// </summary>
    [Theory]
    [InlineData("B7", 40, false, 39, 40)] // a new star waits for its tip
    [InlineData("B7", 41, false, 41, 0)]
    [InlineData("B7", 41, true, 40, 0)]
    [InlineData("B32", 40, false, 40, 0)] // the first level of the star tower
    [InlineData("B7", 30, false, 30, 0)]
    public void A_building_from_a_reply_shows_its_level(string kind, int level, bool hasBegun, int shown, int tip)
    {
        var changes = new JsonTree();
        ZemCityController.UpdateBuildingInfo(changes, JsonTree.Create("build_idu", "9", "build_id", kind, "build_lv", level), hasBegun);

        Assert.Equal((shown, tip), (changes["maincity.building_list.9.build_lv"], changes["maincity.building_list.9.tips"] ?? 0));
    }

    [Fact]
    public void A_refreshed_city_holds_running_builds_back_once()
    {
        Upgrade("B1", Castle);
        // Fresh data comes in on every round and the running build is taken off it again. Taken
        // off twice, level 1 would read 0.
        for (var i = 0; i < 3; i++)
        {
            City.GetMainCity();
            Do(_ => { });
            Assert.Equal(1, City.castleLevel);
        }
        // The soldiers must not add up over the three refreshes either.
        Assert.Equal(20, City.GetSoldierCurNum("S1"));
    }

    [Fact]
    public void Things_are_drawn_from_the_back_to_the_front()
    {
        var places = Game.Plots;

        // A greater index lies further to the front. A place may have a name instead of a number,
        // and an unknown one gives -1.
        Assert.True(places.GetBuildingPosSortIndex("88") > places.GetBuildingPosSortIndex("48"));
        Assert.True(places.GetBuildingPosSortIndex("cart") >= 0);
        Assert.Equal(-1, places.GetBuildingPosSortIndex("999"));
    }

    void Upgrade(string kind, string place) => Do(cb => City.UpgradeBuilding(kind, place, cb));

    /// <summary>What the client reckons by itself must be what the next log-in brings.</summary>
    void AssertSameAsServer(string path)
    {
        // Must be read before the log-in, which brings the server's data in place of the client's.
        // Only places and build levels are compared, in their order.
        var mine = Levels();
        LogIn();
        Assert.Equal(Levels(), mine);

        string Levels() =>
            string.Join(' ', Player.GetSubJsonTree(path)!.Select(pair => $"{pair.Key}:{((JsonTree)pair.Value!).GetInt("build_lv")}"));
    }
}

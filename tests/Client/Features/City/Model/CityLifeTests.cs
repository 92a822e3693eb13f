namespace Crownmere.Tests;

/// <summary>The wall, the refuge, the allies and what comes from outside.</summary>
public sealed class CityLifeTests : GameTest
{
    [Fact]
    public void Traps_are_built_counted_and_torn_down()
    {
        Given(state => state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 900000, "R", 900000, "S", 900000, "I", 900000)));
        Do(City.WallView);
        Do(cb => City.TrainTraps(10, "T1", cb, 0));
        Do(cb => City.TrainTraps(10, "T1", cb, 0));
        Assert.Equal(["Maincity_193"], Messages);

        Wait(City.GetTrapdata!.GetInt("end_time") - Now);
        Do(cb => City.DelTraps(4, "T1", cb));
        Assert.Equal((6, null), (City.GetTrapnum("T1"), City.GetTrapdata));
        Do(City.WallView);
        Assert.Equal(6, City.GetAllTrapSum());
    }

    [Fact]
    public void The_wall_is_mended_and_the_masons_rest()
    {
        Do(City.WallView);
        Change(static state => state.SetInt("wall_data.wall_info.hp", 100));
        Do(City.WallRepqir);
        var mended = City.Wall_data!.GetInt("wall_info.hp");
        Assert.Equal(100 + Row("B2", 1).GetInt("effect.durability"), mended);
        Assert.Equal("msg_code_4", Do(City.WallRepqir)!.GetString("msg"));
        Assert.Equal(mended, City.Wall_data!.GetInt("wall_info.hp"));

        Give("SPDW3", 1);
        Do(cb => City.AccelWallRepair("SPDW3", 1, "2", 150, new(null, cb)));
        Do(City.WallRepqir);
        Assert.True(City.Wall_data!.GetInt("wall_info.hp") > mended);
        AssertInStep();
    }

    [Fact]
    public void Soldiers_hide_and_come_home()
    {
        Do(cb => City.SoldierSetRefuge(1, JsonTree.Create("soldier", JsonTree.Create("S1", 15), "lord", 1), cb));
        Assert.Equal((5, 15), (City.GetSoldierCurNum("S1"), City.shelterData!.GetInt("soldier.S1")));
        AssertInStep();
        Do(City.ShelterGoHome);
        Assert.Equal((20, null), (City.GetSoldierCurNum("S1"), City.shelterData));

        // It has no room for a whole army.
        var most = City.maxArmySize;
        Given(state => state.SetInt("soldier_list.S1.curnum", most + 1));
        Do(cb => City.SoldierSetRefuge(1, JsonTree.Create("soldier", JsonTree.Create("S1", most + 1)), cb));
        Assert.Null(City.shelterData);
        Do(cb => City.SoldierSetRefuge(1, JsonTree.Create("soldier", JsonTree.Create("S1", most)), cb));
        Assert.Equal(1, City.GetSoldierCurNum("S1"));
    }

    [Fact]
    public void An_ally_shortens_a_build()
    {
        Do(cb => City.UpgradeBuilding("B1", "1", cb));
        Player.SetSubJsonTree("group", JsonTree.Create("gid", "7"), true);
        Player.SetSubJsonTreeList($"group.help_list.{City.lord!.GetString("uidk")}", [JsonTree.Create("type", 1, "idu", "1")], true);
        var end = City.GetBuildQueueData("1")!.GetInt("time") - 5;
        // A name made of six letters must not become a colour.
        var news = JsonTree.Create("info", JsonTree.Create("type", 1, "idu", "1", "end_time", end, "name", "FACADE", "b_id", "B1",
            "b_lv", 2));

        Actor.GetComponent<ZemMsgDispatch>()!.Dispatch(1118, JsonTree.Create("msg", news.ToString()));
        Step();

        Assert.Equal(end, City.GetBuildQueueData("1")!.GetInt("time"));
        Assert.Contains("[FACADE]", Markup.Strip(Messages.Single()));
        Wait(end - Now);
        Assert.Equal(2, City.castleLevel);
        Assert.Empty(Player.GetSubJsonTreeList($"group.help_list.{City.lord!.GetString("uidk")}"));
    }

    [Theory]
    [InlineData(1, 1, 1, 0, false)]
    [InlineData(2, 0, 0, 0, true)]
    [InlineData(3, 0, 0, 1, false)] // told when the player is back in the city
    public void News_from_outside(int message, int fire, int fireTip, int moved, bool hasGift)
    {
        Actor.GetComponent<ZemMsgDispatch>()!.Dispatch(1126, JsonTree.Create("msg", message));
        Do(_ => { });

        Assert.Equal((fire, fireTip, moved, hasGift), (Player.GetInt("wall_fire_tips"), Player.GetInt("wall_data.fire_tips"),
            Player.GetInt("wall_data.rand_city_tips"), Actor.GetCompensationController().isHaveCompensation));
    }

    [Fact]
    public void Things_are_drawn_from_the_back_to_the_front()
    {
        var places = Actor.GetBuildingController();

        Assert.True(places.GetBuildingPosSortIndex("88") > places.GetBuildingPosSortIndex("48"));
        Assert.True(places.GetBuildingPosSortIndex("cart") >= 0);
        Assert.Equal(-1, places.GetBuildingPosSortIndex("999"));
    }

    [Fact]
    public void A_lord_rises_with_his_experience()
    {
        var levels = ConfigManager.GetConfig("lord_exp")!;
        City.AddLordExpData(levels.GetInt("3"));

        var lord = Actor.GetMainActorController();
        Assert.Equal((3, 1, true), (lord.level, lord.lastLordLv, lord.needShowLvUp));

        // He hears of all his new levels when he comes home.
        City.AddLordExpData(levels.GetInt("4") - levels.GetInt("3"));
        Assert.Equal((4, 1), (lord.level, lord.lastLordLv));
    }
}

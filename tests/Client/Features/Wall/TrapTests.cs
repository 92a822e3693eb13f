namespace Crownmere.Tests;

/// <summary>Traps before the wall: built, worn out by an attack, and mended.</summary>
public sealed class TrapTests : GameTest
{
    const string Wall = "2";

    [Fact]
    public void The_wall_grows_with_its_level_while_no_screen_asks_for_it()
    {
        GoHome();
        // What is damaged stays so, and what comes on top is new.
        Change(static state => state.SetInt64("wall_data.wall_info.hp", 40));
        LogIn();
        var (left, full) = (Player.GetInt64("wall_data.wall_info.hp"), Player.GetInt64("wall_data.wall_info.max_hp"));
        Change(static state => state.SetInt($"maincity.building_list.{Wall}.build_lv", 4));
        Settle();
        var growth = ZemCityController.GetBuildingCfg("B2", 4)!.GetInt64("effect.wall_durability") - full;
        Assert.True(growth > 0);
        Assert.Equal((left + growth, full + growth),
            (Player.GetInt64("wall_data.wall_info.hp"), Player.GetInt64("wall_data.wall_info.max_hp")));
    }

    [Fact]
    public void What_is_left_of_the_wall_stands_however_often_its_lord_takes_off_his_helmet()
    {
        Given(static state =>
        {
            (state["lord.lv"], state["lord.exp"]) = (60, Game.Tables["lord_exp"].GetInt64("60"));
            state.SetSubJsonTree("lord.equip_on.1", JsonTree.Create("eq_idu", "helmet", "id", "EQ1_6"));
        });
        Change(static state => state.SetInt64("wall_data.wall_info.hp", 40));
        for (var i = 0; i < 3; i++)
        {
            Do(static then => Actor.GetEquipController().OffLordEquip(1, "helmet", then));
            Assert.InRange(Truth.GetInt64("wall_data.wall_info.hp"), 1, 39);
            Do(static then => Actor.GetEquipController().SetLordEquip("helmet", then, false));
            Assert.Equal(40, Truth.GetInt64("wall_data.wall_info.hp"));
        }
        AssertInStep();
    }

    [Fact]
    public void Traps_are_built_sped_up_torn_down_and_mended()
    {
        Given(static state =>
        {
            state.SetInt($"maincity.building_list.{Wall}.build_lv", 3);
            state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 90000, "R", 90000, "G", 90000, "S", 90000, "I", 9000, "D", 9000));
        });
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
        Tap("Reduce");
        Tap("DestroyTrapBtn");
        Assert.Equal("Ready: 1", Text("TrapNum"));
        Screens.CloseUI("TrapWorkShopUI");
        Screens.CloseUI("TrapWorkShop1UI");

        Change(static state => state.SetSubJsonTree("wall_data.traps_list.T2", JsonTree.Create("sum", 0, "hurt", 1)));
        Do(static _ => UICityDefenseWall.Show(Wall));
        Tap("trap_repair");
        Tap("Add");
        Tap("RepairBtn");
        Step(3);
        Assert.Equal((1, 0), (City.GetTrapnum("T2"), Player.GetInt("wall_data.traps_list.T2.hurt")));
        AssertInStep();
    }

    [Fact]
    public void How_many_traps_the_player_has_chosen_stays_when_others_are_ready()
    {
        Given(static state =>
        {
            state.SetInt($"maincity.building_list.{Wall}.build_lv", 3);
            state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 90000, "R", 90000, "G", 90000, "S", 90000, "I", 9000, "D", 9000));
            state.SetSubJsonTree("wall_data.traps_list.T2", JsonTree.Create("sum", 0, "hurt", 5));
        });
        GoHome();
        Do(City.WallView);
        foreach (var open in (Action[])
            [static () => UITrapRepair.Show(EnumBuildName.Door, 3), static () => UITrapWorkShop.Show("T2", 0, 210)])
        {
            Do(static then => City.TrainTraps(1, "T1", then, 0));
            open();
            Step(0.3f);
            Bar().SetNum(3);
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

        static XNumSelectProcessBar Bar() => FrontToBack.First(static screen => screen.Name.StartsWith("Trap"))
            .GetComponentInChildren<XNumSelectProcessBar>()!;
    }
}

/*
 * Follows the strength of the wall as its level, its lord's gear, fire and masons change it, and
 * the heroes who defend it. Tests set the state with Given or Change, act through City, Game.Gear
 * or the screens, and compare hp and max_hp in Player or City with Truth and the building table.
 * What is lost must stay lost: a higher limit adds its growth to what is left and does not mend
 * the damage.
 */
namespace Crownmere.Tests;

public sealed class WallTests : GameTest
{
    const string Wall = "2";

    /// <summary>
    /// With 40 left, a level that adds 500 to the limit must leave 540, so the missing part stays
    /// the same size.
    /// </summary>
    [Fact]
    public void The_wall_grows_with_its_level_while_no_screen_asks_for_it()
    {
        GoHome();
        // What is damaged stays so, and what comes on top is new.
        Change(static state => state.SetInt64("wall_data.wall_info.hp", 40));
        // Logging in again comes before the reading, so that left and full start from the state
        // just changed.
        LogIn();
        var (left, full) = (Player.GetInt64("wall_data.wall_info.hp"), Player.GetInt64("wall_data.wall_info.max_hp"));
        Change(static state => state.SetInt($"maincity.building_list.{Wall}.build_lv", 4));
        Settle();
        var growth = ZemCityController.GetBuildingCfg("B2", 4)!.GetInt64("effect.wall_durability") - full;
        // Without growth the comparison below would hold even if the wall had never been raised.
        Assert.True(growth > 0);
        Assert.Equal((left + growth, full + growth),
            (Player.GetInt64("wall_data.wall_info.hp"), Player.GetInt64("wall_data.wall_info.max_hp")));
    }

    /// <summary>
    /// Taking the helmet off must lower what is left, though not to nothing, and putting it on must
    /// bring back exactly 40. Three rounds are played because a loss through rounding could add up
    /// from one change to the next.
    /// </summary>
    [Fact]
    public void What_is_left_of_the_wall_stands_however_often_its_lord_takes_off_his_helmet()
    {
        Given(static state =>
        {
            state.GetSubJsonTree("lord")!.Merge(JsonTree.Create("lv", 60, "exp", Game.Tables["lord_exp"].GetInt64("60")));
            state.SetSubJsonTree("lord.equip_on.1", JsonTree.Create("eq_idu", "helmet", "id", "EQ1_6"));
        });
        Change(static state => state.SetInt64("wall_data.wall_info.hp", 40));
        for (var i = 0; i < 3; i++)
        {
            Do(static then => Game.Gear.OffLordEquip(1, "helmet", then));
            Assert.InRange(Truth.GetInt64("wall_data.wall_info.hp"), 1, 39);
            Do(static then => Game.Gear.SetLordEquip("helmet", then, false));
            Assert.Equal(40, Truth.GetInt64("wall_data.wall_info.hp"));
        }
    }

    /// <summary>
    /// The wall page and the building page are opened before the fire and must follow it. The page
    /// for using goods opens later and is handed max_hp, yet it must show what is left. ShowAllAnew
    /// draws the pages again before the last two checks.
    /// </summary>
    [Fact]
    public void What_has_burnt_of_the_wall_is_gone_on_every_page()
    {
        GoHome();
        UICityDefenseWall.Show(Wall);
        UICastleBuildingMilitaryInfo.Show("1");
        Server.Console.Run("burn");
        Settle();
        Wait(Span.Minute);
        AssertShown("CastleBuildingMilitaryInfoUI");
        UIUseResourceItems.ShowUI(enItemType.WALL_HP, City.Wall_data!.GetInt("wall_info.max_hp"));
        Screens.ShowAllAnew();
        Settle();
        AssertShown("CityDefenseWallUI");
        AssertShown("UseResourceItemsUI");

        // Looks for a label that begins with the server's number, give or take one: for 500 it
        // accepts 499, 500 or 501. Only the beginning is compared, so the limit may follow in the
        // same label.
        void AssertShown(string page)
        {
            Server.InTurn(() => Server.Players.Take(TheLord));
            var left = Truth.GetInt("wall_data.wall_info.hp");
            // It loses one each second, and the clocks differ a little.
            Assert.Contains(Screens.GetUI(page)!.GetComponentsInChildren<Label>(), label =>
                Enumerable.Range(left - 1, 3).Any(near => label.Text.StartsWith(XUtil.ToFormatString(near, 1))));
        }
    }

    /// <summary>
    /// The loss while building must be reckoned at the old rate of one each second, even though the
    /// level has changed by the time it is read. If building takes 300 seconds, the loss may lie
    /// between 300 and 310; the faster rate applied to the whole time would exceed that.
    /// </summary>
    [Fact]
    public void A_wall_that_is_raised_while_it_burns_burns_faster_only_from_then_on()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 8);
            state.SetInt($"maincity.building_list.{Wall}.build_lv", 4);
            foreach (var good in PurseRules.Goods)
                state.SetInt64($"user_info.score.{good}", 900_000);
        });
        Server.Console.Run("burn");
        Do(static cb => City.UpgradeBuilding(EnumBuildName.Door, Wall, cb));
        // The queue holds the moment at which the building ends, so Now is taken off to get a
        // duration.
        var (left, seconds) = (Truth.GetInt64("wall_data.wall_info.hp"), City.GetBuildQueueData(Wall)!.GetInt("time") - Now);
        Wait(seconds);
        // Before, it lost one each second.
        var growth = Row("B2", 5).GetInt64("effect.wall_durability") - Row("B2", 4).GetInt64("effect.wall_durability");
        // The growth from level 4 to 5 is added to the starting value first, since it would
        // otherwise hide part of what burnt.
        Assert.InRange(left + growth - Truth.GetInt64("wall_data.wall_info.hp"), seconds, seconds + 10);
    }

    /// <summary>
    /// One repair adds the durability of the wall's level, here that of level 1. A second one right
    /// after it is refused with msg_code_4 and must not change hp. After the rest is shortened with
    /// SPDW3, repairing works again.
    /// </summary>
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
    }

    /// <summary>
    /// Three heroes stand there before anybody has chosen. Tapping H3 in the list takes him out,
    /// and saving leaves the other two and closes the page.
    /// </summary>
    [Fact]
    public void The_best_heroes_stand_on_the_wall_until_others_are_chosen()
    {
        UICityDefenseWall.Show(Wall);
        Settle();
        Tap("defense_hero");
        Assert.Equal(3, City.Wall_data!.GetSubJsonTree("formation")!.Count);
        Tap("Change");
        Tap("MyHeroList/H3");
        Tap("Save");
        Assert.False(Screens.IsUIActive("DupTeamUI"));
        // Sorted before comparing, because the places in which the heroes stand do not matter
        // here.
        Assert.Equal(["H1", "H2"], City.Wall_data!.GetSubJsonTree("formation")!.Values.Select(static id => $"{id}").Order());
        Assert.True(Reads($"2/{City.maxHeroSize}"));
    }
}

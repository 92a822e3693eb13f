/*
 * Plays through what an old city does: the wall and its traps, stars, alchemy, shelter, allies'
 * help, hourglasses, VIP, peace and the ancient realm. Tests set the state with Given or Change,
 * act through pages or directly through City, and let time pass with Wait, Step or the bare clock,
 * depending on whether the game is meant to notice. Results are read from the game's controllers
 * or from Truth, and many tests close with AssertInStep. The order of opening a page, changing the
 * state and tapping is often the very thing under test.
 */
using static Crownmere.Game;

namespace Crownmere.Tests.Client;

/// <summary>What a city has to offer to those who have played for years.</summary>
public sealed class LateCityTests() : GameTest(asVeteran: true)
{
    /// <summary>
    /// Castle and Field are keys in maincity.building_list, that is, places in the city. Contract
    /// is the id of an item in the bag.
    /// </summary>
    const string Castle = "1", Field = "61", Contract = "SPDB1";

    [Fact]
    public void Heroes_are_put_on_the_wall()
    {
        UICityDefenseWall.Show("2");
        Settle();
        Tap("defense_hero");
        Tap("Change");
        // The second hero is tapped before the first, but the formation is compared in sorted
        // order, so only who stands there counts and not where.
        Tap("MyHeroList/H2");
        Tap("MyHeroList/H1");
        Tap("Save");
        Assert.False(Screens.IsUIActive("DupTeamUI"));
        Assert.Equal(["H1", "H2"], City.Wall_data!.GetSubJsonTree("formation")!.Values.Select(static id => $"{id}").Order());
        Assert.True(Reads("2/5"));
    }

    [Fact]
    public void Builders_without_work_show_the_way_also_to_who_can_pay_for_nothing()
    {
        Given(static state =>
        {
            // With all five goods at 0 no upgrade can be paid for, and still the tap must end with
            // an arrow pointing somewhere.
            foreach (var good in (string[])["R", "W", "S", "I", "G"])
                state.SetInt64("user_info.score." + good, 0);
        });
        GoHome();
        Tap("Builders are free");
        Step(1);
        Assert.NotNull(ArrowManager.GetNameArrowShow());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Beyond_the_last_level_ten_steps_make_a_star_which_is_announced(bool byBackKey)
    {
        Given(static state => state.SetInt($"maincity.building_list.{Field}.build_lv", 39));
        Do(then => City.BuildingDiamondBuild(Field, 1, then));
        // The step is done, yet the level still reads 39, even after a new login. It becomes 40
        // only when the upgrade panel has been shown and left.
        Assert.Equal(39, City.GetBuildLvByIdu(Field));
        LogIn();
        Assert.Equal(39, City.GetBuildLvByIdu(Field));

        City.ShowBuildUpgradePanel(Field);
        Settle();
        var kind = City.GetBuildByIdu(Field)!.GetString("build_id");
        // The panel has to show the difference between the two levels and not the new total, with
        // separators: a gain of 12345 would read +12,345.
        var gain = Row(kind, 40).GetInt("effect_show.strength") - Row(kind, 39).GetInt("effect_show.strength");
        Assert.EndsWith($"+{gain:N0}", Text("Strength"));
        // Both ways of leaving the panel must raise the level, otherwise whoever uses the back key
        // would stay at 39.
        if (byBackKey)
            Screens.OnEscape();
        else
            Tap("btn");
        Settle();
        Assert.Equal(40, City.GetBuildLvByIdu(Field));
        // A second login shows that the new level was kept and wasn't only a change on the screen.
        LogIn();
        Assert.Equal(40, City.GetBuildLvByIdu(Field));
        AssertInStep();
    }

    [Fact]
    public void The_alchemist_calls_when_he_is_done_and_more_waits()
    {
        // Two essences are in the list and only the first is set to work, so one is left waiting
        // when that is done.
        Given(static state => state.SetSubJsonTree("alchemy_data",
            JsonTree.Create("1", JsonTree.Create("id", "ESSENCE1"), "2", JsonTree.Create("id", "ESSENCE2"))));
        City.AlchemyRun(1, null);
        Settle();
        Assert.False(Guide.IsNeedHandle("alchemy"));
        // Nothing calls for the player while the first essence is being made. After an hour it is
        // done and the second can begin, which is what raises the sign.
        Wait(Span.Hour);
        Assert.True(Guide.IsNeedHandle("alchemy"));
    }

    [Fact]
    public void Whoever_waits_at_the_alchemists_can_begin_anew_and_throws_away_nothing_that_is_done()
    {
        // Three seconds are enough to open the page while the work still runs and short enough to
        // let it end in front of the player.
        const int Rest = 3;
        Given(static state => state.SetSubJsonTree("alchemy_data", JsonTree.Create(
            "1", JsonTree.Create("id", "ESSENCE1", "end_time", Now + Rest), "2", JsonTree.Create("id", "ESSENCE2"))));
        GoHome();
        UIAlchemy.Show();
        Settle();
        Tap("chests/1");
        // The work ends while the page is open, so the button has to act on what is true now and
        // not on what was true when the page was drawn.
        Step(Rest + 1);
        Tap("btn");
        // An end time in the future shows that the tap began the second essence.
        Assert.True(Truth.GetInt("alchemy_data.2.end_time") > Now);

        // Now the second essence is nearly done. The question whether to throw it away is opened
        // before its end and answered after it, and the essence must still be there.
        Given(static state => state.SetInt("alchemy_data.2.end_time", Now + Rest));
        GoHome();
        UIAlchemy.Show();
        Settle();
        Tap("chests/1");
        Tap("del");
        Step(Rest + 1);
        Tap("OK");
        Assert.Equal("ESSENCE2", Truth.GetString("alchemy_data.2.id"));
        AssertInStep();
    }

    [Fact]
    public void The_lord_hides_with_his_soldiers_if_he_is_at_home_by_then()
    {
        GoHome();
        UISelectRefugeSoldier.Show("1", City.maxArmySize);
        Settle();
        // The page is open already when the lord is taken, so the choice is made on a page that
        // may still count him as present. The shelter must then hold no lord.
        Server.Console.Run("seize");
        Settle();
        Tap("SelectBtn");
        Tap("BattleBtn");
        Assert.Equal("0", Truth.GetString("shelter_data.lord"));

        // The shelter has to be emptied before soldiers can be hidden a second time. After three
        // days the lord is back, and this time he goes in with them.
        Do(City.ShelterGoHome);
        UISelectRefugeSoldier.Show("1", City.maxArmySize);
        Settle();
        Wait(3 * Span.Day);
        Tap("SelectBtn");
        Tap("BattleBtn");
        Assert.Equal("3", Truth.GetString("shelter_data.lord"));
        AssertInStep();
    }

    [Fact]
    public void A_new_day_brings_mushrooms_and_a_free_draw_to_whoever_stays()
    {
        const string Plot = "88";
        const int Evening = 2 * Span.Hour;
        // Worked out anew at each call, since the clock has moved between the two uses.
        int Midnight() => TimeMgr.instance.GetNextDayStartTimeStamp() - Now;
        // Brings the clock to two hours before the next day: with ten hours left it waits eight.
        // The rest of the setup then falls on the old day.
        Wait(Midnight() - Evening);
        // Mushrooms at their limit and an empty plot keep the place locked until the day changes,
        // so an unlocked plot later can only come from the new day.
        Given(static state =>
        {
            state.SetInt("mushroom_num", MushroomController.mushroom_num_limit);
            state.GetSubJsonTree("maincity.building_list")!.Remove(Plot);
        });
        GoHome();
        // The draw uses up the free one, and the view is fetched afterwards so that the count of 0
        // is what the game knows before midnight.
        Do(static then => Tavern.Lottery(3, then));
        Do(Tavern.ViewLottery);
        bool IsLocked() => XMainCityMap.Shown!.GetBuildByIdu(Plot)!.GetElement("block_lock").Active;
        Assert.Equal((true, 0), (IsLocked(), Player.GetInt("lottery.free_one")));

        // The game doesn't ask at once, so that not all players do it together.
        Wait(Midnight() + 15);
        Settle();
        Assert.Equal((false, 1), (IsLocked(), Player.GetInt("lottery.free_one")));
        AssertInStep();
    }

    [Fact]
    public void Allies_are_asked_for_each_work_anew_and_change_no_other()
    {
        Given(static state => state.SetInt($"maincity.building_list.{Field}.build_lv", 10));
        var institute = City.GetBuildIduById(EnumBuildName.Institute);
        var first = Study();
        // Shortening the study while help is still open changes its end time. The build begun
        // next, with help of its own, must not be mixed up with it.
        Do(then => City.AccelTechnology("SPDA1", 3, institute, (int)enItemType.RESEARCHER_SPEED_UP, new(null, then)));
        Do(then => City.UpgradeBuilding(City.GetBuildByIdu(Field)!.GetString("build_id"), Field, then));
        Do(then => City.HelpBuildingRequest(Field, "1", then));
        AssertInStep();

        // The first study has to be finished before the institute can take another. The second one
        // asks for help again, which must count as a new request and leave the farm's alone.
        Do(then => City.ImmediatelyStudyTech(int.Parse(first.Type), first.Id, institute, 1, then));
        Study();
        AssertInStep();

        (string Type, string Id) Study()
        {
            // Takes the first technology that can be studied now. It is searched for at each call,
            // so the second call may find another one, or the same one if it can go up again.
            var (type, id) = ConfigManager.GetTable("tolvar_technology").Rows
                .SelectMany(static type => type.Row.GetKeysArray().Select(id => (type.Id, id)))
                .First(static tech => City.CheckTechCanUpgrade(tech.Item1, tech.id));
            Do(then => City.StudyTech(int.Parse(type), id, institute, then));
            Do(then => City.HelpBuildingRequest(institute, "2", then));
            return (type, id);
        }
    }

    [Fact]
    public void Whoever_hurries_a_build_spends_no_hourglass_that_an_ally_or_the_clock_has_saved_him()
    {
        const string Glass = "SPDB1";
        const int kind = (int)enItemType.BUILD_SPEED_UP;
        Given(static state => state.SetInt($"maincity.building_list.{Castle}.build_lv", 16));
        Give(Glass, 500);
        Build();
        Hurry();
        Elements.Find<XNumSelectProcessBar>(Screens.GetUI("UseSpeedItemsUI"), "NumSelectBar")!.SetNum(Span.Day);
        // Remembered before the ally helps, so that the number on the page can be seen to follow
        // the shorter time.
        var (chosen, owned) = (Needed(), Bag.GetItemCount(Glass));
        Server.Console.Run("help Ally");
        Settle();
        Step();
        Assert.True(Needed() < chosen);
        Assert.StartsWith($"{Needed()}/", Text("num"));

        // Others help while nobody looks, and the game hears of them after the hourglasses. The last minutes are free.
        Clock.Advance(3 * Span.Minute);
        // Only the clock has moved by three minutes and no step was taken, so the page still
        // offers the older, higher number. No more than this smaller one may leave the bag.
        var needed = Needed();
        Tap("use");
        Assert.InRange(owned - Bag.GetItemCount(Glass), 1, needed);
        Assert.False(City.BuildingIsInQueue(Castle));

        // With an ally's help nothing is left to hurry.
        Build();
        // Leaves one minute to be hurried beyond the free time. The ally's help then takes that
        // away, and the page must close by itself.
        Wait(Left() - Span.Minute);
        Hurry();
        owned = Bag.GetItemCount(Glass);
        Server.Console.Run("help Ally");
        Settle();
        Step(1);
        Assert.False(Screens.IsUIActive("UseSpeedItemsUI"));
        // The request is sent although the build is finished, as a late tap might do. It must cost
        // no hourglass.
        Do(_ => City.AccelBuildingUpgrade(Glass, 1, Castle, kind, null));
        Assert.Equal((owned, false), (Bag.GetItemCount(Glass), City.BuildingIsInQueue(Castle)));
        AssertInStep();

        // The word that all are used up may still be on its way. None are bought unasked.
        const string sold = "SPDA2";
        Give("D", 1000);
        Give(sold, 1);
        var diamonds = Lord.Count("D");
        Build();
        // The item is taken out of the state without the game hearing of it, so the page still
        // offers one that is gone.
        Change(static state => state.Remove("bagView.item_list." + sold));
        Hurry(sold);
        Tap("use");
        // The build has to go on as before with the diamonds untouched: the missing hourglass is
        // refused and not replaced by a purchase.
        Assert.Equal((diamonds, true), (Lord.Count("D"), City.BuildingIsInQueue(Castle)));
        Assert.Equal("price_has_risen", Messages[^1]);

        // Starts the castle's next upgrade and asks the allies for help with it, without which the
        // console's help would have nothing to shorten.
        void Build()
        {
            Do(then => City.UpgradeBuilding(City.GetBuildByIdu(Castle)!.GetString("build_id"), Castle, then));
            Do(then => City.HelpBuildingRequest(Castle, "1", then));
        }

        // Opens the choice of hourglasses, finds the row by the item's name and goes on to the
        // page for the number. The number chosen there reaches AccelBuildingUpgrade through the
        // callback, so nothing is spent before "use" is tapped.
        void Hurry(string glass = Glass)
        {
            UIUseSpeedItem.Show(kind, City.GetBuildQueueData(Castle)!.GetInt("time"), Span.Day, Castle, choice =>
                City.AccelBuildingUpgrade(glass, choice.GetInt("use_num"), Castle, kind, null), static () => { }, true, true);
            Step(1);
            Tap(Screens.GetUI("UseSpeedItemUI")!.FindDeep("rows")!.Children
                .First(row => Text(row, "Name") == ZemItemController.GetItemName(glass)), "UseBtn");
            Settle();
            Step(1);
        }

        // Seconds that still have to be hurried. The free time at the end is taken off, so this
        // reaches 0 while the build itself is still running.
        static int Left() => City.GetBuildQueueData(Castle)!.GetInt("time") - Game.Lord.vip_free_time - Now;

        // Rounds up to whole minutes, one hourglass for each: 60 seconds need 1, 61 need 2 and 0
        // need none.
        static int Needed() => (Left() + Span.Minute - 1) / Span.Minute;
    }

    /// <summary>The farm's menu and the institute's page are open when he rises.</summary>
    [Fact]
    public void Whoever_rises_in_VIP_level_finishes_for_free_what_has_become_so()
    {
        // Ten minutes are too long to be free at VIP level 1 but not at level 9, so the rise alone
        // makes the difference.
        const int Rest = 10 * Span.Minute;
        Given(static state =>
        {
            state.SetInt($"maincity.building_list.{Field}.build_lv", 24);
            state.SetInt("user_info.vip_lv", 1);
        });
        GoHome();
        Do(static then => City.UpgradeBuilding(City.GetBuildByIdu(Field)!.GetString("build_id"), Field, then));
        // Moves the clock to ten minutes before the end, whatever the length of the build.
        Wait(City.GetBuildQueueData(Field)!.GetInt("time") - Now - Rest);
        UIMainCity.MoveToBuildIdu(Field, null);
        Step(1);
        Tap($"scenePanel/{Field}/buildIcon");
        Rise();
        // The menu was opened before the rise, and its button is still found by the word for help.
        // A tap on it must nevertheless finish the build for free.
        Tap(Localization.Get("word_help"));
        Assert.Equal((25, "Farm has reached level 25."), (City.GetBuildLvByIdu(Field), Messages[^1]));

        var institute = City.GetBuildIduById(EnumBuildName.Institute);
        // The first half has left the lord at level 9, so he is put back to 1. The study gets the
        // same ten minutes as the farm had.
        Given(state =>
        {
            state.SetInt("user_info.vip_lv", 1);
            state.GetSubJsonTree($"maincity.building_list.{institute}")!.Merge(
                JsonTree.Create("tech_id", "BLADES", "tech_lv", 10, "end_time", Now + Rest));
        });
        UIInstituteTech.Show(institute);
        Settle();
        Assert.False(IsFree());
        // The page for hourglasses is laid over the institute's before the rise, so both have to
        // take up the change while they are open.
        UIUseSpeedItem.Show((int)enItemType.RESEARCHER_SPEED_UP, Now + Rest, Rest, institute, null, null, true, false);
        Settle();
        Rise();
        Assert.True(IsFree());
        Assert.True(Reads(Localization.Get("Maincity_256")));

        void Rise()
        {
            // The level is changed in the server's state and also told to the game. Without the
            // first the server would refuse the free finish, and without the second the open pages
            // would learn nothing.
            Server.InTurn(() =>
            {
                var lord = Server.Players.Take(Lord);
                lord.State.SetInt("user_info.vip_lv", 9);
                lord.Tell("user_info", JsonTree.Create("vip_lv", 9));
            });
            Settle();
            Step(1);
            // The announcement of the new level would cover the page that the test goes on to use.
            Screens.CloseUI("VIPLevelUpUI");
            Step(1);
        }

        static bool IsFree() => Screens.GetUI("InstituteTechUI")!.GetElement("FreeTechBtn").ActiveSelf;
    }

    [Fact]
    public void A_build_is_told_to_be_done_once_however_many_allies_are_heard_of_late()
    {
        Given(static state =>
        {
            state.SetInt($"maincity.building_list.{Field}.build_lv", 22);
            state.SetInt("user_info.vip_lv", 1);
        });
        GoHome();
        Do(static then => City.UpgradeBuilding(City.GetBuildByIdu(Field)!.GetString("build_id"), Field, then));
        Do(static then => City.HelpBuildingRequest(Field, "1", then));
        Wait(Span.Day);
        // Help arrives more than once, as the next line shows, and each piece of news about it
        // could lead to the message again. Only one is allowed.
        Assert.Single(Messages, "Farm has reached level 23.");
        Assert.True(Messages.Count(static text => text.Contains("helped you")) > 1);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Traps_that_are_ready_count_whoever_looked_at_the_time(bool isAtHome)
    {
        Do(City.WallView);
        // Five of T2 are broken and three are sent to be repaired, so three must be ready in the
        // end, next to the ten of T1 that are newly made.
        Given(static state => state.SetInt64("wall_data.traps_list.T2.hurt", 5));
        // Without this the time passes while the main screen has never been opened, and the traps
        // must still be counted when it is.
        if (isAtHome)
            GoHome();
        Do(then => City.TrainTraps(10, "T1", then, 0));
        Do(then => City.TrapsRepair(0, JsonTree.Create("T2", 3), then));
        Wait(Span.Day);
        GoHome();
        Assert.Equal((10, 3), (City.GetTrapnum("T1"), City.GetTrapnum("T2")));
        AssertInStep();
    }

    [Fact]
    public void A_kind_of_traps_that_was_set_back_to_none_is_not_repaired()
    {
        GoHome();
        Do(City.WallView);
        UITrapRepair.Show(EnumBuildName.Door, 10);
        Step(1);
        var rows = Screens.FindUI("TrapRepairUI")!.GetComponentsInChildren<SoldierChoice>();
        rows[0].Choose(3);
        // Setting the number back to 0 must remove the kind from the order altogether. The
        // comparison with the whole text would fail on a leftover entry with 0.
        rows[0].Choose(0);
        rows[1].Choose(2);
        Tap("RepairBtn");
        Assert.Equal($"{{\"{rows[1].Soldier}\":2}}", Truth.GetTree("wall_data.repair_data.traps_list").ToString());
        AssertInStep();
    }

    [Fact]
    public void Traps_that_are_ready_count_once_when_new_work_begins()
    {
        Do(City.WallView);
        Given(static state => state.SetInt64("wall_data.traps_list.T2.hurt", 5));
        Do(then => City.TrainTraps(10, "T1", then, 0));
        Wait(Span.Day);
        // The first ten have been ready for a while but nobody has looked. New work must count
        // them before it takes their place, and must not count them again later.
        Do(then => City.TrainTraps(7, "T1", then, 0));
        Wait(Span.Day);
        Do(then => City.TrapsRepair(0, JsonTree.Create("T2", 3), then));
        GoHome();
        // Ten and seven make 17. Ten lost would give 7, and ten counted twice would give 27.
        Assert.Equal(17, City.GetTrapnum("T1"));
        AssertInStep();
    }

    [Fact]
    public void A_higher_castle_brings_gifts_once()
    {
        GoHome();
        var before = Bag.GetItemCount(Contract);
        Do(then => City.BuildingDiamondBuild(Castle, 1, then));
        Tap("btn");
        // The gift comes from the row of level 31, the one the castle reaches with this build.
        // Finding exactly that many more shows that the building and the tap on its announcement
        // don't both pay out.
        Assert.Equal(before + Row("B1", 31).GetInt("gift." + Contract), Bag.GetItemCount(Contract));
        AssertInStep();
    }

    [Fact]
    public void Peace_keeps_attackers_away_and_must_be_asked_for_anew()
    {
        // Who wears a hallow gets no peace.
        Buffs.DoRequestSetPeaceBuff(null);
        Settle();
        Assert.Equal(["msg_paix_04"], Refused);
        Given(static state => state.SetSubJsonTree("lord.hallows.list", new()));
        // Foreign soldiers are brought in first, so that the 0 at the embassy later means that
        // peace has sent them away.
        Server.Console.Run("reinforce");
        Wait(Span.Hour);
        UICastleBuildingIncrease.Show();
        Step(3);
        Tap("Use");
        Tap(Localization.Get("s_ok"));
        Assert.True(Buffs.IsPeaceState());
        Assert.Equal(0, Truth.GetInt("jail_num"));
        UISupportLegion.Show(City.GetBuildIduById(EnumBuildName.Embassy));
        Settle();
        Assert.StartsWith("0/", Text("SupportNum"));
        Server.Console.Run("attack 60");
        Assert.Empty(Truth.GetSubJsonTreeList("ArmyInfoLog.log"));

        // One second past the whole length of the peace. It is over then, but a waiting time has
        // begun before the next.
        Wait(Buffs.GetPeaceBuffTimeTotalTime() + 1);
        Assert.False(Buffs.IsPeaceState());
        Assert.True(Buffs.GetPeaceStateCdSeconds() > 0);
        // The same command as during the peace now leaves one entry in the log, so the empty log
        // before was due to the peace and not to the command.
        Server.Console.Run("attack 60");
        Assert.Single(Truth.GetSubJsonTreeList("ArmyInfoLog.log"));
    }

    [Fact]
    public void The_ancient_realm_gives_by_its_stages_and_through_temples()
    {
        // Puts made-up rows into the loaded tables, so that the expected lines don't depend on the
        // game's own numbers. The highest stage is read beforehand and built into the rows.
        void Set(string table, string rows) => ConfigManager.GetConfig(table)!.Replace(JsonTree.Parse(rows)!);
        var last = WorldController.GetAncientRebuildMaxStage();
        Set("tolvar_increase", $$"""
            { "999": { "1": { "1": { "ancient_lv": 1, "name_key": "First" } }, "2": { "1": { "ancient_lv": {{last}}, "name_key": "Second" } } } }
            """);
        Set("ancient_unity", $$"""{ "{{last}}": { "1": { "target_num": 50 } } }""");
        Set("ancient_wonder_coordinate", """{ "7": { "type": 12, "name_key": "Temple" } }""");
        Set("temple_buff", """{ "a": { "3": { "target_f": "10", "effect_show": { "spd_train": "5%" } } } }""");
        try
        {
            // Sets the stage and its gifts, opens the page at section 999 and returns one line for
            // each row, made of its name and its state without markup.
            List<string> Shown(int stage, int gifts, params JsonTree[] temples)
            {
                Player.UpdatePropertySet(new() { ["ancientView.donateView"] = JsonTree.Create("state", stage, "value", gifts) });
                var data = JsonTree.Create("AncientKingdomBuff", temples.ToList());
                Screens.ShowUI("CastleBuildingIncreaseUI", JsonTree.Create("data", data, "index", 999));
                Settle();
                // If nothing is to be shown the section itself is missing, which becomes an empty
                // list and not an error.
                return Screens.GetUI("CastleBuildingIncreaseUI")!.FindDeep("999") is not { } section
                    ? []
                    : [.. section.GetElement("IncreaseList")
                    .Children.Select(static row =>
                        $"{row.GetWidget<Label>("Name").Text} {Markup.Strip(row.GetWidget<Label>("label_state").Text)}")];
            }

            // Reaching a stage isn't enough, it has to be completed: at stage 1 without gifts not
            // even the first line shows.
            Assert.Empty(Shown(1, 0));
            // At the last stage the earlier one is complete, so "First" appears. "Second" belongs
            // to the last stage itself, whose target is 50, so 49 gifts fall one short.
            Assert.Equal(["First Not active"], Shown(last, 49));
            // The fiftieth gift completes the last stage. The temple is found by its wonderId 7,
            // the key of the row set above, and is active while the others are not.
            Assert.Equal(["First Not active", "Second Not active", "Temple Active"],
                Shown(last, 50, JsonTree.Create("wonderId", "7", "uniqueId", "1_3")));
        }
        finally
        {
            // The tables are shared through ConfigManager, so they are loaded again even when a
            // check has failed.
            foreach (var table in (string[])["tolvar_increase", "ancient_unity", "ancient_wonder_coordinate", "temple_buff"])
                ConfigManager.ReloadConfig(table);
        }
    }
}

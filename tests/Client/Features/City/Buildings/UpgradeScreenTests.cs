/*
 * Checks the pages on which a player builds, upgrades, hurries and tears down buildings, and that
 * they keep up with changes while they are open. A test prepares the player's state with Given,
 * opens a page, lets it settle for some 0.3 seconds and then presses its elements by name. Results
 * are read from City, which is the client's view, and in places from Truth or the list Refused as
 * well. Change alters the state in the midst of a test and is followed by LogIn where the client
 * has to take it over.
 */
namespace Crownmere.Tests;

public sealed class UpgradeScreenTests : GameTest
{
    const string Castle = "1", Wall = "2", Farm = "61", Plot = "63";

    [Fact]
    public void A_player_builds_on_a_plot()
    {
        UICityFunctionBuilding.Show("outward_resources_building", Plot);
        Step(0.3f);
        var list = Screens.GetUI("CityFunctionBuildingUI")!;
        Assert.Equal("1/2", Text(list, "B6/build_num"));
        Tap(list, "B6");
        Tap(list, "buildBtn");

        var screen = Screens.GetUI("BuildBuildingInfoUI")!;
        Assert.Equal("Farm", Text(screen, "title"));
        Press(screen, "UpgradeBtn");
        Assert.Null(Screens.GetUI("BuildBuildingInfoUI"));
        Assert.True(City.IsBuilding("B6"));
    }

    /// <summary>
    /// Gives a castle of level 30 and plenty of goods, then builds on each plot the last thing its
    /// list offers. A plot that offers nothing is passed over by the list pattern.
    /// </summary>
    [Fact]
    public void Whatever_a_plot_offers_may_be_built_there()
    {
        Given(state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 30);
            state.SetSubJsonTree("user_info.score",
                JsonTree.Create("W", 99999999, "R", 99999999, "S", 99999999, "I", 99999999, "D", 9999999));
        });
        foreach (var plot in (string[])["20", "28", "21", "26", "25", "24", "22"])
            if (Offers(plot) is [.., var last])
            {
                Do(done => City.SpeedUpgradeBuilding(last, plot, done));
                Assert.Equal(last, City.GetBuildByIdu(plot)?.GetString("build_id"));
            }
        Assert.Empty(Refused);
        // The loop would pass as well if no plot offered anything. These two buildings prove that
        // something was built.
        Assert.True(City.CheckBuilding(EnumBuildName.Institute) && City.CheckBuilding(EnumBuildName.Star_Tower));

        // Opens the list for one plot and returns the names of its entries, which are the building
        // kinds that SpeedUpgradeBuilding takes. The list of the plot before is closed first, so
        // that its entries aren't read again.
        List<string> Offers(string plot)
        {
            Screens.CloseUI("CityFunctionBuildingUI");
            UICityFunctionBuilding.Show("inside_function_building", plot);
            Step(0.3f);
            return [.. Screens.GetUI("CityFunctionBuildingUI")!.FindDeep("list")!.Children.Select(static offer => offer.Name)];
        }
    }

    [Fact]
    public void A_free_place_says_what_must_wait_and_chooses_what_need_not()
    {
        GrowTo(5);
        UICityFunctionBuilding.Show("inside_function_building", "20");
        Step(0.3f);
        var list = Screens.GetUI("CityFunctionBuildingUI")!;
        // B27 names the castle level it waits for, while B18 shows no demand. So B18 must be the
        // chosen one, without any tap.
        Assert.Equal(("Castle Level 9", ""), (Text(list, "B27/build_num"), Text(list, "B18/build_num")));
        Assert.Equal("B18", list.GetComponent<UICityFunctionBuilding>()!.m_cur_select_build_id);
    }

    [Fact]
    public void An_unmet_condition_flashes_and_leads_to_its_building()
    {
        // The move over the map is replaced by a function that notes its goal, so the test can see
        // where the button leads without the map going there.
        var place = "";
        CityLinks.MoveTo = (idu, _) => place = idu;
        City.ShowBuildUpgradePanel(Wall);
        Step(0.3f);
        var screen = Screens.GetUI("CastleWallBuildingInfoUI")!;
        Press(screen, "UpgradeBtn");
        var row = screen.FindDeep("List")!.Children[0];
        Assert.True(row.Find("red")!.Active);
        // The red mark must show right after the press and be gone 0.6 seconds later. The press
        // itself may start nothing: the wall stays at level 1 and out of the queue.
        Step(0.6f);
        Assert.False(row.Find("red")!.Active);
        Assert.Equal((1, false), (City.GetBuildLvByIdu(Wall), City.BuildingIsInQueue(Wall)));

        // The button in the row of the unmet condition leads to the castle and must close the
        // wall's page on the way.
        Press(row, "AddResBtn");
        Assert.Equal((Castle, false), (place, Screens.IsUIActive("CastleWallBuildingInfoUI")));
    }

    /// <summary>With a second team of builders nobody's countdown tells the page of it.</summary>
    [Fact]
    public void An_open_page_sees_its_last_condition_come_true()
    {
        Given(static state => state.SetInt("maincity.queue.2.queue_time", Now + Span.Day));
        City.ShowBuildUpgradePanel(Wall);
        Step(0.3f);
        Do(static done => City.UpgradeBuilding("B1", Castle, done));
        // Row 2 holds the time for the level being built, and one second more takes the clock past
        // its end. The wall's page stays open all the while, so its button has to go by the
        // castle's new level and not by the one it found on opening.
        Wait(Row("B1", 2).GetInt("need_time") + 1);
        Assert.Equal(2, City.GetBuildLvByIdu(Castle));
        Press(Screens.GetUI("CastleWallBuildingInfoUI")!, "UpgradeBtn");
        Assert.True(City.BuildingIsInQueue(Wall));
    }

    [Fact]
    public void An_open_page_offers_no_level_that_is_being_built()
    {
        // A second team is hired for a day, so that a lack of builders can't be what holds the
        // press back below.
        Given(static state => state.SetInt("maincity.queue.2.queue_time", Now + Span.Day));
        City.ShowBuildUpgradePanel(Castle);
        Step(0.3f);
        Do(static done => City.UpgradeBuilding("B1", Castle, done));
        // The page was opened before the work began. Its button must not ask for the same level
        // again, which would show up as an entry in Refused.
        Press(Screens.GetUI("CastleBuildingInfoUI")!, "UpgradeBtn");
        Settle();
        Assert.Empty(Refused);
    }

    [Fact]
    public void Nobody_pays_for_builders_who_still_finish_their_last_work()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 12);
            // The second team has two times: queue_time ends its hire and time ends its work. Here
            // the hire ran out a minute ago while the wall still needs an hour, so the page has to
            // say that the team is busy and must not offer to hire it.
            state.SetInt("maincity.queue.2.queue_time", Now - 60);
            foreach (var (queue, place) in (ReadOnlySpan<(int, string)>)[(1, Castle), (2, Wall)])
            {
                state.SetInt($"maincity.queue.{queue}.time", Now + Span.Hour);
                state.SetString($"maincity.queue.{queue}.build_idu", place);
            }
        });
        City.ShowBuildUpgradePanel(Farm);
        Step(0.3f);
        Assert.Equal((true, false), (Reads("The second builders are busy"), Reads("Hire a second team of builders")));
        // The second team's work ends while the first goes on with the castle, so the offer that
        // now appears can come from nothing but this end.
        Change(static state => state.SetInt("maincity.queue.2.time", Now));
        LogIn();
        City.ShowBuildUpgradePanel(Farm);
        Step(0.3f);
        Assert.True(Reads("Hire a second team of builders"));
    }

    /// <summary>Armies come home with goods while the player looks at what he is short of.</summary>
    [Fact]
    public void An_open_page_sees_goods_arrive()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 10);
            foreach (var (place, kind) in (ReadOnlySpan<(string, string)>)[("20", EnumBuildName.Institute), ("41", "B7")])
                state.SetSubJsonTree("maincity.building_list." + place,
                    JsonTree.Create("build_idu", place, "build_id", kind, "build_lv", 5));
            state.SetSubJsonTree("user_info.score", []);
        });
        var research = ConfigManager.GetTable("tolvar_technology").GetSubJsonTree("1.DRILL");
        // Each entry holds the way to open a page, the page's name and the button that stays grey
        // until the goods suffice.
        foreach (var (open, screen, button) in new (Action, string, string)[]
        {
            (() => UITechnologyTechItem.Show(1, "DRILL", research, "20"), "TechnologyTechItemUI", "UpgradeBtn"),
            (static () => UITrainingSoldier.ShowFirst(), "TrainingSoldierUI", "TrainingBtn"),
        })
        {
            // The round before ended with 99,999 of each good given, so the store is emptied again
            // and LogIn brings that to the client. Otherwise the second button would not be grey
            // at first.
            Change(static state => state.SetSubJsonTree("user_info.score", []));
            LogIn();
            open();
            Settle();
            Step(0.3f);
            Assert.True(IsGrey());
            foreach (var good in (string[])["R", "W", "S", "I", "G"])
                Give(good, 99_999);
            // One step must be enough for the open page to notice the goods; it is neither closed
            // nor opened again.
            Step();
            Assert.False(IsGrey());

            bool IsGrey() => Screens.GetUI(screen)!.FindDeep(button)!.GetComponent<Widget>()!.Grey;
        }
    }

    [Fact]
    public void However_much_a_player_has_each_price_can_be_read()
    {
        Given(static state => state.SetSubJsonTree("user_info.score",
            JsonTree.Create("W", 169_700_000, "S", 134_800_000, "R", 167_900_000, "I", 999_900_000)));
        City.ShowBuildUpgradePanel(Wall);
        Step(0.3f);
        var costs = Screens.GetUI("CastleWallBuildingInfoUI")!.GetWidget<Costs>("Goods");
        // The page's own prices are replaced by large ones, so that the widest texts are tried
        // whatever the table says. In the first, 169,700,000 in store reads 169M, cut and not
        // rounded to 170M, while the price of 13,200,000 keeps its decimal as 13.2M.
        costs.Show([("W", 13_200_000), ("S", 8_000_000), ("R", 10_800_000), ("I", 15_300_000)]);
        Step(0.3f);
        var prices = costs.gameObject.GetComponentsInChildren<Label>().ToList();
        Assert.Contains(prices, static price => price.Text == "169M/13.2M");
        Assert.DoesNotContain(prices, static price => price.Block.IsCut);
        Screens.CloseAllUI();
    }

    /// <summary>
    /// The boon makes the goods cheaper for sixty seconds and the test waits 61. One button pays
    /// straight away, and by then the page must show the full price. The other has asked its
    /// question while the boon still held, so the answer comes too late and has to be refused.
    /// </summary>
    [Theory]
    [InlineData("UpgradeBtn", false)]
    [InlineData("SpeedDiamondBtn", true)]
    public void Nobody_pays_more_goods_than_he_was_shown_when_a_boon_ends(string button, bool isAsked)
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 12);
            state.SetInt($"maincity.building_list.{Farm}.build_lv", 8);
            state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 900000, "R", 900000, "S", 900000, "I", 900000, "D", 900000));
            state.SetSubJsonTreeList("time_buff.10_spd_build_res", [JsonTree.Create("add", 1f, "startTime", Now, "endTime", Now + 60)]);
        });
        GoHome();
        var wood = TheLord.Count("W");
        City.ShowBuildUpgradePanel(Farm);
        Step(0.3f);
        if (isAsked)
            Tap(button);
        Wait(61);
        // The box still stands for the cheaper price. Agreeing to it must leave the wood
        // untouched, and Assert.Single demands exactly one refusal. The tick in the checkbox lets
        // the next tap pay without a question.
        if (isAsked)
        {
            Tap("checkbox_bg");
            Tap("btn");
            Assert.Equal(("price_has_risen", wood), (Assert.Single(Refused), TheLord.Count("W")));
        }

        // The page shows the new price, and he needn't be asked again today.
        Tap(button);
        // The farm goes from level 8 to 9, so one full price of row 9 is gone and the refused
        // attempt has cost nothing.
        Assert.Equal(wood - Row("B6", 9).GetInt("need_res.W"), TheLord.Count("W"));
    }

    [Fact]
    public void Nobody_spends_more_hourglasses_than_he_was_shown_when_a_boon_ends()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 12);
            state.SetInt($"maincity.building_list.{Farm}.build_lv", 8);
            state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 900000, "R", 900000, "S", 900000, "I", 900000));
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("SPDA3", 90));
            // The faster building lasts sixty seconds. The box is opened within that time and
            // answered after it, when more hourglasses are needed than it showed.
            state.SetSubJsonTreeList("time_buff.10_spd_build", [JsonTree.Create("add", 2f, "startTime", Now, "endTime", Now + 60)]);
        });
        GoHome();
        City.ShowBuildUpgradePanel(Farm);
        Step(0.3f);
        Tap("UseSpeedItemBtn");
        Wait(61);
        Tap("YesBtn");
        // The refusal must come before anything is spent: all 90 hourglasses are still there.
        Assert.Equal(("price_has_risen", 90), (Assert.Single(Refused), (int)TheLord.Count("SPDA3")));

        // Now he sees how many it takes.
        Tap("UseSpeedItemBtn");
        Tap("YesBtn");
        // At the ordinary speed the level takes three hourglasses, 90 less 87. The level is read
        // from Truth, so a mere display of it would not do.
        Assert.Equal((9, 87), (Truth.GetInt($"maincity.building_list.{Farm}.build_lv"), (int)TheLord.Count("SPDA3")));
    }

    [Fact]
    public void Whoever_builds_in_the_first_hour_of_a_day_saves_a_twentieth()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 900000, "R", 900000, "S", 900000, "I", 900000));
        });
        // Each entry gives the level to build, the hours to wait before it and the part of the
        // price to pay. At the start the price is full, after 24 hours and a new login it is 0.95
        // of it, and two hours later it is full again.
        foreach (var (level, hours, part) in new[] { (8, 0, 1f), (9, 24, 0.95f), (9, 2, 1) })
        {
            Change(state => state.SetInt($"maincity.building_list.{Farm}.build_lv", level - 1));
            Wait(hours * Span.Hour);
            // The last round stays logged in, so the saving has to end by the passing of time
            // alone.
            if (hours != 2)
                LogIn();
            City.ShowBuildUpgradePanel(Farm);
            Step(0.3f);
            var wood = City.SelfRes.GetInt("W");
            Press(Screens.GetUI("ResourcesBuildingInfoUI")!, "UpgradeBtn");
            // The cast drops the fraction, so the saving is rounded in the player's favour: 0.95
            // of 150 would be 142.5 and cost 142. The time below may differ by a second either
            // way.
            Assert.Equal((int)(part * Row("B6", level).GetInt("need_res.W")), wood - City.SelfRes.GetInt("W"));
            Assert.InRange(City.GetBuildQueueData(1)!.GetInt("time") - Now - part * Row("B6", level).GetInt("need_time"), -1, 1);
            AssertInStep();
        }
    }

    [Fact]
    public void Diamonds_finish_a_level_at_once()
    {
        Given(state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetSubJsonTree("bagView.item_list", new());
            state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 900000, "R", 900000, "S", 900000, "I", 900000, "D", 90000));
        });
        City.ShowBuildUpgradePanel(Farm);
        Step(0.3f);
        var screen = Screens.GetUI("ResourcesBuildingInfoUI")!;
        // The same page serves four levels in a row. The price is read anew in each round, as it
        // must follow the level, and a price shown as "Free" counts as 0.
        for (var level = 2; level <= 5; level++)
        {
            var price = XUtil.NumStringToInt(Text(screen, "NeedDiamond") is "Free" ? "0" : Text(screen, "NeedDiamond"));
            var diamonds = City.SelfRes.GetInt("D");
            Press(screen, "SpeedDiamondBtn");
            // The first price is asked about; the box then says not to ask again today.
            if (Screens.GetUI("BuyItemMessageBox") is { } question)
                Press(question, "btn");
            Assert.Equal((level, diamonds - price), (City.GetBuildLvByIdu(Farm), City.SelfRes.GetInt("D")));
        }
        // The title must have followed the levels without the page being opened again.
        Assert.Equal("Farm Level 5", Text(screen, "title"));
    }

    /// <summary>
    /// The wood decides which way is tried, with hourglasses in the bag both times. With 900000 of
    /// it just the time is missing and hourglasses end the level; with none, diamonds must make up
    /// for the wood too. Each way has its own box to agree to.
    /// </summary>
    [Theory]
    [InlineData(900000, "UseSpeedItemBtn")]
    [InlineData(0, "SpeedDiamondBtn")]
    public void Hourglasses_end_a_level_when_nothing_but_time_is_missing(int wood, string button)
    {
        Given(state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetInt($"maincity.building_list.{Farm}.build_lv", 6);
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("SPDA1", 9999));
            state.SetSubJsonTree("user_info.score", JsonTree.Create("W", wood, "R", 900000, "S", 900000, "I", 900000, "D", 90000));
        });
        City.ShowBuildUpgradePanel(Farm);
        Step(0.3f);
        var screen = Screens.GetUI("ResourcesBuildingInfoUI")!;
        Press(screen, button);
        Press(Screens.GetUI(wood > 0 ? "UseTrainSpeedUpItemUI" : "BuyItemMessageBox")!, wood > 0 ? "YesBtn" : "btn");
        Assert.Equal(7, City.GetBuildLvByIdu(Farm));

        // While the builders are busy elsewhere the same would pay.
        Given(static state =>
            state.SetSubJsonTree("maincity.queue.1", JsonTree.Create("build_idu", Castle, "start_time", Now - 100, "time", Now + 5000)));
        City.ShowBuildUpgradePanel(Farm);
        Step(0.3f);
        Assert.True(Screens.GetUI("ResourcesBuildingInfoUI")!.FindDeep(button)!.Active);
    }

    [Fact]
    public void A_building_is_torn_down_only_when_the_player_agrees()
    {
        // The refusal has to come first, since the farm is gone after the agreement. City and
        // Truth are both looked at, so that neither can keep a building which the other has lost.
        foreach (var (answer, stays) in new[] { ("CancelBtn", true), ("SureBtn", false) })
        {
            UIRemoveBuilding.Show("B6", Farm);
            Step(0.3f);
            Press(Screens.GetUI("RemoveBuildingUI")!, answer);
            Assert.Equal((stays, false), (City.GetBuildByIdu(Farm) is not null, Screens.IsUIActive("RemoveBuildingUI")));
            Assert.Equal(stays, Truth.GetSubJsonTree("maincity.building_list." + Farm) is not null);
        }
    }

    /// <summary>
    /// Each case names the place being built, the seconds left, whether there are allies, and the
    /// parts that must show, where a minus marks a disabled button. Work elsewhere disables both
    /// buttons, but not once its time has run out, as with -5. The castle's own work shows its
    /// progress and a button to hurry it, which becomes help with allies, or free when 10 seconds
    /// are left.
    /// </summary>
    [Theory]
    [InlineData("", 0, false, "UpgradeBtn SpeedDiamondBtn")]
    [InlineData(Wall, 5000, false, "UpgradeBtn- SpeedDiamondBtn-")]
    [InlineData(Wall, -5, false, "UpgradeBtn SpeedDiamondBtn")]
    [InlineData(Castle, 5000, false, "timeProgress SpeedUpgradeBtn SpeedDiamondBtn")]
    [InlineData(Castle, 5000, true, "timeProgress HelpBtn SpeedDiamondBtn")]
    [InlineData(Castle, 10, true, "timeProgress FreeBtn SpeedDiamondBtn")]
    public void The_panel_of_a_building_offers_what_its_queue_allows(string place, int seconds, bool hasAllies, string shown)
    {
        Given(state =>
        {
            // What is being built has its new level already and is shown with the old one.
            state.SetInt("maincity.building_list.1.build_lv", place == Castle && seconds > 0 ? 2 : 1);
            if (place != "")
                state.SetSubJsonTree("maincity.queue.1",
                    JsonTree.Create("build_idu", place, "start_time", Now - 100, "time", Now + seconds));
        });
        if (hasAllies)
            Do(cb => Actor.GetUnionController().JoinUnion("101", cb));
        Do(_ => Screens.ShowUI("GalleryBuildingsUI"));
        var panel = Screens.GetUI("GalleryBuildingsUI")!.FindDeep("castle")!;
        Assert.Equal("1/30", Text(panel, "currentLevel"));
        // Hidden children are left out and the rest keep their order in the panel, so the expected
        // text depends on that order too. A part without a Button, such as timeProgress, never
        // gets a minus.
        Assert.Equal(shown,
            string.Join(' ', panel.Children.Where(static part => part.Active && (part.Name == "timeProgress" || part.Name.EndsWith("Btn")))
            .Select(static part => part.Name + (part.GetComponent<Button>() is { IsEnabled: false } ? "-" : ""))));
    }

    [Theory]
    [InlineData("B1", "soldier_limit", "BANNERS", 0.2)]
    [InlineData("B20", "limit_res", "CELLARS", 0.5)]
    public void A_building_shows_what_research_adds(string kind, string value, string research, double part)
    {
        Given(state => state.SetInt("techView.tech." + research, 10));
        City.ShowBuildUpgradePanel(City.GetBuildIduById(kind));
        Step(0.3f);
        var plain = Row(kind, 1).GetInt("effect_show." + value);
        // What research adds stands beside the plain value of level 1 and is not summed with it:
        // with a part of 0.2, a plain 1000 would be followed by a gain of 200.
        Assert.True(Reads($"{XUtil.ToFormatString(plain, 1)} +{XUtil.ToFormatString((long)Math.Round(plain * part), 1)}"));
    }

    [Fact]
    public void A_lower_tax_is_shown_as_a_gain()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 30);
            state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 9999, "R", 9999, "D", 9999));
        });
        // The embassy has to be built first, as the new city has none to show. At level 1 its page
        // compares with row 2, whose tax is the one expected below.
        Do(done => City.SpeedUpgradeBuilding(EnumBuildName.Embassy, City.FindBuild(EnumBuildName.Embassy, true), done));
        City.ShowBuildUpgradePanel(City.GetBuildIduById(EnumBuildName.Embassy));
        Step(0.3f);
        var tax = Row(EnumBuildName.Embassy, 2).GetString("effect_show.tax_rate");
        // One label must consist of exactly this text, with the colour for better values before
        // the tax and the mark that ends it behind.
        Assert.Contains($"{Tints.Better}{tax}[-]",
            Screens.GetUI("FunctionBuildingInfoUI")!.GetComponentsInChildren<Label>().Select(static label => label.Text));
    }

    /// <summary>Taps an element and lets the server answer.</summary>
    void Press(GameObject screen, string name) => Do(_ => Tap(screen, name));
}

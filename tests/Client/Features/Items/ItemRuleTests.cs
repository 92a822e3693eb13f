/*
 * Checks the rules of the bag: how many packs or speed-ups are advised, what using an item does,
 * and when it is refused or asked about first. The first two tests only calculate. The others put
 * a known bag in place, act through Bag, and read the outcome from the bag, the lord's values or
 * the screen. Do, Settle and Step let an action run its course before the result is read, so an
 * assertion moved ahead of them would see the earlier state.
 */
namespace Crownmere.Tests;

public sealed class ItemRuleTests : GameTest
{
    static ZemItemController Bag => Actor.GetZemItemController();

    /// <summary>
    /// Each plan lists the counts of large, middle and small packs. For 10500 one middle and one
    /// small give 11000, the nearest sum above the need. For 1000000 the whole stock is worth only
    /// 260000, and the plan then takes everything instead of failing.
    /// </summary>
    [Theory]
    [InlineData(150000, "1 5 0")] // One large pack less, since the smaller ones fill the gap.
    [InlineData(95000, "1 0 0")] // All smaller ones together wouldn't do.
    [InlineData(10500, "0 1 1")]
    [InlineData(60000, "0 5 10")] // The small ones hold exactly what is missing.
    [InlineData(1000000, "2 5 10")]
    public void Packs_cover_a_need_with_little_waste(long missing, string counts)
    {
        var plan = SupplyPlan.For(missing, [("large", 100000, 2), ("middle", 10000, 5), ("small", 1000, 10)]);
        // A size that the plan leaves out counts as 0, so the string has three numbers for every
        // row.
        Assert.Equal(counts, string.Join(' ', new[] { "large", "middle", "small" }.Select(id => plan.GetValueOrDefault(id))));
    }

    /// <summary>
    /// The last item may be partly wasted: three of 300 cover 900 of the 1000, and a fourth is
    /// advised for the remaining 100. The advice stays within what is owned, so a need that takes
    /// two gives 1 when the lord has just one.
    /// </summary>
    [Theory]
    [InlineData(3700, Span.Hour, 10, 1)]
    [InlineData(7000, Span.Hour, 10, 2)]
    [InlineData(7000, Span.Hour, 1, 1)]
    [InlineData(1000, 300, 10, 4)]
    public void Speed_ups_are_advised_that_are_not_mostly_wasted(int needed, int each, int owned, int advised) =>
        Assert.Equal(advised, ZemItemController.GetAdciseUseSpeedItemCount(needed, each, owned));

    [Fact]
    public void Used_up_items_leave_the_bag()
    {
        SetsByHand("bagView", "user_info.score");
        // Setting gives the count itself and removing subtracts from it, so 5 less 2 leaves 3.
        Bag.SetItemData("RW1", 5);
        Bag.RemoveItemData("RW1", 2);
        Assert.Equal(3, Bag.GetItemCount("RW1"));
        // Seven are taken where three are left. The entry has to go altogether, since a count of 0
        // or below would still be a key in the list.
        Bag.RemoveItemsData(JsonTree.Create("RW1", 7, "RR1", 1));
        Assert.False(Player.GetSubJsonTree("bagView.item_list")!.ContainsKey("RW1"));

        var wood = Bag.GetAllKindsItemCount("W");
        Bag.AddItemData("W", 500);
        // Wood is counted with the resources and not in the item list. GetItemCount gives 0 for it
        // even after the gain, so code that may meet a resource has to ask GetItemCountByInt64.
        Assert.Equal((wood + 500, 0), (Bag.GetItemCountByInt64("W"), Bag.GetItemCount("W")));
    }

    /// <summary>
    /// The meaning of result depends on gain. With a gain it names the value that grows, where W is
    /// short for its path among the resources. Without one it names the window that must open, and
    /// an empty result expects none.
    /// </summary>
    [Theory]
    [InlineData("RW1", 1, "W", 1000)] // One is used at once.
    [InlineData("VIPS1", 1, "user_info.vip_score", 10)]
    [InlineData("EXP1", 3, "UseItemsUI", 0)] // Of several the player says how many.
    [InlineData("CHEST_CHOICE", 1, "OptionalBoxItemUI", 0)]
    [InlineData("BUILD_HIRE", 1, "BuildHireTipUI", 0)]
    [InlineData("SPDB1", 4, "", 0)] // Speed-ups are used on work.
    [InlineData("LURE1", 1, "", 0)] // Only allies beat a lair, so a lord without any keeps it.
    public void Each_item_has_its_own_use(string item, int count, string result, int gain)
    {
        // The list is replaced as a whole, so the item under test is the only one in the bag and
        // its count is known.
        Given(state => state.SetSubJsonTree("bagView.item_list", JsonTree.Create(item, count)));
        var path = result == "W" ? "user_info.score.W" : result;
        var before = gain > 0 ? Player.GetInt(path) : 0;
        Do(_ => Bag.bagUseItem(item));
        // A gain means that the item is spent at once and none is left. Otherwise the count must
        // be unchanged, because opening a window spends nothing yet. For an empty result only the
        // count is checked.
        if (gain > 0)
            Assert.Equal((before + gain, 0), (Player.GetInt(path), Bag.GetItemCount(item)));
        else
            Assert.Equal((result == "" || Screens.IsUIActive(result), count), (true, Bag.GetItemCount(item)));
    }

    [Fact]
    public void A_lord_reads_no_more_books_than_his_last_level_takes()
    {
        Given(static state =>
        {
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("EXP1", 9));
            // The lord stands 150 short of what the table asks for level 60. The expected limit of
            // 2 fits a book that brings less than 150 while two bring at least that much, so seven
            // of the nine books would be wasted.
            state.SetInt("lord.exp", ConfigManager.GetTable("lord_exp").GetInt("60") - 150);
            state.SetInt("lord.lv", 59);
        });
        Do(_ => Bag.bagUseItem("EXP1"));
        Assert.Equal(2, Screens.GetUI("UseItemsUI")!.GetWidget<XNumSelectProcessBar>("NumSelectBar").MaxNum);
    }

    [Fact]
    public void Energy_beyond_what_a_lord_can_hold_is_asked_about()
    {
        Given(state =>
        {
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("EN2", 1));
            state.SetInt("a_power", 480);
        });
        // The controller holds an energy of its own, together with the time it was valid. It is
        // set beside the state so that both start at 480.
        Actor.GetMainActorController().SetEnergy(480, Now);
        Do(_ => Bag.bagUseItem("EN2"));
        // The item is still in the bag while the question is open, so it is spent by the answer
        // and not by the click.
        Assert.Equal((1, true), (Bag.GetItemCount("EN2"), Screens.IsUIActive("MessageBox")));
        Step(0.3f);
        Do(_ => Tap(Screens.GetUI("MessageBox")!.FindDeep("btnList")!, "0"));
        // The energy ends at 500, the most a lord can hold: only 20 of what the item brings is
        // added, and the rest is lost.
        Assert.Equal((0, 500), (Bag.GetItemCount("EN2"), Actor.GetMainActorController().energy));
    }

    /// <summary>
    /// Every row gets the same state, in which energy and water are already at their limits, so one
    /// setup serves four different items.
    /// </summary>
    [Theory]
    [InlineData("EN2")]
    [InlineData("WALL_HP1")]
    [InlineData("FIRE_SAND")]
    [InlineData("WATER")]
    public void What_would_bring_nothing_stays_in_the_bag(string item)
    {
        Given(state =>
        {
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create(item, 2));
            state.SetInt("maincity.building_list.1.build_lv", 12);
            state.SetSubJsonTree("maincity.building_list.8", JsonTree.Create("build_idu", "8", "build_id", "B38", "build_lv", 5));
            state.SetInt("churchView.water", ConfigManager.rules.GetInt("max_water_limit"));
            (state["a_power"], state["a_power_t"]) = (ConfigManager.rules.GetInt("use_item_energy"), Now);
        });
        // No callback is passed, so Settle has to let the answer arrive before the bag and the
        // refusals are read.
        Bag.UseItems(item, 1, null);
        Settle();
        Assert.Equal((2, "item_for_nothing"), (Bag.GetItemCount(item), Refused[^1]));
        // Of two, one may have room.
        Server.Console.Run("burn");
        // Water, wall and energy each lack exactly 1, and the fire was lit just before. The first
        // item therefore has an effect and the second would have none: of two used, one stays.
        Given(static state =>
        {
            state.SetInt("churchView.water", ConfigManager.rules.GetInt("max_water_limit") - 1);
            state.SetInt("wall_data.wall_info.hp", state.GetInt("wall_data.wall_info.max_hp") - 1);
            state.SetInt("a_power", ConfigManager.rules.GetInt("use_item_energy") - 1);
        });
        Bag.UseItems(item, 2, null);
        Settle();
        Assert.Equal(1, Bag.GetItemCount(item));
    }

    [Fact]
    public void A_boon_takes_the_place_of_another_that_brings_the_same()
    {
        Given(state => state.SetSubJsonTree("bagView.item_list",
            JsonTree.Create("TRUCE_1", 1, "TRUCE_2", 1, "FOOD_BOON", 1, "RESG3_R", 1)));
        Do(_ => Bag.bagUseItem("TRUCE_1"));
        Do(_ => Bag.bagUseItem("FOOD_BOON"));
        // A truce and a food boon bring different things, so neither asks whether it may replace
        // the other.
        Assert.False(Screens.IsUIActive("MessageBox"));
        foreach (var (boon, former) in new[] { ("TRUCE_2", "TRUCE_1"), ("RESG3_R", "FOOD_BOON") })
        {
            Do(_ => Bag.bagUseItem(boon));
            // The question must name the boon that would be lost, so that the player knows what he
            // gives up.
            Assert.Contains(Localization.Get("item_name_" + former), Text(Screens.GetUI("MessageBox")!, "Message"));
            Step(0.3f);
            Do(_ => Tap(Screens.GetUI("MessageBox")!.FindDeep("btnList")!, "0"));
        }
        // Only the later two remain: an accepted boon removes the former one instead of running
        // beside it.
        Assert.Equal(["TRUCE_2", "RESG3_R"], Truth.GetSubJsonTree("mainCityBuff.buff_info")!.Keys);
        // When they have ended, the game forgets them together with the server.
        Wait(2 * Span.Day);
        Do(static cb => City.MainCityIncreaseView(cb));
        AssertInStep();
    }

    [Fact]
    public void Boons_of_war_help_the_armies()
    {
        Given(state => state.SetSubJsonTree("bagView.item_list", JsonTree.Create("MARCH_BOON", 1, "ATTACK_BOON", 1, "DEFENCE_BOON", 1)));
        var buffs = Actor.GetZemBuffController();
        // The limit is taken before any boon is used, as the later check is relative to it. From
        // 10000 it would have to rise to between 11500 and 12000.
        var most = buffs.GetSoliderLimitNum();
        foreach (var boon in (string[])["MARCH_BOON", "ATTACK_BOON", "DEFENCE_BOON"])
            Do(_ => Bag.bagUseItem(boon));
        Assert.InRange(buffs.GetSoliderLimitNum(), most * 1.15, most * 1.2);
        Assert.Equal((0.2f, 0.2f), (TheLord.Buff("29_atk_a", Now), TheLord.Buff("29_def_a", Now)));
        // The main screen counts them.
        Assert.Equal(3, buffs.GetCityBuffCount());
    }

    [Fact]
    public void A_list_of_items_that_opens_under_the_finger_takes_no_second_click()
    {
        Given(static state => state.SetSubJsonTree("bagView.item_list", JsonTree.Create("RESG3_R", 1)));
        Show();
        // The place of the button is measured once while the list is open. Later clicks go to this
        // point whatever lies there, which is how a player's finger would behave.
        var (at, _) = Reach(Screens.GetUI("UseIncreaseItemsUI")!.FindDeep("RESG3_R")!.FindDeep("UseBtn")!);
        Screens.CloseUI("UseIncreaseItemsUI");
        GoHome();
        Step(2);
        // This first click meets no list. The list then opens at the same point, and the click
        // that follows must not spend the item.
        Click();
        Show();
        Click();
        Assert.Equal(1, Bag.GetItemCount("RESG3_R"));
        // After two more seconds the same click counts, which shows that the point was right and
        // only the time too short.
        Step(2);
        Click();
        Assert.Equal(0, Bag.GetItemCount("RESG3_R"));

        void Show()
        {
            UIUseIncreaseItems.Show(ConfigManager.GetTable("tolvar_increase").GetTree("6.1"), "");
            Settle();
            Step(0.7f);
        }

        void Click()
        {
            // Raw touches are sent because looking up the button would miss the case where
            // nothing, or something else, is under the finger.
            Touches.Down(0, at.X, at.Y);
            Touches.Up(0, at.X, at.Y);
            Step();
            Settle();
        }
    }
}

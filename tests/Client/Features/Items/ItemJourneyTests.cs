/*
 * Follows items to the places where a player uses, opens, buys or lacks them: hourglasses, chests,
 * hero stones, gear, goods and vigour. Most tests set an exact bag and purse with Given, open a
 * page and walk on with Press, which checks that the page is open, taps and lets the server
 * answer. The results are then read from the game's controllers, from the server's state or from
 * both. BeginWorkOnSoldiers and HurryWith serve the tests that speed up training and healing.
 */
namespace Crownmere.Tests;

/// <summary>Items where a player needs them: each way is walked by taps, and the server keeps the same books.</summary>
public sealed class ItemJourneyTests : GameTest
{
    const string Castle = "1", Farm = "61", Mill = "62";

    static ZemItemController Bag => Actor.GetZemItemController();

    [Fact]
    public void A_build_is_sped_up_with_items_until_it_is_done()
    {
        Given(state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetInt("maincity.building_list.61.build_lv", 6);
            state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 90000, "R", 90000, "S", 90000, "D", 500));
            // A single small hourglass and plenty of the next size, so that both ways of using
            // them can be counted.
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("SPDB1", 1, "SPDB2", 40));
        });
        City.ShowBuildUpgradePanel(Farm);
        Step(0.3f);
        Press("ResourcesBuildingInfoUI", "UpgradeBtn");
        Assert.True(City.BuildingIsInQueue(Farm));
        City.HelpJoinUnionFlag = false;
        // Kept to see by how much an hourglass moves the end.
        var end = City.GetBuildQueueData(Farm)!.GetInt("time");

        // The builders are busy, so the next building offers to hurry them.
        City.ShowBuildUpgradePanel(Mill);
        Step(0.3f);
        Press("ResourcesBuildingInfoUI", "AddResBtn");
        var list = Screens.GetUI("UseSpeedItemUI")!.FindDeep("rows")!;
        Assert.Equal(["Finish for free", "Mason's Hourglass: 1 Minute", "Mason's Hourglass: 5 Minutes"],
            list.Children.Take(3).Select(row => Text(row, "Name")));

        Press(list.Children[1], "UseBtn");
        Press("UseSpeedItemsUI", "use");
        // The only one is gone, and the end has come nearer by its 60 seconds.
        Assert.Equal((0, end - 60), (Bag.GetItemCount("SPDB1"), City.GetBuildQueueData(Farm)!.GetInt("time")));

        // As many as are needed until the rest is free.
        var needed = (int)Math.Ceiling((City.GetBuildQueueData(Farm)!.GetInt("time") - Now - Game.Lord.vip_free_time) / 300f);
        Press(list.Children.First(row => Text(row, "Name").Contains("5 Minutes")), "UseBtn");
        Press("UseSpeedItemsUI", "use");
        Assert.False(City.BuildingIsInQueue(Farm));
        // The farm rises from 6 to 7, and the page closes by itself as nothing is left to hurry.
        Assert.Equal((7, false), (City.GetBuildLvByIdu(Farm), Screens.IsUIActive("UseSpeedItemUI")));
        Assert.Equal(40 - needed, Bag.GetItemCount("SPDB2"));
    }

    /// <summary>
    /// Each kind of work has its own hourglass: one for the drill ground and one for the hospital.
    /// </summary>
    [Theory]
    [InlineData("B7", "SPDT4", "Drill Hourglass: 1 Hour")]
    [InlineData("B17", "SPDH3", "Healer's Hourglass: 1 Hour")]
    public void Work_on_soldiers_is_sped_up_too(string building, string item, string name)
    {
        var screen = BeginWorkOnSoldiers(building, item);
        HurryWith(screen, name);
        // Two were given and one is enough for all the work, so one remains.
        Assert.Equal((1, false), (Bag.GetItemCount(item), Screens.IsUIActive("UseSpeedItemUI")));
        Press(screen, "FinishBtn");
        // Serves both rows: healing lifts S1 above the 30 that were well, and training brings new
        // soldiers.
        Assert.True(City.GetSoldierCurNum("S1") > 30 || City.GetSoldierCurNum("S6") > 0);
    }

    /// <summary>The word that it is used up may still be on its way.</summary>
    [Theory]
    [InlineData("B7")]
    [InlineData("B17")]
    public void An_item_that_was_used_up_is_not_bought_in_its_place(string building)
    {
        var screen = BeginWorkOnSoldiers(building, "SPDT4");
        // The bag is changed in the game alone, so that game and server differ on purpose.
        SetsByHand("bagView");
        Player.UpdatePropertySet(new() { ["bagView.item_list.SPDA2"] = 1 });
        HurryWith(screen, "Traveller's Hourglass: 5 Minutes");
        // The server knows of no such glass and would have to sell one; it refuses, and all 500
        // diamonds stay.
        Assert.Equal((500, Agreement.Dearer), (TheLord.Count("D"), Refused[^1]));
    }

    [Fact]
    public void Nobody_is_asked_to_buy_time_for_work_that_is_done()
    {
        Press(BeginWorkOnSoldiers("B7", "SPDT4"), "ItemSpeedBtn");
        var choice = Screens.GetUI("UseSpeedItemUI")!;
        // He owns none of these, so the row offers to buy one.
        Press(choice.FindDeep("rows")!.Children.First(static row => Text(row, "Name") == "Traveller's Hourglass: 1 Minute"), "BuyBtn");
        Press("UseSpeedItemsUI", "use");
        Assert.True(Screens.IsUIActive("BuyItemMessageBox"));
        // One second more than the page shows, so that the work is surely done.
        var left = choice.GetWidget<XCountdown>("Time").remainingSeconds + 1;
        Time.Rest(left);
        Wait(left);
        // Both pages close by themselves, the question about buying as well.
        Assert.False(Screens.IsUIActive("UseSpeedItemUI") || Screens.IsUIActive("BuyItemMessageBox"));
    }

    [Fact]
    public void Chests_are_opened_in_the_bag()
    {
        Given(state => state.SetSubJsonTree("bagView.item_list", JsonTree.Create("CHEST1", 3, "CHEST_CHOICE", 2)));
        Do(_ => UIPacket.ShowUI(enPackType.Special));
        Press("PacketUI", "tip_useBtn");
        Press("UseItemsUI", "Max");
        Press("UseItemsUI", "use");
        Press("ShowItemFrameUI", "takeBtn");
        Assert.Equal(0, Bag.GetItemCount("CHEST1"));

        // A chest of which one chooses the content.
        Press(Screens.GetUI("PacketUI")!.FindDeep("Packet")!, "0");
        Press("PacketUI", "tip_useBtn");
        var box = Screens.GetUI("OptionalBoxItemUI")!;
        Press(box.FindDeep("rows")!.Children[2], "vb");
        // One tap more makes two chests, and with 2 goods in each the bag holds 4 in the end.
        Press(box, "Add");
        Press(box, "btn_ok");
        Press(Screens.GetUI("MessageBox")!.FindDeep("btnList")!, "0");
        Assert.Equal((0, 4), (Bag.GetItemCount("CHEST_CHOICE"), Bag.GetItemCount("RS2")));

        // Nobody chooses what luck brings.
        Give("JUNGLE5", 1);
        // Goes past the pages, which offer no choice here; the server must leave the box unopened.
        Bag.UseOptionalBox("JUNGLE5", 1, 3);
        Settle();
        Assert.Equal(1, Bag.GetItemCount("JUNGLE5"));
    }

    /// <summary>
    /// Four boxes are owned. What is needed only once allows one box at a time, however many he
    /// has.
    /// </summary>
    [Theory]
    [InlineData("CSIT_BOX", 4)]
    [InlineData("HSKINBOX_1", 1)]
    public void Boxes_are_opened_together_unless_their_content_is_needed_only_once(string box, int most)
    {
        Given(state => state.SetSubJsonTree("bagView.item_list", JsonTree.Create(box, 4)));
        UIOptionalBoxItem.ShowUI(box, 4, "", 0, null);
        Step(0.3f);
        Assert.Equal(most, Screens.GetUI("OptionalBoxItemUI")!.GetWidget<XNumSelectProcessBar>("NumSelectBar").MaxNum);
    }

    /// <summary>
    /// Stones are woken by tens: of 14, ten go and four stay. The last two numbers bound the grade
    /// of the hero who is found.
    /// </summary>
    [Theory]
    [InlineData("STONE1", 1, 2)]
    [InlineData("STONE2", 4, 4)]
    public void Ten_hero_stones_bring_soulstones(string stone, int lowest, int highest)
    {
        Given(state => state.SetSubJsonTree("bagView.item_list", JsonTree.Create(stone, 14)));
        Do(_ => UIPacket.ShowUI(enPackType.Special));
        Press("PacketUI", "tip_useBtn");
        Assert.Equal(4, Bag.GetItemCount(stone));
        // Fails if more than one other item lies in the bag, so all five soulstones must belong to
        // one hero.
        var found = Truth.GetTree("bagView.item_list").GetKeys().Single(id => id != stone);
        Assert.Equal(5, Bag.GetItemCount(found));
        // The id of a soulstone is that of its hero with one letter more: H1S belongs to H1.
        Assert.InRange(ConfigManager.GetRow("hero", found[..^1]).GetInt("grade"), lowest, highest);
        AssertInStep();

        // The other four wait for more.
        Press("PacketUI", "tip_useBtn");
        // Four are too few: the server refuses once, and none is lost.
        Assert.Equal((4, 1), (Bag.GetItemCount(stone), Refused.Count));
    }

    [Fact]
    public void Heroes_gear_has_its_page_in_the_bag_and_stones_to_spare_go_to_the_market()
    {
        Given(state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 13);
            // Two piles, each under its own unid. That of the second differs from its id, as it
            // has gathered experience.
            state.SetSubJsonTree("bagView", JsonTree.Create("item_list", JsonTree.Create("H1S", 4), "hero_equip_new", JsonTree.Create(
                "GEAR11_1", JsonTree.Create("id", "GEAR11_1", "unid", "GEAR11_1", "exp", 0, "num", 3),
                "GEAR31_4-700", JsonTree.Create("id", "GEAR31_4", "unid", "GEAR31_4-700", "exp", 700, "num", 1))));
        });
        Do(_ => UIPacket.ShowUI(enPackType.Equip));
        Assert.Equal("Epic  ·  Class: Speed", Text(Screens.GetUI("PacketUI")!, "quality"));

        // An answer needn't repeat what it leaves as it was.
        Bag.UpdateHeroEquip(JsonTree.Create("GEAR11_1", JsonTree.Create("num", 0), "GEAR31_4-700", JsonTree.Create("num", 1)));
        // A number of 0 removes the pile. The other one keeps its id although the answer didn't
        // name it.
        Assert.Equal(["GEAR31_4"], Bag.GetHeroEquipList().Select(static pile => pile.GetString("id")));
        // The update was made in the game alone; a new login brings the server's bag back.
        LogIn();
        Do(_ => UIPacket.ShowUI(enPackType.Equip));
        Press("PacketUI", "other");
        Press("PacketUI", "btn_decompose");
        Assert.True(Screens.IsUIActive("DecomposeShopUI"));
    }

    [Theory]
    [InlineData("H1S", 2)]
    [InlineData("H5S", 1)] // Nobody turns stones for a hero whom he doesn't have.
    public void Missing_soul_stones_can_be_made_of_others(string stone, int ways)
    {
        GrowTo(9);
        UIGetItem.Show("soulStone", stone, null, 5);
        Step(0.3f);
        var rows = Screens.GetUI("GetItemUI")!.FindDeep("rows")!.Children;
        Assert.Equal(ways, rows.Count);
        if (ways < 2)
            return;
        // The second way leads to the page where stones are exchanged.
        Do(_ => Tap(rows[1]));
        Assert.True(Screens.IsUIActive("ExchangeHeroStoneUI"));
    }

    /// <summary>
    /// One castle level on either side of the border: with 20 he is told what is missing, and with
    /// 21 he is led there without a word.
    /// </summary>
    [Theory]
    [InlineData(20, "Needs Castle level 21.")]
    [InlineData(21, null)]
    public void The_best_gear_is_won_where_it_is_said_to_be(int castle, string? needs)
    {
        GrowTo(castle);
        GoHome();
        UIGetItem.Show("Item", "GEAR12_6");
        Step(1);
        Tap("rows/0");
        Assert.Equal(needs, Messages.LastOrDefault());
        if (needs is not null)
            return;
        Tap("btn_reward");
        Tap("TopTen");
        // The promise must be true: the list of prizes really shows the chest with this gear.
        Assert.Contains(FrontToBack.First().GetComponentsInChildren<XZemViewBox>(), static prize => prize.ItemId == "HERO_CHEST6");
    }

    /// <summary>Nobody is sent to buy what he has.</summary>
    [Theory]
    [InlineData(9, "GetItemUI")]
    [InlineData(10, "UseItemUI")]
    public void Hero_stones_are_woken_where_a_titans_soulstones_are_missing(int stones, string screen)
    {
        Given(state => state.SetInt("bagView.item_list.STONE2", stones));
        GoHome();
        UIGetItem.Show("soulStone", "H28S");
        Step(1);
        Tap("rows/0");
        Assert.Equal(screen, FrontToBack.First().Name);
        if (stones < 10)
            return;
        Tap("UseItem");
        Assert.Equal(0L, TheLord.Count("STONE2"));
    }

    [Fact]
    public void One_click_brings_all_the_stones_that_a_broken_wall_needs()
    {
        // Taken from the table, so the numbers hold whatever strength a wall of level 1 has.
        var full = Row("B2", 1).GetInt64("effect.wall_durability");
        Given(state =>
        {
            state.SetSubJsonTree("wall_data",
                JsonTree.Create("wall_info", JsonTree.Create("hp", full - 900, "max_hp", full), "traps_list", new JsonTree()));
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("WALL_HP1", 5));
        });
        UIUseResourceItems.ShowUI(enItemType.WALL_HP, full);
        Step(0.3f);
        Assert.Equal("", Text(Screens.GetUI("UseResourceItemsUI")!, "tip"));
        Press("UseResourceItemsUI", "btnOneKey");
        Press("UseResourceOneKeyUI", "btn_ok");
        // Two of the five close the gap of 900, so the other three are left alone.
        Assert.Equal((full, 3), (Player.GetInt64("wall_data.wall_info.hp"), Player.GetInt("bagView.item_list.WALL_HP1")));
    }

    [Fact]
    public void Goods_that_arrive_meanwhile_cover_a_need_too()
    {
        UIUseResourceItems.Fetch("W", 500);
        Settle();
        // 499 of 500 don't close the page; the one that follows does.
        Give("W", 499);
        Step();
        Assert.True(Screens.IsUIActive("UseResourceItemsUI"));
        Give("W", 1);
        Step();
        Assert.False(Screens.IsUIActive("UseResourceItemsUI"));
    }

    [Fact]
    public void What_lies_in_his_own_fields_covers_a_need()
    {
        GrowTo(9);
        // An hour lets the fields bear something to gather.
        Wait(Span.Hour);
        GoHome();
        // Who only looks at his wood reads it too.
        UIUseResourceItems.ShowUI("W", 0, showStorageLimit: true);
        Settle();
        Assert.Contains(Screens.GetUI("UseResourceItemsUI")!.GetComponentsInChildren<Label>(),
            static label => label.Text == Localization.Get("build_name_B3"));
        Screens.CloseUI("UseResourceItemsUI");
        UIUseResourceItems.Fetch("W", 50);
        Settle();
        // One tap on the first row gathers enough for the 50, and the page closes.
        Press(Screens.GetUI("UseResourceItemsUI")!.FindDeep("rows")!.Children[0], "UseBtn");
        Assert.False(Screens.IsUIActive("UseResourceItemsUI"));
    }

    [Fact]
    public void Who_cannot_pay_opens_his_packs_and_buys_the_rest()
    {
        Given(state =>
        {
            // With these levels nothing but goods stands between the castle and level 5, as the
            // end of the test shows.
            state.SetInt("maincity.building_list.1.build_lv", 4);
            state.SetInt("maincity.building_list.2.build_lv", 4);
            state.SetInt("maincity.building_list.23.build_lv", 4);
            state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 0, "R", 0, "D", 100));
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("RW1", 9));
        });
        City.ShowBuildUpgradePanel(Castle);
        Step(0.3f);
        var screen = Screens.GetUI("CastleBuildingInfoUI")!;
        Press(screen.FindDeep("Goods")!.Children[0], "AddResBtn");
        Press("UseResourceItemsUI", "btnOneKey");
        Press("UseResourceOneKeyUI", "btn_ok");
        // As many packs are opened as the need takes: less than a thousand may be left over.
        Assert.InRange(City.SelfRes.GetInt("W"), Row("B1", 5).GetInt("need_res.W"), Row("B1", 5).GetInt("need_res.W") + 999);

        // There are no packs of food, but some for sale: one for money, and others for diamonds.
        var supplies = Screens.GetUI("UseResourceItemsUI")!;
        Press(supplies, "R");
        Assert.Equal("A Cart of Goods", Text(supplies.FindDeep("rows")!.Children[0], "packName"));
        // The second row is paid with diamonds. What it brings must then be opened, before it
        // counts as food.
        Press(supplies.FindDeep("rows")!.Children[1], "BuyBtn");
        Press("BuyItemsUI", "use");
        Press("BuyItemMessageBox", "btn");
        Press(supplies.FindDeep("rows")!.Children[0], "UseBtn");
        Press("UseItemsUI", "use");
        // The page closes as soon as the last need is covered.
        Assert.False(Screens.IsUIActive("UseResourceItemsUI"));
        Press(screen, "UpgradeBtn");
        Assert.True(City.BuildingIsInQueue(Castle));
    }

    [Fact]
    public void A_tired_lord_may_buy_new_vigour_each_day()
    {
        Given(static state =>
        {
            state.SetInt("user_info.score.D", 500);
            // Some has come back since.
            (state["stamina"], state["re_st"]) = (10, Now - Span.Hour);
        });
        GoHome();
        for (var day = 0; day < 2; day++)
        {
            // More than he has, so the question itself opens the page for new vigour.
            Assert.False(UIUseStamina.IsFitFor(1000));
            Press("UseStaminaUI", "BuyBtn");
            // One purchase a day: the button is gone after it, and on the second day the count is
            // again 1, not 2.
            Assert.Equal((1, false), (Truth.GetInt("user_info.p_i_num"), Screens.GetUI("UseStaminaUI")!.FindDeep("BuyBtn")!.Active));
            Assert.Equal(Truth.GetInt("stamina"), Game.Lord.stamina);
            Screens.CloseUI("UseStaminaUI");
            Wait(Span.Day);
            Server.InTurn(() => Server.Players.Take(TheLord));
        }
    }

    /// <summary>Trains or heals soldiers, and gives the name of the page that shows it.</summary>
    string BeginWorkOnSoldiers(string building, string item)
    {
        const string place = "41";
        Given(state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetSubJsonTree("maincity.building_list." + place,
                JsonTree.Create("build_idu", place, "build_id", building, "build_lv", 5, "start_time", 0));
            // Of 90 soldiers 60 are hurt and 30 are well, so there is something to heal.
            state.SetSubJsonTree("soldier_list.S1", JsonTree.Create("soldier_id", "S1", "sum", 90, "hurt", 60, "curnum", 30, "cnum", 0));
            state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 90000, "R", 90000, "G", 90000, "S", 9000, "I", 9000, "D", 500));
            // Two of the item, so that a test can tell one used from all used.
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create(item, 2));
        });
        var isTraining = building == "B7";
        var screen = isTraining ? "TrainingSoldierUI" : "HospitalCureSoldierUI";
        // Opened twice: first to begin the work, and then to show it while it runs.
        Open();
        Press(screen, "TrainingBtn");
        Open();
        return screen;

        void Open() => Do(_ =>
        {
            if (isTraining)
                UITrainingSoldier.Show(place);
            else
                UIHospitalCureSoldier.Show(place);
        });
    }

    void HurryWith(string screen, string glass)
    {
        Press(screen, "ItemSpeedBtn");
        // The row is chosen by its name, as its place depends on what else is offered.
        Press(Screens.GetUI("UseSpeedItemUI")!.FindDeep("rows")!.Children.First(row => Text(row, "Name") == glass), "UseBtn");
        Press("UseSpeedItemsUI", "use");
    }

    void Press(string screen, string name)
    {
        // Tells on failure which messages the game has shown, for they often say why a page didn't
        // open.
        Assert.True(Screens.IsUIActive(screen), $"{screen} isn't open; there are {string.Join(", ", Messages)}");
        Press(Screens.GetUI(screen)!, name);
    }

    /// <summary>Taps an element and lets the server answer.</summary>
    void Press(GameObject at, string name)
    {
        // A page that has just been opened gets time to settle before the tap, and one that the
        // answer opens gets it afterwards.
        Step(0.3f);
        Do(_ => Tap(at, name));
        Step(0.3f);
    }
}

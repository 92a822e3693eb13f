/*
 * Tries the mine war from the map: skills, buttons, the bar of the round, carts, and the signs on
 * a mine. The constructor brings the lord into a running round, and its order matters, since the
 * kingdom to move to is known only once the round has begun. After that the tests tap what is on
 * the map, or let the server's console and clock move the round on. War reads the state that the
 * client holds, and Shows tells whether a part of a screen is visible. One test builds a single
 * mine from made-up data instead of waiting for the map to offer it.
 */
namespace Crownmere.Tests;

/// <summary>What a lord sees and does on the map of the mine war.</summary>
public sealed class MineMapTests : GameTest
{
    const string Hud = "UIMainUI";

    public MineMapTests()
    {
        // Raises the building on the server before the event starts and the lord logs in.
        Change(static state => state.SetInt("maincity.building_list.1.build_lv", 16));
        Server.Console.Run("events MINE_WAR start");
        LogIn();
        Server.Console.Run("mines start");
        Settle();
        GoIntoTheWorld();
        Do(cb => Actor.GetWorldController().MoveToMineWar(War.GetInt("matching_kid"), cb));
        UIWorldMap.Show();
        Settle();
    }

    /// <summary>
    /// Read anew at each use, so a test sees the latest state and not a tree from before the last
    /// change.
    /// </summary>
    static JsonTree War => Player.GetSubJsonTree("MineWarAction")!;

    [Fact]
    public void Experience_opens_skills_of_which_a_lord_takes_one_at_each_step()
    {
        Tap("MINE_COMMON_SKILL");
        Tap("Reserves");
        Tap("gotoBtn");
        // Without experience the skill can't be taken, and a message says so.
        Assert.Equal("wold_diggings_jn3", Messages[^1]);
        Close();

        Earn("mineral_exp", 600);
        Tap("MINE_COMMON_SKILL");
        Tap("Field Surgeons");
        Tap("gotoBtn");
        Tap("Reserves");
        // Field Surgeons was taken at this step, so Reserves, which stands at the same one, no
        // longer offers its button.
        Assert.False(Shows("MiningAreaSkillUI", "gotoBtn"));
        Close();

        // Of the skills for use by hand he sees both until he has learnt one.
        Tap("MINE_ACTIVE_SKILL");
        Tap("skillIcon2");
        Tap("studyBtn");
        Tap("Blasting Powder");
        Tap("gotoBtn");
        Close();
        // One skill learnt from each of the two screens, and nothing of those that were passed
        // over.
        Assert.Equal(["2", "5"], War.GetSubJsonTree("skill_list")!.GetKeys());
        Tap("MINE_ACTIVE_SKILL");
        Tap("useBtn");
        // The skill yields 300 crystals at once, seen in the state and on the screen, and a
        // countdown takes the place of the button.
        Assert.Equal((300, "300", true),
            (War.GetInt("mineral_crystal_by_skill"), Text("kuangValue"), Shows("MiningAreaSkillMessageUI", "countdownBtn")));
        // By then the countdown has run out. The window is closed and opened again so that it is
        // drawn from the new state.
        Wait(241);
        Close();
        Tap("MINE_ACTIVE_SKILL");
        Assert.True(Shows("MiningAreaSkillMessageUI", "useBtn"));
    }

    [Fact]
    public void Whoever_spends_something_else_there_reads_what_it_does()
    {
        UIChangeLordName.Show();
        Settle();
        Tap("ChangeName");
        Assert.Equal((Localization.Get("item_name_CN1"), false), (Text("title"), Shows("ResetLordGeniusUI", "BtnTips")));
    }

    [Fact]
    public void Each_button_of_the_map_can_be_tapped()
    {
        var lists = new[] { "leftBottomList2", "rightBottomList2" }.Select(static name => Screens.GetUI(Hud)!.GetWidget<XList>(name));
        var buttons = lists.SelectMany(static list => list.children).Select(static button => button.gameObject).ToList();
        // A check over an empty list passes by itself, so there must be buttons first.
        Assert.NotEmpty(buttons);
        // Whatever lies under the finger must belong to the button. Something that covers it fails
        // the test even though the button is visible.
        Assert.All(buttons, static button => Assert.True(Reach(button).Under?.IsInside(button), button.Name));
        Assert.Empty(ScreenFaults.InSight(Screens.GetUI(Hud)!));

        // There are no wonders for which lords fight.
        MiniWorld.Show();
        Settle();
        Assert.False(Shows("MiniWorldUI", "tipsBtn"));
    }

    [Fact]
    public void The_bar_on_top_follows_the_round_and_goes_with_it()
    {
        // The bar of the mine war stands in for the usual top area. At the end of the test the two
        // have changed places again.
        Assert.Equal((true, false), (Shows(Hud, "uiNode"), Shows(Hud, "TopArea")));
        Assert.Equal(("0/4", true), (Text("mapRefreshNum"), Shows(Hud, "InPrepare")));
        WaitFor(61);
        Assert.False(Shows(Hud, "InPrepare"));
        // Waits until the second burst of the round that the lord has joined. The list counts from
        // 0, so entry 1 is the second, and the bar then reads 2/4.
        WaitFor(War.GetIntList($"times_list.{War.GetInt("join_times_no")}.burst_mineral_time")[1] - Now);
        Assert.Equal("2/4", Text("mapRefreshNum"));
        Server.Console.Run("mines end");
        Settle();
        Tap("OkBtn");
        Step(3);
        Assert.Equal((false, true), (Shows(Hud, "uiNode"), Shows(Hud, "TopArea")));
    }

    [Fact]
    public void Carts_fetch_what_bursts_out_of_a_mine_and_armies_go_for_the_smeltery()
    {
        Server.Console.Run("mines calm");
        Server.Console.Run("mines burst");
        Settle();
        // Any mine that has minerals lying about will do, and those are the ones whose taskData is
        // filled.
        var mine = Actor.GetWorldController().mapGridList.Values.First(static cell => cell.GetString("info.taskData") != "");
        Tap(Show<XMapMineWarRes>(mine.GetInt("x"), mine.GetInt("y")).GetElement("mineral"));
        Tap("ReceiveBtn");
        Wait(60);
        Assert.True(War.GetInt("mineral_crystal") > 0);
        // One cart has fetched one of the three, so two are left.
        Assert.Equal("(2/3)", Show<XMapMineWarRes>(mine.GetInt("x"), mine.GetInt("y")).GetWidget<Label>("mineralNum").Text);

        Tap(Show<XMapMineWar>(130, 268).GetElement("icon"));
        Tap("AttachBtn");
        Assert.True(Screens.IsUIActive("SelectArmyToMarchUI"));
    }

    /// <summary>
    /// The first case has three minerals with 0, 2 and 1 left: two are above zero, hence "(2/3)".
    /// In the second nothing is left and another lord holds the mine, in the third the player does,
    /// so a sign appears instead of a count.
    /// </summary>
    [Theory]
    [InlineData("""{"1":0,"2":2,"3":1}""", "", "(2/3)", "")]
    [InlineData("""{"1":0,"2":0}""", "GU_2_511", "", "image_Gfeimengyou")]
    [InlineData("", "own", "", "image_Gwofang")]
    public void A_mine_shows_its_holder_and_the_minerals_that_are_left(string minerals, string holder, string count, string sign)
    {
        var mine = GlobalManager.CreatePrefab(Screens.FindUI("WorldMapUI")!, "UI/map_spar")!;
        // Clear of the lord's own city in the middle.
        mine.LocalPosition = new(0, 280, 0);
        var item = mine.GetComponent<XMapMineWarRes>()!;
        // A mine without minerals gets an empty text here, not a task with an empty list.
        var task = minerals == "" ? "" : $$"""{"tp":"1","data":{{minerals}}}""";
        item.SetItem(JsonTree.Create("tp", 3, "lv", 2, "uid", holder == "own" ? Player.GetString("uidk") : holder,
            "uN", holder == "" ? "" : "Isolde [b]",
            "gN", "LIO", "info", JsonTree.Create("id", "13", "taskData", task, "recoveryTime", Now + 30)));
        Assert.Equal((count != "", sign != ""), (mine.GetElement("minerals").ActiveSelf, mine.GetElement("occupied").ActiveSelf));
        // The bar hangs 31 lower on a held mine than on a free one.
        Assert.Equal(holder == "" ? -77 : -108, mine.GetElement("ProgressBar").LocalPosition.Y);
        // The other two cases have no minerals to count or to tap.
        if (count == "")
            return;
        Assert.Equal(count, mine.GetWidget<Label>("mineralNum").Text);
        Tap(mine.GetElement("mineral"));
        Assert.Equal("×2", Text("amount"));
    }

    /// <summary>Goes to a cell, and gives what stands there.</summary>
    GameObject Show<T>(int x, int y) where T : XMapItem
    {
        // The map has to be there and settled before the item at the cell can be found, as items
        // exist for what is in view.
        UIWorldMap.ShowAndMove(x, y);
        Settle();
        Step(1);
        return Screens.FindUI("WorldMapUI")!.GetComponentInChildren<XMapScroller>()!.ItemAt(x, y)!.GetComponent<T>()!.gameObject;
    }

    static bool Shows(string screen, string name) => Screens.FindUI(screen)!.GetElement(name).Active;

    void Close() => PressBack();

    /// <summary>Clocks on the screen run by the device, which doesn't wait in a test.</summary>
    void WaitFor(int seconds)
    {
        Wait(seconds);
        // Asks the main screen to redraw itself, since waiting moves the server's clock but not
        // the screen's.
        Screens.OnEvent(Hud, nameof(UIMain.UpdateUI));
    }

    /// <summary>
    /// Adds to the lord's notes on the server, so a test needn't dig for experience.
    /// </summary>
    void Earn(string what, int count) =>
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.AddInt64("events.MINE_WAR.war." + what, count));
}

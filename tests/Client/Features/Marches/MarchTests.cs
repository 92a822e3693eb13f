/*
 * Plays the player's client against a game server that the test holds in its hand, and checks both
 * the windows and the state behind them. A test loads the map with Look, picks a goal with
 * Nearest, and sends an army either through the windows or straight through Gather. Time then
 * passes by Wait or Arrival, and the march is read again from Out, the player's own queue, or from
 * Lines, his marches on the map. Other lords act by orders handed directly to the server, and
 * console commands change the land or move the city. Many tests end with AssertHome, which counts
 * the soldiers at home and on the march and then calls AssertInStep.
 */
using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>Armies that leave the city, do something out in the world and come home.</summary>
public sealed class MarchTests : GameTest
{
    /// <summary>
    /// All is the player's whole stock of S1 soldiers, and AssertHome expects those at home and
    /// those away to add up to it. A test that gives him another stock can't use AssertHome. Far is
    /// the distance asked of Nearest where a way must last long enough for something to happen on
    /// it.
    /// </summary>
    const int Kingdom = 2, All = 20, Far = 12;

    /// <summary>
    /// The bare screen is added only if the layouts have none of that name yet. Look comes last
    /// because Nearest searches the cells that the map has loaded, and most tests begin with such a
    /// search.
    /// </summary>
    public MarchTests()
    {
        if (!Layouts.Has("WorldMapUI"))
            Layouts.Add("WorldMapUI", """<screen name="WorldMapUI" class="BareScreen"/>""");
        Look();
    }

    /// <summary>
    /// Fetched at each use and not kept in a field, so that a test which logs in again holds no
    /// reference from before.
    /// </summary>
    static WorldController World => Actor.GetWorldController();

    /// <summary>The player's own marches on the map, where other lords march too.</summary>
    static IEnumerable<JsonTree> Lines =>
        World.marchInfoList.Values.OfType<JsonTree>().Where(static march => march.GetString("uid") == Player.GetString("uidk"));

    /// <summary>
    /// The player's one march, or null if all are at home. SingleOrDefault throws as soon as there
    /// are two, so each use also checks that no second army has slipped out. It is read anew each
    /// time, because an order or an arrival may change the entry.
    /// </summary>
    static JsonTree? Out => World.marchQueueList.SingleOrDefault();

    /// <summary>
    /// Follows one army through its whole round: the way out, a stay cut off in the middle, and the
    /// way home. The same number of seconds is expected in the window, in the march itself and on
    /// the way back.
    /// </summary>
    [Fact]
    public void An_army_gathers_and_brings_home_its_share()
    {
        var field = Nearest(MAP_TP.RES, "1");
        var x = field.GetInt("x");
        var y = field.GetInt("y");
        var food = TheLord.Count("R");
        var distance = MarchRules.Distance((Player.GetInt("x"), Player.GetInt("y")), (x, y));
        // Worked out before any window opens, from the distance and the speed of S1 soldiers, so
        // that it can be held against what the window shows and what the server grants.
        var seconds = World.GetMarchTime(distance, WorldController.GetMarchSpeed(MARCH_TP.MARCH_TP_COLLECT, ["S1"], false),
            MARCH_TP.MARCH_TP_COLLECT, Kingdom, x, y);
        UISelectArmyToMarch.ShowCollection(JsonTree.Create("k", Kingdom, "x", x, "y", y), field.GetInt("info.num"), "R");
        Settle();
        // Nobody has been chosen yet, so this tap brings a message and no march. SelectSoldier
        // then fills the army, and the second tap on the same button sends it.
        Tap("BattleBtn");
        Assert.Equal("teleport_function_64", Messages[^1]);
        Tap("SelectSoldier");
        // All 20 soldiers are chosen, and each carries 12, which makes 240.
        Assert.Equal(("20", "240", $"{TimeSpan.FromSeconds(seconds)}"),
            (Text("allSoldierCountLbl"), Text("allWeightLbl"), Text("needTimeLbl")));
        Tap("BattleBtn");
        Assert.Equal((seconds, 1), (Out!.GetInt("eTime") - Out!.GetInt("sTime"), Lines.Count()));
        AssertHome(0);

        // Nobody marches twice, and one queue is all that a newcomer has.
        Gather(x, y, 1);
        Assert.Equal("All your armies are out.", Messages[^1]);

        // One second more than the way takes, so that the arrival is surely past and not just due.
        Wait(seconds + 1);
        Assert.Equal(((int)MarchTo.MARCH_TO_STAY, TheLord.Key),
            (Out!.GetInt("marchTo"), World.GetMapGridData(Kingdom, x, y)!.GetString("uid")));
        // Once the army stays, sTime and eTime span the gathering and no longer the way. Both
        // numbers must be taken before the army is called back, since the march then gets other
        // times.
        var (whole, stay) = (Out!.GetInt("weight"), Out!.GetInt("eTime") - Out!.GetInt("sTime"));
        Wait(stay / 2);
        World.ReqMarchBackCollet(Kingdom, x, y, Out!.GetString("marchId"));
        Settle();
        // The field is free as soon as the army leaves it, although the soldiers still have the
        // whole way home before them.
        Assert.Equal("", World.GetMapGridData(Kingdom, x, y)!.GetString("uid"));
        Wait(seconds + 1);
        Assert.Null(Out);
        Assert.Empty(Lines);
        // Half of the stay should bring half of the load, with a tenth of the whole allowed either
        // way for rounding and the seconds between. A whole load of 240 would have to bring
        // between 96 and 144.
        Assert.InRange(TheLord.Count("R") - food, whole * 0.4, whole * 0.6);
        AssertHome(All);
    }

    /// <summary>
    /// Two things change behind the open window: first the number of soldiers at home, then the
    /// holder of the field. The window has to follow the one, and the order has to fail on the
    /// other without moving a soldier.
    /// </summary>
    [Fact]
    public void Others_may_take_the_field_or_the_soldiers_while_the_player_makes_up_his_army()
    {
        const int Left = 12;
        // His city may take the place of a field.
        var rival = Join();
        Look();
        var field = Nearest(MAP_TP.RES, "1");
        var (x, y) = (field.GetInt("x"), field.GetInt("y"));
        UISelectArmyToMarch.ShowCollection(JsonTree.Create("k", Kingdom, "x", x, "y", y), field.GetInt("info.num"), "R");
        Settle();
        Tap("SelectSoldier");
        // Changes what the client knows, not what the server holds. The window had chosen all 20
        // and must come down to 12 by itself within the next step.
        Player.SetInt("soldier_list.S1.curnum", Left, true);
        Step(1);
        Assert.Equal($"{Left}", Text("allSoldierCountLbl"));
        // The full number is put back, because the check at the end expects 20 at home again.
        Player.SetInt("soldier_list.S1.curnum", All, true);

        // Set before the rival sets out, since he must still be gathering when the player gives
        // his order 300 seconds later. The check of the field's uid below makes sure that he is.
        Server.Tables["tolvar_rule"].SetInt("collect_speed", 1);
        Server.InTurn(() => Server.Hear("REQ_MARCH_OUT", rival.Player, JsonTree.Create("k", Kingdom, "x", x, "y", y,
            "tp", (int)MARCH_TP.MARCH_TP_COLLECT,
            "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", "S1", "v", 1) }))));
        Wait(300);
        Assert.Equal(rival.Player.Key, World.GetMapGridData(Kingdom, x, y)!.GetString("uid"));
        // Who wants to gather doesn't want a war, so he isn't asked for his truce either.
        Player.SetSubJsonTreeList("time_buff.10_peace_condition", [JsonTree.Create("add", 1, "endTime", 2_000_000_000)], true);
        Assert.True(Game.Buffs.IsPeaceState());
        // One tap has to be enough. A question about the truce would stand between it and the
        // message that the field is taken.
        Tap("BattleBtn");
        Assert.Equal("march_taken", Messages[^1]);
        AssertHome(All);
    }

    /// <summary>
    /// The army's limit falls while the window is open. The kind that the player chose must shrink
    /// with it, and the kind that he left at nought must stay there and not fill up any room.
    /// </summary>
    [Fact]
    public void When_a_boon_ends_nobody_marches_whom_the_player_has_left_at_home()
    {
        const int Many = 100_000;
        Given(static state =>
        {
            // Two kinds are needed, one to choose and one to leave at home. Both are so many that
            // the limit of the army, and not the stock, decides how far a bar can go.
            foreach (var id in (string[])["S1", "S11"])
                state.SetSubJsonTree("soldier_list." + id,
                    JsonTree.Create("soldier_id", id, "sum", Many, "curnum", Many, "hurt", 0, "cnum", 0));
        });
        Look();
        Grant(1);
        var field = Nearest(MAP_TP.RES, "1");
        UISelectArmyToMarch.ShowCollection(JsonTree.Create("k", Kingdom, "x", field.GetInt("x"), "y", field.GetInt("y")),
            field.GetInt("info.num"), "R");
        Settle();
        // Asks for more than an army can hold, so the number is read back from the bar instead of
        // being taken as Many.
        Chosen("S1").SetNum(Many);
        var all = Chosen("S1").curNum;
        Grant(0);
        // The boon of 1 had doubled the limit, so its end leaves half: an army of 400 would shrink
        // to 200. That all is above 1 is checked as well, since otherwise nought would pass as
        // half of nought.
        Assert.Equal((true, all / 2, 0), (all > 1, Chosen("S1").curNum, Chosen("S11").curNum));

        static XNumSelectProcessBar Chosen(string id) =>
            Screens.GetUI("SelectArmyToMarchUI")!.GetElement("list").GetElement(id).GetWidget<XNumSelectProcessBar>("amount");

        // Sends the client the same kind of message by which the server tells of effects, with the
        // inner tree written out as a string. The short step afterwards gives the open window time
        // to take the new limit up.
        void Grant(float more)
        {
            SetsByHand("update_buff");
            Server.InTurn(() => Server.Players.Take(TheLord)
                .Push(ZemMsgNo.ACK_EFFECT, JsonTree.Create("update_buff", JsonTree.Create("10_march_size", more).ToString())));
            Settle();
            Step(0.1f);
        }
    }

    /// <summary>He is asked for his shield first, and reads for a while.</summary>
    [Fact]
    public void An_attack_on_somebody_never_goes_to_whoever_has_come_meanwhile()
    {
        // The second one joins from a device of his own. Both must be there before Look, as each
        // new city may change the land from which the field is picked.
        var (first, next) = (Join(), Join("device-3"));
        Look();
        var field = Nearest(MAP_TP.RES, "1");
        var place = JsonTree.Create("k", Kingdom, "x", field.GetInt("x"), "y", field.GetInt("y"));
        Server.Tables["tolvar_rule"].SetInt("collect_speed", 1);
        Send(first);
        // With a shield, AttackBtn opens a question first. It stays open until OK is tapped, and
        // in between the field passes from the first lord to the next.
        Player.SetSubJsonTreeList("time_buff.10_shield", [JsonTree.Create("add", 1, "endTime", 2_000_000_000)], true);
        UIWorldResourcesMine.Show(place);
        Settle();
        Tap("AttackBtn");
        // The order to go back needs the id of the march, which is found in the server's records
        // by its owner. Single would throw if he had more than one march.
        place["marchId"] = new Records<March>(Server, "march").All.Single(march => march.Owner == first.Player.Id).Id;
        Server.InTurn(() => Server.Hear("REQ_MARCH_BACK_COLLECT", first.Player, place));
        Send(next);
        // Makes sure that the change of holder has really happened. Without it the refusal below
        // could have another cause.
        Assert.Equal(next.Player.Key, World.GetMapGridData(Kingdom, place.GetInt("x"), place.GetInt("y"))!.GetString("uid"));
        // Answers the question that was asked about the first lord. The army is still made up
        // after that, and only the last tap finds that somebody else stands there.
        Tap("OK");
        Tap("SelectSoldier");
        Tap("BattleBtn");
        Assert.Equal("march_taken", Messages[^1]);
        AssertHome(All);

        void Send(OtherLord lord)
        {
            // A copy is filled, so that the purpose and the soldiers of this order don't end up in
            // the place that the window and the later orders use.
            var order = place.Clone();
            order.Merge(JsonTree.Create("tp", (int)MARCH_TP.MARCH_TP_COLLECT,
                "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", "S1", "v", 1) })));
            Server.InTurn(() => Server.Hear("REQ_MARCH_OUT", lord.Player, order));
            Wait(300);
        }
    }

    /// <summary>
    /// H2 is made the lord's own head, so sending him must show in two places: in the mark on the
    /// hero and in the state of the lord.
    /// </summary>
    [Fact]
    public void Heroes_and_the_lord_lead_an_army()
    {
        Given(static state => state.SetString("lord.head", "H2"));
        Look();
        var field = Nearest(MAP_TP.RES, "1");
        UISelectArmyToMarch.ShowCollection(JsonTree.Create("k", Kingdom, "x", field.GetInt("x"), "y", field.GetInt("y")),
            field.GetInt("info.num"), "R");
        Settle();
        var unled = Text("soldierLimitLbl");
        Tap("SelectHero");
        // Opening the choice of heroes may fill in a suggestion. It is cleared, so that H2 alone
        // leads and H1 can be checked to have stayed at home.
        Tap("ClearHeroBtn");
        Tap("heroes/H2");
        Tap("SureBtn");
        Assert.NotEqual(unled, Text("soldierLimitLbl"));
        Tap("SelectSoldier");
        Tap("BattleBtn");
        var lord = Actor.GetMainActorController();
        Assert.Equal((LordState.LORD_STATE_MARCH, 0, 1),
            (lord.state, Player.GetInt("heroView.had.H1.march"), Player.GetInt("heroView.had.H2.march")));
        AssertHome(0);

        // Opens the choice of heroes by itself while H2 is away. Tapping him there must bring a
        // message instead of choosing him a second time.
        UISelectHeroToPlay.Show(MARCH_TP.MARCH_TP_COLLECT, null, static _ => { });
        Settle();
        Tap("MarchList/H2");
        Assert.Equal("s_error_hero_went_out", Messages[^1]);
        Tap("SureBtn");
        // Three stages have to end before hero and soldiers are back: the way out, the gathering
        // and the way home.
        Arrival();
        Arrival();
        Arrival();
        Assert.Equal((LordState.LORD_STATE_NORMAL, 0), (lord.state, Player.GetInt("heroView.had.H2.march")));
        AssertHome(All);
    }

    /// <summary>
    /// Saves an army with hero, formation, soldiers and a name, and takes it out again after a new
    /// login. Nothing that the first window still held in memory can then help the check.
    /// </summary>
    [Fact]
    public void An_army_is_kept_ready_with_its_formation()
    {
        Given(static state => state.SetInt("techView.tech.BTCM5", 10));
        MakeUp();
        Tap("PopupBtn");
        Tap("Save here");
        // No hero has been chosen at this point, and such an army can't be saved. The same save
        // goes through further down, after SelectHero and SureBtn have put one in.
        Assert.Equal("msg_hero_failed", Messages[^1]);
        Tap("SelectHero");
        Tap("SureBtn");
        Tap("SelectSoldier");
        Tap("FormationPage");
        // Row 3 only answers with a message that names the Shield Wall. Row 2 is accepted, and its
        // Wedge Formation has to come back with the saved army.
        Tap("marchList/3");
        Assert.Contains("Shield Wall", Messages[^1]);
        Tap("marchList/2");
        Tap("Close");
        Tap("PopupBtn");
        Tap("Save here");
        Tap("OK");
        Tap("PopupBtn");
        Tap("ProfileList/1/NameBtn");
        Type("InputeContentBg", "Harvesters");
        Assert.Equal("Harvesters", Text("ProfileId"));

        LogIn();
        // The fresh window must start with the Line Formation. That shows that the Wedge Formation
        // below comes from tapping Use and wasn't simply left over.
        MakeUp();
        Assert.Equal("Line Formation", Text("PageName"));
        Tap("PopupBtn");
        Tap("Use");
        Assert.Equal(("Harvesters", "Wedge Formation", "20"), (Text("ProfileId"), Text("PageName"), Text("allSoldierCountLbl")));
        Tap("BattleBtn");
        AssertHome(0);
        // The hero was part of what was saved: nobody chose him in this second window, and yet H1
        // is on the march.
        Assert.Equal(1, Player.GetInt("heroView.had.H1.march"));

        void MakeUp()
        {
            // The map is looked at each time, because this runs again after the login, when the
            // cells have to be loaded anew.
            Look();
            var field = Nearest(MAP_TP.RES, "1");
            UISelectArmyToMarch.ShowCollection(JsonTree.Create("k", Kingdom, "x", field.GetInt("x"), "y", field.GetInt("y")),
                field.GetInt("info.num"), "R");
            Settle();
        }
    }

    /// <summary>
    /// The field is taken away while the army is on its way. The army must turn at the goal, still
    /// be seen turning after a new login, and bring soldiers and hero home.
    /// </summary>
    [Fact]
    public void Who_comes_too_late_turns_back()
    {
        var field = Nearest(MAP_TP.RES, "1");
        var (x, y) = (field.GetInt("x"), field.GetInt("y"));
        Gather(x, y, All);
        Assert.Equal(1, Player.GetInt("heroView.had.H1.march"));
        // Taken at the start of the march, so it is the length of the whole way and serves for the
        // way back too.
        var left = Out!.GetInt("eTime") - Now;
        Server.Console.Run($"wild {x} {y} 0");
        Wait(left + 1);
        Assert.Equal((int)MarchTo.MARCH_TO_BACK, Out!.GetInt("marchTo"));
        LogIn();
        Assert.Equal((int)MarchTo.MARCH_TO_BACK, Out!.GetInt("marchTo"));
        Wait(left + 1);
        Assert.Equal(0, Player.GetInt("heroView.had.H1.march"));
        AssertHome(All);
        // Nothing stands there any more, so the order must not create a march at all.
        Gather(x, y, All);
        Assert.Null(Out);
    }

    /// <summary>
    /// The times all follow from the first way. If it takes 40 seconds, the item leaves 20, the
    /// wait leaves 10, and the way back takes about 10, as half of the shortened way is behind the
    /// army. The ranges allow a few seconds for rounding and for the steps between.
    /// </summary>
    [Fact]
    public void A_march_is_made_faster_and_called_back_on_its_way()
    {
        Give("MARCH_SPEED2", 1);
        var way = Hurry();
        Tap("Use");
        Assert.InRange(Out!.GetInt("eTime") - Now, way / 2 - 2, way / 2 + 1);
        Assert.Equal(0, TheLord.Count("MARCH_SPEED2"));
        var diamonds = TheLord.Count("D");
        // Waits until just a quarter of the first way is left. The remaining time is read from the
        // march, as the item has changed it.
        Wait(Out!.GetInt("eTime") - Now - way / 4);

        // The player has no item to call an army back, so the window offers to buy one. The
        // diamonds were counted just before, to show that it was paid for.
        Tap("btnBack");
        Tap("BuyBtn");
        Assert.True(TheLord.Count("D") < diamonds);
        Assert.Equal((int)MarchTo.MARCH_TO_BACK, Out!.GetInt("marchTo"));
        Assert.InRange(Out!.GetInt("eTime") - Now, way / 4 - 2, way / 4 + 3);
        Wait(way / 4 + 3);
        AssertHome(All);
        // The window was opened for this march and has to close by itself once the march is over.
        Assert.False(Screens.IsUIActive("SpeedMarchUI"));
    }

    [Fact]
    public void Whoever_makes_a_march_faster_again_and_again_is_asked_before_it_costs_diamonds()
    {
        Give("MARCH_SPEED2", 1);
        // The same search that Hurry makes, done beforehand. Nothing on the land changes in
        // between, so this is the field to which the army will go, and the test can take it away
        // later.
        var field = Nearest(MAP_TP.RES, "1", Far);
        Hurry();
        Tap("Use");
        var diamonds = TheLord.Count("D");
        Step(1.2f);
        Tap("80");
        // The one item that was given is used up, so going on would cost diamonds. The question
        // must be open while the count is still untouched.
        Assert.Equal((true, diamonds), (Screens.IsUIActive("BuyItemMessageBox"), TheLord.Count("D")));

        // His army turns back meanwhile. That isn't what he was asked about.
        Server.Console.Run($"wild {field.GetInt("x")} {field.GetInt("y")} 0");
        // One second beyond the arrival, when the army finds the field gone and turns back. Both
        // the question and the window below it have to close then.
        var left = Out!.GetInt("eTime") - Now + 1;
        Time.Rest(left);
        Wait(left);
        Assert.Equal((int)MarchTo.MARCH_TO_BACK, Out!.GetInt("marchTo"));
        Assert.Equal((false, false), (Screens.IsUIActive("BuyItemMessageBox"), Screens.IsUIActive("SpeedMarchUI")));
    }

    /// <summary>The word that it is used up may still be on its way.</summary>
    [Fact]
    public void A_means_to_march_faster_that_was_used_up_is_not_bought_unasked()
    {
        // The client is told of one item that the server doesn't have. It therefore offers Use
        // without a price, and the server must refuse rather than take diamonds for it.
        SetsByHand("bagView");
        Hurry();
        Player.UpdatePropertySet(new() { ["bagView.item_list.MARCH_SPEED2"] = 1 });
        Step();
        var diamonds = TheLord.Count("D");
        Tap("Use");
        Assert.StartsWith("It costs more by now. You have paid nothing", Messages[^1]);
        Assert.Equal(diamonds, TheLord.Count("D"));
    }

    /// <summary>
    /// While the army marches, more than half of the wild places must change, but its goal must
    /// not. Once the army has been called back, the goal loses this protection and must vanish like
    /// the others.
    /// </summary>
    [Fact]
    public void The_land_renews_itself_before_a_players_eyes_but_waits_for_his_army_until_it_turns_back()
    {
        const int Season = 10;
        Server.Tables["tolvar_rule"].SetInt("land_season", Season);
        JsonTree field;
        do
        {
            // It may vanish before the order is given.
            Look();
            field = Nearest(MAP_TP.RES, "1", Far);
            Gather(field.GetInt("x"), field.GetInt("y"), All);
        }
        while (Out is null);
        // Taken when the army is already out, to be compared with the land two seconds before it
        // arrives.
        var before = Wilds();
        Wait(Out!.GetInt("eTime") - Now - 2);
        Assert.Contains(Name(field), Wilds());
        // Places that haven't changed keep their name in both lists. The half is rounded down: of
        // 41 places at most 19 may still be the same.
        Assert.True(before.Intersect(Wilds()).Count() < before.Count / 2);

        Give("MARCH_RECALL", 1);
        World.ReqMarchRecall(Out!.GetString("marchId"), "MARCH_RECALL");
        Settle();
        Assert.Equal((int)MarchTo.MARCH_TO_BACK, Out!.GetInt("marchTo"));
        // It isn't known in which season the field goes, so the test looks again after each one,
        // up to 20 times, and stops as soon as the field is gone.
        for (var i = 0; i < 20 && Wilds().Contains(Name(field)); i++)
            Wait(Season);
        Assert.DoesNotContain(Name(field), Wilds());

        static List<string> Wilds() => World.mapGridList.Values
            .Where(static cell => (MAP_TP)cell.GetInt("tp") is MAP_TP.RES or MAP_TP.NPC or MAP_TP.BOSS).Select(Name).ToList();

        // Place, kind and id together. A field that is replaced by one of the same kind and id in
        // the same spot would count as unchanged.
        static string Name(JsonTree cell) => $"{cell.GetInt("x")} {cell.GetInt("y")} {cell.GetInt("tp")} {cell.GetString("info.id")}";
    }

    /// <summary>
    /// The player watches a stranger's march in an open window. The words must change when it turns
    /// back, and the window must close when it is over.
    /// </summary>
    [Fact]
    public void Whoever_looks_at_the_army_of_another_lord_sees_it_turn_back()
    {
        var rival = Join();
        Look();
        // Only whose way comes near the city stays on the player's map.
        var field = Nearest(MAP_TP.RES, "1");
        Server.InTurn(() =>
        {
            Server.Players.Take(rival.Player).Change("MARCH_RECALL", 1);
            Server.Hear("REQ_MARCH_OUT", rival.Player, JsonTree.Create("k", Kingdom, "x", field["x"], "y", field["y"],
                "tp", (int)MARCH_TP.MARCH_TP_COLLECT,
                "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", "S1", "v", 1) })));
        });
        Settle();
        // Taken from the marches on the map, since the player's own queue doesn't hold those of
        // other lords.
        var march = World.marchInfoList.Values.OfType<JsonTree>().Single(march => march.GetString("uid") == rival.Player.Key);
        UIArmyMarchDetail.Show(march);
        // The army marches for about 5 seconds before it is called back, so it needs about as long
        // to return. The 10 seconds waited further down are more than enough for that.
        Wait(5);
        Server.InTurn(() => Server.Hear("REQ_MARCH_RECALL", rival.Player,
            JsonTree.Create("mId", march.GetString("id"), "itemId", "MARCH_RECALL")));
        Settle();
        Assert.Equal("The army is on its way home.", Text("TargetPos"));
        Wait(10);
        Assert.False(Screens.IsUIActive("ArmyMarchDetailUI"));
    }

    /// <summary>
    /// Watches the far end of the way instead of the city. The line towards the goal must disappear
    /// from the map there too, although the army now moves away from what the player sees.
    /// </summary>
    [Fact]
    public void An_army_that_turns_back_is_gone_from_the_rest_of_its_way()
    {
        // The player looks at its goal, from where his city is out of sight.
        var (x, y) = (Player.GetInt("x"), Player.GetInt("y") + 110);
        World.ReqMapGridData(Kingdom, x, y, false);
        Step(1);
        Settle();
        // Searched around the point that the map shows now. Nearest would measure from the city,
        // which is out of sight.
        var field = World.mapGridList.Values.Where(static cell => cell.GetInt("tp") == (int)MAP_TP.RES)
            .MinBy(cell => Math.Abs(cell.GetInt("x") - x) + Math.Abs(cell.GetInt("y") - y))!;
        Gather(field.GetInt("x"), field.GetInt("y"), All);
        Assert.Equal((int)MarchTo.MARCH_TO_OUT, Assert.Single(Lines).GetInt("to"));
        var horn = ZemCityController.GetItemListByType((int)enItemType.KINGDOM_MARCH_RECALL)[0].GetString("id");
        World.ReqMarchRecall(Out!.GetString("marchId"), horn);
        Settle();
        Assert.Equal((int)MarchTo.MARCH_TO_BACK, Out!.GetInt("marchTo"));
        Assert.DoesNotContain(Lines, static march => march.GetInt("to") == (int)MarchTo.MARCH_TO_OUT);
    }

    /// <summary>
    /// The city moves twice: while the army gathers, and again while it is on its way home. Its
    /// goal must follow both times.
    /// </summary>
    [Fact]
    public void Armies_come_home_to_where_their_city_has_fled_meanwhile()
    {
        var (x, y) = (Player.GetInt("x"), Player.GetInt("y"));
        var field = Nearest(MAP_TP.RES, "1");
        Gather(field.GetInt("x"), field.GetInt("y"), All);
        Arrival();
        Server.Console.Run($"move {x + 30} {y + 30}");
        Wait(1);
        World.ReqMarchBackCollet(Kingdom, field.GetInt("x"), field.GetInt("y"), Out!.GetString("marchId"));
        Settle();
        AssertComesHome();
        // The second move must change where the army arrives but not when, so the end of the march
        // is kept for the comparison.
        var end = Out!.GetInt("eTime");
        Server.Console.Run($"move {x} {y}");
        Wait(1);
        AssertComesHome();
        Assert.Equal(end, Out!.GetInt("eTime"));
        Arrival();
        AssertHome(All);
    }

    /// <summary>
    /// Here the city moves while the army is still on its way out, so turning back must already
    /// lead to the new place and not to where the army set out.
    /// </summary>
    [Fact]
    public void An_army_that_turns_back_comes_home_to_where_its_city_has_fled_meanwhile()
    {
        var field = Nearest(MAP_TP.RES, "1");
        Gather(field.GetInt("x"), field.GetInt("y"), All);
        Server.Console.Run($"move {Player.GetInt("x") + 30} {Player.GetInt("y") + 30}");
        Give("MARCH_RECALL", 1);
        World.ReqMarchRecall(Out!.GetString("marchId"), "MARCH_RECALL");
        Settle();
        AssertComesHome();
    }

    /// <summary>
    /// One army is followed through the window's changing words: nobody out, on the way to gather,
    /// gathering, and coming home.
    /// </summary>
    [Fact]
    public void The_list_of_marches_tells_of_an_army_and_leads_to_it()
    {
        Screens.ShowUI("MarchInfoUI");
        Settle();
        Assert.True(Reads("All your armies are at home"));
        var field = Nearest(MAP_TP.RES, "1", Far);
        Gather(field.GetInt("x"), field.GetInt("y"), All);
        Assert.Equal(("Gather", "20 soldiers"), (Text("MarchStateLabel"), Text("UnionInfo")));
        Assert.Contains($"({field.GetInt("x")}:{field.GetInt("y")})", Text("Target"), StringComparison.Ordinal);
        Tap("Detail");
        Assert.Equal("20", Text("SoldierNum"));
        Tap("Close");

        Arrival();
        Assert.Equal("Gathering", Text("MarchStateLabel"));
        // While the army gathers, this button calls it back. The window is shown again afterwards
        // to read the row of an army that is already returning: it can be made faster but no
        // longer called back.
        Tap("FuncBtn");
        Assert.Equal((int)MarchTo.MARCH_TO_BACK, Out!.GetInt("marchTo"));
        Screens.ShowUI("MarchInfoUI");
        Settle();
        Assert.Equal((false, true), (Reads("Call back"), Reads("Faster")));
    }

    /// <summary>
    /// The marches are made up and put straight into the client's queue; the server knows nothing
    /// of them. Each row must have a picture, and words instead of the bare key of a missing text.
    /// </summary>
    [Fact]
    public void Whatever_an_army_stays_for_has_a_picture_and_words()
    {
        UIMarchInfo.ShowUI();
        Settle();
        // To camp, stand by an ally, guard his city, gather, keep what was taken or defend it, lead a rally or join one, and build.
        foreach (var kind in (ReadOnlySpan<int>)[1, 3, 4, 5, 7, 10, 8, 9, 15, 16])
            World.marchQueueList.Add(JsonTree.Create("marchId", $"{kind}", "marchTp", kind, "marchTo", (int)MarchTo.MARCH_TO_STAY));
        // The entries were added behind the window's back, so it has to be told to build its rows
        // anew.
        Screens.OnEvent("MarchInfoUI", "UpdateUI");
        var rows = Screens.GetUI("MarchInfoUI")!.GetWidget<XList>("MarchList").children.Select(static row => row.gameObject).ToList();
        Assert.Equal(World.marchQueueList.Count, rows.Count);
        Assert.All(rows, static row => Assert.NotEqual("", row.GetWidget<Sprite>("Icon").SpriteName));
        Assert.All(rows, static row =>
            Assert.DoesNotContain("march_state", row.GetWidget<Label>("MarchStateLabel").Text, StringComparison.Ordinal));
        // The queue belongs to the controller, so the made-up marches are taken out again before
        // the test ends.
        World.marchQueueList.Clear();
    }

    [Fact]
    public void An_army_greets_with_a_picture_of_which_only_the_first_costs_nothing()
    {
        Hurry();
        Tap("btnEmoji");
        Tap("emojis/3");
        // The pictures are counted from 0 in the window, so row 3 is number 4. The next one, row
        // 4, already opens the question about its price.
        Assert.Equal("4", Out!.GetString("emoji"));
        UIArmyMarchDetail.Show(Out!.GetString("marchId"));
        Settle();
        Tap("list/4");
        Assert.True(Screens.IsUIActive("BuyItemMessageBox"));
        // Whoever was told of no price pays none.
        UIArmyMarchDetail.SetEmoji(Out!.GetString("marchId"), "", "5", static () => { });
        // This request went past the question, straight to the server. The picture must remain the
        // one that was chosen for nothing.
        Settle();
        Assert.Equal("4", Out!.GetString("emoji"));
    }

    /// <summary>
    /// The army sets out before the name changes and the window opens after it, so the window must
    /// not show a name kept from the start of the march.
    /// </summary>
    [Fact]
    public void An_army_on_its_way_bears_the_new_name_of_its_lord()
    {
        Hurry();
        Give("CN1", 1);
        Do(static cb => Game.City.ChangeLordName("Hrodwyn", cb));
        UIArmyMarchDetail.Show(Out!.GetString("marchId"));
        Settle();
        Assert.EndsWith("Hrodwyn", Text("PlayerName"));
    }

    /// <summary>
    /// A rival gathers with 100 soldiers for 300 seconds and is then attacked by 100 of the
    /// strongest kind, which can carry 1 each. The player may gain exactly 100, and the rival must
    /// still bring home more than he had.
    /// </summary>
    [Fact]
    public void Gatherers_who_are_driven_off_keep_what_the_victors_cannot_carry()
    {
        SetsByHand("soldier_list");
        const int Army = 100, Load = 1;
        // His city may take the place of a field.
        var rival = Join();
        Look();
        var field = Nearest(MAP_TP.RES, "1");
        var strongest = Server.Tables["soldier"].Rows.Where(static kind => kind.Id[0] == 'S')
            .MaxBy(static kind => kind.Row.GetInt("strength")).Id;
        // The strongest soldiers are sure to win but might carry everything away. Cutting their
        // load to 1 leaves a rest to the loser.
        Server.Tables["soldier"].SetInt(strongest + ".weight", Load);
        var (before, own) = (rival.Player.Count("R"), TheLord.Count("R"));
        Send(rival.Player, MARCH_TP.MARCH_TP_COLLECT, "S1");
        Wait(300);
        Send(TheLord, MARCH_TP.MARCH_TP_ATK_PLAYER, strongest);
        // Long enough for the attack and for both armies to be home again, since food counts only
        // after their return.
        Wait(Span.Hour);
        Assert.Equal(own + Army * Load, TheLord.Count("R"));
        Assert.True(rival.Player.Count("R") > before);

        void Send(Player lord, MARCH_TP purpose, string soldier) => Server.InTurn(() =>
        {
            // Writes the soldiers straight into the server's state, so that each lord has exactly
            // the army that he is about to send.
            Server.Players.Take(lord).State.SetSubJsonTree("soldier_list." + soldier,
                JsonTree.Create("soldier_id", soldier, "sum", Army, "curnum", Army, "hurt", 0, "cnum", 0));
            Server.Hear("REQ_MARCH_OUT", lord, JsonTree.Create("k", Kingdom, "x", field["x"], "y", field["y"], "tp", (int)purpose,
                "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", soldier, "v", Army) })));
        });
    }

    /// <summary>
    /// Covers a whole hunt: the refusal without a hero, the price for two attacks, the refund for
    /// the one not needed, the next level and the reward in the mail.
    /// </summary>
    [Fact]
    public void Hunters_beat_a_monster_and_the_next_level_opens()
    {
        var cell = World.mapGridList.Values.Where(static cell => cell.GetInt("tp") == (int)MAP_TP.NPC && cell.GetInt("lv") == 1)
            .MinBy(static cell => Math.Abs(cell.GetInt("x") - Player.GetInt("x")) + Math.Abs(cell.GetInt("y") - Player.GetInt("y")))!;
        var (energy, food) = (Actor.GetMainActorController().energy, TheLord.Count("R"));
        UIWorldMonster.Show(cell);
        Settle();
        // Asks for a second attack, so the price that is read next is for two of them.
        Tap("pageBtn/right");
        var cost = int.Parse(Text("ConsumeNum"));
        Tap("Hunting");
        // The suggested hero is taken out, after which soldiers can't be chosen and a message says
        // so. Opening the choice again and confirming it puts the hero back.
        Tap("SelectHero");
        Tap("ClearHeroBtn");
        Tap("SureBtn");
        Tap("SelectSoldier");
        Assert.Equal("dungeon_function_25", Messages[^1]);
        Tap("SelectHero");
        Tap("SureBtn");
        Tap("EmojiBtn");
        Tap("list/3");
        Tap("btnOK");
        Assert.Equal("18", Text("allSoldierCountLbl"));
        Tap("BattleBtn");
        Assert.Equal((energy - cost, true), (Actor.GetMainActorController().energy, Out!.GetInt("emoji") > 0));
        // 18 of the 20 soldiers are out, so 2 remain at home.
        AssertHome(2);
        Arrival();
        // One attack was enough, so the other one costs nothing.
        Assert.Equal(energy - cost / 2, Actor.GetMainActorController().energy);
        // The client's state and the server's must both have moved on to level 2, so each pair is
        // read from both sides.
        Assert.Equal((2, 2), (Player.GetInt("monster_lock_lv"), Truth.GetInt("monster_lock_lv")));
        Assert.Equal((false, false), (Player.GetBool("info.firstKillNpc"), Truth.GetBool("info.firstKillNpc")));
        Assert.Null(World.GetMapGridData(Kingdom, cell.GetInt("x"), cell.GetInt("y")));
        Arrival();
        AssertHome(All);

        // The reward lies in the report and is not carried home. The list of mails is fetched
        // first, then the reward is claimed, and only then must the food have grown by 1000.
        Do(static cb => Game.Mails.GetMailInfo((int)EnumEmailType.BattleEmail, 1, cb));
        Do(static cb => Game.Mails.GetMultiMailReward((int)EnumEmailType.BattleEmail, ["hunter_mail"], cb, true));
        Assert.Equal(food + 1000, TheLord.Count("R"));
    }

    /// <summary>
    /// Six soldiers go against a monster of level 2 with several attacks paid for. They must use up
    /// some of the energy, but not all of it.
    /// </summary>
    [Fact]
    public void Hunters_who_can_do_no_harm_come_home_and_keep_the_rest_of_their_energy()
    {
        Change(static state =>
        {
            state.SetInt("soldier_list.S1.curnum", 6);
            state.SetInt("monster_lock_lv", 2);
        });
        LogIn();
        Look();
        var cell = World.mapGridList.Values.Where(static cell => cell.GetInt("tp") == (int)MAP_TP.NPC && cell.GetInt("lv") == 2)
            .MinBy(static cell => Math.Abs(cell.GetInt("x") - Player.GetInt("x")) + Math.Abs(cell.GetInt("y") - Player.GetInt("y")))!;
        var energy = Actor.GetMainActorController().energy;
        UIWorldMonster.Show(cell);
        Settle();
        // Seven taps raise the number of attacks from one towards eight, so that there is a rest
        // of energy to give back.
        for (var i = 1; i < 8; i++)
            Tap("pageBtn/right");
        var cost = int.Parse(Text("ConsumeNum"));
        Tap("Hunting");
        Tap("BattleBtn");
        Arrival();
        Assert.InRange(energy - Actor.GetMainActorController().energy, 1, cost - 1);
    }

    [Fact]
    public void Whoever_lacks_soldiers_even_for_a_single_hunter_is_told_to_train_some()
    {
        SetsByHand("soldier_list");
        UIWorldMonster.Show(World.mapGridList.Values.First(static cell => cell.GetInt("tp") == (int)MAP_TP.NPC && cell.GetInt("lv") == 1));
        Settle();
        Tap("Hunting");
        // The two numbers lie on either side of a limit: with 6 soldiers one message is expected,
        // with 5 the other. The number changes while the window is open, so a step must pass
        // before the tap.
        foreach (var (left, words) in new[] { (6, "dungeon_function_26"), (5, "hunt_too_few") })
        {
            Player.SetInt("soldier_list.S1.curnum", left, true);
            Step(1);
            Tap("BattleBtn");
            Assert.Equal(words, Messages[^1]);
        }
    }

    /// <summary>
    /// The player swaps the suggested S6 soldiers for S1. Then ten more S6 come home, which may
    /// raise what he can choose but must not change what he has chosen.
    /// </summary>
    [Fact]
    public void Hunters_whom_the_player_has_chosen_go_whoever_else_comes_home()
    {
        Change(static state =>
        {
            state.SetSubJsonTree("soldier_list.S6", JsonTree.Create("soldier_id", "S6", "sum", 50, "curnum", 40, "hurt", 0, "cnum", 0));
            state.SetInt("monster_lock_lv", 10);
        });
        LogIn();
        Look();
        UIWorldMonster.Show(Nearest(MAP_TP.NPC, "1"));
        Settle();
        Tap("Hunting");
        var amounts = Screens.GetUI("SelectArmyToMarchUI")!.GetWidget<XList>("list")
            .ToDictionary(static row => row.gameObject.Name, static row => row.gameObject.GetWidget<XNumSelectProcessBar>("amount"));
        var all = amounts["S6"].curNum;
        // S6 is emptied before S1 is filled, so that the army never exceeds its former size. This
        // needs a suggestion of no more than the 20 S1 soldiers that he has.
        amounts["S6"].SetNum(0);
        amounts["S1"].SetNum(all);
        Server.InTurn(() =>
        {
            var player = Server.Players.Take(TheLord);
            // The state is changed on the server and then told to the client, as it happens when
            // soldiers return. The list goes from 40 to 50 at home.
            player.State.SetInt("soldier_list.S6.curnum", 50);
            player.Tell("soldier_list", player.State.GetSubJsonTree("soldier_list")!);
        });
        Settle();
        Step(1);
        Assert.Equal((all, 0, 50), (amounts["S1"].curNum, amounts["S6"].curNum, amounts["S6"].MaxNum));
    }

    /// <summary>
    /// The weakest beast is hunted. Setting out costs 12 energy, the beast must vanish from the
    /// map, and the reward of 400 gold comes with the mail.
    /// </summary>
    [Fact]
    public void A_great_beast_always_guards_something_and_the_same_hunters_go_again()
    {
        var cell = World.mapGridList.Values.Where(static cell => cell.GetInt("tp") == (int)MAP_TP.MONSTER_NEW)
            .MinBy(static cell => cell.GetInt("lv"))!;
        UIWorldNewMonster.Show(cell);
        Settle();
        var energy = Actor.GetMainActorController().energy;
        Tap("HuntingBtn");
        var hunters = int.Parse(Text("allSoldierCountLbl"));
        Tap("BattleBtn");
        Assert.Equal(energy - 12, Actor.GetMainActorController().energy);
        UIMarchInfo.ShowUI();
        Settle();
        Assert.Contains(Localization.Get("monster_21"), Text("Target"));
        Screens.CloseUI("MarchInfoUI");
        Arrival();
        Assert.Null(World.GetMapGridData(Kingdom, cell.GetInt("x"), cell.GetInt("y")));
        // Unlike a common monster, a beast opens no further level, so the lock stays at 1. The
        // victory is counted under the level of the beast instead.
        Assert.Equal((1, 1), (Truth.GetInt("monster_lock_lv"), Truth.GetInt($"growth_stat.51.{cell.GetInt("lv")}")));
        Arrival();
        AssertHome(All);
        // Counted after the army is home, so that the difference can only come from the mail.
        var gold = TheLord.Count("G");
        Do(static cb => Game.Mails.GetMailInfo((int)EnumEmailType.BattleEmail, 1, cb));
        Do(static cb => Game.Mails.GetMultiMailReward((int)EnumEmailType.BattleEmail, ["hunter_mail"], cb, true));
        Assert.Equal((18, gold + 400), (hunters, TheLord.Count("G")));
    }

    /// <summary>
    /// Energy is paid when the army leaves. If the beast is gone on arrival, the count must be back
    /// at its first value, as nothing was fought.
    /// </summary>
    [Fact]
    public void Hunters_who_come_too_late_are_told_and_have_their_energy_back()
    {
        var cell = World.mapGridList.Values.Where(static cell => cell.GetInt("tp") == (int)MAP_TP.MONSTER_NEW)
            .MinBy(static cell => cell.GetInt("lv"))!;
        var energy = Actor.GetMainActorController().energy;
        UIWorldNewMonster.Show(cell);
        Settle();
        Tap("HuntingBtn");
        Tap("BattleBtn");
        Assert.True(Actor.GetMainActorController().energy < energy);
        Server.Console.Run($"wild {cell.GetInt("x")} {cell.GetInt("y")} 0");
        Arrival();
        Assert.Equal(energy, Actor.GetMainActorController().energy);
        // Searches all the messages, since the one about the missed beast need not be the last.
        Assert.Contains(Localization.Get("march_missed"), Messages.Select(Localization.Get));
    }

    [Fact]
    public void Who_sets_out_is_away_although_an_older_answer_still_shows_him_at_home()
    {
        LateNews = -60;
        var field = Nearest(MAP_TP.RES, "1");
        // Asked before the army leaves, so the answer describes the heroes as they were at home.
        // If it were taken up after the order, it would undo the hero's mark of being away.
        Game.Heroes.ReqHeroMarchList(field, MARCH_TP.MARCH_TP_COLLECT, static _ => { });
        Gather(field.GetInt("x"), field.GetInt("y"), All);
        AssertHome(0);
    }

    /// <summary>
    /// Shows the map and loads the cells around the city. It must be called again after anything
    /// that may change the land, such as a new lord's city, or Nearest may return a field that is
    /// gone.
    /// </summary>
    void Look()
    {
        Screens.ShowUI("WorldMapUI");
        Settle();
        World.ReqMapGridData(Kingdom, Player.GetInt("x"), Player.GetInt("y"), true);
        Settle();
    }

    /// <summary>What stands nearest to the city, of a kind, or nearest to so many steps away.</summary>
    static JsonTree Nearest(MAP_TP kind, string id, int steps = 0) =>
        World.mapGridList.Values.Where(cell => cell.GetInt("tp") == (int)kind && cell.GetString("info.id") == id)
            .MinBy(cell =>
                Math.Abs(steps - MarchRules.Distance((Player.GetInt("x"), Player.GetInt("y")), (cell.GetInt("x"), cell.GetInt("y")))))!;

    void Gather(int x, int y, int soldiers)
    {
        // Goes past the window for choosing an army, straight to the controller. H1 leads the S1
        // soldiers, which is why tests look at his mark afterwards. A refusal isn't returned: it
        // shows in Messages, or in Out being null.
        World.ReqMarchOut(new(Kingdom, x, y, MARCH_TP.MARCH_TP_COLLECT)
        {
            Formation = JsonTree.Create("lord", 0, "hero", new List<JsonTree> { JsonTree.Create("k", "H1", "v", "0") },
                "soldier", new List<JsonTree> { JsonTree.Create("k", "S1", "v", soldiers) }),
        });
        Settle();
    }

    /// <summary>Lets an army set out to gather, and opens the window that makes it faster. Gives the seconds of its way.</summary>
    int Hurry()
    {
        var field = Nearest(MAP_TP.RES, "1", Far);
        Gather(field.GetInt("x"), field.GetInt("y"), All);
        UISpeedMarch.Show(Out!.GetString("marchId"));
        Settle();
        // Read after the windows have settled, so it is what remains of the way from now on.
        return Out!.GetInt("eTime") - Now;
    }

    /// <summary>
    /// A march keeps the place to which it returns as its start. This must be where the city stands
    /// now, even if the army left from elsewhere.
    /// </summary>
    static void AssertComesHome() => Assert.Equal((Player.GetInt("x"), Player.GetInt("y")),
        (Out!.GetInt("startPosX"), Out!.GetInt("startPosY")));

    void AssertHome(int soldiers)
    {
        // Counts S1 soldiers alone. AssertHome(2) means 2 at home and 18 away, so a soldier who is
        // lost or doubled is found on either side.
        Assert.Equal((soldiers, All - soldiers), (Player.GetInt("soldier_list.S1.curnum"), Player.GetInt("soldier_list.S1.march")));
        AssertInStep();
    }
}

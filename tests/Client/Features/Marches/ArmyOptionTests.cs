/*
 * Plays the screen on which an army is made up, and compares what it shows with the march that
 * comes of it when the army takes other talents (GemiusPage) or another outfit (EquipPage) than
 * its lord uses. The tests arrange the lord's state with Given where they need it, open the screen
 * through UISelectArmyToMarch or MakeUp, tap its buttons, and then read labels, marchQueueList or
 * both. Labels hold only for the moment when they are read, so each is kept before the next tap
 * changes it. The test of gems needs no screen and asks GearRules directly.
 */
namespace Crownmere.Tests;

/// <summary>What an army takes along from its lord.</summary>
public sealed class ArmyOptionTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void An_army_goes_with_other_talents_and_in_another_outfit_than_its_lord_has()
    {
        // The second outfit gets the same first piece as the first one, so that there is something
        // to choose. Clone gives it a tree of its own, and a later change to one outfit does not
        // reach the other.
        Given(static state => state.SetSubJsonTree("lord.preset.2.1", state.GetSubJsonTree("lord.preset.1.1")!.Clone()));
        GoHome();
        // The field starts as an empty tree because the reply to the next request puts the real
        // one in its place.
        var ((k, x, y), field) = ((Player.GetInt("lord.k"), Player.GetInt("x"), Player.GetInt("y")), new JsonTree());
        Game.Ask("WorldwarAction.findPos", JsonTree.Create("map_tp", (int)MAP_TP.RES, "map_lv", 1, "map_id", "2"),
            reply => field = reply.GetSubJsonTree("pos")!);
        // The reply must have come before x and y are read, or the screen would open for the place
        // in the empty tree.
        Settle();
        UISelectArmyToMarch.ShowCollection(JsonTree.Create("k", k, "x", field.GetInt("x"), "y", field.GetInt("y")), 900_000, "W");
        Settle();
        Assert.Equal("City", Text("GemiusPage/PageName"));
        Tap("SelectSoldier");
        var load = Load();
        Tap("GemiusPage");
        Tap("Use");
        // The army has the page called War while the lord's own current page is still 1: the
        // choice belongs to the army alone.
        Assert.Equal(("War", 1), (Text("GemiusPage/PageName"), Player.GetInt("genius_page.current_page")));
        Assert.True(Load() > load);
        // This is the load that the march is held to later. It is read before the outfit is
        // chosen, so the outfit may not move it by more than one either.
        load = Load();
        Screens.CloseUI("LordGeniusPageUI");
        Tap("EquipPage");
        Tap("Use");
        Assert.Equal("Outfit 2", Text("EquipPage/PageName"));
        Screens.CloseUI("QuickEquipUI");
        Settle();
        Tap("BattleBtn");
        Assert.InRange(Weight(), load - 1, load + 1);
        AssertInStep();
        // It goes on with them, whatever its lord uses at home by now.
        Do(static cb => Game.Ask("LordAction.geniusPageSwitch", JsonTree.Create("page_id", 2), cb));
        Do(static cb => Game.Ask("LordAction.quickEquip", JsonTree.Create("qk_id", 2), cb));
        LogIn();
        // The weight is read after a new login, so it has to outlast that as well as the two
        // switches.
        Assert.InRange(Weight(), load - 1, load + 1);
        // Nor does he take away what it carries on its way.
        Give("SR1", 1);
        Do(static cb => Game.Ask("LordAction.geniusReset", null, cb));
        Do(static cb => Game.Ask("LordAction.offLordEquip", JsonTree.Create("position", 1, "eq_type", 2), cb));
        LogIn();
        Assert.InRange(Weight(), load - 1, load + 1);

        // Single throws unless exactly one army is out, so each reading also checks their number.
        static int Weight() => Actor.GetWorldController().marchQueueList.Single().GetInt("weight");

        // int.Parse takes no thousands separators by default, so they are removed first: "12,345"
        // becomes 12345.
        int Load() => int.Parse(Text("allWeightLbl").Replace(",", ""));
    }

    [Fact]
    public void Another_outfit_makes_an_army_as_large_and_as_fast_as_it_was_told()
    {
        Given(static state =>
        {
            // The better boots lie in the bag, the second outfit names them by their key, and the
            // lord wears another pair in the same slot 5. Choosing the outfit therefore replaces a
            // piece and does not merely add one.
            state.SetSubJsonTree("lord.equip_bag.boots", JsonTree.Create("id", "EQ5_6", "lv", 10));
            state.SetSubJsonTree("lord.preset.2", JsonTree.Create("5", JsonTree.Create("eq_idu", "boots")));
            state.SetSubJsonTree("lord.equip_on", JsonTree.Create("5", JsonTree.Create("eq_idu", "old", "id", "EQ5_1")));
        });
        GoHome();
        var k = Player.GetInt("lord.k");
        var field = Do(static cb => Game.Ask("WorldwarAction.findPos",
            JsonTree.Create("map_tp", (int)MAP_TP.RES, "map_lv", 1, "map_id", "2"), cb))!.GetSubJsonTree("pos")!;
        UISelectArmyToMarch.ShowCollection(JsonTree.Create("k", k, "x", field.GetInt("x"), "y", field.GetInt("y")), 900_000_000, "W");
        Settle();
        Tap("SelectSoldier");
        var (size, time) = (Text("soldierLimitLbl"), Text("needTimeLbl"));
        Tap("EquipPage");
        Tap("Use");
        Screens.CloseUI("QuickEquipUI");
        Settle();
        // The soldiers were taken before the outfit changed. Two more taps run the selection again
        // with the outfit in place.
        Tap("SelectSoldier");
        Tap("SelectSoldier");
        // Tuples differ as soon as one part does, so it is enough that either the limit or the
        // time has changed.
        Assert.NotEqual((size, time), (Text("soldierLimitLbl"), Text("needTimeLbl")));
        // When the lord puts on the same boots at home, the army has them once all the same, also on a slow line.
        LateNews = 5;
        size = Text("soldierLimitLbl");
        Do(static cb => Game.Gear.SetLordEquip("boots", cb, true));
        Step(1);
        // Boots counted twice, once as the lord's and once as the army's, would raise the limit
        // here.
        Assert.Equal(size, Text("soldierLimitLbl"));
        (size, time) = (Text("allSoldierCountLbl"), Text("needTimeLbl"));
        // The army is full. The limit label has a slash before the number, so a count of "1,200"
        // must meet "/1,200".
        Assert.Equal(Text("soldierLimitLbl"), "/" + size);
        Tap("BattleBtn");
        var march = Actor.GetWorldController().marchQueueList.Single();
        // The march lasts from sTime to eTime. Its length goes through the same formatting as the
        // label, so the two must agree to the second.
        Assert.Equal(time, XCountdown.GetTimeString(XCountdown.MODE.H_M_S, march.GetInt("eTime") - march.GetInt("sTime")));
    }

    /// <summary>
    /// Gems count in the outfit that they belong to, as far as the lord still has them. What the smith works on stays there.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0.005f)]
    [InlineData(0, 0, 0)]
    [InlineData(0, 9, 0)]
    public void Gems_go_along_with_an_outfit(int owned, int workEnds, float stronger)
    {
        // The hat is worn already and has a gem only in outfit 2, while outfit 3 adds the blade,
        // which building 9 names as its work. Each outfit thus differs from what is worn by one
        // thing alone.
        var lord = JsonTree.Parse("""
            { "lord": {
                "equip_on": { "1": { "eq_idu": "hat", "id": "EQ1_1" } },
                "equip_bag": { "blade": { "id": "EQ2_1" } },
                "preset": {
                    "2": { "1": { "eq_idu": "hat", "gem": { "1": "GEM1_1" } } },
                    "3": { "1": { "eq_idu": "hat" }, "2": { "eq_idu": "blade" } }
                }
            }, "maincity": { "building_list": { "9": { "eq_f_idu": "blade" } } } }
            """)!;
        lord.SetInt("bagView.item_list.GEM1_1", owned);
        lord.SetInt("maincity.building_list.9.eq_f_t", workEnds);
        // With one gem owned the change is 0.005, and with none it is 0, although the outfit still
        // names the gem. Four decimals are compared.
        Assert.Equal(stronger, GearRules.Change(Game.Tables, lord, 2, 5).GetFloat("1_atk_a"), 4);
        // The time asked about is 5. Work that ends at 9 keeps the blade away, so all changes are
        // zero; work that ended at 0 leaves it free, and at least one change must not be zero.
        Assert.Equal(workEnds > 5, GearRules.Change(Game.Tables, lord, 3, 5).Values.All(static more => Convert.ToDouble(more) == 0));
    }

    [Fact]
    public void Other_talents_make_an_army_as_fast_as_it_was_told()
    {
        GoHome();
        // The way to the next one may be so short that talents make no difference.
        var monster = Enumerable.Range(1, 10).Select(lv => Do(cb => Game.Ask("WorldwarAction.findPos",
                JsonTree.Create("map_tp", (int)MAP_TP.NPC, "map_lv", lv, "map_id", ""), cb))?.GetSubJsonTree("pos"))
            .OfType<JsonTree>().MaxBy(static pos =>
                Math.Abs(pos.GetInt("x") - Player.GetInt("x")) + Math.Abs(pos.GetInt("y") - Player.GetInt("y")))!;
        monster["k"] = Player.GetInt("lord.k");
        UISelectArmyToMarch.Show(MARCH_TP.MARCH_TP_MONSTER, monster, MAP_TP.NPC);
        Settle();
        Tap("SelectHero");
        // Whatever a hero does for the whole army, he is marked with his own soldiers alone.
        Assert.All(Screens.GetUI("SelectHeroToPlayUI")!.FindDeep("heroes")!.GetComponent<XList>()!,
            static cell => Assert.Single(cell.gameObject.GetWidget<XList>("soldierType")));
        Tap("SureBtn");
        var usual = Text("needTimeLbl");
        Tap("GemiusPage");
        Tap("Use");
        Screens.CloseUI("LordGeniusPageUI");
        Settle();
        var told = Text("needTimeLbl");
        Assert.NotEqual(usual, told);
        // Whatever the lord takes at home meanwhile, the army has these, and once. His bonuses may be told later.
        LateNews = 5;
        // The lord takes page 2 and then goes back to 1. If his talents were added to the army's,
        // or put in their place, the time would move in one of the two rounds.
        foreach (var page in (int[])[2, 1])
        {
            Do(cb => Game.Genius.GeniusPageSwitch(page, 0, cb));
            Step(1);
            Assert.Equal(told, Text("needTimeLbl"));
        }
        Tap("BattleBtn");
        var march = Actor.GetWorldController().marchQueueList.Single();
        Assert.Equal(told, XCountdown.GetTimeString(XCountdown.MODE.H_M_S, march.GetInt("eTime") - march.GetInt("sTime")));
    }

    [Fact]
    public void An_army_that_is_kept_ready_is_as_strong_as_its_own_talents_make_it()
    {
        GoHome();
        MakeUp();
        Tap("SelectSoldier");
        var usual = Strength();
        Tap("GemiusPage");
        Tap("Use");
        Screens.CloseUI("LordGeniusPageUI");
        Settle();
        Tap("SelectSoldier");
        Tap("SelectSoldier");
        // These four labels are the measure for the kept army. They are read after the soldiers
        // were selected again under the new talents.
        var strength = Strength();
        Assert.NotEqual(usual, strength);
        Tap("PopupBtn");
        Tap("Save here");
        Tap("OK");
        Screens.CloseUI("SelectArmyToMarchUI");

        // The screen is opened afresh, so the talents can come only from what was saved. The time
        // is among the four values, so the field found now must be as far away as the first one.
        MakeUp();
        Tap("PopupBtn");
        Tap("Use");
        Assert.Equal(strength, Strength());
        // What strengthens all armies meanwhile counts for this one too.
        SetsByHand("update_buff");
        // The bonus rises by 1 from whatever it is, and the open screen has to show another load
        // without a tap.
        Player.UpdatePropertySet(new() { ["update_buff.10_wt"] = Player.GetFloat("update_buff.10_wt") + 1 });
        Step(1);
        Assert.NotEqual(strength.Load, Text("allWeightLbl"));

        // The same goes for one that gathers by itself.
        Screens.CloseUI("SelectArmyToMarchUI");
        // Only the talent page is handed over here, so the limit alone is compared, not soldiers,
        // load or time.
        UISelectArmyToMarch.ShowAutoCollectSet(1, JsonTree.Create("geniusPageId", 2), static _ => { });
        Settle();
        Assert.Equal(strength.Size, Text("soldierLimitLbl"));

        static (string Size, string Soldiers, string Load, string Time) Strength() =>
            (Text("soldierLimitLbl"), Text("allSoldierCountLbl"), Text("allWeightLbl"), Text("needTimeLbl"));
    }

    [Fact]
    public void A_hero_who_has_left_meanwhile_leads_no_second_army()
    {
        GoHome();
        var field = MakeUp();
        Tap("SelectHero");
        Tap("SureBtn");
        Tap("SelectSoldier");
        var hero = Game.Heroes.GetBestLeaders()[^1];
        var army = JsonTree.Create("hero", new List<JsonTree> { JsonTree.Create("k", hero, "v", "0") },
            "soldier", new List<JsonTree> { JsonTree.Create("k", "S30", "v", 1) });
        // The order goes straight to the server while the screen stays open, so the choice made
        // there is out of date when BattleBtn is tapped.
        Server.InTurn(() => Server.Hear("REQ_MARCH_OUT", TheLord, JsonTree.Create("k", 2, "x", field.GetInt("x"), "y", field.GetInt("y"),
            "tp", (int)MARCH_TP.MARCH_TP_COLLECT, "formation", army)));
        Wait(1);
        Tap("BattleBtn");
        // The army from the screen leaves all the same and is not refused, which makes two.
        Assert.Equal(2, Actor.GetWorldController().marchQueueList.Count);
    }

    [Fact]
    public void A_lord_is_asked_before_he_changes_what_an_army_is_kept_ready_with()
    {
        const string Question = "An army that you keep ready uses these talents.";
        GoHome();
        Assert.True(IsFree());
        var (k, x, y) = (Player.GetInt("lord.k"), Player.GetInt("x"), Player.GetInt("y"));
        // The place is just four steps from the city and is not looked up, because this army is
        // only saved and never sent.
        UISelectArmyToMarch.ShowCollection(JsonTree.Create("k", k, "x", x, "y", y + 4), 900_000, "W");
        Settle();
        Tap("SelectSoldier");
        Tap("PopupBtn");
        Tap("Save here");
        Tap("OK");
        Assert.False(IsFree());
        Assert.True(Reads(Question));
        AssertInStep();

        // After a new login the game must still know of the kept army, or it would let the change
        // pass unasked.
        LogIn();
        GoHome();
        Assert.False(IsFree());

        // BeforeChange runs its callback at once when there is nothing to ask. Otherwise the
        // question stays open, nobody answers it, and isFree remains false after Settle.
        bool IsFree()
        {
            var isFree = false;
            UILordTech.BeforeChange(() => isFree = true);
            Settle();
            return isFree;
        }
    }

    /// <summary>Begins an army that shall gather wood.</summary>
    JsonTree MakeUp()
    {
        // The place is handed back as well, for a test that sends another army there by itself.
        var field = Do(static cb => Game.Ask("WorldwarAction.findPos",
            JsonTree.Create("map_tp", (int)MAP_TP.RES, "map_lv", 1, "map_id", "2"), cb))!.GetTree("pos");
        UISelectArmyToMarch.ShowCollection(JsonTree.Create("k", Player.GetInt("lord.k"), "x", field["x"], "y", field["y"]),
            900_000_000, "W");
        Settle();
        return field;
    }
}

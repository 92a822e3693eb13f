/*
 * Covers how worn pieces get stronger: single attempts, several levels in one go, strength handed
 * to another piece, and the stars and effects of ancient gear. Each test writes the piece straight
 * into the lord's state and works the page for it. Luck comes from Server.Chance, which is
 * replaced by a fixed or seeded source where the outcome has to be certain. That must happen
 * before the tap that rolls. Costs are checked through the stones left in the bag.
 */
namespace Crownmere.Tests;

/// <summary>Stronger pieces: attempts, blessings, several levels at once, and strength that goes over to another piece.</summary>
public sealed class GrowthJourneyTests : GameTest
{
    /// <summary>
    /// Worn pieces are found by place, those in the bag by their own key. Strength therefore goes
    /// from place 2 to the entry "ring".
    /// </summary>
    const string Sword = "lord.equip_on.2", Ring = "lord.equip_bag.ring";

    [Fact]
    public void A_blessed_piece_gets_stronger_step_by_step_or_several_steps_at_once()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetInt("user_info.vip_lv", 6);
            state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 9, "R", 9, "G", 900000, "S", 9, "I", 9, "D", 50));
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("FS5", 12));
            // The piece has no "lv" yet, which counts as level 0. Its "bt" lies far ahead, so the
            // 40 in "bl" still holds when the attempt is made.
            state.SetSubJsonTree(Sword, JsonTree.Create("eq_idu", "sword", "id", "EQ2_1", "bl", 40, "bt", 2_000_000_000));
        });
        GoHome();
        var power = Truth.GetInt64("lord.sword");
        Tap("LordIcon");
        Tap("EquipList/2");
        Tap("btnStrengthen");
        Tap("btn_strengthen");
        Tap("OK");
        Step(4);
        // The success costs one stone and sets "bl" back to 0.
        Assert.Equal((1, 0, 11L), (Truth.GetInt(Sword + ".lv"), Truth.GetInt(Sword + ".bl"), TheLord.Count("FS5")));
        Assert.True(Truth.GetInt64("lord.sword") > power);
        Tap("btn_ok");

        // From here on each roll gives 0 and succeeds. The two levels from 1 to 3 take five
        // stones, 11 down to 6.
        Server.Chance = new Lucky();
        Tap("btn_switch");
        Tap("AddBtn");
        Tap("btn_oneKey");
        Tap("OK");
        Tap("btn_oneKey");
        Assert.Equal((3, 6L), (Truth.GetInt(Sword + ".lv"), TheLord.Count("FS5")));
    }

    /// <summary>The gem sits in a socket that only strength opens.</summary>
    [Fact]
    public void A_piece_hands_its_strength_on_to_another_one()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetSubJsonTree(Sword, JsonTree.Create("eq_idu", "sword", "id", "EQ2_1", "lv", 10, "bl", 120, "bt", 2_000_000_000,
                "gem", JsonTree.Create("5", "GEM1_2")));
            state.SetSubJsonTree("lord.equip_bag", JsonTree.Create("ring", JsonTree.Create("id", "EQ6_1")));
        });
        GoHome();
        UILordEquipOperation.Show(LordEquipViewType.ChangeLv, Game.Gear.GetSingleLordEquipOn(ELordEquipType.WEAPON));
        Step(1);
        // Picks the first piece in the list. The bag holds just the ring, so that is the one to
        // receive the strength.
        Tap(Screens.FindUI("LordEquipOperationUI")!.GetElement("InfoChange").GetElement("Panel/list").Children[0]);
        // He fetches the stone for it without leaving the page.
        Assert.True(Screens.GetUI("LordEquipOperationUI")!.GetWidget<Widget>("btn_change_lv").Grey);
        // The page has to notice the new stone while it is open, so the same button is looked at
        // before and after.
        Give("TS", 1);
        Assert.False(Screens.GetUI("LordEquipOperationUI")!.GetWidget<Widget>("btn_change_lv").Grey);
        Tap("btn_change_lv");
        Tap("OK");
        // The level and "bl" move over whole, and the sword is left at 0. Its gem loses its socket
        // and returns to the bag.
        Assert.Equal((0, 10, 120, 1L),
            (Truth.GetInt(Sword + ".lv"), Truth.GetInt(Ring + ".lv"), Truth.GetInt(Ring + ".bl"), TheLord.Count("GEM1_2")));
        // He sees the gem fall out.
        Assert.True(Screens.IsUIActive("TaskRewardUI"));
    }

    [Fact]
    public void The_way_through_several_levels_costs_no_more_than_was_shown()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetInt("user_info.vip_lv", 6);
            state.SetInt64("user_info.score.G", 900000);
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("FS5", 100));
            state.SetSubJsonTree(Sword, JsonTree.Create("eq_idu", "sword", "id", "EQ2_1", "lv", 5));
        });
        GoHome();
        // With rolls of 0.99 the attempts fail, so only the limit on the cost can stop them.
        Server.Chance = new Unlucky();
        UILordEquipOperation.Show(LordEquipViewType.Strength, Game.Gear.GetSingleLordEquipOn(ELordEquipType.WEAPON));
        Step(1);
        Tap("btn_switch");
        Tap("AddBtn");
        // The page promises 13 of the 100 stones. Two attempts cost 12, while a third would make
        // it 18 and break the promise. So 88 are left, the level stays 5, and the two failures
        // have brought "bl" to 20.
        Assert.Equal("100/13", Text("stones"));
        Tap("btn_oneKey");
        Tap("OK");
        Tap("btn_oneKey");
        // Two attempts at the next level cost 6 each, and a third one isn't paid for.
        Assert.Equal((5, 20, 88L), (Truth.GetInt(Sword + ".lv"), Truth.GetInt(Sword + ".bl"), TheLord.Count("FS5")));
        Assert.Contains("equipmentUpDesc1", Messages);
    }

    [Fact]
    public void Blessings_that_run_out_promise_nothing_any_more()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetInt64("user_info.score.G", 900000);
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("FS5", 100));
            // "bt" lies one hour ahead. Until then the 200 in "bl" lifts the chance to 100%;
            // afterwards the bare 70% is left.
            state.SetSubJsonTree(Sword, JsonTree.Create("eq_idu", "sword", "id", "EQ2_1", "lv", 5, "bl", 200, "bt", Now + Span.Hour));
        });
        GoHome();
        UILordEquipOperation.Show(LordEquipViewType.Strength, Game.Gear.GetSingleLordEquipOn(ELordEquipType.WEAPON));
        Step(1);
        Assert.Equal("Chance: 100%", Text("label_fate_success"));
        Tap("btn_strengthen");
        // The question is already open when the hour passes. The page must show the lower chance,
        // and the OK given to the old one must not spend a stone.
        Time.Rest(Span.Hour);
        Wait(Span.Hour);
        Step(1);
        Assert.Equal("Chance: 70%", Text("label_fate_success"));
        // He has agreed to more than that.
        Tap("OK");
        Assert.Equal(100, TheLord.Count("FS5"));
    }

    [Fact]
    public void The_best_ancient_pieces_get_stars_and_effects_that_can_be_kept()
    {
        const string plate = "lord.ancient_equip_on.4";
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 13);
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("STAR_STONE", 2, "JADE_W", 12, "JADE_C", 1));
            // A piece with a single effect in the first of its places. Its "u" of 1 is what the
            // first refining below raises to 2.
            state.SetSubJsonTree(plate, JsonTree.Create("eq_idu", "plate", "id", "AEQ4_6",
                "inct", JsonTree.Create("n", 3, "u", 1, "b", JsonTree.Create("1", JsonTree.Create("id", "1_atk_a", "val", 0.19)))));
        });
        GoHome();
        var power = Truth.GetInt64("lord.sword");
        UILordAncientEquipBag.Show((int)ELordEquipType.ARMOR, "lord");
        Step(1);
        Tap("GemDetail/Upgrade");
        // Meanwhile something has happened to the lord, so his record comes anew.
        Do(static cb => Game.Lord.ViewLordInfo(cb));
        Tap("btnStar");
        Tap("OK");
        // The star takes both stones at once. The next line checks that the page shows it too,
        // even though the lord's record was renewed while it was open.
        Assert.Equal((1, 0L), (Truth.GetInt(plate + ".slv"), TheLord.Count("STAR_STONE")));
        Assert.Equal(1, Screens.FindUI("ForgeAncientEquipUI")!.GetElement("curStarGrid").GetComponent<XStarLevel>()!.m_curStarLevel);
        Assert.True(Truth.GetInt64("lord.sword") > power);

        // The only effect is rare: it may go after a question, or stay while another place has opened.
        // What comes now is not, or the game would ask again.
        Server.Chance = new Random(1);
        // The seed makes the effects come out the same on each run, so the taps below always meet
        // the same questions.
        Tap("4");
        Tap("btnRefine");
        Tap("OK");
        // Refining costs 3 JADE_W, 12 down to 9, and opens a second place. What the first place
        // holds now is noted before it is locked.
        Assert.Equal((2, 9L), (Truth.GetInt(plate + ".inct.u"), TheLord.Count("JADE_W")));
        var kept = Truth.GetString(plate + ".inct.b.1.id");
        var value = Truth.GetFloat(plate + ".inct.b.1.val");
        // The lock costs the one JADE_C. Both the effect and its value must come through the next
        // refining unchanged, which is why they are compared exactly.
        Tap("lock");
        Tap("btnRefine");
        Assert.Equal((kept, value, 0L),
            (Truth.GetString(plate + ".inct.b.1.id"), Truth.GetFloat(plate + ".inct.b.1.val"), TheLord.Count("JADE_C")));
    }

    sealed class Unlucky : Random
    {
        /// <summary>
        /// NextDouble stays below 1, so 0.99 is near the top of its range: a roll that needs to
        /// fall under a chance such as 0.7 fails.
        /// </summary>
        public override double NextDouble() => 0.99;
    }

    sealed class Lucky : Random
    {
        /// <summary>
        /// The lowest value that NextDouble can give, which falls under whatever chance is above
        /// zero.
        /// </summary>
        public override double NextDouble() => 0;
    }
}

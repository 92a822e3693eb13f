/*
 * Follows the lord's clothes through the pages that are opened from his icon, and through the
 * controllers and the server where a page isn't the point. A test mostly lays down what is worn
 * (lord.equip_on, by slot) and what is in the bag (lord.equip_bag, by piece), taps its way, and
 * then reads the outcome from Truth. Outfits lie under lord.preset, first by outfit and then by
 * slot. TapPiece works only while the bag page of a slot is open, so a tap on EquipList comes
 * before it.
 */
namespace Crownmere.Tests;

/// <summary>The lord's clothes, from his page: wearing, taking off and apart, and the outfits that he keeps ready.</summary>
public sealed class PieceJourneyTests : GameTest
{
    /// <summary>
    /// Read anew at each use, so it follows Game.Gear when a test logs in again.
    /// </summary>
    static EquipController Gear => Game.Gear;

    /// <summary>Its last two steps, its stars and its effects; ancient pieces can't be made stronger otherwise.</summary>
    [Fact]
    public void Half_of_all_that_went_into_a_piece_comes_back()
    {
        SetsByHand("bagView");
        Change(static state =>
        {
            state.SetSubJsonTree("maincity.building_list.20", JsonTree.Create("build_idu", "20", "build_id", "B22", "build_lv", 1));
            state.SetSubJsonTree("lord.equip_bag.P900", JsonTree.Create("id", "AEQ1_2", "slv", 3, "inct", JsonTree.Create("n", 14)));
        });
        // Asks the server directly and judges its reply, without a page. The items are sorted
        // before they are compared, so their order in the reply is free.
        var reply = JsonTree.Parse(Server.Answer("ItemAction.equipDecompose", TheLord, JsonTree.Create("equip_idu", "P900")))!;
        Assert.Equal("JADE_W 21, MAT_CORE1 1, MAT_CORE2 1, MAT_RUNE1 2, MAT_RUNE2 3, STAR_STONE 6", string.Join(", ",
            reply.GetSubJsonTreeList("info.syncItem").Select(static item => $"{item.GetString("itemId")} {item.GetInt("diff")}").Order()));
    }

    [Fact]
    public void A_lord_wears_what_he_has_and_is_stronger_for_it()
    {
        GoHome();
        Tap("LordIcon");
        // Taken before anything is worn. The same number must come back exactly once the piece is
        // off again.
        var power = Truth.GetInt64("lord.sword");
        Tap("EquipList/2");
        TapPiece(0);
        Tap("EquipBtn");

        Assert.Equal("EQ2_1", Truth.GetString("lord.equip_on.2.id"));
        Assert.True(Truth.GetInt64("lord.sword") > power);
        AssertInStep();

        // Only whoever keeps an army ready is asked whether his lord may look otherwise than it.
        LogIn();
        GoHome();
        SetsByHand(WorldController.KeptArmies);
        // An empty entry is enough to count as a kept army. With it, taking the piece off needs an
        // OK, while putting it on above went through without one.
        Player.SetString(WorldController.KeptArmies + ".1", "{}", false);
        Tap("LordIcon");
        Tap("EquipList/2");
        Tap("UnInstallEquip");
        Tap("OK");
        Assert.Equal((true, power), (Gear.GetSingleLordEquipOn(ELordEquipType.WEAPON).IsEmpty(), Truth.GetInt64("lord.sword")));
    }

    [Fact]
    public void The_tip_of_a_piece_tells_what_it_adds_as_strong_as_it_is()
    {
        GoHome();
        // Both tips appear in the same TipUI, so the text of the first is gathered before the
        // second is shown.
        var texts = new[] { 0, 10 }.Select(strength =>
        {
            var piece = new LordEquipData("a", "EQ2_1", JsonTree.Create("lv", strength), ZemItemController.GetItemCfg("EQ2_1"));
            UIMgr.instance.ShowUI("TipUI", JsonTree.Create("type", "zemItem", "object", piece.ItemCfg, "equip_data", piece,
                "pos_object", UIMgr.instance.FindUI(UIMain.Name)));
            Wait(1);
            return string.Join('\n', UIMgr.instance.GetUI("TipUI")!.Find("UI/zemItem")!.FindDeep("xlayout")!
                .GetComponentsInChildren<Label>().Select(static label => label.Text));
        }).ToList();
        // An empty first tip would also differ from the second, so it is ruled out on its own.
        Assert.NotEqual("", texts[0]);
        Assert.NotEqual(texts[0], texts[1]);
    }

    [Fact]
    public void A_piece_falls_into_materials_but_strength_is_not_thrown_away()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetSubJsonTree("maincity.building_list.41",
                JsonTree.Create("build_idu", "41", "build_id", "B22", "build_lv", 1, "start_time", 0));
            state.SetSubJsonTree("lord.equip_bag.weak", JsonTree.Create("id", "EQ2_2", "lv", 1));
            // Its strength is exactly the limit from the rules, the lowest at which the test
            // expects the piece to be kept.
            state.SetSubJsonTree("lord.equip_bag.strong", JsonTree.Create("id", "EQ2_3", "lv", ConfigManager.rules.GetInt("eq_resolve")));
        });
        GoHome();
        Tap("LordIcon");
        Tap("EquipList/2");
        // The strong piece stands first in the bag although the weak one was added first. For it
        // only the third button shows, while the weak one is taken apart with the second.
        TapPiece(0);
        Tap("DecomposeBtn");
        Assert.Equal([false, false, true], Enumerable.Range(0, 3)
            .Select(static button => Screens.FindUI("EquipDecomposeMessageBox")!.GetElement($"btnList/{button}").ActiveSelf));
        Tap("Close");

        TapPiece(1);
        Tap("DecomposeBtn");
        Tap("btnList/1");
        Assert.False(Truth.HaveOwnValue("lord.equip_bag.weak"));
        Assert.NotEmpty(Actor.GetZemItemController().GetLordEqMaterial());
    }

    [Fact]
    public void News_leave_the_player_the_piece_that_he_looks_at()
    {
        // Two pieces of the same id, so the choice can't be found again by its id alone.
        Given(static state => state.SetSubJsonTree("lord.equip_bag", JsonTree.Create(
            "one", JsonTree.Create("id", "EQ2_1"), "other", JsonTree.Create("id", "EQ2_1"))));
        GoHome();
        Tap("LordIcon");
        Tap("EquipList/2");
        TapPiece(1);
        var chosen = XZemViewBox.s_current;
        // The new item changes the bag while the page is open. The very same box must stay the
        // current one, and the button must still act on a piece.
        Give("SPDA1", 1);
        Assert.Same(chosen, XZemViewBox.s_current);
        Tap("EquipBtn");
        Assert.Equal("EQ2_1", Truth.GetString("lord.equip_on.2.id"));
    }

    [Fact]
    public void Outfits_are_kept_put_on_again_and_miss_what_is_gone()
    {
        Given(static state =>
        {
            // A castle with a star.
            state.SetInt("maincity.building_list.1.build_lv", 31);
            state.SetSubJsonTree("lord.equip_on", JsonTree.Create("1", Piece("hat", "EQ1_1", "GEM1_1"), "2", Piece("sword", "EQ2_1")));
            state.SetSubJsonTree("lord.equip_bag", JsonTree.Create("ring", JsonTree.Create("id", "EQ6_1")));
        });
        // The first outfit is saved with hat and sword. Then the hat comes off and the ring goes
        // on, so the change has to do both: bring the hat back with its gem and take the ring off,
        // which leaves slots 1 and 2.
        GoHome();
        Tap("LordIcon");
        Tap("btn_changeEquipping");
        Tap("btnSave");
        Do(cb => Gear.OffLordEquip(1, "hat", cb));
        Do(cb => Gear.SetLordEquip("ring", cb, true));
        Tap("Close");
        Tap("btn_changeEquipping");
        Tap("btnChange");
        Assert.Equal(("1 2", "GEM1_1"),
            (string.Join(' ', Truth.GetSubJsonTree("lord.equip_on")!.Keys), Truth.GetString("lord.equip_on.1.gem.1")));

        // The outfit in use brings back what was taken off since, and saving nothing doesn't empty it.
        Tap("Close");
        // With hat and sword off nothing is worn, so saving is refused. The change that follows
        // proves that the outfit still holds both pieces.
        Do(cb => Gear.OffLordEquip(1, "hat", cb));
        Do(cb => Gear.OffLordEquip(2, "sword", cb));
        Tap("btn_changeEquipping");
        Tap("btnSave");
        Assert.Contains("noEqiCanntSave", Messages);
        Tap("btnChange");
        Assert.Equal(("hat", "sword"), (Truth.GetString("lord.equip_on.1.eq_idu"), Truth.GetString("lord.equip_on.2.eq_idu")));
        AssertInStep();

        // The hat was worn, so removing its slot takes it out of the lord's belongings altogether,
        // not into his bag. After the new login the page warns, and the change tells what the
        // outfit lacks.
        Change(static state => state.Remove("lord.equip_on.1"));
        LogIn();
        GoHome();
        Tap("LordIcon");
        Tap("btn_changeEquipping");
        Assert.True(Screens.FindUI("QuickEquipUI")!.GetElement("warning").ActiveSelf);
        Tap("btnChange");
        Assert.Contains("equip_outfit_lacks", Messages);

        static JsonTree Piece(string idu, string id, string? gem = null) =>
            JsonTree.Create("eq_idu", idu, "id", id, "gem", gem is null ? null : JsonTree.Create("1", gem));
    }

    [Fact]
    public void An_outfit_counts_each_gem_and_hides_none_in_a_socket_that_has_closed()
    {
        // The last socket of the hat opens with its strength, which it has handed on since.
        Given(static state =>
        {
            var hat = JsonTree.Create("eq_idu", "hat", "id", "EQ1_2", "gem", JsonTree.Create("1", "GEM1_1", "2", "GEM2_1"));
            state.SetSubJsonTree("lord.equip_on", JsonTree.Create("1", hat));
            // The outfit starts as a copy of the worn hat, so that the gem in socket 5 is added to
            // the outfit alone.
            state.SetSubJsonTree("lord.preset.1.1", hat.Clone());
            state.SetString("lord.preset.1.1.gem.5", "GEM3_1");
            state.SetInt("bagView.item_list.GEM1_1", 1);
            state.SetInt("bagView.item_list.GEM3_1", 1);
        });
        GoHome();
        // The page counts outfits from 0, while the state and QuickEquip count from 1. Outfit 0
        // here is lord.preset.1.
        UIQuickEquip.Show(0, null);
        Step(1);
        Assert.True(Screens.FindUI("QuickEquipUI")!.GetElement("warning").ActiveSelf);
        // Sockets 1 and 2 are taken and 5 is closed, so GEM3_1 finds no place. It must stay in the
        // bag and not vanish into the closed socket.
        Tap("btnChange");
        Assert.Equal(1, Game.Bag.GetItemCount("GEM3_1"));

        // He keeps the hat as it is now, and then sets a second gem of the first kind into it.
        Tap("btnSave");
        Assert.False(Screens.FindUI("QuickEquipUI")!.GetElement("warning").ActiveSelf);
        // Afterwards sockets 1 and 2 both hold GEM1_1, one from the hat and one from the bag. An
        // outfit that kept a gem only once by its kind would lose the second.
        Do(static cb => Game.Gems.GemSet("2", "2", "GEM2_1", "hat", cb, false));
        Do(static cb => Game.Gems.GemSet("1", "2", "GEM1_1", "hat", cb, false));
        UIQuickEquip.Show(0, null);
        Step(1);
        Tap("btnSave");
        Assert.Equal("GEM1_1", Truth.GetString("lord.preset.1.1.gem.2"));

        // Where another socket is free, a gem goes there.
        Given(static state => state.SetSubJsonTree("lord.preset.1.1.gem", JsonTree.Create("5", "GEM3_1", "1", "GEM1_1")));
        Do(static cb => Game.Lord.QuickEquip(1, cb));
        Assert.Equal("""{"1":"GEM1_1","2":"GEM3_1"}""", $"{Truth.GetTree("lord.equip_on.1.gem")}");
    }

    /// <summary>
    /// The cell counts from 0 in the order in which the bag page shows its pieces.
    /// </summary>
    void TapPiece(int cell) => Tap(Screens.FindUI("LordEquipBagNewUI")!.GetElement("BagItemList").Children[cell]);
}

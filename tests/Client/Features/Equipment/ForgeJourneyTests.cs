/*
 * Follows the smith from an order to the finished piece, and on to upgrades, dismantling and the
 * dots that call the lord. GivenForge lays out a forge, gold and materials. A test that needs
 * something different changes it afterwards, because that method replaces whole branches of the
 * state. Some tests go through the pages and others call Gear directly, but both end in the same
 * checks of Truth and TheLord. GetBuildForgingData answers whether the smith is at work, and on
 * what.
 */
namespace Crownmere.Tests;

/// <summary>The forge, from the city: new pieces, better ones, and a smith who takes his time.</summary>
public sealed class ForgeJourneyTests : GameTest
{
    static EquipController Gear => Game.Gear;

    [Fact]
    public void The_smith_makes_one_piece_after_the_other()
    {
        GivenForge();
        GoHome();
        UIForgeBuildingEntry.Show();
        Step(1);
        Tap("AllEquip");
        Tap("Category/1");
        Tap("foegeBtn");
        Tap("btn_forge");

        // The piece exists as an order but can't be put on while it is in the fire. The time left
        // may be up to 5 below the total, as the taps themselves take a moment.
        Assert.True(Gear.GetBuildForgingData(out var made, out var left, out _, out var total));
        Assert.Equal(("EQ1_1", false), (made.Id, Gear.CheckEquipCanSet(made)));
        Assert.InRange(left, total - 5, total);
        // The smith takes one order at a time, so a second one is answered with a message while
        // the first goes on.
        Gear.EquipForging(EquipController.WithGold, "EQ2_1", null, true);
        Step(1);
        Assert.Contains("msg_Forging_Queue_Full", Messages);
        AssertInStep();

        // The single SPDF1 is used up and ends the work at once.
        Tap("UseItemBtn");
        Tap("UseBtn");
        Tap("use");
        Assert.Equal((false, 0L), (Gear.GetBuildForgingData(out _), TheLord.Count("SPDF1")));
        Assert.True(HasDot("B22.can_advance"));
        // While the new piece lies in the bag, the forge shows the dot for making it better.
        // Putting it on moves that dot from the forge's node to the lord's.
        Do(cb => Gear.SetLordEquip(made.Idu!, cb, true));
        Assert.Equal((false, true), (HasDot("B22.can_advance.idu"), HasDot("lord.equip.can_advance.idu")));
        AssertInStep();

        static bool HasDot(string node) => Actor.GetGuideController().IsNeedHandle(node);
    }

    [Fact]
    public void Whoever_lacks_what_the_smith_wants_is_told_so()
    {
        GivenForge();
        // This has to come after GivenForge, which would otherwise set the gold back to 90000.
        Given(static state => state.SetInt64("user_info.score.G", 0));
        GoHome();
        Gear.EquipForging(EquipController.WithGold, "EQ1_1", null, true);
        Step();
        // Messages holds the key, so it is translated before the comparison. Single also makes
        // sure that the player is told once.
        Assert.Equal("You don't have enough gold.", Localization.Get(Messages.Single()));
    }

    /// <summary>Whether the smith makes it better at once or would have taken more than was shown.</summary>
    [Fact]
    public void A_lord_wears_his_piece_again_that_was_to_be_made_better()
    {
        GivenForge();
        Given(static state => state.SetSubJsonTree("lord.equip_on.1", JsonTree.Create("eq_idu", "hat", "id", "EQ1_1")));
        GoHome();
        // The first round agrees to a price of 0, which is less than the true one, so the piece
        // must stay EQ1_1 and the diamonds untouched. The second agrees to 50 and gets EQ1_2. The
        // order matters, since the first attempt has to leave a piece that the second can still
        // improve.
        foreach (var (shown, worn) in new[] { (0, "EQ1_1"), (50, "EQ1_2") })
        {
            Agreement.To([("D", shown)], () =>
                Gear.EquipUpgrade(EquipController.WithDiamonds, "EQ1_1", null, EquipController.EquipTypeEnum.General, true));
            Step();
            Tap("OK");
            Assert.Equal((worn, shown > 0), (Truth.GetString("lord.equip_on.1.id"), TheLord.Count("D") < 50));
        }
        Assert.Contains(Localization.Get(Agreement.Dearer), Messages);

        // Nor does he lose it when it can't be taken apart.
        Refusing = static action => action == "ItemAction.equipDecompose" ? Crownmere.Server.Refusal.BadRequest : "";
        // The server turns down just this action. The client must not have taken the hat off the
        // lord for good before the answer came.
        Gear.EquipDecompose(1, "hat", null, new LordEquipData("hat", "EQ1_2", null, null), true);
        Step();
        Tap("OK");
        Assert.Equal("EQ1_2", Truth.GetString("lord.equip_on.1.id"));
        // The six MAT_ORE2 from GivenForge went into the upgrade, and a refused dismantling gives
        // none of them back.
        Assert.Equal(0L, TheLord.Count("MAT_ORE2"));
        Assert.False(Gear.GetBuildForgingData(out _));
    }

    [Fact]
    public void The_list_of_all_that_he_makes_shows_a_piece_as_strong_as_its_lord_has_made_it()
    {
        // The plain values are read before the lord wears such a piece. Afterwards the same call
        // has to give those of his own piece at level 10.
        var plain = Gear.GetLordEquipInCfg("EQ1_1").Effect;
        Given(static state => state.SetSubJsonTree("lord.equip_on.1", JsonTree.Create("eq_idu", "hat", "id", "EQ1_1", "lv", 10)));
        var (strong, worn) = (Gear.GetLordEquipInCfg("EQ1_1").Effect, Gear.GetEquipByIdu("hat").Effect);
        Assert.All(plain.Keys, effect => Assert.True(strong.GetFloat(effect) == worn.GetFloat(effect)
            && strong.GetFloat(effect) > plain.GetFloat(effect)));
    }

    [Fact]
    public void Work_of_the_smith_that_goes_on_while_his_lord_is_away_ends()
    {
        GivenForge();
        Do(static cb => Gear.EquipForging(EquipController.WithGold, "EQ4_1", cb, true));
        // Logging in again builds the client's picture from the server, so the work found below is
        // what the server has kept.
        LogIn();
        Assert.True(Gear.GetBuildForgingData(out var next));
        GoHome();
        // The name is stripped of its markup, because the text on the screen is compared without
        // it.
        Assert.True(Reads(Markup.Strip(next.ShortNameWithLv)));
        Tap("BuildQueueList/2/Btn_Queue_Cell");
        Assert.True(Screens.IsUIActive("UseSpeedItemUI"));
        Wait(Span.Hour);
    }

    [Fact]
    public void A_dot_calls_the_lord_to_a_piece_as_soon_as_he_can_wear_it()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetInt("lord.lv", 10);
            state.SetInt64("lord.exp", 8000);
            state.SetSubJsonTree("maincity.building_list.41",
                JsonTree.Create("build_idu", "41", "build_id", "B22", "build_lv", 5, "start_time", 0));
            state.SetSubJsonTree("user_info.score", JsonTree.Create("G", 90000));
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("MAT_ORE1", 6, "MAT_LEATHER1", 6));
            state.SetSubJsonTree("lord.equip_on", new());
            // EQ2_6 lies in the bag from the start but asks for more than level 10, so its dot
            // stays dark until the level is raised below.
            state.SetSubJsonTree("lord.equip_bag", JsonTree.Create("7", JsonTree.Create("id", "EQ2_6")));
        });
        Do(cb => Gear.EquipForging(EquipController.WithGold, "EQ1_1", cb, true));
        // Place 1 is dark because its piece is still being made, place 2 because the lord's level
        // is too low. After an hour only the first reason is gone.
        Assert.Equal((false, false), (Calls(1), Calls(2)));
        Wait(Span.Hour);
        Assert.Equal((true, false), (Calls(1), Calls(2)));
        // The next line raises the level in the client's record alone, without the server.
        // SetsByHand names that value beforehand.
        SetsByHand("lord.lv");
        Player.SetInt("lord.lv", 60, true);
        Step();
        Assert.True(Calls(2));

        static bool Calls(int place) => Actor.GetGuideController().IsNeedHandle($"lord.equip.can_equip.{place}");
    }

    [Fact]
    public void A_line_shows_what_a_lord_has_of_it_and_greys_what_he_lacks()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            // One piece of the line lies in the bag and isn't worn, yet it counts: 1 of 6.
            state.SetSubJsonTree("lord.equip_bag", JsonTree.Create("7", JsonTree.Create("id", "EQ2_2")));
        });
        GoHome();
        UIForgeBuildingEntry.Show();
        Step(1);
        Tap("Suit");
        Assert.EndsWith("(1/6)", Text("Num"));
    }

    /// <summary>A forge, and what some first pieces are made of.</summary>
    void GivenForge() => Given(static state =>
        {
            // What the lord wears isn't touched here, but the bags and the score are replaced as a
            // whole. A test that wants a worn piece sets "lord.equip_on" itself.
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetInt("lord.lv", 10);
            state.SetInt64("lord.exp", 8000);
            state.SetSubJsonTree("maincity.building_list.41",
                JsonTree.Create("build_idu", "41", "build_id", "B22", "build_lv", 5, "start_time", 0));
            state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 9, "R", 9, "G", 90000, "S", 9, "I", 9, "D", 50));
            state.SetSubJsonTree("bagView.item_list",
                JsonTree.Create("MAT_ORE1", 6, "MAT_LEATHER1", 6, "MAT_ORE2", 6, "MAT_LEATHER2", 3, "SPDF1", 1));
            state.SetSubJsonTree("lord.equip_bag", new());
        });
}

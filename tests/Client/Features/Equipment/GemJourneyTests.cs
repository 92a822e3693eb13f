/*
 * Takes gems through what a player does with them: setting, removing, joining four into one and
 * buying boxes. The constructor runs before each test and gives the same start: nine GEM1_1, a
 * plain sword in place 2 and 100 diamonds, and the expected numbers are reckoned from there. Some
 * tests tap through the pages, others call the controller directly. Where a page answers with a
 * delay, Step lets the time pass before TheLord is asked for the counts.
 */
namespace Crownmere.Tests;

/// <summary>Gems, from the lord's page: bought, set into gear, taken out and made better.</summary>
public sealed class GemJourneyTests : GameTest
{
    static GemController Gems => Actor.GetComponent<GemController>()!;

    /// <summary>
    /// The branches for worn pieces, bag gear and items are replaced, so nothing else lies in them.
    /// With two gems in the sword, seven remain.
    /// </summary>
    public GemJourneyTests() => Given(static state =>
    {
        state.SetInt("maincity.building_list.1.build_lv", 9);
        state.SetSubJsonTree("maincity.building_list.41",
            JsonTree.Create("build_idu", "41", "build_id", "B22", "build_lv", 5, "start_time", 0));
        state.SetSubJsonTree("lord.equip_on", JsonTree.Create("2", JsonTree.Create("eq_idu", "sword", "id", "EQ2_2")));
        state.SetSubJsonTree("lord.equip_bag", new());
        state.SetSubJsonTree("bagView.item_list", JsonTree.Create("GEM1_1", 9));
        state.SetInt("user_info.score.D", 100);
    });

    [Fact]
    public void Gems_in_worn_gear_make_the_lord_stronger_until_they_are_taken_out()
    {
        GoHome();
        Tap("LordIcon");
        var (power, attack) = (Truth.GetInt64("lord.sword"), Truth.GetFloat("update_buff.1_atk_a"));
        Tap("GEM");
        Tap("equipList/0");
        // Three attempts on a sword with room for two gems. The third has to fail with a message
        // and cost nothing, so nine gems become seven.
        foreach (var _ in Enumerable.Range(0, 3))
        {
            Tap("BagItemList/0");
            Tap("UpgradeBtn");
        }
        // The sword is too plain for a third gem.
        Assert.Contains("word_slotFull", Messages);
        Assert.False(Actor.GetGuideController().IsNeedHandle("lord.gem.inlay"));
        Assert.Equal((2, 7L), (Truth.GetSubJsonTree("lord.equip_on.2.gem")!.Count, TheLord.Count("GEM1_1")));
        Assert.True(Truth.GetInt64("lord.sword") > power);
        // The two gems together add 0.01. The sum is compared to four decimals, since floats
        // needn't match exactly.
        Assert.Equal(attack + 0.01f, Truth.GetFloat("update_buff.1_atk_a"), 4);
        AssertInStep();

        // After a new login the gems must still be in place. They are now reached by another way,
        // through the piece itself.
        LogIn();
        GoHome();
        Tap("LordIcon");
        Tap("EquipList/2");
        Tap("EquipDetail/Gems");
        Tap("Gem/0/Sprite");
        // One gem has gone back to the bag, 7 plus 1, and its place is empty.
        Assert.Equal(("", 8L), (Truth.GetString("lord.equip_on.2.gem.1"), TheLord.Count("GEM1_1")));
    }

    [Fact]
    public void All_gems_of_a_piece_come_back_also_equal_ones()
    {
        Do(static cb => Gems.GemSet("1", "", "GEM1_1", "sword", cb, false));
        Do(static cb => Gems.GemSet("1", "", "GEM1_1", "sword", cb, false));
        // The list names each gem that comes out, so two equal ones stand in it twice. Counting
        // them by kind would return one and leave the bag at 8.
        Gems.EquipRemoveAllGem("sword", ["GEM1_1", "GEM1_1"], null);
        Step(1);
        Assert.Equal(9, Actor.GetZemItemController().GetItemCount("GEM1_1"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Four_gems_become_one_also_when_the_player_leaves_before_he_sees_it(bool severalLevels)
    {
        GlobalManager.IS_NEW_MAP = severalLevels;
        GoHome();
        UIGemEquipList.Show("SyntBtn");
        Step(1);
        Tap("gemList/0");
        Tap("UpgradeBtn");
        // Nine gems are enough for two of the next level at four each. The page offers that number
        // by itself.
        Assert.Equal("2", Text("NumBtn/num"));
        Tap("ComposeBtn");
        // Closing the page before the two seconds are over must not lose anything: eight gems are
        // gone and two have come, as in the other case.
        if (severalLevels)
            UIMgr.instance.CloseUI("GemComposeUI");
        Step(2);
        Assert.Equal((1L, 2L), (TheLord.Count("GEM1_1"), TheLord.Count("GEM1_2")));
    }

    [Fact]
    public void A_quick_hand_gets_all_that_it_makes()
    {
        GlobalManager.IS_NEW_MAP = true;
        GoHome();
        UIGemCompose.Show("GEM1_1");
        Step(1);
        // Brings the number down from two to one, so each click below is worth a single gem.
        Tap("NumCrtl/Reduce");
        var button = Elements.Find(UIMgr.instance.FindUI("GemComposeUI")!, "ComposeBtn")!.GetComponent<Listener>()!;
        // Both clicks come without a Step between them, so the second arrives before the first has
        // run its course. Both must count: 9 less 8 leaves 1, and two new ones are made.
        button.OnClick();
        button.OnClick();
        Step(2);
        Assert.Equal((1L, 2L), (TheLord.Count("GEM1_1"), TheLord.Count("GEM1_2")));
    }

    [Fact]
    public void No_other_gems_are_used_up_when_the_chosen_ones_are()
    {
        Give("GEM2_2", 4);
        GlobalManager.IS_NEW_MAP = true;
        GoHome();
        UIGemCompose.Show("GEM1_1");
        Step(1);
        // The first round uses eight of the nine. In the second the one left isn't enough, and the
        // page must not turn to the four GEM2_2 by itself.
        for (var i = 0; i < 2; i++)
        {
            Tap("ComposeBtn");
            Step(2);
        }
        Assert.Equal((1L, 4L), (TheLord.Count("GEM1_1"), TheLord.Count("GEM2_2")));
        Tap("GEM2_2");
        Tap("ComposeBtn");
        Step(2);
        Assert.Equal((0L, 1L), (TheLord.Count("GEM2_2"), TheLord.Count("GEM2_3")));
    }

    [Fact]
    public void Boxes_of_gems_are_bought_together_and_opened()
    {
        GoHome();
        UIGetItem.Show("Item", "GEM1_1");
        Step(1);
        Tap("rows/0");
        // The number starts at nothing, so this tap buys nothing and brings a message. One tap on
        // Add makes it a single box, which costs 60 of the 100 diamonds.
        Tap("BuyBtn");
        Assert.Contains("gem_shop_nothing", Messages);
        Tap("Add");
        Tap("BuyBtn");
        Assert.Equal((40L, 1L), (TheLord.Count("D"), TheLord.Count("GEM_BOX1")));
        Do(static _ => Actor.GetZemItemController().bagUseItem("GEM_BOX1"));
        Assert.Equal(0, TheLord.Count("GEM_BOX1"));
    }
}

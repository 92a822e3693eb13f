/*
 * Checks at which castle level packs and goods open, and what the game says before that. Most
 * tests run the same steps just below a level and then at it, growing the castle upwards, and
 * compare the two results. Packs are checked on the server's list, in the purchase itself and in
 * the windows; single goods by the words with which they tell their needs.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>A pack is on sale as soon as all that it brings can be used, wherever it is sold, and single goods say what they need.</summary>
public sealed class PackDoorTests : GameTest
{
    [Theory]
    [InlineData("106", 9)]
    [InlineData("171", 10)]
    [InlineData("20201", 11)]
    [InlineData("113", 24)]
    public void The_shop_sells_what_can_be_used(string pack, int castle)
    {
        // For a pack of castle 9 this runs at 8, where it is neither listed nor sold, and then at
        // 9, where it is both.
        foreach (var level in (int[])[castle - 1, castle])
        {
            GrowTo(level);
            var isOpen = level == castle;
            Assert.Equal(isOpen, Do(static cb => Ask("ShopAction.buyDiamondView", then: cb))!.GetSubJsonTreeList("activity")
                .Exists(offer => offer.GetString("id") == pack));
            // Asked for directly, whether listed or not, so that the server's own check is tested
            // and not just the list.
            Do(cb => Ask("ShopAction.buyDiamond", JsonTree.Create("type", pack), cb));
            Assert.Equal(isOpen ? [] : ["pack_not_on_sale"], Refused);
            // Emptied so that the refusal below the level isn't counted again at the level.
            Refused.Clear();
        }
    }

    /// <summary>A casket of gems takes castle 7.</summary>
    [Theory]
    [InlineData(6, "Needs Castle level 7.")]
    [InlineData(7, "")]
    public void A_store_says_from_when_on_its_goods_can_be_used_before_it_takes_anything(int castle, string needs)
    {
        Change(static state => state.SetInt("user_info.vip_lv", 6));
        GrowTo(castle);
        GoHome();
        UIMysteryStoreShop.Show("VIPShop");
        Settle();
        Tap("VipList/view/rows/9/buy_btn");
        // At castle 6 the question comes first and OK leads on to the purchase; at 7 it is left
        // out. Both ways end in the same window.
        Assert.Equal(needs != "", Reads("Buy it already?"));
        if (needs != "")
        {
            Assert.True(Reads(needs));
            Tap("OK");
        }
        Assert.True(Screens.IsUIActive("BuyItemsExtendUI"));
    }

    [Theory]
    [InlineData("GIFT_REEL", "Needs a champion or titan with his highest rank and all stars.")]
    [InlineData("UN_HORN", "Only the leader and his deputies may do that.")]
    [InlineData("DREAM_ROOT", "Needs Castle level 19.")]
    [InlineData("BOUQUET", "Needs Castle level 10.")]
    public void Goods_tell_what_they_need(string item, string needs) => Assert.Equal(needs, ZemItemController.Needs(item));

    [Fact]
    public void What_comes_along_tells_what_it_needs()
    {
        foreach (var castle in (int[])[12, 13])
        {
            GrowTo(castle);
            GoHome();
            UIBuyGiftQuickPath2.Show("104", null, "");
            Step(1);
            // It brings two of the scrolls with which heroes exchange their talents.
            Tap(FrontToBack.First().GetComponentsInChildren<XZemViewBox>().First(static box => box.Count == 2).gameObject);
            Step(1);
            // At castle 12 the item's box names the need, and at 13 it no longer does.
            Assert.Equal(castle < 13, Reads("Needs Castle level 13."));
        }
    }

    [Fact]
    public void So_do_the_packs_of_the_week_and_the_ship()
    {
        const string Suits = "713", Pennies = "983";
        foreach (var level in (int[])[8, 23, 24])
        {
            GrowTo(level);
            GoHome();
            UILimitBuyGift.Show();
            Settle();
            Tap("Toggle/2");
            // The pack is missing at 8 and there at 23 and 24.
            Assert.Equal(level > 8, Reads(Localization.Get("pack_" + Suits)));
            var hasPennies = false;
            // The ship's special offer changes, so it is looked at eight times over two days, and
            // one sight of the pack is enough. At 8 and 23 it must not turn up in any of them.
            for (var i = 0; i < 8; i++)
            {
                Wait(6 * Span.Hour);
                hasPennies |= Truth.GetTree("boatView.special").ContainsKey(Pennies);
            }
            Assert.Equal(level == 24, hasPennies);
        }
    }
}

/*
 * Checks the offers that stand on the main screen for a while: the chain of first packs, the pack
 * of the day, the packs after a defeat and the sales. Each test opens an offer by its icon or buys
 * it by its id, and then looks at the window, at the player's payment_first data or at whether the
 * icon's feature is still unlocked. Logging in again matters here, since several checks read what
 * a new visit brings.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>What is offered to a lord for a time, from the main screen.</summary>
public sealed class OfferTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void A_pack_leads_to_the_next_and_both_sides_know_it()
    {
        GoHome();
        Tap("GIFT");
        Assert.True(Reads("A Mason's First Coin"));
        Pay();
        Assert.True(Screens.IsUIActive("FirstStoredRewardUI") && !Screens.IsUIActive("FirstStoredUI"));
        Tap("getBtn");
        Assert.True(Reads("Scaffolds Everywhere"));
        AssertInStep();

        LogIn();
        // The pack bought above must stay behind the player after a new login, so the chain goes
        // on with 612 and not from its start.
        Assert.Equal("612", Player.GetString("payment_first.quick_id"));
        Buy("612");
        Buy("613");
        Assert.Equal(1, Player.GetInt("payment_first.quick_fn"));
        LogIn();
        Assert.False(Features.CheckFeatureIsUnlock("GIFT"));
        // Nobody gets at an offer that isn't his.
        ZemShopController.NeedPopupReward = true;
        // With the icon gone, the pack is asked for by its id, so that the refusal has to come
        // from the server.
        Shop.BuyItem("613");
        Settle();
        Assert.Equal("pack_not_on_sale", Refused[^1]);
    }

    [Fact]
    public void Each_day_has_a_pack_of_its_own_and_one_offer_pops_up()
    {
        GoHome();
        Assert.Equal(0, Player.GetInt("payment_first.pop_type"));
        var today = Player.GetString("payment_first.ice_id");
        // Today's pack is bought first, so that the zero below shows that the mark starts anew
        // with the next day's pack.
        Server.Console.Run("pack " + today);
        Wait(Span.Day);
        Assert.Equal(0, Player.GetInt("payment_first.ice_fn"));
        Assert.NotEqual(today, Player.GetString("payment_first.ice_id"));

        // The first login of the new day picks an offer to pop up; a second login on the same day
        // must find 0 again.
        LogIn();
        Assert.NotEqual(0, Player.GetInt("payment_first.pop_type"));
        LogIn();
        Assert.Equal(0, Player.GetInt("payment_first.pop_type"));
    }

    [Fact]
    public void Who_has_lost_a_fight_may_buy_revenge_and_recovery()
    {
        GoHome();
        Server.Console.Run("defeat");
        Settle();
        Tap("AVENGER");
        Assert.True(Reads("Sharpen the Blades"));
        Pay();
        // The next pack shows in the same window.
        Assert.True(Reads("Call the Banners"));
        Screens.CloseUI("FlashSaleUI");
        Step(1);

        // The label counts down 3, 2, 1, and after the third purchase the icon's feature is
        // locked.
        for (var left = 3; left > 0; left--)
        {
            Tap("RESTORE");
            Assert.Equal(Localization.Get("word_PurchaseLimit", left), Text("limitBuy"));
            // A purchase that follows too soon on the last one is ignored, so the cooldown has to
            // run out first.
            Wait(ZemShopController.PURCHASE_CD_TIME);
            Pay();
            Assert.False(Screens.IsUIActive("FlashSaleUI"));
        }
        Assert.False(Features.CheckFeatureIsUnlock("RESTORE"));
    }

    [Fact]
    public void What_is_bought_of_a_sale_is_no_longer_there()
    {
        GoHome();
        Tap("FLASH_SALE");
        Pay();
        Assert.False(Features.CheckFeatureIsUnlock("FLASH_SALE"));

        Tap("ROYAL_PRIVILEGE");
        var first = Text("packName");
        Tap("LeftBtn");
        Assert.NotEqual(first, Text("packName"));
        // One step left and one step right lead back to the first pack, so that is the one paid
        // for, and it must not be the one shown afterwards.
        Tap("RightBtn");
        Wait(ZemShopController.PURCHASE_CD_TIME);
        Pay();
        Assert.True(Screens.IsUIActive("FirstStoredRewardUI"));
        Tap("getBtn");
        Tap("ROYAL_PRIVILEGE");
        Assert.NotEqual(first, Text("label_title"));
    }
}

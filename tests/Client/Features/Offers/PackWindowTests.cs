/*
 * Checks the windows that sell a pack on behalf of another screen. Whoever opens such a window may
 * pass a callback, and the answers counter shows when it is called: after the right pack was paid,
 * or at once where the window only asks. The other tests read labels to see how many packs are
 * left and what a token brings.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The windows in which other screens sell a pack.</summary>
public sealed class PackWindowTests : GameTest
{
    [Fact]
    public void Whoever_opened_the_window_hears_that_the_player_has_the_pack()
    {
        var answers = 0;
        GrowTo(12);
        Server.Console.Run("events FLASH_SALE start");
        UIBuyGiftQuickPath.Show("601", _ => answers++, "");
        Settle();
        // What gives energy comes first, even before the diamonds.
        Assert.Equal(["5", "500"], Numbers("contents", "itemNum").Take(2));
        // Buying some other pack while the window is open must not call back; only pack 601 counts
        // as the answer.
        Buy("1");
        Assert.Equal(0, answers);
        Tap("Buy");
        Tap("Pay");
        Assert.Equal(1, answers);
        Assert.False(Screens.IsUIActive("BuyGiftQuickPathUI"));

        // This one only asks.
        UIBuyGiftMessageBox.Show("103", _ => answers++);
        Settle();
        // The callback runs on the tap itself, with no checkout in between, so the count goes from
        // 1 to 2.
        Tap("btn1");
        Assert.Equal(2, answers);
        Assert.False(Screens.IsUIActive("BuyGiftMessageBox") || Screens.IsUIActive("CheckoutUI"));
    }

    [Fact]
    public void A_store_says_how_many_packs_it_still_sells()
    {
        GrowTo(7);
        GoHome();
        UIBuyRepeatGiftPack.Show("105", 1, "honorCoinPack");
        Settle();
        Assert.Equal("Left: 1/3", Text("label_count"));
        Tap("buyMoney");
        Tap("Pay");
        Assert.Equal("Left: 0/3", Text("label_count"));
        Wait(ZemShopController.PURCHASE_CD_TIME);
        Screens.CloseUI("VIPLevelUpUI");
        Step(1);
        // With 0 of 3 left, the button must open no checkout and only give the message that the
        // limit is reached.
        Tap("buyMoney");
        Assert.False(Screens.IsUIActive("CheckoutUI"));
        Assert.Equal(Localization.Get("msg_code_1700"), Localization.Get(Messages[^1]));
    }

    [Fact]
    public void A_token_shows_what_it_brings_at_once()
    {
        Give("PT1", 500);
        UISpecialPassReward.Show("48204", "premium_reward");
        Settle();
        // 1000 points are half of the way.
        Assert.Equal(("40", "20"), (Numbers("NowRewardBox", "Lbl").First(), Numbers("UpgradRewardBox", "Lbl").First()));
    }

    /// <summary>
    /// Looks only in the frontmost window, below the element called within, which has to exist, and
    /// yields the texts of the labels whose object is called name, in the order in which they are
    /// found.
    /// </summary>
    static IEnumerable<string> Numbers(string within, string name) => Elements.Find(FrontToBack.First(), within)!
        .GetComponentsInChildren<Label>().Where(label => label.gameObject.Name == name).Select(static label => label.Text);
}

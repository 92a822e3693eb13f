/*
 * Plays purchases through the screens a player would tap and reads the outcome from the bag, the
 * lord's diamonds, the texts shown and the last message. Each fact begins with GoHome, because its
 * taps and windows build on the main screen. Amounts are read just before an action and compared
 * as differences, so what the lord already owns doesn't matter. Where a purchase is only a means,
 * the server's console or Buy makes it instead of taps.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The shop for real money, from the main screen.</summary>
public sealed class ShopTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Diamonds_and_packs_are_bought_and_the_gift_is_taken()
    {
        GoHome();
        Wait(60);
        Tap("PAYMENT");
        var gifts = Bag.GetItemCount("RW1");
        Tap("TakeBtn");
        Assert.Equal(gifts + 1, Bag.GetItemCount("RW1"));

        Tap("btn_diamond");
        var before = Lord.diamond;
        Tap("$0.99");
        Tap("Pay");
        Assert.Equal(before + 100, Lord.diamond);

        Tap("btn_gift");
        // Lets PURCHASE_CD_TIME pass after the payment above, so that the next step doesn't fall
        // within it.
        Wait(ZemShopController.PURCHASE_CD_TIME);
        Tap("4");
        Assert.True(Reads("Well-Filled Barns"));
        Screens.CloseUI("StoredValueNewUI");
        Step(1);

        // Whoever needs something for the lord finds its pack before him; it can be had once a day.
        UIStoredValueNew.Show("lord", "boss_tips11");
        Settle();
        Assert.Equal("1", Text("label_pre"));
        Tap("ActivityList/1//viewBtn");
        Tap("Buy");
        Tap("Pay");
        // The paid pack must be gone from the screen at once, both its window and its name.
        Assert.False(Screens.IsUIActive("ShowStoredValueItemsUI"));
        Assert.False(Reads("A Lord's Morning"));
        AssertInStep();

        Screens.CloseUI("StoredValueNewUI");
        Step(1);
        UIStoredValueNew.Show("lord", "boss_tips11");
        Settle();
        // With the day's pack already bought, the same call opens no window; the key that was
        // passed in comes out as the message instead.
        Assert.Equal("boss_tips11", Messages[^1]);
        Assert.False(Screens.IsUIActive("StoredValueNewUI"));
    }

    [Fact]
    public void A_family_offers_its_next_pack()
    {
        GoHome();
        foreach (var pack in (string[])["971", "972", ""])
        {
            // Asks for the pack on offer before the console deals with it, so the following turn
            // sees its successor: 971 first, then 972.
            Assert.Equal(pack, Do(static then => ZemShopController.GetPaymentDailyByType("daily_res", then))!.GetString("pay_id"));
            Server.Console.Run("pack " + pack);
        }
    }

    [Fact]
    public void Guests_take_turns_among_the_hero_packs()
    {
        GoHome();
        var guests = new HashSet<string>();
        for (var day = 0; day < 3; day++)
        {
            UIHeroRaise.Show(UIHeroRaise.Const.SelectedPack);
            Settle();
            guests.UnionWith(((string[])["Aurelie's Blessing", "Isaura's Winter", "Astrid's Oath"]).Where(Reads));
            // The set grows only by names not seen before. A guest who came twice would leave the
            // count behind, and two new ones on a day would push it ahead; only one new name a day
            // gives 1, 2, 3.
            Assert.Equal(day + 1, guests.Count);
            Wait(Span.Day);
        }
        Tap("MythShop");
        Assert.True(Screens.IsUIActive("MysteryStoreShopUI"));
        Assert.Empty(Refused);
    }

    [Fact]
    public void Diamonds_that_were_bought_bring_gifts_at_once_or_by_mail()
    {
        GoHome();
        Buy("2");
        Tap("PAYMENT FEEDBACK");
        Assert.Equal("500 diamonds bought", Text("progress"));
        var calls = Bag.GetItemCount("CALL_SEAL");
        Tap("TakeBtn");
        Assert.Equal(calls + 2, Bag.GetItemCount("CALL_SEAL"));
        // Taking the gift moves the goal on but keeps the count: the same 500 diamonds now stand
        // against 1,500.
        Assert.Equal("500/1,500", Text("buyProgress"));
        AssertInStep();

        // What is left when the month ends comes by mail.
        Server.Console.Run("pack 3");
        // Read after the pack is bought, so that only mail sent from here on counts.
        var mails = TheLord.Notes.GetInt("mails");
        Server.Console.Run("events PAYMENT_FEEDBACK end");
        // Takes the lord in the server's own turn once the event has ended; the mail is counted
        // only after that.
        Server.InTurn(() => Server.Players.Take(TheLord));
        Assert.Equal(mails + 1, TheLord.Notes.GetInt("mails"));
        // The page that is still open goes on with the new month.
        Settle();
        Assert.Equal("0 diamonds bought", Text("progress"));
    }

    [Fact]
    public void Who_was_away_for_long_gets_more_in_his_packs()
    {
        GoHome();
        Server.Console.Run("away 16");
        Do(Activities.GetPlayerReturnTaskView);
        var packs = new JsonTree();
        // The argument also stores the packs in the local variable, because the id of the first
        // one is needed further down.
        ZemShopController.GetStoredValueInfo(info => UIComeBackStoredValue.Show(packs = Activities.GetPlayerReturnStoredValueData(info)));
        Settle();
        Tap("btn_next");
        Assert.True(Reads("16 +8"));
        // He still looks at the same one when the one before it is sold.
        Buy(packs.GetSubJsonTreeList("activity")[0].GetString("id"));
        // Read after the first pack is sold, so the difference belongs to the second alone: 16 + 8
        // = 24 wagons.
        var wagons = Bag.GetItemCount("RR3");
        Tap("Buy");
        Tap("Pay");
        Assert.Equal(wagons + 24, Bag.GetItemCount("RR3"));
        Assert.False(Reads("16 +8"));
    }
}

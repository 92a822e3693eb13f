/*
 * Raises the server's prices behind the client's back and checks that nothing is taken at a price
 * the player wasn't shown. The one test runs for four kinds of goods, each with its own table and
 * price column, and its local Ask starts the matching purchase, by a controller or through a shop
 * window.
 */
namespace Crownmere.Tests;

/// <summary>The question whether the player pays a price.</summary>
public sealed class PriceQuestionTests() : GameTest(asVeteran: true)
{
    /// <summary>Prices have risen since the game showed them: he agrees to the old one, and then needn't be asked again.</summary>
    [Theory]
    [InlineData("ACT_SC", "active_store", "need_num", "btn")]
    [InlineData("FS3", "daily_store_item", "type_price.2.FS3", "btn2")]
    [InlineData("CCP", "payment_pc_h5", "price_CCP", "btn")]
    [InlineData("RUNE", "vacancy", "item.RUNE", "btn")]
    public void Nobody_pays_more_of_anything_than_he_was_shown(string good, string table, string price, string yes)
    {
        // CCP is kept in the player's score and the others in the bag; 5000 is enough for any
        // shortage not to be the reason for the refusal.
        Given(state => state.SetInt($"{(good == "CCP" ? "user_info.score" : "bagView.item_list")}.{good}", 5000));
        GoHome();
        // Raised only after GoHome, so the client still shows the old prices, each one lower than
        // the server's.
        foreach (var (_, row) in Server.Tables[table].Rows)
            row.SetInt(price, row.GetInt(price) + 1);
        for (var i = 1; i <= 2; i++)
        {
            Ask();
            // The question need not come up each time. Either way the attempt must reach the
            // server, so the refusals count 1 and then 2 while the 5000 stay whole.
            if (Screens.IsUIActive("BuyItemMessageBox"))
                Tap(yes);
            Assert.Equal((i, Agreement.Dearer, 5000), (Refused.Count, Refused[^1], TheLord.Count(good)));
            Screens.ResetAllUI();
            GoHome();
        }

        void Ask()
        {
            if (good == "CCP")
                Game.Shop.CashCouponPurchase("101", null);
            else if (good == "RUNE")
                Game.MagicDoor.UnlockLan(good);
            else if (good == "FS3")
            {
                UIMysteryStoreShop.Show("PreferentialShop");
                Settle();
                Tap("DealRows/view/rows/0/2/BuyBtn");
            }
            else
            {
                UIMysteryStoreShop.Show("ActiveShop");
                Settle();
                Tap("LaurelList/view/rows/0/buy_btn");
                Tap("use");
            }
            Settle();
        }
    }
}

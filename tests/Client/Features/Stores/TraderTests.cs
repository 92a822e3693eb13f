/*
 * Checks that a purchase is refused when the offer changes between the first tap and the
 * confirmation. The screen shows thirty medals for 120 diamonds, the server then holds ten for
 * nothing, and the lord must end with none.
 */
namespace Crownmere.Tests;

/// <summary>The travelling trader.</summary>
public sealed class TraderTests : GameTest
{
    [Fact]
    public void Nobody_gets_fewer_of_a_thing_than_he_was_shown()
    {
        const string Medal = "HERO_MEDAL";
        GoHome();
        Give("D", 500);
        // Fetches the trader's goods first, because Stock needs entry 1 to exist.
        Do(static cb => Game.Shop.GetMysteryStoreView(false, cb));
        Stock(30, "D", 120);
        UIMysteryStoreShop.Show("MythShop");
        Settle();
        Tap("item_line_panel/view/rows/0/buy_btn");
        Stock(10, "M", 0);
        Tap("btn");
        Assert.Equal([Crownmere.Server.Refusal.Gone], Refused);
        Assert.Equal(0, TheLord.Count(Medal));

        void Stock(int count, string currency, int price) => Server.InTurn(() =>
            Server.Players.Take(TheLord).Notes.GetSubJsonTree("stores.mystery.list.1")!
                .Merge(JsonTree.Create("item", JsonTree.Create(Medal, count), "currency", currency, "price", price, "bought", 0)));
    }
}

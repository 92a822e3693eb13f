/*
 * Checks that price buttons follow the player's purse and that a rising price is never paid
 * unread. Both tests play in the city with a real amount of "D": one looks at the button's sprite
 * before and after a gift, the other compares what was spent with the prices that were shown.
 */
namespace Crownmere.Tests;

public sealed class PriceTagTests : GameTest
{
    [Theory]
    [InlineData("StoneShopTipBoxUI", "buy_btn")]
    [InlineData("BuyItemMessageBox", "btn")]
    public void AButtonIsDarkUntilThePlayerCanPayItsPrice(string box, string button)
    {
        GoHome();
        // Ten more than the player owns. The gift of 10 then makes both equal, so having exactly
        // the price must be enough.
        var price = (int)TheLord.Count("D") + 10;
        if (button == "btn")
            UIBuyItemMessageBox.Show("D", price, "Spend it?", null);
        else
            UIStoneShopTipBox.Show("Stones?", price, null);
        Settle();
        Assert.Equal("button_menu", Plate());
        Give("D", 10);
        Settle();
        Assert.Equal("button_amber", Plate());

        string Plate() => Screens.GetUI(box)!.GetWidget<Button>(button).NormalSprite;
    }

    [Fact]
    public void WhatGrowsDearerEachTimeTakesWhatItSays()
    {
        GrowTo(5);
        Give("D", 1000);
        GoHome();
        Do(static cb => Actor.GetUnionController().CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        Do(static cb => Actor.GetUnionController().ReqTechView(cb, true));
        UIStrongestUnionTechOperation.Show("1", "AT_DRILL");
        Settle();
        var (before, prices) = (TheLord.Count("D"), new List<string>());
        for (var i = 0; i < 3; i++)
        {
            prices.Add(Text("btn_give1/Label"));
            Tap("btn_give1");
            // Only the first purchase asks. Ticking the box there lets the next two go through at
            // once.
            if (i > 0)
                continue;
            // Whoever says so isn't asked again.
            Tap("checkbox_bg");
            Tap("btn");
        }
        Assert.Equal(["10", "20", "30"], prices);
        // Who clicks again because nothing seems to happen hasn't read the next price yet.
        Step(0.2f);
        // The touch is sent directly, because the tap of ScreenTest waits while the last click
        // still covers the place. This early click must buy nothing, so the total stays at 10 + 20
        // + 30 = 60.
        var (at, _) = Reach(Screens.GetUI("StrongestUnionTechOperationUI")!.GetElement("btn_give1"));
        Touches.Down(0, at.X, at.Y);
        Touches.Up(0, at.X, at.Y);
        Step();
        Settle();
        Assert.Equal(before - 60, TheLord.Count("D"));
    }
}

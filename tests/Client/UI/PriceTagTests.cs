namespace Crownmere.Tests;

public sealed class PriceTagTests : GameTest
{
    [Fact]
    public void APriceIsOnIronUntilThePlayerCanPayIt()
    {
        GoHome();
        UIStoneShopTipBox.Show("Stones?", (int)TheLord.Count("D") + 10, null);
        Settle();
        Assert.Equal("button_iron", Plate());
        Give("D", 10);
        Settle();
        Assert.Equal("button_amber", Plate());

        static string Plate() => Screens.GetUI("StoneShopTipBoxUI")!.GetWidget<Button>("buy_btn").NormalSprite;
    }
}

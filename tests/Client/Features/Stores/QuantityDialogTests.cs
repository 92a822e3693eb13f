namespace Crownmere.Tests;

public sealed class QuantityDialogTests : ScreenTest
{
    const string Window = "BuyItemsOtherCurrencyUI";

    [Theory]
    [InlineData(250, 100, 99, "2/2")] // as many as the purse pays
    [InlineData(50, 100, 99, "1/1")]  // one can always be asked for
    [InlineData(900, 100, 4, "4/4")]  // and no more than there are
    [InlineData(900, 100, 0, "0/0")]
    public void The_purse_and_the_stock_limit_the_number(long purse, int price, int stock, string shown)
    {
        JsonTree? answer = null;
        var screen = Open(Window, "item_id", "RW1", "price", price, "haveCurrency", purse, "currencyIcon", "M", "s_count", 9,
            "s_allCount", stock, "cb", (UIEventCallback)(ps => answer = ps));
        Assert.Equal(shown, Text(screen, "num"));
        Tap(screen, "use");
        Assert.Equal(stock == 0 ? null : shown.Split('/')[0], answer?.GetString("count"));
    }
}

namespace Crownmere.Tests;

/// <summary>The stones of a few heroes, and others every day.</summary>
public sealed class SoulstoneStoreTests : GameTest
{
    [Fact]
    public void Nobody_buys_the_stones_of_another_hero_who_has_come_while_he_thought()
    {
        Give("D", 1000);
        GoHome();
        UIStoneStoreShop.Show();
        Settle();
        for (var place = 0; place < 3; place++)
        {
            var (shown, diamonds) = (Card(place), Lord.Count("D"));
            Tap($"midG/{place}/buy_btn");
            Wait(Span.Day);
            // He wants to be asked again.
            Tap("checkbox_bg");
            Tap("btn");
            // Now and then the same hero comes again.
            Assert.True(Lord.Count("D") == diamonds || shown == Card(place));
        }
        AssertInStep();
    }

    string Card(int place) => Do(Game.Shop.GetSoulStoneView)!.GetString($"list.{place + 1}");
}

/*
 * Checks two purchases that could go wrong for the buyer: soul stones whose hero changes while the
 * question is open, and a pack whose stones the hero no longer needs. The first compares the goods
 * and the diamonds before and after, the second looks at which window comes up.
 */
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
            var (shown, diamonds) = (Card(place), TheLord.Count("D"));
            Tap($"midG/{place}/buy_btn");
            Wait(Span.Day);
            Tap("btn");
            // Now and then the same hero comes again.
            Assert.True(TheLord.Count("D") == diamonds || shown == Card(place));
        }
    }

    [Theory]
    [InlineData(5, true)]
    [InlineData(3, false)]
    public void A_pack_with_stones_for_a_hero_who_needs_none_is_bought_after_a_question(int stars, bool isAsked)
    {
        const string Hero = "H13", Pack = "103";
        // Quality is at its last step in both cases, so the stars decide: with 5 of 5 the hero is
        // complete, with 3 he still needs stones.
        Given(state => state.SetSubJsonTree("heroView.had." + Hero, JsonTree.Create("id", Hero, "lv", 60,
            "quality", HeroGrowth.LastQuality(Server.Tables, Hero), "star", stars, "max_star", 5)));
        GoHome();
        Game.Shop.BuyItem(Pack);
        Settle();
        Assert.Equal((isAsked, !isAsked), (Reads(Localization.Get("pack_hero_full")), Screens.IsUIActive("CheckoutUI")));
        if (isAsked)
            Tap("OK");
        Assert.True(Screens.IsUIActive("CheckoutUI"));
    }

    /// <summary>
    /// The screen counts places from 0 and the list from 1, so place 0 reads list.1. Each call asks
    /// for the view anew.
    /// </summary>
    string Card(int place) => Do(Game.Shop.GetSoulStoneView)!.GetString($"list.{place + 1}");
}

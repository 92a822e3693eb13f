using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>A pack is on sale as soon as what it is for can be used, wherever it is sold.</summary>
public sealed class PackDoorTests : GameTest
{
    [Theory]
    [InlineData("106", 9)]
    [InlineData("171", 10)]
    [InlineData("20201", 11)]
    [InlineData("113", 4)]
    public void The_shop_sells_what_can_be_used(string pack, int castle)
    {
        foreach (var level in (int[])[castle - 1, castle])
        {
            GrowTo(level);
            var isOpen = level == castle;
            Assert.Equal(isOpen, Do(static cb => Ask("ShopAction.buyDiamondView", then: cb))!.GetSubJsonTreeList("activity")
                .Exists(offer => offer.GetString("id") == pack));
            Do(cb => Ask("ShopAction.buyDiamond", JsonTree.Create("type", pack), cb));
            Assert.Equal(isOpen ? [] : ["pack_not_on_sale"], Refused);
            Refused.Clear();
        }
    }

    [Fact]
    public void What_comes_along_tells_what_it_needs()
    {
        foreach (var castle in (int[])[12, 13])
        {
            GrowTo(castle);
            GoHome();
            UIBuyGiftQuickPath2.Show("104", null, "");
            Step(1);
            // It brings two of the scrolls with which heroes exchange their talents.
            Tap(FrontToBack.First().GetComponentsInChildren<XZemViewBox>().First(static box => box.Count == 2).gameObject);
            Step(1);
            Assert.Equal(castle < 13, Reads("Needs Castle level 13."));
        }
    }

    [Fact]
    public void So_do_the_packs_of_the_week_and_the_ship()
    {
        const string Suits = "713", Pennies = "983";
        foreach (var level in (int[])[8, 23, 24])
        {
            GrowTo(level);
            GoHome();
            UILimitBuyGift.Show();
            Settle();
            Tap("Toggle/2");
            Assert.Equal(level > 8, Reads(Localization.Get("pack_" + Suits)));
            var hasPennies = false;
            for (var i = 0; i < 8; i++)
            {
                Wait(6 * Span.Hour);
                hasPennies |= Truth.GetTree("boatView.special").ContainsKey(Pennies);
            }
            Assert.Equal(level == 24, hasPennies);
        }
    }
}

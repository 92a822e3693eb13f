/*
 * Follows a player from a purchase he can't complete to a box that holds what he lacks. Each test
 * fills the bag, opens the buying window, goes on to the box, takes the proposed number and
 * confirms, then checks the bag and that the windows have closed.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>Boxes of which the player chooses the content, opened where he lacks some of it.</summary>
public sealed class OptionalBoxTests : GameTest
{
    static bool IsOpen => Screens.IsUIActive("OptionalBoxItemUI");

    /// <summary>
    /// A box brings 5 pieces. With 18 of 24 six are missing, so two boxes are opened and the lord
    /// ends with 28; with 23 one is enough.
    /// </summary>
    [Theory]
    [InlineData("CSIT_1", "CSIT_BOX", 23, 24, 1)]
    [InlineData("CSIT_1", "CSIT_BOX", 18, 24, 2)]
    [InlineData("SKIN_STONE2", "STONE_BOX", 13, 15, 1)]
    public void No_more_boxes_are_proposed_than_are_missing(string item, string box, int owned, int needed, int boxes)
    {
        // Six boxes are more than any row needs, so the proposal is limited by what is missing and
        // not by the stock.
        Given(state => state.SetSubJsonTree("bagView.item_list", JsonTree.Create(item, owned, box, 6)));
        GoHome();
        if (box == "STONE_BOX")
            UIBuyHeroSkin.ShowBuySkinStone(item, needed, null);
        else
            UIBuyItem.Show(item, needed);
        Settle();
        Tap("btnGoto");
        Tap("btn_ok");
        Tap("btnList/0");
        Assert.Equal((6L - boxes, owned + 5L * boxes), (TheLord.Count(box), TheLord.Count(item)));
        Assert.False(IsOpen);
    }

    [Fact]
    public void The_box_of_clothes_closes_when_the_hero_has_them()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 15);
            state.SetInt("bagView.item_list.HSKINBOX_1", 3);
        });
        GoHome();
        UIBuyHeroSkin.ShowBuySkin("H1", 1);
        Settle();
        Tap("btnGoto");
        Tap("btn_ok");
        Tap("btnList/0");
        // The clothes may be worn already or still lie in the bag as an item; either shows that
        // the box gave them.
        Assert.True(Heroes.CheckHaveHeroSkinByByHeroSkinId("HSKINA1") || TheLord.Count("HSKINA1") == 1);
        Assert.False(IsOpen || Screens.IsUIActive("BuyHeroSkinUI"));
    }
}

/*
 * Dresses heroes, buys their skins and raises them, mostly through the windows, and compares the
 * result with the player's state in Truth. A skin is owned when its number stands in skin_list
 * with a level, and worn when skin_id names it, so the two are checked apart. Raising uses up
 * stones from the bag. The tests first give the hero the quality, stars and stones that the case
 * needs, then open the window, since it shows what was there on opening. One test sends requests
 * as a second player, to see what is refused without a window in between.
 */
namespace Crownmere.Tests;

/// <summary>What heroes wear.</summary>
public sealed class HeroSkinTests : GameTest
{
    const string Skins = "heroView.had.H1.skin_list";

    [Fact]
    public void Clothes_from_the_bag_are_worn_and_become_finer_by_tap_and_by_holding()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 15);
            state.SetInt("heroView.had.H1.quality", 3);
            state.SetInt("bagView.item_list.HSKINA1", 1);
            // Rising from level 1 to 4 takes 3 + 6 + 9 = 18 of these 23 stones, and the last 5
            // must be left over.
            state.SetInt("bagView.item_list.SKIN_STONE2", 3 + 6 + 9 + 5);
        });
        GoHome();
        UIHero.Show("H1", ["H1"], true);
        Settle();
        Tap("btn_skin");
        Tap("looks/1");
        Tap("confirmBtn");
        // Putting the skin on uses up the item and enters the skin at level 1.
        Assert.Equal((1, 1, 0),
            (Truth.GetInt("heroView.had.H1.skin_id"), Truth.GetInt(Skins + ".1"), Truth.GetInt("bagView.item_list.HSKINA1")));
        Assert.Equal(0.004f, Truth.GetFloat("update_buff.29_atk_a"), 4);

        Tap("upgradeBtn");
        Assert.Equal(2, Truth.GetInt(Skins + ".1"));
        // The tap before made level 2. Holding repeats the rise without further taps, here twice,
        // to level 4.
        Hold("upgradeBtn", 0.95f);
        Assert.Equal((4, 5), (Truth.GetInt(Skins + ".1"), Truth.GetInt("bagView.item_list.SKIN_STONE2")));
    }

    /// <summary>There the button goes, while the finger still lies on it.</summary>
    [Fact]
    public void Whoever_holds_the_button_to_the_last_level_has_it()
    {
        Given(static state =>
        {
            state.SetInt("heroView.had.H1.quality", 5);
            state.SetInt("heroView.had.H1.star", 3);
            // Level 8 is two below the last one, and 1000 stones are plenty, so only the end of
            // the levels can stop the hold.
            state.SetSubJsonTree(Skins, JsonTree.Create("0", 8));
            state.SetInt("bagView.item_list.SKIN_STONE1", 1000);
        });
        GoHome();
        UIHeroSkin.Show("H1");
        Settle();
        Hold("upgradeBtn", 3);
        Assert.Equal(10, Truth.GetInt(Skins + ".0"));
    }

    [Fact]
    public void Clothes_that_are_bought_are_the_heros_at_once()
    {
        GrowTo(15);
        GoHome();
        UIHeroSkin.Show("H1", 2);
        Settle();
        Tap("confirmBtn");
        Pay();
        Assert.False(Screens.IsUIActive("BuyHeroSkinUI"));
        Assert.Equal((1, 0, 10),
            (Truth.GetInt(Skins + ".2"), Truth.GetInt("bagView.item_list.HSKINB1"), Truth.GetInt("bagView.item_list.SKIN_STONE3")));
        // Buying enters the skin in the list but doesn't dress the hero. This second tap on the
        // same button does.
        Tap("confirmBtn");
        Assert.Equal(2, Truth.GetInt("heroView.had.H1.skin_id"));
    }

    /// <summary>Whoever pays for clothes sees from afar that they are others.</summary>
    [Fact]
    public void All_that_a_hero_can_wear_is_cut_otherwise()
    {
        foreach (var (hero, looks) in ConfigManager.GetTable("hero_skin").Rows)
        {
            var figure = ConfigManager.GetRow("hero", hero).GetString("res_path");
            // Outfits are compared within one hero only, so two heroes may share one.
            Assert.Distinct(looks.Rows.Select(look =>
                ModelLook.Of(HeroController.GetHeroSkinPath(figure, look.Row.GetInt("cate_id"))).Outfit));
        }
    }

    [Fact]
    public void Threads_that_are_sold_out_are_on_sale_again_tomorrow()
    {
        GrowTo(15);
        GoHome();
        UIBuyHeroSkin.ShowBuySkinStone("SKIN_STONE2", 9, null);
        Settle();
        // Three packs a day can be bought, then the price is gone. The second round fails unless
        // the next day brings all three back.
        for (var day = 0; day < 2; day++)
        {
            for (var packs = 0; packs < 3; packs++)
            {
                Assert.True(Reads("$4.99"));
                Buy("20241");
            }
            Assert.False(Reads("$4.99"));
            Time.Rest(Span.Day);
            Wait(Span.Day);
        }
    }

    [Fact]
    public void Levels_that_are_there_already_cost_nothing_and_those_out_of_reach_are_refused()
    {
        var friend = Join();
        Server.InTurn(() =>
        {
            var state = Server.Players.Take(friend.Player).State;
            state.SetInt("bagView.item_list.SKIN_STONE1", 100);
            state.SetInt(Skins + ".0", 2);
        });
        // The request names the level to reach, not a number of steps. Level 2 is there already,
        // so it is granted and all 100 stones stay.
        friend.Do("HeroAction.setHeroSkinLvUp", "hero_id", "H1", "skin_id", 0, "lv", 2);
        Assert.Equal((2, 100), (friend.Player.State.GetInt(Skins + ".0"), friend.Player.State.GetInt("bagView.item_list.SKIN_STONE1")));
        // Level 10 is too far for this hero and 11 lies above the last level, while skins 1 and 7
        // aren't his.
        foreach (var (kind, level) in new[] { (0, 10), (0, 11), (1, 1), (7, 1) })
            Assert.NotEqual("ok", friend.Ask("HeroAction.setHeroSkinLvUp", "hero_id", "H1", "skin_id", kind, "lv", level).GetString("msg"));
        Assert.Equal(100, friend.Player.State.GetInt("bagView.item_list.SKIN_STONE1"));
    }

    [Theory]
    [InlineData("H1", false)]
    [InlineData("H8", true)]
    public void Clothes_end_where_their_hero_can_never_become_good_enough_for_more(string hero, bool isEnd)
    {
        SetsByHand($"heroView.had.{hero}");
        // Both heroes get the same quality, stars and skin level, so the different outcome comes
        // from the heroes themselves: H1 can still grow enough for more, H8 can't.
        Actor.GetHeroController().AddHeroData(JsonTree.Create("id", hero, "quality", 4, "star", 5));
        Player.SetSubJsonTree($"heroView.had.{hero}.skin_list", JsonTree.Create("0", 8), true);
        UIHeroSkin.Show(hero);
        Step(0.5f);
        var end = Elements.Find(Screens.FindUI("HeroSkinUI")!, "upgradeMax")!;
        Assert.Equal(isEnd, end.ActiveSelf);
    }
}

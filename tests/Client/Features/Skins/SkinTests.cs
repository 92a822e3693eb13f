/*
 * Makes, wears, raises and buys castle skins, and filters march skins, through the wardrobe
 * windows or straight through Skins. Start gives the castle level and the items and goes to the
 * main screen, and each test that plays the lord himself calls it first. The outcome is read in
 * two places: Truth holds what the player owns and wears, and Seen asks the map what it shows of
 * his castle. The two can differ, as a lord may wear one skin and show another. Skins for some
 * days end by the clock, so those tests let time pass and settle before they look.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>Skins: making, wearing and raising them, and what others see.</summary>
public sealed class SkinTests : GameTest
{
    static WorldController World => Actor.GetWorldController();

    [Fact]
    public void Pieces_become_a_skin_that_the_map_shows_until_it_runs_out()
    {
        Start("CSIT_1", 12);
        Tap("scenePanel/1");
        Tap("Wardrobe");
        Tap("list/1");
        Tap("BtnUse");
        Tap("CSKIN7_1/make");
        Tap("OK");
        Tap("OK");
        // Ten of the 12 pieces went into the skin, which leaves 2, and its bonus counts from the
        // moment it is worn.
        Assert.Equal(("1", 2, 0.05f), (Truth.GetString("buySkinPack.castle_skin"), Truth.GetInt("bagView.item_list.CSIT_1"),
            Truth.GetFloat("update_buff.10_RES_yield")));
        Assert.Contains(Messages, static message => message.Contains("Power+800"));
        Assert.StartsWith("1_", Seen("castleSkin"));
        AssertInStep();

        // One second more than the week that the skin lasts, so that it has surely ended.
        Wait(Span.Week + 1);
        Server.InTurn(() => Server.Players.Take(TheLord));
        Settle();
        Assert.Equal(("0", 0f, ""),
            (Truth.GetString("buySkinPack.castle_skin"), Truth.GetFloat("update_buff.10_RES_yield"), Seen("castleSkin")));
    }

    [Fact]
    public void After_some_days_in_another_skin_the_lord_wears_his_own_again()
    {
        Start("CSKIN_2", 1, "CSKIN7_1", 3, "CSKIN7_4", 2, "CSKIN7_3", 1);
        // All are put on at the same moment, so their times run side by side: skin 3 ends after
        // one week, 4 after two and 1 after three. The last one put on is worn first, and each
        // that ends gives way to one still running. Skin 2 is for good and remains at the end.
        foreach (var item in (string[])["CSKIN_2", "CSKIN7_1", "CSKIN7_1", "CSKIN7_1", "CSKIN7_4", "CSKIN7_4", "CSKIN7_3"])
            Do(then => Skins.UseMarchSkin(enItemType.CastleSkin, item, then, null));
        // Each one before has another week.
        foreach (var worn in (string[])["3", "4", "1"])
        {
            Assert.Equal(worn, Truth.GetString("buySkinPack.castle_skin"));
            Wait(Span.Week + 1);
            Server.InTurn(() => Server.Players.Take(TheLord));
            Settle();
        }
        Assert.Equal(("2", 0.04f), (Truth.GetString("buySkinPack.castle_skin"), Truth.GetFloat("update_buff.29_atk_a")));
    }

    [Fact]
    public void Who_wears_a_skin_for_some_days_can_keep_it()
    {
        Start("CSKIN7_4", 1, "CSKIN_4", 1);
        Do(then => Skins.UseMarchSkin(enItemType.CastleSkin, "CSKIN7_4", then, null));
        UIMarchSkin.Show(enItemType.CastleSkin);
        Settle();
        Tap("BtnUse");
        Tap("OK");
        // The item for good was used while the same skin was already worn for a week, so the skin
        // must now count as permanent without being taken off.
        Assert.Equal((true, "In use"), (Skins.ActivatedPerpetualSkin(enItemType.CastleSkin, 4), Text("BtnUse")));
    }

    [Fact]
    public void Whoever_looks_at_a_skin_still_does_when_the_one_that_he_wears_runs_out()
    {
        Start("CSKIN7_4", 1);
        Do(then => Skins.UseMarchSkin(enItemType.CastleSkin, "CSKIN7_4", then, null));
        UIMarchSkin.Show(enItemType.CastleSkin);
        Settle();
        // Another skin than the worn one is chosen, and its name is kept to compare after the
        // week. The list is redrawn when the worn skin ends, and that mustn't move the choice.
        Tap("list/3");
        var shown = Text("MarchName");
        Time.Rest(Span.Week + 1);
        Wait(Span.Week + 1);
        Step(1);
        Settle();
        Assert.Equal(("0", shown), (Truth.GetString("buySkinPack.castle_skin"), Text("MarchName")));
        // The mark of the worn skin has gone to entry 0, the plain castle, though the window still
        // shows the other one.
        Assert.True(Screens.GetUI("MarchSkinUI")!.GetElement("list/0/btn_curUse").Active);
    }

    [Fact]
    public void Pieces_are_not_wasted_on_a_skin_that_the_player_has_for_good()
    {
        Start("CSIT_2", 40, "CSKIN_2", 1);
        UIMarchFragment.Show(enItemType.CastleSkin, "2");
        Settle();
        Tap("CSKIN_2/make");
        // The refusal comes before any piece is taken, so all 40 are still there.
        Assert.Equal(("skin_is_yours", 40), (Messages[^1], Truth.GetInt("bagView.item_list.CSIT_2")));
    }

    [Fact]
    public void A_skin_for_good_rises_and_another_may_stay_on_the_map()
    {
        Start("CSIT_2", 8, "CSKIN_2", 1, "CSKIN_3", 1);
        UIMarchSkin.Show(enItemType.CastleSkin, "2");
        Settle();
        Tap("BtnUse");
        Tap("OK");
        Tap("BtnUpgrade");
        Tap("BtnUpgrade");
        // The two taps make one rise, from level 0 to 1, and it takes all 8 pieces.
        Assert.Equal((1, 0), (Truth.GetInt("buySkinPack.castle_skin_list.2.lv"), Truth.GetInt("bagView.item_list.CSIT_2")));
        Tap("Close");

        Tap("BtnTransmogrification");
        Tap("skin2");
        Tap("BtnUse");
        Tap("Close");
        Tap("list/3");
        Tap("BtnUse");
        Tap("OK");
        // One OK isn't enough to change: the old skin stays until the question about the map is
        // answered too.
        Assert.Equal("2", Truth.GetString("buySkinPack.castle_skin"));
        // The map goes on showing the other one, as the player is asked and agrees.
        Tap("OK");
        // The lord wears skin 3, while the text for the map begins with the number of skin 2.
        Assert.Equal(("3", "2_1945413375"), (Truth.GetString("buySkinPack.castle_skin"), Seen("castleSkin")));
        Tap("list/0");
        Tap("BtnUse");
        Tap("OK");
        // With Cancel the map doesn't keep the other skin, so its entry is emptied and the plain
        // castle is seen.
        Tap("Cancel");
        Assert.Equal(("0", "", ""),
            (Truth.GetString("buySkinPack.castle_skin"), Truth.GetString("buySkinPack.castle_map_skin"), Seen("castleSkin")));
    }

    [Fact]
    public void A_skin_without_a_chest_is_sold_for_a_week_and_then_for_good()
    {
        Start("CSIT_5", 1);
        UIMarchSkin.Show(enItemType.CastleSkin, "5");
        Settle();
        Tap("BtnUse");
        Assert.Equal("A Week of Nightveil", Text("title"));
        Pay();
        // The next pack has taken its place.
        Assert.Equal("Nightveil", Text("title"));
        // The second pack is paid for only after the pause that the shop keeps between purchases.
        Wait(ZemShopController.PURCHASE_CD_TIME);
        Pay();
        Assert.False(Screens.IsUIActive("SkinPaymentUI"));
        Assert.Equal((1, 1, "0"), (Truth.GetInt("bagView.item_list.CSKIN7_5"), Truth.GetInt("bagView.item_list.CSKIN_5"),
            Truth.GetString("buySkinPack.list.skin_5")));

        // Whoever puts on the one for good first has no use for the week any more, but for its pieces.
        var pieces = Bag.GetItemCount("CSIT_5");
        foreach (var item in (string[])["CSKIN_5", "CSKIN7_5"])
            Do(then => Skins.UseMarchSkin(enItemType.CastleSkin, item, then, null));
        // The order matters: with the skin owned for good, the item for a week is still used up,
        // but turns into 10 pieces.
        Assert.Equal((0, pieces + 10), (Bag.GetItemCount("CSKIN7_5"), Bag.GetItemCount("CSIT_5")));
    }

    [Fact]
    public void The_filter_leaves_out_what_the_player_does_not_want()
    {
        Start("MSIT_1", 1);
        UIMarchSkin.Show(enItemType.MarchSkin);
        Settle();
        var list = Screens.FindUI("MarchSkinUI")!.GetWidget<XList>("list");
        Assert.Equal(6, list.Count());
        Tap("BtnSetting");
        Tap($"{SkinTimeFx.notHave}");
        Tap("Enter");
        // One piece of a march skin is in the bag, but pieces don't make it owned, so only entry 0
        // is left of the six.
        Assert.Equal(["0"], list.Select(static cell => cell.gameObject.Name));
    }

    [Theory]
    [InlineData("compose", "item_id", "CSKIN_1", "item_num", 1)]
    [InlineData("useSkin", "item_id", "CSKIN_1")]
    [InlineData("useSkin", "item_id", "SPDA1")]
    [InlineData("change", "skin_id", "1")]
    [InlineData("setMapSkin", "skin_id", "1")]
    [InlineData("lvUp", "skin_id", "1")]
    public void What_a_lord_does_not_have_he_can_neither_wear_nor_raise(string action, params object[] request)
    {
        // A second player sends the requests directly, so the answer comes from the server and not
        // from a button that is missing. The values after the action are pairs of name and value.
        var friend = Join();
        Assert.NotEqual("ok", friend.Ask("CastleSkinAction." + action, request!).GetString("msg"));
        Assert.Equal("0", friend.Player.State.GetString("buySkinPack.castle_skin"));
    }

    /// <summary>A lord whose castle is large enough, with some items.</summary>
    void Start(params object[] items)
    {
        Given(state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 15);
            // Items come in pairs of id and number. The number must be an int, as the cast unboxes
            // it, and an id without a number runs past the end of the array.
            for (var i = 0; i < items.Length; i += 2)
                state.SetInt($"bagView.item_list.{items[i]}", (int)items[i + 1]);
        });
        GoHome();
    }

    /// <summary>What the map tells of the player's castle.</summary>
    string Seen(string what)
    {
        var (k, x, y) = (Truth.GetInt("lord.k"), Truth.GetInt("lord.x"), Truth.GetInt("lord.y"));
        Step(.5f);
        // The castle's own cell is asked for anew, since the controller may still hold an older
        // answer. Settle lets the reply arrive before the cell is read.
        World.ReqMapGridData(k, x, y, false);
        Settle();
        return World.GetMapGridData(k, x, y)!.GetString("info." + what);
    }
}

/*
 * Gives the lord hallows through the server's console and follows them through his page, the
 * ranking and the map. One test wears a hallow, swaps it for another and checks that bonus,
 * cooldown and owner follow; the other spends a hallow's free move of the city. After a console
 * command or a request the tests settle before they read, and AssertInStep then compares the game
 * with the server.
 */
namespace Crownmere.Tests;

/// <summary>Hallows, from the lord's page.</summary>
public sealed class HallowTests : GameTest
{
    [Fact]
    public void A_hallow_is_worn_pays_once_and_gives_way_to_another()
    {
        GoHome();
        // The console answers with an empty string when a command has worked.
        Assert.Equal("", Server.Console.Run("hallow 4"));
        Settle();
        Assert.Equal(0.2f, Player.GetFloat("update_buff.10_RES_yield"), 3);
        AssertInStep();
        // He loses it and has it back at once, so his bonuses stay.
        Server.Console.Run("hallow 4");
        AssertInStep();

        var diamonds = TheLord.Count("D");
        City.UseMainCityBuff("GATHER_BOON", null);
        Settle();
        // With hallow 4 worn, the boon costs no diamonds, so the count taken before is still
        // right.
        Assert.Equal(diamonds, TheLord.Count("D"));
        AssertInStep();

        Server.Console.Run("hallow 3");
        Settle();
        Tap("LordIcon");
        Tap("btn_hallow");
        Assert.Equal(Localization.Get("Hallow_NextCD"), Text("ContainerReplace/Label"));
        Tap("rows/1");
        Tap("btn_replace");
        Assert.Equal(1, Truth.GetInt("lord.hallows.list.HALLOWS_3.on"));
        // Hallow 4 brought 0.2 to this bonus. Once hallow 3 takes its place the bonus must be
        // gone, or both would count.
        Assert.Equal(0, Player.GetFloat("update_buff.10_RES_yield"), 3);
        Tap("rows/0");
        // Row 0 holds the hallow just taken off, which can't be put on again at once.
        Assert.Equal(Localization.Get("Replace_cooldown"), Text("ContainerReplace/Label"));
        AssertInStep();

        Tap("btn_rank");
        Tap("rows/2");
        Assert.Contains($"X:{Truth.GetInt("x")} Y:{Truth.GetInt("y")}", Text("label_pos"));
        // Hallows change hands while he reads.
        Server.Console.Run("hallow 5");
        Step(30);
        Settle();
        // Rows count from 0, so hallow 5 stands in rows/4. The open ranking must show its new
        // owner without being opened again.
        Assert.Equal(TheLord.Name, Screens.GetUI("HallowsRankUI")!.GetElement("rows/4").GetWidget<Label>("label_ownner").Text);
        Tap("rows/5");
        Tap("label_pos");
        Assert.True(Screens.IsUIActive("WorldMapUI"));
        Step(2);
        var map = Screens.FindUI("WorldMapUI")!.GetComponentInChildren<XMapScroller>()!;
        // For the same reason rows/5 is hallow 6, and the map must be centred on the tile that
        // bears it.
        Assert.Equal("kingdom_title_HALLOWS_6", map.ItemAt(map.centerX, map.centerY)!.xWidget<Sprite>("hallow").SpriteName);
    }

    [Fact]
    public void A_hallow_moves_the_city_before_its_lord_spends_anything()
    {
        Server.Console.Run("hallow 1");
        GoIntoTheWorld();
        // A beginner's own wind moves him too.
        Assert.Equal(1, TheLord.Count("TRANSFER_NOVICE"));
        var (x, y) = FreeLand(9);
        UIMapBlockInfo.Show(Player.GetInt("k"), x, y);
        Settle();
        Tap("TransferBtn");
        Assert.Equal(Localization.Get("word_freeofcharge"), Text("BtnName"));
        Tap("ResetBtn");
        Tap("OK");
        // The city has moved and the lord's own TRANSFER_NOVICE is still there: the hallow's free
        // move was used first.
        Assert.Equal((x, y, 1), (Player.GetInt("x"), Player.GetInt("y"), TheLord.Count("TRANSFER_NOVICE")));
    }
}

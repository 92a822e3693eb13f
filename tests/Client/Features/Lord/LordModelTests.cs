/*
 * Checks what the client works out about the lord: his energy and vigour, the frame of his
 * portrait, his name with what stands around it, his place on the map and his level. Some tests
 * work on the model or on static helpers alone, others press buttons in a window and then compare
 * the model with the server's state in Truth. Game time moves on with Step and Wait, so a result
 * is read after the step that brings it.
 */
namespace Crownmere.Tests;

public sealed class LordModelTests : GameTest
{
    static MainActorController Model => Actor.GetMainActorController();

    /// <summary>
    /// ConfigManager is static and outlives a test, so the lord_head table that one test replaces
    /// is loaded afresh before the base class cleans up.
    /// </summary>
    public override void Dispose()
    {
        ConfigManager.ReloadConfig("lord_head");
        base.Dispose();
    }

    [Fact]
    public void Energy_comes_back_and_is_told_of()
    {
        var told = 0;
        Screens.eventService.SetEventListener(CommonEventName.Cal_Energy_Event, GlobalManager.instance, _ => told++);
        // This is the time that one point takes. Ten points dated Now become 11 after each + 2
        // seconds, with one event, and ten points dated two such spans back count as 12 at once.
        var each = ConfigManager.rules.GetInt("time_fresh") / ConfigManager.rules.GetInt("time_recover");
        Model.SetEnergy(10, Now);
        Step(each + 2);
        Assert.Equal((11, 1), (Model.energy, told));
        Model.SetEnergy(10, Now - each * 2);
        Assert.Equal(12, Model.energy);
        // An amount above the maximum is kept and not cut down.
        Model.SetEnergy(Model.maxEnergy + 5, Now);
        Assert.Equal(Model.maxEnergy + 5, Model.energy);
    }

    [Fact]
    public void Vigour_bought_today_counts_once_and_is_for_sale_again_tomorrow()
    {
        Given(state => (state["stamina"], state["re_st"]) = (10, Now - Span.Hour));
        GoHome();
        var before = Model.stamina;
        UIUseStamina.Show();
        Step(1);
        Tap("BuyBtn");
        Assert.Equal(before + 50, Model.stamina);
        Assert.Equal(1, Truth.GetInt("user_info.p_i_num"));
        Wait(Span.Day);
        Assert.Equal(0, Player.GetInt("user_info.p_i_num"));
    }

    [Fact]
    public void A_frame_is_found_by_its_id_its_picture_and_its_item()
    {
        ConfigManager.GetConfig("lord_head")!.Replace(JsonTree.Create(
            "2", JsonTree.Create("type", 2, "pic_name", "frame_oak"),
            "5", JsonTree.Create("type", 2, "pic_name", "frame_gold", "item_limit", JsonTree.Create("1", "FRAME_DAY"))));
        SetsByHand("lord.headBox");
        Player.SetString("lord.headBox", "frame_gold", true);

        Assert.Equal("5", Model.headBox);
        Assert.Equal("5", MainActorController.GetLordHeadBoxIdByItemId("FRAME_DAY"));
        Assert.Equal("frame_oak", MainActorController.GetHeadBorderPicNameById("2"));
        Assert.Equal("", MainActorController.GetHeadBorderPicNameById("9"));
    }

    /// <summary>
    /// Parts that are empty or zero take their brackets and words with them, so the second row
    /// shows neither kingdom nor alliance nor level.
    /// </summary>
    [Theory]
    [InlineData("#12[-][ABC[-]]Bob[-] Level 5[-]", "Bob", "", "ABC", 5, 12)]
    [InlineData("Bob[-]the Bold[-]", "Bob", "the Bold", "", 0, 0)]
    public void A_name_brings_what_stands_around_it(string text, string name, string nick, string alliance, int level, int kingdom) =>
        Assert.Equal(text, XPlayerName.CreatePlayerString(name, nick, alliance, level, k: kingdom));

    [Theory]
    [InlineData("[U]Bob[i]", "U", "Bob[i]")]
    [InlineData("Bob", "", "Bob")]
    public void Tags_and_names_show_letter_for_letter(string shown, string tag, string name) =>
        Assert.Equal(shown, Markup.Strip(XPlayerName.WithTag(tag, name)));

    [Fact]
    public void A_city_moves_for_an_item_or_its_price()
    {
        GoHome();
        var (x, y) = (Model.x, Model.y);
        UIResetLordGenius.Show("TRANSFER_RANDOM", "TRANSFER_RANDOM", null, 1);
        Step(1);
        Tap("ResetBtn");

        Assert.NotEqual((x, y), (Model.x, Model.y));
        Assert.Equal((Model.x, Model.y), (Truth.GetInt("lord.x"), Truth.GetInt("lord.y")));
        Assert.Contains("mail_function_269", Messages);
    }

    [Fact]
    public void Whoever_moves_for_an_item_pays_no_diamonds_when_that_is_gone()
    {
        GoHome();
        Give("TRANSFER_RANDOM", 1);
        Give("D", 500);
        UIResetLordGenius.Show("TRANSFER_RANDOM", "TRANSFER_RANDOM", null, 1);
        Step(1);
        // The item goes after the window has offered it. Although 500 diamonds are there, the
        // press must end in a message and not in a payment.
        Change(static state => state.SetInt("bagView.item_list.TRANSFER_RANDOM", 0));
        var diamonds = TheLord.Count("D");
        Tap("ResetBtn");
        Assert.Equal((diamonds, Localization.Get(Agreement.Dearer)), (TheLord.Count("D"), Messages[^1]));
    }

    [Fact]
    public void A_lord_rises_with_his_experience()
    {
        SetsByHand("lord.lv", "lord.exp");
        // The table holds totals, so the step from level 3 to 4 is the difference of two entries.
        // Meanwhile lastLordLv stays at 1.
        var levels = ConfigManager.GetConfig("lord_exp")!;
        City.AddLordExpData(levels.GetInt("3"));

        var lord = Actor.GetMainActorController();
        Assert.Equal((3, 1, true), (lord.level, lord.lastLordLv, lord.needShowLvUp));

        // He hears of all his new levels when he comes home.
        City.AddLordExpData(levels.GetInt("4") - levels.GetInt("3"));
        Assert.Equal((4, 1), (lord.level, lord.lastLordLv));
    }
}

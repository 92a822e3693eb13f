/*
 * Covers VIP points, levels, daily visits, boxes, packs and the linking of a phone. Points come
 * from items in the bag or from a login on a new day, and the server decides on the level. Tests
 * compare Player, the client's view, with Truth or TheLord on the server's side. Those about
 * visits move the clock past midnight, either by a console skip and a new login or by waiting
 * while the lord stays.
 */
namespace Crownmere.Tests;

/// <summary>The VIP page, from its badge on the main screen.</summary>
public sealed class VipTests : GameTest
{
    [Fact]
    public void Points_raise_the_level_which_brings_a_box_each_day_and_frees_time()
    {
        Give("VIPS2", 1);
        GoHome();
        // Kept from before the rise, since the test asks only that the free time grows and not by
        // how much.
        var free = Actor.GetMainActorController().vip_free_time;
        Tap("vipLevel");
        Tap("NextVIP");
        Assert.Equal("VIP 2", Text("VIPTitle1"));
        Actor.GetZemItemController().bagUseItem("VIPS2");
        Settle();
        Step(1);
        Assert.Equal("1", Text("CurrentVIP"));
        Assert.True(Actor.GetMainActorController().vip_free_time > free);
        Tap("ScreenModalShade");
        Step(1);
        Assert.False(Screens.IsUIActive("VIPLevelUpUI"));

        var owned = TheLord.Count("SPDA1");
        Tap("BoxIcon");
        Tap("BtnOk");
        Assert.Equal(owned + 2, TheLord.Count("SPDA1"));
        // The box was taken a moment ago, so a second tap must bring the message and not another
        // gift.
        Tap("BoxIcon");
        Assert.True(Reads(Localization.Get("msg_code_609")));
        Tap("Close");
        AssertInStep();
        // Ten seconds more than a day, so that midnight has surely passed and the box is ready
        // again.
        Wait(Span.Day + 10);
        Tap("Close");
        Tap("vipLevel");
        Step(4);
        Settle();
        Assert.Equal(Localization.Get("vip_box"), Text("BoxState"));
    }

    [Fact]
    public void Each_level_lets_the_lord_buy_a_pack()
    {
        Give("VIPS2", 1);
        Do(static cb => VIPController.AddVipPoint("VIPS2", 1, 0, false, cb));
        GoHome();
        Step(1);
        Screens.CloseUI("VIPLevelUpUI");
        Tap("vipLevel");
        Tap("NextVIP");
        Assert.Equal(Localization.Get("vipUnlock", 2), Text("BuyState"));
        // Asks the server directly, past the button that the page keeps locked. The pack of level
        // 2 must be refused there too.
        Game.Ask("ShopAction.buyDiamond", JsonTree.Create("type", "2602"));
        Settle();
        Assert.Contains("vip_pack_too_early", Refused);
        Tap("PreVIP");
        Tap("Buy");
        Tap("Pay");
        Assert.True(Reads(Localization.Get("pack_bought")));
    }

    [Fact]
    public void Who_can_rise_no_higher_keeps_his_points()
    {
        Given(static state =>
        {
            // Puts him at the highest level in the table. The keys are text, so they are parsed
            // first; as text "9" would come after "10".
            state.SetInt("user_info.vip_lv", ConfigManager.GetTable("payment_vip_effect").GetKeys().Max(int.Parse));
            state.SetInt("bagView.item_list.VIPS1", 2);
        });
        Do(static cb => VIPController.AddVipPoint("VIPS1", 1, 0, false, cb));
        // The item must not be lost: one refusal, and both are still in the bag.
        Assert.Equal(("vip_highest", 2), (Assert.Single(Refused), Game.Bag.GetItemCount("VIPS1")));
    }

    [Fact]
    public void Who_is_near_the_highest_level_uses_no_more_points_than_he_needs()
    {
        Given(static state =>
        {
            var highest = ConfigManager.GetTable("payment_vip_effect").Rows.Max(static level => level.Row.GetInt64("need_score"));
            // He lacks 15 points for the highest level, and two of the items are enough to cover
            // them.
            state.SetInt64("user_info.vip_score", highest - 15);
            state.SetInt("user_info.vip_lv", 1);
            state.SetInt("bagView.item_list.VIPS1", 5);
        });
        Game.Bag.bagUseItem("VIPS1");
        Settle();
        Assert.Equal(2, Screens.GetUI("UseItemsUI")!.GetWidget<XNumSelectProcessBar>("NumSelectBar").MaxNum);
        // A new day may bring him points while he chooses.
        Do(static cb => VIPController.AddVipPoint("VIPS1", 4, 0, false, cb));
        // Four were asked for and two are needed, so 5 - 2 = 3 remain. The server cuts the number
        // down and doesn't refuse.
        Assert.Equal(3, Game.Bag.GetItemCount("VIPS1"));
    }

    [Fact]
    public void Each_days_visit_brings_points_and_more_of_them_the_next_day()
    {
        GoHome();
        var first = Truth.GetInt("user_info.vip_score");
        Server.Console.Run("skip 86400");
        LogIn();
        // The first visit's points are taken off, so this is what the second day alone brought.
        var second = Truth.GetInt("user_info.vip_score") - first;
        Assert.True(second > first);
    }

    [Fact]
    public void Whoever_has_risen_by_his_visit_is_told_what_it_brought()
    {
        var needed = ConfigManager.GetTable("payment_vip_effect").GetInt("2.need_score");
        Change(state =>
        {
            state.SetInt("user_info.vip_lv", 1);
            // One point short of level 2, so whatever the visit brings is enough to rise.
            state.SetInt("user_info.vip_score", needed - 1);
        });
        Server.Console.Run("skip 86400");
        LogIn();
        UILoginShowVip.Show();
        Settle();
        // He began at needed - 1, so the visit brought the new score minus needed plus 1. With
        // needed 100 and a score of 104 that is 5.
        Assert.Equal((2, Localization.Get("VIP_Login_tips1", Truth.GetInt("user_info.vip_score") - needed + 1)),
            (Truth.GetInt("user_info.vip_lv"), Text("VipScore")));
    }

    [Fact]
    public void A_visit_of_which_an_earlier_version_has_noted_nothing_tells_what_it_brought()
    {
        Change(static state =>
        {
            state.SetInt("user_info.vip_lv", 2);
            // Without this note the window has nothing to read, and must still not claim that the
            // visit brought 0.
            state.GetSubJsonTree("user_info")!.Remove("vip_login_score");
        });
        LogIn();
        UILoginShowVip.Show();
        Settle();
        Assert.NotEqual(Localization.Get("VIP_Login_tips1", 0), Text("VipScore"));
    }

    [Fact]
    public void Who_stays_over_midnight_has_visited_the_new_day()
    {
        GoHome();
        // The first day is counted by going home, so the first midnight makes it the second visit.
        for (var days = 2; days <= 3; days++)
        {
            var before = Truth.GetInt("user_info.vip_score");
            // Read before midnight: it foretells what the next visit brings and is replaced once
            // that visit is counted.
            var next = Player.GetInt("user_info.vip_next_score");
            Wait(TimeMgr.instance.GetNextDayStartTimeStamp() - Now + 20);
            Assert.Equal((days, before + next), (Player.GetInt("user_info.vip_login"), Player.GetInt("user_info.vip_score")));
        }
        var points = Player.GetInt("user_info.vip_score");
        LogIn();
        // A new login on a day that is already counted must add nothing.
        Assert.Equal(points, Player.GetInt("user_info.vip_score"));
    }

    [Fact]
    public void Vip_time_is_bought_and_makes_the_fields_yield_more()
    {
        GoHome();
        UIBuyVIPItem.Show("VIPActive");
        Step(1);
        Tap("Btn");
        Tap("buttons/btn");
        Assert.Equal(0.1f, Player.GetFloat("update_buff.10_RES_yield"), 3);
        Assert.Equal(240, Truth.GetInt("user_info.score.D"));
        // 25 hours outlast the time that was bought, so the bonus must be gone on both sides.
        Wait(25 * Span.Hour);
        AssertInStep();
        Assert.Equal(0, Player.GetFloat("update_buff.10_RES_yield"), 3);
    }

    [Fact]
    public void A_phone_is_linked_by_the_code_that_it_gets()
    {
        ResourceManager.serverConfig["debug"] = true;
        GoHome();
        UIVipBindPhone.Show();
        Settle();
        Tap("GetCodeBtn");
        // No country has been chosen yet, and that is asked for before the number.
        Assert.Contains("onlyForVIPChooseCo", Messages);
        Tap("CountryInfo");
        Tap("rows/3");
        Tap("btn");
        // Nothing, a lone sign and letters contain no digits, so each counts as an empty number.
        foreach (var typed in (string[])["", "-", "telephone"])
        {
            Messages.Clear();
            Type("PhoneInput", typed);
            Tap("GetCodeBtn");
            Assert.Equal(["onlyForVIPEnter", "onlyForVIPEnter"], Messages);
        }
        Assert.Equal("", Server.Console.Run("codes"));
        Type("PhoneInput", " (0151) 2345/6 ");
        Tap("GetCodeBtn");
        Type("CodeInput", "none");
        // Typing the code is enough to send it; no button is tapped.
        Assert.Contains("phone_wrong_code", Refused);
        // Spaces, brackets and the slash are dropped and the country's 49 is put in front: "
        // (0151) 2345/6 " becomes 49015123456, with the leading 0 kept.
        Assert.StartsWith("49015123456:", Server.Console.Run("codes"));
        // The console writes the number, then ": ", then the code, so the second part is what the
        // phone would get.
        Type("CodeInput", Server.Console.Run("codes").Split(": ")[1]);
        Assert.False(Screens.IsUIActive("BindVipPhoneUI"));
        Assert.Equal(1, Truth.GetInt("binding_data.phonebind"));
        // A player's number must not reach the log, even in part.
        Assert.DoesNotContain(Log, static line => line.Contains("2345"));
    }
}

/*
 * Plays the star event through its parts: the lamp, the trial with its tasks and blessings, and
 * the hoard with its chests and store. Enter starts the event, grows the player and opens the page
 * from the calendar, and the tests go on from there by tapping. Some also write to the server's
 * notes, report deeds or send requests past the screens, to reach states and refusals that taps
 * alone would not. Bag counts follow from one step to the next, so the order of the taps matters.
 */
using Crownmere.Server;
using Crownmere.Tests.Server;
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>Star watching from the calendar to its end.</summary>
public sealed class StarTests : GameTest
{
    [Fact]
    public void The_lamp_brings_coins_once_and_opens_chests()
    {
        const string Dot = "watchStarActivity.watchStarFestival";
        Enter("STARGAZING");
        Assert.True(Guide.IsNeedHandle(Dot));
        Tap("NewStarBg/Btn");
        Step(3);
        // The dot tells whether the lamp can be rubbed now. It goes out with the rub, as the lamp
        // has to rest for lamp_cd.
        Assert.False(Guide.IsNeedHandle(Dot));
        Assert.Equal((20, "Lamp of level 1"), (Bag.GetItemCount("STAR_C"), Text("Label1")));
        Tap("Close");
        Tap("NewStarBg/Btn");
        Assert.Equal("starGaCanntUse", Messages[^1]);
        // The tap above is stopped on the screen by a message. This request goes round the screen,
        // and the server has to refuse it with the same key.
        Do(Activities.StarRubChafe);
        Assert.Equal("starGaCanntUse", Refused[^1]);

        // The second rub raises the energy to the first chest.
        Wait(ConfigManager.rules.GetInt("lamp_cd"));
        Tap("NewStarBg/Btn");
        Step(3);
        Tap("Close");
        // The dot is on for the chest that can be opened, and off again once that is emptied.
        Assert.True(Guide.IsNeedHandle(Dot));
        Tap("Energy/BoxList/0/btnReward");
        Assert.False(Guide.IsNeedHandle(Dot));
        Assert.Equal((10, 20), (Bag.GetItemCount("SECRET"), Bag.GetItemCount("STAR_V")));
        Tap("Toggle/2");
        Tap("counter/view/rows/2/buy_btn");
        Tap("use");
        Assert.Equal((30, "29 left"), (Bag.GetItemCount("STAR_C"), Text("counter/view/rows/2/ownNum")));
    }

    [Fact]
    public void The_lamp_has_new_energy_at_midnight_also_for_who_is_looking()
    {
        Enter("STARGAZING");
        // The day's energy is written off in the server's notes instead of rubbing and waiting
        // lamp_day times. The page is then closed and opened, so that it shows the new state.
        Server.InTurn(() =>
            Server.Players.Take(TheLord).Notes.SetInt("events.STARGAZING.today.lamp_used", ConfigManager.rules.GetInt("lamp_day")));
        Tap("Close");
        Tap("btn_STARGAZING/Icon");
        Tap("WatchStarFestival");
        Tap("NewStarBg/Btn");
        Assert.Equal("starGaEnNo", Messages[^1]);
        Wait(Span.Day);
        // The page stays open over midnight, so the text must change without a tap.
        Assert.Equal("Rub the lamp!", Text("RubTip"));
    }

    [Fact]
    public void The_doubling_pack_gives_tasks_and_blessings_twice_and_what_is_left_comes_by_mail()
    {
        const string Dot = "watchStarActivity.newStarTrial";
        Enter("STARGAZING");
        Tap("NewStarTrial");
        Tap("tasks/view/rows/0/TakeBtn");
        var points = Bag.GetItemCount("STAR_V");
        // The first task has paid its 20 points, but its button stays and offers a second helping.
        // That needs the pack, so the next tap leads to its price.
        Assert.Equal(("Collect again", 20), (Text("tasks/view/rows/0/TakeBtn/Label"), points));
        Tap("tasks/view/rows/0/TakeBtn");
        Assert.Equal("$4.99", Text("BuyBtn/Label"));
        Tap("Close");
        Assert.False(Guide.IsNeedHandle(Dot));
        // What he does meanwhile shows at once, here and in the city.
        Tell<StarActions>(Deed.Draw, 40);
        Assert.True(Guide.IsNeedHandle(Dot));
        Buy("7600");
        Tap("OneClickBtn");
        // The three tasks are worth 20, 40 and 80. The 20 taken before the purchase are paid once
        // more and the other two twice, which makes 280 in all.
        Assert.Equal(2 * (20 + 40 + 80), Bag.GetItemCount("STAR_V"));
        // No such task exists, and the server must say so instead of paying.
        Do(static cb => Activities.GetStarTaskReward("9999", cb));
        Assert.Equal("msg_code_1", Refused[^1]);
        Tap("FixedStarBless");
        Tap("blessings/view/rows/0/Btn1");
        Assert.Equal("Collected", Text("blessings/view/rows/0/Btn1/Label"));
        Tap("LiBaoBtn");
        Assert.Equal("starGaPointNo", Messages[^1]);
        AssertInStep();

        Server.Console.Run("events STARGAZING end");
        Do(Calendar.ActivityCalendar);
        // The end takes the points out of the bag, and the letter stands for what was left.
        Assert.Equal(0, Bag.GetItemCount("STAR_V"));
        Assert.Contains("stars_left", $"{Mails()}");
    }

    [Fact]
    public void Chests_of_the_hoard_cost_coins_and_bring_others_for_the_store()
    {
        Enter("STARGAZING");
        Tap("StarHoard");
        Tap("Boxs/5");
        Tap("OK");
        // Without any SECRET the chest stays shut and a message says why.
        Assert.Equal("starGaCoinNo", Messages[^1]);
        Give("SECRET", 200);
        Tap("Close");
        Tap("btn_STARGAZING/Icon");
        Tap("StarHoard");
        Tap("Boxs/5");
        Tap("OK");
        Tap("Btns/Btn2");
        // All nine chests are open for 200 - 110 = 90 SECRET, 10 for each on average. The reward
        // on the progress bar then gives 10 back.
        Assert.Equal((110, "Chests opened: 9"), (Bag.GetItemCount("SECRET"), Text("Jindu")));
        Tap("XBoxProgressBar/BoxList/0/vb");
        Assert.Equal(120, Bag.GetItemCount("SECRET"));

        // New ones are free after all nine, then twice a day.
        for (var i = 0; i < 3; i++)
            Tap("Btns/Btn1_free");
        Tap("Btns/Btn1");
        // The three free rounds are spent, so this one costs 20: from 120 down to 100.
        Assert.Equal(100, Bag.GetItemCount("SECRET"));

        var suns = Bag.GetItemCount("SUN");
        // What the chests hold varies, so only the least is checked here, and the real count is
        // kept for the price of 4 below.
        Assert.True(suns >= 18);
        Tap("ShopBtn");
        Tap("shelf/view/rows/1/buy_btn");
        Assert.Equal((suns - 4, "Left 19/20"), (Bag.GetItemCount("SUN"), Text("shelf/view/rows/1/ownNum")));

        // The look of a castle is bought once, and never when the lord has it for good.
        Give("SUN", 500);
        Give("CSKIN_3", 1);
        Do(static cb => Skins.UseMarchSkin(enItemType.CastleSkin, "CSKIN_3", cb, null));
        Assert.False(Bag.CheckLimitItemUnlock("CSKIN_3"));
        Do(static cb => Activities.GetStoreSkyReward("1", cb));
        // The look has been used and belongs to the lord for good, so the store refuses it,
        // although he has SUN enough.
        Assert.Equal("msg_code_609", Refused[^1]);
    }

    /// <summary>Opens an event that has just begun, from the calendar.</summary>
    void Enter(string key)
    {
        Server.Console.Run($"events {key} start");
        GrowTo(26);
        GoHome();
        Tap("ACTIVITY");
        Tap($"btn_{key}/Icon");
    }
}

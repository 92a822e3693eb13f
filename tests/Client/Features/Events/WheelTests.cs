using static Crownmere.Game;

namespace Crownmere.Tests.Client;

public sealed class WheelTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Spent_diamonds_turn_the_wheel_and_turns_open_chests()
    {
        Open("BIG_LOTTO");
        Assert.Equal("Turns left: 6", Text("LeftTimes"));
        Tap("TurnBtn");
        Tap("btnList/1");
        Step(1);
        // Until the wheel stands still it can't be turned again.
        Tap("TurnBtn");
        Step(3);
        Tap("BtnOk");
        Step(2);
        Tap("TurnBtn");
        Tap("checkbox_bg");
        Tap("btnList/0");
        Tap("BtnOk");
        Step(2);
        // Who doesn't want to be asked again sees his prize at once.
        Tap("TurnBtn");
        Tap("BtnOk");
        Step(2);
        Assert.Equal("Turns left: 3", Text("LeftTimes"));
        Tap("ExtraRewardsBtn");
        Tap("tasks/view/rows/0/TakeBtn");
        Step(2);
        Assert.Equal(["1"], Player.GetStringList("bigLottoView.box_reward"));
        AssertInStep();
        // When the event has gone from the calendar, its page goes too.
        Player.UpdatePropertySet(new() { ["activityCalendar.data"] = new JsonTree() });
        Step(1);
        Assert.Equal(("msg_event_end", false), (Messages[^1], Screens.IsUIActive("TimeLotteryUI")));
    }

    [Fact]
    public void Heroes_go_on_when_all_prizes_are_chosen()
    {
        Open("HERO_EVENT");
        Tap("free");
        Assert.Equal("clickPlus", Messages[^1]);
        foreach (var cell in (int[])[1, 3, 5, 7, 9, 11])
        {
            Tap($"{cell}/choose");
            Tap("List/0/touch");
            Tap("SureBtn");
        }
        Tap("free");
        // Neither a click nor a look at the chests lets a second light run.
        var tabs = Elements.Find<UIToggleEx>(Screens.GetUI("HeroExpeditionUI"), "Tabs")!;
        tabs.SetTab("box", true);
        tabs.SetTab("wheel", true);
        Tap("many");
        Step(12);
        Assert.Equal("Steps today: 1", Text("TodayNum"));
        Tap("many");
        Step(2);
        Tap("Close");
        Assert.Equal("Steps today: 11", Text("TodayNum"));
        Tap("Tabs/box");
        Tap("tasks/view/rows/0/TakeBtn");
        Step(2);
        Tap("Tabs/wheel");
        Wait((int)(Server.Clock.NextMidnight - Server.Clock.Now) + 5);
        Assert.Equal("Steps today: 0", Text("TodayNum"));
        AssertInStep();

        // His steps have turned blue cells violet. What lies there stays blue until he chooses anew, and a red dot tells him.
        Assert.Equal([false, true, false, true], ((string[])["1", "3", "5", "7"]).Select(HasDot));
        Tap("3/choose");
        Tap("List/0/touch");
        Tap("SureBtn");
        Assert.False(HasDot("3"));

        // Whoever goes all steps of a day in tens has his free one too.
        Give("D", 5000);
        var spent = Lord.Notes.GetInt64("diamonds_spent");
        for (var tens = 0; tens < 10; tens++)
            Do(static cb => Calendar.HeroicExpeditionRoll(cb, 10, new()));
        Assert.Equal(10 * 360 - 36, Lord.Notes.GetInt64("diamonds_spent") - spent);

        static bool HasDot(string cell) =>
            Elements.Find(Screens.GetUI("HeroExpeditionUI")!, $"{cell}/choose/point") is { Active: true };
    }

    [Fact]
    public void Splinters_open_chests_with_wishes_and_wishes_take_prizes_off_the_board()
    {
        Open("STAR");
        Server.Console.Run("pack 101");
        Step(4);
        Assert.Equal(("180", "25"), (Text("starNum"), Text("flowerNum")));
        Tap("BoxList/0/btnReward");
        Step(2);
        Assert.Equal("27", Text("flowerNum"));
        Tap("WishBtn");
        Step(8);
        Assert.Equal("26", Text("flowerNum"));
        Tap("count");
        Tap("list/2");
        Tap("WishBtn");
        Step(8);
        Tap("WishBtn");
        Step(8);
        Tap("WishBtn");
        Assert.Equal("noWishStar", Messages[^1]);
        // Chests that were left come by mail.
        Server.Console.Run("events STAR end");
        Settle();
        Assert.Contains("lucky_star_left", $"{Mails()}");
        AssertInStep();
    }

    void Open(string key)
    {
        GoHome();
        Tap("ACTIVITY");
        Tap($"btn_{key}/Icon");
    }
}

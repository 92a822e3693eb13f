using static Crownmere.Game;

namespace Crownmere.Tests;

public sealed class WheelTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Spent_diamonds_turn_the_wheel_and_turns_open_chests()
    {
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_BIG_LOTTO/Icon");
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
        SetsByHand("activityCalendar");
        Player.UpdatePropertySet(new() { ["activityCalendar.data"] = new JsonTree() });
        Step(1);
        Assert.Equal(("msg_event_end", false), (Messages[^1], Screens.IsUIActive("TimeLotteryUI")));
    }
}

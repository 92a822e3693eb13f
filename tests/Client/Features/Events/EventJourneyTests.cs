using static Crownmere.Game;

namespace Crownmere.Tests.Client;

public sealed class EventJourneyTests : GameTest
{
    const string Barracks = "41";

    [Fact]
    public void Soldiers_who_are_trained_open_boxes_of_the_arms_race()
    {
        const int soldiers = 150, seconds = 60;
        Given(state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetSubJsonTree("maincity.building_list." + Barracks, JsonTree.Create("build_idu", Barracks, "build_id", "B7", "build_lv", 9, "start_time", 0));
            state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 90000, "R", 90000, "G", 90000, "S", 9000, "I", 9000, "D", 0));
        });
        // By night the stage asks for soldiers, among others.
        Wait((int)(Server.Clock.NextMidnight - Server.Clock.Now));
        GoHome();
        Assert.True(Guide.IsNeedHandle("activityCalendar"));
        Tap("ACTIVITY");
        Tap("btn_ARMS_RACE/Icon");
        Assert.Equal(0, Player.GetInt("activityCalendar.data.ARMS_RACE.redTip"));
        Tap("Close");
        Tap("Close");
        Assert.False(Guide.IsNeedHandle("activityCalendar"));

        City.TrainSoldierBuilding("S1", Barracks, soldiers, seconds, ZemCityController.TrainSoldierType.Normal, null);
        Settle();
        Assert.True(Screens.IsUIActive("ActivityScoreProcessChangeUI"));
        Assert.True(Guide.IsNeedHandle("activityCalendar.ARMS_RACE"));
        Tap("ArmsRaceRewardScoreProcess");
        Tap("StageBoxes/BoxList/0/btnReward");
        Assert.Equal((1, 1), (Player.GetInt("armsRaceView.MEDAL"), Player.GetInt("armsRaceView.stage_box.1")));
        Tap("XDailyBox/BoxList/0/btnReward");
        Assert.False(Guide.IsNeedHandle("activityCalendar.ARMS_RACE"));
        AssertInStep();
    }
}

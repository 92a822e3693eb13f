/*
 * Plays kingdom-wide activities through the client's screens while console commands set up events
 * and crowns on the server. Each test begins with a veteran's account and goes home first, since
 * the icons it taps are found there. Wait moves the time on, so deadlines are reached by waiting
 * for their distance from Now. What counts in the end is that the client holds what the server has
 * stored.
 */
using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>What a whole kingdom does together: its activities, and the search for a partner.</summary>
public sealed class KingdomEventTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Soldiers_for_the_kingdom_bring_rewards_once()
    {
        GoHome();
        Assert.True(Game.Guide.IsNeedHandle("kingdomActivity.1"));
        Tap("OPEN_DAY");
        Assert.Contains("Train 100 soldiers",
            Screens.FindUI("KingdomActivityUI")!.GetComponentsInChildren<Label>().Select(static label => Markup.Strip(label.Text)));
        Assert.False(Game.Guide.IsNeedHandle("kingdomActivity.1"));
        Tap("TakeBtn");
        Assert.True(Screens.IsUIActive("TrainingSoldierUI"));
        Screens.CloseUI("TrainingSoldierUI");

        UIKingdomActivity.Show("1");
        Settle();
        // The label asks for 100 soldiers, so 120 reported ones fulfil it at one stroke. The
        // guide's mark went out at the first look and must come back for the reward.
        Tell<KingdomMuster>(Deed.Train, 120, "S1");
        Assert.True(Game.Guide.IsNeedHandle("kingdomActivity.1"));
        Tap("TakeBtn");
        Assert.False(Game.Guide.IsNeedHandle("kingdomActivity.1"));
        Assert.Empty(Refused);
        AssertInStep();

        // A new log in reads the status afresh, so the taken reward must have been stored and not
        // merely drawn.
        LogIn();
        Assert.Equal(1, Game.KingdomActivities.m_userActivityData.GetSubJsonTreeList("1.index_arr")[0].GetInt("status"));
    }

    [Fact]
    public void What_begins_at_midnight_shows_without_a_new_log_in()
    {
        GoHome();
        Server.Console.Run("events kingdom_activity_2 start");
        Server.Console.Run("events COMBINE_SERVER start");
        var start = (int)Server.Clock.Now;
        // Ends 15 seconds after midnight with no log in between, so client and server must bring
        // the new periods over by themselves.
        Wait(TimeMgr.instance.GetNextDayStartTimeStamp() - Now + 15);
        Assert.Equal((start, start),
            (Game.KingdomActivities.m_periodActivityData.GetInt("2.period.start_time"), CombineServiceController.GetStartTime));
        Assert.Equal(TheLord.State.GetInt64("lord.sword"), Player.GetInt64("his_Sword"));
    }

    [Fact]
    public void A_king_finds_a_partner_for_his_kingdom()
    {
        Server.Console.Run("crown 0");
        GoHome();
        Tap("COMBINE_SERVER");
        Tap("btn_invate");
        Assert.Equal("wold_Combined_Servers1", Messages[^1]);

        Server.Console.Run("crown 1");
        var home = Do(static cb => Game.Servers.GetServerListView(cb))!.GetSubJsonTreeList("server")
            .Find(static one => one.GetInt("kid") == 2)!;
        Assert.Equal(TheLord.Name, home.GetString("name"));
        Game.KingdomMerger.OpenView();
        Settle();
        Tap("btn_apply");
        Tap("btn_agree");
        // The row that holds the button is named after the kingdom, so its name serves as the
        // partner's id below.
        var partner = Screens.FindUI("CombineServiceUI")!.FindDeep("btn_agree")!.Parent!.Parent!.Name;
        Assert.True(CombineServiceController.isApplyedAgree(partner));

        // A king who is asked at the last minute answers in time, and the page tells it.
        Wait(CombineServiceController.GetEndTime - Now - 60);
        // The request goes out 60 seconds before the end and the wait of 61 passes it by one, so
        // the invitation has to be settled by then.
        Do(static cb => Game.KingdomMerger.RequestSetKingdomServerMerge("58", "merge", cb));
        Wait(61);
        Assert.NotEqual("merge", Player.GetString("kingdom_merge_act.invite.58"));
        Game.KingdomMerger.OpenView();
        Settle();
        Assert.Equal(partner, CombineServiceController.confirm);
        Assert.Equal(("K2", "K" + partner), (Text("lab_k_A"), Text("lab_k_B")));
    }
}

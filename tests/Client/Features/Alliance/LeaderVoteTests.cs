/*
 * Follows a vote on an alliance's leader from the call to the result, as seen by members who join
 * late, look on, vote or take over. The console command "impeach" starts a vote outright, while
 * "post 7" gives the lord a post from which he can call for one through the screens. Settle comes
 * after such steps, before the client is checked. Other lords act through their own sessions, so
 * the tests can change the alliance while a window or a question is open.
 */
namespace Crownmere.Tests;

/// <summary>Members vote on a leader who neglects them.</summary>
public sealed class LeaderVoteTests : GameTest
{
    const string Watchers = "101", SleepingLion = "108";

    static ZemUnionController Alliance => Actor.GetUnionController();

    /// <summary>
    /// xUnit builds the class anew for every test, so each starts from this castle level and this
    /// sum.
    /// </summary>
    public LeaderVoteTests() => Given(static state =>
    {
        state.SetInt("maincity.building_list.1.build_lv", 5);
        state.SetInt64("user_info.score.D", 1000);
    });

    [Fact]
    public void Whoever_joins_hears_what_was_said_and_what_is_voted_on()
    {
        GoHome();
        Do(cb => Alliance.JoinUnion(Watchers, cb));
        Server.Console.Run("impeach");
        Settle();
        Alliance.QuitUnion(null, 0);
        Settle();
        // Leaving has to empty both the vote and the chat. Otherwise the checks after the second
        // join could pass on what the client still remembered.
        Assert.False(Alliance.IsShowImpeachVoteRedPoint());
        Assert.Empty(Game.Chat.GetChatList(ChatType.Union));
        Do(cb => Alliance.JoinUnion(Watchers, cb));
        Settle();
        Assert.NotEmpty(Game.Chat.GetChatList(ChatType.Union));
        Assert.True(Alliance.IsShowImpeachVoteRedPoint());
    }

    [Fact]
    public void Whoever_opens_the_alliance_reads_of_a_vote_of_which_the_game_has_heard_before()
    {
        GoHome();
        Do(cb => Alliance.JoinUnion(Watchers, cb));
        Server.Console.Run("impeach");
        Settle();
        // Fetches the alliance before the window is opened, so the vote is no news to the client
        // by the time of the tap.
        Do(Alliance.GetMyUnionInfo);
        Tap("UNION");
        Assert.True(Reads("neglects"));
    }

    [Fact]
    public void Members_can_vote_their_leader_out()
    {
        GoHome();
        Do(cb => Alliance.JoinUnion(Watchers, cb));
        var leader = Leader();
        Server.Console.Run("impeach");
        Settle();
        GoHome();
        Tap("UNION");
        Assert.True(Reads("neglects"));
        Tap("Close");
        Tap("UnionImpeach");
        Tap("VoteYes");
        // One vote in favour is there from the start, and his own makes two.
        Assert.True(Reads("For: 2"));
        // Stops ten short of a day. The window is then closed and opened again, and the wait of 20
        // carries it past the end of the vote while it is on screen.
        Wait(Span.Day - 10);
        // Whoever watches the end sees who leads now.
        Screens.CloseUI("ImpeachUI");
        Step(1);
        Tap("UnionImpeach");
        Wait(20);
        Step(10);
        Settle();
        Assert.Equal(Leader(), Screens.GetUI("ImpeachUI")!.GetElement("LeaderArea").GetWidget<Label>("Name").Text);
        var view = Do(Alliance.ImpeachActionView)!;
        var result = view.GetSubJsonTreeList("log").Single();
        // The votes of the others aren't fixed here, so the test takes either outcome: the leader
        // changes exactly when more agree than disagree, and a tie keeps him.
        Assert.Equal(result.GetInt("agreeNum") > result.GetInt("disagreeNum"), Leader() != leader);
        Assert.Equal(leader, result.GetString("name"));
        AssertInStep();

        // Asks the server anew at each call, so the name from before the vote can be compared with
        // the one after it.
        string Leader() => Do(Alliance.GetMyUnionInfo)!.GetString("group.cu_name");
    }

    [Fact]
    public void Whoever_looks_on_sees_a_vote_begin_and_others_vote()
    {
        GoHome();
        Do(cb => Alliance.JoinUnion(Watchers, cb));
        var ally = Join();
        ally.Do("GroupAction.join", "gid", Watchers);
        // Opened before the vote begins and never again, so the counts of 2 and 3 must reach a
        // window that is already showing.
        UIImpeach.ShowUI();
        Settle();
        Server.Console.Run("impeach");
        Settle();
        Tap("VoteYes");
        Assert.True(Reads("For: 2"));
        ally.Do("ImpeachAction.vote", "type", 1);
        Settle();
        Assert.True(Reads("For: 3"));
    }

    [Fact]
    public void Nobody_is_voted_on_in_the_place_of_another()
    {
        var (leader, heir) = (Join(), Join("device-3"));
        // Given sets up the test's own lord; the state of another lord is changed on the server,
        // here before he founds his alliance.
        Server.InTurn(() =>
        {
            var state = Server.Players.Take(leader.Player).State;
            state.SetInt("maincity.building_list.1.build_lv", 5);
            state.SetInt64("user_info.score.D", 2000);
        });
        leader.Do("GroupAction.create", "name", "Early Birds", "shortName", "EAR", "img", "BAN1", "lang", "en");
        var gid = leader.Do("GroupAction.myGroup").GetString("group.gid");
        heir.Do("GroupAction.join", "gid", gid);
        Do(cb => Alliance.JoinUnion(gid, cb));
        Server.Console.Run("post 7");
        Settle();
        UIImpeach.ShowUI();
        Settle();
        Tap("ImpeachBtn");
        // The question whether to call the vote is open by now. The leader hands over to the heir
        // before OK is tapped, so the call must be refused rather than fall on the heir.
        leader.Do("GroupAction.doTransfer", "type", "yes", "fid", heir.Player.Key);
        Settle();
        Tap("OK");
        Assert.Equal(("vote_new_leader", false), (Refused[^1], Alliance.IsShowImpeachVoteBtn()));
    }

    [Fact]
    public void Whoever_is_given_a_post_while_he_looks_at_the_menu_can_call_for_a_vote()
    {
        Do(cb => Alliance.JoinUnion(Watchers, cb));
        GoHome();
        Tap("UNION");
        Tap("btn_setting");
        // The menu is already open when the post arrives, and the button for the vote must appear
        // in it without a second visit.
        Server.Console.Run("post 7");
        Settle();
        Tap("UnionImpeachBtn");
        Tap("ImpeachBtn");
        Tap("OK");
        Assert.True(Alliance.IsShowImpeachVoteBtn());
    }

    [Fact]
    public void Whoever_takes_the_place_of_a_leader_who_is_away_is_not_voted_out_in_his_stead()
    {
        Do(cb => Alliance.JoinUnion(SleepingLion, cb));
        // Logs in anew, so the vote must be known from what the login brings.
        LogIn();
        Settle();
        Assert.True(Alliance.IsShowImpeachVoteBtn());
        GoHome();
        Tap("UNION");
        Tap("Close");
        Tap("ReplaceBtn");
        Tap("btn");
        Settle();
        Assert.Equal((9, false), (Alliance.status, Alliance.IsShowImpeachVoteBtn()));
        // Longer than the day after which a vote ends, so a vote still running against the old
        // leader would have been counted by now.
        Wait(25 * Span.Hour);
        Assert.True(Alliance.IsLeader);
    }
}

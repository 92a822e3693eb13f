using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>Whoever only waits for his chance doesn't take from his allies what they have built.</summary>
public sealed class PatientTests() : AlliedLordsTest(count: 4)
{
    const string New = "alliance_new_here", NoVoice = "vote_without_you";

    /// <summary>He has given the lead to somebody who would end it all, be it that his friends see through him or not.</summary>
    [Theory]
    [InlineData(false, 5 * Span.Minute)]
    [InlineData(true, 5 * Span.Minute)]
    [InlineData(true, 8 * Span.Day)]
    public void A_founder_on_holiday_doesnt_lose_his_alliance(bool doFriendsVote, int stays)
    {
        Post(1, 8);
        HandOver(3);
        PassUntil(Now + stays);
        Lords[0].Player.Gate!.End();
        PassUntil(Now + 2 * Span.Day);
        Vote();
        PassUntil(Now + 8 * Span.Day);
        Assert.Equal(New, Try(3, "GroupAction.doDismiss"));
        // By now nobody expects the founder to vote. If he doesn't come back at all, a leader with whom all are content decides.
        Vote();
        PassUntil(Now + 21 * Span.Day);
        Assert.Equal(doFriendsVote ? "msg_code_208" : "ok", Try(3, "GroupAction.doDismiss"));

        void Vote()
        {
            if (!doFriendsVote)
                return;
            Do(1, "ImpeachAction.publish");
            Do(2, "ImpeachAction.vote", "type", 1);
        }
    }

    /// <summary>Nor does he if he has got the lead himself.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whom_a_new_leader_brings_along_doesnt_keep_him_in_the_lead(bool leads)
    {
        Post(1, 8);
        Do(3, "GroupAction.doQuit");
        HandOver(2);
        Pass(Span.Minute);
        Do(3, "GroupAction.join", "gid", Gid(2));
        if (leads)
            Do(2, "GroupAction.doTransfer", "fid", Key(3));
        PassUntil(Now + 8 * Span.Day);
        Do(1, "ImpeachAction.publish");
        Do(0, "ImpeachAction.vote", "type", 1);
        Do(2, "ImpeachAction.vote", "type", 2);
        Assert.Equal(NoVoice, Try(3, "ImpeachAction.vote", "type", 2));
        Assert.Equal(leads ? "msg_code_208" : "vote_runs", Try(2, "GroupAction.doKick", "fid", Key(3)));
        PassUntil(Now + Span.Day + 60);
        Assert.Equal(9, PostOf(1));
    }

    /// <summary>A friend of the new leader's calls for a vote that nobody wants, and they could go on by taking turns.</summary>
    [Fact]
    public void A_lost_vote_keeps_only_him_from_the_next_one_who_has_called_for_it()
    {
        Post(1, 8);
        Post(2, 7);
        HandOver(3);
        Do(2, "ImpeachAction.publish");
        PassUntil(Now + Span.Day + 60);
        Do(3, "GroupAction.doTransfer", "fid", Key(0));
        Assert.Equal("vote_again_later", Try(2, "ImpeachAction.publish"));
        Do(1, "ImpeachAction.publish");
    }

    /// <summary>He has got the lead from the founder. Before they have voted his time is over, and he may be the oldest by now.</summary>
    [Theory]
    [InlineData(6, true)]
    [InlineData(29, false)]
    public void Nothing_ends_while_they_vote(int days, bool isOldest)
    {
        foreach (var lord in (int[])[2, 3])
            Do(lord, "GroupAction.doQuit");
        PassUntil(Now + 8 * Span.Day);
        foreach (var lord in (int[])[2, 3])
            Do(lord, "GroupAction.join", "gid", Gid(0));
        Post(2, 8);
        HandOver(1);
        if (isOldest)
            Do(0, "GroupAction.doQuit");
        PassUntil(Now + days * Span.Day + Span.Day / 2);
        Do(2, "ImpeachAction.publish");
        PassUntil(Now + Span.Day - 60);
        Assert.Equal("vote_runs", Try(1, "GroupAction.doDismiss"));
    }

    /// <summary>Once his leader may dismiss him there is a week for it, and those whom his leader may not dismiss wait on.</summary>
    [Theory]
    [InlineData(8, false, "ok")]
    [InlineData(16, true, New)]
    [InlineData(33, true, "ok")]
    public void A_deputy_ends_nothing_before_his_leader_could_stop_him(int days, bool isAgainst, string leader)
    {
        Post(2, 8);
        HandOver(1);
        Do(0, "GroupAction.doQuit");
        if (isAgainst)
            Do(2, "ImpeachAction.publish");
        PassUntil(Now + days * Span.Day);
        Assert.Equal(New, Try(2, "GroupAction.doKick", "fid", Key(3)));
        Assert.Equal(leader, Try(1, "GroupAction.doKick", "fid", Key(2)));
    }

    /// <summary>Both were against him, and so he couldn't dismiss either of them until one has left for good.</summary>
    [Fact]
    public void A_leader_always_has_a_week_to_dismiss_a_deputy()
    {
        Post(2, 8);
        Post(3, 8);
        HandOver(1);
        Do(0, "GroupAction.doQuit");
        Do(2, "ImpeachAction.publish");
        PassUntil(Now + 12 * Span.Day);
        Do(3, "ImpeachAction.publish");
        PassUntil(Now + 20 * Span.Day);
        var neighbour = Neighbour();
        Assert.Equal(New, Try(1, "GroupAction.doKick", "fid", neighbour));
        Do(3, "GroupAction.doQuit");
        PassUntil(Now + 2 * Span.Week - Span.Hour);
        Assert.Equal(New, Try(2, "GroupAction.doKick", "fid", neighbour));
        Do(1, "GroupAction.doKick", "fid", Key(2));
    }

    /// <summary>Until then he speaks neither for the new leader nor against him, while a friend does.</summary>
    [Theory]
    [InlineData(12, false)]
    [InlineData(29, false)]
    [InlineData(33, true)]
    public void Who_comes_back_from_a_holiday_has_a_week_to_look_around(int days, bool isFriendAgainst)
    {
        Post(1, 8);
        HandOver(3);
        Lords[0].Player.Gate!.End();
        PassUntil(Now + (days - 2) * Span.Day);
        if (isFriendAgainst)
            Do(1, "ImpeachAction.publish");
        PassUntil(Now + 2 * Span.Day);
        Lords[0] = new OtherLord(Server, "device-1").Listen();
        Assert.Equal(New, Try(3, "GroupAction.doDismiss"));
        PassUntil(Now + 6 * Span.Day);
        Assert.Equal(New, Try(3, "GroupAction.doDismiss"));
        PassUntil(Now + 2 * Span.Day);
        Do(3, "GroupAction.doDismiss");
    }

    /// <summary>The new leader has passed the lead on to a lord of the server, who would join whoever is stronger.</summary>
    [Fact]
    public void No_lord_of_the_server_gives_away_what_players_had_before_he_led()
    {
        FoundOwn(3);
        PassUntil(Now + 8 * Span.Day);
        var (friends, birds) = (Gid(0), Gid(3));
        Do(0, "GroupAction.setMerge", "open", 1);
        Do(0, "GroupAction.doTransfer", "fid", Neighbour());
        Assert.Equal("merger_not_theirs", Try(3, "GroupAction.applyMerge", "gid", friends, "leader_uidk", Key(3), "new_gid", birds));
    }

    /// <summary>The leader has left it with a friend before his allies voted him out.</summary>
    [Fact]
    public void Nobody_is_given_away_by_an_old_offer()
    {
        FoundOwn(3);
        Post(1, 8);
        HandOver(2);
        PassUntil(Now + 8 * Span.Day);
        var (friends, birds) = (Gid(0), Gid(3));
        Do(3, "GroupAction.setMerge", "open", 1);
        Do(2, "GroupAction.applyMerge", "gid", birds, "leader_uidk", Key(3), "new_gid", birds);
        Do(1, "ImpeachAction.publish");
        Do(0, "ImpeachAction.vote", "type", 1);
        Assert.Equal("vote_runs", Try(3, "GroupAction.agreeMerger", "gid", friends));
        PassUntil(Now + Span.Day + 60);
        Assert.Equal(New, Try(3, "GroupAction.agreeMerger", "gid", friends));
    }

    /// <summary>Whoever leads both from then on has a post with his friends too, and still has to wait before he ends what is theirs.</summary>
    [Fact]
    public void A_kept_post_waits_also_where_two_alliances_are_one_by_then()
    {
        Post(1, 8);
        Post(3, 8);
        Do(3, "GroupAction.doQuit", "remain_position", 1);
        Found(3);
        PassUntil(Now + 8 * Span.Day);
        Do(1, "GroupAction.doQuit", "remain_position", 1);
        var (friends, birds) = (Gid(0), Gid(3));
        Do(3, "GroupAction.setMerge", "open", 1);
        Do(0, "GroupAction.applyMerge", "gid", birds, "leader_uidk", Key(3), "new_gid", birds);
        Do(3, "GroupAction.agreeMerger", "gid", friends);
        Do(1, "GroupAction.join", "gid", birds);
        Assert.Equal(8, PostOf(1));
        Assert.Equal(New, Try(3, "GroupAction.doDismiss"));
    }

    /// <summary>They are lords of the server who join the founder now, and a friend of his has once been their deputy.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void A_post_that_others_have_kept_makes_nobody_older_than_the_founder(bool isAway, bool isTheirName)
    {
        const string Others = "106";
        foreach (var lord in (int[])[1, 2, 3])
            Do(lord, "GroupAction.doQuit");
        Do(0, "GroupAction.doDismiss");
        Do(1, "GroupAction.join", "gid", Others);
        Pass(Span.Hour);
        Server.Console.Run("post 8");
        Do(1, "GroupAction.doQuit", "remain_position", 1);
        Pass(Span.Hour);
        Found(0);
        Pass(Span.Hour);
        foreach (var lord in (int[])[1, 2, 3])
            Do(lord, "GroupAction.join", "gid", Gid(0));
        Post(1, 8);
        PassUntil(Now + 8 * Span.Day);
        if (isAway)
            Do(1, "GroupAction.doQuit", "remain_position", 1);
        var name = isTheirName ? Others : Gid(0);
        Do(0, "GroupAction.applyMerge", "gid", Others, "leader_uidk", Key(0), "new_gid", name);
        Pass(Span.Hour);
        if (isAway)
            Do(1, "GroupAction.join", "gid", name);
        Do(2, "GroupAction.doQuit");
        Do(3, "GroupAction.doQuit");
        Do(1, "ImpeachAction.publish");
        Do(0, "ImpeachAction.vote", "type", 2);
    }

    /// <summary>Most lords of the server would give any player the lead.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Where_the_server_leads_a_player_can_keep_another_one_from_the_lead(bool isAgainst)
    {
        foreach (var lord in (int[])[1, 2])
        {
            Do(lord, "GroupAction.doQuit");
            Do(lord, "GroupAction.join", "gid", "101");
        }
        Server.Console.Run("post 7");
        PassUntil(Now + 8 * Span.Day);
        Do(1, "ImpeachAction.publish");
        if (isAgainst)
            Do(2, "ImpeachAction.vote", "type", 2);
        PassUntil(Now + Span.Day - 60);
        var vote = Lords[1].Do("ImpeachAction.view");
        var (agree, disagree) = (vote.GetInt("agreeNum"), vote.GetInt("disagreeNum"));
        // Their own two votes decide, or those of all.
        Assert.Equal(isAgainst, agree + disagree == 2);
        PassUntil(Now + 120);
        Assert.Equal(agree > disagree, PostOf(1) == 9);
    }

    [Fact]
    public void Whoever_is_sent_away_before_a_vote_and_comes_back_has_his_voice()
    {
        Post(1, 8);
        PassUntil(Now + 8 * Span.Day);
        Do(1, "GroupAction.doKick", "fid", Key(2));
        Do(1, "ImpeachAction.publish");
        // He has looked for others by then.
        foreach (var gid in (string[])["101", Gid(0)])
        {
            Lords[2].Ask("GroupAction.doQuit");
            Do(2, "GroupAction.join", "gid", gid);
        }
        Do(3, "ImpeachAction.vote", "type", 1);
        PassUntil(Now + Span.Day + 60);
        Assert.Equal(9, PostOf(0));
    }

    /// <summary>He comes back within a week, and would find nothing, or a closed door.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Who_visits_others_still_belongs_to_his_friends(int keepsPost)
    {
        Do(2, "GroupAction.doQuit");
        Do(3, "GroupAction.doQuit");
        HandOver(1);
        Do(0, "GroupAction.doQuit", "remain_position", keepsPost);
        if (keepsPost == 1)
        {
            Do(1, "GroupAction.setGroupBlackList", "fidk", Key(0));
            Do(1, "GroupAction.setWait", "wait", 1);
        }
        Restart();
        LogIn();
        PassUntil(Now + 6 * Span.Day);
        Assert.Equal(New, Try(1, "GroupAction.doDismiss"));
        Do(0, "GroupAction.join", "gid", Gid(1));
        Assert.Equal(keepsPost == 1 ? 8 : 1, PostOf(0));
    }

    /// <summary>His only friend has taken the lead while he was away, and neither of them wants to follow the other.</summary>
    [Fact]
    public void A_founder_who_comes_back_gets_the_lead_from_his_only_friend()
    {
        Do(2, "GroupAction.doQuit");
        Do(3, "GroupAction.doQuit");
        Do(1, "GroupAction.doQuit");
        PassUntil(Now + 8 * Span.Day);
        Do(1, "GroupAction.join", "gid", Gid(0));
        HandOver(1);
        Do(0, "ImpeachAction.publish");
        Assert.Equal(NoVoice, Try(1, "ImpeachAction.vote", "type", 2));
        PassUntil(Now + Span.Day + 60);
        Assert.Equal((9, 8), (PostOf(0), PostOf(1)));
        Do(1, "ImpeachAction.publish");
        PassUntil(Now + Span.Day + 60);
        Assert.Equal((9, 8), (PostOf(0), PostOf(1)));
    }

    /// <summary>Nor is the leader bound by the vote of somebody who isn't there.</summary>
    [Fact]
    public void A_vote_comes_and_goes_with_him_who_has_called_for_it()
    {
        Post(1, 8);
        PassUntil(Now + 8 * Span.Day);
        Do(1, "ImpeachAction.publish");
        Assert.Equal("vote_runs", Try(0, "GroupAction.doTransfer", "fid", Key(2)));
        Do(1, "GroupAction.doQuit");
        Assert.Equal(0, Lords[2].Do("ImpeachAction.view").GetInt64("voteEndTime"));
        Do(0, "GroupAction.doTransfer", "fid", Key(2));
    }

    /// <summary>He has been a deputy there for a minute.</summary>
    [Fact]
    public void Who_comes_over_with_his_allies_doesnt_take_the_lead_from_those_who_stand_there()
    {
        const string Others = "102";
        Lords.ForEach(static lord => lord.Ask("GroupAction.doQuit"));
        Do(0, "GroupAction.doDismiss");
        Do(1, "GroupAction.join", "gid", Others);
        Do(0, "GroupAction.join", "gid", Others);
        Server.Console.Run("post 9");
        Found(3);
        PassUntil(Now + 8 * Span.Day);
        var (leader, friend) = PostOf(0) == 9 ? (0, 1) : (1, 0);
        Do(leader, "GroupAction.setGrade", "fid", Key(friend), "grade", 1);
        var flag = Lords[friend].Do("GroupAction.groupBuildView").GetSubJsonTreeList("flag")[0];
        Send(Lords[friend], MARCH_TP.MARCH_TP_DEF, flag["x"], flag["y"]);
        PassUntil(Out.Max(static march => march.End));
        Do(leader, "GroupAction.setMerge", "open", 1);
        Do(3, "GroupAction.applyMerge", "gid", Others, "leader_uidk", Key(leader), "new_gid", Others);
        Do(leader, "GroupAction.agreeMerger", "gid", Gid(3));
        Assert.Equal(8, PostOf(3));
        Send(Lords[3], MARCH_TP.MARCH_TP_GUILD_BUILD, flag["x"], flag["y"]);
        Assert.Throws<Xunit.Sdk.EmptyException>(() => Send(Lords[3], MARCH_TP.MARCH_TP_DEF, flag["x"], flag["y"]));
    }

    /// <summary>His army is at home. A deputy sends a few soldiers in his place, or wants to dismiss him a minute before the end.</summary>
    [Theory]
    [InlineData("100", "contest 100")]
    [InlineData("300", "empire start", "join 91", "move 262 538")]
    public void Nobody_takes_from_a_friend_what_he_has_won(string wonder, params string[] way)
    {
        Post(1, 8);
        PassUntil(Now + 8 * Span.Day);
        foreach (var command in way)
            Server.Console.Run(command);
        var k = Lords[2].Player.State["k"];
        foreach (var other in (int[])[0, 1, 3])
            Lords[other].Player.Gate!.End();
        Server.Console.Run("win " + wonder);
        Send(Lords[1].Listen(), MARCH_TP.MARCH_TP_DEF, 262, 518);
        PassUntil(Out.Max(static march => march.End));
        Assert.Equal(Key(2), Lords[0].Do("WorldwarAction.wonderView", "k", k, "wonderId", wonder).GetString("uid"));
        Assert.Equal("alliance_holds_wonder", Try(1, "GroupAction.doKick", "fid", Key(2)));
        Assert.Equal("alliance_holds_wonder", Try(0, "GroupAction.doDismiss"));
        // He can leave it to their leader.
        Lords[1].Say(ZemMsgNo.REQ_WONDER_BACK, "k", k, "wonderId", wonder, "uid", Key(1));
        Pass(1);
        Send(Lords[0].Listen(), MARCH_TP.MARCH_TP_DEF, 262, 518);
        PassUntil(Out.Max(static march => march.End));
        Assert.Equal(Key(0), Lords[0].Do("WorldwarAction.wonderView", "k", k, "wonderId", wonder).GetString("uid"));
    }

    /// <summary>All have known each other for long when the founder gives the lead to one of them.</summary>
    void HandOver(int lord)
    {
        PassUntil(Now + 8 * Span.Day);
        Do(0, "GroupAction.doTransfer", "fid", Key(lord));
    }

    void FoundOwn(int lord)
    {
        Do(lord, "GroupAction.doQuit");
        Found(lord);
    }

    void Found(int lord) =>
        Do(lord, "GroupAction.create", "name", "Early Birds", "shortName", "EAR", "img", "BAN1", "lang", "en");

    /// <summary>A member whom the server plays.</summary>
    string? Neighbour() => Lords[1].Do("GroupAction.member").GetSubJsonTreeList("member")
        .ConvertAll(static member => member.GetString("uid")).Find(key => Lords.TrueForAll(lord => lord.Player.Key != key));

    string Key(int lord) => Lords[lord].Player.Key;

    string Gid(int lord) => Lords[lord].Do("GroupAction.myGroup").GetString("group.gid");

    int PostOf(int lord) => Lords[lord].Do("GroupAction.myGroup").GetInt("group.status");

    void Post(int lord, int post) => Do(0, "GroupAction.setGrade", "fid", Key(lord), "grade", post);

    void Do(int lord, string action, params ReadOnlySpan<object?> fields) => Lords[lord].Do(action, fields);

    string Try(int lord, string action, params ReadOnlySpan<object?> fields) => Lords[lord].Ask(action, fields).GetString("msg");
}

/*
 * Plays out how marches end when a realm closes, a contest changes hands or a guard is no longer
 * wanted, with three lords who begin as allies. A test sends armies with Send, moves the clock
 * with Pass or PassUntil, and reads the marches under way in Out. The tests of a closing realm cut
 * the lords' connections before the end and log them in again after it, so the armies are booked
 * home while none of the three is there. Others listen for ACK_ERR, or look into the mail, for the
 * reason that a lord is given.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>However a land, a contest or a stay ends: all lords get into their cities, and every army is at home, once.</summary>
public sealed class HomecomingTests : AlliedLordsTest
{
    const int Ancient = 90;

    static readonly string[] s_goods = ["R", "W", "S", "I", "G"];

    [Fact]
    public void Two_who_stand_by_a_friend_come_home_with_him_when_the_realm_closes()
    {
        Server.Console.Run($"join {Ancient}");
        PassUntil(SeasonEnd - Span.Hour);
        // Soldiers adds those at home and those on the march, so 100 at home and 20 out count as
        // 120, the same as when all are back. An army that is booked in twice makes the number
        // larger, a lost one smaller.
        var before = Soldiers();
        foreach (var friend in Lords.Skip(1))
            Send(friend, MARCH_TP.MARCH_TP_HELP, Lords[0].Player);
        Pass(Span.Hour / 2);
        Assert.Equal(2, Out.Count(static march => march.Phase == MarchTo.MARCH_TO_STAY));
        AssertAllAreHomeAfter(SeasonEnd, before);
    }

    /// <summary>He isn't booked in twice, once with the realm and once as an army that arrives.</summary>
    [Fact]
    public void Who_comes_home_in_the_second_in_which_the_realm_closes_is_there_once()
    {
        Server.Console.Run($"join {Ancient}");
        PassUntil(SeasonEnd - Span.Hour);
        var (before, end) = (Soldiers(), SeasonEnd);
        Send(Lords[1], MARCH_TP.MARCH_TP_HELP, Lords[0].Player);
        Pass(Span.Hour / 2);
        Lords[1].Say(ZemMsgNo.REQ_MARCH_BACK_HELP, "marchId", Out.Single().Id);
        // The march keeps the key of its agenda entry in its notes. Setting the time of that entry
        // to the end puts his arrival and the closing of the realm into the same second.
        Server.InTurn(() => Server.Agenda.Take(Out.Single().Notes.GetString("entry")).State["time"] = end);
        AssertAllAreHomeAfter(end, before);
    }

    /// <summary>Nobody can be sent home without all others, and somebody comes into the world while they are.</summary>
    [Theory]
    [InlineData("join 90", "Realms.Close", false)]
    [InlineData("join 90", "Realms.Close", true)]
    [InlineData("war open", "MoveActions.BringHome", false)]
    public void Lords_who_stand_by_each_other_come_home_with_all_that_is_theirs(string way, string end, bool doesRestart)
    {
        Server.Console.Run(way);
        if (!way.StartsWith("join", StringComparison.Ordinal))
            Lords.ForEach(GoToWar);
        // The agenda may hold the same method for several times; the latest of them is the end
        // that is played here.
        var time = Server.Agenda.All.Where(entry => entry.Method == end).Max(static entry => entry.Time);
        PassUntil(time - Span.Hour);
        var before = Belongings();
        // Each lord helps both others, so three lords make 3 * 2 = 6 marches, and that many must
        // be staying an hour later.
        foreach (var (one, other) in Lords.SelectMany(one => Lords.Where(other => other != one).Select(other => (one, other))))
            Send(one, MARCH_TP.MARCH_TP_HELP, other.Player);
        // Leaves two seconds until the end, so that the Pass(2) further down stops exactly on it.
        Pass(Span.Hour - 2);
        Assert.Equal(6, Out.Count(static march => march.Phase == MarchTo.MARCH_TO_STAY));
        // They are still on their way then.
        foreach (var (i, lord) in Lords.Index())
            SendCart(lord, Lords[(i + 1) % Lords.Count].Player);
        // By now each lord has a cart with 10,000 R out as well. They go round in a ring, from 0
        // to 1, from 1 to 2 and from 2 to 0.
        Lords.ForEach(static lord => lord.Player.Gate!.End());
        // In one case the server starts anew two seconds before the end, and all that is under way
        // must outlast that too.
        if (doesRestart)
            Restart();
        Pass(2);
        // He comes in when the end has struck and the three haven't logged in yet, and must still
        // find himself in the usual kingdom.
        var newcomer = new OtherLord(Server, "device-9").Listen();
        Assert.Equal(EntryActions.Kingdom, newcomer.Player.State.GetInt("lord.k"));
        LogIn();
        Assert.Empty(Out);
        // The list was made before the carts left, so it must match again for each lord, both in
        // soldiers and in goods. What a cart carried may neither be lost nor be given back twice.
        Assert.Equal(before, Belongings());
    }

    /// <summary>They have held it for an hour then, which is enough. Their armies go home with the realm.</summary>
    [Fact]
    public void Who_wins_the_holy_city_in_the_second_in_which_the_realm_closes_has_his_prize()
    {
        const string HolyCity = "200";
        Server.Console.Run($"join {Ancient}");
        var (end, place) = (SeasonEnd, Server.Tables.Row(LandPlan.Ancient.Places, HolyCity).GetTree("pos"));
        Server.Console.Run($"move {place.GetInt("x")} {place.GetInt("y") + 20}");
        PassUntil(end - Span.Hour);
        // Runs the command until the agenda awaits the end of the contest for this very place, so
        // that there is a contest to be won.
        while (!Awaits("Wonders.End"))
            Server.Console.Run($"contest {HolyCity}");
        Server.Console.Run($"win {HolyCity}");
        foreach (var lord in Lords)
            Send(lord, MARCH_TP.MARCH_TP_DEF, place["x"], place["y"]);
        Pass(Span.Hour / 2);
        Assert.Equal(3, Out.Count(static march => march.Phase == MarchTo.MARCH_TO_STAY));
        Lords.ForEach(static lord => lord.Player.Gate!.End());
        // Stops on the very second of the closing, not past it, as the last second of the holding
        // and the end of the realm are to meet.
        Pass(end - Now);
        LogIn();
        Assert.Empty(Out);
        // One such letter for each lord: none would mean that the closing realm has swallowed the
        // prize, two that it was given twice.
        Assert.All(Lords, static lord => Assert.Single(lord.Do("MailAction.getMailInfo", "type", 0).GetTree("mail").Rows,
            static mail => mail.Row.GetString("preview1.key").StartsWith("wonder_", StringComparison.Ordinal)));
        Assert.True(Awaits("Wonders.Open"));

        // Entries with a "since" are passed over, and both the kingdom and the place must fit, so
        // the same event elsewhere doesn't count.
        bool Awaits(string what) => Server.Agenda.All.Any(entry => entry.Method == what && !entry.Arguments.ContainsKey("since")
            && (entry.Arguments.GetInt("k"), entry.Arguments.GetString("id")) == (Ancient, HolyCity));
    }

    [Fact]
    public void Whoever_is_sent_home_by_an_ally_hears_why()
    {
        var (leader, friend) = (Lords[0], Lords[1]);
        Send(friend, MARCH_TP.MARCH_TP_HELP, leader.Player);
        Pass(Span.Hour);
        leader.Say(ZemMsgNo.REQ_EMBASSY_REPATRIATE, "type", 1);
        // The friend is connected here and hears it at once. In the second half of the test his
        // connection is cut before the rally is cancelled, and the news must lie in his mail
        // instead.
        Assert.Equal("army_sent_home", Assert.Single(friend.Hear(ZemMsgNo.ACK_ERR)).GetString("code"));
        Pass(Span.Hour);

        // He leaves the alliance first, so that the rally goes against somebody who is no ally.
        Lords[2].Do("GroupAction.doQuit");
        Send(leader, MARCH_TP.MARCH_TP_MASS_PUBLISH, Lords[2].Player, "lastTime", Server.Tables["tolvar_aggregation"].Values.First());
        var rally = Out.Single().Id;
        Send(friend, MARCH_TP.MARCH_TP_MASS_JOIN, leader.Player, "massId", rally);
        friend.Player.Gate!.End();
        leader.Say(ZemMsgNo.REQ_MASS_CANCEL, "massId", rally);
        Assert.Contains(friend.Do("MailAction.getMailInfo", "type", 0).GetTree("mail").Rows,
            static mail => mail.Row.GetString("preview1.key") == "report_sent_home");
    }

    /// <summary>They come home by themselves after some hours; a lord who calls them back knows it.</summary>
    [Theory]
    [InlineData(MARCH_TP.MARCH_TP_HELP, false)]
    [InlineData(MARCH_TP.MARCH_TP_GARRISON, false)]
    [InlineData(MARCH_TP.MARCH_TP_HELP, true)]
    public void Whoever_has_guards_out_hears_when_they_are_relieved(MARCH_TP kind, bool isCalled)
    {
        var guard = Lords[1];
        Send(guard, kind, Lords[0].Player);
        // End is read anew for each part of the march: here it is the arrival, and in the branch
        // below, once he stands there, the end of his stay.
        PassUntil(Out.Single().End);
        if (isCalled)
            guard.Say(ZemMsgNo.REQ_MARCH_BACK_HELP, "marchId", Out.Single().Id);
        else
            PassUntil(Out.Single().End);
        Assert.Equal(MarchTo.MARCH_TO_BACK, Out.Single().Phase);
        Assert.Equal(isCalled ? [] : ["army_relieved"], guard.Hear(ZemMsgNo.ACK_ERR).ConvertAll(static news => news.GetString("code")));
    }

    [Fact]
    public void Whoever_guards_what_his_allies_pull_down_hears_why_he_comes_home()
    {
        var (leader, friend) = (Lords[0], Lords[1]);
        Server.InTurn(() => Server.Actions.Group<StudyActions>().MakeVeteran(Server.Players.Take(leader.Player)));
        var ore = leader.Do("WorldwarAction.findGroupOre");
        var (k, x, y) = (leader.Player.State["k"], ore["voidX"], ore["voidY"]);
        leader.Say(ZemMsgNo.REQ_GROUP_BUILD, "k", k, "x", x, "y", y, "buildId", "UB1");
        Server.Console.Run("raise");
        Pass(2 * Span.Day);
        Send(friend, MARCH_TP.MARCH_TP_DEF, x, y);
        // Waits until his army is there, since it is a guard at the place who is to be sent home,
        // not one on his way.
        PassUntil(Out.Single().End);
        leader.Say(ZemMsgNo.REQ_GROUP_BUILD_REMOVE, "k", k, "x", x, "y", y);
        // A refusal would come as ACK_ERR, so this shows that the leader's orders went through,
        // and that the news below comes from the pulling down.
        Assert.Empty(leader.Hear(ZemMsgNo.ACK_ERR));
        Assert.Equal("army_sent_home", Assert.Single(friend.Hear(ZemMsgNo.ACK_ERR)).GetString("code"));
    }

    [Theory]
    [InlineData(false, "army_sent_home")]
    [InlineData(true, "army_place_lost")]
    public void Whoever_comes_too_late_for_a_contest_hears_why_he_turns_back(bool isLost, string why)
    {
        const string Tower = "101";
        var place = Server.Tables.Row(LandPlan.Kingdom.Places, Tower).GetTree("pos");
        Server.Console.Run($"contest {Tower}");
        Server.Console.Run($"win {Tower}");
        if (isLost)
        {
            Lords[2].Do("GroupAction.doQuit");
            Lords[2].Do("GroupAction.join", "gid", "102");
            Send(Lords[2], MARCH_TP.MARCH_TP_ATK_PLAYER, place["x"], place["y"]);
            // Stops one second before the attack strikes. The helper sets out now, and in the two
            // seconds that pass below the place changes hands while he is still on his way.
            PassUntil(Out.Single().End - 1);
        }
        Send(Lords[1], MARCH_TP.MARCH_TP_HELP, place["x"], place["y"]);
        if (isLost)
            Pass(2);
        else
            Server.Console.Run($"contest {Tower}");
        Assert.Equal(why, Assert.Single(Lords[1].Hear(ZemMsgNo.ACK_ERR)).GetString("code"));
    }

    /// <summary>They would only eat there for twelve hours, and keep room from others.</summary>
    [Fact]
    public void Helpers_who_are_all_wounded_come_home()
    {
        var (host, helper, enemy) = (Lords[0], Lords[1], Lords[2]);
        enemy.Do("GroupAction.doQuit");
        Server.InTurn(() =>
        {
            var state = Server.Players.Take(host.Player).State;
            // Without soldiers or traps of the host, the one soldier of the helper is all that
            // stands against the enemy. Both numbers go to zero, so that the whole and those at
            // home still agree.
            state.GetSubJsonTreeList("soldier_list").ForEach(static kind => (kind["sum"], kind["curnum"]) = (0L, 0L));
            state.SetSubJsonTree("wall_data.traps_list", new());
        });
        SendOne(helper, MARCH_TP.MARCH_TP_HELP, 1);
        Pass(Span.Hour);
        // Luck may spare him a few times.
        for (var tries = 0; tries < 40 && Stays(); tries++)
        {
            // The next attack waits until the army of this one is gone from Out, for at most 60
            // minutes. With at most 40 attacks the test comes to an end even if the helper is
            // never struck, and fails at the assertion below.
            SendOne(enemy, MARCH_TP.MARCH_TP_ATK_PLAYER, 5000);
            for (var i = 0; i < 60 && Out.Any(march => march.Owner == enemy.Id); i++)
                Pass(Span.Minute);
        }
        Assert.False(Stays());

        bool Stays() => Out.Any(march => march.Owner == helper.Id && march.Phase == MarchTo.MARCH_TO_STAY);

        // Sends so many soldiers of the kind of which the lord has most at home to the host's
        // city. An order that is refused fails the test at once, and isn't taken for a lucky
        // helper.
        void SendOne(OtherLord lord, MARCH_TP kind, int count)
        {
            var soldier = lord.Player.State.GetSubJsonTreeList("soldier_list").MaxBy(static kind => kind.GetInt64("curnum"))!["soldier_id"];
            lord.Say(ZemMsgNo.REQ_MARCH_OUT, "k", host.Player.State["k"], "x", host.Player.State["x"], "y", host.Player.State["y"],
                "tp", (int)kind, "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", soldier, "v", count) }));
            Assert.Empty(lord.Hear(ZemMsgNo.ACK_ERR));
        }
    }

    /// <summary>What they have reached together until then is his too.</summary>
    [Fact]
    public void Whoever_has_struck_the_boss_with_his_allies_is_paid_for_their_place_without_them()
    {
        var friend = Lords[1];
        Server.Console.Run("events WORLD_BOSS start");
        var boss = friend.Do("WorldBossAction.view");
        friend.Say(ZemMsgNo.REQ_MARCH_OUT, "k", boss["k"], "x", boss["x"], "y", boss["y"], "tp", (int)MARCH_TP.MARCH_TP_MONSTER,
            "formation", Hunters(friend.Player));
        Assert.Empty(friend.Hear(ZemMsgNo.ACK_ERR));
        Pass(Span.Hour);
        // The hour before has let his hunters strike while he was still a member. He is alone when
        // the boss command runs, and the letter about the alliance's place must reach him all the
        // same.
        friend.Do("GroupAction.doQuit");
        Server.Console.Run("boss 0");
        Pass(60);
        Assert.Contains(friend.Do("MailAction.getMailInfo", "type", 0).GetTree("mail").Rows,
            static mail => mail.Row.GetString("preview1.key") == "boss_alliance_title");

        // Takes his first hero and six soldiers of the kind of which most are at home. It needs a
        // lord who has at least one of each.
        static JsonTree Hunters(Player lord)
        {
            var soldier = lord.State.GetSubJsonTreeList("soldier_list").MaxBy(static kind => kind.GetInt64("curnum"))!;
            var hero = lord.State.GetTree("heroView.had").GetKeys()[0];
            return JsonTree.Create("hero", new List<JsonTree> { JsonTree.Create("k", hero, "v", "0") },
                "soldier", new List<JsonTree> { JsonTree.Create("k", soldier["soldier_id"], "v", 6) });
        }
    }

    /// <summary>
    /// Looks the time up in the agenda whenever it is read, and throws if no closing is awaited.
    /// Once the realm has closed it may name another time or none, so a test that needs it
    /// afterwards has to keep it beforehand.
    /// </summary>
    long SeasonEnd => Server.Agenda.All.Where(static entry => entry.Method == "Realms.Close").Max(static entry => entry.Time);

    /// <summary>All soldiers of the three, wherever they are.</summary>
    List<string> Soldiers() => [.. Lords.SelectMany(static lord => lord.Player.State.GetSubJsonTreeList("soldier_list").Select(kind =>
        $"{lord.Id} {kind["soldier_id"]} {kind.GetInt64("curnum") + kind.GetInt64("march")}"))];

    /// <summary>The same, and what lies in their stores.</summary>
    List<string> Belongings() => [.. Soldiers(), .. Lords.SelectMany(static lord =>
        s_goods.Select(good => $"{lord.Id} {good} {lord.Player.Count(good)}"))];

    static void SendCart(OtherLord lord, Player to)
    {
        lord.Say(ZemMsgNo.REQ_MARCH_OUT, "k", to.State["k"], "x", to.State["x"], "y", to.State["y"], "tp", (int)MARCH_TP.MARCH_TP_TRANSPORT,
            "resources", new List<JsonTree> { JsonTree.Create("k", "R", "v", 10_000) }, "formation", new JsonTree());
        Assert.Empty(lord.Hear(ZemMsgNo.ACK_ERR));
    }

    /// <summary>While nobody looks, a time comes at which all must go.</summary>
    void AssertAllAreHomeAfter(long end, List<string> before)
    {
        // The connections end before the clock moves, so the closing finds none of the three
        // there. LogIn brings them back only when an hour has passed since.
        Lords.ForEach(static lord => lord.Player.Gate!.End());
        PassUntil(end + Span.Hour);
        LogIn();
        Assert.Empty(Out);
        Assert.All(Lords, static lord => Assert.NotEqual(Ancient, lord.Player.State.GetInt("lord.k")));
        Assert.Equal(before, Soldiers());
        // Three different places, so no two cities were set down on the same spot.
        Assert.Equal(3, Lords.Select(static lord => (lord.Player.State["x"], lord.Player.State["y"])).Distinct().Count());
    }
}

/*
 * Plays two lords on one running server and checks what each sees, pays or receives when they
 * meet. Tests speak for a lord through Do, Ask and Say, read the result in a later answer or in
 * Player.State, and arrange what play would bring too slowly by changing state within
 * Server.InTurn. The world, the clock and the two lords are shared by the helpers, so the order of
 * calls within a test matters. Time moves by Pass, which also ticks the server, or by the clock
 * alone. Ally, Attack and Catch bring the two into an alliance, a fight or captivity, and can be
 * called again in one test.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>Several players on one server are lords like any other: they rank, fight, help and part.</summary>
public sealed class FriendTests : SavedWorldTest
{
    /// <summary>Rankings in which a lord late in the game stands from the start. Others show when their event goes on.</summary>
    static readonly string[] s_rankings =
    [
        "ActivityAction.festivalCarnivalRank", "ActivityAction.rankHeroFighter", "GroupActivityAction.MemberRank",
        "RankingAction.ancientExploitRank", "RankingAction.ancientHonorRank", "RankingAction.ancientKillRank",
        "RankingAction.celebrationRankView", "RankingAction.donateRank", "RankingAction.expeditionActRankView", "RankingAction.rankView",
        "TaskAction.qTransportRank", "TaskAction.wTransportRank",
    ];

    readonly OtherLord m_one, m_other;

    public FriendTests()
    {
        // The world is opened first, because both lords are built on its Server.
        Open(Usual with { Veterans = true });
        m_one = new OtherLord(Server, "device-1").Listen();
        m_other = new OtherLord(Server, "device-2").Listen();
    }

    public override void Dispose()
    {
        // The log is searched after the base has closed the world, so failures logged while
        // closing count too. A test whose own assertions hold still fails if such a line was
        // written.
        base.Dispose();
        Assert.DoesNotContain(Log, static line => line.Contains(" failed: "));
    }

    /// <summary>Whatever is ranked: where one player stands, the other does too, each once and on a place of his own.</summary>
    [Fact]
    public void Every_ranking_names_both()
    {
        // Rankings may show a lord's key whole or masked, so a row is his if any of its values
        // equals either form.
        string[] keys = [m_one.Player.Key, m_other.Player.Key, PlayerKey.Mask(m_one.Player.Key), PlayerKey.Mask(m_other.Player.Key)];
        var named = new SortedSet<string>();
        var faults = new List<string>();
        // Collects "Group.method" for the public methods with "rank" in their name, in any case,
        // on types that carry AnswersAttribute. A new ranking named that way is therefore tested
        // without being listed here; a type with two groups gives each such method twice, once
        // under each group.
        var actions = typeof(GameServer).Assembly.GetTypes().SelectMany(static type =>
            type.GetCustomAttributes(typeof(AnswersAttribute), false).Cast<AnswersAttribute>().SelectMany(group => type.GetMethods()
                .Where(static one => one.Name.Contains("rank", StringComparison.OrdinalIgnoreCase))
                .Select(one => $"{group.Group}.{one.Name}")))
            .ToList();
        // Two kinds are about the player's own friends.
        foreach (var kind in Enumerable.Range(1, 24).Except([11, 12]))
            actions.ForEach(action => Look(action, $"{kind}"));
        // Faults are gathered over the whole run and not asserted one by one, so a failure shows
        // all the rankings that are wrong at once.
        Assert.Empty(faults);
        // Named may hold more than the listed rankings, but not fewer. Without this the test would
        // also pass if neither lord stood anywhere.
        Assert.Superset(s_rankings.ToHashSet(), named);

        void Look(string action, string kind)
        {
            // The same number goes out under three field names, as actions differ in which one
            // they read. Ask is used because many pairs of action and kind may well be refused.
            foreach (var rows in Lists(m_one.Ask(action, "type", kind, "id", kind, "p_id", kind, "page", 1, "page_num", 200, "war_no", 1)))
            {
                var places = rows.Where(row => row.Values.Any(value => value is string text && keys.Contains(text)))
                    .Select(static row => row.GetInt("rank")).ToList();
                // A list that shows neither lord is no fault, as its event may not be going on.
                if (places.Count == 0)
                    continue;
                named.Add(action);
                // Places "3 4" pass. A single "3" means that one lord is missing or that both
                // share a row, and "3 3" means a shared place; both are faults.
                if (places.Count != 2 || places[0] == places[1])
                    faults.Add($"{action} {kind}: {string.Join(' ', places)}");
            }
        }

        // Walks down through nested trees and yields each list whose first row has a "rank". Empty
        // lists, and lists of anything else, yield nothing, and the rows of a list found are not
        // searched for further lists.
        static IEnumerable<List<JsonTree>> Lists(JsonTree tree) => tree.Values.SelectMany(static value => value switch
        {
            JsonTree below => Lists(below),
            System.Collections.IList list when list.Count > 0 && list[0] is JsonTree first && first.ContainsKey("rank") =>
                [list.Cast<JsonTree>().ToList()],
            _ => [],
        });
    }

    /// <summary>At midnight friends are paid one after the other, for what all have done until then.</summary>
    [Fact]
    public void Each_place_of_a_day_is_won_once()
    {
        // What brings points changes with the day and the hour.
        foreach (var lord in (OtherLord[])[m_one, m_other])
            Server.InTurn(() =>
            {
                // Both get the same 5000 points in each contest, so different places can't come
                // from different scores alone.
                foreach (var contest in (string[])["ARMS_RACE", "PERSONAL_ACTIVITY"])
                    Server.Players.Take(lord.Player).Notes.SetInt64($"events.{contest}.today.score", 5000);
            });
        // A full day in steps of an hour crosses midnight whatever hour the test begins at, and
        // gives the server a tick in each hour.
        for (var i = 0; i < 24; i++)
            Pass(Span.Hour);
        foreach (var prize in (string[])["arms_race_rank", "trial_rank"])
            Assert.NotEqual(Place(m_one, prize), Place(m_other, prize));

        // Who stays away has no points on the next day.
        Server.InTurn(() => Server.Players.Take(m_other.Player).Notes.SetInt64("events.ARMS_RACE.today.score", 500));
        Assert.Equal(500, Points(m_other));
        // The second lord leaves before the day changes, and the clock is moved here without a
        // Tick. His 500 points must read 0 although he does nothing himself on the new day.
        m_other.Player.Gate!.End();
        Clock.Advance(Span.Day);
        Assert.Equal(0, Points(m_other));

        // The score is read from the view that the first lord is shown, so it can still be had
        // after the second has left.
        long Points(OtherLord lord) => m_one.Do("ActivityAction.armsRaceView").GetSubJsonTreeList("list")
            .Find(row => row.GetString("uid") == lord.Player.Key)!.GetInt64("score");

        // The place is the first value put into the text of the prize letter. For "arms_race_rank"
        // the letter sought is the one whose title key is "arms_race_rank_title"; if none came,
        // First throws and the test fails.
        static string Place(OtherLord lord, string prize)
        {
            var mail = lord.Do("MailAction.getMailInfo", "type", 0).GetTree("mail").Values.OfType<JsonTree>()
                .First(mail => mail.GetString("preview1.key") == prize + "_title");
            return lord.Do("MailAction.readMail", "mail", mail.GetString("id")).GetStringList("content.replace")[0];
        }
    }

    [Fact]
    public void Whoever_leaves_an_alliance_takes_his_soldiers_along()
    {
        var gid = Ally();
        var city = m_other.Player.State;
        m_one.Say(ZemMsgNo.REQ_MARCH_OUT, "k", city["k"], "x", city["x"], "y", city["y"], "tp", (int)MARCH_TP.MARCH_TP_HELP, "formation",
            JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", Soldier, "v", 10) }));
        Pass(Span.Hour);
        // An hour on, the 10 soldiers are still counted as marching: help stays with the ally
        // until something calls it back. That makes the 0 after quitting meaningful.
        Assert.Equal(10, Away());
        m_one.Do("GroupAction.doQuit");
        Pass(Span.Hour);
        Assert.Equal(0, Away());

        // An invitation opens the door once.
        m_other.Do("GroupAction.setWait", "wait", 1);
        m_other.Do("GroupAction.inviteUid", "fidk", m_one.Player.Key);
        var invitation = m_one.Do("MailAction.readMail", "mail", Invitation());
        Assert.Equal(gid, invitation.GetString("param.gid"));
        Assert.Equal([m_other.Player.Name, "Two Friends"], invitation.GetStringList("content.replace"));
        // A missing "pass" reads as 1, so only an explicit 0 counts as being made to wait. Here
        // the invitation lets him in although setWait is on; after the kick the same request gives
        // 0, because the invitation is used up.
        Assert.Equal(1, m_one.Do("GroupAction.join", "gid", gid).GetInt("pass", 1));
        m_other.Do("GroupAction.doKick", "fid", m_one.Player.Key);
        Assert.Equal(0, m_one.Do("GroupAction.join", "gid", gid).GetInt("pass", 1));

        // Takes the newest by time, since older letters of the same kind may lie in the box.
        string Invitation() => m_one.Do("MailAction.getMailInfo", "type", (int)EnumEmailType.UnionEmail).GetSubJsonTree("mail")!
            .Values.OfType<JsonTree>().Where(static mail => mail.GetInt("tp") == 23).MaxBy(static mail => mail.GetInt64("time"))!
            .GetString("id");

        int Away() => m_one.Player.State.GetSubJsonTreeList("soldier_list").Sum(static kind => kind.GetInt("march"));
    }

    [Fact]
    public void The_watchtower_sees_no_enemy_in_whoever_is_an_ally_by_now()
    {
        // Both are without an alliance when the march sets out, so it goes against a stranger.
        // Ally has them quit once more later, and uses Ask because there is nothing left to quit
        // by then.
        foreach (var lord in (OtherLord[])[m_one, m_other])
            lord.Ask("GroupAction.doQuit");
        var city = m_other.Player.State;
        m_one.Say(ZemMsgNo.REQ_MARCH_OUT, "k", city["k"], "x", city["x"], "y", city["y"], "tp", (int)MARCH_TP.MARCH_TP_ATK_PLAYER,
            "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", Soldier, "v", 10) }));
        // No time passes between the two looks, so the same march is still on its way. What
        // changes is only how the two lords stand to each other, and the list must follow that and
        // not what held at departure.
        Assert.Single(Coming());
        Ally();
        Assert.Empty(Coming());

        List<JsonTree> Coming() => m_other.Do("AttackAction.getArmyInfoLog").GetSubJsonTreeList("log");
    }

    [Fact]
    public void The_watchtower_sees_no_help_in_whoever_is_an_ally_no_more()
    {
        Ally();
        var city = m_other.Player.State;
        m_one.Say(ZemMsgNo.REQ_MARCH_OUT, "k", city["k"], "x", city["x"], "y", city["y"], "tp", (int)MARCH_TP.MARCH_TP_HELP, "formation",
            JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", Soldier, "v", 10) }));
        // The march shows while they are allies and is gone from the list right after the quit,
        // again without any time passing.
        Assert.Single(Coming());
        m_one.Do("GroupAction.doQuit");
        Assert.Empty(Coming());

        List<JsonTree> Coming() => m_other.Do("AttackAction.getArmyInfoLog").GetSubJsonTreeList("log");
    }

    [Fact]
    public void Neighbours_take_the_lead_from_no_player()
    {
        Ally();
        // Two hours go by in 60 ticks of 120 seconds; one long Pass would give the server a single
        // tick.
        for (var i = 0; i < 60; i++)
            Pass(120);
        // All others are for it.
        Server.Chance = new LoadedDice(0.9);
        Assert.Equal("", Server.Console.Run("impeach"));
        Assert.True(m_other.Do("ImpeachAction.view").GetInt64("voteEndTime") > 0);
        // One minute more than a day, so that the vote is over and stands in the log when the view
        // is asked.
        Pass(Span.Day + 60);
        var vote = Assert.Single(m_other.Do("ImpeachAction.view").GetSubJsonTreeList("log"));
        Assert.Equal(0, vote.GetInt("agreeNum"));
        // The second lord founded the alliance in Ally, and must still hold his status in it after
        // the vote.
        Assert.Equal(9, m_other.Do("GroupAction.myGroup").GetInt("status"));
    }

    [Fact]
    public void A_captured_friend_pays_his_captor_and_both_know_when_he_is_free()
    {
        // No ally stands by either of them.
        foreach (var lord in (OtherLord[])[m_one, m_other])
            lord.Do("GroupAction.doQuit");
        Catch();
        var captive = m_one.Do("WorldwarAction.prisonView").GetSubJsonTreeList("jailList")[0];
        // Before the captor names a price, both sides must show the same ransom, and the captor
        // must see that the captive can pay it himself.
        Assert.Equal((m_other.Player.State.GetInt("lord.jail.ransom"), 1), (captive.GetInt("ransom"), captive.GetInt("pays_himself")));
        m_one.Do("WorldwarAction.prisonRansom", "uid", m_other.Player.Key, "num", 20_000);
        // Both purses are counted after the price is set and just before it is paid, so the
        // difference is the payment alone: the 20,000 that one loses is what the other gains, with
        // nothing kept back.
        var (mine, his) = (m_one.Player.Count("G"), m_other.Player.Count("G"));
        m_other.Do("WorldwarAction.prisonGiveRansom");
        Assert.Equal((mine + 20_000, his - 20_000), (m_one.Player.Count("G"), m_other.Player.Count("G")));
        AssertFree();

        Catch();
        m_one.Do("WorldwarAction.prisonRelease", "uid", m_other.Player.Key);
        AssertFree();

        Catch();
        Server.Console.Run("move 80 160");
        // The place of the prison noted with the captive has to match where his captor's city
        // stands after the move.
        Assert.Equal(m_one.Player.State.GetInt("lord.x"), m_other.Player.State.GetInt("lord.jail.x"));
        // Nobody pays or releases him this time; the three days alone must set him free.
        Pass(3 * Span.Day);
        AssertFree();

        Catch();
        m_one.Do("WorldwarAction.prisonKill", "uid", m_other.Player.Key);
        // Counted anew, since the earlier figure dates from before he paid. The refused ransom
        // must leave this amount untouched.
        his = m_other.Player.Count("G");
        Assert.Equal("lord_no_captive", m_other.Ask("WorldwarAction.prisonGiveRansom").GetString("msg"));
        Assert.Equal((4, his), (m_other.Player.State.GetInt("lord.lordState"), m_other.Player.Count("G")));
        // Execution leaves him at lordState 4, neither captive (5) nor free (1). Eight hours later
        // he must be back at 1.
        Pass(8 * Span.Hour);
        AssertFree();
        // The letters are gathered into a set over all the captures above, so each title has to
        // occur at least once and other letters do no harm.
        Assert.Superset(new HashSet<string>(["lord_caught_title", "lord_released_title", "lord_executed_title"]), Letters(m_other));
        Assert.Superset(new HashSet<string>(["lord_ransomed_title", "captive_gone_title"]), Letters(m_one));

        static HashSet<string> Letters(OtherLord lord) => [.. lord.Do("MailAction.getMailInfo", "type", 0).GetTree("mail").Rows
            .Select(static mail => mail.Row.GetString("preview1.key"))];

        void Catch()
        {
            // Whoever already sits in the first lord's jail is let go, so that the count of 1
            // checked at the end can only be the one caught now.
            foreach (var captive in m_one.Do("WorldwarAction.prisonView").GetSubJsonTreeList("jailList"))
                m_one.Do("WorldwarAction.prisonRelease", "uid", captive["uid"]);
            Attack();
            // A raider may have been quicker.
            if (m_one.Player.State.GetInt("jail_num") == 0)
            {
                // If someone else holds him, he buys himself free first. Attack waits only while
                // his lordState is 1, so a second attack on a captive would end before any time
                // had passed.
                m_other.Do("WorldwarAction.prisonGiveRansom");
                Attack();
            }
            Assert.Equal((5, 1), (m_other.Player.State.GetInt("lord.lordState"), m_one.Player.State.GetInt("jail_num")));
        }

        void AssertFree() =>
            Assert.Equal((1, 0), (m_other.Player.State.GetInt("lord.lordState"), m_one.Player.State.GetInt("jail_num")));
    }

    /// <summary>The first lord takes the city of the second, in which nobody is left.</summary>
    void Attack()
    {
        var (city, soldier) = (m_other.Player.State, Soldier);
        Server.InTurn(() =>
        {
            var state = Server.Players.Take(m_other.Player).State;
            // With no soldiers and no traps left to defend the city, the 100 soldiers sent below
            // are enough to win.
            foreach (var kind in state.GetSubJsonTreeList("soldier_list"))
                (kind["sum"], kind["curnum"]) = (0L, 0L);
            state.SetSubJsonTree("wall_data.traps_list", new());
        });
        m_one.Say(ZemMsgNo.REQ_MARCH_OUT, "k", city["k"], "x", city["x"], "y", city["y"], "tp", (int)MARCH_TP.MARCH_TP_ATK_PLAYER,
            "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", soldier, "v", 100) }));
        // A refused march is answered by an error message. Without this check the loop below would
        // run to its end and the cause would be hard to see.
        Assert.Empty(m_one.Hear(ZemMsgNo.ACK_ERR));
        // Waits in steps of 30 seconds, at most 120 times, which is one hour, and stops as soon as
        // the lord is no longer free. It doesn't fail if that never happens; the caller has to
        // check the outcome.
        for (var i = 0; i < 120 && m_other.Player.State.GetInt("lord.lordState") == 1; i++)
            Pass(30);
    }

    /// <summary>
    /// Looked up afresh at each use: the first kind of which the first lord has more than 100 at
    /// hand, enough for the largest march sent here. If there is none, the test ends with an
    /// exception.
    /// </summary>
    string Soldier => m_one.Player.State.GetSubJsonTreeList("soldier_list").Find(static kind => kind.GetInt("curnum") > 100)!
        .GetString("soldier_id");

    [Fact]
    public void Of_equal_bids_that_wins_which_came_first()
    {
        Server.Console.Run("gift BID_PENNY 9000");
        // With a single winner per lot, the price to beat depends on the highest bid alone, which
        // makes the figures below predictable.
        foreach (var row in Server.Tables["auction"].Values.OfType<JsonTree>())
            row["winners"] = 1;
        // What each reads before he bids, and what then.
        var told = new[] { (m_one, 5000), (m_other, 6000), (m_one, 6000) }.Select(static bid =>
            (bid.Item1.Do("ActivityAction.mysteriousBiddingView").GetInt("last_price"),
            bid.Item1.Do("ActivityAction.setMysteriousBiddingPrice", "price", bid.Item2).GetInt("last_price"))).ToList();
        // The first answer is left out, as its opening price isn't set here. After 5000 the second
        // lord reads 5001, bids 6000 and reads 6000, his own winning bid. The first then reads
        // 6001, bids 6000 all the same, and still reads 6001: an equal bid that comes later
        // doesn't win.
        Assert.Equal([(5001, 6000), (6001, 6001)], told[1..]);
        var ranking = m_one.Do("ActivityAction.getMysteriousBiddingRank").GetSubJsonTreeList("rank_list");
        // Other bidders may stand in the list, so only the two lords are kept, in the order in
        // which they are ranked.
        Assert.Equal([m_other.Player.Key, m_one.Player.Key],
            ranking.ConvertAll(static row => row.GetString("uidk")).FindAll(key => key == m_one.Player.Key || key == m_other.Player.Key));
    }

    [Fact]
    public void A_fight_in_the_arena_stands_in_both_logs()
    {
        const int Arena = 1, Fight = 15;
        var foe = m_one.Do("ArenaAction.view", "ancient", Arena).GetSubJsonTreeList("pk_list").Find(IsOther);
        // The arena offers only some opponents at a time. The list is refreshed up to 50 times, 61
        // seconds apart, until the second lord is in it; if he never is, foe stays null and the
        // next step throws.
        for (var tries = 0; foe is null && tries < 50; tries++)
        {
            Pass(61);
            foe = m_one.Do("ArenaAction.refreshRank", "ancient", Arena).GetSubJsonTreeList("pk_list").Find(IsOther);
        }
        var hero = m_one.Player.State.GetSubJsonTree("heroView.had")!.GetKeys()[0];
        m_one.Do("AttackAction.attackPreInfo", "pk_type", Fight, "ancient", Arena, "rank", foe!["rank"], "form_json",
            JsonTree.Create("1", JsonTree.Create("heroidu", hero, "hero_pos", 0)));
        // The fight is announced first, with the foe's rank and one hero, and then closed with its
        // result, enciphered with the key and vector from the server's own table.
        m_one.Do("AttackAction.attack1", "pk_type", Fight, "ancient", Arena, "param2", XUtil.AesCipher("{\"winner\":1}",
            Server.Tables["crypt"].GetString("crypt_key"), Server.Tables["crypt"].GetString("crypt_iv")));
        // The log is asked for by the defender, who did nothing himself, and must name the
        // attacker on the right side.
        var log = m_other.Do("ArenaAction.pkLog", "ancient", Arena).GetSubJsonTreeList("arenaLog")[0];
        Assert.Equal((m_one.Player.Key, m_other.Player.Key), (log.GetString("offensive.uid"), log.GetString("defensive.uid")));

        bool IsOther(JsonTree row) => row.GetString("uid") == m_other.Player.Key;
    }

    [Fact]
    public void What_a_friend_gives_waits_for_who_is_away_and_stays_his_where_it_would_be_lost()
    {
        var (mine, his) = (m_one.Player.Key, m_other.Player.Key);
        m_one.Do("FriendAction.friendApply", "fuidk", his);
        m_other.Do("FriendAction.agreeApply", "fuidk", mine);
        var card = Server.Tables["hero_fighter_odds"].GetKeys()[0];
        Server.Console.Run("events GLAMOUR start");
        Server.Console.Run("events HERO_FIGHTER start");
        Server.InTurn(() =>
        {
            // The sender really has the card, two of them, so the refusal below can only be due to
            // the receiver.
            Server.Players.Take(m_one.Player).Notes.SetInt("events.HERO_FIGHTER.card." + card, 2);
            // Neither event is open to him yet.
            var friend = Server.Players.Take(m_other.Player);
            friend.State.SetInt("maincity.building_list.1.build_lv", 1);
            friend.Notes.GetTree("events").Remove("GLAMOUR");
            friend.Notes.GetTree("events").Remove("HERO_FIGHTER");
        });
        Assert.Equal("roses_no_guest", m_one.Ask("TaskAction.sendRose", "fid", his, "num", 1).GetString("msg"));
        Assert.Equal("fighter_no_book", m_one.Ask("ActivityAction.sendHeroFighter", "fuidk", his, "id", card, "act", 0).GetString("msg"));

        const int Days = 3;
        for (var i = 0; i < Days; i++)
        {
            // One gift a day, none of them fetched, so three must have gathered by the time the
            // friend looks.
            m_one.Do("FriendAction.sendFriendGift", "fuidk", his);
            Pass(Span.Day);
        }
        for (var i = 0; i < Days; i++)
            m_other.Do("FriendAction.getFriendGift", "fuidk", mine);
        // Exactly as many can be fetched as were sent: the fourth request is refused.
        Assert.NotEqual("ok", m_other.Ask("FriendAction.getFriendGift", "fuidk", mine).GetString("msg"));

        m_one.Do("FriendAction.sendFriendGift", "fuidk", his);
        // Counted after the gift is sent and before the friendship ends, so the rise can only come
        // from ending it with a gift still unfetched.
        var points = m_other.Player.Count("SHIP");
        m_one.Do("FriendAction.delFriend", "fuidk", his);
        Assert.True(m_other.Player.Count("SHIP") > points);
    }

    /// <summary>They can't wait for another day, but they are none beyond what the days allow.</summary>
    [Fact]
    public void Gifts_of_a_friend_who_parts_count_among_those_of_the_next_day()
    {
        var most = Server.Tables["tolvar_rule"].GetInt("love_got");
        m_one.Do("FriendAction.friendApply", "fuidk", m_other.Player.Key);
        m_other.Do("FriendAction.agreeApply", "fuidk", m_one.Player.Key);
        Server.InTurn(() =>
        {
            var friendship = Server.Players.Take(m_other.Player).Notes.GetTree("friendship");
            // Two gifts more than a day allows are waiting, and today has room for one. On
            // parting, one counts today and most + 1 are left; the next day takes most of them and
            // 1 is left over.
            friendship.SetInt($"friends.{m_one.Id}.gift", most + 2);
            friendship.SetInt("day.got", most - 1);
        });
        m_one.Do("FriendAction.delFriend", "fuidk", m_other.Player.Key);
        Assert.Equal(most, m_other.Do("FriendAction.friendList").GetInt("getCount"));
        Pass(Span.Day);
        Assert.Equal(most, m_other.Do("FriendAction.friendList").GetInt("getCount"));
        // On each day that he stays away he could have had as many.
        Pass(2 * Span.Day);
        // The one left over belongs to the first of these two days, so on the second nothing is
        // counted any more.
        Assert.Equal(0, m_other.Do("FriendAction.friendList").GetInt("getCount"));
    }

    [Fact]
    public void A_friend_who_parts_and_comes_back_gets_no_second_gift_on_that_day()
    {
        // The first round leaves the day as it is, so the second falls on the same day and is
        // refused although the friendship is new. Only then does a day pass, and the third round
        // succeeds.
        foreach (var answer in (string[])["ok", "msg_DF_gift_tips_1", "ok"])
        {
            m_one.Do("FriendAction.friendApply", "fuidk", m_other.Player.Key);
            m_other.Do("FriendAction.agreeApply", "fuidk", m_one.Player.Key);
            Assert.Equal(answer, m_one.Ask("FriendAction.sendFriendGift", "fuidk", m_other.Player.Key).GetString("msg"));
            m_one.Do("FriendAction.delFriend", "fuidk", m_other.Player.Key);
            if (answer != "ok")
                Pass(Span.Day);
        }
    }

    [Fact]
    public void A_neighbour_who_parts_and_comes_back_brings_no_second_gift_on_that_day()
    {
        var friends = m_one.Do("FriendAction.friendList").GetSubJsonTree("friendList")!;
        var neighbour = friends.Rows.First(static friend => friend.Row.GetInt("canGet") == 1).Id;
        m_one.Do("FriendAction.getFriendGift", "fuidk", neighbour);
        m_one.Do("FriendAction.delFriend", "fuidk", neighbour);
        m_one.Do("FriendAction.friendApply", "fuidk", neighbour);
        // No second player is there to agree for a neighbour, so the server gets a minute and a
        // tick before the friendship is used again.
        Pass(Span.Minute);
        Assert.Equal("word_DailyLimit", m_one.Ask("FriendAction.getFriendGift", "fuidk", neighbour).GetString("msg"));
        // The limit holds for the day and not for good: Do now has to succeed with the same
        // neighbour.
        Pass(Span.Day);
        m_one.Do("FriendAction.getFriendGift", "fuidk", neighbour);
    }

    [Fact]
    public void Allies_learn_that_their_alliance_has_ended_and_its_offer_is_paid_back()
    {
        // The alliance is founded before the third lord is built, as the parts of the tuple are
        // worked out from left to right.
        var (gid, third) = (Ally(), new OtherLord(Server, "device-3").Listen());
        third.Ask("GroupAction.doQuit");
        third.Do("GroupAction.create", "name", "One Friend", "shortName", "ONE", "img", "BAN1", "lang", "en");
        third.Do("GroupAction.setMerge", "open", 1);
        m_other.Do("GroupAction.applyMerge", "gid", third.Do("GroupAction.myGroup").GetString("group.gid"),
            "leader_uidk", m_other.Player.Key, "new_gid", gid);
        // The offer to merge is still unanswered when the alliance ends. Its leader must get the
        // offer back by letter, and the member who did nothing must learn of the end.
        m_other.Do("GroupAction.doDismiss");
        Assert.Contains("merger_refund_title", Titles(m_other));
        Assert.Contains("alliance_ended_title", Titles(m_one));

        static IEnumerable<string> Titles(OtherLord lord) => lord.Do("MailAction.getMailInfo", "type", 0).GetTree("mail").Values
            .OfType<JsonTree>().Select(static mail => mail.GetString("preview1.key"));
    }

    /// <summary>Most of them are only wounded, and are missed all the same.</summary>
    [Fact]
    public void A_report_tells_how_much_power_a_fight_has_cost()
    {
        foreach (var lord in (OtherLord[])[m_one, m_other])
            lord.Do("GroupAction.doQuit");
        // The power is noted before the march leaves. Unlike in Attack, the defenders stay in
        // place, so that the fight costs the first lord something.
        var (city, power) = (m_other.Player.State, Power());
        m_one.Say(ZemMsgNo.REQ_MARCH_OUT, "k", city["k"], "x", city["x"], "y", city["y"], "tp", (int)MARCH_TP.MARCH_TP_ATK_PLAYER,
            "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", Soldier, "v", 100) }));
        // Stops at the first change of his power, after an hour at most.
        for (var i = 0; i < 120 && Power() == power; i++)
            Pass(30);
        var report = m_one.Do("MailAction.getMailInfo", "type", (int)EnumEmailType.BattleEmail).GetTree("mail").Values.OfType<JsonTree>()
            .MaxBy(static mail => mail.GetInt64("time"))!.GetString("id");
        // If his power fell from 5000 to 4940, the report has to say 60. The newest battle letter
        // is read, so older fights don't matter.
        Assert.Equal(power - Power(), m_one.Do("MailAction.readMail", "mail", report).GetInt64("content_arr.total.destrength"));

        long Power() => m_one.Player.State.GetInt64("lord.sword");
    }

    [Fact]
    public void A_lords_card_counts_the_traps_on_his_wall()
    {
        Server.InTurn(() => Server.Players.Take(m_other.Player).State.SetSubJsonTree("wall_data.traps_list",
            JsonTree.Create("T1", JsonTree.Create("sum", 1800L, "hurt", 20L))));
        // The card shows the whole sum of 1800: the 20 that are hurt are neither taken off (1780)
        // nor added (1820).
        Assert.Equal(1800, m_one.Do("UserAction.view", "fidk", m_other.Player.Key).GetInt("lord_data.stat.3.3"));
    }

    /// <summary>Each asks the other, or all lords, as the button "Propose" of the knights' page does.</summary>
    [Theory]
    [InlineData("Propose", "Propose")]
    [InlineData("Propose", "WholePropose")]
    [InlineData("WholePropose", "Propose")]
    [InlineData("WholePropose", "WholePropose")]
    [InlineData("WholePropose", "Propose", "OffspringAction.setProposeRule")]
    [InlineData("WholePropose", "WholePropose", "UserAction.blackAdd")]
    public void Two_who_propose_to_each_other_need_no_answer(string first, string second, string? objection = null)
    {
        Server.Console.Run("gift D 500");
        var (hers, his) = (KnightOf(m_one), KnightOf(m_other));
        // Makes a match certain: 3 minus the gender turns 1 into 2 and 2 into 1, and both knights
        // get the same quality.
        Server.InTurn(() => Server.Players.Take(m_one.Player).State.GetTree($"ladyInfo.OffspringList.{hers.GetString("OffspringId")}")
            .Merge(JsonTree.Create("Gender", 3 - his.GetInt("Gender"), "Qual", his["Qual"])));
        // One call serves both kinds of objection and carries the fields of each. The rule asks
        // for one level more than his knight has, so with level 5 he would need 6 and falls just
        // short.
        if (objection is not null)
            m_one.Do(objection, "uid", m_other.Player.Key, "OffspringId", hers["OffspringId"],
                "rule_json", $$"""[{"sex":{{his["Gender"]}},"lv":{{his.GetInt("Level") + 1}},"type":0,"buff":0}]""");
        // The first lord proposes before the second, so it is the second proposal that finds the
        // other waiting and has to complete the match.
        foreach (var (lord, child, other, way) in new[] { (m_one, hers, m_other, first), (m_other, his, m_one, second) })
            lord.Do("OffspringAction." + way, "OffspringId", child["OffspringId"], "fuidk", other.Player.Key, "itemType", "D", "type", 0);
        // Without an objection each knight names the other as partner. With one, both stay
        // without, so a half-made marriage fails as well.
        Assert.Equal(objection is null ? (hers["OffspringId"], his["OffspringId"]) : ("", ""),
            (PartnerOf(m_other, his), PartnerOf(m_one, hers)));

        static object? PartnerOf(OtherLord lord, JsonTree child) =>
            lord.Player.State.GetString($"ladyInfo.OffspringList.{child.GetString("OffspringId")}.CoupleInfo.OffspringId");
    }

    /// <summary>
    /// The first child with TitleStatus 1 and Status 0. A proposal under way changes Status, so a
    /// knight found here is still free to propose.
    /// </summary>
    static JsonTree KnightOf(OtherLord lord) => lord.Player.State.GetSubJsonTreeList("ladyInfo.OffspringList")
        .Find(static child => child.GetInt("TitleStatus") == 1 && child.GetInt("Status") == 0)!;

    [Fact]
    public void Whom_a_lord_has_blocked_he_hears_in_no_way_any_more()
    {
        Server.Console.Run("events GLAMOUR start");
        Server.Console.Run("gift D 500");
        var (mine, his) = (m_one.Player.Key, m_other.Player.Key);
        var knight = KnightOf(m_other).GetString("OffspringId");
        var child = m_other.Player.State.GetTree($"ladyInfo.OffspringList.{knight}");
        // Nobody is bound for a day by a proposal that a friend can't accept.
        MakeChildren(child.GetInt("Gender"));
        // If this refused proposal had bound the knight, the same request would fail a few lines
        // on, once there is somebody to marry.
        Assert.Equal("marriage_nobody_there",
            m_other.Ask("OffspringAction.Propose", "OffspringId", knight, "fuidk", mine, "itemType", "D").GetString("msg"));
        MakeChildren(3 - child.GetInt("Gender"));
        m_other.Do("OffspringAction.Propose", "OffspringId", knight, "fuidk", mine, "itemType", "D");
        // The knight's id is looked for anywhere in the answer's text, so it doesn't matter where
        // in the list the proposal stands.
        Assert.Contains(knight, $"{m_one.Do("OffspringAction.MarriageList")}");
        m_one.Do("UserAction.blackAdd", "uid", his);
        Assert.DoesNotContain(knight, $"{m_one.Do("OffspringAction.MarriageList")}");
        // Blocking does more than hide the proposal: the knight who made it is free again.
        Assert.Equal(0, m_other.Player.State.GetInt($"ladyInfo.OffspringList.{knight}.Status"));
        foreach (var (action, fields) in new (string, object[])[]
        {
            ("OffspringAction.Propose", ["OffspringId", knight, "fuidk", mine, "itemType", "D"]),
            ("TaskAction.sendRose", ["fid", mine, "num", 1]), ("FriendAction.friendApply", ["fuidk", mine]),
        })
            Assert.Equal("letter_blocked", m_other.Ask(action, fields).GetString("msg"));

        void MakeChildren(int gender) => Server.InTurn(() =>
        {
            // All children of the first lord are set alike, so none of another gender is left who
            // could accept by chance.
            foreach (var one in Server.Players.Take(m_one.Player).State.GetSubJsonTreeList("ladyInfo.OffspringList"))
                (one["Gender"], one["Qual"]) = (gender, child["Qual"]);
        });
    }

    /// <summary>Lets the second lord found an alliance that the first one joins.</summary>
    string Ally()
    {
        // Ask and not Do, since a lord may be in no alliance at this point.
        foreach (var lord in (OtherLord[])[m_one, m_other])
            lord.Ask("GroupAction.doQuit");
        m_other.Do("GroupAction.create", "name", "Two Friends", "shortName", "TWO", "img", "BAN1", "lang", "en");
        var gid = m_other.Do("GroupAction.myGroup").GetString("group.gid");
        m_one.Do("GroupAction.join", "gid", gid);
        return gid;
    }

    /// <summary>
    /// The server is ticked once, after the whole step, however long it is. Where something must
    /// happen in between, callers pass the time in smaller steps.
    /// </summary>
    void Pass(int seconds)
    {
        Clock.Advance(seconds);
        Server.Tick();
    }
}

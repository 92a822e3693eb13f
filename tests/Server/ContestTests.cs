/*
 * Lets long stretches of a world's life pass and checks that the results of its contests stay
 * within bounds, so that no side wins or loses all the time. Each test opens a world, lets the
 * lord come, and then alternates between moving the clock and asking for standings. Live moves it
 * minute by minute with a tick each time, while a plain advance leaps. Before the longest leaps
 * the lord's connection is ended, and Come puts a new one into the shared field afterwards. The
 * bounds are wide because the contests are meant to vary.
 */
using Crownmere.Server;
using static Crownmere.Span;

namespace Crownmere.Tests.Server;

/// <summary>What many lords do against each other can be won and lost, in a young world and in an old one.</summary>
public sealed class ContestTests : SavedWorldTest
{
    /// <summary>
    /// Ids of two kingdoms, used as the first part of paths into the war's standing, such as
    /// "2.score" and "2.win".
    /// </summary>
    const string Home = "2", Enemy = "3";

    const int Rounds = 30;

    /// <summary>
    /// Come replaces it, so it must be read anew after each return and not kept in a local.
    /// </summary>
    OtherLord m_lord = null!;

    /// <summary>A lord who does nothing, and who helps only where little is missing.</summary>
    [Theory]
    [InlineData(1, 60)]
    [InlineData(30, 65)]
    [InlineData(150, 90)]
    public void Kingdoms_win_and_lose_and_a_player_decides_what_is_close(int days, int neighbours)
    {
        Open();
        Come();
        m_lord.Player.Gate!.End();
        Clock.Advance(days * Day);
        Come();
        Live(Hour);
        Assert.True(Server.Console.Run("neighbours").Split('\n').Length >= neighbours);
        Server.InTurn(() => Server.Players.Take(m_lord.Player).State.SetInt("maincity.building_list.1.build_lv", 20));
        m_lord.Do("GroupAction.join", "gid", "101");

        // 500 deeds at 40 points bring at least 20000. A war is close if Home is behind by less
        // than that.
        const int help = 500, worth = 40;
        var (won, turned) = (0, 0);
        for (var war = 0; war < Rounds; war++)
        {
            Server.Console.Run("war open");
            // Stops one minute before the end, so that the gap is nearly final but deeds still
            // count.
            Clock.Advance(m_lord.Do("CrossWarAction.infoView").GetInt64("end_time") - Now - Minute);
            // Zero or less means that Home is level or leads, and then the lord doesn't help. With
            // 12000 missing he does, and afterwards Home must lead by more than 8000.
            var missing = Points(Enemy) - Points(Home);
            var isClose = missing is > 0 and < help * worth;
            if (isClose)
                Server.InTurn(() => Server.Actions.Group<CrossWarActions>().Count(
                    Server.Players.Take(m_lord.Player), Deed.Defend, "", help));
            // His example counts too.
            Assert.Equal(isClose, Points(Enemy) - Points(Home) < missing - help * worth);
            Server.Console.Run("war end");
            var hasWon = Standing.GetInt(Home + ".win") == 1;
            // A close war must be won, since the lord has just turned it. The others may go either
            // way.
            Assert.True(hasWon || !isClose);
            (won, turned) = (won + (hasWon && !isClose ? 1 : 0), turned + (isClose ? 1 : 0));
            // The wars he turned are left out of the wins, so the lower bound below shows that
            // Home also wins without him.
            Server.Console.Run("war over");
        }
        Assert.InRange(won, 4, Rounds - 4);
        Assert.InRange(turned, 1, Rounds / 2);

        // Runs 29 seasons to their end. The one started after the loop is the thirtieth, and is
        // looked at five days in.
        for (var season = 1; season < Rounds; season++)
        {
            Server.Console.Run("events ANCIENT start");
            Server.Console.Run("events ANCIENT end");
        }
        Server.Console.Run("events ANCIENT start");
        Clock.Advance(5 * Day);
        m_lord.Do("AncientAction.honorView");
        var kingdoms = m_lord.Do("AncientAction.getPointRankData", "start_time", m_lord.Player.State.GetInt64("ancientView.start_time"))
            .GetSubJsonTreeList("list");
        var all = kingdoms.Sum(static kingdom => kingdom.GetInt("wins"));
        Assert.True(all >= Rounds);
        // The wins of all kingdoms are summed first, so Home must have at least 4 and leave at
        // least 4 to the others.
        Assert.InRange(kingdoms.Single(static kingdom => kingdom.GetString("k") == Home).GetInt("wins"), 4, all - 4);
    }

    /// <summary>From its first week outside the league on, a young alliance that takes in whoever hears of it meets its equals.</summary>
    [Fact]
    public void A_founder_who_does_his_share_wins_most_days_but_not_all()
    {
        Open();
        Come();
        Server.InTurn(() =>
        {
            var player = Server.Players.Take(m_lord.Player);
            player.State.SetInt("maincity.building_list.1.build_lv", 16);
            player.Receive(JsonTree.Create("D", 1000, "UN_HORN", 90));
        });
        m_lord.Do("GroupAction.create", "name", "Night Owls", "shortName", "OWL", "img", "BAN1", "lang", "en", "type", 0);
        var (days, won, opponents) = (0, 0, new HashSet<string>());
        for (var day = 1; day <= 5 * 7; day++)
        {
            // Calls for members until the answer is no longer "ok". Each successful call takes two
            // minutes on top of the day, so a round lasts a little longer than 24 hours.
            while (m_lord.Ask("GroupAction.sendRecruitTip").GetString("msg") == "ok")
                Live(2 * Minute);
            Live(5 * Minute);
            foreach (var (deed, count) in new[] { (Deed.Harvest, 60), (Deed.HelpAlly, 20), (Deed.BuildingLevel, 8), (Deed.Train, 1000) })
                Server.InTurn(() => Server.Actions.Group<BattleActions>().Count(Server.Players.Take(m_lord.Player), deed, "", count));
            // The day's key is taken before the clock moves, because the result is looked up under
            // it on the next day.
            var today = m_lord.Do("UnionBattleAction.view").GetString("times.weekNumber");
            m_lord.Player.Gate!.End();
            Clock.Advance(Day - 5 * Minute);
            Come();
            var sides = m_lord.Do("UnionBattleAction.view").GetTree($"everyDay_data.{today}");
            // A day without a battle has no sides and counts neither as won nor as lost.
            if (sides.Count == 0)
                continue;
            (days, won) = (days + 1, won + (sides.GetString("gSName") == "OWL" ? 1 : 0));
            opponents.UnionWith(sides.GetTree("vs").GetKeys());
        }
        Assert.InRange(days, 24, 30);
        // With 28 days fought, 16 to 27 must be won, so at least one is lost.
        Assert.InRange(won, days * 3 / 5, days - 1);
        Assert.True(opponents.Count > 3, string.Join(' ', opponents));
    }

    /// <summary>
    /// Whoever founds an alliance in an old world finds many who have none. Most others are small. Where the league says that it goes up,
    /// it does.
    /// </summary>
    [Fact]
    public void The_largest_alliance_loses_too_while_its_lord_does_nothing()
    {
        Open();
        Come();
        m_lord.Player.Gate!.End();
        Clock.Advance(300 * Day);
        Come();
        Live(Hour);
        Server.InTurn(() =>
        {
            var player = Server.Players.Take(m_lord.Player);
            player.State.SetInt("maincity.building_list.1.build_lv", 25);
            player.Receive(JsonTree.Create("D", 1000, "UN_HORN", 90));
        });
        m_lord.Do("GroupAction.create", "name", "Night Owls", "shortName", "OWL", "img", "BAN1", "lang", "en", "type", 0);
        while (m_lord.Ask("GroupAction.sendRecruitTip").GetString("msg") == "ok")
            Live(5 * Minute);
        Assert.True(m_lord.Do("GroupAction.myGroup").GetInt("group.member") > 30);
        var (days, won, tiers, told) = (0, 0, new List<int>(), new List<int>());
        for (var day = 1; day <= 12 * 7; day++)
        {
            // Both the view and the league's forecast must be read before the day passes, as they
            // are compared with what has become of them.
            var before = m_lord.Do("UnionBattleAction.view");
            var place = m_lord.Do("UnionBattleAction.leagueView").GetSubJsonTree("union_list")!.Values.OfType<JsonTree>()
                .FirstOrDefault(static one => one.GetString("gSName") == "OWL");
            Clock.Advance(Day);
            var view = m_lord.Do("UnionBattleAction.view");
            if (view.GetTree($"everyDay_data.{before.GetString("times.weekNumber")}") is { Count: > 0 } sides)
                (days, won) = (days + 1, won + (sides.GetString("gSName") == "OWL" ? 1 : 0));
            // Only a change of round can move the alliance, and only if the league listed it the
            // day before.
            if (place is null || view.GetInt("times.league_round") == before.GetInt("times.league_round"))
                continue;
            tiers.Add(view.GetBool("isUnionLeague") ? view.GetInt("union_dan") : 0);
            // The switch applies to "up" alone and its result is added to the tier: from tier 3, 1
            // leads to 4, 2 leads to 2, and anything else stays at 3. Falling from tier 1 gives 0,
            // which is also what is noted for an alliance outside the league.
            told.Add(before.GetInt("union_dan") + place.GetInt("up") switch { 1 => 1, 2 => -1, _ => 0 });
        }
        Assert.InRange(won, days / 2, days * 9 / 10);
        Assert.Equal(told, tiers);
    }

    /// <summary>Otherwise one look at a ranking tells how the next days go, and allies win and lose together.</summary>
    [Fact]
    public void Each_lord_has_good_and_bad_days_of_his_own()
    {
        Open(Usual with { DoNeighboursSleep = true });
        Come();
        Server.InTurn(() => Server.Players.Take(m_lord.Player).State.SetInt("maincity.building_list.1.build_lv", 16));
        m_lord.Do("GroupAction.join", "gid", "101");
        Server.Console.Run("battle 1");
        var first = Scores();
        for (var day = 2; day <= 5; day++)
        {
            Clock.Advance(Day);
            var later = Scores();
            // Each day is compared with the first, not with the one before. Of 40 lords, 10 to 30
            // must do better. One who is missing from the later ranking counts with 0.
            var better = first.Keys.Count(uid => later.GetValueOrDefault(uid) > first[uid]);
            Assert.InRange(better, first.Count / 4, first.Count * 3 / 4);
        }

        Dictionary<string, long> Scores() => m_lord.Do("UnionBattleAction.rank", "type", 1).GetSubJsonTreeList("rank_list")
            .ToDictionary(static row => row.GetString("uid"), static row => row.GetInt64("score"));
    }

    /// <summary>
    /// Asks the server at each use, so two readings around a deed show its effect.
    /// </summary>
    JsonTree Standing => m_lord.Do("CrossWarAction.infoView").GetSubJsonTree("pk_stat")!;

    long Points(string kingdom) => Standing.GetInt64(kingdom + ".score");

    void Come() => m_lord = new OtherLord(Server, "device-1").Listen();

    void Live(int seconds)
    {
        // Part of a minute counts as a whole one: 90 seconds become two steps. Zero does nothing.
        for (; seconds > 0; seconds -= Minute)
        {
            Clock.Advance(Minute);
            Server.Tick();
        }
    }
}

using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>Friends are paid one after the other, some only weeks later. In every contest each place is won once all the same.</summary>
public sealed class PlacesTests : AlliedLordsTest
{
    /// <summary>What counts in the books of contests. Besides there are cards, bets and the battle of alliances.</summary>
    static readonly string[] s_scores =
    [
        "ARMS_RACE.today.score", "PERSONAL_ACTIVITY.today.score", "BAKING.world_point", "H_CROSS_ARENA.score", "GLAMOUR.got",
        "GLAMOUR.given", "EXPEDITION.score", "FESTIVAL_ACTIVITY.given", "FESTIVAL_ACTIVITY.world_cup_guess.cost_num",
        "daily_activity_5.done", "kingdom_activity_1.done", "LEAGUE.score", "CROSS_WAR.score", "ANCIENT.honor", "ANCIENT.gifts",
        "ANCIENT.merit",
    ];

    /// <summary>The letters that tell a lord his place. Some of a kind are about his alliance or his kingdom.</summary>
    static readonly string[] s_letters =
    [
        "arms_race_rank", "trial_rank", "alchemist_rank", "high_arena_place", "charm_rank", "charm_w_rank", "charm_give_rank",
        "charm_w_give_rank", "expedition_rank", "festival_rank", "cup_rank", "fighter_home", "fighter_world", "daily_rank", "kingdom_rank",
        "union_tasks_member", "union_battle_place", "union_battle_season", "war_place", "ancient_honor_place 1", "ancient_gift_place 1",
        "ancient_merit_place",
    ];

    /// <param name="friends">In which order they come back.</param>
    /// <param name="days">How many days each comes after the one before. Who is back plays on.</param>
    /// <param name="doLeave">Whether he leaves his allies as soon as he is paid.</param>
    [Theory]
    [InlineData(new[] { 0, 1, 2 }, new[] { 22, 2, 14 }, false)]
    [InlineData(new[] { 2, 1, 0 }, new[] { 22, 9, 2 }, true)]
    public void Each_place_is_won_once_however_late_somebody_is_paid(int[] friends, int[] days, bool doLeave)
    {
        foreach (var contest in s_scores.Select(static score => score.Split('.')[0]).Concat(["HERO_FIGHTER", "UNION_BATTLE"]).Distinct())
            Server.Console.Run($"events {contest} start");
        Pass(Span.Minute);
        var (start, back, places) = (Now, new List<OtherLord>(), new SortedDictionary<int, List<int>>());
        foreach (var (i, lord) in Lords.Index())
        {
            lord.Do("HighArenaAction.changeRival");
            Score(lord, 1000 * (3 - i));
        }
        Lords.ForEach(static lord => lord.Player.Gate!.End());
        foreach (var (friend, pause) in friends.Zip(days))
        {
            for (var day = 0; day < pause; day++)
            {
                PassUntil(Now + Span.Day);
                back.ForEach(lord => Score(lord, 5000));
            }
            var lord = new OtherLord(Server, $"device-{friend + 1}").Listen();
            places[friend] = [.. s_letters.Select(letter => PlaceOf(lord, letter, start))];
            if (doLeave && friend > 0)
                lord.Do("GroupAction.doQuit");
            back.Add(lord);
        }
        Assert.Equal([], s_letters.Select((letter, i) => (Letter: letter, Places: places.Values.Select(all => all[i]).ToList()))
            .Where(static one => one.Places[0] < 1 || one.Places[1] <= one.Places[0] || one.Places[2] <= one.Places[1])
            .Select(static one => $"{one.Letter}: {string.Join(' ', one.Places)}"));
    }

    /// <summary>The best one leaves his alliance when contests are over. Only then the second best comes back, who has another one.</summary>
    /// <param name="days">When he leaves. The prizes of the spring feast come after twelve days, and its play ends two days before.</param>
    [Theory]
    [InlineData(11)]
    [InlineData(15)]
    public void Whoever_leaves_his_allies_changes_no_place(int days)
    {
        var (best, second, ally) = (Lords[2], Lords[1], Lords[0]);
        Server.Console.Run("events ANCIENT start");
        Server.Console.Run("events UNION_BATTLE start");
        Pass(Span.Minute);
        var start = Now;
        second.Do("GroupAction.doQuit");
        second.Do("GroupAction.join", "gid", "102");
        Server.Console.Run("gift mystical_egg 20000");
        foreach (var (lord, points) in new[] { (best, 20_000), (second, 10_000), (ally, 5000) })
        {
            lord.Do("ActivityAction.easterDonate", "num", points);
            Score(lord, points);
        }
        second.Player.Gate!.End();
        for (var day = 1; day <= 15; day++)
        {
            PassUntil(Now + Span.Day);
            Score(best, 20_000);
            if (day == days)
                best.Do("GroupAction.doQuit");
        }
        second = new(Server, "device-2");
        Assert.All((string[])["easter_rank_3", "easter_rank_5", "ancient_honor_place 2"], letter =>
            Assert.Equal((1, 2), (PlaceOf(best, letter, start), PlaceOf(second, letter, start))));
        // The season of battles still goes on.
        PassUntil(Now + 8 * Span.Day);
        Assert.Equal((1, 2), (PlaceOf(best, "union_battle_season", start), PlaceOf(ally, "union_battle_season", start)));
    }

    /// <summary>The best one has no allies until contests are over. Then he joins those of the second best. Others return later.</summary>
    /// <param name="doLeave">Whether he has left them again by then.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_finds_allies_when_all_is_over_wins_no_place_for_them(bool doLeave)
    {
        const string Others = "102";
        var (ally, second, best) = (Lords[0], Lords[1], Lords[2]);
        best.Do("GroupAction.doQuit");
        second.Do("GroupAction.doQuit");
        second.Do("GroupAction.join", "gid", Others);
        Server.Console.Run("events ANCIENT start");
        Server.Console.Run("events CROSS_WAR start");
        Pass(Span.Minute);
        var start = Now;
        foreach (var (lord, points) in new[] { (best, 50_000), (ally, 20_000), (second, 10_000) })
            Score(lord, points);
        second.Player.Gate!.End();
        ally.Player.Gate!.End();
        for (var day = 0; day < 23; day++)
            PassUntil(Now + Span.Day);
        best.Do("GroupAction.join", "gid", Others);
        if (doLeave)
            best.Do("GroupAction.doQuit");
        (ally, second) = (new(Server, "device-1"), new(Server, "device-2"));
        Assert.All((string[])["war_alliance_place", "ancient_honor_place 2", "ancient_gift_place 2"], letter =>
            Assert.Equal((1, 2), (PlaceOf(ally, letter, start), PlaceOf(second, letter, start))));
    }

    /// <summary>Two alliances become one when play is over and prizes still wait. The best one has a third alliance.</summary>
    [Fact]
    public void Alliances_that_unite_when_play_is_over_overtake_nobody()
    {
        var (one, other, best) = (Lords[0], Lords[1], Lords[2]);
        foreach (var (lord, name) in new[] { (other, "Early Birds"), (best, "Night Owls") })
        {
            lord.Do("GroupAction.doQuit");
            lord.Do("GroupAction.create", "name", name, "shortName", name[..3], "img", "BAN1", "lang", "en");
            Pass(1);
        }
        var start = Now;
        Server.Console.Run("gift mystical_egg 3000");
        foreach (var (lord, eggs) in new[] { (best, 3000), (one, 2000), (other, 2000) })
            lord.Do("ActivityAction.easterDonate", "num", eggs);
        // The feast is over, and new tasks begin.
        PassUntil(Now + 10 * Span.Day);
        Server.Console.Run("merit 200000");
        one.Player.Gate!.End();
        other.Player.Gate!.End();
        Server.Console.Run("merit 100000");
        Server.Console.Run("events LEAGUE claim");
        other.Do("GroupAction.setMerge", "open", 1);
        var (from, to) = (one.Do("GroupAction.myGroup").GetString("group.gid"), other.Do("GroupAction.myGroup").GetString("group.gid"));
        one.Do("GroupAction.applyMerge", "gid", to, "leader_uidk", one.Player.Key, "new_gid", to);
        other.Do("GroupAction.agreeMerger", "gid", from);
        PassUntil(Now + 3 * Span.Day);
        Assert.All((string[])["easter_rank_5", "union_tasks_place"], letter => Assert.Equal(1, PlaceOf(best, letter, start)));
    }

    /// <summary>Busy allies in the second league become one with idle ones in the first, under their name.</summary>
    /// <param name="isOver">Whether that is when play is over and the next round hasn't begun yet.</param>
    /// <param name="hasLeft">Whether the one who has done it all has left them by then.</param>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void What_busy_allies_have_done_before_a_union_counts_for_their_next_league(bool isOver, bool hasLeft)
    {
        var (busy, idle, busiest) = (Lords[0], Lords[1], Lords[2]);
        idle.Do("GroupAction.doQuit");
        idle.Do("GroupAction.create", "name", "Late Risers", "shortName", "LAT", "img", "BAN1", "lang", "en");
        idle.Player.Gate!.End();
        if (hasLeft)
            busy.Player.Gate!.End();
        for (var league = 1; league <= 2; league++)
        {
            Server.Console.Run("events LEAGUE start");
            Pass(Span.Minute);
            Server.Console.Run("merit 200000");
        }
        if (isOver)
            Server.Console.Run("events LEAGUE claim");
        if (hasLeft)
            busiest.Do("GroupAction.doQuit");
        idle.Do("GroupAction.setMerge", "open", 1);
        var (from, to) = (busy.Do("GroupAction.myGroup").GetString("group.gid"), idle.Do("GroupAction.myGroup").GetString("group.gid"));
        busy.Do("GroupAction.applyMerge", "gid", to, "leader_uidk", busy.Player.Key, "new_gid", to);
        idle.Do("GroupAction.agreeMerger", "gid", from);
        Assert.Equal(3, busy.Do("GroupActivityAction.Info").GetInt("groupNewLevel"));
        Server.Console.Run("events LEAGUE start");
        Pass(Span.Minute);
        Assert.Equal((3, 3), (busy.Do("GroupActivityAction.Info").GetInt("groupLevel"), idle.Do("GroupActivityAction.Info").GetInt("groupLevel")));
    }

    [Fact]
    public void What_dismissed_lords_have_done_counts_for_the_next_league()
    {
        Server.Console.Run("applicant");
        Server.Console.Run("events LEAGUE start");
        Pass(Span.Minute);
        Server.Console.Run("merit 3333");
        Server.Console.Run("events LEAGUE claim");
        var allies = new Records<Alliance>(Server, "alliance").Find(Lords[0].Do("GroupAction.myGroup").GetString("group.gid"))!.People;
        foreach (var lord in allies.ConvertAll(id => Server.Players.Find(id)!).FindAll(static lord => !lord.HasAccount))
            Lords[0].Do("GroupAction.doKick", "fid", lord.Key);
        Assert.Equal(2, Lords[0].Do("GroupActivityAction.Info").GetInt("groupNewLevel"));
        // Nobody has taken their places yet.
        Server.Console.Run("events LEAGUE start");
        Assert.Equal(2, Lords[0].Do("GroupActivityAction.Info").GetInt("groupLevel"));
    }

    /// <summary>The best one of a season does much for others or alone, and little for his friends.</summary>
    /// <param name="others">For whom he fights while he is gone, if he has allies at all.</param>
    /// <param name="first">The day on which he leaves.</param>
    /// <param name="back">The day on which he comes back. On the last one, the 21st, nobody fights.</param>
    [Theory]
    [InlineData("102", 1, 7)]
    [InlineData("", 1, 7)]
    [InlineData("101", 1, 17)]
    [InlineData("", 13, 21)]
    [InlineData("102", 13, 0)]
    public void What_somebody_does_elsewhere_in_a_season_of_battles_counts_for_him_and_against_no_friend(string others, int first, int back)
    {
        var (friend, best, home) = (Lords[0], Lords[2], Lords[0].Do("GroupAction.myGroup").GetString("group.gid"));
        Server.Console.Run("events UNION_BATTLE start");
        Pass(Span.Minute);
        var (start, isGone) = (Now, false);
        for (var day = 1; day <= 22; day++)
        {
            if (day == first || day == back)
            {
                if (day == first || others != "")
                    best.Do("GroupAction.doQuit");
                isGone = day == first;
                if ((isGone ? others : home) is not "" and var gid)
                    best.Do("GroupAction.join", "gid", gid);
            }
            Score(friend, 1000);
            Score(best, isGone ? 20_000 : 100);
            PassUntil(Now + Span.Day);
        }
        Assert.Equal((1, 1), (PlaceOf(best, "union_battle_season", start), PlaceOf(friend, "union_battle_season", start)));
    }

    /// <summary>Friends fight for themselves when a season begins, and only then found an alliance.</summary>
    [Fact]
    public void Whoever_has_fought_alone_still_founds_an_alliance_for_the_league()
    {
        Lords.Skip(1).ToList().ForEach(static lord => lord.Do("GroupAction.doQuit"));
        Lords[0].Do("GroupAction.doDismiss");
        Server.Console.Run("events UNION_BATTLE start");
        PassUntil(Now + 3 * Span.Week);
        Score(Lords[0], 1000);
        Lords[0].Do("GroupAction.create", "name", "Late Friends", "shortName", "LAT", "img", "BAN1", "lang", "en");
        Pass(1);
        foreach (var lord in Lords.Skip(1))
            lord.Do("GroupAction.join", "gid", Lords[0].Do("GroupAction.myGroup").GetString("group.gid"));
        Assert.True(Lords[0].Do("UnionBattleAction.view").GetBool("isUnionLeague"));
    }

    /// <summary>He has won the spring feast and comes back when his friends hand in eggs at the next one.</summary>
    [Fact]
    public void Nobody_loses_a_place_because_he_has_missed_the_next_feast_too()
    {
        var (late, friend) = (Lords[1], Lords[0]);
        Server.Console.Run("gift mystical_egg 3000");
        late.Do("ActivityAction.easterDonate", "num", 3000);
        late.Player.Gate!.End();
        foreach (var _ in Server.Tables["theme"].Keys)
            Server.Console.Run("events THEME_ACTIVITY start");
        friend.Do("ActivityAction.easterDonate", "num", 10);
        Assert.Equal(1, PlaceOf(new(Server, "device-2"), "easter_rank_3", start: 0));
    }

    void Score(OtherLord friend, int points) => Server.InTurn(() =>
    {
        var lord = Server.Players.Take(friend.Player);
        var books = lord.Notes.GetTree("events");
        foreach (var score in s_scores.Where(score => books.ContainsKey(score.Split('.')[0])))
            books.SetInt64(score, 1000 * points);
        foreach (var card in Server.Tables["hero_fighter_odds"].GetKeys().Take(points / 100))
            books.SetInt("HERO_FIGHTER.card." + card, 1);
        for (var match = 73; match <= 104; match++)
            books.SetSubJsonTree($"FESTIVAL_ACTIVITY.world_cup_guess.bets.{match}", JsonTree.Create("side", "a", "amount", points));
        foreach (var deed in (Deed[])[Deed.Harvest, Deed.BuildingLevel, Deed.ResearchLevel, Deed.Draw, Deed.Train, Deed.MonsterLevel])
            Server.Actions.Group<BattleActions>().Count(lord, deed, "", 1000 * points);
    });

    /// <summary>By the first letter of its kind.</summary>
    static int PlaceOf(OtherLord lord, string letter, long start)
    {
        var kind = letter.Split(' ');
        var mail = lord.Do("MailAction.getMailInfo", "type", 0).GetTree("mail").Values.OfType<JsonTree>()
            .Where(mail => mail.GetInt64("time") > start && mail.GetString("preview1.key") == kind[0] + "_title"
                && (kind.Length == 1 || mail.GetString("preview2.key") == "ancient_side_" + kind[1]))
            .MinBy(static mail => mail.GetInt64("time"));
        return mail is null ? 0 : int.Parse(lord.Do("MailAction.readMail", "mail", mail.GetString("id")).GetStringList("content.replace")
            [letter == "union_battle_season" ? 1 : 0]);
    }
}

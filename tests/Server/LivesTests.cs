using Crownmere.Server;
using static Crownmere.Span;

namespace Crownmere.Tests.Server;

/// <summary>The neighbours go on for as long as somebody is there to see it.</summary>
public sealed class LivesTests : LivingWorldTest
{
    const int Castle = 15, Home = 2, ChatOfKingdom = 1, Captured = 5;

    const string Watchers = "101";

    /// <summary>What a member reads and hears in three weeks, as long as there is life around him.</summary>
    static readonly HashSet<MailKind> s_mails = [MailKind.Built, MailKind.Scouted, MailKind.Attacked];

    static readonly HashSet<NoticeKind> s_notices =
    [
        NoticeKind.WonderTaken, NoticeKind.BoonBegun, NoticeKind.RallyAgainstLair, NoticeKind.RallyAgainstLord, NoticeKind.BossAwake,
        NoticeKind.TitanJoined, NoticeKind.TreasureFound, NoticeKind.GoodsNeeded, NoticeKind.KingsWord, NoticeKind.AllyHarassed,
        NoticeKind.Harassed,
    ];

    OtherLord m_lord;

    public LivesTests()
    {
        Open();
        m_lord = Come();
    }

    IReadOnlyCollection<March> Marches => Read<March>("march");

    [Fact]
    public void A_deed_that_fails_costs_no_other()
    {
        var talk = Server.Tables["talk"];
        var words = talk.Clone();
        foreach (var occasion in (string[])["kingdom", "alliance", "language"])
            talk.Remove(occasion);
        Live(Hour / 2);
        Assert.True(Log.Count(static line => line.Contains("Lives.Act failed")) > 1);
        AssertAllLive();

        talk.Replace(words);
        Log.Clear();
        m_lord.Hear(ZemMsgNo.ACK_CHAT);
        Live(Hour / 2);
        Assert.NotEmpty(m_lord.Hear(ZemMsgNo.ACK_CHAT));
        AssertNothingFailed();
    }

    /// <summary>
    /// Two hours a day in the middle of the kingdom. A life that ends, or always chooses the same lord, leaves a hole in one of the weeks.
    /// </summary>
    [Fact]
    public void Three_weeks_are_full_of_life()
    {
        // The first fire lays his old wall in ashes.
        Given(static lord => lord.State.SetInt("maincity.building_list.1.build_lv", Castle));
        m_lord.Do("GroupAction.join", "gid", Watchers);
        var (seen, talks, fates, heard) = (new HashSet<string>(), Talks(), new SortedSet<string>(), new List<NoticeKind>());
        for (var week = 1; week <= 3; week++)
        {
            var met = new Dictionary<string, HashSet<string>>();
            var lords = Holders();
            // Nobody attacks a city without soldiers.
            Given(Arm);
            for (var day = 0; day < 7; day++)
            {
                var said = new Dictionary<string, string>();
                for (var time = 0; time < 2 * Hour; time += 5 * Minute)
                {
                    Live(5 * Minute);
                    foreach (var march in Marches.Where(march => seen.Add(march.Id)))
                        Meet(KindOf(march), march.Owner);
                    fates.UnionWith(Fates(m_lord.Player, fates.Contains("captive")));
                    foreach (var line in Read<Talk>("talk").SelectMany(static talk => talk.Lines)
                        .Where(line => line.GetInt64("time") / 1000 > Now - 2 * Hour && talks.Contains(line.GetString("text"))))
                    {
                        said.TryAdd(line.GetString("text"), line.GetString("id"));
                        Assert.Equal(said[line.GetString("text")], line.GetString("id"));
                    }
                }
                if (m_lord.Ask("GroupAction.helpAll").GetInt("info.help_num") > 0)
                    Meet("help", $"{day}");
                AssertAllLive();
                heard.AddRange(m_lord.Hear(ZemMsgNo.ACK_SYS_NOTICE_MESSAGE).Select(static notice => notice.GetEnum<NoticeKind>("tpId")));
                Leave();
                Clock.Advance(22 * Hour);
                m_lord = Come();
            }
            foreach (var egg in Read<Egg>("egg").Where(egg => egg.End > Now - 6 * Day))
                Meet("egg", egg.State.GetString("uid"));
            if (Holders().Except(lords).Any())
                Meet("wonder", "");
            // The leader writes each day, and no report pushes that out.
            Assert.True(Mails().Where(static mail => mail.GetInt("type") == (int)EnumEmailType.OwnEmail)
                .Sum(static mail => mail.GetSubJsonTreeList("con").Count) >= 7 * week);
            Assert.Equal("attack, egg, help, raid, rally, wonder", string.Join(", ", met.Keys.Order()));
            Assert.True(met["help"].Count > 5 && met["rally"].Count > 1 && met["attack"].Union(met["raid"]).Count() > 1,
                string.Join('\n', met.Select(static row => $"{row.Key}: {string.Join(' ', row.Value)}")));
            Assert.All(met["attack"], id => Assert.InRange(CastleOf(Server.Players.Find(id)!), Castle - 6, Castle + 6));

            void Meet(string what, string who)
            {
                if (what != "")
                    (met.TryGetValue(what, out var all) ? all : met[what] = []).Add(who);
            }
        }
        Assert.Superset(s_mails, Told());
        Assert.Superset(s_notices, heard.ToHashSet());
        // He reads of his allies' battles, and not of too many.
        Assert.InRange(Mails().Count(static mail => mail.GetInt("type") == (int)EnumEmailType.UnionBattleEmail), 3, 20);
        Assert.Equal("captive, cart, free again, officer", string.Join(", ", fates));
        AssertNothingFailed();

        static IEnumerable<string> Fates(Player lord, bool wasCaptive) => new[]
        {
            lord.State.GetInt("lord.lordState") == Captured ? "captive" : wasCaptive ? "free again" : "",
            lord.State.GetInt("compensate_reward_fn") == 1 ? "cart" : "",
            lord.State.GetInt("group.status") == Alliance.Manager ? "officer" : "",
        }.Where(static fate => fate != "");
    }

    /// <summary>
    /// Ten minutes a day, always at the same hour, are enough to meet what others meet in two hours. Only wars between allies and
    /// strangers may be missed.
    /// </summary>
    [Fact]
    public void Short_visits_are_enough()
    {
        Given(static lord =>
        {
            lord.State.SetInt("maincity.building_list.1.build_lv", Castle);
            Arm(lord);
        });
        m_lord.Do("GroupAction.join", "gid", Watchers);
        var missed = s_notices.Except([NoticeKind.AllyHarassed, NoticeKind.RallyAgainstLord]).ToHashSet();
        // Three weeks are enough for nearly everybody. What comes by chance lets one in a hundred wait for longer.
        for (var day = 0; day < 21 || day < 42 && missed.Count > 0; day++)
        {
            Live(10 * Minute);
            missed.ExceptWith(m_lord.Hear(ZemMsgNo.ACK_SYS_NOTICE_MESSAGE).Select(static notice => notice.GetEnum<NoticeKind>("tpId")));
            Leave();
            Clock.Advance(Day - 10 * Minute);
            m_lord = Come();
        }
        Assert.Superset(s_mails, Told());
        Assert.Empty(missed);
        AssertNothingFailed();
    }

    /// <summary>
    /// Some armies come to a great lord who does nothing, but what he has earned in years doesn't melt in two weeks. If he raises a shield
    /// when his watchtower warns him, he never loses his city. To a city where there is nothing to win nobody comes: neither for a
    /// few sacks nor for soldiers whose lord can't be led away yet.
    /// </summary>
    [Fact]
    public async Task Armies_fit_the_cities_to_which_they_come()
    {
        // More than one lord may lead against them.
        const int great = 200_000;
        var warnings = new HashSet<string>();
        var (held, lost) = (await TwoWeeks("idle", null, (30, "S26", great, 0)))[0];
        Assert.InRange(held + lost, 2, 10);
        Assert.InRange(m_lord.Player.State.GetInt64("soldier_list.S26.sum"), great / 2, great - 1);
        Assert.Equal(0, (await TwoWeeks("awake", RaiseShield, (30, "S26", great, 0)))[0].Lost);
        var small = await TwoWeeks("small", null, (30, "S1", 0, 0), (12, "S1", 1300, 0), (12, "S1", 240, 200), (12, "S1", 1300, 50_000));
        Assert.Equal([false, false, false, true], small.Select(static fights => fights != (0, 0)));

        // What his warehouse doesn't hide is there for others to take.
        async Task<List<(int Held, int Lost)>> TwoWeeks(
            string name, Action? watch, params (int Castle, string Kind, int Soldiers, int Spare)[] cities)
        {
            await Server.Stop();
            Open(Usual with { SaveFolder = Path.Combine(SaveFolder, name) });
            var lords = Enter();
            foreach (var (lord, city) in lords.Zip(cities))
                Server.InTurn(() =>
                {
                    var player = Server.Players.Take(lord.Player);
                    player.State.SetInt("maincity.building_list.1.build_lv", city.Castle);
                    player.State.SetSubJsonTree("soldier_list", new());
                    Arm(player, city.Kind, city.Soldiers);
                    var store = new City(player, Server.Tables, Now).Row("B20", 1);
                    foreach (var good in (string[])["R", "W", "S", "I", "G"])
                        player.Change(good, TransportRules.Hidden(good, store, 0) + city.Spare - player.Count(good));
                    player.Receive(JsonTree.Create("TRUCE_1", 14));
                });
            for (var day = 0; day < 14; day++)
            {
                for (var time = 0; time < Hour; time += Minute)
                {
                    Live(Minute);
                    watch?.Invoke();
                }
                lords.ForEach(static lord => lord.Player.Gate!.End());
                Clock.Advance(23 * Hour);
                lords = Enter();
            }
            AssertNothingFailed();
            return lords.ConvertAll(lord => (Reports(lord, "report_defence_won"), Reports(lord, "report_defence_lost")));

            List<OtherLord> Enter()
            {
                List<OtherLord> all = [.. cities.Select((_, i) => new OtherLord(Server, $"device-{i + 1}").Listen())];
                m_lord = all[0];
                return all;
            }
        }

        int Reports(OtherLord lord, string title) => Mails(lord).Count(mail => mail.GetString("preview1.key") == title);

        void RaiseShield()
        {
            const int attack = 2;
            if (m_lord.Do("AttackAction.getArmyInfoLog").GetSubJsonTreeList("log").Any(march => march.GetInt("type") == attack
                && warnings.Add(march.GetString("marching_id"))))
                m_lord.Do("BuildingAction.useMainCityBuff", "buffId", "TRUCE_1");
        }
    }

    /// <summary>Who does nothing for his allies stays what he is.</summary>
    [Fact]
    public void Whoever_helps_his_allies_rises_week_by_week()
    {
        Given(static lord => lord.State.SetInt("maincity.building_list.1.build_lv", Castle));
        m_lord.Do("GroupAction.join", "gid", Watchers);
        foreach (var (helps, post, title) in new[]
        {
            (true, Alliance.Newcomer, 0), (true, Alliance.Elite, 0), (false, Alliance.Manager, 0), (true, Alliance.Manager, 0),
            (false, Alliance.Deputy, 1),
        })
        {
            Live(10 * Minute);
            var group = m_lord.Do("GroupAction.myGroup").GetSubJsonTree("group")!;
            Assert.Equal((post, title), (group.GetInt("status"), group.GetInt("group_title_id")));
            if (helps)
                m_lord.Do("GroupAction.helpAll");
            Leave();
            Clock.Advance(7 * Day);
            m_lord = Come();
        }
        // He decides now who joins, and nobody is quicker than he.
        m_lord.Do("GroupAction.setWait", "wait", 1);
        Server.Console.Run("applicant");
        Live(10 * Minute);
        Assert.NotEmpty(m_lord.Do("GroupAction.viewJoinList").GetSubJsonTreeList("group_user"));
        AssertNothingFailed();
        Assert.InRange(Read<Wedding>("wedding").Count, 0, 10);
    }

    /// <summary>
    /// Lords grow, new ones settle, and whoever calls for members gains some each week. A horn that nobody would hear costs nothing.
    /// </summary>
    [Fact]
    public void The_world_grows_and_so_does_an_alliance()
    {
        Given(static lord =>
        {
            lord.State.SetInt("maincity.building_list.1.build_lv", Castle);
            lord.Receive(JsonTree.Create("D", 1000, "UN_HORN", 60));
        });
        m_lord.Do("GroupAction.create", "name", "Night Owls", "shortName", "OWL", "img", "BAN1", "lang", "en", "type", 0);
        Live(10 * Minute);
        var first = Castles();
        for (var week = 1; week <= 4; week++)
        {
            var before = Members();
            for (var day = 0; day < 7; day++)
            {
                var (horns, members) = (m_lord.Player.Count("UN_HORN"), Members());
                var answer = m_lord.Ask("GroupAction.sendRecruitTip").GetString("msg");
                Live(10 * Minute);
                Assert.Equal(answer == "ok", m_lord.Player.Count("UN_HORN") < horns);
                Assert.True(answer == "ok" ? Members() > members : answer == "alliance_nobody_hears", answer);
                Leave();
                Clock.Advance(Day - 10 * Minute);
                m_lord = Come();
            }
            Assert.InRange(Members() - before, 1, 15);
        }
        var last = "ok";
        for (var calls = 0; last == "ok" && calls < 40; calls++)
            last = m_lord.Ask("GroupAction.sendRecruitTip").GetString("msg");
        Assert.Equal("alliance_nobody_hears", last);
        var now = Castles();
        Assert.All(first, lord => Assert.InRange(now[lord.Key], lord.Value, 30));
        Assert.True(first.Keys.Sum(id => now[id]) > first.Values.Sum() * 11 / 10);
        Assert.InRange(now.Values.Min(), 1, 6);
        AssertNothingFailed();

        int Members() => Read<Alliance>("alliance").Single(one => one.Has(m_lord.Id)).People.Count;

        Dictionary<string, int> Castles()
        {
            Server.Console.Run("neighbours");
            return Server.Players.All.Where(static lord => !lord.HasAccount && lord.State.GetInt("lord.k") == Home)
                .ToDictionary(static lord => lord.Id, CastleOf);
        }
    }

    /// <summary>
    /// An alliance in which a player only looks in grows larger than others. It wins weeks of the alliance tasks and wonders as they do,
    /// and loses at least a third of both.
    /// </summary>
    [Fact]
    public void Nobody_wins_all_weeks_and_wonders_by_doing_nothing()
    {
        Given(static lord => lord.State.SetInt("maincity.building_list.1.build_lv", Castle));
        m_lord.Do("GroupAction.join", "gid", Watchers);
        var (places, wonders) = (new Dictionary<long, int>(), new List<double>());
        // In the first months it grows, and then he comes more seldom.
        const int Growing = 50, Visits = 100;
        for (var visit = 0; visit < Visits; visit++)
        {
            Live(2 * Minute);
            if (visit >= Growing / 2)
            {
                var tasks = m_lord.Do("GroupActivityAction.Info");
                places[tasks.GetInt64("reward_time")] = tasks.GetInt("groupRank");
                var held = Read<Kingdom>("kingdom").Single(static kingdom => kingdom.Number == Home).Wonders.Rows
                    .Where(static wonder => wonder.Row.GetInt64("start") > 0).ToList();
                wonders.Add((double)held.Count(static wonder => wonder.Row.GetString("gid") == Watchers) / held.Count);
            }
            Leave();
            Clock.Advance((visit < Growing ? 3 : 9) * Day);
            m_lord = Come();
        }
        Assert.InRange(places.Values.Count(static place => place == 1), 1, places.Count * 2 / 3);
        Assert.InRange(wonders.Average(), 0.1, 2 / 3.0);
        AssertNothingFailed();
    }

    /// <summary>A lord alone reads who would take him; once he is an officer, he reads whom nobody has seen for a week.</summary>
    [Fact]
    public void Mails_tell_who_belongs_together()
    {
        Given(static lord => lord.State.SetInt("maincity.building_list.1.build_lv", Castle));
        Live(30 * Minute);
        Assert.DoesNotContain(MailKind.OpenAlliances, Told());
        for (var day = 0; day < 2; day++)
            ComeBackAfter(Day);
        var offered = Assert.Single(Mails(), static mail => MailKinds.Of(mail) == MailKind.OpenAlliances).GetSubJsonTreeList("param");
        Assert.NotEmpty(offered);
        foreach (var gid in offered.Select(static alliance => alliance.GetString("gid")))
            m_lord.Do(m_lord.Do("GroupAction.join", "gid", gid).GetInt("pass") == 1 ? "GroupAction.doQuit" : "GroupAction.cancelJoin",
                "gid", gid, "remain_position", 0);

        m_lord.Do("GroupAction.join", "gid", Watchers);
        Server.Console.Run("post 8");
        for (var week = 0; week < 10; week++)
            ComeBackAfter(7 * Day);
        Assert.Contains(MailKind.QuietMembers, Told());
        AssertNothingFailed();

        void ComeBackAfter(int seconds)
        {
            Leave();
            Clock.Advance(seconds);
            m_lord = Come();
            Live(Minute);
        }
    }

    /// <summary>
    /// During the feast somebody brings roses every hour. One mail says who, and another one on the next day. Whoever has read it learns of
    /// the next ones too.
    /// </summary>
    [Fact]
    public void Many_bunches_of_roses_make_one_mail()
    {
        Given(static lord => lord.State.SetInt("maincity.building_list.1.build_lv", 2 * Castle));
        Server.Console.Run("events GLAMOUR start");
        Live(5 * Hour);
        Assert.InRange(m_lord.Do("TaskAction.getCharmerLog").GetSubJsonTreeList("log").Count, 3, 15);
        var mails = Roses();
        Assert.InRange(mails.Count, 1, 2);
        foreach (var mail in mails)
            m_lord.Do("MailAction.readMail", "type", mail.GetInt("type"), "mail", mail.GetString("id"));
        Live(5 * Hour);
        Assert.Contains(Roses(), static mail => mail.GetInt("fn") == 0);
        AssertNothingFailed();

        List<JsonTree> Roses() => [.. Mails().Where(static mail => mail.GetString("content.key") == "charm_gift")];
    }

    /// <summary>Late in the game all events begin on the first day. Later each comes on its own day again.</summary>
    [Fact]
    public async Task Events_of_a_great_lord_spread_out_again()
    {
        await Server.Stop();
        Open(Usual with { SaveFolder = Path.Combine(SaveFolder, "great"), Veterans = true, DoNeighboursSleep = true });
        var lord = new OtherLord(Server, "device-1");
        var first = Running();
        Clock.Advance(14 * Day);
        for (var day = 14; day < 8 * 7; day++)
        {
            Assert.InRange(Running(), 12, 36);
            Clock.Advance(Day);
        }
        Assert.True(first > 40);

        int Running() => lord.Do("AttackAction.activityCalendar").GetTree("data").Values.OfType<JsonTree>()
            .Count(static one => one.GetSubJsonTreeList("activityTime")[0].GetInt("status") == 1);
    }

    /// <summary>Armies set out where somebody looks, and go on doing so. Whoever has been away for days sends none.</summary>
    [Fact]
    public void The_map_is_never_still()
    {
        const string Sleeper = "560";
        Server.Console.Run("neighbours");
        foreach (var home in new[] { m_lord.Player.State, Server.Players.Find(Sleeper)!.State })
        {
            m_lord.Say(ZemMsgNo.REQ_MAP_GRID_LIST_NEW, "k", Home, "x", home.GetInt("lord.x"), "y", home.GetInt("lord.y"));
            for (var times = 0; times < 3; times++)
            {
                Live(20 * Minute);
                Assert.Contains(Marches, march => march.Start > Now - 10 * Minute && march.Kind is MARCH_TP.MARCH_TP_COLLECT
                    or MARCH_TP.MARCH_TP_MONSTER or MARCH_TP.MARCH_TP_SCOUT);
                Assert.DoesNotContain(Marches, static march => march.Owner == Sleeper);
            }
        }
        AssertNothingFailed();
    }

    /// <summary>However many friends listen, the neighbours' talk is one, and it stops while friends talk with each other.</summary>
    [Fact]
    public void Friends_hear_each_other()
    {
        Live(Hour / 2);
        var alone = Lines(Hour / 2);
        OtherLord[] friends = [.. Enumerable.Range(2, 3).Select(number => new OtherLord(Server, $"device-{number}").Listen())];
        Live(Hour / 2);
        Assert.InRange(Lines(Hour / 2), alone / 2, alone * 2);

        for (var minute = 0; minute < 20; minute++)
        {
            friends[minute % 2].Say(ZemMsgNo.REQ_CHAT, "tp", ChatOfKingdom, "content", $"Line {minute}");
            Live(Minute);
        }
        Assert.InRange(Lines(18 * Minute, $"kingdom-{Home}"), 17, 19);

        // Where the neighbours talk is left to chance.
        int Lines(int seconds, string place = "") => Read<Talk>("talk").Where(talk => talk.Id.StartsWith(place, StringComparison.Ordinal))
            .Sum(talk => talk.Lines.Count(line => line.GetInt64("time") / 1000 > Now - seconds));
    }

    /// <summary>Whoever comes back to a war shortly before its end still finds enemies there.</summary>
    [Theory]
    [InlineData("mines start", 92)]
    [InlineData("realm 91", 91)]
    [InlineData("realm 90", 90)]
    [InlineData("war open", 2)]
    public void Wars_are_fought_to_the_end(string begin, int k)
    {
        Given(static lord =>
        {
            lord.State.SetInt("maincity.building_list.1.build_lv", 2 * Castle);
            // Lords who have built as high find many defenders, and not so few that there would hardly be honour in it.
            Arm(lord, "S6", 20_000);
        });
        m_lord.Do("GroupAction.join", "gid", Watchers);
        Server.Console.Run(begin);
        if (m_lord.Player.State.GetInt("lord.k") != k)
            Assert.Equal("", Server.Console.Run($"join {k}"));
        Live(5 * Minute);
        Leave();
        var end = Server.Agenda.All.Where(entry => entry.Method == "Realms.Close" && entry.Arguments.GetInt("k") == k)
            .Select(static entry => entry.Time).Append(m_lord.Player.State.GetInt64("crossWarView.end_time")).First();
        Clock.Advance(end - Now - Hour / 2);
        m_lord = Come();
        var (back, enemies) = (Now, new HashSet<string>());
        for (var time = 0; time < 20; time += 2)
        {
            Live(2 * Minute);
            enemies.UnionWith(Marches.Where(march => march.K == k && march.Start > back && IsStranger(march.Owner)
                && march.Kind is MARCH_TP.MARCH_TP_ATK_PLAYER or MARCH_TP.MARCH_TP_COLLECT).Select(static march => march.Owner));
        }
        Assert.Equal(k, m_lord.Player.State.GetInt("lord.k"));
        Assert.NotEmpty(enemies);
        AssertNothingFailed();
    }

    [Fact]
    public void Somebody_fights_for_the_temples_of_the_realm()
    {
        const int Realm = 90;
        Given(static lord => lord.State.SetInt("maincity.building_list.1.build_lv", 2 * Castle));
        m_lord.Do("GroupAction.join", "gid", Watchers);
        Server.Console.Run($"realm {Realm}");
        Assert.Equal("", Server.Console.Run($"join {Realm}"));
        var temples = Server.Tables["ancient_wonder_coordinate"].Rows.Select(static row => row.Row)
            .Where(static row => row.GetInt("type") == (int)WonderType.TypeAncientTemple)
            .Select(static row => (row.GetInt("pos.x"), row.GetInt("pos.y"))).ToHashSet();
        var attacked = new HashSet<(int, int)>();
        for (var time = 0; time < 2 * Hour && attacked.Count < 2; time += Minute)
        {
            // Some live so near that they are there in little more than a minute.
            Live(Minute);
            attacked.UnionWith(Marches.Where(static march => march.K == Realm && march.Kind == MARCH_TP.MARCH_TP_ATK_PLAYER)
                .Select(static march => (march.Target.X, march.Target.Y)).Where(temples.Contains));
        }
        Assert.Equal(2, attacked.Count);
        AssertNothingFailed();
    }

    /// <summary>
    /// In a war between kingdoms great lords bring their allies against a great army. Where they find nobody to beat, no smaller ones come
    /// to lead the player away.
    /// </summary>
    [Theory]
    [InlineData("S26", 1_000_000, true)]
    [InlineData("S1", 900, false)]
    public void Enemies_in_a_war_fit_the_city(string kind, int soldiers, bool doCome)
    {
        Given(lord =>
        {
            lord.State.SetInt("maincity.building_list.1.build_lv", 2 * Castle);
            lord.State.SetSubJsonTree("soldier_list", new());
            Arm(lord, kind, soldiers);
        });
        Server.Console.Run("war open");
        var (armies, helpers) = (new HashSet<string>(), new HashSet<string>());
        for (var minute = 0; minute < 20; minute++)
        {
            Live(Minute);
            armies.UnionWith(Marches.Where(march => march.State.GetString("dstUid") == m_lord.Player.Key && !march.IsScout
                && IsStranger(march.Owner)).Select(static march => march.Id));
            // The watchtower sees them while they still gather.
            Assert.Subset(m_lord.Do("AttackAction.getArmyInfoLog").GetSubJsonTreeList("log")
                .Select(static march => march.GetString("marching_id")).ToHashSet(),
                Marches.Where(march => march.IsWaiting && armies.Contains(march.Id)).Select(static march => march.Id).ToHashSet());
            helpers.UnionWith(Marches.Where(march => march.Kind == MARCH_TP.MARCH_TP_MASS_JOIN && armies.Contains(march.Rally))
                .Select(static march => march.Owner));
        }
        Assert.Equal((doCome, doCome), (armies.Count > 0, helpers.Count > 0));
        AssertNothingFailed();
    }

    /// <summary>A lord who is in the mines can send nobody against his neighbours at home.</summary>
    [Fact]
    public void Only_those_at_home_burn_what_stands_there()
    {
        const int mines = 92;
        m_lord.Do("GroupAction.join", "gid", Watchers);
        Server.Console.Run("mines start");
        Abroad(static _ => true);
        Assert.NotEqual("", Server.Console.Run("siege"));
        var rest = Server.Players.All.Where(static lord => !lord.HasAccount).Index().Where(static it => it.Index % 4 == 0)
            .Select(static it => it.Item.Id).ToHashSet();
        Abroad(lord => !rest.Contains(lord.Id));
        Assert.Equal("", Server.Console.Run("siege"));
        Assert.Contains(Marches, march => march.K == Home && rest.Contains(march.Owner));
        AssertNothingFailed();

        void Abroad(Func<Player, bool> isAway) => Server.InTurn(() =>
        {
            foreach (var lord in Server.Players.All.Where(static lord => !lord.HasAccount).ToList())
                Server.Players.Take(lord).State.SetInt("lord.k", isAway(lord) ? mines : Server.Tables["neighbour"].GetInt(lord.Id + ".k"));
        });
    }

    /// <summary>Whether somebody has come to fight, as nobody does from the player's own kingdom while he is at home.</summary>
    bool IsStranger(string lord) =>
        m_lord.Player.State.GetInt("lord.k") != Home || Server.Tables["neighbour"].GetInt(lord + ".k") != Home;

    /// <summary>With what the neighbours begin a talk among themselves.</summary>
    HashSet<string> Talks() => [.. ((string[])["kingdom", "alliance", "language"])
        .SelectMany(occasion => Server.Tables["talk"].GetStringList(occasion + ".lines")).Select(static talk => talk.Split(" | ")[0])];

    List<JsonTree> Mails(OtherLord? lord = null) =>
        [.. Read<Mailbox>("mail").Single(box => box.Id == (lord ?? m_lord).Id).State.Values.OfType<JsonTree>()];

    /// <summary>The kinds of mail that the player has got.</summary>
    HashSet<MailKind> Told() => [.. Mails().Select(MailKinds.Of)];

    OtherLord Come() => new OtherLord(Server, "device-1").Listen();

    /// <summary>Who holds each wonder at home.</summary>
    HashSet<(string Id, string Lord)> Holders() =>
        [.. Read<Kingdom>("kingdom").Single(static kingdom => kingdom.Number == Home).Wonders.Rows
            .Select(static wonder => (wonder.Id, wonder.Row.GetString("uid")))];

    int CastleOf(Player lord) => new City(lord, Server.Tables, Now).Level(City.Castle);

    void Given(Action<Player> change) => Server.InTurn(() => change(Server.Players.Take(m_lord.Player)));

    /// <summary>Gives a lord a defence that is worth an attack.</summary>
    static void Arm(Player lord) => Arm(lord, "S6", 4000);

    void Leave() => m_lord.Player.Gate!.End();

    string KindOf(March march) => march.Kind switch
    {
        MARCH_TP.MARCH_TP_ATK_PLAYER or MARCH_TP.MARCH_TP_MASS_PUBLISH
            when march.State.GetString("dstUid") == m_lord.Player.Key => "attack",
        MARCH_TP.MARCH_TP_MASS_PUBLISH when march.State.GetString("holder") == Watchers => "raid",
        MARCH_TP.MARCH_TP_MASS_PUBLISH when Read<Alliance>("alliance").Single(static one => one.Id == Watchers).Has(march.Owner) => "rally",
        _ => "",
    };

    /// <summary>Each life has one next deed for whoever is here.</summary>
    void AssertAllLive() => Assert.Equal(Server.Actions.Groups.OfType<ILife>().Select(static life => life.GetType().Name).Order(),
        Server.Agenda.All.Where(static entry => entry.Method == "Lives.Next")
            .Select(static entry => entry.Arguments.GetString("life")).Order());
}

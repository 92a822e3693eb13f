/*
 * Lets two alliances of three lords fight each other and compares what the battle letters say with
 * what the server books for each lord: kills, merit, honour and task notices. The constructor
 * splits the lords, so that Lords[0] to Lords[2] attack and Lords[3] to Lords[5] defend, and arms
 * them all alike. A test calls Prepare for a place to fight at, sends marches with Go, lets them
 * get there with Arrive, and then reads Report and Book. Sums are compared with those taken before
 * the fight, so the order of these steps matters.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>
/// Wherever lords fight each other, alone or with friends on both sides: what their letters tell of it is what counts for each of them.
/// </summary>
public sealed class WarDeedsTests : AlliedLordsTest
{
    const int Realm = 90, Friends = 3, Army = 4000;

    /// <summary>So many soldiers of the last grade bring merit when they are beaten, or lost.</summary>
    const int Beaten = 10, Lost = 20;

    const string Soldier = "S30", HolyCity = "200";

    /// <summary>The notices by which a lord's tasks hear of a deed.</summary>
    const int OfKills = 6, OfAttacks = 7, OfDefences = 8;

    /// <summary>
    /// Lords[3] founds the second alliance and the lords after him join it; they must all have left
    /// the first one before. Arming comes last.
    /// </summary>
    public WarDeedsTests() : base(2 * Friends)
    {
        foreach (var lord in Lords.Skip(Friends))
            lord.Do("GroupAction.doQuit");
        Lords[Friends].Do("GroupAction.create", "name", "The Others", "shortName", "OTH", "img", "BAN1", "lang", "en");
        foreach (var lord in Lords.Skip(Friends + 1))
            lord.Do("GroupAction.join", "gid", Lords[Friends].Do("GroupAction.myGroup").GetString("group.gid"));
        Lords.ForEach(Arm);
    }

    /// <summary>
    /// Place, the march by which the host takes his stand there (null when he just stays in his
    /// city), and the number of lords on each side. With more than one, the attackers come as a
    /// rally.
    /// </summary>
    [Theory]
    [InlineData("city", null, 1)]
    [InlineData("city", null, Friends)]
    [InlineData("camp", MARCH_TP.MARCH_TP_OCCUPY, 1)]
    [InlineData("wonder", MARCH_TP.MARCH_TP_DEF, 1)]
    [InlineData("wonder", MARCH_TP.MARCH_TP_DEF, Friends)]
    [InlineData("building", MARCH_TP.MARCH_TP_DEF, 1)]
    [InlineData("building", MARCH_TP.MARCH_TP_DEF, Friends)]
    public void What_letters_tell_of_a_fight_counts_for_all_who_were_there(string where, MARCH_TP? stay, int count)
    {
        var (host, place) = (Lords[Friends], Prepare(where));
        if (stay is { } kind)
            Go(host, place, kind, 1);
        // The host must stand at the place before his friends are sent to strengthen him, and they
        // must have arrived before the attack sets out.
        Arrive();
        for (var i = 1; i < count; i++)
            Go(Lords[Friends + i], place, where == "building" ? MARCH_TP.MARCH_TP_GUILD_BUILD : MARCH_TP.MARCH_TP_HELP, 1);
        Arrive();
        // A lone attacker brings two armies, 8000 soldiers, against the one that a host sends out;
        // in a rally each lord brings one, 12000 together against as many.
        if (count == 1)
            Go(Lords[0], place, MARCH_TP.MARCH_TP_ATK_PLAYER, 2);
        else
        {
            Go(Lords[0], place, MARCH_TP.MARCH_TP_MASS_PUBLISH, 1, "lastTime", Server.Tables["tolvar_aggregation"].Values.First());
            // Those who join name the rally by the id of its march, and go to the leader's city
            // rather than to the place of the fight.
            var rally = Out.Single(march => march.Owner == Lords[0].Id).Id;
            foreach (var friend in Lords.Take(count).Skip(1))
                Go(friend, PlaceOf(Lords[0]), MARCH_TP.MARCH_TP_MASS_JOIN, 1, "massId", rally);
        }
        var before = Lords.ConvertAll(Book);
        // What was heard so far is thrown away, so that the sums below hold only the notices of
        // this fight.
        Lords.ForEach(static lord => lord.Hear(ZemMsgNo.ACK_SYS_NOTICE_ACT_STAGE));
        var start = Now;
        // A rally waits before it sets out, so Arrive would not do here; the letter itself ends
        // the waiting, or an hour without one.
        while (Report(host, start) is null && Now < start + Span.Hour)
            Pass(Span.Minute);

        // The remainder picks the same lords on both sides: with a count of 1 the indexes 0 and 3,
        // with 3 all six.
        foreach (var (i, lord) in Lords.Index().Where(one => one.Index % Friends < count))
        {
            var isHost = i >= Friends;
            // Side 1 of a letter is the attackers, side 2 the hosts. Single also demands that a
            // lord is named just once on his side.
            var told = Report(host, start)!.GetSubJsonTreeList($"{(isHost ? 2 : 1)}.soldier_info")
                .Single(army => army.GetString("name") == lord.Player.Name);
            var lost = told.GetInt64($"soldier.{Soldier}.hurt") + told.GetInt64($"soldier.{Soldier}.dead");
            var (kills, merit) = (Book(lord).Kills - before[i].Kills, Book(lord).Merit - before[i].Merit);
            Assert.True(kills > 0);
            Assert.Equal(told.GetInt64("kill"), kills);
            // Merit is won in the realm alone. For 1000 beaten and 400 lost it is 1000 / 10 + 400
            // / 20 = 120; the 2 either way leaves room for rounding. Elsewhere it has to stay
            // about 0.
            Assert.InRange(merit - (place.K == Realm ? kills / Beaten + lost / Lost : 0), -2, 2);
            var deeds = lord.Hear(ZemMsgNo.ACK_SYS_NOTICE_ACT_STAGE).ConvertAll(static notice => JsonTree.Parse(notice.GetString("taskInfo"))!);
            // Each lord hears of his own kills, and of one attack or one defence according to his
            // side, never of both.
            Assert.Equal((kills, isHost ? 0 : 1, isHost ? 1 : 0), (Sum(OfKills), Sum(OfAttacks), Sum(OfDefences)));

            long Sum(int deed) => deeds.Where(one => one.GetInt("type") == deed).Sum(static one => one.GetInt64("num"));
        }
    }

    [Fact]
    public void Two_friends_win_no_contest_by_fighting_each_other_all_day()
    {
        var (friends, place) = (new List<OtherLord> { Lords[0], Lords[Friends] }, Prepare("city"));
        var before = friends.ConvertAll(Honor);
        for (var time = 0; time < 2; time++)
        {
            Go(Lords[0], place, MARCH_TP.MARCH_TP_ATK_PLAYER, 1);
            // Waits until the march is home again and not just until the fight, so that the second
            // attack starts from the same state.
            while (Out.Any())
                Pass(Span.Minute);
            // The sums of before are not renewed in the loop: the first fight brings both lords
            // the score, and after the second they must still have it just once.
            Assert.Equal(before.ConvertAll(honor => honor + Server.Tables["ancient_honor_score"].GetInt64("3.1.personal_score")),
                friends.ConvertAll(Honor));
        }

        static long Honor(OtherLord lord) => lord.Do("AncientAction.honorView").GetInt64("person_honor");
    }

    [Fact]
    public void Whoever_strengthens_his_own_army_reads_of_a_fight_once_and_counts_as_one()
    {
        var (host, place) = (Lords[Friends], Prepare("building"));
        for (var time = 0; time < 2; time++)
        {
            Go(host, place, MARCH_TP.MARCH_TP_DEF, 1);
            Arrive();
        }
        Go(Lords[0], place, MARCH_TP.MARCH_TP_ATK_PLAYER, 1);
        var start = Now;
        Arrive();
        // The two marches stay two armies in the letter, while pk_man counts the host as one man
        // and he gets a single letter.
        Assert.Equal(2, Report(host, start)!.GetSubJsonTreeList("2.soldier_info").Count(army => army.GetString("name") == host.Player.Name));
        Assert.Equal(1, Report(host, start)!.GetInt("2.total.pk_man"));
        Assert.Single(host.Do("MailAction.getMailInfo", "type", (int)EnumEmailType.BattleEmail).GetTree("mail").Rows,
            mail => mail.Row.GetInt("tp") == (int)ReportKind.Fight && mail.Row.GetInt64("date") > start);
    }

    [Fact]
    public void Whoever_has_held_his_ground_sees_who_is_left()
    {
        var (host, place) = (Lords[Friends], Prepare("camp"));
        Go(host, place, MARCH_TP.MARCH_TP_OCCUPY, 2);
        Arrive();
        Go(Lords[0], place, MARCH_TP.MARCH_TP_ATK_PLAYER, 1);
        Arrive();
        var left = Out.Single(march => march.Owner == host.Id).Soldiers.GetInt(Soldier);
        // At least one soldier fell and at least one is left of the host's 8000, or the comparison
        // below would prove little.
        Assert.InRange(left, 1, 2 * Army - 1);
        // The last queue message is the one that counts, since earlier ones still tell of the army
        // before the fight.
        Assert.Equal(left, host.Hear(ZemMsgNo.ACK_MARCH_QUEUE_INFO)[^1].GetInt("marchQueueInfo.formation.soldier.0.v"));
    }

    [Fact]
    public void What_somebody_earns_in_a_battle_of_alliances_counts_also_when_the_others_end_theirs()
    {
        Server.Console.Run("battle 5");
        var opponents = Lords[0].Do("UnionBattleAction.view").GetString("def_gid");
        Assert.Equal(opponents, Lords[Friends].Do("GroupAction.myGroup").GetString("group.gid"));
        // The opponents are gone before Lords[1] earns anything, so his deed is counted in a duel
        // whose other side no longer exists.
        foreach (var lord in Lords.Skip(Friends + 1))
            lord.Do("GroupAction.doQuit");
        Lords[Friends].Do("GroupAction.doDismiss");
        Server.InTurn(() => Server.Actions.Group<BattleActions>().Count(Server.Players.Take(Lords[1].Player), Deed.Train, "", 1_000_000));
        PassUntil(Server.Clock.NextMidnight);
        Lords[0].Do("UnionBattleAction.view");
        // Looks through the duels of all three rounds in each season; the dismissed alliance must
        // still be found in exactly one.
        var duel = Assert.Single(new Records<BattleSeason>(Server, "battle_season").All.SelectMany(static season =>
            Enumerable.Range(1, 3).SelectMany(season.Duels)), duel => duel.Sides.Contains(opponents));
        Assert.Equal(Lords[1].Id, duel.Days.GetString("5.best"));
    }

    /// <summary>Brings the lords to where they can fight for something that the others have.</summary>
    (int K, int X, int Y) Prepare(string where)
    {
        var host = Lords[Friends];
        if (where == "building")
        {
            // This branch returns before anybody joins the realm, so the building stands in the
            // host's own kingdom.
            var ore = host.Do("WorldwarAction.findGroupOre");
            Server.InTurn(() => Server.Actions.Group<StudyActions>().MakeVeteran(Server.Players.Take(host.Player)));
            host.Say(ZemMsgNo.REQ_GROUP_BUILD, "k", PlaceOf(host).K, "x", ore["voidX"], "y", ore["voidY"], "buildId", "UB1");
            Server.Console.Run("raise");
            Pass(2 * Span.Day);
            return (PlaceOf(host).K, ore.GetInt("voidX"), ore.GetInt("voidY"));
        }
        Server.Console.Run($"join {Realm}");
        var wonder = Server.Tables.Row(LandPlan.Ancient.Places, HolyCity).GetTree("pos");
        Server.Console.Run($"move {wonder.GetInt("x")} {wonder.GetInt("y") + 20}");
        // Read only now, because the move above has changed where the host's city stands.
        if (where == "city")
            return PlaceOf(host);
        if (where == "camp")
            return (Realm, wonder.GetInt("x"), wonder.GetInt("y") + 40);
        // The last one of them all has it then.
        while (host.Do("WorldwarAction.wonderView", "k", Realm, "wonderId", HolyCity).GetInt("status") == 0)
            Server.Console.Run($"contest {HolyCity}");
        // The last lord is in the host's alliance, so the wonder is held by the side that is to
        // defend it.
        Server.Console.Run($"win {HolyCity}");
        return (Realm, wonder.GetInt("x"), wonder.GetInt("y"));
    }

    static (int K, int X, int Y) PlaceOf(OtherLord lord) =>
        (lord.Player.State.GetInt("lord.k"), lord.Player.State.GetInt("lord.x"), lord.Player.State.GetInt("lord.y"));

    static (long Kills, long Merit) Book(OtherLord lord) =>
        (lord.Player.State.GetInt64("lord.kill_num"), lord.Player.State.GetInt64("ancientView.EXPLOIT"));

    /// <summary>
    /// Gives the first letter about a fight that is dated after the given time, opened, or null if
    /// there is none yet; the loop that waits for a fight relies on that null.
    /// </summary>
    static JsonTree? Report(OtherLord lord, long since) =>
        lord.Do("MailAction.getMailInfo", "type", (int)EnumEmailType.BattleEmail).GetTree("mail").Rows
            .FirstOrDefault(mail => mail.Row.GetInt("tp") == (int)ReportKind.Fight && mail.Row.GetInt64("date") > since) is { Id: { } id }
                ? lord.Do("MailAction.readMail", "mail", id).GetTree("content_arr") : null;

    /// <summary>
    /// Gives a lord 12000 soldiers at home, enough for three marches of one army, and a wall
    /// without traps.
    /// </summary>
    void Arm(OtherLord lord) => Server.InTurn(() =>
    {
        var state = Server.Players.Take(lord.Player).State;
        state.SetSubJsonTree("soldier_list", JsonTree.Create(Soldier, JsonTree.Create("soldier_id", Soldier, "sum", 3 * Army,
            "curnum", 3 * Army, "march", 0, "hurt", 0, "cnum", 0)));
        state.SetSubJsonTree("wall_data.traps_list", new());
    });

    /// <summary>
    /// Waits only for marches on their way out; those that stand somewhere or go home don't hold it
    /// up. It returns at once if there are none.
    /// </summary>
    void Arrive()
    {
        while (Out.Any(static march => march.Phase == MarchTo.MARCH_TO_OUT))
            Pass(Span.Minute);
    }

    /// <summary>
    /// Sends the given number of armies, 4000 soldiers each, with further pairs of names and values
    /// appended to the request. Any error the lord hears fails the test here, where the march was
    /// refused, and not later for want of a fight.
    /// </summary>
    static void Go(OtherLord lord, (int K, int X, int Y) place, MARCH_TP kind, int armies, params ReadOnlySpan<object?> more)
    {
        lord.Say(ZemMsgNo.REQ_MARCH_OUT, ["k", place.K, "x", place.X, "y", place.Y, "tp", (int)kind,
            "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", Soldier, "v", armies * Army) }), .. more]);
        Assert.Equal("", string.Join(' ', lord.Hear(ZemMsgNo.ACK_ERR).Select(static error => error.GetString("code"))));
    }
}

/*
 * Sends armies of four lords to whatever lies near them, brings about one ending while they are
 * out, and checks that nothing is left behind. The test takes the commands that begin a case and
 * the action that ends it from one table, and SendAll runs twice before the end so that the two
 * waves are at different points of their way. Closing times are read from the server's agenda, so
 * the commands that begin a case must have run first. The checks come after more than a week and a
 * restart.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>
/// Lands close, contests end and alliances part while armies of all kinds are out: those of a lord, of an ally and of an enemy.
/// </summary>
public sealed class EndingTests() : AlliedLordsTest(4)
{
    /// <summary>What comes round again and again, and must be planned after each end too.</summary>
    static readonly string[] s_chains = ["EmpireWar.Pass", "Wonders.Open", "Wonders.End"];

    /// <summary>How each begins, and what ends it. Realms close by themselves.</summary>
    static readonly Dictionary<string, (string[] Begin, Action<EndingTests> End)> s_endings = new()
    {
        ["ancient realm"] = (["join 90"], static test => test.PassUntil(test.CloseTime)),
        ["empire"] = (["empire start", "join 91"], static test => test.PassUntil(test.CloseTime)),
        ["mine war"] = (["mines start", "mines calm", "join 92"], static test => test.PassUntil(test.CloseTime)),
        ["war between kingdoms"] = (["war open"], static test => test.PassUntil(test.BackTime)),
        ["alliance battle"] = (["battle 6"], static test => test.Pass(2 * Span.Day)),
        ["wonder"] = (["contest"], static test => test.Server.Console.Run("contest")),
        ["rebels"] = (["events REBEL start", "rebels call"], static test => test.Server.Console.Run("events REBEL end")),
        ["boss"] = (["events WORLD_BOSS start"], static test => test.Server.Console.Run("events WORLD_BOSS end")),
        ["dissolved alliance"] = ([], static test => test.Lords[0].Do("GroupAction.doDismiss")),
        ["moved city"] = ([], static test => test.Server.Console.Run("move 60 150")),
        ["burnt city"] = ([], static test => test.Burn()),
        ["given up city"] = ([], static test =>
            test.Lords[1].Do("UserAction.delUser", "type", test.Server.Tables["delete_account"].GetKeys())),
        ["left alliance"] = ([], static test => test.Lords[1].Do("GroupAction.doQuit")),
        ["merged alliances"] = ([], static test => test.Merge()),
    };

    /// <summary>What comes by mail for it, once, to whoever was there.</summary>
    static readonly Dictionary<string, string> s_prizes = new()
    {
        ["empire"] = "empire_place_1_title", ["mine war"] = "mine_war_place_title", ["rebels"] = "rebels_place_title",
    };

    /// <summary>
    /// Each key of the table becomes a case of its own, so a new ending needs only an entry there.
    /// </summary>
    public static TheoryData<string> Endings => [.. s_endings.Keys];

    [Theory, MemberData(nameof(Endings))]
    public void All_come_home_and_it_goes_on(string what)
    {
        // The last lord quits his alliance first, which makes him the enemy of the other three.
        var (begin, end) = s_endings[what];
        Enemy.Do("GroupAction.doQuit");
        foreach (var command in begin)
            Log.Add($"{command}: {Server.Console.Run(command)}");
        if (what == "war between kingdoms")
            Lords.ForEach(GoToWar);
        // Taken after the beginning and before the end, so that it holds what the ending might
        // break.
        var chains = Chains;
        // These end at a fixed time, so the armies set out in the last hour. Ten minutes pass
        // between the waves, which leaves the second one fifty.
        if (what.Contains("realm") || what == "empire" || what == "war between kingdoms")
            PassUntil((what == "war between kingdoms" ? BackTime : CloseTime) - Span.Hour);
        if (what == "mine war")
            Pass(500);
        // The kinds belong to the lords in their order: the first calls a rally, his two allies
        // send help, the enemy scouts.
        SendAll(MARCH_TP.MARCH_TP_MASS_PUBLISH, MARCH_TP.MARCH_TP_HELP, MARCH_TP.MARCH_TP_HELP, MARCH_TP.MARCH_TP_SCOUT);
        Pass(10 * Span.Minute);
        SendAll(MARCH_TP.MARCH_TP_OCCUPY, MARCH_TP.MARCH_TP_MASS_JOIN, MARCH_TP.MARCH_TP_TRANSPORT, MARCH_TP.MARCH_TP_ATK_PLAYER);
        end(this);
        // From here to the login below nobody is connected, so the armies must come home without
        // their lords.
        Lords.ForEach(static lord => lord.Player.Gate?.End());
        // Two days, and as long as armies may stay somewhere.
        Pass(2 * Span.Day);
        Pass(Span.Week);
        // What was planned before must still be planned; more than that is allowed.
        Assert.Superset(chains, Chains);
        Restart();
        LogIn();
        // Turned into text so that a failure names the owner, kind and phase of each army that is
        // still out.
        Assert.Empty(Out.Select(static march => $"{march.Owner} {march.Kind} {march.Phase}"));
        // Exactly one such letter: none and two both fail. Endings without an entry are not asked
        // for any.
        if (s_prizes.TryGetValue(what, out var prize))
            Assert.Single(Lords[0].Do("MailAction.getMailInfo", "type", 0).GetTree("mail").Rows,
                mail => mail.Row.GetString("preview1.key") == prize);
        Assert.All(Lords.Select(static lord => lord.Player), static lord =>
        {
            Assert.Equal(EntryActions.Kingdom, lord.State.GetInt("lord.k"));
            // Nobody is marching, and the sum is made up of those at home and the hurt. With a sum
            // of 100, 90 at home and 10 hurt pass, while 90 and 5 fail.
            Assert.All(lord.State.GetSubJsonTreeList("soldier_list"), static kind => Assert.Equal(
                (0, kind.GetInt64("sum")), (kind.GetInt("march"), kind.GetInt64("curnum") + kind.GetInt64("hurt"))));
            Assert.DoesNotContain(lord.State.GetSubJsonTreeList("heroView.had"), static hero => hero.GetInt("march") != 0);
        });
    }

    OtherLord Enemy => Lords[^1];

    /// <summary>
    /// The time is left out, so an entry planned anew counts as the same. So is the part after the
    /// dot: an opening with k 1 and id 3 gives "Wonders 1 3", and so does the end that follows it.
    /// </summary>
    HashSet<string> Chains => [.. Server.Agenda.All
        .Where(static entry => s_chains.Contains(entry.Method) && !entry.Arguments.ContainsKey("since"))
        .Select(static entry => $"{entry.Method.Split('.')[0]} {entry.Arguments.GetString("k")} {entry.Arguments.GetString("id")}")];

    /// <summary>
    /// Looked up anew at each use. Max throws when nothing is planned, so a realm must be open.
    /// </summary>
    long CloseTime => Server.Agenda.All.Where(static entry => entry.Method == "Realms.Close").Max(static entry => entry.Time);

    long BackTime => Server.Agenda.All.Where(static entry => entry.Method == "MoveActions.BringHome").Max(static entry => entry.Time);

    /// <summary>
    /// The enemy has quit his alliance by now and must found one before there is anything to merge.
    /// </summary>
    void Merge()
    {
        Enemy.Do("GroupAction.create", "name", "One Foe", "shortName", "FOE", "img", "BAN1", "lang", "en");
        Enemy.Do("GroupAction.setMerge", "open", 1);
        // Both ids are read beforehand, since afterwards the first lord's group has the other id.
        var (own, other) = (GidOf(Lords[0]), GidOf(Enemy));
        Lords[0].Do("GroupAction.applyMerge", "gid", other, "leader_uidk", Enemy.Player.Key, "new_gid", other);
        Enemy.Do("GroupAction.agreeMerger", "gid", own);
        Assert.Equal(other, GidOf(Lords[0]));

        static string GidOf(OtherLord lord) => lord.Do("GroupAction.myGroup").GetString("group.gid");
    }

    void Burn()
    {
        // Walls are brought down to 10 before the command, and the hour afterwards gives the fire
        // time.
        Server.InTurn(() => Lords.ForEach(lord => Server.Players.Take(lord.Player).State.SetInt("wall_data.wall_info.hp", 10)));
        Server.Console.Run("burn");
        Pass(Span.Hour);
    }

    /// <summary>Each lord sends to all that is near whatever may go there, a few soldiers at a time.</summary>
    /// <param name="first">What each begins with, as nobody has enough armies for all.</param>
    void SendAll(params MARCH_TP[] first)
    {
        foreach (var (lord, begin) in Lords.Zip(first))
        {
            var city = lord.Player.State;
            lord.Hear(0);
            lord.Say(ZemMsgNo.REQ_MAP_GRID_LIST, "k", city["k"], "x", city["x"], "y", city["y"]);
            // The cities of the four lords come first. Of the map cells, one is kept for each type
            // and id, so that what fills several cells is tried once.
            var cells = Lords.Select(static lord => lord.Player.State).Concat(lord.Hear(ZemMsgNo.ACK_MAP_GRID_LIST)
                .SelectMany(static view => view.GetSubJsonTreeList("mapCellData")).DistinctBy(static cell => (cell["tp"], cell["info.id"])))
                .Select(static cell => (cell["x"], cell["y"])).ToList();
            // Where the first one helps others too, all are at home before their hosts are.
            var kinds = Enum.GetValues<MARCH_TP>().Where(kind => kind <= MARCH_TP.MARCH_TP_MINE_MINERAL && (lord != Lords[0]
                || kind is not (MARCH_TP.MARCH_TP_HELP or MARCH_TP.MARCH_TP_GARRISON or MARCH_TP.MARCH_TP_TRANSPORT))).ToList();
            // Goes round the kinds from the given one: A B C D beginning with C gives C D A B. A
            // beginning that is filtered out leaves the plain order.
            foreach (var kind in kinds.SkipWhile(kind => kind != begin).Concat(kinds.TakeWhile(kind => kind != begin)))
                foreach (var (x, y) in cells)
                {
                    // One more army out is the sign that the march was accepted. A refusal leads
                    // to the next cell, a success to the next kind.
                    var before = Out.Count();
                    SendFew(lord, kind, x, y);
                    if (Out.Count() > before)
                        break;
                }
        }
    }

    void SendFew(OtherLord lord, MARCH_TP kind, object? x, object? y)
    {
        // Scouts, carts and mineral marches go without soldiers and heroes, as Take(0) yields
        // none.
        var count = kind is MARCH_TP.MARCH_TP_SCOUT or MARCH_TP.MARCH_TP_TRANSPORT or MARCH_TP.MARCH_TP_MINE_MINERAL ? 0 : 1;
        var state = lord.Player.State;
        // Five go from a kind that has at least ten at home, so five or more stay. With 12 at
        // home, one march leaves 7, and the next must use another kind.
        var soldiers = state.GetSubJsonTreeList("soldier_list").Where(static row => row.GetInt("curnum") > 9).Take(count);
        var heroes = state.GetTree("heroView.had").Rows.Where(static hero => hero.Row.GetInt("march") == 0).Take(count);
        var call = Out.FirstOrDefault(static march => march.Kind == MARCH_TP.MARCH_TP_MASS_PUBLISH);
        // One message serves all kinds, so rally time, rally id and load are sent whatever the
        // kind. Without a rally the id is "1".
        lord.Say(ZemMsgNo.REQ_MARCH_OUT, "k", state["k"], "x", x, "y", y, "tp", (int)kind,
            "lastTime", Server.Tables["tolvar_aggregation"].GetInt("2"), "massId", call?.Id ?? "1",
            "resources", new List<JsonTree> { JsonTree.Create("k", "R", "v", Server.Tables["tolvar_rule"].GetInt("union_carry_limit")) },
            "formation", JsonTree.Create("soldier", soldiers.Select(static row => JsonTree.Create("k", row["soldier_id"], "v", 5)).ToList(),
                "hero", heroes.Select(static hero => JsonTree.Create("k", hero.Id, "v", 0)).ToList()));
    }
}

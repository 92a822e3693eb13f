/*
 * Runs treasure digs on two grounds, each known by the hoe it costs, and a store whose purchase
 * counts begin anew each turn. A dig request draws its finds, adds up what they bring, and only
 * then takes the hoes and gives the goods. The great treasure isn't kept as a sum: its size
 * follows from the time of the newest win, which WinsOf merges from the ground's record and from
 * wins worked out for neighbours. The player's notes hold his last pictures and his purchases.
 */
namespace Crownmere.Server;

/// <summary>Who has found the great treasure of a ground, the last one first.</summary>
public sealed class Ground : Record;

/// <summary>
/// Digging for treasure. A dig turns up five pictures, and the more are alike, the better. On each of the two grounds lies a great
/// treasure, which grows until a lord finds it.
/// </summary>
[Answers("TreasureAction")]
public sealed class DigActions(GameServer server) : ActionGroup(server)
{
    const string Hoe = "HOE", Wins = "wins", Last = "lastIconIdAry", Store = "dig_store", Turn = "turn", Bought = "num";
    const int MostDigs = 100, MostWins = 12, VeteranHoes = 120, VeteranGems = 400;

    /// <summary>A neighbour finds a great treasure each time that so many seconds have passed.</summary>
    const int Luck = 9 * Span.Hour;

    /// <summary>
    /// By hoe: the ground's key in views and in the player's notes, what its great treasure is paid
    /// in, the table of its finds, and the door that must be reached before digging.
    /// </summary>
    static readonly Dictionary<string, (string Place, string Prize, string Table, string Door)> s_grounds = new()
    {
        [Hoe] = ("default", "D", "mineral", "INDIAN_ARROWHEADS"),
        ["HOE1"] = ("advanced", "D_RED", "mineral_hight", "MINERAL_HIGHT"),
    };

    readonly Records<Ground> m_grounds = new(server, "ground");

    /// <summary>
    /// Counts whole refresh periods since the day the realm was born. With a refresh of 604800
    /// seconds, ten days give 864000 / 604800 = 1.
    /// </summary>
    int StoreTurn => (int)((Now - Server.Clock.DayOf(Server.Realm.Born)) / Rules.GetInt("red_store_refresh"));

    public override void MakeVeteran(Player player)
    {
        Calendar.Bring("WEEK_WABAO");
        player.Receive(JsonTree.Create(Hoe, VeteranHoes, "HOE1", VeteranHoes, "D_RED", VeteranGems));
    }

    public JsonTree? info(Player player, JsonTree request)
    {
        var view = new JsonTree();
        foreach (var (hoe, ground) in s_grounds)
            view[ground.Place] = View(player, hoe);
        return view;
    }

    /// <summary>Digs as often as there are hoes in the request. What is found alike is told once, with its number.</summary>
    public JsonTree? digTreasure(Player player, JsonTree request)
    {
        var (hoe, count) = (request.Id("id"), request.Count("num"));
        if (!s_grounds.TryGetValue(hoe, out var ground) || count > MostDigs
            || !DoorRules.IsReached(Server.Tables, player.State, ground.Door))
            throw new Refusal(Refusal.BadRequest);
        // Tested before anything is drawn, since the hoes are only taken after the loop.
        if (player.Count(hoe) < count)
            throw new Refusal(Refusal.NotEnough);
        var finds = Server.Tables[ground.Table].Values.OfType<JsonTree>()
            .SelectMany(static kind => kind.Values.OfType<JsonTree>()).ToList();
        // Keyed by picture and number alike, so equal finds share one entry, one layout of
        // pictures and one sum of goods.
        var turns = new Dictionary<string, JsonTree>();
        var all = new JsonTree();
        // Only a start value, which the first pass replaces. Later finds replace it only when more
        // are alike, so the first of equals stays.
        var best = finds[0];
        var isWin = false;
        for (var i = 0; i < count; i++)
        {
            var find = Lots.Draw(finds, Server.Chance);
            var (picture, same) = (find.GetString("picture_key"), find.GetInt("same"));
            if (!turns.TryGetValue($"{picture} {same}", out var turn))
                turns[$"{picture} {same}"] = turn = JsonTree.Create("num", 0, "item", new JsonTree(),
                    "pictureArr", Lay(finds, picture, same));
            turn.AddInt("num", 1);
            var isGreat = find.GetInt("great") == 1;
            // TakeGreat records the win at once, so a second great treasure in the same request
            // has had no time to grow and brings just the base amount.
            var reward = isGreat ? JsonTree.Create(ground.Prize, TakeGreat(player, hoe)) : find.GetSubJsonTree("reward")!;
            Part(turn, "item").AddNumberic(reward);
            all.AddNumberic(reward);
            (best, isWin) = (i == 0 || same > best.GetInt("same") ? find : best, isWin || isGreat);
        }
        var pictures = turns[$"{best.GetString("picture_key")} {best.GetInt("same")}"].GetStringList("pictureArr");
        // Must come before the call of View below, which merges this note into the answer.
        player.Notes[$"dig_{ground.Place}"] = JsonTree.Create(Last, pictures);
        List<JsonTree> changes = [player.Change(hoe, -count), .. player.Receive(all)];
        Report(player, Deed.Dig, hoe, count);
        var view = View(player, hoe);
        view.Merge(JsonTree.Create("winIconAry_list", turns.Values.ToList(), "isWinBig", isWin ? 1 : 0,
            "winPicture", best.GetInt("same") > 2 ? best.GetString("picture_key") : "", "syncItem", changes,
            "week", Group<DiggingWeek>().Standing(player)));
        return view;
    }

    /// <summary>
    /// The time told is the start of the next turn: in turn 1, with periods of seven days, it is
    /// day 14 after the realm's first day.
    /// </summary>
    public JsonTree? treasureStoreView(Player player, JsonTree request) => JsonTree.Create("store_num", TakeStore(player).Clone(),
        "store_time", Server.Clock.DayOf(Server.Realm.Born) + (StoreTurn + 1L) * Rules.GetInt("red_store_refresh"));

    public JsonTree? getTreasureStoreReward(Player player, JsonTree request)
    {
        // TakeStore begins a new count when the turn has changed, so the row's limit holds for one
        // turn and not for good.
        var (id, bought) = (request.Id("index"), TakeStore(player));
        var row = Server.Tables.Row("mineral_height_store", id);
        var changes = Group<Exchange>().Trade(player, JsonTree.Create(row.GetString("cost_item"), row["cost_num"]),
            JsonTree.Create(row.GetString("item"), row["num"]), bought, id, request.Count("num"), row.GetInt64("limit"));
        return JsonTree.Create("data", bought, "syncItem", changes);
    }

    static JsonTree Part(JsonTree tree, string name) => tree.GetSubJsonTree(name)!;

    /// <summary>What the player has bought since the store had new goods.</summary>
    JsonTree TakeStore(Player player)
    {
        // The default of -1 differs from turn 0, so a player without a note gets an empty one in
        // the first turn too.
        if (player.Notes.GetInt(Store + "." + Turn, -1) != StoreTurn)
            player.Notes[Store] = JsonTree.Create(Turn, StoreTurn, Bought, new JsonTree());
        return player.Notes.GetSubJsonTree($"{Store}.{Bought}")!;
    }

    /// <summary>Five pictures, so many of them alike and the others all different.</summary>
    List<string> Lay(List<JsonTree> finds, string picture, int same)
    {
        // A picture can stand in several finds, hence Distinct. The winning one is left out, or
        // more than the drawn number could be alike.
        var others = finds.ConvertAll(static find => find.GetString("picture_key")).Distinct().Where(other => other != picture).ToArray();
        Server.Chance.Shuffle(others);
        // With five cells and three alike, this takes three copies and two different others. The
        // shuffle before chose which others; the one after mixes their places.
        string[] cells = [.. Enumerable.Repeat(picture, same), .. others.Take(EventSizes.DigCells - same)];
        Server.Chance.Shuffle(cells);
        return [.. cells];
    }

    JsonTree View(Player player, string hoe)
    {
        var wins = WinsOf(hoe);
        var view = JsonTree.Create("jackPot", Great(wins[0].Time), "playInfo", wins.ConvertAll(win =>
        {
            var lord = Group<ArmyReports>().Describe(win.Lord);
            return JsonTree.Create("head", lord["head"], "playId", win.Lord.Key, "p_head", lord["p_head"], "headBox", lord["headBox"],
                "lordShow", lord["lordShow"], "playUnionName", lord["g_shortname"], "userName", win.Lord.Name,
                "playWinTime", win.Time, "playWinAmount", win.Amount);
        }));
        view.Merge(player.Notes.GetTree("dig_" + s_grounds[hoe].Place));
        return view;
    }

    long TakeGreat(Player player, string hoe)
    {
        // Worked out before the win is recorded; afterwards the newest win would be Now and the
        // growth zero.
        var amount = Great(WinsOf(hoe)[0].Time);
        var ground = m_grounds.Find(hoe) is { } known ? m_grounds.Take(known) : m_grounds.Create(hoe);
        ground.State[Wins] = ground.State.GetSubJsonTreeList(Wins).Prepend(JsonTree.Create("uid", player.Id, "time", Now, "num", amount))
            .Take(MostWins).ToList();
        Announce(Server.Players.Present, player, hoe, amount);
        return amount;
    }

    /// <summary>Tells a player who of the server's lords has found a great treasure since a time.</summary>
    internal void AnnounceSince(long time, Player listener)
    {
        // Looks only at the newest win of the first ground, and only when its finder has no
        // account. TakeGreat announces the wins of players itself.
        if (WinsOf(Hoe)[0] is { Lord.HasAccount: false } win && win.Time > time)
            Announce([listener], win.Lord, Hoe, win.Amount);
    }

    static void Announce(IEnumerable<Player> listeners, Player lord, string hoe, long amount) => NoticeActions.Publish(listeners,
        NoticeKind.TreasureFound, "str", lord.Name, "str", $"{amount}", "res_id", s_grounds[hoe].Prize);

    /// <summary>It grows with the time since somebody has found it.</summary>
    long Great(long since) => Rules.GetInt64("mineral_great") + Math.Max(0, Now - since) / Rules.GetInt("mineral_growth");

    /// <summary>Those of players are kept; those of neighbours follow from the time.</summary>
    List<(Player Lord, long Time, long Amount)> WinsOf(string hoe)
    {
        var lords = Neighbours.Elders;
        var kept = m_grounds.Find(hoe)?.State.GetSubJsonTreeList(Wins) ?? [];
        // Gives one win for each of the last twelve spans of nine hours, so the list is never
        // empty and callers may read its first entry. At Now = 100000 the span is 100000 / 32400 =
        // 3, and the wins lie at 97200, 64800 and so on.
        var theirs = Enumerable.Range(0, MostWins).Select(i =>
        {
            // Luck hangs on the span's number, so a past win keeps its finder from call to call.
            // The hoe's length, 3 or 4, shifts it so that the grounds differ.
            var luck = Server.Realm.LuckOf(Now / Luck - i + hoe.Length);
            var time = (Now / Luck - i) * Luck;
            // Now cancels out inside Great, which leaves a growth time between a quarter of a span
            // and a whole one. The amount of a past win thus doesn't grow on.
            return (luck.Pick(lords), time, Great(Now - luck.Next(Luck / 4, Luck)));
        });
        return [.. kept.Select(win => (Server.Players.Find(win.GetString("uid"))!, win.GetInt64("time"), win.GetInt64("num")))
            .Concat(theirs).OrderByDescending(static win => win.Item2).Take(MostWins)];
    }
}

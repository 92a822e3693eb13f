using System.Globalization;

namespace Crownmere.Server;

/// <summary>
/// The war between kingdoms. For a day and a half its lords may move their cities into the enemy's land; what they do there brings points
/// to them, to their alliance and to their kingdom.
/// </summary>
[Answers("CrossWarAction")]
public sealed class CrossWarActions(GameServer server) : TimedEvent(server, Event)
{
    internal const string Event = "CROSS_WAR";

    const string View = "crossWarView", Score = "score", Rested = "war_rest";

    /// <summary>How far the war is, its "status".</summary>
    const int NotOpen = 1, Fighting = 2, Over = 3;

    /// <summary>What the best lord of the server earns in a whole war.</summary>
    const long Best = 6000;

    const int Scatter = 60;

    JsonTree Rules => Server.Tables["tolvar_rule"];

    Round War => Group<CalendarActions>().RoundOf(Event)!;

    long OpenTime => War.Start + Rules.GetInt64("cross_war_prepare");

    long BackTime => War.End + Rules.GetInt64("cross_war_stay");

    /// <summary>The kingdoms that go to war: all whose lords can reach each other.</summary>
    List<int> Kingdoms => [.. Group<Kingdoms>().Numbers.Where(k => Server.Tables["kingdom"].GetInt($"{k}.is_at_war") == 1)];

    /// <summary>Tells a lord when the war comes closer.</summary>
    public override void Settle(Player player)
    {
        base.Settle(player);
        if (!player.HasAccount)
            return;
        var (known, now) = (player.State.GetSubJsonTree(View), Describe(player));
        if (known?.GetInt64("open_time") == now.GetInt64("open_time") && known.GetInt("status") == now.GetInt("status"))
            return;
        player.State[View] = now;
        player.Tell(View, now);
    }

    /// <summary>The task's points for what a lord does while the kingdoms fight.</summary>
    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (Now < OpenTime || PlayOf(player) is not { } book)
            return;
        foreach (var (id, value) in Server.Tables["cross_war_task"])
            if (value is JsonTree task && task.GetInt("deed") == (int)deed && (task.GetInt("abroad") == 0 || IsAbroad(player)))
                book.AddInt64(Score, PointsOf(Part(Part(book, "rest"), id), task.GetSubJsonTree(Score)!, what, count));
    }

    public JsonTree? infoView(Player player, JsonTree request)
    {
        player.State[View] = Describe(player);
        return player.State.GetSubJsonTree(View)!.Clone();
    }

    public JsonTree? crossPersonalAct(Player player, JsonTree request) => JsonTree.Create(Score, PointsOf(player));

    public JsonTree? crossGroupAct(Player player, JsonTree request) => JsonTree.Create(Score,
        PointsOf(Group<Alliances>().Of(player) ?? throw new Refusal("msg_clan_tips1")));

    /// <summary>Who has done most in it, by "type": the kingdoms (1 and 2), the lords (3 and 4) or the alliances (5 to 7).</summary>
    public JsonTree? rankCrossList(Player player, JsonTree request)
    {
        var (type, k) = (request.Number("type"), request.OptionalId("k"));
        if (Now < War.Start)
            return Contest.Reply([], static _ => false);
        var home = MoveActions.HomeOf(player);
        return type switch
        {
            1 or 2 => Contest.Reply(Sort(Kingdoms.Select(kid => JsonTree.Create("kid", kid, "name", Server.Tables["kingdom"].GetString($"{kid}.name"),
                "num", PointsOf(kid)))), row => row.GetInt("kid") == home),
            3 or 4 => Contest.Reply([.. Group<Contest>().Rank(Lords.Where(lord => (k == "" || $"{MoveActions.HomeOf(lord)}" == k)
                && PointsOf(lord) > 0), PointsOf).Select(Number)], row => row.GetString("uid") == player.Key),
            _ => Contest.Reply(Sort(Group<Alliances>().All.Where(alliance => PointsOf(alliance) > 0 && (k is "" || alliance.State.GetString("s_id") == k))
                .Select(alliance => JsonTree.Create("gid", alliance.Id, "g_name", alliance.State["g_name"], "gName", alliance.State["g_name"],
                    "g_s_name", alliance.State["g_s_name"], "gSName", alliance.State["g_s_name"], "g_img", alliance.State["g_img"],
                    "kid", alliance.State["s_id"], "num", PointsOf(alliance)))), row => row.GetString("gid") == Group<Alliances>().Of(player)?.Id),
        };

        static JsonTree Number(JsonTree row)
        {
            row["num"] = row[Score];
            return row;
        }

        static List<JsonTree> Sort(IEnumerable<JsonTree> rows) => [.. rows.OrderByDescending(static row => row.GetInt64("num")).Select((row, i) =>
        {
            (row["rank"], row[Score]) = (i + 1, row["num"]);
            return row;
        })];
    }

    /// <summary>Into an enemy's land, where there is room.</summary>
    public void REQ_MOVE_RAND_IN_BATTLE_K(Player player, JsonTree message)
    {
        var k = message.Number("k");
        TakeBook(player);
        if (Now < OpenTime || Now >= War.End || !Kingdoms.Contains(k) || k == MoveActions.HomeOf(player) || k == Castles.Place(player).K
            || player.Notes.GetInt64(Rested) > Now)
            throw new Refusal(Refusal.BadRequest);
        var (x, y) = Group<Castles>().Nearest(k, Castles.StartX + Server.Chance.Next(-Scatter, Scatter), Castles.StartY + Server.Chance.Next(-Scatter, Scatter));
        Group<MoveActions>().GoToWar(player, k, x, y, BackTime, message);
    }

    public void REQ_MOVE_OUT_BATTLE_K(Player player, JsonTree message)
    {
        if (!IsAbroad(player))
            throw new Refusal(Refusal.BadRequest);
        player.Notes[Rested] = Now + Rules.GetInt64("cross_war_rest");
        Group<MoveActions>().GoBack(player);
    }

    [Command("prepare|open|end|over: takes the war between kingdoms to that moment")]
    public string war(string arguments)
    {
        if (War.Start > Now || Moment() < Now)
            Group<CalendarActions>().events(Event + " start");
        Group<CalendarActions>().Advance(Event, Moment() - Now);
        foreach (var player in Server.Players.TakePresent())
        {
            Settle(player);
            if (IsAbroad(player) && Now >= War.End)
                Group<MoveActions>().GoBack(player);
        }
        return $"{War}";

        long Moment() => arguments switch { "open" => OpenTime, "end" => War.End, "over" => War.Gone, _ => War.Start };
    }

    /// <summary>Writes into a kingdom's record when it fights.</summary>
    internal void Describe(JsonTree kingdom)
    {
        if (kingdom.GetInt("is_at_war") == 1)
            (kingdom["crossWarSTime"], kingdom["crossWarETime"]) = (OpenTime, War.End);
    }

    /// <summary>Whether a lord's city stands in an enemy's land.</summary>
    internal bool IsAbroad(Player player) =>
        MoveActions.LeftFor(player) is not null && Kingdoms.Contains(Castles.Place(player).K) && MoveActions.HomeOf(player) != Castles.Place(player).K;

    IEnumerable<Player> Lords => Server.Players.All.Concat(Group<Neighbours>().All).Distinct().Where(lord => Kingdoms.Contains(MoveActions.HomeOf(lord)));

    /// <summary>Lords of the server earn theirs by the clock.</summary>
    long PointsOf(Player lord) => lord.HasAccount ? BookOf(lord)?.GetInt64(Score) ?? 0
        : Contest.ScoreOf(lord, Best, War.Number, (Now - OpenTime) / (double)(War.End - OpenTime));

    long PointsOf(Alliance alliance) => Group<Alliances>().Members(alliance).Sum(PointsOf);

    /// <summary>In far kingdoms more lords fight than are known here.</summary>
    long PointsOf(int k) => Lords.Where(lord => MoveActions.HomeOf(lord) == k).Sum(PointsOf)
        + (k == EntryActions.Kingdom ? 0 : (long)(Best * (k % 5 + 8) * Math.Clamp((Now - OpenTime) / (double)(War.End - OpenTime), 0, 1)));

    /// <summary>A step names a level, or how many of a thing bring its points. What is left of those counts next time.</summary>
    static long PointsOf(JsonTree rest, JsonTree score, string what, long count)
    {
        if (score.ContainsKey(what))
            return count * score.GetInt64(what);
        if (score.GetKeys() is not [var step] || !long.TryParse(step, NumberStyles.None, CultureInfo.InvariantCulture, out var each))
            return 0;
        var all = rest.GetInt64("count") + count;
        rest["count"] = all % each;
        return all / each * score.GetInt64(step);
    }

    JsonTree Describe(Player player)
    {
        var (war, home) = (War, MoveActions.HomeOf(player));
        var isPart = Kingdoms.Contains(home);
        var view = JsonTree.Create("status", !isPart ? 0 : Now < OpenTime ? NotOpen : Now < war.End ? Fighting : Over, "pre_kid", home,
            "pk_arr", isPart ? Kingdoms : [], "pre_time", war.Start, "open_time", OpenTime, "end_time", war.End, "back_time", BackTime,
            "total_open_time", war.Start, "total_end_time", war.Gone, "back_cd", player.Notes.GetInt64(Rested), "section", 1,
            "centre_area_ids", Rules.GetStringList("cross_war_areas"));
        var standing = new JsonTree();
        if (Now >= OpenTime)
            foreach (var k in Kingdoms)
                standing[$"{k}"] = JsonTree.Create(Score, PointsOf(k), "kill", PointsOf(k) * 7, "win", 0, "wonder_big", 0, "wonder_middle", 0, "wonder_temple", 0);
        if (Now >= war.End)
            standing.SetInt($"{Kingdoms.MaxBy(PointsOf)}.win", 1);
        view["pk_stat"] = standing;
        return view;
    }
}

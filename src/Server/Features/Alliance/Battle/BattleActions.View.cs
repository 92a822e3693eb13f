namespace Crownmere.Server;

/// <remarks>What players see of the battle, and the raid, for which a city may move to the opponents' kingdom.</remarks>
public sealed partial class BattleActions
{
    const string State = "UnionBattle";

    /// <summary>The client opens its doors and lights its red dots before it asks.</summary>
    public override void Greet(Player player, JsonTree info) => info[State] = Own(player);

    public JsonTree? view(Player player, JsonTree request)
    {
        var view = Own(player);
        if (Alliances.Of(player) is not { } alliance || League.DuelOf(alliance) is not { } duel)
        {
            if (League.Today > BattleRules.RaidDay)
                view.SetInt("times.fn", BattleRules.Waits);
            return view;
        }
        var season = League.Season;
        var sides = new JsonTree();
        var days = new JsonTree();
        var opponent = Alliances.Find(duel.Other(alliance.Id))!;
        foreach (var side in new[] { alliance, opponent })
            sides[side.Id] = Describe(side, League.PointsNow(duel, side));
        foreach (var day in duel.Days.GetKeys())
            days[day] = Describe(duel, duel.Days.GetSubJsonTree(day)!);
        if (League.Today <= BattleRules.RaidDay)
            days[$"{League.Today}"] = JsonTree.Create("vs", Points(duel, gid => sides.GetInt64($"{gid}.{Score}")));
        var tier = season.Tiers.GetInt(alliance.Id);
        view.Merge(JsonTree.Create("battle_data", sides, "everyDay_data", days, "isUnionLeague", tier > 0, "union_dan", Math.Max(1, tier),
            "def_gid", opponent.Id, "def_kid", sides.GetInt(opponent.Id + ".pos.k")));
        return view;
    }

    /// <summary>The alliances of the same tier, and how all weeks of the season have gone.</summary>
    public JsonTree? leagueView(Player player, JsonTree request)
    {
        var season = League.Season;
        var alliance = Alliances.Of(player) ?? throw new Refusal("msg_join_Clan");
        var tier = season.Tiers.GetInt(alliance.Id);
        var list = new JsonTree();
        var weeks = new JsonTree();
        var moves = League.Moves(tier);
        var standings = tier > 0 ? League.Standings(season, tier) : [];
        foreach (var (i, one) in standings.Index())
        {
            var card = Card(one);
            card.Merge(JsonTree.Create("gid", one.Id, "rank", i + 1, "up", i < moves.Up ? 1 : i >= standings.Count - moves.Down ? 2 : 0));
            list[one.Id] = card;
        }
        for (var week = 1; week <= League.Week; week++)
        {
            var matches = new JsonTree();
            foreach (var duel in season.Duels(week).Where(duel => duel.Sides.TrueForAll(list.ContainsKey)))
                matches[$"{matches.Count + 1}"] = Match(duel, League.IsOver(season, week));
            weeks[$"{week}"] = matches;
        }
        return JsonTree.Create("union_list", list, "week_pk_list", weeks, "week_score", League.DaysWon(season, alliance.Id));
    }

    /// <summary>Takes a city to the opponents' kingdom for the raid.</summary>
    public void REQ_MOVE_IN_UNION_BATTLE(Player player, JsonTree message)
    {
        var k = message.Number("k");
        var alliance = Alliances.Of(player) ?? throw new Refusal("msg_join_Clan");
        if (League.Today != BattleRules.RaidDay || League.DuelOf(alliance) is not { } duel || k == Castles.Place(player).K
            || k != PlaceOf(Alliances.Find(duel.Other(alliance.Id))!).K)
            throw new Refusal(Refusal.BadRequest);
        if (alliance.Members.GetInt64(player.Id + ".join_time") >= League.Round.StartOf(BattleRules.RaidDay))
            throw new Refusal("allianzeBattlelianm");
        if (player.State.GetInt64("crazy_endtime") > Now)
            throw new Refusal("allianzeBattle_incraze");
        Group<MoveActions>().Visit(player, k, message.Number("x"), message.Number("y"), League.Round.End);
        TellPlace(player);
    }

    public void REQ_MOVE_OUT_UNION_BATTLE(Player player, JsonTree message)
    {
        if (LeftForRaid(player) is null)
            throw new Refusal(Refusal.BadRequest);
        Group<MoveActions>().GoBack(player);
        TellPlace(player);
    }

    /// <summary>Where a city stood that is away for the raid. Another war keeps it away until another time.</summary>
    JsonTree? LeftForRaid(Player player) =>
        MoveActions.LeftFor(player) is { } home && home.GetInt64(MoveActions.Until) == League.Round.End ? home : null;

    void TellPlace(Player player)
    {
        var news = new JsonTree();
        foreach (var (name, place) in Places(player))
            news["union_battle_" + name] = place;
        player.Push(ZemMsgNo.ACK_MOVE_IN_IN_UNION_BATTLE, news);
    }

    /// <summary>Where a city came from for the raid, and where it stands; nothing for one that is at home.</summary>
    JsonTree Places(Player player)
    {
        if (LeftForRaid(player) is not { } home)
            return new();
        var (k, x, y) = Castles.Place(player);
        return JsonTree.Create("pre_pos", JsonTree.Create("k", home["k"], "x", home["x"], "y", home["y"]),
            "cur_pos", JsonTree.Create("k", k, "x", x, "y", y));
    }

    /// <summary>The player's own part, for which nothing needs to be known of other alliances.</summary>
    JsonTree Own(Player player)
    {
        var today = BookOf(player)?.GetSubJsonTree(Today) ?? JsonTree.Empty;
        var view = JsonTree.Create("times", Times(player), Score, today.GetInt64(Score),
            "get_box", today.GetSubJsonTree(Boxes)?.Clone() ?? new(),
            "hide_battle", 0, "isUnionLeague", false, "union_dan", 1, "def_kid", 0, "def_gid", 0);
        view.Merge(Places(player));
        if (view.ContainsKey("cur_pos"))
            view["def_kid"] = view.GetInt("cur_pos.k");
        Group<FieldHospitalActions>().Describe(player, view);
        return view;
    }

    JsonTree Times(Player player)
    {
        var round = League.Round;
        var day = League.Today;
        var isRaid = day == BattleRules.RaidDay;
        return JsonTree.Create("weekNumber", day, "fn", isRaid ? BattleRules.Raids : BattleRules.Plays,
            "end_time", round.End, "day_et", round.StartOf(day + 1), "league_week", League.Week,
            "league_round", round.Number / BattleRules.Weeks + 1, "league_st", round.Start,
            "league_et", round.Gone, "league_open", Alliances.Of(player) is null ? 0 : 1, "battle_status", isRaid ? 1 : 0);
    }

    /// <summary>An alliance in its battle, with the one who has done the most today.</summary>
    JsonTree Describe(Alliance alliance, List<(Player Lord, long Points)> points)
    {
        var (k, x, y) = PlaceOf(alliance);
        var side = Group<ArmyReports>().Describe(points.Count > 0 ? points[0].Lord : Neighbours.Get(alliance.LeaderId));
        side.Merge(Card(alliance));
        side.Merge(JsonTree.Create(Score, points.Sum(static one => one.Points), "pos", JsonTree.Create("k", k, "x", x, "y", y)));
        return side;
    }

    /// <summary>A day that is over, with the best of those who have won it.</summary>
    JsonTree Describe(Duel duel, JsonTree day)
    {
        var (winner, best) = (day.GetString("gid"), day.GetString("best"));
        var entry = best == "" ? new() : Group<ArmyReports>().Describe(Neighbours.Get(best));
        entry.Merge(JsonTree.Create("gid", winner, "gSName", Alliances.Find(winner)?.State.GetString("g_s_name"),
            "vs", Points(duel, gid => day.GetInt64("vs." + gid))));
        return entry;
    }

    JsonTree Points(Duel duel, Func<string, long> pointsOf)
    {
        var points = new JsonTree();
        foreach (var gid in duel.Sides)
            points[gid] = JsonTree.Create("gSName", Alliances.Find(gid)?.State.GetString("g_s_name"), Score, pointsOf(gid));
        return points;
    }

    JsonTree Match(Duel duel, bool isOver)
    {
        var (match, leader) = (new JsonTree(), duel.Leader(League.Worth));
        foreach (var gid in duel.Sides)
        {
            match[gid] = JsonTree.Create(Score, duel.Total(gid, League.Worth));
            if (isOver)
                match.SetInt(gid + ".win", gid == leader ? 1 : 0);
        }
        return match;
    }

    /// <summary>An alliance's names and its banner. It belongs to the kingdom in which its leader lives.</summary>
    JsonTree Card(Alliance alliance) =>
        JsonTree.Create("gSName", alliance.State["g_s_name"], "gName", alliance.State["g_name"], "g_img", alliance.State["g_img"],
        "gKid", MoveActions.HomeOf(Neighbours.Get(alliance.LeaderId)));

    /// <summary>Where an alliance is looked for in a raid.</summary>
    (int K, int X, int Y) PlaceOf(Alliance alliance) => Castles.Place(Neighbours.Get(alliance.LeaderId));
}

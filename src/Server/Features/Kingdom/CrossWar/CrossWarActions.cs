namespace Crownmere.Server;

/// <summary>
/// The war between kingdoms. For a day and a half its lords may move their cities into the enemy's land; what they do there brings points
/// to them, to their alliance and to their kingdom.
/// </summary>
[Answers("CrossWarAction")]
public sealed partial class CrossWarActions(GameServer server) : TimedEvent(server, Event), ISharedByAllies
{
    internal const string Event = "CROSS_WAR";

    const string View = "crossWarView", Score = "score", Parted = "parted", Left = "left", Rested = "war_rest";

    /// <summary>Where the world has how the kingdoms stood when the fighting was over, by the numbers of the wars.</summary>
    const string Results = "wars";

    /// <summary>What the best lord of the server earns in a whole war.</summary>
    const long Best = 6000;

    /// <summary>So many soldiers fall for each point.</summary>
    const int Fallen = 7;

    const int Near = 3, Far = 3;

    /// <summary>So far from a player's city his enemies set up theirs, in steps.</summary>
    const int CampsFrom = 16, CampsTo = 48;

    /// <summary>The rankings of lords that begin with the player's kingdom, and that are of his alliance alone.</summary>
    const int HomeFirst = 3, OwnAlliance = 5;

    /// <summary>A war by its number, and how much of its fighting is over, from 0 to 1.</summary>
    readonly record struct Course(int Number, double Done);

    Round War => Calendar.RoundOf(Event)!;

    long OpenTime => War.Start + Rules.GetInt64("cross_war_prepare");

    long BackTime => War.End + Rules.GetInt64("cross_war_stay");

    /// <summary>The kingdoms that go to war: all whose lords can reach each other.</summary>
    List<int> Sides => [.. Kingdoms.Numbers.Where(k => Server.Tables["kingdom"].GetInt($"{k}.is_at_war") == 1)];

    /// <summary>Tells a lord when the war comes closer.</summary>
    public override void Settle(Player player)
    {
        base.Settle(player);
        if (!player.HasAccount)
            return;
        if (Now >= War.End)
            Conclude(War.Number);
        if (Now >= War.End && BookOf(player) is { } book)
            PayPrizes(player, book);
        if (player.State.GetSubJsonTree(View) is not { } known
            || known.GetInt64("open_time") != OpenTime || known.GetEnum<CrossStatus>("status") != StatusOf(player))
            player.State[View] = Describe(player);
    }

    /// <summary>The task's points for what a lord does while the kingdoms fight.</summary>
    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (Now < OpenTime || PlayOf(player) is not { } book)
            return;
        foreach (var (id, task) in Server.Tables["cross_war_task"].Rows)
            if (task.GetInt("deed") == (int)deed && (task.GetInt("abroad") == 0 || IsAbroad(player)))
                book.AddInt64(Score, PointsOf(Part(Part(book, "rest"), id), task.GetSubJsonTree(Score)!, what, count));
    }

    public JsonTree? infoView(Player player, JsonTree request)
    {
        player.State[View] = Describe(player);
        return player.State.GetSubJsonTree(View)!.Clone();
    }

    public JsonTree? crossPersonalAct(Player player, JsonTree request) => JsonTree.Create(Score, PointsOf(player, Present),
        "reward_list", JsonTree.Create(WarPrizes.LoversAim, PrizeOf(player, Personal, "reward_" + WarPrizes.LoversAim)?.Clone()));

    public JsonTree? crossGroupAct(Player player, JsonTree request) => JsonTree.Create(Score,
        Alliances.Of(player) is null ? throw new Refusal("msg_clan_tips1") : PointsOfAllies(player, Present));

    /// <summary>
    /// Who has done most in it, by "type": the kingdoms (1 and 2), the lords (3 and 4), those of the player's alliance (5)
    /// or the alliances.
    /// </summary>
    public JsonTree? rankCrossList(Player player, JsonTree request)
    {
        var (home, alliance) = (MoveActions.HomeOf(player), Alliances.Of(player)?.Id);
        var reply = Contest.Reply(Rank(player, request.Number("type"), request.OptionalId("k")), row =>
            row.ContainsKey("uidk") ? row.GetString("uidk") == player.Key
            : row.ContainsKey("gid") ? row.GetString("gid") == alliance : row.GetInt("kid") == home);
        (reply["s_time"], reply["e_time"]) = (OpenTime, War.End);
        return reply;
    }

    /// <summary>Into an enemy's land, close to one of its lords.</summary>
    public void REQ_MOVE_RAND_IN_BATTLE_K(Player player, JsonTree message)
    {
        var k = message.Number("k");
        TakeBook(player);
        if (Now < OpenTime || Now >= War.End || !Sides.Contains(k) || k == MoveActions.HomeOf(player) || k == Castles.Place(player).K
            || player.Notes.GetInt64(Rested) > Now)
            throw new Refusal(Refusal.BadRequest);
        var lords = Neighbours.AtHome(k);
        var places = lords.OrderBy(_ => Server.Chance.Next())
            .Select(lord => (Home: Castles.Place(lord), Free: Castles.FreePlaceNear(lord, Near, Far))).ToList();
        // Not every lord has room beside him.
        var (_, x, y) = places.FirstOrDefault(static place =>
            Math.Abs(place.Free.X - place.Home.X) <= Far && Math.Abs(place.Free.Y - place.Home.Y) <= Far, places[0]).Free;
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
            Calendar.events(Event + " start");
        Calendar.Advance(Event, Moment() - Now);
        foreach (var player in Server.Players.TakePresent())
        {
            Settle(player);
            if (IsAbroad(player) && (Now < War.Start || Now >= War.End))
                Group<MoveActions>().GoBack(player);
        }
        return $"{War}";

        long Moment() => arguments switch { "open" => OpenTime, "end" => War.End, "over" => War.Gone, _ => War.Start };
    }

    /// <summary>Who leads each ranking of the hall of fame; nobody before the first point.</summary>
    internal JsonTree Leaders(Player player)
    {
        var leaders = new JsonTree();
        for (var type = 1; type <= OwnAlliance; type++)
            if (Rank(player, type, type == HomeFirst ? $"{MoveActions.HomeOf(player)}" : "") is [var best, ..] && best.GetInt64("num") > 0)
                leaders[$"{type}"] = best;
        return leaders;
    }

    /// <summary>Writes into a kingdom's record when it fights.</summary>
    internal void Describe(JsonTree kingdom)
    {
        if (kingdom.GetInt("is_at_war") == 1)
            (kingdom["crossWarSTime"], kingdom["crossWarETime"]) = (OpenTime, War.End);
    }

    /// <summary>Whether a kingdom fights now.</summary>
    internal bool IsAtWar(int k) => OpenTime <= Now && Now < War.End && Sides.Contains(k);

    /// <summary>Whether a lord's city stands in an enemy's land.</summary>
    internal bool IsAbroad(Player player) =>
        MoveActions.LeftFor(player) is not null && Sides.Contains(Castles.Place(player).K)
            && MoveActions.HomeOf(player) != Castles.Place(player).K;

    /// <summary>The lords of the server who come from another kingdom of the war than a player.</summary>
    internal List<Player> Enemies(Player player) => [.. Sides.Where(k => k != MoveActions.HomeOf(player))
        .SelectMany(Neighbours.Of)];

    /// <summary>Lets a lord of the server come to where a player is, and stay until the war is over.</summary>
    internal void Follow(Player lord, Player player)
    {
        if (Castles.Place(lord).K == Castles.Place(player).K)
            return;
        // He may also be in a realm, where lords fight at the same time.
        if (MoveActions.LeftFor(lord) is not null || Group<Realms>().IsRealm(Castles.Place(lord).K))
            Group<MoveActions>().GoBack(lord);
        var (k, x, y) = Castles.FreePlaceNear(player, CampsFrom, CampsTo);
        if (Castles.Place(lord).K != k)
            Group<MoveActions>().Visit(lord, k, x, y, War.End);
    }

    IEnumerable<Player> Lords =>
        Sides.SelectMany(Neighbours.Of).Concat(Server.Players.WithAccount.Where(lord => Sides.Contains(MoveActions.HomeOf(lord))));

    Course Present => new(War.Number, Math.Clamp((Now - OpenTime) / (double)(War.End - OpenTime), 0, 1));

    Round RoundOf(Course war) =>
        War.Earlier(war.Number, Server.Tables["event_schedule"].GetInt64(Event + ".every") * Span.Day);

    Effort EffortOf(Course war) => new(Best, RoundOf(war), war.Done, lord => BookOf(lord, war.Number)?.GetInt64(Score) ?? 0,
        lord => BookOf(lord, war.Number)?.GetTree(Left) ?? JsonTree.Empty);

    long PointsOf(Player lord, Course war) => Group<KingdomContest>().ScoreOf(lord, EffortOf(war));

    long PointsOf(Alliance alliance, Course war) => Group<KingdomContest>().ScoreOf(alliance, EffortOf(war));

    /// <summary>What a player and his allies have won, or had won before he lost them.</summary>
    long PointsOfAllies(Player player, Course war) => Math.Max(BookOf(player)?.GetInt64(Parted) ?? 0,
        Alliances.Of(player) is { } alliance ? PointsOf(alliance, war) : 0);

    void ISharedByAllies.Keep(Player member, Alliance alliance)
    {
        if (PlayOf(member) is { } book)
            book[Parted] = PointsOfAllies(member, Present);
    }

    void ISharedByAllies.Part(Player player, Alliance alliance)
    {
        foreach (var book in BooksOf(player))
            book[Left] = Group<KingdomContest>().Leave(player, alliance, EffortOf(new(book.GetInt(Number), 1)));
    }

    void ISharedByAllies.GoOver(Player player, Alliance from, Alliance to) => BookOf(player)?.GetSubJsonTree(Left)?.Remove(from.Id);

    long PointsOf(int k, Course war) => Server.Realm.State.GetSubJsonTree($"{Results}.{war.Number}") is { } result
        ? result.GetInt64($"{k}") : Group<KingdomContest>().ScoreOf(k, Sides.Count - 1, EffortOf(war), Sides);

    /// <summary>The fighting is over. Whatever lords do later, all read the same result, and each is paid for it when he comes.</summary>
    void Conclude(int war)
    {
        if (Server.Realm.State.GetSubJsonTree($"{Results}.{war}") is not null)
            return;
        var result = new JsonTree();
        foreach (var k in Sides)
            result[$"{k}"] = PointsOf(k, new(war, 1));
        Server.TakeRealm().State.SetSubJsonTree($"{Results}.{war}", result);
    }

    /// <summary>A step names a level, or how many of a thing bring its points. What is left of those counts next time.</summary>
    static long PointsOf(JsonTree rest, JsonTree score, string what, long count)
    {
        if (score.ContainsKey(what))
            return count * score.GetInt64(what);
        if (score.GetKeys() is not [var step] || step.ToInt64() is not { } each)
            return 0;
        var all = rest.GetInt64("count") + count;
        rest["count"] = all % each;
        return all / each * score.GetInt64(step);
    }

    /// <param name="k">Only those of one kingdom; "" for all.</param>
    List<JsonTree> Rank(Player player, int type, string k) => Now < War.Start ? [] : type switch
    {
        1 or 2 => Contest.Number(Sides.Select(RowOf)),
        HomeFirst or 4 => Group<Contest>().RankLords(Lords.Where(lord => k == "" || $"{MoveActions.HomeOf(lord)}" == k),
            lord => PointsOf(lord, Present)),
        OwnAlliance => Alliances.Of(player) is { } own
            ? Group<Contest>().RankLords(Alliances.Members(own), lord => PointsOf(lord, Present)) : [],
        _ => Group<Contest>().RankAlliances(alliance =>
            k == "" || alliance.State.GetString("s_id") == k ? PointsOf(alliance, Present) : 0),
    };

    JsonTree RowOf(int k)
    {
        var king = Courts.KingOf(k);
        return JsonTree.Create("kid", k, "name", Server.Tables["kingdom"].GetString($"{k}.name"), "num", PointsOf(k, Present),
            "k_uname", king?.Name ?? "", "gName", king is null ? "" : Alliances.Of(king)?.State.GetString("g_name") ?? "");
    }

    /// <summary>Lords of other kingdoms have no war.</summary>
    CrossStatus StatusOf(Player player) => !Sides.Contains(MoveActions.HomeOf(player)) ? CrossStatus.ACT_STATE_NULL
        : Now < OpenTime ? CrossStatus.ACT_STATE_NOT_OPEN : Now < War.End ? CrossStatus.ACT_STATE_OPENING : CrossStatus.ACT_STATE_AWARD;

    int Winner(Course war) => Sides.MaxBy(k => PointsOf(k, war));

    /// <summary>How many wonders of a kind a kingdom's alliances hold in the lands of its enemies.</summary>
    int Won(int k, WonderType kind) => Alliances.All.Where(alliance => alliance.State.GetInt("s_id") == k)
        .Sum(alliance => Wonders.HeldBy(alliance)
            .Count(wonder => wonder.Type == kind && wonder.K != k && Sides.Contains(wonder.K)));

    JsonTree Describe(Player player)
    {
        var (war, home) = (War, MoveActions.HomeOf(player));
        var isPart = Sides.Contains(home);
        var view = JsonTree.Create("status", (int)StatusOf(player), "pre_kid", home,
            "pk_arr", isPart ? Sides : [], "pre_time", war.Start, "open_time", OpenTime, "end_time", war.End, "back_time", BackTime,
            "total_open_time", war.Start, "total_end_time", war.Gone, "back_cd", player.Notes.GetInt64(Rested), "section", 1,
            "centre_area_ids", Rules.GetStringList("cross_war_areas"));
        var standing = new JsonTree();
        if (Now >= OpenTime)
            foreach (var k in Sides)
                standing[$"{k}"] = JsonTree.Create(Score, PointsOf(k, Present), "kill", PointsOf(k, Present) * Fallen,
                    "win", Now >= war.End && k == Winner(Present) ? 1 : 0, "wonder_big", Won(k, WonderType.Big),
                    "wonder_middle", Won(k, WonderType.Mid), "wonder_temple", Won(k, WonderType.Temple));
        view["pk_stat"] = standing;
        return view;
    }
}

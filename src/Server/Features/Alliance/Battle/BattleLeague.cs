namespace Crownmere.Server;

/// <summary>
/// The battles between alliances. Twelve of them play in the league: in each of its three tiers four meet for a week each, and then the
/// best go up and the last go down. Whoever isn't in the league meets another one each week that is about as strong, be it from the league.
/// </summary>
public sealed class BattleLeague(GameServer server) : ActionGroup(server)
{
    internal const string Event = "UNION_BATTLE";

    internal const int Tiers = 3, Size = 4;

    /// <summary>The day of the season until which all is decided.</summary>
    const string Decided = "decided";

    /// <summary>The opponents of players should earn so much of what their allies do. The rest is luck, and the players' part.</summary>
    const double Fit = 0.91;

    /// <summary>Such a part of what the lords of a side earn may players add before it brings them stronger opponents.</summary>
    const double Lead = 0.1;

    /// <summary>So much of what its lords earn counts for the strongest alliance, too.</summary>
    const double Least = 0.1;

    /// <summary>Who of four meets whom in each week.</summary>
    static readonly (int One, int Other)[][] s_rounds = [[(0, 3), (1, 2)], [(0, 2), (3, 1)], [(0, 1), (2, 3)]];

    readonly Records<BattleSeason> m_seasons = new(server, "battle_season");

    /// <summary>What winning each day is worth for the week.</summary>
    internal JsonTree Worth => Rules.GetSubJsonTree("union_battle_score")!;

    /// <summary>The week that goes on. They follow one another without a pause.</summary>
    internal Round Round => Calendar.RoundOf(Event)!;

    /// <summary>The week of the season, from 1 to 3.</summary>
    internal int Week => WeekOf(Round.Number);

    /// <summary>The day of the week, from 1 to 7. On the last one nobody fights.</summary>
    internal int Today => Round.DayAt(Now);

    /// <summary>The season that goes on, with all days behind us decided.</summary>
    internal BattleSeason Season
    {
        get
        {
            var number = Round.Number / BattleRules.Weeks;
            var season = m_seasons.Find(Name(number)) ?? Begin(number);
            var today = (Week - 1) * Size * 2 + Today;
            if (season.State.GetInt(Decided) == today)
                return season;
            season = m_seasons.Take(season);
            Decide(season, Week, Today);
            season.State[Decided] = today;
            return season;
        }
    }

    /// <summary>The season to which a week belongs, also one that is over; none when nobody took part.</summary>
    internal BattleSeason? SeasonOf(int round)
    {
        var (present, number) = (Season, round / BattleRules.Weeks);
        return number == Round.Number / BattleRules.Weeks ? present : m_seasons.Find(Name(number));
    }

    internal static int WeekOf(int round) => round % BattleRules.Weeks + 1;

    /// <summary>The pair to which an alliance belongs in this week. Outside the league it gets one when there is an opponent.</summary>
    internal Duel? DuelOf(Alliance alliance)
    {
        var season = Season;
        if (Find(season, Week, alliance.Id) is { } known)
            return Alliances.Find(known.Other(alliance.Id)) is null ? null : known;
        if (Today > BattleRules.RaidDay || !MayFight(alliance) || OpponentFor(alliance, season) is not { } opponent)
            return null;
        var duel = new Duel(alliance.Id, opponent.Id, Today);
        Balance(duel);
        m_seasons.Take(season).Add(Week, duel);
        return duel;
    }

    /// <summary>The pair of an alliance in a week; none when it had no opponent.</summary>
    internal static Duel? Find(BattleSeason season, int week, string gid) =>
        season.Duels(week).FirstOrDefault(duel => duel.Sides.Contains(gid));

    /// <summary>A pair, as if the day that goes on were over.</summary>
    internal Duel AsItStands(Duel duel, int round)
    {
        if (round != Round.Number || Today > BattleRules.RaidDay)
            return duel;
        var now = new Duel(duel.Record.Clone());
        now.Days[$"{Today}"] = Result(duel, round, Today);
        return now;
    }

    /// <summary>Notes what a player has done today, for his alliance if it has an opponent.</summary>
    internal void AddPoints(Player player, long points)
    {
        if (Alliances.Of(player) is { } alliance)
        {
            // Whoever is outside the league may get an opponent by this. It counts also when that one has ended his alliance since.
            DuelOf(alliance);
            if (Find(m_seasons.Take(Season), Week, alliance.Id) is { } duel)
            {
                duel.AddPoints(alliance.Id, Today, player.Id, points);
                return;
            }
        }
        // Nobody begins a season alone: it would leave out the alliance that he founds next.
        player.Notes.AddInt64($"{BattleSeason.Beside}.{Round.Number / BattleRules.Weeks}", points);
    }

    /// <summary>What the members have earned today, the best first.</summary>
    internal List<(Player Lord, long Points)> PointsNow(Duel duel, Alliance alliance) => Points(duel, alliance, Round.Number, Today);

    /// <summary>When a day of any week begins.</summary>
    internal long StartOf(int round, int day) => Round.StartOf(day) + (round - Round.Number) * 7L * Span.Day;

    /// <summary>What a lord of the server earns on a day of a week. Strong lords do more.</summary>
    internal long PointsOf(Player lord, int round, int day)
    {
        var start = StartOf(round, day);
        return day > BattleRules.RaidDay ? 0 : Contest.ScoreOf(lord, BestOf(lord), start, start + Span.Day, Now);
    }

    /// <summary>What a lord of the server earns on his best day.</summary>
    long BestOf(Player lord) => CityOf(lord).Level(City.Castle) * Rules.GetInt64("union_battle_skill");

    /// <summary>The alliances of a tier, the best first: by the weeks that they have won, and then by their days.</summary>
    internal List<Alliance> Standings(BattleSeason season, int tier) =>
        [.. season.Tiers.GetKeys().Where(gid => season.Tiers.GetInt(gid) == tier).Select(Alliances.Find).OfType<Alliance>()
            .OrderByDescending(alliance => Wins(season, alliance.Id)).ThenByDescending(alliance => DaysWon(season, alliance.Id))];

    /// <summary>Whether the matches of a week are decided. Until then nobody has won them, whoever is ahead.</summary>
    internal bool IsOver(BattleSeason season, int week) =>
        season.Id != Name(Round.Number / BattleRules.Weeks) || week < Week || week == Week && Today > BattleRules.RaidDay;

    /// <summary>What all days that an alliance has won in a season are worth.</summary>
    internal int DaysWon(BattleSeason season, string gid) =>
        Enumerable.Range(1, BattleRules.Weeks).Sum(week => Find(season, week, gid)?.Total(gid, Worth) ?? 0);

    /// <summary>How many alliances leave a tier upwards and downwards after a season.</summary>
    internal (int Up, int Down) Moves(int tier) => tier switch
    {
        1 => (Rules.GetInt("league_match_silver_up"), 0),
        2 => (Rules.GetInt("league_match_gold_up"), Rules.GetInt("league_match_gold_down")),
        _ => (0, Rules.GetInt("league_match_diamond_up")),
    };

    static string Name(int season) => season.ToString();

    /// <summary>
    /// The nearest in strength among those whom an alliance hasn't met in this season. Where no player belongs to one, it also fights
    /// against two at once.
    /// </summary>
    Alliance? OpponentFor(Alliance alliance, BattleSeason season)
    {
        var met = Enumerable.Range(1, Week).Select(week => Find(season, week, alliance.Id)?.Other(alliance.Id)).ToHashSet();
        return Alliances.All.Where(other => other.Id != alliance.Id && MayFight(other)
                && (!Alliances.HasPlayers(other) || Find(season, Week, other.Id) is null))
            .OrderBy(other => met.Contains(other.Id))
            .ThenBy(other => Math.Abs(Math.Log(Strength(alliance) / Strength(other)))).FirstOrDefault();
    }

    /// <summary>
    /// Makes equals of two alliances for their week: only a part of what the lords of the stronger one earn counts. Whoever joins later
    /// helps, and so does all that players earn.
    /// </summary>
    void Balance(Duel duel)
    {
        if (duel.Sides.ConvertAll(Alliances.Find) is not [{ } one, { } other])
            return;
        var lead = Lead * Math.Min(ByLords(one), ByLords(other));
        var aim = Math.Min(Reach(one), Reach(other));
        duel.Shares = JsonTree.Create(one.Id, ShareOf(one), other.Id, ShareOf(other));

        double ShareOf(Alliance side) => Math.Clamp((aim * FitOf(side) - Extra(side)) / Math.Max(1, ByLords(side)), Least, 1);
        double Reach(Alliance side) => (ByLords(side) + Extra(side)) / FitOf(side);
        double Extra(Alliance side) => Math.Max(0, ByPlayers(side) - lead);
        double FitOf(Alliance side) => Alliances.HasPlayers(side) ? 1 : Fit;
    }

    /// <summary>What an alliance earns on a day, more or less.</summary>
    double Strength(Alliance alliance) => ByLords(alliance) + ByPlayers(alliance);

    double ByLords(Alliance alliance) => LordsOf(alliance).Sum(BestOf) / 2.0;

    /// <summary>What its players have earned on a usual day of the last week. One great day brings nobody stronger opponents.</summary>
    double ByPlayers(Alliance alliance)
    {
        var last = Round.Number - 1;
        var duel = m_seasons.Find(Name(last / BattleRules.Weeks)) is { } season ? Find(season, WeekOf(last), alliance.Id) : null;
        return Enumerable.Range(1, BattleRules.RaidDay)
            .Select(day => duel?.PointsOf(alliance.Id, day) is { } earned ? earned.GetKeys().Sum(id => earned.GetInt64(id)) : 0)
            .Order().ElementAt(BattleRules.RaidDay / 2);
    }

    IEnumerable<Player> LordsOf(Alliance alliance) => Alliances.Members(alliance).Where(static member => !member.HasAccount);

    bool MayFight(Alliance alliance) => alliance.People.Count >= Rules.GetInt("union_battle_num");

    int Wins(BattleSeason season, string gid) => Enumerable.Range(1, BattleRules.Weeks)
        .Count(week => IsOver(season, week) && Find(season, week, gid) is { } duel && duel.Days.Count > 0 && duel.Leader(Worth) == gid);

    BattleSeason Begin(int number)
    {
        var order = Order();
        var season = m_seasons.Create(Name(number));
        season.State["tiers"] = new JsonTree();
        foreach (var (i, group) in order.Chunk(Size).Index())
        {
            foreach (var gid in group)
                season.Tiers[gid] = Tiers - i;
            for (var week = 1; week <= BattleRules.Weeks; week++)
                foreach (var (one, other) in s_rounds[week - 1])
                    if (Math.Max(one, other) < group.Length)
                        season.Add(week, new(group[one], group[other], 1));
        }
        return season;
    }

    /// <summary>Who plays in the new season, from the best. At first the strongest do; later one that waits replaces the last.</summary>
    List<string> Order()
    {
        List<string> order = [];
        if (m_seasons.All.MaxBy(static season => int.Parse(season.Id)) is { } last)
        {
            last = m_seasons.Take(last);
            Decide(last, BattleRules.Weeks + 1, 1);
            order = [.. Enumerable.Range(0, Tiers).SelectMany(i => Standings(last, Tiers - i)).Select(static alliance => alliance.Id)];
            for (var (tier, border) = (Tiers, Size); tier > 1; (tier, border) = (tier - 1, border + Size))
                Swap(order, border, Math.Min(Moves(tier).Down, Moves(tier - 1).Up));
        }
        var waiting = Alliances.All.Where(alliance => MayFight(alliance) && !order.Contains(alliance.Id))
            .OrderByDescending(alliance => order.Count > 0 && Alliances.HasPlayers(alliance))
            .ThenByDescending(Alliances.Power).ToList();
        if (order.Count < Tiers * Size || waiting is not [var first, ..])
            return [.. order.Concat(waiting.Select(static alliance => alliance.Id)).Take(Tiers * Size)];
        // Nobody tells players that they might leave the league.
        if (order.FindLastIndex(gid => !Alliances.HasPlayers(Alliances.Find(gid)!)) is >= 0 and var place)
            order[place] = first.Id;
        return order;
    }

    /// <summary>Lets the last of a tier and the first of the one below change places.</summary>
    static void Swap(List<string> order, int border, int count)
    {
        for (var i = 0; i < count && border + i < order.Count; i++)
            (order[border - 1 - i], order[border + i]) = (order[border + i], order[border - 1 - i]);
    }

    /// <summary>Counts the days before one as they ended. Whoever joins or leaves later changes nothing about them.</summary>
    void Decide(BattleSeason season, int week, int day)
    {
        var first = int.Parse(season.Id) * BattleRules.Weeks;
        for (var past = 1; past <= Math.Min(week, BattleRules.Weeks); past++)
            foreach (var duel in season.Duels(past))
            {
                if (duel.Shares is null)
                    Balance(duel);
                for (var one = duel.Since; one <= BattleRules.RaidDay && (past < week || one < day); one++)
                    if (!duel.Days.ContainsKey($"{one}"))
                        duel.Days[$"{one}"] = Result(duel, first + past - 1, one);
            }
    }

    JsonTree Result(Duel duel, int round, int day)
    {
        var (sums, best) = (new JsonTree(), new Dictionary<string, string>());
        foreach (var side in duel.Sides)
        {
            var points = Alliances.Find(side) is { } alliance ? Points(duel, alliance, round, day) : [];
            sums[side] = points.Sum(static one => one.Points);
            best[side] = points.Count > 0 ? points[0].Lord.Id : "";
        }
        var winner = duel.Sides.MaxBy(side => sums.GetInt64(side))!;
        return JsonTree.Create("gid", winner, "best", best[winner], "vs", sums);
    }

    /// <summary>Players' points count wholly, for the alliance in which they were earned, also when they have left it.</summary>
    List<(Player Lord, long Points)> Points(Duel duel, Alliance alliance, int round, int day)
    {
        var earned = duel.PointsOf(alliance.Id, day);
        return [.. LordsOf(alliance).Select(lord => (lord, (long)((duel.Shares?.GetDouble(alliance.Id) ?? 1) * PointsOf(lord, round, day))))
            .Concat(earned.GetKeys().Select(id => (Server.Players.Find(id)!, earned.GetInt64(id))))
            .OrderByDescending(static one => one.Item2)];
    }
}

namespace Crownmere.Server;

/// <summary>Three weeks of alliance battles: who belongs to which tier of the league, who meets whom, and how each day went.</summary>
public sealed class BattleSeason : Record
{
    /// <summary>Where players' notes have what they earn in a season without an alliance, or for one that has no opponent.</summary>
    public const string Beside = "battles_beside";

    /// <summary>The tier of each alliance of the league, the best ones in 3.</summary>
    public JsonTree Tiers => State.GetSubJsonTree("tiers")!;

    /// <summary>The pairs of a week, from 1 to 3.</summary>
    public IEnumerable<Duel> Duels(int week) => State.GetSubJsonTreeList($"duels.{week}").Select(static duel => new Duel(duel));

    IEnumerable<Duel> AllDuels => Enumerable.Range(1, BattleRules.Weeks).SelectMany(Duels);

    public void Add(int week, Duel duel) =>
        State.SetSubJsonTreeList($"duels.{week}", [.. State.GetSubJsonTreeList($"duels.{week}"), duel.Record]);

    /// <summary>What a player has earned in all weeks, for whomever.</summary>
    public long EarnedBy(Player player) => player.Notes.GetInt64($"{Beside}.{Id}")
        + AllDuels.Sum(duel => duel.Sides.Sum(gid => duel.EarnedFor(gid, player)));

    /// <summary>What of that he has earned for one alliance.</summary>
    public long EarnedFor(string gid, Player player) => AllDuels.Sum(duel => duel.EarnedFor(gid, player));
}

/// <summary>Two alliances that meet for a week.</summary>
/// <param name="Record">What the season holds of them.</param>
public sealed record Duel(JsonTree Record)
{
    /// <param name="since">The first day on which they meet.</param>
    public Duel(string one, string other, int since)
        : this(JsonTree.Create("sides", new List<string> { one, other }, "since", since, "points", new JsonTree(), "days", new JsonTree()))
    {
    }

    public List<string> Sides => Record.GetStringList("sides");

    public int Since => Record.GetInt("since");

    /// <summary>The days that are over: the points of both sides, who has won, and the best of the winners.</summary>
    public JsonTree Days => Record.GetSubJsonTree("days")!;

    /// <summary>How much of what the lords of each side earn counts in this week.</summary>
    public JsonTree? Shares
    {
        get => Record.GetSubJsonTree("shares");
        set => Record["shares"] = value;
    }

    public string Other(string gid) => Sides.Find(side => side != gid)!;

    /// <summary>What players have earned for an alliance on a day, by their ids.</summary>
    public JsonTree PointsOf(string gid, int day) => Record.GetSubJsonTree($"points.{gid}.{day}") ?? new();

    /// <summary>What one of them has earned for it in the whole week.</summary>
    public long EarnedFor(string gid, Player player) =>
        Enumerable.Range(1, BattleRules.RaidDay).Sum(day => PointsOf(gid, day).GetInt64(player.Id));

    public void AddPoints(string gid, int day, string player, long points) => Record.AddInt64($"points.{gid}.{day}.{player}", points);

    /// <summary>What the days that an alliance has won are worth together.</summary>
    /// <param name="worth">What each day is worth.</param>
    public int Total(string gid, JsonTree worth) =>
        Days.GetKeys().Where(day => Days.GetString(day + ".gid") == gid).Sum(day => worth.GetInt(day));

    /// <summary>Who is ahead by the days that are over; the points decide between equals.</summary>
    public string Leader(JsonTree worth) => Sides.OrderByDescending(side => Total(side, worth))
        .ThenByDescending(side => Days.GetKeys().Sum(day => Days.GetInt64($"{day}.vs.{side}"))).First();
}

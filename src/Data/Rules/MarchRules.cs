namespace Crownmere;

/// <summary>How far armies march and how long that takes: the game shows beforehand what the server reckons.</summary>
public static class MarchRules
{
    /// <summary>The world's map is told of in areas of so many cells in each direction.</summary>
    public const int AreaSize = 20;

    /// <summary>
    /// The columns of "tolvar_rule" that hold the least seconds of a march and, for those that all go alike, the seconds of a step.
    /// </summary>
    public readonly record struct Pace(string Least, string Speed, string Buff);

    /// <summary>What speeds up all marches.</summary>
    public const string Haste = "10_spd_march";

    static readonly string[] s_ownHaste = ["10_spd_transport", "10_spd_collectmarch", "10_spd_mass", "10_spd_monster"];

    /// <summary>
    /// The bonuses to which one adds: marches of some kinds have one of their own, and what speeds up all counts there too.
    /// </summary>
    public static IEnumerable<string> Strengthened(string bonus) => bonus == Haste ? s_ownHaste.Prepend(Haste) : [bonus];

    /// <summary>Adds to each kind of march what speeds up all.</summary>
    public static void Spread(JsonTree bonuses)
    {
        if (bonuses.GetDouble(Haste) is not 0 and var haste)
            foreach (var own in s_ownHaste)
                bonuses[own] = bonuses.GetDouble(own) + haste;
    }

    /// <param name="kind">What the march is for.</param>
    /// <param name="joinsLairRally">It joins others against a lair.</param>
    public static Pace PaceOf(MARCH_TP kind, bool joinsLairRally = false) => kind switch
    {
        MARCH_TP.MARCH_TP_TRANSPORT => new("rtime3", "spd_transport", "10_spd_transport"),
        MARCH_TP.MARCH_TP_COLLECT => new("mtime1", "", "10_spd_collectmarch"),
        MARCH_TP.MARCH_TP_SCOUT => new("rtime1", "spd_reconnoitre", ""),
        MARCH_TP.MARCH_TP_MASS_PUBLISH => new("mtime1", "", "10_spd_mass"),
        MARCH_TP.MARCH_TP_MASS_JOIN when joinsLairRally => new("rtime5", "", Haste),
        MARCH_TP.MARCH_TP_MONSTER or MARCH_TP.MARCH_TP_MONSTER_NEW => new("rtime4", "spd_monster", "10_spd_monster"),
        _ => new("mtime1", "", Haste),
    };

    /// <summary>Seconds of a step. The slowest soldiers decide.</summary>
    /// <param name="kind">What the march is for.</param>
    /// <param name="army">The ids of its soldiers.</param>
    public static float Speed(ITables tables, MARCH_TP kind, IEnumerable<string> army) =>
        PaceOf(kind).Speed is { Length: > 0 } column
            ? tables["tolvar_rule"].GetFloat(column)
            : army.Select(id => tables["soldier"].GetFloat(id + ".speed")).DefaultIfEmpty().Max();

    /// <summary>What a scout costs in gold: more, the higher his target's level. Great buildings have a price of their own.</summary>
    /// <param name="target">What stands there.</param>
    /// <param name="level">That of the castle, army or lair.</param>
    public static int ScoutPrice(ITables tables, MAP_TP target, int level) =>
        target is MAP_TP.WONDER or MAP_TP.GUILD_BASE or MAP_TP.GUILD_FLAG or MAP_TP.MAP_TP_EVENT_BUILDING
            ? tables["tolvar_rule"].GetInt("wonder_consume") : level * tables["tolvar_rule"].GetInt("consume_r");

    /// <summary>
    /// Whether somebody else holds a place by now than when a lord chose his army for it: it would begin a war, or help a stranger.
    /// </summary>
    /// <param name="kind">What the army shall do there.</param>
    /// <param name="shown">Who held it then; "" for nobody, or where his map hadn't shown it yet; null where that doesn't matter.</param>
    /// <param name="holder">Who holds it now; "" for nobody.</param>
    public static bool IsTaken(MARCH_TP kind, string? shown, string holder) => holder != "" && shown is not null && shown != holder
        && (shown != "" || WantsPlace(kind));

    /// <summary>Whether somebody whom an army was to meet isn't there any more, as when his city has moved.</summary>
    public static bool IsGone(MARCH_TP kind, string? shown, string holder) => holder == "" && shown is { Length: > 0 } && !WantsPlace(kind);

    /// <summary>Whoever gathers or camps only wants the place.</summary>
    static bool WantsPlace(MARCH_TP kind) => kind is MARCH_TP.MARCH_TP_COLLECT or MARCH_TP.MARCH_TP_OCCUPY;

    /// <summary>Whole seconds of a way.</summary>
    /// <param name="distance">Its steps.</param>
    /// <param name="speed">Seconds of a step.</param>
    /// <param name="bonus">0.25 is a quarter faster.</param>
    public static int Seconds(int distance, float speed, float bonus) => (int)MathF.Floor(distance * speed / (1 + bonus));

    /// <summary>Steps between two cells: rows lie half as far apart as cells of a row.</summary>
    public static int Distance((int X, int Y) from, (int X, int Y) to)
    {
        var (across, down) = (from.X - to.X, from.Y / 2 - to.Y / 2);
        return (int)Math.Sqrt(across * across + down * down);
    }

    public static int Distance(IReadOnlyList<(int X, int Y)> path) => path.Zip(path.Skip(1), Distance).Sum();

    /// <summary>The beginning of a way, to a cell that lies near a share of its length.</summary>
    public static List<(int X, int Y)> Part(IReadOnlyList<(int X, int Y)> path, double share)
    {
        var (left, part) = (share * Distance(path), new List<(int X, int Y)> { path[0] });
        foreach (var next in path.Skip(1))
        {
            var (last, length) = (part[^1], Distance(part[^1], next));
            if (left < length)
            {
                var (x, y) = (last.X + (int)((next.X - last.X) * left / length), last.Y + (int)((next.Y - last.Y) * left / length));
                return [.. part, (x, y + (x + y & 1))];
            }
            part.Add(next);
            left -= length;
        }
        return part;
    }

    /// <summary>The areas of the map that a way crosses.</summary>
    public static IEnumerable<(int X, int Y)> Areas(IReadOnlyList<(int X, int Y)> path) =>
        path.Zip(path.Skip(1), Cells).SelectMany(static cells => cells).Concat(path)
            .Select(static cell => (cell.X / AreaSize, cell.Y / AreaSize)).Distinct();

    static IEnumerable<(int X, int Y)> Cells((int X, int Y) from, (int X, int Y) to)
    {
        var steps = Math.Max(Math.Abs(to.X - from.X), Math.Abs(to.Y - from.Y));
        return Enumerable.Range(0, steps).Select(step =>
            (from.X + (to.X - from.X) * step / steps, from.Y + (to.Y - from.Y) * step / steps));
    }
}

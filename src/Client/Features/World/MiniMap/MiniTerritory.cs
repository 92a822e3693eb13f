namespace Crownmere;

/// <summary>Whose land each cell of the mini map is, and the lines around it. The cells' kingdom doesn't count.</summary>
public sealed class MiniTerritory
{
    /// <summary>Added to the number of an alliance whose land is in force, which has a border of its own.</summary>
    public const int OffsetGid = 100000;

    static readonly (int X, int Y)[] s_neighbours = [(-2, 0), (-1, -1), (-1, 1), (0, -2), (0, 2), (1, -1), (1, 1), (2, 0)];

    static readonly (int X, int Y)[] lineDir = [(1, 1), (-1, 1), (-1, -1), (1, -1)];

    readonly Dictionary<(int X, int Y), Flag> gridDic = [];

    /// <summary>What claims land.</summary>
    /// <param name="X">Where it stands.</param>
    /// <param name="Y">Where it stands.</param>
    /// <param name="Size">How far its land reaches.</param>
    /// <param name="SetTime">When it was set up: the earliest counts.</param>
    /// <param name="Gid">The alliance; 0 for none.</param>
    /// <param name="IsActivity">Whether its land is in force.</param>
    /// <param name="IsWonder">Wonders hold water too.</param>
    /// <param name="Color">The colour of the border.</param>
    public readonly record struct Flag(int X, int Y, int Size, int SetTime, int Gid, bool IsActivity, bool IsWonder, Color Color)
    {
        public int Territory => IsActivity ? Gid + OffsetGid : Gid;
    }

    /// <summary>A straight piece of a border, from the middle of one cell to that of another.</summary>
    public readonly record struct Line((int X, int Y) From, (int X, int Y) To, Color Color, bool IsActivity);

    /// <summary>The cells along each border, by <see cref="Flag.Territory"/>.</summary>
    public Queue<List<Flag>> Borders { get; } = new();

    /// <param name="flags">All that claims land.</param>
    /// <param name="typeOf">What may be done on a cell, see <see cref="EnumKingdom"/>.</param>
    public MiniTerritory(IEnumerable<Flag> flags, Func<int, int, int> typeOf)
    {
        foreach (var flag in flags.Where(static flag => flag.Size > 0).OrderByDescending(static flag => flag.SetTime))
            foreach (var cell in MapCells.Footprint(flag.X, flag.Y, flag.Size))
                if (flag.IsWonder || typeOf(cell.X, cell.Y) is not (EnumKingdom.TITLE_WATER or EnumKingdom.TITLE_WATER_3))
                    gridDic[cell] = flag;
        foreach (var border in gridDic.Where(cell => CheckSide(cell.Key, cell.Value))
            .Select(static cell => cell.Value with { X = cell.Key.X, Y = cell.Key.Y }).GroupBy(static cell => cell.Territory))
            Borders.Enqueue([.. border]);
    }

    /// <summary>Goes along a border, and on to the next piece of it where land lies apart.</summary>
    public static List<Line> Trace(List<Flag> border)
    {
        var lines = new List<Line>();
        // The first cell counts as new until the way leads back to it.
        var isDrawn = border.ToDictionary(static cell => (cell.X, cell.Y), static _ => false);
        var first = Place(border[0]);
        var owner = border[0];
        var at = first;
        var way = lineDir.FirstOrDefault(way => isDrawn.ContainsKey(Step(at, way)));
        if (way == default)
            return lines;
        var start = at;
        for (var drawn = 0; drawn < border.Count;)
        {
            var next = Step(at, way);
            if (isDrawn.ContainsKey(next))
            {
                at = next;
            }
            else if (IsNew(Step(at, (-way.X, way.Y))))
            {
                Turn((-way.X, way.Y));
            }
            else if (IsNew(Step(at, (way.X, -way.Y))))
            {
                Turn((way.X, -way.Y));
            }
            else
            {
                Draw(next == Place(owner) ? next : at);
                owner = border.First(cell => !isDrawn[Place(cell)]);
                start = at = Place(owner);
            }
            drawn += IsNew(at) ? 1 : 0;
            isDrawn[at] = true;
        }
        var last = Step(at, way);
        if (last == Place(owner) || last == first)
            at = last;
        Draw(at);
        return lines;

        bool IsNew((int X, int Y) cell) => isDrawn.TryGetValue(cell, out var was) && !was;

        void Turn((int X, int Y) to)
        {
            Draw(at);
            start = at;
            (at, way) = (Step(at, to), to);
        }

        void Draw((int X, int Y) end)
        {
            if (start != end)
                lines.Add(new(start, end, owner.Color, owner.IsActivity));
        }
    }

    /// <summary>Whether other land, or nobody's, lies next to a cell.</summary>
    bool CheckSide((int X, int Y) cell, Flag owner) => Array.Exists(s_neighbours, side =>
        !gridDic.TryGetValue(Step(cell, side), out var other) || other.Territory != owner.Territory);

    static (int X, int Y) Place(Flag cell) => (cell.X, cell.Y);

    static (int X, int Y) Step((int X, int Y) from, (int X, int Y) way) => (from.X + way.X, from.Y + way.Y);
}

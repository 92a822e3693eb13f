using System.Collections.Concurrent;
using System.Numerics;

namespace Crownmere;

/// <summary>
/// The land of one of the world's maps. All of it follows from the map's <see cref="LandPlan"/> and its table of places, so client and
/// server see the same and none of it is stored. It is worked out in bands of rows when somebody first looks there.
/// </summary>
/// <remarks>
/// Nine islands are parted by two rivers in each direction. The rivers wander, and run straight where a check point bridges them. Whether
/// forest, water or rock covers the ground is decided at the corners of cells, so that neighbours always fit together.
/// </remarks>
public sealed class WorldLand
{
    const int BandRows = 8, Around = 3;

    /// <summary>Half the width of a river below a bridge, and what it may gain elsewhere, in cells.</summary>
    const int Narrow = 2, Broad = 3;

    const int IsleRadius = 15, IsleShore = 6;

    /// <summary>The first rivers are straight for so long around a bridge, and wander fully after as much again.</summary>
    const int Straight = 9;

    /// <summary>Corners 1 to 4 clockwise, the sides between them 5 to 8, and 9 in the middle.</summary>
    static readonly int[] s_islands = [1, 5, 2, 8, 9, 6, 4, 7, 3];

    /// <summary>Where the isles lie: at the crossings of the rivers, clockwise too.</summary>
    static readonly (int Column, int Row)[] s_isles = [(0, 0), (1, 0), (1, 1), (0, 1)];

    static readonly ConcurrentDictionary<LandPlan, WorldLand> s_known = [];

    readonly LandPlan m_plan;
    readonly List<Place> m_places;
    readonly int m_width, m_height;
    readonly int[] m_riversX, m_riversY;
    readonly River[] m_down, m_across;
    readonly BandTiles?[] m_bands;

    WorldLand(LandPlan plan, List<Place> places)
    {
        (m_plan, m_places) = (plan, places);
        (m_width, m_height) = (2 * plan.Columns, plan.Rows);
        var hasRivers = plan.Isles > 0;
        m_riversX = hasRivers ? [Odd(m_width / 3), Odd(m_width * 2 / 3)] : [];
        m_riversY = hasRivers ? [Odd(m_height / 3), Odd(m_height * 2 / 3)] : [];
        var bridges = m_places.FindAll(static place => place.Type == WonderType.CheckPoint);
        m_down = [.. m_riversX.Select((x, i) => new River(x, m_height, plan.Seed + i,
            [.. bridges.Where(bridge => bridge.X == x).Select(static bridge => bridge.Y), .. m_riversY]))];
        m_across = [.. m_riversY.Select((y, i) => new River(y, m_width, plan.Seed + m_riversX.Length + i,
            [.. bridges.Where(bridge => bridge.Y == y).Select(static bridge => bridge.X), .. m_riversX]))];
        m_bands = new BandTiles?[(plan.Rows + BandRows - 1) / BandRows];
    }

    /// <summary>The land of a map, the same one for all who ask: the game, the server beside it, and others on other threads.</summary>
    /// <param name="plan">Which map.</param>
    /// <param name="places">The rows of its table <see cref="LandPlan.Places"/>: "pos", "size" and "type" of each building.</param>
    public static WorldLand Of(LandPlan plan, JsonTree places)
    {
        List<Place> built = [.. from row in places.Values.OfType<JsonTree>()
            where row.GetInt("size") > 0
            select new Place(row.GetInt("pos.x"), row.GetInt("pos.y"), row.GetInt("size"), (WonderType)row.GetInt("type"))];
        return s_known.TryGetValue(plan, out var land) && land.m_places.SequenceEqual(built) ? land : s_known[plan] = new(plan, built);
    }

    public LandPlan Plan => m_plan;

    /// <summary>The tiles of all cells, row by row.</summary>
    public int Count => m_plan.Columns * m_plan.Rows;

    /// <summary>Whether a cell of this map has the coordinates.</summary>
    public bool Has(int x, int y) => x >= 0 && x < m_width && y >= 0 && y < m_height && ((x + y) & 1) == 0;

    /// <summary>The id of the ground at an index of <see cref="Count"/>.</summary>
    public int GroundAt(int index) => Band(index, out var place).Ground[place];

    /// <summary>The id of what grows there; 0 for nothing.</summary>
    public int GrowthAt(int index) => Band(index, out var place).Growth[place];

    public GroundTile Ground(int x, int y) => GroundTile.Of(GroundAt(Index(x, y)));

    /// <summary>What may be done on a cell, one of <see cref="EnumKingdom"/>'s types. Beyond the map there is nothing but border.</summary>
    public int Type(int x, int y) => Has(x, y) ? Ground(x, y).Type : EnumKingdom.TITLE_BOUNDARY;

    /// <summary>The island that a cell belongs to, its shore and half of the river included.</summary>
    public int Island(int x, int y)
    {
        if (m_riversX.Length == 0)
            return 1;
        for (var i = 0; i < s_isles.Length; i++)
            if (FromIsle(i, x, y) < Square(IsleRadius + IsleShore / 2))
                return m_plan.Isles + i;
        return s_islands[Side(m_down, y, x) + 3 * Side(m_across, x, y)];
    }

    /// <summary>The box around an island, in cells.</summary>
    public (int X, int Y, int Width, int Height) Box(int island)
    {
        if (m_riversX.Length == 0)
            return (0, 0, m_width, m_height);
        if (island >= m_plan.Isles && island < m_plan.Isles + s_isles.Length)
        {
            var (column, row) = s_isles[island - m_plan.Isles];
            return (m_riversX[column] - IsleRadius, m_riversY[row] - IsleRadius, 2 * IsleRadius, 2 * IsleRadius);
        }
        var at = Array.IndexOf(s_islands, island);
        if (at < 0)
            return default;
        int[] x = [0, .. m_riversX, m_width], y = [0, .. m_riversY, m_height];
        return (x[at % 3], y[at / 3], x[at % 3 + 1] - x[at % 3], y[at / 3 + 1] - y[at / 3]);
    }

    /// <summary>All islands of the map, by their numbers.</summary>
    public IEnumerable<int> Islands =>
        m_riversX.Length == 0 ? [1] : s_islands.Order().Concat(Enumerable.Range(m_plan.Isles, s_isles.Length));

    /// <summary>A number that is the same whenever somebody asks, for things that follow from the land.</summary>
    public uint Dice(int layer, int x, int y) => Hash(m_plan.Seed + 1000 + layer, x, y);

    int Index(int x, int y) => (x - (y & 1)) / 2 + y * m_plan.Columns;

    BandTiles Band(int index, out int place)
    {
        var size = BandRows * m_plan.Columns;
        (var band, place) = Math.DivRem(index, size);
        return m_bands[band] ??= Make(band * BandRows, Math.Min(BandRows, m_plan.Rows - band * BandRows));
    }

    BandTiles Make(int top, int rows)
    {
        // Corners lie between the cells, where x + y is odd. Those around the band settle where two covers would meet.
        var (width, height) = (m_width + 2 * Around, rows + 2 * Around);
        var near = m_places.FindAll(place => place.Y + Reach(place) >= top - Around && place.Y - Reach(place) <= top + rows + Around);
        var raw = new Cover[width * height];
        for (var y = 0; y < height; y++)
            for (var x = (y + top + 1) & 1; x < width; x += 2)
                raw[y * width + x] = CoverOf(x - Around, y + top - Around, near);

        var (ground, growth) = (new byte[rows * m_plan.Columns], new byte[rows * m_plan.Columns]);
        for (var i = 0; i < ground.Length; i++)
        {
            var (row, column) = Math.DivRem(i, m_plan.Columns);
            var y = top + row;
            var x = 2 * column + (y & 1);
            var at = (row + Around) * width + x + Around;
            ReadOnlySpan<int> corners = [at - width, at + 1, at + width, at - 1];
            var (cover, mask) = (Cover.Grass, 0);
            for (var corner = 0; corner < corners.Length; corner++)
                if (Settled(raw, corners[corner], width) is not Cover.Grass and var found)
                    (cover, mask) = (found, mask | 1 << corner);
            var tile = Build(x, y, near) ?? Fill(cover, mask, x, y);
            ground[i] = (byte)tile.Id;
            growth[i] = (byte)Grow(tile, x, y);
        }
        return new(ground, growth);
    }

    /// <summary>A corner's cover, or grass where a later cover is next to it.</summary>
    static Cover Settled(Cover[] raw, int at, int width)
    {
        var own = raw[at];
        if (own == Cover.Grass)
            return own;
        ReadOnlySpan<int> neighbours = [-width - 1, -width + 1, width - 1, width + 1, -2, 2, -2 * width, 2 * width];
        foreach (var neighbour in neighbours)
            if (raw[at + neighbour] > own)
                return Cover.Grass;
        return own;
    }

    Cover CoverOf(int x, int y, List<Place> near)
    {
        var (rimX, rimY) = (Math.Min(x, m_width - 1 - x), Math.Min(y, m_height - 1 - y));
        if (rimX < 2 * EnumKingdom.BOUNDARY_WIDTH || rimY < EnumKingdom.BOUNDARY_HEIGHT)
            return Cover.Boundary;

        var isCleared = false;
        foreach (var place in near)
        {
            var distance = place.Distance(x, y);
            if (place.Type != WonderType.CheckPoint && distance <= 2 * place.Size + 1)
                return Cover.Province;
            isCleared |= distance <= Reach(place);
        }
        if (IsRiver(x, y))
            return Cover.River;
        if (isCleared || Math.Min(rimX, rimY) < m_plan.SafeRim)
            return Cover.Grass;

        if (Hills(4, x, y, 11) > .85f)
            return Cover.Lake;
        if (Hills(3, x, y, 14) + Hills(5, x, y, 7) * .3f > .97f)
            return Cover.Mountain;
        var warmth = Warmth(x, y);
        if (warmth > .62f)
            return Cover.Desert;
        if (warmth < -.62f)
            return Cover.Snow;
        return Hills(2, x, y, 13) + Hills(6, x, y, 6) * .3f > .72f ? Cover.Forest : Cover.Grass;
    }

    /// <summary>From snow in the far north, below -.62, to desert in the south. Newcomers live where the meadows begin.</summary>
    float Warmth(int x, int y) => 1.7f * y / m_height - .75f + (Hills(1, x, y, 40) - .5f) * .8f + m_plan.Warmth;

    /// <summary>Whether a corner is in a river. Around the isles it has a bed of its own.</summary>
    bool IsRiver(int x, int y)
    {
        for (var i = 0; i < s_isles.Length && m_riversX.Length > 0; i++)
        {
            var distance = FromIsle(i, x, y);
            if (distance < Square(IsleRadius + IsleShore))
                return distance >= Square(IsleRadius - (int)(Hills(7, x, y, 7) * 3));
        }
        foreach (var river in m_down)
            if (river.Covers(y, x))
                return true;
        foreach (var river in m_across)
            if (river.Covers(x, y))
                return true;
        return false;
    }

    /// <summary>The square of a spot's distance from an isle's centre.</summary>
    int FromIsle(int isle, int x, int y) => Square(x - m_riversX[s_isles[isle].Column]) + Square(y - m_riversY[s_isles[isle].Row]);

    /// <summary>The ground below wonders, and the bridges.</summary>
    GroundTile? Build(int x, int y, List<Place> near)
    {
        foreach (var place in near)
        {
            if (place.Type != WonderType.CheckPoint)
            {
                if (place.Distance(x, y) <= 2 * (place.Size / 4))
                    return new(Cover.WonderLand);
                continue;
            }
            // Steps to the lower right, along a bridge over a river that runs down, and to the lower left.
            var (right, left) = ((x - place.X + y - place.Y) / 2, (y - place.Y - x + place.X) / 2);
            var isDown = m_riversX.Contains(place.X);
            var (along, aside) = isDown ? (right, left) : (left, right);
            if (Math.Abs(along) <= place.Size && Math.Abs(aside) <= 1)
                return new(Cover.Bridge, Variant: (int)((aside, isDown) switch
                {
                    (0, _) => GroundTile.Rail.None,
                    (-1, true) => GroundTile.Rail.UpperRight,
                    (_, true) => GroundTile.Rail.LowerLeft,
                    (-1, _) => GroundTile.Rail.UpperLeft,
                    _ => GroundTile.Rail.LowerRight,
                }));
        }
        return null;
    }

    GroundTile Fill(Cover cover, int corners, int x, int y)
    {
        if (cover != Cover.Grass)
            return new(cover, corners);
        return Math.Min(Math.Min(x, m_width - 1 - x), Math.Min(y, m_height - 1 - y)) < m_plan.SafeRim
            ? new(Cover.SafeArea)
            : new(Cover.Grass, Variant: (int)(Hash(m_plan.Seed, x, y) % 3));
    }

    int Grow(GroundTile tile, int x, int y)
    {
        var dice = Hash(m_plan.Seed + 50, x, y);
        var chance = dice % 100;
        var isMost = BitOperations.PopCount((uint)tile.Corners) >= 3;
        return tile.Cover switch
        {
            Cover.Forest when isMost && chance < 85 || chance < 30 => One(chance % 3 == 0 ? GrowthTile.Trees : GrowthTile.Firs),
            Cover.Mountain when isMost => One(Warmth(x, y) < -.4f ? GrowthTile.SnowyPeaks : GrowthTile.Peaks),
            Cover.Snow when chance < 16 => One(GrowthTile.SnowyFirs),
            Cover.Snow when chance < 21 => One(GrowthTile.SnowyRock),
            Cover.Desert when chance < 10 => One(GrowthTile.Cacti),
            Cover.Desert when chance < 15 => One(GrowthTile.DesertRock),
            Cover.Grass or Cover.SafeArea when chance < 7 => One(GrowthTile.Trees),
            Cover.Grass when chance < 10 => One(GrowthTile.Rock),
            _ => 0,
        };

        int One((int First, int Count) kind) => kind.First + (int)(dice / 100 % kind.Count);
    }

    /// <summary>Like <see cref="Noise"/>, but slanted as the edges of cells are, so that fewer of them are cut.</summary>
    float Hills(int layer, int x, int y, int scale) => Noise(m_plan.Seed * 16 + layer, x + y, y - x + m_width, scale);

    /// <summary>Hills and hollows from 0 to 1 that are about as wide as the scale.</summary>
    static float Noise(int seed, int x, int y, int scale)
    {
        var (column, stepX) = Math.DivRem(x + scale, scale);
        var (row, stepY) = Math.DivRem(y + scale, scale);
        var (u, v) = (Soft((float)stepX / scale), Soft((float)stepY / scale));
        return Mix(Mix(Height(column, row), Height(column + 1, row), u), Mix(Height(column, row + 1), Height(column + 1, row + 1), u), v);

        float Height(int c, int r) => (Hash(seed, c, r) & 0xFFFF) / 65535f;
        static float Soft(float t) => t * t * (3 - 2 * t);
        static float Mix(float a, float b, float t) => a + (b - a) * t;
    }

    static uint Hash(int seed, int x, int y)
    {
        var hash = unchecked((uint)seed * 0x9E3779B9 ^ (uint)x * 0x85EBCA6B ^ (uint)y * 0xC2B2AE35);
        hash = unchecked((hash ^ hash >> 15) * 0x2C1B3C6D);
        hash = unchecked((hash ^ hash >> 12) * 0x297A2D39);
        return hash ^ hash >> 15;
    }

    /// <summary>How many of the rivers a spot lies beyond.</summary>
    static int Side(River[] rivers, int along, int across) => rivers.Count(river => across >= river.Middle(along));

    /// <summary>How far around a place the ground is cleared.</summary>
    static int Reach(Place place) => 2 * place.Size + 5;

    static int Odd(int number) => number | 1;

    static int Square(int number) => number * number;

    /// <summary>A class, so that who reads a band that another thread has just made finds all of it or nothing.</summary>
    sealed record BandTiles(byte[] Ground, byte[] Growth);

    readonly record struct Place(int X, int Y, int Size, WonderType Type)
    {
        public int Distance(int x, int y) => Math.Abs(x - X) + Math.Abs(y - Y);
    }

    /// <summary>A river and how it bends on its way through the map.</summary>
    sealed class River
    {
        readonly int[] m_middle, m_half;

        /// <param name="line">Where it would run if it were straight.</param>
        /// <param name="length">The way through the map.</param>
        /// <param name="seed">How it bends.</param>
        /// <param name="fixedAt">Where it must be on its line: at bridges and crossings.</param>
        public River(int line, int length, int seed, int[] fixedAt)
        {
            (m_middle, m_half) = (new int[length], new int[length]);
            for (var i = 0; i < length; i++)
            {
                var free = Math.Clamp((fixedAt.Select(at => Math.Abs(at - i)).Min() - Straight) / (2f * Straight), 0, 1);
                m_middle[i] = line + (int)MathF.Round((Noise(seed + 900, i, 0, 34) - .5f) * 34 * free);
                m_half[i] = Narrow + (int)(Noise(seed + 800, i, 0, 20) * (Broad + 1) * free);
            }
        }

        public int Middle(int along) => m_middle[Math.Clamp(along, 0, m_middle.Length - 1)];

        public bool Covers(int along, int across) => Math.Abs(across - Middle(along)) < m_half[Math.Clamp(along, 0, m_half.Length - 1)];
    }
}

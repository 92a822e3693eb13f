using System.Numerics;

namespace Crownmere;

/// <summary>What covers the ground. Where two would meet, grass parts them, and the later one keeps its place.</summary>
public enum Cover { Grass, Forest, Desert, Snow, Mountain, Lake, River, Province, Boundary, Bridge, WonderLand, SafeArea }

/// <summary>
/// The ground of a cell, which is also a picture: the picture's name is the <see cref="Id"/>. A cover from <see cref="Cover.Forest"/> to
/// <see cref="Cover.Boundary"/> reaches into some corners of the cell, and the others are grass; the rest fill their cells.
/// </summary>
/// <param name="Cover">What lies there.</param>
/// <param name="Corners">The corners that it covers: 1 top, 2 right, 4 bottom, 8 left.</param>
/// <param name="Variant">Which of the cover's pictures: for a bridge, 0 is the deck and 1 to 4 have a rail, see <see cref="Rail"/>.</param>
public readonly record struct GroundTile(Cover Cover, int Corners = GroundTile.Whole, int Variant = 0)
{
    /// <summary>The ids of all grounds, for all maps.</summary>
    public const int FirstId = 38, LastId = 167;

    public const int Whole = 15;

    const int FirstFull = FirstId + 8 * Whole;

    static readonly (Cover Cover, int Count)[] s_full = [(Cover.Grass, 3), (Cover.Bridge, 5), (Cover.WonderLand, 1), (Cover.SafeArea, 1)];

    static readonly Dictionary<Cover, int> s_types = new()
    {
        [Cover.Mountain] = EnumKingdom.TITLE_MOUNTAIN,
        [Cover.Lake] = EnumKingdom.TITLE_WATER_2,
        [Cover.River] = EnumKingdom.TITLE_WATER,
        [Cover.Province] = EnumKingdom.TITLE_WONDER_PROVINCE,
        [Cover.Boundary] = EnumKingdom.TITLE_BOUNDARY,
        [Cover.Bridge] = EnumKingdom.TITLE_BRIDGE,
        [Cover.WonderLand] = EnumKingdom.TITLE_WONDER_LAND,
        [Cover.SafeArea] = EnumKingdom.TITLE_SAFE_AREA,
    };

    /// <summary>On which edge of its cell a part of a bridge has its rail.</summary>
    public enum Rail { None, UpperRight, LowerLeft, UpperLeft, LowerRight }

    public static IEnumerable<GroundTile> All => Enumerable.Range(FirstId, LastId - FirstId + 1).Select(Of);

    public int Id
    {
        get
        {
            if (Cover is >= Cover.Forest and <= Cover.Boundary)
                return FirstId + ((int)Cover - 1) * Whole + Corners - 1;
            var id = FirstFull + Variant;
            foreach (var (cover, count) in s_full)
            {
                if (cover == Cover)
                    break;
                id += count;
            }
            return id;
        }
    }

    /// <summary>What may be done there, one of <see cref="EnumKingdom"/>'s. Land with a single corner of water is still land.</summary>
    public int Type => BitOperations.PopCount((uint)Corners) >= 3 ? s_types.GetValueOrDefault(Cover) : EnumKingdom.TITLE_normal;

    public static GroundTile Of(int id)
    {
        if (id is < FirstId or > LastId)
            throw new ArgumentOutOfRangeException(nameof(id), id, "No such ground.");
        if (id < FirstFull)
            return new((Cover)((id - FirstId) / Whole + 1), (id - FirstId) % Whole + 1);
        var variant = id - FirstFull;
        foreach (var (cover, count) in s_full)
        {
            if (variant < count)
                return new(cover, Whole, variant);
            variant -= count;
        }
        return default;
    }
}

/// <summary>
/// What grows or lies on a free cell, also a picture named by its number. Each range holds variants of one thing. The numbers from 189 to 215
/// are those of buildings, see the table "world_map".
/// </summary>
public static class GrowthTile
{
    public static readonly (int First, int Count) Cacti = (174, 2), Rock = (176, 1), DesertRock = (177, 1), SnowyRock = (178, 1),
        Firs = (179, 4), Trees = (183, 3), SnowyFirs = (186, 3), Peaks = (216, 9), SnowyPeaks = (225, 9);
}

using System.Globalization;
using SkiaSharp;

namespace Crownmere;

/// <summary>
/// The buildings of the city by their kinds: "B7" on its place, "MiniB7" alone in a small frame. A building that was raised shows
/// more parts, "B7_1" to "B7_5"; see <see cref="NameOf"/>.
/// </summary>
sealed class CityBuildings : IRecipes
{
    const int LevelsForLook = 5;

    /// <summary>How far the foot of every building lies above the lower edge of its picture.</summary>
    const float Foot = 46;

    static readonly BuildingKind[] s_kinds =
    [
        BuildingKind.Plot, BuildingKind.Castle, BuildingKind.Gate, BuildingKind.Sawmill, BuildingKind.Quarry, BuildingKind.IronMine, BuildingKind.Farm,
        BuildingKind.Barracks, BuildingKind.ArcheryRange, BuildingKind.Stables, BuildingKind.MageTower, BuildingKind.House, BuildingKind.DiamondWorks,
        BuildingKind.Watchtower, BuildingKind.WarCart, BuildingKind.Tavern, BuildingKind.Altar, BuildingKind.Hospital, BuildingKind.Embassy,
        BuildingKind.Institute, BuildingKind.Warehouse, BuildingKind.ElvenTower, BuildingKind.Forge, BuildingKind.DrillYard, BuildingKind.Tent,
        BuildingKind.Prison, BuildingKind.OldHall, BuildingKind.WarHall, BuildingKind.Harbour, BuildingKind.Alchemist, BuildingKind.PortalGate,
        BuildingKind.Refuge, BuildingKind.StarTower, BuildingKind.Manor, BuildingKind.Treasury, BuildingKind.RoseGarden, BuildingKind.MagicDoor,
        BuildingKind.Cottage, BuildingKind.Church, BuildingKind.Cottage, BuildingKind.DragonLair, BuildingKind.MushroomHouse,
    ];

    /// <summary>The picture of a building of some level.</summary>
    public static string NameOf(string kind, int level) => level < LevelsForLook ? kind
        : string.Create(CultureInfo.InvariantCulture, $"{kind}_{Math.Min(level / LevelsForLook, Buildings.LastLook)}");

    public void Add(SpriteBook.Writer book)
    {
        for (var i = 0; i < s_kinds.Length; i++)
        {
            var kind = s_kinds[i];
            book.Add($"B{i}", Place(kind, 0));
            book.AddPattern($"B{i}_([1-{Buildings.LastLook}])", match => Place(kind, match.Groups[1].Value[0] - '0'));
        }
        book.Add("plot_locked", Place(BuildingKind.LockedPlot, 0));
    }

    static SpriteRecipe Place(BuildingKind kind, int look)
    {
        var size = kind == BuildingKind.Castle ? new SKSize(330, 330) : new(170, 150);
        return new(size.Width, size.Height, (canvas, box) =>
        {
            var part = Math.Min(box.Width / size.Width, box.Height / size.Height);
            var scene = new Landscape();
            scene.Add(box.MidX, box.Bottom - Foot * part, CityPlan.Scale * part, kit => kit.Build(kind, look: look));
            scene.Draw(canvas, 1.2f * part);
        }) { Margin = 70 };
    }
}

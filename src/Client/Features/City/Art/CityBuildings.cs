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
    const float Foot = 38;

    static readonly BuildingKind[] s_kinds =
    [
        BuildingKind.Plot, BuildingKind.Castle, BuildingKind.Gate, BuildingKind.Sawmill, BuildingKind.Quarry, BuildingKind.IronMine,
        BuildingKind.Farm,
        BuildingKind.Barracks, BuildingKind.ArcheryRange, BuildingKind.Stables, BuildingKind.MageTower, BuildingKind.House,
        BuildingKind.DiamondWorks,
        BuildingKind.Watchtower, BuildingKind.WarCart, BuildingKind.Tavern, BuildingKind.Altar, BuildingKind.Hospital, BuildingKind.Embassy,
        BuildingKind.Institute, BuildingKind.Warehouse, BuildingKind.ElvenTower, BuildingKind.Forge, BuildingKind.DrillYard,
        BuildingKind.Tent,
        BuildingKind.Prison, BuildingKind.OldHall, BuildingKind.WarHall, BuildingKind.Harbour, BuildingKind.Alchemist,
        BuildingKind.PortalGate,
        BuildingKind.Refuge, BuildingKind.StarTower, BuildingKind.Manor, BuildingKind.Treasury, BuildingKind.RoseGarden,
        BuildingKind.MagicDoor,
        BuildingKind.Cottage, BuildingKind.Church, BuildingKind.Cottage, BuildingKind.DragonLair, BuildingKind.MushroomHouse,
    ];

    /// <summary>The picture of a building of some level.</summary>
    public static string NameOf(string kind, int level) => LookAt(level) is > 0 and var look ? $"{kind}_{look}" : kind;

    /// <summary>The picture of a building in a landscape, for the pages about it.</summary>
    public static string ViewOf(string kind, int level) => $"view_{kind}_{LookAt(level)}";

    /// <summary>The player's own building in a landscape, for the other pages of that building.</summary>
    public static string OwnViewOf(string kind) => ViewOf(kind, City.GetBuildLv(kind));

    /// <summary>Where smoke rises from a building, in design units from its place, y up; the pictures show none.</summary>
    public static IReadOnlyList<(Vector2 At, float Size, SKColor Color)> Chimneys(string name)
    {
        var (number, look) = name.Split('_') is [var kind, var part] && int.TryParse(part, out var raised) ? (kind, raised) : (name, 0);
        if (!int.TryParse(number.TrimStart('B'), out var index) || index >= s_kinds.Length) return [];
        using var nowhere = new SKNoDrawCanvas(1, 1);
        var kit = new Kit(nowhere, shadow: true) { Chimneys = [] };
        kit.Build(s_kinds[index], look: look);
        return [.. kit.Chimneys.Select(static chimney =>
            (new Vector2(chimney.At.X, -chimney.At.Y) * CityPlan.Scale, chimney.Size * CityPlan.Scale, chimney.Smoke))];
    }

    public void Add(SpriteBook.Writer book)
    {
        for (var i = 0; i < s_kinds.Length; i++)
        {
            var kind = s_kinds[i];
            book.Add($"B{i}", Place(kind, 0));
            book.AddLater($"MiniB{i}", () => SpriteBook.Find($"building_{kind.ToString().ToLowerInvariant()}")!);
            book.AddPattern($"view_B{i}((_[0-{Buildings.LastLook}])?)",
                match => SpriteBook.Find($"view_{kind.ToString().ToLowerInvariant()}{match.Groups[1].Value}"));
            book.AddPattern($"B{i}_([1-{Buildings.LastLook}])", match => Place(kind, match.Groups[1].Value[0] - '0'));
        }
        book.Add("plot_locked", Place(BuildingKind.LockedPlot, 0));
    }

    /// <summary>A picture of something that stands on a place of the city.</summary>
    /// <param name="size">What of it takes taps; flags and shadows may reach out.</param>
    public static SpriteRecipe Standing(SKSize size, Action<Kit> build) => new(size.Width, size.Height, margin: 82, (canvas, box) =>
    {
        var part = Math.Min(box.Width / size.Width, box.Height / size.Height);
        var scene = new Landscape();
        scene.Add(box.MidX, box.Bottom - Foot * part, CityPlan.Scale * part, kit =>
        {
            kit.Chimneys = [];
            build(kit);
        });
        scene.Draw(canvas, 1.2f, part);
    });

    static int LookAt(int level) => Math.Min(level / LevelsForLook, Buildings.LastLook);

    static SpriteRecipe Place(BuildingKind kind, int look) =>
        Standing(kind switch
        {
            BuildingKind.Castle => new(312, 270),
            BuildingKind.DragonLair or BuildingKind.IronMine => new(196, 124),
            BuildingKind.MageTower or BuildingKind.Watchtower or BuildingKind.Gate or BuildingKind.Church or BuildingKind.StarTower =>
                new(140, 164),
            _ => new(140, 124),
        }, kit => kit.Build(kind, look: look));
}

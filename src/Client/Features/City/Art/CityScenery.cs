using SkiaSharp;

namespace Crownmere;

/// <summary>What stands about in the city beside its buildings, by the plan's paces.</summary>
public static class CityScenery
{
    /// <param name="X">In paces.</param>
    /// <param name="Y">In paces.</param>
    /// <param name="Room">How far to each side its ground reaches, from which trees and water keep away.</param>
    /// <param name="Build">Draws it.</param>
    /// <param name="IsAfloat">Whether it belongs on the water.</param>
    public readonly record struct Thing(float X, float Y, float Room, Action<Kit> Build, bool IsAfloat = false)
    {
        /// <summary>The corners of its ground and the middle, as points of the map.</summary>
        public SKPoint[] Ground => [CityPlan.At(X, Y), CityPlan.At(X - Room, Y - Room), CityPlan.At(X + Room, Y - Room),
            CityPlan.At(X + Room, Y + Room), CityPlan.At(X - Room, Y + Room)];
    }

    /// <summary>
    /// Where mountains rise out of the woods, as points of the map, with how far the range reaches and how many peaks it has.
    /// </summary>
    static readonly (float X, float Y, float Width, float Height, int Peaks)[] s_ranges =
        [(0, 60, 820, 260, 17), (0, 330, 330, 260, 7), (2050, 60, 1020, 260, 20), (2620, 330, 450, 330, 9)];

    /// <summary>Where the people of the town live, beside its streets.</summary>
    static readonly (float X, float Y)[] s_homes =
    [
        // Behind the castle.
        (-230, -1635), (-95, -1640), (60, -1635), (200, -1640), (335, -1690), (1420, -1700), (1540, -1620),
        // Along the wall in the north.
        (-780, -1930), (-640, -1935), (-500, -1930), (-360, -1935), (1240, -1930), (1390, -1935), (1540, -1930), (1830, -1935),
        (1980, -1930),
        // Around the parade ground and the pond, and on the way to the fields.
        (-480, -840), (-340, -840), (80, -835), (-880, -540), (-880, -400), (-800, -240), (-660, -200), (-520, -190), (-380, -550),
        (-360, -430),
        (1420, -195), (1560, -200), (1700, -195), (1840, -200),
    ];

    static readonly SKColor[] s_roofs = [Palette.Slate, Palette.Tile, Palette.Straw, Palette.Slate.Mix(Palette.Teal, .5f),
        Palette.Tile.Mix(Palette.Wood, .5f)];

    public static readonly Thing[] Things =
    [
        .. s_ranges.SelectMany(Peaks),
        .. s_homes.Select(static (at, i) => new Thing(at.X, at.Y, 74, kit => Home(kit, i))),
        // The parade ground.
        new(-264, -632, 0, kit => kit.Flag(0, 0, 0, 60, Palette.Crimson)), new(-264, -152, 0, kit => kit.Flag(0, 0, 0, 60, Palette.Teal)),
        new(268, -152, 0, kit => kit.Flag(0, 0, 0, 60, Palette.Amber)),
        new(-330, -330, 50, kit => kit.Dummy(0, -16).Dummy(0, 10).Target(0, 36)),
        // The market between the houses and the castle.
        new(-110, -1290, 50, kit => kit.Stall(0, 0, Palette.Crimson, Palette.Amber)),
        new(-20, -1290, 50, kit => kit.Stall(0, 0, Palette.Teal, Palette.Leaf)),
        new(-120, -1400, 60, kit => kit.Well(0, 0)), new(-60, -1370, 50, kit => kit.Stall(0, 0, Palette.Amber, Palette.Crimson)),
        // Parks and gardens.
        new(-660, -785, 90, kit =>
            kit.Hedge(0, -26, 60, 7, 9, Palette.Crimson).Hedge(-26, 0, 7, 46, 9).Well(6, 2).Hedge(30, 0, 7, 46, 9, Palette.Vellum)),
        // The quiet east: mill and grain.
        new(1700, -1690, 130, kit => kit.Build(BuildingKind.Windmill)),
        new(1860, -1690, 100, kit => kit.Field(0, 0, 84, 96, Palette.Straw)),
        new(1700, -1400, 90, kit => kit.Field(0, 0, 80, 90, Palette.Leaf.Mix(Palette.Straw, .3f))),
        new(1860, -1400, 90, kit => kit.Field(0, 0, 80, 90, Palette.Straw)),
        // Beyond the water.
        new(-30, 420, 90, kit => kit.Build(BuildingKind.Cottage)),
        new(-420, 565, 80, kit => kit.Jetty(0, 0, 70), IsAfloat: true),
        new(-620, 480, 0, kit => kit.Boat(0, 0, Palette.Amber, .9f), IsAfloat: true),
        new(-300, 290, 0, kit => kit.Boat(0, 0, Palette.Vellum), IsAfloat: true),
        new(620, 190, 0, kit => kit.Boat(0, 0, Palette.Crimson), IsAfloat: true),
        new(1200, 250, 0, kit => kit.Boat(0, 0, Palette.Teal), IsAfloat: true),
    ];

    /// <summary>A cottage and what its people have beside it.</summary>
    static void Home(Kit kit, int number)
    {
        if (number % 3 == 0) kit.Field(-32, 0, 20, 44, Palette.Leaf.Mix(Palette.Straw, number % 2 * .4f));
        if (number % 3 == 1) kit.Hedge(-34, 0, 8, 46, 8, Palette.Crimson);
        kit.Build(BuildingKind.Cottage, s_roofs[number % s_roofs.Length]);
        if (number % 3 == 2) kit.Hay(-30, 24, .7f).Barrel(30, -4);
    }

    /// <summary>High peaks at the back, foothills in front.</summary>
    static IEnumerable<Thing> Peaks((float X, float Y, float Width, float Height, int Peaks) range)
    {
        var random = new Random(range.Peaks);
        for (var i = 0; i < range.Peaks; i++)
        {
            var depth = (i + .5f) / range.Peaks;
            var at = CityPlan.Paces(new(range.X + (i * .618f + random.NextSingle() * .1f) % 1 * range.Width,
                range.Y + depth * range.Height));
            var (size, snow) = (1.9f - depth * .9f, .55f - depth * .5f);
            yield return new(at.X, at.Y, size * 34, kit => kit.Mountain(0, 0, size, snow));
        }
    }
}

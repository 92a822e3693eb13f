using SkiaSharp;

namespace Crownmere;

/// <summary>What stands about in the city beside its buildings, by the plan's paces.</summary>
static class CityScenery
{
    static readonly SKColor s_fruit = Palette.Crimson;

    /// <summary>Room is how far away trees keep.</summary>
    public readonly record struct Thing(float X, float Y, float Room, Action<Kit> Build);

    public static readonly Thing[] Things =
    [
        // The parade ground.
        new(-215, -680, 0, kit => kit.Flag(0, 0, 0, 60, Palette.Crimson)), new(215, -680, 0, kit => kit.Flag(0, 0, 0, 60, Palette.Amber)),
        new(-215, -310, 0, kit => kit.Flag(0, 0, 0, 60, Palette.Teal)), new(-40, -700, 0, kit => kit.Dummy(0, 0).Dummy(26, 0).Target(-28, 0)),
        // The market between the houses and the castle.
        new(-110, -1290, 50, kit => kit.Stall(0, 0, Palette.Crimson, Palette.Amber)), new(-20, -1290, 50, kit => kit.Stall(0, 0, Palette.Teal, Palette.Leaf)),
        new(-120, -1400, 60, kit => kit.Well(0, 0)), new(-60, -1370, 50, kit => kit.Stall(0, 0, Palette.Amber, Palette.Crimson)),
        // Parks and gardens.
        new(-640, -780, 90, kit => kit.Hedge(0, -26, 60, 7, 9, Palette.Crimson).Hedge(-26, 0, 7, 46, 9).Well(6, 2).Hedge(30, 0, 7, 46, 9, Palette.Vellum)),
        new(-330, -500, 60, kit => kit.Hay(0, 0).Hay(18, 8, .8f)),
        // The quiet east: mill and grain.
        new(1700, -1690, 130, kit => kit.Build(BuildingKind.Windmill)), new(1860, -1690, 100, kit => kit.Field(0, 0, 84, 96, Palette.Straw)),
        new(1700, -1400, 90, kit => kit.Field(0, 0, 80, 90, Palette.Leaf.Mix(Palette.Straw, .3f))), new(1860, -1400, 90, kit => kit.Field(0, 0, 80, 90, Palette.Straw)),
        // Beyond the water.
        new(-30, 420, 90, kit => kit.Build(BuildingKind.Cottage)), new(-420, 440, 60, kit => kit.Jetty(0, 0, 70)),
        new(-330, 215, 0, kit => kit.Boat(0, 0, Palette.Vellum)), new(620, 190, 0, kit => kit.Boat(0, 0, Palette.Crimson)),
        new(-620, 480, 0, kit => kit.Boat(0, 0, Palette.Amber, .9f)), new(1200, 250, 0, kit => kit.Boat(0, 0, Palette.Teal)),
    ];

    public static void Apple(Kit kit) => kit.Tree(0, 0, 1, Palette.Leaf.Mix(Palette.Forest, .4f)).Prop(0, 0, 0, canvas =>
    {
        foreach (var (x, y) in new[] { (-9f, -17f), (3f, -14f), (9f, -20f), (-4f, -26f), (5f, -29f) }) canvas.Dot(x, y, 2, s_fruit);
    });
}

/*
 * Builds the army's places as chains of calls on a Kit, which takes boxes, towers, roofs and small
 * props by position and height. Positions are the middle of a part, and heights are absolute, so a
 * roof repeats the height of the walls below it and must change with them. The two callbacks of a
 * Box draw on its wall along x and its wall along y. Where a method takes look, higher values
 * mostly add parts through When. Pavilion, Bars and Weapons are pieces that these chains share.
 */
using static Crownmere.Engine.Surface;

namespace Crownmere.Engine;

/// <remarks>Where soldiers live, train and are locked up.</remarks>
public static partial class Buildings
{
    /// <summary>
    /// Look 1 adds the flag, 2 the second tower, 3 the porch before the door. The walls are 30 high
    /// and the roof 26, so the ridge lies at 56, and the flag stands at its end: 4 + 78 / 2 = 43.
    /// </summary>
    static void Barracks(Kit kit, int look) => kit
        .Tower(-26, -24, 0, 13, 56, Masonry).Cone(-26, -24, 58, 16, 30, Tiles.In(Palette.Crimson))
        .When(look >= 2, k => k.Tower(34, -24, 0, 12, 48, Masonry).Cone(34, -24, 50, 15, 28, Tiles.In(Palette.Crimson)))
        .Box(4, 0, 0, 78, 52, 30, Masonry, wall =>
        {
            wall.Door(wall.Width / 2, 17, 22);
            wall.Banner(16, 5, 13, 22, Palette.Crimson, MaterialIconKind.Sword);
            wall.Banner(wall.Width - 16, 5, 13, 22, Palette.Crimson, MaterialIconKind.Shield);
        }, wall => wall.Windows(2, 14))
        .Gable(4, 0, 30, 78, 52, 26, Tiles.In(Palette.Crimson.Mix(Palette.Tile, .4f)), Masonry)
        .When(look >= 3, k => k.Box(4, 31, 0, 28, 12, 26, Masonry, wall => wall.Door(14, 15, 20))
            .Gable(4, 31, 26, 28, 12, 13, Tiles.In(Palette.Crimson), Masonry, alongY: true))
        .When(look >= 1, k => k.Flag(43, 0, 56, 26, Palette.Crimson)).Barrel(50, 30).Prop(-46, 38, 0, Weapons).Front(look, Palette.Crimson);

    /// <summary>
    /// The third target shows at looks 1 and 2 only: at 3 the shed covers x 26 to 42 and y -1 to
    /// 29, which is where that target stood.
    /// </summary>
    static void ArcheryRange(Kit kit, int look) => kit
        .When(look >= 2, k => k.Tower(-32, -32, 0, 11, 58, Grey).Cone(-32, -32, 60, 14, 26, Tiles.In(Palette.Leaf)))
        .Box(0, -22, 0, 76, 34, 26, Planks.In(Palette.Wood.Tone(.16f)), wall =>
        {
            wall.Door(18, 14, 20);
            wall.Banner(40, 4, 14, 20, Palette.Leaf, MaterialIconKind.BowArrow);
            wall.Window(60, 11, 9, 11);
        }, wall => wall.Windows(2, 12))
        .Gable(0, -22, 26, 76, 34, 22, Tiles.In(Palette.Leaf.Mix(Palette.Forest, .25f)), Planks)
        .When(look >= 1, k => k.Flag(36, -22, 48, 24, Palette.Leaf))
        .When(look >= 3, k => k.Box(34, 14, 0, 16, 30, 18, Planks, null, wall => wall.Windows(2, 9, 7, 8)).Gable(34, 14, 18, 16, 30, 10,
            Tiles.In(Palette.Leaf), Planks, alongY: true))
        .Fence(-4, 46, 76).Target(-26, 24, 1.1f).Target(0, 26, 1.1f).When(look >= 1 && look < 3, k => k.Target(26, 26, 1.1f))
        .Front(look, Palette.Leaf);

    static void Stables(Kit kit, int look)
    {
        var roof = Tiles.In(Palette.Amber.Mix(Palette.Wood, .45f));
        kit.When(look >= 2, k => k.Tower(-34, -30, 0, 12, 44, Planks, crown: false).Cone(-34, -30, 44, 15, 22, roof))
            .Box(4, -20, 0, 80, 32, 24, Frame, wall =>
            {
                // The gates lie 26 apart around the middle of a wall 80 wide. At look 3 the wing
                // stands in front of the last one and brings its own door.
                foreach (var x in new[] { 14, 40, 66 }) wall.Gate(x, 15, 18);
            }, wall => wall.Windows(1, 11, 8, 9))
            .Gable(4, -20, 24, 80, 32, 22, roof, Frame)
            .When(look >= 3, k => k.Box(32, 12, 0, 24, 34, 20, Frame, wall => wall.Door(12, 12, 16), wall => wall.Windows(2, 10, 7, 9))
                .Gable(32, 12, 20, 24, 34, 16, roof, Frame, alongY: true))
            .When(look >= 1, k => k.Flag(42, -20, 46, 24, Palette.Amber))
            .Fence(-10, 44, 64).Fence(-42, 24, 40, alongY: true).Hay(-30, 30, 1.1f).Hay(-14, 34, .9f)
            .Horse(6, 32, Palette.Wood, Palette.Crimson).Front(look, Palette.Amber);
    }

    static void MageTower(Kit kit, int look)
    {
        var roof = Slates.In(Palette.Violet);
        // The heights build on each other: the plinth ends at 5, the tower at 67, the roof runs
        // from 72 to 126, and the crystal hangs at 134, clear of the tip.
        kit.When(look >= 2, k => k.Tower(-30, -22, 0, 11, 54, Grey).Cone(-30, -22, 54, 14, 30, roof))
            .When(look >= 3, k => k.Tower(28, -26, 0, 11, 66, Grey).Cone(28, -26, 66, 14, 32, roof))
            .Box(0, 0, 0, 66, 66, 5, Grey).Tower(0, 0, 5, 24, 62, Masonry.In(Palette.Stone.Mix(Palette.Heather, .25f)),
                crown: true, windows: 2)
            .Cone(0, 0, 72, 26, 54, roof)
            .Box(0, 26, 5, 20, 10, 22, Grey, wall => wall.Door(10, 11, 17, Palette.Violet))
            .Gable(0, 26, 27, 20, 10, 10, roof, Grey, alongY: true)
            .Crystal(0, 0, 134, .9f, Palette.Violet.Mix(Palette.Sky, .3f))
            .When(look >= 1, k => k.Crystal(-34, 32, 0, .9f, Palette.Violet).Crystal(34, 26, 0, .8f, Palette.Sky))
            .Front(look, Palette.Violet);
    }

    static void Tent(Kit kit, int look)
    {
        var trim = Palette.Tile;
        // Looks 1 to 3 each add a smaller tent around the large one. Static lambdas can't capture
        // locals, so their colours come straight from the palette.
        kit.When(look >= 1, static k => k.Pavilion(-26, -24, 17, Palette.Sky))
            .When(look >= 2, static k => k.Pavilion(28, -24, 17, Palette.Leaf))
            .Pavilion(0, 0, 27, trim)
            .When(look >= 3, static k => k.Pavilion(-30, 26, 14, Palette.Amber))
            .Pin(30, 28, 0, MaterialIconKind.Campfire, 20, Finish.Copper).Light(30, 28, 8, 16, Palette.Amber.Fade(.6f)).Crate(6, 40, 9)
            .Crate(-6, 42, 7)
            .Front(look, trim);
    }

    /// <summary>A round tent with a pennant.</summary>
    public static Kit Pavilion(this Kit kit, float x, float y, float radius, SKColor color)
    {
        var cloth = new Surface(Palette.Vellum.Mix(Palette.Sand, .3f), Pattern.Plank);
        // Every measure follows the radius, so a tent scales as a whole. The flag's 1.87 is the
        // wall's .62 plus the roof's 1.25: with a radius of 27 the tip and the foot of the flag
        // both lie at about 50.5. Change one and the others must follow.
        return kit.Tower(x, y, 0, radius, radius * .62f, cloth, crown: false, windows: 0)
            .Cone(x, y, radius * .62f, radius * 1.16f, radius * 1.25f, new(color.Mix(Palette.Vellum, .12f), Pattern.Plain))
            .Prop(x, y, 0, canvas =>
            {
                // A prop draws around its own spot with negative y upwards, so this dark opening
                // reaches .42 of the radius above the spot and its foot lies below it.
                using var flap = Brush.Poly(new(-radius * .5f, radius * .5f), new(0, -radius * .42f),
                    new(radius * .28f, radius * .58f));
                canvas.Fill(flap, Palette.Ink.Mix(color, .2f));
            })
            .Flag(x, y, radius * 1.87f, 18, color);
    }

    static void WarHall(Kit kit, int look)
    {
        var roof = Tiles.In(Palette.Tile.Mix(Palette.Grape, .45f));
        // The hall reaches from y -40 to 32 with its ridge at 28 + 38 = 66. The flag stands at the
        // front end of that ridge, and the crossed swords hang 2 before the gable.
        kit.When(look >= 2, k => k.Tower(-34, -30, 0, 12, 56, Grey).Tower(36, -30, 0, 12, 56, Grey))
            .Box(0, -4, 0, 60, 72, 28, Grey, wall =>
            {
                wall.Door(30, 18, 24, Palette.Crimson);
                wall.Banner(10, 4, 12, 22, Palette.Amber, MaterialIconKind.SwordCross);
                wall.Banner(50, 4, 12, 22, Palette.Amber, MaterialIconKind.ShieldSword);
            }, wall => wall.Windows(4, 14, 6, 13))
            .Gable(0, -4, 28, 60, 72, 38, roof, Planks, alongY: true)
            .Prop(0, 34, 44, canvas => Icons.Pin(canvas, MaterialIconKind.SwordCross, Brush.Box(-12, -12, 24, 24), Finish.Gold))
            .When(look >= 1, k => k.Flag(0, 32, 66, 26, Palette.Amber)).When(look >= 3, k => k.Dummy(-34, 40).Dummy(38, 38))
            .Front(look, Palette.Amber);
    }

    /// <summary>
    /// The look goes only to Front; the yard itself stays the same. The fences close two sides and
    /// leave the others open.
    /// </summary>
    static void DrillYard(Kit kit, int look) => kit.Fence(0, -42, 84).Fence(-42, 0, 84, alongY: true)
        .Box(-18, -24, 0, 34, 24, 18, Planks, wall => wall.Door(17, 11, 15)).Gable(-18, -24, 18, 34, 24, 14,
            Tiles.In(Palette.Crimson), Planks)
        .Dummy(24, -16).Dummy(-26, 16).Dummy(4, 10).Target(30, 14).Prop(0, 38, 0, Weapons).Front(look, Palette.Crimson);

    static void WarCart(Kit kit) =>
        kit.Cart(0, -8, Palette.Iron, 2.4f).Flag(-18, -10, 26, 40, Palette.Crimson)
            .Pin(28, 24, 0, MaterialIconKind.ShieldSword, 24, Finish.Steel);

    static void Prison(Kit kit, int look)
    {
        var stone = Masonry.In(Palette.Rock.Mix(Palette.Slate, .25f));
        // Look 3 makes the left tower taller, from 48 to 66, instead of adding a part.
        kit.When(look >= 2, k => k.Tower(36, -34, 0, 12, 54, stone)).Tower(-34, -34, 0, 12, look >= 3 ? 66 : 48, stone)
            .Box(0, 0, 0, 72, 64, 36, stone, wall =>
            {
                wall.Gate(36, 20, 25);
                // The barred windows keep clear of the gate, which takes 26 to 46 of a wall 72
                // wide.
                foreach (var x in new[] { 10, 62 }) Bars(wall, x, 16);
            }, wall =>
            {
                foreach (var x in new[] { 12, 32, 52 }) Bars(wall, x, 16);
            })
            .Crenels(0, 0, 36, 72, 64).Box(-8, -8, 36, 36, 32, 14, stone, wall => Bars(wall, 18, 7)).Hip(-8, -8, 50, 36, 32, 14,
                Slates.In(Palette.Iron.Tone(-.35f)))
            .When(look >= 1, k => k.Flag(30, 26, 36, 24, Palette.Heather))
            .Pin(-22, 44, 0, MaterialIconKind.Lock, 18, Finish.Steel).Front(look, Palette.Heather);
    }

    static void Bars(Wall wall, float x, float y)
    {
        wall.Window(x, y, 11, 11, lit: false);
        // Three bars, 3.4 apart, go over the unlit window and so must be drawn after it. They
        // reach 5 above and below y, which fits a window centred there.
        for (var i = -1; i <= 1; i++) wall.Canvas.Line(x + i * 3.4f, y - 5, x + i * 3.4f, y + 5, Palette.Iron.Tone(.2f), 1.4f);
    }

    /// <summary>
    /// A rack with its foot at 0, 0, handed to Prop as the drawing itself by Barracks and
    /// DrillYard.
    /// </summary>
    static void Weapons(SKCanvas canvas)
    {
        canvas.Line(-14, 0, -14, -16, Palette.Wood.Tone(-.3f), 2.5f);
        canvas.Line(14, 0, 14, -16, Palette.Wood.Tone(-.3f), 2.5f);
        canvas.Line(-16, -12, 16, -12, Palette.Wood, 2.5f);
        // Four spears, at -9, -3, 3 and 9, drawn after the rack so that they lean in front of it.
        // Each head starts where its shaft ends, 24 up, and must move with it.
        for (var x = -9; x <= 9; x += 6)
        {
            canvas.Line(x, 0, x + 2, -24, Palette.Wood.Tone(.2f), 1.6f);
            canvas.Line(x + 2, -24, x + 2.4f, -29, Palette.Iron.Tone(.5f), 2.6f);
        }
    }
}

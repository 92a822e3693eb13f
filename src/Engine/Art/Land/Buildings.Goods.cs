/*
 * Draws the buildings that win, make and store goods by chaining shape calls on a Kit, which
 * returns itself so that a whole building can be one expression. A shape is placed by its centre x
 * and y and its base height z, so a roof's z equals the base plus height of the walls below it.
 * Box takes two wall callbacks, the first for the face along x and the second for the face along
 * y, while Prop callbacks paint around their own anchor. Methods with a look parameter add parts
 * as look passes the thresholds in When, leaving the basic shapes in place.
 */
using static Crownmere.Engine.Surface;

namespace Crownmere.Engine;

/// <remarks>Where goods are won, made and kept.</remarks>
public static partial class Buildings
{
    /// <summary>
    /// The optional parts sit inside the chain instead of at its end so that they keep their place
    /// in the drawing order: the tower at y -34 comes before the main house, the fences after it.
    /// The house door is at 24, half of the 48 wide wall, because wall positions count from the
    /// wall's edge and a door is placed by its centre.
    /// </summary>
    static void Farm(Kit kit, int look) => kit
        .When(look >= 2, k => k.Tower(18, -34, 0, 10, 34, Planks, crown: false, windows: 0).Cone(18, -34, 34, 12, 16, Straw))
        .Field(-6, 26, 86, 38, Palette.Straw)
        .Box(-12, -22, 0, 48, 36, 22, Frame, wall => wall.Door(24, 14, 17), wall => wall.Windows(1, 11))
        .Gable(-12, -22, 22, 48, 36, 28, Straw, Frame).Smoke(4, -22, 52, .5f)
        .When(look >= 3, k =>
            k.Box(-36, 0, 0, 16, 20, 14, Planks, wall => wall.Gate(8, 10, 10)).Gable(-36, 0, 14, 16, 20, 10, Straw, Planks, alongY: true))
        .Field(38, -22, 34, 40, Palette.Leaf).When(look >= 1, k => k.Hay(18, 4).Hay(24, 2, .8f))
        .When(look >= 4, k => k.Cart(-34, 44, Palette.Straw, .8f)).When(look >= 5,
            k => k.Fence(0, 47, 90).Fence(56, -22, 40, alongY: true));

    /// <summary>
    /// Two stacked towers form the body: the base is 20 high, the upper part starts at 20 and is 44
    /// high, so the cone sits at 64. The sails hang from a prop at z 66 and y 14, in front of the
    /// axis.
    /// </summary>
    static void Windmill(Kit kit) =>
        kit.Tower(0, 0, 0, 22, 20, Masonry, crown: false, windows: 0).Tower(0, 0, 20, 18, 44, White, crown: false, windows: 2)
            .Cone(0, 0, 64, 22, 26, Tiles).Prop(0, 14, 66, canvas =>
            {
                for (var i = 0; i < 4; i++)
                {
                    // Save and Restore keep the turns from adding up. The sails stand at 20, 110,
                    // 200 and 290 degrees; without the Restore, each turn would start from the one
                    // before.
                    canvas.Save();
                    canvas.RotateDegrees(20 + i * 90);
                    canvas.Line(0, 0, 0, -44, Palette.Wood.Tone(-.3f), 2.6f);
                    using var sail = Brush.Poly(new(1.5f, -10), new(12, -12), new(12, -43), new(1.5f, -43));
                    canvas.Fill(sail, Palette.Vellum, Palette.Sand);
                    // Battens fall at y -16, -23, -30 and -37; the next step, -44, fails the test,
                    // so none runs past the sail's end at -43.
                    for (var y = -16; y > -42; y -= 7) canvas.Line(1, y, 12, y, Palette.Wood.Tone(-.1f), 1.1f);
                    canvas.Restore();
                }
                canvas.Dot(0, 0, 3.4f, Palette.Wood.Tone(-.4f));
            }).Prop(0, 20, 0, canvas =>
            {
                using var door = Brush.Round(Brush.Box(-12, -17, 11, 18), 4);
                canvas.Fill(door, Palette.Wood.Tone(-.1f), Palette.Wood.Tone(-.4f));
            }).Hay(30, 18).Cart(-8, 40, Palette.Straw, .8f);

    /// <summary>
    /// The gate centre, 31, is half the 62 wide wall, so a change to the box width needs a matching
    /// change there. The tall shed at y -40 and the main hall each pass their own wall height, 44
    /// and 26, as the z of their gable.
    /// </summary>
    static void Sawmill(Kit kit, int look) => kit
        .When(look >= 2, k => k.Box(-24, -40, 0, 26, 14, 44, Planks).Gable(-24, -40, 44, 26, 14, 12, Tiles.In(Palette.Wood), Planks))
        .Box(-6, -14, 0, 62, 42, 26, Planks, wall => wall.Gate(31, 24, 20), wall => wall.Windows(2, 12))
        .Gable(-6, -14, 26, 62, 42, 22, Tiles.In(Palette.Wood.Tone(.12f)), Planks)
        .When(look >= 3, k =>
            k.Box(36, -20, 0, 20, 28, 16, Planks).Gable(36, -20, 16, 20, 28, 10, Tiles.In(Palette.Wood), Planks, alongY: true))
        .Logs(-26, 32).Logs(-2, 40, .9f).When(look >= 1, k => k.Logs(-40, 16))
        .SawBlade(30, 30)
        .When(look >= 4, k => k.Cart(8, 48, Palette.Wood.Tone(.3f), .8f)).When(look >= 5,
            k => k.Lamp(46, 16).Flag(24, -14, 48, 24, Palette.Leaf));

    /// <summary>
    /// The shed passes null for its first wall and puts the door on the second, whose length is the
    /// depth 26, hence the door centre 13. The small block at z 14 rests on the 14 high block with
    /// the same centre.
    /// </summary>
    static void Quarry(Kit kit, int look) => kit.Rock(-34, -30, 2.6f).Rock(0, -40, 3f).Rock(34, -34, 2.2f).Rock(-42, 0, 1.8f)
        .When(look >= 3, k => k.Box(36, -6, 0, 22, 26, 18, Planks, null, wall => wall.Door(13, 10, 15)).Gable(36, -6, 18, 22, 26, 12,
            Slates, Planks, alongY: true))
        .Box(-6, -6, 0, 26, 20, 14, Grey).Box(12, 16, 0, 20, 18, 12, Grey).Box(-6, -6, 14, 16, 14, 10, Grey).Box(-22, 26, 0, 16,
            14, 9, Grey)
        .Prop(34, 12, 0, Crane).When(look >= 2, k => k.Prop(-8, 38, 0, Crane)).When(look >= 1, k => k.Cart(14, 42, Palette.Stone, .9f))
        .When(look >= 4, k => k.Box(-42, 26, 0, 16, 14, 10, Grey).Box(-42, 26, 10, 10, 10, 8, Grey).Flag(36, -6, 28, 26, Palette.Slate))
        .When(look >= 5, k => k.Lamp(44, 24).Lamp(-28, 44));

    /// <summary>
    /// Handed to Prop as a method group, so one drawing serves both cranes. The origin is the foot
    /// of the crane and y grows downwards, which is why the mast top is at -52.
    /// </summary>
    static void Crane(SKCanvas canvas)
    {
        canvas.Line(-12, 2, 0, -52, Palette.Wood.Tone(-.2f), 4);
        canvas.Line(12, 2, 0, -52, Palette.Wood.Tone(-.35f), 4);
        canvas.Line(0, -52, -34, -60, Palette.Wood, 4);
        canvas.Line(-34, -60, -34, -36, Palette.Ink, 1.2f);
        // The block spans x -42 to -26, centred under the rope at -34, and its top at -37 overlaps
        // the rope's end at -36 so no gap shows.
        using var block = Brush.Cut(Brush.Box(-42, -37, 16, 12), 2);
        canvas.Fill(block, Palette.Stone.Tone(.3f), Palette.Stone.Tone(-.2f));
    }

    static void IronMine(Kit kit, int look)
    {
        // One mixed colour is shared by the four rocks, so they read as a single hillside behind
        // the timber entrance.
        var rust = Palette.Rock.Mix(Palette.Slate, .45f);
        kit.Rock(-10, -36, 4.2f, rust).Rock(-36, -8, 3, rust).Rock(28, -30, 3, rust).Rock(0, -8, 3.4f, rust)
            .When(look >= 2, k => k.Box(-30, 8, 0, 24, 12, 22, Planks, wall => wall.Gate(12, 15, 17)).Gable(-30, 8, 22, 24, 12, 8, Planks,
                Planks, alongY: true))
            .When(look >= 3, k =>
                k.Box(36, 4, 0, 18, 18, 30, Planks, wall => wall.Window(9, 9), wall => wall.Window(9, 9)).Hip(36, 4, 30, 18, 18, 12, Slates)
                    .Smoke(36, 4, 44, .5f))
            .Box(4, 12, 0, 34, 14, 28, Planks, wall => wall.Gate(17, 22, 23)).Gable(4, 12, 28, 34, 14, 9, Planks, Planks, alongY: true)
            .Prop(8, 40, 0, OreCart).When(look >= 1, k => k.Crate(38, 32, 10).Barrel(48, 26)).When(look >= 4,
                k => k.Flag(4, 12, 36, 26, Palette.Iron)).When(look >= 5, k => k.Lamp(-20, 36).Lamp(28, 40));
    }

    /// <summary>
    /// Paints from back to front: rails, ore, cart body, wheels. The body's top edge is at -14, so
    /// it hides the lower part of the ore lumps and they appear to lie inside.
    /// </summary>
    static void OreCart(SKCanvas canvas)
    {
        canvas.Line(-26, 8, 10, -12, Palette.Iron.Tone(-.3f), 1.6f);
        canvas.Line(-18, 12, 18, -8, Palette.Iron.Tone(-.3f), 1.6f);
        foreach (var (x, y) in new[] { (-8f, -14f), (0f, -17f), (7f, -13f) }) canvas.Dot(x, y, 5, Palette.Slate.Tone(.35f));
        using var cart = Brush.Poly(new(-14, -14), new(14, -14), new(10, 0), new(-10, 0));
        canvas.Fill(cart, Palette.Iron.Tone(.1f), Palette.Iron.Tone(-.5f), across: true);
        foreach (var x in new[] { -6, 6 }) canvas.Dot(x, 2, 3.4f, Palette.Ink);
    }

    static void DiamondWorks(Kit kit) => kit.Rock(-16, -34, 3.4f).Rock(22, -32, 2.8f).Crystal(-2, -18, 6, 1.7f, Palette.Sky)
        .Box(4, 8, 0, 40, 26, 24, Grey, wall => wall.Gate(20, 18, 20)).Gable(4, 8, 24, 40, 26, 16, Slates.In(Palette.Sky), Grey)
        .Crystal(-34, 22, 0, 1.1f, Palette.Sky.Tone(.2f)).Crystal(38, 26, 0, .9f, Palette.Teal).Cart(0, 42, Palette.Sky, .9f);

    static void Warehouse(Kit kit, int look)
    {
        // Main roof, rear tower and dormer share this surface, so a change here recolours them
        // together.
        var roof = Tiles.In(Palette.Umber.Mix(Palette.Tile, .35f));
        // The main walls are two boxes, 24 of stone and 10 of planks, which puts the gable at 34.
        // The dormer also starts at 34, at y 18, so it rises out of the front slope. The sack is a
        // separate prop at z 12, near the top of the 13 sized crate at the same x and y.
        kit.When(look >= 3, k => k.Box(-26, -34, 0, 34, 22, 40, Planks).Gable(-26, -34, 40, 34, 22, 16, roof, Planks))
            .Box(0, -6, 0, 76, 50, 24, Grey, wall =>
            {
                wall.Gate(38, 28, 21);
                wall.Windows(2, 8, 8, 7);
            }, wall => wall.Windows(2, 12, 8, 8))
            .Box(0, -6, 24, 76, 50, 10, Planks).Gable(0, -6, 34, 76, 50, 26, roof, Planks)
            .When(look >= 2, k => k.Box(0, 18, 34, 22, 14, 14, Planks, wall => wall.Door(11, 11, 12)).Gable(0, 18, 48, 22, 14, 10, roof,
                Planks, alongY: true))
            .Crate(-36, 34, 13).Crate(-22, 38, 10).Prop(-36, 34, 12,
                canvas => Icons.Pin(canvas, MaterialIconKind.Sack, Brush.Box(-8, -14, 16, 16), Finish.Cloth))
            .Barrel(24, 36).Barrel(33, 33).When(look >= 1, k => k.Crate(44, 26, 11)).Front(look, Palette.Tile);
    }

    static void Forge(Kit kit, int look)
    {
        var roof = Slates.In(Palette.Ink.Mix(Palette.Slate, .5f));
        // Smoke starts 4 above its chimney: 66 gives 70, and the second chimney's 56 gives 60.
        // Change both numbers together.
        kit.Box(-24, -22, 0, 18, 18, 66, Grey).Smoke(-24, -22, 70, 1)
            .When(look >= 2, k => k.Box(0, -32, 0, 14, 14, 56, Grey).Smoke(0, -32, 60, .7f))
            .Box(0, -6, 0, 66, 46, 26, Grey, wall =>
            {
                // The opening starts at 7 and is 19 high, so it ends at 26, the wall's full
                // height, and meets the floor. The path is disposed when the callback ends, so the
                // fill and the outline both have to happen inside it.
                using var fire = Brush.Round(Brush.Box(20, 7, 28, 19), 6);
                wall.Canvas.Fill(fire, Palette.Amber.Tone(.2f), Palette.Crimson);
                wall.Canvas.Line(fire, Palette.Iron.Tone(-.4f), 3);
            }, wall => wall.Windows(2, 13))
            .Gable(0, -6, 26, 66, 46, 24, roof, Grey).Light(0, 20, 10, 22, Palette.Amber.Fade(.7f))
            .When(look >= 3, k =>
                k.Box(38, 6, 0, 18, 28, 16, Planks, wall => wall.Door(9, 9, 13)).Gable(38, 6, 16, 18, 28, 10, roof, Planks, alongY: true))
            .Anvil(-6, 38).When(look >= 1, k => k.Prop(-40, 30, 0, Weapons)).Barrel(24, 36).Front(look, Palette.Amber);
    }

    static void Harbour(Kit kit)
    {
        // The water is a flat face spanned by the x and y axes, covering x -46 to 46 and y -6 to
        // 46. It is left out when the kit is drawing shadows, and comes first otherwise so that
        // jetty and boat lie on top.
        if (!kit.Shadow)
            kit.Face(new(-46, -6, 0), Vector3.UnitX, Vector3.UnitY, 92, 52, new(Palette.Water, Pattern.Plain), 0, null);
        kit.Box(-14, -28, 0, 46, 30, 22, Frame, wall => wall.Door(23, 12, 16), wall => wall.Windows(1, 10)).Gable(-14, -28, 22, 46, 30, 20,
            Tiles.In(Palette.Sky), Frame)
            .Box(26, 0, 0, 16, 80, 6, Planks).Boat(-10, 26, Palette.Vellum).Barrel(28, -24).Crate(28, -10, 9).Pin(40, 40, 0,
                MaterialIconKind.Anchor, 18, Finish.Steel);
    }

    static void Treasury(Kit kit, int look)
    {
        var gold = Slates.In(Palette.Amber.Mix(Palette.Straw, .4f));
        // Heights stack from the 6 high plinth: walls from 6 to 38, then the hip roof 14 high up
        // to 52. The little tower starts at 48, inside that roof, so its foot is covered, and ends
        // at 56 where the dome begins.
        kit.When(look >= 2, k => k.Tower(-32, -32, 0, 11, 48, White).Cone(-32, -32, 50, 13, 24, gold))
            .Box(0, 0, 0, 78, 70, 6, Grey).Box(0, -4, 6, 58, 48, 32, White, wall =>
            {
                wall.Door(29, 18, 24, Palette.Brass);
                // The columns mirror around the wall's middle at 29 (6 with 52, 16 with 42) and
                // leave 20 to 38 free for the 18 wide door.
                foreach (var x in new[] { 6, 16, 42, 52 }) wall.Canvas.Line(x, 3, x, wall.Height, Palette.Plaster.Tone(.45f), 5);
            }, wall => wall.Windows(3, 14, 6, 12))
            .Hip(0, -4, 38, 58, 48, 14, gold, 6).Tower(0, -4, 48, 14, 8, White, crown: false, windows: 0).Dome(0, -4, 56, 16, 22, gold)
            .Flag(0, -4, 72, 22, Palette.Amber)
            .Pin(-24, 38, 0, MaterialIconKind.TreasureChest, 26, Finish.Gold).When(look >= 1,
                k => k.Pin(28, 36, 0, MaterialIconKind.Coins, 18, Finish.Gold)).Front(look, Palette.Amber);
    }
}

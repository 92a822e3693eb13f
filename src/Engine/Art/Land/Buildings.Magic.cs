/*
 * Draws the magical buildings with the same chained Kit calls, adding details as look rises where
 * a method takes it. Two drawings are shared: Flame burns on the altar and on its pillars, and
 * Portal fills the arches of PortalGate and MagicDoor with rings of light. Local functions such as
 * Pillar, Cap and Roof capture the kit and repeat a part at several places, so they have to be
 * called at the right point in the drawing order. Paths made with Brush or SKPath are disposed
 * when the callback or method that uses them ends.
 */
using static Crownmere.Engine.Surface;

namespace Crownmere.Engine;

/// <remarks>Where magic is at home.</remarks>
public static partial class Buildings
{
    static void Altar(Kit kit, int look)
    {
        var stone = Grey.In(Palette.Stone.Mix(Palette.Heather, .3f));
        // Two steps of 6 bring the floor to 12, the z at which the pillars and the central block
        // stand.
        kit.Box(0, 0, 0, 84, 84, 6, stone).Box(0, 0, 6, 62, 62, 6, stone);
        // The fourth pillar is held back: at (26, 26) it is the nearest, so it is issued after the
        // block and flame that it may overlap.
        foreach (var (x, y) in new[] { (-26, -26), (26, -26), (-26, 26) }) Pillar(x, y);
        kit.Box(0, 0, 12, 26, 26, 12, Masonry.In(Palette.Plaster)).Prop(0, 0, 24, Flame).Light(0, 0, 36, 30, Palette.Amber.Fade(.55f));
        Pillar(26, 26);
        kit.When(look >= 1, k => k.Crystal(-38, 40, 0, .8f, Palette.Crimson)).Front(look, Palette.Crimson);

        // Captures kit, look and stone, so stone must be set before the first call. The shaft runs
        // from 12 to 42 and the capital from 42 to 47, which is where the small flame stands from
        // look 2 on.
        void Pillar(float x, float y) =>
            kit.Tower(x, y, 12, 5, 30, Masonry.In(Palette.Plaster), crown: false, windows: 0).Box(x, y, 42, 13, 13, 5, stone)
                .When(look >= 2, k => k.Prop(x, y, 47, canvas =>
                {
                    // The scale affects what is drawn after it, so it has to precede Flame; the
                    // tip at -34 shrinks to about -15, while the foot stays near the origin.
                    canvas.Scale(.45f);
                    Flame(canvas);
                }));
    }

    /// <summary>
    /// The origin is the point the flame stands on. Both outlines reach down to y 2, slightly below
    /// it, so the flame overlaps its support, and the smaller, brighter one is painted second to
    /// stay visible.
    /// </summary>
    static void Flame(SKCanvas canvas)
    {
        using var outer = Brush.Svg("M-10 2 Q-15 -12 -5 -20 Q-5 -13 -1 -12 Q-3 -26 6 -34 Q5 -24 11 -17 Q15 -7 9 2 Z");
        using var inner = Brush.Svg("M-5 2 Q-8 -6 -1 -13 Q1 -8 4 -13 Q9 -5 5 2 Z");
        canvas.Fill(outer, Palette.Amber, Palette.Crimson);
        canvas.Fill(inner, Palette.Glow.Tone(.5f), Palette.Amber);
    }

    static void Alchemist(Kit kit, int look)
    {
        var copper = new Surface(Palette.Teal.Mix(Palette.Leaf, .45f).Tone(.1f), Pattern.Shingle);
        // The pipe on the dome is anchored at z 68, below the dome's top at 40 + 36 = 76, so that
        // its foot is sunk in the roof; the smoke starts higher, at 86.
        kit.When(look >= 2, k => k.Tower(30, -28, 0, 11, 50, Masonry).Cone(30, -28, 52, 14, 26, copper))
            .Box(8, -4, 0, 56, 44, 24, Frame, wall => wall.Windows(3, 12, 7, 11), wall => wall.Windows(2, 12, 7, 11)).Gable(8, -4, 24, 56,
                44, 20, copper, Frame)
            .Tower(-20, 4, 0, 21, 40, Masonry, crown: false, windows: 1).Dome(-20, 4, 40, 24, 36, copper)
            .Prop(-20, 4, 68, canvas => canvas.Line(0, 2, 0, -12, Palette.Brass, 5))
            .Smoke(-20, 4, 86, .8f, Palette.Leaf.Tone(.45f))
            .Pin(14, 38, 0, MaterialIconKind.FlaskRoundBottom, 25, Finish.Leaf).Barrel(38, 28).When(look >= 1,
                k => k.Barrel(46, 20, .9f).Bush(-38, 36, .9f, Palette.Violet))
            .Front(look, Palette.Leaf);
    }

    static void StarTower(Kit kit, int look)
    {
        var roof = Slates.In(Palette.Sky.Mix(Palette.Grape, .35f));
        // The side towers come before the central one because they stand behind it at y -24, and
        // that includes the one added at look 1. The centre stacks from the plinth: 6 to 66, then
        // 68 to 102, with the cone from 108 to 142 and the star at 138, overlapping the tip.
        kit.Box(0, 0, 0, 76, 76, 6, White).Tower(-24, -24, 6, 10, 62, White).Cone(-24, -24, 70, 12, 28, roof)
            .When(look >= 1, k => k.Tower(26, -24, 6, 10, 62, White).Cone(26, -24, 70, 12, 28, roof))
            .Tower(0, 0, 6, 22, 60, White, crown: true, windows: 2).Tower(0, 0, 68, 15, 34, White, crown: true, windows: 1)
            .Cone(0, 0, 108, 16, 34, roof)
            .Pin(0, 0, 138, MaterialIconKind.Star, 24, Finish.Gold).Light(0, 0, 150, 30, Palette.Glow.Fade(.6f))
            .Box(0, 24, 6, 20, 10, 22, White, wall => wall.Door(10, 11, 17, Palette.Sky))
            .Gable(0, 24, 28, 20, 10, 9, roof, White, alongY: true).Front(look, Palette.Sky);
    }

    /// <summary>
    /// Takes no look, so it has one fixed appearance. The tower has no crown, and its cone starts
    /// right at the wall top, 84.
    /// </summary>
    static void ElvenTower(Kit kit) => kit.Tree(-32, -24, 1.5f).Tower(0, 0, 0, 17, 84, White, crown: false, windows: 3)
        .Cone(0, 0, 84, 22, 50, Slates.In(Palette.Leaf.Mix(Palette.Teal, .3f))).Tree(30, 14, 1.2f).Bush(-22, 28, 1, Palette.Glow).Pin(0, 30,
            0, MaterialIconKind.Leaf, 16, Finish.Leaf);

    /// <summary>A way into lands of adventure: the arch holds light instead of a street.</summary>
    static void PortalGate(Kit kit, int look) => kit.Box(0, 0, 0, 86, 46, 6, Grey)
        .Tower(-30, -4, 6, 13, 52, Grey).When(look >= 1, k => k.Cone(-30, -4, 62, 15, 28, Slates.In(Palette.Teal.Mix(Palette.Sky, .4f))))
        .Box(0, -4, 6, 44, 16, 50, Grey, wall => Portal(wall, 22, 30, 40, Palette.Sky.Mix(Palette.Teal, .4f))).Crenels(0, -4, 56, 44, 16)
        .Tower(30, -4, 6, 13, 52, Grey).When(look >= 1, k => k.Cone(30, -4, 62, 15, 28, Slates.In(Palette.Teal.Mix(Palette.Sky, .4f))))
        .Light(0, 8, 26, 34, Palette.Sky.Tone(.4f).Fade(.5f)).Pin(0, 4, 60, MaterialIconKind.Compass, 18, Finish.Gold)
        .When(look >= 3, k => k.Lamp(-26, 30).Lamp(26, 30));

    /// <summary>
    /// The portal centre 21 is half the wall width 42, and the gable starts at 63 because the 58
    /// high wall stands on a plinth of 5.
    /// </summary>
    static void MagicDoor(Kit kit) => kit.Box(0, 0, 0, 72, 60, 5, Grey).Rock(-30, -20, 1.5f).Rock(32, -18, 1.3f)
        .Box(0, -4, 5, 42, 14, 58, Masonry.In(Palette.Heather.Mix(Palette.Stone, .5f)), wall => Portal(wall, 21, 28, 46, Palette.Violet))
        .Gable(0, -4, 63, 42, 14, 14, Slates.In(Palette.Violet.Mix(Palette.Crimson, .35f)), Grey).Light(0, 6, 30, 36,
            Palette.Violet.Tone(.3f).Fade(.5f))
        .Crystal(-28, 24, 5, .9f, Palette.Violet).Crystal(28, 24, 5, .9f, Palette.Violet)
        .Pin(0, 6, 74, MaterialIconKind.Refresh, 17, Finish.Magic);

    /// <summary>An arch full of turning light.</summary>
    static void Portal(Wall wall, float x, float width, float height, SKColor color)
    {
        var (canvas, bottom) = (wall.Canvas, wall.Height);
        // The gate goes first and the light is painted over its opening, so both must use the same
        // x, width and height.
        wall.Gate(x, width, height);
        using var arch = new SKPath();
        // The rectangle reaches half a width below the wall so that its lower rounded corners fall
        // past the floor. With width 30, height 40 and a wall of 50, it runs from 10 to 65 with
        // radius 15: the top is a half circle and the sides stay straight down to 50.
        arch.AddRoundRect(new SKRect(x - width / 2, bottom - height, x + width / 2, bottom + width / 2), width / 2, width / 2);
        canvas.Inside(arch, () =>
        {
            canvas.Fill(arch, color.Tone(.25f), color.Tone(-.3f));
            // Counts down so that larger ovals are painted first and smaller ones stay visible.
            // For a 30 by 40 portal, the sizes go from 13.5 by 17 to 2.7 by 3.4. Even rings share
            // one tone, while odd rings brighten inwards: .35, .51, .67.
            for (var i = 5; i > 0; i--)
                canvas.Oval(x, bottom - height / 2, width * .09f * i, height * .085f * i,
                    i % 2 == 0 ? color.Tone(.15f) : color.Tone(.75f - i * .08f));
        });
    }

    static void DragonLair(Kit kit, int look)
    {
        var ash = Palette.Rock.Mix(Palette.Heather, .5f);
        kit.Rock(-20, -36, 4.4f, ash).Rock(26, -36, 3.6f, ash).Rock(-44, 0, 3, ash).Rock(42, -8, 2.4f, ash)
            .Prop(2, 10, 0, canvas =>
            {
                using var arch = Brush.Svg("M-34 6 L-36 -24 L-20 -50 L4 -56 L26 -44 L36 -20 L34 6 Z");
                using var cave = Brush.Svg("M-22 5 L-22 -20 L-10 -36 L6 -38 L18 -28 L23 -10 L22 5 Z");
                canvas.Fill(arch, ash.Tone(.25f), ash.Tone(-.3f), across: true);
                canvas.Fill(cave, Palette.Ink);
                // Inside confines the glow to the cave outline; its radius of 30 would otherwise
                // spill over the rock around the mouth. The dragon is a later prop at y 22, so it
                // comes in front of this one at y 10.
                canvas.Inside(cave, () => canvas.Glow(0, 4, 30, Palette.Amber.Fade(.9f)));
            })
            .Prop(2, 22, 0, canvas => Creatures.Dragon(canvas, Palette.Crimson)).Rock(-26, 30, .9f, ash).Rock(36, 26, 1.1f, ash)
            .When(look >= 1, k => k.Pin(-8, 44, 0, MaterialIconKind.Egg, 15, Finish.Blood)).When(look >= 2,
                k => k.Crystal(-42, 28, 0, 1, Palette.Crimson).Crystal(48, 12, 0, 1.1f, Palette.Amber))
            .When(look >= 3, k => k.Pin(14, 46, 0, MaterialIconKind.TreasureChest, 19, Finish.Gold)).When(look >= 4,
                k => k.Flag(-44, 40, 0, 38, Palette.Crimson).Flag(48, -34, 0, 38, Palette.Crimson))
            .When(look >= 5, k => k.Lamp(-20, 48).Lamp(34, 42));
    }

    static void MushroomHouse(Kit kit)
    {
        // This small mushroom stands behind the house and is drawn before it; the two at positive
        // y follow after the big roof.
        Cap(-30, -20, 10, 20, 17, Palette.Amber);
        kit.Tower(0, 0, 0, 21, 44, new(Palette.Vellum, Pattern.Plain), crown: false, windows: 0).Prop(0, 0, 0, canvas =>
        {
            // The lower edge slopes from 10 to 12.5 to follow the round foot of the stem, since
            // the prop is anchored at the tower's centre.
            using var door = Brush.Svg("M-14 10 L-14 -8 Q-14 -16 -6.5 -16 Q1 -16 1 -8 L1 12.5 Z");
            canvas.Fill(door, Palette.Wood.Tone(.1f), Palette.Wood.Tone(-.3f));
            canvas.Line(door, Palette.Umber.Tone(-.2f), 1.6f);
            canvas.Dot(9, -8, 5, Palette.Wood.Tone(-.2f));
            canvas.Dot(9, -8, 3.4f, Palette.Glow);
        });
        Roof(0, 0, 46, 38, 42, Palette.Crimson);
        Cap(32, 14, 6, 14, 13, Palette.Crimson);
        Cap(-22, 34, 4, 10, 9, Palette.Violet);

        // The roof begins where the stem ends, and its height follows from the radius: a radius of
        // 17 gives 18.7.
        void Cap(float x, float y, float stem, float height, float radius, SKColor color)
        {
            kit.Tower(x, y, 0, stem, height, new(Palette.Vellum, Pattern.Plain), crown: false, windows: 0);
            Roof(x, y, height, radius, radius * 1.1f, color);
        }

        void Roof(float x, float y, float z, float radius, float height, SKColor color) =>
            kit.Dome(x, y, z, radius, height, new(color, Pattern.Plain)).Prop(x, y, z, canvas =>
            {
                // Spots are fractions of the radius, so one pattern fits large and small caps.
                // With radius 38, the first lands at (-20.9, -7.6) and measures 6.84 by 5.7. Spots
                // right of .2 are toned darker, as if turned from the light.
                foreach (var (sx, sy, size) in new[] { (-.55f, -.2f, .15f), (-.1f, -.48f, .17f), (.42f, -.22f, .14f), (-.12f, .12f, .13f),
                    (.14f, -.72f, .08f), (.7f, .1f, .1f), (-.8f, .12f, .09f) })
                    canvas.Oval(sx * radius, sy * radius, size * radius * 1.2f, size * radius, Palette.Vellum.Tone(sx > .2f ? -.12f : .1f));
            });
    }
}

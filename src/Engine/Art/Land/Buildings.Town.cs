/*
 * Draws homes and public buildings with chained Kit calls, from the ground up and roughly from
 * back to front. Wall callbacks paint doors and windows on the two faces of a box, measured from
 * the wall's edge and down from its top. A rising look mostly adds wings, towers and plants, but
 * in House and Hospital it also removes an item where a wing gets built, and in Embassy it decides
 * how many flags fly. Cottage takes a roof colour instead of a look, and a few buildings have a
 * single fixed form.
 */
using static Crownmere.Engine.Surface;

namespace Crownmere.Engine;

/// <remarks>Where people live, meet, learn and are healed.</remarks>
public static partial class Buildings
{
    /// <summary>
    /// The chimney is issued before the main gable and starts at z 34, inside the roof that spans
    /// 28 to 52, so the roof covers its foot; its top is at 54 and the smoke begins at 56. The
    /// barrel by the right-hand side is shown below look 3 and gives way to the wing added there.
    /// </summary>
    static void House(Kit kit, int look) => kit
        .When(look >= 2, k =>
            k.Box(-24, -14, 0, 28, 30, 20, Frame, wall => wall.Window(10, 10)).Gable(-24, -14, 20, 28, 30, 18, Tiles, Frame, alongY: true))
        .Box(0, 0, 0, 44, 36, 28, Frame, wall =>
        {
            wall.Door(13, 10, 15);
            // Two windows above one another, at 9 and 21 from the top of the 28 high wall, suggest
            // two storeys.
            foreach (var y in new[] { 9, 21 }) wall.Window(32, y, 6, 8);
        }, wall => wall.Windows(2, 10, 6, 8))
        .Box(12, -10, 34, 7, 7, 20, Grey).Gable(0, 0, 28, 44, 36, 24, Tiles, Frame).Smoke(12, -10, 56, .6f)
        .When(look >= 3, k => k.Box(32, 6, 0, 20, 24, 18, Frame, wall => wall.Window(10, 9, 7, 8), wall => wall.Window(12, 9, 7, 8))
            .Gable(32, 6, 18, 20, 24, 14, Tiles, Frame, alongY: true))
        .Bush(-18, 26, .8f).When(look < 3, k => k.Barrel(26, 24, .8f)).When(look >= 1,
            k => k.Hedge(-30, 36, 26, 6, 7, Palette.Crimson).Hedge(30, 38, 22, 6, 7, Palette.Vellum))
        .Front(look, Palette.Tile);

    /// <summary>
    /// The door is on the second wall, the one along y, and the gable runs along y too. That wall
    /// is 42 long, so the door at 12 and the window at 31 share it without touching.
    /// </summary>
    static void Cottage(Kit kit, SKColor roof) => kit.Box(0, 0, 0, 36, 42, 20, Frame, wall => wall.Windows(1, 10, 7, 9), wall =>
        {
            wall.Door(12, 10, 15);
            wall.Window(31, 9, 6, 8);
        })
        .Gable(0, 0, 20, 36, 42, 24, Tiles.In(roof), Frame, alongY: true).Bush(24, 26, .8f, Palette.Amber);

    /// <summary>
    /// The porch covers y 6 to 22 and the main house ends at y 11, so the two overlap and no gap
    /// can open between them. The porch walls are 38 high against 34, which lifts its gable above
    /// the eaves.
    /// </summary>
    static void Manor(Kit kit) =>
        kit.Box(-6, -10, 0, 74, 42, 34, Frame, wall => wall.Windows(5, 10, 7, 10), wall => wall.Windows(3, 10, 7, 10))
            .Gable(-6, -10, 34, 74, 42, 28, Tiles.In(Palette.Crimson.Mix(Palette.Vellum, .35f)), Frame)
            .Box(-6, 14, 0, 26, 16, 38, Frame, wall => wall.Door(13, 13, 18, Palette.Crimson)).Gable(-6, 14, 38, 26, 16, 16,
                Tiles.In(Palette.Crimson.Mix(Palette.Vellum, .35f)), Frame, alongY: true)
            .Hedge(-32, 38, 24, 7, 8, Palette.Crimson).Hedge(26, 38, 24, 7, 8, Palette.Crimson)
            .Pin(0, 30, 24, MaterialIconKind.Heart, 13, Finish.Blood);

    static void Tavern(Kit kit, int look)
    {
        var roof = Tiles.In(Palette.Amber.Mix(Palette.Tile, .6f));
        // The upper floor is 66 by 50 on a ground floor of 60 by 44 with the same centre, so it
        // juts out by 3 on each side. The storeys stack 18 + 20, hence the gable at 38.
        kit.When(look >= 2, k => k.Box(-26, -32, 0, 34, 22, 38, Frame).Gable(-26, -32, 38, 34, 22, 18, roof, Frame, alongY: true))
            .Box(0, -2, 0, 60, 44, 18, Grey, wall =>
            {
                wall.Door(30, 14, 16);
                foreach (var x in new[] { 12, 48 }) wall.Window(x, 9, 9, 9);
            }, wall => wall.Windows(2, 9, 7, 9))
            .Box(0, -2, 18, 66, 50, 20, Frame, wall => wall.Windows(4, 10, 7, 10), wall => wall.Windows(3, 10, 7, 10))
            .Box(18, -16, 46, 8, 8, 24, Grey).Gable(0, -2, 38, 66, 50, 28, roof, Frame).Smoke(18, -16, 72, .8f)
            .When(look >= 3, k => k.Box(-12, 18, 42, 14, 12, 10, Frame, wall => wall.Window(7, 5, 6, 6)).Gable(-12, 18, 52, 14, 12, 8, roof,
                Frame, alongY: true))
            .Sign(-26, 32, MaterialIconKind.GlassMugVariant).Barrel(24, 36).Barrel(34, 32, .9f).When(look >= 1,
                k => k.Barrel(16, 42, .9f).Crate(46, 22, 9)).Front(look, Palette.Amber);
    }

    static void Hospital(Kit kit, int look)
    {
        // The name wall is taken by this surface, so the callbacks below call their parameter
        // side; reusing wall there would hide or clash with it.
        var (wall, roof) = (Masonry.In(Palette.Plaster), Slates.In(Palette.Teal));
        kit.When(look >= 2, k => k.Tower(-30, -30, 0, 11, 50, wall).Cone(-30, -30, 52, 14, 24, roof))
            .Box(0, -8, 0, 74, 44, 30, wall, side => side.Windows(4, 15, 6, 12), side => side.Windows(2, 15, 6, 12))
            .Gable(0, -8, 30, 74, 44, 24, roof, wall)
            .When(look >= 3, k => k.Box(30, 16, 0, 18, 20, 20, wall, side => side.Window(9, 10), side => side.Window(10, 10)).Hip(30, 16,
                20, 18, 20, 13, roof))
            .Box(0, 20, 0, 30, 18, 34, Masonry.In(Palette.Plaster.Tone(.2f)), side => side.Door(15, 13, 18, Palette.Teal))
            .Gable(0, 20, 34, 30, 18, 15, roof, wall, alongY: true)
            .Prop(0, 29, 38, canvas => Icons.Pin(canvas, MaterialIconKind.Heart, Brush.Box(-7, -7, 14, 14), Finish.Blood))
            .Bush(-30, 24, 1, Palette.Crimson).When(look < 3, k => k.Bush(32, 30, .9f, Palette.Vellum))
            .When(look >= 1, k => k.Hedge(-30, 42, 26, 6, 7, Palette.Vellum)).Front(look, Palette.Teal);
    }

    static void Embassy(Kit kit, int look)
    {
        // The plinth is 6 high, so the building, the tower and the flagpoles start at z 6.
        kit.Box(0, 0, 0, 84, 64, 6, Masonry.In(Palette.Plaster))
            .When(look >= 3, k => k.Tower(-28, -24, 6, 10, 56, White).Cone(-28, -24, 62, 12, 22, Slates.In(Palette.Sky)))
            .Box(-2, -4, 6, 60, 42, 30, Masonry.In(Palette.Plaster), wall =>
            {
                wall.Door(30, 14, 22, Palette.Sky);
                foreach (var x in new[] { 10, 50 }) wall.Window(x, 14, 7, 14);
            }, wall => wall.Windows(3, 14, 6, 14))
            .Hip(-2, -4, 36, 60, 42, 24, Slates.In(Palette.Sky.Mix(Palette.Slate, .4f)), 6);
        (float X, SKColor Color)[] flags = [(-36, Palette.Crimson), (36, Palette.Violet), (14, Palette.Leaf), (-12, Palette.Amber)];
        // Take has to come before OrderBy: the list order says which flags appear first, the sort
        // merely puts the chosen ones in order from left to right. Look 0 gives the two outer
        // flags, look 1 adds the one at 14, and from look 2 on there are four, as Take stops at
        // the end of the list.
        foreach (var (x, color) in flags.Take(2 + look).OrderBy(flag => flag.X)) kit.Flag(x, 28, 6, 44, color);
        kit.When(look >= 5, k => k.Lamp(10, 44).Lamp(-16, 44));
    }

    static void Institute(Kit kit, int look)
    {
        var roof = Slates.In(Palette.Slate);
        kit.When(look >= 2, k => k.Tower(30, -26, 0, 11, 52, Grey, crown: false).Dome(30, -26, 52, 13, 20, roof))
            .Box(6, -4, 0, 62, 52, 26, Grey, wall => wall.Windows(4, 13, 5, 12), wall => wall.Windows(3, 13, 5, 12))
            .Hip(6, -4, 26, 62, 52, 20, roof)
            .Tower(-8, 8, 0, 19, 64, Masonry, crown: false, windows: 2).Dome(-8, 8, 64, 22, 34, roof)
            .Prop(-8, 8, 78, canvas =>
            {
                // The telescope is a thick dark line with a thin light one over it as a highlight,
                // and the lens is dotted on last to cover the far end. The prop's z of 78 lies
                // within the dome, which spans 64 to 98, so the tube seems to come out of it.
                canvas.Line(-2, -8, -24, -24, Palette.Brass.Tone(-.2f), 9);
                canvas.Line(-3, -11, -23, -26, Palette.BrassLight, 4);
                canvas.Dot(-25, -25, 5, Palette.Sky.Tone(.5f));
            })
            .When(look >= 3, k =>
                k.Box(32, 22, 0, 18, 20, 16, Grey, wall => wall.Window(9, 8), wall => wall.Window(10, 8)).Hip(32, 22, 16, 18, 20, 12, roof))
            .Pin(14, 40, 0, MaterialIconKind.BookOpenVariant, 20, Finish.Paper).When(look >= 1, k => k.Bush(-34, 34, .9f, Palette.Sky))
            .Front(look, Palette.Slate);
    }

    static void Church(Kit kit, int look)
    {
        var roof = Slates.In(Palette.Slate.Mix(Palette.Teal, .35f).Tone(.15f));
        kit.Box(10, -8, 0, 52, 38, 30, White, wall => wall.Windows(4, 15, 6, 16), wall =>
            {
                // The rose window is centred at 19, half of the 38 long side wall. It is filled
                // before it is outlined so that the fill does not cover the inner half of the rim.
                using var rose = Brush.Ellipse(19, 10, 7, 7);
                wall.Canvas.Fill(rose, Palette.Glow, Palette.Crimson);
                wall.Canvas.Line(rose, Palette.Stone.Tone(-.2f), 2);
            })
            .Gable(10, -8, 30, 52, 38, 30, roof, White)
            .When(look >= 3, k => k.Box(18, 18, 0, 20, 16, 22, White, wall => wall.Window(10, 11, 6, 12)).Gable(18, 18, 22, 20, 16, 13,
                roof, White, alongY: true))
            .Box(-26, -2, 0, 26, 28, 64, White, wall =>
            {
                wall.Door(13, 13, 20, Palette.Slate);
                wall.Window(13, 14, 8, 14);
            }, wall => wall.Window(14, 14, 8, 14))
            .Hip(-26, -2, 64, 26, 28, 44, roof).Pin(-26, -2, 106, MaterialIconKind.WhiteBalanceSunny, 17, Finish.Gold)
            .When(look >= 2, k => k.Hedge(12, 38, 48, 6, 7, Palette.Vellum)).When(look >= 1, k => k.Bush(-38, 36, 1, Palette.Vellum))
            .Front(look, Palette.Amber);
    }

    /// <summary>
    /// The far hedges come first, then the fountain, then the near ones. The two front hedges, 30
    /// wide and centred at -26 and 26, end at -11 and 11, leaving an entrance 22 wide.
    /// </summary>
    static void RoseGarden(Kit kit) => kit.Hedge(0, -40, 84, 7, 11, Palette.Crimson).Hedge(-40, 0, 7, 74, 11, Palette.Crimson)
        .Hedge(-14, -14, 26, 7, 8, Palette.Vellum).Hedge(18, -14, 22, 7, 8, Palette.Crimson)
        .Tower(2, 4, 0, 13, 6, White, crown: false, windows: 0).Prop(2, 4, 6, canvas =>
        {
            canvas.Oval(0, 0, 10, 5.6f, Palette.Water.Tone(.25f));
            canvas.Line(0, 0, 0, -12, Palette.Sky.Tone(.6f), 3);
        })
        .Hedge(40, 0, 7, 74, 11, Palette.Crimson).Hedge(-26, 40, 30, 7, 11, Palette.Crimson).Hedge(26, 40, 30, 7, 11, Palette.Crimson);

    static void OldHall(Kit kit)
    {
        var wall = Grey.In(Palette.Rock.Mix(Palette.Grass, .2f));
        kit.Tower(-30, -24, 0, 13, 40, wall).Box(2, -4, 0, 66, 46, 26, wall, side =>
            {
                side.Door(33, 14, 19);
                // These windows are drawn unlit, which makes the hall look deserted from the
                // front.
                foreach (var x in new[] { 12, 54 }) side.Window(x, 12, 7, 11, lit: false);
            }, side => side.Windows(2, 12))
            .Gable(2, -4, 26, 66, 46, 24, Slates.In(Palette.Forest.Mix(Palette.Rock, .5f)), wall).Bush(-24, 26).Bush(30, 30, 1.2f)
            .Rock(44, 16, .8f);
    }

    static void Refuge(Kit kit, int look)
    {
        var turf = new Surface(Palette.Grass.Mix(Palette.Leaf, .3f), Pattern.Plain);
        // The chimney starts at z 36, inside the 52 high mound, so its foot is buried in turf
        // whatever the slope there; it ends at 52 and the smoke begins at 54.
        kit.When(look >= 2, k => k.Dome(-28, -22, 0, 22, 30, turf)).Dome(0, -4, 0, 42, 52, turf)
            .Box(10, -14, 36, 7, 7, 16, Grey).Smoke(10, -14, 54, .5f)
            .Prop(0, 30, 0, canvas =>
            {
                // The round door is built from discs sharing one centre, largest first: a frame of
                // 17, then 13 and 10.5. A different order would hide the smaller ones. The seam
                // and the knob go on top.
                canvas.Dot(0, -15, 17, Palette.Stone.Tone(-.1f));
                canvas.Dot(0, -15, 13, Palette.Leaf.Tone(-.2f));
                canvas.Dot(0, -15, 10.5f, Palette.Leaf.Tone(.1f));
                canvas.Line(0, -25, 0, -5, Palette.Ink.Fade(.4f), 1);
                canvas.Dot(4, -14, 1.6f, Palette.BrassLight);
                foreach (var x in new[] { -26, 26 })
                {
                    canvas.Dot(x, -16, 6.6f, Palette.Wood.Tone(-.2f));
                    canvas.Dot(x, -16, 4.6f, Palette.Glow);
                }
            })
            .Bush(-32, 32, .9f, Palette.Amber).Bush(36, 26, .9f, Palette.Crimson).When(look >= 1,
                k => k.Fence(-24, 46, 30).Fence(26, 46, 30))
            .When(look >= 3, k => k.Lamp(20, 44));
    }
}

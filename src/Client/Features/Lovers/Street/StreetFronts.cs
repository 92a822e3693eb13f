/*
 * Paints the front of each house in the street as a full picture, and the temple once more with
 * wedding flowers. View picks the painter by the house's id, and LoverRooms.Place lays the sky
 * behind it and the air before it. The painters share no state; each builds its house from back to
 * front out of the parts in FrontArt, so the order of the calls is what hides seams and ends. They
 * count in the 640 by 1136 space of Place, with the sign or the door often at the middle, 320.
 */
using SkiaSharp;
using static Crownmere.FrontArt;
using F = Crownmere.Engine.Finish;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The houses of the street as one sees them from the pavement, with room in the middle for whoever stands there.</summary>
static class StreetFronts
{
    /// <summary>
    /// The keys are the ids of the houses in StreetArt; a house that is added there needs a painter
    /// here.
    /// </summary>
    static readonly Dictionary<string, Action<SKCanvas>> s_fronts = new()
    {
        ["theatre"] = Theatre, ["garden"] = Garden, ["tavern"] = Tavern, ["market"] = Market, ["tower"] = Tower, ["forge"] = Forge,
        ["temple"] = Temple, ["harbour"] = Harbour,
    };

    /// <summary>
    /// The painter is looked up at once and not when the picture is painted, so an unknown id
    /// already throws while the book is being filled.
    /// </summary>
    public static SpriteRecipe View(string id) => LoverRooms.Place(Sky, s_fronts[id], static canvas => Air(canvas, Palette.Glow));

    /// <summary>The temple on a day of joy.</summary>
    public static SpriteRecipe Wedding() => LoverRooms.Place(Sky, Temple, static canvas =>
    {
        // Half a turn in 26 steps needs 27 roses: the first is at (124, 400), number 13 at the top
        // (320, 150), and the last at (516, 400).
        for (var i = 0; i < 27; i++)
        {
            var turn = MathF.PI * i / 26;
            Rose(canvas, 320 - 196 * MathF.Cos(turn), 400 - 250 * MathF.Sin(turn), 17 + i * 5 % 4,
                i % 3 == 0 ? Palette.Vellum : Palette.Crimson);
        }
        // The same x as the two ends of the arch, so the flowers go on downwards from there, up to
        // 11 to either side.
        foreach (var x in (ReadOnlySpan<float>)[124, 516])
            for (var i = 0; i < 9; i++)
                Rose(canvas, x + i * 17 % 23 - 11, 412 + i * 23, 17, i % 3 == 1 ? Palette.Vellum : Palette.Crimson);
        // The square keeps the petals from falling into rows. Petal 10 has 970 % 560 = 410 and
        // 1300 % 360 = 220, so it lies at x = 450, 244 below Floor.
        for (var i = 0; i < 70; i++)
            canvas.Oval(40 + i * 97 % 560, Floor + 24 + i * i * 13 % 360, 7, 3.4f, (i % 2 == 0 ? Palette.Crimson : Palette.Tile).Tone(.3f));
        Air(canvas, Palette.Glow);
    });

    static void Theatre(SKCanvas canvas)
    {
        Roof(canvas, 30, 610, 10, 126, Palette.Slate);
        Plaster(canvas, 50, 590, 120, Palette.Plaster.Tone(.2f), Palette.Tile.Tone(.15f));
        foreach (var x in (ReadOnlySpan<float>)[62, 226, 392, 556])
            Column(canvas, x, 24, 164, Palette.Vellum);
        // The openings take 88 to 224 and 418 to 554, which leaves the middle free for whoever
        // stands there.
        foreach (var x in (ReadOnlySpan<float>)[88, 418])
        {
            Opening(canvas, Brush.Box(x, 270, 136, 350), Palette.Plum, Palette.Umber.Tone(-.3f));
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                for (var fold = 0; fold < 3; fold++)
                {
                    // Distances from the middle of the opening, which is 68 from its sides. The
                    // folds take 68 to 50, 53 to 35 and 38 to 20, so they overlap by 3 and leave a
                    // gap of 40 at the top. Lower down the cloth is drawn aside and the gap
                    // widens.
                    var (outer, inner) = (68f - fold * 15, 50f - fold * 15);
                    using var cloth = Brush.Poly(new(x + 68 + side * outer, 290), new(x + 68 + side * inner, 274 + fold * 4),
                        new(x + 68 + side * (inner + 16 + fold * 9), 470), new(x + 68 + side * (inner + 10), Floor),
                        new(x + 68 + side * (outer + 2), Floor));
                    canvas.Fill(cloth, Palette.Crimson.Tone(.05f - fold % 2 * .18f), Palette.Crimson.Tone(-.4f));
                }
        }
        // Comes after the columns and covers their upper ends, which begin at 164.
        Beam(canvas, Brush.Box(44, 146, 552, 26), Palette.Vellum.Tone(-.08f));
        Pennants(canvas, 60, 580, 176);
        Sign(canvas, 320, 196, K.DramaMasks, F.Magic);
    }

    static void Tavern(SKCanvas canvas)
    {
        Roof(canvas, 10, 630, 10, 150, Palette.Tile);
        Plaster(canvas, 34, 606, 144, Palette.Plaster, Palette.Stone);
        foreach (var x in (ReadOnlySpan<float>)[34, 244, 380, 588])
            Beam(canvas, Brush.Box(x, 144, 18, Floor - 200), Palette.Wood);
        // The beams across come after the posts and run over them; this one also hides where the
        // roof and the wall meet.
        Beam(canvas, Brush.Box(34, 144, 572, 18), Palette.Wood);
        Beam(canvas, Brush.Box(34, 262, 572, 16), Palette.Wood);
        Door(canvas, 84, 138, 318, Palette.Umber.Tone(.1f));
        Window(canvas, Brush.Box(414, 320, 152, 150), Palette.Glow, Palette.Crimson);
        Lantern(canvas, 262, 330);
        Sign(canvas, 320, 196, K.GlassMugVariant, F.Gold);
        Barrel(canvas, 436, Floor + 18, .95f);
        Barrel(canvas, 520, Floor + 30, 1.02f);
    }

    static void Market(SKCanvas canvas)
    {
        Roof(canvas, 10, 630, 40, 150, Palette.Wood);
        Stones(canvas, Brush.Box(30, 146, 580, Floor - 146), Palette.Tile.Mix(Palette.Stone, .55f), 22);
        foreach (var x in (ReadOnlySpan<float>)[60, 430])
            Window(canvas, Brush.Box(x + 30, 176, 90, 66), Palette.Sky, null);
        // Both stalls are painted with the same steps from their own x. With the awnings they take
        // 26 to 246 and 394 to 614, so the middle stays open.
        foreach (var (x, cloth, goods) in (ReadOnlySpan<(float, SKColor, SKColor[])>)
            [(34, Palette.Crimson, [Palette.Leaf, Palette.Amber, Palette.Crimson]), (402, Palette.Teal, [Palette.Violet, Palette.Amber,
                Palette.Leaf])])
        {
            Opening(canvas, Brush.Box(x + 10, 330, 184, Floor - 330), Palette.Umber.Tone(-.35f), Palette.Umber, round: false);
            foreach (var post in (ReadOnlySpan<float>)[x + 4, x + 188])
                Beam(canvas, Brush.Box(post, 330, 12, Floor + 14 - 330), Palette.Wood);
            // Reaches down to 356, over the posts' upper ends at 330.
            Awning(canvas, Brush.Box(x - 8, 272, 220, 84), cloth);
            for (var i = 0; i < 3; i++)
                Crate(canvas, Brush.Box(x + 8 + i * 63, 474, 58, 50), goods[i]);
            // The lower row starts one further on in the goods, so no crate stands under one with
            // the same: leaf, amber, crimson above gives amber, crimson, leaf below.
            for (var i = 0; i < 3; i++)
                Crate(canvas, Brush.Box(x + 4 + i * 66, 552, 62, 84), goods[(i + 1) % 3]);
        }
        Sign(canvas, 320, 196, K.ScaleBalance, F.Gold);
    }

    static void Forge(SKCanvas canvas)
    {
        // Smoke first, then the chimney, then the roof, which covers the chimney's foot.
        foreach (var (x, y, size) in (ReadOnlySpan<(float, float, float)>)[(470, 6, 34), (498, -32, 44), (452, 44, 22)])
            canvas.Oval(x, y, size * 1.3f, size, Palette.Snow.Fade(.5f));
        Stones(canvas, Brush.Box(430, 50, 66, 110), Palette.Rock, 20);
        Roof(canvas, 10, 630, 30, 146, Palette.Slate.Tone(-.25f));
        Stones(canvas, Brush.Box(30, 140, 580, Floor - 140), Palette.Rock.Tone(.1f), 34);
        Opening(canvas, Brush.Box(66, 290, 190, Floor - 290), Palette.Ink.Mix(Palette.Crimson, .35f), Palette.Rock.Tone(-.25f));
        // Shares its middle, x = 161, with the opening around it and the glow over it; the three
        // must be moved together.
        using var oven = Brush.Round(Brush.Box(102, 430, 118, 150), 56);
        canvas.Fill(oven, Palette.Amber, Palette.Crimson);
        canvas.Line(oven, Palette.Rock.Tone(-.4f), 12);
        canvas.Glow(161, 520, 150, Palette.Amber.Fade(.75f));
        foreach (var (x, high) in (ReadOnlySpan<(float, float)>)[(138, 52), (162, 78), (186, 48)])
        {
            using var flame = Brush.Svg("M-15 0 Q-16 -55 0 -80 Q16 -55 15 0 Z");
            // The flame is drawn with its foot at 0 and its tip at -80, so the scale changes the
            // height and leaves the foot at 576: a height of 52 gives .65 and a tip at 524. The
            // path itself is changed, which is why each flame starts from a new one.
            flame.Transform(SKMatrix.CreateScaleTranslation(1, high / 80, x, 576));
            canvas.Fill(flame, Palette.Glow, Palette.Amber);
        }
        Window(canvas, Brush.Box(424, 300, 130, 96), Palette.Glow, null);
        Beam(canvas, Brush.Box(408, 428, 166, 12), Palette.Wood);
        foreach (var (i, tool) in ((K[])[K.Hammer, K.Pickaxe, K.Horseshoe]).Index())
            Emblem(canvas, tool, F.Steel, 436 + i * 54, 468, 42);
        Sign(canvas, 320, 196, K.Anvil, F.Steel);
        // The anvil comes after the crate and has the same middle, 492, so it seems to stand on
        // it.
        Crate(canvas, Brush.Box(446, 574, 92, 66), null);
        Emblem(canvas, K.Anvil, F.Steel, 492, 542, 92);
    }

    static void Tower(SKCanvas canvas)
    {
        Hedge(canvas, 0, 640, 520);
        using var wall = Brush.Poly(new(92, -10), new(548, -10), new(570, Floor), new(70, Floor));
        // The stones fill a plain rectangle, and the clip gives them the slope of the tower, from
        // 456 wide at the top to 500 at the floor.
        canvas.Inside(wall, () =>
        {
            Stones(canvas, Brush.Box(60, -10, 520, Floor + 10), Palette.Vellum.Tone(-.06f), 36);
            // It is round: both sides turn away from the light.
            canvas.Fill(wall, Palette.Ink.Fade(0), Palette.Ink.Fade(.42f), across: true);
        });
        // Outside the clip, which would cut away the outer half of the line.
        Edge(canvas, wall);
        Door(canvas, 104, 136, 320, Palette.Sky.Tone(-.2f));
        Opening(canvas, Brush.Box(438, 300, 70, 150), Palette.Glow, Palette.Stone);
        canvas.Line(473, 300, 473, 450, Palette.Umber, 5);
        foreach (var x in (ReadOnlySpan<float>)[150, 434])
        {
            using var banner = Brush.Poly(new(x, 66), new(x + 66, 66), new(x + 66, 206), new(x + 33, 236), new(x, 206));
            Solid(canvas, banner, Palette.Sky.Tone(-.15f));
            Emblem(canvas, K.MoonWaningCrescent, F.Gold, x + 33, 136, 46);
            // Painted after the cloth, so the rod hides its upper edge.
            Beam(canvas, Brush.Box(x - 8, 58, 82, 11), Palette.Brass);
        }
        Beam(canvas, Brush.Box(78, 22, 484, 24), Palette.Stone);
        Sign(canvas, 320, 196, K.Star, F.Gold);
        Lantern(canvas, 266, 380);
    }

    static void Temple(SKCanvas canvas)
    {
        Stones(canvas, Brush.Box(40, 160, 560, Floor - 160), Palette.Vellum.Tone(-.04f), 38);
        foreach (var (x, glass) in (ReadOnlySpan<(float, SKColor)>)[(66, Palette.Sky), (494, Palette.Violet)])
        {
            Opening(canvas, Brush.Box(x, 280, 80, 230), glass, Palette.Stone);
            canvas.Line(x + 40, 280, x + 40, 510, Palette.Umber, 4);
            // Gives bars at 340, 396, 452 and 508, the last just above the end of the window at
            // 510.
            for (var y = 340; y < 510; y += 56)
                canvas.Line(x, y, x + 80, y, Palette.Umber, 4);
            canvas.Glow(x + 40, 380, 60, Palette.Snow.Fade(.5f));
        }
        Door(canvas, 200, 240, 440, Palette.Wood);
        // Parts the door, which runs from 200 to 440, into two wings.
        canvas.Line(320, 190, 320, Floor - 8, Palette.Ink.Fade(.7f), 4);
        using var gable = Brush.Poly(new(14, 168), new(320, 20), new(626, 168));
        Solid(canvas, gable, Palette.Vellum.Tone(-.05f));
        using var field = Brush.Poly(new(90, 154), new(320, 44), new(550, 154));
        Solid(canvas, field, Palette.Slate.Tone(.15f));
        Emblem(canvas, K.WhiteBalanceSunny, F.Gold, 320, 112, 74);
        // Covers the lower edge of the gable at 168. It ends at 180, where the shade and the
        // columns begin.
        Beam(canvas, Brush.Box(14, 156, 612, 24), Palette.Vellum);
        Shade(canvas, Brush.Box(40, 180, 560, 34));
        // The columns are 32 wide and mirrored about 320: 20 answers to 588, and 160 to 448.
        foreach (var x in (ReadOnlySpan<float>)[20, 160, 448, 588])
            Column(canvas, x, 32, 180, Palette.Vellum);
        // A step is 14 high but lies only 12 below the last, so no gap opens between them. Each is
        // 20 wider on both sides, and the lowest runs from -50 to 690, over the edges of the
        // picture.
        for (var i = 0; i < 3; i++)
            Beam(canvas, Brush.Box(-10 - i * 20, Floor - 14 + i * 12, 660 + i * 40, 14), Palette.Vellum.Tone(-.05f * i));
    }

    /// <summary>An arch of roses in a hedge, and a fountain behind it.</summary>
    static void Garden(SKCanvas canvas)
    {
        foreach (var (x, y, size) in (ReadOnlySpan<(float, float, float)>)[(70, 300, 104), (196, 372, 70), (560, 280, 116), (446, 380, 66)])
        {
            // Whatever y is, the trunk ends at 520. The lawn, painted later, covers it from 470
            // on.
            Beam(canvas, Brush.Box(x - 9, y + 20, 18, 500 - y), Palette.Wood.Tone(-.2f));
            foreach (var (dx, dy, part) in (ReadOnlySpan<(float, float, float)>)[(.35f, .25f, .8f), (-.4f, .2f, .78f), (0, -.2f, .9f)])
            {
                canvas.Dot(x + dx * size, y + dy * size, size * part, Palette.Forest.Tone(-.12f));
                // The lighter spot is smaller and moved up and to the left, so that a dark rim
                // stays as shade at the lower right.
                canvas.Dot(x + dx * size - size * .08f, y + dy * size - size * .1f, size * part * .84f, Palette.Forest.Tone(.12f));
            }
        }
        using var lawn = Brush.Rect(Brush.Box(0, 470, 640, Floor - 470));
        canvas.Fill(lawn, Palette.Meadow.Tone(.2f), Palette.Grass);
        using var way = Brush.Poly(new(206, Floor), new(296, 470), new(344, 470), new(434, Floor));
        canvas.Fill(way, Palette.Dune.Tone(.4f), Palette.Dune.Tone(.1f));
        Hedge(canvas, 0, 186, 452);
        Hedge(canvas, 454, 640, 452);
        // The posts stand over the ends of the hedges, at 186 and 454.
        foreach (var x in (ReadOnlySpan<float>)[176, 448])
            Beam(canvas, Brush.Box(x, 300, 16, Floor - 304), Palette.Vellum);
        for (var i = 0; i < 50; i++)
        {
            // 50 leaves over 49 steps, so that both ends of the arch are reached: from x = 184 to
            // about 456, the middles of the two posts. The roses below do the same with 24 over
            // 23, and come later to lie on the leaves.
            var turn = MathF.PI * i / 49;
            canvas.Dot(320 - 136 * MathF.Cos(turn) + i * 7 % 11, 306 - 130 * MathF.Sin(turn) + i * 5 % 9, 24,
                Palette.Forest.Tone(i % 4 * .06f - .08f));
        }
        for (var i = 0; i < 24; i++)
        {
            var turn = MathF.PI * i / 23;
            Rose(canvas, 320 - 138 * MathF.Cos(turn) + i * 5 % 9, 306 - 132 * MathF.Sin(turn) + i * 11 % 13, 13 + i % 3 * 2,
                i % 3 == 1 ? Palette.Vellum : Palette.Crimson);
        }
        foreach (var x in (ReadOnlySpan<float>)[184, 456])
            for (var i = 0; i < 10; i++)
                Rose(canvas, x + i * 13 % 25 - 12, 324 + i * 29, 12 + i % 3 * 2, i % 3 == 0 ? Palette.Vellum : Palette.Crimson);
        for (var i = 0; i < 16; i++)
            if (i is < 5 or > 10)
                Rose(canvas, 14 + i * 41, 500 + i * 37 % 90, 11 + i % 3 * 2, i % 2 == 0 ? Palette.Crimson : Palette.Tile.Tone(.35f));
    }

    /// <summary>The quay: ships, the sea, and a warehouse.</summary>
    static void Harbour(SKCanvas canvas)
    {
        using var sea = Brush.Rect(Brush.Box(0, 430, 640, Floor - 430));
        canvas.Fill(sea, Palette.Water.Tone(.35f), Palette.Water.Tone(-.12f));
        // Both ends of a wave need the same y, so the formula stands there twice and has to be
        // changed twice. Wave 10 lies at 440 + 700 % 172 = 452.
        for (var i = 0; i < 40; i++)
            canvas.Line(i * 97 % 640, 440 + i * i * 7 % 172, i * 97 % 640 + 20 + i % 4 * 9, 440 + i * i * 7 % 172, Palette.Snow.Fade(.4f),
                2);
        // The small ship comes first and higher up, at about 508 against 560, so it seems farther
        // away.
        foreach (var (x, size) in (ReadOnlySpan<(float, float)>)[(300, .42f), (492, 1)])
        {
            canvas.Save();
            canvas.Translate(x, 470 + 90 * size);
            // From here on the numbers count from the ship's own middle, so one drawing serves
            // both sizes.
            canvas.Scale(size);
            Beam(canvas, Brush.Box(-6, -430, 12, 400), Palette.Wood);
            using var sail = Brush.Svg("M-96 -380 Q0 -360 96 -380 Q78 -260 100 -150 Q0 -124 -100 -150 Q-78 -260 -96 -380 Z");
            Solid(canvas, sail, Palette.Vellum, across: true);
            foreach (var stripe in (ReadOnlySpan<float>)[-46, 24])
            {
                // At its middle the sail goes from -370 to -137, so bands from -371 to -136 fill
                // it without a clip. They would need new numbers if the sail changed.
                using var band = Brush.Rect(Brush.Box(stripe, -371, 24, 235));
                canvas.Fill(band, Palette.Crimson.Fade(.85f));
            }
            Beam(canvas, Brush.Box(-106, -388, 212, 11), Palette.Wood);
            using var hull = Brush.Svg("M-150 -60 Q0 -30 150 -60 Q136 30 92 44 L-92 44 Q-136 30 -150 -60 Z");
            Solid(canvas, hull, Palette.Wood);
            // The planks are straight lines from -150 to 150, while the hull grows narrower below;
            // the clip cuts them to its shape.
            canvas.Inside(hull, () =>
            {
                for (var y = -34; y < 40; y += 18)
                    canvas.Line(-150, y, 150, y, Palette.Ink.Fade(.3f), 2);
            });
            canvas.Restore();
        }
        // The house begins left of the picture, so it seems to go on beyond the edge.
        Roof(canvas, -60, 226, 96, 206, Palette.Teal.Tone(-.1f));
        Plaster(canvas, -40, 206, 200, Palette.Plaster, Palette.Stone);
        Door(canvas, 66, 112, 290, Palette.Umber);
        Sign(canvas, 122, 268, K.Anchor, F.Steel);
        Beam(canvas, Brush.Box(-10, Floor - 12, 660, 20), Palette.Wood.Tone(-.05f));
        foreach (var x in (ReadOnlySpan<float>)[420, 566])
            Beam(canvas, Brush.Box(x, Floor - 66, 26, 84), Palette.Wood.Tone(-.1f));
        // The rope runs between the middles of the two posts, 420 + 13 and 566 + 13. The wider
        // dark line goes first and remains as its edge.
        canvas.Line(433, Floor - 44, 579, Floor - 44, Palette.Ink.Fade(.6f), 9);
        canvas.Line(433, Floor - 45, 579, Floor - 45, Palette.Straw, 5);
        Barrel(canvas, 238, Floor + 16, .8f);
    }
}

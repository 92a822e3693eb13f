/*
 * Registers the pictures of the lovers' street: the houses, their yards and front views, the sky,
 * the wedding and three moving strips. Strip cuts a piece out of a long land by its digit and
 * hands the painter an area in the coordinates of that land. Hills, Terrace and Lane then place
 * things by formulas on x and on running numbers, so two neighbouring pieces come to the same
 * result where they meet. Road, Grow and Rolling are their shared tools. House and Stand paint a
 * single building, and Far adds distant mountains to the sky.
 */
using SkiaSharp;
using B = Crownmere.Engine.BuildingKind;

namespace Crownmere;

/// <summary>
/// The street of the lovers. It lies in strips that move at their own speeds: "street_far_0", "street_back_0" and "street_lane_0"
/// are their first pieces. Each house also has a view for what happens before its door.
/// </summary>
sealed class StreetArt : IRecipes
{
    /// <summary>Pieces of a strip meet without a seam: all are painted as one land.</summary>
    const float Piece = 500;

    const float ViewWidth = 640, ViewHeight = 1136;

    /// <summary>The houses, and how far their roofs rise above the usual height.</summary>
    static readonly (string Id, B Kind, float Rise)[] s_houses =
    [
        ("theatre", B.Embassy, 0), ("garden", B.RoseGarden, 0), ("tavern", B.Tavern, 0), ("market", B.Warehouse, 0),
        ("tower", B.StarTower, 210), ("forge", B.Forge, 150), ("temple", B.Church, 120), ("harbour", B.Harbour, 0),
    ];

    /// <summary>Where the houses stand in their strips: behind, and at the lane.</summary>
    static readonly float[] s_behind = [300, 810, 1320, 1830], s_front = [330, 930, 1530, 2130];

    static readonly B[] s_town = [B.House, B.Cottage, B.House, B.Windmill, B.Cottage, B.Church, B.House];

    /// <summary>
    /// Static fields are set in the order of the text, so these must stay below s_behind and
    /// s_front: above them, Road would be given null and fail.
    /// </summary>
    static readonly Pavement s_path = Road(46, 262, 190, s_behind), s_lane = Road(86, 334, 208, s_front);

    public void Add(SpriteBook.Writer book)
    {
        // The rise makes the sprite taller, not the house smaller: the tower gets 540 where the
        // theatre has 330.
        foreach (var (id, kind, rise) in s_houses)
        {
            book.Add("street_" + id, new(400, 330 + rise, margin: 70, (canvas, box) => House(canvas, box, id, kind, rise)));
            // The view is looked up by the function and not here, so it needn't be in the book yet
            // at this point. The name is the kind in small letters: RoseGarden asks for
            // "view_rosegarden".
            book.AddLater("street_yard_" + id, () => SpriteBook.Find("view_" + kind.ToString().ToLowerInvariant())!);
            book.Add("street_view_" + id, StreetFronts.View(id));
        }
        book.Add("street_sky", new(ViewWidth, ViewHeight, margin: 0, Sky));
        book.Add("street_wedding", StreetFronts.Wedding());
        book.AddPattern("street_far_([0-9])", static match => Strip(match, 330, Hills));
        book.AddPattern("street_back_([0-9])", static match => Strip(match, 420, Terrace));
        book.AddPattern("street_lane_([0-9])", static match => Strip(match, 620, Lane));
    }

    /// <summary>
    /// The pattern's first group must be a single digit, since its character is turned into the
    /// number of the piece.
    /// </summary>
    static SpriteRecipe Strip(System.Text.RegularExpressions.Match match, float height, Action<SKCanvas, SKRect> paint)
    {
        // '3' - '0' is 3, so the fourth piece begins at 1500 in the land.
        var from = (match.Groups[1].Value[0] - '0') * Piece;
        return new(Piece, height, margin: 0, (canvas, box) =>
        {
            using var edge = Brush.Rect(box);
            // Things that stand across the border are painted in both pieces; the clip leaves each
            // piece its own share.
            canvas.Inside(edge, () =>
            {
                canvas.Save();
                canvas.Translate(box.Left, box.Top);
                canvas.Scale(box.Width / Piece, box.Height / height);
                // The last move is the first to act on a point: for piece 3, x = 1500 becomes 0,
                // is then scaled, and ends at the left side of the box.
                canvas.Translate(-from, 0);
                paint(canvas, Brush.Box(from, 0, Piece, height));
                canvas.Restore();
            });
        });
    }

    static void Sky(SKCanvas canvas, SKRect box)
    {
        using var all = Brush.Rect(box);
        canvas.Fill(all, Palette.Sky.Tone(.1f), Palette.Glow.Mix(Palette.Vellum, .5f));
        canvas.Glow(box.Left + box.Width * .74f, box.Top + box.Height * .2f, box.Width * .5f, Palette.Vellum.Fade(.8f));
        // The % 1 brings a cloud back to the left when it would leave the sky: cloud 3 has 1.11,
        // which leaves .11 and puts it at .16 of the width.
        for (var i = 0; i < 5; i++)
        {
            var x = box.Left + box.Width * (.05f + i * .37f % 1);
            var y = box.Top + box.Height * (.07f + i * .043f);
            var size = box.Width * (.08f + i % 3 * .03f);
            foreach (var (dx, dy, part) in (ReadOnlySpan<(float, float, float)>)[(-.9f, .1f, .6f), (0, -.15f, .8f), (.8f, .08f, .65f)])
                canvas.Oval(x + dx * size, y + dy * size, size * part, size * part * .42f, Palette.Snow.Fade(.75f));
        }
        Far(canvas, box);
    }

    /// <summary>Mountains and a castle far away, for windows that are so high that the street leaves room above it.</summary>
    static void Far(SKCanvas canvas, SKRect box)
    {
        canvas.Save();
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(box.Width / ViewWidth, box.Height / ViewHeight);
        var haze = Palette.Sky.Mix(Palette.Vellum, .45f);
        foreach (var (x, top, wide, tone) in (ReadOnlySpan<(float, float, float, float)>)
            [(60, 168, 190, .1f), (250, 204, 170, .06f), (590, 150, 230, .1f), (440, 214, 150, .04f)])
        {
            using var rock = Brush.Poly(new(x - wide, 420), new(x - wide * .42f, top + 84), new(x - wide * .2f, top + 52), new(x, top),
                new(x + wide * .18f, top + 44), new(x + wide * .46f, top + 96), new(x + wide, 420));
            canvas.Fill(rock, haze.Mix(Palette.Slate, .34f - tone), haze.Mix(Palette.Vellum, .3f));
            // The first three points repeat the rock's own ridge, so the snow fits it exactly.
            // Change them in both places.
            using var snow = Brush.Poly(new(x - wide * .2f, top + 52), new(x, top), new(x + wide * .18f, top + 44), new(x + wide * .07f,
                top + 38),
                new(x, top + 62), new(x - wide * .08f, top + 42));
            canvas.Fill(snow, Palette.Snow.Fade(.85f));
        }
        var stone = haze.Mix(Palette.Heather, .3f);
        // Under the castle the top of this hill lies between 280 and about 284, and the walls go
        // down to 290. So no sky shows beneath them.
        using var hill = Brush.Ellipse(336, 420, 250, 140);
        canvas.Fill(hill, haze.Mix(Palette.Forest, .3f), haze.Mix(Palette.Meadow, .3f));
        foreach (var (x, top, wide) in (ReadOnlySpan<(float, float, float)>)[(290, 232, 18), (318, 206, 24), (350, 224, 20), (374, 244,
            15)])
        {
            using var tower = Brush.Rect(Brush.Box(x, top, wide, 290 - top));
            canvas.Fill(tower, stone.Tone(.1f), stone);
            using var roof = Brush.Poly(new(x - 4, top), new(x + wide / 2, top - wide * 1.5f), new(x + wide + 4, top));
            canvas.Fill(roof, haze.Mix(Palette.Tile, .4f), haze.Mix(Palette.Tile, .5f));
        }
        using var wall = Brush.Rect(Brush.Box(284, 256, 112, 34));
        canvas.Fill(wall, stone.Tone(.06f), stone);
        canvas.Restore();
    }

    /// <summary>The land behind the town, with the roofs of its other quarters.</summary>
    static void Hills(SKCanvas canvas, SKRect area)
    {
        ReadOnlySpan<(float, float, float, SKColor)> hills =
        [
            (70, 30, 210, Palette.Slate.Mix(Palette.Sky, .5f).Tone(.45f)),
            (130, 24, 150, Palette.Forest.Mix(Palette.Sky, .4f).Tone(.3f)),
            (190, 16, 190, Palette.Meadow.Tone(.2f)),
        ];
        // From the farthest to the nearest, as each hill covers the lower part of the one before.
        // Its top serves as the phase of the waves too, which keeps the ridges from running in
        // step.
        foreach (var (top, roll, length, color) in hills)
        {
            using var hill = Rolling(area, x => top + roll * MathF.Sin(x / length + top) + roll * .3f * MathF.Sin(x / 47 + top));
            canvas.Fill(hill, color.Tone(.15f), color.Tone(-.05f));
        }
        var town = new Landscape();
        for (var i = 0; i < 34; i++)
        {
            var (x, kind) = (20 + i * 46, s_town[i * 7 % s_town.Length]);
            // A house may be wider than what is left of the piece. The one at x = 526 is painted
            // for piece 1 and also for piece 0, which ends at 500.
            if (x > area.Left - 90 && x < area.Right + 90)
                town.Add(x, 204 + i * 31 % 29, .6f + i % 5 * .04f, kit => kit.Build(kind));
        }
        town.Draw(canvas, .8f);
        using var haze = Brush.Rect(area);
        canvas.Fill(haze, Palette.Vellum.Fade(0), Palette.Vellum.Fade(.3f));
    }

    /// <summary>
    /// One road along the whole strip, and a narrower one from each house down to it. The long road
    /// strays from y by 10 at most at its points, less than half of either width in use (46 and
    /// 86), so the short roads still meet it.
    /// </summary>
    static Pavement Road(float width, float y, float housesAt, float[] houses) => new(
        [
            (width, [new(-60, y), new(500, y - 8), new(1100, y + 10), new(1800, y - 4), new(2600, y + 4)]),
            .. houses.Select(x => (width * .7f, new SKPoint[] { new(x, housesAt), new(x, y) })),
        ],
        [.. houses.Select(x => (x, housesAt, 180f))]);

    static void Terrace(SKCanvas canvas, SKRect area)
    {
        using var edge = Rolling(area, static x => 44 + 9 * MathF.Sin(x / 130));
        // Only the ground is clipped to the rolling edge. The trees come after the clip, so that
        // their crowns can rise above it.
        canvas.Inside(edge, () =>
        {
            Ground.Meadow(canvas, area, 5);
            s_path.Draw(canvas, area, Palette.Stone.Mix(Palette.Earth, .4f));
        });
        // The number belongs to the place in the land and not to the piece, so a tree on a border
        // is the same tree on both sides. Numbers with remainder 1 or 4 get the plain tree.
        Grow(canvas, area, 62, 62, 1.5f, static (kit, i) => _ = (i % 5) switch
        {
            0 => kit.Pine(0, 0),
            2 => kit.Tree(0, 0, 1.1f, Palette.Forest.Mix(Palette.Meadow, .4f)),
            3 => kit.Bush(0, 0, 1.2f, Palette.Glow),
            _ => kit.Tree(0, 0),
        });
        Grow(canvas, area, 236, 255, 1.9f, static (kit, _) => kit.Lamp(0, 0));
    }

    /// <summary>
    /// Built as Terrace is, with its rows set from the back (48) to the front (420).
    /// </summary>
    static void Lane(SKCanvas canvas, SKRect area)
    {
        using var edge = Rolling(area, static x => 40 + 8 * MathF.Sin(x / 150 + 2));
        canvas.Inside(edge, () =>
        {
            Ground.Meadow(canvas, area, 8);
            s_lane.Draw(canvas, area, Palette.Stone);
        });
        Grow(canvas, area, 48, 66, 1.5f, static (kit, i) => kit.Bush(0, 0, 1 + i % 3 * .2f, i % 3 == 0 ? Palette.Crimson : Palette.Glow));
        Grow(canvas, area, 190, 300, 2, static (kit, i) => _ = i % 2 == 0 ? kit.Tree(0, 0, 1.2f) : kit.Barrel(0, 0, 1.2f).Crate(16, 6));
        Grow(canvas, area, 286, 210, 2.1f, static (kit, _) => kit.Lamp(0, 0));
        Grow(canvas, area, 420, 190, 1.9f,
            static (kit, i) => _ = i % 2 == 0 ? kit.Bush(0, 0, 1.4f, Palette.Crimson) : kit.Bush(0, 0, 1.1f, Palette.Glow));
    }

    /// <summary>Sets the same thing again and again along a strip.</summary>
    static void Grow(SKCanvas canvas, SKRect area, float y, int step, float size, Action<Kit, int> build)
    {
        var things = new Landscape();
        // Things are set up to x = 2700 or so; a longer street needs a higher limit here.
        for (var i = 0; i * step < 2700; i++)
        {
            // A for loop has one i for all its rounds, so the builder gets a copy: it would see a
            // later number if it ran after the loop. The remainder breaks up the even steps: with
            // a step of 62, thing 3 stands at 186 + 153 % 41 = 216.
            var (number, x) = (i, i * step + i * i * 17 % 41);
            if (x > area.Left - 140 && x < area.Right + 140)
                things.Add(x, y + i * 13 % 9, size, kit => build(kit, number));
        }
        things.Draw(canvas);
    }

    /// <summary>
    /// The caller owns the path and must dispose of it.
    /// </summary>
    static SKPath Rolling(SKRect area, Func<float, float> top)
    {
        var path = new SKPath();
        path.MoveTo(area.Left - 4, area.Bottom);
        // Steps of 4 from Left - 4 meet the same x in neighbouring pieces, since 500 can be
        // divided by 4. Another step or piece length could leave a small break in the ridge.
        for (var x = area.Left - 4; x <= area.Right + 8; x += 4)
            path.LineTo(x, top(x));
        path.LineTo(area.Right + 8, area.Bottom);
        path.Close();
        return path;
    }

    static void House(SKCanvas canvas, SKRect box, string id, B kind, float rise)
    {
        canvas.Save();
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(box.Width / 400, box.Height / (330 + rise));
        // The rise is added above the house: it stands at 226 of 330 or, for the tower, at 436 of
        // 540, with 104 left below it both times.
        Stand(canvas, id, kind, 200, 226 + rise, 3);
        canvas.Restore();
    }

    static void Stand(SKCanvas canvas, string id, B kind, float x, float y, float size)
    {
        var scene = new Landscape();
        scene.Add(x, y, size, kit => kit.Build(kind));
        // The stalls' distances grow with the house. At size 3 the left one stands 114 to the left
        // and 66 lower.
        if (id == "market")
            foreach (var (at, cloth, goods) in (ReadOnlySpan<(SKPoint, SKColor, SKColor)>)[(new(-38, 22), Palette.Crimson, Palette.Leaf),
                (new(0, 30), Palette.Sky, Palette.Amber), (new(38, 22), Palette.Leaf, Palette.Crimson)])
                scene.Add(x + at.X * size, y + at.Y * size, size, kit => kit.Stall(0, 0, cloth, goods));
        scene.Draw(canvas, 1.4f);
    }
}

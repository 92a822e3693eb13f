/*
 * Paints the landscape behind the start in a fixed space of 640 by 1138 units, which Draw fits to
 * the given box. It works from back to front: meadow and water first, then streets and bridge,
 * then one Landscape that collects buildings, hills and plants, and last the haze and the dark
 * ends. The lake and the tree filter share Island and Flat, so both must change together. The
 * paving path is used again to keep trees off the streets. Random numbers have fixed seeds, so
 * repeated calls give the same layout.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The picture behind the start: the castle on its island in the mere, with villages and hills around.</summary>
static class StartLand
{
    /// <summary>The size that it was composed for; in other windows it fills the whole and loses some of its edges.</summary>
    const float Width = 640, Height = 1138;

    /// <summary>
    /// Squashes heights around the island so that circles look like ground seen at a slant: a
    /// radius of 207 reaches 207 sideways but only about 123 up or down. Trees divides by it to get
    /// back to circles.
    /// </summary>
    const float Flat = 0.594f;

    static readonly SKPoint Island = new(338, 604);

    static readonly (BuildingKind Kind, float X, float Y, float Scale)[] s_places =
    [
        (BuildingKind.Castle, 338, 584, 1.55f), (BuildingKind.House, 118, 900, 1.15f), (BuildingKind.Cottage, 214, 978, 1.1f),
        (BuildingKind.Farm, 560, 950, 1.15f), (BuildingKind.Watchtower, 40, 470, 1.1f), (BuildingKind.Tavern, 395, 1010, 1.15f),
    ];

    /// <summary>
    /// Kinds that get a paved spot of their own under them; the castle, the farm and the watchtower
    /// stand without one.
    /// </summary>
    static readonly BuildingKind[] s_paved = [BuildingKind.House, BuildingKind.Cottage, BuildingKind.Tavern];

    /// <summary>
    /// The first street ends and the second begins at opposite sides of the water; the bridge in
    /// Draw closes that gap, so its ends must move with them. Points such as -30 and 680 lie
    /// outside the width, so that streets run off the picture.
    /// </summary>
    static readonly SKPoint[][] s_streets =
    [
        [new(262, 640), new(190, 683)],
        [new(80, 748), new(10, 790), new(118, 905), new(-30, 990)],
        [new(118, 905), new(214, 982), new(395, 1015), new(680, 1080)],
    ];

    public static void Draw(SKCanvas canvas, SKRect box)
    {
        // The larger ratio fills the box without gaps. A box of 1280 by 1138 gives max(2, 1) = 2,
        // so the picture becomes 2276 high and loses 569 at the top and at the bottom; the clip
        // keeps that part off the rest of the canvas.
        var scale = Math.Max(box.Width / Width, box.Height / Height);
        canvas.Save();
        canvas.ClipRect(box);
        canvas.Translate(box.MidX, box.MidY);
        canvas.Scale(scale);
        canvas.Translate(-Width / 2, -Height / 2);
        var area = Brush.Box(0, 0, Width, Height);
        Ground.Meadow(canvas, area, 4);
        Mere(canvas);
        using var paving = Ground.Paving(canvas, Palette.Stone.Mix(Palette.Earth, 0.35f), 30, s_streets,
            [.. s_places.Where(place => s_paved.Contains(place.Kind)).Select(place => (place.X, place.Y + 2, 110f))]);
        // Starts about 191 from the island's centre, within its grass of 207, and ends about 360
        // away, beyond the outer shore of 342.
        Ground.Bridge(canvas, new(196, 680), new(76, 751), 42);

        var scene = new Landscape();
        foreach (var (kind, x, y, size) in s_places)
            scene.Add(x, y, size, kit => kit.Build(kind));
        Hills(scene);
        Trees(scene, paving);
        scene.Draw(canvas, 1.2f);
        Ground.Atmosphere(canvas, area);
        Dusk(canvas, area);
        canvas.Restore();
    }

    static void Mere(SKCanvas canvas)
    {
        // Painted from the outside in: each fill covers the middle of the one before and leaves a
        // rim. Equal radii with another drop leave a thin edge, as the dark 333 does above the
        // lighter one that lies 3 lower.
        Fill(342, Palette.Dune.Mix(Palette.Grass, 0.35f), 0);
        Fill(333, Palette.Water.Tone(-0.35f), 0);
        Fill(333, Palette.Water.Tone(0.32f), 3);
        Fill(325, Palette.Water.Tone(0.08f), 5);
        Fill(292, Palette.Water.Tone(-0.1f), 5);
        var random = new Random(7);
        for (var i = 0; i < 130; i++)
        {
            // Glints lie between 235 and 315, in the open water between the island's foot at 227
            // and the ring at 325.
            var at = Shore(random.NextSingle() * MathF.Tau, 235 + random.NextSingle() * 80);
            canvas.Line(at.X - 6, at.Y, at.X + 6, at.Y, Palette.Snow.Fade(0.45f), 1.3f);
        }
        Fill(227, Palette.Water.Tone(0.4f), 6);
        Fill(221, Palette.Dune.Tone(-0.1f), 4);
        Fill(218, Palette.Dune.Mix(Palette.Grass, 0.3f), 0);
        Fill(207, Palette.Grass.Tone(0.08f), 0);

        void Fill(float radius, SKColor color, float drop)
        {
            var points = Enumerable.Range(0, 90).Select(i => Shore(i * MathF.Tau / 90, radius) + new SKPoint(0, drop));
            using var shape = Brush.Poly([.. points]);
            canvas.Fill(shape, color);
        }
    }

    /// <summary>A point around the island. Shores wind a little.</summary>
    static SKPoint Shore(float angle, float radius)
    {
        // Whole multiples of the angle make the ring close without a step. The two waves add at
        // most 4.5 percent, so the shore of 342 stays below 358.
        radius *= 1 + 0.025f * MathF.Sin(angle * 3 + 1) + 0.02f * MathF.Sin(angle * 5 + radius * 0.004f);
        return new(Island.X + MathF.Cos(angle) * radius, Island.Y + MathF.Sin(angle) * radius * Flat);
    }

    static void Hills(Landscape scene)
    {
        foreach (var (x, y, size) in new[] { (70, 250, 2.1f), (215, 190, 2.7f), (420, 215, 2.4f), (570, 270, 2.2f), (330, 270, 1.6f) })
            scene.Add(x, y, size, kit => kit.Mountain(0, 0, snow: 0.5f));
    }

    static void Trees(Landscape scene, SKPath paving)
    {
        var random = new Random(12);
        for (var i = 0; i < 330; i++)
        {
            var (x, y) = (random.NextSingle() * Width, 215 + random.NextSingle() * 900);
            var (size, kind) = (0.8f + random.NextSingle() * 0.45f, random.Next(5));
            var (dx, dy) = (x - Island.X, (y - Island.Y) / Flat);
            // Undoes the squash and compares squares. 362 lies beyond the widest outer shore, so
            // this leaves out the island as well as the water.
            var isWet = dx * dx + dy * dy < 362 * 362;
            // Also keeps a diamond free around each building, centred 18 below its place: a tree
            // 40 to the side and 20 below that centre gives 0.48 + 0.34 = 0.82 and is dropped. All
            // random numbers are drawn before this test, so a changed filter does not move the
            // other trees.
            if (isWet || paving.Contains(x, y) || paving.Contains(x, y + 12)
                || Array.Exists(s_places, place => Math.Abs(x - place.X) / 84 + Math.Abs(y - place.Y - 18) / 58 < 1))
                continue;
            scene.Add(x, y, size, kit => _ = kind switch
            {
                0 => kit.Bush(0, 0),
                < 3 => kit.Pine(0, 0),
                _ => kit.Tree(0, 0, 1, Palette.Forest.Mix(Palette.Grass, 0.3f)),
            });
        }
    }

    /// <summary>Darkens both ends, where the name and the progress stand.</summary>
    static void Dusk(SKCanvas canvas, SKRect area)
    {
        using var top = Brush.Rect(area with { Bottom = 260 });
        using var foot = Brush.Rect(area with { Top = 900 });
        canvas.Fill(top, Palette.Plum.Fade(0.88f), Palette.Plum.Fade(0));
        canvas.Fill(foot, Palette.Plum.Fade(0), Palette.Plum.Fade(0.95f));
    }
}

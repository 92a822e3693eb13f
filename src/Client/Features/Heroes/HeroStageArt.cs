/*
 * Paints the terrace on which heroes are shown, as one sprite recipe. Add registers Terrace under
 * "hero_land", and Terrace fits a 640 by 1136 design to whatever box it is given, keeping the wall
 * line at the same share of the height. It then draws from back to front: Country in a blurred
 * layer, Floor sharp over its lower end, and a glow over both. The helpers work only in design
 * units and rely on the transform that Terrace has set.
 */
using SkiaSharp;
using B = Crownmere.Engine.BuildingKind;

namespace Crownmere;

/// <summary>Where heroes show themselves: a terrace above the land in the evening sun.</summary>
sealed class HeroStageArt : IRecipes
{
    const float Width = 640, Height = 1136, Edge = 452;

    /// <summary>What lies far behind is out of focus.</summary>
    const float Far = 3.2f;

    /// <summary>
    /// Each Y lies on the meadow, which starts at 392, and above Edge. The rail and wall are drawn
    /// later and cover 410 to 458.
    /// </summary>
    static readonly (B Kind, float X, float Y, float Scale)[] s_places =
    [
        (B.Castle, 118, 404, 0.9f), (B.StarTower, 560, 408, 0.8f), (B.Church, 470, 428, 0.6f), (B.House, 250, 436, 0.5f),
    ];

    // It fills windows to their edges, and hides what lies behind them.
    public void Add(SpriteBook.Writer book) =>
        book.Add("hero_land", new(Width, Height, margin: 0, Terrace) { Floor = Edge / Height });

    static void Terrace(SKCanvas canvas, SKRect box)
    {
        canvas.Save();
        canvas.ClipRect(box);
        // A card shows the middle: the wall and some of what lies before and behind it.
        var scale = Math.Max(box.Width / Width, box.Height / Height);
        // Calls on the canvas apply to points in reverse: the design's (320, 452) goes to the
        // origin, is scaled, then lands on the box's middle at 39.8% of its height. As the larger
        // ratio is taken, no side stays bare. A box of 320 by 320 gets scale 0.5 and shows the
        // design from about y 197 to 837.
        canvas.Translate(box.MidX, box.Top + box.Height * Edge / Height);
        canvas.Scale(scale);
        canvas.Translate(-Width / 2, -Edge);
        using (var blur = SKImageFilter.CreateBlur(Far, Far))
        using (var soft = new SKPaint { ImageFilter = blur })
        {
            // The layer gathers the whole country and blurs it once on Restore; blurring shape by
            // shape would soften every seam between them.
            canvas.SaveLayer(soft);
            Country(canvas);
            canvas.Restore();
        }
        Floor(canvas);
        canvas.Glow(Width / 2, 300, 430, Palette.Glow.Fade(0.34f));
        canvas.Restore();
    }

    /// <summary>Evening sky, mountains behind mountains, and the towers of the realm.</summary>
    static void Country(SKCanvas canvas)
    {
        // Shapes reach 20 units past the sides, so the blur draws no empty border into the
        // picture.
        using var sky = Brush.Rect(Brush.Box(-20, -20, Width + 40, 300));
        canvas.Fill(sky, Palette.Grape, Palette.Heather.Mix(Palette.Tile, 0.45f));
        // Starts one unit above the sky's lower end at 280, and with the colour the sky ends in,
        // so that no seam shows.
        using var low = Brush.Rect(Brush.Box(-20, 279, Width + 40, 200));
        canvas.Fill(low, Palette.Heather.Mix(Palette.Tile, 0.45f), Palette.Glow);
        canvas.Glow(Width / 2, 350, 330, Palette.Glow.Fade(0.75f));
        for (var i = 0; i < 9; i++)
        {
            // Y grows downwards, so angles between pi and two pi point up. The nine rays run from
            // 1.08 to 1.92 pi, evenly about the upright one at i = 4.
            var angle = MathF.PI * (1.08f + i * 0.105f);
            using var ray = Brush.Poly(new(320, 380), Beam(angle - 0.035f), Beam(angle + 0.035f));
            canvas.Fill(ray, Palette.Vellum.Fade(0.02f), Palette.Vellum.Fade(0.13f));
        }
        for (var i = 0; i < 4; i++)
            foreach (var (x, y, wide) in (ReadOnlySpan<(float, float, float)>)[(90, 150, 120), (540, 210, 150), (300, 96, 90),
                (20, 268, 110)])
                canvas.Oval(x + i * wide * 0.3f, y - i % 2 * 9, wide * 0.42f, 12 + i % 3 * 4, Palette.Tile.Tone(0.55f).Fade(0.3f));
        Ridge(canvas, 300, 70, 1, Palette.Heather.Mix(Palette.Tile, 0.3f));
        Ridge(canvas, 356, 52, 5, Palette.Heather.Tone(-0.15f));
        using var meadow = Brush.Rect(Brush.Box(-20, 392, Width + 40, 100));
        canvas.Fill(meadow, Palette.Forest.Mix(Palette.Heather, 0.45f), Palette.Forest.Tone(-0.4f));
        var scene = new Landscape();
        foreach (var (kind, x, y, size) in s_places)
            scene.Add(x, y, size, kit => kit.Build(kind));
        scene.Draw(canvas, 1);

        static SKPoint Beam(float angle) => new(320 + MathF.Cos(angle) * 620, 380 + MathF.Sin(angle) * 620);
    }

    static void Ridge(SKCanvas canvas, float y, float high, int seed, SKColor color)
    {
        var points = new List<SKPoint> { new(-20, 480) };
        // Even points are valleys, odd ones peaks of 0.6 to 1.0 times the height. With y 300,
        // height 70 and seed 1, the first valley is at 286 and the next peak at 300 - 0.8 * 70 =
        // 244.
        for (var i = 0; i <= 14; i++)
            points.Add(new(-20 + i * 49, y - (i % 2 == 0 ? 0.2f : 0.6f + (i * seed * 7 % 5) * 0.1f) * high));
        points.Add(new(Width + 20, 480));
        using var ridge = Brush.Poly([.. points]);
        canvas.Fill(ridge, color, color.Tone(0.3f));
    }

    /// <summary>Flagstones in perspective, and the low wall at their end.</summary>
    static void Floor(SKCanvas canvas)
    {
        using var floor = Brush.Rect(Brush.Box(0, Edge, Width, Height - Edge));
        canvas.Fill(floor, Palette.Stone.Mix(Palette.Heather, 0.3f), Palette.Plum);
        // The far ends draw together to 0.3 of their distance from the middle, so the lines must
        // start well outside: x = -1500 meets the wall at -226, still beyond the edge.
        for (var x = -1500; x <= 2140; x += 130)
            canvas.Line(Width / 2 + (x - Width / 2) * 0.3f, Edge, x, Height, Palette.Ink.Fade(0.22f), 2.5f);
        // Each gap is 32% wider than the last, at 452, 468, 489 and so on, and lines thicken as
        // they come nearer.
        for (var (y, step) = (Edge, 16f); y < Height; y += step, step *= 1.32f)
            canvas.Line(0, y, Width, y, Palette.Ink.Fade(0.2f), 1.5f + step / 40);
        // Drawn after the floor lines to cover their far ends.
        using var wall = Brush.Rect(Brush.Box(0, Edge - 34, Width, 40));
        canvas.Fill(wall, Palette.Stone.Mix(Palette.Heather, 0.25f), Palette.Stone.Tone(-0.55f));
        for (var x = 12; x < Width; x += 56)
        {
            using var gap = Brush.Round(Brush.Box(x, Edge - 22, 32, 24), 10);
            canvas.Fill(gap, Palette.Plum.Fade(0.55f));
        }
        using var rail = Brush.Round(Brush.Box(-6, Edge - 42, Width + 12, 13), 5);
        canvas.Fill(rail, Palette.Stone.Tone(0.3f), Palette.Stone.Tone(-0.3f));
        canvas.Glow(Width / 2, Edge + 110, 330, Palette.Glow.Fade(0.4f), 0.32f);
    }
}

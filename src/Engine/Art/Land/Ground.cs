namespace Crownmere.Engine;

/// <summary>What lies flat on the land: meadow, roads, water. All points are screen points.</summary>
public static class Ground
{
    /// <summary>Pieces of land with the same seed fit together: what grows on a spot follows from the spot alone.</summary>
    const int Patch = 96;

    /// <summary>Grass with soft patches, tufts and flowers; the seed makes it the same every time.</summary>
    public static void Meadow(SKCanvas canvas, SKRect area, int seed)
    {
        using var all = Brush.Rect(area);
        canvas.Fill(all, Palette.Grass.Tone(.04f));
        foreach (var (random, patch) in Patches(area, 125, seed))
        {
            var (x, y) = Spot(random, patch);
            var color = random.Next(2) == 0 ? Palette.Meadow.Tone(.16f) : Palette.Forest.Tone(.1f);
            canvas.Glow(x, y, 50 + random.NextSingle() * 70, color.Fade(.34f), .55f);
        }
        foreach (var (random, patch) in Patches(area, 4, seed + 1))
            for (var i = 0; i < Patch * Patch / 700; i++)
            {
                var (x, y) = Spot(random, patch);
                if (random.Next(9) == 0)
                {
                    canvas.Dot(x, y, 1.7f, random.Next(2) == 0 ? Palette.Vellum : Palette.Glow);
                    continue;
                }
                var blade = (random.Next(2) == 0 ? Palette.Forest.Tone(.05f) : Palette.Meadow.Tone(.35f)).Fade(.6f);
                canvas.Line(x, y, x - 2, y - 3.5f, blade, 1.2f);
                canvas.Line(x + 1, y, x + 2.5f, y - 4, blade, 1.2f);
            }
    }

    /// <summary>
    /// Streets with round bends, and the yards that tie buildings to the ground. All are one shape, so that
    /// crossings and entrances are open. Returns the shape with its verge.
    /// </summary>
    public static SKPath Paving(SKCanvas canvas, SKColor color, float width, SKPoint[][] streets, (float X, float Y, float Size)[] yards)
    {
        var paving = new Pavement([.. streets.Select(street => (width, street))], yards);
        paving.Draw(canvas, paving.Verge.Bounds, color);
        return paving.Verge;
    }

    /// <summary>The last touch on a landscape: warm light from the upper left, violet dusk in the lower right.</summary>
    public static void Atmosphere(SKCanvas canvas, SKRect area)
    {
        using var soft = new SKPaint { BlendMode = SKBlendMode.SoftLight };
        canvas.SaveLayer(soft);
        canvas.Glow(area.Left, area.Top, area.Height * .9f, Palette.Glow.Fade(.55f));
        canvas.Glow(area.Right, area.Bottom, area.Height * .7f, Palette.Grape.Fade(.5f));
        canvas.Restore();
    }

    /// <summary>A wooden bridge that carries a street over water.</summary>
    public static void Bridge(SKCanvas canvas, SKPoint from, SKPoint to, float width)
    {
        var (along, side) = (to - from, new SKPoint(width * .5f, width * .297f));
        using var deck = Brush.Poly(from - side, from + side, to + side, to - side);
        using var shade = new SKPath(deck);
        shade.Transform(SKMatrix.CreateTranslation(5, 13));
        canvas.Fill(shade, Palette.Ink.Fade(.4f));
        for (var drop = 7; drop > 0; drop--)
            canvas.Line(from.X + side.X, from.Y + side.Y + drop, to.X + side.X, to.Y + side.Y + drop, Palette.Wood.Tone(-.5f), 2);
        canvas.Fill(deck, Palette.Wood.Tone(.28f));
        for (var t = 0f; t <= 1; t += 5 / along.Length)
        {
            var p = from + new SKPoint(along.X * t, along.Y * t);
            canvas.Line(p.X - side.X, p.Y - side.Y, p.X + side.X, p.Y + side.Y, Palette.Wood.Tone(-.25f).Fade(.7f), 1.2f);
        }
        foreach (var sign in new[] { -1, 1 })
        {
            var (a, b) = (from + new SKPoint(side.X * sign, side.Y * sign), to + new SKPoint(side.X * sign, side.Y * sign));
            canvas.Line(a.X, a.Y - 7, b.X, b.Y - 7, Palette.Ink, 5);
            canvas.Line(a.X, a.Y - 7, b.X, b.Y - 7, Palette.Wood.Tone(.1f), 3);
        }
    }

    /// <summary>A band of even width on the ground: narrower where it runs away from the viewer.</summary>
    public static SKPath Band(SKPoint[] points, float width)
    {
        const float flat = .594f;
        using var line = new SKPath();
        line.AddPoly([.. points.Select(p => new SKPoint(p.X, p.Y / flat))], false);
        using var bends = SKPathEffect.CreateCorner(width * .9f);
        using var paint = new SKPaint
        {
            Style = SKPaintStyle.Stroke, StrokeWidth = width, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round,
            PathEffect = bends,
        };
        var band = new SKPath();
        paint.GetFillPath(line, band);
        band.Transform(SKMatrix.CreateScale(1, flat));
        return band;
    }

    /// <summary>The square patches of land that touch the area or reach into it, each with random numbers of its own.</summary>
    public static IEnumerable<(Random Random, SKRect Patch)> Patches(SKRect area, float reach, int seed)
    {
        for (var row = (int)MathF.Floor((area.Top - reach) / Patch); row * Patch < area.Bottom + reach; row++)
            for (var column = (int)MathF.Floor((area.Left - reach) / Patch); column * Patch < area.Right + reach; column++)
                yield return (new Random(HashCode(row, column, seed)), Brush.Box(column * Patch, row * Patch, Patch, Patch));

        static int HashCode(int row, int column, int seed) => unchecked((row * 73856093) ^ (column * 19349663) ^ (seed * 83492791));
    }

    public static (float X, float Y) Spot(Random random, SKRect area) =>
        (area.Left + random.NextSingle() * area.Width, area.Top + random.NextSingle() * area.Height);
}

/*
 * Paints the round paved place in the middle of the floor, in layers from bare soil up to cracks.
 * Paint calls these methods only when the theme's Stones, the radius of the place, is above 0, and
 * their order matters because each layer covers parts of the one before. Coordinates are floor
 * units with the origin in the middle. The random numbers come from the one generator of the
 * painter, so an extra draw here changes what is painted after it, even with the same seed.
 */
namespace Crownmere.Engine.Figures;

partial class GroundPainter
{
    void PaintEarth(SKCanvas canvas)
    {
        using var paint = Brush.Soft(0.3f);
        paint.Color = m_theme.Soil.Fade(0.75f);
        // Fifty blots of varying size along the rim make its edge ragged.
        for (var i = 0; i < 50; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 50);
            canvas.DrawCircle(cos * m_theme.Stones, sin * m_theme.Stones, Next(0.5f, 1.1f), paint);
        }
        canvas.DrawRect(-1.5f, -Units / 2, 3, Units, paint);                             // the road both armies came along
        paint.Color = m_theme.Soil.Tone(-0.6f);
        // Lies under the slabs and shows through their joints. It reaches 0.06 beyond them and so
        // frames the rim.
        canvas.DrawCircle(0, 0, m_theme.Stones + 0.06f, paint);
    }

    /// <summary>Rings of slabs; every fourth ring is a darker band.</summary>
    void PaintSlabs(SKCanvas canvas)
    {
        var ring = 0;
        // Starts where the inlay's disc ends and stops when less than 0.15 is left, which would
        // only give a sliver.
        for (var inner = 1.5f; inner < m_theme.Stones - 0.15f; ring++)
        {
            var band = ring % 4 == 3;
            // The last ring takes what is left: with Stones = 5 the sixth ring starts at 4.48 and
            // is 0.52 deep instead of 0.66.
            var deep = MathF.Min(band ? 0.34f : 0.66f, m_theme.Stones - inner);
            // Rounds down, so slabs are at least as long as planned: the first ring has room for
            // 9.9 and gets 9 of about 1.05.
            var count = (int)(inner * MathF.Tau / (band ? 0.7f : 0.95f));
            // The same gap as an angle, measured at the inner edge.
            float gap = 0.016f, turn = gap / inner;
            for (var i = 0; i < count; i++)
            {
                // Each ring is shifted by a further 0.37 of a slab, so that the joints of
                // neighbouring rings rarely line up.
                float from = (i + ring * 0.37f) * MathF.Tau / count, to = from + MathF.Tau / count;
                using var slab = Slab(inner + gap, inner + deep - gap, from + turn, to - turn);
                PaintSlab(canvas, slab, band ? m_theme.Stone.Tone(-0.2f) : m_theme.Stone);
            }
            inner += deep;
        }
    }

    /// <summary>Each with its own tint, a light upper left edge and a dark lower right one.</summary>
    void PaintSlab(SKCanvas canvas, SKPath slab, SKColor tint)
    {
        using var fill = new SKPaint { IsAntialias = true };
        using var edge = LinePaint(0.05f);
        fill.Color = m_random.Next(4) switch
        {
            0 => tint.Tone(Next(0.02f, 0.12f)),
            1 => tint.Tone(-Next(0.02f, 0.1f)),
            2 => tint.Mix(m_theme.Soil, Next(0, 0.2f)),
            _ => tint.Mix(m_theme.Inlay, Next(0, 0.08f)),
        };
        canvas.Draw(slab, fill);
        canvas.Save();
        // Keeps both edges inside the slab. The light outline, moved right and down, shows 0.045
        // wide at the upper left but hardly at the lower right; the dark one is moved the other
        // way.
        canvas.Clip(slab);
        edge.Color = fill.Color.Tone(0.5f).Fade(0.5f);
        canvas.Translate(0.02f, 0.02f);
        canvas.Draw(slab, edge);
        edge.Color = fill.Color.Tone(-0.5f).Fade(0.45f);
        canvas.Translate(-0.04f, -0.04f);
        canvas.Draw(slab, edge);
        canvas.Restore();
    }

    /// <summary>
    /// Angles come in radians. The inner arc runs backwards, so that the outline goes once around
    /// the slab instead of crossing itself.
    /// </summary>
    static SKPath Slab(float inner, float outer, float from, float to)
    {
        var path = new SKPath();
        float degrees = 180 / MathF.PI, start = from * degrees, sweep = (to - from) * degrees;
        path.ArcTo(new SKRect(-outer, -outer, outer, outer), start, sweep, true);
        path.ArcTo(new SKRect(-inner, -inner, inner, inner), start + sweep, -sweep, false);
        path.Close();
        return path;
    }

    /// <summary>A compass star in the middle gives the eye a centre.</summary>
    void PaintInlay(SKCanvas canvas)
    {
        using var fill = new SKPaint { IsAntialias = true, Color = m_theme.Stone.Tone(-0.32f) };
        using var line = LinePaint(0.07f);
        line.Color = Dyes.Gold.Mix(m_theme.Stone, 0.35f);
        canvas.DrawCircle(0, 0, 1.5f, fill);
        canvas.DrawCircle(0, 0, 1.4f, line);
        for (var i = 0; i < 32; i++)
        {
            // Two halves for each of 16 rays: i = 5 is ray 2 with half = 1.
            int ray = i / 2, half = i % 2 * 2 - 1;
            var main = ray % 4 == 0;
            float length = main ? 1.32f : ray % 2 == 0 ? 0.95f : 0.6f, angle = ray * MathF.Tau / 16, side = angle + half * 0.2f;
            using var path = new SKPath();
            // A thin triangle from the centre to the tip and back over a shoulder at 0.36 of the
            // length. The lighter and the darker half make the ray look folded.
            path.AddPoly([default, new(MathF.Cos(angle) * length, MathF.Sin(angle) * length),
                new(MathF.Cos(side) * length * 0.36f, MathF.Sin(side) * length * 0.36f)]);
            var color = main ? Dyes.Gold : m_theme.Inlay;
            fill.Color = half > 0 ? color.Mix(m_theme.Stone, 0.22f) : color.Tone(-0.35f);
            canvas.Draw(path, fill);
        }
    }

    void PaintCracks(SKCanvas canvas)
    {
        using var crack = LinePaint(0.035f);
        crack.Color = m_theme.Stone.Tone(-0.7f).Fade(0.7f);
        for (var i = 0; i < 16; i++)
        {
            float x = Next(-5, 5), y = Next(-5, 5);
            using var path = new SKPath();
            path.MoveTo(x, y);
            // x and y are changed within the call, so each piece starts where the last one ended.
            for (var k = 0; k < 5; k++) path.LineTo(x += Next(-0.35f, 0.4f), y += Next(-0.3f, 0.35f));
            canvas.Draw(path, crack);
        }
    }
}

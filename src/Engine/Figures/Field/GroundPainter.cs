/*
 * Paints the floor of a battlefield into a square bitmap. The static Paint sets up a canvas that
 * counts in floor units from the middle, then the private one lays the layers from the ground up:
 * blotches, grass, the paved place if there is one, and light over everything. Blurred layers go
 * through PaintSoftly, which hands them a small canvas with the same units, so they needn't know
 * about it. Random numbers come from one generator seeded by the theme; they are drawn in
 * sequence, so moving a layer changes the look of those after it.
 */
namespace Crownmere.Engine.Figures;

/// <summary>Paints the floor from above, once per battlefield.</summary>
public sealed partial class GroundPainter
{
    /// <summary>The painted floor is this wide and long; beyond it lies plain grass.</summary>
    public const float Units = 26;

    /// <summary>
    /// Gives about 79 pixels for each floor unit.
    /// </summary>
    const int Pixels = 2048;

    readonly Theme m_theme;
    readonly Random m_random;

    GroundPainter(Theme theme) => (m_theme, m_random) = (theme, new(theme.Seed));

    /// <summary>
    /// The caller owns the bitmap that comes back.
    /// </summary>
    public static SKBitmap Paint(Theme theme)
    {
        var bitmap = new SKBitmap(Pixels, Pixels, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(theme.Grass);
        // Has to come before Scale, because the shift is given in pixels.
        canvas.Translate(Pixels / 2f, Pixels / 2f);
        canvas.Scale(Pixels / Units);
        new GroundPainter(theme).Paint(canvas);
        return bitmap;
    }

    void Paint(SKCanvas canvas)
    {
        PaintSoftly(canvas, PaintBlotches);
        PaintBlades(canvas);
        // Without stones the floor is grass and light only.
        if (m_theme.Stones > 0)
        {
            // The soil must lie under the slabs to fill their joints, and the tufts come last to
            // grow over their edges.
            PaintSoftly(canvas, PaintEarth);
            PaintSlabs(canvas);
            PaintInlay(canvas);
            PaintCracks(canvas);
            PaintTufts(canvas);
        }
        PaintSoftly(canvas, PaintLight);
    }

    /// <summary>Paints blurred things small and stretches them: nobody sees it, and large blurs are slow.</summary>
    static void PaintSoftly(SKCanvas canvas, Action<SKCanvas> paint)
    {
        // 256 pixels, an eighth of the floor in each direction.
        const int small = Pixels / 8;
        using var layer = new SKBitmap(small, small, SKColorType.Rgba8888, SKAlphaType.Premul);
        using (var soft = new SKCanvas(layer))
        {
            // Whatever the layer doesn't paint must stay clear, or it would hide the floor below
            // it.
            soft.Clear(SKColors.Transparent);
            soft.Translate(small / 2f, small / 2f);
            soft.Scale(small / Units);
            paint(soft);
        }
        using var image = SKImage.FromBitmap(layer);
        // Linear filtering smooths the stretched layer; without it each small pixel would show as
        // a block of eight by eight.
        canvas.DrawImage(image, SKRect.Create(-Units / 2, -Units / 2, Units, Units), new SKSamplingOptions(SKFilterMode.Linear));
    }

    /// <summary>
    /// Evenly spread from low up to high. Each call uses up one random number, so the order of
    /// calls is part of the picture.
    /// </summary>
    float Next(float low, float high) => low + (high - low) * m_random.NextSingle();

    /// <summary>Large soft spots break up the flat colour.</summary>
    void PaintBlotches(SKCanvas canvas)
    {
        const float reach = Units / 2;
        SKColor[] tints = [m_theme.Grass.Tone(-0.3f), m_theme.Grass.Tone(0.28f), m_theme.Grass.Mix(Palette.Teal, 0.3f)];
        using var paint = Brush.Soft(0.5f);
        for (var i = 0; i < 260; i++)
        {
            paint.Color = tints[i % 3].Fade(0.3f);
            canvas.DrawOval(Next(-reach, reach), Next(-reach, reach), Next(0.4f, 1.8f), Next(0.3f, 1.1f), paint);
        }
    }

    /// <summary>Short brush strokes: grass seen from above.</summary>
    void PaintBlades(SKCanvas canvas)
    {
        const float reach = Units / 2;
        using var paint = LinePaint(0);
        for (var i = 0; i < 9000; i++)
        {
            float x = Next(-reach, reach), y = Next(-reach, reach);
            paint.StrokeWidth = Next(0.025f, 0.05f);
            // Light and dark strokes take turns, each with a random strength, so the grass keeps
            // its average colour roughly.
            paint.Color = m_theme.Grass.Tone(i % 2 == 0 ? Next(0.1f, 0.4f) : -Next(0.15f, 0.4f)).Fade(0.55f);
            // Strokes run towards the top of the picture and lean only a little sideways, which
            // gives the grass one direction.
            canvas.DrawLine(x, y, x + Next(-0.06f, 0.06f), y - Next(0.08f, 0.2f), paint);
        }
    }

    /// <summary>Sun through leaves: warm spots everywhere, cool shade near the trees.</summary>
    void PaintLight(SKCanvas canvas)
    {
        using var paint = Brush.Soft(0.45f);
        for (var i = 0; i < 60; i++)
        {
            // 2.4 is close to the golden angle. Together with the square root below it spreads the
            // spots evenly, like the seeds of a sunflower: spot 15 lies at half the reach, 6.5
            // units out.
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var far = Units * 0.5f * MathF.Sqrt(i / 60f);
            // Shade falls only outside the stones, and there on every second spot.
            paint.Color = far > m_theme.Stones && i % 2 == 0 ? Palette.Plum.Fade(0.22f) : Dyes.Gold.Tone(0.5f).Fade(0.13f);
            canvas.DrawOval(cos * far, sin * far, Next(0.5f, 1.5f), Next(0.3f, 0.8f), paint);
        }
    }

    /// <summary>Tufts grow in from the rim and between the slabs.</summary>
    void PaintTufts(SKCanvas canvas)
    {
        for (var i = 0; i < 90; i++)
        {
            var (sin, cos) = MathF.SinCos(Next(0, MathF.Tau));
            var rim = i < 70;
            // The product of two random numbers is mostly small, so rim tufts crowd near the edge
            // and thin out up to 0.8 inside it. The other 20 start at 1.6, just clear of the
            // inlay.
            var far = rim ? m_theme.Stones + 0.1f - MathF.Abs(Next(-1, 1) * Next(0, 1)) * 0.9f : Next(1.6f, m_theme.Stones);
            PaintTuft(canvas, cos * far, sin * far, rim ? Next(0.2f, 0.5f) : Next(0.1f, 0.2f));
        }
    }

    void PaintTuft(SKCanvas canvas, float x, float y, float size)
    {
        // The soft shadow goes first, so that the blades stand on it.
        using (var soft = Brush.Soft(size * 0.3f))
        {
            soft.Color = m_theme.Grass.Tone(-0.45f).Fade(0.55f);
            canvas.DrawOval(x, y, size * 0.9f, size * 0.65f, soft);
        }
        using var blade = LinePaint(0.03f);
        // Larger tufts get more blades: 13 at size 0.1 and 65 at size 0.5.
        for (var i = 0; i < size * 130; i++)
        {
            var (sin, cos) = MathF.SinCos(Next(0, MathF.Tau));
            // The square root keeps the blades from crowding in the middle.
            var far = size * MathF.Sqrt(Next(0, 1));
            float left = x + cos * far, top = y + sin * far * 0.7f;
            blade.Color = m_theme.Grass.Tone(i % 3 == 0 ? Next(0.15f, 0.45f) : -Next(0, 0.25f));
            canvas.DrawLine(left, top, left + Next(-0.05f, 0.05f), top - Next(0.05f, 0.12f), blade);
        }
    }

    /// <summary>
    /// Makes a new paint each time, which the caller disposes. Callers that pass 0 set the width
    /// for each stroke.
    /// </summary>
    static SKPaint LinePaint(float width) =>
        new() { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round, StrokeWidth = width };
}

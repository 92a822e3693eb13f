namespace Crownmere.Engine;

/// <summary>The light behind faces and rewards.</summary>
public static class Portraits
{
    /// <summary>What lies behind a head.</summary>
    public static void Backdrop(SKCanvas canvas, SKRect box, SKColor color)
    {
        using var frame = Brush.Rect(box);
        canvas.Fill(frame, color.Tone(-.14f), color.Tone(-.62f));
        canvas.Glow(box.MidX - box.Width * .1f, box.Top + box.Height * .38f, box.Width * .62f, color.Tone(.3f).Fade(.6f));
        Rays(canvas, box.MidX, box.Top + box.Height * .45f, box.Height, color.Tone(.6f).Fade(.16f));
    }

    /// <summary>Light that spreads from behind a head or a reward.</summary>
    public static void Rays(SKCanvas canvas, float x, float y, float reach, SKColor color)
    {
        for (var i = 0; i < 12; i++)
        {
            var (a, b) = (MathF.Tau * i / 12 + .1f, MathF.Tau * (i + .45f) / 12 + .1f);
            using var ray = Brush.Poly(new(x, y), new(x + MathF.Cos(a) * reach, y + MathF.Sin(a) * reach),
                new(x + MathF.Cos(b) * reach, y + MathF.Sin(b) * reach));
            canvas.Fill(ray, color);
        }
    }
}

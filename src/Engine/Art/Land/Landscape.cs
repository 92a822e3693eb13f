namespace Crownmere.Engine;

/// <summary>
/// A landscape of things made with the kit. Positions are screen points; the things nearer to the lower edge
/// cover the others. One layer holds all shadows, so that they never darken each other.
/// </summary>
public sealed class Landscape
{
    /// <summary>No thing is larger than this around its foot point.</summary>
    static readonly SKRect Reach = new(-130, -230, 130, 110);

    /// <summary>Thinner outlines, in pixels of the screen, break into dots.</summary>
    const float Thinnest = 1.2f;

    readonly List<Thing> m_things = [];

    /// <param name="reach">How far the thing goes from its foot point, at scale 1: small things are drawn much faster with it.</param>
    public void Add(float x, float y, float scale, Action<Kit> build, SKRect? reach = null) =>
        m_things.Add(new(x, y, scale, build, reach ?? Reach));

    public void Draw(SKCanvas canvas, float outline = 1.1f)
    {
        using var shade = new SKPaint { Color = Palette.Ink.Fade(.34f) };
        canvas.SaveLayer(shade);
        foreach (var thing in m_things) At(canvas, thing, () => thing.Build(new Kit(canvas, shadow: true)));
        canvas.Restore();
        foreach (var thing in m_things.OrderBy(t => t.Y))
            At(canvas, thing, () =>
            {
                var kit = new Kit(canvas);
                canvas.Outlined(outline / thing.Scale, thing.Reach, () => thing.Build(kit));
                kit.Air.ForEach(draw => draw());
            });
    }

    /// <summary>Draws things whose outline shrinks with the picture, as far as a screen can show it.</summary>
    public void Draw(SKCanvas canvas, float outline, float scale) =>
        Draw(canvas, Math.Max(outline * scale, Thinnest / Math.Max(0.01f, canvas.TotalMatrix.ScaleX)));

    /// <summary>The box around a thing with its shadow and smoke, seen from its foot point, at scale 1.</summary>
    public static SKRect Measure(Action<Kit> build)
    {
        // Looking at a small picture of it is simpler than following every outline, and exact enough.
        const float scale = .5f;
        using var bitmap = new SKBitmap((int)(Reach.Width * scale), (int)(Reach.Height * scale));
        using var canvas = new SKCanvas(bitmap);
        canvas.Scale(scale);
        canvas.Translate(-Reach.Left, -Reach.Top);
        var scene = new Landscape();
        scene.Add(0, 0, 1, build);
        scene.Draw(canvas);
        var (left, top, right, bottom) = (bitmap.Width, bitmap.Height, 0, 0);
        for (var y = 0; y < bitmap.Height; y++)
            for (var x = 0; x < bitmap.Width; x++)
                if (bitmap.GetPixel(x, y).Alpha > 30)
                    (left, top, right, bottom) = (Math.Min(left, x), Math.Min(top, y), Math.Max(right, x + 1), Math.Max(bottom, y + 1));
        return new(Reach.Left + left / scale, Reach.Top + top / scale, Reach.Left + right / scale, Reach.Top + bottom / scale);
    }

    static void At(SKCanvas canvas, Thing thing, Action draw)
    {
        canvas.Save();
        canvas.Translate(thing.X, thing.Y);
        canvas.Scale(thing.Scale);
        draw();
        canvas.Restore();
    }

    readonly record struct Thing(float X, float Y, float Scale, Action<Kit> Build, SKRect Reach);
}

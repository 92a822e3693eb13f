namespace Crownmere.Engine;

/// <summary>
/// A landscape of things made with the kit. Positions are screen points; the things nearer to the lower edge
/// cover the others. One layer holds all shadows, so that they never darken each other.
/// </summary>
public sealed class Landscape
{
    /// <summary>No thing is larger than this around its foot point.</summary>
    static readonly SKRect Reach = new(-130, -230, 130, 110);

    readonly List<(float X, float Y, float Scale, Action<Kit> Build)> things = [];

    public void Add(float x, float y, float scale, Action<Kit> build) => things.Add((x, y, scale, build));

    public void Draw(SKCanvas canvas, float outline = 1.1f)
    {
        using var shade = new SKPaint { Color = Palette.Ink.Fade(.34f) };
        canvas.SaveLayer(shade);
        foreach (var thing in things) At(canvas, thing, () => thing.Build(new Kit(canvas, shadow: true)));
        canvas.Restore();
        foreach (var thing in things.OrderBy(t => t.Y))
            At(canvas, thing, () =>
            {
                var kit = new Kit(canvas);
                canvas.Outlined(outline / thing.Scale, Reach, () => thing.Build(kit));
                kit.Air.ForEach(draw => draw());
            });
    }

    static void At(SKCanvas canvas, (float X, float Y, float Scale, Action<Kit> Build) thing, Action draw)
    {
        canvas.Save();
        canvas.Translate(thing.X, thing.Y);
        canvas.Scale(thing.Scale);
        draw();
        canvas.Restore();
    }
}

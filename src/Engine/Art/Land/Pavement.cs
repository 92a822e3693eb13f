namespace Crownmere.Engine;

/// <summary>Streets and yards as one shape: put together once, then drawn as a whole or piece by piece.</summary>
public sealed class Pavement
{
    readonly SKPath m_paving = new();

    /// <param name="streets">Bands with round bends, each as wide as said.</param>
    /// <param name="yards">Squares seen like the ground that they lie on.</param>
    public Pavement((float Width, SKPoint[] Points)[] streets, (float X, float Y, float Size)[] yards)
    {
        using var paving = new SKPath.OpBuilder();
        using var verge = new SKPath.OpBuilder();
        foreach (var (width, points) in streets)
        {
            using SKPath band = Ground.Band(points, width), edge = Ground.Band(points, width + 9);
            paving.Add(band, SKPathOp.Union);
            verge.Add(edge, SKPathOp.Union);
        }
        foreach (var (x, y, size) in yards)
        {
            using SKPath yard = Square(x, y, size), edge = Square(x, y, size + 8);
            paving.Add(yard, SKPathOp.Union);
            verge.Add(edge, SKPathOp.Union);
        }
        paving.Resolve(m_paving);
        verge.Resolve(Verge);
    }

    /// <summary>All that is paved, and the trodden edge about it.</summary>
    public SKPath Verge { get; } = new();

    public void Draw(SKCanvas canvas, SKRect area, SKColor color)
    {
        canvas.Fill(Verge, Palette.Earth.Mix(Palette.Grass, .4f).Tone(-.1f));
        canvas.Fill(m_paving, color.Tone(.06f));
        canvas.Inside(m_paving, () =>
        {
            canvas.Line(m_paving, color.Tone(-.3f).Fade(.7f), 2.5f);
            foreach (var (random, patch) in Ground.Patches(area, 4, 5))
                for (var i = patch.Width * patch.Height / 55; i > 0; i--)
                {
                    var (x, y) = Ground.Spot(random, patch);
                    canvas.Oval(x, y, 3.6f, 2.1f, color.Tone(random.Next(2) == 0 ? .3f : -.14f).Fade(.6f));
                }
        });
    }

    static SKPath Square(float x, float y, float size)
    {
        var path = Brush.Round(Brush.Box(-size / 2, -size / 2, size, size), size * .16f);
        path.Transform(Iso.Plane(default, Vector3.UnitX, Vector3.UnitY).PostConcat(SKMatrix.CreateTranslation(x, y)));
        return path;
    }
}

namespace Crownmere.Engine;

/// <summary>The land beyond the game's own picture, at dusk: calm enough to lie beside it in a wide window.</summary>
/// <param name="From">Where this piece begins, counted from the game's left edge: pieces at both sides belong to one land.</param>
public sealed record EveningLand(float From, float Width, float Height) : Picture
{
    const float Step = 6;

    /// <summary>Hills from the farthest to the nearest: how high they reach, how far they roll, and how they look.</summary>
    static readonly (float Top, float Roll, float Length, SKColor Color)[] s_hills =
    [
        (.60f, 26, 310, Palette.Heather.Tone(-.30f)), (.68f, 34, 240, Palette.Grape.Tone(.05f)),
        (.78f, 30, 190, Palette.Grape.Tone(-.30f)), (.88f, 24, 260, Palette.Plum.Tone(-.25f)),
    ];

    public override SKSize Size => new(Width, Height);

    public override void Paint(SKCanvas canvas)
    {
        var box = Brush.Box(0, 0, Width, Height);
        using var whole = Brush.Rect(box);
        canvas.Fill(whole, Palette.Ink, Palette.Heather.Mix(Palette.Amber, .16f).Tone(-.25f));
        canvas.Save();
        canvas.Translate(-From, 0);
        foreach (var at in Places(46))
            canvas.Dot(at, Chance(at + 5) * Height * .5f, .7f + Chance(at + 9), Palette.Vellum.Fade(.15f + .4f * Chance(at + 13)));
        for (var i = 0; i < s_hills.Length; i++)
        {
            if (i == 1)
                foreach (var at in Places(330)) Castle(canvas, at, Ground(i, at) + 10, .8f + .5f * Chance(at));
            if (i == 3)
                foreach (var at in Places(34)) Pine(canvas, at, Ground(i, at) + 8, 26 + 34 * Chance(at), s_hills[i].Color);
            Hill(canvas, i);
        }
        canvas.Restore();
    }

    void Hill(SKCanvas canvas, int number)
    {
        using var hill = new SKPath();
        hill.MoveTo(From, Height);
        for (var x = From; x < From + Width + Step; x += Step) hill.LineTo(x, Ground(number, x));
        hill.LineTo(From + Width + Step, Height);
        hill.Close();
        var color = s_hills[number].Color;
        canvas.Fill(hill, color.Tone(.05f), color.Tone(-.35f));
    }

    float Ground(int number, float x)
    {
        var (top, roll, length, _) = s_hills[number];
        return top * Height + roll * (MathF.Sin(x / length + number * 2) + .4f * MathF.Sin(x / length * 2.7f + number));
    }

    static void Castle(SKCanvas canvas, float x, float y, float scale)
    {
        var stone = Palette.Grape.Tone(-.12f);
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(scale);
        foreach (var (left, width, height) in new[] { (-46f, 20f, 62f), (-28f, 56f, 40f), (-10f, 22f, 96f), (26f, 18f, 74f) })
        {
            using var wall = Brush.Rect(Brush.Box(left, -height, width, height));
            canvas.Fill(wall, stone);
            if (width > 30) continue;
            using var roof = Brush.Poly(new(left - 4, -height), new(left + width / 2, -height - width * 1.5f),
                new(left + width + 4, -height));
            canvas.Fill(roof, stone.Tone(-.25f));
            canvas.Glow(left + width / 2, -height + 13, 9, Palette.Glow.Fade(.5f));
            canvas.Oval(left + width / 2, -height + 13, 1.8f, 3.2f, Palette.Glow);
        }
        canvas.Restore();
    }

    static void Pine(SKCanvas canvas, float x, float y, float height, SKColor color)
    {
        using var tree = Brush.Poly(new(x - height * .24f, y), new(x, y - height), new(x + height * .24f, y));
        canvas.Fill(tree, color.Tone(-.08f));
    }

    /// <summary>Places that lie about so far apart, the same ones for every piece that they reach into.</summary>
    IEnumerable<float> Places(float apart)
    {
        for (var i = (int)MathF.Floor(From / apart) - 1; i * apart < From + Width + apart; i++) yield return (i + .7f * Chance(i)) * apart;
    }

    /// <summary>A number from 0 to 1 that looks drawn by chance.</summary>
    static float Chance(float seed)
    {
        var value = MathF.Sin(seed * 12.9898f + 4.1f) * 43758.547f;
        return value - MathF.Floor(value);
    }
}

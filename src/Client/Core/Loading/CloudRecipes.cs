using SkiaSharp;

namespace Crownmere;

/// <summary>Paints the two banks of cloud that meet over the view when the game changes scenes, in the light of a late afternoon.</summary>
sealed class CloudRecipes : IRecipes
{
    const float Width = 640, Height = 1138;

    /// <summary>How far a bank reaches over the middle, and how far apart its clouds are.</summary>
    const float Reach = 0.6f * Width, Gap = 96, Row = 62;

    static readonly SKColor s_light = Palette.Snow.Mix(Palette.Vellum, 0.5f).Tone(0.6f),
        s_rose = Palette.Crimson.Mix(Palette.Vellum, 0.75f),
        s_shade = Palette.Heather.Mix(Palette.Sky, 0.3f).Mix(Palette.Snow, 0.45f);

    /// <summary>The billows of a cloud: where they are and how large, for one that is two wide.</summary>
    static readonly (float X, float Y, float Size)[] s_billows =
        [(-0.72f, 0.1f, 0.3f), (0.74f, 0.12f, 0.27f), (-0.36f, -0.14f, 0.4f), (0.4f, -0.08f, 0.36f), (0.04f, -0.26f, 0.46f),
            (0, 0.2f, 0.5f)];

    public void Add(SpriteBook.Writer book)
    {
        book.Add("cloud_left", new SpriteRecipe(Width, Height, margin: 0, static (canvas, box) => Draw(canvas, box, 7, static x => x)));
        book.Add("cloud_right", new SpriteRecipe(Width, Height, margin: 0,
            static (canvas, box) => Draw(canvas, box, 12, static x => Width - x)));
    }

    /// <param name="place">Takes a distance from the bank's own edge of the screen to its place in the picture. Only places are mirrored,
    /// never light.</param>
    static void Draw(SKCanvas canvas, SKRect box, int seed, Func<float, float> place)
    {
        canvas.Save();
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(box.Width / Width, box.Height / Height);
        var chance = new Random(seed);
        using var bank = Brush.Rect(new(Math.Min(place(0), place(Reach - Gap * 0.6f)), 0,
            Math.Max(place(0), place(Reach - Gap * 0.6f)), Height));
        canvas.Fill(bank, s_shade);
        // From the top down: each row hides the lower half of the one above, which leaves billows.
        for (var y = -Row; y < Height + Row * 2; y += Row)
            for (var x = Reach - Gap * 0.5f * Next(); x > -Gap; x -= Gap * (1.1f + 0.5f * Next()))
                Cloud(canvas, place(x), y + Row * 0.6f * Next(), Gap * (0.8f + 0.5f * Next()));
        canvas.Restore();

        float Next() => (float)chance.NextDouble();
    }

    static void Cloud(SKCanvas canvas, float x, float y, float size)
    {
        using var cloud = new SKPath();
        foreach (var (dx, dy, round) in s_billows)
            cloud.AddCircle(x + dx * size, y + dy * size, round * size);
        canvas.Line(cloud, Palette.Heather.Fade(0.45f), 3.5f);
        canvas.Fill(cloud, s_rose.Mix(s_light, 0.6f), s_shade);
        canvas.Inside(cloud, () =>
        {
            // The sun stands at the upper left of every billow.
            foreach (var (dx, dy, round) in s_billows)
                canvas.Glow(x + (dx - round * 0.35f) * size, y + (dy - round * 0.45f) * size, round * size * 0.95f, s_light);
        });
    }
}

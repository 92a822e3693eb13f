using SkiaSharp;

namespace Crownmere;

/// <summary>Paints the two banks of cloud that meet over the view when the game changes scenes.</summary>
sealed class CloudRecipes : IRecipes
{
    const float Width = 640, Height = 1138;

    /// <summary>How far a bank reaches over the middle, and how far apart its puffs are.</summary>
    const float Reach = 0.6f * Width, Gap = 74;

    public void Add(SpriteBook.Writer book)
    {
        book.Add("cloud_left", new SpriteRecipe(Width, Height, Draw) { Margin = 0 });
        book.Add("cloud_right", new SpriteRecipe(Width, Height, (canvas, box) =>
        {
            canvas.Save();
            canvas.Scale(-1, 1, box.MidX, 0);
            Draw(canvas, box);
            canvas.Restore();
        }) { Margin = 0 });
    }

    static void Draw(SKCanvas canvas, SKRect box)
    {
        canvas.Save();
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(box.Width / Width, box.Height / Height);
        var chance = new Random(7);
        using var bank = Brush.Rect(new(0, 0, Reach - Gap, Height));
        canvas.Fill(bank, Palette.Snow.Tone(-0.3f));
        // From the top down: each row hides the lower half of the one above, which leaves billows.
        for (var y = -Gap; y < Height + Gap * 2; y += Gap * 0.9f)
            for (var x = -Gap; x < Reach; x += Gap)
                Puff(canvas, x + Gap * Next(), y + Gap * 0.7f * Next(), Gap * (0.75f + 0.6f * Next()));
        canvas.Restore();

        float Next() => (float)chance.NextDouble();
    }

    static void Puff(SKCanvas canvas, float x, float y, float size)
    {
        using var puff = new SKPath();
        puff.AddOval(new(x - size * 1.15f, y - size, x + size * 1.15f, y + size));
        canvas.Fill(puff, Palette.Snow.Tone(0.1f), Palette.Snow.Tone(-0.34f));
    }
}

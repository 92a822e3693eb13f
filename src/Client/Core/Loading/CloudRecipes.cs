using SkiaSharp;

namespace Crownmere;

/// <summary>Paints the two banks of cloud that meet over the view when the game changes scenes.</summary>
sealed class CloudRecipes : IRecipes
{
    const float Width = 640, Height = 1138;

    /// <summary>Layers from the back to the front: how far they reach, the size of their puffs, and their light.</summary>
    static readonly (float Reach, float Puff, float Tone)[] s_layers = [(0.66f, 92, -0.34f), (0.58f, 78, -0.16f), (0.48f, 66, 0.06f)];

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
        foreach (var (reach, puff, tone) in s_layers)
        {
            using var bank = new SKPath();
            bank.AddRect(new(0, 0, Width * reach - puff * 0.4f, Height));
            var light = new List<(SKPoint At, float Size)>();
            for (var y = -puff; y < Height + puff; y += puff * 0.8f)
            {
                var size = puff * (0.75f + 0.5f * (float)chance.NextDouble());
                var at = new SKPoint(Width * reach - puff * 0.5f + puff * 0.5f * (float)chance.NextDouble(), y);
                bank.AddCircle(at.X, at.Y, size);
                light.Add((at, size));
            }
            canvas.Fill(bank, Palette.Snow.Tone(tone));
            foreach (var (at, size) in light)
                canvas.Glow(at.X - size * 0.25f, at.Y - size * 0.3f, size * 0.8f, Palette.Snow.Tone(tone + 0.3f).Fade(0.7f));
        }
        canvas.Restore();
    }
}

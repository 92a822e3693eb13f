using SkiaSharp;

namespace Crownmere;

/// <summary>The pictures of the heroes' expedition.</summary>
sealed class WheelArt : IRecipes
{
    public void Add(SpriteBook.Writer book)
    {
        book.Add("ring_light", new SpriteRecipe(134, 113, Light) { Floor = 0.4f });
    }

    /// <summary>The light that runs round a ring of prizes.</summary>
    static void Light(SKCanvas canvas, SKRect box)
    {
        using var frame = Brush.Round(SKRect.Inflate(box, -5, -5), 10);
        canvas.Fill(frame, Palette.Amber.Fade(0.3f));
        canvas.Line(frame, Palette.Ink, 10);
        canvas.Line(frame, Palette.Glow, 6);
    }
}

using Material.Icons;
using SkiaSharp;

namespace Crownmere;

/// <summary>The holes of the diggers.</summary>
sealed class DigArt : IRecipes
{
    const float Side = 72;

    public void Add(SpriteBook.Writer book)
    {
        book.Add("dig_hole", Side, Side, Hole);
    }

    /// <summary>A hole in a patch of grass, with the earth behind it and a shovel in that.</summary>
    static void Hole(SKCanvas canvas, SKRect box)
    {
        canvas.Save();
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(box.Width / Side, box.Height / Side);
        canvas.Oval(36, 50, 35, 20, Palette.Ink);
        canvas.Oval(36, 50, 33, 18, Palette.Grass);
        Icons.Pin(canvas, MaterialIconKind.Shovel, Brush.Box(30, -2, 40, 40), Finish.Steel);
        foreach (var (x, y, size) in (ReadOnlySpan<(float, float, float)>)[(20, 38, 11), (36, 34, 13), (52, 38, 10)])
        {
            canvas.Oval(x, y, size + 2, size * .8f + 2, Palette.Ink);
            canvas.Oval(x, y, size, size * .8f, Palette.Umber.Tone(.3f));
        }
        canvas.Oval(36, 51, 27, 13, Palette.Umber.Tone(.15f));
        canvas.Oval(36, 53, 23, 10, Palette.Ink);
        canvas.Restore();
    }
}

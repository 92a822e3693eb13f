using SkiaSharp;

namespace Crownmere;

/// <summary>The bars over units: a dark track, and a glass with notches that lies over what fills it.</summary>
sealed class UnitBarRecipe : IRecipes
{
    public void Add(SpriteBook.Writer book)
    {
        book.Add("unit_bar", 54, 9, static (canvas, box) =>
        {
            using var plate = Brush.Cut(box, 1.5f);
            canvas.Line(plate, Palette.Ink, 2);
            canvas.Fill(plate, Palette.Plum);
        });
        book.Add("unit_bar_glass", 54, 9, static (canvas, box) =>
        {
            using var shine = Brush.Rect(new(box.Left, box.Top, box.Right, box.MidY));
            canvas.Fill(shine, Palette.Snow.Fade(0.2f));
            for (var i = 1; i < 4; i++)
                canvas.Line(box.Left + box.Width * i / 4, box.Top, box.Left + box.Width * i / 4, box.Bottom, Palette.Ink.Fade(0.4f), 1);
        });
    }
}

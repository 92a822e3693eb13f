using SkiaSharp;

namespace Crownmere;

/// <summary>The dark track of the bars over units.</summary>
sealed class UnitBarRecipe : IRecipes
{
    public void Add(SpriteBook.Writer book) => book.Add("unit_bar", 54, 9, static (canvas, box) =>
    {
        using var plate = Brush.Cut(box, 2);
        canvas.Line(plate, Palette.Ink, 2.4f);
        canvas.Fill(plate, Palette.Plum);
    });
}

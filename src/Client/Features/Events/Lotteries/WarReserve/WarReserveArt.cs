/*
 * Registers the sprite arms_crate and draws it in code. Crate paints from back to front, so the
 * order of its calls decides what covers what: boards, brace, frame, outline and the seal on top.
 */
using Material.Icons;
using SkiaSharp;

namespace Crownmere;

/// <summary>The pictures of the war reserve: a crate.</summary>
sealed class WarReserveArt : IRecipes
{
    public void Add(SpriteBook.Writer book)
    {
        book.Add("arms_crate", new SpriteRecipe(136, 130, Crate));
    }

    /// <summary>Boards in a frame, with a brace across and a seal.</summary>
    static void Crate(SKCanvas canvas, SKRect box)
    {
        const int Boards = 5;
        // The margin leaves room for the shadow and the outline, which reach beyond the edge.
        var area = box.Inset(5);
        using var edge = Brush.Round(area, 8);
        canvas.Shadow(edge, 3, 4);
        canvas.Fill(edge, Palette.Wood.Tone(0.25f), Palette.Wood);
        // The brace runs from corner to corner, and its thick ends would stick out if they were
        // not cut off at the rounded edge.
        canvas.Inside(edge, () =>
        {
            for (var x = area.Left; x < area.Right; x += area.Width / Boards)
                canvas.Line(x, area.Top, x, area.Bottom, Palette.Wood.Tone(-0.5f), 2);
            // A dark line of 24 under a light one of 19 leaves a rim of 2.5 on both sides. The
            // frame and the seal get their rims in the same way.
            canvas.Line(area.Left, area.Bottom, area.Right, area.Top, Palette.Wood.Tone(-0.5f), 24);
            canvas.Line(area.Left, area.Bottom, area.Right, area.Top, Palette.Straw.Tone(-0.15f), 19);
        });
        using var frame = Brush.Round(area.Inset(6), 5);
        canvas.Line(frame, Palette.Wood.Tone(-0.5f), 15);
        canvas.Line(frame, Palette.Straw.Tone(-0.1f), 11);
        canvas.Line(edge, Palette.Ink, 3);
        canvas.Dot(area.MidX, area.MidY, 25, Palette.Ink);
        canvas.Dot(area.MidX, area.MidY, 22, Palette.Crimson);
        Icons.Pin(canvas, MaterialIconKind.SwordCross, SKRect.Create(area.MidX - 15, area.MidY - 15, 30, 30), Finish.Gold);
    }
}

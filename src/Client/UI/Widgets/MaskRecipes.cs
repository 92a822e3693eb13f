using SkiaSharp;

namespace Crownmere;

/// <summary>The outlines that cut portraits and item pictures to the shape of their frames.</summary>
sealed class MaskRecipes : IRecipes
{
    const float Side = 64;

    static readonly (string Name, Func<SKRect, SKPath> Outline)[] s_masks =
    [
        ("hero_circle_mask", Circle), ("head_circle_mask", Circle), ("80yuan", Circle), // sic: "yuan" means round
        // Items lie free in their frames, so all of them shows.
        ("item_frame_mask", Brush.Rect), ("black", Brush.Rect),
        ("hero_head_mask", static box => Brush.Cut(box.Inset(2), 8)),
        ("hero_mask", static box => Brush.Cut(box, 4)),
        ("sequip_mask", static box => Brush.Cut(box.Inset(2), 20)),
        ("fragment_mask", static box => Brush.Poly(new(box.Left + 6, box.Top + 4), new(box.Right - 10, box.Top + 8),
            new(box.Right - 3, box.MidY - 4), new(box.Right - 16, box.MidY + 6), new(box.Right - 8, box.Bottom - 5),
            new(box.MidX + 2, box.Bottom - 12), new(box.Left + 8, box.Bottom - 3), new(box.Left + 13, box.MidY + 8),
            new(box.Left + 3, box.MidY - 3))),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, outline) in s_masks)
        {
            book.Add(name, Side, Side, (canvas, box) =>
            {
                using var path = outline(box);
                canvas.Fill(path, SKColors.White);
            });
        }
    }

    static SKPath Circle(SKRect box) => Brush.Ellipse(box.MidX, box.MidY, box.Width / 2 - 1, box.Height / 2 - 1);
}

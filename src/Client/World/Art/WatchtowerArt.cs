/*
 * Makes a picture of 640 by 1138 for each colour, with a glow along all four edges. Add registers
 * the recipes by name, and Edge paints one gradient per side over the whole box.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>What the watchtower warns with: the edge of the screen glows in the colour that the player has chosen.</summary>
sealed class WatchtowerArt : IRecipes
{
    /// <summary>
    /// The name becomes the middle of the sprite's name, so "lan" gives "liaowangta_lanshan".
    /// </summary>
    static readonly (string Name, SKColor Color)[] s_colors =
        [("hong", Palette.Crimson), ("lan", Palette.Sky), ("huang", Palette.Amber), ("zi", Palette.Violet), ("lv", Palette.Leaf)];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, color) in s_colors)
            book.Add($"liaowangta_{name}shan", new SpriteRecipe(640, 1138, (canvas, box) => Edge(canvas, box, color)) { Margin = 0 });
    }

    static void Edge(SKCanvas canvas, SKRect box, SKColor color)
    {
        const float deep = 70;
        foreach (var (from, to) in new[]
        {
            (new SKPoint(box.Left, 0), new SKPoint(box.Left + deep, 0)), (new(box.Right, 0), new(box.Right - deep, 0)),
            (new(0, box.Top), new(0, box.Top + deep)), (new(0, box.Bottom), new(0, box.Bottom - deep)),
        })
        {
            // Clamp keeps the end colour beyond the 70 units, which is why the full box can be
            // painted for each side; near the corners two glows overlap.
            using var shader = SKShader.CreateLinearGradient(from, to, [color.Fade(.75f), color.Fade(0)], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = shader };
            canvas.DrawRect(box, paint);
        }
    }
}

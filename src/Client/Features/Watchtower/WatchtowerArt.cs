/*
 * Draws the watchtower's pictures in code: for each colour a glow along the screen's edges and a
 * round one for the button, and a swatch for the window where colours are chosen. Add registers
 * them under the names that WatchTowerController and UIWatchTowerWarningColor put together, so a
 * name must change on both sides.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>What the watchtower warns with: the edge of the screen glows in the colour that the player has chosen.</summary>
sealed class WatchtowerArt : IRecipes
{
    /// <summary>How far the glow reaches into the screen.</summary>
    const float Deep = 70;

    /// <summary>
    /// Must keep the order of WarningColor without NoColor, since the swatches are paired by
    /// position.
    /// </summary>
    static readonly (string Name, SKColor Color)[] s_colors =
        [("hong", Palette.Crimson), ("lan", Palette.Sky), ("huang", Palette.Amber), ("zi", Palette.Violet), ("lv", Palette.Leaf)];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, color) in s_colors)
        {
            book.Add($"liaowangta_{name}shan", new SpriteRecipe(640, 1138, (canvas, box) => Edge(canvas, box, color))
            {
                Margin = 0, Edge = Deep,
            });
            book.Add($"liaowangta_{name}guang", new SpriteRecipe(110, 110, margin: 0, (canvas, box) => Ring(canvas, box, color)));
        }
        // Skip(1) passes over NoColor, so red meets "hong" and blue "lan". Zip ends with the
        // shorter list, so a colour missing from one of them gets no swatch and no error.
        foreach (var (color, (_, ink)) in Enum.GetValues<UIWatchTowerWarningColor.WarningColor>().Skip(1).Zip(s_colors))
            book.Add($"warning_{color}", 42, 42, (canvas, box) => Swatch(canvas, box, ink));
    }

    static void Ring(SKCanvas canvas, SKRect box, SKColor color)
    {
        // In a box 110 wide the glow fades to .8 at 27.5 from the middle and to nothing at 55;
        // Clamp keeps the corners beyond that empty.
        using var shader = SKShader.CreateRadialGradient(new(box.MidX, box.MidY), box.Width / 2, [color, color.Fade(.8f), color.Fade(0)],
            [0, .5f, 1],
            SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawRect(box, paint);
    }

    static void Swatch(SKCanvas canvas, SKRect box, SKColor color)
    {
        using var paint = new SKPaint { Color = Palette.Ink, IsAntialias = true };
        canvas.DrawCircle(box.MidX, box.MidY, box.Width / 2 - 2, paint);
        paint.Color = color;
        // Covers all but the rim of the dark disc: in a box of 42 the radii are 19 and 16, which
        // leaves a border of 3.
        canvas.DrawCircle(box.MidX, box.MidY, box.Width / 2 - 5, paint);
    }

    static void Edge(SKCanvas canvas, SKRect box, SKColor color)
    {
        // One gradient for each side, running 70 inwards. Clamp holds the faded end beyond that,
        // so each can fill the whole box without tinting the middle; in the corners two of them
        // overlap.
        foreach (var (from, to) in new[]
        {
            (new SKPoint(box.Left, 0), new SKPoint(box.Left + Deep, 0)), (new(box.Right, 0), new(box.Right - Deep, 0)),
            (new(0, box.Top), new(0, box.Top + Deep)), (new(0, box.Bottom), new(0, box.Bottom - Deep)),
        })
        {
            using var shader = SKShader.CreateLinearGradient(from, to, [color.Fade(.75f), color.Fade(0)], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = shader };
            canvas.DrawRect(box, paint);
        }
    }
}

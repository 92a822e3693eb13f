/*
 * Adds a sprite pattern for soul stones: the name gives the hero's id, his config row gives the
 * icon, and Paint draws it inside a cut stone.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>Soul stones, "H1S" and on: a cut stone in which the hero shows.</summary>
sealed class SoulStoneArt : IRecipes
{
    const float Side = 64;

    /// <summary>
    /// "H1S" yields "H1". Without such a hero or an icon the recipe gives null.
    /// </summary>
    public void Add(SpriteBook.Writer book) => book.AddPattern(@"(H\d+)S", static match =>
        ConfigManager.GetConfig("hero", match.Groups[1].Value)?.GetString("icon") is { } face
            ? new(Side, Side, (canvas, box) => Paint(canvas, box, face))
            : null);

    static void Paint(SKCanvas canvas, SKRect box, string face)
    {
        // All shapes below use a 64-unit grid; a box 128 wide gives a scale of 2.
        var unit = box.Width / Side;
        canvas.Save();
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(unit);
        using var stone = Brush.Poly(new(32, 1), new(58, 16), new(58, 46), new(32, 63), new(6, 46), new(6, 16));
        using var window = Brush.Poly(new(32, 9), new(51, 20), new(51, 43), new(32, 55), new(13, 43), new(13, 20));
        Icons.Emboss(canvas, stone, Finish.Magic, 1);
        // The face is clipped to the window and may be absent. The brass line comes afterwards, so
        // that it lies over the face's edge.
        canvas.Inside(window, () => SpriteBook.Find(face + "@violet")?.Paint(canvas, Brush.Box(8, 5, 48, 54)));
        canvas.Line(window, Palette.BrassLight, 2);
        canvas.Restore();
    }
}

namespace Crownmere.Engine;

/// <summary>
/// Any glyph as an enamelled pin: "icon_Hammer", "icon_Hammer@Steel", or larger, "icon48_Hammer"; flat and in one colour with
/// "glyph_Hammer".
/// </summary>
sealed class IconRecipes : IRecipes
{
    const int Side = 32;

    /// <summary>How far the outline may reach beyond the icon, as a share of its side.</summary>
    const float Outline = .1f;

    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern(@"icon(\d\d)?_(\w+?)(?:@(\w+))?", match =>
        {
            var side = match.Groups[1].Success ? int.Parse(match.Groups[1].ValueSpan) : Side;
            return Icons.Find(match.Groups[2].Value) is { } kind && Finish.Find(match.Groups[3].Value) is { } finish
                ? new SpriteRecipe(side, side, (canvas, box) => Icons.Pin(canvas, kind, box, finish))
                {
                    Margin = side * Outline, ScalesMargin = true,
                }
                : null;
        });
        book.AddPattern(@"glyph_(\w+)", match => Icons.Find(match.Groups[1].Value) is { } kind
            ? new SpriteRecipe(24, 24, margin: 0, (canvas, box) => Icons.Glyph(canvas, kind, box, Palette.Vellum)) : null);
    }
}

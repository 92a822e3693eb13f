/*
 * Reads colour, glyph and finish out of a badge's name and paints the glyph over a plate; if one
 * of the three is unknown, the answer is null.
 */
namespace Crownmere;

/// <summary>Any glyph on an enamelled badge: "badge_Amber_Crown", "badge_Violet_Hammer@Gold".</summary>
sealed class BadgeArt : IRecipes
{
    const float Side = 64;

    public void Add(SpriteBook.Writer book) => book.AddPattern(@"badge_([A-Z]\w+)_(\w+?)(?:@(\w+))?", static match =>
        Palette.Find(match.Groups[1].Value) is { } color && Icons.Find(match.Groups[2].Value) is { } glyph
        && Finish.Find(match.Groups[3].Value) is { } finish
            ? new(Side, Side, (canvas, box) =>
            {
                // The plate comes first, or it would cover the glyph.
                Frames.Plate(canvas, box.Inset(box.Width * 0.05f), Skin.Enamel(color));
                Icons.Pin(canvas, glyph, box.Inset(box.Width * 0.2f), finish);
            }) : null);
}

namespace Crownmere;

/// <summary>Any glyph on an enamelled badge: "badge_Amber_Crown".</summary>
sealed class BadgeArt : IRecipes
{
    const float Side = 64;

    public void Add(SpriteBook.Writer book) => book.AddPattern(@"badge_([A-Z]\w+)_(\w+)", static match =>
        Palette.Find(match.Groups[1].Value) is { } color && Icons.Find(match.Groups[2].Value) is { } glyph
            ? new(Side, Side, (canvas, box) =>
            {
                Frames.Plate(canvas, box.Inset(box.Width * 0.05f), Skin.Enamel(color));
                Icons.Pin(canvas, glyph, box.Inset(box.Width * 0.2f), Finish.Cream);
            }) : null);
}

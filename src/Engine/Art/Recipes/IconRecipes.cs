namespace Crownmere.Engine;

/// <summary>Any glyph as an enamelled pin: "icon_Hammer", "icon_Hammer@Steel"; flat and in one colour with "glyph_Hammer".</summary>
sealed class IconRecipes : IRecipes
{
    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern(@"icon_(\w+?)(?:@(\w+))?", match =>
            Kind(match.Groups[1].Value) is { } kind && Finish.Find(match.Groups[2].Value) is { } finish
                ? new SpriteRecipe(32, 32, (canvas, box) => Icons.Pin(canvas, kind, box, finish)) : null);
        book.AddPattern(@"glyph_(\w+)", match => Kind(match.Groups[1].Value) is { } kind
            ? new SpriteRecipe(24, 24, margin: 0, (canvas, box) => Icons.Glyph(canvas, kind, box, Palette.Vellum)) : null);
    }

    static MaterialIconKind? Kind(string name) =>
        Enum.TryParse<MaterialIconKind>(name, true, out var kind) && !char.IsDigit(name[0]) ? kind : null;
}

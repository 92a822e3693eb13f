namespace Crownmere;

/// <summary>
/// Sprites that are words: "word_MAIL_English" is the text "word_MAIL" as lettering. The game asks for the variant of the
/// player's language, so the texts in use always are those of the name.
/// </summary>
sealed class WordArt : IRecipes
{
    static readonly TextSettings s_style = new("", Voice.Serif, 17, Palette.Vellum) { Outline = 3 };

    public void Add(SpriteBook.Writer book) => book.AddPattern(@"(word_.+)_[A-Z][a-z]+", static match =>
    {
        if (!LocalizationMgr.Exists(match.Groups[1].Value))
            return null;
        // Some of these texts also stand before a value.
        var text = s_style with { Text = Localization.Get(match.Groups[1].Value).TrimEnd(':', ' ') };
        var block = TextBlock.Shape(text);
        return new(MathF.Ceiling(block.Width), MathF.Ceiling(block.Height), (canvas, box) =>
            canvas.Write(text with { Size = text.Size * box.Height / MathF.Ceiling(block.Height) }, box)) { Margin = 4 };
    });
}

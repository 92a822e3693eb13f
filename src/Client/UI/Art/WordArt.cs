using SkiaSharp;

namespace Crownmere;

/// <summary>
/// Sprites that are words: "word_MAIL_English" is the text "word_MAIL" as lettering. The game asks for the variant of the
/// player's language, so the texts in use always are those of the name.
/// </summary>
sealed class WordArt : IRecipes
{
    const float Widest = 112, SmallSize = 13;

    static readonly TextSettings s_style = new("", Voice.Serif, 17, Palette.Vellum) { Outline = 3 };

    public void Add(SpriteBook.Writer book) => book.AddPattern(@"(word_.+)_[A-Z][a-z]+", static match =>
    {
        if (!LocalizationMgr.Exists(match.Groups[1].Value))
            return null;
        // Some of these texts also stand before a value.
        var text = s_style with { Text = Localization.Get(match.Groups[1].Value).TrimEnd(':', ' ') };
        string[] lines = [text.Text];
        // Buttons are narrow: a long name is easier to read in two lines than made small.
        if (TextBlock.Shape(text).Width > Widest)
            (lines, text) = (InTwo(text.Text), text with { Size = SmallSize });
        var blocks = Array.ConvertAll(lines, line => TextBlock.Shape(text with { Text = line }));
        var height = MathF.Ceiling(blocks.Sum(static block => block.Height));
        return new(MathF.Ceiling(blocks.Max(static block => block.Width)), height, margin: 4, (canvas, box) =>
        {
            var (scale, step) = (box.Height / height, box.Height / lines.Length);
            for (var i = 0; i < lines.Length; i++)
                canvas.Write(text with { Text = lines[i], Size = text.Size * scale },
                    SKRect.Create(box.Left, box.Top + i * step, box.Width, step));
        });
    });

    /// <summary>Breaks a text at the blank that is nearest to its middle.</summary>
    static string[] InTwo(string text)
    {
        var blank = Enumerable.Range(0, text.Length).Where(i => text[i] == ' ').DefaultIfEmpty(-1)
            .MinBy(i => Math.Abs(i - text.Length / 2));
        return blank < 0 ? [text] : [text[..blank], text[(blank + 1)..]];
    }
}

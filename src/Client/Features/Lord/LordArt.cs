namespace Crownmere;

/// <summary>The large letters that celebrate the lord's new level.</summary>
sealed class LordArt : IRecipes
{
    const int Height = 96, Digit = 78, Word = 36;

    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern(@"lord_lv(\d)", static match => Letters(match.Groups[1].Value, Digit));
        book.AddPattern(@"image_dengji_LV_[A-Z][a-z]+", static _ => Letters(Localization.Get("word_grade"), Word));
    }

    static SpriteRecipe Letters(string text, float size)
    {
        var style = new TextSettings(text, Voice.Serif, size, Palette.Glow) { Outline = 5 };
        return new(MathF.Ceiling(TextBlock.Shape(style).Width), Height, (canvas, box) =>
            canvas.Write(style with { Size = size * box.Height / Height }, box)) { Margin = 8 };
    }
}

namespace Crownmere;

/// <summary>The large digits that celebrate the lord's new level.</summary>
sealed class LordArt : IRecipes
{
    const int Height = 96;

    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern(@"lord_lv(\d)", static match => Letters(match.Groups[1].Value, Height));
        book.AddPattern(@"image_dengji_LV_[A-Z][a-z]+", static _ => Letters(Localization.Get("word_grade"), 44));
    }

    static SpriteRecipe Letters(string text, int height)
    {
        var style = new TextSettings(text, Voice.Serif, height * 0.8f, Palette.Glow) { Outline = height / 14f };
        return new(MathF.Ceiling(TextBlock.Shape(style).Width), height, (canvas, box) =>
            canvas.Write(style with { Size = style.Size * box.Height / height }, box)) { Margin = 8 };
    }
}

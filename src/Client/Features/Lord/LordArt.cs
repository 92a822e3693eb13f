using SkiaSharp;

namespace Crownmere;

/// <summary>The large letters that celebrate the lord's new level.</summary>
sealed class LordArt : IRecipes
{
    const int Height = 96, Digit = 78, Word = 36;

    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern(@"lord_lv(\d)", static match => Letters(match.Groups[1].Value, Digit));
        book.AddLater("nan", static () => SpriteBook.Find("icon_GenderMale@Water")!);
        book.AddLater("nv", static () => SpriteBook.Find("icon_GenderFemale@Blood")!);
        book.Add("lord_energy", 92, 92, Ring);
        book.AddPattern(@"image_dengji_LV_[A-Z][a-z]+", static _ => Letters(Localization.Get("word_grade"), Word));
    }

    /// <summary>Lies over the rim of a face's frame.</summary>
    static void Ring(SKCanvas canvas, SKRect box)
    {
        using var rim = Brush.Cut(box.Inset(2.5f), 9);
        canvas.Line(rim, Palette.Leaf.Tone(.15f), 3.5f);
    }

    static SpriteRecipe Letters(string text, float size)
    {
        var style = new TextSettings(text, Voice.Serif, size, Palette.Glow) { Outline = 5 };
        return new(MathF.Ceiling(TextBlock.Shape(style).Width), Height, (canvas, box) =>
            canvas.Write(style with { Size = size * box.Height / Height }, box)) { Margin = 8 };
    }
}

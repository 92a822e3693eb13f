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
        book.AddLater("btn_taozhuang", static () => SpriteBook.Find("icon_TshirtCrew@Gold")!);
        book.AddLater("btn_chaojishengqi", static () => SpriteBook.Find("icon_TrophyVariant@Gold")!);
        book.Add("lord_energy", 92, 92, Ring);
        book.Add("lord_fence", 420, 470, Fence);
        book.AddPattern(@"image_dengji_LV_[A-Z][a-z]+", static _ => Letters(Localization.Get("word_grade"), Word));
    }

    /// <summary>Lies over the rim of a face's frame.</summary>
    static void Ring(SKCanvas canvas, SKRect box)
    {
        using var rim = Brush.Cut(box.Inset(2.5f), 9);
        canvas.Line(rim, Palette.Leaf.Tone(.15f), 3.5f);
    }

    /// <summary>The bars of a cell.</summary>
    static void Fence(SKCanvas canvas, SKRect box)
    {
        const int Bars = 7;
        for (var i = 0; i < Bars; i++)
        {
            var x = box.Left + box.Width * (i + .5f) / Bars;
            canvas.Line(x, box.Top, x, box.Bottom, Palette.Ink, 16);
            canvas.Line(x - 1, box.Top, x - 1, box.Bottom, Palette.Iron.Tone(-.2f), 10);
            canvas.Line(x - 3, box.Top, x - 3, box.Bottom, Palette.Iron.Tone(.3f), 3);
        }
        foreach (var y in (ReadOnlySpan<float>)[box.Top + box.Height * .16f, box.Top + box.Height * .84f])
        {
            canvas.Line(box.Left, y, box.Right, y, Palette.Ink, 18);
            canvas.Line(box.Left, y - 1, box.Right, y - 1, Palette.Iron.Tone(-.1f), 12);
        }
    }

    static SpriteRecipe Letters(string text, float size)
    {
        var style = new TextSettings(text, Voice.Serif, size, Palette.Glow) { Outline = 5 };
        return new(MathF.Ceiling(TextBlock.Shape(style).Width), Height, (canvas, box) =>
            canvas.Write(style with { Size = size * box.Height / Height }, box)) { Margin = 8 };
    }
}

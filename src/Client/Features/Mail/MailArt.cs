using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>What only the post needs: the row of a mail that nobody has read yet, and the banners and grounds of reports.</summary>
sealed class MailArt : IRecipes
{
    /// <summary>What flies over a report, and the light behind it.</summary>
    static readonly (string Name, K Glyph, Finish Finish, SKColor Light)[] s_banners =
    [
        ("report_won", K.SwordCross, Finish.Gold, Palette.Glow), ("report_lost", K.ShieldOff, Finish.Steel, Palette.Crimson),
        ("report_scout", K.Eye, Finish.Copper, Palette.Sky), ("report_hunt", K.BowArrow, Finish.Wood, Palette.Glow),
        ("report_goods", K.Sack, Finish.Wood, Palette.Leaf), ("report_help", K.ShieldPlus, Finish.Jade, Palette.Leaf),
    ];

    public void Add(SpriteBook.Writer book)
    {
        AddRow(book, "row_new", Palette.Amber);
        AddRow(book, "side_own", Palette.Sky);
        AddRow(book, "side_enemy", Palette.Crimson);
        foreach (var (name, glyph, finish, light) in s_banners)
            book.Add(name, new(524, 112, margin: 6, (canvas, box) => Banner(canvas, box, glyph, finish, light)));
    }

    static void AddRow(SpriteBook.Writer book, string name, SKColor rim)
    {
        var skin = Skin.Row with { Rim = rim, RimWidth = 3 };
        var row = new SpriteRecipe(540, 88, margin: skin.Margin, (canvas, box) => Frames.Plate(canvas, box, skin));
        book.Add(name, row.Stretching(skin.Cut + 4));
    }

    /// <summary>The land at dusk, and over it at both ends what the report is of.</summary>
    static void Banner(SKCanvas canvas, SKRect box, K glyph, Finish finish, SKColor light)
    {
        var inside = Frames.Plate(canvas, box, Skin.Panel);
        using var window = Brush.Cut(inside, Skin.Panel.Cut - 2);
        canvas.Inside(window, () =>
        {
            canvas.Save();
            canvas.Translate(inside.Left, inside.Top);
            new EveningLand(0, inside.Width, inside.Height).Paint(canvas);
            canvas.Restore();
            canvas.Glow(box.MidX, box.MidY, box.Width * 0.4f, light.Fade(0.5f), 0.5f);
        });
        var size = box.Height * 0.6f;
        foreach (var x in (float[])[inside.Left + size, inside.Right - size])
            Icons.Pin(canvas, glyph, new(x - size / 2, box.MidY - size / 2, x + size / 2, box.MidY + size / 2), finish);
    }
}

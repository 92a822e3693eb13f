/*
 * Gives the sprite book recipes for sprites of the main screen, which are drawn in code. Add
 * registers fixed names with their size and painter, and two patterns whose recipes are made from
 * the name that matched. The helpers below build those recipes or paint for them. Small and Free
 * draw on other sprites of the book, so these must be findable by then.
 */
using Material.Icons;
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The sprites that only the main screen shows, by the names that its code and tables have for them.</summary>
sealed class HudArt : IRecipes
{
    const float RowButton = 36;

    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern(@"btn_mianfei_[A-Z][a-z]+", static _ => Free());
        // "MiniB15" captures "B15", and Small puts the sprite of that name on a button; if the
        // book has none, there is no recipe.
        book.AddPattern(@"Mini(B\d+)", static match => Small(match.Groups[1].Value));

        // What lifts a button off the land behind it.
        book.Add("image_fangkuang", 66, 66, static (canvas, box) => Ground(canvas, box, 14));
        book.Add("img_yuan2", 66, 66, static (canvas, box) => Ground(canvas, box, 24));
        book.Add("image_yuan", 66, 66, static (canvas, box) => Ground(canvas, box, 24));
        book.Add("jianbianheidi", Badge(Palette.Grape));

        book.Add("image_renwudi", Strip(Palette.Brass));
        book.Add("image_renwudi_guang", Strip(Palette.Glow));
        book.Add("hud_fold", Fold(K.ChevronLeft));
        book.Add("hud_fold_up", Fold(K.ChevronUp));
        book.Add("btn_pindaoyuandian", 8, 8, static (canvas, box) => canvas.Dot(box.MidX, box.MidY, box.Width / 2, Palette.Heather));
        book.Add("chat_news", 8, 8, static (canvas, box) => canvas.Dot(box.MidX, box.MidY, box.Width / 2, Palette.Glow));
    }

    static SpriteRecipe Fold(K glyph) => new(26, 34, margin: 12, (canvas, box) =>
    {
        Frames.Plate(canvas, box, Skin.Panel with { Cut = 7, RimWidth = 2 });
        // The shorter side keeps the glyph square: a box of 26 by 34 gives 22, centred both ways.
        var side = Math.Min(box.Width, box.Height) - 4;
        Icons.Pin(canvas, glyph, Brush.Box(box.MidX - side / 2, box.MidY - side / 2, side, side), Finish.Gold);
    });

    static void Ground(SKCanvas canvas, SKRect box, float cut)
    {
        using var all = Brush.Cut(box, cut);
        canvas.Fill(all, Palette.Ink.Fade(0.2f));
    }

    static SpriteRecipe Badge(SKColor color) => new SpriteRecipe(58, 18, margin: 7, (canvas, box) =>
        Frames.Plate(canvas, box, Skin.Panel with { Top = color, Cut = 6, RimWidth = 1.5f, Drop = 1.5f })).Stretching(9);

    static SpriteRecipe Strip(SKColor rim) => new SpriteRecipe(330, 40, margin: 12, (canvas, box) =>
        Frames.Plate(canvas, box, Skin.Panel.Faded(0.88f) with { Rim = rim, Cut = 9, RimWidth = 2 })).Stretching(14);

    /// <summary>A building on a button.</summary>
    static SpriteRecipe? Small(string kind) => SpriteBook.Find(kind) is not { } building ? null : new(60, 60, margin: 12, (canvas, box) =>
    {
        SpriteBook.Find("button_sky")!.Paint(canvas, box);
        // Fits the building in without distortion and leaves a rim: 120 by 90 in a box of 60 by 60
        // gives 0.5 * 0.8 = 0.4, so 48 by 36.
        var scale = Math.Min(box.Width / building.Width, box.Height / building.Height) * 0.8f;
        // Restore must follow, or the shift and scale would also move whatever is painted next.
        canvas.Save();
        canvas.Translate(box.MidX, box.MidY);
        canvas.Scale(scale);
        building.Paint(canvas, Brush.Box(-building.Width / 2, -building.Height / 2, building.Width, building.Height));
        canvas.Restore();
    });

    /// <summary>A button that says that the rest costs nothing.</summary>
    static SpriteRecipe Free()
    {
        var button = SpriteBook.Find("button_leaf")!;
        // The copy's painter calls the captured leaf button, not itself, and then writes over it.
        return button with
        {
            Width = 50,
            Height = RowButton,
            Paint = (canvas, box) =>
            {
                button.Paint(canvas, box);
                // The text is looked up while painting, so it is in the language set at that
                // moment.
                canvas.Write(new(Localization.Get("free_shop"), Voice.Serif, 15, Palette.Vellum) { Outline = 3 }, box.Inset(3).Move(0, -1));
            },
        };
    }
}

/*
 * Draws the lovers' pictures in code and registers them in a SpriteBook under their names. Add
 * ties two fixed names to Petals and Cloth, and two patterns to Wall and Bust, which take a number
 * or a figure from the name asked for. LoverCard asks for both kinds to lay a bust before a wall,
 * so the names there and here must agree.
 */
using Crownmere.Engine.Figures;
using SkiaSharp;

namespace Crownmere;

/// <summary>The lovers' pictures by the names of their figures ("bust_model_MM1").</summary>
sealed class LoverArt : IRecipes
{
    const float CardWidth = 180, CardHeight = 200;

    /// <summary>The walls behind the small pictures.</summary>
    static readonly SKColor[] s_walls = [Palette.Tile, Palette.Leaf, Palette.Sky, Palette.Amber, Palette.Violet];

    public void Add(SpriteBook.Writer book)
    {
        book.Add("lover_petals", 600, 900, Petals);
        book.Add("lover_curtain", 350, 1136, Cloth);
        // The digit becomes an index: lover_wall_3 gives '3' - '1' = 2, the sky colour.
        book.AddPattern("lover_wall_([1-5])", static match =>
            new(CardWidth, CardHeight, margin: 0, (canvas, box) => Wall(canvas, box, s_walls[match.Groups[1].Value[0] - '1'])));
        book.AddPattern(@"bust_(\w+)", static match => FigureTable.Find(match.Groups[1].Value) is { } figure ? Bust(figure) : null);
    }

    /// <summary>A figure down to the hips, before whatever lies behind it.</summary>
    static SpriteRecipe Bust(FigureRow figure) => new(CardWidth, CardHeight, margin: 0, (canvas, box) =>
        canvas.DrawLikeness(Likenesses.Find(figure, 270, 300, 1.45f), box));

    static void Wall(SKCanvas canvas, SKRect box, SKColor color)
    {
        using var frame = Brush.Cut(box, 8);
        canvas.Inside(frame, () =>
        {
            canvas.Fill(frame, color.Tone(0.35f), color.Tone(-0.4f));
            canvas.Glow(box.MidX, box.Top + box.Height * 0.36f, box.Width * 0.52f, Palette.Glow.Fade(0.5f));
            // Remainders scatter the dots without chance, so a wall looks the same at each
            // drawing: dot 2 has 122 % 97 = 25 and lies at 25/97 of the width.
            for (var i = 0; i < 16; i++)
                canvas.Dot(box.Left + i * 61 % 97 / 97f * box.Width, box.Top + i * 43 % 89 / 89f * box.Height,
                    box.Width / 90 * (1 + i % 3), Palette.Vellum.Fade(0.22f));
        });
    }

    static void Petals(SKCanvas canvas, SKRect box)
    {
        for (var i = 0; i < 46; i++)
        {
            // Without Save and Restore a petal would inherit the shift, turn and scale of those
            // before it.
            canvas.Save();
            canvas.Translate(box.Left + (i * 137 + i * i * 11) % 599 / 600f * box.Width,
                box.Top + (i * 223 + i * i * 7) % 887 / 900f * box.Height);
            canvas.RotateDegrees(i * 47);
            canvas.Scale(box.Width / 600 * (0.7f + i % 4 * 0.22f));
            canvas.Oval(0, 0, 13, 7, (i % 3 == 0 ? Palette.Tile : Palette.Crimson).Tone(i % 5 * 0.09f).Fade(0.9f));
            canvas.Oval(-3, -2, 6, 2.4f, Palette.Vellum.Fade(0.35f));
            canvas.Restore();
        }
    }

    static void Cloth(SKCanvas canvas, SKRect box)
    {
        const int Folds = 9;
        var wide = box.Width / Folds;
        for (var i = 0; i < Folds; i++)
        {
            // One unit wider than its share, so that neighbours overlap and no seam shows.
            using var fold = Brush.Rect(Brush.Box(box.Left + i * wide, box.Top, wide + 1, box.Height));
            canvas.Fill(fold, Palette.Crimson.Tone(-0.05f - i % 2 * 0.2f), Palette.Crimson.Tone(-0.45f), across: true);
        }
        // Drawn last to lie over the folds; it starts 40 above the bottom and is 22 high, so 18 of
        // cloth hang below.
        using var hem = Brush.Rect(Brush.Box(box.Left, box.Bottom - 40, box.Width, 22));
        canvas.Fill(hem, Palette.BrassLight, Palette.Brass);
    }
}

/*
 * Paints a single sprite, "alliance_battle", which Add enters in the book with Field as its
 * painter. Field lays down the evening land, a glow and the ground, then has Spearman draw 54 men
 * as two mirrored armies, blue on the left and red on the right.
 */
using SkiaSharp;
using static System.FormattableString;

namespace Crownmere;

/// <summary>The field on which two alliances meet.</summary>
sealed class AllianceBattleArt : IRecipes
{
    const float Width = 568, Height = 190;

    public void Add(SpriteBook.Writer book)
    {
        book.Add("alliance_battle", Width, Height, Field);
    }

    static void Field(SKCanvas canvas, SKRect box)
    {
        Frames.Scene(canvas, box, Width, Height, () =>
        {
            new EveningLand(700, Width, Height).Paint(canvas);
            canvas.Glow(Width / 2, 130, 170, Palette.Amber.Fade(.45f), .6f);
            // Invariant keeps the numbers in the path free of the user's culture, whose decimal
            // comma would break it.
            using var field = Brush.Svg(Invariant($"M0 {Height} L0 150 Q150 138 284 146 T{Width} 150 L{Width} {Height} Z"));
            canvas.Fill(field, Palette.Forest.Tone(-.4f), Palette.Forest.Tone(-.65f));
            // The far ranks first.
            for (var rank = 0; rank < 3; rank++)
                for (var man = 0; man < 9; man++)
                {
                    // The first rank stands from 8 to 200, and each nearer one 7 further left and
                    // 11 lower. Mirrored at Width - at, the enemy's first rank runs from 560 to
                    // 368, which leaves the middle open.
                    var (at, ground) = (8 + man * 24f - rank * 7, 155f + rank * 11);
                    Spearman(canvas, at, ground, 1, Palette.Sky);
                    Spearman(canvas, Width - at, ground, -1, Palette.Crimson);
                }
        });
    }

    /// <summary>
    /// Way is 1 for a man facing right and -1 for left; it moves only spear and shield. Later
    /// strokes cover earlier ones, so the spear comes first and the shield last.
    /// </summary>
    static void Spearman(SKCanvas canvas, float x, float ground, int way, SKColor color)
    {
        canvas.Line(x + 4 * way, ground + 14, x + 13 * way, ground - 22, Palette.Wood.Tone(.1f), 2);
        canvas.Dot(x + 13 * way, ground - 23, 2.4f, Palette.Vellum);
        using var body = Brush.Round(Brush.Box(x - 6, ground - 6, 12, 22), 5);
        canvas.Fill(body, color.Tone(-.05f), color.Tone(-.5f));
        canvas.Line(body, Palette.Ink, 1.4f);
        canvas.Dot(x, ground - 10, 5.4f, Palette.Iron.Tone(.25f));
        using var shield = Brush.Round(Brush.Box(x - 5 + 4 * way, ground - 2, 10, 13), 4);
        canvas.Fill(shield, color.Tone(.25f), color.Tone(-.2f));
        canvas.Line(shield, Palette.Ink, 1.2f);
    }
}

/*
 * Draws the market's stall in code and adds it to the sprite book as "market_stall". Stall paints
 * from back to front, with land, lights, counter, goods and awning in turn, so moving a step
 * changes what covers what.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The market: a stall at night.</summary>
sealed class StoreArt : IRecipes
{
    const float Width = 588, Height = 104, Stripe = 42;

    /// <summary>
    /// Painted from left to right. Each name must be found by SpriteBook.Find, whose result is used
    /// without a check. The eighth starts at 26 + 7 * 71 = 523 and ends at 563; a ninth would start
    /// at 594, beyond the width of 588.
    /// </summary>
    static readonly string[] s_goods =
    [
        "icon_ShieldSword@Steel", "icon_TimerSand@Copper", "icon_DiamondStone@Magic", "icon_TreasureChest@Gold", "icon_BottleTonic@Leaf",
        "icon_Star@Gold",
        "icon_Barrel@Wood", "icon_Anvil@Steel",
    ];

    public void Add(SpriteBook.Writer book)
    {
        book.Add("market_stall", Width, Height, Stall);
    }

    static void Stall(SKCanvas canvas, SKRect box)
    {
        Frames.Scene(canvas, box, Width, Height, () =>
        {
            new EveningLand(7, Width, Height).Paint(canvas);
            foreach (var x in (ReadOnlySpan<float>)[80, 294, 508])
                canvas.Glow(x, 52, 70, Palette.Amber.Fade(.55f));
            using var counter = Brush.Rect(Brush.Box(0, 80, Width, 24));
            canvas.Fill(counter, Palette.Wood.Tone(.1f), Palette.Wood.Tone(-.35f));
            canvas.Line(0, 80, Width, 80, Palette.Ink, 3);
            for (var i = 0; i < s_goods.Length; i++)
                SpriteBook.Find(s_goods[i])!.Paint(canvas, Brush.Box(26 + i * 71, 42, 40, 40));
            // The awning hangs in scallops.
            for (var (i, x) = (0, 0f); x < Width; i++, x += Stripe)
            {
                // Starts at -20, so the upper rounding lies outside the picture and only the lower
                // one shows. 588 / 42 gives exactly 14 stripes.
                using var cloth = Brush.Round(Brush.Box(x, -20, Stripe, 54), Stripe / 2);
                var colour = i % 2 == 0 ? Palette.Crimson : Palette.Vellum;
                canvas.Fill(cloth, colour.Tone(-.15f), colour.Tone(.05f));
                canvas.Line(cloth, Palette.Ink, 2);
            }
        });
    }
}

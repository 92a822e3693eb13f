/*
 * Registers three banner pictures of the same size, which all go through Paint and differ only in
 * seed, sign, bench colour and goods. Paint works from back to front: land, glow, sign, counter,
 * then the goods, which therefore overlap the counter's edge.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The scenes above the ship, the auction and the stone cutters.</summary>
sealed class DealArt : IRecipes
{
    const float Width = 584, Height = 160;

    public void Add(SpriteBook.Writer book)
    {
        book.Add("ship_deck", Width, Height, static (canvas, box) => Paint(canvas, box, 21, "SailBoat@Wood", Palette.Sky,
            ["icon_Barrel@Wood", "item_sack_food", "item_Spool_Magic", "item_chest_steel", "item_speedup", "item_sack_silver"]));
        book.Add("auction_hall", Width, Height, static (canvas, box) => Paint(canvas, box, 33, "Gavel@Copper", Palette.Wood,
            ["BID_PENNY", "item_chest_royal", "BID_PENNY", "BID_PENNY", "item_Scroll_Magic_StarFourPoints@Gold", "BID_PENNY"]));
        book.Add("stone_cutter", Width, Height, static (canvas, box) => Paint(canvas, box, 45, "DiamondStone@Water", Palette.Iron,
            ["ROUGH1", "ROUGH2", "ROUGH3", "ROUGH1", "res_diamond", "res_diamond"]));
    }

    /// <summary>A land at evening, a large sign in the middle, and goods on a bench before it.</summary>
    static void Paint(SKCanvas canvas, SKRect box, int seed, string sign, SKColor bench, string[] goods)
    {
        Frames.Scene(canvas, box, Width, Height, () =>
        {
            new EveningLand(seed, Width, Height).Paint(canvas);
            canvas.Glow(Width / 2, 66, 130, Palette.Amber.Fade(.6f));
            // The sign is passed without its "icon_" prefix, while goods are passed by their full
            // names.
            SpriteBook.Find("icon_" + sign)!.Paint(canvas, Brush.Box(Width / 2 - 52, 14, 104, 104));
            using var counter = Brush.Rect(Brush.Box(0, 126, Width, 34));
            canvas.Fill(counter, bench.Tone(.1f), bench.Tone(-.35f));
            canvas.Line(0, 126, Width, 126, Palette.Ink, 3);
            // The extra 130 from the fourth good on leaves room for the sign, which spans 240 to
            // 344: the third good ends at 214 and the fourth starts at 362. The sixth ends at 554
            // of 584, so a seventh wouldn't fit.
            for (var i = 0; i < goods.Length; i++)
                SpriteBook.Find(goods[i])!.Paint(canvas, Brush.Box(22 + i * 70 + (i < 3 ? 0 : 130), 82, 52, 52));
        });
    }
}

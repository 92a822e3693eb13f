/*
 * Adds the carts and the frames of the mining film to the sprite book. Add registers a name, a
 * size and a drawing function for each picture. Cart builds its picture from plain shapes on a
 * grid of 64 by 64, while Strike puts two sprites of the book together and turns the pick
 * according to how far the stroke has come. Both fit their drawing to the box they are given.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The mineral tycoon's mine, his carts, and a pick at work.</summary>
sealed class MineralArt : IRecipes
{
    /// <summary>
    /// The film holds two strokes in 14 frames, so one stroke takes 7.
    /// </summary>
    const int Frames = 14, Strokes = 2;

    /// <summary>
    /// An empty ore colour means a cart without a heap.
    /// </summary>
    static readonly (string Name, SKColor Tub, SKColor Ore)[] s_carts =
    [
        ("ORE_CART1", Palette.Tile.Tone(0.2f), Palette.Rock), ("ORE_CART2", Palette.Iron.Tone(0.2f), Palette.Sky),
        ("ORE_CART3", Palette.Amber, Palette.Crimson), ("mine_cart_none", Palette.Sand, SKColor.Empty),
        ("icon_kuangchejiasulibao1", Palette.Wood, Palette.Rock), ("icon_kuangchejiasulibao2", Palette.Leaf, Palette.Tile),
        ("icon_kuangchejiasulibao3", Palette.Sky, Palette.Snow), ("icon_kuangchejiasulibao4", Palette.Violet, Palette.Amber),
        ("icon_kuangchejiasulibao5", Palette.Crimson, Palette.Sky),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, tub, ore) in s_carts)
            book.Add(name, 64, 64, (canvas, box) => Cart(canvas, box, tub, ore));
        for (var frame = 0; frame < Frames; frame++)
        {
            // How far the stroke has come, from 0 to just under 1: frame 3 gives 6 / 14 = 0.43,
            // and frame 7 gives 1 % 1 = 0, where the second stroke begins. It is declared inside
            // the loop so that each function keeps its own value.
            var part = frame * Strokes / (float)Frames % 1;
            // Two digits keep the names in the order of the frames, MiningAnim00 to MiningAnim13.
            book.Add($"MiningAnim{frame:00}", 220, 190, (canvas, box) => Strike(canvas, box, part));
        }
    }

    /// <summary>A tub on wheels with a heap of ore.</summary>
    static void Cart(SKCanvas canvas, SKRect box, SKColor tub, SKColor ore)
    {
        // From here to Restore the numbers are points of a 64 by 64 grid, whatever the size of the
        // box.
        canvas.Save();
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(box.Width / 64, box.Height / 64);
        // The ore is drawn before the tub, which then covers the lower part of the heap. Each lump
        // is a six-sided shape, lighter or darker by its own tone.
        if (ore != SKColor.Empty)
            foreach (var (x, y, size, tone) in (ReadOnlySpan<(float, float, float, float)>)
                [(32, 17, 9, 0.2f), (20, 22, 8, 0), (44, 22, 8, 0.1f), (14, 28, 6, -0.2f), (32, 27, 8, -0.1f), (50, 28, 6, -0.15f)])
                Piece(Brush.Poly(new(x - size, y + 2), new(x - size / 2, y - size), new(x + size / 2, y - size), new(x + size, y),
                    new(x + size / 2, y + size), new(x - size / 2, y + size)), ore.Tone(tone + 0.2f), ore.Tone(tone - 0.2f));
        // The wheels also come before the tub, so that its bottom edge at 52 hides their tops,
        // which begin at 46.
        foreach (var x in (ReadOnlySpan<float>)[20, 44])
        {
            canvas.Dot(x, 54, 8, Palette.Ink);
            canvas.Dot(x, 54, 5.5f, Palette.Iron.Tone(-0.2f));
            canvas.Dot(x, 54, 2, Palette.Ink);
        }
        Piece(Brush.Poly(new(7, 32), new(57, 32), new(50, 52), new(14, 52)), tub.Tone(0.15f), tub.Tone(-0.25f));
        Piece(Brush.Round(Brush.Box(4, 28, 56, 7), 3), tub.Tone(0.35f), tub);
        canvas.Restore();

        void Piece(SKPath shape, SKColor from, SKColor to)
        {
            // Piece owns the path it is given and disposes of it, so callers must pass a fresh
            // one.
            using (shape)
            {
                // The ink goes first and the filling over it, so that the outer part of the line
                // remains as an edge.
                canvas.Line(shape, Palette.Ink, 3.6f);
                canvas.Fill(shape, from, to);
            }
        }
    }

    /// <summary>The pick goes up slowly and comes down fast; then sparks fly.</summary>
    static void Strike(SKCanvas canvas, SKRect box, float part)
    {
        const float Top = 0.65f;
        // Rises from 0 to 1 in the first 65 parts of a hundred and falls back in the other 35.
        // Part 0.325 and part 0.825 both give 0.5, one on the way up and one on the way down.
        var up = part < Top ? part / Top : (1 - part) / (1 - Top);
        // The measures below are for a picture 220 wide, and this turns them into those of the
        // box.
        var unit = box.Width / 220;
        canvas.Glow(box.MidX, box.MidY, box.Width / 2, Palette.Ink.Fade(0.5f));
        // The ore and the pickaxe have to be in the book by the time a frame is drawn, for both
        // are used without a check.
        SpriteBook.Find("item_Ore_Gold")!.Paint(canvas, Brush.Box(box.Left + 20 * unit, box.Bottom - 100 * unit, 96 * unit, 96 * unit));
        // With 7 frames to a stroke this holds for the first two, where up is 0 and 0.22, so the
        // flash follows right after the blow.
        if (up < 0.3f)
            canvas.Glow(box.Left + 92 * unit, box.Bottom - 84 * unit, 44 * unit, Palette.Glow.Fade(0.9f));
        canvas.Save();
        canvas.Translate(box.Right - 34 * unit, box.Bottom - 36 * unit);
        // Turns about the point set by Translate, from -32 degrees at the blow to 34 at the top.
        canvas.RotateDegrees(-32 + 66 * up);
        // Mirrors the pickaxe, so that its box reaches from the turning point to the left, towards
        // the ore.
        canvas.Scale(-1, 1);
        SpriteBook.Find("item_None_Steel_Pickaxe")!.Paint(canvas, Brush.Box(-8 * unit, -104 * unit, 112 * unit, 112 * unit));
        canvas.Restore();
    }
}

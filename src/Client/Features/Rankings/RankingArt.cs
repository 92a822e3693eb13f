/*
 * Draws the art of the rankings in code and registers it by sprite name. Add is the entry: it
 * gives the book a name, a size and a drawing callback for medals, ribbons, row plates, the
 * arena's words and the hall. Hall puts its picture together from Pillar, Banner and Step. Step
 * looks up a medal in the book while it paints, so the medals must be registered by the time the
 * hall is drawn.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The hall of fame, medals, and the ribbons behind rows of the first places.</summary>
sealed class RankingArt : IRecipes
{
    const float Side = 64;

    /// <summary>
    /// The order is the place: index 0 is the first place, and index + 1 ends the sprite names.
    /// Ribbons take all four colours, medals and row plates only the first three.
    /// </summary>
    static readonly SKColor[] s_ribbons = [Palette.Amber, Palette.Iron, Palette.Tile, Palette.Grape];

    public void Add(SpriteBook.Writer book)
    {
        // Each medal goes in under two names with the same drawing; i = 0 gives
        // PlaceMark.SpriteOf(1) and "Rank_No1".
        foreach (var (i, metal) in s_ribbons[..3].Index())
            foreach (var name in (ReadOnlySpan<string>)[PlaceMark.SpriteOf(i + 1), $"Rank_No{i + 1}"])
                book.Add(name, Side, Side, (canvas, box) => Medal(canvas, box, metal, i + 1));
        // UIArenaHighestRank ends its texture name with a language code, which the pattern accepts
        // but the recipe ignores: the words come from Localization. Letters and outline grow with
        // the height, so a box 124 high gets 68 and 10 instead of 34 and 5.
        book.AddPattern(@"lishizuigao_[\w-]+", static _ => new(380, 62, static (canvas, box) => canvas.Write(
            new(Localization.Get("word_arena_best"), Voice.Serif, 34 * box.Height / 62, Palette.Vellum) { Outline = 5 * box.Height / 62 },
            box)));
        book.Add("ranking_hall", 574, 230, Hall);
        foreach (var (i, color) in s_ribbons.Index())
            book.Add($"bg_paihangdi{i + 1}", 540, 74, (canvas, box) => Frames.Plate(canvas, box, Skin.Enamel(color.Tone(-.3f))));
        foreach (var (i, color) in s_ribbons[..3].Index())
            book.Add($"row_{i + 1}", new SpriteRecipe(540, 110, margin: 10, (canvas, box) => Frames.Plate(canvas, box,
                new(color.Tone(.65f), color.Tone(.3f), color.Tone(-.3f), 3, 8))).Stretching(14));
    }

    /// <summary>A coin on a ribbon, with its place. It stands out from a row of its own metal too.</summary>
    static void Medal(SKCanvas canvas, SKRect box, SKColor metal, int place)
    {
        // All that follows is drawn on a grid of 64 by 64, which the two transforms fit to the
        // box; Step's box of 36 scales it by 0.5625. Restore at the end gives the caller's canvas
        // its own transform back.
        canvas.Save();
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(box.Width / Side, box.Height / Side);
        // Mirrors one band around x = 32. The bands come before the coin, which starts at y = 21
        // and so hides their lower ends at 30 and 34.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            using var band = Brush.Poly(new(32 + side * 22, 3), new(32 + side * 8, 3), new(32 - side * 6, 30), new(32 + side * 8, 34));
            canvas.Fill(band, Palette.Crimson.Tone(.1f), Palette.Crimson.Tone(-.3f));
            canvas.Line(band, Palette.Ink, 2.5f);
        }
        using var coin = Brush.Ellipse(32, 41, 20, 20);
        using var rim = Brush.Ellipse(32, 41, 15.5f, 15.5f);
        canvas.Fill(coin, metal.Tone(.5f), metal.Tone(-.15f));
        canvas.Line(coin, Palette.Ink, 3);
        canvas.Line(rim, metal.Tone(-.35f), 1.5f);
        canvas.Write(new($"{place}", Voice.Serif, 25, Palette.Ink), Brush.Box(12, 21, 40, 40));
        canvas.Restore();
    }

    /// <summary>Three steps for the best in a hall of pillars and banners.</summary>
    static void Hall(SKCanvas canvas, SKRect box)
    {
        Frames.Scene(canvas, box, 574, 230, () =>
        {
            using var whole = Brush.Rect(Brush.Box(0, 0, 574, 230));
            canvas.Fill(whole, Palette.Grape.Tone(.06f), Palette.Ink);
            canvas.Glow(287, 70, 230, Palette.Amber.Fade(.45f));
            for (var i = 0; i < 3; i++)
                foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                {
                    // Pillars stand 150, 212 and 274 from the middle, at 437, 499 and 561 on the
                    // right. A banner hangs 31 further in, halfway to the pillar before, which is
                    // why the innermost pair has none.
                    var x = 287 + side * (150 + i * 62);
                    Pillar(canvas, x, 22 - i * 3);
                    if (i > 0)
                        Banner(canvas, x - side * 31, 26, i == 1 ? Palette.Crimson : Palette.Teal);
                }
            // Painted after the pillars, whose feet reach down to 199, and before the steps that
            // stand on it.
            using var floor = Brush.Poly(new(0, 198), new(574, 198), new(574, 230), new(0, 230));
            canvas.Fill(floor, Palette.Stone.Tone(-.25f), Palette.Stone.Tone(-.6f));
            // Each step is 142 wide, so the three meet exactly at x = 216 and 358. The middle one
            // comes last and its outline lies over both seams.
            Step(canvas, 145, 152, Palette.Iron, 2);
            Step(canvas, 429, 162, Palette.Tile, 3);
            Step(canvas, 287, 132, Palette.Amber, 1);
        });
    }

    static void Pillar(SKCanvas canvas, float x, float top)
    {
        using var shaft = Brush.Rect(Brush.Box(x - 11, top, 22, 190 - top));
        canvas.Fill(shaft, Palette.Stone.Tone(-.05f), Palette.Stone.Tone(-.5f));
        foreach (var groove in (ReadOnlySpan<float>)[-5, 1, 7])
            canvas.Line(x + groove, top + 8, x + groove, 188, Palette.Ink.Fade(.22f), 2);
        // One plate caps the shaft and the other is its foot; both overlap the shaft's ends and
        // hide them.
        foreach (var y in (ReadOnlySpan<float>)[top - 8, 188])
        {
            using var plate = Brush.Round(Brush.Box(x - 17, y, 34, 11), 3);
            canvas.Fill(plate, Palette.Stone.Tone(.15f), Palette.Stone.Tone(-.35f));
            canvas.Line(plate, Palette.Ink, 1.5f);
        }
    }

    static void Banner(SKCanvas canvas, float x, float top, SKColor color)
    {
        using var cloth = Brush.Poly(new(x - 13, top), new(x + 13, top), new(x + 13, top + 72), new(x, top + 60), new(x - 13, top + 72));
        canvas.Fill(cloth, color.Tone(.05f), color.Tone(-.4f));
        canvas.Line(cloth, Palette.Brass, 1.8f);
        Frames.Gem(canvas, x, top + 26, 5, Palette.Glow);
    }

    /// <summary>Whoever stands on it has his name on its edge.</summary>
    static void Step(SKCanvas canvas, float x, float top, SKColor color, int place)
    {
        using var block = Brush.Round(Brush.Box(x - 71, top, 142, 230 - top), 5);
        canvas.Fill(block, color.Tone(.05f), color.Tone(-.5f));
        canvas.Line(block, Palette.Ink, 2);
        canvas.Line(x - 68, top + 5, x + 68, top + 5, Palette.Vellum.Fade(.4f), 2);
        // Throws if no medal is registered for the place, so only places 1 to 3 will do.
        SpriteBook.Find(PlaceMark.SpriteOf(place))!.Paint(canvas, Brush.Box(x - 18, top + 30, 36, 36));
    }

}

/*
 * Draws the institute's sprites in code and enters them in a sprite book under the names by which
 * screens ask for them. Add is the way in: it gives fixed pictures a recipe at once, while a
 * medallion's recipe is put together from the parts of its name. Medallion, Ring and Line return
 * recipes whose lambdas draw into the box they are given; Chart is itself such a drawing. The
 * names are plain strings shared with other classes, so a renamed sprite must be renamed there
 * too.
 */
using Material.Icons;
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>
/// The institute's pictures: medallions of technologies and talents, "medallion_Crimson-25_Bugle@Gold", and the star chart on which the
/// technologies lie, with its lines.
/// </summary>
sealed class ResearchArt : IRecipes
{
    /// <summary>
    /// Side of a medallion in its own units. Medallion scales by it, and Ring adds 12 so that it
    /// stands out 6 on each side.
    /// </summary>
    const float Medal = 92;

    public void Add(SpriteBook.Writer book)
    {
        // "medallion_Crimson-25_Bugle@Gold" splits into colour "Crimson-25", glyph "Bugle" and
        // finish "Gold". If one of the three isn't found, the result is null instead of a recipe.
        book.AddPattern(@"medallion_([A-Z]\w+(?:-\d\d)?)_(\w+)@(\w+)", static match => Palette.Find(match.Groups[1].Value) is { } color
            && Icons.Find(match.Groups[2].Value) is { } glyph && Finish.Find(match.Groups[3].Value) is { } finish
                ? Medallion(color, glyph, finish) : null);

        // Round the medallion of a technology that the player knows, and of one that he doesn't.
        book.Add("image_biankuang_1", Ring(Palette.Glow));
        book.Add("image_biankuang_2", Ring(Palette.Heather));

        book.Add("research_chart", new(560, 800, margin: 4, Chart));
        book.Add("research_card", new(148, 184, margin: 12, static (canvas, box) =>
            Frames.Plate(canvas, box, Skin.Panel with { Cut = 14 })));
        // The outline lies 3 outside the card and its wide stroke reaches 6 further, so 9 of the
        // margin's 12 are used.
        book.Add("research_card_chosen", new(148, 184, margin: 12, static (canvas, box) =>
        {
            using var halo = Brush.Cut(box.Inset(-3), 16);
            canvas.Line(halo, Palette.Glow.Fade(0.3f), 12);
            canvas.Line(halo, Palette.Glow, 4);
        }));
        book.Add("research_card_locked", new(148, 184, static (canvas, box) =>
        {
            using var all = Brush.Cut(box.Inset(2), 13);
            canvas.Fill(all, Palette.Ink.Fade(0.45f));
        }));

        // Lines between technologies: still dark, reached, and one of several ways that isn't reached.
        book.Add("progresslanxian", Line(Palette.Heather, false));
        // UITechnologyTech chooses the lines by these names, through LINE_ACTIVATED and
        // LINE_EITHER_ACTIVATED, so both places must agree.
        book.Add("progress_huangxian", Line(Palette.Glow, true));
        book.Add("progress_hongxian", Line(Palette.Crimson.Tone(-0.2f), false));
        // SetPoint of UITechnologyTech puts these stones on the ends of a bar: the second where
        // the need is met, the first where it isn't.
        book.Add("image_zhuangshi_1", 18, 18, static (canvas, box) => Frames.Gem(canvas, box.MidX, box.MidY, 7, Palette.Heather));
        book.Add("image_zhuangshi_2", 18, 18, static (canvas, box) => Frames.Gem(canvas, box.MidX, box.MidY, 7, Palette.Amber));
    }

    static SpriteRecipe Medallion(SKColor color, K glyph, Finish finish) => new(Medal, Medal, margin: 12, (canvas, box) =>
    {
        // Keeps rim, corners and drop in proportion: a box 184 wide gives 2, and so a rim of 7
        // instead of 3.5.
        var unit = box.Width / Medal;
        var room = Frames.Plate(canvas, box,
            new(color.Tone(0.12f), color.Tone(-0.5f), Palette.Brass, 3.5f * unit, 22 * unit, Drop: 3 * unit));
        using var face = Brush.Cut(room, 20 * unit);
        canvas.Inside(face, () => canvas.Glow(room.MidX, room.MidY - 6 * unit, room.Width * 0.55f, color.Tone(0.5f).Fade(0.6f)));
        Icons.Pin(canvas, glyph, box.Inset(box.Width * 0.2f), finish);
    });

    static SpriteRecipe Ring(SKColor color) => new(Medal + 12, Medal + 12, margin: 6, (canvas, box) =>
    {
        using var ring = Brush.Cut(box.Inset(3), 26);
        canvas.Line(ring, color.Fade(0.35f), 9);
        canvas.Line(ring, color, 3);
    });

    /// <summary>
    /// The line stands upright; UITechnologyTech turns the same picture by 90 degrees for level
    /// pieces.
    /// </summary>
    static SpriteRecipe Line(SKColor color, bool shines) => new(14, 200, margin: 10, (canvas, box) =>
    {
        // Four faint strokes, 10, 13, 16 and 19 wide, lie over each other, so the glow is densest
        // in the middle. A line that doesn't shine skips the loop.
        for (var width = 10; shines && width < 20; width += 3)
            canvas.Line(box.MidX, box.Top, box.MidX, box.Bottom, color.Fade(0.13f), width);
        canvas.Line(box.MidX, box.Top, box.MidX, box.Bottom, Palette.Ink, 8);
        canvas.Line(box.MidX, box.Top, box.MidX, box.Bottom, color, 4.5f);
        if (shines)
            canvas.Line(box.MidX, box.Top, box.MidX, box.Bottom, color.Tone(0.7f), 1.6f);
    });

    /// <summary>A night sky with the rings and lines of an astronomer; always the same stars.</summary>
    static void Chart(SKCanvas canvas, SKRect box)
    {
        var room = Frames.Plate(canvas, box, Skin.Well with { Cut = 12, Rim = Palette.Brass, RimWidth = 2 });
        using var sky = Brush.Cut(room, 11);
        canvas.Inside(sky, () =>
        {
            canvas.Glow(room.MidX, room.Top + room.Height * 0.3f, room.Width * 0.8f, Palette.Heather.Fade(0.35f));
            var middle = new SKPoint(room.MidX, room.Top + room.Height * 0.42f);
            for (var ring = 1; ring <= 5; ring++)
            {
                using var orbit = Brush.Ellipse(middle.X, middle.Y, ring * 92, ring * 92);
                canvas.Line(orbit, Palette.Heather.Fade(0.28f), 1.2f);
            }
            // The fixed seed repeats the sky. Each star takes three numbers in the order x, y,
            // size, so another draw in between would move the stars after it.
            var chance = new Random(7);
            for (var star = 0; star < 110; star++)
            {
                var x = room.Left + chance.NextSingle() * room.Width;
                var y = room.Top + chance.NextSingle() * room.Height;
                var size = chance.NextSingle();
                // Squaring the size keeps most stars small: 0.5 gives a radius of 1.0, and only
                // values near 1 come close to 2.2.
                canvas.Dot(x, y, 0.6f + size * size * 1.6f, Palette.Vellum.Fade(0.15f + 0.35f * size));
            }
        });
    }
}

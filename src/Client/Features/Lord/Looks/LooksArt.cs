/*
 * Draws two families of sprites on demand: title ribbons and frames for the lord's portrait. Add
 * registers a name pattern for each; the number in the name picks a row from s_titles or s_frames,
 * and Title or Frame paints it. Both measure in units of their nominal width, so the drawing
 * scales with the box it is given.
 */
using System.Text.RegularExpressions;
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>What a lord can deck himself with: ribbons with his titles, and frames for his face.</summary>
sealed class LooksArt : IRecipes
{
    const float Ribbon = 220, RibbonHeight = 56, Face = 110, Rim = 9;

    /// <summary>
    /// Title ids count from 1, so the order of the rows is the numbering: id 1 is the hammer and id
    /// 10 the crown.
    /// </summary>
    static readonly (SKColor Color, K Glyph)[] s_titles =
    [
        (Palette.Sky, K.Hammer), (Palette.Violet, K.BookOpenVariant), (Palette.Crimson, K.FlagVariant), (Palette.Amber, K.Trophy),
        (Palette.Iron, K.Skull), (Palette.Leaf, K.Basket), (Palette.Leaf, K.Barley), (Palette.Teal, K.Clover),
        (Palette.Amber, K.Star), (Palette.Crimson, K.Crown),
    ];

    /// <summary>The frames from number 11 on: their metal, their corner stones, and what stands on top.</summary>
    static readonly (SKColor Metal, SKColor Stone, K? Top)[] s_frames =
    [
        (Palette.Iron, Palette.Iron, null), (Palette.Leaf, Palette.Amber, K.Leaf), (Palette.Crimson, Palette.Leaf, K.FlowerTulip),
        (Palette.Brass, Palette.Violet, K.Crown), (Palette.Sky, Palette.Glow, K.Star), (Palette.Violet, Palette.Crimson, K.ShieldSword),
        (Palette.Teal, Palette.Amber, K.Trophy), (Palette.Plum, Palette.Sky, K.Skull),
        (Palette.Crimson, Palette.Glow, K.FlagTriangle), (Palette.Amber, Palette.Crimson, K.Fire),
    ];

    public void Add(SpriteBook.Writer book)
    {
        // The word after the number must be there for the name to match, but it is not read. An id
        // outside the table gives null instead of a recipe.
        book.AddPattern(@"lord_title_(\d+)_[A-Z][a-z]+", static match =>
        {
            var id = Number(match);
            return id > 0 && id <= s_titles.Length
                ? new(Ribbon, RibbonHeight, margin: 10, (canvas, box) => Title(canvas, box, id)) : null;
        });
        book.AddPattern(@"head_frame_(\d+)", static match =>
        {
            // "head_frame_11" takes the first row and "head_frame_20" the last; numbers below or
            // above give null.
            var place = Number(match) - 11;
            return place >= 0 && place < s_frames.Length
                ? new(Face, Face, margin: 16, (canvas, box) => Frame(canvas, box, s_frames[place])) : null;
        });
    }

    static int Number(Match match) => int.Parse(match.Groups[1].Value);

    /// <summary>A ribbon whose ends hang behind it, with a seal at the left.</summary>
    static void Title(SKCanvas canvas, SKRect box, int id)
    {
        var (color, glyph) = s_titles[id - 1];
        var unit = box.Width / Ribbon;
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            // Mirrors a distance from the middle to the side being drawn, so one outline serves
            // both ends of the ribbon.
            float At(float x) => box.MidX + side * x * unit;
            // The point at 98 lies further in than the corners at 109, which cuts the notch into
            // the ribbon's end.
            using var end = Brush.Poly(new(At(70), box.Top + 16 * unit), new(At(109), box.Top + 16 * unit),
                new(At(98), box.MidY + 6 * unit), new(At(109), box.Bottom - 4 * unit), new(At(70), box.Bottom - 4 * unit));
            canvas.Fill(end, color.Tone(-0.35f));
            canvas.Line(end, Palette.Ink, 1.5f * unit);
        }
        // The band reaches 92 units from the middle while the ends begin at 70. Drawn after them,
        // it hides their inner edges, so they seem to hang behind.
        var band = new SKRect(box.Left + 18 * unit, box.Top + 7 * unit, box.Right - 18 * unit, box.Bottom - 11 * unit);
        Frames.Plate(canvas, band, Skin.Enamel(color) with { Cut = 6 * unit });
        Icons.Pin(canvas, glyph, Brush.Box(band.Left + 4 * unit, band.MidY - 16 * unit, 30 * unit, 30 * unit), Finish.Gold);
        // The text is looked up as the picture is drawn, in whatever language Localization then
        // gives. It starts 34 units into the band, just where the seal ends.
        var title = new TextSettings(Localization.Get($"lord_title_name_{id}"), Voice.Serif, 19 * unit, Palette.Vellum);
        canvas.Write(title with { Outline = 2.5f * unit },
            new(band.Left + 34 * unit, band.Top - 1 * unit, band.Right - 6 * unit, band.Bottom - 3 * unit));
    }

    static void Frame(SKCanvas canvas, SKRect box, (SKColor Metal, SKColor Stone, K? Top) look)
    {
        var unit = box.Width / Face;
        using var outer = Brush.Cut(box.Inset(1), 14 * unit);
        using var inner = Brush.Cut(box.Inset(Rim * unit), 9 * unit);
        // With the even-odd rule the inner path cuts a hole in the outer one, so the fill colours
        // only the rim and leaves the middle open for the face.
        using var ring = new SKPath(outer) { FillType = SKPathFillType.EvenOdd };
        ring.AddPath(inner);
        // Drawn before the ring, whose fill then covers the inner half of this line.
        canvas.Line(outer, Palette.Ink, 3 * unit);
        canvas.Fill(ring, look.Metal.Tone(0.45f), look.Metal.Tone(-0.3f));
        canvas.Line(inner, Palette.Ink, 1.5f * unit);
        // A frame without a top ornament is done here and gets no corner stones either, so the
        // stone colour of the first row does not show.
        if (look.Top is not { } glyph)
            return;
        foreach (var x in (ReadOnlySpan<float>)[box.Left + 8 * unit, box.Right - 8 * unit])
            foreach (var y in (ReadOnlySpan<float>)[box.Top + 8 * unit, box.Bottom - 8 * unit])
                Frames.Gem(canvas, x, y, 9 * unit, look.Stone);
        // The ornament rises 10 units above the box, into the margin of 16 that Add asks for.
        Icons.Pin(canvas, glyph, Brush.Box(box.MidX - 16 * unit, box.Top - 10 * unit, 32 * unit, 32 * unit), Finish.Gold);
    }
}

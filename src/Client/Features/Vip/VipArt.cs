/*
 * Adds the VIP sprites to the sprite book: a seal, plain or with a level, and a wide banner. One
 * method, Seal, draws both forms of the seal. The level comes as text from the digits in the
 * sprite's name, so "vip_7" gets a 7 without an entry of its own.
 */
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The emblem of VIPs, with and without their level, and the banner behind it.</summary>
sealed class VipArt : IRecipes
{
    const int Emblem = 190;

    public void Add(SpriteBook.Writer book)
    {
        book.Add("vip_emblem", Emblem, Emblem, static (canvas, box) => Seal(canvas, box, ""));
        book.AddPattern(@"vip_(\d+)", static match => new(Emblem, Emblem, (canvas, box) => Seal(canvas, box, match.Groups[1].Value)));
        book.Add("vip_banner", 570, 204, static (canvas, box) =>
        {
            var inside = Frames.Plate(canvas, box, Skin.Enamel(Palette.Violet.Tone(-.3f)) with { RimWidth = 4, Cut = 12 });
            Frames.Lattice(canvas, inside, 12, Palette.BrassLight.Fade(.14f));
            canvas.Glow(box.Left + 95, box.MidY - 20, 130, Palette.Glow.Fade(.4f));
            canvas.Glow(box.Right - 76, box.MidY - 28, 90, Palette.Amber.Fade(.45f));
        });
    }

    /// <summary>A golden seal below a crown, with room for the level.</summary>
    static void Seal(SKCanvas canvas, SKRect box, string level)
    {
        // The measures below are meant for a width of 190. In a box 95 wide unit is 0.5, and the
        // inset of 8 becomes 4.
        var unit = box.Width / Emblem;
        // Painted from back to front: star, enamel plate, crown, and the level last, so that
        // nothing covers it.
        Icons.Pin(canvas, K.Decagram, box.Inset(8 * unit), Finish.Gold);
        Frames.Plate(canvas, box.Inset(46 * unit), Skin.Enamel(Palette.Violet) with { Cut = 49 * unit, RimWidth = 5 * unit });
        Icons.Pin(canvas, K.Crown, Brush.Box(box.MidX - 36 * unit, box.Top - 2 * unit, 72 * unit, 72 * unit), Finish.Gold);
        if (level != "")
            canvas.Write(new(level, Voice.Serif, 50 * unit, Palette.Glow) { Outline = 5 * unit }, box);
    }
}

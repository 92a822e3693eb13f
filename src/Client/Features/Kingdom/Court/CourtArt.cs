/*
 * Draws the badge of each title in a table and hands it to the sprite book. A row gives the
 * badge's name, its colour and its glyph, and Add walks the rows once, giving the book a drawing
 * routine for each. A title without a row gets no badge from here.
 */
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The badges of rulers' titles.</summary>
sealed class CourtArt : IRecipes
{
    /// <summary>
    /// A badge's name is one of these beginnings with the title's number after it, so Holy + 20
    /// gives "holy_title_20".
    /// </summary>
    const string Titles = "kingdom_title_", Holy = "holy_title_", Knights = "tarot_knights_title_";

    /// <summary>What helps has a bright badge, and what hinders a dull one.</summary>
    static readonly (string Title, SKColor Color, K Glyph)[] s_badges =
    [
        (Titles + 1, Palette.Amber, K.Crown), (Titles + 2, Palette.Violet, K.BookOpenVariant), (Titles + 3, Palette.Crimson, K.SwordCross),
        (Titles + 4, Palette.Sky, K.Hammer), (Titles + 5, Palette.Tile, K.Spear), (Titles + 6, Palette.Leaf, K.Barley),
        (Titles + 7, Palette.Teal, K.HeartPlus), (Titles + 8, Palette.Sky, K.HorseVariant), (Titles + 38, Palette.Amber, K.Gate),
        (Titles + 11, Palette.Iron, K.ShieldOff), (Titles + 12, Palette.Iron, K.Sleep), (Titles + 13, Palette.Iron, K.BowlMix),
        (Titles + 14, Palette.Iron, K.Snail),
        (Holy + 20, Palette.Amber, K.Church), (Holy + 21, Palette.Crimson, K.Sword), (Holy + 22, Palette.Sky, K.Shield),
        (Holy + 23, Palette.Leaf, K.Heart),
        (Holy + 24, Palette.Teal, K.Compass), (Holy + 25, Palette.Violet, K.BottleTonicPlus), (Holy + 26, Palette.Iron, K.ShieldOff),
        (Holy + 27, Palette.Iron, K.Snail),
        (Knights + 1, Palette.Violet, K.AutoFix), (Knights + 2, Palette.Leaf, K.Basket), (Knights + 3, Palette.Amber, K.Crown),
        (Knights + 4, Palette.Sky, K.ShieldSword),
        (Knights + 5, Palette.Teal, K.HandHeart), (Knights + 6, Palette.Tile, K.Horse), (Knights + 7, Palette.Crimson, K.LightningBolt),
        (Knights + 8, Palette.Iron, K.DramaMasks),
    ];

    public void Add(SpriteBook.Writer book)
    {
        // Each pass has its own colour and glyph for the lambda to hold, so the badges stay right
        // even if they are drawn after the loop.
        foreach (var (title, color, glyph) in s_badges)
            book.Add(title, 64, 64, (canvas, box) =>
            {
                // The plate comes first, or it would cover the glyph. In a box 64 wide it is inset
                // by 3.2 and the glyph by 12.8.
                Frames.Plate(canvas, box.Inset(box.Width * 0.05f), Skin.Enamel(color));
                Icons.Pin(canvas, glyph, box.Inset(box.Width * 0.2f), Finish.Cream);
            });
    }
}

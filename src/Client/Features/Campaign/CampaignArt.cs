/*
 * Adds to the sprite book the small pictures that mark levels, a stone and a shade for a heading.
 * Level marks come from name and colour tables through one shared recipe, so a new mark needs only
 * a new row.
 */
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>
/// The marks of levels on their strip: won, next and still to come, for ordinary ones and for those with a boss; and the heroes' camp.
/// </summary>
sealed class CampaignArt : IRecipes
{
    static readonly (string Name, SKColor Color)[] s_levels =
        [("guanqia_lvdi", Palette.Teal), ("guanqia_chengdi", Palette.Amber), ("guanqia_huidi", Palette.Iron.Tone(-0.35f))];

    /// <summary>
    /// Two rows against three above: no grey mark is made for a boss.
    /// </summary>
    static readonly (string Name, SKColor Color)[] s_bosses = [("guanqia_BOSSlv", Palette.Teal), ("guanqia_BOSScheng", Palette.Crimson)];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, color) in s_levels)
            book.Add(name, Gem(color, null));
        foreach (var (name, color) in s_bosses)
            book.Add(name, Gem(color, K.Skull));
        book.Add("station_stone", new SpriteRecipe(22, 14, static (canvas, box) =>
        {
            // Drawn from back to front: a shadow two units lower, a darker rim, then a lighter top
            // that is smaller and shifted up, which makes the stone look raised.
            canvas.Oval(box.MidX, box.MidY + 2, box.Width / 2, box.Height / 2, Palette.Ink.Fade(0.7f));
            canvas.Oval(box.MidX, box.MidY, box.Width / 2 - 1, box.Height / 2 - 1, Palette.Stone.Tone(-0.2f));
            canvas.Oval(box.MidX, box.MidY - 1, box.Width / 2 - 4, box.Height / 2 - 3, Palette.Stone.Tone(0.35f));
        }));
        book.Add("shade_head", new SpriteRecipe(130, 60, margin: 0, static (canvas, box) =>
        {
            using var all = Brush.Rect(box);
            canvas.Fill(all, Palette.Plum.Fade(0.85f), Palette.Plum.Fade(0));
        }).Stretching(2));
    }

    static SpriteRecipe Gem(SKColor color, K? sign) => new(60, 60, margin: 12, (canvas, box) =>
    {
        Frames.Plate(canvas, box, Skin.Enamel(color) with { Cut = box.Width * 0.28f });
        // Without a sign the plate stays bare. An inset of 0.16 on each side leaves 68 percent of
        // the width for the glyph.
        if (sign is { } glyph)
            Icons.Pin(canvas, glyph, box.Inset(box.Width * 0.16f).Move(0, -2), Finish.Cream);
    });
}

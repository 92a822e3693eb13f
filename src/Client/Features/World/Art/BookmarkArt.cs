/*
 * Registers two pictures for each pair of cloth and sign: a plain flag with a pale edge and a
 * royal one with a notched cloth, a glowing edge and a golden sign. Add walks through the table,
 * and Flag draws both kinds from the same pole outwards.
 */
using Material.Icons;
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The flags that alliances and kingdoms set on the map.</summary>
sealed class BookmarkArt : IRecipes
{
    const int Width = 56, Height = 64;

    /// <summary>
    /// The place in this list gives the number in the picture's name, from 1 on, so a flag put in
    /// between would renumber those after it.
    /// </summary>
    static readonly (SKColor Cloth, K Sign)[] s_flags =
    [
        (Palette.Crimson, K.SwordCross), (Palette.Sky, K.Shield), (Palette.Leaf, K.Wheat), (Palette.Amber, K.Gold),
        (Palette.Violet, K.Star),
        (Palette.Teal, K.Anchor), (Palette.Tile, K.Fire), (Palette.Iron, K.Eye), (Palette.Crimson.Tone(-.3f), K.Skull),
        (Palette.Sky.Tone(-.3f), K.Castle),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (i, (cloth, sign)) in s_flags.Index())
        {
            var number = (i + 1).ToString();
            book.Add("mapFlag_" + number, new SpriteRecipe(Width, Height, margin: 3,
                (canvas, box) => Flag(canvas, box, cloth, Palette.Snow, sign)));
            book.Add("kingdomFlag_" + number, new SpriteRecipe(Width, Height, margin: 3,
                (canvas, box) => Flag(canvas, box, cloth, Palette.Glow, sign, isRoyal: true)));
        }
    }

    static void Flag(SKCanvas canvas, SKRect box, SKColor cloth, SKColor edge, K sign, bool isRoyal = false)
    {
        // The sign ends 40 from the left of a box 56 wide, and the royal notch reaches in to 46,
        // so the two don't touch.
        var (left, top) = (box.Left + 8, box.Top + 6);
        canvas.Line(left, top - 2, left, box.Bottom - 3, Palette.Ink, 7);
        canvas.Line(left, top - 1, left, box.Bottom - 4, Palette.Brass, 3.5f);
        using var flag = isRoyal
            ? Brush.Poly(new(left, top), new(box.Right - 3, top), new(box.Right - 10, top + 18), new(box.Right - 3, top + 37),
                new(left, top + 37))
            : Brush.Poly(new(left, top), new(box.Right - 3, top + 4), new(box.Right - 3, top + 34), new(left, top + 37));
        canvas.Line(flag, Palette.Ink, 5);
        canvas.Fill(flag, cloth.Tone(.15f), cloth.Tone(-.15f));
        canvas.Line(flag, edge.Fade(.75f), 2);
        Icons.Pin(canvas, sign, SKRect.Create(left + 7, top + 6, 25, 25), isRoyal ? Finish.Gold : Finish.Cream);
    }
}

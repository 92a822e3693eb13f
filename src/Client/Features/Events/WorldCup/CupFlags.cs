/*
 * Paints a small flag for each row of a table and files it as "flag_" plus the row's code. Add
 * hands the stripes to AllianceArt.Flag together with a callback, which lays the row's charges on
 * them one after the other through Paint. Charges are sized from the box, mostly from its height,
 * so that round ones stay round on a wide flag. A new flag needs only a row, unless it wants a new
 * kind of charge.
 */
using SkiaSharp;
using static Crownmere.Engine.Palette;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The flags of the countries in the cup, as plain as a child would paint them. Some more hang in the alliances' camp.</summary>
sealed class CupFlags : IRecipes
{
    /// <summary>What lies on the stripes of a flag.</summary>
    enum Charge { Disc, Dot, Star, Leaf, Moon, Diamond, Cross, Plus, Nordic, NordicLine, Saltire, Wedge, Canton, Band, Bar, Quarters }

    /// <summary>
    /// These must stay above s_flags: static fields get their values in the order of the text, and
    /// the table copies these colours.
    /// </summary>
    static readonly SKColor s_navy = Sky.Tone(-.45f), s_wine = Crimson.Tone(-.35f);

    /// <summary>Stripes from the pole ("|") or from the top ("-"), and what lies on them.</summary>
    static readonly (string Code, char Way, SKColor[] Stripes, (Charge, SKColor)[] Charges)[] s_flags =
    [
        ("DZ", '|', [Leaf, Snow], [(Charge.Moon, Crimson)]), ("AR", '-', [Sky, Snow, Sky], [(Charge.Dot, Amber)]),
        ("AU", '-', [s_navy], [(Charge.Canton, Crimson), (Charge.Star, Snow)]),
        ("BA", '-', [s_navy], [(Charge.Wedge, Amber), (Charge.Star, Snow)]),
        ("BR", '-', [Leaf], [(Charge.Diamond, Amber), (Charge.Dot, s_navy)]),
        ("CA", '|', [Crimson, Snow, Snow, Crimson], [(Charge.Leaf, Crimson)]),
        ("CV", '-', [s_navy, s_navy, s_navy, Snow, Crimson, Snow, s_navy], []), ("CO", '-', [Amber, Amber, s_navy, Crimson], []),
        ("KT", '|', [Amber, Snow, Leaf], []), ("HR", '-', [Crimson, Snow, s_navy], [(Charge.Diamond, Crimson), (Charge.Dot, Snow)]),
        ("CW", '-', [s_navy, s_navy, s_navy, s_navy, Amber, s_navy], [(Charge.Star, Snow)]),
        ("CZ", '-', [Snow, Crimson], [(Charge.Wedge, s_navy)]),
        ("CD", '-', [Sky], [(Charge.Band, Crimson), (Charge.Star, Amber)]),
        ("EC", '-', [Amber, Amber, s_navy, Crimson], [(Charge.Dot, Umber)]),
        ("EG", '-', [Crimson, Snow, Ink], [(Charge.Dot, Amber)]), ("EN", '-', [Snow], [(Charge.Cross, Crimson)]),
        ("GH", '-', [Crimson, Amber, Leaf], [(Charge.Star, Ink)]), ("HT", '-', [s_navy, Crimson], [(Charge.Diamond, Snow)]),
        ("IR", '-', [Leaf, Snow, Crimson], [(Charge.Dot, Crimson)]), ("IQ", '-', [Crimson, Snow, Ink], [(Charge.Bar, Leaf)]),
        ("JP", '-', [Snow], [(Charge.Disc, Crimson)]), ("JO", '-', [Ink, Snow, Leaf], [(Charge.Wedge, Crimson)]),
        ("MX", '|', [Leaf, Snow, Crimson], [(Charge.Dot, Umber)]), ("MA", '-', [Crimson], [(Charge.Star, Forest)]),
        ("NZ", '-', [s_navy], [(Charge.Canton, Snow), (Charge.Star, Crimson)]),
        ("NO", '-', [Crimson], [(Charge.Nordic, Snow), (Charge.NordicLine, s_navy)]),
        ("PA", '-', [Snow], [(Charge.Quarters, Crimson)]),
        ("PY", '-', [Crimson, Snow, s_navy], [(Charge.Dot, Leaf)]),
        ("PT", '|', [Forest, Forest, Crimson, Crimson, Crimson], [(Charge.Dot, Amber)]), ("QA", '|', [Snow, s_wine, s_wine], []),
        ("SA", '-', [Forest], [(Charge.Bar, Snow)]), ("SCT", '-', [Sky], [(Charge.Saltire, Snow)]),
        ("SN", '|', [Leaf, Amber, Crimson], [(Charge.Star, Forest)]), ("ZA", '-', [Crimson, Leaf, s_navy], [(Charge.Wedge, Ink)]),
        ("KR", '-', [Snow], [(Charge.Disc, Crimson), (Charge.Dot, s_navy)]), ("ES", '-', [Crimson, Amber, Amber, Crimson], []),
        ("SE", '-', [Sky], [(Charge.Nordic, Amber)]), ("CH", '-', [Crimson], [(Charge.Plus, Snow)]),
        ("TN", '-', [Crimson], [(Charge.Disc, Snow), (Charge.Star, Crimson)]), ("TR", '-', [Crimson], [(Charge.Moon, Snow)]),
        ("UY", '-', [Snow, Sky, Snow, Sky, Snow], [(Charge.Canton, Amber)]),
        ("US", '-', [Crimson, Snow, Crimson, Snow, Crimson], [(Charge.Canton, s_navy)]),
        ("UZ", '-', [Sky, Snow, Leaf], []),
    ];

    /// <summary>
    /// The code becomes part of the sprite's name, so a changed code in the table changes the name
    /// under which the flag is found.
    /// </summary>
    public void Add(SpriteBook.Writer book)
    {
        foreach (var (code, way, stripes, charges) in s_flags)
            book.Add("flag_" + code, new(36, 24, margin: 2, (canvas, box) => AllianceArt.Flag(canvas, box, way, stripes, () =>
            {
                // The order in the table is the order of painting. "TN" names its disc before its
                // star, since the disc would otherwise cover the star.
                foreach (var (charge, color) in charges)
                    Paint(canvas, box, charge, color);
            })));
    }

    /// <summary>
    /// Paints one charge in one colour. A new member of Charge needs a case here; without one it
    /// falls to the default and comes out as a canton, with no error.
    /// </summary>
    static void Paint(SKCanvas canvas, SKRect box, Charge charge, SKColor color)
    {
        var (x, y, w, h) = (box.MidX, box.MidY, box.Width, box.Height);
        // The upright bar of a Nordic cross stands nearer to the pole than the middle: at 13 of a
        // width of 36.
        var nordic = box.Left + w * .36f;
        switch (charge)
        {
            case Charge.Disc: canvas.Dot(x, y, h * .29f, color); break;
            // About half as wide as Disc, so it can lie on one and leave a ring, as in "KR".
            case Charge.Dot: canvas.Dot(x, y, h * .14f, color); break;
            case Charge.Star: Glyph(K.Star, .56f); break;
            case Charge.Leaf: Glyph(K.LeafMaple, .66f); break;
            case Charge.Moon: Glyph(K.MoonWaningCrescent, .6f); break;
            case Charge.Diamond:
                // As wide as the flag is high, and .68 of that in height: on a height of 24 it is
                // 24 by about 16.
                using (var path = Brush.Poly(new(x - h * .5f, y), new(x, y - h * .34f), new(x + h * .5f, y), new(x, y + h * .34f)))
                    canvas.Fill(path, color);
                break;
            // Both bars of Cross run from edge to edge, unlike those of Plus.
            case Charge.Cross: Lines(x, .2f); break;
            case Charge.Nordic: Lines(nordic, .26f); break;
            // Has the same middle as Nordic but less width, .12 against .26, so .07 of the height
            // stays visible on each side. It has to come after Nordic in the table, as in "NO".
            case Charge.NordicLine: Lines(nordic, .12f); break;
            case Charge.Plus:
                // The arms end .28 of the height from the middle, so the cross stands free of the
                // edges.
                canvas.Line(x - h * .28f, y, x + h * .28f, y, color, h * .2f);
                canvas.Line(x, y - h * .28f, x, y + h * .28f, color, h * .2f);
                break;
            case Charge.Saltire:
                canvas.Line(box.Left, box.Top, box.Right, box.Bottom, color, h * .17f);
                canvas.Line(box.Left, box.Bottom, box.Right, box.Top, color, h * .17f);
                break;
            // The one diagonal from the lower corner at the pole to the upper corner opposite;
            // Saltire draws both.
            case Charge.Band: canvas.Line(box.Left, box.Bottom, box.Right, box.Top, color, h * .24f); break;
            case Charge.Bar: canvas.Line(x - w * .22f, y, x + w * .22f, y, color, h * .12f); break;
            case Charge.Quarters:
                // Side 1 fills the upper right quarter and puts a star of that colour into the
                // lower right; side -1 fills the lower left and puts its star into the upper left.
                // Only the first colour comes from the table, the second is fixed here.
                foreach (var (side, field) in (ReadOnlySpan<(int, SKColor)>)[(1, color), (-1, s_navy)])
                {
                    using var quarter = Brush.Rect(Brush.Box(side > 0 ? x : box.Left, side > 0 ? box.Top : y, w / 2, h / 2));
                    canvas.Fill(quarter, field);
                    // The side moves the star by a quarter of the flag in both directions, and .17
                    // of the height is half the star's size, which centres it in the quarter.
                    Icons.Glyph(canvas, K.Star,
                        Brush.Box(x + side * w / 4 - h * .17f, y + side * h / 4 - h * .17f, h * .34f, h * .34f), field);
                }
                break;
            case Charge.Wedge:
                // The whole edge at the pole is the base, and the tip lies at .42 of the width,
                // halfway down.
                using (var path = Brush.Poly(new(box.Left, box.Top), new(box.Left + w * .42f, y), new(box.Left, box.Bottom)))
                    canvas.Fill(path, color);
                break;
            // Canton: the upper corner at the pole, .42 of the width and half of the height.
            default:
                using (var path = Brush.Rect(Brush.Box(box.Left, box.Top, w * .42f, h * .5f)))
                    canvas.Fill(path, color);
                break;
        }

        // Size is a share of the flag's height; taking half of it off the middle centres the
        // picture.
        void Glyph(K kind, float size) => Icons.Glyph(canvas, kind,
            Brush.Box(x - h * size / 2, y - h * size / 2, h * size, h * size), color);

        // The level bar runs through the middle of the height, and only the upright one moves with
        // "at". Both take their thickness from the height, so they are equally thick.
        void Lines(float at, float width)
        {
            canvas.Line(box.Left, y, box.Right, y, color, h * width);
            canvas.Line(at, box.Top, at, box.Bottom, color, h * width);
        }
    }
}

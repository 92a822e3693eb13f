/*
 * Draws alliance banners, country flags and the camp picture from shapes and palette colours. Add
 * registers them in the sprite book: banners by a pattern whose number picks a row of s_banners,
 * flags under "flag_" and the code, the name that AllianceCard.ShowFlag asks for, and the camp
 * under one fixed name. The painters hold no state and work from back to front, so the order of
 * their calls decides what covers what.
 */
using System.Text.RegularExpressions;
using Material.Icons;
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The banners of alliances, flags of countries, and the camp in which an alliance meets.</summary>
sealed class AllianceArt : IRecipes
{
    const int BannerWidth = 96, BannerHeight = 112;

    /// <summary>The cloth, its edge and the charge of each banner, "BAN1" first.</summary>
    static readonly (SKColor Cloth, SKColor Edge, K Charge)[] s_banners =
    [
        (Palette.Crimson, Palette.Glow, K.Gate), (Palette.Sky, Palette.Snow, K.HorseVariant), (Palette.Amber, Palette.Vellum, K.CoachLamp),
        (Palette.Violet, Palette.BrassLight, K.Compass), (Palette.Leaf, Palette.BrassLight, K.Tree), (Palette.Tile, Palette.Glow, K.Anvil),
        (Palette.Teal, Palette.Snow, K.Sailing), (Palette.Crimson.Tone(-.35f), Palette.Glow, K.Cat),
    ];

    /// <summary>Stripes from the pole ("|") or from the top ("-").</summary>
    static readonly (string Code, char Way, SKColor[] Stripes)[] s_flags =
    [
        ("DE", '-', [Palette.Ink, Palette.Crimson, Palette.Amber]), ("FR", '|', [Palette.Sky, Palette.Snow, Palette.Crimson]),
        ("IT", '|', [Palette.Leaf, Palette.Snow, Palette.Crimson]), ("NL", '-', [Palette.Crimson, Palette.Snow, Palette.Sky]),
        ("AT", '-', [Palette.Crimson, Palette.Snow, Palette.Crimson]), ("IE", '|', [Palette.Leaf, Palette.Snow, Palette.Amber]),
        ("BE", '|', [Palette.Ink, Palette.Amber, Palette.Crimson]), ("PL", '-', [Palette.Snow, Palette.Crimson]),
        ("UA", '-', [Palette.Sky, Palette.Amber]), ("HU", '-', [Palette.Crimson, Palette.Snow, Palette.Leaf]),
        ("RO", '|', [Palette.Sky, Palette.Amber, Palette.Crimson]), ("BG", '-', [Palette.Snow, Palette.Leaf, Palette.Crimson]),
        ("LT", '-', [Palette.Amber, Palette.Leaf, Palette.Crimson]), ("EE", '-', [Palette.Sky, Palette.Ink, Palette.Snow]),
    ];

    public void Add(SpriteBook.Writer book)
    {
        // A number without a banner makes the match fail and the result null: "BAN3" gives the
        // amber cloth with the coach lamp, "BAN0" and "BAN9" give nothing.
        book.AddPattern(@"BAN(\d+)", static match => Banner(match) is var (cloth, edge, charge)
            ? new(BannerWidth, BannerHeight, margin: 6, (canvas, box) => Hang(canvas, box, cloth, edge, charge))
            : null);
        foreach (var (code, way, stripes) in s_flags)
            book.Add("flag_" + code, new(36, 24, margin: 2, (canvas, box) => Flag(canvas, box, way, stripes)));
        book.Add("alliance_camp", 560, 190, Camp);
    }

    static (SKColor Cloth, SKColor Edge, K Charge)? Banner(Match match)
    {
        var number = int.Parse(match.Groups[1].ValueSpan);
        return number >= 1 && number <= s_banners.Length ? s_banners[number - 1] : null;
    }

    /// <summary>A swallow-tailed cloth on a crossbar.</summary>
    static void Hang(SKCanvas canvas, SKRect box, SKColor cloth, SKColor edge, K charge)
    {
        // Lengths are counted in units of a 96-wide banner, so a box 192 wide doubles them all.
        var unit = box.Width / BannerWidth;
        using var whole = Cloth(box.Inset(8 * unit));
        // Smaller by 5 units on each side than whole and painted over it, so the edge colour stays
        // visible as a border.
        using var inner = Cloth(box.Inset(13 * unit));
        canvas.Shadow(whole, 4 * unit, 3 * unit);
        canvas.Fill(whole, edge.Tone(.1f), edge.Tone(-.3f));
        canvas.Line(whole, Palette.Ink, 2.5f * unit);
        canvas.Fill(inner, cloth.Tone(.14f), cloth.Tone(-.3f));
        // Clipped to the inner cloth, since the folds run the full height of the box and would
        // cross the border.
        canvas.Inside(inner, () =>
        {
            // Folds.
            for (var i = 0; i < 3; i++)
                canvas.Line(box.Left + (28 + 20 * i) * unit, box.Top, box.Left + (24 + 20 * i) * unit, box.Bottom,
                    Palette.Ink.Fade(.10f), 7 * unit);
        });
        // Painted after the cloth to hide its upper end: the bar spans 3 to 11 units, and the
        // cloth begins at 8.
        using var bar = Brush.Round(Brush.Box(box.Left + 2 * unit, box.Top + 3 * unit, box.Width - 4 * unit, 8 * unit), 4 * unit);
        canvas.Fill(bar, Palette.Wood.Tone(.25f), Palette.Wood.Tone(-.3f));
        canvas.Line(bar, Palette.Ink, 2 * unit);
        foreach (var x in (ReadOnlySpan<float>)[box.Left + 4 * unit, box.Right - 4 * unit])
            Frames.Gem(canvas, x, box.Top + 7 * unit, 5 * unit, Palette.Amber);
        // In a box 96 by 112 the charge covers 22 to 74 across and 24 to 76 down, clear of the
        // inner cloth's notch, which reaches up to about 84.
        var side = 52 * unit;
        Icons.Pin(canvas, charge, Brush.Box(box.MidX - side / 2, box.Top + 24 * unit, side, side), Finish.Of(edge, .5f));
    }

    /// <summary>
    /// The middle point rises by 22% of the width to cut the tail: 17.6 for a cloth 80 wide. The
    /// caller disposes the path.
    /// </summary>
    static SKPath Cloth(SKRect box) => Brush.Poly(new(box.Left, box.Top), new(box.Right, box.Top), new(box.Right, box.Bottom),
        new(box.MidX, box.Bottom - box.Width * .22f), new(box.Left, box.Bottom));

    /// <param name="charge">Paints what lies on the stripes.</param>
    internal static void Flag(SKCanvas canvas, SKRect box, char way, SKColor[] stripes, Action? charge = null)
    {
        using var edge = Brush.Round(box.Inset(1), 3);
        canvas.Inside(edge, () =>
        {
            // Three stripes in a 36 by 24 flag are 12 by 24 each for '|' and 36 by 8 for '-'; any
            // sign but '|' counts as '-'.
            var (width, height) = way == '|' ? (box.Width / stripes.Length, box.Height) : (box.Width, box.Height / stripes.Length);
            for (var i = 0; i < stripes.Length; i++)
            {
                var (x, y) = way == '|' ? (i * width, 0f) : (0f, i * height);
                using var stripe = Brush.Rect(Brush.Box(box.Left + x, box.Top + y, width, height));
                canvas.Fill(stripe, stripes[i]);
            }
            charge?.Invoke();
        });
        canvas.Line(edge, Palette.Ink, 1.6f);
    }

    /// <summary>Tents and a fire on a hill in the evening.</summary>
    static void Camp(SKCanvas canvas, SKRect box)
    {
        // The numbers below belong to a picture of 560 by 190, the size given in Add; change them
        // together.
        Frames.Scene(canvas, box, 560, 190, () =>
        {
            new EveningLand(0, 560, 190).Paint(canvas);
            using var hill = Brush.Svg("M0 190 L0 152 Q140 132 300 146 T560 140 L560 190 Z");
            canvas.Fill(hill, Palette.Forest.Tone(-.35f), Palette.Forest.Tone(-.6f));
            canvas.Glow(402, 148, 120, Palette.Glow.Fade(.38f), .6f);
            Tent(canvas, 318, 152, 1.1f, Palette.Crimson);
            Tent(canvas, 488, 150, 1.25f, Palette.Teal);
            Tent(canvas, 240, 146, .7f, Palette.Amber);
            // The two values swap the ends and so cross the logs at x 402, at the foot of the
            // flame painted next.
            foreach (var lean in (ReadOnlySpan<float>)[-9, 9])
                canvas.Line(402 - lean, 164, 402 + lean, 157, Palette.Wood.Tone(-.2f), 5);
            using var flame = Brush.Svg("M392 158 Q388 144 399 136 Q400 128 404 122 Q406 134 412 140 Q417 150 411 158 Z");
            canvas.Fill(flame, Palette.Glow, Palette.Amber.Mix(Palette.Crimson, .4f));
        });
    }

    static void Tent(SKCanvas canvas, float x, float y, float scale, SKColor color)
    {
        // The foot stays at y + 6 for any scale, so only height and width grow: at 1.1 the top is
        // 50.6 above y and each side reaches 44 out.
        using var side = Brush.Poly(new(x, y - 46 * scale), new(x + 40 * scale, y + 6), new(x - 40 * scale, y + 6));
        using var door = Brush.Poly(new(x, y - 30 * scale), new(x + 11 * scale, y + 6), new(x - 11 * scale, y + 6));
        canvas.Fill(side, color.Tone(.05f), color.Tone(-.45f));
        canvas.Line(side, Palette.Ink, 2);
        canvas.Fill(door, Palette.Glow.Tone(-.1f), Palette.Amber.Tone(-.4f));
        canvas.Line(x, y - 46 * scale, x, y - 62 * scale, Palette.Wood, 2.5f);
        using var flag = Brush.Poly(new(x, y - 62 * scale), new(x + 15 * scale, y - 57 * scale), new(x, y - 51 * scale));
        canvas.Fill(flag, color);
    }
}

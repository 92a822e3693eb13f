/*
 * Paints the night hall with the magic door as the sprite "image_magic_door". Frames.Scene is
 * given the design size of 588 by 330, and all drawing uses those units. The order is from back to
 * front: Hall lays wall and floor, Door sets the arch with its sky and signs on them, and Pillar
 * is called once for each side. Scattered joints and stars come from remainders instead of random
 * numbers, so each drawing is the same.
 */
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;
using static System.FormattableString;

namespace Crownmere;

/// <summary>The hall of the magic door, by night.</summary>
sealed class MagicDoorArt : IRecipes
{
    /// <summary>
    /// The arch in Door has its sides written out as 196 and 392, which is Middle 98 either way. A
    /// new Width would shift glows, swirls and signs but not the arch.
    /// </summary>
    const float Width = 588, Height = 330, Floor = 262, Middle = Width / 2;

    public void Add(SpriteBook.Writer book) => book.Add("image_magic_door", Width, Height, static (canvas, box) =>
    {
        Frames.Scene(canvas, box, Width, Height, () =>
        {
            Hall(canvas);
            Door(canvas);
            foreach (var x in (ReadOnlySpan<float>)[88, Width - 88])
                Pillar(canvas, x);
        });
    });

    static void Hall(SKCanvas canvas)
    {
        using var wall = Brush.Rect(Brush.Box(0, 0, Width, Floor));
        using var floor = Brush.Rect(Brush.Box(0, Floor, Width, Height - Floor));
        canvas.Fill(wall, Palette.Plum, Palette.Heather.Tone(-.35f));
        canvas.Fill(floor, Palette.Grape.Tone(-.2f), Palette.Ink);
        for (var y = 24; y < Floor; y += 34)
            canvas.Line(0, y, Width, y, Palette.Ink.Fade(.35f), 2);
        // Eight joints to a row, each filling the height between two of the lines above: i = 10
        // gives x = 710 % 588 = 122 in row 1, from y 24 to 58.
        for (var i = 0; i < 60; i++)
            canvas.Line(i * 71 % Width, i / 8 * 34 - 10, i * 71 % Width, i / 8 * 34 + 24, Palette.Ink.Fade(.3f), 2);
        canvas.Glow(Middle, 130, 300, Palette.Violet.Fade(.5f));
        canvas.Glow(Middle, Floor + 16, 260, Palette.Sky.Fade(.45f), .2f);
    }

    /// <summary>An arch of stone with signs; behind it turns another sky.</summary>
    static void Door(SKCanvas canvas)
    {
        using var arch = Brush.Svg(Invariant($"M196 {Floor} L196 128 Q196 26 294 22 Q392 26 392 128 L392 {Floor} Z"));
        // Strokes lie centred on the path, so the widest goes first. The fill then hides their
        // inner halves, which leaves 4 units of dark groove, 15 of stone and 3 of ink outside the
        // opening.
        canvas.Line(arch, Palette.Ink, 44);
        canvas.Line(arch, Palette.Stone.Tone(-.3f), 38);
        canvas.Line(arch, Palette.Stone.Tone(-.55f), 8);
        canvas.Fill(arch, Palette.Violet.Tone(-.3f), Palette.Sky.Tone(.1f));
        canvas.Inside(arch, () =>
        {
            for (var i = 0; i < 5; i++)
            {
                var r = 26 + i * 26;
                // Invariant keeps the decimal point in every culture, as a comma would split the
                // path's numbers. The largest r is 130, wider than the half opening of 98, so the
                // swirls need Inside to cut them off.
                using var swirl = Brush.Svg(
                    Invariant($"M{Middle - r} 140 Q{Middle - r * .4f} {140 - r} {Middle + r * .7f} {140 - r * .6f} T{Middle + r} ")
                    + Invariant($"{150 + r * .5f}"));
                canvas.Line(swirl, Palette.Snow.Fade(.34f - i * .05f), 9 - i);
            }
            canvas.Glow(Middle, 140, 92, Palette.Snow.Fade(.85f));
            for (var i = 0; i < 40; i++)
                canvas.Dot(200 + i * 73 % 190, 30 + i * 47 % 226, 1 + i % 3 * .8f, Palette.Snow.Fade(.6f + i % 4 * .1f));
        });
        K[] signs = [K.StarFourPoints, K.Hexagram, K.MoonWaningCrescent, K.Eye, K.WhiteBalanceSunny, K.Hexagram, K.StarFourPoints];
        for (var i = 0; i < signs.Length; i++)
        {
            // Spreads the signs over a half circle from left to right: the first at (195, 118),
            // the fourth on top at (294, 22), the last at (393, 118). The division needs at least
            // two signs.
            var angle = MathF.PI * i / (signs.Length - 1);
            var (x, y) = (Middle - MathF.Cos(angle) * 99, 118 - MathF.Sin(angle) * 96);
            canvas.Glow(x, y, 20, Palette.Glow.Fade(.5f));
            Icons.Pin(canvas, signs[i], Brush.Box(x - 11, y - 11, 22, 22), Finish.Gold);
        }
    }

    static void Pillar(SKCanvas canvas, float x)
    {
        using var shaft = Brush.Rect(Brush.Box(x - 25, -4, 50, Floor + 8));
        using var foot = Brush.Round(Brush.Box(x - 35, Floor - 14, 70, 24), 4);
        // The foot comes second to cover the shaft's lower end. The shaft starts at -4, so its
        // upper outline stays out of the picture.
        foreach (var part in (ReadOnlySpan<SKPath>)[shaft, foot])
        {
            canvas.Fill(part, Palette.Stone.Tone(-.35f), Palette.Stone.Tone(-.7f), across: true);
            canvas.Line(part, Palette.Ink, 2.5f);
        }
        canvas.Glow(x, 92, 62, Palette.Sky.Fade(.7f));
        Icons.Pin(canvas, K.Fire, Brush.Box(x - 17, 72, 34, 34), Finish.Of(Palette.Sky));
    }
}

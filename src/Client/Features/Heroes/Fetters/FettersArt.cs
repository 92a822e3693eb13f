/*
 * Draws a large and a small picture for each bond in s_bonds, both by the same steps. Add enters
 * them in the book, and Paint lays the scene down from back to front: sky, glow, far hills, near
 * hills, banner. Hills and Banner use the coordinates that Paint sets up, so they must be called
 * between its Save and Restore.
 */
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The pictures of the bonds between heroes: a land in the bond's own light, and its sign on a banner.</summary>
sealed class FettersArt : IRecipes
{
    /// <summary>
    /// The names must match the "bg" column that FettersConfig reads, as it puts the same "bj_" and
    /// "image_" before it.
    /// </summary>
    static readonly (string Name, SKColor Sky, SKColor Light, SKColor Land, K Sign)[] s_bonds =
    [
        ("gate", Palette.Sky.Tone(-.35f), Palette.Glow, Palette.Stone, K.ShieldHome),
        ("north", Palette.Slate, Palette.Snow, Palette.Snow, K.Axe),
        ("wood", Palette.Forest.Tone(-.3f), Palette.Meadow.Tone(.3f), Palette.Forest, K.PineTree),
        ("tower", Palette.Plum, Palette.Violet.Tone(.3f), Palette.Heather, K.BookOpenVariant),
        ("mercy", Palette.Water, Palette.Vellum, Palette.Meadow, K.HandHeart),
        ("dance", Palette.Crimson.Tone(-.5f), Palette.Amber, Palette.Tile, K.Fencing),
        ("crown", Palette.Teal.Tone(-.4f), Palette.Glow, Palette.Grass, K.Crown),
        ("dusk", Palette.Ink, Palette.Crimson.Tone(.1f), Palette.Grape, K.MoonWaningCrescent),
        ("sky", Palette.Sky, Palette.Vellum, Palette.Rock, K.Bird),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var bond in s_bonds)
        {
            book.Add("bj_" + bond.Name, 588, 230, (canvas, box) => Paint(canvas, box, bond.Sky, bond.Light, bond.Land, bond.Sign));
            book.Add("image_" + bond.Name, 280, 132, (canvas, box) => Paint(canvas, box, bond.Sky, bond.Light, bond.Land, bond.Sign));
        }
    }

    static void Paint(SKCanvas canvas, SKRect box, SKColor sky, SKColor light, SKColor land, K sign)
    {
        using var frame = Brush.Cut(box.Inset(2), 10);
        canvas.Inside(frame, () =>
        {
            canvas.Save();
            canvas.Translate(box.MidX, box.Top);
            // From here on the picture is 100 high with x = 0 in its middle. A box of 588 by 230
            // is scaled by 2.3 and reaches about 128 to each side, one of 280 by 132 about 106, so
            // the sky's 160 covers both.
            canvas.Scale(box.Height / 100);
            canvas.Fill(Brush.Rect(Brush.Box(-160, 0, 320, 100)), sky, light.Mix(sky, .35f));
            canvas.Glow(0, 46, 92, light.Fade(.75f));
            Hills(canvas, 62, 9, 31, land.Mix(light, .4f), land.Tone(-.25f));
            Hills(canvas, 78, 7, 47, land.Tone(-.15f), land.Tone(-.55f));
            Banner(canvas, sky, sign);
            canvas.Restore();
        });
        // Comes after the scene and outside its clip, so the hills don't cover the border.
        canvas.Line(frame, Palette.Brass, 3);
    }

    static void Hills(SKCanvas canvas, float height, float rise, float step, SKColor top, SKColor foot)
    {
        using var hills = new SKPath();
        hills.MoveTo(-180, 104);
        hills.LineTo(-180, height);
        for (var (x, i) = (-180f, 0); x < 180; x += step, i++)
            hills.QuadTo(x + step / 2, height + (i % 2 == 0 ? -rise : rise * .6f) * (1 + i % 3 * .4f), x + step, height + i % 3 * 2);
        // Must lie right of the last step, which ends at 192 for a step of 31 and at 196 for 47.
        hills.LineTo(200, 104);
        hills.Close();
        canvas.Fill(hills, top, foot);
        canvas.Line(hills, Palette.Ink.Fade(.45f), 1);
    }

    static void Banner(SKCanvas canvas, SKColor color, K sign)
    {
        using var cloth = Brush.Poly(new(-22, 10), new(22, 10), new(22, 72), new(0, 62), new(-22, 72));
        canvas.Shadow(cloth, 3, 2);
        canvas.Line(-29, 9, 29, 9, Palette.Ink, 5);
        canvas.Line(-28, 9, 28, 9, Palette.BrassLight, 3);
        canvas.Fill(cloth, color.Tone(.12f), color.Tone(-.35f));
        canvas.Line(cloth, Palette.Brass, 2);
        Icons.Pin(canvas, sign, Brush.Box(-16, 19, 32, 32), Finish.Gold);
    }
}

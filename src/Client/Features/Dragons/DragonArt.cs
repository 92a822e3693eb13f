/*
 * Registers painters with the sprite book for seven dragon lairs, one egg and the imprints, whose
 * names are matched by pattern. Add is the entry; it hands over Lair and Egg as drawing callbacks,
 * and the tables of colours, glyphs and grades supply what differs between pictures. Table order
 * matters, because a row's index becomes part of the sprite name.
 */
using Material.Icons;
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The lairs of the dragon's forms, its egg and its imprints.</summary>
sealed class DragonArt : IRecipes
{
    /// <summary>
    /// The ridge paths in Lair are written out in this 570 by 430 space, so a new size needs new
    /// paths too. Ledge counts from the top.
    /// </summary>
    const float Width = 570, Height = 430, Ledge = 282;

    /// <summary>Above, at the horizon, and the rocks, for each form. The first is that of a form that nobody has seen yet.</summary>
    static readonly (SKColor Sky, SKColor Horizon, SKColor Rock)[] s_lairs =
    [
        (Palette.Ink, Palette.Heather, Palette.Grape), (Palette.Sky, Palette.Glow, Palette.Forest),
        (Palette.Slate, Palette.Snow, Palette.Slate),
        (Palette.Grape, Palette.Violet, Palette.Heather), (Palette.Tile, Palette.Amber, Palette.Earth),
        (Palette.Ink, Palette.Crimson, Palette.Plum),
        (Palette.Sky.Tone(-.2f), Palette.Vellum, Palette.Stone),
    ];

    /// <summary>What is cut into the imprints of each place.</summary>
    static readonly K[] s_seals =
        [K.Fire, K.Wall, K.Heart, K.Sword, K.BowArrow, K.Horse, K.StarFourPoints, K.Skull, K.WeatherWindy, K.Crown];

    /// <summary>
    /// Lowest grade first: the digit at the end of an imprint's name picks from here, counting from
    /// 1.
    /// </summary>
    static readonly Finish[] s_grades = [Finish.Stone, Finish.Leaf, Finish.Water, Finish.Magic, Finish.Gold];

    public void Add(SpriteBook.Writer book)
    {
        for (var i = 0; i < s_lairs.Length; i++)
        {
            // A local of its own for each pass; a callback that captured i would see its final
            // value once the loop is over.
            var lair = s_lairs[i];
            // Floor is a share of the height, 282 / 430 or about 0.66, a little below the ledge's
            // rim, which is at 268 in the middle.
            book.Add($"julongbeijing{i}", new(Width, Height, (canvas, box) => Lair(canvas, box, lair.Sky, lair.Horizon, lair.Rock))
            {
                Floor = Ledge / Height,
            });
        }
        book.Add("dragon_egg", 200, 240, Egg);
        foreach (var (i, glyph) in s_seals.Index())
            book.AddPattern($"SEAL{i + 1}_(\\d)", match =>
            {
                // Digits outside the table are clamped: SEAL3_0 gets Stone, and SEAL3_7 becomes 5,
                // index 4, Gold.
                var grade = s_grades[Math.Clamp(int.Parse(match.Groups[1].ValueSpan), 1, s_grades.Length) - 1];
                return new(56, 56, new ItemLook(Vessel.Coin, grade, glyph, Finish.Cream).Draw);
            });
    }

    /// <summary>The mouth of a cave high in the mountains, and a ledge to stand on.</summary>
    static void Lair(SKCanvas canvas, SKRect box, SKColor sky, SKColor horizon, SKColor rock)
    {
        Frames.Scene(canvas, box, Width, Height, () =>
        {
            using var whole = Brush.Rect(Brush.Box(0, 0, Width, Height));
            canvas.Fill(whole, sky, horizon);
            canvas.Glow(Width / 2, 250, 230, Palette.Glow.Fade(.45f));
            // Painted from back to front; the farther ridge takes more of the horizon's colour,
            // .65 against .3, and so looks hazier.
            Ridge(canvas, rock.Mix(horizon, .65f),
                "M0 210 L70 130 L120 175 L190 80 L260 180 L330 110 L400 185 L470 70 L570 190 L570 430 L0 430 Z");
            Ridge(canvas, rock.Mix(horizon, .3f), "M0 250 L90 195 L170 245 L250 210 L350 255 L450 190 L570 260 L570 430 L0 430 Z");
            // Sparks scattered by remainders, so that each painting is alike: i = 7 lands at (99,
            // 89) with radius 1.7.
            for (var i = 0; i < 36; i++)
                canvas.Dot(70 + i * 67 % 440, 40 + i * 47 % 280, 1 + i % 3 * .7f, Palette.Glow.Fade(.3f + i % 4 * .12f));
            Ridge(canvas, rock.Tone(-.1f), "M0 298 Q130 264 285 268 Q440 264 570 298 L570 430 L0 430 Z");
            canvas.Oval(Width / 2, 330, 200, 34, Palette.Ink.Fade(.25f));
            // Last, since this dark arch frames the view and must cover the ends of the ridges.
            Ridge(canvas, rock.Tone(-.55f),
                "M0 0 L570 0 L570 430 L508 430 Q540 300 505 200 Q470 70 330 46 Q180 30 95 110 Q40 170 52 290 Q58 370 40 430 L0 430 Z");
        });

        static void Ridge(SKCanvas canvas, SKColor color, string data)
        {
            using var path = Brush.Svg(data);
            canvas.Fill(path, color.Tone(.12f), color.Tone(-.25f));
        }
    }

    /// <summary>An egg with scales, in which something glows.</summary>
    static void Egg(SKCanvas canvas, SKRect box)
    {
        canvas.Save();
        // From here the origin is the egg's middle, in units of a 200 by 240 box.
        canvas.Translate(box.MidX, box.MidY);
        canvas.Scale(box.Width / 200, box.Height / 240);
        canvas.Glow(0, 10, 120, Palette.Violet.Fade(.6f));
        using var shell = Brush.Svg("M0 -100 C50 -100 78 -20 78 30 C78 76 44 104 0 104 C-44 104 -78 76 -78 30 C-78 -20 -50 -100 0 -100 Z");
        // Stroked before the fill, which then covers the line's inner half.
        canvas.Line(shell, Palette.Ink, 7);
        canvas.Inside(shell, () =>
        {
            canvas.Fill(shell, Palette.Heather.Tone(.3f), Palette.Grape);
            // Rows climb from y = 100 to -89, odd ones shifted by half a step, and each is painted
            // after the one below it.
            for (var row = 0; row < 8; row++)
                for (var i = -3; i <= 3; i++)
                {
                    var (x, y) = (i * 30 + row % 2 * 15, 100 - row * 27);
                    using var scale = Brush.Ellipse(x, y, 17, 20);
                    canvas.Fill(scale, Palette.Heather.Tone(.35f - row * .02f), Palette.Grape.Tone(.1f));
                    canvas.Line(scale, Palette.Ink.Fade(.5f), 2);
                }
            canvas.Glow(-24, -36, 60, Palette.Snow.Fade(.45f));
        });
        canvas.Restore();
    }
}

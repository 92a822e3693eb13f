/*
 * Paints the pictures of star watching and enters them in the sprite book under their names. Scene
 * gives the backgrounds a common night and lets a callback paint over it; Altar is such a
 * callback, which sets Towers, a terrace and Lamp into it. Lamp is also a sprite of its own, and
 * Circle paints the frames of the rising sparks. The painters keep no state, so a picture follows
 * from its box and its arguments alone.
 */
using SkiaSharp;
using B = Crownmere.Engine.BuildingKind;

namespace Crownmere;

/// <summary>Star watching: the night in which it takes place, and the lamp.</summary>
sealed class StarArt : IRecipes
{
    /// <summary>The lamp is drawn in a box of this size.</summary>
    const float LampWidth = 204, LampHeight = 132;

    const int SparkFrames = 24, Sparks = 18;

    public void Add(SpriteBook.Writer book)
    {
        book.Add("stars_sky", Scene(584, 104, static (_, _) => { }));
        book.Add("storedvalue_stars_bg", Scene(560, 170, static (canvas, box) => Towers(canvas, box, 0.8f)));
        book.Add("stars_cave", Scene(584, 404, static (canvas, box) =>
            canvas.Glow(box.MidX, box.MidY, box.Width * 0.6f, Palette.Violet.Fade(0.35f))));
        book.Add("bj_guanxingjie", Scene(560, 400, static (canvas, box) => Altar(canvas, box, isLit: true)));
        book.Add("bj_guanxingjie2", Scene(560, 400, static (canvas, box) => Altar(canvas, box, isLit: false)));
        // The flame's glow sits 12 from the right edge with a size of 40 and so reaches past the
        // box; the margin leaves room for it.
        book.Add("stars_lamp",
            new SpriteRecipe(LampWidth, LampHeight, margin: 40, static (canvas, box) => Lamp(canvas, box, isLit: true)));
        for (var frame = 0; frame < SparkFrames; frame++)
        {
            // Takes the middle of each frame's share, so part runs from about 0.02 to 0.98 and
            // never reaches 0 or 1. It is declared inside the loop, so that each recipe keeps its
            // own value.
            var part = (frame + 0.5f) / SparkFrames;
            book.Add($"huaHen{frame:00}", 460, 300, (canvas, box) => Circle(canvas, box, part));
        }
    }

    /// <summary>A starry night with something in it.</summary>
    static SpriteRecipe Scene(float width, float height, Action<SKCanvas, SKRect> more) => new(width, height, margin: 0, (canvas, box) =>
    {
        Frames.Scene(canvas, box, () =>
        {
            // The land is painted from the origin, so the canvas is moved to the corner of the
            // box. It must be restored before the callback runs, which reckons with the box's own
            // coordinates.
            canvas.Save();
            canvas.Translate(box.Left, box.Top);
            new EveningLand(0, box.Width, box.Height).Paint(canvas);
            canvas.Restore();
            more(canvas, box);
        });
    });

    static void Towers(SKCanvas canvas, SKRect box, float scale)
    {
        var scene = new Landscape();
        scene.Add(box.Left + box.Width * 0.14f, box.Bottom - box.Height * 0.3f, scale, static kit => kit.Build(B.StarTower));
        scene.Add(box.Right - box.Width * 0.14f, box.Bottom - box.Height * 0.3f, scale, static kit => kit.Build(B.MageTower));
        scene.Draw(canvas);
    }

    /// <summary>The lamp on its terrace, between the towers of the star watchers.</summary>
    static void Altar(SKCanvas canvas, SKRect box, bool isLit)
    {
        Towers(canvas, box, 0.9f);
        var (x, ground) = (box.MidX, box.Bottom - box.Height * 0.26f);
        // From the lowest and widest step to the highest, as each is painted over the one below.
        // The tones grow lighter upwards, and the ink oval, 12 lower, remains visible as the
        // step's edge.
        ReadOnlySpan<(float, float, float)> steps = [(30, 190, -0.45f), (14, 150, -0.3f), (0, 116, -0.15f)];
        foreach (var (drop, width, tone) in steps)
        {
            canvas.Oval(x, ground + drop + 12, width, width * 0.2f, Palette.Ink);
            canvas.Oval(x, ground + drop, width, width * 0.2f, Palette.Stone.Tone(tone));
        }
        // Comes before the lamp, so that the light lies behind it.
        if (isLit)
            canvas.Glow(x, ground - 100, 280, Palette.Glow.Fade(0.55f));
        // The box of 340 by 220 is 5/3 of the lamp's own size in both directions, so the lamp
        // isn't distorted. Keep that ratio when changing it.
        Lamp(canvas, Brush.Box(x - 170, ground - 208, 340, 220), isLit);
    }

    static void Lamp(SKCanvas canvas, SKRect box, bool isLit)
    {
        var (light, dark) = isLit ? (Palette.BrassLight, Palette.Brass.Tone(-0.1f))
            : (Palette.Brass.Tone(-0.2f), Palette.Brass.Tone(-0.6f));
        canvas.Save();
        canvas.Translate(box.Left, box.Top);
        // The paths below are written in units of LampWidth by LampHeight; this fits them to
        // whatever box is given.
        canvas.Scale(box.Width / LampWidth, box.Height / LampHeight);
        using var handle = Brush.Svg("M40 66 Q6 54 10 82 Q16 106 50 94");
        // The narrower line covers the middle of the wider one and leaves an ink rim of 2.5 on
        // each side.
        canvas.Line(handle, Palette.Ink, 13);
        canvas.Line(handle, dark.Tone(0.1f), 8);
        Part("M76 106 L112 106 Q114 118 130 126 L58 126 Q74 118 76 106 Z");
        Part("M32 62 Q36 112 94 114 Q130 112 148 86 Q162 64 190 50 Q198 44 190 38 Q174 36 156 50 Q146 60 132 60 L40 58 Q32 58 32 62 Z");
        Part("M58 58 Q62 32 90 30 Q118 32 122 58 Z");
        Part("M90 12 Q101 20 90 32 Q79 20 90 12 Z");
        using var band = Brush.Svg("M38 74 Q90 88 148 76");
        canvas.Line(band, Palette.Crimson.Tone(isLit ? 0.1f : -0.4f), 5);
        foreach (var gem in (ReadOnlySpan<float>)[66, 92, 118])
            canvas.Dot(gem, 81, 4.5f, isLit ? Palette.Sky.Tone(0.4f) : Palette.Slate.Tone(-0.3f));
        if (isLit)
        {
            canvas.Glow(192, 26, 40, Palette.Glow.Fade(0.8f));
            using var flame = Brush.Svg("M192 40 Q176 26 190 2 Q210 24 194 40 Z");
            canvas.Fill(flame, Palette.Vellum, Palette.Amber);
        }
        canvas.Restore();

        void Part(string data)
        {
            using var shape = Brush.Svg(data);
            // The fill covers the inner half of this line, so 3 of its 6 remain as an outline.
            canvas.Line(shape, Palette.Ink, 6);
            canvas.Fill(shape, light, dark);
        }
    }

    /// <summary>Sparks that rise around the lamp. They begin and end with nothing.</summary>
    static void Circle(SKCanvas canvas, SKRect box, float part)
    {
        for (var i = 0; i < Sparks; i++)
        {
            // Sparks start at different heights and go back to the bottom at 1: at part 0.5, spark
            // 9 of 18 has 0.7 + 0.5 = 1.2, which becomes 0.2. Turns of 2.4 radians keep neighbours
            // apart.
            var (turn, rise) = (i * 2.4f + part * 5, (part * 1.4f + i / (float)Sparks) % 1);
            // The circle narrows as a spark rises, to half its width at the top.
            var x = box.MidX + MathF.Cos(turn) * box.Width * 0.42f * (1 - rise * 0.5f);
            var y = box.Bottom - 20 - rise * (box.Height - 40);
            // The first sine hides the jump from top to bottom, the second the jump from the last
            // frame to the first. The 0.1 keeps the star from shrinking to a point.
            var size = 13 * MathF.Sin(rise * MathF.PI) * MathF.Sin(part * MathF.PI) + 0.1f;
            canvas.Glow(x, y, size * 2.4f, Palette.Glow.Fade(0.7f));
            var waist = size * 0.25f;
            // Eight corners in turn, four tips at full size and four waists at a quarter of it.
            using var star = Brush.Poly(new(x, y - size), new(x + waist, y - waist), new(x + size, y), new(x + waist, y + waist),
                new(x, y + size), new(x - waist, y + waist), new(x - size, y), new(x - waist, y - waist));
            canvas.Fill(star, Palette.Vellum);
        }
    }
}

/*
 * Paints one figure's face in one mood, with X zero in the middle of the face. Paint lays down a
 * shaded skin and then takes one of two ways: skull and shade go to PaintHollow, which takes no
 * mood, the rest to PaintLiving. That one paints both eyes with their brows, then the mouth. Its
 * ink and fill are shared with the helpers, which change them as they go, so the mouth, which
 * recolours the ink, has to come after the eyes.
 */
namespace Crownmere.Engine.Figures;

/// <summary>Paints eyes, brows and mouth. X runs from minus half to half around the head, Y from crown to chin.</summary>
static class FacePainter
{
    public static void Paint(SKCanvas canvas, FigureRow row, Mood mood, float half, float height)
    {
        var skin = row.Face switch
        {
            Face.Skull => Palette.Plaster,
            Face.Shade => Palette.Plum,
            Face.Stone => Palette.Slate.Tone(0.2f),
            _ => row.Paint.Skin,
        };
        using (var shader = SKShader.CreateLinearGradient(new(0, 0), new(0, height),
            [skin.Tone(0.15f), skin.Tone(0.12f), skin, skin.Tone(-0.3f)], [0, 0.5f, 0.8f, 1], SKShaderTileMode.Clamp))
        using (var paint = new SKPaint { Shader = shader })
            canvas.DrawRect(-half, 0, half * 2, height, paint);
        if (row.Face is Face.Skull or Face.Shade) PaintHollow(canvas, row.Paint.Glow, height, row.Face == Face.Skull);
        else PaintLiving(canvas, row, mood, skin, height);
    }

    static void PaintLiving(SKCanvas canvas, FigureRow row, Mood mood, SKColor skin, float height)
    {
        const float eyeX = 28;
        var face = row.Face;
        using var soft = Brush.Soft(5);
        using var ink = new SKPaint
        {
            IsAntialias = true, Color = Palette.Plum, Style = SKPaintStyle.Stroke, StrokeWidth = 4, StrokeCap = SKStrokeCap.Round,
        };
        using var fill = new SKPaint { IsAntialias = true };
        float eyeY = height * 0.56f;
        float wide = face is Face.Brute or Face.Stern or Face.Old ? 13 : 15, high = face is Face.Keen or Face.Calm ? 19 : 15;

        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            soft.Color = Dyes.Ember.Fade(face switch { Face.Stone => 0, Face.Brute => 0.12f, _ => 0.28f });
            canvas.DrawOval(side * 40, height * 0.7f, 14, 8, soft);                   // cheek
            soft.Color = skin.Tone(-0.5f).Fade(0.25f);
            canvas.DrawOval(side * eyeX, eyeY - 2, wide + 5, high + 3, soft);         // eye socket
            canvas.Save();
            canvas.Translate(side * eyeX, eyeY);
            // Mirrors one of the two eyes, so that plus X points outward on both sides and one
            // drawing serves the pair. The slant of the brow and the longer outer end of the lash
            // depend on it.
            canvas.Scale(side, 1);
            // The shut lid sags: its ends lie at 2 and the control point at 9, so the middle of
            // the curve comes to 5.5.
            if (mood == Mood.Shut) DrawCurve(canvas, ink, -wide, 2, 0, 9, wide, 2);
            else PaintEye(canvas, row, fill, ink, wide, high);
            PaintBrow(canvas, row, mood, wide, high);
            canvas.Restore();
        }
        PaintMouth(canvas, face, mood, skin, ink, fill, height * 0.81f);
    }

    static void PaintEye(SKCanvas canvas, FigureRow row, SKPaint fill, SKPaint ink, float wide, float high)
    {
        var (stone, keen) = (row.Face == Face.Stone, row.Face == Face.Keen);
        using var shape = new SKPath();
        shape.MoveTo(-wide, 1);
        shape.CubicTo(-wide, -high, wide * 0.8f, -high, wide + 1, -2);
        shape.CubicTo(wide, high * 0.8f, -wide * 0.6f, high * 0.85f, -wide, 1);
        fill.Color = stone ? row.Paint.Glow : Palette.Snow.Tone(0.5f);
        canvas.Draw(shape, fill);
        if (!stone)
        {
            canvas.Save();
            // The iris is taller than the opening: at 15 by 15 it reaches up to -13.6, while the
            // middle of the lid lies at about -11.4. The clip cuts it along the lid.
            canvas.Clip(shape);
            fill.Color = row.Paint.Glow.Tone(-0.45f);                                 // dark and large, or it is lost at 95 pixels
            canvas.DrawOval(-1, -1, wide * 0.74f, high * 0.84f, fill);
            fill.Color = row.Paint.Glow.Tone(0.3f);
            canvas.DrawOval(-1, 5, wide * 0.5f, high * 0.38f, fill);
            fill.Color = Palette.Plum;
            canvas.DrawOval(-1, -2, wide * 0.42f, high * 0.5f, fill);
            fill.Color = SKColors.White;
            canvas.DrawCircle(-wide * 0.35f, -high * 0.35f, 3.2f, fill);
            canvas.Restore();
        }
        ink.StrokeWidth = keen ? 6.5f : 5.5f;
        // Follows the upper lid with the same control points but runs past its outer corner,
        // further and higher for a keen face. It is drawn after the clip is gone, so the stroke
        // keeps its full width.
        using var lash = new SKPath();
        lash.MoveTo(-wide, 1);
        lash.CubicTo(-wide, -high, wide * 0.8f, -high, wide + (keen ? 6 : 2), keen ? -7 : -2);
        canvas.Draw(lash, ink);
    }

    static void PaintBrow(SKCanvas canvas, FigureRow row, Mood mood, float wide, float high)
    {
        // Y grows downward, so anger lowers the inner end of the brow and lifts the outer one by
        // half as much. A stern face that shouts has 6 + 5 = 11: with high at 15 the inner end
        // goes from -21 to -10, the outer from -20 to -25.5. Glad clears it whatever the face.
        var anger = mood == Mood.Glad ? 0
            : row.Face switch { Face.Stern or Face.Brute or Face.Stone => 6, Face.Old => 2, _ => 0 } + (mood == Mood.Shout ? 5 : 0);
        using var brow = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round,
            StrokeWidth = row.Face switch { Face.Keen => 5, Face.Old or Face.Brute => 10, _ => 7.5f },
            Color = row.Hair == Hair.None ? row.Paint.Skin.Tone(-0.6f) : row.Paint.Hair.Tone(-0.3f),
        };
        DrawCurve(canvas, brow, -wide - 3, -high - 6 + anger, 0, -high - 13 + anger * 0.4f, wide + 5, -high - 5 - anger * 0.5f);
    }

    static void PaintMouth(SKCanvas canvas, Face face, Mood mood, SKColor skin, SKPaint ink, SKPaint fill, float y)
    {
        ink.StrokeWidth = 4;
        ink.Color = Palette.Plum.Mix(Palette.Crimson, 0.35f);
        if (mood is Mood.Shout or Mood.Glad)
        {
            // A laugh is wide, with its corners up.
            var (wide, up) = mood == Mood.Glad ? (23, 7) : (15, 0);
            using var open = new SKPath();
            open.MoveTo(-wide, y - 4 - up);
            open.CubicTo(-8, y - 8 + up, 8, y - 8 + up, wide, y - 4 - up);
            open.CubicTo(wide - 2, y + 14, 2 - wide, y + 14, -wide, y - 4 - up);
            fill.Color = Palette.Plum.Mix(Palette.Crimson, 0.45f);
            canvas.Draw(open, fill);
            canvas.Save();
            canvas.Clip(open);
            fill.Color = Palette.Snow;                                                // teeth
            canvas.DrawRect(-wide, y - 12, wide * 2, 12, fill);
            canvas.Restore();
            canvas.Draw(open, ink);
            return;
        }
        // Above zero the corners rise and the middle sinks, below zero it is the other way round.
        // Calm gives 8: corners at y - 3.2, control point at y + 8. A shut mood takes -4 before
        // the face is looked at.
        var smile = mood == Mood.Shut ? -4 : face switch { Face.Calm or Face.Keen => 8, Face.Brute or Face.Stone => -3, _ => 2 };
        DrawCurve(canvas, ink, -14, y - smile * 0.4f, 0, y + smile, 14, y - smile * 0.4f);
        fill.Color = skin.Tone(-0.4f).Fade(0.5f);
        canvas.DrawOval(0, y + 8, 7, 2, fill);
    }

    /// <summary>Glowing eyes: in a skull, or in the dark of a hood.</summary>
    static void PaintHollow(SKCanvas canvas, SKColor glow, float height, bool skull)
    {
        using var fill = new SKPaint { IsAntialias = true };
        using var soft = Brush.Soft(5, glow);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            fill.Color = Palette.Plum;
            if (skull) canvas.DrawOval(side * 29, height * 0.55f, 23, 21, fill);
            canvas.DrawOval(side * 27, height * 0.55f, 11, 9, soft);
            fill.Color = glow.Tone(0.8f);
            canvas.DrawOval(side * 27, height * 0.55f, 6, 5, fill);
        }
        if (!skull) return;
        fill.Color = Palette.Plum;
        using var nose = new SKPath();
        nose.AddPoly([new(0, height * 0.62f), new(-8, height * 0.74f), new(8, height * 0.74f)]);
        canvas.Draw(nose, fill);
        using var teeth = new SKPaint { IsAntialias = true, Color = Palette.Plum, StrokeWidth = 3 };
        canvas.DrawLine(-40, height * 0.86f, 40, height * 0.86f, teeth);
        // Eight strokes, from -32 to 31, cross the line of the bite.
        for (var x = -32; x <= 32; x += 9) canvas.DrawLine(x, height * 0.8f, x, height * 0.92f, teeth);
    }

    static void DrawCurve(SKCanvas canvas, SKPaint paint, float x1, float y1, float x2, float y2, float x3, float y3)
    {
        using var path = new SKPath();
        path.MoveTo(x1, y1);
        path.QuadTo(x2, y2, x3, y3);
        canvas.Draw(path, paint);
    }
}

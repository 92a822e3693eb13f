namespace Crownmere.Engine.Figures;

/// <summary>One small picture for each figure: its face in all moods above, a colour ramp for each <see cref="Slot"/> below.</summary>
public static class SkinSheet
{
    /// <summary>The faces lie above this height, the ramps below it.</summary>
    public const float FaceEnd = (float)FaceHigh / Height;

    /// <summary>How far to the right the next mood lies.</summary>
    public const float MoodStep = (float)FaceWide / Width;

    const int FaceWide = 168, Width = 4 * FaceWide, Height = 256, FaceHigh = 160, RampWide = 32;
    const float FaceAngle = 1.3f;

    /// <summary>A place on the face: around the head from 0 to 1 (the face is in the middle) and down from crown to chin.</summary>
    internal static Vector2 OnFace(float around, float down)
    {
        var across = 0.5f + Math.Clamp((0.5f - around) * MathF.Tau / (2 * FaceAngle), -0.49f, 0.49f);
        return new(across * MoodStep, Math.Clamp(down, 0.01f, 0.99f) * FaceEnd);
    }

    internal static Vector2 OnRamp(Slot slot, float shade, float around) => new(
        ((int)slot + 0.5f + 0.3f * MathF.Sin(around * MathF.Tau * 3)) * RampWide / Width,
        1 - (0.04f + 0.28f * Math.Clamp(shade, 0, 1)));

    public static SKBitmap Paint(FigureRow row)
    {
        var bitmap = new SKBitmap(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        foreach (var slot in Enum.GetValues<Slot>()) PaintRamp(canvas, (int)slot * RampWide, ColorOf(slot, row.Paint));
        foreach (var mood in Enum.GetValues<Mood>())
        {
            canvas.Save();
            canvas.ClipRect(SKRect.Create((int)mood * FaceWide, 0, FaceWide, FaceHigh));
            canvas.Translate((int)mood * FaceWide + FaceWide / 2f, 0);
            FacePainter.Paint(canvas, row, mood, FaceWide / 2f, FaceHigh);
            canvas.Restore();
        }
        return bitmap;
    }

    static SKColor ColorOf(Slot slot, Paint paint) => slot switch
    {
        Slot.Skin => paint.Skin,
        Slot.Cloth => paint.Cloth,
        Slot.Accent => paint.Accent,
        Slot.Metal => paint.Metal,
        Slot.Glow => paint.Glow,
        Slot.Trim => Dyes.Gold,
        Slot.Leather => Palette.Wood.Tone(-0.1f),
        Slot.Dark => Palette.Grape,
        Slot.Bone => Palette.Plaster,
        Slot.Wood => Palette.Umber.Tone(0.15f),
        Slot.Lining => paint.Cloth.Tone(-0.22f),
        Slot.Fur => paint.Hair.Tone(0.2f),
        Slot.Stone => Palette.Slate.Tone(0.2f),
        Slot.Shadow => Palette.Plum,
        _ => paint.Hair,
    };

    static void PaintRamp(SKCanvas canvas, int x, SKColor color)
    {
        var area = SKRect.Create(x, Height * 0.66f, RampWide, Height * 0.34f);
        using var ramp = new SKPaint();
        using var shades = SKShader.CreateLinearGradient(new(0, area.Top), new(0, area.Bottom),
            [color.Tone(0.28f), color, color.Tone(-0.34f)], [0, 0.45f, 1], SKShaderTileMode.Clamp);
        ramp.Shader = shades;
        canvas.DrawRect(area, ramp);
        using var stroke = new SKPaint { Color = color.Tone(-0.5f).Fade(0.16f), StrokeWidth = 4, IsAntialias = true };
        canvas.DrawLine(x + 9, area.Top, x + 9, area.Bottom, stroke);      // brush marks: seen as folds and strands
        stroke.Color = color.Tone(0.6f).Fade(0.2f);
        canvas.DrawLine(x + 22, area.Top, x + 22, area.Bottom, stroke);
    }
}

namespace Crownmere.Engine;

/// <summary>Short drawing verbs on a canvas, and the few outlines that all frames share.</summary>
public static class Brush
{
#pragma warning disable RS0030 // These two hold what they are given.
    /// <summary>
    /// Draws the path and holds it until that is done. SkiaSharp doesn't, so the collector may free a shape that was made for this one call
    /// while it is still read.
    /// </summary>
    public static void Draw(this SKCanvas canvas, SKPath path, SKPaint paint)
    {
        canvas.DrawPath(path, paint);
        GC.KeepAlive(path);
        GC.KeepAlive(paint);
    }

    /// <summary>What is drawn from now on shows only within the path, until the canvas is restored.</summary>
    public static void Clip(this SKCanvas canvas, SKPath path)
    {
        canvas.ClipPath(path, antialias: true);
        GC.KeepAlive(path);
    }
#pragma warning restore RS0030

    public static void Fill(this SKCanvas canvas, SKPath path, SKColor color)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = color };
        canvas.Draw(path, paint);
    }

    /// <summary>Fills with a gradient that runs from the top to the bottom of the path, or from left to right.</summary>
    public static void Fill(this SKCanvas canvas, SKPath path, SKColor from, SKColor to, bool across = false)
    {
        var box = path.Bounds;
        var end = across ? new SKPoint(box.Right, box.Top) : new SKPoint(box.Left, box.Bottom);
        using var shader = SKShader.CreateLinearGradient(box.Location, end, [from, to], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.Draw(path, paint);
    }

    public static void Line(this SKCanvas canvas, SKPath path, SKColor color, float width)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true, Color = color, Style = SKPaintStyle.Stroke, StrokeWidth = width,
            StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round,
        };
        canvas.Draw(path, paint);
    }

    public static void Line(this SKCanvas canvas, float x1, float y1, float x2, float y2, SKColor color, float width)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true, Color = color, StrokeWidth = width, StrokeCap = SKStrokeCap.Round,
        };
        canvas.DrawLine(x1, y1, x2, y2, paint);
    }

    public static void Dot(this SKCanvas canvas, float x, float y, float radius, SKColor color) =>
        canvas.Oval(x, y, radius, radius, color);

    public static void Oval(this SKCanvas canvas, float x, float y, float rx, float ry, SKColor color)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = color };
        canvas.DrawOval(x, y, rx, ry, paint);
    }

    /// <summary>A soft round light or shade that fades to nothing at the radius.</summary>
    public static void Glow(this SKCanvas canvas, float x, float y, float radius, SKColor color, float flat = 1)
    {
        using var shader = SKShader.CreateRadialGradient(new(0, 0), radius, [color, color.WithAlpha(0)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(1, flat);
        canvas.DrawCircle(0, 0, radius, paint);
        canvas.Restore();
    }

    public static void Shadow(this SKCanvas canvas, SKPath path, float drop, float blur, float alpha = .45f)
    {
        using var paint = Soft(blur, Palette.Ink.Fade(alpha));
        canvas.Save();
        canvas.Translate(drop * .3f, drop);
        canvas.Draw(path, paint);
        canvas.Restore();
    }

    /// <summary>A paint that blurs whatever it draws.</summary>
    public static SKPaint Soft(float blur, SKColor color = default)
    {
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        return new() { IsAntialias = true, Color = color, MaskFilter = soft };
    }

    /// <summary>Draws inside a clip and restores the canvas afterwards.</summary>
    public static void Inside(this SKCanvas canvas, SKPath clip, Action draw)
    {
        canvas.Save();
        canvas.Clip(clip);
        draw();
        canvas.Restore();
    }

    /// <summary>Everything drawn in here gets one even ink outline around its common silhouette. Tight bounds make it fast.</summary>
    public static void Outlined(this SKCanvas canvas, float width, SKRect within, Action draw)
    {
        using var blur = SKImageFilter.CreateBlur(width * .7f, width * .7f);
        using var ink = SKColorFilter.CreateBlendMode(Palette.Ink.Fade(.88f), SKBlendMode.SrcIn);
        using var edge = Threshold(.085f, 6);
        using var both = SKColorFilter.CreateCompose(ink, edge);
        using var outline = SKImageFilter.CreateColorFilter(both, blur);
        using var merged = SKImageFilter.CreateMerge(outline, null);
        using var layer = new SKPaint { ImageFilter = merged };
        canvas.SaveLayer(within, layer);
        draw();
        canvas.Restore();
    }

    /// <summary>Turns a soft alpha into a hard edge where it passes the level.</summary>
    public static SKColorFilter Threshold(float level, float gain)
    {
        var (alpha, same) = (new byte[256], new byte[256]);
        for (var i = 0; i < 256; i++) (alpha[i], same[i]) = ((byte)Math.Clamp((i - level * 255) * gain + 128, 0, 255), (byte)i);
        return SKColorFilter.CreateTable(alpha, same, same, same);
    }

    public static SKPath Poly(params ReadOnlySpan<SKPoint> points)
    {
        var path = new SKPath();
        path.AddPoly(points.ToArray(), true);
        return path;
    }

    public static SKPath Rect(SKRect box)
    {
        var path = new SKPath();
        path.AddRect(box);
        return path;
    }

    public static SKPath Svg(string data) => SKPath.ParseSvgPathData(data);

    public static SKPath Ellipse(float x, float y, float rx, float ry)
    {
        var path = new SKPath();
        path.AddOval(new(x - rx, y - ry, x + rx, y + ry));
        return path;
    }

    public static SKPath Round(SKRect r, float radius)
    {
        var path = new SKPath();
        path.AddRoundRect(r, radius, radius);
        return path;
    }

    /// <summary>The house shape: a rectangle whose corners are cut like a gem's. All frames use it.</summary>
    public static SKPath Cut(SKRect r, float cut)
    {
        cut = Math.Min(cut, Math.Min(r.Width, r.Height) / 2);
        return Poly(
            new(r.Left + cut, r.Top), new(r.Right - cut, r.Top), new(r.Right, r.Top + cut), new(r.Right, r.Bottom - cut),
            new(r.Right - cut, r.Bottom), new(r.Left + cut, r.Bottom), new(r.Left, r.Bottom - cut), new(r.Left, r.Top + cut));
    }

    public static SKRect Box(float x, float y, float width, float height) => new(x, y, x + width, y + height);

    public static SKRect Inset(this SKRect r, float by) => new(r.Left + by, r.Top + by, r.Right - by, r.Bottom - by);

    public static SKRect Move(this SKRect r, float dx, float dy) => new(r.Left + dx, r.Top + dy, r.Right + dx, r.Bottom + dy);
}

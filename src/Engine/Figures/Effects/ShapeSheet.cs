/*
 * Paints the masks for the effects into one bitmap of four by four cells. Paint walks through the
 * Shape values, moves the canvas to the cell that belongs to the number of each and lets Draw fill
 * it, so the order of the enum is the layout of the sheet. Draw works in a square from -1 to 1
 * with y pointing down and builds its pictures from a few helpers: DrawHot for glowing outlines,
 * DrawRound for gradients, DrawPath and DrawDisc for single strokes and fills. Heat packs the
 * channels into a colour, and the paints from Fill and Line are used up by the helper that gets
 * them.
 */
namespace Crownmere.Engine.Figures;

/// <summary>The sixteen drawings that all effects are made of.</summary>
public enum Shape { Glow, Star, Streak, Ring, Slash, Smoke, Flame, Rune, Crack, Bolt, Chevron, Plus, Bubble, Shard, Dizzy, Arrow }

/// <summary>
/// Paints the drawings on one sheet that knows no colours: red is how white-hot a place is, green how solid (0 only adds light),
/// alpha the shape itself. The colour comes with each <see cref="EffectQuad"/>.
/// </summary>
public static class ShapeSheet
{
    /// <summary>
    /// Counts the rows as well, so the sheet holds 16 shapes. A seventeenth would land in a fifth
    /// row, outside the bitmap.
    /// </summary>
    public const int Columns = 4;

    const int Cell = 256;

    /// <summary>
    /// The caller owns the bitmap and has to dispose it.
    /// </summary>
    public static SKBitmap Paint()
    {
        // Premul means that red and green are stored already multiplied by alpha; whoever samples
        // the sheet has to reckon with that.
        var bitmap = new SKBitmap(Cell * Columns, Cell * Columns, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        foreach (var shape in Enum.GetValues<Shape>())
        {
            // Without Save and Restore the moves, clips and scales of the cells would pile up.
            canvas.Save();
            // Moves the origin to the middle of the cell. Bolt is number 9, so it gets column 1
            // and row 2, with its middle at (384, 640).
            canvas.Translate((int)shape % Columns * Cell + Cell / 2f, (int)shape / Columns * Cell + Cell / 2f);
            // Leaves two empty pixels on each side, so that blurs can't run into the neighbouring
            // cell. It is given in pixels and therefore has to come before Scale.
            canvas.ClipRect(new(-Cell / 2f + 2, -Cell / 2f + 2, Cell / 2f - 2, Cell / 2f - 2));
            canvas.Scale(Cell / 2f - 4);                                               // every drawing lives between -1 and 1
            Draw(canvas, shape);
            canvas.Restore();
        }
        return bitmap;
    }

    /// <summary>
    /// The arguments must stay within 0 and 1, because a byte can't hold more than 255. Heat(0.55f,
    /// 0, 0.95f) becomes (140, 0, 0) with alpha 242.
    /// </summary>
    static SKColor Heat(float hot, float solid, float alpha = 1) => new((byte)(hot * 255), (byte)(solid * 255), 0, (byte)(alpha * 255));

    static SKPaint Fill(SKColor color, float blur = 0) => blur > 0 ? Brush.Soft(blur, color) : new() { IsAntialias = true, Color = color };

    /// <summary>
    /// Starts from Fill and only switches it to stroking, so a blur works for lines just as for
    /// areas.
    /// </summary>
    static SKPaint Line(SKColor color, float width, float blur = 0)
    {
        var paint = Fill(color, blur);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = width;
        paint.StrokeCap = SKStrokeCap.Round;
        paint.StrokeJoin = SKStrokeJoin.Round;
        return paint;
    }

    /// <summary>
    /// y = -1 is the upper edge, the end a quad's Y points to. Stretch lays Y along its way, so the
    /// arrow has to keep its head at -1 to fly point first.
    /// </summary>
    static void Draw(SKCanvas canvas, Shape shape)
    {
        switch (shape)
        {
            case Shape.Glow:
                // Solid is 0 throughout, so the glow only adds light, and alpha reaches 0 at the
                // rim so that no edge shows.
                DrawRound(canvas, 1, (0, Heat(0.55f, 0, 0.95f)), (0.16f, Heat(0.2f, 0, 0.7f)),
                    (0.45f, Heat(0, 0, 0.24f)), (1, Heat(0, 0, 0)));
                break;
            case Shape.Star:
                DrawRound(canvas, 0.5f, (0, Heat(0.5f, 0.3f, 0.9f)), (1, Heat(0, 0, 0)));
                DrawHot(canvas, "M0,-1 L0.07,-0.16 L0.5,-0.5 L0.16,-0.07 L1,0 L0.16,0.07 L0.5,0.5 L0.07,0.16 L0,1 L-0.07,0.16 L-0.5,0.5 "
                    + "L-0.16,0.07 L-1,0 L-0.16,-0.07 L-0.5,-0.5 L-0.07,-0.16 Z", 0.05f, 0.5f);
                break;
            case Shape.Streak: DrawHot(canvas, "M0,-1 C0.1,-0.3 0.12,0.3 0,1 C-0.12,0.3 -0.1,-0.3 0,-1 Z", 0.06f, 0.3f); break;
            case Shape.Ring:
                // The wide blurred line goes first, as a halo under the sharp one.
                DrawDisc(canvas, 0, 0, 0.82f, Line(Heat(0, 0.5f, 0.6f), 0.15f, 0.05f));
                DrawDisc(canvas, 0, 0, 0.84f, Line(Heat(0.18f, 0.95f), 0.055f));
                break;
            case Shape.Slash:
                DrawHot(canvas,
                    "M-0.98,0.1 C-0.75,-0.62 0.05,-1.02 0.62,-0.68 C0.88,-0.52 0.99,-0.2 0.96,0.14 C0.82,-0.24 0.5,-0.42 0.14,-0.42 "
                    + "C-0.3,-0.42 -0.7,-0.22 -0.98,0.1 Z", 0.05f, 0.55f);
                DrawPath(canvas, "M-0.7,0 C-0.4,-0.52 0.2,-0.72 0.84,-0.22", Line(Heat(0.8f, 0.6f, 0.6f), 0.03f));
                break;
            case Shape.Smoke: DrawSmoke(canvas); break;
            case Shape.Flame:
                // The sink of 0.3 puts the hot core low in the flame: its tip moves from -1 to
                // -0.32, while its foot at 0.89 stays just inside the outline's 0.95.
                DrawHot(canvas, "M0.05,-1 C0.2,-0.55 0.62,-0.3 0.56,0.32 C0.52,0.75 0.25,0.95 0,0.95 C-0.3,0.95 -0.56,0.72 -0.56,0.32 "
                    + "C-0.56,0.05 -0.38,-0.1 -0.34,-0.38 C-0.2,-0.25 -0.16,-0.15 -0.12,0 C0.02,-0.3 0.1,-0.6 0.05,-1 Z", 0.06f, 0.45f,
                    0.5f, 0.3f);
                break;
            case Shape.Rune: DrawRune(canvas); break;
            case Shape.Crack: DrawCrack(canvas); break;
            case Shape.Bolt:
                DrawHot(canvas,
                    "M-0.05,-1 L0.16,-0.62 L-0.02,-0.56 L0.2,-0.2 L0,-0.1 L0.14,0.24 L-0.06,0.34 L0.06,1 L-0.2,0.28 L-0.03,0.18 "
                    + "L-0.2,-0.14 L0.02,-0.24 L-0.18,-0.6 L0.02,-0.68 Z", 0.07f, 0.4f);
                break;
            case Shape.Chevron:
                DrawHot(canvas, "M0,-0.8 L0.8,0 L0.8,0.36 L0,-0.4 L-0.8,0.36 L-0.8,0 Z", 0.06f, 0.8f, 0.3f);
                DrawHot(canvas, "M0,-0.1 L0.8,0.62 L0.8,0.92 L0,0.24 L-0.8,0.92 L-0.8,0.62 Z", 0.06f, 0.8f, 0.1f);
                break;
            case Shape.Plus:
                DrawHot(canvas,
                    "M-0.24,-0.78 H0.24 V-0.24 H0.78 V0.24 H0.24 V0.78 H-0.24 V0.24 H-0.78 V-0.24 H-0.24 Z", 0.07f, 0.85f, 0.55f);
                break;
            case Shape.Bubble:
                // Almost clear in the middle and strongest at 0.92 of the radius, which makes the
                // disc look like a hollow ball.
                DrawRound(canvas, 0.96f, (0, Heat(0, 0.1f, 0.1f)), (0.7f, Heat(0, 0.1f, 0.22f)),
                    (0.92f, Heat(0.4f, 0.2f, 0.75f)), (1, Heat(0.1f, 0, 0.1f)));
                // Angles run clockwise from the right, so 195 to 257 degrees is a highlight at the
                // upper left. DrawArc leaves the paint alone, hence the using.
                using (var light = Line(Heat(1, 0.6f, 0.85f), 0.08f, 0.015f))
                    canvas.DrawArc(new(-0.76f, -0.76f, 0.76f, 0.76f), 195, 62, false, light);
                break;
            case Shape.Shard:
                // After the halo come two facets that share the middle edge; the left one is much
                // hotter, and this alone gives the shard its depth.
                DrawPath(canvas, "M0,-1 L0.26,-0.3 L0.2,0.95 L-0.2,0.95 L-0.26,-0.25 Z", Line(Heat(0, 0, 0.5f), 0.1f, 0.05f));
                DrawPath(canvas, "M0,-1 L0.26,-0.3 L0.2,0.95 L0.03,0.95 L0.04,-0.2 Z", Fill(Heat(0.12f, 0.95f)));
                DrawPath(canvas, "M0,-1 L0.04,-0.2 L0.03,0.95 L-0.2,0.95 L-0.26,-0.25 Z", Fill(Heat(0.75f, 0.95f)));
                break;
            case Shape.Dizzy:
                DrawHot(canvas, "M0,-0.85 L0.24,-0.28 L0.85,-0.24 L0.38,0.14 L0.54,0.74 L0,0.4 L-0.54,0.74 L-0.38,0.14 L-0.85,-0.24 "
                    + "L-0.24,-0.28 Z", 0.07f, 0.95f, 0.35f);
                break;
            case Shape.Arrow:
                DrawPath(canvas,
                    "M0,-1 L0.09,-0.72 L0.03,-0.74 L0.03,0.7 L0.11,0.8 V1 L0,0.9 L-0.11,1 V0.8 L-0.03,0.7 V-0.74 L-0.09,-0.72 Z",
                    Fill(Heat(0.55f, 1)));
                break;
        }
    }

    /// <summary>
    /// Disposes the paint it is given, so each call needs a fresh one. The outline is SVG path
    /// data.
    /// </summary>
    static void DrawPath(SKCanvas canvas, string outline, SKPaint paint)
    {
        using var path = SKPath.ParseSvgPathData(outline);
        canvas.Draw(path, paint);
        paint.Dispose();
    }

    /// <summary>
    /// Also disposes its paint, whose style decides between a filled disc and a circle line.
    /// </summary>
    static void DrawDisc(SKCanvas canvas, float x, float y, float radius, SKPaint paint)
    {
        canvas.DrawCircle(x, y, radius, paint);
        paint.Dispose();
    }

    /// <summary>A soft coloured halo, then the shape, white-hot in its middle.</summary>
    static void DrawHot(SKCanvas canvas, string outline, float blur, float solid, float hot = 0.6f, float sink = 0)
    {
        // Solid 0 lets the halo only add light. Half of the line lies outside the outline, where
        // it stays visible after the fill.
        DrawPath(canvas, outline, Line(Heat(0, 0, 0.6f), blur * 1.6f, blur));
        // The body gets only a fifth of the heat, so that the core stands out.
        DrawPath(canvas, outline, Fill(Heat(hot * 0.2f, solid)));
        canvas.Save();
        canvas.Translate(0, sink);
        // Shrinks towards the middle of the cell and not that of the outline, so the core of an
        // off-centre outline moves inwards. The sink is applied outside the scale and counts in
        // full units.
        canvas.Scale(0.62f);
        DrawPath(canvas, outline, Fill(Heat(hot, solid), blur * 0.7f));
        canvas.Restore();
    }

    /// <summary>
    /// The stops are fractions of the radius and must be in rising order.
    /// </summary>
    static void DrawRound(SKCanvas canvas, float radius, params (float At, SKColor Color)[] stops)
    {
        using var shader = SKShader.CreateRadialGradient(new(0, 0), radius, [.. stops.Select(s => s.Color)],
            [.. stops.Select(s => s.At)], SKShaderTileMode.Clamp);
        // The shader supplies the colours, but the alpha of the paint still multiplies them;
        // opaque white leaves them as they are.
        using var paint = Fill(SKColors.White);
        paint.Shader = shader;
        canvas.DrawCircle(0, 0, radius, paint);
    }

    static void DrawSmoke(SKCanvas canvas)
    {
        ReadOnlySpan<(float X, float Y, float Radius)>
            puffs = [(0, 0.05f, 0.55f), (-0.4f, 0.2f, 0.38f), (0.42f, 0.15f, 0.4f), (-0.18f, -0.35f, 0.4f), (0.28f, -0.3f, 0.34f)],
            lights = [(-0.25f, -0.42f, 0.2f), (-0.48f, 0.08f, 0.16f), (0.2f, -0.36f, 0.16f)];
        // Five overlapping puffs make the cloud. The smaller, hotter lights have to follow, or the
        // puffs would cover them.
        foreach (var (x, y, radius) in puffs) DrawDisc(canvas, x, y, radius, Fill(Heat(0, 0.75f, 0.55f), 0.09f));
        foreach (var (x, y, radius) in lights) DrawDisc(canvas, x, y, radius, Fill(Heat(0.4f, 0.75f, 0.4f), 0.08f));
    }

    static void DrawCrack(SKCanvas canvas)
    {
        for (var i = 0; i < 9; i++)
        {
            canvas.Save();
            // Every second arm is turned 11 degrees further, so the first arms stand at 0, 51, 80
            // and 131 degrees. The even arms reach out to 0.98, the odd ones to 0.66.
            canvas.RotateDegrees(i * 40 + i % 2 * 11);
            var crack = i % 2 == 0 ? "M0,0.05 L0.3,-0.04 L0.5,0.07 L0.74,-0.02 L0.98,0.06 L0.72,0.05 L0.52,0.14 L0.3,0.05 Z"
                : "M0,0.04 L0.24,0.02 L0.4,-0.08 L0.66,-0.04 L0.42,0 L0.26,0.09 Z";
            DrawPath(canvas, crack, Line(Heat(0, 0, 0.55f), 0.1f, 0.05f));
            DrawPath(canvas, crack, Fill(Heat(0.75f, 0.9f)));
            canvas.Restore();
        }
    }

    static void DrawRune(SKCanvas canvas)
    {
        // The signs are drawn at the top, around a radius of 0.81, midway between the circles at
        // 0.7 and 0.92.
        string[] signs = ["M0,-0.87 L0.05,-0.81 L0,-0.75 L-0.05,-0.81 Z", "M-0.03,-0.87 V-0.75 M-0.03,-0.83 L0.04,-0.79",
            "M-0.04,-0.86 L0.04,-0.76 M0.04,-0.86 L-0.04,-0.76"];
        DrawDisc(canvas, 0, 0, 0.9f, Fill(Heat(0, 0.15f, 0.25f)));
        // Two whole passes keep the halos under the sharp lines; done sign by sign, a later halo
        // would veil earlier lines.
        foreach (var soft in (ReadOnlySpan<bool>)[true, false])
        {
            // Makes a new paint at each call, because the draw helpers dispose what they get.
            SKPaint Pen() => soft ? Line(Heat(0, 0, 0.6f), 0.09f, 0.04f) : Line(Heat(0.4f, 0.7f), 0.03f);
            DrawDisc(canvas, 0, 0, 0.92f, Pen());
            DrawDisc(canvas, 0, 0, 0.7f, Pen());
            for (var i = 0; i < 12; i++)
            {
                // Holds for i = 0 and 2, at 0 and 60 degrees: two triangles that form a
                // six-pointed star, with their corners on the inner circle.
                if (i % 2 == 0 && i < 4) DrawPath(canvas, "M0,-0.7 L0.606,0.35 L-0.606,0.35 Z", Pen());
                DrawPath(canvas, signs[i % 3], Pen());
                // Twelve turns of 30 degrees make a full circle, so the second pass starts upright
                // again without a Restore.
                canvas.RotateDegrees(30);
            }
        }
    }
}

/*
 * Works out the colour of one point from the painted sheet, the direction of the sun and the eye.
 * Shade takes the sheet's colour from Sample, then adds sun and shade, metal and a bright rim in
 * turn, with Step softening the borders. Results may pass 1; BustCanvas clamps them.
 */
namespace Crownmere.Engine.Figures;

/// <summary>Colours a point of a figure as the shader of battles does: warm sun, plum shade, painted metal.</summary>
sealed class BustPaint(SKBitmap sheet, Vector3 eye)
{
    readonly SKColor[] m_colors = sheet.Pixels;
    readonly (int Width, int Height) m_size = (sheet.Width, sheet.Height);

    static readonly Vector3 s_sun = new(1.06f, 1.02f, 0.95f), s_glint = new(1, 0.95f, 0.82f), s_rim = new(0.9f, 0.85f, 1);

    public Vector3 Sample(Vector2 paint)
    {
        // Takes the nearest pixel without blending. The clamp is needed at the far edge: 1.0 on a
        // width of 256 gives 256 and becomes 255.
        var x = Math.Clamp((int)(paint.X * m_size.Width), 0, m_size.Width - 1);
        var y = Math.Clamp((int)(paint.Y * m_size.Height), 0, m_size.Height - 1);
        var color = m_colors[y * m_size.Width + x];
        return new Vector3(color.Red, color.Green, color.Blue) / 255;
    }

    public Vector3 Shade(BustCorner corner)
    {
        var isFace = corner.Paint.Y < SkinSheet.FaceEnd;
        var (normal, look) = (Vector3.Normalize(corner.Normal), Vector3.Normalize(eye - corner.Place));
        var (open, shine, light) = (corner.Surface.X, corner.Surface.Y, corner.Surface.Z);
        var own = Sample(corner.Paint);
        // Faces never fall into shadow.
        var sun = Vector3.Dot(normal, SceneView.Light) + (isFace ? 0.45f : 0);
        // With the 0.45 added, a face is fully lit from a dot product of -0.23, other parts only
        // from 0.22.
        var lit = Step(-0.12f, 0.22f, sun);
        var shade = Vector3.Lerp(new(0.5f, 0.45f, 0.72f), new(0.72f, 0.66f, 0.86f), normal.Y * 0.5f + 0.5f);
        var color = own * Vector3.Lerp(shade, s_sun, lit) + own * 0.16f * Step(0.55f, 0.85f, sun);
        color *= Vector3.Lerp(new(0.42f, 0.34f, 0.52f), Vector3.One, open);

        var mirror = Vector3.Reflect(-look, normal);
        // Without shine the factor is 1; at full shine it runs from 0.66 where the mirrored look
        // points down to 1.06 where it points up.
        color *= 1 + (0.66f + 0.4f * Step(-0.15f, 0.3f, mirror.Y) - 1) * shine;
        color += s_glint * shine * 0.75f * Step(0.86f, 0.93f, Vector3.Dot(mirror, SceneView.Light));

        // The rim starts where normal and look have a dot product under 0.42 and is full from 0.22
        // down.
        var edge = Step(0.58f, 0.78f, 1 - MathF.Max(Vector3.Dot(normal, look), 0));
        color += s_rim * 0.5f * edge * Step(-0.2f, 0.5f, normal.Y) * (0.35f + 0.65f * lit);
        // At light 1 this replaces all the shading above, so glowing parts ignore sun and shade.
        return Vector3.Lerp(color, own * 1.25f + new Vector3(0.18f * edge), light);
    }

    /// <summary>
    /// Rises smoothly from 0 to 1 and stays flat outside; from and to must differ. For lit, a sun
    /// of 0.05 is halfway and gives 0.5.
    /// </summary>
    static float Step(float from, float to, float at)
    {
        var share = Math.Clamp((at - from) / (to - from), 0, 1);
        return share * share * (3 - 2 * share);
    }
}

/*
 * Draws triangles into an array of pixels on the processor. Callers turn places into pixels with
 * ToPixel, hand the corners to Fill, and read the result from Pixels. For each pixel inside a
 * triangle, Fill tests the depth, mixes the corners and asks shade for the colour. Depths last
 * from one Fill to the next, so several calls hide each other correctly.
 */
namespace Crownmere.Engine.Figures;

/// <summary>A corner of a triangle on its way to the picture. Pixel.Z is the depth.</summary>
readonly record struct BustCorner(Vector3 Pixel, Vector3 Place, Vector3 Normal, Vector2 Paint, Vector3 Surface)
{
    /// <summary>
    /// The parts of share must add up to 1. A mixed normal is usually shorter than 1, so whoever
    /// uses it must normalize it.
    /// </summary>
    public static BustCorner Mix(in BustCorner a, in BustCorner b, in BustCorner c, Vector3 share) => new(
        a.Pixel * share.X + b.Pixel * share.Y + c.Pixel * share.Z, a.Place * share.X + b.Place * share.Y + c.Place * share.Z,
        a.Normal * share.X + b.Normal * share.Y + c.Normal * share.Z, a.Paint * share.X + b.Paint * share.Y + c.Paint * share.Z,
        a.Surface * share.X + b.Surface * share.Y + c.Surface * share.Z);
}

/// <summary>Fills triangles pixel by pixel; the nearest one shows.</summary>
sealed class BustCanvas(int width, int height)
{
    readonly uint[] m_pixels = new uint[width * height];
    /// <summary>
    /// Infinity lets the first triangle on a pixel win. Pixels that none covers keep the value 0,
    /// which is fully clear.
    /// </summary>
    readonly float[] m_depths = [.. Enumerable.Repeat(float.PositiveInfinity, width * height)];

    public int Width => width;

    public int Height => height;

    public Span<uint> Pixels => m_pixels;

    public Vector3 ToPixel(Vector3 place, Matrix4x4 seen)
    {
        var at = Vector4.Transform(new Vector4(place, 1), seen);
        // Maps -1 to 1 onto the picture: with a width of 100, -1 gives 0 and 0 gives 50. Y is
        // turned over because rows count downwards.
        return new((at.X / at.W + 1) / 2 * width, (1 - at.Y / at.W) / 2 * height, at.Z / at.W);
    }

    /// <param name="corners">The corners of all triangles.</param>
    /// <param name="indices">Three for each triangle.</param>
    /// <param name="front">Fills those that look at the viewer, or the others.</param>
    /// <param name="shade">The colour of a point, from 0 to 1.</param>
    public void Fill(BustCorner[] corners, ushort[] indices, bool front, Func<BustCorner, Vector3> shade)
    {
        for (var i = 0; i < indices.Length; i += 3)
        {
            ref readonly var a = ref corners[indices[i]];
            ref readonly var b = ref corners[indices[i + 1]];
            ref readonly var c = ref corners[indices[i + 2]];
            var area = Cross(a.Pixel, b.Pixel, c.Pixel);
            // With front, triangles of negative area are kept, otherwise those of positive area.
            // Zero is left out because the shares are divided by it.
            if (area == 0 || area < 0 != front) continue;
            var low = Vector3.Min(a.Pixel, Vector3.Min(b.Pixel, c.Pixel));
            var high = Vector3.Max(a.Pixel, Vector3.Max(b.Pixel, c.Pixel));
            for (var y = Math.Max(0, (int)low.Y); y <= Math.Min(height - 1, high.Y); y++)
                for (var x = Math.Max(0, (int)low.X); x <= Math.Min(width - 1, high.X); x++)
                {
                    var at = new Vector3(x + 0.5f, y + 0.5f, 0);
                    // Each share is the part of the area that lies opposite its corner. Dividing
                    // by the signed area makes all three positive inside, whichever way the
                    // triangle winds.
                    var share = new Vector3(Cross(at, b.Pixel, c.Pixel), Cross(a.Pixel, at, c.Pixel), Cross(a.Pixel, b.Pixel, at)) / area;
                    if (share.X < 0 || share.Y < 0 || share.Z < 0) continue;
                    var depth = a.Pixel.Z * share.X + b.Pixel.Z * share.Y + c.Pixel.Z * share.Z;
                    // At equal depth, what was drawn first stays.
                    if (depth >= m_depths[y * width + x]) continue;
                    m_depths[y * width + x] = depth;
                    m_pixels[y * width + x] = Pack(shade(BustCorner.Mix(a, b, c, share)));
                }
        }
    }

    static float Cross(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);

    static uint Pack(Vector3 color)
    {
        color = Vector3.Clamp(color, Vector3.Zero, Vector3.One) * 255;
        // Red goes into the lowest byte and alpha is full: (1, 0, 0) gives 0xFF0000FF. FigureBust
        // copies these bytes into an Rgba8888 bitmap, so the order must match.
        return 0xFF000000 | (uint)color.Z << 16 | (uint)color.Y << 8 | (uint)color.X;
    }
}

namespace Crownmere.Engine.Figures;

/// <summary>
/// Painted figures that go into other pictures, in several sizes and before several backdrops. To paint one takes a moment, so those that
/// were asked for last are kept.
/// </summary>
public static class Likenesses
{
    const int MostBytes = 16 << 20;

    /// <summary>The latest comes last.</summary>
    static readonly List<(Likeness Likeness, Lazy<SKImage> Image)> s_recent = [];

    /// <summary>
    /// The parameters are those of <see cref="FigureBust.Paint"/>. Draw the picture with <see cref="DrawLikeness"/>, and don't dispose of
    /// it: others may be drawing it too.
    /// </summary>
    public static SKImage Find(FigureRow row, int width, int height, float reach = 1, float air = 0)
    {
        var likeness = new Likeness(row, width, height, reach, air);
        Lazy<SKImage> image;
        lock (s_recent)
        {
            var at = s_recent.FindIndex(one => one.Likeness == likeness);
            image = at < 0 ? new(likeness.Paint) : s_recent[at].Image;
            if (at >= 0) s_recent.RemoveAt(at);
            s_recent.Add((likeness, image));
            for (var bytes = s_recent.Sum(static one => one.Likeness.ByteCount); bytes > MostBytes; s_recent.RemoveAt(0))
                bytes -= s_recent[0].Likeness.ByteCount;
        }
        return image.Value;
    }

    /// <param name="part">What is drawn of it, if not all.</param>
    public static void DrawLikeness(this SKCanvas canvas, SKImage image, SKRect box, SKRect? part = null)
    {
        var fine = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        using var smooth = new SKPaint { IsAntialias = true };
        if (part is { } piece) canvas.DrawImage(image, piece, box, fine, smooth);
        else canvas.DrawImage(image, box, fine, smooth);
        // Later ones may have taken its room meanwhile, and the canvas doesn't hold it.
        GC.KeepAlive(image);
    }

    readonly record struct Likeness(FigureRow Row, int Width, int Height, float Reach, float Air)
    {
        public int ByteCount => Width * Height * sizeof(int);

        public SKImage Paint()
        {
            using var bitmap = FigureBust.Paint(Row, Width, Height, Reach, Air);
            return SKImage.FromBitmap(bitmap);
        }
    }
}

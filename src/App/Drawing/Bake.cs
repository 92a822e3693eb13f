using System.Runtime.InteropServices;

namespace Crownmere.App;

/// <summary>
/// The pixels of a painted picture, premultiplied, with one pixel of border on each side so that neighbours in the atlas never shine in.
/// </summary>
sealed unsafe class Bake : IDisposable
{
    public const int Border = 1;

    const int LongestSide = 8190;

    /// <summary>So little above or below a whole number of pixels is rounding.</summary>
    const float Hair = .01f;

    /// <summary>Outside the managed heap, which would keep the room of large pictures long after a look around a land.</summary>
    void* m_pixels;

    Bake(int width, int height, float exactWidth, float exactHeight)
    {
        (Width, Height, ExactWidth, ExactHeight) = (width, height, exactWidth, exactHeight);
        m_pixels = NativeMemory.Alloc((nuint)(width * height * 4));
    }

    /// <summary>Whole pixels, border included.</summary>
    public int Width { get; }

    public int Height { get; }

    /// <summary>What the picture really fills, without the border.</summary>
    public float ExactWidth { get; }

    public float ExactHeight { get; }

    /// <summary>The part in which every pixel is solid, from 0 to 1. Known after <see cref="FindSolid"/>.</summary>
    public SKRect Solid { get; private set; }

    /// <summary>The part that isn't clear, from 0 to 1. Known after <see cref="FindInk"/>.</summary>
    public SKRect Ink { get; private set; } = new(0, 0, 1, 1);

    public Span<byte> Pixels => new(m_pixels, Width * Height * 4);

    /// <summary>An empty bake with the right size for the picture.</summary>
    public static Bake For(Picture picture, float scale)
    {
        var (size, room) = (picture.Size, picture.Margin * 2);
        var (width, height) = (Math.Max(size.Width + room, 0), Math.Max(size.Height + room, 0));
        scale = Math.Min(scale, LongestSide / Math.Max(Math.Max(width, height), 1));
        (width, height) = (width * scale, height * scale);
        return new Bake(Whole(width), Whole(height), width, height);

        static int Whole(float length) => Math.Max((int)MathF.Ceiling(length - Hair), 1) + Border * 2;
    }

    public void Paint(Picture picture)
    {
        Pixels.Clear();
        var form = new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using (var surface = SKSurface.Create(form, (nint)m_pixels, form.RowBytes))
        {
            var scale = ExactWidth / Math.Max(picture.Size.Width + picture.Margin * 2, .001f);
            surface.Canvas.Translate(Border, Border);
            surface.Canvas.Scale(scale);
            surface.Canvas.Translate(picture.Margin, picture.Margin);
            picture.Paint(surface.Canvas);
            surface.Canvas.Flush();
        }
        if (picture.Margin == 0) RepeatEdges();
    }

    /// <summary>Looks from the edges inward, as far as frames and shadows reach. Small pictures hide too little for that.</summary>
    public void FindSolid()
    {
        const int least = 60, step = 3;
        // A last pixel that the picture fills only in part is never solid.
        int width = (int)(ExactWidth + Hair), height = (int)(ExactHeight + Hair);
        for (var inset = 0; Math.Min(width, height) - 2 * inset >= least; inset += step)
        {
            var part = new SKRectI(inset, inset, width - inset, height - inset);
            if (!IsSolid(part)) continue;
            // Ornaments at the corners keep it small, where the frame between them hides as much as the rest.
            while (part.Top > 0 && IsSolid(part with { Top = part.Top - 1, Bottom = part.Top })) part.Top--;
            while (part.Bottom < height && IsSolid(part with { Top = part.Bottom, Bottom = part.Bottom + 1 })) part.Bottom++;
            while (part.Left > 0 && IsSolid(part with { Left = part.Left - 1, Right = part.Left })) part.Left--;
            while (part.Right < width && IsSolid(part with { Left = part.Right, Right = part.Right + 1 })) part.Right++;
            Solid = new(part.Left / ExactWidth, part.Top / ExactHeight, part.Right / ExactWidth, part.Bottom / ExactHeight);
            return;
        }
    }

    /// <summary>Finds what is clear around a picture, but for a pixel into which its edge may shine.</summary>
    public void FindInk()
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(Pixels);
        if (!pixels.ContainsAnyExcept(0u))
        {
            Ink = SKRect.Empty;
            return;
        }
        int first = pixels.IndexOfAnyExcept(0u) / Width, last = pixels.LastIndexOfAnyExcept(0u) / Width;
        var (left, right) = (Width, 0);
        for (var row = first; row <= last; row++)
        {
            var line = pixels.Slice(row * Width, Width);
            if (line[..left].IndexOfAnyExcept(0u) is >= 0 and var begin) left = begin;
            if (line[right..].LastIndexOfAnyExcept(0u) is >= 0 and var end) right += end;
        }
        Ink = SKRect.Intersect(new(0, 0, 1, 1), new((left - 1 - Border) / ExactWidth, (first - 1 - Border) / ExactHeight,
            (right + 2 - Border) / ExactWidth, (last + 2 - Border) / ExactHeight));
    }

    bool IsSolid(SKRectI part)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(Pixels);
        for (var row = part.Top; row < part.Bottom; row++)
            foreach (var pixel in pixels.Slice((row + Border) * Width + part.Left + Border, part.Width))
                if (pixel >> 24 < 255) return false;
        return true;
    }

    public void Dispose()
    {
        NativeMemory.Free(m_pixels);
        m_pixels = null;
    }

    /// <summary>Pieces of a landscape lie edge to edge: a clear border would show as a seam while they move.</summary>
    void RepeatEdges()
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(Pixels);
        for (var row = 0; row < Height; row++)
        {
            var line = pixels.Slice(row * Width, Width);
            line[0] = line[1];
            line[^1] = line[^2];
        }
        pixels.Slice(Width, Width).CopyTo(pixels);
        pixels.Slice((Height - 2) * Width, Width).CopyTo(pixels[((Height - 1) * Width)..]);
    }
}

using Raylib_cs;

namespace Crownmere.App;

/// <summary>The picture under which the system lists the window: the game's crest.</summary>
static unsafe class WindowIcon
{
    static readonly int[] s_sizes = [16, 32, 48, 128];

    public static void Show()
    {
        // A Mac takes it from the program.
        if (OperatingSystem.IsMacOS()) return;
        var pictures = Array.ConvertAll(s_sizes, Paint);
        var images = Array.ConvertAll(pictures, static picture => new Image
        {
            Data = (void*)picture.GetPixels(), Width = picture.Width, Height = picture.Height, Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        });
        fixed (Image* first = images) Raylib.SetWindowIcons(first, images.Length);
        foreach (var picture in pictures) picture.Dispose();
    }

    static SKBitmap Paint(int size)
    {
        using var painted = new SKBitmap(size, size, SKColorType.Rgba8888, SKAlphaType.Premul);
        using (var canvas = new SKCanvas(painted))
        {
            canvas.Clear();
            SpriteBook.Find("crest")?.Paint(canvas, SKRect.Create(size, size).Inset(size / 32f));
        }
        // The system wants colours that know nothing of how clear they are.
        var plain = new SKBitmap(size, size, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var pixels = painted.PeekPixels();
        pixels.ReadPixels(plain.Info, plain.GetPixels(), plain.RowBytes);
        return plain;
    }
}

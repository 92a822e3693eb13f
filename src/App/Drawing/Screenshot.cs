using System.Runtime.InteropServices;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>Saves what was just drawn.</summary>
static unsafe class Screenshot
{
    // The binding lacks this function's parameters.
    static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, int, void> s_copy =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, int, void>)NativeLibrary.GetExport(
            NativeLibrary.Load(Rlgl.NativeLibName, typeof(Raylib).Assembly, null), "rlBlitFramebuffer");

    /// <summary>Goes through a texture, since reading the window directly can lose its smooth edges.</summary>
    public static void Save(string file, int width, int height)
    {
        const int reading = 0x8CA8, drawing = 0x8CA9, colors = 0x4000;
        var copy = Raylib.LoadRenderTexture(width, height);
        Rlgl.BindFramebuffer(reading, 0);
        Rlgl.BindFramebuffer(drawing, copy.Id);
        s_copy(0, 0, width, height, 0, 0, width, height, colors);
        Rlgl.BindFramebuffer(reading, 0);
        Rlgl.BindFramebuffer(drawing, 0);
        var image = Raylib.LoadImageFromTexture(copy.Texture);
        Raylib.UnloadRenderTexture(copy);
        using var pixels = new SKBitmap();
        pixels.InstallPixels(new SKImageInfo(width, height, SKColorType.Rgb888x, SKAlphaType.Opaque), (nint)image.Data);
        using var upright = new SKBitmap(width, height, SKColorType.Rgb888x, SKAlphaType.Opaque);
        using (var canvas = new SKCanvas(upright))
        {
            canvas.Scale(1, -1, 0, height / 2f);
            canvas.DrawBitmap(pixels, 0, 0);
        }
        if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder) Directory.CreateDirectory(folder);
        using (var stream = File.Create(file)) upright.Encode(stream, SKEncodedImageFormat.Png, 100);
        Raylib.UnloadImage(image);
    }
}

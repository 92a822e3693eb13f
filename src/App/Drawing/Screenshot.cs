using System.Runtime.InteropServices;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>Makes pictures of the window and of parts of it.</summary>
static unsafe class Screenshot
{
    // The binding lacks this function's parameters.
    static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, int, void> s_copy =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, int, void>)NativeLibrary.GetExport(
            NativeLibrary.Load(Rlgl.NativeLibName, typeof(Raylib).Assembly, null), "rlBlitFramebuffer");

    /// <summary>
    /// Saves what was just drawn. It goes through a texture, since reading the window directly can lose its smooth edges.
    /// </summary>
    public static void Save(string file, int width, int height)
    {
        var copy = Raylib.LoadRenderTexture(width, height);
        Copy(0, copy.Id, width, height);
        using var picture = Read(copy, SKRectI.Create(width, height));
        if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder) Directory.CreateDirectory(folder);
        using var stream = File.Create(file);
        picture.Encode(stream, SKEncodedImageFormat.Png, 100);
    }

    /// <summary>Copies a frame buffer into another one of the same size; 0 is the window, where drawing goes on.</summary>
    public static void Copy(uint from, uint to, int width, int height)
    {
        const int reading = 0x8CA8, drawing = 0x8CA9, colors = 0x4000;
        Rlgl.BindFramebuffer(reading, from);
        Rlgl.BindFramebuffer(drawing, to);
        s_copy(0, 0, width, height, 0, 0, width, height, colors);
        Rlgl.BindFramebuffer(reading, 0);
        Rlgl.BindFramebuffer(drawing, 0);
    }

    /// <summary>Draws a list beside the window and gives a part of the picture.</summary>
    public static SKImage Take(Painter painter, DrawList list, View view, SKRect area)
    {
        var canvas = Raylib.LoadRenderTexture(view.WindowWidth, view.Height);
        Raylib.BeginTextureMode(canvas);
        Raylib.ClearBackground(Raylib_cs.Color.Black);
        painter.Draw(list, view);
        Raylib.EndTextureMode();
        using var picture = Read(canvas, view.ToPixels(area));
        return SKImage.FromBitmap(picture);
    }

    /// <summary>Copies a part out of a texture, turns it the right way up, and lets the texture go.</summary>
    static SKBitmap Read(RenderTexture2D source, SKRectI part)
    {
        var (width, height) = (source.Texture.Width, source.Texture.Height);
        var image = Raylib.LoadImageFromTexture(source.Texture);
        Raylib.UnloadRenderTexture(source);
        using var pixels = new SKBitmap();
        pixels.InstallPixels(new SKImageInfo(width, height, SKColorType.Rgb888x, SKAlphaType.Opaque), (nint)image.Data);
        var upright = new SKBitmap(part.Width, part.Height, SKColorType.Rgb888x, SKAlphaType.Opaque);
        using (var canvas = new SKCanvas(upright))
        {
            canvas.Translate(-part.Left, -part.Top);
            canvas.Scale(1, -1, 0, height / 2f);
            canvas.DrawBitmap(pixels, 0, 0);
        }
        Raylib.UnloadImage(image);
        return upright;
    }
}

using Raylib_cs;

namespace Crownmere.App;

/// <summary>Takes painted bitmaps to the graphics card.</summary>
static unsafe class Textures
{
    const int Flat = 0x0DE1, FourBytes = 0x8058, Colors = 0x1908, Bytes = 0x1401;

    static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void> s_loadLevel =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void>)GraphicsLibrary.Find("TexImage2D");

    public static Texture2D Load(SKBitmap bitmap)
    {
        var image = new Image
        {
            Data = (void*)bitmap.GetPixels(), Width = bitmap.Width, Height = bitmap.Height, Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        };
        var texture = Raylib.LoadTextureFromImage(image);
        AddMipmaps(ref texture);
        Raylib.SetTextureFilter(texture, TextureFilter.Trilinear);
        Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
        return texture;
    }

    /// <summary>Makes the smaller forms of a texture in which it shows from afar.</summary>
    public static void AddMipmaps(ref Texture2D texture)
    {
        if (!WorkMarks.AreKept)
        {
            Raylib.GenTextureMipmaps(ref texture);
            return;
        }
        // That call does many pieces of work, and only the last could get a mark.
        WorkMarks.Add();
        var image = Raylib.LoadImageFromTexture(texture);
        var larger = new SKBitmap();
        larger.InstallPixels(new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)image.Data);
        Rlgl.EnableTexture(texture.Id);
        for (texture.Mipmaps = 1; larger.Width > 1 || larger.Height > 1; texture.Mipmaps++)
        {
            var half = new SKBitmap(larger.Info.WithSize(Math.Max(larger.Width / 2, 1), Math.Max(larger.Height / 2, 1)));
            larger.ScalePixels(half, new SKSamplingOptions(SKFilterMode.Linear));
            s_loadLevel(Flat, texture.Mipmaps, FourBytes, half.Width, half.Height, 0, Colors, Bytes, (void*)half.GetPixels());
            larger.Dispose();
            larger = half;
        }
        larger.Dispose();
        Rlgl.DisableTexture();
        Raylib.UnloadImage(image);
    }

    /// <summary>A texture to draw flat things into: it keeps no depths. Its first row is the lowest one.</summary>
    public static RenderTexture2D LoadTarget(int width, int height, PixelFormat form = PixelFormat.UncompressedR8G8B8A8)
    {
        var target = new RenderTexture2D
        {
            Id = Rlgl.LoadFramebuffer(),
            Texture = new()
            {
                Id = Rlgl.LoadTexture(null, width, height, form, 1), Width = width, Height = height, Format = form, Mipmaps = 1,
            },
        };
        Rlgl.FramebufferAttach(target.Id, target.Texture.Id, FramebufferAttachType.ColorChannel0,
            FramebufferAttachTextureType.Texture2D, 0);
        return Smoothed(target);
    }

    /// <summary>Makes such a texture, unless it has this size already.</summary>
    public static void Fit(ref RenderTexture2D target, int width, int height)
    {
        if (target.Texture.Width == width && target.Texture.Height == height) return;
        if (target.Id != 0) Raylib.UnloadRenderTexture(target);
        target = LoadTarget(width, height);
    }

    /// <summary>Makes a texture to draw on, for things that stand before and behind each other.</summary>
    public static RenderTexture2D LoadDeepTarget(int width, int height) => Smoothed(Raylib.LoadRenderTexture(width, height));

    static RenderTexture2D Smoothed(RenderTexture2D target)
    {
        Raylib.SetTextureFilter(target.Texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(target.Texture, TextureWrap.Clamp);
        return target;
    }
}

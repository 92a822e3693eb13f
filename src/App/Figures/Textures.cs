using Raylib_cs;

namespace Crownmere.App;

/// <summary>Takes painted bitmaps to the graphics card.</summary>
static unsafe class Textures
{
    public static Texture2D Load(SKBitmap bitmap)
    {
        var image = new Image
        {
            Data = (void*)bitmap.GetPixels(), Width = bitmap.Width, Height = bitmap.Height, Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        };
        var texture = Raylib.LoadTextureFromImage(image);
        Raylib.GenTextureMipmaps(ref texture);
        Raylib.SetTextureFilter(texture, TextureFilter.Trilinear);
        Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
        return texture;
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

    /// <summary>The same for things that stand before and behind each other.</summary>
    public static RenderTexture2D LoadDeepTarget(int width, int height) => Smoothed(Raylib.LoadRenderTexture(width, height));

    static RenderTexture2D Smoothed(RenderTexture2D target)
    {
        Raylib.SetTextureFilter(target.Texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(target.Texture, TextureWrap.Clamp);
        return target;
    }
}

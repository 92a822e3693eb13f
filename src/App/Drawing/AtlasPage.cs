using Raylib_cs;

namespace Crownmere.App;

/// <summary>A texture that many pictures share.</summary>
sealed unsafe class AtlasPage : IDisposable
{
    readonly Skyline m_skyline;

    public AtlasPage(int number, int width, int height)
    {
        (Number, Width, Height) = (number, width, height);
        m_skyline = new(width, height);
        Texture = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.TextureParameters(Texture, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(Texture, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(Texture, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.TextureParameters(Texture, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
    }

    public int Number { get; }

    public int Width { get; }

    public int Height { get; }

    public uint Texture { get; }

    public long ByteCount => Width * Height * 4L;

    /// <summary>The last frame that showed something of this page.</summary>
    public int LastDrawn { get; set; }

    /// <summary>Its pictures move to other pages; it goes when nothing shows it any more.</summary>
    public bool Retired { get; set; }

    /// <summary>Puts the pixels on the page, or returns null when there is no room left.</summary>
    public Region? Add(Bake bake, float margin)
    {
        if (!m_skyline.TryAdd(bake.Width, bake.Height, out var x, out var y)) return null;
        fixed (byte* pixels = bake.Pixels)
            Rlgl.UpdateTexture(Texture, x, y, bake.Width, bake.Height, PixelFormat.UncompressedR8G8B8A8, pixels);
        float left = x + Bake.Border, top = y + Bake.Border;
        return new Region(Number, left / Width, top / Height, (left + bake.ExactWidth) / Width, (top + bake.ExactHeight) / Height, margin,
            bake.Solid)
        { Ink = bake.Ink };
    }

    public void Dispose() => Rlgl.UnloadTexture(Texture);
}

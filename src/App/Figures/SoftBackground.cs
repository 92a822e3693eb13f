using Raylib_cs;

namespace Crownmere.App;

/// <summary>Puts what is drawn so far out of focus, darker and cooler than the hero who will stand before it.</summary>
sealed class SoftBackground
{
    const int Rounds = 2, Smaller = 4;

    readonly ShaderProgram m_blur = SceneShaders.Blur();
    RenderTexture2D m_a, m_b;

    /// <summary>Softens a finished picture, at a quarter of its size.</summary>
    public void Make(SmoothTarget picture)
    {
        int width = Math.Max(picture.Width / Smaller, 1), height = Math.Max(picture.Height / Smaller, 1);
        Textures.Fit(ref m_a, width, height);
        Textures.Fit(ref m_b, width, height);
        Rlgl.DisableDepthTest();
        m_blur.Use();
        m_blur.Set("tint", SKColors.White);
        var from = picture.Texture;
        Raylib.SetTextureFilter(from, TextureFilter.Bilinear);
        for (var i = 0; i < Rounds; i++)
        {
            Step(m_a, from, new(1f / width, 0));
            Step(m_b, m_a.Texture, new(0, 1f / height));
            from = m_b.Texture;
        }
        Raylib.SetTextureFilter(picture.Texture, TextureFilter.Point);
    }

    /// <summary>Fills the picture that is being drawn.</summary>
    public void Show()
    {
        m_blur.Use();
        m_blur.Set("tint", new SKColor(150, 150, 190));
        m_blur.Set("way", Vector2.Zero);
        m_blur.Set("picture", 0, m_b.Texture.Id);
        Rlgl.DrawVertexArray(0, 3);
        Rlgl.EnableDepthTest();
    }

    void Step(RenderTexture2D to, Texture2D from, Vector2 way)
    {
        Rlgl.EnableFramebuffer(to.Id);
        Rlgl.Viewport(0, 0, to.Texture.Width, to.Texture.Height);
        m_blur.Set("way", way);
        m_blur.Set("picture", 0, from.Id);
        Rlgl.DrawVertexArray(0, 3);
    }
}

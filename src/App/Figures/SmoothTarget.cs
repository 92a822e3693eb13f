using Raylib_cs;

namespace Crownmere.App;

/// <summary>
/// A picture of its own with smooth edges: four samples for each pixel while it is drawn, one texture when it is shown. Raylib has no
/// such thing, so it asks the graphics library itself. Where the processor draws, it is drawn at twice its size instead: samples that
/// belong together would take twice as long.
/// </summary>
sealed unsafe class SmoothTarget : IDisposable
{
    const int Samples = 4, RenderBuffer = 0x8D41, Color = 0x8058, Depth = 0x81A6, ReadFrame = 0x8CA8, DrawFrame = 0x8CA9,
        ColorBit = 0x4000, DepthBit = 0x100, Nearest = 0x2600, Linear = 0x2601;

    static readonly delegate* unmanaged<int, uint, void> BindBuffer =
        (delegate* unmanaged<int, uint, void>)GraphicsLibrary.Find("BindRenderbuffer");
    static readonly delegate* unmanaged<int, uint*, void> DeleteBuffers =
        (delegate* unmanaged<int, uint*, void>)GraphicsLibrary.Find("DeleteRenderbuffers");
    static readonly delegate* unmanaged<int, int, int, int, int, void> GiveStorage =
        (delegate* unmanaged<int, int, int, int, int, void>)GraphicsLibrary.Find("RenderbufferStorageMultisample");
    static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, int, int, void> CopyFrame =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, int, int, void>)GraphicsLibrary.Find("BlitFramebuffer");

    /// <summary>The processor draws, since there is no graphics card.</summary>
    public static readonly bool IsSoftware =
        Array.Exists(["llvmpipe", "softpipe", "SwiftShader", "Basic Render"], GraphicsLibrary.Renderer.Contains);

    /// <summary>How much wider and higher it is drawn than shown.</summary>
    static readonly int s_finer = IsSoftware ? 2 : 1;

    readonly bool m_isSmooth;
    readonly RenderTexture2D m_shown;
    readonly uint m_frame, m_color;

    /// <summary>Where something shows, and where something is painted now: there, and where something showed before.</summary>
    SKRectI m_shows, m_part;

    /// <summary>Where figures alone show, and where some were drawn last.</summary>
    SKRectI m_figures, m_drawn;

    /// <summary>The look of what is still there from the last time.</summary>
    int? m_kept;

    /// <param name="isFast">Smooth edges may be left out where they would cost the motion.</param>
    public SmoothTarget(int width, int height, bool isFast)
    {
        m_isSmooth = !isFast || !IsSoftware;
        (Width, Height) = (width, height);
        m_shows = m_drawn = SKRectI.Create(width, height);
        m_shown = Textures.LoadDeepTarget(width, height);
        // It shows pixel by pixel, and to mix four of them takes longer.
        Raylib.SetTextureFilter(m_shown.Texture, TextureFilter.Point);
        // Depths can be copied only between equal formats.
        SetStorage(m_shown.Depth.Id, 0, Depth, 1);
        if (!m_isSmooth) return;
        m_frame = Rlgl.LoadFramebuffer();
        m_color = LoadBuffer(Color);
        Rlgl.FramebufferAttach(m_frame, m_color, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Renderbuffer, 0);
        Rlgl.FramebufferAttach(m_frame, LoadBuffer(Depth), FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
    }

    public int Width { get; }

    public int Height { get; }

    /// <summary>What <see cref="Finish"/> has copied last.</summary>
    public Texture2D Texture => m_shown.Texture;

    /// <summary>The next picture is clear outside these parts, so that nothing else need be painted. They count from below.</summary>
    /// <param name="figures">Where smooth edges are.</param>
    /// <param name="all">Where anything shows.</param>
    public void Limit(SKRectI figures, SKRectI all)
    {
        var whole = SKRectI.Create(Width, Height);
        m_figures = SKRectI.Intersect(figures, whole);
        m_part = SKRectI.Intersect(SKRectI.Union(m_shows, all), whole);
        m_shows = all;
    }

    /// <summary>Whether what <see cref="Finish"/> copies looks like this already, so that it needn't be drawn again.</summary>
    public bool Keeps(int look) => m_kept == look;

    /// <summary>Remembers how it looks, if it stays as it is.</summary>
    public void Keep(int? look) => m_kept = m_isSmooth ? look : null;

    /// <summary>All that is drawn from now on lands here.</summary>
    public void Begin()
    {
        if (m_isSmooth) Draw(m_frame, SKRectI.Union(m_drawn, m_figures), s_finer);
        else Draw(m_shown.Id, m_part, 1);
        m_drawn = m_figures;
    }

    /// <summary>
    /// Copies what was drawn into <see cref="Texture"/>, with its depths. What is drawn from now on lands there directly, without smooth
    /// edges and at a fraction of the cost.
    /// </summary>
    public void Finish()
    {
        if (!m_isSmooth) return;
        if (m_part != m_figures)
        {
            Draw(m_shown.Id, m_part, 1);
            Rlgl.ClearColor(0, 0, 0, 0);
            Rlgl.ClearScreenBuffers();
        }
        Rlgl.DisableScissorTest();
        Rlgl.BindFramebuffer(ReadFrame, m_frame);
        Rlgl.BindFramebuffer(DrawFrame, m_shown.Id);
        Copy(ColorBit, s_finer > 1 ? Linear : Nearest);
        WorkMarks.Add();
        Copy(DepthBit, Nearest);
        Draw(m_shown.Id, m_part, 1);
    }

    public void Dispose()
    {
        Raylib.UnloadRenderTexture(m_shown);
        if (!m_isSmooth) return;
        Rlgl.UnloadFramebuffer(m_frame);                     // and its depth
        var color = m_color;
        DeleteBuffers(1, &color);
    }

    void Draw(uint frame, SKRectI part, int finer)
    {
        Rlgl.EnableFramebuffer(frame);
        Rlgl.Viewport(0, 0, Width * finer, Height * finer);
        Rlgl.DisableScissorTest();
        if (part.Width == Width && part.Height == Height) return;
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(part.Left * finer, part.Top * finer, part.Width * finer, part.Height * finer);
    }

    void Copy(int what, int filter)
    {
        var (left, low, right, high) = (m_figures.Left, m_figures.Top, m_figures.Right, m_figures.Bottom);
        CopyFrame(left * s_finer, low * s_finer, right * s_finer, high * s_finer, left, low, right, high, what, filter);
    }

    uint LoadBuffer(int format)
    {
        var buffer = Rlgl.LoadTextureDepth(Width, Height, true);
        SetStorage(buffer, s_finer > 1 ? 0 : Samples, format, s_finer);
        return buffer;
    }

    void SetStorage(uint buffer, int samples, int format, int finer)
    {
        BindBuffer(RenderBuffer, buffer);
        GiveStorage(RenderBuffer, samples, format, Width * finer, Height * finer);
        BindBuffer(RenderBuffer, 0);
    }
}

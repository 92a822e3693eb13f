using Crownmere.Engine.Figures;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>Draws the floor of a battlefield with the shadows of everything on it.</summary>
sealed class GroundDrawer(FigureDrawer figures)
{
    const int ShadowSize = 1024;
    const float Reach = GroundPainter.Units / 2;

    readonly ShaderProgram m_shaded = SceneShaders.Ground(true), m_plain = SceneShaders.Ground(false), m_finish = SceneShaders.Floor();
    readonly RenderTexture2D m_moving = LoadSheet(), m_still = LoadSheet();
    readonly Workshop<Theme, SKBitmap, Texture2D> m_floors = new(GroundPainter.Paint, Load, Raylib.UnloadTexture);

    /// <summary>The parts of the ground on which shadows of figures lie, in their order.</summary>
    readonly List<SKRect> m_shadows = [];

    RenderTexture2D m_floor;
    (uint Painted, Model? Scenery) m_floorOf;
    Model? m_stillFor;

    /// <summary>Collects the shadows, before the picture itself begins. Scenery throws its own only once.</summary>
    public void CollectShadows(IEnumerable<(SceneFigure Figure, Model Model)> shown, Model? scenery)
    {
        m_shadows.Clear();
        m_shadows.AddRange(shown.Select(static one => one.Figure.Shadow));
        Rlgl.DisableDepthTest();
        Clear(m_moving);
        figures.DrawShadows(shown, Reach);
        if (m_stillFor != scenery)
        {
            Clear(m_still);
            if (scenery != null) figures.DrawSceneryShadow(scenery, Reach);
            m_stillFor = scenery;
        }
    }

    public bool IsPainted(Theme theme) => m_floors.TryFind(theme, out _);

    /// <summary>Lays the floor out, before the picture itself begins; false while it is still being painted.</summary>
    public bool Prepare(Theme theme)
    {
        if (!m_floors.TryFind(theme, out var painted)) return false;
        if (m_floorOf == (painted.Id, m_stillFor)) return true;
        m_floorOf = (painted.Id, m_stillFor);
        if (m_floor.Id == 0) m_floor = Textures.LoadTarget(painted.Width, painted.Height);
        Rlgl.EnableFramebuffer(m_floor.Id);
        Rlgl.Viewport(0, 0, painted.Width, painted.Height);
        Rlgl.DisableColorBlend();
        m_finish.Use();
        m_finish.Set("grass", theme.Grass);
        m_finish.Set("painted", 0, painted.Id);
        m_finish.Set("still", 1, m_still.Texture.Id);
        Rlgl.DrawVertexArray(0, 3);
        Rlgl.EnableColorBlend();
        Textures.AddMipmaps(ref m_floor.Texture);
        Raylib.SetTextureFilter(m_floor.Texture, TextureFilter.Trilinear);
        return true;
    }

    /// <summary>First where shadows lie, then all the rest. Each part lies a hair lower than those before, so no place is drawn twice.</summary>
    public void Draw(SceneLight light, Matrix4x4 seen)
    {
        const float hair = 0.00001f, end = SceneLight.Horizon + GroundPainter.Units;
        Begin(m_shaded, light, seen);
        m_shaded.Set("moving", 1, m_moving.Texture.Id);
        for (var i = 0; i < m_shadows.Count; i++) DrawPart(m_shaded, m_shadows[i], i * hair);
        Begin(m_plain, light, seen);
        DrawPart(m_plain, new(-end, -end, end, end), m_shadows.Count * hair);
    }

    public void DropUnused()
    {
        m_floors.DropUnused();
        if (!m_floors.IsEmpty || m_floor.Id == 0) return;
        Raylib.UnloadRenderTexture(m_floor);
        (m_floor, m_floorOf) = (default, default);
    }

    void Begin(ShaderProgram program, SceneLight light, Matrix4x4 seen)
    {
        program.Use();
        light.Apply(program);
        program.Set("seen", [seen]);
        program.Set("reach", Reach);
        program.Set("floor", 0, m_floor.Texture.Id);
    }

    static void DrawPart(ShaderProgram program, SKRect part, float lower)
    {
        program.Set("part", new Vector4(part.Left, part.Bottom, part.Right, part.Top));
        program.Set("lower", lower);
        Rlgl.DrawVertexArray(0, 6);
    }

    /// <summary>Shadows have no colour.</summary>
    static RenderTexture2D LoadSheet() => Textures.LoadTarget(ShadowSize, ShadowSize, PixelFormat.UncompressedGrayscale);

    static void Clear(RenderTexture2D sheet)
    {
        Rlgl.EnableFramebuffer(sheet.Id);
        Rlgl.Viewport(0, 0, ShadowSize, ShadowSize);
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
    }

    static Texture2D Load(SKBitmap floor)
    {
        using (floor) return Textures.Load(floor);
    }
}

using Crownmere.Engine.Figures;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>Draws the floor of a battlefield with the shadows of everything on it.</summary>
sealed class GroundDrawer(FigureDrawer figures)
{
    const int ShadowSize = 1024;
    const float Reach = GroundPainter.Units / 2;

    readonly ShaderProgram m_ground = SceneShaders.Ground();
    readonly RenderTexture2D m_moving = Textures.LoadTarget(ShadowSize, ShadowSize), m_still = Textures.LoadTarget(ShadowSize, ShadowSize);
    readonly Workshop<Theme, SKBitmap, Texture2D> m_floors = new(GroundPainter.Paint, Load, Raylib.UnloadTexture);

    Model? m_stillFor;

    /// <summary>Collects the shadows, before the picture itself begins. Scenery throws its own only once.</summary>
    public void CollectShadows(IEnumerable<(SceneFigure Figure, Model Model)> shown, Model? scenery)
    {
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

    /// <summary>False while the floor is still being painted.</summary>
    public bool Draw(Theme theme, SceneLight light, Matrix4x4 seen)
    {
        if (!m_floors.TryFind(theme, out var floor)) return false;
        m_ground.Use();
        light.Apply(m_ground);
        m_ground.Set("seen", [seen]);
        m_ground.Set("reach", Reach);
        m_ground.Set("grass", theme.Grass);
        m_ground.Set("painted", 0, floor.Id);
        m_ground.Set("moving", 1, m_moving.Texture.Id);
        m_ground.Set("still", 2, m_still.Texture.Id);
        Rlgl.DrawVertexArray(0, 6);
        return true;
    }

    public void DropUnused() => m_floors.DropUnused();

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

using Crownmere.Engine.Figures;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>Draws figures and scenery: their bodies, the lines around them, and their shadows.</summary>
sealed class FigureDrawer
{
    static readonly Matrix4x4[] Resting = [.. Enumerable.Repeat(Matrix4x4.Identity, Rig.Count)];

    readonly ShaderProgram m_body = SceneShaders.Body(), m_line = SceneShaders.Line(), m_shadow = SceneShaders.Shadow();
    readonly Matrix4x4[] m_bones = new Matrix4x4[Rig.Count];

    public void DrawBodies(IEnumerable<(SceneFigure Figure, Model Model)> shown, SceneLight light, Matrix4x4 seen)
    {
        BeginBodies(light, seen);
        foreach (var (figure, model) in shown)
        {
            m_body.Set("tint", figure.Tint);
            m_body.Set("mood", new Vector2((int)Clips.MoodAt(figure.Clip, figure.Time) * SkinSheet.MoodStep, SkinSheet.FaceEnd));
            Draw(m_body, figure, model);
        }
    }

    /// <summary>Width and size of the picture are in pixels.</summary>
    public void DrawLines(IEnumerable<(SceneFigure Figure, Model Model)> shown, Matrix4x4 seen, float width, Vector2 size)
    {
        m_line.Use();
        m_line.Set("seen", [seen]);
        m_line.Set("line", new Vector3(width, size.X, size.Y));
        Rlgl.SetCullFace(0);                               // hides the front faces
        foreach (var (figure, model) in shown) Draw(m_line, figure, model);
        Rlgl.SetCullFace(1);
    }

    /// <summary>Scenery has no lines, so that the figures stand out.</summary>
    public void DrawScenery(Model model, SceneLight light, Matrix4x4 seen)
    {
        BeginBodies(light, seen);
        m_body.Set("tint", SKColors.White);
        m_body.Set("mood", Vector2.Zero);
        Draw(m_body, model, Resting, 1, default);
    }

    /// <summary>Draws shadows as seen from above. Reach is half the width of the floor that they fall on.</summary>
    public void DrawShadows(IEnumerable<(SceneFigure Figure, Model Model)> shown, float reach)
    {
        BeginShadows(reach);
        foreach (var (figure, model) in shown) Draw(m_shadow, figure, model);
    }

    public void DrawSceneryShadow(Model model, float reach)
    {
        BeginShadows(reach);
        Draw(m_shadow, model, Resting, 1, default);
    }

    void BeginBodies(SceneLight light, Matrix4x4 seen)
    {
        m_body.Use();
        light.Apply(m_body);
        m_body.Set("rim", light.Rim);
        m_body.Set("seen", [seen]);
    }

    void BeginShadows(float reach)
    {
        m_shadow.Use();
        m_shadow.Set("light", SceneView.Light);
        m_shadow.Set("reach", reach);
    }

    void Draw(ShaderProgram program, SceneFigure figure, Model model)
    {
        var skin = figure.Skin;
        var world = figure.World;
        for (var i = 0; i < m_bones.Length; i++) m_bones[i] = skin[i] * world;
        Draw(program, model, m_bones, figure.Fade, figure.Flash);
    }

    static void Draw(ShaderProgram program, Model model, ReadOnlySpan<Matrix4x4> bones, float fade, SKColor flash)
    {
        program.Set("bones", bones);
        program.Set("fade", fade);
        program.Set("flash", flash);
        program.Set("skin", 0, model.Skin.Id);
        model.Mesh.Draw();
    }
}

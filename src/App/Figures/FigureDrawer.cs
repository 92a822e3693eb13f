/*
 * Draws posed models in separate passes for bodies, outlines and shadows, each with its own shader
 * programs. A public method first binds a program and sets what the whole pass shares, such as the
 * view matrix and light, then goes through the models. Figures get their bones worked out on the
 * way, scenery uses a fixed resting pose, and both end in the same static Draw, which sets the
 * values of one model and draws its mesh.
 */
using Crownmere.Engine.Figures;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>Draws figures and scenery: their bodies, the lines around them, and their shadows.</summary>
sealed class FigureDrawer
{
    /// <summary>
    /// One identity matrix per bone, so that scenery can go through the same programs as figures
    /// without being posed.
    /// </summary>
    static readonly Matrix4x4[] Resting = [.. Enumerable.Repeat(Matrix4x4.Identity, Rig.Count)];

    readonly ShaderProgram m_body = SceneShaders.Body(true), m_fadingBody = SceneShaders.Body(false),
        m_line = SceneShaders.Line(true), m_fadingLine = SceneShaders.Line(false), m_shadow = SceneShaders.Shadow();
    /// <summary>
    /// Scratch space, overwritten for each figure; its content counts only until it is handed to
    /// the program.
    /// </summary>
    readonly Matrix4x4[] m_bones = new Matrix4x4[Rig.Count];

    public void DrawBodies(List<(SceneFigure Figure, Model Model)> shown, SceneLight light, Matrix4x4 seen)
    {
        // Solid figures go first, so that fading ones find them already in the picture.
        DrawBodies(m_body, shown.Where(IsSolid));
        DrawBodies(m_fadingBody, shown.Where(IsFading));

        void DrawBodies(ShaderProgram program, IEnumerable<(SceneFigure, Model)> some)
        {
            BeginBodies(program, light, seen);
            foreach (var (figure, model) in some)
            {
                program.Set("tint", figure.Tint);
                // The number of the mood times the step gives the shift: mood 2 shifts by two
                // steps.
                program.Set("mood", new Vector2((int)Clips.MoodAt(figure.Clip, figure.Time) * SkinSheet.MoodStep, SkinSheet.FaceEnd));
                Draw(program, figure, model);
            }
        }
    }

    /// <summary>Width and size of the picture are in pixels.</summary>
    public void DrawLines(List<(SceneFigure Figure, Model Model)> shown, Matrix4x4 seen, float width, Vector2 size)
    {
        // Culling is state of the graphics library and outlasts this method, so it has to be set
        // back after both passes.
        Rlgl.SetCullFace(0);                               // hides the front faces
        DrawLines(m_line, shown.Where(IsSolid));
        DrawLines(m_fadingLine, shown.Where(IsFading));
        Rlgl.SetCullFace(1);

        void DrawLines(ShaderProgram program, IEnumerable<(SceneFigure, Model)> some)
        {
            program.Use();
            program.Set("seen", [seen]);
            program.Set("line", new Vector3(width, size.X, size.Y));
            foreach (var (figure, model) in some) Draw(program, figure, model);
        }
    }

    /// <summary>Scenery has no lines, so that the figures stand out.</summary>
    public void DrawScenery(Model model, SceneLight light, Matrix4x4 seen)
    {
        BeginBodies(m_body, light, seen);
        // A program keeps its uniforms between draws: without these two lines scenery would take
        // the tint and mood of the last solid figure.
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

    /// <summary>
    /// Stands apart from the figures' shadows so that a caller can keep its result and draw it
    /// again only when the scenery changes.
    /// </summary>
    public void DrawSceneryShadow(Model model, float reach)
    {
        BeginShadows(reach);
        Draw(m_shadow, model, Resting, 1, default);
    }

    /// <summary>
    /// A fade of exactly 1 is solid and 0.99 is fading, so the two tests never pick the same figure
    /// twice.
    /// </summary>
    static bool IsSolid((SceneFigure Figure, Model) shown) => shown.Figure.Fade >= 1;

    static bool IsFading((SceneFigure Figure, Model) shown) => shown.Figure.Fade < 1;

    static void BeginBodies(ShaderProgram program, SceneLight light, Matrix4x4 seen)
    {
        program.Use();
        light.Apply(program);
        program.Set("rim", light.Rim);
        program.Set("seen", [seen]);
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
        // Matrices here apply from left to right: the bone's own movement comes first, then the
        // figure's place in the world.
        for (var i = 0; i < m_bones.Length; i++) m_bones[i] = skin[i] * world;
        Draw(program, model, m_bones, figure.Fade, figure.Flash);
    }

    /// <summary>
    /// Expects the program to be in use with the values of its pass set. The default flash that
    /// scenery passes is a fully clear colour.
    /// </summary>
    static void Draw(ShaderProgram program, Model model, ReadOnlySpan<Matrix4x4> bones, float fade, SKColor flash)
    {
        program.Set("bones", bones);
        program.Set("fade", fade);
        program.Set("flash", flash);
        program.Set("skin", 0, model.Skin.Id);
        model.Mesh.Draw();
    }
}

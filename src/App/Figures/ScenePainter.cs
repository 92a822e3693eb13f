using System.Runtime.InteropServices;
using Crownmere.Engine.Figures;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>Paints one scene into a picture of its own.</summary>
sealed class ScenePainter
{
    /// <summary>Depth runs from 0 to 1 in the engine and from -1 to 1 on the graphics card.</summary>
    static readonly Matrix4x4 Depth = new(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 2, 0, 0, 0, -1, 1);

    readonly FigureDrawer m_figures = new();
    readonly GroundDrawer m_ground;
    readonly EffectDrawer m_effects = new();
    readonly SoftBackground m_soft = new();
    readonly ShaderProgram m_show = SceneShaders.Show(), m_showGraded = SceneShaders.ShowGraded(), m_dim = SceneShaders.Dim();
    readonly Workshop<(object, float), Model.Parts, Model> m_models = Model.Workshop();
    readonly uint m_noArray = Rlgl.LoadVertexArray();

    /// <summary>Seconds of a pose, where a picture costs more than most of the page around it.</summary>
    const float BreathStep = 1 / 15f;

    /// <summary>Figures in the scene, and those that stay bright and sharp when it doesn't.</summary>
    readonly List<(SceneFigure, Model)> m_shown = [], m_front = [];
    readonly EffectQuads m_quads = new();

    public ScenePainter()
    {
        m_ground = new(m_figures);
        SceneView.BreathStep = SmoothTarget.IsSoftware ? BreathStep : 0;
    }

    /// <summary>Lets all that a battlefield needs be made; false while it is.</summary>
    public bool Prepare(SceneView scene, Theme theme) => Gather(scene, out _) & m_ground.IsPainted(theme);

    /// <summary>False when something is still being made, so that the picture must be painted again.</summary>
    public bool Paint(SceneView scene, SmoothTarget target, float scale)
    {
        var complete = Gather(scene, out var scenery);
        var seen = scene.Camera.View * scene.Camera.Projection((float)target.Width / target.Height) * Depth;

        Rlgl.DisableScissorTest();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        scene.ListEffects(m_quads);
        m_effects.Prepare(m_quads.All, seen, target.Width, target.Height);
        target.Limit(PartOf(scene, scene.PlaceOfFigures, target), PartOf(scene, scene.Place, target));
        var look = scene.LookOfFigures;
        if (!complete || !target.Keeps(look))
        {
            complete &= PaintFigures(scene, scenery, target, seen, scale);
            target.Keep(complete ? look : null);
        }
        target.Finish();
        // Lights and smoke have soft edges of their own.
        Rlgl.EnableDepthTest();
        m_effects.Draw(seen);
        Rlgl.DisableDepthTest();
        Rlgl.DisableScissorTest();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        return complete;
    }

    /// <summary>All but the effects. False when the ground is still being made.</summary>
    bool PaintFigures(SceneView scene, Model? scenery, SmoothTarget target, Matrix4x4 seen, float scale)
    {
        var light = SceneLight.Of(scene);
        var hasGround = false;
        if (scene.Theme != null)
        {
            m_ground.CollectShadows(m_shown.Concat(m_front), scenery);
            Rlgl.EnableVertexArray(m_noArray);
            hasGround = m_ground.Prepare(scene.Theme);
        }
        // Where the floor takes too long, all stand on a lawn meanwhile.
        Begin(target, hasGround || scene.Theme is not { Grass: var lawn } ? light.Sky : lawn);
        Rlgl.EnableDepthTest();
        // Nothing shines through these.
        Rlgl.DisableColorBlend();
        if (scenery != null && !scene.SoftBackground) m_figures.DrawScenery(scenery, light, seen);
        Rlgl.EnableVertexArray(m_noArray);
        if (hasGround) m_ground.Draw(light, seen);
        DrawFigures(m_shown);
        if (scene.SoftBackground)
        {
            target.Finish();
            m_soft.Make(target);
            Begin(target, light.Sky);
            m_soft.Show();
        }
        if (scene.Dim > 0) Darken(scene.Dim);
        DrawFigures(m_front);
        Rlgl.EnableColorBlend();
        return hasGround || scene.Theme == null;

        void DrawFigures(List<(SceneFigure, Model)> shown)
        {
            if (shown.Count == 0) return;
            m_figures.DrawBodies(shown, light, seen);
            if (scene.Outline > 0) m_figures.DrawLines(shown, seen, scene.Outline * scale, new(target.Width, target.Height));
        }
    }

    /// <summary>Puts a finished picture on the screen. The box counts from -1 to 1.</summary>
    public void Show(SceneView scene, Texture2D picture, Vector4 box)
    {
        var program = scene is { Theme: not null, SoftBackground: false } ? m_showGraded : m_show;
        var alpha = MathF.Min(scene.Alpha, 1);
        Rlgl.DisableDepthTest();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.EnableVertexArray(m_noArray);
        program.Use();
        program.Set("picture", 0, picture.Id);
        program.Set("box", box);
        program.Set("alpha", alpha);
        // A whole battlefield needn't be mixed with what it hides.
        if (program == m_showGraded && alpha >= 1) Rlgl.DisableColorBlend();
        Rlgl.DrawVertexArray(0, 6);
        Rlgl.EnableColorBlend();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
    }

    public void DropUnused()
    {
        m_models.DropUnused();
        m_ground.DropUnused();
    }

    /// <summary>The pixels of a place in the scene's box, from below.</summary>
    static SKRectI PartOf(SceneView scene, SKRect place, SmoothTarget target)
    {
        var box = scene.Box;
        var (across, down) = (target.Width / box.Width, target.Height / box.Height);
        return SKRectI.Ceiling(new((place.Left - box.Left) * across, (box.Bottom - place.Bottom) * down,
            (place.Right - box.Left) * across, (box.Bottom - place.Top) * down), outwards: true);
    }

    static void Begin(SmoothTarget target, SKColor sky)
    {
        target.Begin();
        Rlgl.ClearColor(sky.Red, sky.Green, sky.Blue, sky.Alpha);
        Rlgl.ClearScreenBuffers();
    }

    void Darken(float dim)
    {
        Rlgl.DisableDepthTest();
        m_dim.Use();
        m_dim.Set("dim", dim);
        Rlgl.EnableVertexArray(m_noArray);
        Rlgl.EnableColorBlend();
        Rlgl.DrawVertexArray(0, 3);
        Rlgl.DisableColorBlend();
        Rlgl.EnableDepthTest();
    }

    bool Gather(SceneView scene, out Model? scenery)
    {
        var complete = true;
        m_shown.Clear();
        m_front.Clear();
        foreach (var figure in scene.Figures)
        {
            if (figure.Fade <= 0) continue;
            var isFront = figure.InFront && (scene.Dim > 0 || scene.SoftBackground);
            var isReady = m_models.TryFind((figure.Row, isFront ? MathF.Max(scene.Detail, figure.Detail) : scene.Detail), out var model);
            complete &= isReady;
            // Until it is there, a coarser one that was shown before serves.
            if (!isReady && !m_models.TryRecall((figure.Row, scene.Detail), out model)) continue;
            figure.Reach = model.Reach;
            (isFront ? m_front : m_shown).Add((figure, model));
        }
        scenery = null;
        if (scene.Scenery != null) complete &= m_models.TryFind((scene.Scenery, 0), out scenery);
        return complete;
    }
}

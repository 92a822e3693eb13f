using Crownmere.Engine.Figures;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>
/// Shows <see cref="SceneView"/>s between the widgets. Each has a picture of its own that is painted anew only when the scene has
/// changed.
/// </summary>
sealed class SceneDrawer : ISpecialDrawer
{
    /// <summary>Seconds that the picture of a hidden scene is kept.</summary>
    const double KeepSeconds = 2;

    readonly Dictionary<SceneView, Shown> m_shown = [];

    // Most people who start the game see the city first, so this waits for the first scene.
    ScenePainter? m_painter;
    bool m_awaitsField;

    /// <summary>True while a scene in sight still lacks something that a worker makes.</summary>
    public bool IsBusy => m_awaitsField || m_shown.Values.Any(shown => !shown.Complete && Raylib.GetTime() - shown.Used < KeepSeconds);

    /// <summary>Lets go of what is out of sight. Called once before each frame, with the last one and the window's area.</summary>
    public void Update(DrawList list, SKRect window)
    {
        if (m_painter is null) return;
        var now = Raylib.GetTime();
        // A scene that stands still isn't drawn again, and yet it shows.
        foreach (var batch in list.Batches)
            if (batch.Special is SceneView scene && list.Shows(batch, window) && m_shown.TryGetValue(scene, out var seen)) seen.Used = now;
        foreach (var (scene, shown) in m_shown)
        {
            if (now - shown.Used < KeepSeconds) continue;
            shown.Target.Dispose();
            m_shown.Remove(scene);
        }
        if (m_shown.Count == 0) m_painter.DropUnused();
    }

    /// <summary>
    /// Whether a battlefield is about to show that isn't ready, and whether one lies behind what shows. Asking lets the workers begin.
    /// </summary>
    public (bool InSight, bool Behind) AwaitsField(DrawList list, SKRect window)
    {
        m_awaitsField = false;
        var behind = false;
        foreach (var batch in list.Batches)
        {
            if (batch.Special is not SceneView { Theme: { } theme } scene || m_shown.ContainsKey(scene)
                || (m_painter ??= new()).Prepare(scene, theme)) continue;
            if (list.Shows(batch, window)) m_awaitsField = true;
            else behind = true;
        }
        return (m_awaitsField, behind);
    }

    public void Draw(object thing, View view, SKRectI clip)
    {
        var scene = (SceneView)thing;
        int width = (int)MathF.Round(scene.Box.Width * view.Scale), height = (int)MathF.Round(scene.Box.Height * view.Scale);
        if (width <= 0 || height <= 0 || clip.Width <= 0 || clip.Height <= 0 || scene.Alpha <= 0) return;

        // Making a picture of its own ends the drawing into this one.
        var frame = Rlgl.GetActiveFramebuffer();
        m_painter ??= new();
        // A small window onto a fight stays empty until its ground is there; a whole battle can't wait for ever.
        if (height < view.Height && scene.Theme is { } theme && !m_shown.ContainsKey(scene) && !m_painter.Prepare(scene, theme)) return;
        var shown = Find(scene, width, height);
        var look = scene.Look;
        if (!shown.Complete || shown.Look != look)
        {
            (shown.Look, shown.Complete) = (look, m_painter.Paint(scene, shown.Target, view.Scale));
            Rlgl.EnableFramebuffer(frame);
            Rlgl.Viewport(0, 0, view.WindowWidth, view.Height);
            Rlgl.EnableScissorTest();
            Rlgl.Scissor(clip.Left, view.Height - clip.Bottom, clip.Width, clip.Height);
        }
        // Whole pixels, or the picture would be blurred.
        float left = view.Left + MathF.Round(scene.Box.Left * view.Scale), top = MathF.Round(scene.Box.Top * view.Scale);
        Vector2 size = new(view.WindowWidth, view.Height), low = new Vector2(left, view.Height - top - height) / size * 2 - Vector2.One,
            high = new Vector2(left + width, view.Height - top) / size * 2 - Vector2.One;
        m_painter.Show(scene, shown.Target.Texture, new(low, high.X, high.Y));
    }

    Shown Find(SceneView scene, int width, int height)
    {
        var now = Raylib.GetTime();
        if (m_shown.TryGetValue(scene, out var shown))
        {
            shown.Used = now;
            if (shown.Target.Width == width && shown.Target.Height == height) return shown;
            shown.Target.Dispose();
        }
        m_painter?.DropUnused();
        return m_shown[scene] = new(new(width, height, isFast: scene is { Theme: not null, SoftBackground: false })) { Used = now };
    }

    sealed class Shown(SmoothTarget target)
    {
        public SmoothTarget Target => target;
        public int Look { get; set; }
        public bool Complete { get; set; }
        public double Used { get; set; }
    }
}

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
    const double Patience = 2;

    readonly ScenePainter m_painter = new();
    readonly Dictionary<SceneView, Shown> m_shown = [];

    public void Draw(object thing, View view, SKRectI clip)
    {
        var scene = (SceneView)thing;
        int width = (int)MathF.Round(scene.Box.Width * view.Scale), height = (int)MathF.Round(scene.Box.Height * view.Scale);
        if (width <= 0 || height <= 0 || clip.Width <= 0 || clip.Height <= 0 || scene.Alpha <= 0) return;

        var shown = Find(scene, width, height);
        if (!shown.Complete || shown.Look != scene.Look)
        {
            var frame = Rlgl.GetActiveFramebuffer();
            (shown.Look, shown.Complete) = (scene.Look, m_painter.Paint(scene, shown.Target, view.Scale));
            Rlgl.EnableFramebuffer(frame);
            Rlgl.Viewport(0, 0, view.WindowWidth, view.Height);
            Rlgl.EnableScissorTest();
        }

        var alpha = (byte)(255 * Math.Min(scene.Alpha, 1));
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        Raylib.DrawTexturePro(shown.Target.Texture, new(0, 0, width, -height),
            new(view.Left + MathF.Round(scene.Box.Left * view.Scale), MathF.Round(scene.Box.Top * view.Scale), width, height),
            default, 0, new(alpha, alpha, alpha, alpha));
        Raylib.EndBlendMode();
    }

    Shown Find(SceneView scene, int width, int height)
    {
        var now = Raylib.GetTime();
        if (m_shown.TryGetValue(scene, out var shown) && shown.Target.Width == width && shown.Target.Height == height)
        {
            shown.Used = now;
            return shown;
        }
        shown?.Target.Dispose();
        foreach (var (old, last) in m_shown)
        {
            if (now - last.Used < Patience) continue;
            last.Target.Dispose();
            m_shown.Remove(old);
        }
        m_painter.DropUnused();
        return m_shown[scene] = new(new(width, height)) { Used = now };
    }

    sealed class Shown(SmoothTarget target)
    {
        public SmoothTarget Target => target;
        public int Look { get; set; }
        public bool Complete { get; set; }
        public double Used { get; set; }
    }
}

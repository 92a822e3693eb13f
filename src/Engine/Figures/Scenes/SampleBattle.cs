/*
 * Loops a staged fight: the callback set in Awake builds the scene once and then only refits box
 * and alpha, while Update, idle until then, moves each clip on.
 */
namespace Crownmere.Engine.Figures;

/// <summary>Two teams who fight for ever, to see clips, effects and battlefields at work.</summary>
public sealed class SampleBattle : SpecialBox
{
    const float ClipSeconds = 1.6f;

    SceneView? m_scene;
    /// <summary>
    /// Starting moments, figures first and effects after them, so effect i sits at figures.Count +
    /// i.
    /// </summary>
    float[] m_starts = [];

    protected internal override void Awake() => Make = box =>
    {
        if (m_scene is null)
        {
            m_scene = SampleScenes.Battle(Theme.Meadow, box);
            m_starts = [.. m_scene.Figures.Select(figure => figure.Time), .. m_scene.Effects.Select(effect => effect.Time)];
        }
        (m_scene.Box, m_scene.Alpha) = (box, FinalAlpha);
        return m_scene;
    };

    protected internal override void Update()
    {
        if (m_scene is null) return;
        m_scene.Time = Engine.Time.Now;
        // Counts from the fixed start, so nothing drifts: 0.54 after 0.8 seconds gives 1.04, which
        // wraps to 0.04.
        float At(int i) => (float)((m_starts[i] + m_scene.Time / ClipSeconds) % 1);
        var figures = m_scene.Figures;
        for (var i = 0; i < figures.Count; i++) figures[i].Time = At(i);
        for (var i = 0; i < m_scene.Effects.Count; i++) m_scene.Effects[i] = m_scene.Effects[i] with { Time = At(figures.Count + i) };
    }
}

namespace Crownmere.Engine.Figures;

/// <summary>A hero who turns on a small stand, between the widgets around it.</summary>
public sealed class FigureStand : SpecialBox
{
    SceneView? m_scene;

    /// <summary>A row of the <see cref="FigureTable"/>.</summary>
    public string Figure
    {
        get;
        set => (field, m_scene) = (value, null);
    } = FigureTable.Rows[0].Id;

    protected internal override void Awake() => Make = box =>
    {
        m_scene ??= SampleScenes.OnStand(FigureTable.Row(Figure), box);
        (m_scene.Box, m_scene.Alpha) = (box, FinalAlpha);
        return m_scene;
    };

    protected internal override void Update()
    {
        if (m_scene is not null) SampleScenes.TurnAt(m_scene, Engine.Time.Now);
    }
}

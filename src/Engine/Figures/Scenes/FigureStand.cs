namespace Crownmere.Engine.Figures;

/// <summary>A hero who turns on a small stand, between the widgets around it.</summary>
public sealed class FigureStand : SpecialBox
{
    SceneView? m_scene;

    /// <summary>Who stands there.</summary>
    public FigureRow Row
    {
        get;
        set
        {
            if (field == value) return;
            (field, m_scene) = (value, null);
            MarkChanged();
        }
    } = FigureTable.Rows[0];

    /// <summary>Who stands there, by the name that he has in the <see cref="FigureTable"/>.</summary>
    public string Figure { set => Row = FigureTable.Row(value); }

    protected internal override void Awake() => Make = box =>
    {
        m_scene ??= SampleScenes.OnStand(Row, box);
        (m_scene.Box, m_scene.Alpha) = (box, FinalAlpha);
        return m_scene;
    };

    protected internal override void Update()
    {
        if (m_scene is not null) SampleScenes.TurnAt(m_scene, Engine.Time.Now);
    }
}

namespace Crownmere;

/// <summary>An effect at a place of the battlefield, turned as its sender is turned now.</summary>
public sealed class SceneFxEffect : FxEffect
{
    public override void Init(JsonTree ps)
    {
        base.Init(ps);
        gameObject.Position = Point("src_pos");
        if (m_sender.IsAlive())
            gameObject.Rotation = m_sender.Rotation;
        ShowVisual();
        LaterInit(ps);
    }
}

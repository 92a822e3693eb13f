namespace Crownmere;

/// <summary>Colours a unit as long as it lasts.</summary>
public sealed class HueFxEffect : FxEffect
{
    GameObject? m_hero;

    public override void Init(JsonTree ps)
    {
        base.Init(ps);
        m_hero = ps.GetGameObject("src_object");
        if (m_hero is null)
            OnPlayOver();
    }

    public override void Dispose()
    {
        m_hero = null;
        base.Dispose();
    }
}

namespace Crownmere;

/// <summary>An effect on a point of a unit's body: a wound, a blessing, a curse.</summary>
public class AttachFxEffect : FxEffect
{
    GameObject? m_hero;

    protected string attach_point => Prop.GetString("src_bone", HitPoint);

    protected GameObject? parent => Prop.GetGameObject("src_object");

    public override void Init(JsonTree ps)
    {
        base.Init(ps);
        m_hero = parent;
        if (m_hero.IsNullOrDead())
        {
            OnPlayOver();
            return;
        }
        if ((HasGraphics ? Attach(m_hero, attach_point) : m_hero) is not { } point)
        {
            GlobalManager.LogException(new InvalidOperationException($"fail to find bone {attach_point} fx id:{fx_id}"));
            OnPlayOver();
            return;
        }
        GameObjectEx.SetParent(gameObject, point);
        if (CombatFreezeManager.instance.IsCombatFreezeState())
            m_hero!.GetAvatarController()?.RefreshOverlay();
        ShowVisual();
        ps.GetEventCallback("on_hit")?.Invoke(XEvent.Create("on_hit", "userdata", ps.GetObject("userdata")));
        // Whoever was told may have ended the effect.
        if (State == STATE.INITED)
            LaterInit(ps);
    }

    public override void OnPlayOver()
    {
        m_hero.Alive()?.GetAvatarController()?.OnAttachFxDestroyed(this);
        base.OnPlayOver();
    }

    public override void Dispose()
    {
        m_hero = null;
        base.Dispose();
    }
}

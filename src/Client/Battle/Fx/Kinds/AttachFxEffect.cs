namespace Crownmere;

/// <summary>An effect on a point of a unit's body: a wound, a blessing, a curse.</summary>
public class AttachFxEffect : FxEffect
{
    protected string attach_point => Prop.GetString("src_bone", HitPoint);

    protected GameObject? parent => Prop.GetGameObject("src_object");

    public override void Init(JsonTree ps)
    {
        base.Init(ps);
        var hero = parent;
        if (hero.IsNullOrDead())
        {
            OnPlayOver();
            return;
        }
        if ((HasGraphics ? Attach(hero, attach_point) : hero) is not { } point)
        {
            GlobalManager.LogException(new InvalidOperationException($"fail to find bone {attach_point} fx id:{fx_id}"));
            OnPlayOver();
            return;
        }
        GameObjectEx.SetParent(gameObject, point);
        if (CombatFreezeManager.instance.IsCombatFreezeState())
            hero.GetAvatarController()?.RefreshOverlay();
        ShowVisual();
        ps.GetEventCallback("on_hit")?.Invoke(XEvent.Create("on_hit", "userdata", ps.GetObject("userdata")));
        // Whoever was told may have ended the effect.
        if (State == STATE.INITED)
            LaterInit(ps);
    }
}

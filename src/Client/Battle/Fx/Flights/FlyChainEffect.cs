/*
 * Draws a beam from the sender's body point to the projectile while it flies at a locked target,
 * leaving the flight itself to the base class.
 */
namespace Crownmere;

/// <summary>A projectile on a string: a beam joins it with the unit that sent it.</summary>
public sealed class FlyChainEffect : FlyFxEffect
{
    FxLines m_lineRenders;
    GameObject? m_srcTarget;

    public override void Init(JsonTree ps)
    {
        (m_srcTarget, m_lineRenders) = (null, default);
        base.Init(ps);
        // The launch inside base.Init sets the mode and may already have ended the flight.
        if (State != STATE.INITED || m_mode != MODE.LINE_LOCK_TARGET)
            return;
        m_lineRenders = new(gameObject);
        m_srcTarget = Attach(ps.GetGameObject("src_object"), ps.GetString("src_bone"));
    }

    public override void OnRenderFrameUpdate()
    {
        // Runs first, so that the beam reaches the projectile's new place and the state checked
        // below is current.
        base.OnRenderFrameUpdate();
        if (m_flyState == FLY_STATE.FLY && m_srcTarget.IsAlive())
            m_lineRenders.Stretch(m_srcTarget.Position, gameObject.Position);
    }

    public override void Dispose()
    {
        (m_srcTarget, m_lineRenders) = (null, default);
        base.Dispose();
    }

    protected override void OnHit()
    {
        m_lineRenders.Hide();
        base.OnHit();
    }
}

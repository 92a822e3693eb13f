/*
 * Lets the base flight run until its END state, then turns the object about the locked bone or
 * point up to the time that OnHit last set.
 */
namespace Crownmere;

/// <summary>A projectile that circles the last unit it has hit until it fades.</summary>
public sealed class FlySurroundFxEffect : FlyFxEffect
{
    Orbit m_orbit;
    float m_surroundOverTime;
    bool m_targetDieStop;

    Vector3? targetPosition => m_mode == MODE.LINE_LOCK_TARGET ? m_lockedBone.Alive()?.Position : m_lockedPos;

    public override void Init(JsonTree ps)
    {
        m_orbit = new(ps);
        m_targetDieStop = ps.GetBool("surround_target_die_stop");
        base.Init(ps);
    }

    public override void OnRenderFrameUpdate()
    {
        base.OnRenderFrameUpdate();
        // The time left serves as the lean, so an XY orbit's axis turns as it runs down; without a
        // living locked bone there is no centre.
        if (m_flyState == FLY_STATE.END && GetTime() <= m_surroundOverTime && targetPosition is { } centre
            && !(m_targetDieStop && m_sender.IsNullOrDead()))
            m_orbit.Step(gameObject, centre, m_surroundOverTime - GetTime());
    }

    protected override void OnHit()
    {
        base.OnHit();
        m_surroundOverTime = GetTime() + Prop.GetFloat("surround_time");
    }
}

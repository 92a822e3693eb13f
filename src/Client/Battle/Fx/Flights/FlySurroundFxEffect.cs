namespace Crownmere;

/// <summary>A projectile that circles what it has hit until it fades.</summary>
public sealed class FlySurroundFxEffect : FlyFxEffect
{
    Orbit m_orbit;
    float m_surroundOverTime;
    bool m_targetDieStop, m_hit;

    Vector3? targetPosition => m_mode == MODE.LINE_LOCK_TARGET ? m_lockedBone.Alive()?.Position : m_lockedPos;

    public override void Init(JsonTree ps)
    {
        m_hit = false;
        m_orbit = new(ps);
        m_targetDieStop = ps.GetBool("surround_target_die_stop");
        base.Init(ps);
    }

    public override void OnRenderFrameUpdate()
    {
        try
        {
            base.OnRenderFrameUpdate();
            if (m_hit)
                UpdateSurround();
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(ex);
            FlyEnd();
        }
    }

    protected override void OnHit()
    {
        base.OnHit();
        if (State != STATE.INITED)
            return;
        m_hit = true;
        m_surroundOverTime = GetTime() + Prop.GetFloat("surround_time");
    }

    void UpdateSurround()
    {
        if (GetTime() > m_surroundOverTime || targetPosition is not { } centre || m_targetDieStop && m_sender.IsNullOrDead())
            FlyEnd();
        else
            m_orbit.Step(gameObject, centre, m_surroundOverTime - GetTime());
    }
}

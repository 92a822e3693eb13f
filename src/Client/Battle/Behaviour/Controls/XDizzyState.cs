namespace Crownmere;

/// <summary>The unit is stunned.</summary>
public class XDizzyState(string control, BehaviorController ctrl) : XCompatibleState(control, ctrl)
{
    string m_fx_uid = "";
    float m_overTime;

    /// <summary>How long; 0 means until something else ends it.</summary>
    protected float keep_time => Param.GetFloat("keep_time", 3);

    public override void Start(JsonTree cfg)
    {
        base.Start(cfg);
        m_fx_uid = AddFx("fx_id");
        m_overTime = Now + keep_time;
        PlayThen("Idle2Stun", Stun);
    }

    public override void End()
    {
        m_avatarCtrl.RemoveFX(m_fx_uid);
        base.End();
    }

    void Stun()
    {
        m_animCtrl.Play("Stun");
        if (keep_time > 0)
            At(m_overTime, Leave);
    }
}

/// <summary>The unit lies in a sleep that hurts. A blow from anyone but the caster wakes it.</summary>
public sealed class XNightmareState(string control, BehaviorController ctrl) : XDizzyState(control, ctrl)
{
    int m_count;
    float m_nextHurt;

    public override void Start(JsonTree cfg)
    {
        base.Start(cfg);
        m_count = Param.GetInt("count");
        m_nextHurt = 0;
        m_eventCtrl.SetEventListener("be_damage", m_propCtrl, DoAwake);
    }

    public override void End()
    {
        m_eventCtrl.RemoveEventListener("be_damage", m_propCtrl, DoAwake);
        base.End();
    }

    public override void OnSmartUpdate()
    {
        if (m_count > 0 && Now >= m_nextHurt)
        {
            m_nextHurt = Now + keep_time / Param.GetInt("count");
            m_count--;
            DoDamage(gameObject, Param.GetFloat("depth", 1));
        }
        base.OnSmartUpdate();
    }

    void DoAwake(XEvent e)
    {
        if (e.ps.GetGameObject("attacker") != Param.GetGameObject("sender"))
            Leave();
    }
}

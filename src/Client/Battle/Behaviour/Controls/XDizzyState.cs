/*
 * Plays the way into the stun, then its pose, and leaves at the EndTime that XHoldState sets in
 * Start; the nightmare adds spaced damage and a listener that can end it early.
 */
namespace Crownmere;

/// <summary>The unit is stunned.</summary>
public class XDizzyState(string control, BehaviorController ctrl) : XHoldState(control, ctrl)
{
    string m_fx_uid = "";

    public override void Start(JsonTree cfg)
    {
        base.Start(cfg);
        m_fx_uid = AddFx("fx_id");
        PlayThen("Idle2Stun", Stun);
    }

    public override void End() => m_avatarCtrl.RemoveFX(m_fx_uid);

    void Stun()
    {
        m_animCtrl.Play("Stun");
        // EndTime counts from Start, so the clip "Idle2Stun" is part of the hold and does not
        // lengthen it.
        At(EndTime, Leave);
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
            // With keep_time 3 and count 3 the blows fall about 0, 1 and 2 seconds after the
            // start. A count of 0 never gets here, so the division has a divisor above zero.
            m_nextHurt = Now + Param.GetFloat("keep_time", 3) / Param.GetInt("count");
            m_count--;
            DoDamage(gameObject, Param.GetFloat("depth", 1));
        }
        base.OnSmartUpdate();
    }

    void DoAwake(XEvent e)
    {
        // A blow without an attacker also wakes the unit, as long as the control has a sender to
        // differ from.
        if (e.ps.GetGameObject("attacker") != Param.GetGameObject("sender"))
            Leave();
    }
}

/*
 * Stretches a beam between bones of two living units and reports to its creator when it ends. Init
 * finds the bones and callbacks, render frames move the beam's ends, and logic frames watch the
 * time. Timeout, a dead unit and a failed start all lead to ChainEnd, which calls back once and
 * then gives the effect up.
 */
namespace Crownmere;

/// <summary>A beam between two units. It hits when it ends.</summary>
public sealed class ChainFxEffect : FxEffect
{
    bool m_ended;
    FxLines m_lineRenders;
    GameObject? m_srcTarget, m_srcTargetBone, m_target, m_lockedTargetBone;
    CsCallbackFunc? m_hit_call_back, m_over_call_back;
    object? m_userdata;

    public override void Init(JsonTree ps)
    {
        base.Init(ps);
        m_ended = false;
        try
        {
            (m_srcTarget, m_target) = (ps.GetGameObject("src_object"), ps.GetGameObject("target_object"));
            if (m_srcTarget is null || m_target is null)
            {
                // The callbacks are read further down, so a beam that lacks a unit ends without
                // calling them.
                ChainEnd();
                return;
            }
            m_srcTargetBone = Attach(m_srcTarget, ps.GetString("src_bone"));
            m_lockedTargetBone = Attach(m_target, ps.GetString("tgt_bone", HitPoint));
            gameObject.SyncTransform(m_srcTargetBone);
            ShowVisual();
            // Gathers the beams below the object, so ShowVisual must have put them there first.
            m_lineRenders = new(gameObject);
            if (ps.GetString("color1") is { Length: > 0 } color && ps.GetString("color2") != "")
                m_lineRenders.Paint(XColorTable.NameToColor(color).ToSkia());
            (m_hit_call_back, m_over_call_back) = (ps.GetEventCallback("on_hit"), ps.GetEventCallback("on_over"));
            m_userdata = ps.GetObject("userdata");
            LaterInit(ps);
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(ex);
            ChainEnd();
        }
    }

    public override void OnRenderFrameUpdate()
    {
        if (m_ended)
            return;
        // A death on either side ends the beam early, and on_hit is still called.
        if (m_target.IsNullOrDead() || m_srcTarget.IsNullOrDead())
            ChainEnd();
        else if (m_srcTargetBone.IsAlive() && m_lockedTargetBone.IsAlive())
            m_lineRenders.Stretch(m_srcTargetBone.Position, m_lockedTargetBone.Position);
    }

    public override void OnLogicFrameUpdate()
    {
        // Replaces the base check so that a timeout goes through the callbacks. With keep_time
        // 0.5, a beam begun at 10 ends on the first logic frame after 10.5; with 0 it has no
        // timeout.
        if (IsSelfDestroy() && GetTime() > m_overTime)
            ChainEnd();
    }

    public override void Dispose()
    {
        m_lineRenders = default;
        m_srcTarget = m_srcTargetBone = m_target = m_lockedTargetBone = null;
        m_hit_call_back = m_over_call_back = null;
        m_userdata = null;
        base.Dispose();
    }

    void ChainEnd()
    {
        if (m_ended)
            return;
        // Set before the callbacks, so that one which leads back here can't report the end twice.
        // OnPlayOver comes last because Dispose clears the callbacks and userdata.
        m_ended = true;
        m_hit_call_back?.Invoke(XEvent.Create("on_hit", "userdata", m_userdata, "target", m_target));
        m_over_call_back?.Invoke(XEvent.Create("on_over", "userdata", m_userdata));
        OnPlayOver();
    }
}

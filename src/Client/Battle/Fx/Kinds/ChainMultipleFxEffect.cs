/*
 * Walks a list of units and creates a separate chain effect for each jump, from the source object
 * to the first unit and then from each unit to the next. Init makes the first jump at once; logic
 * frames make the others as each interval runs out. The end of the list, an empty list or a dead
 * unit leads to ChainLightningEnd, which calls on_over once.
 */
namespace Crownmere;

/// <summary>Lightning that jumps along a list of units. Each jump is a <see cref="ChainFxEffect"/> of its own.</summary>
public sealed class ChainMultipleFxEffect : FxEffect
{
    bool m_ended;
    CsCallbackFunc? m_hit_call_back, m_over_call_back;
    object? m_userdata;
    List<GameObject>? m_targets;
    GameObject? m_srcObject, m_target;
    int m_targetIdx;

    public override void Init(JsonTree ps)
    {
        base.Init(ps);
        m_ended = false;
        try
        {
            m_srcObject = ps.GetGameObject("src_object");
            (m_targets, m_targetIdx) = (ps.GetObject("targets") as List<GameObject>, 0);
            (m_hit_call_back, m_over_call_back) = (ps.GetEventCallback("on_hit"), ps.GetEventCallback("on_over"));
            m_userdata = ps.GetObject("userdata");
            if (m_targets is { Count: > 0 })
                Next();
            else
                ChainLightningEnd();
            if (!m_ended)
                LaterInit(ps);
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(ex);
            ChainLightningEnd();
        }
    }

    public override void OnLogicFrameUpdate()
    {
        // Next sets m_overTime anew, so here it is the time of the next jump and not the end by
        // keep_time. With two units and interval 0.2 from time 5, jumps start at 5 and just after
        // 5.2, and the chain ends after about 5.4.
        if (m_ended || GetTime() <= m_overTime)
            return;
        if (++m_targetIdx < m_targets!.Count)
            Next();
        else
            ChainLightningEnd();
    }

    public override void Dispose()
    {
        m_hit_call_back = m_over_call_back = null;
        m_userdata = null;
        m_targets = null;
        m_srcObject = m_target = null;
        base.Dispose();
    }

    void Next()
    {
        m_overTime = GetTime() + Prop.GetFloat("interval", 1);
        var source = m_targetIdx == 0 ? m_srcObject : m_targets![m_targetIdx - 1];
        m_target = m_targets![m_targetIdx];
        // A dead unit on either side breaks the chain; the units after it are not tried.
        if (source.IsNullOrDead() || m_target.IsNullOrDead())
        {
            ChainLightningEnd();
            return;
        }
        // The jump takes on_hit along and calls it when its own beam ends, while on_over stays
        // with the whole chain.
        var jump = JsonTree.Create("fx_id", Prop.GetString("unit_fx_id"), "sender", m_sender, "src_object", source,
            "target_object", m_target, "type", "chain", "on_hit", m_hit_call_back, "userdata", m_userdata);
        // The bone belongs to the source object, and only the first jump starts there.
        if (m_targetIdx == 0 && Prop.GetString("src_bone") is { Length: > 0 } bone)
            jump.SetString("src_bone", bone);
        ObjectBuilder.CreateFxEffect(jump);
    }

    void ChainLightningEnd()
    {
        if (m_ended)
            return;
        m_ended = true;
        // Without a living target, as with an empty list, the position is that of the effect's own
        // object.
        m_over_call_back?.Invoke(XEvent.Create("on_over", "userdata", m_userdata, "target", m_target,
            "pos", (m_target.Alive() ?? gameObject).Position));
        OnPlayOver();
    }
}

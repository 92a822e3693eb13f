/*
 * Flies a projectile to a fixed point and reports the units it meets through a callback. Init
 * reads the callbacks and launches; after the delay each frame moves the object, stretches the
 * trail and makes the hit checks that are due. Those checks follow from time and speed, not from
 * where the object is drawn. Once the flight time is over, a last check is made and FlyColliderEnd
 * reports the end.
 */
namespace Crownmere;

/// <summary>A projectile that flies straight to a point and hits every unit on its way, each once and of both sides.</summary>
public sealed class FlyColliderFxEffect : FxEffect
{
    /// <summary>
    /// Keeps the loop in CheckHitsUpTo moving: with a width of 0 m_nextCheck would otherwise stay
    /// put and the loop would not end.
    /// </summary>
    const float LeastStep = 0.1f;

    readonly HashSet<GameObject> m_memory = [];
    CsCallbackFunc? m_hit_call_back, m_over_call_back;
    object? m_userdata;
    FxLines m_trail;
    Vector3 m_firePos, m_lockedPos, m_startPos, m_direction;
    float m_speed, m_delay, m_way, m_flyEndTime;

    /// <summary>How far along the way the next hit check is.</summary>
    float m_nextCheck;

    float radius => Prop.GetFloat("width", 1);

    public override void Init(JsonTree ps)
    {
        try
        {
            base.Init(ps);
            m_memory.Clear();
            (m_hit_call_back, m_over_call_back) = (ps.GetEventCallback("on_hit"), ps.GetEventCallback("on_over"));
            m_userdata = ps.GetObject("userdata");
            // Follows the reading of the callbacks, so that a launch that fails still reports
            // on_over.
            Launch(ps);
            LaterInit(ps);
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(ex);
            FlyColliderEnd();
        }
    }

    public override void OnRenderFrameUpdate()
    {
        if (GetTime() < m_delay)
            return;
        gameObject.Position = Maths.MoveTowards(gameObject.Position, m_lockedPos, m_speed * GlobalManager.battleTimeMgr.deltaTime);
        gameObject.LookAt(m_lockedPos);
        m_trail.Stretch(m_firePos, gameObject.Position);
        CheckHitsUpTo(MathF.Min((GetTime() - m_delay) * m_speed, m_way));
        if (GetTime() < m_flyEndTime)
            return;
        // The spaced checks can stop short of the end: with radius 1 and a way of 2.5 they fall at
        // 0, 1 and 2.
        CheckHits(m_lockedPos);
        FlyColliderEnd();
    }

    public override void Dispose()
    {
        m_hit_call_back = m_over_call_back = null;
        m_userdata = null;
        m_trail = default;
        m_memory.Clear();
        base.Dispose();
    }

    void Launch(JsonTree ps)
    {
        var height = ps.GetFloat("height");
        if (ps.GetGameObject("src_object") is { } source)
        {
            gameObject.SyncTransform(Attach(source, ps.GetString("src_bone", HitPoint)));
            m_startPos = source.Position;
        }
        else
            gameObject.Position = m_startPos = Raise(Point("src_pos"));
        ShowVisual();
        (m_trail, m_firePos) = (new(gameObject), gameObject.Position);
        m_lockedPos = Raise(Point("tgt_pos"));
        m_speed = ps.GetFloat("speed", 8);

        var delay = ps.GetFloat("fly_delay");
        // Measured from m_startPos, as the checks are, while the trail begins at m_firePos. A way
        // of 12 at speed 8 after a delay of 0.5 ends 2 seconds from now.
        m_way = Vector3.Distance(m_startPos, m_lockedPos);
        m_delay = GetTime() + delay;
        m_flyEndTime = m_delay + m_way / m_speed;
        // Start and target can coincide, and dividing by that length would give no usable
        // direction.
        m_direction = m_way > 1e-5f ? (m_lockedPos - m_startPos) / m_way : Vector3.Zero;
        m_nextCheck = 0;

        Vector3 Raise(Vector3 point) => height > 0 ? point with { Y = height + GlobalManager.GetHeight(point.X, point.Z) } : point;
    }

    /// <summary>Makes all checks that are due, one radius apart, so that a fast battle leaves none out.</summary>
    /// <remarks>They go along the ground from the sender's feet, whatever body point the projectile left from.</remarks>
    void CheckHitsUpTo(float flown)
    {
        for (; m_nextCheck <= flown; m_nextCheck += MathF.Max(radius, LeastStep))
            CheckHits(m_startPos + m_direction * m_nextCheck);
    }

    void CheckHits(Vector3 point)
    {
        // Without a battle nothing is hit. A unit already dead when first met is remembered too,
        // so later checks pass it over.
        foreach (var unit in GlobalManager.currentBattleState?.OverlapSphere(point, radius) ?? [])
            if (m_memory.Add(unit) && !unit.IsNullOrDead())
                m_hit_call_back?.Invoke(XEvent.Create("on_hit", "userdata", m_userdata, "pos", gameObject.Position, "target", unit));
    }

    void FlyColliderEnd()
    {
        // Goes out before OnPlayOver, while the callback and userdata are still held; Dispose
        // drops both. The hit_fx below plays even when no unit was hit.
        m_over_call_back?.Invoke(XEvent.Create("on_over", "userdata", m_userdata, "pos", gameObject.Position));
        if (Prop.GetString("hit_fx") is { Length: > 0 } hit)
            FxHelper.CreateSceneFx(hit, gameObject.Position, m_sender);
        OnPlayOver();
    }
}

namespace Crownmere;

/// <summary>
/// A projectile: flies from a unit or point to another, or from target to target. The attack that sent it does its damage when it
/// arrives, and that time is settled at the launch.
/// </summary>
public partial class FlyFxEffect : FxEffect
{
    const float UsualSpeed = 8;

    protected MODE m_mode;
    protected FLY_STATE m_flyState;

    /// <summary>Where the flight ends, when it doesn't follow a unit.</summary>
    protected Vector3 m_lockedPos;

    /// <summary>The point of the target's body that the flight follows.</summary>
    protected GameObject? m_lockedBone;

    GameObject? m_srcBone;
    GameObject? m_lockedTarget;
    List<GameObject>? m_targets;
    CsCallbackFunc? m_hit_call_back, m_over_call_back;
    object? m_userdata;
    string m_tgt_bone_name = "";
    bool m_isFollowBoneWhenDelay;
    int m_targetIdx;
    float m_speed, m_delay, m_fireAngle;

    /// <summary>When the projectile hits, and where that is as the unit stands now.</summary>
    float flyEndTime;
    Vector3 flyTargetPos;

    /// <summary>Where the present way ends: a flight that follows a unit strikes where that stands.</summary>
    Vector3 EndPos => m_mode == MODE.LINE_LOCK_TARGET ? flyTargetPos : m_lockedPos;

    public enum FLY_STATE { FLY, END }

    public enum MODE { LINE_LOCK_POS, LINE_LOCK_TARGET, SPLINE_LOCK_POS }

    public override void Init(JsonTree ps)
    {
        m_flyState = FLY_STATE.FLY;
        base.Init(ps);
        m_srcBone = m_lockedBone = m_lockedTarget = null;
        (m_targetIdx, m_lockedPos) = (-1, Vector3.Zero);
        (m_hit_call_back, m_over_call_back) = (ps.GetEventCallback("on_hit"), ps.GetEventCallback("on_over"));
        m_userdata = ps.GetObject("userdata");
        try
        {
            Launch(ps);
            LaterInit(ps);
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(ex);
            FlyEnd();
        }
    }

    /// <summary>A flight ends by its arrival, never by its keep time.</summary>
    public override void OnLogicFrameUpdate() { }

    public override void OnRenderFrameUpdate()
    {
        var now = GetTime();
        if (now < m_delay && m_isFollowBoneWhenDelay)
            gameObject.SyncTransform(m_srcBone);
        if (now < m_delay || m_flyState == FLY_STATE.END || CheckOnHit())
            return;
        if (m_mode == MODE.SPLINE_LOCK_POS)
            UpdateSplineLockedPos();
        else
            UpdateLine();
    }

    public override void Dispose()
    {
        m_targets = null;
        m_lockedTarget = m_lockedBone = m_srcBone = null;
        m_hit_call_back = m_over_call_back = null;
        m_userdata = null;
        base.Dispose();
    }

    /// <summary>The projectile has arrived: tells the attack, then goes on to the next target or ends.</summary>
    protected virtual void OnHit()
    {
        GlobalManager.Guard(ShowHit);
        m_hit_call_back?.Invoke(XEvent.Create("on_hit", "userdata", m_userdata, "target", m_lockedTarget, "pos", EndPos));
        var from = m_lockedTarget.Alive()?.Position ?? flyTargetPos;
        if (GetNextFlyTarget() is { } next)
        {
            CalcFlyEndTime(from, next.Position, 0);
            FlyToTarget(next);
        }
        else
            FlyEnd();
    }

    protected virtual void FlyEnd()
    {
        if (m_flyState == FLY_STATE.END)
            return;
        m_flyState = FLY_STATE.END;
        m_over_call_back?.Invoke(XEvent.Create("on_over", "userdata", m_userdata, "pos", EndPos));
        if (Prop.GetFloat("hit_delay_hidden_time") is > 0 and var hidden)
            DelayCall(hidden, _ => OnPlayOver());
        else
            OnPlayOver();
    }

    void Launch(JsonTree ps)
    {
        InitSway(ps);
        var source = ps.GetGameObject("src_object");
        if (source is not null)
        {
            m_srcBone = Attach(source, SourceBone(ps));
            gameObject.SyncTransform(m_srcBone);
        }
        else
            gameObject.Position = Point("src_pos");
        ShowVisual();

        m_fireAngle = ps.GetFloat("angle");
        m_speed = ps.GetFloat("speed", UsualSpeed) is > 0 and var speed ? speed : UsualSpeed;
        var delay = ps.GetFloat("fly_delay");
        m_delay = GetTime() + delay;
        m_isFollowBoneWhenDelay = ps.GetInt("is_follow_bone_when_delay") == 1;
        m_tgt_bone_name = ps.GetString("tgt_bone", HitPoint);
        m_targets = ps.GetObject("targets") as List<GameObject>;

        var from = (source ?? gameObject).Position;
        if ((m_targets is null ? ps.GetGameObject("target_object") : GetNextFlyTarget()) is { } target)
        {
            CalcFlyEndTime(from, target.Position, delay);
            FlyToTarget(target);
            return;
        }
        m_lockedPos = Point("tgt_pos");
        CalcFlyEndTime(from, m_lockedPos, delay);
        Aim(MODE.LINE_LOCK_POS);
        gameObject.LookAt(m_lockedPos);
    }

    /// <summary>The name of the body point to start from; some skills draw one of several by its number.</summary>
    static string SourceBone(JsonTree ps)
    {
        var name = ps.GetString("src_bone", HitPoint);
        return ps.GetIntList("src_bone_random") is [var first, var last] ? name + GlobalManager.xRandom.GetRangedInt(first, last) : name;
    }

    void FlyToTarget(GameObject target)
    {
        m_lockedTarget = target;
        m_lockedBone = Attach(target, m_tgt_bone_name);
        if (m_fireAngle != 0)
            m_lockedPos = (m_lockedBone ?? target).Position;
        Aim(MODE.LINE_LOCK_TARGET);
    }

    void Aim(MODE straight)
    {
        m_mode = m_fireAngle == 0 ? straight : MODE.SPLINE_LOCK_POS;
        m_arc = null;
    }

    /// <remarks>Counts the way between the units, not between the points of their bodies, so that models don't change a battle.</remarks>
    void CalcFlyEndTime(Vector3 sourcePos, Vector3 targetPos, float delay)
    {
        flyTargetPos = targetPos;
        flyEndTime = GetTime() + Vector3.Distance(sourcePos, targetPos) / m_speed + delay;
    }

    bool CheckOnHit()
    {
        if (GetTime() >= flyEndTime)
        {
            OnHit();
            return true;
        }
        if (m_mode == MODE.LINE_LOCK_TARGET && m_lockedTarget.IsAlive())
            flyTargetPos = m_lockedTarget.Position;
        return false;
    }

    void ShowHit()
    {
        if (Prop.GetBool("is_attach_after_hit") && m_mode == MODE.LINE_LOCK_TARGET && m_lockedBone.IsAlive())
            GameObjectEx.SetParent(gameObject, m_lockedBone);
        if (Prop.GetString("hit_fx") is { Length: > 0 } hit)
            ObjectBuilder.CreateFxEffect(JsonTree.Create("sender", m_sender, "src_pos", gameObject.Position, "fx_id", hit,
                "src_object", m_lockedTarget, "src_bone", Prop.GetString("tgt_bone", HitPoint)));
        if (Prop.GetBool("is_create_corpse"))
        {
            var cell = GridManager.instance.FindEmptyGridNearby2(gameObject, false, true);
            GlobalManager.currentBattleState?.CreateCorpse(GridManager.instance.ToWorldCoord(cell));
        }
    }

    /// <summary>The next unit on the list that can still be aimed at.</summary>
    GameObject? GetNextFlyTarget()
    {
        while (m_targets is not null && ++m_targetIdx < m_targets.Count)
            if (m_targets[m_targetIdx].IsTrackable())
                return m_targets[m_targetIdx];
        return null;
    }
}

/*
 * Works out one fixed point near the centre in OnStart, then puts the unit back on it in each
 * update. Other forced moves take precedence while they last. Pausing also halts the unit's path
 * motion.
 */
namespace Crownmere;

/// <summary>Draws its unit to the middle of the attack and holds it there.</summary>
public sealed class VortexEffect(JsonTree prop) : XObjectEffect(prop)
{
    const float Distance = 1.04f;

    Vector2 m_targetXZ;

    /// <summary>Holds a unit in the middle of its flight, too.</summary>
    public override void Pause()
    {
        base.Pause();
        if (IsPause())
            PathMotion.Pause(master);
    }

    public override void Resume()
    {
        // This asks before the base call, which may end the pause; Pause asks after its base call
        // for the same reason.
        if (IsPause())
            PathMotion.Resume(master);
        base.Resume();
    }

    protected override void OnStart()
    {
        master.GetEffectController().UpdateNoMove();
        var center = prop.GetObject("area_center") as Vector3? ?? master.Position;
        var away = GlobalManager.OnGround(master.Position) - center;
        var length = away.Length();
        // The point lies 1.04 from the centre on the unit's side: from 4 away, the offset is
        // scaled by 0.26. A unit right at the centre keeps to it, which avoids dividing by zero.
        var edge = length > 1e-5f ? center + away * (Distance / length) : center;
        m_targetXZ = new(edge.X, edge.Z);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (master.IsNullOrDead())
        {
            Stop();
            return;
        }
        // Only X and Z are held; the height stays the unit's own.
        var drawn = master.Position with { X = m_targetXZ.X, Z = m_targetXZ.Y };
        if (state != STATE.STARTED || drawn == master.Position || IsMovedOtherwise())
            return;
        master.Position = drawn;
        GlobalManager.playbackRecorder.RecordSetPosition(master, drawn);
    }

    protected override void OnStop()
    {
        if (master.IsAlive())
            master.GetEffectController().UpdateNoMove();
    }

    bool IsMovedOtherwise() => master.GetBehaviorController().currentState switch
    {
        XCompositeState held => held.GetSubState("HitBack") is not null || held.GetSubState("HitFly") is not null
            || held.GetSubState("Bounce") is not null,
        { name: "Charge" or "CircleMove" or "GoAndBackMove" or "JumpAndAttack" or "BlinkGoBack" } => true,
        _ => false,
    };
}

namespace Crownmere;

/// <summary>
/// What the states share in which a unit leaps upon an enemy: up to the top of an arc, then down to where the enemy is by then.
/// </summary>
public abstract class XLeapState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    protected const string Motion = "JumpAndAttack";
    const float Angle = 50;
    const float LowestTop = 2.5f;

    Vector3 m_midPoint;
    Vector3 m_targetPos;

    protected GameObject? m_target { get; private set; }

    /// <summary>Where the unit took off.</summary>
    protected Vector3 m_oldPos { get; private set; }

    protected float keep_time => Param.GetFloat("keep_time");

    protected override bool IgnoresPauses => true;

    /// <summary>Whatever ends the leap, be it a blow on the way, the unit comes down where it is.</summary>
    public override void End()
    {
        PathMotion.Stop(gameObject, Motion);
        gameObject.Position = GlobalManager.OnGround(gameObject.Position);
        GlobalManager.playbackRecorder.RecordSetPosition(gameObject, gameObject.Position);
    }

    public override bool IsCanUseActivateSkill() => false;

    /// <summary>Turns to the target and begins the leap.</summary>
    protected void TakeOff(GameObject target, Vector3 landing, float riseTime, bool isArc = true)
    {
        (m_target, m_targetPos, m_oldPos) = (target, landing, GlobalManager.OnGround(gameObject.Position));
        m_midPoint = Leap.Top(m_oldPos, landing, Angle, LowestTop);
        gameObject.LookAt(target);
        if (isArc)
            PathMotion.Start(gameObject, [m_oldPos, m_midPoint], riseTime, name: Motion);
        else
            PathMotion.Start(gameObject, [m_oldPos, landing], keep_time, Pace.InQuad, Motion);
        AddFx("start_fx_id");
        GlobalManager.playbackRecorder.RecordJumpAndAttack(gameObject, landing, keep_time, isArc ? Angle : 0);
    }

    protected void Descend(float time) => PathMotion.Start(gameObject,
        [m_midPoint, m_target.IsNullOrDead() ? m_targetPos : PlaceBefore(m_target) ?? m_targetPos], time, name: Motion);

    /// <summary>The cell before an enemy, or the nearest free one, first behind it, when somebody else has that.</summary>
    protected Vector3? PlaceBefore(GameObject target)
    {
        var (grid, cell) = (GridManager.instance, target.GetFrontGrid(1));
        if (cell == -1 || grid.IsGridCanComeIn(gameObject, cell))
            return target.GetFrontGridPosition(1);
        grid.GetGridXZ(cell, out var x, out var z);
        return grid.GetGridCenter(grid.FindEmptyGridNearby(gameObject, x, z, front_to_behind: false, rand: false));
    }
}

/// <summary>The unit leaps upon an enemy, strikes it twice and is back at its place.</summary>
public sealed class XJumpAndAttackState(string name, BehaviorController ctrl) : XLeapState(name, ctrl)
{
    public override void Start(JsonTree cfg)
    {
        PlayWithSound("Attack2_1", "abao_s_attack2_1");
        if (FirstTarget is not { } target || PlaceBefore(target) is not { } landing)
        {
            Finish();
            return;
        }
        var start = Now;
        TakeOff(target, landing, keep_time * 2 / 3);
        After(keep_time * 2 / 3, () =>
        {
            Descend(keep_time / 3);
            At(start + keep_time, Strike);
        });
    }

    void Strike()
    {
        if (m_target.IsNullOrDead())
        {
            GoHome();
            return;
        }
        PlayWithSound("Attack2_2", "abao_s_attack2_2");
        AddFx("fx_id");
        AddAttachedEffects(m_target);
        At(StepTime + m_animCtrl.GetAnimationLength("Attack2_2"), StrikeAgain);
    }

    void StrikeAgain()
    {
        if (m_target.IsNullOrDead())
        {
            GoHome();
            return;
        }
        m_animCtrl.Play("Attack2_3");
        // Here the value names an effect on the target, not a visual one.
        if (Param.GetString("complete_fx_id") is not "" and var effect)
        {
            AddFx("hit_fx_id");
            AddObjectEffecTo(m_target, effect);
        }
        At(StepTime + m_animCtrl.GetAnimationLength("Attack2_3"), GoHome);
    }

    void GoHome()
    {
        Blink(m_oldPos);
        After(0, Finish);
    }
}

/// <summary>The unit leaps upon an enemy and stays with it.</summary>
public sealed class XJumpToTargetState(string name, BehaviorController ctrl) : XLeapState(name, ctrl)
{
    public override void Start(JsonTree cfg)
    {
        if (FirstTarget is not { } target || (PlaceBefore(target) ?? target.GetRearGridPosition(1)) is not { } landing)
        {
            Finish();
            return;
        }
        var start = Now;
        var isArc = Param.GetInt("is_need_jump_offset") == 1;
        TakeOff(target, landing, keep_time / 2, isArc);
        After(keep_time / 2, () =>
        {
            if (isArc)
                Descend(keep_time / 2);
            At(start + keep_time, Arrive);
        });
    }

    void Arrive()
    {
        if (m_target.IsNullOrDead())
        {
            Finish();
            return;
        }
        AddAttachedEffects(m_target);
        gameObject.LookAt(m_target);
        After(0, Finish);
    }
}

namespace Crownmere;

/// <summary>The unit walks: up to an enemy, or to a place.</summary>
public sealed class XMoveState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    /// <summary>Asks for the unit's own speed.</summary>
    const float OwnSpeed = -1;

    /// <summary>On longer ways a unit now and then jumps for joy.</summary>
    const int RowsForJump = 7;
    const float RestBetweenJumps = 2;

    int m_dist;
    bool m_isJumping;
    float m_jumpOverTime;

    public override void Start(JsonTree cfg)
    {
        m_isJumping = false;
        if (SetOut(cfg.GetObject("target")))
            m_animCtrl.Play("Run");
        else
            Finish();
    }

    public override void End() => m_movCtrl.StopMove();

    public override void OnSmartUpdate()
    {
        if (m_movCtrl.state != MoveController.STATE.MOVING || CanReachEnemy())
            Finish();
        else
            JumpAlong();
    }

    bool SetOut(object? target)
    {
        switch (target)
        {
            case GameObject unit:
                m_dist = Param.GetInt("distance");
                return m_movCtrl.MoveToFrontLine(unit, m_dist, OwnSpeed);
            case Vector3 place:
                return m_movCtrl.MoveToFixedPos(place, OwnSpeed);
            default:
                GlobalManager.LogError("bad move state paras");
                return false;
        }
    }

    /// <summary>A skill that reaches far has become ready or close enough.</summary>
    bool CanReachEnemy() => m_behaviorCtrl.refTarget is { } target
        && !string.IsNullOrEmpty(m_combatCtrl.SelectBvrSkill(GridManager.instance.GetGridZDistance(gameObject.Position, target.Position)));

    void JumpAlong()
    {
        if (m_isJumping ? Now <= m_jumpOverTime : m_dist <= RowsForJump || Now < m_jumpOverTime + RestBetweenJumps
            || !m_animCtrl.HaveState("Jump"))
            return;
        m_isJumping = !m_isJumping;
        if (m_isJumping)
            m_jumpOverTime = Now + m_animCtrl.GetAnimationLength("Jump");
        m_animCtrl.Play(m_isJumping ? "Jump" : "Run");
    }
}

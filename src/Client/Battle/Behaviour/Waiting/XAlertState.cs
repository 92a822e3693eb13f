namespace Crownmere;

/// <summary>
/// Decides what the unit does next. In this order: a skill that reaches far, a step towards the enemy, a skill for close
/// combat, a short rest. Everything that a unit finishes leads back here.
/// </summary>
public sealed class XAlertState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    public override void Start(JsonTree cfg)
    {
        m_animCtrl.Play("Idle");
        GridManager.instance.SetStandPos(gameObject);
        m_propCtrl.SetBool("show_name", false, true);
        m_behaviorCtrl.RefreshEnemy(false);
    }

    public override void OnSmartUpdate()
    {
        if (m_behaviorCtrl.refTarget is { } target && m_behaviorCtrl.autoFindEnemy && !target.IsNullOrDead())
            Fight(target);
        else
            KeepPlace();
    }

    void Fight(GameObject target)
    {
        var rows = GridManager.instance.GetGridZDistance(gameObject.Position, target.Position);
        if (Use(m_combatCtrl.SelectBvrSkill(rows), target))
            return;

        var distance = m_propCtrl.GetInt("formation_row");
        var hasWay = m_movCtrl.CanMoveForward(target, distance) == FIND_GRID_RESULT.FOUND;
        if (hasWay && !m_behaviorCtrl.isNoMove)
        {
            m_behaviorCtrl.skill_dist_ready = false;
            if (!m_behaviorCtrl.defMode || target.GetBehaviorController().currentState is XSkillExecuteState)
                m_behaviorCtrl.MoveToFrontLine(target, distance);
            return;
        }
        // Two who leapt to the same place, or were pushed there, don't stay in each other.
        if (!m_behaviorCtrl.isNoMove && GridManager.instance.FindGridAside(gameObject) is not -1 and var aside)
        {
            m_behaviorCtrl.MoveTo(GridManager.instance.GetGridCenter(aside));
            return;
        }
        if (!hasWay)
        {
            m_behaviorCtrl.skill_dist_ready = true;
            if (Use(m_combatCtrl.SelectSkill(target, out _), target))
                return;
        }
        m_behaviorCtrl.GotoState("AlertWait");
    }

    bool Use(string? skill, GameObject target) => !string.IsNullOrEmpty(skill) && m_combatCtrl.UseSkill(target, skill) is not null;

    /// <summary>Without an enemy, a unit that belongs somewhere goes back there.</summary>
    void KeepPlace()
    {
        if (m_behaviorCtrl.goBackDis <= 0)
        {
            m_behaviorCtrl.GotoState("AlertWait");
            return;
        }
        var home = GridManager.instance.GetGridCenter(m_propCtrl.GetInt("init_x"), m_propCtrl.GetInt("init_z"));
        if (Vector3.Distance(gameObject.Position, home) > m_behaviorCtrl.goBackDis)
            m_behaviorCtrl.MoveTo(home);
        else
            gameObject.SetForward(GridManager.instance.GetForwardDirection(gameObject));
    }
}

/// <summary>A short rest between two decisions.</summary>
public sealed class XAlertWaitState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    public override void Start(JsonTree cfg) => After(GlobalManager.combatRandom.Range(0.4f, 0.8f), m_behaviorCtrl.Alert);
}

namespace Crownmere;

/// <summary>The second half of a skill: the unit has its targets and hands its attack over, then ends the animation.</summary>
public sealed partial class XSkillExecuteState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    JsonTree m_skillProp = JsonTree.Empty;
    bool m_isAttacked;

    public string skillID => m_skillProp.GetString("skill_id");

    public override void Start(JsonTree cfg)
    {
        m_skillProp = cfg.GetSubJsonTree("skill_prop", JsonTree.Empty)!;
        m_isAttacked = false;
        if (!HasTargets(out var area, out var targets, out var spots))
        {
            m_behaviorCtrl.Alert();
            return;
        }
        m_animCtrl.AddAnimationEvent(1, _ => EndAction());
        Repeat(targets);
        if (!IsSkillFindSpot(m_skillProp) && m_skillProp.GetInt("target_count") == 1
            && m_skillProp.GetEnum<TARGET_FILTER_TYPE>("target_filter_type") != TARGET_FILTER_TYPE.CLOSET)
            gameObject.LookAtGroundPosition(targets is [var target, ..] ? target.Position : area.areaCenter);

        m_isAttacked = true;
        AttackMgr.instance.DoAttack(OwnAttack(m_skillProp) with
        {
            damageType = GetDamageType(),
            targets = targets,
            spots = spots,
            areaFront = area.areaFront,
            areaCenter = area.areaCenter,
            areaFar = area.areaFar,
        });
    }

    public override void End()
    {
        m_animCtrl.ClearAnimationEvent();
        var skill = JsonTree.Create("skill_id", skillID, "is_attack", m_isAttacked);
        if (!IsPartOfSkill(m_behaviorCtrl.nextStateName))
            m_eventCtrl.FireEvent("skill_broken." + skillID, skill);
        m_eventCtrl.FireEvent("skill_exe_state_end", skill);
    }

    /// <summary>
    /// States in which a unit goes on with its own skill; all others break the attack off. Its next skill lets it finish what it has begun.
    /// </summary>
    static bool IsPartOfSkill(string next_state) =>
        next_state is "Alert" or "SkillPrepare" or "Charge" or "TongXinYiTi" or "JingShiYiBang" or "GoAndBackMove" or "JumpToTarget"
            or "ShunShenZhuaJi" or "CircleMove" or "BlinkGoBack" or "JumpAndAttack";

    /// <summary>Takes the targets that the preparation chose, or chooses them now.</summary>
    bool HasTargets(out SkillFindTargetsResult area, out List<GameObject> targets, out List<Vector3> spots)
    {
        if (m_skillProp.GetString("select_target_time") == "prepare")
        {
            area = Param.GetObject("findTargetResult") is SkillFindTargetsResult found ? found : SkillFindTargetsResult.Failed;
            targets = Param.GetObject("targets") as List<GameObject> ?? [];
            spots = Param.GetObject("spots") as List<Vector3> ?? [];
            if (targets.Count > 0 && targets.TrueForAll(static target => target.IsNullOrDead()))
                return false;
        }
        else if (m_behaviorCtrl.refTarget is { } target && !target.IsNullOrDead())
            area = FindTarget(gameObject, target.Position, m_skillProp, out targets, out spots);
        else if (!NeedsEnemy)
            area = FindTarget(gameObject, gameObject.Position, m_skillProp, out targets, out spots);
        else
            (area, targets, spots) = (SkillFindTargetsResult.Failed, [], []);
        return !area.error && (!NeedsSearch(m_skillProp) || HasFound(m_skillProp, targets, spots));
    }

    /// <summary>What a unit does for itself and its friends it also does while no enemy can be seen.</summary>
    bool NeedsEnemy => m_skillProp.GetEnum<TARGET_CAMP>("target_camp") != TARGET_CAMP.MY_TREAM
        && m_skillProp.GetEnum<TARGET_TYPE>("target_type") is not (TARGET_TYPE.MYSELF or TARGET_TYPE.RANDOM_SPOT_AROUND_MYSELF);

    /// <summary>Lets a skill with more blows than targets strike them again in turn.</summary>
    void Repeat(List<GameObject> targets)
    {
        var overlay = m_skillProp.GetInt("target_overlay");
        if (overlay < 1 || targets.Count == 0)
            return;
        var wanted = Math.Max(m_skillProp.GetInt("target_count"), overlay);
        for (var i = 0; targets.Count < wanted; i++)
            targets.Add(targets[i]);
    }

    void EndAction()
    {
        if (!gameObject.IsNullOrDead())
            m_behaviorCtrl.Alert();
    }
}

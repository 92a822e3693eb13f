/*
 * Turns a unit to its aim, starts the skill's animation and hangs timed steps on it: a teleport,
 * fx, effects on the unit and the change to SkillExecute. When targets are selected at prepare
 * time, ChooseTargets writes them into the tree that Start was given; the planning steps read them
 * back, and the same tree goes on to SkillExecute. So the search must come before the planning.
 * End drops the pending steps and, unless SkillExecute follows, removes the unit's own fx and
 * reports the skill as broken.
 */
namespace Crownmere;

/// <summary>The first half of a skill: the unit turns to its aim and begins the skill's animation, which times all that follows.</summary>
public sealed class XSkillPrepareState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    /// <summary>
    /// Ids of the fx put on this unit. Start clears them because End leaves them in the list when
    /// SkillExecute follows.
    /// </summary>
    readonly List<string> m_addSelfFxUIDList = [];
    JsonTree m_skillProp = JsonTree.Empty;

    /// <summary>The skill in preparation.</summary>
    public string skillID => m_skillProp.GetString("id");

    SkillFindTargetsResult? Area => Param.GetObject("findTargetResult") as SkillFindTargetsResult?;

    List<GameObject> Targets => Param.GetObject("targets") as List<GameObject> ?? [];

    List<Vector3> Spots => Param.GetObject("spots") as List<Vector3> ?? [];

    public override void Start(JsonTree cfg)
    {
        m_addSelfFxUIDList.Clear();
        m_skillProp = cfg.GetSubJsonTree("skill_prop", JsonTree.Empty)!;
        // The tree must hold a Vector3 under refPos, or the cast throws. Turning comes before
        // PlayAction, which passes the unit's forward to the animation.
        TurnTo((Vector3)cfg.GetObject("refPos")!);
        PlayAction();
        if (m_skillProp.GetString("select_target_time") == "prepare" && !ChooseTargets(cfg))
        {
            m_behaviorCtrl.Alert();
            return;
        }
        PlanTeleport();
        foreach (var (_, entry) in m_skillProp.GetSubJsonTree("prepare_fx", JsonTree.Empty)!)
            PlanFx((JsonTree)entry!);
        foreach (var (_, entry) in m_skillProp.GetSubJsonTree("prepare_effect", JsonTree.Empty)!)
            PlanEffect((JsonTree)entry!);
        // The time is a share of the animation: 0.4 of a 2-second one at usual pace hands over
        // after 0.8 seconds.
        Plan(m_skillProp.GetFloat("prepare_action_keep_time"), () => m_behaviorCtrl.GotoState("SkillExecute", cfg));
    }

    public override void End()
    {
        // Without this, a step planned for later could still run after the state was broken off,
        // even the change to SkillExecute.
        m_animCtrl.ClearAnimationEvent();
        if (m_behaviorCtrl.nextStateName == "SkillExecute")
            return;
        foreach (var uid in m_addSelfFxUIDList)
            m_avatarCtrl.RemoveFX(uid);
        m_eventCtrl.FireEvent("broken_skill_pre_state", JsonTree.Create("skill_id", skillID));
    }

    void TurnTo(Vector3 refPos)
    {
        if (m_skillProp.GetInt("target_count") == 1 && !XSkillExecuteState.IsSkillFindSpot(m_skillProp))
            gameObject.LookAtGroundPosition(refPos);
        else
            gameObject.SetForward(GlobalManager.GetAttackDirection(gameObject.Position, refPos, m_combatCtrl.camp));
    }

    void PlayAction()
    {
        var action = m_skillProp.GetString("execute_action_id");
        var sound = m_skillProp.GetString("sound_id") is not "" and var own ? own : SoundOf(action);
        var how = JsonTree.Create("sound", sound, "forward", gameObject.Forward);
        // A blow time of 0.8 seconds for a 1.2-second animation gives a pace of 1.5. A length of
        // zero or another skill type gives 1, and no pace is set.
        if (GetPace(m_animCtrl.GetAnimationLength(action)) is not 1 and var pace)
            how.SetFloat("pace", pace);
        m_animCtrl.Play(action, true, how);
    }

    /// <summary>How many times as fast as usual the unit moves; its speed only counts for plain blows.</summary>
    float GetPace(float seconds) => seconds > 0 && m_skillProp.GetEnum<SKILL_TYPE>("skill_type") == SKILL_TYPE.GENERAL_SKILL
        ? seconds / DamageObject.GetBlowTime(m_combatCtrl.GetCombatProps().GetFloat("attack_speed"), seconds) : 1;

    /// <summary>
    /// Fails without a living refTarget or when the search reports an error, and Start then goes to
    /// Alert. An empty list of targets is no failure here.
    /// </summary>
    bool ChooseTargets(JsonTree cfg)
    {
        if (m_behaviorCtrl.refTarget is not { } target || target.IsDead())
            return false;
        var area = XSkillExecuteState.FindTarget(gameObject, target.Position, m_skillProp, out var targets, out var spots);
        cfg.SetObject("findTargetResult", area);
        cfg.SetObject("targets", targets);
        cfg.SetObject("spots", spots);
        return !area.error;
    }

    /// <summary>Runs a step at a fraction of the skill's animation. The end of this state calls off what is still to come.</summary>
    void Plan(float time, Action step) => m_animCtrl.AddAnimationEvent(time, _ => step());

    /// <summary>
    /// The place is worked out now, not when the teleport runs, so a target that walks on is not
    /// followed. Types 1 and 2 need a first target, 3 to 5 the searched area, higher ones a first
    /// spot. If that is missing, only a log line is written and the skill goes on.
    /// </summary>
    void PlanTeleport()
    {
        var type = m_skillProp.GetInt("teleport_target_type");
        if (type <= 0)
            return;
        var target = type <= 2 && Targets is [var first, ..] ? first : null;
        Vector3? place = type switch
        {
            1 => target?.GetFrontGridPosition(1),
            2 => target?.GetRearGridPosition(1),
            3 => Area?.areaFront,
            4 => Area?.areaCenter,
            5 => Area?.areaFar,
            _ => Spots is [var spot, ..] ? spot : null,
        };
        if (place is { } pos)
            Plan(m_skillProp.GetFloat("teleport_begin_time"), () => m_movCtrl.Teleport(pos, target));
        else
            GlobalManager.Log("not found teleport pos");
    }

    void PlanFx(JsonTree entry)
    {
        var id = entry.GetString("id");
        var time = entry.GetFloat("begin_time");
        var place = entry.GetEnum<FX_TARGET_TYPE>("target_type");
        var isAttached = ConfigManager.GetConfig("fx", id)?.GetString("type") == "attach";
        foreach (var unit in place == FX_TARGET_TYPE.TARGET ? Targets : place == FX_TARGET_TYPE.SELF && isAttached ? [gameObject] : [])
            Plan(time, () => AttachFx(unit, id));
        // The position is read when the step runs, so this fx shows where an earlier teleport has
        // put the unit; the points below are fixed at planning.
        if (place == FX_TARGET_TYPE.SELF && !isAttached)
            Plan(time, () => ShowFx(id, gameObject.Position));
        foreach (var point in Points(place))
            Plan(time, () => ShowFx(id, point));
    }

    List<Vector3> Points(FX_TARGET_TYPE place) => (place, Area) switch
    {
        (FX_TARGET_TYPE.AREA_FRONT, { } area) => [area.areaFront],
        (FX_TARGET_TYPE.AREA_CENTER, { } area) => [area.areaCenter],
        (FX_TARGET_TYPE.AREA_FAR, { } area) => [area.areaFar],
        (FX_TARGET_TYPE.AREA_SELECTED_POINT, _) => Spots,
        _ => [],
    };

    void PlanEffect(JsonTree entry) => Plan(entry.GetFloat("begin_time"), () =>
        EffectBuilder.AddXObjectEffect(gameObject, gameObject, OwnAttack(m_skillProp), entry.GetString("id")));

    void AttachFx(GameObject target, string id)
    {
        if (target.IsNullOrDead())
            return;
        var uid = target.GetAvatarController().AddFX(gameObject, id);
        // Only fx on this unit are remembered, so End leaves those on others alone.
        if (target == gameObject)
            m_addSelfFxUIDList.Add(uid);
    }
}

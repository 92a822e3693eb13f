/*
 * Runs one skill of a unit through use, end and cooldown. Start takes the rage, begins the
 * cooldown and sends the unit into "SkillPrepare"; from there events of the unit drive the skill
 * on. It ends when both the execution state and the attack have reported their end, in either
 * order, and TakeBack returns the cost of a use that did nothing. Start tests no more than the
 * rage, so callers ask IsCanUse first. Update must keep running, or a cooldown would not end.
 */
namespace Crownmere;

/// <summary>A skill that is used, ends and has to cool down.</summary>
public class ActionSkillObject : SkillObject
{
    /// <summary>
    /// A moment on the clock of GetTime, read only while CDState is CD; ResetCD may leave an old
    /// value here.
    /// </summary>
    float m_cdOverTime;
    /// <summary>
    /// Tells the constructor's call of SetCD from the later ones made by Start.
    /// </summary>
    bool m_isInitCD;
    bool m_isSkillExeStateEnd;
    bool m_isAttackEnd;

    /// <summary>Its effects may have hurt somebody before its own blow comes.</summary>
    bool m_hasHurt;

    public ActionSkillObject(CombatController ctrl, string skillID) : base(ctrl, skillID)
    {
        SetCD();
        Listen("broken_skill_pre_state", OnPreparationBroken);
        Listen("skill_exe_state_end", OnExecutionEnd);
        Listen("do_damage_modify", OnHurt);
        Listen("attack_end", OnAttackEnd);
        Listen("broken_skill", OnBroken);
        Listen("reborn", OnDeath);
    }

    public enum SKILL_CD_STATE
    {
        IDLE = 0,
        CD = 1,
    }

    /// <summary>
    /// Starts as CD with an end time of 0. SetCD passes over active skills, so theirs is lifted by
    /// the first Update after time 0, and from then on rage alone limits them.
    /// </summary>
    public SKILL_CD_STATE CDState { get; private set; } = SKILL_CD_STATE.CD;

    public override bool Start(Vector3 refPos)
    {
        var takesRage = Type == SKILL_TYPE.ACTIVE_SKILL && GlobalManager.currentState?.name != GlobalManager.SN_EDITOR;
        // Refused before base.Start, so a failed start leaves state, cooldown and rage as they
        // were.
        if (takesRage && m_combatCtrl.GetRage() < m_combatCtrl.GetMaxRage())
        {
            GlobalManager.LogError("skill rage not enough");
            return false;
        }
        base.Start(refPos);
        // Must come before AddInitEffects, because damage done by those effects already counts as
        // a hit of this use.
        m_hasHurt = false;
        if (takesRage)
        {
            m_propCtrl.SetInt("rage", m_combatCtrl.GetRage() - m_combatCtrl.GetMaxRage(), true);
            gameObject.GetActiveSkillController().EnterActiveSkillState();
        }
        AddInitEffects();
        // The cooldown runs from the start of the use, not from its end.
        SetCD();
        m_behaviorCtrl.GotoState("SkillPrepare", true, false, JsonTree.Create("skill_prop", skillProp, "refPos", refPos));
        m_eventCtrl.FireEvent("use_skill", JsonTree.Create("skill_id", SkillID));
        useCount++;
        return true;
    }

    public override void End()
    {
        base.End();
        // Every regular end brings rage, also that of a broken preparation. OnDeath goes round
        // this by calling base.End.
        m_combatCtrl.AttackRecoverRage();
        (m_isSkillExeStateEnd, m_isAttackEnd) = (false, false);
        m_eventCtrl.FireEvent("use_skill_end", JsonTree.Create("skill_id", SkillID));
        master.Alive()?.FireEvent("use_skill_end", JsonTree.Create("skill_id", SkillID, "attacker", gameObject));
    }

    public override void Update()
    {
        if (!IsInCD() || GetTime() <= m_cdOverTime)
            return;
        ResetCD();
        if (m_combatCtrl.isMainPlayer)
            m_eventCtrl.FireEvent("skill_cd_over", JsonTree.Create("skill_id", SkillID));
    }

    public override bool IsCanUse()
    {
        if (State != STATE.IDLE || gameObject.IsDead() || m_behaviorCtrl.refTarget is not { } target || target.IsNullOrDead())
            return false;
        if (!skillProp.GetBool("usable", true) || IsInCD() || m_combatCtrl.IsForbidSkillType(Type)
            || m_combatCtrl.IsForbidSkill(skillProp.GetEnum<SKILL_ATTRIBUTE>("skill_attr")))
            return false;
        if (skillProp.GetBool("is_move_skill") && m_behaviorCtrl.isNoMove)
            return false;
        if (skillProp.GetString("condition_state") is { Length: > 0 } state && m_behaviorCtrl.currentStateName != state)
            return false;
        if (XSkillExecuteState.NeedsSearch(skillProp) && !FindsTarget(target))
            return false;
        if (skillProp.GetBool("is_bvr_skill"))
            return true;
        if (Type == SKILL_TYPE.ACTIVE_SKILL && m_combatCtrl.GetRage() != m_combatCtrl.GetMaxRage())
            return false;
        // A unit that can still step forward to its target walks first; the skill is used once no
        // such step is found.
        return gameObject.GetMoveController().CanMoveForward(target, m_propCtrl.GetInt("formation_row")) != FIND_GRID_RESULT.FOUND;
    }

    public bool IsInCD() => CDState == SKILL_CD_STATE.CD;

    public void ResetCD() => CDState = SKILL_CD_STATE.IDLE;

    /// <summary>Seconds from one use to the next.</summary>
    public float GetSkillCD(JsonTree skillProp) => Type == SKILL_TYPE.GENERAL_SKILL
        ? DamageObject.GetAttackSpeed(m_combatCtrl.GetCombatProps().GetFloat("attack_speed"))
        : skillProp.GetFloat("cd");

    /// <summary>Lets the skill cool down. The normal blow is ready at the start of a battle, automatic skills are not.</summary>
    public void SetCD()
    {
        // The constructor's call leaves the normal blow ready but makes an automatic skill wait:
        // created at time 2 with a "cd" of 8, it is ready after 10.
        var first = !m_isInitCD;
        m_isInitCD = true;
        if (Type == SKILL_TYPE.GENERAL_SKILL && first)
            ResetCD();
        else if (Type is SKILL_TYPE.GENERAL_SKILL or SKILL_TYPE.AUTO_SKILL)
            (CDState, m_cdOverTime) = (SKILL_CD_STATE.CD, GetTime() + GetSkillCD(skillProp));
    }

    /// <summary>The skill has found nobody, or given way to another one of its unit before it did anything. It costs nothing then.</summary>
    protected virtual void TakeBack()
    {
        ResetCD();
        if (Type == SKILL_TYPE.ACTIVE_SKILL)
            m_combatCtrl.FillRage(true);
    }

    SKILL_TYPE Type => skillProp.GetEnum<SKILL_TYPE>("skill_type");

    void Listen(string name, CsCallbackFunc f) => m_eventCtrl.SetEventListener(name, m_propCtrl, f);

    /// <summary>
    /// The skills of a unit share its event controller, so each hears the events of the others and
    /// has to sort out its own.
    /// </summary>
    bool IsMine(XEvent e) => e.ps.GetString("skill_id") == SkillID;

    void OnPreparationBroken(XEvent e)
    {
        if (!IsMine(e))
            return;
        End();
        // The unit is about to prepare a skill again, so this one merely gave way. Broken for any
        // other reason, it stays paid for.
        if (m_behaviorCtrl.nextStateName == "SkillPrepare")
            TakeBack();
    }

    void OnExecutionEnd(XEvent e)
    {
        if (!IsMine(e))
            return;
        m_isSkillExeStateEnd = true;
        // Without an attack no "attack_end" will follow, so that half is marked here; otherwise
        // the skill would stay started.
        if (!e.ps.GetBool("is_attack"))
        {
            m_isAttackEnd = true;
            TakeBack();
        }
        EndWhenDone();
    }

    /// <summary>
    /// Once true it stays true until the next Start. Damage that comes from no skill compares as
    /// null and doesn't count.
    /// </summary>
    void OnHurt(XEvent e) => m_hasHurt |= ((DamageCalContext)e.ps["damage_result"]!).skillProp?.GetString("id") == SkillID;

    void OnAttackEnd(XEvent e)
    {
        if (!IsMine(e))
            return;
        m_isAttackEnd = true;
        // A blow in vain is refunded only if the effects of this use hurt nobody either. The
        // normal blow keeps its cooldown even when it misses.
        if (Type != SKILL_TYPE.GENERAL_SKILL && e.ps.GetBool("is_in_vain") && !m_hasHurt)
            TakeBack();
        EndWhenDone();
    }

    /// <summary>Nobody waits for his plain arrow to land before he shoots the next one.</summary>
    void EndWhenDone()
    {
        // A plain arrow may land after End has cleared both flags; the first one is false then, so
        // the late report ends nothing twice.
        if (m_isSkillExeStateEnd && (m_isAttackEnd || Type == SKILL_TYPE.GENERAL_SKILL))
            End();
    }

    void OnBroken(XEvent e)
    {
        if (IsMine(e) && Type != SKILL_TYPE.GENERAL_SKILL && GlobalManager.isBattleStart)
            gameObject.GetAvatarController().FlowTextByID("flow_skill_broken", Localization.Get(skillProp.GetString("name")));
    }

    /// <summary>The attacks of the dead don't report their end, and a unit that rises again needs all its skills.</summary>
    void OnDeath(XEvent e)
    {
        // Takes base.End, so no rage is gained and no "use_skill_end" is fired;
        // ActiveSkillController listens to "reborn" itself.
        if (State == STATE.STARTED)
            base.End();
        (m_isSkillExeStateEnd, m_isAttackEnd) = (false, false);
    }

    bool FindsTarget(GameObject target)
    {
        // Buttons ask this too, so the answer must not touch the battle's random numbers.
        var random = GlobalManager.combatRandom.State;
        XSkillExecuteState.FindTarget(gameObject, target.GetPosition(), skillProp, out var targets, out var spots);
        GlobalManager.combatRandom.State = random;
        return XSkillExecuteState.HasFound(skillProp, targets, spots);
    }
}

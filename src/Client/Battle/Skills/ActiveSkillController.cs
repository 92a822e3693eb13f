namespace Crownmere;

/// <summary>A unit's rage skill: starts it, knows whether it plays, and lets the rest of the battle stand still for it.</summary>
public sealed class ActiveSkillController : XBattleSmartBehaviour
{
    CombatController m_combatCtrl = null!;
    BehaviorController m_behaviorCtrl = null!;
    PropController m_propCtrl = null!;
    STATE m_state;
    bool m_isFreezeCombat;

    /// <summary>Seconds for which the battle stands still; 0 until the skill ends, less for never.</summary>
    float m_freezeTime;
    float m_freezeOverTime;

    public enum STATE
    {
        IDLE = 0,
        ACTIVE_SKILL_STATE = 1,
    }

    /// <summary>Empty when the unit has none.</summary>
    public string activeSkillID { get; private set; } = "";

    bool HasSkill => activeSkillID != "";

    static bool IsFreezingBattle => GlobalManager.currentBattleState?.context?.pkType == (int)BattleMgr.enPkType.Mainline;

    public override void OnStart()
    {
        m_combatCtrl = gameObject.GetCombatController();
        m_behaviorCtrl = gameObject.GetBehaviorController();
        m_propCtrl = gameObject.GetPropController();
        activeSkillID = FindSkill();
        if (HasSkill)
        {
            var skill = m_combatCtrl.GetSkillProp(activeSkillID)!;
            var length = gameObject.GetAnimationController().GetAnimationLength(skill.GetString("execute_action_id"));
            m_freezeTime = Math.Min(skill.GetFloat("freeze_time"), length);
            gameObject.GetEventController().SetEventListener("use_skill_end", this, OnSkillEnd);
        }
        else if (m_propCtrl.GetString("type") is "hero" or "master")
            GlobalManager.LogException(new InvalidOperationException("hero has not activate skill, hero id:" + m_propCtrl.GetString("id")));
        gameObject.GetEventController().SetEventListener("die", this, OnDie);
        // A unit that will rise again falls without a "die".
        gameObject.GetEventController().SetEventListener("reborn", this, OnDie);
        CombatFreezeManager.instance.SetListener(this, CheckFreeze);
    }

    public override void OnLogicFrameUpdate()
    {
        if (!IsFreezeTimeEndAfterSkillEnd() && m_isFreezeCombat && GetTime() >= m_freezeOverTime)
            NotifyActiveSkillFreezeEnd();
    }

    /// <summary>Uses the skill as soon as it is ready, for a side that plays by itself.</summary>
    public void CheckAndUseActiveSkill()
    {
        if (!GlobalManager.isPlayback && m_behaviorCtrl.isAutoUseActiveSkill && IsCanUseActiveSkill())
            UseActiveSkill();
    }

    public bool IsCanUseActiveSkill() =>
        HasSkill && !IsActiveSkillState() && m_behaviorCtrl.IsCanUseActivateSkill() && m_combatCtrl.IsCanUseSkill(activeSkillID);

    /// <summary>Starts the skill now; null when it doesn't start. A hero who was stunned since the player's tap keeps his rage.</summary>
    public SkillObject? UseActiveSkill() =>
        IsActiveSkillState() || IsMissing() || !m_behaviorCtrl.IsCanUseActivateSkill() ? null : m_combatCtrl.UseSkill(activeSkillID);

    public SkillObject? ForceUseActiveSkill() => IsMissing() ? null : m_combatCtrl.ForceUseSkill(activeSkillID);

    public bool IsActiveSkillState() => m_state == STATE.ACTIVE_SKILL_STATE;

    public void EnterActiveSkillState()
    {
        m_freezeOverTime = GetTime() + m_freezeTime;
        m_state = STATE.ACTIVE_SKILL_STATE;
        NotifyActiveSkillFreezeStart();
        if (CombatFreezeManager.instance.IsCombatFreezeState())
            gameObject.GetAvatarController().SetOverlay(true);
    }

    public void LeaveActiveSkillState()
    {
        m_state = STATE.IDLE;
        gameObject.GetAvatarController().SetOverlay(false);
    }

    /// <summary>Only the player's heroes hold the battle, and only in the levels of the campaign.</summary>
    public bool IsCanFreezeCombat() => m_freezeTime >= 0 && IsFreezingBattle && m_combatCtrl.isMainPlayer;

    /// <summary>Whether the battle waits for the whole skill.</summary>
    public bool IsFreezeTimeEndAfterSkillEnd() => m_freezeTime == 0;

    public void NotifyActiveSkillFreezeStart()
    {
        if (!IsCanFreezeCombat())
            return;
        m_isFreezeCombat = true;
        CombatFreezeManager.instance.NotifyEnterCombatFreezeState(m_propCtrl.GetString("uid"));
    }

    public void NotifyActiveSkillFreezeEnd()
    {
        if (!IsCanFreezeCombat())
            return;
        m_isFreezeCombat = false;
        CombatFreezeManager.instance.NotifyLeaveCombatFreezeState(m_propCtrl.GetString("uid"));
    }

    /// <summary>Whether a component of this unit has to stand still while the battle does.</summary>
    public bool IsShouldBeFreeze(string? skillID) => !m_combatCtrl.isMainPlayer && IsFreezingBattle || !IsActiveSkillState()
        || !string.IsNullOrEmpty(skillID) && skillID != activeSkillID;

    string FindSkill()
    {
        var skills = m_propCtrl.GetSubJsonTree("skill") ?? m_propCtrl.GetTree("skills");
        // A monster may still have to learn its own.
        return skills.GetKeys().Find(id => m_combatCtrl.GetSkillType(id) == SKILL_TYPE.ACTIVE_SKILL
            && m_combatCtrl.GetSkillProp(id)!.GetBool("usable", true)) ?? "";
    }

    bool IsMissing()
    {
        if (!HasSkill)
            GlobalManager.LogError("had not active skill");
        return !HasSkill;
    }

    void OnSkillEnd(XEvent e)
    {
        if (e.ps.GetString("skill_id") == activeSkillID)
            Finish();
    }

    void OnDie(XEvent e)
    {
        if (IsActiveSkillState())
            Finish();
    }

    void Finish()
    {
        LeaveActiveSkillState();
        if (m_isFreezeCombat)
            NotifyActiveSkillFreezeEnd();
    }

    void CheckFreeze(XEvent e) => SetPaused(CombatFreezeManager.IsShouldBeFreeze(gameObject, null));
}

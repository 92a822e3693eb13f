namespace Crownmere;

/// <summary>One running attack: its visual effects, its blows and their times, until all of them are done.</summary>
public abstract partial class AttackController(string attackType) : XPauseable
{
    /// <summary>Seconds after which an attack ends even when something of it is still missing.</summary>
    const float s_maxLifeTime = 30;

    /// <summary>Delayed calls in the order in which they were asked for.</summary>
    readonly List<(float Time, CsCallbackFunc? Call)> m_eventTable = [];

    /// <summary>Visual effects of this attack that are still on their way.</summary>
    int m_waitForFxFinishCallbackCount;
    float m_maxLifeTime;
    bool m_broken;

    /// <summary>Something of the attack has come to somebody who was alive.</summary>
    bool m_hasArrived;

    public enum STATE
    {
        START = 0,
        END = 1,
    }

    public STATE state { get; private set; } = STATE.END;

    /// <summary>The kind of the attack, such as "fly".</summary>
    public string attackType { get; } = attackType;

    public AttackContext attackCxt { get; private set; } = null!;

    protected JsonTree Skill => attackCxt.skillProp;

    /// <summary>All whom it was meant for have fallen before the blow.</summary>
    bool IsInVain => !m_broken && !m_hasArrived && attackCxt.damageType != DAMAGE_TYPE.NONE && attackCxt.targets.Count > 0
        && attackCxt.targets.TrueForAll(static target => target.IsNullOrDead());

    string BrokenEvent => "skill_broken." + Skill.GetString("id");

    static AttackMgr Manager => AttackMgr.instance;

    public void DoAttack(AttackContext cxt)
    {
        attackCxt = cxt;
        Init();
        (state, m_broken, m_hasArrived, m_waitForFxFinishCallbackCount) = (STATE.START, false, false, 0);
        m_maxLifeTime = GetTime() + s_maxLifeTime;
        CombatFreezeManager.instance.SetListener(Manager, CheckFreeze);
        StartAttack();
    }

    public void OnLogicFrameUpdate()
    {
        MakeDueCalls();
        if (state == STATE.END)
            return;
        if (m_eventTable.Count + m_waitForFxFinishCallbackCount == 0)
            AttackEnd();
        else if (GetTime() > m_maxLifeTime)
        {
            GlobalManager.LogError(
                $"attack ctrl time out:skill id{Skill.GetString("id")} {m_eventTable.Count} {m_waitForFxFinishCallbackCount}");
            AttackEnd();
        }
    }

    /// <summary>Calls back after seconds on the attack's own clock; at once for none. The attack waits for it.</summary>
    public void DelayCall(float t, CsCallbackFunc cb)
    {
        if (t <= 0)
            cb(XEvent.Empty);
        else
            m_eventTable.Add((GetTime() + t, cb));
    }

    public bool IsAttackerDead() => attackCxt.attacker.IsNullOrDead();

    /// <summary>Tells the attacker that the attack is over and gives it back to <see cref="AttackMgr"/>.</summary>
    public void AttackEnd()
    {
        if (state == STATE.END)
            return;
        if (!IsAttackerDead())
            attackCxt.attacker.FireEvent("attack_end", JsonTree.Create("skill_id", Skill.GetString("id"),
                "broken", m_broken, "is_in_vain", IsInVain, "targets", attackCxt.targets));
        attackCxt.attacker.Alive()?.GetEventController().RemoveEventListener(BrokenEvent, Manager, Broken);
        CombatFreezeManager.instance.RemoveListener(Manager, CheckFreeze);
        state = STATE.END;
        m_eventTable.Clear();
        Manager.Free(this);
    }

    /// <summary>Starts what all kinds have in common.</summary>
    protected virtual void StartAttack()
    {
        AddMyselfEffect();
        CreateShakeFx();
        attackCxt.attacker.Alive()?.GetEventController().SetEventListener(BrokenEvent, Manager, Broken);
    }

    void MakeDueCalls()
    {
        if (m_eventTable.Count == 0)
            return;
        var now = GetTime();
        // Calls may add others, and breaking the attack drops them all.
        for (var i = 0; i < m_eventTable.Count; i++)
        {
            var (time, call) = m_eventTable[i];
            if (now < time)
                continue;
            m_eventTable[i] = default;
            call?.Invoke(XEvent.Empty);
        }
        m_eventTable.RemoveAll(static call => call.Call is null);
    }

    void AddMyselfEffect()
    {
        if (IsAttackerDead())
            return;
        foreach (var entry in Skill.GetEntries("self_effect"))
            DelayCall(entry.GetFloat("begin_time"), _ => AddEffect(attackCxt.attacker, entry.GetString("id")));
    }

    /// <summary>Only the player's own side shakes the screen.</summary>
    void CreateShakeFx()
    {
        if (attackCxt.camp != GlobalManager.main_combat_actor.GetPropController().GetString("camp"))
            return;
        foreach (var entry in Skill.GetEntries("shake_effect"))
            DelayCall(entry.GetFloat("delay"), _ =>
            {
                if (GlobalManager.currentBattleState is { battleState: not BATTLE_STATE.END }
                    && entry.GetString("fx_id") is { Length: > 0 } fx)
                    ObjectBuilder.CreateFxEffect(JsonTree.Create("fx_id", fx));
            });
    }

    /// <summary>The skill was interrupted: drops what has not happened yet. What flies already still hits.</summary>
    void Broken(XEvent e)
    {
        if (state == STATE.END)
            return;
        if (!IsAttackerDead() && m_eventTable.Count > 0)
            attackCxt.attacker.FireEvent("broken_skill", JsonTree.Create("skill_id", Skill.GetString("id")));
        m_eventTable.Clear();
        m_broken = true;
    }

    void CheckFreeze(XEvent e) => SetPaused(CombatFreezeManager.IsShouldBeFreeze(attackCxt.attacker, Skill.GetString("id")));
}

namespace Crownmere;

/// <summary>Holds the battle still while someone plays an active skill, and says who must stand still.</summary>
public sealed class CombatFreezeManager : XBattleSmartBehaviour
{
    const string Changed = "combat_freeze_state_change";

    readonly HashSet<string> m_freezeCasterUIDs = [];

    public static CombatFreezeManager instance { get; private set; } = null!;

    static EventController Events => GlobalManager.battleEventService;

    protected override void Awake() => instance = this;

    /// <summary>Forgets all freezes, for a new battle.</summary>
    public void Init()
    {
        m_freezeCasterUIDs.Clear();
        foreach (var change in (string[])["battle_pause", "battle_resume", "battle_over"])
            Events.SetEventListener(change, this, OnBattleChange);
    }

    /// <summary>Calls back whenever <see cref="IsShouldBeFreeze"/> may have changed.</summary>
    public void SetListener(Component behaviour, CsCallbackFunc cb) => Events.SetEventListener(Changed, behaviour, cb);

    public void RemoveListener(Component behaviour, CsCallbackFunc cb) => Events.RemoveEventListener(Changed, behaviour, cb);

    public bool IsCombatFreezeState() => m_freezeCasterUIDs.Count > 0;

    /// <summary>Whether what belongs to a unit, or to one of its skills, must stand still now.</summary>
    public static bool IsShouldBeFreeze(GameObject? m_sender, string? skillID)
    {
        if (GlobalManager.isBattleEnd)
            return false;
        if (GlobalManager.currentBattleState?.IsPause() == true)
            return true;
        return instance.IsCombatFreezeState() && (m_sender.IsNullOrDead() || m_sender.GetActiveSkillController().IsShouldBeFreeze(skillID));
    }

    /// <summary>A unit's active skill begins. Several may hold the battle at once; it goes on when the last one ends.</summary>
    public void NotifyEnterCombatFreezeState(string uid)
    {
        if (!m_freezeCasterUIDs.Add(uid))
        {
            ReportMisuse(uid);
            return;
        }
        if (m_freezeCasterUIDs.Count == 1)
            Events.FireEvent("freeze_combat_state_start");
        FireCombatFreezeStateChange();
    }

    public void NotifyLeaveCombatFreezeState(string uid)
    {
        if (!m_freezeCasterUIDs.Remove(uid))
        {
            ReportMisuse(uid);
            return;
        }
        if (m_freezeCasterUIDs.Count == 0)
            Events.FireEvent("freeze_combat_state_end");
        FireCombatFreezeStateChange();
    }

    public void FireCombatFreezeStateChange() => Events.FireEvent(Changed);

    static void ReportMisuse(string uid) =>
        GlobalManager.LogException(new InvalidOperationException("use active skill multi times uid:" + uid));

    void OnBattleChange(XEvent e) => FireCombatFreezeStateChange();
}

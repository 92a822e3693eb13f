namespace Crownmere;

/// <summary>Holds the battle still while someone plays an active skill, and says who must stand still.</summary>
public sealed class CombatFreezeManager : XBattleSmartBehaviour
{
    const string Changed = "combat_freeze_state_change";

    readonly HashSet<string> m_freezeCasterUIDs = [];

    public static CombatFreezeManager instance { get; private set; } = null!;

    protected override void Awake() => instance = this;

    /// <summary>Forgets all freezes, for a new battle.</summary>
    public void Init() => throw new NotImplementedException();

    /// <summary>Calls back whenever <see cref="IsShouldBeFreeze"/> may have changed.</summary>
    public void SetListener(Component behaviour, CsCallbackFunc cb) =>
        GlobalManager.battleEventService.SetEventListener(Changed, behaviour, cb);

    public void RemoveListener(Component behaviour, CsCallbackFunc cb) =>
        GlobalManager.battleEventService.RemoveEventListener(Changed, behaviour, cb);

    public bool IsCombatFreezeState() => m_freezeCasterUIDs.Count > 0;

    /// <summary>Whether what belongs to a unit, or to one of its skills, must stand still now.</summary>
    public static bool IsShouldBeFreeze(GameObject? m_sender, string? skillID) => throw new NotImplementedException();

    public void NotifyEnterCombatFreezeState(string uid) => throw new NotImplementedException();

    public void NotifyLeaveCombatFreezeState(string uid) => throw new NotImplementedException();

    public void FireCombatFreezeStateChange() => GlobalManager.battleEventService.FireEvent(Changed);
}

namespace Crownmere;

/// <remarks>The time that the battle has taken. Pauses and the moments in which an active skill stops the field don't count.</remarks>
public partial class BattleState
{
    float m_combatFreezeKeepTime;
    float m_lastCombatFreezeTime;

    public float m_battleStartTime { get; private set; }

    public float m_battleTime { get; private set; }

    /// <summary>Whole seconds; halves go to the even number.</summary>
    public int useBattleTime => (int)MathF.Round(useBattleTimeF);

    public float useBattleTimeF => m_battleTime - m_battleStartTime;

    public int remainingBattleTime => maxBattleTime - useBattleTime;

    public virtual int countDownTime => remainingBattleTime;

    public void InitBattleTime()
    {
        m_battleStartTime = m_battleTime = GetTime();
        m_combatFreezeKeepTime = m_lastCombatFreezeTime = 0;
        tickCount = 0;
        GlobalManager.battleEventService.SetEventListener("freeze_combat_state_start", m_owner, OnFreezeStart);
        GlobalManager.battleEventService.SetEventListener("freeze_combat_state_end", m_owner, OnFreezeEnd);
    }

    public void UpdateBattleTime()
    {
        if (m_startOK && battleState == BATTLE_STATE.START && !CombatFreezeManager.instance.IsCombatFreezeState())
            m_battleTime = GetTime() - m_combatFreezeKeepTime;
    }

    void OnFreezeStart(XEvent e) => m_lastCombatFreezeTime = GetTime();

    void OnFreezeEnd(XEvent e) => m_combatFreezeKeepTime += GetTime() - m_lastCombatFreezeTime;
}

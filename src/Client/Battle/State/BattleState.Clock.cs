namespace Crownmere;

/// <remarks>The time that the battle has taken. Pauses and the moments in which an active skill stops the field don't count.</remarks>
public partial class BattleState
{
    public float m_battleStartTime { get; private set; }

    public float m_battleTime { get; private set; }

    /// <summary>Whole seconds; halves go to the even number.</summary>
    public int useBattleTime => (int)MathF.Round(useBattleTimeF);

    public float useBattleTimeF => m_battleTime - m_battleStartTime;

    public int remainingBattleTime => maxBattleTime - useBattleTime;

    public virtual int countDownTime => remainingBattleTime;

    public void InitBattleTime() => throw new NotImplementedException();

    public void UpdateBattleTime() => throw new NotImplementedException();
}

namespace Crownmere;

/// <remarks>The first moments: the camera, the entrance of a boss, the state skills, and who uses his active skills by himself.</remarks>
public partial class BattleState
{
    /// <summary>A boss makes his entrance.</summary>
    public bool m_isOnBossShow { get; protected set; }

    public GameObject? m_bossShowMonster { get; protected set; }

    public virtual void SetBattleCamera() => throw new NotImplementedException();

    public void BossShow(GameObject boss, StdCallbackFunc cb) => throw new NotImplementedException();

    public void AddCombatEffect() => throw new NotImplementedException();

    public void ResumeAuotBattleSetting(string type) => throw new NotImplementedException(); // sic

    public bool IsTeamAutoUseActiveSkill() => throw new NotImplementedException();

    /// <summary>Turns the automatic use of active skills on or off and remembers it; the answer is what holds now.</summary>
    public virtual bool SwitchTeamAutoUseActiveSkill() => throw new NotImplementedException();

    public void SaveAutoBattleSetting(string type, bool isAutoBattle) => throw new NotImplementedException();
}

namespace Crownmere;

/// <summary>What a battle unit is worth in a fight: hit points, rage, combat values, skills, and the blows it takes.</summary>
public sealed partial class CombatController : XBattleSmartBehaviour
{
    /// <summary>Numbers that effects keep on the unit for the rest of the battle.</summary>
    public JsonTree skillTempProps { get; set; } = new();

    public string camp => throw new NotImplementedException();

    /// <summary>Whether the unit fights for the player.</summary>
    public bool isMainPlayer => throw new NotImplementedException();

    public int GetHP() => throw new NotImplementedException();

    public int GetMaxHP() => throw new NotImplementedException();

    public int GetRage() => throw new NotImplementedException();

    public int GetMaxRage() => throw new NotImplementedException();

    /// <summary>The values that count, made of the four trees below.</summary>
    public JsonTree GetCombatProps() => throw new NotImplementedException();

    public JsonTree? GetNakedCp() => throw new NotImplementedException();

    public JsonTree GetNakedCp2() => throw new NotImplementedException();

    public JsonTree? GetEcp() => throw new NotImplementedException();

    public JsonTree? GetEcpPercent() => throw new NotImplementedException();

    public bool IsEnemy(GameObject? target) => throw new NotImplementedException();

    public void SetCamp(string camp) => throw new NotImplementedException();

    public void RestoreHP(bool isFireEvent) => throw new NotImplementedException();

    public void FillHp(bool isFireEvent) => throw new NotImplementedException();

    public void ResetRage(bool isFireEvent) => throw new NotImplementedException();

    public void FillRage(bool isFireEvent) => throw new NotImplementedException();

    public void RestoreHpAndRage() => throw new NotImplementedException();

    public void AddRage(float addRage) => throw new NotImplementedException();

    public void AttackRecoverRage() => throw new NotImplementedException();

    public void BeHitRecoverRage(int damageHp) => throw new NotImplementedException();

    public void KillRecoverRage(GameObject victim) => throw new NotImplementedException();

    public int HealHP(int hp) => throw new NotImplementedException();

    public void UpdateCombatProps(XEvent e) => throw new NotImplementedException();

    public void RefreshCombatProps() => throw new NotImplementedException();

    public void SetArtifactAddition(JsonTree artifact) => throw new NotImplementedException();
}

public static partial class GameObjectComponentEx
{
    public static CombatController GetCombatController(this GameObject go) => go.GetComponent<CombatController>()!;

    public static ActiveSkillController GetActiveSkillController(this GameObject go) => go.GetComponent<ActiveSkillController>()!;
}

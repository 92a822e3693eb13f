namespace Crownmere;

/// <summary>
/// What the player does in a battle. Nothing works at once: it is written down for the next tick and done then, so that a
/// record of the battle does the same.
/// </summary>
public sealed class BattleUserInputMgr
{
    /// <summary>All inputs of the battle: "use_skill", "auto_use_skill" and "battle_scale", each by tick.</summary>
    public JsonTree userInput { get; set; } = [];

    public void Init(JsonTree? inputActions) => throw new NotImplementedException();

    public void ManualUseSkill(int frameCount, string heroID) => throw new NotImplementedException();

    public void SetAutoUseActiveSkill(int frameCount, bool isSet) => throw new NotImplementedException();

    public void SetBattleTimeScale(int frameCount, float timeScale) => throw new NotImplementedException();

    public void Update(int frameCount, FormationController? aFormationCtrl, FormationController? bFormationCtrl) =>
        throw new NotImplementedException();
}

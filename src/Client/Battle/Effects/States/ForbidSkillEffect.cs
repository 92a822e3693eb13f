namespace Crownmere;

/// <summary>Keeps its unit from using some skills, and breaks off the one it is busy with.</summary>
/// <param name="prop">The effect's tree.</param>
/// <param name="key">Where the effect's row lists what is forbidden, and a skill's row says what it is.</param>
/// <param name="forbid">Forbids one of them to the unit or allows it again.</param>
public sealed class ForbidSkillEffect(JsonTree prop, string key, Action<CombatController, int, bool> forbid) : XObjectEffect(prop)
{
    protected override void OnStart()
    {
        var behaviour = master.GetBehaviorController();
        var skillID = behaviour.currentState switch
        {
            XSkillExecuteState execute => execute.skillID,
            XSkillPrepareState prepare => prepare.skillID,
            _ => "",
        };
        if (ConfigManager.GetConfig("skill", skillID) is { } skill && prop.GetIntList(key).Contains(skill.GetInt(key)))
            behaviour.LeanBack();
        SetForbidden(true);
    }

    protected override void OnStop() => SetForbidden(false);

    void SetForbidden(bool forbidden)
    {
        if (master.Alive()?.GetCombatController() is not { } combat)
            return;
        // What others forbid too stays so.
        var others = forbidden ? [] : master.GetEffectController().Running(effectType).SelectMany(other => other.prop.GetIntList(key));
        foreach (var what in prop.GetIntList(key).Except(others))
            forbid(combat, what, forbidden);
    }
}

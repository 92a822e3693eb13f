namespace Crownmere;

/// <summary>A skill that is started once and works on others for the whole battle.</summary>
public class StateSkillObject(CombatController ctrl, string skillID) : SkillObject(ctrl, skillID)
{
    public void AddTargetEffects(List<GameObject> targets) => throw new NotImplementedException();

    public void AddTargetEffects() => throw new NotImplementedException();

    public void RemoveTargetEffects() => throw new NotImplementedException();
}

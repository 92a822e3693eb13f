namespace Crownmere;

/// <summary>The first half of a skill: the unit turns to its aim and begins the skill's animation.</summary>
public sealed class XSkillPrepareState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    /// <summary>The skill in preparation; empty when there was none yet.</summary>
    public string skillID => throw new NotImplementedException();
}

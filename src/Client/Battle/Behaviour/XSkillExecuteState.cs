namespace Crownmere;

/// <summary>The second half of a skill: the unit has its targets and hands its attack over, then ends the animation.</summary>
public sealed partial class XSkillExecuteState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    public string skillID => throw new NotImplementedException();
}

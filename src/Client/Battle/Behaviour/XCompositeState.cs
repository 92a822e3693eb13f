namespace Crownmere;

/// <summary>Holds the control states that a unit suffers at the same time, such as stunned and knocked back.</summary>
public sealed class XCompositeState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    public int GetSubStateCount() => throw new NotImplementedException();

    /// <summary>The held state of a control, such as "Dizzy".</summary>
    public XCompatibleState? GetSubState(string name) => throw new NotImplementedException();
}

/// <summary>A control state that can hold together with others. Its name is that of the control with "_" in front.</summary>
public abstract class XCompatibleState(string name, BehaviorController ctrl) : XBehaviorState("_" + name, ctrl);

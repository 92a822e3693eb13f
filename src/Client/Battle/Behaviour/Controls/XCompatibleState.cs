namespace Crownmere;

/// <summary>
/// A control that takes the unit out of its own hands and can hold together with others. Its name is that of the control
/// with "_" in front.
/// </summary>
public abstract class XCompatibleState(string control, BehaviorController ctrl) : XBehaviorState("_" + control, ctrl)
{
    XCompositeState? m_parentState;

    /// <summary>What others ask for, such as "Dizzy".</summary>
    public string control { get; } = control;

    public void Start(XCompositeState parent, JsonTree cfg)
    {
        m_parentState = parent;
        Enter(cfg);
    }

    public override bool CanTransferTo(string new_state, JsonTree ps) => new_state is "Happy" or "CombatOver" or "Death";

    public override bool IsCanUseActivateSkill() => false;

    /// <summary>Ends this control alone; others go on.</summary>
    protected void Leave() => m_parentState?.RemoveCompatibleState(name);
}

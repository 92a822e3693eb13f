namespace Crownmere;

/// <summary>The unit stands and waits for the battle to begin.</summary>
public sealed class XIdleState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    public override void Start(JsonTree cfg) => m_animCtrl.Play("Idle");
}

namespace Crownmere;

/// <summary>The unit dies: it falls, and either rises again or fades away.</summary>
public sealed class XDeathState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    public bool isWaitForReborn { get; private set; }
}

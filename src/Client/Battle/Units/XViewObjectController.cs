namespace Crownmere;

/// <summary>Knows the components of a unit that only shows a recorded battle.</summary>
public sealed class XViewObjectController : XBattleSmartBehaviour
{
    /// <summary>The components that a tick of the battle steps: in the order in which they were added, the unit's news last.</summary>
    public XBattleSmartBehaviour[] InTickOrder { get; private set; } = [];

    public override void OnStart()
    {
        InTickOrder = [.. gameObject.GetComponents<XBattleSmartBehaviour>().Where(part => part != this)
            .OrderBy(static part => part is EventController)];
    }
}

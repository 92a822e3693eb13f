namespace Crownmere;

/// <summary>The same for a unit that only shows a recorded battle.</summary>
public sealed partial class XViewObjectController : XBattleSmartBehaviour
{
    public EventController? battleEventCtrl { get; private set; }

    public PreloadController? preloadCtrl { get; private set; }

    /// <summary>All components that a tick of the battle steps, in that order.</summary>
    public IReadOnlyList<XBattleSmartBehaviour> InTickOrder { get; private set; } = [];
}

namespace Crownmere;

/// <summary>Knows the components of a fighter, so that the battle steps them without a search.</summary>
public sealed partial class XObjectController : XBattleSmartBehaviour
{
    public EventController? battleEventCtrl { get; private set; }

    public PreloadController? preloadCtrl { get; private set; }

    public ArtifactCombatController? artifactCtrl { get; private set; }

    public SummonMonsterController? summonMonsterCtrl { get; private set; }

    /// <summary>All components that a tick of the battle steps, in that order.</summary>
    public IReadOnlyList<XBattleSmartBehaviour> InTickOrder { get; private set; } = [];
}

namespace Crownmere;

/// <summary>Gives an artifact its rage: it grows with the skills that the rest of its side uses.</summary>
public sealed class ArtifactCombatController : XBattleSmartBehaviour
{
}

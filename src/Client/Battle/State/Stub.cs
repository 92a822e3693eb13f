namespace Crownmere;

/// <summary>The formation of one side.</summary>
public partial class FormationController : XBattleSmartBehaviour;

namespace Crownmere;

/// <summary>A battle between two sides that are described by data: an arena fight, a level, a test or one on record.</summary>
public sealed class GeneralBattleState(string name, XSmartBehaviour owner) : BattleState(name, owner)
{
    public override void Start(JsonTree cfg) => throw new NotImplementedException();
}

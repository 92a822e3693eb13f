namespace Crownmere;

/// <summary>Holds a unit's animation still for some time, in replays.</summary>
public sealed class FrozenController : XBattleSmartBehaviour
{
    public void Frozen(float keepTime) => throw new NotImplementedException();
}

namespace Crownmere;

/// <summary>Throws a unit up, lets it float and fall, in replays.</summary>
public sealed class BounceController : XBattleSmartBehaviour
{
    public void Bounce(float height, float floatingTime, float keepTime) => throw new NotImplementedException();
}

namespace Crownmere;

/// <summary>Rushes a unit to the cell in front of another, wherever that one goes.</summary>
public sealed class ChargeController : XBattleSmartBehaviour
{
    /// <summary>Starts; calls back on arrival and when the way is longer than so many rows.</summary>
    public void Charge(GameObject go, float speed, float farDist, CsCallbackFunc? cb) => throw new NotImplementedException();

    public void UpdateTarget(GameObject go) => throw new NotImplementedException();

    public void StopCharge() => throw new NotImplementedException();
}

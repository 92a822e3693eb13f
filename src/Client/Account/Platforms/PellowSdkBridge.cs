using System.Collections;

namespace Crownmere;

/// <summary>A shop that wants to know its own id of whoever pays.</summary>
public sealed class PellowSdkBridge() : MarloSdkBridge("pellow", hasExit: true)
{
    /// <summary>Logs out also whom the game doesn't know as logged in.</summary>
    public override IEnumerator StartLogout()
    {
        Call("logout", "{}");
        yield break;
    }

    protected override void AddBuyer(JsonTree order)
    {
        base.AddBuyer(order);
        order["player_uid"] = playerUID;
    }
}

namespace Crownmere;

/// <remarks>Whom the unit fights.</remarks>
public sealed partial class BehaviorController
{
    /// <summary>The present target. Looks for another one first when that is gone, dead or out of reach.</summary>
    public GameObject? refTarget => throw new NotImplementedException();

    /// <summary>Chooses a target: the closest enemy in sight, or else that of an ally nearby.</summary>
    /// <param name="isForce">Also for a unit that doesn't look for enemies by itself.</param>
    public void RefreshEnemy(bool isForce) => throw new NotImplementedException();
}

namespace Crownmere;

/// <remarks>The ancient realm: a kingdom of its own that players of all others may move to for a time.</remarks>
public sealed partial class WorldController
{
    /// <summary>0 while there is none.</summary>
    public int GetAncientKingdomId() => Player.GetInt("ancientView.ancient_kid");

    /// <summary>Settles whether the player looks at the realm, and whether his castle stands there.</summary>
    public void UpdateAncientState()
    {
        var (realm, player) = (GetAncientKingdomId(), gameObject.GetZemPropController());
        GlobalManager.IS_ANCIENT = realm > 0 && realm == player.k;
        GlobalManager.SELF_IN_ANCIENT = realm > 0 && realm == player.k_lord;
    }
}

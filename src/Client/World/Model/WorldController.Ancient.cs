namespace Crownmere;

/// <remarks>The ancient realm: a kingdom of its own that players of all others may move to for a time.</remarks>
public sealed partial class WorldController
{
    /// <summary>0 while there is none.</summary>
    public int GetAncientKingdomId() => Player.GetInt("ancientView.ancient_kid");

    /// <summary>The last stage in which lords rebuild the realm together; 0 for none.</summary>
    public static int GetAncientRebuildMaxStage() =>
        (ConfigManager.GetConfig("ancient_unity") ?? JsonTree.Empty).GetKeys().Select(int.Parse).DefaultIfEmpty().Max();

    /// <summary>Whether the last stage is over: its time is up, or enough was given.</summary>
    public static bool IsEndStateFinish(JsonTree donateView, int maxState) =>
        donateView.GetInt("stateEndTime") is > 0 and var end && end < Now
        || donateView.GetInt("value") >= (ConfigManager.GetConfig("ancient_unity", maxState)?.GetInt("1.target_num") ?? 0);

    /// <summary>Settles whether the player looks at the realm, and whether his castle stands there.</summary>
    public void UpdateAncientState()
    {
        var (realm, player) = (GetAncientKingdomId(), gameObject.GetZemPropController());
        GlobalManager.IS_ANCIENT = realm > 0 && realm == player.k;
        GlobalManager.SELF_IN_ANCIENT = realm > 0 && realm == player.k_lord;
    }
}

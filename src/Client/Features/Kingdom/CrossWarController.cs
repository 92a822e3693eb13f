namespace Crownmere;

/// <summary>The war between kingdoms.</summary>
public sealed class CrossWarController : XActorBehaviour
{
    /// <summary>The kingdoms that fight each other, the player's own first. None without a war.</summary>
    public static List<string> GetCrossWarKingdomList()
    {
        var (home, all) = (Game.Player.GetString("crossWarView.pre_kid"), Game.Player.GetStringList("crossWarView.pk_arr"));
        return all.Count == 0 ? [] : [home, .. all.Where(k => k != home)];
    }

    /// <param name="k">Only lords of this kingdom; "" for all.</param>
    public static void RequestCrossWarRank(string type, UIEventCallback? cb, string k)
    {
        var request = JsonTree.Create("page_num", 200, "type", type, "page", 1);
        if (k != "")
            request["k"] = k;
        Ask("CrossWarAction.rankCrossList", request, cb);
    }
}

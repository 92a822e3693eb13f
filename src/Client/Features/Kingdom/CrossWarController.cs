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

    /// <summary>The kingdoms fight now.</summary>
    public static bool isCrossWarTime() =>
        Game.Player.GetInt("crossWarView.open_time") is >= 1 and var start && start <= Now && Now < GetEndTime();

    public static int GetEndTime() => Game.Player.GetInt("crossWarView.end_time");

    /// <summary>Asks which fallen soldiers the goddess of war would wake up.</summary>
    public static void GetWarGoddessView(UIEventCallback? cb) => Ask("CrossWarAction.warGoddessView", then: cb);

    public static void WakeUpSoldier(UIEventCallback? cb) => Ask("CrossWarAction.wakeUpSoldier", then: cb);

    /// <param name="k">Only lords of this kingdom; "" for all.</param>
    public static void RequestCrossWarRank(string type, UIEventCallback? cb, string k)
    {
        var request = JsonTree.Create("page_num", 200, "type", type, "page", 1);
        if (k != "")
            request["k"] = k;
        Ask("CrossWarAction.rankCrossList", request, cb);
    }
}

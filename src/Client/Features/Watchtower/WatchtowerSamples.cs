/*
 * Gives a name to each sample and an action that opens its screen with made-up data. The warning
 * and function screens go through Open, which first puts a list of marches into the player's data;
 * Log and March build that list, and the quiet sample passes an empty one. The colour and war
 * fever screens are shown directly and leave the stored list as it is.
 */
namespace Crownmere;

/// <summary>Some who march on the city, seen from a high tower and from a low one.</summary>
sealed class WatchtowerSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["WatchTowerWarningUI"] = static () =>
            Open(Log(), static tower => UIMgr.instance.ShowUI("WatchTowerWarningUI", JsonTree.Create("build_idu", tower))),
        ["WatchTowerWarningUI quiet"] = static () =>
            Open([], static tower => UIMgr.instance.ShowUI("WatchTowerWarningUI", JsonTree.Create("build_idu", tower))),
        ["WatchTowerFunctionUI"] = static () => Open(Log(), static _ => UIWatchTowerFunction.Show("attack")),
        ["WatchTowerFunctionUI low"] = static () => Open(Log(), static _ => UIWatchTowerFunction.Show("scout")),
        ["WatchTowerWarningColorUI"] = UIWatchTowerWarningColor.Show,
        ["WarFeverUI"] = static () => UIWarFever.Show(UIWarFever.STATE.NORMAL),
        ["WarFeverUI asks"] = static () => UIWarFever.Show(UIWarFever.STATE.CONFIRM),
    };

    static void Open(List<JsonTree> log, Action<string> show)
    {
        // Stored before the screen is shown, so that one that reads the log while opening finds
        // this list and not an earlier sample's.
        Player.SetSubJsonTreeList("ArmyInfoLog.log", log, true);
        show(City.GetBuildIduById(EnumBuildName.Watchtower));
    }

    static List<JsonTree> Log()
    {
        var heroes = new JsonTree();
        foreach (var id in Heroes.ownHero.GetKeys().Take(3))
            heroes[id] = JsonTree.Create("lv", 34, "star", 3, "quality", 3);
        var attack = March("attack", 2, 340, "name", "Valdemar", "g_name", "OAK", "uidk", "GU_2_523", "head",
            heroes.GetKeys().FirstOrDefault() ?? "",
            "k", Lord.k, "x", Lord.x + 6, "y", Lord.y - 8, "soldier_num", 5420, "soldier_type", new List<string> { "3", "12" },
            "soldier", JsonTree.Create("S3", 4200, "S12", 1220), "hero", heroes, "hero_num", heroes.Count, "have_lord", 2);
        return [attack, March("scout", 1, 95), March("help", 4, 1250, "name", "Wenna", "g_name", Alliance.gid == "" ? "OAK" : "")];
    }

    /// <summary>
    /// The names and values in seen are merged into the march's end and target. The attack, with
    /// 340 left, starts 200 before now and so spans 540.
    /// </summary>
    static JsonTree March(string id, int type, int left, params object[] seen)
    {
        var offensive = JsonTree.Create("end_time", Now + left, "tp", (int)MAP_TP.CITY, "c_k", Lord.k, "c_x", Lord.x, "c_y", Lord.y);
        offensive.Merge(JsonTree.Create(seen));
        return JsonTree.Create("type", type, "time", Now - 200, "marching_id", id, "offensive", offensive);
    }
}

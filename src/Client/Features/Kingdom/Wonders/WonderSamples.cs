/*
 * Opens the screens of wonders with invented records, so that each can be seen in several states.
 * Screens maps a name to an action; the actions call OnMap, Detail, Garrison, Kings or Hold, or a
 * screen's own Show. Cell, Army and Held build the records that these hand over. Times count from
 * Now and most places from the lord's own, so the samples don't grow stale. Hold also writes to
 * the player's data, which the others here don't do themselves.
 */
namespace Crownmere;

/// <summary>Wonders in war and peace, and all that is said about them.</summary>
sealed class WonderSamples : ISamples
{
    /// <summary>
    /// Cell and Held read the type from the wonder's row without a check, so an id given to them
    /// must be in one of the tables that GetWonderCfg searches.
    /// </summary>
    const string Tower = "101", Temple = "201", Fort = "205", Gate = "121", HolyCity = "200";

    /// <summary>
    /// Each read builds a new dictionary, but records are made only when an action runs, so Lord,
    /// Alliance and Now are read at that time.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["WonderCastleUI"] = static () => OnMap("WonderCastleUI", Cell(Tower, isContested: true)),
        ["WonderCastleUI peace"] = static () => OnMap("WonderCastleUI",
            Cell(WonderRules.Throne, isContested: false, holder: "Vespera", gid: "106")),
        ["WonderCastleUI own"] = static () => SiteSamples.Join(static () =>
            OnMap("WonderCastleUI", Cell(Tower, isContested: true, holder: Lord.lordName, gid: Alliance.gid))),
        ["CheckPointUI"] = static () => OnMap("CheckPointUI", Cell(Gate, isContested: true, holder: "Vespera", gid: "106")),
        ["WonderDetailUI"] = static () => Detail(WonderRules.Throne, 1, "is_king", 1, "inConnect", 1),
        ["WonderDetailUI contest"] = static () => Detail(Tower, 1, "status", 1, "pkEndTime", Now + 2700, "show_reward", 1),
        ["WonderDetailUI temple"] = static () => Detail(Temple, 0, "temple_npc", 1, "buff_ids", new List<int> { 4, 5 }, "temple_list",
            JsonTree.Create(Temple, new List<int> { 4, 5, 6 })),
        ["WonderDetailUI fort"] = static () => Detail(Fort, 1),
        ["WonderDetailUI holy city"] = static () => Detail(HolyCity, 1),
        ["WonderDetailUI young"] = static () => Detail(WonderRules.Throne, 0, "show_reward", 1, "nextOpenTime", Now + 2 * Span.Week),
        ["WonderGarrisonUI"] = Garrison,
        ["WonderKingsUI"] = Kings,
        ["WonderRuleUI_new_map"] = static () => UIWonderRule.Show(Tower),
        ["WonderRuleUI_new_map king"] = static () => UIWonderRule.Show(WonderRules.Throne),
        ["WonderRuleUI_new_map temple"] = static () => UIWonderRule.Show(Temple, JsonTree.Create(Temple, new List<int> { 4, 5, 6 })),
        ["WonderRuleUI"] = static () => UIMgr.instance.ShowUI("WonderRuleUI", JsonTree.Create("id", WonderRules.Throne)),
        ["WonderOpenTimeUI"] = static () => UIWonderOpenTime.Show(),
        ["StrongestUnionWonderUI_new_map"] = static () => Hold("StrongestUnionWonderUI_new_map"),
        ["StrongestUnionWonderUI"] = static () => Hold("StrongestUnionWonderUI", withTemples: false),
        ["TempleRewardUI"] = static () => UITempleReward.Show(Temple, 0, 0, null),
    };

    /// <summary>
    /// The place must be the same as in Cell, 4 beyond the lord's both ways, or the screen and its
    /// detail would speak of different cells.
    /// </summary>
    static void OnMap(string screen, JsonTree detail) => CellSamples.OnMap(static _ => true,
        _ => UIMgr.instance.ShowUI(screen, JsonTree.Create("k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4, "detail", detail)));

    /// <summary>
    /// An empty holder means that nobody has won it: the alliance's fields stay empty and
    /// showReward is 1. Both times are given in any case, the contest ending in an hour and a half
    /// and the next one beginning in 26 hours; the state tells which counts.
    /// </summary>
    static JsonTree Cell(string id, bool isContested, string holder = "", string gid = "") => JsonTree.Create(
        "k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4, "tp", (int)MAP_TP.WONDER, "mapWonderDetail", JsonTree.Create(
            "id", id, "type", WorldController.GetWonderCfg(id)!.GetInt("type"), "state", isContested ? 1 : 0, "pkEndTime", Now + 5400,
            "nextOpenTime", Now + 93600, "showReward", holder == "" ? 1 : 0, "kid", Lord.k, "gKid", Lord.k, "name", holder, "gid", gid,
            "gSName", holder == "" ? "" : "EMB", "gFName", holder == "" ? "" : "Emberforge", "gImg", holder == "" ? "" : "BAN6"));

    /// <summary>
    /// The further arguments are names and values in turn, as JsonTree.Create takes them.
    /// </summary>
    static void Detail(string id, int isHeld, params object?[] more)
    {
        var record = JsonTree.Create("k", Lord.k, "x", 262, "y", 518, "nextOpenTime", Now + 93600);
        // Without a holder these fields are missing, and WonderPage falls back to its last hero
        // and the wonder's own picture.
        if (isHeld == 1)
            record.Merge(JsonTree.Create("name", "Vespera", "head", "H8", "gid", "106", "gSName", "EMB", "gName", "Emberforge",
                "gImg", "BAN6", "gKid", Lord.k));
        // Merged last, so that a sample can replace what stands above: "young" puts two weeks in
        // place of the 26 hours.
        record.Merge(JsonTree.Create(more));
        UIMgr.instance.ShowUI("WonderDetailUI", JsonTree.Create("wonderId", id, "data", record, "curKid", Lord.k));
    }

    static void Garrison()
    {
        UIWonderGarrison.Show(Lord.k, Lord.x + 4, Lord.y + 4, int.Parse(Tower));
        // The four armies make 4200 + 1800 + 2400 + 950 = 9350 soldiers, which leaves 2650 of the
        // total of 12000. The player's own is among them, and only Fiora's has an end time.
        var view = JsonTree.Create("k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4, "wonderId", Tower,
            "publisher", Army("GU_2_511", "Kestrin", "H3", 4200, 0),
            "participant", new List<JsonTree> { Army("GU_2_502", "Berengar", "H4", 1800, 0),
                Army(Lord.uidk, Lord.lordName, Lord.head, 2400, 0),
                Army("GU_2_506", "Fiora", "H6", 950, 140) });
        view.SetInt("publisher.total", 12000);
        // The event goes to the window by name, so it waits half a second for the window to open.
        GlobalManager.instance.CallLater(.5f, () => UIMgr.instance.OnEvent("WonderGarrisonUI", nameof(UIWonderGarrison.UpdateUI), view));
    }

    /// <summary>
    /// With nothing left the end time is 0, not Now. All soldiers are of one kind, so the list
    /// agrees with the sum.
    /// </summary>
    static JsonTree Army(string uid, string name, string head, int soldiers, int left) =>
        JsonTree.Create("uid", uid, "name", name, "head", head,
            "sum", soldiers, "endTime", left == 0 ? 0 : Now + left,
            "soldier", new List<JsonTree> { JsonTree.Create("k", "S3", "v", soldiers) });

    static void Kings()
    {
        // The two arrays go together by index, so they need the same length. Osbern comes twice,
        // with different uids, once without a tag.
        var (names, tags) = ((string[])["Osbern", "Thyra", "Osbern", "Leonora"], (string[])["TID", "EMB", "", "FAR"]);
        // Reigns run from the oldest to the latest: the first is dated five weeks back, the fourth
        // 5 - 3 = 2 weeks.
        UIMgr.instance.ShowUI("WonderKingsUI", JsonTree.Create("k", Lord.k,
            "ps", JsonTree.Create("list", names.Select((name, i) => JsonTree.Create(
            "bound", i + 1, "kid", name == "Leonora" ? 3 : Lord.k, "name", name, "g_s_name", tags[i], "t", Now - (5 - i) * Span.Week,
            "head", $"H{i + 2}",
            "uid", $"GU_2_{541 + i}")).ToList())));
    }

    static void Hold(string screen, bool withTemples = true)
    {
        List<JsonTree> held = [Held(WonderRules.Throne, 0), Held(Tower, 1), Held(Gate, 1)];
        if (withTemples)
            held.AddRange([Held("111", 0, "buff_ids", new List<int> { 1, 2 }),
                Held(Temple, 0, "buff_ids", new List<int> { 4, 5 }, "temple_reward_get", 1)]);
        // The list must be in place before the screen opens. It replaces the player's own wonders
        // and stays after the screen is closed.
        Player.SetSubJsonTreeList("group.wonder", held, true);
        UIMgr.instance.ShowUI(screen);
    }

    /// <summary>
    /// Builds one entry of the player's "group.wonder". Only the throne counts as connected, unless
    /// the further pairs, merged last, say otherwise.
    /// </summary>
    static JsonTree Held(string id, int status, params object?[] more)
    {
        var wonder = JsonTree.Create("wonderId", id, "kid", Lord.k, "type", WorldController.GetWonderCfg(id)!.GetInt("type"),
            "status", status,
            "pkEndTime", Now + 5400, "nextOpenTime", Now + 93600, "isOccupy", 1, "inConnect", id == WonderRules.Throne ? 1 : 0);
        wonder.Merge(JsonTree.Create(more));
        return wonder;
    }
}

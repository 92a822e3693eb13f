/*
 * Opens the screens about alliance buildings with invented data, one named sample for each state
 * worth seeing. A sample builds its trees with Site, View or Army and passes them to a window's
 * Show, or opens the window first and delivers them a moment later through Player or
 * UIMgr.OnEvent. Join and View also write to shared state, the player's "group" and the supply
 * troops in WorldMap, and nothing here puts that back afterwards.
 */
using static Crownmere.AllianceRules;

namespace Crownmere;

/// <summary>The buildings of alliances in all their states.</summary>
sealed class SiteSamples : ISamples
{
    public string[] OnlyHere => ["UnionBuildingInfoUI"];

    /// <summary>
    /// The entries run when a sample is opened, so Now and the lord's position are read at that
    /// moment and not when the dictionary is built.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["UnionBuildingUI"] = static () => Join(static () =>
        {
            UIUnionBuilding.Show();
            // The window is opened first, so this arrives as a change to data it already shows.
            GlobalManager.instance.CallLater(.3f, static () => Player.SetSubJsonTree("groupBuildView", Everything, true));
        }),
        ["UnionBuildingUI new"] = static () => Join(static () =>
        {
            UIUnionBuilding.Show();
            // An empty tree has no flags, resources or ore, as for an alliance that has built
            // nothing.
            GlobalManager.instance.CallLater(.3f, static () => Player.SetSubJsonTree("groupBuildView", new(), true));
        }),
        ["UnionBuildingOperationUI"] = static () => OnMap("gid", "999", "createGid", "999", "createGSName", "LAN", "createGName",
            "The Lanternfolk", "gSName", "LAN",
            "gname", "The Lanternfolk", "gImg", "BAN3"),
        ["UnionBuildingOperationUI own"] = static () => OnMap(),
        ["UnionBuildingOperationUI raised"] = static () => OnMap("status", 1, "hp", 2500, "buildLastTime", 700, "clearTime",
            Now + 80000),
        ["UnionBuildingOperationUI burning"] = static () => OnMap("status", 3, "hp", 4100, "burnSpeed", 1, "burnNum", 2, "fixNum",
            1,
            "gid", "999", "gSName", "FOE", "gname", "Night's Own"),
        ["UnionBuildingOperationUI ore"] = static () => CellSamples.OnMap(static _ => true, static _ =>
        {
            // An ore differs from a flag in two places: the cell's tp, and the detail, which goes
            // under mapGroupOreDetail instead of mapFlagDetail.
            var cell = Place;
            cell["tp"] = (int)MAP_TP.GUIDE_RES;
            UIUnionBuildingOperation.Show(cell,
                JsonTree.Create("k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4, "mapGroupOreDetail", JsonTree.Create("lv", 2)));
        }),
        ["UnionBuildingBuildUI"] = static () => Raise(true),
        ["UnionBuildingBuildUI empty"] = static () => Raise(false),
        ["UnionBuildGarrisonUI"] = static () =>
        {
            UIUnionBuildGarrison.Show((int)MAP_TP.GUILD_BASE, Place, JsonTree.Create("buildId", Base, "createGSName", "OAK"));
            Tell(View(FlagState.FLAG_STATE_NORMAL, true));
        },
        ["UnionFortressDetailUI"] = static () => Detail(FlagState.FLAG_STATE_NORMAL),
        ["UnionFortressDetailUI burning"] = static () => Detail(FlagState.FLAG_STATE_FIRE),
        ["UnionFortressDetailUI damaged"] = static () => Detail(FlagState.FLAG_STATE_DAMAGE),
        ["DeleteUnionFlagUI"] = UIDeleteUnionFlag.Show,
        ["UnionBuildingInfoUI"] = static () => UIUnionBuildingInfo.Show((int)MAP_TP.GUILD_FLAG,
            Site(Flag, MAP_TP.GUILD_FLAG, FlagState.FLAG_STATE_NORMAL, 6000)),
        ["UnionResourceItemUI"] = static () => UIUnionResourceItem.Show((int)enItemType.UNION_BUILD_HP, 3200, 6000, Lord.k,
            Lord.x, Lord.y, 0),
        ["SpeedUnionBuildingUI"] = static () => Hurry(JsonTree.Create("status", 1, "buildLastTime", 900)),
        ["SpeedUnionBuildingUI fire"] = static () => Hurry(JsonTree.Create("status", 3, "burnSpeed", 2)),
        ["BuildingUnionResMessageBox"] = static () => UIBuildingUnionResMessageBox.Show(null, "90", "180"),
    };

    /// <summary>All kinds of buildings, in many states.</summary>
    static JsonTree Everything => JsonTree.Create("totalFlag", 5, "flag", new List<JsonTree>
    {
        Site(Base, MAP_TP.GUILD_BASE, FlagState.FLAG_STATE_NORMAL, 20000), Site(Flag, MAP_TP.GUILD_FLAG,
            FlagState.FLAG_STATE_BUILDING, 2500),
        Site(Flag, MAP_TP.GUILD_FLAG, FlagState.FLAG_STATE_NORMAL, 6000), Site(Flag, MAP_TP.GUILD_FLAG, FlagState.FLAG_STATE_FIRE, 4100),
        Site(Flag, MAP_TP.GUILD_FLAG, FlagState.FLAG_STATE_DAMAGE, 900), Site(Flag, MAP_TP.GUILD_FLAG,
            FlagState.FLAG_STATE_NORMAL, 6000, isActive: false),
    }, "resources", new List<JsonTree> { Site("UB3", MAP_TP.RES, FlagState.FLAG_STATE_CAN_COLLECT, 6000) },
        "groupOre", new List<JsonTree> { JsonTree.Create("k", 2, "x", 65, "y", 147, "lv", 2) });

    /// <summary>
    /// The base has 20000 maxHp and other buildings 6000, so hp should stay within that: 4100 makes
    /// a flag about two thirds whole. An active building has isActivity 2, an inactive one 1. The
    /// place is the same for all of them.
    /// </summary>
    static JsonTree Site(string id, MAP_TP kind, FlagState state, int hp, bool isActive = true) => JsonTree.Create("buildId", id,
        "mapTp", (int)kind, "k", 2, "x", 71, "y", 155,
        "status", (int)state, "hp", hp, "maxHp", id == Base ? 20000 : 6000, "isActivity", isActive ? 2 : 1, "marginNum", 184200);

    /// <summary>
    /// Each read builds a new tree, so callers can add keys to theirs without touching another's.
    /// It lies four cells from the lord on both axes, and the literal Lord.x + 4 and Lord.y + 4
    /// elsewhere must stay in step with it.
    /// </summary>
    static JsonTree Place => JsonTree.Create("k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4);

    /// <summary>Nobody else has anything to build.</summary>
    internal static void Join(Action open)
    {
        // A player who already has an alliance keeps it; otherwise one is made up, so that the
        // samples can read its id and name.
        if (!Alliance.isJoinUnion)
            Player.SetSubJsonTree("group", JsonTree.Create("gid", "101", "g_s_name", "WOG", "g_name", "Watchers of the Gate",
                "g_img", "BAN1", "status", 8, "member", 9), false);
        open();
    }

    /// <summary>Shows a flag of the player's alliance beside his city, with some of what is said about it changed.</summary>
    static void OnMap(params object?[] changes) => Join(() => CellSamples.OnMap(static _ => true, _ =>
    {
        // This runs inside Join because the detail below copies the alliance's id, image and
        // names.
        var cell = Place;
        var detail = JsonTree.Create("buildId", Flag, "hp", 6000, "maxHp", 6000, "status", 2, "isActivity", 2, "gImg", Alliance.gImg);
        foreach (var side in (string[])["gid", "createGid"])
            detail[side] = Alliance.gid;
        foreach (var (tag, name) in new[] { ("gSName", "gname"), ("createGSName", "createGName") })
            (detail[tag], detail[name]) = (Player.GetString("group.g_s_name"), Alliance.gname);
        // Merged last, so that changes win over the defaults. The burning sample replaces gid,
        // gSName and gname but not createGid, which gives a flag held by one alliance and created
        // by another.
        detail.Merge(JsonTree.Create(changes));
        cell["tp"] = (int)MAP_TP.GUILD_FLAG;
        UIUnionBuildingOperation.Show(cell,
            JsonTree.Create("k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4, "tp", (int)MAP_TP.GUILD_FLAG, "mapFlagDetail", detail));
    }));

    static void Raise(bool isWorkedOn)
    {
        UIUnionBuildingBuild.ShowKXY((int)MAP_TP.GUILD_FLAG, Flag, Lord.k, Lord.x + 4, Lord.y + 4);
        Tell(View(FlagState.FLAG_STATE_BUILDING, isWorkedOn));
    }

    static void Detail(FlagState state)
    {
        var cell = Place;
        cell.Merge(JsonTree.Create("tp", (int)MAP_TP.GUILD_FLAG, "buildId", Flag, "mapCellData", Place,
            "mapDetail", JsonTree.Create("buildId", Flag, "gImg", "BAN5")));
        UIUnionFortressDetail.Show(cell);
        // Show receives just the cell; the state follows in this event, once the window is there
        // to take it.
        GlobalManager.instance.CallLater(.1f,
            () => UIMgr.instance.OnEvent("UnionFortressDetailUI", nameof(UIUnionFortressDetail.UpdateView), View(state, false)));
    }

    static void Hurry(JsonTree state)
    {
        // Adds the common part to the caller's tree, which already holds the status and its time
        // or burning speed.
        state.Merge(JsonTree.Create("buildId", Flag, "hp", 2400, "maxHp", 6000));
        UISpeedUnionBuilding.Show((int)MAP_TP.GUILD_FLAG, Place, JsonTree.Create("mapFlagDetail", state));
    }

    /// <summary>As when the server tells of it.</summary>
    static void Tell(JsonTree view) => GlobalManager.instance.CallLater(.1f, () =>
    {
        // Both windows are addressed because Raise and the garrison sample share this method,
        // though each opens a different one. The view was built before the delay, so its times
        // count from the call.
        UIMgr.instance.OnEvent("UnionBuildingBuildUI", nameof(UIUnionBuildingBuild.RefershData), view);
        UIMgr.instance.OnEvent("UnionBuildGarrisonUI", nameof(UIUnionBuildGarrison.UpdateUI), view);
    });

    static JsonTree View(FlagState state, bool isWorkedOn)
    {
        // Two separate trees: view carries the k, x and y that SiteArmies takes as its place, and
        // site becomes the flagInfo beneath it.
        var (view, site) = (Place, Place);
        // Only the fields that fit the state are filled: burnSpeed is 1 in a fire and otherwise 0,
        // and buildLastTime is 640 only while somebody is building. Any state but normal has 2600
        // of 6000 hp.
        site.Merge(JsonTree.Create("buildId", Flag, "status", (int)state, "isActivity", 2,
            "hp", state == FlagState.FLAG_STATE_NORMAL ? 6000 : 2600, "maxHp", 6000,
            "mapTp", (int)MAP_TP.GUILD_FLAG, "buildLastTime", isWorkedOn && state == FlagState.FLAG_STATE_BUILDING ? 640 : 0,
            "burnSpeed", state == FlagState.FLAG_STATE_FIRE ? 1 : 0, "firstFinishTime", 1));
        view["flagInfo"] = site;
        // Without a publisher SiteArmies has no Leader, and its list of armies is empty.
        if (!isWorkedOn)
            return view;
        view["publisher"] = Army("GU_2_511", "Kestrin", "H3", 500, 0);
        view.SetInt("publisher.total", 12000);
        // A supply by the leader himself, with the same uid. SiteArmies.Total adds it to his room,
        // 12000 + 900 = 12900, and Sum becomes 500 + 480 + 350 + 420 + 900 = 2650.
        var more = Army("GU_2_511", "Kestrin", "H3", 900, 140);
        more.Merge(JsonTree.Create("isFillSoldier", 1, "eTime", more.GetInt("endTime"),
            "formation", JsonTree.Create("soldier", more["soldier"])));
        // Supplies aren't part of the view: SiteArmies fetches them from WorldMap by k, x and y,
        // so this place must match the view's.
        WorldMap.UpdateSupplyTroops(Lord.k, Lord.x + 4, Lord.y + 4, [more]);
        // One army has arrived and two are on their way. The one under Lord.uidk makes IsJoined
        // true while somebody else leads.
        view["participant"] = new List<JsonTree>
        {
            Army("GU_2_502", "Berengar", "H4", 480, 0), Army(Lord.uidk, Lord.lordName, Lord.head, 350, 95), Army("GU_2_506",
                "Fiora", "H6", 420, 45),
        };
        return view;
    }

    /// <summary>
    /// With left at 0 the army is there: its endTime is past, and it arrived as many seconds ago as
    /// it has soldiers, 480 for Berengar. Otherwise it arrives in left seconds, and a
    /// MarchArriveTime of 0 means it has earned nothing yet.
    /// </summary>
    static JsonTree Army(string uid, string name, string head, int soldiers, int left) => JsonTree.Create("uid", uid,
        "name", name, "head", head, "sum", soldiers,
        "endTime", left == 0 ? 0 : Now + left, "MarchArriveTime", left == 0 ? Now - soldiers : 0,
        "soldier", new List<JsonTree> { JsonTree.Create("k", "S3", "v", soldiers) });
}

namespace Crownmere;

/// <remarks>
/// The buildings of alliances on the map: who builds, guards, mends or burns them. What is known of each is kept here, and the open screens
/// are told of changes.
/// </remarks>
public sealed partial class WorldController
{
    const string RaisingScreen = "UnionBuildingBuildUI", GarrisonScreen = "UnionBuildGarrisonUI", FortressScreen = "UnionFortressDetailUI";

    /// <summary>Windows that are about one building.</summary>
    static readonly string[] s_siteScreens =
        [RaisingScreen, GarrisonScreen, FortressScreen, "UnionResourceItemUI", "UnionBuildingOperationUI"];

    /// <summary>The goods of players and then those of alliances, from 1 on.</summary>
    const string Goods = "RWSIGDRWSIGD";

    const int FirstOfAlliance = 7;

    /// <summary>What the server told of each building last, by <see cref="GetUnionBuildingDataKey"/>.</summary>
    public JsonTree union_building_info { get; } = new();

    /// <summary>The alliance has just begun to build, and the list of its buildings is on its way.</summary>
    public bool IsBuildingGUILD_BASE { get; set; }

    public static string GetUnionBuildingDataKey(int k, int x, int y) => $"{k}_{x}_{y}";

    /// <summary>The letter of a kind of goods, as pictures are called; "" for none.</summary>
    public static string GetResIcon(int type) => type >= 1 && type <= Goods.Length ? Goods.Substring(type - 1, 1) : "";

    /// <summary>Whether goods belong to the alliance.</summary>
    public static bool IsUnionRes(int resType) => resType >= FirstOfAlliance && resType <= Goods.Length;

    public static string GetUnionResId(string res) => res == "Score" ? "POINT_U" : res;

    /// <summary>All soldiers in a building, the leader's and those of the others.</summary>
    public static long GetPublisherParticipantSoliderCount(JsonTree? info) => info is null ? 0 // sic
        : info.GetSubJsonTreeList("participant").Append(info.GetSubJsonTree("publisher"))
            .Sum(static army => army?.GetSubJsonTree("soldier") is { } soldiers ? soldiers.GetKeys().Sum(id => soldiers.GetInt64(id)) : 0);

    /// <summary>Asks for everything about a building.</summary>
    public void REQ_GROUP_BUILD_VIEW(int k, int x, int y) => SendToBuilding(ZemMsgNo.REQ_GROUP_BUILD_VIEW, k, x, y);

    /// <summary>Sends an ally's troops home.</summary>
    public void REQ_GROUP_BUILD_REPATRIATE(int k, int x, int y, string uid) =>
        SendToBuilding(ZemMsgNo.REQ_GROUP_BUILD_REPATRIATE, k, x, y, "uid", uid);

    /// <summary>Sends all troops home.</summary>
    public void REQ_GROUP_BUILD_DISMISS(int k, int x, int y) => SendToBuilding(ZemMsgNo.REQ_GROUP_BUILD_DISMISS, k, x, y);

    /// <summary>Calls the player's own troops back.</summary>
    public void REQ_GROUP_BUILD_BACK(int k, int x, int y) => SendToBuilding(ZemMsgNo.REQ_GROUP_BUILD_BACK, k, x, y);

    /// <summary>Mends a building with items.</summary>
    /// <param name="k">The building.</param>
    /// <param name="x">The building.</param>
    /// <param name="y">The building.</param>
    /// <param name="itemId">What it is mended with.</param>
    /// <param name="num">How many.</param>
    /// <param name="cb">Gets the building's new state.</param>
    public void REQ_GROUP_BUILD_ADD_HP(int k, int x, int y, string itemId, int num, UIEventCallback? cb)
    {
        if (cb is not null)
            gameObject.GetComponent<ZemMsgDispatch>()?.RegisterHandlerOnce(ZemMsgNo.ACK_GROUP_BUILD_STATUS_INFO, this, e => cb(e.ps));
        SendToBuilding(ZemMsgNo.REQ_GROUP_BUILD_ADD_HP, k, x, y, "itemId", itemId, "num", num);
    }

    /// <summary>Has a building pulled down, once the player has confirmed it.</summary>
    /// <param name="k">The building.</param>
    /// <param name="x">The building.</param>
    /// <param name="y">The building.</param>
    /// <param name="then">Called when he has.</param>
    public void DestoryUnionBuilding(int k, int x, int y, Action? then = null) => // sic
        UIMgr.instance.ShowOKCancelMessageBox("clanBuild_tips_4", () =>
        {
            SendToBuilding(ZemMsgNo.REQ_GROUP_BUILD_REMOVE, k, x, y);
            then?.Invoke();
        });

    /// <summary>Has all that the alliance has built pulled down, once its leader has confirmed it.</summary>
    public static void CleanAllBuild() =>
        UIMgr.instance.ShowOKCancelMessageBox("union_sites_end", static () => Ask("GroupAction.delAllGroupBuild"));

    /// <summary>Lets a building stand that was to be pulled down.</summary>
    public void ReqRecallGroupBuildRemove(int k, int x, int y) => SendToBuilding(ZemMsgNo.REQ_RECALL_GROUP_BUILD_REMOVE, k, x, y);

    public void ReqGroupBuildQuick(int k, int x, int y, string itemId) =>
        SendToBuilding(ZemMsgNo.REQ_GROUP_BUILD_QUICK, k, x, y, "itemId", itemId);

    /// <summary>Feeds the fire in a building that was taken from others, with an item.</summary>
    public void ReqGroupBuildBurnQuick(int k, int x, int y, string itemId) =>
        SendToBuilding(ZemMsgNo.REQ_GROUP_BUILD_BURN_QUICK, k, x, y, "itemId", itemId);

    /// <summary>Asks what the alliance has in store.</summary>
    public static void REQ_Union_Res(UIEventCallback? cb) => Ask("GroupAction.getWarehouseRes", then: cb);

    void ListenToBuildings(ZemMsgDispatch dispatch)
    {
        dispatch.RegisterHandler(ZemMsgNo.ACK_GROUP_BUILD_VIEW, this, OnACK_GROUP_BUILD_VIEW);
        dispatch.RegisterHandler(ZemMsgNo.ACK_GROUP_BUILD_DATA_SYNC, this, OnACK_GROUP_BUILD_DATA_SYNC);
        dispatch.RegisterHandler(ZemMsgNo.ACK_GROUP_BUILD_DEL_MARCH, this, OnACK_GROUP_BUILD_DEL_MARCH);
        dispatch.RegisterHandler(ZemMsgNo.ACK_GROUP_BUILD_STATUS_INFO, this, OnACK_GROUP_BUILD_STATUS_INFO);
        dispatch.RegisterHandler(ZemMsgNo.ACK_GROUP_BUILD_SUCCESS, this, OnACK_GROUP_BUILD_SUCCESS);
        dispatch.RegisterHandler(ZemMsgNo.ACK_GROUP_BUILD_REMOVE, this, OnACK_GROUP_BUILD_REMOVE);
        dispatch.RegisterHandler(ZemMsgNo.ACK_FILL_SOLDIER, this, OnACK_FILL_SOLDIER);
        dispatch.RegisterHandler(ZemMsgNo.ACK_WONDER_VIEW, this, OnWonderView);
    }

    void OnACK_GROUP_BUILD_VIEW(XEvent e)
    {
        union_building_info[BuildingKey(e.ps)] = e.ps;
        UIMgr.instance.OnEvent(FortressScreen, "UpdateView", e.ps);
        TellOfBuilding(e.ps);
    }

    /// <summary>More troops have come, or the building's state has changed.</summary>
    void OnACK_GROUP_BUILD_DATA_SYNC(XEvent e) => Change(e.ps, troops => [.. troops, .. e.ps.GetSubJsonTreeList("participant")]);

    /// <summary>An ally's troops have left; of several the last ones.</summary>
    void OnACK_GROUP_BUILD_DEL_MARCH(XEvent e) => Change(e.ps, troops =>
    {
        var gone = troops.FindLastIndex(army => army.GetString("uid") == e.ps.GetString("uid"));
        return [.. troops.Where((_, i) => i != gone)];
    });

    static void OnACK_GROUP_BUILD_STATUS_INFO(XEvent e) => UIMgr.instance.OnEvent(FortressScreen, "UpdateView1154", e.ps);

    /// <summary>The building was begun; its screen takes the place of that for choosing where.</summary>
    void OnACK_GROUP_BUILD_SUCCESS(XEvent e)
    {
        var kind = e.ps.GetInt("mapTp") is not 0 and var told ? told : (int)MAP_TP.GUILD_FLAG;
        IsBuildingGUILD_BASE = true;
        // From then on the alliance's buildings themselves tell whether it has a base, also when that is gone again.
        Alliance.RequestUnionBuildingData(_ => IsBuildingGUILD_BASE = false);
        UITerritoryBuilding.CloseView();
        UIUnionBuildingBuild.ShowKXY(kind, e.ps.GetString("buildId"), e.ps.GetInt("k"), e.ps.GetInt("x"), e.ps.GetInt("y"));
    }

    /// <summary>A building is gone, and with it go the windows about it. Whoever looks at one reads why.</summary>
    void OnACK_GROUP_BUILD_REMOVE(XEvent e)
    {
        var place = BuildingKey(e.ps);
        union_building_info.Remove(place);
        Alliance.RequestUnionBuildingData(static _ => { });
        var left = Array.FindAll(s_siteScreens, screen => UIMgr.instance.GetUI(screen)?.GetComponent<XUI>()?.viewData is { } view
            && BuildingKey(view.GetSubJsonTree("data") ?? view) == place);
        foreach (var screen in left)
            UIMgr.instance.CloseUI(screen);
        if (left.Length > 0)
            UIMgr.instance.ShowMessage("union_site_gone");
    }

    /// <summary>Changes what is known of a building. One that nobody has looked at is passed over.</summary>
    void Change(JsonTree news, Func<List<JsonTree>, List<JsonTree>> change)
    {
        if (union_building_info.GetSubJsonTree(BuildingKey(news)) is not { } building)
            return;
        building["participant"] = change(building.GetSubJsonTreeList("participant"));
        foreach (var part in (string[])["flagInfo", "groupResourceInfo"])
            if (news.GetSubJsonTree(part) is { Count: > 0 } state)
                building[part] = state;
        TellOfBuilding(building);
    }

    static void TellOfBuilding(JsonTree building)
    {
        UIMgr.instance.OnEvent(RaisingScreen, "RefershData", building); // sic
        UIMgr.instance.OnEvent(GarrisonScreen, "UpdateUI", building);
    }

    static string BuildingKey(JsonTree news) => GetUnionBuildingDataKey(news.GetInt("k"), news.GetInt("x"), news.GetInt("y"));

    void SendToBuilding(short number, int k, int x, int y, params object?[] more)
    {
        var message = JsonTree.Create("k", k, "x", x, "y", y);
        message.Merge(JsonTree.Create(more));
        Socket?.SendMsg(number, message);
    }
}

namespace Crownmere;

/// <remarks>Sends marches out and calls them back.</remarks>
public sealed partial class WorldController
{
    const string NeedsBridge = "msg_reach_failed", OtherKingdom = "Maincity_305";

    const string RoadBlocked = "msg_road_blocked";

    /// <summary>Marches that bring soldiers to those who hold a place.</summary>
    static readonly MARCH_TP[] s_garrisons = [MARCH_TP.MARCH_TP_HELP, MARCH_TP.MARCH_TP_MASS_JOIN, MARCH_TP.MARCH_TP_DEF];

    /// <summary>Where a player who is at peace may do nothing hostile.</summary>
    static readonly MARCH_TP[] s_hostile =
        [MARCH_TP.MARCH_TP_SCOUT, MARCH_TP.MARCH_TP_ATK_PLAYER, MARCH_TP.MARCH_TP_MASS_PUBLISH, MARCH_TP.MARCH_TP_MASS_JOIN];

    /// <summary>Whether a place lies in the player's own kingdom. Armies never leave it.</summary>
    public static bool CheckIsSameKingdom(int k, bool needTip)
    {
        if (k != Lord.k && needTip)
            UIMgr.instance.ShowMessage(OtherKingdom);
        return k == Lord.k;
    }

    /// <summary>Whether a cell lies behind a closed bridge, where no army goes.</summary>
    public bool IsOutOfReach(int x, int y) => GlobalManager.IS_NEW_MAP && closeIsland.Contains(MapMgr.instance.GetIslandId(x, y));

    /// <summary>Whether the way to a cell is open. If not, the map shows the bridge that blocks it.</summary>
    public bool CheckCanMarch(int x, int y)
    {
        if (!IsOutOfReach(x, y))
            return true;
        var (bridgeX, bridgeY) = GetBlockCheckPoint((Player.GetInt("x"), Player.GetInt("y")), (x, y));
        UIWorldMap.ShowAndMove(bridgeX, bridgeY, k: Lord.k);
        UIMgr.instance.ShowMessage(NeedsBridge);
        return false;
    }

    /// <summary>
    /// Whether a march may go to a cell of the ancient realm, whose temples stand on islands of their own. Elsewhere it may.
    /// </summary>
    /// <param name="x">The cell.</param>
    /// <param name="y">The cell.</param>
    /// <param name="marchTp">What it shall do there.</param>
    /// <param name="showTips">Tells the player why not.</param>
    /// <param name="wonder">The wonder that stands there; "" for none.</param>
    public bool CheckCanMarchTemple(int x, int y, MARCH_TP marchTp, bool showTips = true, string wonder = "")
    {
        if (!GlobalManager.IS_ANCIENT)
            return true;
        var (own, there) = (MapMgr.instance.GetIslandId(Lord.x, Lord.y), MapMgr.instance.GetIslandId(x, y));
        var reason = WhyNot();
        if (reason != "" && showTips)
            UIMgr.instance.ShowMessage(reason);
        return reason == "";

        string WhyNot()
        {
            if (wonder == "" && own != there)
                return IsTempleIsland(own) || IsTempleIsland(there) ? RoadBlocked : "";
            if (wonder == "")
                return IsTempleIsland(own) && IsAttack(marchTp) ? "msg_ban_attack" : "";
            if (GetWonderCfg(wonder)?.GetEnum<WonderType>("type") is not (WonderType.Temple or WonderType.TypeAncientTemple))
                return IsTempleIsland(own) ? RoadBlocked : "";
            var isHostile = IsAttack(marchTp) || s_garrisons.Contains(marchTp);
            return isHostile && own != there && IsTempleIsland(there) ? "msg_temple_tips2" : "";
        }

        static bool IsTempleIsland(int island) => island is >= 46 and <= 49;

        static bool IsAttack(MARCH_TP kind) =>
            kind is MARCH_TP.MARCH_TP_SCOUT or MARCH_TP.MARCH_TP_ATK_PLAYER or MARCH_TP.MARCH_TP_MASS_PUBLISH;
    }

    /// <summary>
    /// Whom the player saw on a cell: as the server told the page from which he marches, or else as the map has it. "" stands for nobody,
    /// and for what he wants whoever holds it, such as a wonder.
    /// </summary>
    /// <param name="cell">Its place, and what the page knows of it.</param>
    /// <param name="kind">What he saw there.</param>
    internal string HolderOf(JsonTree cell, MAP_TP kind)
    {
        if (kind is not (MAP_TP.CITY or MAP_TP.HOLD or MAP_TP.RES))
            return "";
        var seen = cell.GetSubJsonTree("mapCityDetail") ?? cell.GetSubJsonTree("mapResDetail") ?? GetMapGridData(Key(cell));
        return seen?.GetString("uid") ?? "";
    }

    /// <summary>Sends an army out. A player at peace is asked first whether he means it.</summary>
    /// <param name="march">Where, and what it shall do there.</param>
    /// <param name="cb">Called when the army has left.</param>
    public void ReqMarchOut(MarchOrder march, Action? cb = null)
    {
        if (!CheckIsSameKingdom(march.K, true))
            return;
        var cell = GetMapGridData(march.K, march.X, march.Y);
        if (MarchRules.IsTaken(march.Kind, march.Shown, cell?.GetString("uid") ?? ""))
            UIMgr.instance.ShowMessage("march_taken");
        else if (march.MassId != "" || !Buffs.IsPeaceState())
            DoReqMarchOut(march, cb);
        else if (cell?.GetEnum<MAP_TP>("tp") == MAP_TP.CITY && cell.GetInt("info.peace") == 0 && march.Kind == MARCH_TP.MARCH_TP_TRANSPORT)
            UIMgr.instance.ShowMessage("msg_transport_rule");
        else if (BreaksPeace(cell, march.Kind))
            UIMgr.instance.ShowOKCancelMessageBox("notice_paix_limite_02", () => DoReqMarchOut(march, cb));
        else
            DoReqMarchOut(march, cb);
    }

    /// <summary>Calls those home who gather.</summary>
    public void ReqMarchBackCollet(int k, int x, int y, string marchId) =>
        CallHome(ZemMsgNo.REQ_MARCH_BACK_COLLECT, k, x, y, marchId); // sic

    /// <summary>Calls home a camp on open land.</summary>
    public void ReqMarchBackOccupy(int k, int x, int y, string marchId) => CallHome(ZemMsgNo.REQ_MARCH_BACK_OCCUPY, k, x, y, marchId);

    /// <summary>Calls those home who stand by an ally.</summary>
    public void ReqMarchBackHelp(int k, int x, int y, string marchId) => CallHome(ZemMsgNo.REQ_MARCH_BACK_HELP, k, x, y, marchId);

    /// <summary>Calls a garrison home.</summary>
    public void ReqMarchBackGarrison(int k, int x, int y, string marchId) => CallHome(ZemMsgNo.REQ_MARCH_BACK_GARRISON, k, x, y, marchId);

    /// <summary>Shortens the rest of a march's way with an item.</summary>
    /// <param name="massId">The rally that the march leads; "" for none.</param>
    public void ReqMarchQuick(string marchId, string itemId, string massId)
    {
        var request = JsonTree.Create("mId", marchId, "itemId", itemId);
        if (massId != "")
            request["massId"] = massId;
        Bag.PayWithHallow(itemId, request, "hallowId");
        Socket?.SendMsg(ZemMsgNo.REQ_MARCH_QUICK, request);
    }

    /// <summary>Lets a march turn back on its way.</summary>
    public void ReqMarchRecall(string marchId, string itemId) =>
        Socket?.SendMsg(ZemMsgNo.REQ_MARCH_RECALL, JsonTree.Create("mId", marchId, "itemId", itemId));

    /// <summary>Lets an army on its way carry an emoji.</summary>
    public void RequestSetMarchEmoji(string marchId, string id)
    {
        Socket?.SendMsg(ZemMsgNo.REQ_MARCH_SET_EMOJI, JsonTree.Create("marchId", marchId, "id", id));
        // It may have come home while the player read what that costs.
        if (GetMyMarchData(marchId) is not null)
            UIMgr.instance.ShowMessage("emoji_succes");
    }

    void CallHome(short number, int k, int x, int y, string marchId) =>
        Socket?.SendMsg(number, JsonTree.Create("k", k, "x", x, "y", y, "marchId", marchId));

    void DoReqMarchOut(MarchOrder march, Action? cb)
    {
        if (cb is not null)
            gameObject.GetComponent<ZemMsgDispatch>()?.RegisterHandlerOnce(ZemMsgNo.ACK_MARCH_QUEUE_INFO, this, _ => cb());
        Socket?.SendMsg(ZemMsgNo.REQ_MARCH_OUT, march.ToTree());
        UIMgr.instance.PlaySound("sound/GO_jd");
        GuideManager.Tell("MarchOut", $"{march.Kind}");
    }

    /// <param name="cell">Null when the map hasn't shown it yet, as when an ally calls for help from far away.</param>
    /// <param name="kind">What the army shall do there.</param>
    static bool BreaksPeace(JsonTree? cell, MARCH_TP kind) => cell?.GetEnum<MAP_TP>("tp") switch
    {
        null => s_hostile.Contains(kind) || kind is MARCH_TP.MARCH_TP_HELP or MARCH_TP.MARCH_TP_GARRISON,
        MAP_TP.CITY => cell.GetInt("info.peace") == 0,
        MAP_TP.HOLD or MAP_TP.WONDER => true,
        MAP_TP.RES => kind is not (MARCH_TP.MARCH_TP_GUILD_BUILD or MARCH_TP.MARCH_TP_BUILD_PUBLISH)
            && cell.GetString("info.buildId") == "" && cell.GetString("uid") != "",
        MAP_TP.GUILD_BASE or MAP_TP.GUILD_FLAG => s_hostile.Contains(kind)
            || kind == MARCH_TP.MARCH_TP_DEF && cell.GetString("createGid") != Alliance.gid,
        _ => false,
    };

    /// <summary>The bridge that leads from the island of one cell to that of another, else the one with the shortest way over it.</summary>
    (int X, int Y) GetBlockCheckPoint((int X, int Y) from, (int X, int Y) to)
    {
        int[] islands = [MapMgr.instance.GetIslandId(from.X, from.Y), MapMgr.instance.GetIslandId(to.X, to.Y)];
        var bridges =
            (GetWonderCoordinateByMapId() ?? JsonTree.Empty).Where(static row => row.Value is JsonTree wonder && IsCheckPoint(wonder))
            .Select(static row => (Id: int.Parse(row.Key), Row: (JsonTree)row.Value!))
            .ToList();
        var direct = bridges.Find(bridge =>
            islands.Order().SequenceEqual(new[] { bridge.Row.GetInt("belong.0"), bridge.Row.GetInt("belong.1") }.Order()));
        if (direct.Row is not null)
            return Place(direct.Row);
        return bridges.Where(bridge => Alliance.gid == "" || CheckPointDic.GetValueOrDefault(bridge.Id)?.GetString("gid") != Alliance.gid)
            .Select(static bridge => Place(bridge.Row)).Where(place => place != to)
            .OrderBy(place => Way(place, from) + Way(place, to)).FirstOrDefault();

        static (int X, int Y) Place(JsonTree row) => (row.GetInt("pos.x"), row.GetInt("pos.y"));

        static float Way((int X, int Y) one, (int X, int Y) other) => Vector2.Distance(new(one.X, one.Y), new(other.X, other.Y));
    }
}

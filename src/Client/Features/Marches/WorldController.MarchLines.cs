namespace Crownmere;

/// <remarks>All marches that cross the part of the map that the player looks at: his own and those of others.</remarks>
public sealed partial class WorldController
{
    /// <summary>Each march by its id.</summary>
    public JsonTree marchInfoList { get; } = new();

    /// <summary>Whether a march crosses what is in view.</summary>
    /// <param name="posZList">The areas of the map on its way.</param>
    public bool IsMarchLineOnView(List<JsonTree> posZList) => posZList.Exists(area =>
    {
        var (x, y) = (area.GetInt("x"), area.GetInt("y"));
        return x >= viewMinAreaX && x <= viewMaxAreaX && y >= viewMinAreaY && y <= viewMaxAreaY;
    });

    /// <summary>
    /// Whether somebody whom the watchtower has seen is on his way to the player's castle, and the player is to be warned of it.
    /// </summary>
    /// <param name="isAtk">A scout or an attack is among them.</param>
    public bool GetMarchInfoTargetToSelf(out bool isAtk)
    {
        var kinds = marchInfoList.Values.OfType<JsonTree>()
            .Where(static march => march.GetEnum<MarchTo>("to") is not (MarchTo.MARCH_TO_END or MarchTo.MARCH_TO_BACK)
            && march.GetInt("endTime") > Now && (march.GetInt("endPosX"), march.GetInt("endPosY")) == (Lord.x, Lord.y)
            && !WatchTower.IsIgnoreAttackAlert(march.GetString("id"))
            && WatchTowerController.GetArmyInfoLogByMarchId(march.GetString("id")) is { } seen && seen.GetInt("offensive.end_time") > Now
            && !WatchTowerController.CheckAtkNum(seen, WatchTowerController.AlertLimit))
            .Select(static march => march.GetEnum<MARCH_TP>("tp")).ToList();
        isAtk = kinds.Exists(static kind => kind is MARCH_TP.MARCH_TP_SCOUT or MARCH_TP.MARCH_TP_ATK_PLAYER);
        return kinds.Count > 0;
    }

    void OnGetMapMarchList(XEvent e)
    {
        marchInfoList.Clear();
        var marches = e.ps.GetSubJsonTreeList("marchInfo");
        if (!IsOfThisKingdom(marches, ZemMsgNo.ACK_MAP_MARCH_LIST))
            return;
        foreach (var march in marches.Where(march =>
            ConcernsPlayer(march) && IsMarchLineOnView(march.GetSubJsonTreeList("posZList")) && IsWanted(march)))
            marchInfoList[march.GetString("id")] = march;
        UIMgr.instance.OnEvent(WorldMapUI, "OnUpdateMarchInfo");
    }

    void OnSyncMarchList(XEvent e)
    {
        var marches = e.ps.GetSubJsonTreeList("marchInfo");
        foreach (var march in marches)
        {
            UIMgr.instance.OnEvent("ArmyMarchDetailUI", nameof(UIArmyMarchDetail.OnLine), march);
            UIMgr.instance.OnEvent("SpeedMarchUI", nameof(UISpeedMarch.OnLine), march);
        }
        // With the map closed nobody looks; it begins with a full list when it opens.
        if (!UIMgr.instance.IsUIActive(WorldMapUI))
            return;
        if (!IsOfThisKingdom(marches, ZemMsgNo.ACK_MAP_MARCH_SYNC))
            return;
        foreach (var march in marches)
        {
            if (march.GetEnum<MarchTo>("to") == MarchTo.MARCH_TO_END)
                marchInfoList.Remove(march.GetString("id"));
            else if (IsWanted(march))
                marchInfoList[march.GetString("id")] = march;
        }
        UIMgr.instance.eventService.FireEvent("OnSyncMarchList", marchInfoList);
        UIMgr.instance.OnEvent(WorldMapUI, "OnUpdateMarchInfo");
        UIMgr.instance.OnEvent("UnionBuildingBuildUI", "UpdateMarchInfo", marches);
        UIMgr.instance.OnEvent("UnionBuildGarrisonUI", "UpdateMarchInfo", marches);
    }

    /// <summary>A list that was on its way when the player turned to another kingdom is dropped.</summary>
    bool IsOfThisKingdom(List<JsonTree> marches, int number)
    {
        var here = Player.GetInt("k");
        var kid = marches is [var first, ..] ? first.GetInt("kid") : here;
        if (kid == here)
            return true;
        GlobalManager.Log($"数据包k与当前k不同，丢弃 {number}{kid} , {here}");
        return false;
    }

    /// <summary>Rebels are seen by those whom they attack.</summary>
    static bool ConcernsPlayer(JsonTree march) =>
        march.GetString("rebelId") == "" || Alliance.gid != "" && march.GetString("dstGid") == Alliance.gid;

    /// <summary>The player may hide the marches of others, or all but rallies.</summary>
    static bool IsWanted(JsonTree march) =>
        (!OtherManager.OnlyShowMassMarch || march.GetEnum<MARCH_TP>("tp") == MARCH_TP.MARCH_TP_MASS_PUBLISH)
        && (!OtherManager.OnlyShowSelfAndUnionMarch || march.GetString("uid") == Lord.uidk || march.GetString("dstUid") == Lord.uidk
            || Alliance.gid != "" && march.GetString("gid") == Alliance.gid);
}

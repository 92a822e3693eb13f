namespace Crownmere;

/// <summary>
/// The world map. All ways into the world lead through <see cref="Show"/>, to the player's castle, and <see cref="ShowAndMove"/>, to any
/// cell of any kingdom.
/// </summary>
public sealed partial class UIWorldMap : XUI
{
    const string Name = "WorldMapUI", Feature = "WORLD_MAP";
    const int InWorld = 3;

    XMapScroller m_mapScoller = null!; // sic
    GameObject m_mapNode = null!, panel = null!, touchTip = null!, m_returnHomeBtn = null!, m_returnHomeBtnArow = null!; // sic
    bool isIgnoreRestore;

    /// <summary>The cell in the middle of the map.</summary>
    public static Vector2 CurPos { get; internal set; }

    /// <summary>Whether the map has shown what stands on it since it was opened.</summary>
    public static bool isCastleShow { get; private set; }

    /// <summary>The player looks at another kingdom for the battle of alliances. Forgotten when the map closes.</summary>
    public static bool isViewUnionBattleOtherCountry { get; set; }

    /// <summary>Whether the world is open to the player. If not, he is told what he needs.</summary>
    public static bool CheckUnlock()
    {
        var isOpen = Features.CheckFeatureIsUnlock(Feature);
        if (!isOpen)
            UIMgr.instance.ShowMessage(Features.GetUnlockTip(Feature));
        return isOpen;
    }

    /// <summary>Leads to the player's castle, also from the map of another kingdom, where his armies can't go.</summary>
    /// <param name="buildId">What the player wants to build there for his alliance.</param>
    public static void Show(string? buildId = null)
    {
        if (UIMgr.instance.IsUIActive(Name) && WorldMap.IsAbroad)
            ShowAndMove(Lord.x, Lord.y, isShowArrowToPos: false, k: Lord.k, buildId: buildId);
        else if (CheckUnlock())
            CityMgr.instance.DoInCity(() => UIMgr.instance.ShowUI(Name, JsonTree.Create("buildId", buildId)));
    }

    /// <summary>Goes to a cell, behind clouds unless the map is open already.</summary>
    /// <param name="posx">The cell.</param>
    /// <param name="posy">The cell.</param>
    /// <param name="isShowArrowToPos">An arrow points at it.</param>
    /// <param name="k">The kingdom; 0 for the one that is in view.</param>
    /// <param name="cloudEndcb">Called when the map has opened; not when it was open before.</param>
    /// <param name="buildId">What the player wants to build there for his alliance.</param>
    /// <param name="needMergeExit">Refuses kingdoms that have become part of another one, but not his own.</param>
    public static void ShowAndMove(int posx, int posy, bool isShowArrowToPos = true, int k = 0, Action? cloudEndcb = null,
        string? buildId = null, bool needMergeExit = true)
    {
        if (!CheckUnlock())
            return;
        if (k != 0 && needMergeExit && ServerListController.GetServerInfo(k)?.GetInt("earth_hide") is not (null or 0) and var part
            && part != k && k != Lord.k)
        {
            UIMgr.instance.ShowMessage("msg_combination_K", true);
            return;
        }
        var isElsewhere = k != 0 && k != GlobalManager.main_actor.GetZemPropController().k;
        if (isElsewhere && GlobalManager.is_lord_in_mine_war_map)
        {
            UIMgr.instance.ShowMessage("wold_diggings_caozuo2");
            return;
        }
        var hasTurned = isElsewhere && TurnTo(k);

        if (UIMgr.instance.IsUIActive(Name))
        {
            // The place must not lie behind the windows from which the player came. The search stays below it, to go on.
            if (!UIMgr.instance.IsUIActive("SearchResPanelUI"))
                UIMgr.instance.ClosePanelUI();
            UIMain.MakeWay();
            if (hasTurned)
                UIMgr.instance.OnEvent(Name, nameof(FirstEnterWorldInit));
            UIMgr.instance.OnEvent(Name, nameof(OnScrollTo),
                JsonTree.Create("x", posx, "y", posy, "isShowArrowToPos", isShowArrowToPos, "buildId", buildId));
            if (TaskManager.instance.waitTask?.type is TASK_SUB_TYPE.MONSTER_LV or TASK_SUB_TYPE.PUBLISH_MASS)
                ArrowManager.ShowArrowOnWorldMapByPos(posx, posy);
        }
        else
        {
            CityMgr.instance.DoInCity(() => UICloudLoading.Show(true, _ =>
            {
                UIMgr.instance.ShowUI(Name,
                    JsonTree.Create("move", true, "posx", posx, "posy", posy, "isShowArrow", isShowArrowToPos, "buildId", buildId));
                cloudEndcb?.Invoke();
            }));
        }
        UIMgr.instance.OnEvent(Name, nameof(UpdateCrossServerInfo));
        UIMgr.instance.OnEvent(UIMain.Name, nameof(UIMain.UpdateLoverTips));
        UIMgr.instance.CloseUI("ChatUI");
    }

    /// <summary>Chooses the kingdom that the map shows; one that is out of reach the player doesn't see.</summary>
    static bool TurnTo(int k)
    {
        var player = GlobalManager.main_actor.GetZemPropController();
        if (k != player.k_lord && k != WorldMap.GetAncientKingdomId() && !Servers.ContrastServer(k))
        {
            UIMgr.instance.ShowMessage("msg_impossible_check");
            return false;
        }
        player.k = k;
        return true;
    }

    public override void OnStart()
    {
        MapMgr.instance.InitMapData(MapMgr.enMapType.Pux);
        m_mapNode = xSubObject("mapnode");
        m_mapScoller = m_mapNode.GetComponent<XMapScroller>()!;
        m_mapScoller.Init();
        (panel, touchTip) = (xSubObject("UI/panel"), xSubObject("touchTip"));
        (m_returnHomeBtn, m_returnHomeBtnArow) = (xSubObject("returnHome"), xSubObject("returnHome/arow"));
        xSubObject("DrawScrollView").SetListener(_ => DrawScrollViewClick(GetCurPos()), NoSound);
        InitButtons();
        StartSmartUpdate();
    }

    public override void OnShow(XEvent e)
    {
        GlobalManager.PlayBackGroundMusic(ConfigManager.misc.GetString("bgm_world"));
        GlobalManager.Scene_State = InWorld;
        FirstEnterWorldInit();
        m_mapScoller.CalculateScrollRegion();
        UIMgr.instance.ShowUI(UIMain.Name, JsonTree.Create("in_world", true));

        var isSent = e.ps.GetBool("move");
        var player = GlobalManager.main_actor.GetZemPropController();
        var (x, y) = isSent ? (e.ps.GetInt("posx"), e.ps.GetInt("posy")) : (player.x, player.y);
        OnScrollTo(x, y, e.ps.GetBool("isShowArrow", true));
        OpenDrag();
        UIMgr.instance.eventService.SetEventListener("ui_close", this, OnScreenClosed);
        PointAtSearch();
        Tasks.SetGrowthTask(TASK_SUB_TYPE.Enter_Kingdom);
        UpdateCrossServerInfo();
        OpenUnionBuildingView(e.ps.GetString("buildId"), x, y);
        // Whoever comes back here, such as from a fight, has built it or thought better of it.
        if (e.ps.ContainsKey("buildId"))
            e.ps.Remove("buildId");
    }

    public override void OnClose(XEvent e)
    {
        RemoveDrag();
        m_mapScoller.Clear();
        GlobalManager.Scene_State = 0;
        // Whoever looked at another kingdom comes home, unless he is only on his way to the next one.
        if (!isIgnoreRestore && GlobalManager.main_actor.Alive()?.GetZemPropController() is { isCrossServer: true } player)
            player.k = player.k_lord;
        (isIgnoreRestore, isViewUnionBattleOtherCountry) = (false, false);
    }

    public override void ScreenSizeChanged()
    {
        base.ScreenSizeChanged();
        m_mapScoller.CalculateScrollRegion();
    }

    public override void SmartUpdate() => UpdateReturnHomeBtn();

    /// <summary>The server has told what stands around the view.</summary>
    public void OnUpdateCastle()
    {
        if (isCastleShow)
        {
            m_mapScoller.UpdateCells();
            return;
        }
        m_mapScoller.UpdateMapItems();
        m_mapScoller.UpdateMapTerrain();
        isCastleShow = true;
        GuideManager.Tell("EnterScene", $"{InWorld}");
        if (TaskManager.instance.waitTask is { type: TASK_SUB_TYPE.Collection_Res } task)
            GoToField(task.target);
    }

    /// <summary>The world has told of marches.</summary>
    public void OnUpdateMarchInfo() => m_mapScoller.UpdateMarchLine();

    /// <summary>Asks anew for what the kingdom in view has.</summary>
    public void FirstEnterWorldInit()
    {
        MapMgr.instance.InitMapData(MapMgr.enMapType.Pux);
        WorldMap.ReqKingdomWonderInfo();
        isCastleShow = false;
        if (!GlobalManager.IS_NEW_MAP)
            return;
        Bookmarks.ReqUnionMark(null);
        WorldMap.ReqGetKingdomFlagList(Player.GetInt("k"), 1, null);
    }

    /// <summary>The player's city has come to another map.</summary>
    public void InitWorldMapUI() => FirstEnterWorldInit();

    public void OnReqMapData(bool isFirstEnter)
    {
        if (GlobalManager.IS_NEW_MAP)
            WorldMap.ReqMapGridData(Player.GetInt("k"), m_mapScoller.centerX, m_mapScoller.centerY, isFirstEnter);
    }

    public void ShowLoading(bool isLoading) => xSubObject("tcpLoading").SetActive(isLoading);

    /// <summary>Closes the map, but stays in the kingdom that is in view.</summary>
    public void IgnoreRestoreClose()
    {
        isIgnoreRestore = true;
        CloseUI();
    }

    /// <summary>Gives a cell or what stands on it to the guide.</summary>
    public void AddClickRect(JsonTree ps)
    {
        if (m_mapNode.Find(ps.GetString("key")) is { } target)
            GuideActionManager.ForceAddClickRect(target.Name, target);
    }
}

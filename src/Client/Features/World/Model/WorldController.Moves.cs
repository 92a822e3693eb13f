namespace Crownmere;

/// <remarks>Moving the player's city.</remarks>
public sealed partial class WorldController
{
    const string EmpireTimer = "EMPIRE_WAR_END_TIP";

    const int LastSeconds = 3;

    /// <summary>Waits for the city's latest move. One that was refused is forgotten with the next.</summary>
    UIEventCallback? m_moved;

    /// <summary>The kingdom into which the player has asked to move for good.</summary>
    int m_newHome;

    /// <summary>Moves it to a cell of the same kingdom, for an item or its price.</summary>
    public void ReqTransfer(int x, int y, string itemId)
    {
        var request = JsonTree.Create("x", x, "y", y, "itemId", itemId);
        if (Bag.PayWithHallow(itemId, request, "hallowId") is null && !CanPay(itemId))
            return;
        SendMove(ZemMsgNo.REQ_MOVE_CITY_FIXED_POS, request, null);
        if (itemId == MoveRules.Novice)
            PlayerPrefs.SetInt($"{Player.GetString("lord.uid")}_use_{MoveRules.Novice}_{Alliance.gid}", 1);
    }

    /// <summary>Moves it anywhere in the kingdom, for an item or its price.</summary>
    /// <param name="cb">Gets the city's new cell.</param>
    public void ReqRandomTransfer(string itemId, UIEventCallback? cb)
    {
        if (CanPay(itemId))
            SendMove(ZemMsgNo.REQ_MOVE_CITY_RAND_POS, JsonTree.Create("itemId", itemId), cb);
    }

    /// <summary>Whether the player has an item or can buy it. If not, he is told so.</summary>
    public static bool CanPay(string itemId)
    {
        var canPay = Bag.GetItemCount(itemId) >= 1 || Lord.diamond >= ZemItemController.GetItemPrice(itemId);
        if (!canPay)
            UIMgr.instance.ShowMessage("msg_code_2");
        return canPay;
    }

    /// <summary>The city has moved. Whoever leaves the mines for good sees first what he has earned there.</summary>
    void CityMovePosition(XEvent e)
    {
        var data = e.ps;
        var isAway = data.GetInt("mapCellData.k") != Lord.k;
        if (isAway)
        {
            // The server tells next what was said there.
            Chat.ClearChatByType(ChatType.World);
            Chat.ClearChatByType(ChatType.Ancient_Pre_K);
        }
        if (isAway && GlobalManager.is_lord_in_mine_war_map)
            CityMgr.instance.DoAfterFight(() => UIMiningAreaEndShowReward.Show(() => BeginCityMovePosition(data)));
        else
            BeginCityMovePosition(data);
        (var moved, m_moved) = (m_moved, null);
        moved?.Invoke(data);
    }

    /// <summary>Puts the player's city where the server has moved it. Behind clouds, when that is another kind of map.</summary>
    public void BeginCityMovePosition(JsonTree data)
    {
        var (k, x, y) = (data.GetInt("mapCellData.k"), data.GetInt("mapCellData.x"), data.GetInt("mapCellData.y"));
        var before = Standing.Now;
        if (k == Lord.k)
        {
            Player.UpdatePropertySet(new() { ["x"] = x, ["y"] = y, ["lord.x"] = x, ["lord.y"] = y });
            if (GetCurAncientActivityState() == CAAS.IN_ANCIENT)
                Player.GetSubJsonTree("ancientView")!["ancient_cur_pos"] = JsonTree.Create("k", k, "x", x, "y", y);
            ResetIsland();
        }
        else
        {
            if (k == m_newHome)
            {
                // He fights for the kingdom where he lives.
                CrossWarController.SetPreKid(k);
                Player.UpdatePropertySet(new()
                {
                    ["preKid"] = k, ["cross_zone"] = ServerListController.GetServerInfo(k)?.GetInt("cross_zone") ?? 0,
                });
            }
            m_newHome = 0;
            PutCity(k, x, y);
            SetWonderInfo(new());
            CrossWar.UpdateCrossWarState(true);
            UIMgr.instance.OnEvent(WorldMapUI, nameof(UIWorldMap.InitWorldMapUI));
        }
        if (k == Player.GetInt("k"))
            UIMgr.instance.OnEvent(WorldMapUI, "OnScrollTo", JsonTree.Create("x", x, "y", y));
        if (GlobalManager.IS_NEW_MAP && Alliance.gid != "")
            CheckCastleInTerritoryArea(null);
        ShowNewMap(before, Standing.Now, isEndOfMineWar: data.GetInt("back") == 1);
    }

    /// <summary>Asks whether the city stands on land of its alliance: "groupBuildView.inArea" of the player's data.</summary>
    public void CheckCastleInTerritoryArea(UIEventCallback? cb) => Ask("WorldwarAction.checkCityInUnionArea", then: info =>
    {
        Player.SetInt("groupBuildView.inArea", info.GetInt("inArea"), true);
        cb?.Invoke(info);
    });

    /// <summary>
    /// Asks how many lords have just moved into a kingdom, "move_num", and when its places are counted anew, "last_time".
    /// </summary>
    public static void MoveCityRuleRefresh(int kid, UIEventCallback cb) =>
        Ask("WorldwarAction.moveCityRuleRefresh", JsonTree.Create("kid", kid), cb);

    /// <summary>Asks what a move into another kingdom costs the player, and which of his lords live there already.</summary>
    public void ReqChangeKidRuleInfo(int kid, UIEventCallback cb) =>
        Ask("WorldwarAction.changeKidRuleInfo", JsonTree.Create("kid", kid), info =>
        {
            Player.SetSubJsonTree("ChangeKidRuleInfo", info, false);
            cb(info);
        });

    /// <summary>Moves the city into another kingdom for good.</summary>
    /// <param name="cb">Hears of it when the city has arrived there.</param>
    public void ReqImmigration(int k, int x, int y, string itemId, UIEventCallback cb)
    {
        SendMove(ZemMsgNo.REQ_MOVE_CITY_FIXED_POS_K, JsonTree.Create("x", x, "y", y, "itemId", itemId, "k", k), news =>
        {
            // The move may have been refused, and this is another one.
            if (news.GetInt("mapCellData.k") == k)
                cb(news);
        });
        m_newHome = k;
    }

    /// <summary>Says when the war for the empire is about to end, to those who are there.</summary>
    public void CheckEmpireEndTip()
    {
        TimerMgr.instance.RemoveTimer(EmpireTimer);
        if (!GlobalManager.is_lord_in_empire_map || !IsOpenEmpire())
            return;
        if (GetEmpireEndTime() - Now is <= LastSeconds and var left)
            Warn(left);
        else
            TimerMgr.instance.SetEndTimeTimer(this, EmpireTimer, GetEmpireEndTime() - LastSeconds, () =>
            {
                if (GlobalManager.is_lord_in_empire_map)
                    Warn(LastSeconds);
            });

        static void Warn(int seconds) => UICrossWarEndTip.Show(seconds, "holycity_55");
    }

    /// <summary>Opens the map behind clouds when the city has come to one of another kind.</summary>
    void ShowNewMap(Standing before, Standing now, bool isEndOfMineWar)
    {
        if (before.InEmpire != now.InEmpire)
            CheckEmpireEndTip();
        else if (before.InMines && !now.InMines ? !isEndOfMineWar : before.InRealm == now.InRealm)
            return;

        NextFrame(_ => ReqZovozirAction(static _ => UIMgr.instance.OnEvent(UIMain.Name, nameof(UIMain.UpdateFunctionButton))));
        if (now.InEmpire && UIMain.inWorld)
        {
            UIMgr.instance.OnEvent(WorldMapUI, nameof(UIWorldMap.UpdateCrossServerInfo));
            return;
        }
        UIMgr.instance.CloseUI("MiniWorldUI");
        // A season may end while he fights.
        CityMgr.instance.DoAfterFight(static () => UICloudLoading.Show(true, static _ => UIWorldMap.Show()));
    }

    /// <summary>The player's city stands in another kingdom from now on, and he looks at that one.</summary>
    void PutCity(int k, int x, int y)
    {
        Player.UpdatePropertySet(new() { ["x"] = x, ["y"] = y, ["lord.k"] = k, ["lord.x"] = x, ["lord.y"] = y });
        gameObject.GetZemPropController().k = k;
    }

    /// <summary>On which of the maps that are open for a time the player's city stands.</summary>
    readonly record struct Standing(bool InRealm, bool InEmpire, bool InMines)
    {
        public static Standing Now =>
            new(GlobalManager.SELF_IN_ANCIENT, GlobalManager.is_lord_in_empire_map, GlobalManager.is_lord_in_mine_war_map);
    }
}

namespace Crownmere;

/// <summary>Hurries those who raise a building of the alliance, or feeds the fire in one of the enemy's, with an item at a
/// time.</summary>
public sealed class UISpeedUnionBuilding : XUI
{
    JsonTree mapDetail = JsonTree.Empty;

    /// <summary>What the building was doing when the window opened.</summary>
    FlagState status;

    /// <summary>When it is done.</summary>
    int eTime;

    /// <summary>How long all of it takes, so that the bar begins at the share that is done.</summary>
    int m_allSeconds;

    public UISpeedUnionBuilding() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    MAP_TP m_tp => viewData!.GetEnum<MAP_TP>("tp");

    bool IsBurning => status == FlagState.FLAG_STATE_FIRE;

    (int K, int X, int Y) Place => (viewData!.GetInt("mapGridInfo.k"), viewData.GetInt("mapGridInfo.x"), viewData.GetInt("mapGridInfo.y"));

    /// <param name="tp">What stands there, a <see cref="MAP_TP"/>.</param>
    /// <param name="mapGridInfo">Its cell.</param>
    /// <param name="mapGridDetailInfo">What the server says about that.</param>
    public static void Show(int tp, JsonTree mapGridInfo, JsonTree mapGridDetailInfo) =>
        UIMgr.instance.ShowUI("SpeedUnionBuildingUI",
        JsonTree.Create("tp", tp, "mapGridInfo", mapGridInfo, "mapGridDetailInfo", mapGridDetailInfo));

    public override void OnStart()
    {
        RefreshOn("bagView.item_list");
        // The building stands behind these windows.
        xLabel("label_target").SetListener(_ =>
        {
            CloseUI();
            UIMgr.instance.CloseUI("UnionBuildingOperationUI");
        });
        var dispatch = GlobalManager.main_actor.GetComponent<ZemMsgDispatch>()!;
        dispatch.RegisterHandler(ZemMsgNo.ACK_MAP_GRID_DETAIL, this, e =>
        {
            if (IsHere(e.ps))
                UpdateData(e.ps);
        });
        dispatch.RegisterHandler(ZemMsgNo.ACK_GROUP_BUILD_QUICK_INFO, this, OnHurried);
        dispatch.RegisterHandler(ZemMsgNo.ACK_GROUP_BUILD_BURN_QUICK_INFO, this, OnHurried);
    }

    public override void OnShow(XEvent e)
    {
        status = FlagState.FLAG_STATE_NULL;
        UpdateData(e.ps.GetSubJsonTree("mapGridDetailInfo")!);
        ItemRow.Fit(this);
    }

    public override void OnClose(XEvent e) => xWidget<XCountdown>("time").StopCountDown();

    protected override void Refresh()
    {
        var left = eTime - Now;
        if (left < 1)
        {
            CloseUI();
            return;
        }
        xLabel("title").SetTextKey(IsBurning ? "acc_burn" : "Rampart_58");
        xLabel("label_target")
            .SetText($"{ZemUnionController.GetUnionBuildingName(mapDetail.GetString("buildId"))} X:{Place.X} Y:{Place.Y}");
        xWidget<Sprite>("bar/fill").SetSpriteName(IsBurning ? "image_cao_hong" : "image_cao_lan");
        xWidget<XProgressSlideBar>("ProgressBar").StartProgress(left, m_allSeconds, false);
        xWidget<XCountdown>("time").StartCountdown(left, CloseUI);
        var items = ZemCityController.GetItemListByType((int)(IsBurning ? enItemType.UNION_BURNING : enItemType.UNION_BUILDING));
        ItemRow.FillList(this, items.Select(static item => item.GetString("id")).Select(id => ItemRow.For(id, () => Use(id), () =>
            Use(id))));
    }

    /// <summary>What is done there has ended when the building's state is another one.</summary>
    void UpdateData(JsonTree detail)
    {
        mapDetail = detail.GetTree(m_tp == MAP_TP.RES ? "mapResDetail" : "mapFlagDetail");
        if (status == FlagState.FLAG_STATE_NULL)
            status = SiteView.State(mapDetail);
        if (SiteView.State(mapDetail) != status)
            CloseUI();
        else
            Begin();
    }

    /// <summary>Takes over how far it is by now.</summary>
    void Begin()
    {
        var (hp, maxHp) = (mapDetail.GetInt("hp"), SiteView.MaxHp(mapDetail));
        var (left, toDo) = IsBurning ? (SiteView.BurnsFor(hp, mapDetail), hp)
            : (status == FlagState.FLAG_STATE_BUILDING ? mapDetail.GetInt("buildLastTime") : 0, maxHp - hp);
        (eTime, m_allSeconds) = (Now + left, (int)Math.Ceiling(left * (double)maxHp / Math.Max(1, toDo)));
        Refresh();
    }

    void OnHurried(XEvent e)
    {
        if (!IsHere(e.ps))
            return;
        foreach (var part in (string[])["hp", "buildLastTime", "burnSpeed"])
            if (e.ps.ContainsKey(part))
                mapDetail[part] = e.ps[part];
        Begin();
    }

    bool IsHere(JsonTree news) => IsActive() && (news.GetInt("k"), news.GetInt("x"), news.GetInt("y")) == Place;

    void Use(string id)
    {
        if (eTime - Now < ConfigManager.rules.GetInt(IsBurning ? "burn_time_limi" : "build_time_limit", 600))
        {
            UIMgr.instance.ShowMessage("msg_ban_acc");
            return;
        }
        var (k, x, y) = Place;
        if (Bag.GetItemCount64(id) > 0)
            Send();
        else
            Shop.UseDiamond(ZemItemController.GetItemPrice(id), Send, ZemShopController.EUseDiamondTipFlag.UNION_BUILDING_QUICK);

        void Send()
        {
            if (IsBurning)
                WorldMap.ReqGroupBuildBurnQuick(k, x, y, id);
            else
                WorldMap.ReqGroupBuildQuick(k, x, y, id);
        }
    }
}

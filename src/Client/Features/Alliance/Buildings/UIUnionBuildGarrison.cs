namespace Crownmere;

/// <summary>
/// Who holds a building that was taken from another alliance, and the ways to join them, to strengthen them or to send them home.
/// </summary>
public sealed class UIUnionBuildGarrison : XUI
{
    /// <summary>What the server told last, of this building.</summary>
    JsonTree? m_info;

    public UIUnionBuildGarrison() => (m_modal, m_audience) = (MODAL_TYPE.MODAL_WITH_DARK, AUDIENCE.MEMBERS);

    MAP_TP m_type => viewData!.GetEnum<MAP_TP>("type");

    (int K, int X, int Y) Place => (viewData!.GetInt("data.k"), viewData.GetInt("data.x"), viewData.GetInt("data.y"));

    /// <param name="type">What stands there, a <see cref="MAP_TP"/>.</param>
    /// <param name="data">Its cell.</param>
    /// <param name="mapDetail">What the server says of it.</param>
    public static void Show(int type, JsonTree data, JsonTree mapDetail) =>
        UIMgr.instance.ShowUI("UnionBuildGarrisonUI", JsonTree.Create("type", type, "data", data, "mapDetail", mapDetail));

    public override void OnStart()
    {
        xButton("Tips").SetListener(_ => SiteView.Explain(m_type));
        WorldController.Watch(this, () => Place, LeaveIfLost);
    }

    public override void OnShow(XEvent e)
    {
        var (detail, id) = (e.ps.GetSubJsonTree("mapDetail")!, e.ps.GetString("mapDetail.buildId"));
        xWidget<SiteStage>("stage").Show(Place.K, Place.X, Place.Y, id, detail.GetString("gImg"));
        xLabel("TargetName").SetText(XPlayerName.WithTag(detail.GetString("createGSName"), ZemUnionController.GetUnionBuildingName(id)));
        m_info = null;
        xSubObject("page").SetActive(false);
        xSubObject("leader").SetActive(false);
        xLabel("RallyLimitValue").SetText("");
        RefreshData();
    }

    /// <summary>The server tells of a building.</summary>
    public void UpdateUI(JsonTree info)
    {
        if ((info.GetInt("k"), info.GetInt("x"), info.GetInt("y")) != Place)
            return;
        m_info = info;
        var armies = new SiteArmies(info);
        xSubObject("page").SetActive(true);
        armies.ShowLeader(xSubObject("leader"));
        xLabel("RallyLimitValue").SetText(armies.Soldiers);
        const int Frame = 96;
        topFrame!.FitTo(xWidget<Widget>("page"), Frame + Math.Max(3, armies.All.Count) * SiteArmies.RowHeight);
        armies.Show(xWidget<XList>("list"), RefreshData);
        xWidget<EmptyState>("nobody").Show(armies.Leader is null);
        Offer("SupportBtn", !armies.IsJoined, () => armies.Send(CloseUI));
        xButton("SupportBtn").SetTextKey(armies.Leader is null ? "march_guard" : "march_state_9_1");
        Offer("DissolveRallyBtn", armies.IsLed, () =>
        {
            armies.Dismiss();
            CloseUI();
        });
        Offer("ChangeDefenseTeamBtn", armies.Leader is not null && !armies.IsLed, () => armies.ChangeTeam(CloseUI));
        Offer("SupplyBtn", armies.CanSupply, () => armies.Supply(static () => { }));
        xSubObject("Btns").LayRow(gap: 10);
    }

    /// <summary>Armies move on the map: some come faster than they were.</summary>
    public void UpdateMarchInfo(List<JsonTree> marches)
    {
        var news = m_info is null ? default : new SiteArmies(m_info).Follow(marches);
        if (news.HasArrived)
            RefreshData();
        else if (news.HasChanged)
            UpdateUI(m_info!);
    }

    /// <summary>Its builders may take it back, and others may want to burn it too.</summary>
    void LeaveIfLost()
    {
        var asked = Place;
        WorldMap.ReqGetMapGridDetail(asked.K, asked.X, asked.Y, this, (int)m_type, detail =>
        {
            if (!IsActive() || asked != Place || detail?.GetSubJsonTree("mapFlagDetail") is not { } site
                || MapRelations.IsOwn(site.GetString("gid")))
                return;
            UIMgr.instance.ShowMessage("wonder_others");
            CloseUI();
        });
    }

    void RefreshData() => WorldMap.REQ_GROUP_BUILD_VIEW(Place.K, Place.X, Place.Y);

    void Offer(string button, bool isShown, Action act)
    {
        xSubObject(button).SetActive(isShown);
        xButton(button).SetListener(_ => act());
    }
}

namespace Crownmere;

/// <summary>
/// Shows a building with what its next level brings and needs, and begins the upgrade. Each kind of building opens a screen of its
/// own, all built on this one.
/// </summary>
public abstract partial class UIUpgradeBuildingInfo : BuildingScreen
{
    protected const string StartSound = "sound/building_start_public";
    const float FlashSeconds = 0.5f;

    /// <summary>Of the page below the picture, and of what lies below the page.</summary>
    const int LeastHeight = 120;

    protected string m_build_id = "";
    protected int m_build_lv;

    XBuildingPublicInfo? m_info;

    protected XBuildingPublicInfo Info => m_info ??= gameObject.CheckAddComponent<XBuildingPublicInfo>();

    /// <summary>The building's record; null while its place is free.</summary>
    protected JsonTree? m_curBuild => City.GetBuildByIdu(m_build_idu);

    /// <summary>A new star waits to be announced.</summary>
    bool HasNews => m_curBuild?.GetInt("tips") > 0;

    public override void OnStart()
    {
        xButton("detailBtn").SetListener(_ => ZemCityController.ShowBuildDetailUI(m_build_id, m_build_lv, m_build_idu));
        xButton("RemoveBuildBtn").SetListener(_ => RemoveBuildBtnOnClick());
        xButton("UpgradeBtn").SetListener(_ => UpgradeBtnOnClick());
        xButton("SpeedDiamondBtn").SetListener(_ => SpeedDiamondBtnOnClick());
        xButton("UseSpeedItemBtn").SetListener(_ => UseSpeedItemBtnOnClick());
        xButton("StarBtn").SetListener(_ => GoToStarTower());
        xButton("StarInfoBuildBtn").SetTip(static () => UITip.ShowTextTip(Localization.Get("Maincity_344")));
        RefreshOn(Requirement.Sources);
        UIMgr.instance.eventService.SetEventListener(ZemCityController.EVENT_BUILD_COMPLETE, this, RefreshSoon);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        OnShowInit(e);
        CheckTask();
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        Tell(CommonEventName.Show_MainUI_Queue_View);
    }

    /// <summary>Shows the building anew after it has changed. Others call this by its name.</summary>
    public void RefreshView()
    {
        ReadBuilding();
        UpdateUI();
    }

    /// <summary>Shows anew what the building needs. Others call this by its name, after a purchase for example.</summary>
    public void UpdateUI()
    {
        xSubObject("detailBtn").SetActive(ZemCityController.HasDetails(m_build_id));
        UpdateShowInfo();
    }

    protected virtual void OnShowInit(XEvent e) => RefreshView();

    protected override void Refresh()
    {
        // Its own build may have ended.
        if (m_curBuild is null)
            UpdateUI();
        else
            RefreshView();
    }

    protected virtual void RemoveBuildBtnOnClick() =>
        UIMgr.instance.ShowOKCancelMessageBox("build_prompt_M5", () => City.RemoveBuilding(m_build_id, m_build_idu, _ =>
        {
            UIMgr.instance.ShowMessage("guild_removeFinish");
            CloseUI();
        }));

    protected virtual void UpgradeBtnOnClick()
    {
        if (Info.redIndex >= 0)
            ShowRedItem();
        else
            ReqUpgradeBuilding();
    }

    protected virtual void SpeedDiamondBtnOnClick()
    {
        if (Info.canDiamondSpeedUp)
            ReqBuildingDiamondBuild();
        else
            ShowRedItem();
    }

    protected void ReqUpgradeBuilding() =>
        Agreement.To(Info.Prices, () => City.UpgradeBuilding(m_build_id, m_build_idu, _ => FinishWith(StartSound)));

    protected void ReqBuildingDiamondBuild() => Agreement.To(Info.Prices, () => Shop.UseDiamond(Info.Upgrade_need_diamond,
        () => City.BuildingDiamondBuild(m_build_idu, 1, WhileOpen(_ => RefreshView())),
        ZemShopController.EUseDiamondTipFlag.ONE_KEY_UPGRADE_BUILDING));

    protected void FinishWith(string sound)
    {
        UIMgr.instance.PlaySound(sound);
        CloseUI();
    }

    /// <summary>Lets the first thing that is missing flash.</summary>
    protected void ShowRedItem()
    {
        if (xSubObject("DownDragInfo").FindDeep($"{Info.redIndex}") is not { } row || row.Find("red") is not { } red)
            return;
        xWidget<ScrollView>("Panel").SetGameObjectOnView(row);
        red.SetActive(true);
        DelayCall(FlashSeconds, _ => red.Alive()?.SetActive(false), "Error From UIUpgradeBuildingInfo.ShowRedItem, ");
    }

    /// <summary>What the player has to press next: the way to what is missing, and without that the button that builds.</summary>
    protected GameObject? NextButton =>
        xSubObject("List").Find($"{Info.redIndex}")?.FindDeep("AddResBtn") ?? gameObject.FindDeep("UpgradeBtn");

    /// <summary>Points at what a task asks the player to press.</summary>
    protected virtual void CheckTask()
    {
        if (TaskManager.instance.waitTask?.type == TASK_SUB_TYPE.BUILDING_UPGRADE)
            BuildingController.CheckTaskUpgradeGrowTask(NextButton, m_build_id, false);
    }

    void UseSpeedItemBtnOnClick()
    {
        if (Info.redIndex >= 0)
        {
            ShowRedItem();
            return;
        }
        Agreement.To(Info.Prices, () => UIUseTrainSpeedUpItem.Confirm("UPGRADE_BUILDING_USE_SPEED_ITEM_" + Lord.uidk,
            City.CheckBuildingItems(Info.Upgrade_need_time - Lord.vip_free_time, enItemType.BUILD_SPEED_UP),
            "firstUseBuildingItem", new(this, _ => City.BuildingDiamondBuild(m_build_idu, 2, WhileOpen(_ => RefreshView())))));
    }

    void ReadBuilding()
    {
        m_build_id = m_curBuild?.GetString("build_id") ?? "";
        m_build_lv = m_curBuild?.GetInt("build_lv") ?? 0;
        if (HasNews)
            UIBuildingUpgradeStar.Show(m_build_lv, m_build_idu, m_build_id, uiName);
    }

    void GoToStarTower()
    {
        CloseUI();
        City.LeadToKind(EnumBuildName.Star_Tower, false);
    }

    static void Tell(string name) => PlayerEvents.FireEvent(name, JsonTree.Create("isShow", true));
}

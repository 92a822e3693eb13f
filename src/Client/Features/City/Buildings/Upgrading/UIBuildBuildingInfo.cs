/*
 * Turns the upgrade screen into one for a building that does not stand yet. Show closes up on the
 * free place and passes its number on as build_idu; OnShowInit then sets the kind and a level just
 * below the first one. From there the player builds either with goods or at once with diamonds,
 * and both ways ask for agreement to the prices before anything is sent.
 */
namespace Crownmere;

/// <summary>Shows what a new building brings and needs, and builds it on a free place.</summary>
public sealed class UIBuildBuildingInfo : UIUpgradeBuildingInfo
{
    const string GuideName = "view_building", BoughtSound = "sound/building_UP_public";

    public static void Show(string build_name, int build_index)
    {
        // The number of the place serves as the building's idu from here on, also in the calls
        // that build it.
        var place = build_index.ToString();
        CityLinks.CloseUp(place, 0, () =>
            UIMgr.instance.ShowUI("BuildBuildingInfoUI", JsonTree.Create("build_name", build_name, "build_idu", place)));
    }

    /// <summary>Opens the page for the newcomer's guide, which names a place with a word before its number: "plot_17".</summary>
    public static void GuideShow(string build_name, string buildDisplayName) =>
        Show(build_name, int.Parse(buildDisplayName.Split('_')[1]));

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        GuideManager.Tell("ExitView", GuideName);
    }

    protected override void OnShowInit(XEvent e)
    {
        m_build_id = e.ps.GetString("build_name");
        var levels = ConfigManager.GetConfig("building", m_build_id)?.GetKeysArray() ?? [];
        // The level is one below the first row of the table, so that m_build_lv + 1 is the level
        // to be built: a first key of "1" gives 0. A kind without rows gives 0 as well.
        m_build_lv = levels.Length > 0 ? int.Parse(levels[0]) - 1 : 0;
        GuideActionManager.ForceAddClickRect("btn_build_ok", xSubObject("UpgradeBtn"));
        GuideManager.Tell("EnterView", GuideName);
        UpdateUI();
    }

    protected override void UpgradeBtnOnClick()
    {
        // An index of 0 or more points to something that holds the build up, so that is shown
        // instead of building.
        if (Info.redIndex >= 0)
            ShowRedItem();
        else
            Agreement.To(Info.Prices, () => City.AddBuilding(m_build_id, m_build_idu, _ => FinishWith(StartSound)));
    }

    protected override void SpeedDiamondBtnOnClick()
    {
        // This way has its own test and doesn't look at redIndex. The steps are nested, so the
        // build is requested only after the agreement and the diamond step have gone through.
        if (!Info.canDiamondSpeedUp)
            ShowRedItem();
        else
            Agreement.To(Info.Prices, () => Shop.UseDiamond(Info.Upgrade_need_diamond,
                () => City.SpeedUpgradeBuilding(m_build_id, m_build_idu, _ => FinishWith(BoughtSound)),
                ZemShopController.EUseDiamondTipFlag.ONE_KEY_BUILD_BUILDING));
    }

    protected override void CheckTask() => BuildingController.CheckTaskUpgradeGrowTask(NextButton, m_build_id, true);

    protected override void UpdateStarInfo()
    {
        // The stars shown are those of the level to be built, as the present one has no building
        // behind it.
        UpdateBigStarInfo(m_build_lv + 1);
        xSubObject("ConditionStarList").SetActive(false);
    }
}

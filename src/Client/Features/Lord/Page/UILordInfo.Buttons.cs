/*
 * Ties the page's buttons to the pages they open. WireButtons runs once, from OnStart, and holds
 * what doesn't change with the lord's state, while UpdateTabs runs with each UpdateUI and opens or
 * closes the ways that do. IfOpen puts the check of a feature in front of its page.
 */
namespace Crownmere;

/// <remarks>Where the page leads. What isn't there yet has no button.</remarks>
public sealed partial class UILordInfo
{
    const int OwnFlag = 2, TabRow = 78, TabGap = 12;

    void WireButtons()
    {
        xButton("Property").SetListener(static _ => UILordMainInfoView.Show("Attr"));
        xButton("LordChange").SetListener(static _ => UILordHeroChange.Show());
        xButton("ChangeName").SetListener(static _ => UIChangeLordName.Show());
        // Both lead to the same page; UpdateName shows one or the other, by whether a flag is
        // chosen.
        foreach (var flag in (ReadOnlySpan<string>)["nationalFlag", "setFlag"])
            xButton(flag).SetListener(static _ => UIStrongestUnionNationalFlag.Show(OwnFlag));
        xButton("btn_hallow").LeadTo(IfOpen("HALLOWS", UIHallow.Show));
        xButton("btn_lordTitle").LeadTo(IfOpen("TITLE", static () => UILordTitle.Show()));
        xButton("LordExp/add").SetListener(static _ => UIUseLordExpItems.Show());
        xButton("progressG/add").SetListener(static _ => UIBuyAndUseEnItem.Show((int)enItemType.ENERGY_ADD, Lord.maxEnergy));
        xButton("lordState").SetListener(static _ => ShowWhereHeIs());
        xButton("btn_equipCut").SetListener(_ => SwitchEquip());
        xButton("btn_changeEquipping").SetListener(static _ => UIQuickEquip.Show(0, null));
        xButton("btn_suit").SetListener(static _ => OpenSuits());
    }

    /// <summary>The ways that depend on whether the lord is at home.</summary>
    void UpdateTabs()
    {
        var isCaptive = Lord.state == LordState.LORD_STATE_PRISON;
        xSubObject("PropertyBg").SetActive(true);
        xSubObject("LordChangeBg").SetActive(!IsAbsent);
        // A captive keeps this tab and a dead lord loses it, whereas the gems are closed to both.
        ShowTab("GeniusBg", "lord.genius", Lord.state == LordState.LORD_STATE_DIED ? null : static () => UILordTech.Show(""));
        ShowTab("GEMBg", "lord.gem", IsAbsent ? null : static () => UIGemEquipList.Show("SetBtn"));
        xSubObject("ChangeName").SetGuidePoint(Guide.IsNeedHandle("lord.change_name"));
        xButton("PrisonInfo").LeadTo(isCaptive ? static () => UIPrisonInfo.Show(m_lordData) : null);
        if (isCaptive && m_lordData.GetSubJsonTree("jail") is { } jail)
            xWidget<XLordHeadIcon>("LordHeadNew").SetHead(jail);
        var tabs = xSubObject("Tab");
        tabs.ShowFoot(isCaptive);
        // Tabs stand two in a row, so the count is rounded up: 3 tabs make 2 rows and 2 * 78 - 12
        // = 144. The tabs must be switched on or off before they are counted.
        xSubObject("sheet").FitTo(xWidget<Widget>("Tab"), (UIGridEx.ShownChildren(tabs).Count + 1) / 2 * TabRow - TabGap);
        xWidget<UIGridEx>("Tab").Reposition();
    }

    void ShowTab(string tab, string dot, Action? open)
    {
        xSubObject(tab).SetActive(open is not null);
        xSubObject(tab).SetGuidePoint(Guide.IsNeedHandle(dot));
        // The tab may just have been hidden, so the search has to take in inactive objects.
        xSubObject(tab).GetComponentInChildren<Button>(inactiveToo: true).LeadTo(open);
    }

    /// <summary>A feature that is still closed says when it opens.</summary>
    static Action? IfOpen(string feature, Action? open) => open is null ? null : () =>
    {
        // Checked at the press, so a feature that opens while the page is up needs no new wiring.
        if (Features.CheckFeatureIsUnlock(feature))
            open();
        else
            UIMgr.instance.ShowMessage(Features.GetUnlockTip(feature));
    };

    /// <summary>
    /// Only a march and the shelter have a page to go to; in other states a press does nothing.
    /// </summary>
    static void ShowWhereHeIs()
    {
        if (Lord.state == LordState.LORD_STATE_MARCH)
            UIMarchInfo.ShowUI();
        else if (Lord.state == LordState.LORD_STATE_SHELTER)
            UIRefugeBuildingInfo.Show(City.GetBuildIduById(EnumBuildName.Soldiers_Cave));
    }
}

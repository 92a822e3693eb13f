/*
 * Shows the rewards on two tabs, by place and by alliance; UpdateUI shows the panel of the current
 * tab and has BattleRewards fill it.
 */
namespace Crownmere;

/// <summary>What the alliance battle brings to those whose alliance isn't in the league.</summary>
public sealed class UIUnionBattleReward : XUI
{
    /// <summary>
    /// The first two name the tabs, and with "Panel" added the panels too. Both lists always ask
    /// for tier "1".
    /// </summary>
    const string ByPlace = "DailyRankReward", ByAlliance = "UnionLevelReward", Tier = "1";

    public UIUnionBattleReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("UnionBattleRewardUI");

    public override void OnStart() => xWidget<UIToggleEx>("Toggle").SetListener(UpdateUI);

    public override void OnShow(XEvent e) => xWidget<UIToggleEx>("Toggle").SetTab(ByPlace, true);

    void UpdateUI()
    {
        // Any tab but the first, or none at all, counts as the one by alliance.
        var isByPlace = xWidget<UIToggleEx>("Toggle").currentTab?.gameObject.Name == ByPlace;
        xSubObject(ByPlace + "Panel").SetActive(isByPlace);
        xSubObject(ByAlliance + "Panel").SetActive(!isByPlace);
        xLabel("TitleBG/title").SetTextKey(isByPlace ? "allianzBattleAboutRank2" : "allianzBattleAboutRank3");
        if (isByPlace)
            BattleRewards.ShowPlaces(xWidget<XList>("rankList"), Tier);
        else
            BattleRewards.ShowThanks(xSubObject(ByAlliance + "Panel"), Tier);
    }
}

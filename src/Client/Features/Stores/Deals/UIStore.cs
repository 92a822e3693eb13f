/*
 * Switches one page between two lists: "goods", which it fills itself by the name of the chosen
 * tab, and the bargains, which DealList fetches and draws. Show opens the page only once the
 * "DIAMOND" feature is unlocked, and otherwise tells how to unlock it. OnTab shows the list that
 * belongs to the tab, and Refresh keeps the purse and the goods up to date.
 */
namespace Crownmere;

/// <summary>The general store and the bargains of the day on a page of their own, without the market around them.</summary>
public sealed class UIStore : XUI
{
    const string Deals = "PreferentialBtn", Diamonds = "D";

    public UIStore() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("Toggle");

    string Tab => Tabs.currentTab?.gameObject.Name ?? "";

    /// <param name="tab_name">The tab that opens, such as "SpeedBtn".</param>
    public static void Show(string tab_name)
    {
        if (Features.CheckFeatureIsUnlock("DIAMOND"))
            UIMgr.instance.ShowUI("StoreUI", JsonTree.Create("tab_name", tab_name));
        else
            UIMgr.instance.ShowMessage(Features.GetUnlockTip("DIAMOND"));
    }

    public override void OnStart()
    {
        Tabs.SetListener(OnTab);
        xWidget<Sprite>("purse/CoinIcon").SetSpriteName(Diamonds);
        xButton("purse/AddBtn").SetListener(static _ => UIStoredValueNew.Show());
        RefreshOn("user_info.score", "bagView.item_list");
    }

    public override void OnShow(XEvent e) => Tabs.SetTab(e.ps.GetString("tab_name"), true);

    protected override void Refresh()
    {
        xLabel("purse/num").SetText(XUtil.ToFormatString(Lord.diamond, 1));
        // The bargains are left out because DealList listens to the same changes and redraws
        // itself.
        if (Tab != Deals)
            UIMysteryStoreShop.ShowPage(xWidget<XList>("goods"), Tab);
    }

    void OnTab()
    {
        xSubObject("CommonList").SetActive(Tab != Deals);
        xSubObject("PreferentialList").SetActive(Tab == Deals);
        // Asks for the bargains each time their tab is chosen, so they aren't shown from an older
        // view.
        if (Tab == Deals)
            xWidget<DealList>("PreferentialList").Open();
        Refresh();
    }
}

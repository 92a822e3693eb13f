/*
 * Shows three tabs, of which only the packs are drawn on this screen; the other two open screens
 * of their own. OnShow clears the remembered state and selects the wanted tab, and OnClick decides
 * what a selection does. The packs come from the server through UpdateUI, which fills the carousel
 * or shows the empty state. It runs again after a payment and when a pack's time is over.
 */
namespace Crownmere;

/// <summary>All that makes heroes stronger: packs for them, the travelling merchant, and the tavern.</summary>
public sealed class UIHeroRaise : XUI
{
    /// <summary>The names of the tabs.</summary>
    public static class Const
    {
        public const string SelectedPack = nameof(SelectedPack), MythShop = nameof(MythShop), Tavern = nameof(Tavern);
    }

    static readonly (string Name, string Icon, string Title)[] s_tabs =
    [
        (Const.SelectedPack, "btn_yingxionglibao", "wold_gift_pack"), (Const.MythShop, "btn_shenmishangdian", "word_MESTERYSTORE"),
        (Const.Tavern, "zhaomu_gaoji", "build_name_B15"),
    ];

    /// <summary>
    /// The tab chosen last, with which OnClick ignores a repeated choice. OnShow must clear it, or
    /// the tab of the last visit would be taken for a repetition.
    /// </summary>
    string m_selectName = "";
    /// <summary>
    /// True once the packs have been asked for since the last OnShow.
    /// </summary>
    bool m_hasSelectedPackOpen;

    UICenterXListExtend Tabs => xWidget<UICenterXListExtend>("ToggleInfo");

    /// <param name="viewName">One of <see cref="Const"/>.</param>
    public static void Show(string viewName) => UIMgr.instance.ShowUI("HeroRaiseUI", JsonTree.Create("viewName", viewName));

    public override void OnStart()
    {
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
        xWidget<XList>("ToggleInfo/List").Fill(s_tabs, static (button, tab) =>
        {
            // Gives the button the name that SetTab is called with and that the switch in OnClick
            // tests.
            button.Name = tab.Name;
            button.GetWidget<Sprite>("Icon").SetSpriteName(tab.Icon);
            button.GetWidget<Label>("name").SetTextKey(tab.Title);
        });
        Tabs.Init(OnClick);
    }

    public override void OnShow(XEvent e)
    {
        (m_selectName, m_hasSelectedPackOpen) = ("", false);
        // Whether any pack is left only the server knows.
        xSubObject("Info").SetActive(false);
        xWidget<EmptyState>("AllSelectedPackBuy").Show(false);
        Tabs.SetTab(e.ps.GetString("viewName"));
        UserPlatformMgr.instance.m_payAdapter?.ReplacementOrder("");
    }

    /// <summary>The merchant and the tavern call it when the player leaves them.</summary>
    public void RefreshView() => Tabs.SetTab(Const.SelectedPack);

    void OnClick(string btnName)
    {
        if (btnName == m_selectName)
            return;
        m_selectName = btnName;
        switch (btnName)
        {
            // With the guard the packs load once per showing. Coming back from the merchant or the
            // tavern matches no case and only changes m_selectName, which is enough to let the
            // same tab be chosen again.
            case Const.SelectedPack when !m_hasSelectedPackOpen:
                m_hasSelectedPackOpen = true;
                UpdateUI();
                break;
            case Const.MythShop:
                UIMysteryStoreShop.Show(UIMysteryStoreShop.ShopConst.MythShop);
                break;
            case Const.Tavern:
                UIPubLottery.Show();
                break;
        }
    }

    /// <summary>
    /// Hands itself to the carousel as the action for a pack that runs out, so the list is then
    /// fetched afresh.
    /// </summary>
    void UpdateUI() => ZemShopController.GetHeroRaiseInfo(WhileOpen(info =>
    {
        var packs = info.GetSubJsonTreeList("activity");
        xSubObject("Info").SetActive(packs.Count > 0);
        xWidget<EmptyState>("AllSelectedPackBuy").Show(packs.Count == 0);
        if (packs.Count > 0)
            xSubObject("Info").GetComponent<PackCarousel>()!.Show(packs, UpdateUI);
    }));

    void OnPayNotice(XEvent e)
    {
        UIStoredValueNew.AfterPurchase(e.ps.GetString("data.info.id"));
        UpdateUI();
    }
}

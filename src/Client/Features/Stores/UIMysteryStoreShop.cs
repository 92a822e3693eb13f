/*
 * Runs the market screen: a strip of tabs, the parts of the stores, and a row of purses for the
 * current store. Each store is an entry in s_stores, and its name ties together the tab, the
 * ShopConst value and m_curShopType. Show hands over a name, OnShow builds the tabs and selects
 * it, and OnClick checks the door, switches the parts and calls the store's Open, which loads or
 * draws the goods. Afterwards Refresh redraws the current store from data already held.
 */
namespace Crownmere;

/// <summary>The market: several stores side by side, each with its own goods and its own money.</summary>
public sealed partial class UIMysteryStoreShop : XUI
{
    /// <summary>The names by which others open a store.</summary>
    public static class ShopConst
    {
        /// <summary>
        /// Each value equals its own identifier, so renaming one also changes the name that goes
        /// with Show and the tab.
        /// </summary>
        public const string AdvancedArenaShop = nameof(AdvancedArenaShop), DecomposeShop = nameof(DecomposeShop),
            MythShop = nameof(MythShop),
            VIPShop = nameof(VIPShop), PreferentialShop = nameof(PreferentialShop), Shop = nameof(Shop), ActiveShop = nameof(ActiveShop),
            SoulStones = nameof(SoulStones);
    }

    /// <summary>
    /// A store: its tab, the door that must be open, the part of the screen that is its own, and what it takes. One without a part
    /// has a screen for itself.
    /// </summary>
    sealed record Store(string Name, string Title, string Icon, string Feature, string View, string[] Currencies,
        Action<UIMysteryStoreShop> Open,
        bool IsNew = false);

    /// <summary>
    /// The order here is the order of the tabs. An empty Feature means no door to check, and IsNew
    /// keeps a store off the strip unless IS_NEW_MAP is set. A store may list three currencies at
    /// most, as there are only three purses to show them in.
    /// </summary>
    static readonly Store[] s_stores =
    [
        new(ShopConst.AdvancedArenaShop, "arenaShop", "btn_jingjishangdian", "", "AdvancedAreneInfo", [ItemIds.ArenaCoin],
            static hub => hub.RequestAdvancedArenaShop(false)),
        new(ShopConst.DecomposeShop, "word_DECOMPOSE_SHOP", "btn_fenjieshangdian", "DECOMPOSE_SHOP", "DecomposeInfo", ["SS", "MP"],
            static hub => hub.RequesetDecomposeShop(true), true),
        new(ShopConst.MythShop, "word_MESTERYSTORE", "btn_shenmishangdian", "", "MythShopInfo", ["D", "M", "HEP"],
            static hub => hub.RequestMythShop(false)),
        new(ShopConst.VIPShop, "word_vip_store", "btn_vipshangdian", "", "VIPStoreInfo", ["D"], static hub => hub.RefreshVIPShop(), true),
        new(ShopConst.PreferentialShop, "get_way_20", "btn_tehuishangdian", "DIAMOND", "PreferentialShopInfo", ["D", "FS3"],
            static hub => hub.xWidget<DealList>("PreferentialShopInfo").Open()),
        new(ShopConst.Shop, "word_SHOP", "btn_shangcheng", "DIAMOND", "ShopInfo", ["D"], static hub => hub.RefreshShop()),
        new(ShopConst.ActiveShop, "activeShop", "btn_huoyueshangdian", "DIAMOND", "ActiveShopInfo", [ItemIds.Laurels],
            static hub => hub.RequesetActiveShop()),
        new(ShopConst.SoulStones, "stone_store", "icon_StarShooting@Gold", "", "", [], static _ => UIStoneStoreShop.Show()),
    ];

    /// <summary>
    /// Empty until a store with its own part has been opened. Stores with a separate screen never
    /// enter it, so it names the part that is visible now.
    /// </summary>
    string m_curShopType = "";

    /// <summary>
    /// Null while no store is open, which callers must allow for.
    /// </summary>
    Store? Current => Array.Find(s_stores, store => store.Name == m_curShopType);

    UICenterXListExtend Strip => xWidget<UICenterXListExtend>("ToggleInfo/TogglePanel");

    /// <param name="shopType">One of <see cref="ShopConst"/>.</param>
    public static void Show(string shopType) => UIMgr.instance.ShowUI("MysteryStoreShopUI", JsonTree.Create("ShopType", shopType));

    public override void OnStart()
    {
        StartDecomposeShop();
        StartShop();
        xButton("ActiveShopDetailBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("activeShopRule"), "word_ruleDescription"));
        RefreshOn("user_info.vip_score", "user_info.vip_lv", "user_info.score", "bagView.item_list");
        // All other stores have a clock.
        RenewOn(() =>
        {
            // Only needed while this store is in view, because opening it asks the server anyway.
            if (m_curShopType == ShopConst.DecomposeShop)
                RequesetDecomposeShop(true);
        }, NewDay);
    }

    public override void OnShow(XEvent e)
    {
        xWidget<XList>("ToggleInfo/TogglePanel/List").Fill([.. s_stores.Where(static store => !store.IsNew || GlobalManager.IS_NEW_MAP)],
            (tab, store) =>
            {
                // The tab must carry the store's name, since OnClick finds the store by it.
                tab.Name = store.Name;
                tab.GetWidget<Sprite>("Icon").SetSpriteName(store.Icon);
                tab.GetWidget<Label>("name").SetTextKey(store.Title);
            });
        // The tabs must be filled and OnClick attached before one is selected, as the selection is
        // what opens the first store.
        Strip.Init(OnClick);
        Strip.SetTab(e.ps.GetString("ShopType"));
    }

    public override void OnClose(XEvent e) => UIMgr.instance.OnEvent("HeroRaiseUI", "RefreshView");

    /// <summary>Goes to a store, if its door is open.</summary>
    public void OnClick(string btnName)
    {
        // A name that belongs to no store changes nothing.
        if (Array.Find(s_stores, store => store.Name == btnName) is not { } store)
            return;
        if (store.Feature != "" && !Features.CheckFeatureIsUnlock(store.Feature))
        {
            // m_curShopType stays as it was, so the strip can be set back to the store still in
            // view.
            UIMgr.instance.ShowMessage(Features.GetUnlockTip(store.Feature));
            // Whoever comes to a closed store first is led to the trader, who is always there.
            if (m_curShopType == "")
                Strip.SetTab(ShopConst.MythShop);
            else
                Strip.UpdateSelectTab(m_curShopType);
            return;
        }
        // This store opens a screen of its own. The market behind it keeps its part, and the strip
        // goes back to the matching tab.
        if (store.View == "")
        {
            store.Open(this);
            Strip.UpdateSelectTab(m_curShopType);
            return;
        }
        // Set before the purses are drawn, because UpdateResources finds the currencies through
        // it. Replies that arrive later, and Refresh, go by it too.
        m_curShopType = btnName;
        xLabel("TitleBG/title").SetTextKey(store.Title);
        // Stores without a part are left out, as there is no object to look up under an empty
        // name.
        foreach (var other in s_stores.Where(static one => one.View != ""))
            xSubObject(other.View).SetActive(other == store);
        UpdateResources();
        // Comes last, when the store's own part is already active and can be filled.
        store.Open(this);
    }

    /// <summary>Shows what the player has of the money that the store takes.</summary>
    public void UpdateResources()
    {
        // With no current store the list is empty and all three purses are hidden.
        var currencies = Current?.Currencies ?? [];
        string[] boxes = ["DiamondResInfo", "GoldResInfo", "LoreResInfo"];
        // Purses are filled from the left: the trader's three currencies use all of them, while
        // the VIP store's one uses the first and hides the other two.
        for (var i = 0; i < boxes.Length; i++)
        {
            var box = xSubObject(boxes[i]);
            box.SetActive(i < currencies.Length);
            if (i < currencies.Length)
                ShowPurse(box, currencies[i]);
        }
        // Laid out after the loop has settled which purses are visible.
        xSubObject("ResInfo").LayRow(gap: 8);
    }

    /// <summary>
    /// Draws from kept views, tables and the player's data and sends no request. Stores without a
    /// case, such as the one for deals, get only their purses redrawn here, and so does a screen on
    /// which no store is open yet.
    /// </summary>
    protected override void Refresh()
    {
        UpdateResources();
        switch (m_curShopType)
        {
            case ShopConst.AdvancedArenaShop:
                UpdateAdvancedArenaShop();
                break;
            case ShopConst.DecomposeShop:
                UpdateDecomposeShopView();
                break;
            case ShopConst.MythShop:
                UpdateItemView();
                break;
            case ShopConst.VIPShop:
                UpdateVipInfo();
                UpdateVipShopView();
                break;
            case ShopConst.Shop:
                UpdataStoreList();
                break;
            case ShopConst.ActiveShop:
                RefreshActiveShop();
                break;
        }
    }

    /// <summary>What below a thing tells how many of it the player has.</summary>
    internal static string Owned(string item) => Localization.Get("prison_68", XUtil.ToFormatString(HeroGear.Is(item)
        ? Bag.GetHeroEquipList().Where(piece => piece.GetString("id") == item).Sum(static piece => piece.GetInt64("num"))
        : Bag.GetItemCountByInt64(item), 1));

    /// <summary>Asks whether the player wants to buy a thing.</summary>
    internal static string Question(string item, long count) =>
        $"{ZemItemController.GetItemName(item)}{(count > 1 ? $" x {count:N0}" : "")}\n{Localization.Get("use_D_tips1")}";

    void ShowPurse(GameObject box, string currency)
    {
        box.GetWidget<Sprite>("CoinIcon").SetSpriteName(ZemItemController.GetItemIcon(currency));
        box.GetWidget<Label>("num").SetText(XUtil.ToFormatString(Bag.GetItemCountByInt64(currency), 1));
        box.SetTip(() => UITip.ShowZemItemTip(currency));
        // The button leads to where more of the currency can be had. Whatever has no case ends at
        // the screen for taking things apart, which suits "SS" and "MP"; a currency from elsewhere
        // needs a case of its own.
        box.GetElement("AddBtn").LeadTo(currency switch
        {
            "D" => UIStoredValueNew.Show,
            "M" or "HEP" => GoToCampaign,
            ItemIds.ArenaCoin => UIAdvancedArena.ShowUI,
            "FS3" or ItemIds.Laurels => () => UIBuyItem.Show(currency),
            _ => () => UIDecomposeShop.Show(currency),
        });

        // The market is closed before the campaign opens, unlike the other targets, which are
        // called with the market left as it is.
        void GoToCampaign()
        {
            CloseUI();
            UILevel.ShowLatest();
        }
    }
}

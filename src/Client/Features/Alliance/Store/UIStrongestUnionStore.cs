/*
 * Lists the offers of the table "union_store" by page and sells them for the player's group_gold.
 * A tab, or a change of the coins or the bag, leads to Refresh, which picks the page's offers and
 * lets ShowOffer fill the rows. A row's button hands its offer to Buy, whose dialog passes the
 * chosen count on to Shop.GroupBuyItem.
 */
namespace Crownmere;

/// <summary>Sells things for the coins that members earn when they help each other.</summary>
public sealed class UIStrongestUnionStore : XUI
{
    const string Coins = "POINT_P";

    /// <summary>The tabs, in the order of the table's pages.</summary>
    static readonly string[] s_tabs = ["SpecialBtn", "ResBtn", "BattleBtn", "SpeedBtn"];

    public UIStrongestUnionStore() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static int Owned => Player.GetInt("group.group_gold");

    UIToggleEx Tabs => xWidget<UIToggleEx>("Toggle");

    public static void Show() => UIMgr.instance.ShowUI("StrongestUnionStoreUI");

    public override void OnStart()
    {
        Tabs.SetListener(Refresh);
        xButton("AddBtn").SetListener(_ =>
        {
            CloseUI();
            Alliance.GetMyUnionInfo(static reply => UIStrongestUnionHelp.Show(reply.GetInt("group.reset_time"), false));
        });
        // The rows show both: the coins decide whether a price can be paid, and the bag tells how
        // many the player has.
        RefreshOn("group.group_gold", "bagView.item_list");
    }

    public override void OnShow(XEvent e) => Tabs.SetTab(s_tabs[0], true);

    protected override void Refresh()
    {
        xLabel("ConsumeCurrency/num").SetText(XUtil.ToFormatString(Owned, 1));
        // Pages count from 1: "BattleBtn" has index 2 and so page 3. Without a known tab IndexOf
        // gives -1, which makes page 0.
        var page = Array.IndexOf(s_tabs, Tabs.currentTab?.gameObject.Name) + 1;
        xWidget<XList>("list").Fill(ConfigManager.GetTable("union_store").Values.OfType<JsonTree>()
            .Where(offer => offer.GetInt("page") == page), ShowOffer);
    }

    static void ShowOffer(GameObject row, JsonTree offer)
    {
        var id = offer.GetString("item");
        var count = offer.GetInt("num");
        var price = offer.GetInt("need_score");
        var box = row.GetWidget<XZemViewBox>("vb");
        row.Name = id;
        box.showCount = count > 1;
        box.SetItem(id, count);
        row.GetWidget<Label>("name").SetText(ZemItemController.GetItemName(id));
        row.GetWidget<Label>("num").SetText(Localization.Get("prison_68", XUtil.ToFormatString(Bag.GetItemCount(id), 1)));
        row.GetWidget<PriceTag>("BuyBtn").Show(Coins, price, Owned >= price);
        row.GetElement("BuyBtn").SetListener(_ => Buy(id, count, price));
    }

    /// <summary>
    /// Owned is read at the tap, not when the row was drawn. Just a bundle tells its size; a single
    /// item passes 0.
    /// </summary>
    static void Buy(string id, int count, int price) => UIBuyItemsOtherCurrency.ShowUI(id, price, Owned, Coins,
        s_allCount: ConfigManager.rules.GetInt("union_store_most"), cb: choice => Shop.GroupBuyItem(choice.GetInt("count"), id, null),
        itemCount: count > 1 ? count : 0);
}

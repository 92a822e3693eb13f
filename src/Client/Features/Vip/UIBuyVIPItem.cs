/*
 * Lists the VIP items of the current tab, each with a button that uses one or buys it. Show names
 * the tab, and Refresh fills the rows on a change of tab or bag. A tap leads to Use, directly for
 * an owned item or through the diamond payment for a missing one, and Use calls the VIPController
 * that fits the tab and then refreshes.
 */
namespace Crownmere;

/// <summary>The items that bring VIP points or VIP time: used when the player has them, else bought and used at once.</summary>
public sealed class UIBuyVIPItem : XUI
{
    const string Time = "VIPActive";

    public UIBuyVIPItem() => m_modal = MODAL_TYPE.MODAL;

    UIToggleEx Tabs => xWidget<UIToggleEx>("Tabs");

    /// <summary>
    /// Without a current tab this is false, so the rows show the items for points.
    /// </summary>
    bool IsTime => Tabs.currentTab?.gameObject.Name == Time;

    /// <param name="tabName">"VIPActive" or "VIPPoint".</param>
    public static void Show(string tabName) => UIMgr.instance.ShowUI("BuyVIPItemUI", JsonTree.Create("tabName", tabName));

    public override void OnStart()
    {
        RefreshOn("bagView.item_list");
        Tabs.SetListener(Refresh);
    }

    /// <summary>
    /// Any name but "VIPActive" leads to the points tab.
    /// </summary>
    public override void OnShow(XEvent e) => Tabs.SetTab(e.ps.GetString("tabName") == Time ? Time : "VIPPoint", true);

    protected override void Refresh() => xWidget<XList>("rows").Fill(
        Bag.GetItemIDsByType(IsTime ? enItemType.VIP_ACTIVATION : enItemType.VIP_SCORE), (row, id) =>
        {
            var item = ZemItemController.GetItemCfg(id);
            // Count decides the whole row: with 3 the button is teal, gets price 0 and uses one;
            // with 0 it is amber, gets the price and goes through Shop.UseDiamond.
            var count = Bag.GetItemCount(id);
            var price = ZemItemController.GetItemPrice(id);
            row.GetWidget<XZemViewBox>("VB").SetItem(id, count);
            row.GetWidget<Label>("Name").SetText(ZemItemController.GetItemName(item));
            row.GetWidget<Label>("Desc").SetText(ZemItemController.GetItemDes(item));
            row.GetWidget<Label>("UseLabel").SetTextKey(count < 1 ? "word_buy" : "teleport_function_16");
            var button = row.GetWidget<Button>("Btn");
            button.SetButtonSpriteName(count < 1 ? "button_amber" : "button_teal");
            row.GetWidget<PriceTag>("Btn").ShowIfAny(count < 1 ? price : 0);
            button.SetListener(_ =>
            {
                // Whoever has just used his last one may not have seen that the next one costs something.
                if (count > 0)
                    Use(id, VipRules.Owned);
                else
                    Shop.UseDiamond(price, () => Use(id, VipRules.Bought), ZemShopController.EUseDiamondTipFlag.BUY_ITEM_BOX);
            });
        });

    /// <summary>
    /// The type tells the controller whether the item was owned or has just been bought; one item
    /// is used either way.
    /// </summary>
    void Use(string id, int type)
    {
        var then = WhileOpen(_ =>
        {
            UIMgr.instance.ShowMessage("word_suOperation");
            Refresh();
        });
        if (IsTime)
            VIPController.ActivateVIP(id, 1, type, true, then);
        else
            VIPController.AddVipPoint(id, 1, type, true, then);
    }
}

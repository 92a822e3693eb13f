namespace Crownmere;

/// <summary>Says that items are missing, and buys them at once.</summary>
public sealed class UIBuyItemTip : XUI
{
    string Item => viewData!.GetString("buyItemId");

    int Count => viewData!.GetInt("buyItemCount");

    /// <param name="buyItemId">An item of the general store.</param>
    /// <param name="cb">Called when they are bought.</param>
    public static void Show(string buyItemId, int buyItemCount, Action? cb) =>
        UIMgr.instance.ShowUI("BuyItemTipUI", JsonTree.Create("buyItemId", buyItemId, "buyItemCount", buyItemCount, "cb", cb));

    public override void OnStart()
    {
        xButton("btn").SetListener(_ => Bag.BuyItems(Item, Count, _ =>
        {
            CloseUI();
            (viewData!["cb"] as Action)?.Invoke();
        }));
    }

    public override void OnShow(XEvent e)
    {
        var box = xWidget<XZemViewBox>("vb");
        box.showCount = true;
        box.SetItem(Item, Count);
        xLabel("tipLbl").SetText(Localization.Get(Item == ItemIds.VictorsPass ? "copy_tips12" : "buy_missing", Count));
        xWidget<PriceTag>("btn").Show("D", ZemItemController.GetItemPrice(Item) * Count);
    }
}

namespace Crownmere;

/// <summary>Sells any number of one thing in the points store.</summary>
public sealed class UIBuyIntegralItems : QuantityDialog
{
    /// <param name="type">The stock of the store.</param>
    /// <param name="itemID">The good's place in it.</param>
    /// <param name="max_count">How often the player may still buy it.</param>
    public static void ShowUI(string type, string itemID, int have_score, int s_count = 1, int max_count = 999) =>
        UIMgr.instance.ShowUI("BuyIntegralItemsUI",
            JsonTree.Create("type", type, "item_id", itemID, "have_score", have_score, "s_count", s_count, "max_count", max_count));

    public override void OnShow(XEvent e)
    {
        var row = ConfigManager.GetRow("score_store", e.ps.GetString("type")).GetTree(e.ps.GetString("item_id"));
        Offer(row.GetString("item"), row.GetInt("sell_price"), ItemIds.Points, e.ps.GetInt("s_count"),
            e.ps.GetInt("max_count"), row.GetInt("num"));
    }

    protected override bool CanPay(long price) => viewData!.GetInt("have_score") >= price;

    protected override void Buy(int count)
    {
        if (!CanPay(Total))
        {
            UIMgr.instance.ShowMessage("noPoint");
            return;
        }
        Activities.GetIntegralStorePointBuyItem(viewData!.GetString("item_id"), count, _ =>
        {
            UIMgr.instance.ShowMessage("points_bought");
            UIMgr.instance.OnEvent(UIIntegralStore.Screen, "UpdateUI");
            CloseUI();
        });
    }
}

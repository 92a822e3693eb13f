namespace Crownmere;

/// <summary>Sells any number of one thing in the store of the theme.</summary>
public sealed class UIThemeBuyItems : QuantityDialog
{
    const string Store = "9";

    /// <param name="itemIndex">The good's place in the store.</param>
    /// <param name="count">How many the player can have at most.</param>
    /// <param name="consume_id">What is paid with.</param>
    /// <param name="consumeNum">The price of one.</param>
    /// <param name="itemCount">How many of the item come for one price.</param>
    public static void Show(string item_id, string itemIndex, int count, string consume_id, int consumeNum, UIEventCallback? cb,
        int itemCount = 0)
    {
        if (count < 1)
            UIMgr.instance.ShowMessage("Maincity_401");
        else
            UIMgr.instance.ShowUI("ThemeBuyItemsUI", JsonTree.Create("item_id", item_id, "itemIndex", itemIndex, "count", count,
                "consume_id", consume_id, "consumeNum", consumeNum, "cb", cb, "itemCount", itemCount));
    }

    public override void OnShow(XEvent e) =>
        Offer(e.ps.GetString("item_id"), e.ps.GetInt("consumeNum"), e.ps.GetString("consume_id"), 1, e.ps.GetInt("count"),
            e.ps.GetInt("itemCount"));

    protected override void Buy(int count) =>
        Activities.BuyThemeStoreItem(Store, viewData!.GetString("itemIndex"), WhileOpen(Answer), viewData.GetInt("consumeNum"), count);
}

/*
 * Shows the general store from a configuration table, without asking the server for a view. The
 * chosen tab is turned into a page number, and ShowPage fills the shelves with the goods of that
 * page.
 */
namespace Crownmere;

/// <remarks>The general store, which always has everything.</remarks>
public sealed partial class UIMysteryStoreShop
{
    /// <summary>
    /// The numbers are text because they are compared with the "page" of a good as text.
    /// </summary>
    static readonly Dictionary<string, string> s_pages = new()
    {
        ["SpecialBtn"] = "1", ["ResBtn"] = "2", ["BattleBtn"] = "3", ["SpeedBtn"] = "4",
    };

    UIToggleEx Pages => xWidget<UIToggleEx>("ShopInfo/Toggle");

    void StartShop() => Pages.SetListener(UpdataStoreList);

    /// <summary>
    /// Opening the store starts at the first page, whichever tab was chosen before.
    /// </summary>
    void RefreshShop() => Pages.SetTab("SpecialBtn", true);

    void UpdataStoreList() => ShowPage(xWidget<XList>("ShopList"), Pages.currentTab?.gameObject.Name ?? ""); // sic

    /// <summary>Fills a shelf with what a tab of the general store has.</summary>
    internal static void ShowPage(XList shelves, string tab)
    {
        var goods = ConfigManager.GetTable(GlobalManager.IS_NEW_MAP ? "diamond_store_FB" : "diamond_store_FB1");
        // A tab that isn't in the table gives null here, not an exception.
        var page = s_pages.GetValueOrDefault(tab);
        shelves.Fill([.. goods.Values.OfType<JsonTree>().Where(good => good.GetString("page") == page)], static (cell, good) =>
        {
            var (shelf, item) = (cell.GetComponent<StoreGood>()!, good.GetString("item"));
            var price = ZemItemController.GetItemPrice(item);
            shelf.Show(item, good.GetInt("num"), Owned(item));
            shelf.Sell("D", price, Lord.diamond >= price, () => UIBuyItems.ShowUI(item));
        });
    }
}

/*
 * Sells goods for arena coins. RequestAdvancedArenaShop fetches the view, keeps it in m_arenaShop,
 * sets the clock and draws; UpdateAdvancedArenaShop draws from the kept view alone, so a purchase
 * or a change of the purse needs no new request.
 */
namespace Crownmere;

/// <remarks>The store of the great arena, which takes the coins that are won there.</remarks>
public sealed partial class UIMysteryStoreShop
{
    JsonTree m_arenaShop = JsonTree.Empty;

    /// <param name="isRefresh">Other goods at once, for diamonds.</param>
    void RequestAdvancedArenaShop(bool isRefresh) => Shop.GetAdvancedArenaShopView(isRefresh, WhileOpen(view =>
    {
        // Kept before the drawing below, which reads the field and not the reply.
        m_arenaShop = view;
        var rules = ConfigManager.rules;
        // The view counts the changes already made, so a limit of 5 with 2 made leaves 3.
        xWidget<StoreRenewal>("AdvancedAreneInfo/renewal").Show(view.GetInt("e_t"),
            rules.GetInt("h_store_flash_limit") - view.GetInt("r_n"),
            rules.GetInt("h_store_flash"), RequestAdvancedArenaShop);
        UpdateAdvancedArenaShop();
    }));

    void UpdateAdvancedArenaShop() =>
        xWidget<XList>("itemsPanel").Fill(m_arenaShop.GetSubJsonTreeList("list"), (cell, good) =>
        {
            var shelf = cell.GetComponent<StoreGood>()!;
            var item = good.GetString("item");
            var price = good.GetInt("need");
            shelf.Show(item, good.GetInt("num"), Owned(item));
            shelf.Sell(ItemIds.ArenaCoin, price, Lord.hcoin >= price, () =>
            {
                // Counted again at the click, as the coins may have changed since the shelf was
                // drawn.
                if (Lord.hcoin < price)
                    UIMgr.instance.ShowMessage("no_enough_item");
                else
                    UIBuyItemsOtherCurrency.ShowUI(item, price, Lord.hcoin, ItemIds.ArenaCoin, cb: answer =>
                        Shop.BuyAdvancedArenaShop(good.GetString("id"), answer.GetInt("count"), WhileOpen(_ => UpdateAdvancedArenaShop())),
                        itemCount: good.GetInt("num"));
            });
        });
}

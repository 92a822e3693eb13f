/*
 * Maps labels to actions that each open one purchase dialog with fixed arguments, so that it can
 * be shown without playing up to it.
 */
namespace Crownmere;

/// <summary>The dialogs in which things are bought.</summary>
sealed class BuyingSamples : ISamples
{
    /// <summary>
    /// Builds a new dictionary at each access, and no dialog opens until its action is invoked.
    /// Labels must differ, hence the extra word after some names: with this kind of initialiser, a
    /// second equal key would silently replace the first.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["BuyItemsUI"] = static () => UIBuyItems.ShowUI("SPDA4", 2),
        ["BuyItemsUI exchange"] = static () => UIExchangeItems.ShowUI("MAT_ORE3", "MAT_ORE1", 1, 7, 4, null),
        ["BuyItemsExtendUI"] = static () => UIBuyItemsExtend.ShowUI(UIBuyItemsExtend.TableType.item_sell, "RG2", 5),
        ["BuyItemsOtherCurrencyUI"] = static () =>
            UIBuyItemsOtherCurrency.ShowUI("HERO_MEDAL", 12, 340, "M", 3, cb: static _ => { }, itemCount: 5),
        ["BuyItemMessageBox"] = static () => UIBuyItemMessageBox.Show("D", 120, "Let the builders finish at once?", null, true),
        ["BuyItemMessageBox two"] = static () => UIBuyItemMessageBox.Show("D", 50, "Call a new lord for this?", null, false, "M", 24000),
        ["WallBuyItemsUI"] = static () => UIWallBuyItems.ShowUI("SITE_FIX1", 3200, 6000, Lord.k, 10, 10),
        ["WallBuyItemsUI wall"] = static () => UIWallBuyItems.ShowUI("WALL_HP1", 60_000, null),
        ["BuyItemTipUI"] = static () => UIBuyItemTip.Show("BS1", 5, null),
    };
}

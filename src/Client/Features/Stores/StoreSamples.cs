/*
 * Lists the sample screens of the market by name, each with an action that opens one store through
 * UIMysteryStoreShop.Show or, for the scrap screen, opens it and feeds it made-up events.
 */
namespace Crownmere;

/// <summary>The market, each store of it.</summary>
sealed class StoreSamples : ISamples
{
    /// <summary>
    /// Each read builds a new dictionary, so a caller that changes his copy leaves later readers
    /// untouched.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["MysteryStoreShopUI"] = static () => UIMysteryStoreShop.Show(UIMysteryStoreShop.ShopConst.MythShop),
        ["MysteryStoreShopUI arena"] = static () => UIMysteryStoreShop.Show(UIMysteryStoreShop.ShopConst.AdvancedArenaShop),
        ["MysteryStoreShopUI scrap"] = static () => UIMysteryStoreShop.Show(UIMysteryStoreShop.ShopConst.DecomposeShop),
        ["MysteryStoreShopUI vip"] = static () => UIMysteryStoreShop.Show(UIMysteryStoreShop.ShopConst.VIPShop),
        ["MysteryStoreShopUI general"] = static () => UIMysteryStoreShop.Show(UIMysteryStoreShop.ShopConst.Shop),
        ["MysteryStoreShopUI deals"] = static () => UIMysteryStoreShop.Show(UIMysteryStoreShop.ShopConst.PreferentialShop),
        ["MysteryStoreShopUI laurels"] = static () => UIMysteryStoreShop.Show(UIMysteryStoreShop.ShopConst.ActiveShop),
        ["DecomposeShopUI"] = static () =>
        {
            // The screen is opened first and the three picks follow by CallLater, so that they
            // don't fire in the same call as Show.
            UIDecomposeShop.Show("MP");
            foreach (var (item, count) in (ReadOnlySpan<(string, int)>)[("MAT_LEATHER1", 40), ("MAT_ORE2", 25), ("MAT_SILK1", 7)])
                GlobalManager.instance.CallLater(.1f, () => PlayerEvents.FireEvent(CommonEventName.UpdateDecomposeData,
                    JsonTree.Create("itemId", item, "state", true, "count", count)));
        },
    };
}

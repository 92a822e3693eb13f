/*
 * Lists named actions that open the shop, the contents of a pack and the hero offer with fixed
 * sample arguments.
 */
namespace Crownmere;

/// <summary>The shop, what is in a pack, and what heroes want.</summary>
sealed class ShopSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["StoredValueNewUI"] = static () => UIStoredValueNew.Show(),
        ["StoredValueNewUI diamonds"] = static () =>
            ZemShopController.GetStoredValueInfo(static info =>
            {
                // The shop's OnShow reads this key to choose its tab; without it the packs are
                // shown.
                info["tab"] = "btn_diamond";
                UIMgr.instance.ShowUI("StoredValueNewUI", info);
            }),
        ["ShowStoredValueItemsUI"] = static () => UIShowStoredValueItems.Show("102", ConfigManager.GetConfig("payment_pc_h5", "102")!, 0),
        ["HeroRaiseUI"] = static () => UIHeroRaise.Show(UIHeroRaise.Const.SelectedPack),
    };
}

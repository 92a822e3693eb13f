using System.Globalization;

namespace Crownmere;

/// <summary>Asks before an item is used for the alliance; whoever has none buys it with that.</summary>
static class AllianceItem
{
    public static void Use(string item, Action use)
    {
        var name = Localization.Get(ZemItemController.GetItemCfg(item)?.GetString("name") ?? item);
        if (Bag.GetAllKindsItemCount(item) > 0)
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("union_use_item", name, Bag.GetAllKindsItemCount(item).ToString(CultureInfo.InvariantCulture)), use);
        else
            Shop.UseDiamond(ConfigManager.GetConfig("item_sell", item)?.GetInt("D_purchase") ?? 0, use, ZemShopController.EUseDiamondTipFlag.NONE,
                Localization.Get("union_buy_item", name));
    }
}

/*
 * Sells the rows of the "ancient_store" table, ordered by their "sort" value, with
 * AncientStoreBought supplying a number for each id. The order looks every good up in that table
 * again, so each id must be one of its keys. A button leads on to the forge.
 */
namespace Crownmere;

/// <summary>Sells gear of old times for the coins of the ancient realm.</summary>
public sealed class UIAncientStore() : AncientCoinStore("ACOIN")
{
    const int RealmGear = 4;

    protected override IEnumerable<CoinGood> Goods =>
        GoodsOf(ConfigManager.GetConfig("ancient_store"), ZemActivityController.AncientStoreBought)
        .OrderBy(static good => ConfigManager.GetConfig("ancient_store", good.Id)!.GetInt("sort"));

    protected override string Rules => "ancient_store_rules";

    public static void Show() => UIMgr.instance.ShowUI("AncientStoreUI", new JsonTree());

    public override void OnStart()
    {
        base.OnStart();
        xButton("GotoForge").SetListener(static _ => UIForgeAllSpecialEquip.Show(RealmGear));
    }

    protected override void Buy(CoinGood good, int count, UIEventCallback then) => Activities.BuyAncientStoreItem(good.Id, count, then);
}

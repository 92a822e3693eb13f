/*
 * Sells goods from the honour store data that ZemActivityController holds, so that data must be
 * there before the window draws. Show therefore opens the window only from the callback of its
 * request, and Renew repeats the request and redraws. Goods pairs each id under "config" with the
 * number at "honor_store." plus that id.
 */
namespace Crownmere;

/// <summary>Sells rare things to those who have won honour in the ancient realm.</summary>
public sealed class UIAncientScoreStore() : AncientCoinStore("BC")
{
    const string PacksLeft = "honor_pack_num";

    static JsonTree Store => ZemActivityController.GetAncientHonorStoreData();

    protected override IEnumerable<CoinGood> Goods =>
        GoodsOf(Store.GetSubJsonTree("config"), static id => Store.GetInt("honor_store." + id));

    protected override string Rules => "battleEventDesc";

    public static void Show() => Activities.AncientHonorStoreView(static _ => UIMgr.instance.ShowUI("AncientScoreStoreUI"));

    public override void OnStart()
    {
        base.OnStart();
        xButton("btn_coin").SetListener(static _ => UIBuyRepeatGiftPack.Show(PackIds.Honour, Store.GetInt(PacksLeft), "honorCoinPack"));
        // The path ends in the same key as PacksLeft; change both together, or the button's state
        // goes stale.
        RefreshOn("ancientView.honorStoreView.honor_pack_num");
    }

    protected override void Refresh()
    {
        base.Refresh();
        xSubObject("btn_coin").SetPossible(Store.GetInt(PacksLeft) > 0);
    }

    protected override void Renew() => Activities.AncientHonorStoreView(WhileOpen(_ => Refresh()));

    protected override void Buy(CoinGood good, int count, UIEventCallback then) =>
        Activities.BuyAncientHonorStoreItem(good.Id, count, then);
}

/*
 * Sells goods for war coins, with the shared work done by CoinStore. Show fetches the store's data
 * and OnShow keeps it in m_data, from which the goods, the counts already bought and the packs
 * left are read. Purchases and payment notices change m_data in place, so a redraw needs no new
 * request.
 */
namespace Crownmere;

/// <summary>The store of the war between kingdoms, open from the first blow until the fallen are back.</summary>
public sealed class UICrossWarStore() : CoinStore(ItemIds.WarCoin)
{
    const string PacksLeft = "honor_pack_num", Bought = "honor_store";

    JsonTree m_data = JsonTree.Empty;

    protected override IEnumerable<CoinGood> Goods => m_data.GetTree("config")
        .Where(static row => row.Value is JsonTree)
        .Select(row => CoinGood.Of(row.Key, (JsonTree)row.Value!, m_data.GetInt($"{Bought}.{row.Key}")));

    protected override string Rules => "crossWarPointChangeRule";

    public static void Show() => Activities.CrossWarStoreView(static view => UIMgr.instance.ShowUI("CrossWarStoreUI", view));

    public override void OnStart()
    {
        base.OnStart();
        xButton("btn_coin").SetListener(_ => UIBuyRepeatGiftPack.Show(PackIds.WarCoins, m_data.GetInt(PacksLeft), "honorCoinPack"));
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
    }

    public override void OnShow(XEvent e)
    {
        // Must precede base.OnShow, so that nothing there reads the goods from old or empty data.
        m_data = e.ps;
        base.OnShow(e);
    }

    protected override void Refresh()
    {
        base.Refresh();
        xSubObject("btn_coin").SetPossible(m_data.GetInt(PacksLeft) > 0);
    }

    protected override void ShowTime(GameObject line) => Phase.Tell(line, "activity_alreadyEnd", null,
        CrossWarController.Course("word_StartSoon", "holycity_42", "resurTime"));

    protected override IEnumerable<string?> Obstacles(CoinGood good)
    {
        // Null means no obstacle. Buying is possible from the opening until the recovery ends.
        yield return CrossWarController.isCrossWarAndResurrectionTime() ? null : "world_boss_1002";
        yield return Missing(good);
    }

    protected override void Buy(CoinGood good, int count, UIEventCallback then) => Activities.CrossWarStoreBuy(good.Id, count, info =>
    {
        // The new counts are stored before the caller goes on, so that it finds them in Goods.
        m_data[Bought] = info[Bought];
        then(info);
    });

    void OnPayNotice(XEvent e)
    {
        // Notices of other packs are passed over, and the count never falls below zero. From 1 it
        // goes to 0, and Refresh then disables the button.
        if (e.ps.GetString("data.info.id") != PackIds.WarCoins || m_data.GetInt(PacksLeft) < 1)
            return;
        m_data.AddInt(PacksLeft, -1);
        Refresh();
    }
}

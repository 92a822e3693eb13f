/*
 * Sells the rows of the table "lottery_game_shop" for the coin DIVINE_GEM, on the frame that
 * CoinStore gives. Show hands over the divination's view, OnShow keeps it in m_data, and the
 * overrides read times and purchases from there. A purchase brings new "shop_data", which replaces
 * that part of m_data before the caller hears of it.
 */
namespace Crownmere;

/// <summary>The store of the divination, where its gems are spent.</summary>
public sealed class UIDivinationMysteryStore() : CoinStore("DIVINE_GEM")
{
    JsonTree m_data = JsonTree.Empty;

    protected override IEnumerable<CoinGood> Goods => ConfigManager.GetTable("lottery_game_shop")
        .Where(static row => row.Value is JsonTree).Select(row => Read(row.Key, (JsonTree)row.Value!)).OfType<CoinGood>();

    protected override string Rules => "word_LUCK_DRAW_bk_desc";

    /// <param name="data">The divination's view.</param>
    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("DivinationMysteryStoreUI", JsonTree.Create("data", data));

    public override void OnShow(XEvent e)
    {
        // Set before the base runs, since the goods, times and obstacles are read from it.
        m_data = e.ps.GetTree("data");
        base.OnShow(e);
    }

    protected override void Wire(GameObject coins) => coins.SetListener(_ =>
    {
        CloseUI();
        UIDivinationNew.Show();
    });

    protected override void ShowTime(GameObject line) => Phase.Tell(line, "activity_alreadyEnd", Refresh,
        new("word_StartSoon", m_data.GetInt("start_time")), new("personal_activity_3", m_data.GetInt("end_time"), IsEndPart: true));

    protected override IEnumerable<string?> Obstacles(CoinGood good)
    {
        // Both bounds belong to the open time: with 100 and 200, neither 100 nor 200 yields a key,
        // but 99 and 201 do.
        yield return Now > m_data.GetInt("end_time") ? "activity_alreadyEnd" : Now < m_data.GetInt("start_time") ? "world_boss_1002" : null;
        yield return Missing(good);
    }

    protected override void Buy(CoinGood good, int count, UIEventCallback then) => Activities.DivinationBuyShopItem(good.Id, count, reply =>
    {
        m_data.SetSubJsonTree("shop_data", reply.GetSubJsonTree("shop_data") ?? new());
        then(reply);
    });

    /// <summary>
    /// Only the first entry of each list counts. A row where either list is empty gives null, which
    /// OfType drops from the goods.
    /// </summary>
    CoinGood? Read(string id, JsonTree row) =>
        JsonTree.ToID_CountArray(row.GetTree("sell_item")) is [var sold, ..]
        && JsonTree.ToID_CountArray(row.GetTree("consume_item")) is [var price, ..]
            ? new(id, sold.id, sold.count, (int)price.count, row.GetInt("limit"), m_data.GetInt("shop_data." + id)) : null;
}

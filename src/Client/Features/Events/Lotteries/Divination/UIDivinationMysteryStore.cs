namespace Crownmere;

/// <summary>The store of the divination, where its gems are spent.</summary>
public sealed class UIDivinationMysteryStore : XUI
{
    const string DIVINE_GEM = nameof(DIVINE_GEM);

    JsonTree m_data = JsonTree.Empty;

    public UIDivinationMysteryStore() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="data">The divination's view.</param>
    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("DivinationMysteryStoreUI", JsonTree.Create("data", data));

    public override void OnStart()
    {
        base.OnStart();
        xButton("RuleBtn").SetListener(static _ => UIRule.Show(0, Localization.Get("word_LUCK_DRAW_bk_desc"), "word_ruleDescription"));
        xButton("Currency").SetListener(_ =>
        {
            CloseUI();
            UIDivinationNew.Show();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_data = e.ps.GetSubJsonTree("data") ?? JsonTree.Empty;
        Refresh();
    }

    protected override void Refresh()
    {
        xLabel("Gems").SetText(XUtil.ToFormatString(Bag.GetItemCount(DIVINE_GEM), 1));
        Phase.Count(xWidget<XCountdown>("EndTime"), Refresh,
            ("word_StartSoon", m_data.GetInt("start_time")), ("personal_activity_3", m_data.GetInt("end_time")));
        if (Now > m_data.GetInt("end_time"))
            xLabel("EndTime").SetTextKey("activity_alreadyEnd");
        var goods = ConfigManager.GetConfig("lottery_game_shop") ?? JsonTree.Empty;
        xWidget<XList>("Goods").Fill(goods.GetKeys(), (cell, id) =>
            ShowGood(cell.GetComponent<StoreGood>()!, id, goods.GetSubJsonTree(id)!));
    }

    void ShowGood(StoreGood shelf, string id, JsonTree row)
    {
        if (JsonTree.ToID_CountArray(row.GetSubJsonTree("sell_item") ?? JsonTree.Empty) is not [var sold, ..]
            || JsonTree.ToID_CountArray(row.GetSubJsonTree("consume_item") ?? JsonTree.Empty) is not [var price, ..])
            return;
        var (limit, owned) = (row.GetInt("limit"), Bag.GetItemCount(price.id));
        var left = limit - m_data.GetInt("shop_data." + id);
        var isNew = Bag.CheckLimitItemUnlock(sold.id);
        shelf.Show(sold.id, sold.count, $"{limit - left}/{limit}");
        if (!isNew)
            shelf.SellOut();
        else
            shelf.Sell(price.id, price.count, left > 0 && owned >= price.count, () => Buy(id, sold.id, price, left));
    }

    void Buy(string id, string item, ID_Count price, int left)
    {
        var owned = Bag.GetItemCount(price.id);
        if (Now < m_data.GetInt("start_time") || Now > m_data.GetInt("end_time"))
            UIMgr.instance.ShowMessage(Now > m_data.GetInt("end_time") ? "activity_alreadyEnd" : "world_boss_1002");
        else if (left < 1)
            UIMgr.instance.ShowMessage("msg_code_324");
        else if (owned < price.count)
            UIMgr.instance.ShowMessage(Localization.Get("ship_function_6",
                ZemItemController.GetItemName(ZemItemController.GetItemCfg(price.id), true)));
        else
            UIUseItems.ShowUI(item, price.count == 0 ? 0 : Math.Min((int)(owned / price.count), left), 1, false,
                chosen => Send(id, chosen.GetInt("useNum")), "word_buy", "word_number");
    }

    void Send(string id, int count)
    {
        if (count < 1)
            UIMgr.instance.ShowMessage("Maincity_136");
        else
            Activities.DivinationBuyShopItem(id, count, WhileOpen(reply =>
            {
                m_data.SetSubJsonTree("shop_data", reply.GetSubJsonTree("shop_data") ?? new());
                Refresh();
            }));
    }
}

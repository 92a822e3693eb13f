namespace Crownmere;

/// <summary>Sells any number of one item: for diamonds, or for other items when whoever opens it hands them over himself.</summary>
public sealed class UIBuyItems : XUI
{
    /// <summary>Screens that miss items.</summary>
    static readonly string[] s_callers =
    [
        "CastleBuildingInfoUI", "CastleWallBuildingInfoUI", "FunctionBuildingInfoUI", "BarracksBuildingInfoUI", "HouseBuildingInfoUI",
        "ResourcesBuildingInfoUI", "WatchTowerBuildingInfoUI",
    ];

    int m_price;

    public UIBuyItems() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string Item => viewData!.GetString("item_id");

    /// <summary>The item is paid with another one, not with diamonds.</summary>
    bool IsExchange => viewData!.GetBool("notInItemSell");

    XNumSelectProcessBar Number => xWidget<XNumSelectProcessBar>("NumSelectBar");

    /// <param name="cb">Gets the reply, or with <paramref name="use_items_buy"/> off only the number ("num").</param>
    /// <param name="pos">Where the items fly to; the corner of the screen when it isn't set.</param>
    /// <param name="limit_num">The most at once; 0 for what the table allows.</param>
    public static void ShowUI(string itemID, int s_count = 1, XCallbackFunc? cb = null, Vector3 pos = default, bool use_items_buy = true,
        int limit_num = 0)
    {
        if (ConfigManager.GetConfig("item_sell", itemID) is null)
            GlobalManager.LogError($"error {itemID} can not buy");
        else
            UIMgr.instance.ShowUI("BuyItemsUI", JsonTree.Create("item_id", itemID, "s_count", s_count, "cb", cb, "pos", pos,
                "use_items_buy", use_items_buy, "limit_num", limit_num));
    }

    /// <summary>Lets the player choose how many he wants for another item.</summary>
    public static void ShowUINoItemSell(string itemID, string cost_need_item_id, int per_cost_need, int cost_limit, int s_count = 1,
        XCallbackFunc? cb = null) => UIMgr.instance.ShowUI("BuyItemsUI", JsonTree.Create("item_id", itemID, "cost_need_item_id", cost_need_item_id,
            "per_cost_need", per_cost_need, "limit_num", cost_limit, "s_count", s_count, "cb", cb, "notInItemSell", true));

    public override void OnStart()
    {
        base.OnStart();
        xButton("use").SetListener(_ => Buy());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        var item = ZemItemController.GetItemCfg(Item) ?? JsonTree.Empty;
        xWidget<XZemViewBox>("vb").SetItem(Item, 0);
        xLabel("itemName").SetText(ZemItemController.GetItemName(item));
        xLabel("itemDesc").SetText(ZemItemController.GetItemNote(item));
        xWidget<Sprite>("diamondIcon").SetSpriteName(IsExchange ? ZemItemController.GetItemIcon(e.ps.GetString("cost_need_item_id")) : "D");
        m_price = IsExchange ? e.ps.GetInt("per_cost_need") : ZemItemController.GetItemPrice(Item);

        var most = e.ps.GetInt("limit_num") is > 0 and var limit ? limit : ConfigManager.GetConfig("item_sell", Item)?.GetInt("D_num_limit") ?? 0;
        Number.SetNum(most, XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, ShowPrice);
        Number.SetNum(e.ps.GetInt("s_count", 1));
    }

    void ShowPrice()
    {
        if (Number.curNum < 1)
            Number.SetNum(1, false);
        xLabel("diamondNum").SetText(XUtil.ToFormatString((long)m_price * Number.curNum, 1));
        xSubObject("use").LayRow();
    }

    void Buy()
    {
        var number = Number.curNum;
        if (number < 1)
            UIMgr.instance.ShowMessage("formation_noSelectN");
        else if (IsExchange || !viewData!.GetBool("use_items_buy"))
            Answer(JsonTree.Create("num", number));
        else
        {
            var (shop, bag) = (Shop, Bag);
            var target = viewData["pos"] is Vector3 pos ? pos : default;
            shop.UseDiamond(m_price * number, () => bag.BuyItems(Item, number, OnBought, target), ZemShopController.EUseDiamondTipFlag.BUY_ITEM_BOX);
        }
    }

    void OnBought(JsonTree reply)
    {
        Answer(reply);
        foreach (var screen in s_callers)
            UIMgr.instance.OnEvent(screen, "UpdateUI");
    }

    void Answer(JsonTree result)
    {
        CloseUI();
        (viewData!["cb"] as XCallbackFunc)?.Invoke(result);
    }
}

namespace Crownmere;

/// <summary>
/// Lets the player choose how many he wants of one thing, and shows what they cost. What a purchase does is up to each dialog.
/// </summary>
public abstract class QuantityDialog : XUI
{
    /// <summary>Screens that miss items.</summary>
    static readonly string[] s_callers =
    [
        "CastleBuildingInfoUI", "CastleWallBuildingInfoUI", "FunctionBuildingInfoUI", "BarracksBuildingInfoUI", "HouseBuildingInfoUI",
        "ResourcesBuildingInfoUI", "WatchTowerBuildingInfoUI",
    ];

    string m_item = "", m_currency = "";
    int m_price;

    protected QuantityDialog() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>What the chosen number costs.</summary>
    protected long Total => (long)m_price * Number.curNum;

    XNumSelectProcessBar Number => xWidget<XNumSelectProcessBar>("NumSelectBar");

    public override void OnStart()
    {
        xButton("use").SetListener(_ =>
        {
            if (Number.curNum < 1)
                UIMgr.instance.ShowMessage("formation_noSelectN");
            else
                ZemItemController.AskIfItHelps(m_item, () => Buy(Number.curNum));
        });
    }

    /// <summary>Shows what the chosen number would lead to.</summary>
    protected virtual void ShowOutcome(int count) { }

    /// <summary>Whether the player has as much of another currency than diamonds.</summary>
    protected virtual bool CanPay(long price) => true;

    /// <summary>Called with one or more when the player wants them.</summary>
    protected abstract void Buy(int count);

    /// <param name="each">How many of the item come for one price; 0 shows no number.</param>
    /// <param name="currency">The sprite of what is paid with.</param>
    protected void Offer(string item, int price, string currency, int first, int most, int each = 0)
    {
        var row = ZemItemController.GetItemCfg(item) ?? JsonTree.Empty;
        var box = xWidget<XZemViewBox>("vb");
        box.showCount = each > 0;
        box.SetItem(item, each);
        xLabel("itemName").SetText(ZemItemController.GetItemName(row));
        xLabel("itemDesc").SetText(ZemItemController.GetItemNote(row));
        xLabel("price").SetText(XUtil.ToFormatString(price, 1));
        xWidget<Sprite>("SellIcon").SetSpriteName(currency);
        xSubObject("priceInfo").LayRow(Pivot.Left, 6);

        (m_item, m_price, m_currency) = (item, price, currency);
        Number.SetNum(most, XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, ShowTotal);
        Number.SetNum(first);
    }

    /// <summary>Buys an item of the general store, and tells those who may have missed it.</summary>
    protected void BuyForDiamonds(string item, int count, UIEventCallback? cb) =>
        Confirm(() => Bag.BuyItems(item, count, reply =>
        {
            CloseUI();
            foreach (var screen in s_callers)
                UIMgr.instance.OnEvent(screen, "UpdateUI");
            cb?.Invoke(reply);
        }, viewData!["pos"] is Vector3 pos ? pos : default));

    /// <summary>Goes on when the player has the diamonds and agrees to spend them.</summary>
    protected void Confirm(Action then) => Shop.UseDiamond(Total, then, ZemShopController.EUseDiamondTipFlag.BUY_ITEM_BOX);

    /// <summary>Leaves everything else to whoever opened the dialog.</summary>
    protected void Answer(JsonTree answer)
    {
        CloseUI();
        (viewData!["cb"] as UIEventCallback)?.Invoke(answer);
    }

    void ShowTotal()
    {
        // Where nothing is left to choose, it is the price of one.
        var price = Math.Max(m_price, Total);
        if (m_currency == "D")
            xWidget<PriceTag>("use").Show("D", price);
        else
            xWidget<PriceTag>("use").Show(m_currency, price, CanPay(price));
        ShowOutcome(Number.curNum);
    }
}

namespace Crownmere;

/// <summary>
/// One pack for real money, ready to be bought. It shows what its layout has room for and keeps itself up to date; the parts
/// "pack_row" and "pack_button" are two such layouts.
/// </summary>
public sealed class PackOffer : XUIBehaviour
{
    const string Table = "payment_pc_h5", FreeDiamonds = "_D", VipPoints = "icon_vipjifen";

    Action? m_bought;
    bool m_popUp;

    public string Pack { get; private set; } = "";

    JsonTree Row => ConfigManager.GetConfig(Table, Pack) ?? JsonTree.Empty;

    /// <summary>How often the player has bought a pack in the time for which its limit counts.</summary>
    public static int Bought(string pack) =>
        Game.Player.GetSubJsonTree("packs." + pack) is { } count && (count.GetInt64("end") is var end && (end == 0 || end > Now)) ? count.GetInt("num") : 0;

    /// <summary>Lists all that a pack brings: bonus diamonds with the mark of a gift, VIP points at the end.</summary>
    public static void ShowContents(XList list, JsonTree row, bool withDiamonds = true)
    {
        var contents = ZemShopController.GetRewardItems(row, null, withDiamonds, displayFreeDiamond: true);
        if (row.GetInt("score") is > 0 and var points)
            contents.SetInt(VipPoints, points);
        var factor = Activities.GetPlayerReturnGiftRewardMul(row);
        list.Fill(contents.GetKeys(), (cell, id) =>
        {
            var (box, count) = (cell.GetComponentInChildren<XZemViewBox>()!, contents.GetInt64(id));
            var more = id is "D" or FreeDiamonds or VipPoints ? 0 : ReturnGifts.More(count, factor);
            if (id == VipPoints)
            {
                box.SetIcon(VipPoints, count);
                cell.SetTip(static () => UITip.ShowTextTip("word_VIPPoints"));
            }
            else
                box.SetItem(id == FreeDiamonds ? "D" : id, count + more);
            box.freeFlag?.SetActive(id == FreeDiamonds);
            Elements.Find<Label>(cell, "itemName").SetText(id == VipPoints ? Localization.Get("word_VIPPoints") : ZemItemController.GetItemName(id == FreeDiamonds ? "D" : id));
            Elements.Find<Label>(cell, "itemNum").SetText(XUtil.ToFormatString(count, 1) + (more > 0 ? $"[09AC01] +{more}[-]" : ""));
        });
    }

    /// <param name="bought">Runs when the player has got this pack.</param>
    /// <param name="popUp">The goods fly to the bag; without it the first offers thank in their own way.</param>
    public void Show(string pack, Action? bought = null, bool popUp = true)
    {
        (Pack, m_bought, m_popUp) = (pack, bought, popUp);
        Refresh();
    }

    public void Buy() => Shop.BuyItem(Pack, null, m_popUp);

    public override void OnStart()
    {
        base.OnStart();
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
        GlobalManager.eventService.SetEventListener(CommonEventName.Update_Purchase_Event, this, OnPrices);
        RefreshOn("packs");
    }

    protected override void Refresh()
    {
        var row = Row;
        if (row.IsEmpty())
            return;
        Elements.Find<Label>(gameObject, "packName").SetTextKey(row.GetString("name"));
        if (Elements.Find<XList>(gameObject, "contents") is { } contents)
            ShowContents(contents, row);
        ShowPrice(row);
        ShowLimit(row.GetInt("limit"));
        UIStoredValueNew.UpdateLuckyStarItem(Pack, row, Elements.Find(gameObject, "LuckyStarInfo"), null);
    }

    void ShowPrice(JsonTree row)
    {
        var saved = PayController.GetPaymentDiscount(Pack);
        Elements.Find<Label>(gameObject, "price").SetText(PayController.GetPrice(PaymentPriceType.price, row));
        Elements.Find<Label>(gameObject, "oldPrice").SetText(saved > 0 ? $"[s]{PayController.GetPrice(PaymentPriceType.original_price, row)}[/s]" : "");
        if (Elements.Find(gameObject, "discount") is not { } badge)
            return;
        badge.SetActive(saved > 0);
        Elements.Find<Label>(badge, "Label").SetText(Localization.Get("pack_off", $"{saved * 100:0}%"));
    }

    void ShowLimit(int limit)
    {
        var left = limit - Bought(Pack);
        Elements.Find<Label>(gameObject, "left").SetText(limit == 0 ? "" : Localization.Get("pack_left", Math.Max(0, left), limit));
        var button = Elements.Find(gameObject, "Buy");
        button.SetListener(_ => Buy());
        button?.SetActive(limit == 0 || left > 0);
        Elements.Find(gameObject, "sold")?.SetActive(limit > 0 && left <= 0);
    }

    void OnPayNotice(XEvent e)
    {
        if (e.ps.GetString("data.info.id") == Pack)
            m_bought?.Invoke();
    }

    void OnPrices(XEvent e) => Refresh();
}

namespace Crownmere;

/// <summary>
/// One pack for real money, ready to be bought. It shows what its layout has room for and keeps itself up to date; the parts
/// "pack_row" and "pack_button" are two such layouts.
/// </summary>
public sealed class PackOffer : XUIBehaviour
{
    const string Table = "payment_pc_h5", FreeDiamonds = "_D", VipPoints = "icon_vipjifen", Card = "month";

    Action? m_bought;
    bool m_popUp;

    /// <summary>The badge says how much a pack is worth, not how much cheaper it is.</summary>
    public bool TellsWorth { get; set; }

    public string Pack { get; private set; } = "";

    /// <summary>Goods of this kind are listed before all others.</summary>
    public enItemType Lead { get; set; }

    /// <summary>How often the player may still buy the pack, where an event counts that itself.</summary>
    public int? Left { get; set; }

    JsonTree Row => ConfigManager.GetRow(Table, Pack);

    /// <summary>How often the player has bought a pack in the time for which its limit counts.</summary>
    public static int Bought(string pack)
    {
        if (Player.GetSubJsonTree("packs." + pack) is not { } count)
            return 0;
        var end = count.GetInt64("end");
        return end == 0 || end > Now ? count.GetInt("num") : 0;
    }

    /// <summary>What a pack is worth beside its price: "500% value".</summary>
    public static string Worth(string pack) =>
        Localization.Get("pack_worth", $"{Math.Ceiling(100 / (1 - PayController.GetPaymentDiscount(pack)) - 0.01):N0}%");

    /// <summary>Lists all that a pack brings: bonus diamonds with the mark of a gift, VIP points at the end.</summary>
    /// <param name="lead">Goods of this kind are listed before all others.</param>
    public static void ShowContents(
        XList list, JsonTree row, bool withDiamonds = true, bool withPoints = true, enItemType lead = enItemType.none)
    {
        if (row.GetString("id") == ZemShopController.PAYMENT_VIP_PASS_ID)
        {
            row = row.Clone();
            row["item"] = Shop.GetEliteMonthCardReward();
        }
        var contents = ZemShopController.GetRewardItems(row, null, withDiamonds, displayFreeDiamond: true);
        var (order, extras) = (InOrder(contents, row, lead), ExtrasOf(row));
        order.AddRange(extras.GetKeys().Except(order));
        if (withPoints && row.GetInt("score") is > 0 and var points)
        {
            contents.SetInt(VipPoints, points);
            order.Add(VipPoints);
        }
        var factor = Activities.GetPlayerReturnGiftRewardMul(row);
        var isDaily = row.GetString("type") == Card;
        list.Fill(order, (cell, id) =>
        {
            var isItem = id is not ("D" or FreeDiamonds or VipPoints);
            var count = contents.GetInt64(id);
            var extra = extras.GetInt64(id);
            ShowThing(cell, id, count + extra, isItem ? ReturnGifts.More(count, factor) : 0, isItem && isDaily && extra == 0);
        });
        if (list.m_columns == 0)
            FitIn(list);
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
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
        GlobalManager.eventService.SetEventListener(CommonEventName.Update_Purchase_Event, this, OnPrices);
        // What an event adds to packs comes and goes with the calendar, and daily packs are there again.
        RefreshOn("packs", "activityCalendar.data");
    }

    protected override void Refresh()
    {
        var row = Row;
        if (row.IsEmpty())
            return;
        Elements.Find<Label>(gameObject, "packName").SetTextKey(row.GetString("name"));
        if (Elements.Find<XList>(gameObject, "contents") is { } contents)
            ShowContents(contents, row, lead: Lead);
        ShowPrice(row);
        ShowLimit(row.GetInt("limit"));
        UIStoredValueNew.UpdateLuckyStarItem(Pack, row, Elements.Find(gameObject, "LuckyStarInfo"), () => LeftOf(row.GetInt("limit")) > 0);
    }

    /// <summary>Where a row has more things than room they are smaller, so that none lies under the price.</summary>
    static void FitIn(XList list)
    {
        var wanted = list.Sum(thing => thing.Width + list.x_padding) - list.x_padding;
        list.gameObject.LocalScale = new(Math.Min(1, list.GetComponent<Widget>()!.Width / (float)Math.Max(1, wanted)));
    }

    /// <param name="more">How many come on top for this player.</param>
    static void ShowThing(GameObject cell, string id, long count, long more, bool isDaily)
    {
        var box = cell.FindComponent<XZemViewBox>()!;
        var item = id == FreeDiamonds ? "D" : id;
        if (id == VipPoints)
        {
            box.Clear();
            box.SetIcon(VipPoints, count);
            box.gameObject.SetTip(static () => UITip.ShowTextTip(Localization.Get("word_VIPPoints")));
        }
        else
            box.SetItem(item, count + more);
        box.freeFlag?.SetActive(id == FreeDiamonds);
        Elements.Find<Label>(cell, "itemName").SetText(id == VipPoints
            ? Localization.Get("word_VIPPoints")
            : ZemItemController.GetItemName(item));
        var number = XUtil.ToFormatString(count, 1);
        var amount = id == FreeDiamonds ? Localization.Get("pack_bonus", number)
            : isDaily ? Localization.Get("pack_daily", number)
            : more > 0 ? $"{number}{Tints.Better} +{more}[-]" : number;
        if (Elements.Find<Label>(cell, "itemNum") is { } label)
            label.SetText(amount);
        else if (isDaily)
            box.SetLblText(amount);
    }

    /// <summary>What events add to a pack now.</summary>
    internal static JsonTree ExtrasOf(JsonTree row)
    {
        var rose = "";
        return PackExtras.Of(Tables, row, ZemActivityController.CheckGlamourItem(ref rose),
            ZemActivityController.IsFantasticAdventuretOpen());
    }

    /// <summary>Diamonds come first, then what the pack's row names in its "reward_sort".</summary>
    static List<string> InOrder(JsonTree contents, JsonTree row, enItemType lead)
    {
        List<string> named = [.. row.GetSubJsonTree("reward_sort")?.Values.OfType<string>() ?? []];
        return [.. contents.GetKeys().OrderBy(id => id is "D" or FreeDiamonds ? 0
            : lead != enItemType.none && ZemItemController.GetItemCfg(id)?.GetInt("type") == (int)lead ? -1
            : named.Contains(id) ? 1 + named.IndexOf(id) : int.MaxValue)];
    }

    void ShowPrice(JsonTree row)
    {
        var saved = PayController.GetPaymentDiscount(Pack);
        Elements.Find<Label>(gameObject, "price").SetText(PayController.GetPrice(PaymentPriceType.price, row));
        Elements.Find<Label>(gameObject, "oldPrice").SetText(saved > 0
            ? $"[s]{PayController.GetPrice(PaymentPriceType.original_price, row)}[/s]"
            : "");
        if (Elements.Find(gameObject, "discount") is not { } badge)
            return;
        badge.SetActive(saved > 0);
        Elements.Find<Label>(badge, "Label").SetText(TellsWorth
            ? Worth(Pack)
            : XUtil.ToDiscount(1 - saved));
    }

    int LeftOf(int limit) => Left ?? (limit == 0 ? int.MaxValue : limit - Bought(Pack));

    void ShowLimit(int limit)
    {
        var left = LeftOf(limit);
        Elements.Find<Label>(gameObject, "left").SetText(limit == 0 ? "" : Localization.Get("pack_left", Math.Max(0, left), limit));
        var button = Elements.Find(gameObject, "Buy");
        button.SetListener(_ => Buy());
        button?.SetActive(left > 0);
        Elements.Find(gameObject, "sold")?.SetActive(left <= 0);
    }

    void OnPayNotice(XEvent e)
    {
        if (e.ps.GetString("data.info.id") == Pack)
            m_bought?.Invoke();
    }

    void OnPrices(XEvent e) => Refresh();
}

/*
 * Shows the day's bargains, each with two ways to pay, from the view that Open puts into m_view.
 * Changes of the score or the bag redraw the rows from that stored view without a new request.
 * ShowPrice draws one way to pay, and its button leads to Buy, which looks for what the player
 * lacks before it asks him to confirm. A purchase or a renewal ends in Open, so that the counts
 * are fetched anew.
 */
namespace Crownmere;

/// <summary>The bargains of the day: each thing for diamonds, or for fewer and some tokens. The layout is the part "deals".</summary>
public sealed class DealList : XUIBehaviour
{
    JsonTree m_view = JsonTree.Empty;

    public override void OnStart() => RefreshOn("user_info.score", "bagView.item_list");

    /// <summary>Asks for the bargains and shows them.</summary>
    public void Open() => Shop.DailyDealView(view =>
    {
        // The reply can come after the list is gone, and there would be nothing left to draw on.
        if (!this.IsAlive())
            return;
        m_view = view;
        Refresh();
        // The renewal takes its figures from the view, so it is set with each new view and not at
        // each redraw of the rows.
        ShowRenewal();
    });

    protected override void Refresh()
    {
        var deals = ConfigManager.GetTable("daily_store_item");
        // Ids without a row in the table are dropped here, and the lookup below relies on that.
        xWidget<XList>("DealRows").Fill([.. m_view.GetStringList("list").Where(deals.ContainsKey)], (row, id) =>
        {
            var deal = deals.GetSubJsonTree(id)!;
            var item = deal.GetString("item");
            row.GetWidget<XZemViewBox>("vb").SetItem(item, deal.GetInt("num"));
            row.GetWidget<Label>("name").SetText(ZemItemController.GetItemName(item));
            row.GetWidget<Label>("ownNum").SetText(UIMysteryStoreShop.Owned(item));
            for (var option = 1; option <= 2; option++)
                ShowPrice(row.GetElement($"{option}"), id, option, deal);
        });
    }

    void ShowPrice(GameObject cell, string id, int option, JsonTree deal)
    {
        var price = deal.GetTree($"type_price.{option}");
        // Each option has its own count against the same limit: with a limit_num of 2, two
        // purchases by option 1 close that option and leave option 2 on sale.
        var isSold = m_view.GetInt($"buy_arr.{id}.{option}") >= deal.GetInt("limit_num");
        cell.GetElement("AlreadyBuy").SetActive(isSold);
        cell.GetElement("discount").SetActive(!isSold);
        var discount = deal.GetFloat($"count{option}");
        cell.GetWidget<Label>("discount/value").SetText(XUtil.ToDiscount(discount));
        var button = cell.GetElement("BuyBtn");
        // The first thing he has too little of, or null. It only decides the button's colour; the
        // click stays possible, because Buy then offers what is lacking.
        var missing = price.GetKeys().Find(thing => Cost.Owned(thing) < price.GetInt64(thing));
        button.SetActive(!isSold);
        button.GetComponent<Button>()!.SetButtonSpriteName(missing is null ? "button_amber" : "button_iron");
        button.SetListener(_ => ZemItemController.AskIfItHelps(deal.GetString("item"),
            () => Buy(id, option, price, UIMysteryStoreShop.Question(deal.GetString("item"), deal.GetInt("num")))));
        button.GetWidget<Label>("Full").SetText(
            $"[s]{XUtil.ToFormatString(StoreGood.FullPrice(price.GetInt64(price.GetKeys()[0]), discount), 1)}[/s] ");
        for (var i = 0; i < 2; i++)
        {
            var line = button.GetElement($"Item{i + 1}");
            var thing = price.GetKeys().ElementAtOrDefault(i);
            line.SetActive(thing is not null);
            if (thing is null)
                continue;
            line.GetWidget<Sprite>("Icon").SetSpriteName(ZemItemController.GetItemIcon(thing));
            var number = line.GetWidget<Label>("Num");
            number.SetText(XUtil.ToFormatString(price.GetInt64(thing), 1));
            number.Color = PriceTag.ColorOf(Cost.Owned(thing) >= price.GetInt64(thing));
            line.LayRow(gap: 3);
        }
        button.GetElement("prices").GetComponent<UIGridEx>()!.Reposition();
    }

    void Buy(string id, int option, JsonTree price, string question)
    {
        // The order of the keys matters: the first is the money, the second, if there is one, the
        // token. For a price of 100 and 5 tokens, a player with 120 and 3 is offered tokens, while
        // one with 90 is offered diamonds, however many tokens he has.
        var (money, token) = (price.GetKeys()[0], price.GetKeys().ElementAtOrDefault(1) ?? "");
        if (Cost.Owned(money) < price.GetInt64(money))
            Shop.OfferDiamonds();
        else if (token != "" && Cost.Owned(token) < price.GetInt64(token))
            UIMgr.instance.ShowOKCancelMessageBox("fashion_buy_tips1", () => UIBuyItem.Show(token, price.GetInt(token)));
        else
            Shop.Confirm(price.GetKeys().ConvertAll(good => (good, price.GetInt64(good))), question,
                ZemShopController.KeyOf(ZemShopController.EUseDiamondTipFlag.DAILY_DEAL_ITEM), () => Shop.DailyDealBuy(option, id,
                    token == "" ? JsonTree.Empty : JsonTree.Create("id", token, "count", price.GetInt(token)), _ => Open()));
    }

    void ShowRenewal()
    {
        var (left, price) = Renewal.OfBargains(Tables, m_view.GetInt("free_reset"), m_view.GetInt("reset"));
        xButton("refreshInfo/btn_refresh").Replaces = xSubObject("DealRows");
        xWidget<StoreRenewal>("refreshInfo").Show(m_view.GetInt("next_ref_time"), left, price, isWanted =>
        {
            if (isWanted)
                Shop.DailyDealRefresh(_ => Open());
            else
                Open();
        }, "msg_code_323");
    }
}

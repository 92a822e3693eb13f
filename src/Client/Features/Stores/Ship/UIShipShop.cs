/*
 * Lists the ship's goods from "normal", paid with resources, and after them the packs from
 * "special", priced by PayController. The window keeps no copy: each drawing reads the player's
 * data under ZemCityController.Boat, and each id there has a ShipOffer state that decides how its
 * cell looks and what a click does. Purchases and the countdown fetch the whole view again, while
 * locking changes a single state. Show asks for the view before it opens the window, since Refresh
 * needs it.
 */
namespace Crownmere;

/// <summary>The merchant ship: things for the city's goods, and two packs. The player can have an offer kept until he can pay it.</summary>
public sealed class UIShipShop : XUI
{
    const string Packs = "payment_pc_h5", Surprise = "SURPRISE";

    public UIShipShop() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// Looked up at each use, because GetBoatView puts another tree in this place.
    /// </summary>
    static JsonTree View => Player.GetTree(ZemCityController.Boat);

    public static void Show()
    {
        if (Features.CheckFeatureIsUnlock(EnumBuildName.Boat))
            City.GetBoatView(static view => UIMgr.instance.ShowUI("ShipShopUI", view));
        else
            UIMgr.instance.ShowMessage(Features.GetUnlockTip(EnumBuildName.Boat));
    }

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("ship_rules"), "word_ruleDescription"));
        // BuyItem gets no callback in ShowPack, so this notice is what makes the window fetch the
        // view after a payment.
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
        RefreshOn(ZemCityController.Boat, "user_info.score");
    }

    /// <summary>
    /// When the countdown ends it asks for a new view. With an "endTime" of 1000 and a clock at
    /// 1003 it runs for 1 second instead of -3.
    /// </summary>
    protected override void Refresh()
    {
        // A server whose clock is a little behind would else be asked again and again.
        xWidget<XCountdown>("RefreshTime").StartCountdown(Math.Max(1, View.GetInt("endTime") - Now), AskAgain, false);
        foreach (var amount in xSubObject("ResourcesBg").GetComponentsInChildren<Amount>())
            amount.ShowOwned();
        var (normal, special) = (View.GetTree("normal"), View.GetTree("special"));
        // Goods and packs share one list but have their states in different trees, so each id
        // carries a flag that says where to look.
        xWidget<XList>("items").Fill([.. normal.GetKeys().Select(static id => (id, IsPack: false)),
            .. special.GetKeys().Select(static id => (id, IsPack: true))],
            (cell, offer) =>
            {
                if (offer.IsPack)
                    ShowPack(cell, offer.id, special.GetInt(offer.id) == ShipOffer.Sold);
                else
                    ShowOffer(cell, offer.id, normal.GetInt(offer.id));
            });
    }

    /// <summary>
    /// Needs no callback: GetBoatView stores the reply under the path that RefreshOn watches.
    /// </summary>
    static void AskAgain() => City.GetBoatView(null);

    void ShowOffer(GameObject cell, string id, int state)
    {
        var row = ConfigManager.GetRow("tolvar_boat2", id);
        var (goods, price) = (row.GetTree("exchange"), row.GetTree("consume"));
        if (goods.IsEmpty() || price.IsEmpty())
            return;
        // Only the first key on each side counts, so an offer is one kind of item for one kind of
        // resource.
        var (item, resource) = (goods.GetKeys()[0], price.GetKeys()[0]);
        var amount = price.GetInt64(resource);
        Show(cell, item, goods.GetInt(item), row.GetInt("star"), state == ShipOffer.Sold, Localization.Get("ship_function_2"), () =>
        {
            // The resource is checked at the click, not when the cell was drawn. After the
            // purchase the gained items are shown from "syncItem", and the view is fetched so that
            // the offer's new state arrives.
            if (City.CheckResIsEnough(resource, amount, true))
                City.BoatShopBuy(id, reply =>
                {
                    ZemItemController.FlowAddItem(reply.GetSubJsonTreeList("syncItem"));
                    AskAgain();
                });
        });
        var cost = cell.GetElement("needResources");
        cost.SetActive(state != ShipOffer.Sold);
        cost.GetWidget<Sprite>("icon").SetSpriteName(ZemItemController.GetItemIcon(resource));
        // With 300 owned and a price of 500 the number gets the tint for worse; with 500 or more
        // it stays plain.
        cost.GetWidget<Label>("value").SetText((Cost.Owned(resource) < amount ? Tints.Worse : "") + Amount.Text(amount));
        cost.LayRow(gap: 4);
        cell.GetElement("showItemDetail").SetActive(false);
        var pin = cell.GetElement("lock");
        pin.SetActive(state != ShipOffer.Sold);
        pin.GetComponent<Button>()!.SetButtonSpriteName(state == ShipOffer.Kept ? "button_amber" : "button_iron");
        // The listener holds the state from this drawing, so the next click goes the other way
        // only once the cell is drawn again. A sold offer never gets here, as its pin is hidden.
        pin.SetListener(_ =>
        {
            if (state == ShipOffer.OnSale)
                City.BoatShopLock(id, _ => Mark(id, ShipOffer.Kept));
            else
                City.BoatShopUnLock(id, _ => Mark(id, ShipOffer.OnSale));
        });
    }

    static void Mark(string id, int state)
    {
        // Runs only in the reply to a lock or unlock request, and changes the one state without
        // fetching the view.
        Player.SetInt($"{ZemCityController.Boat}.normal.{id}", state, true);
        UIMgr.instance.ShowMessage(state == ShipOffer.Kept ? "ship_kept" : "ship_not_kept");
    }

    static void ShowPack(GameObject cell, string pack, bool isSold)
    {
        var row = ConfigManager.GetRow(Packs, pack);
        // Must come before the lines below: it writes the name of the surprise item and hides
        // "Bg", and both are then replaced with the pack's own.
        Show(cell, Surprise, 1, 3, isSold, PayController.GetPrice(PaymentPriceType.price, row) ?? "", () => Shop.BuyItem(pack));
        cell.GetWidget<Label>("name").SetTextKey(row.GetString("name"));
        cell.GetElement("needResources").SetActive(false);
        cell.GetElement("lock").SetActive(false);
        cell.GetElement("showItemDetail").SetActive(true);
        cell.GetElement("showItemDetail").SetListener(_ =>
            UISpecialReward.ShowUI(ZemShopController.GetRewardItems(row, null, true, false)));
        cell.GetElement("Bg").SetActive(!isSold);
    }

    static void Show(GameObject cell, string item, int count, int stars, bool isSold, string price, Action buy)
    {
        cell.GetElement("Bg").SetActive(false);
        cell.GetWidget<XZemViewBox>("vb").SetItem(item, count);
        cell.GetWidget<XZemViewBox>("vb").SetGray(isSold);
        cell.GetWidget<Label>("name").SetText(ZemItemController.GetItemName(item));
        cell.GetWidget<XList>("stars").Resize(stars);
        var button = cell.GetElement("buy");
        button.SetPossible(!isSold);
        button.GetWidget<Label>("Label").SetText(isSold ? Localization.Get("ship_function_3") : price);
        // A sold offer keeps its listener, which then tells the player why nothing is bought.
        button.SetListener(_ =>
        {
            if (isSold)
                UIMgr.instance.ShowMessage("msg_Soldout_Daily");
            else
                buy();
        });
    }

    void OnPayNotice(XEvent e) => AskAgain();
}

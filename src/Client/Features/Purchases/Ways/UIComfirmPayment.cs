/*
 * Offers up to four ways to pay for one pack and starts the chosen one. Show opens the window with
 * the server's answer under "data", and OnShow preselects the way that was used last. Refresh then
 * draws the list, the price and the Buy button from m_current_payment_type; a tap on a row changes
 * that field and draws again. Buy leads to BuyByPaymentType, which spends red diamonds, asks the
 * store, or orders a page for the browser.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>Lets the player choose how he pays for a pack: at the store, in his browser, or with red diamonds.</summary>
public sealed class UIComfirmPayment : XUI // sic
{
    /// <summary>
    /// Names for use within this window. The server writes "Terminal3" among the methods and
    /// "TERMINAL3" as the last channel where this says "Terminal", so its words have to be
    /// translated through s_ways and IsOpenPaymentType.
    /// </summary>
    public const string TYPE_XSOLLA = "Xsolla", TYPE_TERMINAL = "Terminal", TYPE_AMBER_MARK = "Ambermark", TYPE_STORE = "Store";

    const string Packs = "payment_pc_h5";

    /// <summary>The ways in their order, how each is called, its picture, and under which names the server remembers it.</summary>
    static readonly (string Type, string Name, string Icon, string[] Channels)[] s_ways =
    [
        (TYPE_XSOLLA, "word_xsolla", "icon_CreditCard@Water", ["XSOLLA"]), (TYPE_TERMINAL, "word_terminal", "icon_Web@Jade", ["TERMINAL3"]),
        (TYPE_AMBER_MARK, "item_name_D_R", "D_R", ["buyPackByDR"]),
        (TYPE_STORE, "word_store_google", "icon_Storefront@Copper", ["Apple", "GooglePlay"]),
    ];

    /// <summary>
    /// The way whose price is shown and that Buy will use; OnShow sets it anew at each opening.
    /// </summary>
    string m_current_payment_type = TYPE_STORE;

    public UIComfirmPayment() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string Pack => viewData!.GetString("paymentId");

    JsonTree Row => ConfigManager.GetRow(Packs, Pack);

    /// <param name="js">What the server said when the player wanted the pack.</param>
    public static void Show(string paymentId, JsonTree js)
    {
        // The prices come from the pack's row, so an id that the table lacks ends in a message and
        // no window opens.
        if (ConfigManager.GetConfig(Packs, paymentId) is null)
            UIMgr.instance.ShowMessage("s_item_not_exist");
        else
            UIMgr.instance.ShowUI("ComfirmPaymentUI", JsonTree.Create("paymentId", paymentId, "data", js));
    }

    public override void OnStart()
    {
        xSubObject("Buy").SetListener(_ => BuyByPaymentType());
        RefreshOn("user_info.score.D_R");
    }

    public override void OnShow(XEvent e)
    {
        xWidget<PackOffer>("pack").Show(Pack);
        // Last is empty when the channel is unknown or its way is closed by now. The store can
        // stand in because IsOpenPaymentType never closes it.
        m_current_payment_type = Last is { Length: > 0 } last ? last : TYPE_STORE;
        Refresh();
    }

    protected override void Refresh()
    {
        xWidget<XList>("content").Fill([.. s_ways.Where(way => IsOpenPaymentType(way.Type))], (row, way) =>
        {
            row.Name = way.Type;
            row.GetWidget<Label>("type_name").SetTextKey(way.Name);
            row.GetWidget<Sprite>("type_icon").SetSpriteName(way.Icon);
            row.GetElement("selected").SetActive(way.Type == m_current_payment_type);
            row.GetElement("last").SetActive(way.Type == Last);
            row.SetListener(_ =>
            {
                // The price, the marks in the list and the state of Buy all hang on the choice, so
                // everything is drawn again.
                m_current_payment_type = way.Type;
                Refresh();
            });
        });
        xLabel("lab_price_1").SetText(GetPrice());
        xSubObject("Buy/type_icon").SetActive(m_current_payment_type == TYPE_AMBER_MARK);
        xSubObject("Buy").LayRow();
        // Only red diamonds can run short here; the other ways are settled elsewhere.
        // BuyByPaymentType checks the balance once more for itself.
        xSubObject("Buy").SetPossible(m_current_payment_type != TYPE_AMBER_MARK || HasRedDiamonds);
    }

    /// <summary>
    /// The exact price is enough: 500 red diamonds buy a pack for 500.
    /// </summary>
    bool HasRedDiamonds => Lord.D_R >= Row.GetInt("price_D_R");

    /// <summary>How the player paid last time, if that is still possible.</summary>
    string Last => Array.Find(s_ways, way => way.Channels.Contains(viewData!.GetString("data.last_pay_channel"))).Type is { } type
        && IsOpenPaymentType(type) ? type : "";

    /// <summary>
    /// The pages outside need both a local switch and a 1 from the server in "pay_methods"; red
    /// diamonds depend on the unlocked feature and on the pack.
    /// </summary>
    bool IsOpenPaymentType(string type) => type switch
    {
        TYPE_XSOLLA => ZemShopController.IsOpenXsollaBuy() && viewData!.GetInt("data.pay_methods.Xsolla") == 1,
        TYPE_TERMINAL => ConfigManager.rules.GetInt("close_terminal") == 0 && viewData!.GetInt("data.pay_methods.Terminal3") == 1,
        TYPE_AMBER_MARK => Features.CheckFeatureIsUnlock("D_1") && ZemShopController.CanBuyAmbrite(Pack),
        _ => true,
    };

    /// <summary>Pages outside may be dearer or cheaper than the store.</summary>
    string GetPrice() => m_current_payment_type switch
    {
        TYPE_XSOLLA => PriceAt("rate_xsolla"),
        TYPE_TERMINAL => PriceAt("rate_terminal"),
        TYPE_AMBER_MARK => XUtil.ToFormatString(Row.GetInt("price_D_R"), 1),
        _ => PayController.GetPrice(PaymentPriceType.price, Row) ?? "",
    };

    /// <summary>
    /// A missing rate counts as 1 and leaves the price as it is. A price of 10 at a rate of 0.95
    /// gives the unit and "9.50", with a point in every language.
    /// </summary>
    string PriceAt(string rate) => PayController.GetUnit(Row.GetString("show_price"))
        + (ConfigManager.rules.GetFloat(rate, 1) * Row.GetFloat("price")).ToString("0.00", CultureInfo.InvariantCulture);

    void BuyByPaymentType()
    {
        switch (m_current_payment_type)
        {
            // Too few red diamonds bring a message and leave the window open, so that another way
            // can be chosen.
            case TYPE_AMBER_MARK when !HasRedDiamonds:
                UIMgr.instance.ShowMessage(Localization.Get("mail_function_365", Localization.Get("item_name_D_R")));
                break;
            case TYPE_AMBER_MARK:
                // Closes on the answer and not on the tap, unlike the ways below.
                ZemShopController.BuyDiamondByDR(Pack, WhileOpen(_ => CloseUI()));
                break;
            case TYPE_STORE:
                // Pack is read from viewData after the closing, so CloseUI must leave viewData in
                // place.
                CloseUI();
                PayController.Request(Pack);
                break;
            default:
                // Xsolla and Terminal share this path and differ only in the action that creates
                // the order.
                CloseUI();
                // Others on this machine can read with which address a browser was opened, so it may know the order and not the log-in.
                Ask(m_current_payment_type == TYPE_XSOLLA ? "ShopAction.xsollaCreateOrder" : "ShopAction.pwCreateOrder",
                    JsonTree.Create("type", Pack), static order =>
                    {
                        GlobalManager.browser_paying = true;
                        WebPages.Open(order?.GetString("page"));
                    });
                break;
        }
    }
}

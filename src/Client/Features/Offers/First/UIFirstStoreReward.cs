/*
 * Thanks the player for the pack whose id the opener passed, and lists its contents. The text and
 * the follow-up offer both depend on the "type" in the pack's row. The main button closes the
 * window and opens the offer that Next names, if any; a second button collects the gift for a
 * first payment. Closing the window hands the pack on to UITaskReward.
 */
namespace Crownmere;

/// <summary>Thanks for a pack and shows what was in it. Where another pack follows, its button leads there.</summary>
public sealed class UIFirstStoreReward : XUI
{
    const string FirstSale = "2701";

    /// <summary>
    /// Keyed by the pack's "type"; a type not listed here gets "thanksForThePack". The pack's name
    /// is put into the text.
    /// </summary>
    static readonly Dictionary<string, string> s_thanks = new()
    {
        ["ice_woman"] = "DailyPack_tips_1", ["quick"] = "NovicePack_tips_1", ["hero_special2"] = "NovicePack_tips_1",
        ["kingdom_sale"] = "KingdomSale_tips_1", ["monthly"] = "thanksForThePack", ["royal_privilege"] = "royal_privilege_tips_2",
    };

    string Pack => viewData!.GetString("id");

    JsonTree Row => ConfigManager.GetRow("payment_pc_h5", Pack);

    public UIFirstStoreReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string id) => UIMgr.instance.ShowUI("FirstStoredRewardUI", JsonTree.Create("id", id));

    public static void ShowInQueue(string id) => UIShowQueueMgr.instance!.ShowEach("FirstStoredRewardUI", JsonTree.Create("id", id));

    public override void OnStart()
    {
        xButton("getBtn").SetListener(_ =>
        {
            CloseUI();
            if (Next() is { } offer)
                UIFunctionButton.OpenWindow(offer, null);
        });
        // The gift button depends on this data, so Refresh has to run again when the gift is
        // taken.
        RefreshOn("first_pay_gift");
    }

    public override void OnShow(XEvent e)
    {
        var thanks = s_thanks.GetValueOrDefault(Row.GetString("type"), "thanksForThePack");
        xLabel("Desc").SetText(Localization.Get(thanks, Localization.Get(Row.GetString("name"))));
        PackOffer.ShowContents(xWidget<XList>("List"), Row, withPoints: false);
        Refresh();
    }

    /// <summary>
    /// Done here and not in the button's listener, so that it does not depend on which control
    /// closes the window.
    /// </summary>
    public override void OnClose(XEvent e) => UITaskReward.ShowStoredRewards(Pack);

    /// <summary>The first purchase brings a gift of its own.</summary>
    protected override void Refresh()
    {
        xButton("giftBtn").LeadTo(!ZemActivityController.IsFirstGiftReady ? null
            : static () => Activities.GetFirstPaymentGift(static _ => { }));
        xSubObject("ways").LayRow(gap: 14);
    }

    /// <summary>
    /// A "quick" pack leads to "GIFT" until "quick_fn" is 1, and "hero_special2" to "H7" until
    /// "h7_fn" is 1. Of the kingdom sales only pack 2701 leads on. Null means that the button just
    /// closes the window.
    /// </summary>
    string? Next() => Row.GetString("type") switch
    {
        "quick" when Player.GetInt("payment_first.quick_fn") != 1 => "GIFT",
        "hero_special2" when Player.GetInt("payment_first.h7_fn") != 1 => "H7",
        "kingdom_sale" when Pack == FirstSale => "KINGDOM_SALE",
        _ => null,
    };
}

/*
 * Shows three tabs, for the day, the week and the month, each with a free gift and a list of packs
 * for sale. Show asks for the view first and opens the window from the reply. From then on Refresh
 * draws from the player's record at "dwmPackView", which the window watches. A taken gift is
 * written into that record directly, while a payment notice or a finished countdown asks for the
 * view again.
 */
namespace Crownmere;

/// <summary>Packs for each day, week and month. One of them is free, the others can be bought a few times.</summary>
public sealed class UILimitBuyGift : XUI
{
    /// <summary>
    /// Puts the request for the next view shortly after the period's end, and keeps at least this
    /// long between requests when the end is already past.
    /// </summary>
    const int GraceSeconds = 5;

    /// <summary>
    /// The key is the tab's object name, the type sent when the gift is taken, and the row in
    /// "libao_free_store", so all three must agree. Name builds the record's fields, such as
    /// "day_free" and "nex_day".
    /// </summary>
    static readonly Dictionary<string, (string Family, string Name, string Title, string Gift, string Scene)> s_periods = new()
    {
        ["1"] = ("daily_gift", "day", "giftpackEveryday", "giftpackEveryday2", "bj_meirixiangoulibao"),
        ["2"] = ("weekly_gift", "week", "giftpackWe", "giftpackWe2", "bj_meizhouxiangoulibao"),
        ["3"] = ("monthly_gift", "month", "giftpackMo", "giftpackMo2", "bj_meiyuexiangoulibao"),
    };

    static JsonTree View => Player.GetTree("dwmPackView");

    UIToggleEx Tabs => xWidget<UIToggleEx>("Toggle");

    string Tab => Tabs.currentTab?.gameObject.Name ?? "1";

    public UILimitBuyGift() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => Activities.DwmPackView(static info => UIMgr.instance.ShowUI("LimitBuyGiftUI", info));

    public override void OnStart()
    {
        Tabs.SetListener(Refresh);
        xButton("Btn_receive").SetListener(_ => Take(Tab));
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
        RefreshOn("dwmPackView");
    }

    public override void OnShow(XEvent e) => Tabs.SetTab("1", true);

    protected override void Refresh()
    {
        foreach (var (tab, other) in s_periods)
            xSubObject($"Toggle/{tab}/point").SetActive(View.GetInt(other.Name + "_free") == 0);
        var period = s_periods[Tab];
        xLabel("Label1").SetTextKey(period.Title);
        xWidget<Sprite>("BGRoot").SetSpriteName(period.Scene);
        // An end 100 seconds ahead counts down from 105; one that passed 30 seconds ago counts
        // from 5, not from -25.
        var left = Math.Max(0, View.GetInt("nex_" + period.Name) - Now) + GraceSeconds;
        xWidget<XCountdown>("CountDown").StartCountdown(left, static () => Activities.DwmPackView(null));
        ShowGift(period.Gift, View.GetInt(period.Name + "_free") == 1);
        xWidget<XList>("ItemList").Fill(ZemShopController.GetAllConfigByType(period.Family),
            static (cell, pack) => cell.GetComponent<PackOffer>()!.Show(pack.GetString("id"), popUp: false));
    }

    void ShowGift(string name, bool isTaken)
    {
        xLabel("DescLabel").SetTextKey(name);
        xSubObject("Btn_receive").SetActive(!isTaken);
        xSubObject("AlreadyBuyTips").SetActive(isTaken);
        var gift = ConfigManager.GetRow("libao_free_store", Tab);
        xWidget<XList>("xlist").Fill(gift.GetKeys(), (cell, item) => cell.GetComponent<XZemViewBox>()!.SetItem(item, gift.GetInt(item)));
    }

    static void Take(string tab) => Activities.GetDwnGift(tab, info =>
    {
        // Marks the gift as taken in the local record, so the button and the tab's point can
        // follow without another request for the view.
        Player.SetInt($"dwmPackView.{s_periods[tab].Name}_free", 1, true);
        UITaskReward.ShowGetRewardsFlowToTopLeft(info.GetSubJsonTreeList("syncItem"));
    });

    void OnPayNotice(XEvent e)
    {
        // The notice names only the pack, so its family comes from the payment table. A pack
        // without a row gives null, which matches no period.
        var family = ConfigManager.GetConfig("payment_pc_h5", e.ps.GetString("data.info.id"))?.GetString("type");
        if (s_periods.Values.Any(period => period.Family == family))
            Activities.DwmPackView(null);
    }
}

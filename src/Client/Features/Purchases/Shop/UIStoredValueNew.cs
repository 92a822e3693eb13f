namespace Crownmere;

/// <summary>The shop for real money: packs, diamonds, and the gift of those who stay a while.</summary>
public sealed partial class UIStoredValueNew : XUI
{
    const string Name = "StoredValueNewUI", Packs = "btn_gift", Diamonds = "btn_diamond";

    /// <summary>The kinds of packs, by "belong", in the order of their tabs.</summary>
    static readonly (string Kind, string Icon, string Title)[] s_shelves =
    [
        ("14", "btn_jingjichangshangdian", "wold_Great_value"), ("12", "btn_zhanchanglibao", "bfPack"),
        ("2", "btn_yingxionglibao", "giftPage_1"),
        ("9", "btn_julonglibao", "lair_5800"), ("3", "btn_zhuangbanlibao", "giftPage_10"), ("4", "btn_ziyuanlibao", "giftPage_7"),
        ("5", "btn_tehuilibao", "giftPage_6"), ("6", "btn_yuekalibao", "giftPage_5"), ("7", "btn_zhuangbeilibao", "giftPage_12"),
        ("10", "btn_qingrenjielibao", "giftPage_8"), ("11", "btn_huodonglibao", "giftPage_9"), ("13", "btn_pifulibao", "heroSkin"),
        ("8", "btn_qitalibao", "giftPage_999"),
    ];

    string m_shelf = "";

    /// <summary>When the server told for how many seconds packs are sold.</summary>
    int m_toldAt;

    public UIStoredValueNew() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("ContainerBtn");

    UICenterXListExtend Shelves => xWidget<UICenterXListExtend>("ToggleInfo/TogglePanel");

    List<JsonTree> Sold => viewData!.GetSubJsonTreeList("activity").FindAll(static pack => ShelfOf(pack) != "");

    /// <summary>While the wishing star shines packs bring stars too; the badge tells how many.</summary>
    /// <param name="extraFunc">Another condition that the caller has.</param>
    public static void UpdateLuckyStarItem(string activityId, JsonTree configValue, GameObject? luckyStarInfo, Func<bool>? extraFunc)
    {
        if (luckyStarInfo is null)
            return;
        var stars = configValue.GetSubJsonTree("reward_special");
        var time = ActivityController.GetActivityCalendarData("STAR")?.GetSubJsonTreeList("activityTime") is [var first, ..]
            ? first
            : JsonTree.Empty;
        var isShown = stars is { Count: > 0 } && time.GetInt("startTime") <= Now && Now < time.GetInt("endTime")
            && extraFunc?.Invoke() != false;
        luckyStarInfo.SetActive(isShown);
        if (!isShown)
            return;
        luckyStarInfo.GetWidget<Sprite>("Icon").SetSpriteName(stars!.GetKeys()[0]);
        luckyStarInfo.GetWidget<Label>("LuckyStarNum").SetInt(stars.GetInt64(stars.GetKeys()[0]));
    }

    public override void OnStart()
    {
        Tabs.SetListener(ShowTab);
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
        RefreshOn("user_info.score.D_R");
        RenewOn(UpdateUI, NewDay);
    }

    public override void OnShow(XEvent e)
    {
        m_toldAt = Now;
        GlobalManager.paying = false;
        UserPlatformMgr.instance.m_payAdapter?.ReplacementOrder("");
        ShowShelves(e.ps.GetString("RecenterId"));
        Tabs.SetTab(e.ps.GetString("tab") == Diamonds ? Diamonds : Packs, true);
        xSubObject("online_reward").GetComponent<OnlineGift>()!.Show(() => Tabs.SetTab(Packs, true));
        Refresh();
    }

    protected override void Refresh()
    {
        xSubObject("BtnDiamond").LeadTo(Shop.OfficialUrl == "" ? null : UIGetCashCoupon.Show);
        xLabel("DiamondNum").SetText(XUtil.ToFormatString(Lord.D_R, 1));
    }

    /// <summary>A card is shown where its daily gift waits, and a lover at her home.</summary>
    internal static void AfterPurchase(string pack)
    {
        switch (ConfigManager.GetConfig("payment_pc_h5", pack)?.GetString("type"))
        {
            case "month":
                UIWelfareActivity.Show("MonthCardGift", force: true, JsonTree.Create("monthCardId", pack));
                break;
            case "girl":
                UILover.Show();
                break;
        }
    }

    static string ShelfOf(JsonTree pack) => ConfigManager.GetRow("payment_pc_h5", pack.GetString("id")).GetString("belong");

    void ShowTab()
    {
        var isPacks = Tabs.currentTab?.gameObject.Name != Diamonds;
        xSubObject("gifts").SetActive(isPacks);
        xSubObject("heaps").SetActive(!isPacks);
        if (isPacks)
        {
            ShowPacks();
            return;
        }
        DiamondHeap.Fill(xWidget<XList>("diamonds"), viewData!.GetSubJsonTree("normal"));
    }

    /// <summary>One for each kind of pack that is on sale. The shop opens at the one with the pack that was asked for.</summary>
    void ShowShelves(string wanted)
    {
        var kinds = Sold.ConvertAll(ShelfOf);
        var shelves = Array.FindAll(s_shelves, shelf => kinds.Contains(shelf.Kind));
        xWidget<XList>("ToggleInfo/TogglePanel/List").Fill(shelves, static (tab, shelf) =>
        {
            tab.Name = shelf.Kind;
            tab.GetWidget<Sprite>("Icon").SetSpriteName(shelf.Icon);
            tab.GetWidget<Label>("name").SetTextKey(shelf.Title);
        });
        Shelves.Init(shelf =>
        {
            m_shelf = shelf;
            ShowPacks(0);
        });
        var found = Sold.Find(pack => pack.GetString("id") == wanted);
        m_shelf = found is not null ? ShelfOf(found) : shelves.FirstOrDefault().Kind ?? "";
        var packs = Sold.FindAll(pack => ShelfOf(pack) == m_shelf);
        // Who comes for his gift sees another offer each time.
        var page = found is not null
            ? packs.IndexOf(found)
            : Guide.IsNeedHandle("Recharge") && packs.Count > 1 ? GlobalManager.random.Next(packs.Count - 1) : 0;
        Shelves.UpdateSelectTab(m_shelf);
        Shelves.CenterTo(m_shelf, true);
        ShowPacks(page);
    }

    /// <param name="page">By default the player stays where he is.</param>
    void ShowPacks(int? page = null)
    {
        var packs = Sold.FindAll(pack => ShelfOf(pack) == m_shelf);
        xWidget<EmptyState>("NoRewardTips").Show(packs.Count == 0);
        xSubObject("carousel").GetComponent<PackCarousel>()!.Show(packs.ConvertAll(AsSoldNow), UpdateUI, page);
    }

    /// <summary>The clocks go on while the player looks at other shelves.</summary>
    JsonTree AsSoldNow(JsonTree pack) => pack.GetInt("last_time") is > 0 and var left
        ? JsonTree.Create("id", pack["id"], "last_time", Math.Max(1, left - (Now - m_toldAt))) : pack;

    /// <summary>Asks what is still on sale.</summary>
    void UpdateUI() => ZemShopController.GetStoredValueInfo(WhileOpen(info =>
    {
        (viewData!["activity"], viewData["normal"], m_toldAt) = (info["activity"], info["normal"], Now);
        ShowTab();
    }));

    void OnPayNotice(XEvent e)
    {
        AfterPurchase(e.ps.GetString("data.info.id"));
        ZemBridge.Quietly(UpdateUI);
    }
}

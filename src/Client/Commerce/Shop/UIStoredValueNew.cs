/*
 * Runs the real-money shop window, from asking for its data to redrawing it after a purchase. The
 * static openers fetch the shop info and pass it to the window as viewData, with "RecenterId" set
 * when a certain pack was found. OnShow turns that into a shelf and a page; from then on m_shelf
 * says which packs the carousel gets. A payment notice or the carousel's callback fetches the info
 * again and redraws the open tab. The online gift is drawn apart from this, from player data.
 */
namespace Crownmere;

/// <summary>The shop for real money: packs, diamonds, and the gift of those who stay a while.</summary>
public sealed class UIStoredValueNew : XUI
{
    const string Name = "StoredValueNewUI", Packs = "btn_gift", Diamonds = "btn_diamond";
    const int Online = 1, Ready = 1;

    /// <summary>The kinds of packs, by "belong", in the order of their tabs.</summary>
    static readonly (string Kind, string Icon, string Title)[] s_shelves =
    [
        ("14", "btn_jingjichangshangdian", "wold_Great_value"), ("12", "btn_zhanchanglibao", "bfPack"), ("2", "btn_yingxionglibao", "giftPage_1"),
        ("9", "btn_julonglibao", "lair_5800"), ("3", "btn_zhuangbanlibao", "giftPage_10"), ("4", "btn_ziyuanlibao", "giftPage_7"),
        ("5", "btn_tehuilibao", "giftPage_6"), ("6", "btn_yuekalibao", "giftPage_5"), ("7", "btn_zhuangbeilibao", "giftPage_12"),
        ("10", "btn_qingrenjielibao", "giftPage_8"), ("11", "btn_huodonglibao", "giftPage_9"), ("13", "btn_pifulibao", "heroSkin"),
        ("8", "btn_qitalibao", "giftPage_999"),
    ];

    /// <summary>
    /// The "belong" of the open shelf, or "" when nothing is on sale. ShowShelves and a change of
    /// shelf set it, and ShowPacks filters by it.
    /// </summary>
    string m_shelf = "";

    public UIStoredValueNew() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("ContainerBtn");

    UICenterXListExtend Shelves => xWidget<UICenterXListExtend>("ToggleInfo/TogglePanel");

    /// <summary>
    /// Worked out anew at each use, so it follows the list that UpdateUI puts into viewData. Packs
    /// without a config row or a "belong" drop out. One whose kind is not in s_shelves stays in but
    /// gets no tab, so a new kind needs a row there.
    /// </summary>
    List<JsonTree> Sold => viewData!.GetSubJsonTreeList("activity").FindAll(static pack => ShelfOf(pack) != "");

    public static void Show() => ZemShopController.GetStoredValueInfo(static info => UIMgr.instance.ShowUI(Name, info));

    /// <summary>Opens the shop when nothing else is shown any more.</summary>
    public static void ShowInQueue() => ZemShopController.GetStoredValueInfo(static info => UIShowQueueMgr.instance!.ShowUI(Name, info));

    /// <summary>Shows a family's first pack before all others. Without one the player reads why; with no reason given the shop opens all the same.</summary>
    public static void Show(string recenterType, string error) =>
        Find(row => row.GetString("type") == recenterType, error, mustBeThere: false, static info => UIMgr.instance.ShowUI(Name, info));

    /// <summary>The same with a certain pack.</summary>
    public static void ShowId(string RecenterId, string error) =>
        Find(row => row.GetString("id") == RecenterId, error, mustBeThere: false, static info => UIMgr.instance.ShowUI(Name, info));

    public static void ShowIdInQueue(string RecenterId, string error) =>
        Find(row => row.GetString("id") == RecenterId, error, mustBeThere: false, static info => UIShowQueueMgr.instance!.ShowUI(Name, info));

    /// <summary>The same with a certain place in a family; the shop stays closed when there is none.</summary>
    public static void ShowForSort(string recenterType, string recenterSort, string error) =>
        Find(row => row.GetString("type") == recenterType && (recenterSort == "" || row.GetString("sort") == recenterSort), error, mustBeThere: true,
            static info => UIMgr.instance.ShowUI(Name, info));

    /// <summary>While the wishing star shines packs bring stars too; the badge tells how many.</summary>
    /// <param name="extraFunc">Another condition that the caller has.</param>
    public static void UpdateLuckyStarItem(string activityId, JsonTree configValue, GameObject? luckyStarInfo, Func<bool>? extraFunc)
    {
        // Layouts without a badge pass null here, as PackOffer does when it finds no
        // "LuckyStarInfo".
        if (luckyStarInfo is null)
            return;
        var stars = configValue.GetSubJsonTree("reward_special");
        var time = ActivityController.GetActivityCalendarData("STAR")?.GetSubJsonTreeList("activityTime") is [var first, ..] ? first : JsonTree.Empty;
        // The start counts and the end does not: from 100 to 200 the badge shows at 100 and is
        // gone at 200. A missing extraFunc gives null, which is not false and so hides nothing; it
        // is asked last, only when all else holds.
        var isShown = stars is { Count: > 0 } && time.GetInt("startTime") <= Now && Now < time.GetInt("endTime") && extraFunc?.Invoke() != false;
        luckyStarInfo.SetActive(isShown);
        if (!isShown)
            return;
        // Only the first kind of star is shown. The check for Count above is what makes index 0
        // valid here.
        luckyStarInfo.GetWidget<Sprite>("Icon").SetSpriteName(stars!.GetKeys()[0]);
        luckyStarInfo.GetWidget<Label>("LuckyStarNum").SetText(stars.GetString(stars.GetKeys()[0]));
    }

    public override void OnStart()
    {
        base.OnStart();
        Tabs.SetListener(ShowTab);
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
        xButton("TakeBtn").SetListener(_ => Activities.TakeRewards(Online, _ =>
        {
            UIMgr.instance.PlaySound("sound/click_finish", OtherManager.Voice_Sound);
            ShowGift();
        }));
        // A change at either path runs Refresh, which redraws the gift and the number of diamonds
        // but leaves shelves and carousel alone.
        RefreshOn("ViewAccumulateReward", "user_info.score.D_R");
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        GlobalManager.paying = false;
        UserPlatformMgr.instance.m_payAdapter?.ReplacementOrder("");
        // Shelves come before the tab, because ShowTab fills the carousel by m_shelf, which is set
        // here. ShowTab names no page, so it does not ask to leave the one chosen here.
        ShowShelves(e.ps.GetString("RecenterId"));
        Tabs.SetTab(e.ps.GetString("tab") == Diamonds ? Diamonds : Packs, true);
        Refresh();
        // Refresh has just drawn the gift from the data at hand; this asks for newer data, and the
        // subscription from OnStart redraws it when that changes.
        Activities.ViewAccumulateReward(null);
    }

    protected override void Refresh()
    {
        ShowGift();
        xSubObject("BtnDiamond").LeadTo(Shop.OfficialUrl == "" ? null : Doors.To("UIGetCashCoupon"));
        xLabel("DiamondNum").SetText(XUtil.ToFormatString(Lord.D_R, 1));
    }

    /// <summary>A card is shown where its daily gift waits, and a lover at her home.</summary>
    internal static void AfterPurchase(string pack)
    {
        // A pack without a config row gives null, which fits no case, so nothing opens.
        switch (ConfigManager.GetConfig("payment_pc_h5", pack)?.GetString("type"))
        {
            case "month":
                Doors.To("UIWelfareActivity", "MonthCardGift", true, JsonTree.Create("monthCardId", pack), false)?.Invoke();
                break;
            case "girl":
                Doors.To("UILover")?.Invoke();
                break;
        }
    }

    /// <summary>
    /// The empty string stands for a pack that has no row or no "belong"; Sold relies on it to
    /// leave such packs out.
    /// </summary>
    static string ShelfOf(JsonTree pack) => ConfigManager.GetConfig("payment_pc_h5", pack.GetString("id"))?.GetString("belong") ?? "";

    static void Find(Predicate<JsonTree> fits, string error, bool mustBeThere, Action<JsonTree> open) => ZemShopController.GetStoredValueInfo(info =>
    {
        var packs = info.GetSubJsonTreeList("activity");
        // The first fitting pack in the list's order wins, and entries without a config row are
        // passed over before fits is asked. Its id goes into the info, where OnShow picks it up.
        var found = packs.Find(entry => ConfigManager.GetConfig("payment_pc_h5", entry.GetString("id")) is { } row && fits(row));
        if (found is not null)
            info["RecenterId"] = found.GetString("id");
        // With no pack found and five others on sale, Show opens the shop for an empty error and
        // shows the message for any other. With no packs at all it opens in both cases.
        // ShowForSort never opens without its pack, and with an empty error it does nothing.
        if (found is not null || !mustBeThere && (packs.Count == 0 || error == ""))
            open(info);
        else if (error != "")
            UIMgr.instance.ShowMessage(error, true);
    });

    void ShowTab()
    {
        // Anything but the diamond tab counts as packs, also when no tab is selected yet.
        var isPacks = Tabs.currentTab?.gameObject.Name != Diamonds;
        xSubObject("gifts").SetActive(isPacks);
        xSubObject("heaps").SetActive(!isPacks);
        if (isPacks)
        {
            ShowPacks();
            return;
        }
        xWidget<XList>("diamonds").Fill(viewData!.GetSubJsonTree("normal")?.GetKeys() ?? [], ShowDiamonds);
        xWidget<ScrollView>("diamonds").ResetPosition();
    }

    /// <summary>One for each kind of pack that is on sale. The shop opens at the one with the pack that was asked for.</summary>
    void ShowShelves(string wanted)
    {
        var kinds = Sold.ConvertAll(ShelfOf);
        // Filtering the table and not the kinds keeps the order of the tabs and gives one for each
        // kind: packs of kinds 2, 14 and 2 make the tabs 14 and 2.
        var shelves = Array.FindAll(s_shelves, shelf => kinds.Contains(shelf.Kind));
        xWidget<XList>("ToggleInfo/TogglePanel/List").Fill(shelves, static (tab, shelf) =>
        {
            // The tab's name has to be the kind, since m_shelf is what selects and centres a tab
            // below.
            tab.Name = shelf.Kind;
            tab.GetWidget<Sprite>("Icon").SetSpriteName(shelf.Icon);
            tab.GetWidget<Label>("name").SetTextKey(shelf.Title);
        });
        Shelves.Init(shelf =>
        {
            // A page number belongs to one shelf only, so another shelf starts at its first pack.
            m_shelf = shelf;
            ShowPacks(0);
        });
        var found = Sold.Find(pack => pack.GetString("id") == wanted);
        // Without the wanted pack the first tab is opened. With no tabs the default tuple has a
        // null Kind, which becomes "".
        m_shelf = found is not null ? ShelfOf(found) : shelves.FirstOrDefault().Kind ?? "";
        var packs = Sold.FindAll(pack => ShelfOf(pack) == m_shelf);
        // Who comes for his gift sees another offer each time.
        var page = found is not null ? packs.IndexOf(found) : Guide.IsNeedHandle("Recharge") && packs.Count > 1 ? Random.Shared.Next(packs.Count - 1) : 0;
        // The packs are shown last, so the chosen page stands even if selecting a tab has run the
        // callback above, which asks for page 0.
        Shelves.UpdateSelectTab(m_shelf);
        Shelves.CenterTo(m_shelf, true);
        ShowPacks(page);
    }

    /// <param name="page">By default the player stays where he is.</param>
    void ShowPacks(int? page = null)
    {
        // UpdateUI does not rebuild the tabs, so a shelf may have lost its last pack by now; the
        // empty note then takes its place.
        var packs = Sold.FindAll(pack => ShelfOf(pack) == m_shelf);
        xWidget<EmptyState>("NoRewardTips").Show(packs.Count == 0);
        xSubObject("carousel").GetComponent<PackCarousel>()!.Show(packs, UpdateUI, page);
    }

    static void ShowDiamonds(GameObject cell, string id)
    {
        var row = ConfigManager.GetConfig("payment_pc_h5", id) ?? JsonTree.Empty;
        cell.GetComponent<PackOffer>()!.Show(id);
        // Diamonds are left out of the extras because the two labels below tell the amount and the
        // bonus.
        PackOffer.ShowContents(cell.GetWidget<XList>("extras"), row, withDiamonds: false);
        cell.GetWidget<Sprite>("picture").SetSpriteName(row.GetString("picture"));
        cell.GetWidget<Label>("BuyDesc").SetText(Localization.Get("recharge_tips4", XUtil.ToFormatString(row.GetInt("diamond"), 1)));
        cell.GetWidget<Label>("bonus").SetText(row.GetInt("usual_giving_diamond") is > 0 and var bonus
            ? Localization.Get("pack_bonus", XUtil.ToFormatString(bonus, 1)) : "");
    }

    /// <summary>The next gift, or how long it is awaited.</summary>
    void ShowGift()
    {
        var gift = Player.GetSubJsonTree("ViewAccumulateReward.online_reward") ?? JsonTree.Empty;
        var id = gift.GetString("id");
        var reward = ConfigManager.GetConfig("d_reward_online", id)?.GetSubJsonTree("reward");
        xSubObject("online_reward").SetActive(reward is not null);
        if (reward is null)
            return;
        xWidget<XList>("rewards").Fill(reward.GetKeys(), (cell, item) => cell.GetComponent<XZemViewBox>()!.SetItem(item, reward.GetInt(item)));
        // Button and countdown exclude each other: the gift can either be taken or is still
        // awaited.
        var isReady = gift.GetInt($"list.{id}.get") == Ready;
        xSubObject("TakeBtn").SetActive(isReady);
        xSubObject("label_countdown").SetActive(!isReady);
        if (!isReady)
            xWidget<XCountdown>("label_countdown").StartCountdown(gift.GetInt("last_time"), XCountdown.MODE.M_S, null);
    }

    /// <summary>Asks what is still on sale.</summary>
    void UpdateUI() => ZemShopController.GetStoredValueInfo(WhileOpen(info =>
    {
        (viewData!["activity"], viewData["normal"]) = (info["activity"], info["normal"]);
        // Only the two lists were replaced, so the rest of viewData stays. ShowTab reads them anew
        // and passes no page, which leaves the player at his place.
        ShowTab();
    }));

    /// <summary>
    /// Runs for each payment notice, whichever window sold the pack. The follow-up window is asked
    /// for first, then the list is fetched again.
    /// </summary>
    void OnPayNotice(XEvent e)
    {
        var pack = e.ps.GetString("data.info.id");
        AfterPurchase(pack);
        UpdateUI();
    }
}

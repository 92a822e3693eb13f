namespace Crownmere;

/// <summary>The shop for real money: packs, diamonds, and the gift of those who stay a while.</summary>
public sealed class UIStoredValueNew : XUI
{
    const string Name = "StoredValueNewUI", Packs = "btn_gift", Diamonds = "btn_diamond";
    const int Online = 1, Ready = 1;

    public UIStoredValueNew() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("ContainerBtn");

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
        RefreshOn("ViewAccumulateReward");
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        GlobalManager.paying = false;
        UserPlatformMgr.instance.m_payAdapter?.ReplacementOrder("");
        Tabs.SetTab(e.ps.GetString("tab") == Diamonds ? Diamonds : Packs, true);
        ShowGift();
        Activities.ViewAccumulateReward(null);
    }

    protected override void Refresh() => ShowGift();

    static void Find(Predicate<JsonTree> fits, string error, bool mustBeThere, Action<JsonTree> open) => ZemShopController.GetStoredValueInfo(info =>
    {
        var packs = info.GetSubJsonTreeList("activity");
        var found = packs.Find(entry => ConfigManager.GetConfig("payment_pc_h5", entry.GetString("id")) is { } row && fits(row));
        if (found is not null)
            info["RecenterId"] = found.GetString("id");
        if (found is not null || !mustBeThere && (packs.Count == 0 || error == ""))
            open(info);
        else if (error != "")
            UIMgr.instance.ShowMessage(error, true);
    });

    void ShowTab()
    {
        var isPacks = Tabs.currentTab?.gameObject.Name != Diamonds;
        xSubObject("packs").SetActive(isPacks);
        xSubObject("diamonds").SetActive(!isPacks);
        xWidget<EmptyState>("none").Show(isPacks && viewData!.GetSubJsonTreeList("activity").Count == 0);
        if (isPacks)
            ShowPacks();
        else
            xWidget<XList>("diamonds").Fill(viewData!.GetSubJsonTree("normal")?.GetKeys() ?? [], ShowDiamonds);
        xWidget<ScrollView>(isPacks ? "packs" : "diamonds").ResetPosition();
    }

    /// <summary>Sorted by what is in them; the one that was asked for comes first.</summary>
    void ShowPacks()
    {
        var wanted = viewData!.GetString("RecenterId");
        var packs = viewData.GetSubJsonTreeList("activity").ConvertAll(static entry => entry.GetString("id"))
            .FindAll(static id => ConfigManager.GetConfig("payment_pc_h5", id) is not null);
        xWidget<XList>("packs").Fill(packs.OrderBy(id => id == wanted ? 0 : ConfigManager.GetConfig("payment_pc_h5", id)!.GetInt("belong")),
            static (cell, id) => cell.GetComponent<PackOffer>()!.Show(id));
    }

    static void ShowDiamonds(GameObject cell, string id)
    {
        var row = ConfigManager.GetConfig("payment_pc_h5", id) ?? JsonTree.Empty;
        cell.GetComponent<PackOffer>()!.Show(id);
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
        var isReady = gift.GetInt($"list.{id}.get") == Ready;
        xSubObject("TakeBtn").SetActive(isReady);
        xSubObject("label_countdown").SetActive(!isReady);
        if (!isReady)
            xWidget<XCountdown>("label_countdown").StartCountdown(gift.GetInt("last_time"), XCountdown.MODE.M_S, null);
    }

    void OnPayNotice(XEvent e) => ZemShopController.GetStoredValueInfo(WhileOpen(info =>
    {
        (viewData!["activity"], viewData["normal"]) = (info["activity"], info["normal"]);
        ShowTab();
    }));
}

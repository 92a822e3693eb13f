/*
 * Shows one of two weekly events, with a tab for the steps of the deed and a tab for the free box
 * and the packs. Show passes the type; OnShow reads the week's data from the player and selects a
 * tab, and OnToggle draws it. What differs between the events comes from the s_weeks entry that
 * Here finds for m_type. Purchases and box claims go out through IfOpen, which lets them pass only
 * while the week runs. Their results come back through listeners on the player's data, set in
 * OnStart, which lead to OnBought.
 */
namespace Crownmere;

/// <summary>A week in which one deed counts: the gifts for each number that is reached, a free box, and packs that help.</summary>
public sealed class UIWeekBoxReward : XUI
{
    public const string WEEK_CALL = "WEEK_CALL", WEEK_WABAO = "WEEK_WABAO";

    const string Gone = Tints.Strong;

    /// <summary>
    /// A new week also needs its place in ZemActivityController.PlaceOf and its pair in WeeklyDots,
    /// where the box id is written again and has to match the one here.
    /// </summary>
    static readonly Dictionary<string, Week> s_weeks = new()
    {
        [WEEK_CALL] = new("barEvent", "recruitStd", "barEventShop", "bj_jiudiankuanghuan", "barEventAd", "barEventPack", "week_call",
            "barEventGo", "barEventOneTime",
            "2", "barEventFuli", "call", "CALL_SEAL", GoCall, static (id, cb) => Activities.GetLimitCallReward(id, cb)),
        [WEEK_WABAO] = new("crazyM", "digStd", "crazyMshop", "bj_fengkuangwakuang", "crazyMad", "crazyMpack", "week_wabao", "crazyMgo",
            "crazyMoneTime",
            "1", "crazyMFuli", "wabao", "HOE1", GoDig, static (id, cb) => Activities.GetLimitTreasureReward(id, cb)),
    };

    /// <summary>
    /// The first type has no entry in s_weeks, so Here is null until OnShow sets another.
    /// m_curSelect is the tab drawn last; emptying it makes OnToggle draw even the same tab again.
    /// </summary>
    string m_type = "WEEK_BOX", m_curSelect = "";
    JsonTree week_data = JsonTree.Empty;

    public UIWeekBoxReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>What differs between the weeks: texts, tables, and where the deed is done.</summary>
    /// <param name="Name">How its tables and rules begin.</param>
    /// <param name="Box">The row of its free box.</param>
    /// <param name="Family">The type of its packs.</param>
    /// <param name="Item">What the deed takes.</param>
    /// <param name="Go">Leads there; false when the way is closed.</param>
    sealed record Week(string Title, string Tasks, string Shop, string Picture, string About, string AboutShop, string Name, string GoText,
        string Step, string Box, string BoxTitle, string Family, string Item, Func<bool> Go, Action<string, UIEventCallback> TakeBox);

    Week? Here => s_weeks.GetValueOrDefault(m_type);

    UIToggleEx Tabs => xWidget<UIToggleEx>("Toggle");

    string Tab => Tabs.currentTab?.gameObject.Name ?? "";

    bool IsOpen => ZemActivityController.CheckWeekUnlock(m_type);

    public static void Show(string type) => UIMgr.instance.ShowUI("WeekBoxRewardUI", JsonTree.Create("type", type));

    public override void OnStart()
    {
        Tabs.SetListener(OnToggle);
        Player.SetPropertyChangeEventListener("bagView.item_list", this, _ => UpdateResInfo());
        // Listens for both weeks, since the window can be shown later with the other type;
        // OnBought drops what doesn't concern the current one.
        foreach (var type in s_weeks.Keys)
            foreach (var part in (ReadOnlySpan<string>)["buy_list", "box_get"])
                Player.SetPropertyChangeEventListener($"{ZemActivityController.PlaceOf(type)}.{part}", this, _ => OnBought(type));
    }

    public override void OnShow(XEvent e)
    {
        m_type = e.ps.GetString("type");
        (week_data, m_curSelect) = (ZemActivityController.GetWeekData(m_type), "");
        xLabel("title").SetTextKey(Here?.Title ?? "");
        xLabel("Task/Label").SetTextKey(Here?.Tasks ?? "");
        xLabel("Shop/Label").SetTextKey(Here?.Shop ?? "");
        UpdateShopPoint();
        Tabs.SetTab(e.ps.GetString("tab") is { Length: > 0 } tab ? tab : "Task", true);
    }

    /// <summary>
    /// Serves as the countdown's callback in UpdateTop: rereads the week and redraws the current
    /// tab. Without the emptied m_curSelect OnToggle would return at once, since the tab hasn't
    /// changed.
    /// </summary>
    public void RefreshUI()
    {
        (week_data, m_curSelect) = (ZemActivityController.GetWeekData(m_type), "");
        Tabs.SetTab(Tab, true);
    }

    static bool GoCall()
    {
        // That is where the seals are good that the page counts and sells.
        UIPubLottery.Show(UIPubLottery.LOTTERYTYPE.ADVANCED);
        return true;
    }

    /// <summary>
    /// False keeps the window open after the message about the lock; the button's listener in
    /// UpdateTop closes it on true.
    /// </summary>
    static bool GoDig()
    {
        if (Features.CheckFeatureIsUnlock("MINERAL_HIGHT"))
            UIDigTreasure.Show("2");
        else
            UIMgr.instance.ShowMessage(Features.GetUnlockTip("MINERAL_HIGHT"));
        return Features.CheckFeatureIsUnlock("MINERAL_HIGHT");
    }

    void OnBought(string type)
    {
        if (type != m_type)
            return;
        // The held tree is read anew first, as the counts and the order of the packs come from it.
        // On the other tab the shop isn't drawn now; OnToggle does that when it is chosen.
        week_data = ZemActivityController.GetWeekData(m_type);
        UpdateShopPoint();
        if (Tab == "Shop")
            UpdateShop();
    }

    void UpdateShopPoint() => xSubObject("Shop/Point").SetActive(Here is { } week && ZemActivityController.HasWeeklyBox(m_type, week.Box));

    void OnToggle()
    {
        if (Tab == m_curSelect)
            return;
        m_curSelect = Tab;
        var isTask = Tab == "Task";
        UpdateTop(isTask);
        xSubObject("TaskView").SetActive(isTask);
        xSubObject("ShopView").SetActive(!isTask);
        if (isTask)
            UpdateTask();
        else
            UpdateShop();
        UpdateResInfo();
    }

    void UpdateTop(bool isTask)
    {
        if (Here is { } week)
        {
            xWidget<Sprite>("bg_top").SetSpriteName(week.Picture);
            xLabel("EventsDes").SetTextKey(isTask ? week.About : week.AboutShop);
            xLabel("EventsNum").SetText($"{week_data.GetInt("id")}/{ConfigManager.rules.GetInt(week.Name + "_num")}");
            xButton("BtnGoto").SetTextKey(week.GoText);
        }
        Phase.Count(xWidget<XCountdown>("CountDown"), RefreshUI, ("word_StartSoon", week_data.GetInt("st")),
            ("personal_activity_3", week_data.GetInt("et")));
        if (Now >= week_data.GetInt("et"))
            xLabel("CountDown").SetTextKey("week_over");
        xSubObject("EventsTurnInfo").SetActive(isTask);
        xSubObject("BtnGoto").SetActive(isTask);
        xButton("BtnGoto").SetListener(_ =>
        {
            // Comparing with false also closes the window when there is no week, where the call
            // gives null.
            if (Here?.Go() != false)
                CloseUI();
        });
    }

    void UpdateTask()
    {
        var steps = ConfigManager.GetTable(Here?.Name + "_reward");
        var score = week_data.GetInt64("score");
        xWidget<XList>("TaskList").Fill(steps.Values.OfType<JsonTree>(), (row, step) =>
        {
            var need = step.GetInt64("need");
            row.GetWidget<Label>("item_title").SetText(Localization.Get(Here!.Step, need));
            row.GetWidget<Label>("lab_state").SetText(score >= need ? Localization.Get("mailSendAd") : "");
            row.GetElement("slider").SetActive(score < need);
            // Max keeps a need of 0 from becoming the divisor, and Clamp holds a score beyond the
            // need at a full bar: 30 of 40 gives 0.75, 50 of 40 gives 1.
            row.GetWidget<Slider>("slider").Value = Math.Clamp((float)score / Math.Max(1, need), 0, 1);
            row.GetWidget<Label>("sliderVal").SetText(score < need ? XUtil.OutOf(score, need) : "");
            XListEx.UpdateReward(row.GetWidget<XList>("reward_list"), step.GetSubJsonTree("reward"));
        });
    }

    void UpdateShop()
    {
        var rows = new List<Action<GameObject>>();
        if (Here is { } week)
        {
            if (ConfigManager.GetConfig("weekly_free_reward", week.Box) is { } box && box.GetInt("limit") > 0)
                rows.Add(row => ShowBox(row, week, box));
            // False sorts before true and OrderBy is stable, so sold-out packs go last and the
            // rest keep their order: with 1 of 1, 0 of 3 and 2 of 2 bought, the second pack leads,
            // then come the first and the third.
            rows.AddRange(ZemShopController.GetAllConfigByType(week.Family).OrderBy(pack => Bought(pack) >= pack.GetInt("limit"))
                .Select(pack => (Action<GameObject>)(row => ShowPack(row, pack))));
        }
        xWidget<XList>("ShopList").Fill(rows, static (row, show) => show(row));
    }

    int Bought(JsonTree pack) => week_data.GetInt("buy_list." + pack.GetString("id"));

    void ShowBox(GameObject row, Week week, JsonTree box)
    {
        var got = week_data.GetInt("box_get." + week.Box);
        ShowOffer(row, Localization.Get(week.BoxTitle), 0, got, box.GetInt("limit"), Localization.Get("free_shop"), "btn_lvse",
            box.GetSubJsonTree("reward"));
        row.GetElement("point").SetActive(got < box.GetInt("limit"));
        // The empty callback is enough because TakeWeeklyBox raises box_get in the player's data,
        // and the listener from OnStart redraws the shop from there.
        row.GetElement("btn_buy").SetListener(_ => IfOpen(() => week.TakeBox(week.Box, static _ => { })));
    }

    void ShowPack(GameObject row, JsonTree pack)
    {
        ShowOffer(row, Localization.Get(pack.GetString("name")), pack.GetInt("score"), Bought(pack), pack.GetInt("limit"),
            PayController.GetPrice(PaymentPriceType.price, pack) ?? "", "btn_chengse",
                ZemShopController.GetRewardItems(pack, null, true, false));
        row.GetElement("point").SetActive(false);
        row.GetElement("btn_buy").SetListener(_ => IfOpen(() => Shop.BuyItem(pack.GetString("id"))));
    }

    /// <summary>What can't be had any more stays in the list without its button; out of its week all of it is grey.</summary>
    void ShowOffer(GameObject row, string title, int vip, int got, int limit, string price, string look, JsonTree? goods)
    {
        row.GetWidget<Label>("item_title").SetText(title);
        row.GetWidget<Label>("lab_vip").SetText(vip > 0 ? $"{Localization.Get("word_VIP")} +{vip}" : "");
        row.GetWidget<Label>("lab_limit").SetText(Localization.Get("AFKinCanntBuy", got, limit));
        // From here got and limit decide between two looks: at 1 of 3 the price and the button
        // show, at 3 of 3 the text for goods already received takes their place.
        row.GetWidget<Label>("lab_price").SetText(got < limit ? price : "");
        row.GetWidget<Label>("lab_gone").SetText(got < limit ? "" : $"{Gone}{Localization.Get("word_aReceive")}[-]");
        XListEx.UpdateReward(row.GetWidget<XList>("list"), goods);
        row.GetElement("btn_buy").SetActive(got < limit);
        row.GetWidget<Button>("btn_buy").SetButtonSpriteName(look);
        row.GetElement("btn_buy").SetPossible(IsOpen);
    }

    /// <summary>
    /// Asks at the moment of the tap, as the week may have ended since the row was drawn.
    /// </summary>
    void IfOpen(Action act)
    {
        if (IsOpen)
            act();
        else
            UIMgr.instance.ShowMessage("msg_code_1400");
    }

    /// <summary>
    /// Runs on a change of tab and when the bag's item list changes, so the count follows what is
    /// used or gained.
    /// </summary>
    void UpdateResInfo()
    {
        xSubObject("ResInfo").SetActive(Here is not null);
        if (Here is not { } week)
            return;
        xWidget<Sprite>("ResInfo/CoinIcon").SetSpriteName(ZemItemController.GetItemIcon(week.Item));
        xLabel("ResInfo/num").SetText(XUtil.ToFormatString(Bag.GetItemCount(week.Item), 1));
        xButton("ResInfo/AddBtn").SetListener(_ => UIGetItem.Show("Item", week.Item, null, 0));
    }
}

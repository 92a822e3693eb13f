namespace Crownmere;

/// <summary>The hub of a newcomer's events: gifts for coming, races, the wheel of gems, the points store.</summary>
public sealed partial class UICelebration : XUI
{
    internal const string Screen = "CelebrationUI";

    const string FirstTab = "NoviceGift";

    /// <summary>The events, in the order of their tabs: those with a red dot stand before the others.</summary>
    static readonly Event[] s_events =
    [
        new(new("IntegralStore", "btn_jifenshangcheng", "pointStore", "celebration.integral_store"), "",
            ZemActivityController.CheckIntegralStore2IsOpen,
            static hub => hub.Lay(UIIntegralStore.Screen, Activities.GetIntegralStoreDetail, UIIntegralStore.Show)),
        new(new("EmpirePioneer", "btn_diguoxianfeng", "empirePioneer", "celebration.empire_pioneer"), "",
            static () => Features.CheckFeatureIsUnlock("PIONEER2"),
            static hub => hub.Lay(UIEmpirePioneer.Screen, EventPass.Pioneer.Fetch, UIEmpirePioneer.Show)),
        new(new(FirstTab, "btn_LOGINNOVICE", "word_LOGINNOVICE", "celebration.novice"), "NoviceInfo",
            static () => Activities.NoobViewIsOpen(), static hub => hub.UpdateNoviceInfo()),
        new(new("VIP_BINDING", "btn_VIP_BINDING", "onlyForVIP", "celebration.VIP_BINDING"), "VIP_BINDING",
            static () => Activities.BindPhoneIsOpen(), static hub => hub.UpdateVipBind()),
        new(new("GemLottery", "button_xingyundazhuanpan", "divination_gem", "celebration.gemLottery"), "GemLotteryInfo",
            static () => Activities.GemLotteryIsOpen(), static hub => hub.UpdateGemLotteryInfo()),
        Race(eCelebrationRankType.POWER, "PowerGift", "STRENGTH_RANK"),
        Race(eCelebrationRankType.LEVEL, "LevelGift", "LORD_RANK"),
        Race(eCelebrationRankType.CASTLE, "CastleGift", "CITY_RANK"),
        new(new("PaymentRank", "btn_payment_rank", "word_payment_rank"), "RankInfo",
            static () => Activities.CheckCelRankOpenState((int)eCelebrationRankType.PAYMENT) != 3 && Player.GetInt("svip_lv") != 0
                && Features.CheckFeatureIsUnlock("payment_rank"), static hub => hub.UpdateRankInfo(eCelebrationRankType.PAYMENT)),
        Week(1, "SevenDay", "SEVENDAY", "celebration.seven_day"),
        Week(2, "SevenDay2", "SEVENDAY2", "celebration.seven_day2"),
        new(new("LoginIns", "btn_TOTALLOGIN", "word_TOTALLOGIN", "celebration.loginIns"), "LoginInsInfo",
            static () => Activities.LoginInsIsOpen(), static hub => hub.UpdateLoginIns()),
    ];

    string m_selectCelebrationName = "";

    public UICelebration() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="Content">The part of the hub that shows it; "" for a screen of its own, which lies over the hub.</param>
    sealed record Event(HubTab Tab, string Content, Func<bool> IsOpen, Action<UICelebration> Draw);

    HubTabs Tabs => xWidget<HubTabs>("ToggleInfo");

    /// <summary>Whether something waits in the hub. Some events of the same family have buttons of their own instead of a tab.</summary>
    internal static bool HasNews => Array.Exists(s_events, static one => one.Tab.HasDot && one.IsOpen());

    /// <param name="tabName">An event. That of the gifts for newcomers begins with whatever stands first.</param>
    public static void Show(string tabName) => UIMgr.instance.ShowUI(Screen, JsonTree.Create("tabName", tabName));

    public override void OnStart()
    {
        GuideActionManager.AddClickRect("NoviceInfo_TakeBtn", xSubObject("ShowRewardInfo/TakeBtn"));
        Guide.SetEventListener("celebration", this, _ => ShowDots());
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
        WireRaces();
        WireWheel();
        RefreshOn(ZemActivityController.NoobView, "login_days", "binding_data.phonebind");
    }

    public override void OnShow(XEvent e)
    {
        var tabs = s_events.Where(static one => one.IsOpen()).Select(static one => one.Tab);
        Tabs.Fill(tabs.OrderBy(static tab => !tab.HasDot), CelebrationOnClick);
        SetBoxActive("");
        var tab = e.ps.GetString("tabName");
        CelebrationOnClick(tab == FirstTab ? Tabs.First : tab);
        GuideManager.Tell("EnterView", "view_CELEBRATION");
    }

    public override void OnClose(XEvent e)
    {
        ShowPrizes();
        HubPage.CloseOver(Screen);
        UIMgr.instance.OnEvent("UIMainUI", "UpdateFunctionButton");
    }

    /// <summary>Shows an event as it is now.</summary>
    public void CelebrationOnClick(string celebrationName)
    {
        m_selectCelebrationName = celebrationName;
        Tabs.Mark(celebrationName);
        if (Array.Find(s_events, one => one.Tab.Name == celebrationName) is { } chosen)
        {
            if (chosen.Content != "")
                Uncover(chosen.Content, chosen.Tab.Text);
            chosen.Draw(this);
        }
        ShowDots();
    }

    /// <summary>Shows the same event anew: something in it has changed.</summary>
    public void ReOpenCurTab() => CelebrationOnClick(m_selectCelebrationName);

    /// <summary>A day has begun, a gift was taken, or a phone was linked.</summary>
    protected override void Refresh()
    {
        if (m_selectCelebrationName is FirstTab or "LoginIns" or "VIP_BINDING")
            ReOpenCurTab();
    }

    static Event Race(eCelebrationRankType race, string name, string feature) =>
        new(new(name, "btn_" + feature, "word_" + feature, $"celebration.rank.{(int)race}"), "RankInfo",
            () => (Activities.CheckCelRankOpenState((int)race) != 3 || Guide.IsNeedHandle($"celebration.rank.{(int)race}"))
                && Features.CheckFeatureIsUnlock(feature),
            hub => hub.UpdateRankInfo(race));

    static Event Week(int flag, string name, string feature, string dot) =>
        new(new(name, "btn_" + feature, "word_" + feature, dot), "", () => Activities.SevenDayIsOpen(flag),
            hub => hub.Lay(UISevenDayTask.Screen, cb => Activities.SevenTaskView(flag, cb),
                view => UISevenDayTask.Show(flag, (flag - 1) * 7, view)));

    void SetBoxActive(string content)
    {
        foreach (var one in s_events.Where(static one => one.Content != ""))
            xSubObject("Info/" + one.Content).SetActive(one.Content == content);
    }

    /// <summary>Shows a part of the hub, or none, without what lay over it.</summary>
    void Uncover(string content, string title, string outside = "")
    {
        HubPage.CloseOver(Screen, outside);
        SetBoxActive(content);
        xLabel("TitleBG/title").SetTextKey(title);
    }

    /// <summary>Lays a screen over the hub when the server has told what is in it, unless the player has gone on by then.</summary>
    void Lay(string screen, Action<UIEventCallback> ask, UIEventCallback show)
    {
        var chosen = Array.Find(s_events, one => one.Tab.Name == m_selectCelebrationName)!;
        ask(WhileOpen(reply =>
        {
            if (m_selectCelebrationName != chosen.Tab.Name)
                return;
            Uncover("", chosen.Tab.Text, screen);
            show(reply);
        }));
    }

    void OnPayNotice(XEvent e)
    {
        if (m_selectCelebrationName == "GemLottery" && gameObject.Active)
            Activities.GetGemLotteryView(WhileOpen(_ => CelebrationOnClick(m_selectCelebrationName)));
    }
}

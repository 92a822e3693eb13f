namespace Crownmere;

/// <summary>The hub of what is always there: gifts for VIP levels, cards, chests, the growth plan, funds, a gift for an address.</summary>
public sealed partial class UIWelfareActivity : XUI
{
    const string Screen = "WelfareActivityUI";

    /// <summary>In the order of their tabs: those with a red dot stand before the others.</summary>
    static readonly Offer[] s_offers =
    [
        new(WelfareActivityConst.VipGift, "btn_VIPlibao", "word_VIPGIFE", "gather.vip_gift", "VipInfo",
            static () => true,
            static (hub, show) => ZemActivityController.VipGiftView(hub.WhileOpen(view => show(() => hub.UpdateVipInfo(view))))),
        new(WelfareActivityConst.MonthCardGift, "btn_yuekalibao", "word_MONTH_CARD", "gather.AllMonthCard", "MonthInfo",
            static () => true,
            static (hub, show) => Activities.ViewAccumulateReward(hub.WhileOpen(view => show(() => hub.UpdateMonthInfo(view))))),
        new(WelfareActivityConst.RandomGift, "btn_suijibaoxiang", "word_RandomBoxes", "", "RandomInfo",
            static () => ZemActivityController.CheckRandomBox(),
            static (hub, show) => ZemActivityController.RandomBoxView(hub.WhileOpen(view => show(() => hub.UpdateRandomBox(view))))),
        new(WelfareActivityConst.GrowthPlanGift, "btn_chengzhangjihua", "word_GROWTH_FUND", "gather.growthPlan", "GrowthInfo",
            static () => Activities.CheckGrowthPlanIsShowMain() > 0, static (hub, show) => show(hub.UpdateGrowthPlanInfo)),
        new(WelfareActivityConst.InvestmentsGift, "btn_licai", "word_FUNDS", "gather.Investments", "FundsInfo",
            static () => ZemActivityController.CheckInvestmentsIsOpen(),
            static (hub, show) => Activities.UpdateInvestmentsInfo(hub.WhileOpen(view => show(() => hub.UpdateInvestmentsInfo(view))))),
        new(WelfareActivityConst.BindMail, "btn_bangdingyouxiang", "bindMail", "gather.bind_mail", "MailInfo",
            static () => ZemActivityController.BindMailIsOpen(), static (hub, show) => show(hub.UpdateBindMail)),
    ];

    string m_selectName = "";

    /// <summary>The tab that shows is another one than before.</summary>
    bool m_isNew;

    public UIWelfareActivity() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The names of the tabs.</summary>
    public static class WelfareActivityConst
    {
        public const string VipGift = "VipGift", MonthCardGift = "MonthCardGift", RandomGift = "RandomGift",
            GrowthPlanGift = "GrowthPlanGift", InvestmentsGift = "WealthManagementGift", BindMail = "bindMailInfo";
    }

    /// <param name="Content">The part of the hub that shows it.</param>
    /// <param name="Draw">Asks for what it needs, and then hands over how to show it.</param>
    sealed record Offer(string Name, string Icon, string Text, string Node, string Content, Func<bool> IsOpen,
        Action<UIWelfareActivity, Action<Action>> Draw)
    {
        public string Title => Name == WelfareActivityConst.GrowthPlanGift
            && Player.GetInt(ZemActivityController.GrowthPlan + ".canGetFree") == 1
            ? "super_package" : Text;
    }

    HubTabs Tabs => xWidget<HubTabs>("ToggleInfo");

    /// <param name="tabName">The tab to begin with.</param>
    /// <param name="force">Without it the hub begins with whatever stands first.</param>
    /// <param name="extPara">"monthCardId" is the card that the player wants to see.</param>
    /// <param name="onlyBindMail">Shows nothing but the gift for an address.</param>
    public static void Show(string tabName, bool force = false, JsonTree? extPara = null, bool onlyBindMail = false) =>
        UIMgr.instance.ShowUI(Screen,
            JsonTree.Create("tabName", tabName, "force", force, "extPara", extPara, "onlyBindMail", onlyBindMail));

    /// <summary>Opens the page at a tab when nothing else is shown any more.</summary>
    public static void ShowInQueue(string tabName) =>
        UIShowQueueMgr.instance!.ShowUI(Screen, JsonTree.Create("tabName", tabName, "force", true));

    public override void OnStart()
    {
        Guide.SetEventListener("gather", this, _ => Tabs.ShowDots());
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
        // On a new day cards have new gifts.
        RefreshOn("mailBindInfo", "maincity.building_list.1.build_lv", "user_info.vip_lv", ZemActivityController.Fund + ".canReceive",
            NewDay);
        WireVipInfo();
        WireFunds();
    }

    public override void OnShow(XEvent e)
    {
        var onlyBindMail = e.ps.GetBool("onlyBindMail");
        Tabs.Fill(s_offers.Where(offer => onlyBindMail ? offer.Name == WelfareActivityConst.BindMail : offer.IsOpen())
            .Select(static offer => new HubTab(offer.Name, offer.Icon, offer.Title, offer.Node))
            .OrderBy(static tab => !tab.HasDot), ToggleOnClick);
        ShowGiftView("");
        m_selectName = "";
        ToggleOnClick(e.ps.GetBool("force") ? e.ps.GetString("tabName") : Tabs.First);
    }

    public override void CloseUI()
    {
        base.CloseUI();
        ShowGiftView("");
    }

    /// <summary>A divination below may have gone out of date by what was bought here.</summary>
    public override void OnClose(XEvent e) => UIMgr.instance.CloseUI(UIDivination.Screen);

    /// <summary>Shows the open tab anew: something in it has changed.</summary>
    public void RefreshView() => ToggleOnClick(m_selectName);

    /// <summary>Shows a tab as it is now.</summary>
    public void ToggleOnClick(string btnName)
    {
        m_selectName = btnName;
        if (Array.Find(s_offers, offer => offer.Name == btnName) is not { } chosen)
            return;
        Tabs.Mark(btnName);
        xLabel("TitleBG/title").SetTextKey(chosen.Title);
        chosen.Draw(this, fill =>
        {
            // The player may have gone on before the answer came.
            if (m_selectName != btnName)
                return;
            m_isNew = !xSubObject("Info/" + chosen.Content).ActiveSelf;
            ShowGiftView(btnName);
            fill();
        });
        Tabs.ShowDots();
    }

    /// <summary>An address was linked, the lord or his castle has risen, or a fund is due.</summary>
    protected override void Refresh() => RefreshView();

    void ShowGiftView(string viewName)
    {
        foreach (var offer in s_offers)
            xSubObject("Info/" + offer.Content).SetActive(offer.Name == viewName);
    }

    void OnPayNotice(XEvent e)
    {
        if (e.ps.GetString("data.info.id") == GrowthPlanId)
            Player.SetInt(ZemActivityController.GrowthPlan + ".payment", 1, true);
        if (gameObject.Active)
            RefreshView();
    }
}

namespace Crownmere;

/// <summary>The rewards of the fair's levels. First the player chooses one of two plans for them.</summary>
public sealed class UIAlchemistLevelAward : XUI
{
    const string paymentId = "5200";
    const int PlanA = 1, PlanB = 2;

    static readonly BakeMaster s_fair = BakeMaster.Alchemist;

    /// <summary>The plan whose rewards show.</summary>
    int m_showABType;

    public UIAlchemistLevelAward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static bool HasChosen => s_fair.View.GetInt("ab_state") != 0;

    static bool HasCard => s_fair.View.GetInt("card") != 0;

    static bool IsOver => Now >= s_fair.View.GetInt("set.end_time");

    public static void Show() => UIMgr.instance.ShowUI("AlchemistLevelAwardUI");

    public override void OnStart()
    {
        base.OnStart();
        foreach (var (button, plan) in (ReadOnlySpan<(string, int)>)[("PlanABtn", PlanA), ("PlanBBtn", PlanB)])
            xButton(button).SetListener(_ =>
            {
                m_showABType = plan;
                Refresh();
            });
        xButton("ConfirmBtn").SetListener(_ => UIMgr.instance.ShowOKCancelMessageBox("chooseOne", () => s_fair.Choose(m_showABType, null)));
        xButton("PayBtn").SetListener(static _ => BuyPassCard());
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, static e =>
        {
            if (e.ps.GetString("data.info.id") == paymentId)
                s_fair.Fetch(null);
        });
        RefreshOn(s_fair.Place);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Refresh();
        xWidget<ScrollView>("list").ResetPosition();
    }

    /// <summary>Without a plan there is nothing to do at the fair.</summary>
    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (!HasChosen)
            UIMgr.instance.CloseUI(UIAlchemist.Screen);
    }

    protected override void Refresh()
    {
        m_showABType = HasChosen || m_showABType == 0 ? s_fair.Plan : m_showABType;
        xSubObject("SelectABType").SetActive(!HasChosen);
        xSubObject("PlanABtn/Gou").SetActive(m_showABType == PlanA);
        xSubObject("PlanBBtn/Gou").SetActive(m_showABType == PlanB);
        xSubObject("Pass").SetActive(HasChosen && (HasCard || !IsOver));
        xButton("PayBtn").IsEnabled = !HasCard;
        xButton("PayBtn").SetText(HasCard ? Localization.Get("word_alreadyBuy")
            : PayController.GetPrice(PaymentPriceType.price, ConfigManager.GetConfig("payment_pc_h5", paymentId) ?? JsonTree.Empty));
        var levels = s_fair.LevelsOf(m_showABType);
        xWidget<XList>("list").Fill(Enumerable.Range(1, levels.Count), (cell, level) =>
        {
            var (row, step) = (levels.GetSubJsonTree($"{level}")!, cell.GetComponent<PassLevel>()!);
            step.Show($"{Localization.Get("castle_grade")} {level}", row.GetSubJsonTree("free_reward"), row.GetSubJsonTree("reward"));
            Offer(step, level);
        });
    }

    static void BuyPassCard() => Shop.BuyItem(paymentId);

    void Offer(PassLevel step, int level)
    {
        if (!HasChosen)
            step.Say(m_showABType == PlanA ? "planA" : "planB");
        else if (s_fair.View.GetInt($"reward.{level}") is var taken && taken > 1)
            step.Offer(PassLevel.Closed, text: "word_aReceive");
        else if (taken == 1)
            step.Offer(PassLevel.TakePaid, () => TakePaid(level));
        else if (level > s_fair.ReceiveLevel)
            step.Offer(PassLevel.Closed, text: "word_receive");
        else
            step.Offer(PassLevel.Take, () => Take(level, HasCard));
    }

    void Take(int level, bool withCard) => s_fair.Take(level, withCard ? "2" : "1",
        WhileOpen(static reply => UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem"))));

    void TakePaid(int level)
    {
        if (HasCard)
            Take(level, true);
        else if (IsOver)
            UIMgr.instance.ShowMessage("msg_event_end");
        else
            UIMgr.instance.ShowMessageBox("payUnlockBonus", MessageBoxMode.CUSTOM_CLOSE, [Localization.Get("word_buy1")], static answer =>
            {
                if (answer.GetInt("btnIndex") == 1)
                    BuyPassCard();
            });
    }
}

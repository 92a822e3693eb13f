/*
 * Lists a fair's levels with their free and paid rewards, and lets the player choose a plan while
 * he has none. All state but m_showABType is read from the fair's view on each drawing, and
 * RefreshOn redraws when that view changes. Taking a reward, buying the pass and choosing a plan
 * therefore need no bookkeeping here: they go through the BakeMaster or the shop. Closing without
 * a plan closes the fair's main screen too.
 */
namespace Crownmere;

/// <summary>The rewards of a fair's levels. First the player chooses one of two plans for them.</summary>
public abstract class AlchemistLevels : XUI
{
    const int PlanA = 1, PlanB = 2;

    readonly BakeMaster m_fair;

    /// <summary>The plan whose rewards show.</summary>
    int m_showABType;

    protected AlchemistLevels(BakeMaster fair) => (m_fair, m_modal) = (fair, MODAL_TYPE.MODAL_WITH_DARK);

    bool HasChosen => m_fair.View.GetInt("ab_state") != 0;

    bool HasCard => m_fair.View.GetInt("card") != 0;

    /// <summary>
    /// Measured by the end of baking, the moment at which the main screen takes its baking button
    /// away, and not by the later prize time.
    /// </summary>
    bool IsOver => Now >= m_fair.View.GetInt("set.end_time");

    public static void Open(BakeMaster fair) => UIMgr.instance.ShowUI($"{fair.Screens}LevelAwardUI");

    public override void OnStart()
    {
        foreach (var (button, plan) in (ReadOnlySpan<(string, int)>)[("PlanABtn", PlanA), ("PlanBBtn", PlanB)])
            xButton(button).SetListener(_ =>
            {
                m_showABType = plan;
                Refresh();
            });
        // The plan is read when the player confirms, so it is the one marked at that moment.
        xButton("ConfirmBtn").SetListener(_ => UIMgr.instance.ShowOKCancelMessageBox("chooseOne", () => m_fair.Choose(m_showABType, null)));
        xButton("PayBtn").SetListener(_ => Shop.BuyPassCard(m_fair.Pack));
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, e =>
        {
            // Purchases of other packs are passed over. For this one the view is fetched again,
            // since the card field that HasCard reads comes from there.
            if (e.ps.GetString("data.info.id") == m_fair.Pack)
                m_fair.Fetch(null);
        });
        RefreshOn(m_fair.Place);
    }

    public override void OnShow(XEvent e)
    {
        Refresh();
        // When the fair ends, its pass is for sale no longer.
        TimerMgr.instance.SetEndTimeTimer(this, m_fair.Feature, m_fair.View.GetInt("set.end_time"), Refresh);
    }

    /// <summary>Without a plan there is nothing to do at the fair.</summary>
    public override void OnClose(XEvent e)
    {
        if (!HasChosen)
            UIMgr.instance.CloseUI(m_fair.Screens + "UI");
    }

    protected override void Refresh()
    {
        // A chosen plan overrides whatever was being looked at. Before that, 0 means nothing was
        // picked yet and gives way to the offered plan; a pick is kept. Offered 1, the player taps
        // the second button: the field becomes 2 and stays 2 through later refreshes.
        m_showABType = HasChosen || m_showABType == 0 ? m_fair.Plan : m_showABType;
        xSubObject("SelectABType").SetActive(!HasChosen);
        xSubObject("PlanABtn/Gou").SetActive(m_showABType == PlanA);
        xSubObject("PlanBBtn/Gou").SetActive(m_showABType == PlanB);
        xSubObject("below").ShowHead(!HasChosen);
        // An owner keeps his pass in sight after the fair has ended; for others it goes away with
        // the sale.
        xSubObject("Pass").SetActive(HasCard || !IsOver);
        xSubObject("page").ShowHead(HasCard || !IsOver);
        xButton("PayBtn").IsEnabled = !HasCard;
        xButton("PayBtn").SetText(HasCard ? Localization.Get("word_alreadyBuy")
            : PayController.GetPrice(PaymentPriceType.price, ConfigManager.GetRow("payment_pc_h5", m_fair.Pack)));
        // Uses the plan on show and not BakeMaster.Levels, which would keep to the offered plan
        // while the player compares the two.
        var levels = m_fair.LevelsOf(m_showABType);
        xWidget<XList>("list").Fill(Enumerable.Range(1, levels.Count), (cell, level) =>
        {
            var (row, step) = (levels.GetSubJsonTree($"{level}")!, cell.GetComponent<PassLevel>()!);
            step.Show($"{Localization.Get("castle_grade")} {level}", row.GetSubJsonTree("free_reward"), row.GetSubJsonTree("reward"));
            // The reward state is 0 when nothing is taken and 1 when the paid part is still open.
            // Both callbacks look at HasCard at the click, so a pass bought meanwhile counts.
            step.Offer(m_fair.View.GetInt($"reward.{level}"), level <= m_fair.ReceiveLevel, HasCard, !IsOver,
                () => Take(level, HasCard), () => TakePaid(level));
            if (!HasChosen)
                step.Say(m_showABType == PlanA ? "planA" : "planB");
        });
    }

    /// <summary>
    /// With the card, the free button also asks for type "2", which includes what the pass adds.
    /// </summary>
    void Take(int level, bool withCard) => m_fair.Take(level, withCard ? "2" : "1",
        WhileOpen(static reply => UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem"))));

    void TakePaid(int level)
    {
        // Without the card no reward is requested; the player is offered the pass instead.
        if (HasCard)
            Take(level, true);
        else
            Shop.OfferPass(m_fair.Pack, "payUnlockBonus", !IsOver);
    }
}

/// <summary>Those of the kingdom's fair.</summary>
public sealed class UIAlchemistLevelAward() : AlchemistLevels(BakeMaster.Alchemist);

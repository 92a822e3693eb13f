/*
 * Draws one pass and turns clicks into requests. Begin wires the fixed buttons once; their
 * listeners read m_pass at click time, so they serve whichever pass Show stored last. Show redraws
 * the dots, the top, the plans and the list of the current tab, and has to run again after a
 * change, because cells and OneKeyReceiveBtn keep the state they were drawn with. Open does the
 * same and then scrolls the levels. m_showABType holds the plan on view, which may differ from
 * that of the pass until the player confirms.
 */
namespace Crownmere;

/// <summary>
/// A pass: its levels, its tasks, and what it costs. The layout is the part "pass_page". Wire it with <see cref="Begin"/>, and show it anew
/// whenever the pass has changed.
/// </summary>
public sealed class PassPage : XUIBehaviour
{
    EventPass m_pass = EventPass.Hero;
    Action? m_leave;

    /// <summary>The plan whose levels show; 0 until the player looks at one.</summary>
    int m_showABType;

    UIToggleEx Tabs => xWidget<UIToggleEx>("Toggle2");

    /// <summary>
    /// Tabs are named like the Kind of their list, which is how UpdateList finds the list to show.
    /// While no tab is on, the levels count as current.
    /// </summary>
    string Tab => Tabs.currentTab?.gameObject.Name ?? PassRules.Levels;

    /// <param name="leave">Closes the screen when the player goes to where a task is done.</param>
    public void Begin(Action leave)
    {
        m_leave = leave;
        Tabs.SetListener(() =>
        {
            UpdateList();
            // A list that was hidden takes its place with the next frame.
            NextFrame(_ =>
            {
                // The tab is read again, as it may have changed since the click.
                if (Tab == PassRules.Levels)
                    BeginWithNext();
            });
        });
        xButton("BuyBtn").SetListener(_ => Shop.BuyPassCard(m_pass.Pack));
        xButton("score").SetListener(_ => Tabs.SetTab(PassRules.Daily, true));
        foreach (var (button, plan) in (ReadOnlySpan<(string, int)>)[("PlanABtn", 1), ("PlanBBtn", 2)])
            xButton(button).SetListener(_ =>
            {
                // Looking at a plan sends nothing: it stays local until ConfirmBtn hands it to
                // Choose.
                m_showABType = plan;
                UpdatePlans();
                Tabs.SetTab(PassRules.Levels, true);
            });
        xButton("ConfirmBtn").SetListener(_ => UIMgr.instance.ShowOKCancelMessageBox("chooseOne", () => m_pass.Choose(m_showABType)));
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, e =>
        {
            // Pack is "" while none is sold, so the length check keeps an event without an id from
            // matching it.
            if (e.ps.GetString("data.info.id") is { Length: > 0 } pack && pack == m_pass.Pack)
                m_pass.Fetch(null);
        });
    }

    /// <summary>Shows the pass to who has just come.</summary>
    public void Open(EventPass pass)
    {
        Show(pass);
        BeginWithNext();
    }

    /// <summary>Shows it as it is now.</summary>
    public void Show(EventPass pass)
    {
        m_pass = pass;
        xSubObject($"Toggle2/{PassRules.Tasks}").SetActive(pass.Lists.Any(static list => list.Kind == PassRules.Tasks));
        // Goals are left out: PioneerPages shows them and sets their dot.
        foreach (var list in pass.Lists.Where(static list => list.Kind != PassRules.Goals))
            xSubObject("Toggle2/" + list.Kind).SetGuidePoint(pass.HasReady(list));
        UpdateTop();
        UpdatePlans();
        Tabs.SetTab(Tab, false);
        UpdateList();
    }

    /// <summary>Lets the levels begin with the last one that is done.</summary>
    void BeginWithNext()
    {
        // Counts the leading levels that have nothing more to give now. With states 2, 1, 0 and no
        // card the first two count, so the list begins with index 1. With the card the second is
        // ready again, which leaves index 0. If nothing of the first level was taken, the index is
        // -1.
        var list = m_pass.Lists[0];
        // After the last one all are done.
        var done = m_pass.RowsOf(list).TakeWhile(row => m_pass.TakenOf(list, row.Id) > 0 && !m_pass.IsReady(list, row.Id, row.Row)).Count();
        xWidget<ScrollView>("levels").BeginWith(xWidget<XList>("levels"), done - 1);
    }

    void UpdateTop()
    {
        xSubObject("BuyBtn").SetActive(!m_pass.HasCard);
        xSubObject("BuyTipsLbl").SetActive(m_pass.HasCard);
        xButton("BuyBtn").IsEnabled = m_pass.IsPlayed;
        xSubObject("BuyBtn").SetPossible(m_pass.IsPlayed);
        var pack = ConfigManager.GetRow("payment_pc_h5", m_pass.Pack);
        xLabel("PriceLbl").SetText(PayController.GetPrice(PaymentPriceType.price, pack));
        xWidget<Sprite>("score/icon").SetSpriteName(m_pass.Points);
        xLabel("score/Label").SetText(XUtil.ToFormatString(m_pass.Score, 1));
        // IsPlayed is worked out from the clock at each reading, so the page has to be drawn again
        // when a time runs out.
        xWidget<XTimeInfo>("time").StartCountdown(
            m_pass.View.GetInt("activity.reward_time"), m_pass.View.GetInt("activity.end_time"), ShowAgain, ShowAgain);

        void ShowAgain() => Show(m_pass);
    }

    void UpdatePlans()
    {
        // A chosen plan wins, and the offered one shows until the player looks at a plan. After
        // that the plan he looks at survives a redraw.
        if (m_pass.HasChosen || m_showABType == 0)
            m_showABType = m_pass.Plan;
        xSubObject("SelectABType").SetActive(!m_pass.HasChosen);
        xSubObject("page").ShowHead(!m_pass.HasChosen);
        xSubObject("PlanABtn/Gou").SetActive(m_showABType == 1);
        xSubObject("PlanBBtn/Gou").SetActive(m_showABType == 2);
    }

    void UpdateList()
    {
        xSubObject("levels").SetActive(Tab == PassRules.Levels);
        xSubObject("tasks").SetActive(Tab != PassRules.Levels);
        if (Array.Find(m_pass.Lists, list => list.Kind == Tab) is not { } shown)
            return;
        // Without a reward that waits the button of the levels offers the pass.
        var isReady = Tab == PassRules.Levels ? m_pass.HasReady(shown) : m_pass.IsWaiting(shown);
        // Before a plan is chosen HasReady is false, so on the levels the button offers the pass.
        // Tasks use IsWaiting, so there a finished task enables the button and the click asks for
        // the choice.
        xButton("OneKeyReceiveBtn").IsEnabled = isReady || Tab == PassRules.Levels && !m_pass.HasCard && m_pass.IsPlayed;
        xButton("OneKeyReceiveBtn").SetListener(_ =>
        {
            if (!isReady)
                OfferPass();
            else if (m_pass.HasChosen)
                m_pass.TakeAll(shown.Kind);
            else
                ChooseFirst();
        });
        if (Tab == PassRules.Levels)
            UpdateLevels(shown);
        else
            UpdateTasks(shown);
    }

    void UpdateLevels(PassList list)
    {
        // Carries the need of the previous level from cell to cell, so the rows must be filled in
        // ascending order. With a score of 320 and levels at 200 and 400, the second gets (320 -
        // 200) / 200 = 0.6, and the first none, as before is still 0. Math.Max keeps two levels of
        // equal need from dividing by zero.
        var before = 0;
        xWidget<XList>("levels").Fill(m_pass.LevelsOf(m_showABType).Where(static row => row.Value is JsonTree), (cell, entry) =>
        {
            var (level, row) = (cell.GetComponent<PassLevel>()!, (JsonTree)entry.Value!);
            var need = row.GetInt("need_score");
            level.Show(XUtil.ToFormatString(need, 1), row.GetSubJsonTree("free_reward"), row.GetSubJsonTree("reward"));
            level.ShowWay(before < 1 ? null : Math.Clamp((m_pass.Score - before) / (float)Math.Max(1, need - before), 0, 1));
            // State 1 marks the free reward alone, 2 the paid ones too. Without the card these are
            // lost once the pass is no longer played.
            level.Mark(m_pass.TakenOf(list, entry.Key) > 0, m_pass.IsTaken(list, entry.Key), !m_pass.HasCard && !m_pass.IsPlayed);
            Offer(level, list, entry.Key, row);
            before = need;
        });
    }

    /// <summary>
    /// The order of the cases matters. A ready reward comes before the check of IsPlayed, so it can
    /// still be taken after play has ended. What reaches the last case has the score and its free
    /// reward taken but lacks the card, so the pass is what opens the rest.
    /// </summary>
    void Offer(PassLevel level, PassList list, string id, JsonTree row)
    {
        if (!m_pass.HasChosen)
            level.Say(m_showABType == 1 ? "planA" : "planB");
        else if (m_pass.IsTaken(list, id))
            level.Offer(PassLevel.Closed, text: "word_aReceive");
        else if (m_pass.IsReady(list, id, row))
            level.Offer(PassLevel.Take, () => m_pass.Take(PassRules.Levels, id));
        else if (!m_pass.IsPlayed)
            level.Say("activity_alreadyEnd");
        else if (m_pass.Score < row.GetInt("need_score"))
            level.Offer(PassLevel.Go, () => Tabs.SetTab(PassRules.Daily, true));
        else
            level.Offer(PassLevel.TakePaid, OfferPass, "continu_reclame");
    }

    /// <summary>
    /// A finished task is checked before IsPlayed, so its reward stays on offer after the end.
    /// Without a plan both the reward and the way to the task lead to ChooseFirst. Progress is
    /// capped at the goal: 14 of 10 counts as 10 of 10.
    /// </summary>
    void UpdateTasks(PassList list)
    {
        var tasks = xWidget<XList>("tasks");
        tasks.Fill(m_pass.Sorted(list), (cell, entry) =>
        {
            var (task, (id, row)) = (cell.GetComponent<EventTask>()!, entry);
            var (done, goal) = (m_pass.DoneOf(list, row), EventPass.GoalOf(list, row));
            task.Show(Localization.Get(row.GetString("task_key"), XUtil.ToFormatString(goal, 1)),
                EventTask.Progress(Math.Min(done, goal), goal), JsonTree.Create(m_pass.Points, row.GetInt("score")));
            if (m_pass.IsTaken(list, id))
                task.Close(isTaken: true);
            else if (done >= goal)
                task.Offer("word_receive", m_pass.HasChosen ? () => m_pass.Take(list.Kind, id) : ChooseFirst);
            else if (!m_pass.IsPlayed)
                task.Close(isTaken: false);
            else if (m_pass.HasChosen)
                task.Lead((Deed)row.GetInt("deed"), () => m_leave?.Invoke());
            else
                task.Offer("word_goTo", ChooseFirst, "sky");
        });
        tasks.Layout(false);
    }

    static void ChooseFirst() => UIMgr.instance.ShowMessage("pass_choose_first");

    void OfferPass() => Shop.OfferPass(m_pass.Pack, m_pass.Offer, m_pass.IsPlayed);
}

/*
 * Shows the level of the boxes, how many were earned and how many tickets are left, and lets the
 * player raise the level or take the boxes. The screen keeps no data of its own: it reads and
 * writes the event's shared view, which the task screen uses too. Refresh draws everything from
 * that view, and ShowNumbers redraws just the part that tasks and purchases change. Replies are
 * written into the view by Renew, which then refreshes.
 */
namespace Crownmere;

/// <summary>Boxes of plenty: tasks earn them, and tickets make them more precious.</summary>
public sealed class UIBenefitsBox : XUI
{
    internal const string Screen = "BenefitsBoxUI";

    public UIBenefitsBox() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, ZemActivityController.BenefitsBoxes);

    static JsonTree m_data => ZemActivityController.BenefitsBoxes.View;

    int BoxLevel => m_data.GetInt("box_lv");

    bool IsPlayed => Now < m_data.GetInt("end_time");

    /// <summary>Tasks that are done are paid for while only prizes wait, too.</summary>
    bool HasTasks => IsPlayed || Now < m_data.GetInt("show_time") && UIBenefitsBoxTask.HasReward(m_data);

    public static void Show() => Activities.BenefitsBoxView(static _ => UIMgr.instance.ShowUI(Screen));

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => ShowRules());
        xButton("TaskBtn").SetListener(_ => If(HasTasks, UIBenefitsBoxTask.Show));
        xButton("LevelBtn").SetListener(_ => If(IsPlayed, Raise));
        xButton("OpenBtn").SetListener(_ => Take());
    }

    static void ShowRules()
    {
        // In the calendar table reward_time is a length, which is divided into days for the text;
        // in the view it is a point in time that is compared with Now. Without a matching row the
        // text says 0.
        var wait = ConfigManager.GetTable("activity_calendar").Values.OfType<JsonTree>()
            .LastOrDefault(static row => row.GetString("type") == "WELFARE_BOX")?.GetInt("reward_time") ?? 0;
        UIRule.Show(0, Localization.Get("benefitsBoxDesc", wait / Span.Day), "word_ruleDescription");
    }

    protected override void Refresh()
    {
        // The first of the two phases that is still ahead gives the key and its end: playing until
        // end_time, then showing until show_time. An empty key means that both are over.
        var (key, until) = Phase.Next(("personal_activity_3", m_data.GetInt("end_time")), ("activity_tips1", m_data.GetInt("show_time")));
        Phase.Count(xWidget<XCountdown>("EndTime"), Refresh, ("personal_activity_3", m_data.GetInt("end_time")),
            ("activity_tips1", m_data.GetInt("show_time")));
        if (key == "")
            xLabel("EndTime").SetTextKey("msg_event_end");
        var pay = xWidget<XCountdown>("RewardTime");
        // Refresh can run again while this clock is going, so the old count is stopped before the
        // text and the visibility are set.
        pay.StopCountDown();
        pay.after_string = $" {Tints.Plain}{Localization.Get("benefitsBoxGet")}[-]";
        pay.gameObject.SetActive(m_data.GetInt("reward_time") > Now);
        // While a phase is still ahead, this clock gets Refresh as its callback, and none after
        // that.
        if (m_data.GetInt("reward_time") > Now)
            pay.StartCountdown(m_data.GetInt("reward_time") - Now, XCountdown.MODE.D_H_M_S, until > 0 ? Refresh : null, false);
        // The clamp keeps the name within the pictures that exist: a level of 0 shows
        // image_fulilihe1.
        xWidget<Sprite>("Box").SetSpriteName($"image_fulilihe{Math.Clamp(BoxLevel, 1, EventSizes.BenefitsLevels)}");
        xLabel("NextLevel").SetText(BoxLevel >= EventSizes.BenefitsLevels ? Localization.Get("benefitsBoxMax")
            : Localization.Get("benefitsBoxLevel", m_data.GetString("next_box_lv_num"), BoxLevel + 1));
        for (var level = 1; level <= EventSizes.BenefitsLevels; level++)
        {
            // Both variables belong to one pass of the loop, so the listener below keeps the item
            // of its own level.
            var (box, item) = (xWidget<XZemViewBox>($"levels/{level}"), $"{ItemIds.BoxOfPlenty}{level}");
            box.SetItem(item, 1);
            box.SetGray(level != BoxLevel);
            box.gameObject.SetListener(_ => UIBenefitsBoxMayGain.Show(item));
        }
        ShowNumbers();
    }

    /// <summary>The task screen has collected something.</summary>
    internal void ShowNumbers()
    {
        xLabel("BoxNum").SetText($"×{m_data.GetInt("box_num")}");
        xLabel("Tickets").SetText(Localization.Get("benefitsBoxHave", m_data.GetInt("ticket_num")));
        xSubObject("ticketRow").LayRow(gap: 10);
        xSubObject("TaskBtn").SetPossible(HasTasks);
        xSubObject("LevelBtn").SetPossible(IsPlayed);
        // The mark asks for a finished task, while the button is also possible when there is none.
        xSubObject("TaskBtn").SetGuidePoint(HasTasks && UIBenefitsBoxTask.HasReward(m_data));
        xSubObject("OpenBtn").SetPossible(m_data.GetInt("box_num") > 0);
        // As long as tickets can make them more precious, it is too early to call him.
        xSubObject("OpenBtn").SetGuidePoint(m_data.GetInt("box_num") > 0 && (!IsPlayed || BoxLevel >= EventSizes.BenefitsLevels));
    }

    /// <summary>
    /// The condition is worked out at the click, not when the button was drawn, so a phase that has
    /// ended since is noticed.
    /// </summary>
    static void If(bool isStillPossible, Action act)
    {
        if (isStillPossible)
            act();
        else
            UIMgr.instance.ShowMessage("msg_event_end");
    }

    /// <summary>
    /// A full level is checked first, so that nobody is led to buy tickets that can't raise it any
    /// more. Without a ticket the purchase opens, and the player has to press again afterwards.
    /// </summary>
    void Raise()
    {
        if (BoxLevel >= EventSizes.BenefitsLevels)
            UIMgr.instance.ShowMessage("benefitsBoxMax");
        else if (m_data.GetInt("ticket_num") < 1)
            UIBuyItems.ShowUI(ItemIds.TicketOfPlenty, cb: WhileOpen(_ =>
            {
                // The purchase changes the bag but not the view, so the count is copied over
                // before the numbers are drawn.
                m_data["ticket_num"] = Bag.GetItemCount(ItemIds.TicketOfPlenty);
                ShowNumbers();
            }));
        else
            Activities.BenefitsBoxLevel(WhileOpen(reply =>
                Renew(reply, "next_box_lv_num", "box_lv_num", "box_num", "box_lv", "ticket_num")));
    }

    void Take()
    {
        if (m_data.GetInt("box_num") < 1)
            UIMgr.instance.ShowMessage("benefitsBoxFirst");
        else
            Activities.GetBenefitsBox(WhileOpen(reply => Renew(reply, "box_num")));
    }

    /// <summary>
    /// The names must be numbers that the reply holds under the same key as the view. Parts that
    /// aren't named keep their old value.
    /// </summary>
    void Renew(JsonTree reply, params ReadOnlySpan<string> parts)
    {
        foreach (var part in parts)
            m_data[part] = reply.GetInt(part);
        Refresh();
    }
}

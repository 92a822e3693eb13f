/*
 * Joins the page of a pass and the list of shared goals under two tabs. Show stores the pass, sets
 * the dots and lets UpdateUI switch on one part and fill it: PassPage draws itself, the goals are
 * drawn here. A change of tab goes through Open with the pass shown last, so the levels scroll to
 * their place anew.
 */
namespace Crownmere;

/// <summary>The pioneers of a land: their pass, and what all lords reach together. The layout is the part "pioneer_pages".</summary>
public sealed class PioneerPages : XUIBehaviour
{
    EventPass m_pass = EventPass.Pioneer;

    UIToggleEx Tabs => xWidget<UIToggleEx>("Toggle");

    /// <summary>
    /// Needs a pass with a list of goals, as those from PioneerOf have; for one such as Hero this
    /// would be null.
    /// </summary>
    PassList Goals => Array.Find(m_pass.Lists, static list => list.Kind == PassRules.Goals)!;

    /// <param name="leave">Closes the screen when the player goes to where a task is done.</param>
    public void Begin(Action leave)
    {
        xWidget<PassPage>("PassInfo").Begin(leave);
        Tabs.SetListener(() => Open(m_pass));
    }

    /// <summary>Shows them to who has just come.</summary>
    public void Open(EventPass pass)
    {
        Show(pass);
        // Show has to come first, as it decides whether PassInfo is active.
        if (xSubObject("PassInfo").ActiveSelf)
            xWidget<PassPage>("PassInfo").Open(pass);
    }

    /// <summary>Shows them as they are now.</summary>
    public void Show(EventPass pass)
    {
        m_pass = pass;
        // The first tab gathers the dots of levels and tasks. HasReady is false until a plan is
        // chosen, so before that neither tab has a dot.
        xSubObject("Toggle/1").SetGuidePoint(pass.Lists.Any(list => list != Goals && pass.HasReady(list)));
        xSubObject("Toggle/2").SetGuidePoint(pass.HasReady(Goals));
        Tabs.SetTab(Tabs.currentTab?.gameObject.Name ?? "1", false);
        UpdateUI();
    }

    void UpdateUI()
    {
        // While no tab is on, the pass shows.
        var isPass = Tabs.currentTab?.gameObject.Name != "2";
        xSubObject("PassInfo").SetActive(isPass);
        xSubObject("TaskInfo").SetActive(!isPass);
        if (isPass)
            xWidget<PassPage>("PassInfo").Show(m_pass);
        else
            UpdateTaskInfoUI();
    }

    void UpdateTaskInfoUI()
    {
        // The end is checked first, so a qualified player too reads that it is over.
        var (color, state) = !m_pass.IsPlayed ? ("", "word_HasEnded")
            : m_pass.IsQualified ? (Tints.Better, "word_alreadyUnlock") : ("", "pioneer_no_share");
        xLabel("Tips").SetText($"{Localization.Get(Qualify)}\n{color}{Localization.Get(state)}");
        var list = xWidget<XList>("task_list");
        list.Fill(m_pass.Sorted(Goals), (cell, entry) =>
        {
            var (goal, (id, row)) = (cell.GetComponent<EventTask>()!, entry);
            var (done, num) = (m_pass.DoneOf(Goals, row), EventPass.GoalOf(Goals, row));
            goal.Show(Localization.Get("thisKingdowPay", XUtil.ToFormatString(num, 1)), "", row.GetSubJsonTree("reward")); // sic
            // The amount done is the same for all rows: at 94 a goal of 200 fills 0.47 of the bar,
            // and a goal of 50 fills it and counts as 50 of 50.
            cell.GetWidget<Slider>("ProgressBar").Value = Math.Min(1, done / (float)Math.Max(1, num));
            cell.GetWidget<Label>("ProgressBar/Label").SetText(XUtil.OutOf(Math.Min(done, num), num));
            // A qualified player can take a reached goal even after the end. An unqualified one
            // gets the explanation while the pass is played, and a button without action
            // afterwards.
            if (m_pass.IsTaken(Goals, id))
                goal.Close(isTaken: true);
            else if (done < num || !m_pass.IsQualified && !m_pass.IsPlayed)
                goal.Offer("word_receive", null);
            else if (m_pass.IsQualified)
                goal.Offer("word_receive", () => m_pass.Take(PassRules.Goals, id));
            else
                goal.Offer("word_receive", () => UIMgr.instance.ShowOKMessageBox(Qualify));
            cell.GetElement("TakeBtn").SetPossible(done >= num && m_pass.IsQualified);
        });
        list.Layout(false);
    }

    string Qualify => m_pass.Realm == "" ? "getQualifications" : "getQualifications1";
}

/*
 * Lists the trial's tasks and lets the player claim them one by one or all together.
 * UpdateNewStarTrial settles the order and fills the rows, and UpdateNewStarTrialItem gives each
 * row its button. A single claim redraws just its row and the button for all, while claiming all
 * draws the whole tab again and sorts it.
 */
namespace Crownmere;

/// <remarks>The trial of the new star: tasks, whose rewards the doubling pack gives twice.</remarks>
public sealed partial class UIWatchStar
{
    List<string> m_trialOrder = [];
    /// <summary>
    /// True only while Refresh draws; the rows then keep the order in m_trialOrder.
    /// </summary>
    bool m_isSameTrial;

    JsonTree Trial => m_data.GetSubJsonTree(TrialData)!;

    /// <summary>Shows what is done first, and what was collected last.</summary>
    public void UpdateNewStarTrial(JsonTree data)
    {
        var (view, rows) = (Content("NewStarTrial"), Table("star_task"));
        ShowTime(view);
        ShowPack(view);
        ShowRule("starGaNovaTestDesc");
        var list = view.GetWidget<XList>("tasks");
        // False sorts before true: tasks with something left to collect come first, and among them
        // those that are done. With the doubling pack a task counts as collected after two claims.
        // Ids compare as text, so "10" stands before "2".
        if (!m_isSameTrial)
            m_trialOrder = [.. rows.GetKeys().OrderBy(id => TakenOf(data, id) >= (HasDouble ? 2 : 1))
                .ThenBy(id => DoneOf(data, id) < rows.GetInt(id + ".condition")).ThenBy(static id => id, StringComparer.Ordinal)];
        list.Fill(m_trialOrder, (cell, id) => UpdateNewStarTrialItem(cell.GetComponent<EventTask>()!, id, data));
        list.Layout(false);
        UpdateNewStarTrialOneClickBtn(data);
    }

    static int TakenOf(JsonTree data, string id) => data.GetInt("get_star_task." + id);

    /// <summary>
    /// Progress is kept by task type, so tasks of one type share it: at 30, a goal of 10 is reached
    /// and one of 50 is not.
    /// </summary>
    static int DoneOf(JsonTree data, string id) => data.GetInt("star_task." + Table("star_task").GetString(id + ".task_type"));

    void UpdateNewStarTrialItem(EventTask cell, string id, JsonTree data)
    {
        var row = Table("star_task").GetSubJsonTree(id)!;
        var taken = TakenOf(data, id);
        var done = DoneOf(data, id);
        var goal = row.GetInt("condition");
        cell.Show(Localization.Get(row.GetString("task_key"), XUtil.ToFormatString(goal, 1)),
            EventTask.Progress(Math.Min(done, goal), goal), row.GetSubJsonTree("reward"));
        // Claims count from 0 to 2. After the first, the button claims again with the pack and
        // offers the pack without it.
        if (taken > 1)
            cell.Close(isTaken: true);
        else if (taken == 1)
            cell.Offer("continu_reclame", HasDouble ? Claim : OfferDouble, HasDouble ? "teal" : "amber");
        else if (done >= goal)
            cell.Offer(HasDouble ? "stars_claim_two" : "word_receive", Claim);
        else
            cell.Lead((Deed)row.GetInt("deed"), CloseUI);

        // The row stays where it is under the player's finger.
        void Claim() => Activities.GetStarTaskReward(id, Gain(TrialData, () =>
        {
            UpdateNewStarTrialItem(cell, id, Trial);
            UpdateNewStarTrialOneClickBtn(Trial);
        }, "get_star_task"));
    }

    void UpdateNewStarTrialOneClickBtn(JsonTree data)
    {
        var all = Content("NewStarTrial").GetWidget<Button>("OneClickBtn");
        all.IsEnabled = ZemActivityController.StarTasks(data).Count > 0;
        all.SetListener(_ => Activities.GetStarTaskReward(RewardState.All, Gain(TrialData, null, "get_star_task")));
    }
}

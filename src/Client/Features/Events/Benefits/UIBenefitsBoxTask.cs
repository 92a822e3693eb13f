/*
 * Lists the tasks with their progress, and collects their boxes and tickets. Rows come from the
 * config table, progress and collected tasks from the view shared with the box screen, which uses
 * HasReward for its own button and mark. RankOf sets the order, and ShowTask picks the state of a
 * cell.
 */
namespace Crownmere;

/// <summary>The tasks that earn boxes of plenty.</summary>
public sealed class UIBenefitsBoxTask : XUI
{
    const string Screen = "BenefitsBoxTaskUI";

    static JsonTree m_data => ZemActivityController.BenefitsBoxes.View;

    static IEnumerable<(string Id, JsonTree Row)> Rows => ConfigManager.GetTable("welfare_task").Rows;

    public UIBenefitsBoxTask() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI(Screen);

    /// <summary>Whether a task is done whose boxes wait.</summary>
    public static bool HasReward(JsonTree data) => Rows.Any(task => RankOf(data, task) > 0);

    public override void OnStart() => RefreshOn(ZemActivityController.BenefitsBoxes.Place);

    protected override void Refresh()
    {
        var list = xWidget<XList>("tasks");
        // With a goal of 10, a task at 12 ranks 1, one at 4 ranks 0 and a collected one -1. Equal
        // ranks go by number, parsed so that 10 comes after 9.
        list.Fill(Rows.OrderByDescending(task => RankOf(m_data, task))
            .ThenBy(static task => int.Parse(task.Id)),
            (cell, task) => ShowTask(cell.GetComponent<EventTask>()!, task.Id, task.Row));
        list.Layout(false);
    }

    /// <summary>What can be collected stands first, and what was collected last.</summary>
    static int RankOf(JsonTree data, (string Id, JsonTree Row) task) =>
        IsTaken(data, task.Id) ? -1 : DoneOf(data, task.Row) >= task.Row.GetInt64("num") ? 1 : 0;

    static bool IsTaken(JsonTree data, string id) => data.GetInt("get_list." + id) == 1;

    /// <summary>
    /// Progress is kept by type and not by task, so tasks of the same type share one count and
    /// differ in their goals.
    /// </summary>
    static long DoneOf(JsonTree data, JsonTree row) => data.GetInt64("list." + row.GetString("type"));

    void ShowTask(EventTask cell, string id, JsonTree row)
    {
        var (done, goal) = (DoneOf(m_data, row), row.GetInt64("num"));
        // The count is cut off at the goal: 12 of 10 shows as 10 of 10.
        cell.Show(Localization.Get(row.GetString("task_key"), XUtil.ToFormatString(goal, 1)),
            EventTask.Progress(Math.Min(done, goal), goal), row.GetSubJsonTree("reward"));
        // Collected is checked first, since such a task has reached its goal too. An unfinished
        // one closes when playing ends, but a finished one can still be collected.
        if (IsTaken(m_data, id))
            cell.Close(isTaken: true);
        else if (done < goal && Now >= m_data.GetInt("end_time"))
            cell.Close(isTaken: false);
        else if (done < goal)
            cell.Lead((Deed)row.GetInt("deed"), Leave);
        else
            cell.Offer("word_receive", () => Activities.GetBenefitsEvent(id, WhileOpen(reply =>
            {
                // Nodes are copied whole, because get_list is a tree and not a number. This has to
                // precede ShowNumbers, which reads the same view.
                foreach (var part in (ReadOnlySpan<string>)["box_num", "ticket_num", "get_list"])
                    m_data[part] = reply[part];
                UITaskReward.ShowGetRewardsFlowToTopLeft(row.GetSubJsonTree("reward"));
                cell.Close(isTaken: true);
                UIMgr.instance.GetUI(UIBenefitsBox.Screen)?.GetComponent<UIBenefitsBox>()?.ShowNumbers();
            })));
    }

    /// <summary>
    /// Closes the box screen beneath as well, so that neither covers the place to which the task
    /// leads.
    /// </summary>
    void Leave()
    {
        UIMgr.instance.CloseUI(UIBenefitsBox.Screen);
        CloseUI();
    }
}

/*
 * Draws the task tabs of the hub and claims their rewards. UpdateTask sets up the list and its
 * countdown when a tab opens, while Refresh redraws only the rows when the player's record or bag
 * changes. Each row's state comes from the part's one count, "num", set against the task's own
 * condition.
 */
namespace Crownmere;

/// <remarks>The tasks of a theme, a tab for each kind of deed.</remarks>
public sealed partial class UIThemeActivities
{
    void UpdateTask(string taskId)
    {
        var (end, gone) = (m_data.GetInt("end_time"), m_data.GetInt("reward_time"));
        ShowList("Activities", end, gone);
        UpdateTaskList(Entry(taskId), taskId, Now >= end);
    }

    /// <summary>Something more is done, or there are other coins.</summary>
    protected override void Refresh()
    {
        if (xSubObject("Activities").Active)
            UpdateTaskList(Entry(m_selectName), m_selectName, Now >= m_data.GetInt("end_time"));
        else if (xSubObject("StoreList").Active)
            ShowGoods(m_selectName);
    }

    /// <summary>What was taken stands behind the others.</summary>
    void UpdateTaskList(JsonTree part, string taskId, bool isTaskEnd)
    {
        var tasks = part.GetTree("task");
        // Gift ids are sorted as numbers, so that "2" comes before "10"; the other parts keep the
        // order of their keys.
        IEnumerable<string> order = taskId == Gifts ? tasks.GetKeys().OrderBy(static id => int.Parse(id))
            : tasks.GetKeys();
        var list = xWidget<XList>("ActivitiesList");
        // False sorts before true and the sort is stable, so taken tasks go last and the order
        // within both groups is kept.
        list.Fill(order.OrderBy(id => tasks.GetInt(id + ".fn") == RewardState.Taken),
            (cell, id) => UpdateTaskItem(cell.GetComponent<EventTask>()!, part, tasks.GetSubJsonTree(id)!, id, isTaskEnd));
        list.Layout(false);
    }

    void UpdateTaskItem(EventTask row, JsonTree part, JsonTree task, string taskIndex, bool isTaskEnd)
    {
        var type = part.GetString("type");
        var done = part.GetInt64("num");
        var need = task.GetInt64("condition");
        // A gift with condition 0 asks for nothing, so the count always reaches it. That is why it
        // needs its own check against the end of the theme below.
        var isGift = type == Gifts && need == 0;
        row.Show(isGift ? Localization.Get("daysFuli") : Localization.Get("theme_task_need_" + type, XUtil.ToFormatString(need, 1)),
            isGift ? Localization.Get("daysReset") : EventTask.Progress(done, need), task.GetSubJsonTree("reward"));
        // The order of the cases matters. With a need of 10, a count of 10 can still be claimed
        // after end_time, but a count of 7 is then closed as missed. Before the end, 7 gives a
        // button that leads to the deed.
        if (task.GetInt("fn") == RewardState.Taken)
            row.Close(isTaken: true);
        else if (done >= need && !(isGift && isTaskEnd))
            row.Offer("word_receive", () => Take(type, taskIndex));
        else if (isTaskEnd)
            row.Close(isTaken: false);
        else
            row.Lead((Deed)part.GetInt("deed"), CloseUI);
    }

    void Take(string type, string taskIndex)
    {
        UIMgr.instance.PlaySound("sound/click_finish");
        Activities.GetThemeActivitiesRewards(type, taskIndex, WhileOpen(_ => RefreshView()));
    }
}

/*
 * Lists the daily tasks of the player's group and hands out their rewards. Show passes the view
 * in, and Refresh swaps m_data for the player's current data; both ways end in UpdateDailyTaskUI,
 * which rebuilds the list from m_data. Taking a reward doesn't redraw by itself: the answer
 * changes the player's data, for which OnStart has registered Refresh.
 */
namespace Crownmere;

/// <summary>What brings stones for the divination each day.</summary>
public sealed class UIDivinationNewTask : XUI
{
    const string Task = "2";

    JsonTree m_data = JsonTree.Empty;

    public UIDivinationNewTask() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="data">The divination's view.</param>
    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("DivinationNewTaskUI", JsonTree.Create("data", data));

    public override void OnStart()
    {
        xButton("TakeAll").SetListener(_ => GetDivineReward(RewardState.All));
        RefreshOn(ZemActivityController.Divination);
    }

    public override void OnShow(XEvent e)
    {
        m_data = e.ps.GetTree("data");
        UpdateDailyTaskUI();
    }

    /// <summary>Something more is done, or a new day has begun.</summary>
    protected override void Refresh()
    {
        m_data = Player.GetTree(ZemActivityController.Divination);
        UpdateDailyTaskUI();
    }

    void UpdateDailyTaskUI()
    {
        // False sorts before true, so open tasks precede taken ones; among equals the done ones
        // come first, then "sort" decides. A task ready to take thus stands at the top.
        var tasks = ConfigManager.GetTable("lottery_game_task_daily").Rows
            .Where(task => task.Row.GetInt("task_group") == m_data.GetInt("task_group", 1))
            .OrderBy(task => IsTaken(task.Id)).ThenByDescending(task => IsDone(task.Row))
            .ThenBy(static task => task.Row.GetInt("sort")).ToList();
        var list = xWidget<XList>("tasks");
        list.Fill(tasks, (cell, task) => ShowTask(cell.GetComponent<EventTask>()!, task.Id, task.Row));
        list.Layout(false);
        xButton("TakeAll").IsEnabled = tasks.Exists(task => IsDone(task.Row) && !IsTaken(task.Id));
    }

    bool IsTaken(string id) => m_data.GetInt("daily_reward." + id) >= 1;

    bool IsDone(JsonTree row) => DoneOf(row) >= row.GetInt64("target_num");

    long DoneOf(JsonTree row) => m_data.GetInt64("daily_task." + row.GetString("type"));

    void ShowTask(EventTask cell, string id, JsonTree row)
    {
        var goal = row.GetInt64("target_num");
        // Progress beyond the goal is cut off: 7 of 5 shows as 5 of 5. Clamp throws if the goal is
        // below 0.
        cell.Show(Localization.Get(row.GetString("key")), EventTask.Progress(Math.Clamp(DoneOf(row), 0, goal), goal),
            row.GetSubJsonTree("reward"));
        // Asked first, because a taken task is normally done as well and would otherwise be
        // offered again.
        if (IsTaken(id))
            cell.Close(isTaken: true);
        else if (IsDone(row))
            cell.Offer("word_receive", () => GetDivineReward(id));
        else
            cell.Offer("word_goTo", () => GotoOpenTask(row), "sky");
    }

    static void GetDivineReward(string id) => Activities.GetDivineReward(Task, id, static reply =>
        ZemItemController.FlowAddItem(reply.GetSubJsonTreeList("syncItem")));

    void GotoOpenTask(JsonTree task)
    {
        var good = task.GetString("target");
        // An empty target is passed as null. Leave goes along as a callback and closes the main
        // window together with this one.
        TaskManager.Lead((Deed)task.GetInt("deed"), Leave, good == "" ? null : good, task.GetInt("target_state"));
    }

    void Leave()
    {
        CloseUI();
        UIDivinationNew.Close();
    }
}

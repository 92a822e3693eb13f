namespace Crownmere;

/// <summary>Tasks for the first seven days of a player who has come back, and chests for what he did in all.</summary>
public sealed class UIComeBackSevenDayTask() : HubPage(UIComeBackActivity.Screen)
{
    internal const string Screen = "ComeBackSevenDayTaskUI";

    int m_dayNum = 7, curDay;

    JsonTree m_data = JsonTree.Empty;

    DayTasks Days => xWidget<DayTasks>("days7");

    /// <param name="startDay">The event begins with this day; it has only one week.</param>
    /// <param name="ex">What the player has done since he came back.</param>
    public static void Show(int startDay, JsonTree ex) => UIMgr.instance.ShowUI(Screen, JsonTree.Create("startDay", startDay, "data", ex));

    public override void OnStart()
    {
        m_dayNum = ZemActivityController.ReturnTasks(3).Select(static task => task.Row.GetInt("day")).DefaultIfEmpty(0).Max();
        Days.Begin(m_dayNum, UpdateUI);
        Guide.SetEventListener("comeBackActivity.seven_day", this, _ => ShowDots());
        RefreshOn(ZemActivityController.Return);
        RenewOn(static () => Activities.GetPlayerReturnTaskView(null), NewDay);
    }

    public override void OnShow(XEvent e)
    {
        Learn(e.ps.GetTree("data"));
        CountDown(Days.Clock, m_data.GetInt("e_t"));
        ShowDots();
        Days.Choose(curDay);
    }

    /// <summary>Something more is done or was collected, or a new day has begun.</summary>
    protected override void Refresh()
    {
        Learn(Player.GetTree(ZemActivityController.Return));
        Days.Renew();
    }

    /// <summary>Counts to the end of the welcome.</summary>
    internal static void CountDown(XCountdown clock, int end)
    {
        clock.StopCountDown();
        clock.before_string = Localization.Get("personal_activity_3") + " ";
        if (end > Now)
            clock.StartCountdown(end - Now, () => CountDown(clock, end), false);
        else
            clock.gameObject.GetComponent<Label>().SetTextKey("activity_alreadyEnd");
    }

    /// <summary>Shows what a task of the welcome asks for and brings.</summary>
    internal static EventTask Describe(GameObject cell, JsonTree data, string id, JsonTree row)
    {
        var task = cell.GetComponent<EventTask>()!;
        task.Show(Localization.Get(row.GetString("task_key"), XUtil.ToFormatString(row.GetInt64("condition"), 1)),
            EventTask.Progress(data.GetInt64($"task.{id}.n"), row.GetInt64("condition")),
            ReturnGifts.RewardOf(row, data.GetInt("loss_day")));
        return task;
    }

    void Learn(JsonTree view) => (m_data, curDay) = (view, Math.Max(1, Math.Min(view.GetInt("unlock"), m_dayNum)));

    void ShowDots() => Days.ShowDots(static day => Guide.IsNeedHandle($"comeBackActivity.seven_day.day{day}"));

    void UpdateUI(int day)
    {
        Days.ShowChests(ConfigManager.GetTable("return_score_reward"), "condition", m_data.GetInt("score"),
            m_data.GetSubJsonTree("box"), box => Take(box, "box"));
        if (day > curDay)
            Days.Close(day);
        else
            Days.Fill(ZemActivityController.ReturnTasks(3).Where(task => task.Row.GetInt("day") == day),
                (cell, task) => ShowTask(cell, task.Id, task.Row));
    }

    void ShowTask(EventTask cell, string id, JsonTree row)
    {
        Describe(cell.gameObject, m_data, id, row);
        if (m_data.GetInt($"task.{id}.r") is not 0 and var state)
            cell.Close(isTaken: state == 1);
        else if (Now >= m_data.GetInt("e_t"))
            cell.Close(isTaken: false);
        else if (m_data.GetInt64($"task.{id}.n") >= row.GetInt64("condition"))
            cell.Offer("word_receive", () => Take(id, ""));
        else
            cell.Lead((Deed)row.GetInt("deed"), Leave);
    }

    static void Take(string id, string type)
    {
        UIMgr.instance.PlayClaim();
        Activities.GetPlayerReturnTaskReward(id, type, null);
    }

    void Leave()
    {
        CloseUI();
        UIMgr.instance.CloseUI(UIComeBackActivity.Screen);
    }
}

/*
 * Draws the day tasks inside the theme's hub. The hub passes the server's answer to Show, which
 * chooses a day; DayTasks then calls UpdateTask to draw that day's chests, dots and tasks. Claims
 * are sent without a callback, because RefreshOn watches the stored record and Refresh reads it
 * anew.
 */
namespace Crownmere;

/// <summary>A part of the theme's hub: tasks for each of its first six days, and chests for the points that they bring.</summary>
public sealed class XSevenDayTask : XUIBehaviour
{
    /// <summary>
    /// ShowDays also builds its first deadline from this number, so changing it moves the clock
    /// too.
    /// </summary>
    internal const int LastDay = 6;

    /// <summary>What each kind of task says.</summary>
    static readonly Dictionary<string, string> s_texts = new()
    {
        ["1"] = "seven_task_1", ["2"] = "seven_task_109", ["3"] = "seven_task_101", ["4"] = "seven_task_103", ["5"] = "seven_task_8",
        ["6"] = "barEventOneTime", ["7"] = "seven_task_55", ["8"] = "seven_task_110", ["9"] = "seven_task_106",
        ["10"] = "theme_task_need_23", ["11"] = "theme_task_need_8",
    };

    JsonTree m_data = JsonTree.Empty;

    DayTasks Days => xWidget<DayTasks>("signInDays");

    public override void OnStart()
    {
        Days.Begin(LastDay, UpdateTask);
        RefreshOn(ZemActivityController.SignInPlace);
    }

    /// <param name="data">What the server says of these days.</param>
    public void Show(JsonTree data)
    {
        m_data = data;
        // The day is kept within 1 to 6: on day 9 the sixth opens, and 0 opens the first. The data
        // must be stored before this, as choosing a day draws from it.
        Days.Choose(Math.Clamp(data.GetInt("day"), 1, LastDay));
    }

    void UpdateTask(int day)
    {
        Days.ShowChests(m_data.GetTree("box_cfg"), "condition", m_data.GetInt("point"),
            m_data.GetSubJsonTree("box"),
            static id => Activities.SignInBoxReward(id, null));
        Days.ShowDots(day => ZemActivityController.IsSignInReady(m_data, day));
        Days.Fill(m_data.GetTree($"cfg.{day}").Values.OfType<JsonTree>(), (row, task) => ShowTask(row, day, task));
    }

    void ShowTask(EventTask row, int day, JsonTree task)
    {
        var kind = task.GetString("tp");
        var id = task.GetString("id");
        var need = task.GetInt64("need");
        var today = m_data.GetInt("day");
        // The count is kept by day and kind, not by task: a task of kind 4 on day 2 reads
        // "task.2.4", and two such tasks would share it. Claims are kept by day and task id.
        var done = m_data.GetInt64($"task.{day}.{kind}");
        // An unknown kind gets an empty text, and kind 1 shows no progress.
        row.Show(s_texts.TryGetValue(kind, out var text) ? Localization.Get(text, XUtil.ToFormatString(need, 1)) : "",
            kind == "1" ? "" : EventTask.Progress(done, need), task.GetSubJsonTree("reward"));
        // A finished task is checked before the day, so it can still be claimed on a later day.
        // Only unfinished ones depend on the day: if today is 3, those of day 2 are closed, those
        // of day 4 wait, and those of day 3 lead to their deed.
        if (done >= need && m_data.GetInt($"get_reward.{day}.{id}") != 0)
            row.Close(isTaken: true);
        else if (done >= need)
            row.Offer("word_receive", () =>
            {
                UIMgr.instance.PlayClaim();
                Activities.SignInReward($"{day}", id, null);
            });
        else if (day < today)
            row.Close(isTaken: false);
        else if (day > today)
            row.Wait();
        else
            row.Lead((Deed)task.GetInt("deed"), static () => UIMgr.instance.CloseUI(UIThemeActivities.Screen));
    }

    /// <summary>Something more is done, or was collected.</summary>
    protected override void Refresh()
    {
        // The whole record is taken again from the player, because the data given to Show may be
        // out of date by now.
        m_data = Player.GetTree(ZemActivityController.SignInPlace);
        Days.Renew();
    }
}

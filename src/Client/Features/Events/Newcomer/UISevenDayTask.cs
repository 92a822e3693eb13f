/*
 * Lists a week's tasks and bargains by day and kind, with chests for the score. Show stores the
 * server's view under the player's data, OnShow sets the clock and picks a day, and that choice
 * leads through UpdateUI to UpdateTaskList, which draws the rows. Claims and purchases update the
 * stored view before their callbacks renew the day, so the rows are drawn from View and keep no
 * state of their own.
 */
using System.Text.RegularExpressions;

namespace Crownmere;

/// <summary>The tasks of a newcomer's first or second week, a tab for each day and within it for each kind.</summary>
public sealed partial class UISevenDayTask() : HubPage(UICelebration.Screen)
{
    internal const string Screen = "SevenDayTaskUI";

    const int ClaimTime = 2 * Span.Day, Growth = 1, Bargains = 3;

    /// <summary>
    /// startDay and curDay count days through both weeks, while close_time is a point in time, not
    /// a duration.
    /// </summary>
    int flag, startDay, curDay, close_time;

    DayTasks Days => xWidget<DayTasks>("week");

    UIToggleEx Kinds => xWidget<UIToggleEx>("kinds");

    /// <summary>Only rewards can be had any more.</summary>
    bool m_isInOverTime => close_time - Now <= ClaimTime;

    JsonTree View => Player.GetTree($"sevenTaskView{flag}");

    /// <summary>
    /// The tab's day becomes the number that the tables and the view use: the third tab of the
    /// second week gives 3 + 7 = 10.
    /// </summary>
    int SelectDay => Days.Day + startDay;

    /// <param name="flag">1 for the first week, 2 for the second.</param>
    /// <param name="startDay">The days before it.</param>
    /// <param name="ex">What the server says of it.</param>
    public static void Show(int flag, int startDay, JsonTree ex)
    {
        // Must come before the screen opens: it stores what View reads and the end time from which
        // TodayOf counts.
        Activities.KeepWeek(flag, ex);
        UIMgr.instance.ShowUI(Screen, JsonTree.Create("flag", flag, "startDay", startDay, "data", ex));
    }

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => UIRule.Show((int)UIRule.RULE_TYPE.SEVENDAY_RULE, "", "word_ruleDescription"));
        Days.Begin(Span.DaysOfWeek, UpdateUI);
        Kinds.SetListener(UpdateTaskList);
        // Both weeks are watched, because flag gets its value in OnShow.
        RefreshOn("sevenTaskView1", "sevenTaskView2");
        RenewOn(BeginDay, NewDay);
    }

    public override void OnShow(XEvent e)
    {
        var view = e.ps.GetTree("data");
        (flag, startDay) = (view.GetInt("flag", e.ps.GetInt("flag")), e.ps.GetInt("startDay"));
        (close_time, curDay) = (Now + view.GetInt("close_time"), Activities.TodayOf(flag));
        UpdateCloseTime();
        // In the claim days curDay lies past the last tab: 9 - 0 in the first week is held at 7.
        Days.Choose(Math.Clamp(curDay - startDay, 1, Span.DaysOfWeek));
    }

    /// <summary>Something more is done.</summary>
    protected override void Refresh() => Days.Renew();

    /// <summary>Counts to the end of the tasks, and then to that of their rewards.</summary>
    void UpdateCloseTime()
    {
        if (close_time <= Now)
        {
            OnEscape();
            return;
        }
        var clock = Days.Clock;
        clock.before_string = Localization.Get(m_isInOverTime ? "POWERGIVING_tips2" : "Sdaytask_tips1") + " ";
        // With 5 days left it counts 3 days to the end of the tasks. Then UpdateCloseTime runs
        // again, finds 2 days left, and counts those for the rewards; the next call closes the
        // screen.
        clock.StartCountdown(close_time - Now - (m_isInOverTime ? 0 : ClaimTime), UpdateCloseTime, false);
    }

    void UpdateUI(int day)
    {
        // Chests and dots belong to the whole week, so they are drawn before a day still ahead
        // ends the method.
        Days.ShowChests(ConfigManager.GetRow("payment_sevenday_total", flag), "point", View.GetInt("score"),
            View.GetSubJsonTree("box"), id => Activities.OpenBox(flag, id, WhileOpen(_ => Days.Renew())));
        Days.ShowDots(day => day + startDay <= curDay && TasksOf(day + startDay).Any(task => IsReady(day + startDay, task)));
        if (day + startDay > curDay)
        {
            Days.Close(day);
            return;
        }
        var kinds = TasksOf(SelectDay).Select(static task => task.Row.GetInt("sort")).Distinct().Order().ToList();
        // Tabs are the children whose names are numbers; the name is the task's "sort".
        foreach (var tab in Kinds.gameObject.Children.Where(static tab => int.TryParse(tab.Name, out _)))
        {
            var kind = int.Parse(tab.Name);
            tab.SetActive(kinds.Contains(kind));
            tab.GetWidget<Label>("Label").SetTextKey("seven_panel_" + tab.Name);
            tab.SetGuidePoint(TasksOf(SelectDay).Any(task => task.Row.GetInt("sort") == kind && IsReady(SelectDay, task)));
        }
        // The same kind of tasks shows again after a reward, and on other days.
        Kinds.SetTab(Kinds.currentTab is { } chosen && kinds.Contains(int.Parse(chosen.gameObject.Name))
            ? chosen.gameObject.Name : $"{kinds.FirstOrDefault(Growth)}", true);
    }

    void UpdateTaskList()
    {
        var kind = int.Parse(Kinds.currentTab?.gameObject.Name ?? "1");
        // The sort keeps the table's order among equals, so taken tasks sink to the end, except
        // for Growth, where all stay in place.
        var tasks = TasksOf(SelectDay).Where(task => task.Row.GetInt("sort") == kind)
            .OrderBy(task => kind != Growth && IsTaken(SelectDay, task.Id)).Select(task => (Action<EventTask>)(row => ShowTask(row, task)));
        var bargains = kind != Bargains ? [] : ConfigManager.GetRow("payment_sevenday_buy", SelectDay).Rows
            .Select(bargain => (Action<EventTask>)(row => ShowBargain(row, bargain.Id, bargain.Row)));
        // Tasks and bargains are both turned into actions that draw a row, so one list can hold
        // them, bargains last.
        Days.Fill(tasks.Concat(bargains), static (row, show) => show(row));
    }

    void ShowBargain(EventTask row, string id, JsonTree bargain)
    {
        // The day is kept for the button, so a purchase counts for the day that was drawn even if
        // SelectDay has changed since.
        var (day, price, times) = (SelectDay, bargain.GetInt("price"), bargain.GetInt("times"));
        // With times = 5 and 2 bought, 3 are left. SevenSnap raises the bought number when the
        // reply comes.
        var left = times - View.GetInt($"snap_info.{day}.{id}");
        row.Show(Localization.Get("seven_bargain", price), Localization.Get("pack_left", left, times), bargain.GetSubJsonTree("item"));
        if (left < 1 || m_isInOverTime)
            row.Close(isTaken: left < 1);
        else
            row.Offer("word_buy", () => Shop.UseDiamond(price, () => Activities.SevenSnap(flag, day, id, WhileOpen(_ => Days.Renew())),
                ZemShopController.EUseDiamondTipFlag.BUY_ITEM_BOX));
    }

    void ShowTask(EventTask row, (string Id, JsonTree Row) task)
    {
        var (day, done) = (SelectDay, View.GetInt64($"task_info.{SelectDay}.{task.Id}"));
        row.Show(Localization.Get(task.Row.GetString("task_key"), ArgumentOf(task.Row)),
            task.Row.GetInt("progress_bar") == 0 ? "" : EventTask.Progress(done, ZemActivityController.GoalOf(task.Row)),
            task.Row.GetSubJsonTree("reward"));
        // A task of day 3 that lasts one day expires on day 4, as 4 - 3 >= 1; with two days it
        // expires on day 5. The test day < curDay keeps today's tasks open even when the duration
        // is below a day.
        var isExpired = m_isInOverTime || day < curDay && curDay - day >= task.Row.GetInt("duration_time") / Span.Day;
        // The order matters: a reached task is offered before expiry is looked at, so its reward
        // can still be collected later.
        if (IsTaken(day, task.Id))
            row.Close(isTaken: true);
        else if (IsReady(day, task))
            row.Offer("word_receive", () => Take(day, task.Id));
        else if (isExpired)
            row.Close(isTaken: false);
        else
        {
            row.Lead(ZemActivityController.DeedOf(task.Row), Leave,
                day == curDay && task.Row.GetString("task_key") == "seven_task_2" ? "word_storedValue" : "word_goTo");
            // The week closes a whole number of days after today ends, so the remainder is what is
            // left of today: 4 days and 3 hours give 3 hours.
            if (task.Row.GetInt("duration_time") == Span.Day)
                row.Limit((close_time - Now) % Span.Day);
        }
    }

    /// <summary>Midnight has brought the tasks of another day.</summary>
    void BeginDay() => Activities.SevenTaskView(flag, WhileOpen(_ =>
    {
        // SevenTaskView has already called KeepWeek, so TodayOf uses the new end time. The day
        // must be set before Renew, which decides by it what is open.
        curDay = Activities.TodayOf(flag);
        Days.Renew();
    }));

    void Take(int day, string id)
    {
        UIMgr.instance.PlayClaim();
        Activities.GetSevenTask(flag, day, id, WhileOpen(_ => Days.Renew()));
    }

    /// <summary>
    /// The hub goes too, or it would stay open over the place the task leads to.
    /// </summary>
    void Leave()
    {
        CloseUI();
        UIMgr.instance.CloseUI(UICelebration.Screen);
    }

    bool IsTaken(int day, string id) => View.GetInt($"tast_get_info.{day}.{id}") > 0;

    bool IsReady(int day, (string Id, JsonTree Row) task) => ZemActivityController.IsSevenTaskReady(View, day, task.Id, task.Row);

    static IEnumerable<(string Id, JsonTree Row)> TasksOf(int day) => ConfigManager.GetRow("payment_sevenday_task", day).Rows;

    /// <summary>The number in a task's words, or a rank's name, or the chapter of a level such as "BR2_14".</summary>
    static string ArgumentOf(JsonTree row) => ZemActivityController.DeedOf(row) == Deed.HeroRank
        ? Tints.Better + Localization.Get(
            ConfigManager.GetRow("hero_military", "H1").GetString(row.GetString("condition") + ".name")) + "[-]"
        : row.GetString("pre_condition") is { Length: > 0 } fixedText ? fixedText
        : long.TryParse(row.GetString("condition"), out var goal) ? XUtil.ToFormatString(goal, 1)
        : Chapter().Match(row.GetString("condition")).Value;

    /// <summary>
    /// Takes what stands between the first "R" that has a "_" after it and that "_": "BR2_14" gives
    /// "2". Without a match the value is empty.
    /// </summary>
    [GeneratedRegex("(?<=R).*?(?=_)", RegexOptions.Singleline)]
    private static partial Regex Chapter();
}

/*
 * Lists the tasks of the chosen tab with a button state for each. The tab picks an entry of
 * s_tabs, which names the config table and the keys under festival_everyday where the counts
 * stand. UpdateList rebuilds the whole list from these on a change of tab, of the data or of the
 * festival's stage, and keeps nothing in fields.
 */
namespace Crownmere;

/// <summary>The festival's tasks, those of the day and those for all of it. A pass lets the player collect each more than once.</summary>
public sealed class XDailyTask() : FestivalPanel("DailyTask")
{
    const string Daily = "daily", Target = "target";

    /// <summary>
    /// What differs between the two tabs: the tasks, how far they are, how often they were collected, and their type for the server.
    /// </summary>
    static readonly Dictionary<string, (string Table, string Progress, string Claims, string Type)> s_tabs = new()
    {
        [Daily] = ("festival_task_daily", "daily_task", "daily_reward", "1"),
        [Target] = ("festival_task_target", "activity_task", "activity_reward", "2"),
    };

    /// <summary>The parts of the festival in which some tasks are done.</summary>
    static readonly Dictionary<int, string> s_parts = new() { [2] = "FestivalCarnival", [7] = "WorldCupGuessShoot" };

    UIToggleEx Tabs => xWidget<UIToggleEx>("Toggle");

    /// <summary>
    /// Any tab but the target one counts as daily, also when none is chosen, so the lookup in
    /// s_tabs can't miss.
    /// </summary>
    string Tab => Tabs.currentTab?.gameObject.Name == Target ? Target : Daily;

    public override void OnStart()
    {
        Tabs.SetListener(UpdateList);
        Guide.SetEventListener("festivalActivity.DailyTask", this, _ => ShowDots());
        foreach (var part in (ReadOnlySpan<string>)[".festival_everyday", ".discount_token"])
            Player.SetPropertyChangeEventListener(FestivalActivityController.View + part, this, _ => UpdateList());
    }

    public override void UpdateUI(JsonTree data)
    {
        base.UpdateUI(data);
        xSubObject("Toggle/target").SetActive(FestivalActivityController.CheckIsUnlock("festival_target"));
        ShowDots();
        Tabs.SetTab(Daily, true);
    }

    protected override void ShowStage() => UpdateList();

    void ShowDots()
    {
        xSubObject("Toggle/daily").SetGuidePoint(Guide.IsNeedHandle(FestivalActivityController.DailyNode));
        xSubObject("Toggle/target").SetGuidePoint(Guide.IsNeedHandle(FestivalActivityController.TargetNode));
    }

    /// <summary>What can be collected stands first, and what was collected last.</summary>
    void UpdateList()
    {
        var ((table, progress, claims, type), tasks) = (s_tabs[Tab], FestivalActivityController.Data("festival_everyday"));
        // A finished task can be collected while Taken is below now, and is closed once Taken
        // reaches most. Between the two, offer is the pack to sell, or null.
        var (now, most, offer) = FestivalActivityController.GetSpecialSellRewardMultiple();
        // Sorted into three ranks; the table's order is kept within each, as OrderBy is stable.
        // With most at 3 and a target of 5, taken 3 times gives 2, done 4 gives 1, and done 5 but
        // taken once gives 0.
        var rows = ConfigManager.GetTable(table).Where(static row => row.Value is JsonTree)
            .Select(row => (Row: (JsonTree)row.Value!, Taken: tasks.GetInt($"{claims}.{row.Key}")))
            .Select(task => (task.Row, task.Taken, Done: tasks.GetInt64($"{progress}.{task.Row.GetString("type")}")))
            .OrderBy(task => task.Taken >= most ? 2 : task.Done < task.Row.GetInt64("target") ? 1 : 0).ToList();
        var list = xWidget<XList>("List");
        list.Fill(rows, (cell, task) =>
        {
            var (row, goal) = (cell.GetComponent<EventTask>()!, task.Row.GetInt64("target"));
            row.Show(Localization.Get(task.Row.GetString("task_key"), XUtil.ToFormatString(goal, 1)), EventTask.Progress(task.Done, goal),
                task.Row.GetSubJsonTree("reward"));
            // What is still to be had at present: with now at 2 and one taken it is 1, and the
            // flag stays hidden. A closed task shows how often it was taken instead, and an
            // offered pack what would be left with it.
            var times = now - task.Taken;
            if (task.Taken >= most)
            {
                row.Close(true);
                times = task.Taken;
            }
            else if (task.Done < goal && FestivalActivityController.IsPlayed)
                ShowWay(row, task.Row.GetInt("type"));
            else if (task.Done < goal)
                row.Close(false);
            else if (task.Taken < now)
                row.Offer(task.Taken == 0 ? "word_receive" : "continu_reclame", () =>
                    FestivalActivityController.GetDailyTaskReward(type, null));
            else if (offer is not null)
            {
                row.Offer("continu_reclame", () =>
                    UISpecialPassReward.Show(offer, Array.Find(PassTracks.All, track => track.Pack == offer)!.Reward), "sky");
                times = FestivalActivityController.GetPaymentRewardMultiple(offer) - task.Taken;
            }
            cell.GetElement("FlagMultiple").SetActive(times > 1);
            cell.GetWidget<Label>("LabMultiple").SetText($"x{times:0.##}");
        });
        list.Layout(false);
    }

    /// <summary>
    /// Types in s_parts are done inside the festival, so type 2 switches the hub to
    /// FestivalCarnival; other types are turned into a deed to lead to.
    /// </summary>
    void ShowWay(EventTask row, int type)
    {
        if (s_parts.TryGetValue(type, out var part))
            row.Offer("word_goTo", () => Hub?.SetToggle(part), "sky");
        else
            row.Lead(DeedNumbers.Festival.DeedOf(type), Leave);
    }
}

/*
 * Fills the task page and the page of rewards for cards. Both join what the player has done, kept
 * in his data, with goals and rewards from the config tables, and show each pair in an EventTask
 * cell. A cell's button either collects through Claim or leads through Go to the place where the
 * task can be done. Claim redraws nothing; the lists are filled again when the screen refreshes on
 * changed data.
 */
namespace Crownmere;

/// <remarks>The tasks, and the rewards for cards.</remarks>
public sealed partial class UIHeroFight
{
    /// <summary>The lists of tasks by their tabs: what the server calls them, and their table.</summary>
    static readonly Dictionary<string, (string Type, string Table)> s_tasks = new()
    {
        ["1"] = ("day", "hero_fighter_everyday"), ["2"] = ("main", "hero_fighter_task"),
    };

    /// <summary>The list that was chosen last.</summary>
    string m_renwu_type = "1";

    /// <summary>
    /// Keeps the chosen list in m_renwu_type, which UpdateRenWuList reads and which the page sets
    /// again when the player comes back to it.
    /// </summary>
    void StartTasks() => xWidget<UIToggleEx>("RenWuToggle").SetListener(() =>
    {
        m_renwu_type = xWidget<UIToggleEx>("RenWuToggle").currentTab?.gameObject.Name ?? m_renwu_type;
        UpdateRenWuList();
    });

    /// <summary>What can be collected stands first, and what was collected last.</summary>
    void UpdateRenWuList()
    {
        var (type, table) = s_tasks[m_renwu_type];
        // Tasks without a row in the table drop out. False sorts before true, so with a goal of 10
        // and equal status a task at 12 stands before one at 4; equals go by id.
        var tasks = Player.GetTree($"{ActivityController.HeroFighter}.task.{type}").Values.OfType<JsonTree>()
            .Select(task => (Task: task, Row: ConfigManager.GetConfig(table, task.GetString("id"))))
            .Where(static task => task.Row is not null)
            .OrderBy(static task => task.Task.GetInt("status"))
            .ThenBy(static task => task.Task.GetInt64("num") < task.Row!.GetInt64("condition"))
            .ThenBy(static task => task.Task.GetInt("id")).ToList();
        var list = xSubObject("RenWu_box").GetWidget<XList>("list");
        list.Fill(tasks, (cell, entry) =>
        {
            var task = entry.Task;
            var row = entry.Row!;
            var view = cell.GetComponent<EventTask>()!;
            // The progress is capped at the goal, so 12 of 10 shows as 10 of 10, while the checks
            // below use the true number.
            var (done, goal) = (task.GetInt64("num"), row.GetInt64("condition"));
            view.Show(Localization.Get(row.GetString("task_key"), XUtil.ToFormatString(goal, 1)),
                EventTask.Progress(Math.Min(done, goal), goal), row.GetSubJsonTree("reward"));
            // The order matters: a collected task has reached its goal too, so status is asked
            // first. A reached goal can be collected without a look at the end time, but the way
            // to the task is offered only while the event is played.
            if (task.GetInt("status") > 0)
                view.Close(isTaken: true);
            else if (done >= goal)
                view.Offer("word_receive", () => Claim(type, task.GetString("id"), task.GetInt("dayoff")));
            else if (ActivityController.CheckHeroFightIsOpenByEndTime())
                view.Offer("word_goTo", () => Go((Deed)row.GetInt("deed")), "sky");
            else
                view.Close(isTaken: false);
        });
        list.Layout(false);
        xSubObject("activityEndLbl").SetActive(tasks.Count == 0);
    }

    /// <summary>Cards are given away here, and all else is done elsewhere.</summary>
    void Go(Deed deed)
    {
        if (deed == Deed.None)
            Tabs.SetTab(Exchange, true);
        else
            TaskManager.Lead(deed, CloseUI);
    }

    /// <summary>
    /// The day is the task's own "dayoff" for the lists of tasks, and 0 for a reward for cards.
    /// </summary>
    static void Claim(string type, string id, int day) => ActivityController.GetHeroFighterReward(type, id, day, static reply =>
        UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem")));

    void UpdateJiangLi()
    {
        var list = xSubObject("JiangLi_box").GetWidget<XList>("list");
        list.Fill(ConfigManager.GetTable("hero_fighter_reward").Where(static row => row.Value is JsonTree),
            static (cell, entry) =>
        {
            var (row, view) = ((JsonTree)entry.Value!, cell.GetComponent<EventTask>()!);
            // Counts different cards, not copies: three copies of one card and one of another make
            // 2.
            var have = ActivityController.GetHaveHeroCardNumByStar(row.GetInt("star"));
            var need = row.GetInt("num");
            view.Show(Localization.Get(row.GetString("task_key")), $"{Localization.Get("divinaton_now")}{have}/{need}",
                row.GetSubJsonTree("reward"));
            // Whether it was collected stands in the player's data under the table row's key, not
            // in the row itself.
            if (Player.GetInt($"{ActivityController.HeroFighter}.task.card.{entry.Key}.status") > 0)
                view.Close(isTaken: true);
            else if (have >= need)
                view.Offer("word_receive", () => Claim("card", entry.Key, 0));
            else
                view.Wait();
        });
        list.Layout(false);
    }
}

/*
 * Draws the day's tasks and the score boxes from the server's view, and claims what they bring.
 * UpdateDailyTaskInfo fills the top through UpdateDailyTop and UpdateScore, then lists the tasks
 * not yet claimed. A row's button either claims through CollectDay or leads away through GoTo; a
 * tap on a chest ends in OpenBox or Preview. States are worked out while drawing and kept by the
 * listeners, so both claims draw the screen again once the server has replied.
 */
using static Crownmere.UISpecialReward;

namespace Crownmere;

/// <remarks>The tasks of the day: each brings score, and the score opens six boxes.</remarks>
public sealed partial class UITask
{
    const int Boxes = 6;

    void UpdateDailyTaskInfo(JsonTree view)
    {
        UpdateDailyTop(view);
        // A task whose single_task entry isn't 0 has been dealt with and drops out. False sorts
        // before true, so descending order puts done tasks on top; the sort is stable and keeps
        // the table's order within both groups.
        var open = Tasks.DailyTasks.Where(task => view.GetInt("single_task." + task.Id) == 0)
            .Select(task => (task.Id, task.Row, Done: view.GetInt("index_arr." + task.Id), Aim: task.Row.GetInt("num")))
            .OrderByDescending(static task => task.Done >= task.Aim).ToList();
        var list = xSubObject("DownInfo").GetWidget<XList>("list");
        list.Fill(open, (row, task) =>
        {
            row.GetWidget<Label>("TaskName").SetText(Localization.Get("daily_" + task.Id, task.Aim));
            // The cast comes before the division, else 3 of 4 would give 0 instead of 0.75. An aim
            // of 0 is divided by 1.
            row.GetWidget<Slider>("TaskProgressBar").Value = (float)task.Done / Math.Max(1, task.Aim);
            row.GetWidget<Label>("TaskProgress").SetText(XUtil.OutOf(task.Done, task.Aim));
            row.GetWidget<Label>("TaskScore").SetText(XUtil.ToFormatString(task.Row.GetInt("score"), 1));
            row.GetWidget<Label>("TaskExp").SetText(XUtil.ToFormatString(task.Row.GetInt("lord_exp"), 1));
            row.GetWidget<Sprite>("ExpSign").SetTip(static () => UITip.ShowZemItemTip(Experience));
            var reward = task.Row.GetSubJsonTree("reward");
            if (JsonTreeEx.GetId(reward) is { } item)
                row.GetWidget<XZemViewBox>("vb").SetItem(item, reward!.GetInt64(item));
            var isDone = task.Done >= task.Aim;
            ShowButton(row.GetWidget<Button>("TakeBtn"), isDone, () =>
            {
                // One tap claims all done tasks, not just this row's.
                if (isDone)
                    CollectDay();
                else
                    GoTo((TASK_SUB_TYPE)task.Row.GetInt("type"));
            });
        });
        xSubObject("DailyTaskFinish").SetActive(open.Count == 0);
    }

    void GoTo(TASK_SUB_TYPE type)
    {
        // JumpDailyTask hands Lead no action for leaving, so this screen has to close itself
        // first. The online reward is the one type that leaves it open.
        if (type != TASK_SUB_TYPE.ONLINE_REWARD)
            CloseUI();
        TaskManager.instance.JumpDailyTask(type);
    }

    /// <summary>Claims all that is done, and shows what it brought.</summary>
    void CollectDay()
    {
        Activities.GetAllDailyTaskRewards(reply =>
        {
            RefreshUI();
            // The server's own list of gains is preferred; items adds up the table's rewards as a
            // fallback for a reply without gains.
            var (items, told) = (new JsonTree(), ZemItemController.GainsOf(reply.GetSubJsonTreeList("syncItem")));
            var score = 0;
            var experience = 0;
            // Ids without a row in task_daily give null, which OfType drops.
            foreach (var row in reply.GetTree("get").GetKeysArray()
                .Select(static id => ConfigManager.GetConfig("task_daily", id)).OfType<JsonTree>())
            {
                Add(items, row.GetTree("reward"));
                score += row.GetInt("score");
                experience += row.GetInt("lord_exp");
            }
            UITaskReward.ShowTaskScore(told.IsEmpty() ? items : told, null, score, experience, UITaskReward.FlowType.ToTaskUI);
        });
    }

    void UpdateDailyTop(JsonTree view)
    {
        xLabel("CurScore").SetText(XUtil.ToFormatString(view.GetInt("score"), 1));
        // At least one second, so an end time already past, say 5 seconds ago, still starts a
        // countdown that asks for the new view.
        var left = Math.Max(1, view.GetInt("end_time") - Now);
        // When it ends, the new day's list may not be here yet.
        xWidget<XCountdown>("TaskEndTime").StartCountdown(left, XCountdown.GetModeBySeconds(left),
            () => Activities.DailyTaskView(WhileOpen(_ => RefreshUI())));

        // A feast may bring boxes of its own.
        var feast = Player.GetInt("themeActivity.reward_time") > Now
            ? Player.GetSubJsonTree("themeActivity.task_daily.task") : null;
        // The feast's rows keep the needed score under another name, so table and column are
        // chosen together. A running feast without tasks falls back to the usual table.
        var (boxes, need) = feast is null ? (ConfigManager.GetTable("task_daily_reward"), "score") : (feast, "condition");
        for (var number = 1; number <= Boxes; number++)
            UpdateScore(xSubObject($"TreasureChest{number}"), boxes.GetTree($"{number}"), number, view, need);
        // The last box sets the full length: with 120 needed for it, a score of 60 fills half.
        xWidget<Slider>("TaskProgress").Value = view.GetFloat("score") / Math.Max(1, boxes.GetInt($"{Boxes}.{need}"));
    }

    void UpdateScore(GameObject box, JsonTree row, int number, JsonTree view, string need)
    {
        // Reaching the exact score is enough: at 40 of 40 the box is ready while its box entry is
        // 0, and opened once that is above 0. Below 40 it counts as neither.
        var isReached = view.GetInt("score") >= row.GetInt(need);
        var isOpened = isReached && view.GetInt($"box.{number}") > 0;
        var isReady = isReached && !isOpened;
        var chest = box.GetWidget<Sprite>("RewardBoxBtn");
        box.GetWidget<Label>("num").SetInt(row.GetInt(need));
        box.GetElement("Light").SetActive(isReady);
        chest.SetSpriteName(isOpened ? "renwubaoxiang_2" : "renwubaoxiang_1");
        chest.SetGrey(!isReached);
        chest.SetListener(_ =>
        {
            if (isReady)
                OpenBox(number);
            else
                Preview(row, number, isOpened ? Localization.Get("msg_code_712") : Localization.Get("Sdaytask_tips6", row.GetInt(need)));
        }, isReady ? "NULL" : "");
    }

    void OpenBox(int number)
    {
        UIMgr.instance.PlayClaim();
        Activities.OpenDailyTaskBox(number, reply =>
        {
            UITaskReward.ShowTaskDailyBoxReward(number, ZemItemController.GainsOf(reply.GetSubJsonTreeList("syncItem")));
            UpdateUI();
        });
    }

    /// <summary>What a box holds; the servers of strong realms add something.</summary>
    static void Preview(JsonTree row, int number, string notice)
    {
        var kind = ServerListController.GetServerInfo(Player.GetInt("k"))?.GetInt("kid_type");
        // An unknown server gives a null kind and lands in the default, without extras. For box 3,
        // kind 4 reads the row 3.reward1.
        var (column, mark) = kind switch { 4 => ("reward1", "belongToStrong"), 5 => ("reward2", "belongToEmpire"), _ => ("", "") };
        var more = column == "" ? null : ConfigManager.GetConfig("task_daily_reward", $"{number}.{column}");
        var extra = JsonTree.ToID_CountArray(more ?? JsonTree.Empty)
            .ConvertAll(item => new ExpandSpecialRewardData(item.id, item.count, $"({Localization.Get(mark)})"));
        var items = JsonTree.ToID_CountArray(row.GetTree("reward"));
        // With nothing to list, no window opens and the notice isn't shown either.
        if (items.Count + extra.Count > 0)
            ShowUI(items, extra, null, DailyBoxes.Share(Tables, Activities.GetServerDay()), notice);
    }
}

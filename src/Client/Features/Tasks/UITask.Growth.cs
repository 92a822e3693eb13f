namespace Crownmere;

/// <remarks>The growth tasks in sections: the one to do next, those whose rewards wait, and the others by their kinds.</remarks>
public sealed partial class UITask
{
    const string CollectAll = "QuickCollect", Experience = "EXP_L";

    /// <summary>Rewards in one line of a row; there are rows for one, two and three lines.</summary>
    const int RewardsInLine = 6, Lines = 3;

    /// <summary>Seconds until a row that was collected has made room.</summary>
    const float MoveSeconds = 0.2f;

    /// <summary>Seconds after which a reward that was refused shows again.</summary>
    const float RefusalDelay = 3;

    static readonly string[] s_kinds = ["building", "war", "institute", "challenge", "growth", "other"];

    /// <summary>Collects all rewards that wait.</summary>
    public void AKeyToGet()
    {
        if (!Features.CheckFeatureIsUnlock(CollectAll))
        {
            Features.ShowUnlockTip(CollectAll, false);
            return;
        }
        if (Tasks.GetAllCanFinishedGrowTasks(false) is { Count: > 0 } done)
            Collect(done, new(), new());
        else
            UIMgr.instance.ShowMessage("msg_code_906");
    }

    /// <summary>Collects one reward after the other, until the last or a refusal, and shows what the server has given.</summary>
    void Collect(List<TaskObj> done, JsonTree items, JsonTree goods)
    {
        if (done is [var task, .. var others])
            Tasks.GetTaskReward(task.m_taskType, task.m_id, _ =>
            {
                Add(items, task.reward);
                Add(goods, task.res);
                Collect(others, items, goods);
            }, Show);
        else
            Show();

        void Show()
        {
            if (items.Count + goods.Count > 0)
                UITaskReward.Show(items, goods, flowType: UITaskReward.FlowType.ToTaskUI);
            CheckTaskInfo();
        }
    }

    static void Add(JsonTree sum, JsonTree more)
    {
        foreach (var id in more.GetKeysArray())
            sum[id] = sum.GetInt64(id) + more.GetInt64(id);
    }

    void UpdateTaskList()
    {
        ShowSection("main", "story", Tasks.mainTaskObj is { } told ? [told] : []);
        ShowSection("0", "recommend", Tasks.m_curTask is { } next ? [next] : []);
        ShowSection("-1", "canFinished", Tasks.GetAllCanFinishedGrowTasks(true));
        for (var kind = 1; kind <= s_kinds.Length; kind++)
            ShowSection($"{kind}", s_kinds[kind - 1], Tasks.GetGrowTaskListByKind(kind));
        xWidget<UIGridEx>("task/list").ResetPositionAndAdjustParentSize();
        xSubObject("AKeyToGet").SetActive(Features.CheckFeatureIsUnlock(CollectAll));
        if (Optional<Button>("AKeyToGet") is { } button)
            button.IsEnabled = Tasks.GetAllCanFinishedGrowTasks(false).Count > 0;
    }

    void ShowSection(string heading, string name, List<TaskObj> tasks)
    {
        var sections = xSubObject("task/list");
        sections.GetElement(heading).SetActive(tasks.Count > 0);
        sections.GetElement(name).SetActive(tasks.Count > 0);
        if (tasks.Count == 0)
            return;
        var list = sections.GetWidget<XListForMultiPrefabs>(name);
        list.Clear();
        foreach (var task in tasks)
            UpdateGrowTask(list, task);
    }

    void UpdateGrowTask(XList list, TaskObj task)
    {
        List<(string Id, string Icon, long Count)> rewards =
        [
            .. Amount.Sort(task.res.GetKeysArray(), static id => id).Select(id => (id, id, task.res.GetInt64(id))),
            .. task.lord_exp > 0 ? [(Experience, "exp", task.lord_exp)] : Array.Empty<(string, string, long)>(),
            .. task.reward.GetKeysArray().Select(id => (id, ZemItemController.GetItemIcon(id), task.reward.GetInt64(id))),
        ];
        var line = (rewards.Count - 1) / RewardsInLine;
        var row = ((XListForMultiPrefabs)list).AddElementByIndex(Math.Clamp(line, 0, Lines - 1))!.gameObject;
        var (current, aim) = Tasks.CheckGrowTaskProgress(task);
        var isDone = current >= aim;
        row.GetWidget<Label>("desc").SetText(task.formatDesc);
        row.GetElement("slider").SetActive(aim > 0);
        row.GetWidget<Slider>("slider").Value = (float)current / Math.Max(1, aim);
        row.GetWidget<Label>("slider").SetText(XUtil.OutOf(current, aim));
        row.GetWidget<XList>("list").Fill(rewards, static (element, reward) =>
        {
            element.GetWidget<Sprite>("icon").SetSpriteName(reward.Icon);
            element.GetWidget<Label>("count").SetText(LocalizationMgr.FormatNumberByResource2(reward.Count));
            element.SetTip(() => UITip.ShowZemItemTip(reward.Id));
        });
        // The story is told by people.
        if (task.m_fn == TASK_TYPE_FN.CAN_RECEIVE)
            isDone = false;
        ShowButton(row.GetWidget<Button>("btn"), isDone, () =>
        {
            if (isDone && task.m_taskType == TASK_TYPE.GROW_TYPE)
                Collect(list, row, task);
            else
            {
                CloseUI();
                TaskManager.instance.DoTask(task);
            }
        });
        if (task.m_fn == TASK_TYPE_FN.CAN_RECEIVE)
            row.GetWidget<Button>("btn").SetTextKey("word_accept");
    }

    static void ShowButton(Button button, bool isDone, Action act)
    {
        button.SetBack(!isDone);
        // Whoever collects row after row means each of them, but not the first that leads him away.
        button.MustBeSeen = !isDone;
        button.SetTextKey(isDone ? "word_receive" : "building_go");
        button.SetListener(_ => act());
    }

    /// <summary>The row leaves at once; the lists are drawn anew, where the player reads, when the server has answered.</summary>
    void Collect(XList list, GameObject row, TaskObj task)
    {
        canUpdate = false;
        list.RemoveElementByGameObjectWithTwwenMoveTop(row);
        Tasks.GetTaskReward(task.m_taskType, task.m_id, _ =>
        {
            UITaskReward.ShowTaskGrowthReward(task.m_id, UITaskReward.FlowType.ToTaskUI);
            DelayCall(MoveSeconds, _ => RefreshUI(), "Error From UITask.Collect, ");
        });
        DelayCall(RefusalDelay, _ =>
        {
            if (!canUpdate)
                RefreshUI();
        });
    }

    void CheckTaskInfo()
    {
        if (Tasks.GetAllCanFinishedGrowTasks(false).Count == 0)
            CloseUI();
    }
}

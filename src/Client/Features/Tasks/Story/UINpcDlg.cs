namespace Crownmere;

/// <summary>Somebody tells the story on: he gives the player a task, or the reward for it.</summary>
public sealed class UINpcDlg : XUI
{
    const string Target = "btn_task_1";

    int m_npcID;
    TaskObj m_mainTask = null!;

    /// <summary>What is still to be said: a speech, and the answer on the button, in turn. Null before the first word.</summary>
    Queue<string>? m_curTaskDialog;

    public UINpcDlg() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Lets somebody speak, if the story has a task for him.</summary>
    public static void Show(int npcID) => UIMgr.instance.ShowUI("NpcDlgUI", JsonTree.Create("npc_id", npcID));

    public override void OnStart() => xButton("btn").SetListener(_ => GoOn());

    public override void OnShow(XEvent e)
    {
        xWidget<Widget>(XScreenModalShade.screenModalShadeName).Alpha = GuideTalk.Shade;
        m_npcID = e.ps.GetInt("npc_id");
        UpdateUI();
        GuideManager.Tell("EnterView", "view_npcDialog");
    }

    /// <summary>Begins with a greeting and the name of the task.</summary>
    void UpdateUI()
    {
        if (TaskManager.GetNcpCurTask(m_npcID) is not { } task)
        {
            CloseUI();
            return;
        }
        (m_mainTask, m_curTaskDialog) = (task, null);
        xWidget<Sprite>("heroIcon").SetSpriteName(ConfigManager.GetRow("npc", m_npcID).GetString("icon"));
        xLabel("name").SetTextKey($"npc_name_{m_npcID}");
        xLabel("content").SetTextKey(Greeting());
        xLabel("btn/title").SetText(task.m_fn == TASK_TYPE_FN.DOING ? task.name + task.formatSchedule : task.name);
        xSubObject("reward").SetActive(false);
        GuideActionManager.ForceAddClickRect(Target, xSubObject("btn"));
        GuideManager.Tell("RegisteredControl", Target);
    }

    /// <summary>Whoever has met the player before greets him with other words, and begins anew when he knows no more.</summary>
    string Greeting()
    {
        var first = $"npc_dialog_{m_npcID}";
        var known = 1;
        while (LocalizationMgr.Exists($"{first}_{known + 1}"))
            known++;
        var stories = ConfigManager.GetTable("task_main").Rows.TakeWhile(story => story.Id != m_mainTask.m_id)
            .Count(story => story.Row.GetInt("npc_a") == m_npcID || story.Row.GetInt("npc_b") == m_npcID);
        var meeting = (2 * stories + (m_mainTask.m_fn == TASK_TYPE_FN.CAN_OVER ? 1 : 0)) % known;
        return meeting == 0 ? first : $"{first}_{meeting + 1}";
    }

    /// <summary>The next words; after the last ones the player does what he has said.</summary>
    void GoOn()
    {
        m_curTaskDialog ??= new(m_mainTask.m_fn == TASK_TYPE_FN.CAN_OVER ? m_mainTask.taskCompleteDialog : m_mainTask.taskGetDialog);
        if (!m_curTaskDialog.TryDequeue(out var speech))
        {
            Act();
            return;
        }
        xLabel("content").SetText(speech);
        xLabel("btn/title").SetText(m_curTaskDialog.TryDequeue(out var answer) ? answer : Localization.Get("s_ok"));
        if (m_curTaskDialog.Count == 0)
            ShowReward();
    }

    void Act()
    {
        var task = m_mainTask;
        if (task.m_fn == TASK_TYPE_FN.CAN_OVER)
        {
            Tasks.GetTaskReward(task.m_taskType, task.m_id, WhileOpen(_ =>
            {
                UITaskReward.Show(task.reward, task.res, lordExp: task.lord_exp);
                UpdateUI();
            }));
            return;
        }
        CloseUI();
        if (task.m_fn == TASK_TYPE_FN.DOING)
            TaskManager.instance.DoTask(task);
        else
            Tasks.AcceptStory();
        // Whoever is only sent to somebody, or has done it long ago, goes straight on.
        if (task.m_fn == TASK_TYPE_FN.CAN_OVER)
            Show(task.npc_b);
    }

    void ShowReward()
    {
        xSubObject("reward").SetActive(true);
        List<(string Id, int Count)> gains =
            [.. JsonTree.ToID_CountArray(m_mainTask.res).Concat(JsonTree.ToID_CountArray(m_mainTask.reward))
                .Select(static item => (item.id, item.count)),
                ("EXP_L", m_mainTask.lord_exp)];
        xWidget<XList>("rewardList").Fill(gains, static (box, gain) => box.GetComponent<XZemViewBox>()!.SetItem(gain.Id, gain.Count));
    }
}

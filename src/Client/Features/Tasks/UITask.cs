namespace Crownmere;

/// <summary>The player's tasks on two tabs: those that lead him through the game, and those of the day with their boxes.</summary>
public sealed partial class UITask : XUI
{
    const string Growth = "grow", Daily = "daily";

    string m_type = Daily;
    UIToggleActionEx m_toggle = null!;

    /// <summary>While a row is being collected, the lists stay as they are.</summary>
    public bool canUpdate { get; set; } = true;

    /// <summary>No growth task is left to do, and the story is told.</summary>
    static bool IsGrown => Tasks.mainTaskObj is null && (Tasks.GetGrowTaskCount() == 0
        || Tasks.GetGrowTaskCount() == 1 && Tasks.GetGrowTaskList().Exists(static task => task.m_fn == TASK_TYPE_FN.COMPLETE));

    public static void Show() => Activities.DailyTaskView(static _ => UIMgr.instance.ShowUI("TaskUI"));

    public override void OnStart()
    {
        m_toggle = xWidget<UIToggleActionEx>("Toggle");
        m_toggle.SetListener(OnClick, OnToggle);
        PlayerEvents.SetEventListener("task_update", this, OnTasks);
        Guide.SetEventListener("task", this, OnChange);
        RefreshOn("TaskView");
        xButton("AKeyToGet").SetListener(_ => AKeyToGet());
    }

    public override void OnShow(XEvent e)
    {
        canUpdate = true;
        m_toggle.gameObject.GetElement(Growth).SetActive(!IsGrown);
        m_toggle.SetTab(!IsGrown && Guide.IsNeedHandle("task.grow") && !Guide.IsNeedHandle("TaskView") ? Growth : Daily);
    }

    /// <summary>Shows everything anew. Others call this by its name.</summary>
    public void RefreshUI()
    {
        canUpdate = true;
        UpdateUI();
    }

    /// <summary>An army far away, or an ally, has brought a task of the day forward while the player reads.</summary>
    protected override void Refresh()
    {
        if (m_type == Daily)
            UpdateUI();
    }

    public void OnClick(string tabName)
    {
        m_type = tabName;
        xLabel("title").SetTextKey(tabName == Daily ? "word_TASK_DAILY" : "word_GrowTask");
        // A reward that was refused has left the lists waiting.
        RefreshUI();
    }

    public static void OnToggle(Button button, bool selected)
    {
        button.gameObject.GetElement("Select").SetActive(selected);
        button.gameObject.GetElement("Normal").SetActive(!selected);
    }

    void UpdateUI()
    {
        m_toggle.gameObject.Find(Growth).SetGuidePoint(Guide.IsNeedHandle("task.grow"));
        m_toggle.gameObject.Find(Daily).SetGuidePoint(Guide.IsNeedHandle("TaskView"));
        if (!canUpdate)
            return;
        xSubObject("Grow").SetActive(m_type == Growth);
        xSubObject("DailyTaskInfo").SetActive(m_type == Daily);
        if (m_type == Daily)
            UpdateDailyTaskInfo(Player.GetTree("TaskView"));
        else if (!IsGrown)
            UpdateTaskList();
        else
        {
            CloseUI();
            UIMgr.instance.ShowMessage("task_complete_tips1", true);
        }
    }

    void OnTasks(XEvent e)
    {
        if (m_type == Growth)
            UpdateUI();
    }

    void OnChange(XEvent e) => NextFrameOnce(nameof(UpdateUI), _ => UpdateUI());
}

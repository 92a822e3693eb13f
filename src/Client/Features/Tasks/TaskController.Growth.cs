namespace Crownmere;

/// <remarks>
/// The growth tasks, which lead the player through the game. The server says which are open and gives the rewards; how far the
/// player is follows from his data.
/// </remarks>
public sealed partial class TaskController
{
    const string Open = "task_data.grow_task";

    /// <summary>What tasks ask for shows in these.</summary>
    static readonly string[] s_progress =
    [
        "task_data", "growth_stat", "lord.lv", "genius", "lord.equip_on", "lord.equip_bag", "techView.tech", "heroView.had", "dungeonView",
        "maincity.building_list", "maincity.queue",
    ];

    readonly Dictionary<string, TaskObj> taskMap = [];

    /// <summary>The task that the main screen shows; none when all are done.</summary>
    public TaskObj? m_curTask { get; private set; }

    public override void OnStart()
    {
        base.OnStart();
        foreach (var (id, row) in ConfigManager.GetConfig("task_growth") ?? JsonTree.Empty)
            taskMap[id] = new(id, (JsonTree)row!);
        foreach (var path in s_progress)
            Player.SetPropertyChangeEventListener(path, this, OnProgress);
        Player.SetPropertyChangeEventListener("TaskView", this, OnDailyTasks);
        UpdateTask();
        UpdateDailyTask();
    }

    /// <summary>The open tasks in the order of their line.</summary>
    public List<TaskObj> GetGrowTaskList() => [.. (Player.GetSubJsonTree(Open) ?? JsonTree.Empty).GetKeysArray()
        .Select(id => taskMap.GetValueOrDefault(id)).OfType<TaskObj>().OrderBy(static task => task.s_id)];

    /// <summary>How many tasks the server has open, known here or not.</summary>
    public int GetGrowTaskCount() => Player.GetSubJsonTree(Open)?.Count ?? 0;

    /// <summary>The tasks of a kind that are still to be done, without the recommended one.</summary>
    public List<TaskObj> GetGrowTaskListByKind(int kind) =>
        GetGrowTaskList().FindAll(task => task.kind == kind && task != m_curTask && task.m_fn != TASK_TYPE_FN.CAN_OVER);

    /// <summary>The tasks whose rewards wait.</summary>
    public List<TaskObj> GetAllCanFinishedGrowTasks(bool isEliminateRecommendTask) =>
        GetGrowTaskList().FindAll(task => task.m_fn == TASK_TYPE_FN.CAN_OVER && !(isEliminateRecommendTask && task == m_curTask));

    /// <summary>Claims a reward.</summary>
    public void GetTaskReward(int type, string id, UIEventCallback? cb) =>
        Ask("TaskAction.getTaskRewardH5", JsonTree.Create("type", type, "id", id), info =>
        {
            UIMgr.instance.PlaySound("sound/click_finish", OtherManager.Voice_Building_Task);
            if (taskMap.TryGetValue(info.GetString("task_id"), out var task))
                task.m_fn = TASK_TYPE_FN.COMPLETE;
            Guide.SetHandleState("task.grow." + id, false);
            cb?.Invoke(info);
            PlayerEvents.FireEvent(CommonEventName.Show_MainUI_Task_Arrow, JsonTree.Create("isShow", true));
        });

    /// <summary>What is done of a task and how much it asks for.</summary>
    public (int Current, int Aim) CheckGrowTaskProgress(TaskObj task)
    {
        var (type, target, grade, aim) = (task.type, task.target, task.targetState, task.targetNum);
        var (current, wanted) = type switch
        {
            TASK_SUB_TYPE.PASS_FB => (Features.IsPassLevel(target) ? 1 : 0, aim),
            TASK_SUB_TYPE.BUILDING or TASK_SUB_TYPE.BUILDING_UPGRADE => (City.GetBuildNumOfLv(target, grade), aim),
            TASK_SUB_TYPE.GET_HERO or TASK_SUB_TYPE.GET_HERO_2 => (Player.ContainsKey("heroView.had." + target) ? 1 : 0, aim),
            TASK_SUB_TYPE.HERO_NUM => (Player.GetSubJsonTree("heroView.had")?.Count ?? 0, aim),
            TASK_SUB_TYPE.WEAR_EQUIPMENT => (Heroes.HeroEquipMilitaryNum(), aim),
            TASK_SUB_TYPE.HERO_UP_STAR => (Heroes.GetHeroNumByStar(grade), aim),
            TASK_SUB_TYPE.HERO_UP_LV => (Heroes.GetHeroNumByLv(grade), aim),
            TASK_SUB_TYPE.LORD_EQ_LV => (City.GetLordEquipNumByLv(grade), aim),
            TASK_SUB_TYPE.LORD_EQ_QUALITY => (City.GetAllLordEquipNumByQuality(grade), aim),
            TASK_SUB_TYPE.LORD_LV => (Player.GetInt("lord.lv"), grade),
            TASK_SUB_TYPE.INSTITUTE_LV => (City.GetTechCountsByLv(grade), grade),
            TASK_SUB_TYPE.TECH_LV or TASK_SUB_TYPE.FIRST_TECH_LV =>
                (Math.Max(0, Player.GetInt("techView.tech." + target) - (City.TechOnUpgrade(target) ? 1 : 0)), grade),
            TASK_SUB_TYPE.TALENT_LV => (Player.GetInt("genius." + target), grade),
            TASK_SUB_TYPE.TRAINING_SOLIDER or TASK_SUB_TYPE.Collection_Res or TASK_SUB_TYPE.Train_Trap or TASK_SUB_TYPE.MONSTER_NUM
                or TASK_SUB_TYPE.LAIR_LV or TASK_SUB_TYPE.LAIR_NUM => (GetGrowTaskProcessValue(type, target), aim),
            TASK_SUB_TYPE.MONSTER_LV => (Player.GetInt($"growth_stat.{(int)type}.{grade}"), aim),
            _ => (GetGrowTaskProcessValue(type), aim),
        };
        return (Math.Min(current, wanted), wanted);
    }

    void OnProgress(XEvent e) => UpdateTask();

    void UpdateTask()
    {
        var open = GetGrowTaskList();
        foreach (var task in open)
        {
            var (current, aim) = CheckGrowTaskProgress(task);
            task.m_fn = current < aim ? TASK_TYPE_FN.DOING : TASK_TYPE_FN.CAN_OVER;
            Guide.SetHandleState("task.grow." + task.m_id, task.m_fn == TASK_TYPE_FN.CAN_OVER);
        }
        m_curTask = Recommend(open.FindAll(static task => task.isFirst)) ?? Recommend(open.FindAll(static task => !task.isFirst));
        PlayerEvents.FireEvent("task_update");
    }

    /// <summary>The first task that the player can do something about; a newcomer does one after the other.</summary>
    TaskObj? Recommend(List<TaskObj> tasks) =>
        City.GetBuildLv(EnumBuildName.Castle) < 3 ? tasks.FirstOrDefault()
            : tasks.Find(task => task.m_fn == TASK_TYPE_FN.CAN_OVER || !IsUnderWay(task)) ?? tasks.FirstOrDefault();

    bool IsUnderWay(TaskObj task) => task.kind switch
    {
        TaskObj.Building => City.IsBuilding(task.target),
        TaskObj.Institute => City.TechOnUpgrade(task.target),
        _ => false,
    };
}

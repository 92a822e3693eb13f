namespace Crownmere;

/// <remarks>
/// The growth tasks, which lead the player through the game. The server says which are open and gives the rewards; how far the
/// player is follows from his data.
/// </remarks>
public sealed partial class TaskController
{
    const string Open = "task_data.grow_task";

    /// <summary>What tasks ask for shows in these, and whether the player can do it by now.</summary>
    static readonly string[] s_progress =
    [
        "task_data", "growth_stat", "lord.lv", "genius", "genius_point", "lord.equip_on", "lord.equip_bag", "techView.tech",
        "heroView.had", "dungeonView", "maincity.building_list", "maincity.queue", "ladyInfo",
    ];

    /// <summary>The rules that list castle levels, and what opens when the player is rewarded for one of them.</summary>
    static readonly (string Levels, string Feature)[] s_offers = [("ice_lv", "H3"), ("quick_lv", "GIFT")];

    readonly Dictionary<string, TaskObj> taskMap = [];

    /// <summary>The task that the main screen shows; none when all are done.</summary>
    public TaskObj? m_curTask { get; private set; }

    public override void OnStart()
    {
        foreach (var (id, row) in ConfigManager.GetTable("task_growth").Rows)
            taskMap[id] = new(id, row);
        foreach (var path in s_progress)
            Player.SetPropertyChangeEventListener(path, this, OnProgress);
        PlayerEvents.SetEventListener("hero_count_change", this, OnProgress);
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Update_Auto_Mass_State, this, OnAutoJoin);
        Player.SetPropertyChangeEventListener("TaskView", this, OnDailyTasks);
        UpdateTask();
        UpdateDailyTask();
    }

    /// <summary>The open tasks in the order of their line.</summary>
    public List<TaskObj> GetGrowTaskList() => [.. Player.GetTree(Open).GetKeysArray()
        .Select(id => taskMap.GetValueOrDefault(id)).OfType<TaskObj>().OrderBy(static task => task.s_id)];

    /// <summary>A growth task by its id, open or not.</summary>
    public TaskObj? GetTaskObj(string id) => taskMap.GetValueOrDefault(id);

    /// <summary>Whether a task is still to be done.</summary>
    public bool IsGrowTaskCanReceive(string taskID) => GetTaskObj(taskID)?.m_fn is TASK_TYPE_FN.CAN_RECEIVE or TASK_TYPE_FN.DOING;

    /// <summary>Whether an open task needs nothing more than time.</summary>
    public bool CheckTaskIsDoing(string taskId) =>
        Player.ContainsKey($"{Open}.{taskId}") && GetTaskObj(taskId) is { } task && IsUnderWay(task);

    /// <summary>How many tasks the server has open, known here or not.</summary>
    public int GetGrowTaskCount() => Player.GetSubJsonTree(Open)?.Count ?? 0;

    /// <summary>The tasks of a kind that are still to be done, without the recommended one.</summary>
    public List<TaskObj> GetGrowTaskListByKind(int kind) =>
        GetGrowTaskList().FindAll(task => (int)task.kind == kind && task != m_curTask && task.m_fn != TASK_TYPE_FN.CAN_OVER);

    /// <summary>The tasks whose rewards wait.</summary>
    public List<TaskObj> GetAllCanFinishedGrowTasks(bool isEliminateRecommendTask) =>
        GetGrowTaskList().FindAll(task => task.m_fn == TASK_TYPE_FN.CAN_OVER && !(isEliminateRecommendTask && task == m_curTask));

    /// <summary>Claims a reward.</summary>
    public void GetTaskReward(int type, string id, UIEventCallback? cb, Action? refused = null) =>
        Ask("TaskAction.getTaskRewardH5", JsonTree.Create("type", type, "id", id), info =>
        {
            UIMgr.instance.PlayClaim();
            if (type == TASK_TYPE.MAIN_TASK)
                Player.SetString(Story, info.GetString("main_task"), true);
            // The last task leaves none open.
            else if (!info.IsSubJsonTree("grow_task"))
                Player.SetSubJsonTree(Open, null, true);
            Guide.SetHandleState("task.grow." + id, false);
            Gear.AddEquipsToEquipBagData(info.GetSubJsonTree("equip_list"));
            if (GetTaskObj(info.GetString("task_id")) is { } task)
                CompleteTask(task);
            else
                GuideManager.Tell("TaskOver", id);
            cb?.Invoke(info);
            PlayerEvents.FireEvent(CommonEventName.Show_MainUI_Task_Arrow, JsonTree.Create("isShow", true));
        }, refused);

    /// <summary>What is done of a task and how much it asks for.</summary>
    public (int Current, int Aim) CheckGrowTaskProgress(TaskObj task)
    {
        var (type, target, grade, aim) = (task.type, task.target, task.targetState, task.targetNum);
        var (current, wanted) = type switch
        {
            TASK_SUB_TYPE.PASS_FB => (Features.IsPassLevel(target) ? 1 : 0, aim),
            TASK_SUB_TYPE.BUILDING or TASK_SUB_TYPE.BUILDING_UPGRADE => (City.GetBuildNumOfLv(target, grade), aim),
            TASK_SUB_TYPE.GET_HERO or TASK_SUB_TYPE.GET_HERO_2 => (Heroes.IsOwnHero(target) ? 1 : 0, aim),
            TASK_SUB_TYPE.HERO_NUM => (Heroes.ownHerosCount, aim),
            TASK_SUB_TYPE.WEAR_EQUIPMENT => (Heroes.HeroEquipMilitaryNum(), aim),
            TASK_SUB_TYPE.RANK_UPGRADE => (Heroes.GetHeroNumByMilitary(grade), aim),
            TASK_SUB_TYPE.HERO_UP_STAR => (Heroes.GetHeroNumByStar(grade), aim),
            TASK_SUB_TYPE.HERO_UP_LV => (Heroes.GetHeroNumByLv(grade), aim),
            TASK_SUB_TYPE.HERO_SKILL => (Heroes.GetHeroNumBySkill(grade), aim),
            TASK_SUB_TYPE.LORD_EQ_LV => (City.GetLordEquipNumByLv(grade), aim),
            TASK_SUB_TYPE.LORD_EQ_QUALITY => (City.GetAllLordEquipNumByQuality(grade), aim),
            TASK_SUB_TYPE.LORD_LV => (Lord.level, grade),
            TASK_SUB_TYPE.INSTITUTE_LV => (City.GetTechCountsByLv(grade), grade),
            TASK_SUB_TYPE.TECH_LV or TASK_SUB_TYPE.FIRST_TECH_LV =>
                (Math.Max(0, Player.GetInt("techView.tech." + target) - (City.TechOnUpgrade(target) ? 1 : 0)), grade),
            TASK_SUB_TYPE.TALENT_LV => (Player.GetInt("genius." + target), grade),
            TASK_SUB_TYPE.TRAINING_SOLIDER or TASK_SUB_TYPE.Collection_Res or TASK_SUB_TYPE.Train_Trap or TASK_SUB_TYPE.MONSTER_NUM
                or TASK_SUB_TYPE.LAIR_LV or TASK_SUB_TYPE.LAIR_NUM => (GetGrowTaskProcessValue(type, target), aim),
            TASK_SUB_TYPE.CHILD_NAME => (Lovers.CheckChildName() ? 1 : 0, 1),
            TASK_SUB_TYPE.CHILD_LV => (Lovers.CheckChildLv(grade), aim),
            TASK_SUB_TYPE.MONSTER_LV => (GetGrowTaskProcessValue(type, $"{grade}"), aim),
            _ => (GetGrowTaskProcessValue(type), aim),
        };
        return (Math.Min(current, wanted), wanted);
    }

    void OnProgress(XEvent e) => UpdateTask();

    void UpdateTask()
    {
        var open = GetGrowTaskList();
        if (open.Count < GetGrowTaskCount())
            GlobalManager.LogError($"The table doesn't know all open tasks: {Player.GetSubJsonTree(Open)}");
        foreach (var task in open)
        {
            var (current, aim) = CheckGrowTaskProgress(task);
            task.m_fn = current < aim ? TASK_TYPE_FN.DOING : TASK_TYPE_FN.CAN_OVER;
            Guide.SetHandleState("task.grow." + task.m_id, task.m_fn == TASK_TYPE_FN.CAN_OVER);
        }
        m_curTask = Recommend(open.FindAll(static task => task.isFirst)) ?? Recommend(open.FindAll(static task => !task.isFirst));
        UpdateStory();
        PlayerEvents.FireEvent("task_update");
    }

    /// <summary>
    /// The first task that the player can do something about; a newcomer does one after the other. While one building or technology
    /// is under way, another of the kind would have to wait for it. What is too soon stands back.
    /// </summary>
    TaskObj? Recommend(List<TaskObj> tasks)
    {
        if (City.GetBuildLv(EnumBuildName.Castle) < 3)
            return tasks.FirstOrDefault();
        HashSet<TASK_KIND> busy = [];
        foreach (var task in tasks)
            if (task.m_fn == TASK_TYPE_FN.CAN_OVER || !busy.Contains(task.kind) && !IsUnderWay(task) && TaskManager.IsPossible(task))
                return task;
            else if (IsUnderWay(task))
                busy.Add(task.kind);
        return tasks.FirstOrDefault();
    }

    bool IsUnderWay(TaskObj task) => task.kind switch
    {
        TASK_KIND.BUILDING => City.IsBuilding(task.target),
        TASK_KIND.INSTITUTE => City.TechOnUpgrade(task.target),
        _ => false,
    };

    /// <summary>Some castles come with an offer.</summary>
    static void CompleteTask(TaskObj task)
    {
        if (task.getState)
            return;
        (task.m_fn, task.getState) = (TASK_TYPE_FN.COMPLETE, true);
        if (task.target == EnumBuildName.Castle
            && s_offers.FirstOrDefault(offer =>
                ConfigManager.rules.GetIntList(offer.Levels).Contains(task.targetState)).Feature is { } feature)
            UIFunctionButton.OpenWindow(feature, null);
        GuideManager.Tell("TaskOver", task.m_id);
    }

    /// <summary>The server counts this too.</summary>
    void OnAutoJoin(XEvent e)
    {
        if (WorldMap.IsOpenMassAutoJoin())
            SetGrowTaskProcessValue(TASK_SUB_TYPE.OPNE_AUTO_JOIN_MASS_SET, 1);
    }
}

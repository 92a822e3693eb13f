namespace Crownmere;

/// <summary>Takes the player to where a task is done, and points at what to tap there.</summary>
public sealed partial class TaskManager
{
    /// <summary>Up to this castle level the player is shown the way to the world map; later its search opens by itself.</summary>
    const int LedToWorld = 8;

    /// <summary>The castle level up to which he is also led there before he calls a rally, when no rule says so.</summary>
    const int LedToRally = 16;

    /// <summary>The world's button has to be there again when a screen above it has closed.</summary>
    const float ClosingSeconds = 0.2f;

    public static TaskManager instance { get; } = new();

    /// <summary>The task that led the player last; screens on the way point at their part of it.</summary>
    public TaskObj? waitTask { get; set; }

    /// <summary>Whether the player has been led to the city by a task that asks for a higher building of a kind.</summary>
    public bool IsTaskFor(string kind) => waitTask is { type: TASK_SUB_TYPE.BUILDING_UPGRADE } task && task.target == kind;

    /// <summary>Points at a button of a building's menu if the task needs it.</summary>
    /// <param name="use">What the button is for.</param>
    public void PointAtMenuButton(string idu, string use, GameObject button)
    {
        if (waitTask is { } task && City.GetBuildByIdu(idu) is { } building && IsDoneBy(task, use, building))
            ArrowManager.ShowArrowAtObj(button);
    }

    /// <summary>Claims a task that is done, and leads to any other.</summary>
    public void DoTask(TaskObj task)
    {
        if (task.m_taskType == TASK_TYPE.MAIN_TASK)
        {
            GoOn(task);
            return;
        }
        var (current, aim) = Tasks.CheckGrowTaskProgress(task);
        if (current < aim)
        {
            JumpGrowTask(task);
            return;
        }
        waitTask = null;
        // A quick second tap finds the reward gone.
        if (task.m_fn != TASK_TYPE_FN.COMPLETE)
            Tasks.GetTaskReward(task.m_taskType, task.m_id, null);
    }

    /// <summary>The task of the story for which somebody has something to say now.</summary>
    public static TaskObj? GetNcpCurTask(int npcId) => Tasks.mainTaskObj is { } task && npcId == task.Speaker ? task : null; // sic

    /// <summary>Leads to where a growth task is done.</summary>
    public void JumpGrowTask(TaskObj task)
    {
        waitTask = task;
        if (s_growth.TryGetValue(task.type, out var go))
            go(task);
        else
            Lead((Deed)task.type);
    }

    /// <summary>Leads to where a kind of daily task is done.</summary>
    public void JumpDailyTask(TASK_SUB_TYPE type) => Lead(DeedNumbers.Daily.DeedOf((int)type));

    /// <summary>Whether a deed is done somewhere. New days come by themselves, wherever the player is.</summary>
    public static bool HasPlace(Deed deed) => s_game.ContainsKey(deed) || s_ways.ContainsKey(deed);

    /// <summary>Whether the player can do something of a kind by now, and has something left to do.</summary>
    public static bool IsPossible(Deed deed) => (!s_doors.TryGetValue(deed, out var door) || Features.CheckFeatureIsUnlock(door))
        && (!s_chances.TryGetValue(deed, out var hasChance) || hasChance());

    /// <summary>Whether the player can do a growth task by now. Soldiers also need barracks that train them.</summary>
    public static bool IsPossible(TaskObj task) => IsPossible((Deed)task.type) && (task.type != TASK_SUB_TYPE.TRAINING_SOLIDER
        || City.GetBuildListInfoById(Soldiers.GetBuildingIDBySoldierID(task.target))
            .Exists(barracks => IsDoneBy(task, UICityMenu.CityMenuData.TYPE_TRAIN_SOLDIER, barracks)));

    /// <summary>Leads to where a deed is done. Tasks of all kinds use it.</summary>
    /// <param name="leave">Closes what shows the task; it stays open while it is too soon for the deed.</param>
    /// <param name="good">Which good to gather.</param>
    /// <param name="level">The level of what the map is searched for; 0 for what suits the player.</param>
    public static void Lead(Deed deed, Action? leave = null, string? good = null, int level = 0)
    {
        if (s_doors.TryGetValue(deed, out var door) && !Features.CheckFeatureIsUnlock(door))
        {
            Features.ShowUnlockTip(door, false);
            return;
        }
        Leave(leave);
        if (s_game.TryGetValue(deed, out var game))
            UIWorldMap.openSearchRes(game, level, good);
        else if (s_ways.TryGetValue(deed, out var go))
            go();
    }

    /// <summary>Closes what shows a task, and the calendar from which the player may have come: they would hide where he is led.</summary>
    public static void Leave(Action? close)
    {
        close?.Invoke();
        UIMgr.instance.CloseUI("ActivityDateUI");
    }

    /// <summary>Tasks of the story are given and rewarded by people.</summary>
    void GoOn(TaskObj task)
    {
        if (task.m_fn == TASK_TYPE_FN.DOING)
        {
            JumpGrowTask(task);
            return;
        }
        waitTask = null;
        UINpcDlg.Show(task.Speaker);
    }

    /// <summary>Whether a button in the menu of a building is the one that a task needs.</summary>
    static bool IsDoneBy(TaskObj task, string use, JsonTree building) => (use, task.type) switch
    {
        (UICityMenu.CityMenuData.TYPE_UPGRADE, TASK_SUB_TYPE.BUILDING_UPGRADE) => task.target == building.GetString("build_id"),
        (UICityMenu.CityMenuData.TYPE_TRAIN_SOLDIER, TASK_SUB_TYPE.TRAINING_SOLIDER) =>
            ZemCityController.GetSoldierIsPuduceByTroop(task.target, building.GetString("build_id"), building.GetInt("build_lv")),
        (UICityMenu.CityMenuData.TYPE_RESEARCH, TASK_SUB_TYPE.TECH_LV or TASK_SUB_TYPE.FIRST_TECH_LV or TASK_SUB_TYPE.INSTITUTE_LV) => true,
        (UICityMenu.CityMenuData.TYPE_CURE_SOLDIER, TASK_SUB_TYPE.CURE_SOLDIER) => true,
        _ => false,
    };
}

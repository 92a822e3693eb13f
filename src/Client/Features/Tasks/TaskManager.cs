namespace Crownmere;

/// <summary>Takes the player to where a task is done, and points at what to tap there.</summary>
public sealed class TaskManager
{
    public static TaskManager instance { get; } = new();

    /// <summary>The task that led the player last; screens on the way point at their part of it.</summary>
    public TaskObj? waitTask { get; set; }

    static GameObject Actor => GlobalManager.main_actor;

    static ZemCityController City => Actor.GetZemCityController();

    /// <summary>Lets the city point at what a task needs.</summary>
    internal static void ConnectCity()
    {
        UILinks.RemoveArrow = ArrowManager.RemoveArrow;
        (CityLinks.PointAt, CityLinks.NameForGuide) = (ArrowManager.ShowArrowByBuildIds, GuideActionManager.ForceAddClickRect);
        CityLinks.IsTaskFor = static kind => instance.waitTask is { type: TASK_SUB_TYPE.BUILDING_UPGRADE } task && task.target == kind;
        CityLinks.DropTask = static () => instance.waitTask = null;
        CityLinks.NameMenuButton = static (idu, use, button) =>
        {
            if (instance.waitTask is { } task && City.GetBuildByIdu(idu) is { } building && IsDoneBy(task, use, building))
                ArrowManager.ShowArrowAtObj(button);
        };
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

    /// <summary>Claims a task that is done, and leads to any other.</summary>
    public void DoTask(TaskObj task)
    {
        var (current, aim) = Actor.GetTaskController().CheckGrowTaskProgress(task);
        if (current < aim)
        {
            JumpGrowTask(task);
            return;
        }
        waitTask = null;
        Actor.GetTaskController().GetTaskReward(task.m_taskType, task.m_id, null);
    }

    public void JumpGrowTask(TaskObj task)
    {
        waitTask = task;
        switch (task.type)
        {
            case TASK_SUB_TYPE.BUILDING or TASK_SUB_TYPE.BUILDING_UPGRADE:
                GoBuild(task);
                break;
            case TASK_SUB_TYPE.TRAINING_SOLIDER:
                GoTo(City.GetBuildIduById(Actor.GetSoldierController().GetBuildingIDBySoldierID(task.target)));
                break;
            case TASK_SUB_TYPE.GET_HERO or TASK_SUB_TYPE.HERO_NUM:
                GoTo(City.GetBuildIduById(EnumBuildName.Tavern));
                break;
            case TASK_SUB_TYPE.INSTITUTE_LV or TASK_SUB_TYPE.TECH_LV or TASK_SUB_TYPE.FIRST_TECH_LV:
                GoTo(City.FindBuild(EnumBuildName.Institute, City.GetBuildIduById(EnumBuildName.Institute) == ""));
                break;
            case TASK_SUB_TYPE.CURE_SOLDIER:
                City.FindBuildingById(EnumBuildName.Hospital);
                break;
            case TASK_SUB_TYPE.Train_Trap:
                GoTo(City.GetBuildIduById(EnumBuildName.Door));
                break;
            case TASK_SUB_TYPE.LORD_LV:
                UIFunctionButton.OpenWindow("LORD", null);
                break;
            case TASK_SUB_TYPE.PASS_FB:
                GoTo(City.GetBuildIduById(EnumBuildName.PORTAL));
                break;
            default:
                PointAtWorld();
                break;
        }
    }

    /// <summary>Leads to where a kind of daily task is done.</summary>
    public void JumpDailyTask(TASK_SUB_TYPE type)
    {
        var kind = type switch
        {
            TASK_SUB_TYPE.PASS_FB => EnumBuildName.PORTAL,
            TASK_SUB_TYPE.HAVREST => EnumBuildName.Wood_plant,
            TASK_SUB_TYPE.TRAINING_SOLIDER => EnumBuildName.Camp_infantry,
            TASK_SUB_TYPE.TAVERN_LOTTERY => EnumBuildName.Tavern,
            _ => "",
        };
        if (kind != "")
            GoTo(City.FindBuild(kind, false));
        else
            PointAtWorld();
    }

    /// <summary>To the free plot for a building that is missing, else to the first one whose level is too low.</summary>
    static void GoBuild(TaskObj task)
    {
        var own = City.GetBuildListInfoById(task.target);
        var low = own.FirstOrDefault(building => building.GetInt("build_lv") < task.targetState);
        if (own.Count < task.targetNum)
            task.buildingIdu = City.FindBuild(task.target, true);
        var idu = own.Count < task.targetNum ? task.buildingIdu : low?.GetString("build_idu") ?? "";
        if (idu == "")
            UIMgr.instance.ShowMessage("msg_no_empty");
        else
            GoTo(idu);
    }

    static void GoTo(string idu)
    {
        if (idu != "")
            UIMainCity.MoveToBuildIdu(idu, () => ArrowManager.ShowArrowByBuildIds(idu));
    }

    static void PointAtWorld() => Actor.GetEventController().FireEvent(CommonEventName.Show_MainUI_Btn_Arrow,
        JsonTree.Create("targetId", "World", "dir", ArrowDirection.BUTTOM));
}

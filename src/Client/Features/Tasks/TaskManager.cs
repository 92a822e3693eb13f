namespace Crownmere;

/// <summary>Takes the player to where a task is done, and points at what to tap there.</summary>
public sealed class TaskManager
{
    /// <summary>Where things are done, by the kind of building.</summary>
    static readonly Dictionary<TASK_SUB_TYPE, string> s_buildings = new()
    {
        [TASK_SUB_TYPE.PASS_FB] = EnumBuildName.PORTAL, [TASK_SUB_TYPE.HAVREST] = EnumBuildName.Wood_plant,
        [TASK_SUB_TYPE.BUILDING_UPGRADE] = EnumBuildName.Castle, [TASK_SUB_TYPE.TRAINING_SOLIDER] = EnumBuildName.Camp_infantry,
        [TASK_SUB_TYPE.GET_HERO] = EnumBuildName.Tavern, [TASK_SUB_TYPE.HERO_NUM] = EnumBuildName.Tavern,
        [TASK_SUB_TYPE.TAVERN_LOTTERY] = EnumBuildName.Tavern, [TASK_SUB_TYPE.TECH_LV] = EnumBuildName.Institute,
        [TASK_SUB_TYPE.Train_Trap] = EnumBuildName.Door,
    };

    /// <summary>The same for what is done on a screen.</summary>
    static readonly Dictionary<TASK_SUB_TYPE, Action> s_screens = new()
    {
        [TASK_SUB_TYPE.UNION_CHAT] = static () =>
        {
            Chat.chat_channel = ChatType.Union;
            UIChat.Show("");
        },
        [TASK_SUB_TYPE.WEAR_EQUIPMENT] = static () => UIAllHeroList.Show(""),
        [TASK_SUB_TYPE.RANK_UPGRADE] = static () => UIAllHeroList.Show(""),
        [TASK_SUB_TYPE.HERO_UP_STAR] = static () => UIAllHeroList.Show(""),
        [TASK_SUB_TYPE.HERO_UP_LV] = static () => UIAllHeroList.Show(""),
        [TASK_SUB_TYPE.HERO_SKILL] = static () => UIAllHeroList.Show(""),
        [TASK_SUB_TYPE.LORD_EQ_LV] = UIForgeBuildingEntry.Show,
        [TASK_SUB_TYPE.LORD_EQ_QUALITY] = UIForgeBuildingEntry.Show,
        [TASK_SUB_TYPE.PVP_PK] = static () => UIArenaNew.Show(ArenaController.Arena),
        [TASK_SUB_TYPE.ENTER_PVP_PK] = static () => UIArenaNew.Show(ArenaController.Arena),
        [TASK_SUB_TYPE.ENTER_DUP] = static () => UIArenaNew.Show(ArenaController.Arena),
        [TASK_SUB_TYPE.UNION_MEMBER] = static () =>
        {
            if (!Features.CheckFeatureIsUnlock("UNION"))
                UIMgr.instance.ShowMessage("clan_unlock");
            else if (Alliance.isJoinUnion)
                UIStrongestUnionHelpFunction.Show();
            else
                UIStrongestUnionJoin.Show(false);
        },
        [TASK_SUB_TYPE.UNION_TECHNOLOG] = UIStrongestUnionTech.Show,
        [TASK_SUB_TYPE.ONLINE_REWARD] = UIStoredValueNew.Show,
        [TASK_SUB_TYPE.Change_Name] = static () => UIStrongestUnionChangeName.Show("changeName", "CN1"),
        [TASK_SUB_TYPE.GIRL_LOVE] = static () => Doors.Open("UILover"),
        [TASK_SUB_TYPE.LOVER_GAME] = static () => Doors.Open("UILover"),
        [TASK_SUB_TYPE.CHILD_NAME] = static () => Doors.Open("UILoverChild"),
        [TASK_SUB_TYPE.CHILD_LV] = static () => Doors.Open("UILoverChild"),
        [TASK_SUB_TYPE.RESG_R] = static () => UICastleBuildingIncrease.Show(6),
        [TASK_SUB_TYPE.JOIN_MASS] = UIStrongestUnionWarInfo.ShowOwn,
        [TASK_SUB_TYPE.AUTO_JOIN_MASS] = UIMassAutoJoinSet.Show,
        [TASK_SUB_TYPE.ESSENCE] = UIAlchemy.Show,
        [TASK_SUB_TYPE.DIG_TREASURE] = static () => Doors.Open("UIDigTreasure", "1"),
    };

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

    public void JumpGrowTask(TaskObj task)
    {
        waitTask = task;
        switch (task.type)
        {
            case TASK_SUB_TYPE.BUILDING or TASK_SUB_TYPE.BUILDING_UPGRADE:
                GoBuild(task);
                break;
            case TASK_SUB_TYPE.TRAINING_SOLIDER:
                GoTo(City.GetBuildIduById(Soldiers.GetBuildingIDBySoldierID(task.target)));
                break;
            case TASK_SUB_TYPE.INSTITUTE_LV or TASK_SUB_TYPE.TECH_LV or TASK_SUB_TYPE.FIRST_TECH_LV:
                GoResearch(task);
                break;
            case TASK_SUB_TYPE.CURE_SOLDIER:
                City.FindBuildingById(EnumBuildName.Hospital);
                break;
            case TASK_SUB_TYPE.LORD_LV:
                UIFunctionButton.OpenWindow("LORD", null);
                break;
            case TASK_SUB_TYPE.TALENT_LV:
                UILordTech.Show(task.target);
                break;
            default:
                JumpDailyTask(task.type);
                break;
        }
    }

    /// <summary>Leads to where a kind of daily task is done.</summary>
    public void JumpDailyTask(TASK_SUB_TYPE type)
    {
        if (s_buildings.TryGetValue(type, out var kind))
            GoTo(City.FindBuild(kind, false));
        else if (s_screens.TryGetValue(type, out var open))
            open();
        else
            PointAtWorld();
    }

    /// <summary>To the institute and there to the technology; to a place for an institute when there is none.</summary>
    static void GoResearch(TaskObj task)
    {
        var idu = City.GetBuildIduById(EnumBuildName.Institute);
        if (idu == "")
        {
            GoTo(City.FindBuild(EnumBuildName.Institute, true));
            return;
        }
        UIMainCity.MoveToBuildIdu(idu, () =>
        {
            var data = ZemCityController.FindInstituteTechData(task.target);
            if (task.type == TASK_SUB_TYPE.FIRST_TECH_LV || data.IsEmpty())
                UIInstituteTech.Show(idu, task.target);
            else
                UITechnologyTechItem.Show(data.GetInt("tech_type"), task.target, data.GetSubJsonTree(task.target), idu);
        });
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
            ZemCityController.LeadTo(idu);
    }

    static void PointAtWorld() => PlayerEvents.FireEvent(CommonEventName.Show_MainUI_Btn_Arrow,
        JsonTree.Create("targetId", "World", "dir", ArrowDirection.BUTTOM));
}

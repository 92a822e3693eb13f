namespace Crownmere;

/// <remarks>When the arrow points at something of this screen: early on at the present task, and at work that has just begun.</remarks>
public sealed partial class UIMain
{
    const int TaskArrowBelow = 3, QueueArrowUpTo = 9;

    readonly HashSet<string> m_doTaskMap = [];

    public override void SmartUpdate() => CheckShowArrow(true);

    void CheckShowArrow(XEvent e) => CheckShowArrow(e.ps.GetBool("isShow", true));

    void CheckShowArrow(bool isShow)
    {
        // The newcomer's guide has the arrow for itself.
        if (isShow && GuideManager.IsGuiding)
            return;
        var isHere = ArrowManager.GetNameArrowShow() == ArrowManager.TASK_BTN_NAME;
        var isWanted = isShow && City.castleLevel < TaskArrowBelow && IsNeedShowArrow()
            && (isHere || ArrowManager.GetNameArrowShow() is null);
        if (isWanted && !isHere)
            ArrowManager.ShowArrowAtObj(xSubObject("task"));
        else if (!isWanted && isHere)
            ArrowManager.RemoveArrow();
    }

    /// <summary>Whether the player should turn to his task now, not wait for what it has begun.</summary>
    bool IsNeedShowArrow()
    {
        if (m_uiState != CityView || UIMgr.instance.alreadyShowPanel() || Tasks.m_curTask is not { } task)
            return false;
        if (task.type != TASK_SUB_TYPE.BUILDING_UPGRADE || task.m_fn != TASK_TYPE_FN.DOING)
            return true;
        var idu = City.GetBuildIduById(task.target);
        if (!City.BuildingCanFreeBuild(idu))
            return !City.BuildOnUpgrade(task.target);
        if (m_doTaskMap.Add(task.m_id))
            TaskManager.instance.DoTask(task);
        return false;
    }

    /// <summary>Passes the wish of a row of work on to the row, if the player still needs such help.</summary>
    void CheckShowArrowQueue(XEvent e)
    {
        var kind = e.ps.GetInt("type");
        if (!e.ps.GetBool("isShow"))
        {
            if (ArrowManager.GetNameArrowShow() == ArrowManager.QUEUE_BTN && ArrowManager.GetArrowExtJsonTree()?.GetInt("type") == kind)
                ArrowManager.RemoveArrow();
            return;
        }
        if (GuideManager.IsGuiding || City.castleLevel > QueueArrowUpTo || m_uiState != CityView || UIMgr.instance.alreadyShowPanel())
            return;
        if (kind == (int)XQueueItemBase.QueueItemType.Building && ZemCityController.BuildOnUpgrade(City.BuildingQueue))
            Point(JsonTree.Create("type", kind, "isShow", true, "idu", City.BuildingQueue!.GetString("build_idu")));
        else if (kind == (int)XQueueItemBase.QueueItemType.Tech && City.FindInstitute() is { } institute
            && institute.GetInt("buildCfg.end_time") > Now)
            Point(JsonTree.Create("type", kind, "techId", institute.GetString("buildCfg.tech_id")));

        static void Point(JsonTree at) => PlayerEvents.FireEvent(CommonEventName.Show_Queue_Item_Arrow, at);
    }

    /// <summary>Points at any element by its name or path.</summary>
    void ShowArrowToTarget(XEvent e) => ArrowManager.ShowArrowIn(gameObject, e.ps);
}

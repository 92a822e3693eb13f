namespace Crownmere;

/// <remarks>The end of a build: when its time is over, for free a little earlier, or at once for diamonds or items.</remarks>
public sealed partial class ZemCityController
{
    public const string TIMER_FREE_BUILD = "TIMER_FREE_BUILD";

    const string NotYet = "msg_code_434";

    /// <summary>
    /// The buildings whose last build is known to be done. The clock, a tap and each ally's help that is heard of late may all ask for its
    /// end, and its queue may have other work by then.
    /// </summary>
    readonly HashSet<string> m_doneBuilds = [];

    /// <summary>Finishes a build when its time is over, whatever its queue does by then.</summary>
    public void SetTiemrFreeBuilding(string build_idu, int endTime) // sic
    {
        TimerMgr.instance.SetEndTimeTimer(this, TIMER_FREE_BUILD + build_idu, endTime, () => FreeBuildBuilding(build_idu));
        if (endTime <= Now)
            FreeBuildBuilding(build_idu);
    }

    /// <summary>Finishes a build that needs no more time than the player has for free.</summary>
    public void FreeBuildBuilding(string build_idu, UIEventCallback? cb = null)
    {
        Ask("BuildingAction.freeBuild", JsonTree.Create("build_idu", build_idu, "queue", GetBuildQueue(build_idu)), (error, data) =>
        {
            if (error == NotYet)
            {
                // The clocks differ a little. At least a second must pass, or the question would come again and again.
                MoveBuildEnd(build_idu, Math.Max(data.GetInt("info.end_time"), Now + 1));
                SetBuildQueueLog(GetBuildQueueData(build_idu), "BuildingAction.freeBuild1");
            }
            if (error != HttpController.Ok)
                return;
            if (m_doneBuilds.Contains(build_idu))
            {
                cb?.Invoke(data);
                return;
            }
            var kind = GetBuildByIdu(build_idu)?.GetString("build_id") ?? "";
            TakeBuilding(JsonTree.Create("build_idu", build_idu, "build_id", kind, "build_lv", data.GetInt("lv"), "start_time", Now));
            Leave(build_idu);
            SetBuildQueueLog(GetBuildQueueData(build_idu), "BuildingAction.freeBuild2");
            EndBuild(build_idu);
            ArrowManager.RemoveArrow();
            cb?.Invoke(data);
            GuideManager.Tell("BuildComplete", kind);
            TellEnd(build_idu, (int)enItemType.BUILD_SPEED_UP, Now);
            PlayerEvents.FireEvent(CommonEventName.Show_MainUI_Task_Arrow, JsonTree.Create("isShow", true));
        });
    }

    /// <summary>Finishes a running build at once, or buys the next level outright.</summary>
    /// <param name="type">1 to pay with diamonds, 2 with speed-up items.</param>
    public void BuildingDiamondBuild(string build_idu, int type, UIEventCallback? cb)
    {
        var isRunning = BuildingIsInQueue(build_idu);
        var queue = isRunning ? GetBuildQueue(build_idu) : GetIdleBuildingQueue();
        if (queue <= 0)
            return;
        var request = JsonTree.Create("build_idu", build_idu, "quick", 0, "queue", queue, "type", type);
        Ask("BuildingAction.immediatelyBuildingUpgrade", request, info =>
        {
            TakeBuilding(info.GetSubJsonTree("building"));
            if (isRunning)
            {
                Leave(build_idu);
                SetBuildQueueLog(GetBuildQueueData(build_idu), "BuildingAction.immediatelyBuildingUpgrade");
            }
            else
                CountLevel(info.GetTree("building"));
            cb?.Invoke(info);
            // An upgrade that takes its time has already told when it began.
            if (build_idu == CastlePlace && !isRunning)
                FireCastleUpgrade(info.GetInt("building.build_lv"));
            if (build_idu == CastlePlace)
                FunnelManager.BuildUpLv(EnumBuildName.Castle, info.GetInt("building.build_lv"));
            EndBuild(build_idu);
            TakeUpgradeRewards(info);
        });
    }

    static void CountLevel(JsonTree building)
    {
        if (LevelRules.IsProgress(building))
            Tasks.Count(Deed.BuildingLevel, 1);
    }

    /// <summary>Withdraws the pleas for help with builds that have ended.</summary>
    public void CheckBuildUpgradeOver()
    {
        foreach (var queue in BuildingQueueList.Values.OfType<JsonTree>().Where(static queue => !BuildOnUpgrade(queue)))
            if (!BuildingIsInQueue(queue.GetString("build_idu")))
                RemoveUnionHelp(BuildHelp, queue.GetString("build_idu"));
    }

    /// <summary>The builders have done their work, and their queue is free unless it has other work already.</summary>
    void Leave(string idu)
    {
        m_doneBuilds.Add(idu);
        TimerMgr.instance.RemoveTimer(TIMER_FREE_BUILD + idu);
        if (BuildingIsInQueue(idu))
            SetBuildingQueueTime(GetBuildQueue(idu), Now);
    }

    void EndBuild(string idu)
    {
        RemoveUnionHelp(BuildHelp, idu);
        GlobalManager.eventService.FireEvent("MapBlockEvent", JsonTree.Create("build_idu", idu));
        ScreenEvents.FireEvent(EVENT_BUILD_COMPLETE, JsonTree.Create("idu", idu));
    }

    void TellCastleUpgrade(int level)
    {
        FireCastleUpgrade(level);
        if (level == 2)
            PlayerEvents.FireEvent(CommonEventName.Show_MainUI_Queue_View, JsonTree.Create("isShow", true));
        FunnelManager.BuildUpLv(EnumBuildName.Castle, level);
    }

    void FireCastleUpgrade(int level)
    {
        PlayerEvents.FireEvent("role_level_up", JsonTree.Create("level", level));
        if (level == 3)
            GuideManager.Tell("BuildStartUpgrade", "B1_3");
        else if (level == 4)
            PlayerEvents.FireEvent("tutorial_completed", JsonTree.Create("level", level));
    }

    /// <summary>A new level of the castle brings gifts, and now and then the question how the player likes the game.</summary>
    static void TakeUpgradeRewards(JsonTree info)
    {
        if (info.GetBool("show_star"))
            UIPingFen.Show();
        if (ZemItemController.GainsOf(info.GetSubJsonTreeList("cityUpReward")) is { Count: > 0 } gifts)
            UICompensation.ShowQueue(UICompensation.CompensationType.castleUpgrade, "bonus_castle_up", "castle_up_tips", "s_ok", gifts);
    }
}

namespace Crownmere;

/// <remarks>Building, upgrading and harvesting.</remarks>
public sealed partial class ZemCityController
{
    /// <summary>Builds on a free place, when a queue is free.</summary>
    /// <param name="index">The place.</param>
    public void AddBuilding(string build_id, string index, UIEventCallback? cb)
    {
        var queue = GetIdleBuildingQueue();
        if (queue <= 0)
            return;
        Ask("BuildingAction.add", JsonTree.Create("index", index, "build_id", build_id, "quick", 0, "queue", queue), info =>
        {
            var building = info.GetSubJsonTree("building") ?? new();
            var end = building.GetInt("time");
            if (end < Now)
                end = Now + (GetBuildingCfg(build_id, building.GetInt("build_lv", 1))?.GetInt("need_time") ?? 0);
            BeginBuild(building, queue, end, "BuildingAction.add");
            cb?.Invoke(info);
            GuideManager.Tell("BuildComplete", build_id);
        });
    }

    /// <summary>Asks what the altar takes now, and how often.</summary>
    public void AltarView(UIEventCallback? cb) => Ask("BuildingAction.altarView", null, cb);

    /// <summary>Builds on a free place at once, for diamonds.</summary>
    public void SpeedUpgradeBuilding(string build_id, string build_idu, UIEventCallback? cb) =>
        Ask("BuildingAction.add", JsonTree.Create("build_id", build_id, "index", build_idu, "quick", 1), info =>
        {
            TakeBuilding(info.GetSubJsonTree("building"));
            ScreenEvents.FireEvent(EVENT_BUILD_COMPLETE, JsonTree.Create("idu", build_idu));
            cb?.Invoke(info);
        });

    /// <summary>Begins the next level of a building. Without a free queue the server refuses and says so.</summary>
    public void UpgradeBuilding(string buildingID, string buildingIdu, UIEventCallback? cb)
    {
        var queue = GetIdleBuildingQueue();
        Ask("BuildingAction.buildingUpgrade", JsonTree.Create("build_id", buildingID, "build_idu", buildingIdu, "queue", queue), info =>
        {
            var building = info.GetSubJsonTree("building") ?? new();
            SuggestAlliance();
            BeginBuild(building, queue, info.GetInt("end_time"), "BuildingAction.buildingUpgrade");
            CountLevel(building);
            cb?.Invoke(info);
            if (buildingIdu == CastlePlace)
                TellCastleUpgrade(building.GetInt("build_lv"));
            PointAtQueue(BuildWork, buildingIdu);
            TakeUpgradeRewards(info);
        });
    }

    /// <summary>Collects what buildings have produced.</summary>
    public void GetBuildingResource(List<int> build_list, UIEventCallback? cb) =>
        Ask("BuildingAction.win", JsonTree.Create("build_list", $"[{string.Join(',', build_list)}]"), info =>
        {
            Tasks.Count(Deed.Harvest, HarvestRules.Brought(info.GetTree("build_list_win")));
            var changes = new JsonTree();
            // Where a build goes on, the store begins to fill at its end.
            foreach (var idu in build_list.Where(idu => !BuildOnUpgrade(idu)))
            {
                // What has found no room in the warehouse is still there.
                changes[$"{Buildings}.{idu}.start_time"] = info.GetInt($"start_times.{idu}", Now);
                changes[$"{Buildings}.{idu}.{HarvestRules.Waiting}"] = null;
            }
            Player.UpdatePropertySet(changes);
            cb?.Invoke(info);
        });

    public void RemoveBuilding(string buildingID, string buildingIdu, UIEventCallback? cb) =>
        Ask("BuildingAction.agreeDelet", JsonTree.Create("build_idu", buildingIdu, "build_id", buildingID), info => // sic
        {
            Set(Place(buildingIdu), null);
            RemoveUnionHelp(BuildHelp, buildingIdu);
            cb?.Invoke(info);
        });

    /// <summary>Notes that a build has begun: the building as it was until now, its queue busy, its end awaited.</summary>
    void BeginBuild(JsonTree building, int queue, int end, string action)
    {
        var idu = building.GetString("build_idu");
        var record = JsonTree.Create("time", end, "start_time", Now, "build_idu", idu, "queue", queue);
        if (GetBuildQueueData(queue)?.GetInt("queue_time") is > 0 and var hired)
            record["queue_time"] = hired;
        var changes = new JsonTree { [$"{Place(idu)}.start_time"] = Now, [$"{Queues}.{queue}"] = record };
        UpdateBuildingInfo(changes, building, need_reduce_lv: true);
        Player.UpdatePropertySet(changes);
        SetBuildQueueLog(record, action);
        m_doneBuilds.Remove(idu);
        SetTiemrFreeBuilding(idu, end);
    }

    void TakeBuilding(JsonTree? building)
    {
        var changes = new JsonTree();
        UpdateBuildingInfo(changes, building, need_reduce_lv: false);
        Player.UpdatePropertySet(changes);
    }

    void SuggestAlliance() => HelpJoinUnionFlag |= !Alliance.isJoinUnion;

    /// <summary>Points at the main screen's row for the work that has begun.</summary>
    void PointAtQueue(int row, string idu) => PlayerEvents.FireEvent(CommonEventName.Show_Main_Queue_Item_Arrow,
        JsonTree.Create("isShow", true, "type", row, "idu", idu));
}

namespace Crownmere;

/// <remarks>Cutting work short with items of the bag.</remarks>
public sealed partial class ZemCityController
{
    // The numbers of requests for kinds of work.
    const int BuildWork = 1;
    const int TrainWork = 2;
    const int SoldierUpgradeWork = 6;
    const int ResearchWork = 7;

    const int AllAtOnce = 2;

    public void AccelTrainSoldier(string item_id, int count, string build_idu, int type, XUIEventCallback? cb) =>
        Bag.UseSpeedItems(item_id, count, build_idu, info =>
        {
            SetTrainingEndTimeData(info.GetInt("extra.endTime"), build_idu);
            cb?.Callback(info);
        }, type);

    public void AccelUpgradeSoldier(string item_id, int count, string build_idu, int type, XUIEventCallback? cb) =>
        Bag.UseSpeedItems(item_id, count, build_idu, info =>
        {
            SetUpgradeEnd(build_idu, info.GetInt("extra.endTime"));
            cb?.Callback(info);
        }, type);

    /// <summary>Uses items on a build. When the rest is free then, the build ends at once.</summary>
    public void AccelBuildingUpgrade(string item_id, int count, string build_idu, int type, XUIEventCallback? cb) =>
        Bag.UseBuildingSpeedItems(build_idu, item_id, count, BuildWork, info =>
        {
            var end = info.GetInt("end_time");
            // It has just ended by itself, and all have heard of that.
            if (TryGetBuildOnUpgradeQueenData(build_idu) is null)
                cb?.Callback(info);
            else if (end > 0 && end - Now <= Lord.vip_free_time)
                FreeBuildBuilding(build_idu, _ => cb?.Callback(info));
            else
            {
                MoveBuildEnd(build_idu, end);
                cb?.Callback(info);
            }
            SetBuildQueueLog(GetBuildQueueData(build_idu), "buildUseItem");
        }, type);

    /// <summary>Uses items of a kind on work in a building: a few, or as many as the work needs (count 2).</summary>
    public void AccelUseSpeedItems(int type, int item_type, int count, string build_idu, UIEventCallback? cb)
    {
        var request = JsonTree.Create("type", type, "item_type", item_type, "count", count, "build_idu", build_idu);
        Ask("BuildingAction.useAllItem", request, info =>
        {
            var end = info.GetInt("end_time");
            switch (type)
            {
                case BuildWork: MoveBuildEnd(build_idu, end); break;
                case TrainWork: SetTrainingEndTimeData(end, build_idu); break;
                case SoldierUpgradeWork: SetUpgradeEnd(build_idu, end); break;
                case ResearchWork: UpdateInstituteData(end, build_idu, "useAllItem"); break;
            }
            cb?.Invoke(info);
            if (count == AllAtOnce)
                ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
        });
    }

    /// <summary>A bonus that has begun lets work end sooner. Whoever waits for an end waits for the new one.</summary>
    /// <param name="news">What the server has changed of the player's data.</param>
    internal void FollowWork(JsonTree news)
    {
        foreach (var (number, queue) in news.GetTree(Queues).Rows)
            if (queue.GetInt("time") is > 0 and var end)
            {
                var idu = Player.GetString($"{Queues}.{number}.build_idu");
                SetTiemrFreeBuilding(idu, end);
                TellEnd(idu, (int)enItemType.BUILD_SPEED_UP, end, isUsed: false);
            }
        foreach (var (idu, building) in news.GetTree("maincity.building_list").Rows)
            foreach (var (work, kind) in (ReadOnlySpan<(string, enItemType)>)[("end_time", enItemType.RESEARCHER_SPEED_UP),
                ("curetime", enItemType.HOSPITAL_SPEED_UP), ("train.time", enItemType.TRAIN_SPEED_UP),
                ("upgrade.time", enItemType.TRAIN_SPEED_UP), ("eq_f_t", enItemType.FORGE_SPEED)])
                if (building.GetInt(work) is > 0 and var end)
                {
                    if (kind == enItemType.FORGE_SPEED)
                        Gear.SetEquipForgeTimeToBuild(end);
                    TellEnd(kind == enItemType.FORGE_SPEED ? EquipController.ForgeWork : idu, (int)kind, end, isUsed: false);
                }
        if (news.GetInt(TrapBuild + ".end_time") is > 0 and var ready)
            TellEnd(TrapWork, (int)enItemType.TRAP_SPEED_UP, ready, isUsed: false);
    }

    /// <summary>Tells all who show some work that it ends sooner now.</summary>
    /// <param name="kind">The kind of items that are made for it.</param>
    /// <param name="isUsed">The player has done something for it. When the rest is free then, no more items are offered.</param>
    internal static void TellEnd(string idu, int kind, int end, bool isUsed = true) => UIMgr.instance.eventService
        .FireEvent(EVENT_BUILDING_USE_ITEM, JsonTree.Create("obj", idu, "type", kind, "time", end, "isUsed", isUsed));

    void MoveBuildEnd(string idu, int end)
    {
        UpdateBuildQueueData(end, idu);
        SetTiemrFreeBuilding(idu, end);
    }
}

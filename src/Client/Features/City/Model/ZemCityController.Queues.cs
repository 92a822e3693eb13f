namespace Crownmere;

/// <remarks>The two build queues: the city's own, and one that can be hired. A queue is busy until its "time".</remarks>
public sealed partial class ZemCityController
{
    public const int MAX_BUILD_QUEUE = 2;
    public const int BASE_BUILD_QUEUE = 1;

    const string Queues = "maincity.queue";

    public JsonTree BuildingQueueList => Player.GetSubJsonTree(Queues) ?? new();

    public JsonTree? BuildingQueue => GetBuildQueueData(BASE_BUILD_QUEUE);

    public int s_cur_can_ues_queue_count => IsQueueActive(GetBuildQueueData(MAX_BUILD_QUEUE)) ? MAX_BUILD_QUEUE : BASE_BUILD_QUEUE; // sic

    /// <summary>Builders whose hire has ended finish their work, and nobody else can be hired until then.</summary>
    public bool CanBuyBuildQueue => s_cur_can_ues_queue_count < MAX_BUILD_QUEUE && !BuildOnUpgrade(GetBuildQueueData(MAX_BUILD_QUEUE))
        && Features.CheckFeatureIsUnlock("BUILD_HIRE");

    public static bool BuildOnUpgrade(JsonTree? queue) => queue?.GetInt("time") > Now;

    /// <summary>Whether a queue is hired.</summary>
    public static bool IsQueueActive(JsonTree? queue) => queue?.GetInt("queue_time", -1) > Now;

    /// <summary>The number of a free queue; 0 when there is none.</summary>
    public int GetIdleBuildingQueue()
    {
        if (!BuildOnUpgrade(BuildingQueue))
            return BASE_BUILD_QUEUE;
        var hired = GetBuildQueueData(MAX_BUILD_QUEUE);
        return IsQueueActive(hired) && !BuildOnUpgrade(hired) ? MAX_BUILD_QUEUE : 0;
    }

    public JsonTree? GetBuildQueueData(int queue) => Player.GetSubJsonTree($"{Queues}.{queue}");

    /// <summary>The queue that built a building last, with its number in "queue". It may have been free for long.</summary>
    public JsonTree? GetBuildQueueData(string idu)
    {
        JsonTree? latest = null;
        foreach (var (number, value) in BuildingQueueList)
        {
            if (value is not JsonTree queue || queue.GetString("build_idu") != idu)
                continue;
            queue["queue"] = int.Parse(number);
            if (latest is null || queue.GetInt64("start_time") > latest.GetInt64("start_time"))
                latest = queue;
        }
        return latest;
    }

    public int GetBuildQueue(string idu) => GetBuildQueueData(idu)?.GetInt("queue") ?? 0;

    /// <summary>The queue in which a building is being built right now.</summary>
    public JsonTree? TryGetBuildOnUpgradeQueenData(string idu) => // sic
        idu != "" && GetBuildQueueData(idu) is { } queue && BuildOnUpgrade(queue) ? queue : null;

    public bool BuildOnUpgrade(int idu) => BuildingIsInQueue(idu.ToString());

    public bool BuildOnUpgrade(string build_id) => BuildingIsInQueue(GetBuildIduById(build_id));

    public bool BuildingIsInQueue(string idu) => TryGetBuildOnUpgradeQueenData(idu) is not null;

    /// <summary>Whether any building of a kind is being built.</summary>
    public bool IsBuilding(string bid) => OfKind(bid).Any(building => BuildingIsInQueue(building.Idu));

    /// <summary>Whether the rest of a build is free.</summary>
    public bool BuildintCanFree(string idu) => // sic
        TryGetBuildOnUpgradeQueenData(idu) is { } queue && queue.GetInt("time") - Now <= Lord.vip_free_time;

    /// <summary>Whether the rest of a build or of the research is free.</summary>
    public bool BuildingCanFreeBuild(string idu) => BuildintCanFree(idu) || TechCanFree();

    public int GetBuildQueueActiveTime(int queue) => GetBuildQueueActiveTime(GetBuildQueueData(queue));

    /// <summary>Seconds left of a build, or of the queue's hire when that is longer.</summary>
    public static int GetBuildQueueActiveTime(JsonTree? queue) =>
        queue is null ? 0 : Math.Max(0, Math.Max(queue.GetInt("time"), queue.GetInt("queue_time")) - Now);

    public void SetBuildingQueueTime(int queue, int time) => Set($"{Queues}.{queue}.time", time);

    /// <summary>Moves the end of a build.</summary>
    public void UpdateBuildQueueData(int end_time, string build_idu)
    {
        var queue = GetBuildQueue(build_idu);
        if (queue <= 0)
            return;
        if (end_time <= Now)
            RemoveUnionHelp(BuildHelp, build_idu);
        SetBuildingQueueTime(queue, end_time);
    }

    /// <summary>Moves the end of the healing in a hospital.</summary>
    public void UpdateSoldierInTreatmentData(int end_time, string build_idu)
    {
        if (GetBuildByIdu(build_idu) is null)
            return;
        if (end_time <= Now)
            RemoveUnionHelp(HealHelp, build_idu);
        Set($"{Place(build_idu)}.curetime", end_time);
    }
}

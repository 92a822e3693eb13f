namespace Crownmere;

/// <remarks>The red dots of the ancient realm: something can be given there, or a reward waits.</remarks>
public sealed partial class WorldController
{
    public void UpdateAncientRed()
    {
        var canGive = CheckAncientZhongZhiChengChengRed();
        var hasEvent = CheckAncientBigEventRed();
        var hasHonor = CheckAncientHonorWarRed();
        Guide.SetAncientRedOpenState(GuideController.A_ZhongZhiChengCheng, canGive);
        Guide.SetAncientRedOpenState(GuideController.A_YuanGuDaShiJi, hasEvent);
        Guide.SetAncientRedOpenState(GuideController.A_RongYuZhiZhan, hasHonor);
        Guide.SetAncientRedOpenState(GuideController.A_AncientWar, canGive || hasEvent || hasHonor);
        // The calendar of events shows it too.
        gameObject.GetActivityController().CheckActCalendarRed();
    }

    /// <summary>Whether the player can give one of the things that the rebuilding of the realm asks for.</summary>
    public bool CheckAncientZhongZhiChengChengRed()
    {
        if (!IsOpenAncient() || Player.GetSubJsonTree(Gifts) is not { } view)
            return false;
        var stage = view.GetInt("state");
        return Now <= view.GetInt("stateEndTime") && view.GetInt("value") < GiftsWanted(stage) && view.GetInt("donateNum") >= 1
            && ConfigManager.rules.GetSubJsonTree(GetDonateCfgKey(stage)) is { } cost
            && cost.GetKeys().Exists(item =>
                cost.GetInt64(item) is > 0 and var one && Bag.GetAllKindsItemCount(item) >= one);
    }

    public bool CheckAncientBigEventRed() => IsOpenAncient() && Player.GetTree(Events)
        .Any(static one => one.Value is JsonTree news && news.GetInt("fn") == GreatEvents.Waiting && IsEventReached(one.Key, news));

    public bool CheckAncientHonorWarRed() => IsOpenAncient() && WaitingHonors().Any();

    /// <summary>The tasks for honour whose rewards wait, by their kind and group.</summary>
    public JsonTree CheckHonorTaskRedByTypeGroup()
    {
        var waiting = new JsonTree();
        foreach (var id in WaitingHonors())
            if (GetAncientTaskCfgById(id) is { } row)
                waiting.SetBool($"{row.GetString("task_type")}.{row.GetString("task_group")}.{id}", true);
        return waiting;
    }

    IEnumerable<string> WaitingHonors() =>
        Player.GetTree(Honor + ".task_list").GetKeys()
            .Where(id => GetHonorWarFn(id) != Taken && CanTakeHonor(id));

    bool CanTakeHonor(string id) => GetAncientTaskCfgById(id) is { } row
        && GetPersonalHonor() >= row.GetInt("honor") && GetHonorWarValue(id) >= row.GetInt("target_num")
        && (row.GetInt("status", 1) != GreatEvents.AfterTheEnd || Now >= GetAncientTaskEndTime());

    /// <summary>Whether the goal of a great event is reached.</summary>
    internal static bool IsEventReached(string id, JsonTree news)
    {
        if (ConfigManager.GetConfig("ancient_task", id) is not { } row)
        {
            GlobalManager.LogError("error ancient_task cfg is null " + id);
            return false;
        }
        return GreatEvents.IsReached(row, CountOf(row, news));
    }

    /// <summary>The place, the level or the number that the player has come to in a great event.</summary>
    internal static int CountOf(JsonTree row, JsonTree news) => news.GetInt(GreatEvents.AsksForLevel(row) ? "lv" : "num");
}

namespace Crownmere;

/// <remarks>
/// How features hand out rewards. Items and resources are trees of ids and counts; places are told from the middle of the screen.
/// Where a callback comes with items that fly, it is called for each item that arrives.
/// </remarks>
public sealed partial class UITaskReward
{
    /// <summary>The upper left corner of the screen.</summary>
    internal static Vector3 TopLeft => new(-UIMgr.desktopFullSize.X / 2, UIMgr.desktopFullSize.Y / 2, 0);

    /// <param name="cb">Told when the whole row has gone.</param>
    /// <param name="title">Travels along; the screen doesn't show it.</param>
    public static void Show(JsonTree? items, JsonTree? resources, int vipScore = 0, int lordExp = 0, FlowType flowType = FlowType.ToMainUI,
        Vector3 flowToPos = default, StdCallbackFunc? tweenOnFinished = null, StdCallbackFunc? cb = null, float flow_delay = 0,
        string? title = null) => Open(Row(items, resources, lordExp, flowType, flowToPos, tweenOnFinished, cb),
            ("vipScore", vipScore), ("flow_delay", flow_delay), ("title", title));

    public static void ShowTaskScore(JsonTree? items, JsonTree? resources, int taskScore, int lordExp, FlowType flowType,
        Vector3 flowToPos = default, StdCallbackFunc? tweenOnFinished = null, StdCallbackFunc? cb = null) =>
        Open(Row(items, resources, lordExp, flowType, flowToPos, tweenOnFinished, cb), ("taskScore", taskScore));

    /// <summary>Each item flies to a place of its own.</summary>
    public static void ShowUnionTech(JsonTree? items, JsonTree? resources, int vipScore, int lordExp, FlowType flowType, Vector3 flowToPos,
        List<Vector3>? flowToPosList, StdCallbackFunc? tweenOnFinished = null, StdCallbackFunc? cb = null) =>
        Open(Row(items, resources, lordExp, flowType, flowToPos, tweenOnFinished, cb),
            ("vipScore", vipScore), ("flowPositionList", flowToPosList));

    /// <param name="targetPos">Places for some of the things, by their ids.</param>
    public static void ShowToTargetPos(JsonTree? items, JsonTree? resources, int vipScore, int lordExp, FlowType flowType,
        Vector3 flowToPos, StdCallbackFunc? tweenOnFinished, StdCallbackFunc? cb, JsonTree? targetPos) =>
        Open(Row(items, resources, lordExp, flowType, flowToPos, tweenOnFinished, cb), ("vipScore", vipScore), ("targetPos", targetPos));

    /// <summary>Waits for its turn among the pop-ups.</summary>
    public static void ShowInQueue(JsonTree? items, JsonTree? resources, int vipScore = 0, int lordExp = 0,
        FlowType flowType = FlowType.ToMainUI, Vector3 flowToPos = default, StdCallbackFunc? tweenOnFinished = null,
        StdCallbackFunc? cb = null)
    {
        var row = Row(items, resources, lordExp, flowType, flowToPos, tweenOnFinished, cb);
        row["vipScore"] = vipScore;
        UIShowQueueMgr.instance!.ShowEach("TaskRewardUI", row);
    }

    /// <summary>Waits until the player sees his city or the map, and nothing else.</summary>
    public static void ShowAtHome(JsonTree items, int lordExp) => UIShowQueueMgr.instance!.ShowEachMainWorldOpenUI("TaskRewardUI",
        Row(items, null, lordExp, FlowType.ToMainUI, default, null, null));

    /// <summary>Shows the gains among the changes of a reply.</summary>
    public static void ShowBySyncItem(List<JsonTree>? syncItem, JsonTree? resources, int vipScore, int lordExp, FlowType flowType,
        Vector3 flowToPos, StdCallbackFunc? tweenOnFinished = null, StdCallbackFunc? cb = null, JsonTree? targetPos = null)
    {
        if (ZemItemController.GainsOf(syncItem) is { Count: > 0 } items)
            ShowToTargetPos(items, resources, vipScore, lordExp, flowType, flowToPos, tweenOnFinished, cb, targetPos);
    }

    public static void ShowGetRewardsFlowToPosition(JsonTree? rewards, Vector3 pos, JsonTree? res = null, StdCallbackFunc? cb = null) =>
        Show(rewards, res, 0, 0, FlowType.ToPosition, pos, cb);

    public static void ShowGetRewardsFlowToTopLeft(JsonTree? rewards, JsonTree? res = null, StdCallbackFunc? cb = null,
        string? title = null) =>
        Show(rewards, res, 0, 0, FlowType.ToPosition, TopLeft, cb, title: title);

    public static void ShowGetRewardsFlowToTopLeft(List<JsonTree>? syncItem)
    {
        if (ZemItemController.GainsOf(syncItem) is { Count: > 0 } items)
            ShowGetRewardsFlowToTopLeft(items);
    }

    public static void ShowGetRewardsFlowToTopLeft(List<JsonTree>? syncItem, int vipScore, StdCallbackFunc? cb = null)
    {
        if (syncItem is { Count: > 0 })
            Show(ZemItemController.GainsOf(syncItem), null, vipScore, 0, FlowType.ToPosition, TopLeft, cb);
    }

    /// <summary>What a purchase brought.</summary>
    public static void ShowStoredRewards(string payID)
    {
        var row = ConfigManager.GetConfig("payment_pc_h5", payID);
        ShowGetRewardsFlowToTopLeft(row?.GetSubJsonTree("item"), JsonTree.Create("D", row?.GetInt("usual_giving_diamond")));
    }

    /// <param name="task">The id of a task that makes the city grow.</param>
    public static void ShowTaskGrowthReward(string task, FlowType flowtype)
    {
        var row = ConfigManager.GetConfig("task_growth", task);
        Show(row?.GetSubJsonTree("reward"), row?.GetSubJsonTree("res"), flowType: flowtype);
    }

    /// <param name="reward">What it brought; else what the table says.</param>
    public static void ShowTaskDailyReward(string taskID, JsonTree? reward = null)
    {
        var row = ConfigManager.GetRow("task_daily", taskID);
        ShowTaskScore(reward is { Count: > 0 } ? reward : row.GetSubJsonTree("reward"), row.GetSubJsonTree("res"), row.GetInt("score"),
            row.GetInt("lord_exp"), FlowType.ToTaskUI);
    }

    /// <param name="index">Which box of the day.</param>
    /// <param name="reward">What it held; else what the table says.</param>
    public static void ShowTaskDailyBoxReward(int index, JsonTree? reward = null)
    {
        var row = ConfigManager.GetConfig("task_daily_reward", index);
        Show(reward is { Count: > 0 } ? reward : row?.GetSubJsonTree("reward"), row?.GetSubJsonTree("res"), flowType: FlowType.ToTaskUI);
    }

    static JsonTree Row(JsonTree? items, JsonTree? resources, int lordExp, FlowType flowType, Vector3 flowToPos,
        StdCallbackFunc? tweenOnFinished, StdCallbackFunc? cb) => JsonTree.Create(
            "items", items, "resources", resources, "lordExp", lordExp, "flowtype", flowType, "flowPosition", flowToPos,
            "tweenOnFinished", tweenOnFinished, "cb", cb);

    static void Open(JsonTree row, params ReadOnlySpan<(string Key, object? Value)> more)
    {
        foreach (var (key, value) in more)
            row[key] = value;
        UIMgr.instance.ShowUI("TaskRewardUI", row);
    }
}

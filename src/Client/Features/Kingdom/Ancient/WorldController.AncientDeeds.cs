namespace Crownmere;

/// <remarks>
/// What lords do together in the ancient realm: they rebuild it by gifts, take part in great events and win honour. Each has a view in the
/// realm's data, which the server sends whole, and which claims and gifts change.
/// </remarks>
public sealed partial class WorldController
{
    internal const string Gifts = "ancientView.donateView";

    const string Events = "ancientView.eventsView", Honor = "ancientView.honorView";

    const int Taken = 1;

    static readonly string[] s_giftNews =
        ["state", "value", "donateNum", "donateLastTime", "ghost", "DV_HE", "DV_S", "DV_HA", "DV_FO", "DV_TO", "DV_BL"];

    /// <summary>The last stage in which lords rebuild the realm together; 0 for none.</summary>
    public static int GetAncientRebuildMaxStage() => RebuildingRules.LastStage(Tables);

    public static string GetDonateCfgKey(int state) => RebuildingRules.CostsOf(state);

    /// <summary>Whether the last stage is over: its time is up, or enough was given.</summary>
    public static bool IsEndStateFinish(JsonTree donateView, int maxState) =>
        donateView.GetInt("stateEndTime") is > 0 and var end && end < Now || donateView.GetInt("value") >= GiftsWanted(maxState);

    public void RequestAncientDonateViewData(UIEventCallback? cb) => AskForView("AncientAction.donateView", Gifts, cb);

    public void RequestAncientBigEventData(UIEventCallback? cb) => AskForView("AncientAction.eventsView", Events, cb);

    public void RequestAncientHonorView(UIEventCallback? cb) => AskForView("AncientAction.honorView", Honor, cb);

    public static void RequestAncientBigEventRank(string task_id, UIEventCallback? cb) =>
        Ask("RankingAction.ancientEventsRank", JsonTree.Create("task_id", task_id), cb);

    public static void RequestHonorRank(int type, UIEventCallback? cb) =>
        Ask("RankingAction.ancientHonorRank", JsonTree.Create("type", type), cb);

    public static void RequestAncientKillRank(int type, UIEventCallback? cb) =>
        Ask("RankingAction.ancientKillRank", JsonTree.Create("type", type), cb);

    public static void RequestAncientDonateRank(int type, UIEventCallback? cb) =>
        Ask("RankingAction.ancientDonateRank", JsonTree.Create("type", type), cb);

    /// <summary>Gives what a stage of rebuilding asks for.</summary>
    /// <param name="step">The stage.</param>
    /// <param name="itemId">What is given.</param>
    /// <param name="cb">Gets the reply; null when the gift was refused, after the view was read anew.</param>
    /// <param name="num">How much; 0 for the usual gift.</param>
    public void AncientDonate(int step, string itemId, Action<JsonTree?>? cb, int num)
    {
        var gift = JsonTree.Create("state", step, "itemId", itemId);
        if (num > 0)
            gift["num"] = num;
        Ask("AncientAction.donate", gift, (code, info) =>
        {
            if (code != HttpController.Ok)
            {
                RequestAncientDonateViewData(_ => cb?.Invoke(null));
                return;
            }
            if (Player.GetSubJsonTree(Gifts) is { } view)
            {
                foreach (var name in s_giftNews)
                    view[name] = info.GetInt(name);
                // The gift may have completed a stage, and the next one ends later.
                view["stateEndTime"] = info.GetInt("stateEndTime", view.GetInt("stateEndTime"));
            }
            UpdateAncientRed();
            cb?.Invoke(info);
        });
    }

    public void RequestRewardBigEvent(string task_id, UIEventCallback? cb) =>
        Claim("AncientAction.getEventsReward", JsonTree.Create("task_id", task_id), Events, [task_id],
            _ => cb?.Invoke(Player.GetSubJsonTree(Events) ?? new()));

    /// <param name="taskList">The events whose rewards the player sees that he can take.</param>
    /// <param name="cb">Gets the reply.</param>
    public void RequestAllRewardBigEvent(IReadOnlyList<string> taskList, UIEventCallback? cb) =>
        Claim("AncientAction.getAllEventsReward", new(), Events, taskList, cb);

    public void RequestHornorReward(string task_id, UIEventCallback? cb) => // sic
        Claim("AncientAction.getHonorReward", JsonTree.Create("task_id", task_id), Honor + ".task_list", [task_id],
            _ => cb?.Invoke(Player.GetSubJsonTree(Honor) ?? new()), GetAncientTaskCfgById(task_id)?.GetString("title"));

    /// <param name="taskList">The tasks whose rewards the player sees that he can take.</param>
    /// <param name="type">The "type" of these tasks.</param>
    /// <param name="cb">Gets the reply.</param>
    public void RequestAllHornorReward(IReadOnlyList<string> taskList, string type, UIEventCallback? cb) => // sic
        Claim("AncientAction.getAllHonorReward", JsonTree.Create("type", type), Honor + ".task_list",
            [.. taskList.Where(id => GetAncientTaskCfgById(id)?.GetString("type") == type)], cb);

    public JsonTree? GetBigEventDataByTaskId(string task_id) => Player.GetSubJsonTree($"{Events}.{task_id}");

    /// <summary>Reckons when each event ends, as the server tells only how long it still lasts.</summary>
    public void UpdateBigEventEndTime()
    {
        foreach (var one in Player.GetTree(Events).Values.OfType<JsonTree>())
            one["endTime"] = one.GetInt("last_time") + Now;
    }

    public int GetPersonalHonor() => Player.GetInt(Honor + ".person_honor");

    public int GetUnionHonor() => Player.GetInt(Honor + ".group_honor");

    public int GetKingdomHonor() => Player.GetInt(Honor + ".king_honor");

    /// <summary>1 when the reward of a task was taken.</summary>
    public int GetHonorWarFn(string task_id) => Player.GetInt($"{Honor}.task_list.{task_id}.fn");

    /// <summary>How far the player has come with a task.</summary>
    public int GetHonorWarValue(string task_id) => Player.GetInt($"{Honor}.task_list.{task_id}.num");

    public static JsonTree? GetAncientTaskCfgById(string task_id)
    {
        var row = ConfigManager.GetConfig("ancient_honor_task", task_id);
        if (row is null)
            GlobalManager.LogException(new InvalidOperationException("error GetAncientTaskCfg " + task_id),
                JsonTree.Create("task_id", task_id));
        return row;
    }

    /// <summary>The tasks of a kind (1 for oneself, 2 for the alliance, 3 for the kingdom) and group.</summary>
    public static List<string> GetAncientTaskCfgList(int task_type, int task_group) =>
        [.. HonorTasks(task_type).Where(task => task.Row.GetInt("task_group") == task_group).Select(static task => task.Id)];

    /// <summary>The same as they are shown: first those whose reward waits, last those that are done.</summary>
    public List<string> GetAncientTaskIdListBySort(int task_type, int task_group) => [.. GetAncientTaskCfgList(task_type, task_group)
        .OrderBy(id => GetHonorWarFn(id) == Taken ? 2 : CanTakeHonor(id) ? 0 : 1)
        .ThenBy(static id => ConfigManager.GetConfig("ancient_honor_task", id)!.GetInt("sort"))];

    public static List<int> GetTaskGroupsByTaskType(int task_type) =>
        [.. HonorTasks(task_type).Select(static task => task.Row.GetInt("task_group")).Distinct()];

    /// <summary>A monster's row. In the realm it first shows what the present stage of rebuilding asks for.</summary>
    public JsonTree? GetMonsterCfgForState(int type, int level)
    {
        var usual = level > HuntRules.HighestMonster ? null : FindMonster("tolvar_monster", type, level);
        // A beast that an alliance has called is the same everywhere.
        if (!GlobalManager.IS_ANCIENT || FindMonster("ancient_monster", type, level)?.Clone() is not { } monster)
            return usual;
        var gifts = Player.GetTree(Gifts);
        var (stage, last) = (gifts.GetInt("state"), GetAncientRebuildMaxStage());
        List<string> found = stage == last && IsEndStateFinish(gifts, last) ? [] : RebuildingRules.Found(Tables, stage);
        var shown = new JsonTree();
        foreach (var item in found.Concat(monster.GetTree("reward_show").Values.Select(static item => $"{item}")))
            shown[$"{shown.Count}"] = item;
        monster["reward_show"] = shown;
        monster["reward"] = usual?.GetSubJsonTree("reward")?.Clone();
        return monster;
    }

    static int GiftsWanted(int stage) => ConfigManager.GetRow("ancient_unity", stage).GetInt("1.target_num");

    static IEnumerable<(string Id, JsonTree Row)> HonorTasks(int type) =>
        ConfigManager.GetTable("ancient_honor_task").Rows.Where(task => task.Row.GetInt("task_type") == type);

    void AskForView(string action, string path, UIEventCallback? cb) => Ask(action, then: info =>
    {
        Player.SetSubJsonTree(path, info, false);
        if (path == Events)
            UpdateBigEventEndTime();
        UpdateAncientRed();
        cb?.Invoke(info);
    });

    /// <summary>Takes rewards and marks in a view that they were taken.</summary>
    /// <param name="action">What the server is asked for.</param>
    /// <param name="request">Of what.</param>
    /// <param name="path">Where the tasks or events stand in the player's data.</param>
    /// <param name="ids">Those whose rewards come.</param>
    /// <param name="cb">Gets the reply.</param>
    /// <param name="title">A title that comes too; it is shown first, as an item.</param>
    void Claim(string action, JsonTree request, string path, IReadOnlyList<string> ids, UIEventCallback? cb, string? title = null) =>
        Ask(action, request, info =>
        {
            foreach (var one in ids.Select(id => Player.GetSubJsonTree($"{path}.{id}")))
                one?.SetInt("fn", Taken);
            var items = info.GetSubJsonTreeList("syncItem");
            var medal = string.IsNullOrEmpty(title) ? null : ConfigManager.GetConfig("lord_title", title)?.GetString("item_id");
            if (items.Count > 0 && !string.IsNullOrEmpty(medal) && !items.Exists(item => item.GetString("itemId") == medal))
                items = [JsonTree.Create("itemId", medal, "num", 1, "diff", 1, "expireTime", 0, "useTime", 0, "hallowIdu", ""), .. items];
            if (items.Count > 0)
                ZemItemController.FlowAddItem(items);
            UpdateAncientRed();
            cb?.Invoke(info);
        });
}

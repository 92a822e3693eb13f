namespace Crownmere;

/// <remarks>The season: points from its tasks raise a level, and each level has a reward.</remarks>
public sealed partial class ZemActivityController
{
    internal const string Season = "battleSeasonView";

    const string SeasonPass = "BATTLE_PASS", SeasonPoints = "need_exp_total";

    /// <summary>The season as the player has it.</summary>
    internal static JsonTree SeasonView => Player.GetTree(Season);

    public void ReqBattleSeasonView(UIEventCallback? cb) => ActivityController.AskFor(Season, "ActivityAction.battleSeasonView", null, cb);

    /// <param name="index">A task, or "9999" for all that are done.</param>
    /// <param name="type">"1" for tasks of the day, "2" for those of the week.</param>
    /// <param name="day">Which day's tasks, 1 or 2; 0 for both.</param>
    public void ReqFinishBattleSeasonTask(string index, string type, int day, UIEventCallback? cb) =>
        AskSeason("finishBattleSeasonTask", JsonTree.Create("index", index, "type", type, "day", day), cb,
            "day_done", "week_done", "point");

    public void ReqGetBattleSeasonReward(UIEventCallback? cb) => AskSeason("getBattleSeasonReward", null, cb, "reward");

    /// <summary>Asks for the address that friends are told.</summary>
    public void ReqShareGame(UIEventCallback? cb) => Ask("ActivityAction.shareGame", null, cb);

    public void ReqFinishShareTask(UIEventCallback? cb) => AskSeason("finishShareTask", null, cb, "day_task");

    public void ReqBattleSeasonShop(string index, int num, UIEventCallback? cb) =>
        AskSeason("battleSeasonShop", JsonTree.Create("index", index, "num", num), cb, "shop_reward", "point");

    public void ReqBattleSeasonBox(UIEventCallback? cb) => AskSeason("battleSeasonBox", null, cb, "box_reward");

    /// <summary>The levels of this season: "0" is its beginning.</summary>
    public static JsonTree GetBattlePassLvRewardCfg() =>
        GetBattleSeasonId() is { Length: > 0 } id ? ConfigManager.GetConfig("battle_pass_lv_reward", id) ?? new() : new();

    public static bool CheckBattleSeasonIsOpen() =>
        SeasonView.GetSubJsonTree("times") is { } times && times.GetInt("start_time") <= Now && Now <= times.GetInt("prize_time")
            && GetBattleSeasonId() != "";

    public static string GetBattleSeasonId() => SeasonView.GetString("times.id");

    public static int GetBattleSeasonLevel(int exp) => Steps.LevelOf(GetBattlePassLvRewardCfg(), SeasonPoints, exp);

    public static int GetBattleSeasonMaxLevel() => GetBattlePassLvRewardCfg().Count - 1;

    /// <summary>The points that the top level asks for. Those beyond it can be spent.</summary>
    internal static int SeasonTop => GetBattlePassLvRewardCfg().GetInt($"{GetBattleSeasonMaxLevel()}.{SeasonPoints}");

    /// <summary>Whether a reached level has a reward for the player that he hasn't taken.</summary>
    public static bool CheckCanReceiveReward()
    {
        var (levels, view) = (GetBattlePassLvRewardCfg(), SeasonView);
        return Enumerable.Range(1, GetBattleSeasonLevel(view.GetInt("point"))).Any(level => view.GetInt($"reward.{level}") == 0
            && (levels.GetSubJsonTree($"{level}.common_reward") is not null
                || view.GetInt("pay") > 0 && levels.GetSubJsonTree($"{level}.premium_reward") is not null));
    }

    public static bool CheckBattleSeasonIsUnlockStore() => GetBattleSeasonMaxLevel() > 0 && SeasonView.GetInt("point") >= SeasonTop;

    /// <summary>Whether a task of the day or of the week is done and its points wait.</summary>
    public static bool CheckBattleSeasonTaskCanReceive(bool isDayTask)
    {
        var view = SeasonView;
        return Features.CheckFeatureIsUnlock(SeasonPass)
            && (isDayTask
                ? CanReceive("1", "day_task.1", "day_done.1") || CanReceive("1", "day_task.2", "day_done.2")
                : CanReceive("2", "week_task", "week_done"));

        bool CanReceive(string kind, string progress, string done) =>
            ConfigManager.GetRow("battle_pass_task", kind).Any(task =>
                task.Value is JsonTree row && CheckBattleSeasonTaskIsComplete(row, view.GetSubJsonTree(progress))
                    && view.GetInt($"{done}.{task.Key}") == 0);
    }

    public static bool CheckBattleSeasonTaskIsComplete(JsonTree task, JsonTree? taskProgress) => SeasonTask.IsComplete(task, taskProgress);

    /// <summary>The player has looked into the store, which opens once a season.</summary>
    internal static void SeeSeasonStore()
    {
        if (!CheckBattleSeasonIsUnlockStore() || PlayerPrefsManager.GetInt(StoreSeen, 0) > 0)
            return;
        PlayerPrefsManager.SetInt(StoreSeen, 1, 0);
        Player.FirePropertyChangeEvent(Season);
    }

    static string StoreSeen => $"{Lord.uidk}BattleSeasonStoreRedPoint{SeasonView.GetString("times.start_time")}";

    static void AskSeason(string action, JsonTree? request, UIEventCallback? cb, params string[] parts) =>
        ActivityController.AskIn(Season, "ActivityAction." + action, request, cb, parts);

    sealed class SeasonDots : IEventDots
    {
        public IEnumerable<EventDot> Dots =>
        [
            Dot("reward.levelReward", CheckCanReceiveReward),
            Dot("reward.boxReward", static () =>
                SeasonView.GetInt("box_reward") == 0 && SeasonView.GetInt("pay") > 0 && SeasonView.GetInt("times.week_end") >= Now),
            Dot("task.day", static () => CheckBattleSeasonTaskCanReceive(true)),
            Dot("task.week", static () => CheckBattleSeasonTaskCanReceive(false)),
            Dot("store", static () => CheckBattleSeasonIsUnlockStore() && PlayerPrefsManager.GetInt(StoreSeen, 0) == 0),
        ];

        static EventDot Dot(string name, Func<bool> isLit) =>
            new("battleSeason." + name, SeasonPass, Season, () => CheckBattleSeasonIsOpen() && isLit());
    }
}

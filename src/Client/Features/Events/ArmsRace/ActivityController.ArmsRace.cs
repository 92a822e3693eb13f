namespace Crownmere;

/// <remarks>The arms race: its view, its boxes and its red dot.</remarks>
public sealed partial class ActivityController
{
    internal const string ArmsRace = "armsRaceView";

    /// <summary>What the boxes of a stage ask for, and what they hold, for the player's team.</summary>
    internal static JsonTree StageBoxes => BoxesOf("arms_race_reward");

    internal static JsonTree DailyBoxes => BoxesOf("arms_race_reward_daily");

    public void ArmsRaceView(UIEventCallback? cb) => Ask("ActivityAction.armsRaceView", null, info =>
    {
        Player.UpdatePropertySet(new() { [ArmsRace] = info });
        CheckArmsRed();
        cb?.Invoke(info);
    });

    /// <param name="type">"stage" or "daily".</param>
    public void GetArmsRaceReward(string type, string id, UIEventCallback? cb) =>
        Ask("ActivityAction.getArmsRaceReward", JsonTree.Create("type", type, "index", id), info =>
        {
            Player.GetSubJsonTree(ArmsRace)?.Merge(info);
            Player.FirePropertyChangeEvent(ArmsRace);
            CheckArmsRed();
            cb?.Invoke(info);
        });

    /// <summary>The points that the last box of a stage asks for.</summary>
    public static long GetArmsRaceMaxPoint() => StageBoxes.GetSubJsonTree("target") is { Count: > 0 } targets ? targets.GetInt64($"{targets.Count}") : 0;

    /// <summary>Whether a box is reached and not taken.</summary>
    public static bool CheckArmsRaceBoxRed(long curScore, JsonTree? cfg, JsonTree? box) => cfg?.GetSubJsonTree("target") is { } targets
        && targets.GetKeys().Exists(id => targets.GetInt64(id) <= curScore && box?.GetInt(id) != 1);

    public bool CheckArmsRed()
    {
        if (!Features.CheckFeatureIsUnlock("ACTIVITY"))
            return false;
        var view = Player.GetSubJsonTree(ArmsRace);
        var isRed = GetActivityCalendarData("ARMS_RACE")?.GetInt("redTip") == 1 || view is not null
            && (CheckArmsRaceBoxRed(view.GetInt64("stage_score"), StageBoxes, view.GetSubJsonTree("stage_box"))
                || CheckArmsRaceBoxRed(view.GetInt64("MEDAL"), DailyBoxes, view.GetSubJsonTree("daily_box")));
        Guide.SetHandleState(Node + "ARMS_RACE", isRed);
        return isRed;
    }

    static JsonTree BoxesOf(string table) => ConfigManager.GetConfig(table, Game.Player.GetString(ArmsRace + ".team_type")) ?? JsonTree.Empty;

    /// <summary>The player has earned points.</summary>
    void CountArmsRace(JsonTree notice, int points)
    {
        var total = int.TryParse(notice.GetString("total_score"), out var number) ? number : int.MaxValue;
        Player.SetString(ArmsRace + ".stage_index", notice.GetString("stage_index"), false);
        Player.SetString(ArmsRace + ".team_type", notice.GetString("team_type"), false);
        Player.SetInt(ArmsRace + ".stage_score", total, false);
        CheckArmsRed();
        UIActivityScoreProcessChange.ShowUI(Math.Max(0, total - points), total, UIActivityScoreProcessChange.enActivityScoreProcessChangeType.ArmsRace);
    }
}

namespace Crownmere;

/// <remarks>The arms race: its view, its boxes and its red dot.</remarks>
public sealed partial class ActivityController
{
    internal const string ArmsRace = "armsRaceView";

    /// <summary>What the boxes of a stage ask for, and what they hold, for the player's team.</summary>
    internal static JsonTree StageBoxes => BoxesOf("arms_race_reward");

    internal static JsonTree DailyBoxes => BoxesOf("arms_race_reward_daily");

    public void ArmsRaceView(UIEventCallback? cb) => AskFor(ArmsRace, "ActivityAction.armsRaceView", null, cb);

    /// <param name="type">"stage" or "daily".</param>
    public void GetArmsRaceReward(string type, string id, UIEventCallback? cb) =>
        Ask("ActivityAction.getArmsRaceReward", JsonTree.Create("type", type, "index", id), info =>
        {
            Player.GetSubJsonTree(ArmsRace)?.Merge(info);
            Player.FirePropertyChangeEvent(ArmsRace);
            cb?.Invoke(info);
        });

    /// <summary>The points that the last box of a stage asks for.</summary>
    public static long GetArmsRaceMaxPoint() =>
        StageBoxes.GetSubJsonTree("target") is { Count: > 0 } targets ? targets.GetInt64($"{targets.Count}") : 0;

    /// <summary>Whether a box is reached and not taken.</summary>
    public static bool CheckArmsRaceBoxRed(long curScore, JsonTree? cfg, JsonTree? box) =>
        Steps.Waiting(cfg?.GetSubJsonTree("target"), box, curScore).Count > 0;

    static JsonTree BoxesOf(string table) => ConfigManager.GetRow(table, Player.GetString(ArmsRace + ".team_type"));

    /// <summary>The player has earned points.</summary>
    void CountArmsRace(JsonTree notice, int points)
    {
        var total = int.TryParse(notice.GetString("total_score"), out var number) ? number : int.MaxValue;
        // A new stage has boxes of its own.
        if (notice.GetString("stage_index") != Player.GetString(ArmsRace + ".stage_index"))
            Player.SetSubJsonTree(ArmsRace + ".stage_box", new(), false);
        Player.UpdatePropertySet(new()
        {
            [ArmsRace + ".stage_index"] = notice["stage_index"], [ArmsRace + ".team_type"] = notice["team_type"],
            [ArmsRace + ".stage_score"] = total,
        });
        UIActivityScoreProcessChange.ShowUI(Math.Max(0, total - points), total,
            UIActivityScoreProcessChange.enActivityScoreProcessChangeType.ArmsRace);
    }

    sealed class ArmsRaceDots : IEventDots
    {
        public IEnumerable<EventDot> Dots => [new(Node + "ARMS_RACE", "ACTIVITY", $"{ArmsRace} activityCalendar", static () =>
            GetActivityCalendarData("ARMS_RACE")?.GetInt("redTip") == 1 || Player.GetSubJsonTree(ArmsRace) is { } view
                && (CheckArmsRaceBoxRed(view.GetInt64("stage_score"), StageBoxes, view.GetSubJsonTree("stage_box"))
                    || CheckArmsRaceBoxRed(view.GetInt64("MEDAL"), DailyBoxes, view.GetSubJsonTree("daily_box"))))];
    }
}

namespace Crownmere;

/// <remarks>The weeks in which one deed counts: calls in the tavern, or digging for treasure.</remarks>
public sealed partial class ZemActivityController
{
    public void GetLimitCallReward(string id, UIEventCallback? cb) =>
        TakeWeeklyBox(UIWeekBoxReward.WEEK_CALL, "FeedAction.getLimitCallReward", id, cb);

    public void GetLimitTreasureReward(string id, UIEventCallback? cb) =>
        TakeWeeklyBox(UIWeekBoxReward.WEEK_WABAO, "FeedAction.getLimitTreasureReward", id, cb);

    /// <summary>The player's week: its times, his score, and what he has bought and taken.</summary>
    public static JsonTree GetWeekData(string type) =>
        PlaceOf(type) is { } place && Player.GetSubJsonTree(place) is { } week ? week : new();

    public static bool CheckWeekUnlock(string type)
    {
        var week = GetWeekData(type);
        return week.GetInt("st") <= Now && Now < week.GetInt("et");
    }

    /// <summary>Where the player's data have a week.</summary>
    internal static string? PlaceOf(string type) =>
        type switch { UIWeekBoxReward.WEEK_CALL => "limit_call", UIWeekBoxReward.WEEK_WABAO => "limit_treasure", _ => null };

    /// <summary>Whether the week's free box waits.</summary>
    internal static bool HasWeeklyBox(string type, string id) =>
        ConfigManager.GetConfig("weekly_free_reward", id) is { Count: > 0 } row
            && GetWeekData(type).GetInt("box_get." + id) < row.GetInt("limit");

    static void TakeWeeklyBox(string type, string action, string id, UIEventCallback? cb) => Gain(action, null, info =>
    {
        if (Player.GetSubJsonTree(PlaceOf(type)!) is { } week)
        {
            var boxes = week.GetSubJsonTree("box_get")?.Clone() ?? new();
            boxes.AddInt(id, 1);
            Player.UpdatePropertySet(new() { [PlaceOf(type) + ".box_get"] = boxes });
        }
        cb?.Invoke(info);
    });

    sealed class WeeklyDots : IEventDots
    {
        // The button on the main screen may have no room, so the calendar's row tells of it too.
        public IEnumerable<EventDot> Dots =>
            new[] { (UIWeekBoxReward.WEEK_CALL, "2"), (UIWeekBoxReward.WEEK_WABAO, "1") }.SelectMany(static week =>
                new[] { "week_activity.", ActivityController.Node }.Select(node =>
                    new EventDot(node + week.Item1, week.Item1, PlaceOf(week.Item1)!, () => HasWeeklyBox(week.Item1, week.Item2))));
    }
}

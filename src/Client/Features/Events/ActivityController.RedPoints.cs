namespace Crownmere;

/// <remarks>The red dots of the calendar. Each event has its own below them, "activityCalendar." and its key.</remarks>
public sealed partial class ActivityController
{
    public enum RED_POINT_TYPE { ARENA, ANCIENT_ARENA, ANCIENT }

    internal const string Node = "activityCalendar.";

    /// <summary>Where the player's data tell of news.</summary>
    static readonly string[] s_calendarNews =
        ["activityCalendar", "arena_attack_num", "ancient_arena_attack_num", "arena_reward_fn", "ancient_arena_reward_fn"];

    static readonly (RED_POINT_TYPE Type, string Key)[] s_sections =
        [(RED_POINT_TYPE.ARENA, "CROSS_ARENA"), (RED_POINT_TYPE.ANCIENT_ARENA, "ANCIENT_ARENA"), (RED_POINT_TYPE.ANCIENT, "ANCIENT")];

    public void CheckActCalendarRed()
    {
        if (!Features.CheckFeatureIsUnlock("ACTIVITY") || Player.GetSubJsonTree(Data) is not { } calendar)
            return;
        // Only a visit to its row puts such a dot out, so there must be one.
        foreach (var (type, key) in s_sections)
            Guide.SetHandleState(Node + key, GetActivityCalendarData(key) is not null && GetRedPointCount(type) >= 1 && CheckActivityClickRedTime(key));
        // A dot of its own: the calendar's is the sum of all below it.
        Guide.SetHandleState(Node + "news", calendar.Values.OfType<JsonTree>().Any(static entry => entry.GetInt("redTip") == 1 && CheckUnlock(entry, out _)));
        CheckArmsRed();
    }

    /// <summary>How much waits in a part of the calendar.</summary>
    public int GetRedPointCount(RED_POINT_TYPE type) => type switch
    {
        RED_POINT_TYPE.ARENA => Player.GetInt("arena_attack_num") + (Player.GetInt("arena_reward_fn") == 1 ? 1 : 0),
        RED_POINT_TYPE.ANCIENT_ARENA => CountAncientArena(),
        _ => Guide.GetAncientRedOpenState(GuideController.A_AncientWar) ? 1 : 0,
    };

    public int GetRedPointCount() => Enum.GetValues<RED_POINT_TYPE>().Sum(GetRedPointCount);

    /// <summary>Whether the player hasn't visited an event today.</summary>
    public static bool CheckActivityClickRedTime(string key) =>
        TimeMgr.instance.GetPassedServerDays(PlayerPrefsManager.GetInt(VisitOf(key), 0), Now) > 0;

    /// <summary>The event's dot of the day goes out.</summary>
    internal static void MarkVisit(string key) => PlayerPrefsManager.SetInt(VisitOf(key), Now, 0);

    static string VisitOf(string key) => $"{Lord.uidk}_{key}";

    int CountAncientArena()
    {
        const string arena = "ANCIENT_ARENA";
        if (GetActivityCalendarData(arena) is not { } entry || !CheckUnlock(entry, out _) || entry.GetInt("countDown") < 1)
            return 0;
        TimerMgr.instance.SetDelayTimer(this, "ancient_arena_countDown", entry.GetInt("countDown"), () =>
        {
            if (GetActivityCalendarData(arena, out var id) is not null)
                Player.SetInt($"{Data}.{id}.countDown", 0, false);
            Guide.SetHandleState(Node + arena, false);
        });
        return Player.GetInt("ancient_arena_attack_num") + (Player.GetInt("ancient_arena_reward_fn") == 1 ? 1 : 0);
    }
}

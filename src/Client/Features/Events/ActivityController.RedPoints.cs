namespace Crownmere;

/// <remarks>The red dots of all events.</remarks>
public sealed partial class ActivityController
{
    public enum RED_POINT_TYPE { ARENA, ANCIENT_ARENA, ANCIENT }

    internal const string Node = "activityCalendar.";

    const string AncientArena = "ANCIENT_ARENA";

    static readonly List<EventDot> s_dots = [.. Classes.Make<IEventDots>(typeof(EventDot).Assembly)
        .SelectMany(static group => group.Dots)];

    /// <summary>Looks anew at everything that may wait.</summary>
    public void CheckActCalendarRed() => s_dots.ForEach(Check);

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
        TimeMgr.instance.IsBeforeToday(PlayerPrefsManager.GetInt(VisitOf(key), 0));

    /// <summary>The event's dot of the day goes out.</summary>
    internal static void MarkVisit(string key)
    {
        PlayerPrefsManager.SetInt(VisitOf(key), Now, 0);
        Calendar.CheckActCalendarRed();
    }

    static string VisitOf(string key) => $"{Lord.uidk}_{key}";

    void WatchDots()
    {
        foreach (var dot in s_dots)
            foreach (var place in dot.Data.Split(' '))
                Player.SetPropertyChangeEventListenerNextFrameOnce(place, dot.Node, this, _ => Check(dot));
        NextFrame(_ => CheckActCalendarRed());
    }

    void Check(EventDot dot) => Guide.SetHandleState(dot.Node, Features.CheckFeatureIsUnlock(dot.Feature) && dot.IsLit());

    int CountAncientArena()
    {
        if (GetActivityCalendarData(AncientArena) is not { } entry || !CheckUnlock(entry, out _) || entry.GetInt("countDown") < 1)
            return 0;
        TimerMgr.instance.SetDelayTimer(this, "ancient_arena_countDown", entry.GetInt("countDown"), () =>
        {
            if (GetActivityCalendarData(AncientArena, out var id) is not null)
                Player.SetInt($"{Data}.{id}.countDown", 0, false);
            Guide.SetHandleState(Node + AncientArena, false);
        });
        return Player.GetInt("ancient_arena_attack_num") + (Player.GetInt("ancient_arena_reward_fn") == 1 ? 1 : 0);
    }

    sealed class CalendarDots : IEventDots
    {
        // The calendar's own dot is the sum of all below it, so what is new has one of its own.
        public IEnumerable<EventDot> Dots =>
        [
            new(Node + "news", "ACTIVITY", "activityCalendar lord.lv maincity.building_list.1.build_lv", static () =>
                Player.GetTree(Data).Values.OfType<JsonTree>()
                    .Any(static entry => entry.GetInt("redTip") == 1 && CheckUnlock(entry, out _))),
            Section("CROSS_ARENA", RED_POINT_TYPE.ARENA, "arena_attack_num arena_reward_fn"),
            Section(AncientArena, RED_POINT_TYPE.ANCIENT_ARENA, "ancient_arena_attack_num ancient_arena_reward_fn"),
            Section("ANCIENT", RED_POINT_TYPE.ANCIENT, "ancientView"),
        ];

        /// <summary>Only a visit to its row puts such a dot out, so there must be one.</summary>
        static EventDot Section(string key, RED_POINT_TYPE type, string data) =>
            new(Node + key, "ACTIVITY", "activityCalendar " + data, () =>
                GetActivityCalendarData(key) is not null && CheckActivityClickRedTime(key) && Calendar.GetRedPointCount(type) >= 1);
    }
}

namespace Crownmere;

/// <summary>A calendar full of events, and a busy day of the arms race.</summary>
sealed class EventSamples : ISamples
{
    /// <summary>Events, the day on which each begins, seen from today, how long it lasts, and the castle that it asks for.</summary>
    static readonly (string Key, int Start, int Days, int Castle)[] s_events =
    [
        ("ARMS_RACE", -2, 7, 1), ("HERO_FIGHTER", 3, 4, 1), ("MINE_WAR", 6, 5, 40), ("UNION_BATTLE", -1, 6, 1),
        ("FESTIVAL_ACTIVITY", -3, 10, 1),
        ("MYTHIC_CALL", 1, 7, 1), ("BAKING", -1, 4, 1), ("CARRY", 5, 6, 1), ("WEEK_CALL", -2, 3, 1), ("SCORE_SHOP", 0, 14, 1),
    ];

    public Dictionary<string, Action> Screens => new()
    {
        ["ActivityDateUI"] = static () => UIActivityDate.Show(Fortnight(s_events.Length)),
        ["ActivityDateUI newcomer"] = static () => UIActivityDate.Show(Fortnight(2)),
        ["ActivityUI"] = static () => UIActivity.Show(Cards(), null),
        ["ActivityUI quiet"] = static () => UIActivity.Show(new(), null),
        ["ArmsRaceUI"] = static () => UIArmsRace.Show(),
        ["ArmsRaceCalendarUI"] = static () => Calendar.ArmsRaceView(UIArmsRaceCalendar.Show),
        ["RankingRewardUI"] = static () =>
            UIRankingReward.Show(ConfigManager.GetConfig("arms_race_rank", "1"), "The first three are told of in the whole kingdom."),
        ["ActivityScoreProcessChangeUI"] = static () =>
            UIActivityScoreProcessChange.ShowUI(120, 340, UIActivityScoreProcessChange.enActivityScoreProcessChangeType.ArmsRace),
    };

    static JsonTree Cards() =>
        JsonTree.Create("data", ((string[])["INDIAN_ARROWHEADS", "LEAGUE", "WORLD_BOSS", "PERSONAL_ACTIVITY", "REBEL", "BITEFIGHT",
            "CROSS_ARENA"])
            .Select(static (key, i) =>
                JsonTree.Create("key", key, "open", 1, "fn", 2, "last_time", (i + 1) * Span.Day / 2, "stamp", Now + (i + 1) * Span.Day / 2,
                "act_open_time", Now - Span.Day, "reward_time", Now + Span.Day, "endTime", Now + 2 * Span.Day,
                "start_time", Now + Span.Day / 3, "end_time", Now + 3 * Span.Day)).ToList());

    /// <summary>
    /// Two weeks in which each kind of event comes round: some go on, some are near or far, some ask for more than the player has.
    /// </summary>
    static JsonTree Fortnight(int count)
    {
        var entries = new JsonTree();
        foreach (var (i, (key, start, days, castle)) in s_events.Take(count).Index())
        {
            var from = Now - Now % Span.Day + start * Span.Day;
            entries[key] = JsonTree.Create("key", key, "open", 1, "sort", i, "unLockBuildLv", castle, "redTip", i % 3 == 0 ? 1 : 0,
                "permanent", key == "SCORE_SHOP" ? 1 : 0, "countDown", 5 * Span.Day, "activityTime", new List<JsonTree>
                {
                    JsonTree.Create("startTime", from, "endTime", from + days * Span.Day, "showEndTime", from + days * Span.Day,
                        "preTime", Span.Day, "now", Now, "status", start <= 0 ? 1 : 0),
                });
        }
        return JsonTree.Create("data", entries);
    }
}

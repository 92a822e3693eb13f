namespace Crownmere;

/// <remarks>
/// In the ancient realm she comes in the middle of the season. Those whom nobody asks for she brings back by herself at its end.
/// </remarks>
public sealed partial class UIThatGallantHouse
{
    /// <summary>The day of the season on which she comes.</summary>
    static int FirstDay => Time("goddess_time1", 0) / Span.Day + 1;

    static int Time(string rule, int end) => ConfigManager.rules.GetInt($"{rule}.{end}");

    void UpdateDownTime()
    {
        var start = (ActivityController.GetActivityCalendarData("ANCIENT")?.GetSubJsonTreeList("activityTime") ?? []) is [var season, ..]
            ? season.GetInt("startTime") : 0;
        xSubObject("DownTime").SetActive(start != 0);
        if (start == 0)
            return;
        var (passed, countdown) = (Now - start, xWidget<XCountdown>("countime"));
        var (until, text) = passed < Time("goddess_time1", 0) ? (Time("goddess_time1", 0), "keFuHuo")
            : passed <= Time("goddess_time1", 1) && !IsDone ? (Time("goddess_time1", 1), "BuKeFuHuo")
            : passed < Time("goddess_time2", 1) ? (Time("goddess_time2", 1), "autoFuHuo") : (0, "activity_alreadyEnd");
        xLabel("DownTimeDesc").SetTextKey(text);
        countdown.StopCountDown();
        countdown.Label.SetText("");
        if (until > 0)
            countdown.StartCountdown(until - passed, XCountdown.MODE.D_H_M_S, UpdateDownTime);
    }
}

namespace Crownmere;

/// <summary>A bar in the calendar: one round of an event, from day to day.</summary>
/// <param name="cb">Runs when the time that it counts has come.</param>
public sealed class ActivityTimeLine(GameObject bar, StdCallbackFunc cb)
{
    const int Days = 14, DayWidth = 100, Margin = 14;

    /// <param name="entry">The event.</param>
    /// <param name="time">The round; the event itself when it is always on.</param>
    public void Show(JsonTree entry, JsonTree time, bool isOpen, string tip)
    {
        var (state, left, isOn) = StateOf(entry, time, isOpen, tip);
        if (entry == time && left <= 0)
        {
            bar.GetWidget<Label>("TitleLabel").SetTextKey("word_Processing");
            Place(0, Days);
        }
        else
        {
            var (now, start, end) = entry == time ? (DateOf(Now), DateOf(Now), DateOf(Now + left))
                : (DateOf(time.GetInt("now")), DateOf(time.GetInt("startTime")), DateOf(time.GetInt("showEndTime")));
            var (last, (space, length)) = (end.AddSeconds(-1), Measure(now, start, end));
            // A single day has room for its date and a clock, and for no words.
            var isDay = length == 1;
            bar.GetWidget<Label>("TitleLabel").SetText(
                (isDay ? "" : $"{LanguageCulture.WriteDay(start)} - ") + LanguageCulture.WriteDay(last));
            if (isDay && left > 0)
                state = "";
            Place(space, length);
        }
        bar.GetWidget<Sprite>("ContentLine").SetSpriteName(isOn ? "bg_huodongzhongxin_lvdi" : "bg_huodongzhongxin_huangdi");
        if (isOpen && (entry == time || time == ActivityController.FirstTime(entry)))
            state = EventKeys.StateOf(entry.GetString("key")) ?? state;
        Phase.Show(bar.GetWidget<Label>("ContontLabel"), bar.GetWidget<XCountdown>("xcountdown"), state, left, cb);
    }

    /// <summary>How long an event that goes on lasts, or its prizes wait.</summary>
    public static int SecondsLeft(JsonTree entry) => StateOf(entry,
        ActivityController.IsPermanent(entry)
            ? entry
            : entry.GetSubJsonTreeList("activityTime").Find(static time => time.GetInt("status") == 1) ?? JsonTree.Empty,
        isOpen: true, "").Left;

    /// <summary>The days before a bar and the days that it lasts, as far as the calendar goes. Nothing is left of what is over.</summary>
    public static (int Space, int Length) Measure(DateTime now, DateTime start, DateTime end)
    {
        var endDay = end.Date == end ? end : end.Date.AddDays(1);
        var space = Math.Max(0, (start.Date - now.Date).Days);
        return (space, Math.Clamp((endDay - now.Date).Days - space, 0, Math.Max(0, Days - space)));
    }

    /// <summary>What the bar says, the seconds that it counts, and whether it is green.</summary>
    static (string State, int Left, bool IsOn) StateOf(JsonTree entry, JsonTree time, bool isOpen, string tip)
    {
        // Who only waits because he has moved sees what comes after that.
        var until = ActivityController.LockedUntil(entry);
        if (!isOpen && (Now >= until || time.GetInt("startTime") < until))
            return (tip, 0, false);
        if (entry == time)
            return (Localization.Get("dekaron_tips4"), entry.GetInt("countDown"), true);
        var (now, start, end) = (time.GetInt("now"), time.GetInt("startTime"), time.GetInt("endTime"));
        var isOn = time.GetInt("status") == 1;
        var (key, left) = isOn && end > now ? ("dekaron_tips5", end - now)
            : isOn ? ("activity_alreadyEnd", time.GetInt("showEndTime") - now)
            : end < now ? ("activity_alreadyEnd", 0)
            : now < start - time.GetInt("preTime") ? ("holycity_44", 0)
            : ("word_StartSoon", start - now);
        return (Localization.Get(key), left, isOn);
    }

    void Place(int space, int length)
    {
        bar.SetActive(length > 0);
        var container = bar.GetElement("Container");
        container.LocalPosition = container.LocalPosition with { X = space * DayWidth };
        container.GetComponent<Widget>()!.Width = length * DayWidth;
        foreach (var label in (ReadOnlySpan<string>)["TitleLabel", "ContontLabel", "xcountdown"])
            bar.GetWidget<Label>(label).Width = Math.Max(1, length * DayWidth - 2 * Margin);
    }

    /// <summary>
    /// Events begin and end with the days of the world. On the player's own clock that may be one in the morning all summer, and a last day
    /// would seem to follow on which nothing is left.
    /// </summary>
    static DateTime DateOf(int time) => TimeMgr.instance.GetServerLocalTime(time);
}

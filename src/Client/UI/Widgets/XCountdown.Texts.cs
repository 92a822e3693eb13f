namespace Crownmere;

/// <remarks>How the time is written.</remarks>
public partial class XCountdown
{
    public enum MODE
    {
        H_M_S,

        /// <summary>Minutes within the hour: hours don't show.</summary>
        M_S,
        H_M,

        /// <summary>Days only when there are some.</summary>
        D_H_M_S,
        S,
        SS,
        NONE,
        D_H_M,
        M,

        /// <summary>Where there is room for two numbers only.</summary>
        D_H,
    }

    public string before_string { get; set; } = "";

    public string after_string { get; set; } = "";

    /// <summary>Takes the whole text in the place of its {0}.</summary>
    public string stringFormatStr { get; set; } = "";

    /// <summary>What counts up may reach an hour while the player looks on.</summary>
    MODE Mode => m_increaseOrReduce && m_mode == MODE.M_S ? GetModeBySeconds(m_remainingSeconds) : m_mode;

    public string GetTimeString() => GetTimeString(Mode, m_remainingSeconds, before_string, after_string, stringFormatStr);

    /// <summary>A span in the units that suit its length.</summary>
    public static string GetTimeString(int seconds) => GetTimeString(GetModeBySeconds(seconds), seconds);

    public static string GetTimeString(MODE mode, int remainingSeconds, string before_string = "", string after_string = "",
        string stringFormatStr = "")
    {
        if (mode == MODE.NONE)
            return "";
        var text = before_string + Write(mode, Math.Max(remainingSeconds, 0)) + after_string;
        return string.IsNullOrEmpty(stringFormatStr) ? text : NumberForms.Fill(stringFormatStr, text);
    }

    /// <summary>The shortest way of writing that shows all of a time.</summary>
    public static MODE GetModeBySeconds(long s) => s < Span.Hour ? MODE.M_S : s < Span.Day ? MODE.H_M_S : MODE.D_H_M_S;

    /// <summary>The way of writing a time where there is no room for days and seconds at once.</summary>
    public static MODE GetShortMode(long s) => s < Span.Day ? GetModeBySeconds(s) : MODE.D_H;

    public static MODE GetModeBySeconds(DateTime startTime, DateTime endTime) =>
        GetModeBySeconds(XDateEx.GetSecondsBetween(startTime, endTime));

    /// <summary>Hours count on beyond the day.</summary>
    public static void GetTimeComponents(int seconds, out int days, out int hours, out int mins, out int ses) =>
        (days, hours, mins, ses) = (seconds / Span.Day, seconds / Span.Hour, seconds % Span.Hour / Span.Minute, seconds % Span.Minute);

    /// <summary>Hours start anew each day.</summary>
    public static void GetDayTimeComponents(int seconds, out int days, out int hours, out int mins, out int ses) =>
        (days, hours, mins, ses) =
            (seconds / Span.Day, seconds % Span.Day / Span.Hour, seconds % Span.Hour / Span.Minute, seconds % Span.Minute);

    static string Write(MODE mode, int seconds)
    {
        GetDayTimeComponents(seconds, out var days, out var hours, out var minutes, out var rest);
        if (days > 0 && mode is MODE.D_H_M_S or MODE.D_H_M)
            return $"{days}{Localization.Get("word_d_short")} {Write(mode == MODE.D_H_M ? MODE.H_M : MODE.H_M_S, seconds % Span.Day)}";
        if (days > 0 && mode == MODE.D_H)
            return $"{days}{Localization.Get("word_d_short")} {hours}{Localization.Get("word_hour")}";
        hours += days * Span.Day / Span.Hour;
        return mode switch
        {
            MODE.M_S => $"{minutes:D2}:{rest:D2}",
            MODE.H_M or MODE.D_H_M => $"{hours:D2}:{minutes:D2}",
            MODE.S => $"{seconds:D2}",
            MODE.SS => $"{seconds}",
            MODE.M => $"{seconds / Span.Minute}",
            _ => $"{hours:D2}:{minutes:D2}:{rest:D2}",
        };
    }
}

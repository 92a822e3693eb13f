using System.Globalization;

namespace Crownmere;

/// <summary>Helpers for calendar dates, weeks, Unix times and the time that has passed.</summary>
public static partial class XDateEx
{
    public static bool IsToday(DateTime dt) => dt.Date == DeviceClock.Now.Date;

    /// <summary>Monday is 1, Sunday is 7.</summary>
    public static int GetWeekDay(DateTime dt) => dt.DayOfWeek == DayOfWeek.Sunday ? 7 : (int)dt.DayOfWeek;

    /// <summary>A time on the day that the server has now.</summary>
    public static DateTime GetSpecifiedHourTime(int hour, int min) => GlobalManager.serverUTCTime.Date.AddHours(hour).AddMinutes(min);

    public static DateTime UnixTimeStampToDateTime(int unixTimeStamp) =>
        DeviceClock.ToLocal(DateTime.UnixEpoch.AddSeconds(unixTimeStamp));

    public static int GetDaysBetween(DateTime d1, DateTime d2) => WholeUnits((d2 - d1).TotalDays);

    public static int GetHoursBetween(DateTime d1, DateTime d2) => WholeUnits((d2 - d1).TotalHours);

    public static int GetMinutesBetween(DateTime d1, DateTime d2) => WholeUnits((d2 - d1).TotalMinutes);

    public static int GetSecondsBetween(DateTime d1, DateTime d2) => WholeUnits((d2 - d1).TotalSeconds);

    public static int WeekOfYear(DateTime date) => ISOWeek.GetWeekOfYear(date);

    /// <summary>The device's Unix time, rounded to the nearest second.</summary>
    public static int GetTimeStamp() => (int)Math.Min(ExactTimeStamp, int.MaxValue);

    /// <summary>The device's Unix time, also for a clock that shows a day after January 2038.</summary>
    internal static long ExactTimeStamp => (long)Math.Round((DeviceClock.UtcNow - DateTime.UnixEpoch).TotalSeconds);

    public static string ToShortTimeString(DateTime dateTime) => dateTime.ToString("t", CultureInfo.CurrentCulture);

    // The floor comes before the sign is dropped, so a span into the past counts a begun unit as a whole one.
    static int WholeUnits(double span) => Math.Abs((int)MathF.Floor((float)span));
}

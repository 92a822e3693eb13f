namespace Crownmere;

/// <summary>The server's clock and calendar, learnt from the time that every server reply carries.</summary>
public sealed class TimeMgr : Manager<TimeMgr>
{
    /// <summary>Server time of the last login, in Unix seconds.</summary>
    public int LoginTime { get; set; }

    /// <summary>Server clock minus device clock, in milliseconds.</summary>
    public long milliDelta { get; private set; }

    public int hoursOffset => (int)(milliDelta / 3_600_000);

    /// <summary>Minutes by which the server's time zone is ahead of UTC.</summary>
    public int utcOffsetServer { get; set; }

    /// <summary>Whole hours by which the server's time zone is ahead of UTC.</summary>
    public int ServerTimeZone
    {
        get => utcOffsetServer / 60;
        set => utcOffsetServer = value * 60;
    }

    /// <summary>The server's present instant, as a clock in the device's time zone shows it.</summary>
    public DateTime serverUTCTime => DeviceClock.ToLocal(DeviceClock.UtcNow.AddMilliseconds(milliDelta));

    /// <param name="time">The server's present time in Unix seconds. A date wouldn't do: when summer ends, clocks show one hour twice.</param>
    public void SyncServerTime(long time) =>
        milliDelta = (long)(DateTime.UnixEpoch.AddSeconds(Cap(time)) - DeviceClock.UtcNow).TotalMilliseconds;

    public DateTime ServerTimeToLocalTime(DateTime svrTime) => svrTime.AddMilliseconds(-milliDelta);

    public DateTime ServerHoursToLocalHours(DateTime svrTime) => svrTime.AddHours(-hoursOffset);

    public int GetClientUtcOffset() => (int)DeviceClock.Provider.LocalTimeZone.GetUtcOffset(DeviceClock.UtcNow).TotalMinutes;

    /// <summary>What a clock on the wall shows where the server stands.</summary>
    public DateTime GetServerLocalTime() => DeviceClock.UtcNow.AddMilliseconds(milliDelta).AddMinutes(utcOffsetServer);

    public DateTime GetServerLocalTime(int timeStamp) => DateTime.UnixEpoch.AddSeconds(timeStamp).AddMinutes(utcOffsetServer);

    /// <summary>The present server time in Unix seconds, the "now" of every rule of the game.</summary>
    public int GetTimeStamp() => (int)(XDateEx.ExactTimeStamp + milliDelta / 1000);

    /// <summary>A device time as server time; 0 stands for "no time" and stays 0.</summary>
    public int GetTimeStamp(int time) => time == 0 ? 0 : time + (int)(milliDelta / 1000);

    public long GetTimeStampMilli() => (long)Math.Round((DeviceClock.UtcNow - DateTime.UnixEpoch).TotalMilliseconds) + milliDelta;

    public double GetTimeStampMilli2() => GetTimeStampMilli() / 1000.0;

    public DateTime UnixTimeStampToDateTime(int unixTimeStamp) => XDateEx.UnixTimeStampToDateTime(unixTimeStamp);

    public DateTime UnixTimeStampToDateTime(long unixTimeStamp) => XDateEx.UnixTimeStampToDateTime(Cap(unixTimeStamp));

    public DateTime UnixTimeStampToDateTime2(int unixTimeStamp) => UnixTimeStampToDateTime(unixTimeStamp).AddMilliseconds(milliDelta);

    public DateTime UnixTimeStampToDateTime2(long unixTimeStamp) => UnixTimeStampToDateTime2(Cap(unixTimeStamp));

    public string GetServerDateString(long seconds, string format) =>
        LanguageCulture.Write(ServerCalendar(seconds), format);

    public string GetClientDateString(long seconds, string format) =>
        LanguageCulture.Write(DeviceClock.ToLocal(DateTime.UnixEpoch.AddSeconds(seconds)), format);

    /// <summary>The time between two dates in days, rounded: a day and eleven hours are 1, a day and thirteen hours are 2.</summary>
    public int GetPassedCalenderDays(DateTime t1, DateTime t2) => (int)Math.Round((t1 - t2).Duration().TotalDays);

    public int GetPassedCalenderDaysAfterLogin() => GetPassedCalenderDays(UnixTimeStampToDateTime(LoginTime), serverUTCTime);

    /// <summary>Whether a time lies on another day of the server than now, so that a thing once a day can be done again.</summary>
    public bool IsBeforeToday(long time) => GetPassedServerDays(time, Now) > 0;

    /// <summary>How often midnight came on the server's calendar between two times.</summary>
    public int GetPassedServerDays(long t1, long t2) => Math.Abs((ServerCalendar(t1).Date - ServerCalendar(t2).Date).Days);

    /// <summary>How many full spans of 24 hours lie between two times.</summary>
    public int GetPassedServerDays2(long t1, long t2) => (int)(Math.Abs(t1 - t2) / Span.Day);

    /// <summary>The next midnight of the server's calendar, when the game's daily counts start anew.</summary>
    public int GetNextDayStartTimeStamp()
    {
        var now = GetTimeStamp();
        return now + Span.Day - (int)ServerCalendar(now).TimeOfDay.TotalSeconds;
    }

    DateTime ServerCalendar(long seconds) => DateTime.UnixEpoch.AddSeconds(seconds).AddMinutes(utcOffsetServer);

    static int Cap(long unixTimeStamp) => (int)Math.Min(unixTimeStamp, int.MaxValue);
}

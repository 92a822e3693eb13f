/*
 * Sets the device clock by hand and checks the times that TimeMgr and XDateEx derive from it.
 * SyncServerTime keeps the difference between server and device, and later readings add it to the
 * device clock. The server's zone is set apart from the device's own offset, and the tests give
 * the two different values so that a mix-up shows.
 */
namespace Crownmere.Tests;

public sealed class TimeTests : CoreTest
{
    TimeMgr Server => TimeMgr.instance;

    [Fact]
    public void The_server_clock_runs_beside_the_device_clock()
    {
        Clock.Offset = TimeSpan.FromHours(5.5);
        var device = Server.GetTimeStamp();
        Server.SyncServerTime(device + 5400);

        // The server is 5400 s ahead: 5,400,000 ms, or 1.5 hours cut to 1. The client's offset of
        // 5.5 hours is given in minutes, 330.
        Assert.Equal((5_400_000, 1, device + 5400, 330),
            (Server.milliDelta, Server.hoursOffset, Server.GetTimeStamp(), Server.GetClientUtcOffset()));
        // A stamp of 0 stays 0 and does not get the difference; 1000 becomes 6400.
        Assert.Equal((0, 6400), (Server.GetTimeStamp(0), Server.GetTimeStamp(1000)));
        Assert.Equal(DeviceClock.Now.AddMinutes(90), Server.serverUTCTime);
        // A stamp too large for an int is held at int.MaxValue.
        Assert.Equal(int.MaxValue, (Server.UnixTimeStampToDateTime(long.MaxValue) - XDateEx.UnixTimeStampToDateTime(0)).TotalSeconds);
    }

    /// <summary>When summer ends, clocks show the hour from two to three twice.</summary>
    [Theory]
    [InlineData("2024-03-31 01:59:59", "03:00:09")]
    [InlineData("2024-10-27 01:30", "02:30:10")]
    [InlineData("2024-10-27 02:30", "02:30:10")]
    public void No_change_of_the_clocks_moves_the_server_time(string utc, string shown)
    {
        // The lead of ten seconds carries the first case over the change of the clocks. The other
        // two lie an hour apart but show the same 02:30:10, so the stamp must not be worked out
        // from the shown time.
        Clock.UtcNow = DateTime.Parse(utc);
        var device = Server.GetTimeStamp();
        Server.SyncServerTime(device + 10);
        Assert.Equal((device + 10, shown), (Server.GetTimeStamp(), $"{GlobalManager.serverUTCTime:HH:mm:ss}"));
        // Three hours and ten seconds have passed by the server's time, which is given as 3 hours
        // even across a change.
        Assert.Equal(Localization.Get("clan_function_38", 3), ZemUnionController.GetTimeStr(device - 3 * Span.Hour));
    }

    [Fact]
    public void The_server_time_holds_although_the_device_shows_a_year_beyond_all_numbers()
    {
        const int Present = 1_800_000_000;
        // In 2042 the device's seconds exceed int.MaxValue, which is reached in 2038, while the
        // server's stamp still fits.
        Clock.UtcNow = new(2042, 11, 4);
        Server.SyncServerTime(Present);
        Assert.Equal(Present, Server.GetTimeStamp());
    }

    [Theory]
    [InlineData("2024-03-10 12:00:00", 8, 4 * Span.Hour)] // 20:00 there
    [InlineData("2024-03-10 15:59:59", 8, 1)]
    [InlineData("2024-03-10 16:00:00", 8, Span.Day)]
    [InlineData("2024-03-10 01:00:00", -3, 2 * Span.Hour)]
    [InlineData("2024-03-10 18:29:59", 5.5, 1)]
    public void A_new_day_begins_at_midnight_where_the_server_stands(string utc, double zone, int secondsLeft)
    {
        Clock.UtcNow = DateTime.Parse(utc);
        // The device's own zone must play no part in the server's day.
        Clock.Offset = TimeSpan.FromHours(-7);
        // This offset is in minutes: 5.5 hours make 330, and 18:29:59 becomes 23:59:59 with one
        // second left. At midnight itself a full day is left, not zero.
        Server.utcOffsetServer = (int)(zone * 60);
        Assert.Equal(secondsLeft, Server.GetNextDayStartTimeStamp() - Server.GetTimeStamp());
        Assert.Equal(Clock.UtcNow.AddHours(zone), Server.GetServerLocalTime());
    }

    [Fact]
    public void Days_and_dates_follow_the_calendar_that_is_asked_for()
    {
        Server.ServerTimeZone = 8;
        Clock.Offset = TimeSpan.FromHours(-3);
        Assert.Equal(("01/01 08:00", "12/31 21:00"),
            (Server.GetServerDateString(0, "MM/dd HH:mm"), Server.GetClientDateString(0, "MM/dd HH:mm")));

        // With the server at +8, its midnight falls on 16:00 UTC. Ten minutes across it count as
        // one day in either direction, while the 23 hours after it count as none.
        const long midnight = 16 * Span.Hour;
        Assert.Equal([0, 1, 1, 0], [Server.GetPassedServerDays(5, 5), Server.GetPassedServerDays(midnight - 60, midnight + 540),
            Server.GetPassedServerDays(midnight + 540, midnight - 60), Server.GetPassedServerDays(midnight, midnight + 23 * Span.Hour)]);
        // This variant counts full spans of 24 hours: 86399 s are none, though they pass the
        // server's midnight.
        Assert.Equal([0, 1], [Server.GetPassedServerDays2(0, 86399), Server.GetPassedServerDays2(Span.Day, 0)]);
        var day = new DateTime(2024, 1, 1);
        // Rounded to the nearest day: 35 hours are 1.46 days and give 1, 37 hours are 1.54 and
        // give 2.
        Assert.Equal([1, 2], [Server.GetPassedCalenderDays(day, day.AddHours(35)), Server.GetPassedCalenderDays(day.AddHours(37), day)]);
    }

    [Fact]
    public void Weeks_and_spans()
    {
        // Weeks follow ISO 8601: 1 January 2021 still belongs to week 53, and Monday, 30 December
        // 2019 already opens week 1. Sunday is day 7.
        Assert.Equal([53, 53, 1], new[] { "2021-01-01", "2020-12-31", "2019-12-30" }.Select(date =>
            XDateEx.WeekOfYear(DateTime.Parse(date))));
        Assert.Equal([7, 1], new[] { "2024-03-10", "2024-03-11" }.Select(date => XDateEx.GetWeekDay(DateTime.Parse(date))));
        var now = DeviceClock.Now;
        // Hours are rounded down before the sign is dropped: 1.5 gives 1, but -1.5 becomes -2 and
        // gives 2.
        Assert.Equal([1, 2], [XDateEx.GetHoursBetween(now, now.AddMinutes(90)), XDateEx.GetHoursBetween(now, now.AddMinutes(-90))]);
    }
}

using System.Globalization;

namespace Crownmere.Tests;

/// <summary>
/// A clock that only a test moves, and the zone it stands in, with summer time from the last Sunday of March to that of October.
/// <c>NOW=2028-02-29T08:00 ./test</c> lets all tests play on another day, <c>NOW=2028-02-29T08:00+05:30 ./test</c> in another country too,
/// and <c>NOW=2024-10-27T01:30 ./test</c> in the hour that comes twice.
/// </summary>
public sealed class ManualClock : TimeProvider
{
    const int March = 3, October = 10;

    static readonly DateTimeOffset s_first = Environment.GetEnvironmentVariable("NOW") is { Length: > 0 } day
        ? DateTimeOffset.Parse(day, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal) : new(2024, 3, 10, 12, 0, 0, default);

    /// <summary>At two in the morning clocks are put forward to three, and at three they are put back to two.</summary>
    static readonly TimeZoneInfo.AdjustmentRule s_summer = TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(DateTime.MinValue.Date,
        DateTime.MaxValue.Date, TimeSpan.FromHours(1), LastSunday(March, 2), LastSunday(October, 3));

    /// <summary>Universal time, whatever kind of time it is set to.</summary>
    public DateTime UtcNow { get; set => field = DateTime.SpecifyKind(value, DateTimeKind.Utc); } = s_first.UtcDateTime;

    /// <summary>How far the zone is ahead of universal time in winter.</summary>
    public TimeSpan Offset { get; set; } = s_first.Offset;

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.CreateCustomTimeZone("test", Offset, null, null, null, [s_summer]);

    public override DateTimeOffset GetUtcNow() => new(UtcNow);

    public void Advance(double seconds) => UtcNow = UtcNow.AddSeconds(seconds);

    static TimeZoneInfo.TransitionTime LastSunday(int month, int hour) =>
        TimeZoneInfo.TransitionTime.CreateFloatingDateRule(new(1, 1, 1, hour, 0, 0), month, 5, DayOfWeek.Sunday);
}

using System.Globalization;

namespace Crownmere.Tests;

/// <summary>
/// A clock that only a test moves, and the zone it stands in. <c>NOW=2028-02-29T08:00 ./test</c> lets all tests play on another day,
/// and <c>NOW=2028-02-29T08:00+05:30 ./test</c> in another country too.
/// </summary>
public sealed class ManualClock : TimeProvider
{
    static readonly DateTimeOffset s_first = Environment.GetEnvironmentVariable("NOW") is { Length: > 0 } day
        ? DateTimeOffset.Parse(day, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal) : new(2024, 3, 10, 12, 0, 0, default);

    /// <summary>Universal time, whatever kind of time it is set to.</summary>
    public DateTime UtcNow { get; set => field = DateTime.SpecifyKind(value, DateTimeKind.Utc); } = s_first.UtcDateTime;

    public TimeSpan Offset { get; set; } = s_first.Offset;

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.CreateCustomTimeZone("test", Offset, null, null);

    public override DateTimeOffset GetUtcNow() => new(UtcNow);

    public void Advance(double seconds) => UtcNow = UtcNow.AddSeconds(seconds);
}

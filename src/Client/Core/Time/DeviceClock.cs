namespace Crownmere;

/// <summary>The device's clock and time zone. A test puts its own <see cref="TimeProvider"/> in place.</summary>
public static class DeviceClock
{
    public static TimeProvider Provider { get; set; } = TimeProvider.System;

    public static DateTime UtcNow => Provider.GetUtcNow().UtcDateTime;

    public static DateTime Now => ToLocal(UtcNow);

    /// <summary>A date to show. No way leads back, see BannedSymbols.txt.</summary>
    public static DateTime ToLocal(DateTime utc) => TimeZoneInfo.ConvertTimeFromUtc(utc, Provider.LocalTimeZone);
}

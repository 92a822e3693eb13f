namespace Crownmere;

/// <summary>Lengths of time in seconds, in which the game reckons.</summary>
public static class Span
{
    public const int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour, Week = DaysOfWeek * Day;

    public const int DaysOfWeek = 7;
}

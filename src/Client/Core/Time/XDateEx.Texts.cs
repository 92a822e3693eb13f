namespace Crownmere;

/// <remarks>Days and spans in the player's language.</remarks>
public static partial class XDateEx
{
    const int MostDays = 14;

    public static string GetWeekSortDay(DateTime dt) => Localization.Get($"word_week_{GetWeekDay(dt)}");

    /// <summary>How long ago a server time was, in words.</summary>
    public static string ToDateSpace(int value) => (Now - value) switch
    {
        > Span.Day and var s => Localization.Get("word_timeTips3", Math.Min(s / Span.Day, MostDays)),
        > Span.Hour and var s => Localization.Get("word_timeTips2", s / Span.Hour, s % Span.Hour / 60),
        var s => Localization.Get("word_timeTips1", s / 60),
    };
}

namespace Crownmere;

/// <summary>The great events of a season in the ancient realm: how their goals are meant.</summary>
public static class GreatEvents
{
    /// <summary>How far one is, its "fn".</summary>
    public const int Taken = 1, Running = 2, Missed = 3, Closed = 4, Waiting = 5;

    /// <summary>The "status" of a task whose reward waits until honour is no longer won.</summary>
    public const int AfterTheEnd = 2;

    /// <summary>An event's "type": a place that must not be passed, or a level. All others ask for a number.</summary>
    const int Place = 6, Level = 8;

    public static bool AsksForPlace(JsonTree row) => row.GetInt("type") == Place;

    public static bool AsksForLevel(JsonTree row) => row.GetInt("type") == Level;

    /// <param name="row">The event's row.</param>
    /// <param name="count">The place, the level or the number that a lord has come to.</param>
    public static bool IsReached(JsonTree row, long count) =>
        AsksForPlace(row) ? count <= row.GetInt64("target_num") : count >= row.GetInt64("target_num");
}

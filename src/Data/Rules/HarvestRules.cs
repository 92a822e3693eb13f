namespace Crownmere;

/// <summary>Since when a field holds what it has produced.</summary>
public static class HarvestRules
{
    /// <summary>For how many seconds a field had produced what it still held when its last build began.</summary>
    public const string Waiting = "waiting";

    /// <summary>While it is being built, that is the end of the build; what has waited counts from then on.</summary>
    public static long Start(JsonTree building, long now) => building.GetInt64("start_time", now) is var start && start > now
        ? start : start - building.GetInt64(Waiting);

    /// <summary>How many fields have brought something, of those that were asked. Only they count as harvests.</summary>
    /// <param name="yields">What each has brought; nothing where the warehouse is full.</param>
    public static int Brought(JsonTree yields) => yields.Rows.Count(static field => !field.Row.IsEmpty());
}

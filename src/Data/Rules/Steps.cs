namespace Crownmere;

/// <summary>Rewards for reaching a number: boxes, levels, tasks.</summary>
public static class Steps
{
    /// <summary>The steps that are reached and not taken.</summary>
    /// <param name="steps">What each asks for, by its id.</param>
    /// <param name="taken">Holds 1 for each that was taken.</param>
    public static List<string> Waiting(JsonTree? steps, JsonTree? taken, long reached) =>
        (steps ?? JsonTree.Empty).GetKeys().FindAll(id => steps!.GetInt64(id) <= reached && taken?.GetInt(id) != 1);

    /// <summary>The row between whose bounds a number lies, such as the places of a ranking that share a prize.</summary>
    /// <param name="first">The columns of the bounds; both belong to the row.</param>
    public static JsonTree? RowAt(JsonTree? rows, long number, string first = "rank_min", string last = "rank_max") =>
        rows?.Values.OfType<JsonTree>().FirstOrDefault(row => row.GetInt64(first) <= number && number <= row.GetInt64(last));

    /// <summary>How many levels are reached, counted from 1 on.</summary>
    /// <param name="column">What a level's row calls the number that it asks for.</param>
    public static int LevelOf(JsonTree levels, string column, long number)
    {
        var level = 0;
        while (levels.GetSubJsonTree($"{level + 1}") is { } next && next.GetInt64(column) <= number)
            level++;
        return level;
    }
}

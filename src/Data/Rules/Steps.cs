namespace Crownmere;

/// <summary>Rewards for reaching a number: boxes, levels, tasks.</summary>
public static class Steps
{
    /// <summary>The steps that are reached and not taken.</summary>
    /// <param name="steps">What each asks for, by its id.</param>
    /// <param name="taken">Holds 1 for each that was taken.</param>
    public static List<string> Waiting(JsonTree? steps, JsonTree? taken, long reached) =>
        (steps ?? JsonTree.Empty).GetKeys().FindAll(id => steps!.GetInt64(id) <= reached && taken?.GetInt(id) != 1);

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

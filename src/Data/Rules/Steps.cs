namespace Crownmere;

/// <summary>Rewards for reaching a number: boxes, levels, tasks.</summary>
public static class Steps
{
    /// <summary>The steps that are reached and not taken.</summary>
    /// <param name="steps">What each asks for, by its id.</param>
    /// <param name="taken">Holds 1 for each that was taken.</param>
    public static List<string> Waiting(JsonTree? steps, JsonTree? taken, long reached) =>
        (steps ?? JsonTree.Empty).GetKeys().FindAll(id => steps!.GetInt64(id) <= reached && taken?.GetInt(id) != 1);
}

namespace Crownmere.Server;

/// <summary>Rewards for reaching a number, each taken once. A task is a ladder of one step.</summary>
public static class Ladder
{
    /// <summary>Marks a step as taken; refuses one that isn't reached, or was taken before.</summary>
    /// <param name="steps">What each step asks for, by its id.</param>
    /// <param name="taken">Holds 1 for each step that was taken.</param>
    public static void Take(JsonTree? steps, JsonTree taken, string id, long reached)
    {
        if (steps is null || !Waiting(steps, taken, reached).Contains(id))
            throw new Refusal(Refusal.BadRequest);
        taken[id] = 1;
    }

    /// <summary>The steps that are reached and not taken.</summary>
    public static List<string> Waiting(JsonTree steps, JsonTree taken, long reached) =>
        steps.GetKeys().FindAll(id => steps.GetInt64(id) <= reached && taken.GetInt(id) != 1);
}

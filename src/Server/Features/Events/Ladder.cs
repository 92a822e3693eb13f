namespace Crownmere.Server;

/// <summary>
/// Rewards for reaching a number, each taken once. A task is a ladder of one step, and a paid track a second one on the same steps.
/// </summary>
public static class Ladder
{
    /// <summary>Marks a step as taken; refuses one that isn't reached, or was taken before.</summary>
    /// <param name="steps">What each step asks for, by its id.</param>
    /// <param name="taken">Holds 1 for each step that was taken.</param>
    public static void Take(JsonTree? steps, JsonTree taken, string id, long reached) =>
        taken[id] = Steps.Waiting(steps, taken, reached).Contains(id) ? 1 : throw new Refusal(Refusal.BadRequest);
}

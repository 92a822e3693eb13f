namespace Crownmere;

/// <summary>
/// What the game tells features that it can do without, and asks of them: the lovers, the smith. Each
/// sets its own when it starts; without it the answers are those of a player who has nothing to do with it.
/// </summary>
public static class FeatureLinks
{
    /// <summary>Hands out the finished step of the guide that the server should know of, once.</summary>
    public static Func<string?> TakeGuideStep { get; set; } = static () => null;
}

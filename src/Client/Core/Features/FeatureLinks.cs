namespace Crownmere;

/// <summary>
/// What the game tells features that it can do without, and asks of them: the lovers, the smith. Each
/// sets its own when it starts; without it the answers are those of a player who has nothing to do with it.
/// </summary>
public static class FeatureLinks
{
    /// <summary>Hands out the finished step of the guide that the server should know of, once.</summary>
    public static Func<string?> TakeGuideStep { get; set; } = static () => null;

    /// <summary>Whether a lover of the lord waits for him, and whether he may look for another one.</summary>
    public static Func<bool> HasLoverNews { get; set; } = static () => false;

    public static Func<bool> CanSearchLover { get; set; } = static () => false;
}

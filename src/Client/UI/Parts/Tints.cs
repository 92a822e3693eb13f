namespace Crownmere;

/// <summary>
/// Colour tags for texts, each ended by "[-]". Whatever isn't judged, quiet or a way has no tag. Text turns them as light or as dark as its
/// ground asks for, so the same tag serves pages and dark plates.
/// </summary>
public static class Tints
{
    /// <summary>Green is better or met, red is worse or lacking.</summary>
    public const string Better = "[48683C]", Worse = "[BE3047]";

    /// <summary>Better and worse where the ground is known to be dark.</summary>
    public const string BetterOnDark = "[9DC070]", WorseOnDark = "[E48982]";

    /// <summary>What matters less just now, and what stands out without being good or bad.</summary>
    public const string Quiet = "[8A90A3]", Strong = "[F0A22E]";

    /// <summary>A place or a page that a click leads to.</summary>
    public const string Link = "[00829E]";

    /// <summary>Nothing special, between words that have a colour.</summary>
    public const string Plain = "[FFE5C4]";
}

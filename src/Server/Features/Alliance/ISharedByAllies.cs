namespace Crownmere.Server;

/// <summary>
/// Counts for players what they do together with their allies. What somebody has reached by then stays his when he loses them, in
/// whatever way that happens; only what the alliance as a whole wins later stays with it.
/// </summary>
public interface ISharedByAllies
{
    /// <summary>Whether a lord without allies has nothing to do there.</summary>
    bool NeedsAllies => true;

    /// <summary>Somebody is about to take his share along. What all have reached by now stays each member's.</summary>
    void Keep(Player member, Alliance alliance) { }

    /// <summary>A player is about to leave his alliance, or it is about to end.</summary>
    void Part(Player player, Alliance alliance) { }

    /// <summary>His alliance has become one with another, in which he goes on.</summary>
    void GoOver(Player player, Alliance from, Alliance to) { }
}

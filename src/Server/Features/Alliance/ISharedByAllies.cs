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

    /// <summary>What a player gets when his alliance as a whole wins. It is paid by <see cref="Alliances.Pay"/>.</summary>
    IEnumerable<SharedPrize> PrizesOf(Player player) => [];
}

/// <summary>A player's prize for something that alliances win as a whole.</summary>
/// <param name="What">Names it among all those that he may wait for.</param>
/// <param name="Start">Since when they fight for it.</param>
/// <param name="End">When it is decided.</param>
/// <param name="Award">What he gets for an alliance as it stands, or nothing.</param>
public sealed record SharedPrize(string What, long Start, long End, Func<Alliance, Award?> Award);

/// <param name="Worth">The more, the better; it is compared only with what other alliances win at the same time.</param>
/// <param name="Letter">The mail that brings it.</param>
public sealed record Award(long Worth, JsonTree Letter);

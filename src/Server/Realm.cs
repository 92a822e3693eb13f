namespace Crownmere.Server;

/// <summary>What concerns the whole world.</summary>
public sealed class Realm : Record
{
    /// <summary>Drawn when the world begins. Those of old have none, and keep the luck that they had.</summary>
    internal const string Luck = "luck";

    /// <summary>When the world began. Heroes and buildings that come later count the days from it.</summary>
    public long Born => State.GetInt64("born");

    /// <summary>The seconds by which its calendar is ahead of universal time. Its days begin with those of whoever began it.</summary>
    public int Zone => State.GetInt("zone");

    /// <summary>How far the world's time is ahead of the machine's.</summary>
    public long Ahead => State.GetInt64("ahead");

    /// <summary>See <see cref="ServerClock.Earlier"/>.</summary>
    public IReadOnlyList<int> AheadBefore => State.GetIntList("ahead_before");

    /// <summary>How much of that was wanted. Older worlds don't know, and come back to the machine's time when they can.</summary>
    public long Skipped => State.GetInt64("skipped");

    /// <summary>
    /// Luck that nobody has to keep, since it follows from a day, a round or a place. Each world has its own, so nobody can reckon it.
    /// </summary>
    public Random LuckOf(long about) => new(unchecked((int)about + State.GetInt(Luck)));
}

using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Crownmere.Server;

/// <summary>What concerns the whole world.</summary>
public sealed class Realm : Record
{
    /// <summary>Drawn when the world begins.</summary>
    internal const string Luck = "dice";

    /// <summary>Worlds of old have this, or nothing, and keep the luck that they had: their cups have begun with it.</summary>
    const string OldLuck = "luck";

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
    public Random LuckOf(long about) => State.ContainsKey(Luck) ? DiceFor($"{about} {State.GetInt(Luck)}")
        : new(unchecked((int)about + State.GetInt(OldLuck)));

    /// <summary>
    /// The same dice for the same words. Dice with seeds in a row fall in a row too, so that all would have their good days together; a
    /// hash leaves no such order.
    /// </summary>
    internal static Random DiceFor(string words) =>
        new(BinaryPrimitives.ReadInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(words))));
}

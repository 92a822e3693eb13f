namespace Crownmere;

/// <summary>
/// How large things may be that come from elsewhere, in bytes, unpacked. Whoever reads more than he must can be stopped by a few packed
/// ones. All of these are many times what the game ever needs.
/// </summary>
public static class Limits
{
    /// <summary>What a server says at once, in answer to a request or over the socket.</summary>
    public const int Answer = 32 << 20;

    /// <summary>A message of a client.</summary>
    public const int Message = 1 << 20;

    /// <summary>A file of tables, texts or pictures, or an archive of them.</summary>
    public const int File = 64 << 20;

    /// <summary>The letters of a name that nobody knows, where it is noted.</summary>
    public const int Name = 64;
}

/*
 * Builds dotted paths in one char array rented from the shared pool. Append adds a key, and
 * setting Length back to an earlier value drops it again.
 */
using System.Buffers;

namespace Crownmere;

/// <summary>A path that grows and shrinks during a walk without making a text for each step.</summary>
ref struct PathWriter
{
    char[] m_buffer;

    public PathWriter(string start)
    {
        m_buffer = ArrayPool<char>.Shared.Rent(Math.Max(start.Length, 256));
        start.CopyTo(m_buffer);
        Length = start.Length;
    }

    public int Length { get; set; }

    public readonly ReadOnlySpan<char> Text => m_buffer.AsSpan(0, Length);

    public void Append(string key)
    {
        // The 1 is room for the dot: "a.b" plus "cd" needs 3 + 1 + 2 = 6.
        var needed = Length + 1 + key.Length;
        if (needed > m_buffer.Length)
            Grow(needed);
        if (Length > 0)
            m_buffer[Length++] = '.';
        key.CopyTo(m_buffer.AsSpan(Length));
        Length += key.Length;
    }

    /// <summary>
    /// Spans taken from Text must not be read after this, since the pool may rent the array out
    /// again.
    /// </summary>
    public readonly void Dispose() => ArrayPool<char>.Shared.Return(m_buffer);

    void Grow(int needed)
    {
        var larger = ArrayPool<char>.Shared.Rent(needed * 2);
        Text.CopyTo(larger);
        ArrayPool<char>.Shared.Return(m_buffer);
        m_buffer = larger;
    }
}

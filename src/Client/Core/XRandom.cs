namespace Crownmere;

/// <summary>The game's seeded random numbers: the same seed gives the same sequence on every device, so battles can be replayed.</summary>
public sealed class XRandom
{
    const double DrawToUnit = 2.328306435454494e-10;

    uint m_seed1;
    uint m_seed2;

    public static XRandom NewXRandom()
    {
        var random = new XRandom();
        random.InitSeed();
        return random;
    }

    /// <summary>Draws since the last seeding.</summary>
    public int debugCount { get; set; }

    /// <summary>Where the sequence stands. Setting it back makes the same draws come again.</summary>
    public (uint, uint, int) State
    {
        get => (m_seed1, m_seed2, debugCount);
        set => (m_seed1, m_seed2, debugCount) = value;
    }

    /// <summary>The next draw, above 0 and at most 1.</summary>
    public float value => (float)((Draw() + 1.0) * DrawToUnit);

    public void SetSeed(uint seed)
    {
        debugCount = 0;
        m_seed1 = (seed >> 16) + 7759;
        m_seed2 = (seed & 0xFFFF) + 9283;
    }

    /// <summary>Draws a seed and returns it; with it <see cref="SetSeed"/> repeats the sequence.</summary>
    public uint InitSeed()
    {
        var seed = (uint)GlobalManager.random.NextInt64(1L << 32);
        SetSeed(seed);
        return seed;
    }

    public float Range(float a, float b) => (b - a) * value + a;

    /// <summary>A whole number from a to b; both ends come half as often as the numbers between them.</summary>
    public int GetRangedInt(int a, int b) => (int)MathF.Round(Range(a, b));

    uint Draw()
    {
        debugCount++;
        m_seed1 = (m_seed1 & 0xFFFF) * 36969 + (m_seed1 >> 16);
        m_seed2 = (m_seed2 & 0xFFFF) * 18000 + (m_seed2 >> 16);
        return (m_seed1 << 16) + m_seed2;
    }
}

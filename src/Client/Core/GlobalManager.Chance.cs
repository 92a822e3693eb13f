namespace Crownmere;

/// <remarks>Numbers drawn by chance, in ranges and for battles.</remarks>
public sealed partial class GlobalManager
{
    /// <summary>All luck of the client. Whoever sets it begins the other series anew too, so that one seed repeats them all.</summary>
    public static Random random
    {
        get;
        set
        {
            field = value;
            xRandom.InitSeed();
            combatRandom.InitSeed();
        }
#pragma warning disable RS0030 // Here the luck begins.
    } = new();
#pragma warning restore RS0030

    public static XRandom xRandom { get; } = XRandom.NewXRandom();

    /// <summary>Chance in battles. A replay sets the seed of its battle and draws the same numbers.</summary>
    public static XRandom combatRandom { get; } = XRandom.NewXRandom();

    /// <summary>Begins a new series of chances for a battle and gives the seed that repeats it.</summary>
    public static uint InitCombatRandomSeed() => combatRandom.InitSeed();

    public static void SetCombatRandomSeed(uint seed) => combatRandom.SetSeed(seed);

    public static float GetRandomRange(float a, float b) => (b - a) * random.NextSingle() + a;

    /// <summary>A whole number from a to b; a when b is not above it.</summary>
    public static int GetRandomRangeInt(int a, int b) => (int)MathF.Round(GetRandomRange(a, Math.Max(a, b)));
}

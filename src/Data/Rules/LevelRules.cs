namespace Crownmere;

/// <summary>What the next level of a building or a technology takes.</summary>
public static class LevelRules
{
    /// <summary>Buildings grow by plain levels up to here and then by stars, with so many steps for each.</summary>
    public const int LastLevel = 30, StarSteps = 10;

    /// <summary>A building's note of how high the one was that its lord has torn down for it.</summary>
    public const string Before = "before";

    /// <summary>Whether a building is higher than what was torn down for it. To build the same again is no deed.</summary>
    public static bool IsProgress(JsonTree building) => building.GetInt("build_lv") > building.GetInt(Before);

    /// <summary>A building's whole stars, and its steps to the next: 0 and 1 at level 31, 1 and 0 at level 40.</summary>
    public static (int Stars, int Step) Stars(int level) => Math.DivRem(level - LastLevel, StarSteps);

    /// <summary>Whether a level completes a star.</summary>
    public static bool IsStar(int level) => level > LastLevel && Stars(level).Step == 0;

    /// <summary>What is to be paid of a good.</summary>
    /// <param name="amount">What the table asks for.</param>
    /// <param name="saved">The bonus that makes it cheaper.</param>
    /// <param name="part">What a boon leaves of it.</param>
    public static long Price(long amount, float saved, float part = 1) => (long)MathF.Floor(part * (amount / (1 + saved)));

    /// <param name="seconds">What the table says.</param>
    /// <param name="faster">The bonus that shortens it.</param>
    /// <param name="part">What a boon leaves of it.</param>
    public static int Seconds(int seconds, float faster, float part = 1) => (int)MathF.Round(part * (seconds / (1 + faster)));
}

namespace Crownmere;

/// <summary>What lovers learn of what they are gifted in.</summary>
public static class LoverStudies
{
    /// <summary>The bond that a lover asks for who can't learn yet.</summary>
    public const int Closed = 999999;

    /// <summary>Less than anybody can read.</summary>
    const double Hair = 0.00001;

    /// <summary>Whether a talent has reached its end. Many small steps lead there, and their sum may stop a hair below it.</summary>
    public static bool IsAtEnd(double value, double most) => value > most - Hair;
}

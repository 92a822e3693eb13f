namespace Crownmere;

/// <summary>What client and server both name of the rebels who attack an alliance.</summary>
public static class RebelRules
{
    /// <summary>How it stands with them, their "fn".</summary>
    public const int Running = 1, StartingSoon = 2;

    /// <summary>Whom a ranking of those who beat them back compares.</summary>
    public const int OfLords = 1, OfAlliances = 2;
}

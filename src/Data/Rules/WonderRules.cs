namespace Crownmere;

/// <summary>What client and server both name of wonders and of who fights for them.</summary>
public static class WonderRules
{
    /// <summary>A kingdom's throne, the capital of the empire, and what smelts in the mines.</summary>
    public const string Throne = "100", Capital = "300", Smeltery = "7001";

    /// <summary>The title of the lord to whom a king leaves it to decide on newcomers.</summary>
    public const string Gatekeeper = "38";

    /// <summary>How a lord has held one, in the ranking.</summary>
    public const int Held = 1, HeldForGood = 2;

    /// <summary>What a bonus needs: nothing, or the land of those who hold its wonder.</summary>
    public const int Always = 1, WithLand = 2;

    /// <summary>Whose merit is ranked.</summary>
    public const int OfOwnKingdom = 1, OfAll = 2;
}

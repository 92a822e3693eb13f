namespace Crownmere;

/// <summary>What client and server both name of rankings.</summary>
public static class RankingRules
{
    /// <summary>Those that are reckoned in ways of their own, by their numbers.</summary>
    public const string Arena = "3", AncientArena = "17", Titles = "25", KingdomPower = "26", AncientPoints = "27";

    /// <summary>So many rows are told at once.</summary>
    public const int LongestPage = 200;
}

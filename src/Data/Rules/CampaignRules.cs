namespace Crownmere;

/// <summary>What client and server both name of the campaign.</summary>
public static class CampaignRules
{
    /// <summary>How many stars a victory can bring.</summary>
    public const int MostStars = 3;

    /// <summary>So many heroes go into a battle together, there and in the arenas, on places that are counted from 0.</summary>
    public const int TeamSize = 5, LastPlace = 8;
}

namespace Crownmere;

/// <summary>What client and server both name of the campaign.</summary>
public static class CampaignRules
{
    /// <summary>How many stars a victory can bring.</summary>
    public const int MostStars = 3;

    /// <summary>What the record of a battle calls the number of the player's heroes who fell.</summary>
    public const string Fallen = "fallen";

    /// <summary>So many heroes go into a battle together, there and in the arenas, on places that are counted from 0.</summary>
    public const int TeamSize = 5, LastPlace = 8;

    /// <summary>All stars when nobody fell, and one less for each who did. A victory always brings one.</summary>
    public static int Stars(int fallen) => Math.Clamp(MostStars - fallen, 1, MostStars);
}

namespace Crownmere;

/// <summary>What client and server both name of the campaign.</summary>
public static class CampaignRules
{
    /// <summary>How many stars a victory can bring.</summary>
    public const int MostStars = 3;
}

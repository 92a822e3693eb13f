namespace Crownmere;

/// <summary>Packs with rules of their own, by their ids in the table "payment_pc_h5".</summary>
public static class PackIds
{
    public const string Honour = "2000", WarCoins = "2001", GrowthPlan = "2501", FeastPass = "5601", DoubleStars = "7600";
}

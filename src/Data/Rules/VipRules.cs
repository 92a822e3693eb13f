namespace Crownmere;

/// <summary>What a VIP level brings.</summary>
public static class VipRules
{
    /// <summary>Where an item comes from that brings VIP points or time: the bag, or the store.</summary>
    public const int Owned = 0, Bought = 1;

    /// <summary>Seconds at the end of a build or a research that are free.</summary>
    public static int FreeSeconds(ITables tables, int level) => tables["payment_vip_effect"].GetInt($"{level}.vip_effect.free_time");
}

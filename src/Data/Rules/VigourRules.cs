namespace Crownmere;

/// <summary>The lord's vigour for the campaign. Time brings it back, and a few draughts a day are for sale.</summary>
public static class VigourRules
{
    /// <summary>Time brings no more than this.</summary>
    public const int Full = 120;

    /// <param name="stored">What was left.</param>
    /// <param name="since">When the next point began to come back.</param>
    public static int At(ITables tables, int stored, long since, long now) => Recovery.Count(stored, since, now, Full, Period(tables));

    /// <summary>Since when the next point comes back, to keep with what there is now.</summary>
    public static long Since(ITables tables, int stored, long since, long now) =>
        Recovery.StartAfter(At(tables, stored, since, now), since, now, Full, Period(tables));

    /// <summary>Seconds until the next point is back.</summary>
    public static int ToNext(ITables tables, long since, long now) => Recovery.ToNext(since, now, Period(tables));

    /// <summary>How many draughts a lord can buy in a day.</summary>
    public static int ForSale(ITables tables, int vip) => tables["payment_vip_effect"].GetInt($"{vip}.vip_effect.power_time");

    /// <summary>The price of the next one in diamonds; 0 when there is none.</summary>
    /// <param name="bought">How many he has bought today.</param>
    public static int Price(ITables tables, string draught, int bought) =>
        tables["lord_power_price"].GetInt($"{bought + 1}.item_price.{draught}.price");

    static int Period(ITables tables) => tables["lord_power"].GetInt("PW.time");
}

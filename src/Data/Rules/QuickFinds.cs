namespace Crownmere;

/// <summary>A few times a day the team brings some hours of its finds at once: first for nothing, then for diamonds.</summary>
public static class QuickFinds
{
    /// <summary>What those cost that come after the last row of prices.</summary>
    const int HighestPrice = 1200;

    /// <summary>How often in a day.</summary>
    public static int Most(ITables tables, int vip) =>
        Free(tables) + tables["payment_vip_effect"].GetInt($"{vip}.vip_effect.time_on");

    /// <summary>The price of the next time in diamonds; 0 is free.</summary>
    /// <param name="used">How often the player had it today.</param>
    public static int Price(ITables tables, int used) =>
        used < Free(tables) ? 0 : tables["lord_power_price"].GetInt($"{used - Free(tables) + 1}.price", HighestPrice);

    static int Free(ITables tables) => tables["tolvar_rule"].GetInt("time_on_num");
}

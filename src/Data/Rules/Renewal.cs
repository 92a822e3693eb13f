namespace Crownmere;

/// <summary>Other goods in a store before their time: a few times a day, the first ones for nothing.</summary>
/// <param name="Left">How often the player can still have them.</param>
/// <param name="Price">What the next time costs in diamonds.</param>
public readonly record struct Renewal(int Left, int Price)
{
    /// <summary>Bargains grow dearer each time. When he has had them all, the last price stays: they aren't free again.</summary>
    /// <param name="free">How often he had others for nothing.</param>
    /// <param name="paid">How often he has paid for them.</param>
    public static Renewal OfBargains(ITables tables, int free, int paid)
    {
        var rules = tables["daily_store_rule"];
        var prices = rules.GetTree("store_refresh_price");
        return new(rules.GetInt("store_refresh_time") - free - paid,
            free < rules.GetInt("store_free_refresh_num") ? 0 : prices.GetInt($"{Math.Min(paid + 1, prices.Count)}"));
    }

    /// <summary>What it costs to renew the store that takes laurels.</summary>
    public static Renewal OfLaurels(ITables tables, int free, int paid)
    {
        var rules = tables["tolvar_rule"];
        return new(rules.GetInt("active_store_update_all_time") - free - paid,
            free < rules.GetInt("active_store_update_time") ? 0 : rules.GetInt("active_store_update_price"));
    }
}

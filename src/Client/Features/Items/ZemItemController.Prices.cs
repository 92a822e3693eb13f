namespace Crownmere;

/// <remarks>What time and goods cost in diamonds.</remarks>
public sealed partial class ZemItemController
{
    const int PriceTiers = 13, MostWaste = 599;

    /// <summary>What an amount of a resource costs in diamonds, or a number of seconds ("T"). The more at once, the cheaper.</summary>
    public static int GetNeedDiamond(string id, long num)
    {
        var row = ConfigManager.GetConfig("f_res_buy", id);
        if (row is null || num <= 0)
            return 0;
        var tier = Enumerable.Range(1, PriceTiers).FirstOrDefault(tier => row.GetInt64($"limit_num{tier}") >= num, PriceTiers);
        var rate = row.GetFloat($"num{tier}") is var own and > 0 ? own : row.GetFloat($"num{PriceTiers}");
        return (int)Math.Max(1, 1 / rate * num);
    }

    /// <summary>The price of one item in diamonds; 0 for one that isn't for sale.</summary>
    public static int GetItemPrice(string itemId) => ConfigManager.GetRow("item_sell", itemId).GetInt("D_purchase");

    /// <summary>How many speed-ups suit a time. One that would mostly be wasted is left out.</summary>
    public static int GetAdciseUseSpeedItemCount(int needTime, int curItemSpTime, int ownItemCount) // sic
    {
        var count = (needTime + curItemSpTime - 1) / curItemSpTime;
        return count > ownItemCount ? ownItemCount : curItemSpTime * count - needTime > MostWaste ? count - 1 : count;
    }
}

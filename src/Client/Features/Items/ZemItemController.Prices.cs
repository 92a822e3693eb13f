namespace Crownmere;

/// <remarks>What time and goods cost in diamonds.</remarks>
public sealed partial class ZemItemController
{
    const int MostWaste = 599;

    /// <summary>What an amount of a resource costs in diamonds, or a number of seconds ("T"). The more at once, the cheaper.</summary>
    public static int GetNeedDiamond(string id, long num) => (int)DiamondPrices.Of(Tables, id, num);

    /// <summary>The price of one item in diamonds; 0 for one that isn't for sale.</summary>
    public static int GetItemPrice(string itemId) => DiamondPrices.OfItem(Tables, itemId);

    /// <summary>How many speed-ups suit a time. One that would mostly be wasted is left out.</summary>
    public static int GetAdciseUseSpeedItemCount(int needTime, int curItemSpTime, int ownItemCount) // sic
    {
        var count = (needTime + curItemSpTime - 1) / curItemSpTime;
        return count > ownItemCount ? ownItemCount : curItemSpTime * count - needTime > MostWaste ? count - 1 : count;
    }
}

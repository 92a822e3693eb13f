namespace Crownmere;

/// <remarks>Names, pictures and prices of items.</remarks>
public sealed partial class ZemItemController
{
    const int PriceTiers = 13;

    /// <summary>Items have fewer qualities than equipment.</summary>
    static readonly int[] s_equipmentQualities = [1, 2, 3, 3, 4, 4, 5, 5, 6, 6];

    public static string GetItemIcon(string itemID) =>
        GetItemCfg(itemID)?.GetString("iconName") is { Length: > 0 } icon ? icon : "COMMONITEM";

    public static string GetItemName(JsonTree? item) => Text(item, "name");

    public static string GetItemDes(JsonTree? item) => Text(item, "describe");

    public static int EquipQualityToItemQuality(int quality) =>
        s_equipmentQualities[Math.Clamp(quality, 1, s_equipmentQualities.Length) - 1];

    /// <summary>What an amount of a resource costs in diamonds, or a number of seconds ("T"). The more at once, the cheaper.</summary>
    public static int GetNeedDiamond(string id, long amount)
    {
        var row = ConfigManager.GetConfig("f_res_buy", id);
        if (row is null || amount <= 0)
            return 0;
        var tier = Enumerable.Range(1, PriceTiers).FirstOrDefault(tier => row.GetInt64($"limit_num{tier}") >= amount, PriceTiers);
        var rate = row.GetFloat($"num{tier}") is var own and > 0 ? own : row.GetFloat($"num{PriceTiers}");
        return (int)Math.Max(1, 1 / rate * amount);
    }

    /// <summary>The price of one item in diamonds; 0 for one that isn't for sale.</summary>
    public static int GetItemPrice(string itemId) => ConfigManager.GetConfig("item_sell", itemId)?.GetInt("D_purchase") ?? 0;

    static string Text(JsonTree? item, string column) =>
        item?.GetString(column) is { Length: > 0 } key ? Localization.Get(key, item.GetInt("time_limit")) : "";
}

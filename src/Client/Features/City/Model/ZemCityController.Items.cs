namespace Crownmere;

/// <remarks>What the city's screens ask about items.</remarks>
public sealed partial class ZemCityController
{
    /// <summary>All items of a kind, whether the player has any or not.</summary>
    public static List<JsonTree> GetItemListByType(int type) =>
        [.. ConfigManager.GetTable("item").Values.OfType<JsonTree>().Where(item => item.GetInt("type") == type)];

    /// <summary>What an item costs in diamonds; 0 when it isn't sold.</summary>
    public static int ItemIdGetItemSell(string itemId) => ConfigManager.GetRow("item_sell", itemId).GetInt("D_purchase");

    /// <summary>Corrects the number of an item that the player owns, without telling anybody.</summary>
    public void ChangeTransferItemNum(string itemId, int num)
    {
        if (Player.GetSubJsonTree("bagView.item_list") is { } bag && bag.ContainsKey(itemId))
            bag[itemId] = num;
    }
}

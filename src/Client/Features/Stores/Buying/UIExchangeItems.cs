namespace Crownmere;

/// <summary>Lets the player choose how many of an item he wants for another one.</summary>
public static class UIExchangeItems
{
    /// <param name="cb">Gets the number in "selectNums"; it also makes the exchange.</param>
    /// <param name="itemCount">How many of the item come for one price.</param>
    public static void ShowUI(string item_id, string consumeId, int s_count, int maxNum, int unitPrice, UIEventCallback? cb,
        int itemCount = 0)
    {
        if (item_id == "" || consumeId == "")
            GlobalManager.LogError($"ExchangeItemsUI {item_id}  {consumeId}");
        else
            UIBuyItems.ShowUINoItemSell(item_id, consumeId, unitPrice, maxNum, s_count,
                chosen => cb?.Invoke(JsonTree.Create("selectNums", chosen.GetInt("num"))), itemCount);
    }
}

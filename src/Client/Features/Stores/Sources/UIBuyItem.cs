namespace Crownmere;

/// <summary>Where an item comes from, as the table "item_getway" says.</summary>
public sealed class UIBuyItem : SourceDialog
{
    /// <param name="needNum">How many are needed; 0 when that isn't certain.</param>
    /// <param name="title">A text key.</param>
    /// <param name="use_item_cb">Called each time when the player has exchanged something for it.</param>
    public static void Show(string itemId, int needNum = 0, string? title = null, Action? use_item_cb = null) =>
        UIMgr.instance.ShowUI("BuyItemUI",
            JsonTree.Create("itemId", itemId, "title", title ?? "word_get", "needNum", needNum, "use_item_cb", use_item_cb));

    protected override void AddSources()
    {
        foreach (var source in ConfigManager.GetConfig("item_getway", Item)?.Values.OfType<JsonTree>() ?? [])
        {
            var from = source.GetString("param");
            switch (source.GetInt("type"))
            {
                case 1:
                    AddPack(from);
                    break;
                case 2 or 5:
                    AddExchange(from);
                    break;
                case 3:
                    AddWays(Item);
                    break;
            }
        }
    }

    protected override void OnExchanged() => (viewData!["use_item_cb"] as Action)?.Invoke();
}

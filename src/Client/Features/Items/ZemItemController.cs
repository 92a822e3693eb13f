namespace Crownmere;

/// <summary>The player's bag. It stands in his data; this class answers questions about it and changes it.</summary>
public sealed partial class ZemItemController : XActorBehaviour
{
    const string Bag = "bagView.item_list";
    const string Purse = "user_info.score";

    /// <summary>What lies in the purse and not in the bag.</summary>
    static readonly HashSet<string> s_currencies = ["G", "D", "W", "I", "S", "R", "M", "HEP", "H_DUST"];

    PropController? m_propCtrl;

    PropController Player => m_propCtrl ??= gameObject.GetPropController();

    public override void OnStart()
    {
        base.OnStart();
        gameObject.GetComponent<ZemMsgDispatch>()?.RegisterHandler(ZemMsgNo.ACK_ITEM_DATA_SYNC, this, OnItemDataSync);
    }

    public static JsonTree? GetItemCfg(string itemId) => ConfigManager.GetConfig("item", itemId);

    public int GetItemCount(string itemID) => (int)GetItemCount64(itemID);

    public long GetItemCount64(string itemID) => Player.GetInt64($"{Bag}.{itemID}");

    /// <summary>The same for things of the purse too: "W" for wood.</summary>
    public long GetAllKindsItemCount(string itemID) =>
        s_currencies.Contains(itemID) ? Player.GetInt64($"{Purse}.{itemID}") : GetItemCount64(itemID);

    public void AddItemData(string itemID, int count) => Player.UpdatePropertySet(new()
    {
        [$"{(s_currencies.Contains(itemID) ? Purse : Bag)}.{itemID}"] = GetAllKindsItemCount(itemID) + count,
    });

    public void RemoveItemData(string itemID, int count) => SetItemData(itemID, GetItemCount(itemID) - count);

    /// <summary>An item that is used up leaves the bag.</summary>
    public void SetItemData(string itemID, int count) => Player.UpdatePropertySet(new() { [$"{Bag}.{itemID}"] = count > 0 ? count : null });

    /// <summary>The rows of all items of a kind that the bag holds.</summary>
    public List<JsonTree> GetBagItemsByType(enItemType itemType, Predicate<JsonTree>? select = null) =>
        [.. (Player.GetSubJsonTree(Bag) ?? JsonTree.Empty).GetKeysArray()
            .Where(id => GetItemCount64(id) > 0)
            .Select(GetItemCfg).OfType<JsonTree>()
            .Where(item => item.GetInt("type") == (int)itemType && select?.Invoke(item) != false)];

    void OnItemDataSync(XEvent e) => gameObject.GetZemPropController().UpdatePropertySet(e.ps, "1083");
}

public static partial class GameObjectComponentEx
{
    public static ZemItemController GetZemItemController(this GameObject go) => go.GetComponent<ZemItemController>()!;
}

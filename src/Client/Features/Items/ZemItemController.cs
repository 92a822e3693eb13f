namespace Crownmere;

/// <summary>
/// The player's bag. It stands in his data; this class answers questions about it and changes it. What an answer of the server has told is
/// there already, and isn't booked again.
/// </summary>
public sealed partial class ZemItemController : XActorBehaviour
{
    const string Bag = "bagView.item_list";
    const string Purse = "user_info.score";

    JsonTree BagItems => Player.GetTree(Bag);

    public override void OnStart()
    {
        gameObject.GetComponent<ZemMsgDispatch>()?.RegisterHandler(ZemMsgNo.ACK_ITEM_DATA_SYNC, this, OnItemDataSync);
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnSyncPayItemDataSync);
        WatchRedPoints();
    }

    public static JsonTree? GetItemCfg(string? itemId) => ConfigManager.GetConfig("item", itemId ?? "");

    public int GetItemCount(string itemID) => Player.GetInt($"{Bag}.{itemID}");

    public long GetItemCount64(string itemID) => Player.GetInt64($"{Bag}.{itemID}");

    /// <summary>Whether the bag holds all of a price: items and how many of each.</summary>
    public bool HasAll(JsonTree? price) => price?.GetKeys().TrueForAll(id => GetItemCount64(id) >= price.GetInt64(id)) != false;

    /// <summary>What the bag holds, else what the purse does.</summary>
    public long GetItemCountByInt64(string itemID) =>
        GetItemCount64(itemID) is not 0 and var count ? count : Player.GetInt64($"{Purse}.{itemID}");

    /// <summary>What the player has of anything, also of gifts to the ancient realm.</summary>
    public long GetAllKindsItemCount(string itemID) => itemID switch
    {
        _ when PurseRules.Holds(itemID) => Player.GetInt64($"{Purse}.{itemID}"),
        "GHOST" => Player.GetInt64("ancientView.donateView.ghost"),
        "DV_HE" or "DV_S" or "DV_HA" or "DV_FO" or "DV_TO" or "DV_BL" => Player.GetInt($"ancientView.donateView.{itemID}"),
        _ => GetItemCount(itemID),
    };

    public void AddItemData(string itemID, int n) => Book(More(itemID, n));

    /// <summary>Adds items by their ids, and money to the purse.</summary>
    /// <param name="showTip">They fly to the corner of the screen.</param>
    public void AddItemData(JsonTree reward_list, bool showTip)
    {
        var changes = new JsonTree();
        foreach (var id in reward_list.GetKeysArray())
            foreach (var (path, value) in More(id, reward_list.GetInt64(id)))
                changes[path] = value;
        Book(changes);
        if (showTip)
            UITaskReward.ShowGetRewardsFlowToTopLeft(reward_list);
    }

    /// <summary>An item that is used up leaves the bag.</summary>
    public void SetItemData(string itemID, int n) => Book(new() { [$"{Bag}.{itemID}"] = n > 0 ? n : null });

    public void RemoveItemData(string itemID, int n) => SetItemData(itemID, GetItemCount(itemID) - n);

    /// <param name="msg">Names what was used, as requests do: "item_id" and "item_num".</param>
    public void RemoveItemData(JsonTree msg) => RemoveItemData(msg.GetString("item_id"), msg.GetInt("item_num"));

    public void RemoveItemsData(JsonTree items)
    {
        var changes = new JsonTree();
        foreach (var id in items.GetKeysArray())
            changes[$"{Bag}.{id}"] = GetItemCount(id) - items.GetInt(id) is > 0 and var left ? left : null;
        Book(changes);
    }

    void Book(JsonTree changes)
    {
        if (!PropController.IsTold)
            Player.UpdatePropertySet(changes);
    }

    JsonTree More(string id, long count) => HeroGear.Is(id) ? MoreGear(id, (int)count)
        : new() { [$"{(PurseRules.Holds(id) ? Purse : Bag)}.{id}"] = GetAllKindsItemCount(id) + count };
}

public static partial class Game
{
    public static ZemItemController Bag => GlobalManager.main_actor.GetZemItemController();
}

public static partial class GameObjectComponentEx
{
    public static ZemItemController GetZemItemController(this GameObject go) => go.GetComponent<ZemItemController>()!;
}

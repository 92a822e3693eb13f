namespace Crownmere;

/// <remarks>Using, opening and buying items. Replies have already changed the bag when a callback hears of them.</remarks>
public sealed partial class ZemItemController
{
    const string NotEnough = "no_enough_item", TooPoor = "msg_code_2";

    /// <summary>Opens boxes and shows what was in them.</summary>
    public void Openbag(int itemNum, string itemId, XCallbackFunc? cb = null) =>
        Open(JsonTree.Create("item_num", itemNum, "item_id", itemId), cb);

    /// <summary>Opens boxes that let the player choose.</summary>
    public void UseOptionalBox(string itemId, int itemNum, int item_index, XCallbackFunc? cb = null) =>
        Open(JsonTree.Create("item_index", item_index, "item_id", itemId, "item_num", itemNum), cb);

    /// <summary>Uses items for what they say. The callback also hears when the player turned out to have too few.</summary>
    public void UseItems(string itemID, int itemNum, XCallbackFunc? cb)
    {
        const string action = "ItemAction.useAllItem";
        Ask(action, JsonTree.Create("itemId", itemID, "itemNum", itemNum), (error, reply) =>
        {
            if (error == HttpController.Ok)
                AddActionEnergyData(reply, GetItemCfg(itemID)?.GetInt("funct_id") > 0);
            if (error == NotEnough)
                gameObject.GetZemPropController().UpdatePropertySet(reply.GetTree("info"), action);
            if (error is HttpController.Ok or NotEnough)
                cb?.Invoke(reply);
        });
    }

    /// <summary>Uses several kinds of items at once.</summary>
    /// <param name="multiple_str">Their numbers by ids, as JSON.</param>
    public void UseMultisItems(string multiple_str, XCallbackFunc? cb) =>
        Ask("ItemAction.useMultiAllItem", JsonTree.Create("item_json_str", multiple_str), info =>
        {
            FlowAddItem(info.GetSubJsonTreeList("syncItem"));
            TakeStones(info.GetSubJsonTree("extra"));
            cb?.Invoke(info);
        });

    /// <summary>Puts out the fire on the wall; who has no sand buys it.</summary>
    public void UseFireSandItem(int itemNum, string itemId, XCallbackFunc? cb)
    {
        if (GetItemCount(itemId) < 1 && Lord.diamond < GetItemPrice(itemId))
        {
            UIMgr.instance.ShowMessage(TooPoor);
            return;
        }
        Ask("ItemAction.useAllItem", JsonTree.Create("isDiamond", 2, "itemNum", itemNum, "itemId", itemId), info =>
        {
            // What has burnt until now stays gone.
            Player.UpdatePropertySet(new()
            {
                ["wall_data.wall_info.hp"] = WallState.Now.Durability,
                ["wall_data.wall_info.fire_time"] = 0, ["wall_data.wall_info.fire_type"] = 0,
            });
            cb?.Invoke(info);
            UIMgr.instance.OnEvent("CastleWallRepairUI", "UpdateUI");
            UIMgr.instance.OnEvent("CityDefenseWallUI", "UpdateUI");
            City.WallView(static _ => UIMgr.instance.OnEvent("UIMainUI", "UpdateQueueList"));
        });
    }

    /// <summary>Buys items for diamonds.</summary>
    /// <param name="pos">Where they fly to; the corner of the screen when it isn't set.</param>
    public void BuyItems(string itemID, int itemNum, XCallbackFunc? cb, Vector3 pos = default) =>
        Ask("ShopAction.buy", JsonTree.Create("item_id", itemID, "item_num", itemNum), info =>
        {
            var gains = info.GetSubJsonTreeList("syncItem");
            if (pos == default)
                FlowAddItem(gains);
            else
                FlowAddItemToPosition(gains, pos);
            cb?.Invoke(info);
        });

    public void AddVipPoint(int num, string itemId, XCallbackFunc? cb = null) =>
        VIPController.AddVipPoint(itemId, num, 0, false, info => cb?.Invoke(info));

    public void ActivateVip(int num, string itemId, XCallbackFunc? cb = null) =>
        VIPController.ActivateVIP(itemId, num, 0, false, info => cb?.Invoke(info));

    /// <summary>Fetches the bag anew.</summary>
    public void GetBagView(XCallbackFunc? cb)
    {
        var old = Player.GetSubJsonTree(Bag);
        Ask("ItemAction.bagView", new(), info =>
        {
            Player.UpdatePropertySet(new() { ["bagView"] = info });
            FireItemListEvent(old, info.GetSubJsonTree("item_list"));
            cb?.Invoke(info);
        });
    }

    /// <summary>Asks what the bag holds of a kind of items ("have").</summary>
    public void ClassIfication(int type, XCallbackFunc? cb) =>
        Ask("ItemAction.classification", JsonTree.Create("type", type), info => cb?.Invoke(info));

    /// <summary>Lets the gains among a reply's changes fly to the corner of the screen.</summary>
    public static void FlowAddItem(List<JsonTree>? syncItem) => UITaskReward.ShowGetRewardsFlowToTopLeft(syncItem);

    /// <summary>Does that with a reply before it goes on to whoever has asked.</summary>
    public static UIEventCallback FlowThen(UIEventCallback? cb) => info =>
    {
        FlowAddItem(info.GetSubJsonTreeList("syncItem"));
        cb?.Invoke(info);
    };

    public static void FlowAddItemToPosition(List<JsonTree>? syncItem, Vector3 pos)
    {
        if (GainsOf(syncItem) is { Count: > 0 } gains)
            UITaskReward.ShowGetRewardsFlowToPosition(gains, pos);
    }

    /// <summary>What came in by the changes of a reply, added up by ids. Losses don't count.</summary>
    public static JsonTree GainsOf(List<JsonTree>? syncItem)
    {
        var gains = new JsonTree();
        foreach (var change in syncItem ?? [])
            if (change.GetInt64("diff") is > 0 and var count)
                gains.AddInt64(change.GetString("itemId"), count);
        return gains;
    }

    void Open(JsonTree request, XCallbackFunc? cb) => Ask("ItemAction.openbag", request, info =>
    {
        UIShowItemFrame.ShowUI(info.GetTree("reward_list"));
        RemoveItemData(request);
        cb?.Invoke(info);
    });
}

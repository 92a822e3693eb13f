namespace Crownmere;

/// <remarks>What the stores ask of the server. Each callback runs on success only; what went wrong is told before.</remarks>
public sealed partial class ZemShopController
{
    const string Decomposed = "resolveStoreView", Auction = "mysteriousBiddingView";

    public void DailyDealView(UIEventCallback? cb) => Ask("ShopAction.dailyDealView", then: cb);

    public void DailyDealRefresh(UIEventCallback? cb) => Ask("ShopAction.dailyDealRefresh", then: cb);

    /// <param name="reduceItem">The item that the deal takes ("id" and "count"); empty when it takes diamonds.</param>
    public void DailyDealBuy(int buy_type, string id, JsonTree reduceItem, UIEventCallback? cb) =>
        Ask("ShopAction.dailyDealBuy", JsonTree.Create("buy_type", buy_type, "id", id), reply =>
        {
            if (reduceItem.GetString("id") is { Length: > 0 } cost)
                Bag.RemoveItemData(cost, reduceItem.GetInt("count"));
            AddGains(reply);
            cb?.Invoke(reply);
            Tasks.Count(Deed.Bargain, 1);
        });

    public void ActiveShopView(UIEventCallback? cb) => Ask("ShopAction.activeShopView", then: cb);

    public void ActiveShopBuy(string id, int num, UIEventCallback? cb) =>
        Ask("ShopAction.activeShopBuy", JsonTree.Create("num", num, "id", id), cb);

    public void ActiveShopRefresh(UIEventCallback? cb) => Ask("ShopAction.activeShopRefresh", then: cb);

    public void GetSoulStoneView(UIEventCallback? cb) => Ask("ShopAction.soulStoneView", then: cb);

    /// <param name="type">The card's place, from 1.</param>
    /// <param name="shown">The card that the player sees there.</param>
    public void BuySoulStone(int type, UIEventCallback? cb, string shown = "") =>
        Ask("ShopAction.buySoulStone", JsonTree.Create("type", type, "shown", shown), reply =>
        {
            AddGains(reply);
            cb?.Invoke(reply);
        });

    public void GetMysteryStoreView(bool isRefresh, UIEventCallback? cb) =>
        Ask("ShopAction.mysteryStoreView", JsonTree.Create("refresh", isRefresh ? 1 : 0), cb);

    /// <param name="shown">What the player sees there, such as {"CHEST2":3}. Others may have come meanwhile, and aren't sold in its stead.</param>
    public void BuyMysteryItems(int grid, UIEventCallback? cb, string shown = "") =>
        Buy("ShopAction.buyMysteryItems", JsonTree.Create("grid", grid, "shown", shown), cb);

    public void GetDecomposeShopViewData(UIEventCallback? cb) => Ask("ShopAction.resolveStoreView", then: reply =>
    {
        Player.UpdatePropertySet(new() { [Decomposed] = reply });
        cb?.Invoke(reply);
    });

    /// <param name="item">How many of each item are taken apart.</param>
    public void DecomposeItem(JsonTree item, UIEventCallback? cb) => Ask("ItemAction.resolveEquip", JsonTree.Create("item", item), reply =>
    {
        cb?.Invoke(reply);
        UIMgr.instance.OnEvent("MysteryStoreShopUI", "UpdateResources");
        UIMgr.instance.ShowMessage("equipment_split_tip4");
    });

    public void DecomposeShopBuy(string id, int num, UIEventCallback? cb) =>
        Buy("ShopAction.resolveStoreBuy", JsonTree.Create("id", id, "num", num), reply =>
        {
            Player.UpdatePropertySet(new() { [Decomposed] = JsonTree.Create("store_list", reply["store_list"]) });
            cb?.Invoke(reply);
        });

    /// <summary>How often something can still be bought for what was taken apart.</summary>
    public int GetDecomposeShopItemCurTimes(string id) =>
        Player.GetInt($"{Decomposed}.store_list.{ConfigManager.GetConfig("decompose_store", id)?.GetInt("type")}.{id}.curNum");

    public void RequesetVIPShop(UIEventCallback? cb) => Ask("ShopAction.vipStoreView", then: cb); // sic

    public void BuyVipStore(string id, int num, UIEventCallback? cb) =>
        Buy("ShopAction.buyVipStore", JsonTree.Create("id", id, "num", num), cb);

    public void GetAdvancedArenaShopView(bool isRefresh, UIEventCallback? cb) =>
        Ask("ShopAction.highArenaStoreView", JsonTree.Create("refresh", isRefresh ? 1 : 0), cb);

    public void BuyAdvancedArenaShop(string id, int count, UIEventCallback? cb) =>
        Buy("ShopAction.highArenaStoreBuy", JsonTree.Create("id", id, "count", count), cb);

    /// <summary>Buys from the alliance's store.</summary>
    public void GroupBuyItem(int buy_num, string itemid, UIEventCallback? cb) =>
        Buy("GroupAction.buyItem", JsonTree.Create("buy_num", buy_num, "itemid", itemid), reply =>
        {
            Player.UpdatePropertySet(new() { ["group.score"] = reply["score"], ["group.group_gold"] = reply["group_gold"] });
            cb?.Invoke(reply);
        });

    /// <summary>Whether something is up for auction.</summary>
    public bool CheckMysteriousBiddingIsOpen() =>
        Player.GetString(Auction + ".item_id") != "" && Player.GetInt(Auction + ".show_time") >= Now;

    public void MysteriousBiddingView(UIEventCallback? cb) => Ask("ActivityAction.mysteriousBiddingView", then: reply =>
    {
        Player.UpdatePropertySet(new() { [Auction] = reply });
        cb?.Invoke(reply);
    });

    /// <param name="start">When the auction began that the player sees. The next one has another prize.</param>
    public void SetMysteriousBiddingPrice(int price, UIEventCallback? cb, string start = "") =>
        Ask("ActivityAction.setMysteriousBiddingPrice", JsonTree.Create("price", price, "shown", start), reply =>
        {
            foreach (var bid in (ReadOnlySpan<string>)["my_price", "last_price"])
                Player.SetInt($"{Auction}.{bid}", reply.GetInt(bid), false);
            cb?.Invoke(reply);
        });

    public void GetMysteriousBiddingRank(UIEventCallback? cb) => Ask("ActivityAction.getMysteriousBiddingRank", then: cb);

    /// <summary>Buys something, and lets it fly to the corner of the screen.</summary>
    static void Buy(string action, JsonTree request, UIEventCallback? cb) =>
        Ask(action, request, ZemItemController.FlowThen(cb));

    /// <summary>Lets what was gained fly to the corner of the screen.</summary>
    static void AddGains(JsonTree reply)
    {
        if (reply.GetSubJsonTree("item_list") is { } gains)
            Bag.AddItemData(gains, true);
    }
}

/*
 * Gives sample openings for the store, cutter, bidding and purchase screens, keyed by the screen's
 * name and, for a second state, a word after it. Most go through the screen's own Show, with its
 * checks and requests. Others hand made-up data straight to UIMgr, to show a state such as a
 * running order without having to bring it about.
 */
namespace Crownmere;

/// <summary>The stores outside the market's tabs, and where missing items come from.</summary>
sealed class DealSamples : ISamples
{
    public string[] OnlyHere => ["StoneShopTipBoxUI", "StoreUI"];

    /// <summary>
    /// Times are counted from Now when an action runs, so the busy cutters still have 5400 to go
    /// and the closed bidding ended 600 ago. In the ranking the prices fall with the place, from
    /// 420 for the first to 420 - 36 * 9 = 96 for the seventh, and the third place, at 384, is the
    /// player himself.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["StoreUI"] = static () => UIStore.Show("SpeedBtn"),
        ["StoreUI bargains"] = static () => UIStore.Show("PreferentialBtn"),
        ["StoneStoreShopUI"] = UIStoneStoreShop.Show,
        ["StoneShopTipBoxUI"] = static () => UIStoneShopTipBox.Show(Localization.Get("StoneStore_Tips2"), 75,
            static answer => UIMgr.instance.ShowMessage("word_successfulS")),
        ["ShipShopUI"] = UIShipShop.Show,
        ["DiamondFactoryUI"] = UIDiamondFactory.Show,
        ["GiveGiftUI"] = UIGiveGift.Show,
        ["DiamondFactoryUI busy"] = static () =>
            UIMgr.instance.ShowUI("DiamondFactoryUI", JsonTree.Create("end_time", Now + 5400, "type", 2)),
        ["MysteryBiddingUI"] = UIMysteryBidding.Show,
        ["MysteryBiddingUI over"] = static () => UIMgr.instance.ShowUI("MysteryBiddingUI", JsonTree.Create("data", JsonTree.Create(
            "reward", JsonTree.Create("CALL_STAR", 1), "item_id", "BID_PENNY", "item_num", 20, "my_price", 310, "last_price", 280,
            "user_num", 3,
            "start_time", Now - 80000, "end_time", Now - 600, "show_time", Now + 9000))),
        ["MysteryBiddingResultUI"] = static () =>
            UIMgr.instance.ShowUI("MysteryBiddingResultUI", JsonTree.Create("data", JsonTree.Create("rank_list",
            ((string[])["Sunniva", "Roderick", "Quenby", "Perrin", "Odila", "Norwin", "Mabel"]).Select((name, i) => JsonTree.Create(
                "uid", i == 2 ? Lord.uidk : $"GU_1_{i + 2}", "name", i == 2 ? Lord.lordName : name, "head", $"H{i + 2}",
                    "gSName", i % 3 == 0 ? "LAN" : "",
                "gName", i % 3 == 0 ? "The Lanternfolk" : "", "kid", Lord.k, "price", 420 - i * i * 9)).ToList()))),
        ["BuyItemUI"] = static () => UIBuyItem.Show("RW3", 12),
        ["BuyNormalUI"] = static () => UIBuyNormal.Show("BID_PENNY", [new(1, 2, "983"), new(3, 1, "BID_PENNY"), new(2, 3, "CHEST_CHOICE"),
            new(4, 4, JsonTree.Create("list", new List<string> { "981", "984" }, "pay", JsonTree.Create("981", "1")))], 2000),
    };
}

namespace Crownmere;

/// <summary>All that is offered for a time, and the windows in which other screens sell a pack.</summary>
sealed class OfferSamples : ISamples
{
    public string[] OnlyHere => ["RandomBoxUI"];

    public Dictionary<string, Action> Screens => new()
    {
        ["FirstStoredUI builder"] = static () => ShowFirst("GIFT", "quick", "612"),
        ["FirstStoredUI winter"] = static () => ShowFirst("H7", "h7", "622"),
        ["FirstStoredUI morning"] = static () => ShowFirst("H3", "ice", "632"),
        ["FirstStoredRewardUI"] = static () => UIFirstStoreReward.Show("613"),
        ["FlashSaleUI"] = static () => UIFlashSale.Show("601", Lasts(9)),
        ["FlashSaleUI revenge"] = static () => UIFlashSale.Show("652", Lasts(20)),
        ["FlashSaleUI recovery"] = static () => UIFlashSale.Show("661", Lasts(20)),
        ["KingdomSaleUI"] = static () => UIMgr.instance.ShowUI("KingdomSaleUI", JsonTree.Create("data", JsonTree.Create("pay_id", "2702"),
            "et", Now + 50 * Span.Hour)),
        ["KingdomSaleUI privileges"] = static () => UIMgr.instance.ShowUI("KingdomSaleUI", JsonTree.Create(
            "type", UIKingdomSale.EKingdomSaleType.ROYAL_PRIVILEGE, "data", JsonTree.Create("list", ((string[])["753", "752", "751"])
                .Select(static pack => JsonTree.Create("pay_id", pack, "s_t", Now - Span.Hour, "e_t", Now + 30 * Span.Hour)).ToList()))),
        ["JingYingYueKaUI"] = UIJingYingYueKa.Show,
        ["JingYingYueKaUI bought"] = static () =>
        {
            Player.UpdatePropertySet(new()
            {
                ["ViewAccumulateReward.month_card_list.1009"] = JsonTree.Create(
                    "end_time", Now + 500 * Span.Hour, "ext_index", 2, "renew_index", 1, "last_buy_time", Now,
                    "update_time", Now + 100 * Span.Hour),
            });
            UIMgr.instance.ShowUI("JingYingYueKaUI");
        },
        ["HeroPalaceBuyUI"] = static () =>
        {
            Player.SetSubJsonTree("hero_palace", JsonTree.Create("st", Now - Span.Hour, "et", Now + 70 * Span.Hour, "shop_id", 1,
                "buy_coin", 3, "pay", JsonTree.Create("801", 5)), false);
            UIHeroPalaceBuy.ShowUI();
        },
        ["LimitBuyGiftUI"] = UILimitBuyGift.Show,
        ["LimitBuyGiftUI after a purchase"] = static () =>
        {
            Player.SetInt("packs.701.num", 1, false);
            UILimitBuyGift.Show();
            Samples.Choose("LimitBuyGiftUI", "Toggle", "3");
        },
        ["VarietyStoreUI"] = static () => UIMgr.instance.ShowUI("VarietyStoreUI", JsonTree.Create("et", Now + 60 * Span.Hour, "index", 3)),
        ["RandomBoxUI"] = static () => UIRandomBox.Show(ZemShopController.GetAllConfigByType("random"), Now + 20 * Span.Hour),
        ["GetCashCouponUI"] = static () =>
        {
            Player.SetString("official_url", "https://example.invalid/shop", false);
            UIGetCashCoupon.Show();
        },
        ["BuyGiftMessageBox"] = static () => UIBuyGiftMessageBox.Show("103", null),
        ["BuyGiftQuickPathUI"] = static () => UIBuyGiftQuickPath.Show("111", null, "The Way of Battle"),
        ["BuyGiftQuickPath2UI"] = static () => UIBuyGiftQuickPath2.Show("102", null, Localization.Get("word_VARIETY")),
        ["BuyRepeatGiftPackUI"] = static () => UIBuyRepeatGiftPack.Show("105", 2, "honorCoinPack"),
        ["BuyRepeatGiftPackUI sold out"] = static () => UIBuyRepeatGiftPack.Show("105", 0, "honorCoinPack"),
        ["SpecialPassRewardUI"] = static () => UISpecialPassReward.Show("48205", "best_reward"),
        ["MineralTycoonStoreUI"] = UIMineralTycoonStore.Show,
    };

    static void ShowFirst(string type, string offer, string pack)
    {
        Player.UpdatePropertySet(new()
        {
            [$"payment_first.{offer}_id"] = pack,
            [$"payment_first.{offer}_last_time"] = Now + 30 * Span.Hour,
            [$"payment_first.{offer}_fn"] = 0,
        });
        UIFirstStored.Show(type);
    }

    static JsonTree Lasts(int hours) => JsonTree.Create("last_time", Now - TimeMgr.instance.LoginTime + hours * Span.Hour, "buy_num", 2);
}

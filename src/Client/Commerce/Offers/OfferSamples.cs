namespace Crownmere;

/// <summary>All that is offered for a time, and the windows in which other screens sell a pack.</summary>
sealed class OfferSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["BuyGiftMessageBox"] = static () => UIBuyGiftMessageBox.Show("103", null),
        ["BuyGiftQuickPathUI"] = static () => UIBuyGiftQuickPath.Show("111", null, "The Way of Battle"),
        ["BuyGiftQuickPath2UI"] = static () => UIBuyGiftQuickPath2.Show("102", null, Localization.Get("word_VARIETY")),
        ["BuyRepeatGiftPackUI"] = static () => UIBuyRepeatGiftPack.Show("105", 2, "honorCoinPack"),
        ["BuyRepeatGiftPackUI sold out"] = static () => UIBuyRepeatGiftPack.Show("105", 0, "honorCoinPack"),
        ["SpecialPassRewardUI"] = static () => UISpecialPassReward.Show("48205", "best_reward"),
        ["MineralTycoonStoreUI"] = UIMineralTycoonStore.Show,
    };
}

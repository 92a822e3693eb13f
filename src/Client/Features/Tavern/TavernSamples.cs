/*
 * Supplies made-up states and rewards with which the tavern's windows can be opened one by one.
 * Each entry of Screens is an action that builds its data when it is run, so the times in Stars
 * count from that moment. Stars feeds the mythic windows, while Rewards fills the windows that
 * show what was drawn.
 */
namespace Crownmere;

/// <summary>The rooms of the tavern, and draws that bring a bit of everything.</summary>
sealed class TavernSamples : ISamples
{
    static readonly (string Id, int Count)[] s_prizes =
        [("LORE2", 2), ("H4S", 2), ("SPDA3", 1), ("RG2", 1), ("H5S", 2), ("CALL_STAR", 1), ("HERO_MEDAL", 5), ("H12S", 2), ("EN1", 1),
            ("SPDA4", 1)];

    /// <summary>
    /// The first argument of UIShowLotteryRewards is a row of "f_hero_call" and should fit the
    /// count: 4 is ten advanced draws, 11 is fifty mythic ones.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["PubLotteryUI"] = static () => UIPubLottery.Show(),
        ["PubLotteryUI friends"] = static () => UIPubLottery.Show(UIPubLottery.LOTTERYTYPE.FRIEND),
        ["PubLotteryUI stars"] = static () => UIMgr.instance.ShowUI("PubLotteryUI", Stars()),
        ["PubLotterySelectHeroUI"] = static () => UIPubLotterySelectHero.Show(Stars(), null),
        ["PubLotteryRewardsUI"] = static () => UIPubLotteryRewards.Show("advanced", null),
        ["RewardsProbMessageBoxUI"] = static () =>
            UIRewardsProbMessageBox.Show(Localization.Get("heRate"), DrawPrizes.OddsOf("common", null), null),
        ["ShowLotteryRewardsUI"] = static () => UIShowLotteryRewards.Show(4, Rewards(10)),
        ["ShowLotteryRewardsUI fifty"] = static () => UIShowLotteryRewards.Show(11, Rewards(50)),
        ["LotteryHeroToStoneUI"] = static () => UILotteryHeroToStone.Show("H5", 10),
    };

    /// <summary>The third day of a mythic call, of whose boxes one waits.</summary>
    static JsonTree Stars() =>
        JsonTree.Create("lotteryType", (int)UIPubLottery.LOTTERYTYPE.MYTHIC, "free_one", 1, "mythic_call", JsonTree.Create(
            "cfg_index", "1", "st", Now - 2 * Span.Day, "et", Now + 5 * Span.Day, "num", 35, "box", JsonTree.Create("10", 1), "day_num", 12,
            "free_num", 1,
            "user_hero", "", "user_hero_time", 0));

    static JsonTree Rewards(int count)
    {
        var rewards = new JsonTree();
        // Keys count from 1, and the table starts over after ten prizes: i = 12 gives key "13"
        // with the prize at index 2.
        for (var i = 0; i < count; i++)
            rewards[$"{i + 1}"] = JsonTree.Create("id", s_prizes[i % s_prizes.Length].Id, "num", s_prizes[i % s_prizes.Length].Count);
        return rewards;
    }
}

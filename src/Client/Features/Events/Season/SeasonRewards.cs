namespace Crownmere;

/// <summary>Sums of what a season's levels bring.</summary>
static class SeasonRewards
{
    static IEnumerable<JsonTree> Levels => ZemActivityController.GetBattlePassLvRewardCfg().Values.OfType<JsonTree>();

    /// <summary>The best that the pass brings.</summary>
    public static JsonTree Core =>
        Sum(Levels.Where(static level => level.GetInt("isCore") > 0)
            .Select(static level => FirstOf(level.GetSubJsonTree("premium_reward"))));

    /// <summary>All that there is, the best apart.</summary>
    public static JsonTree All(bool isCore) =>
        Sum(Levels.Where(level => level.GetInt("isCore") == 1 == isCore).Select(UIBattleSeason.RewardOf));

    /// <summary>What the pass would have added up to a level.</summary>
    public static JsonTree PremiumUpTo(int level) => Sum(Enumerable.Range(1, level)
        .Select(static at => FirstOf(ZemActivityController.GetBattlePassLvRewardCfg().GetSubJsonTree($"{at}.premium_reward"))));

    static ID_Count FirstOf(JsonTree? reward) => JsonTree.ToID_CountArray(reward ?? JsonTree.Empty) is [var first, ..] ? first : new("", 0);

    static JsonTree Sum(IEnumerable<ID_Count> rewards)
    {
        var sum = new JsonTree();
        foreach (var (id, count) in rewards)
            if (id != "")
                sum.AddInt(id, count);
        return sum;
    }
}

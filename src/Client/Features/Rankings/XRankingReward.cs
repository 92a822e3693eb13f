namespace Crownmere;

/// <summary>What a range of places brings, with a part that an event multiplies.</summary>
public sealed class XRankingReward : Component
{
    /// <summary>The medal of a place; "" beyond the first three.</summary>
    public static string GetSpriteName(int ranking) => ranking is >= 1 and <= 3 ? PlaceMark.SpriteOf(ranking) : "";

    /// <param name="reward_fixed">What is never multiplied; it comes first.</param>
    public void SetItem(int min, int max, JsonTree? reward, float rewardMultiply, JsonTree? reward_fixed)
    {
        PlaceMark.Show(gameObject, "st", "st_lbl", min, min == max && min is >= 1 and <= 3, $"{min}-{max}");
        XListEx.UpdateReward(gameObject.GetWidget<XList>("RewardsList"),
        [
            .. JsonTree.ToID_CountArray(reward_fixed ?? JsonTree.Empty),
            .. JsonTree.ToID_CountArray(reward ?? JsonTree.Empty)
                .Select(item => item with { count = (int)MathF.Ceiling(item.count * rewardMultiply) }),
        ]);
    }
}

/// <summary>What a range of places brings, in a row that scrolls sideways when there is much.</summary>
public sealed class XRankingReward2 : Component
{
    public Label labRank => gameObject.GetWidget<Label>("labRank");

    public static string GetSpriteName(int ranking) => XRankingReward.GetSpriteName(ranking);

    public void SetItem(int min, int max, JsonTree? reward)
    {
        PlaceMark.Show(gameObject, "rankIcon", "rankValueGo", Math.Min(min, max), Math.Max(min, max));
        XListEx.UpdateReward(gameObject.GetWidget<XList>("rewardsList"), JsonTree.ToID_CountArray(reward ?? JsonTree.Empty));
        Elements.Find<ScrollView>(gameObject, "rewardsView")?.ResetPosition();
    }
}

namespace Crownmere;

/// <remarks>The growth plan, and diamonds that are lent to a fund.</remarks>
public sealed partial class ZemActivityController
{
    internal const string GrowthPlan = "growthFund", Fund = "financialFund.fund";

    internal static bool IsGrowthPlanBought => Player.GetInt(GrowthPlan + ".payment") == 1;

    /// <summary>How many seconds it can still be bought.</summary>
    internal static int GrowthPlanTimeLeft =>
        Math.Max(0, Player.GetInt(GrowthPlan + ".buy_time") + TimeMgr.instance.LoginTime - Now);

    /// <summary>
    /// The steps that have something left for the player. What they have for everybody can be had when the plan isn't sold any more, too.
    /// </summary>
    internal static List<(string Id, JsonTree Row)> GrowthStepsLeft()
    {
        var plan = Player.GetTree(GrowthPlan);
        var (hasFree, hasPaid) = (plan.GetInt("canGetFree") == 1, IsGrowthPlanBought || GrowthPlanTimeLeft > 0);
        return [.. ConfigManager.GetTable(hasFree ? "citygrowth_new" : "citygrowth").Rows.Where(step =>
            hasPaid && plan.GetInt("status.list." + step.Id) != 1 || hasFree && plan.GetInt("freeStatus.list." + step.Id) != 1)];
    }

    /// <summary>Takes what a level of the castle brings.</summary>
    /// <param name="isGetFreeItem">Whether the gift for everybody is among it.</param>
    /// <param name="isGetVipItem">Whether those of the plan are.</param>
    public static void GetGrowthPlanReward(string index, bool isGetFreeItem, bool isGetVipItem, UIEventCallback? cb) =>
        Gain("FeedAction.getGrowthFundReward", JsonTree.Create("index", index), info =>
        {
            var changes = new JsonTree();
            if (isGetVipItem)
                changes[$"{GrowthPlan}.status.list.{index}"] = 1;
            if (isGetFreeItem)
                changes[$"{GrowthPlan}.freeStatus.list.{index}"] = 1;
            Player.UpdatePropertySet(changes);
            cb?.Invoke(info);
        });

    public static bool CheckInvestmentsIsOpen() => Features.CheckFeatureIsUnlock("FUNDS");

    /// <summary>Asks which fund runs, and whether the player may use all of them.</summary>
    public void UpdateInvestmentsInfo(UIEventCallback? cb) => Ask("FeedAction.financialFundView", null, info =>
    {
        Player.UpdatePropertySet(new() { [Fund] = info.GetSubJsonTree("fund") });
        AwaitFund();
        cb?.Invoke(info);
    });

    public static void StartInvestments(int id, int principal, UIEventCallback? cb) =>
        Ask("FeedAction.buyFund", JsonTree.Create("id", id, "principal", principal), cb);

    public static void GetInvestmentsReward(UIEventCallback? cb) => Gain("FeedAction.getFundReward", null, cb);

    static bool IsFundReady() => Player.GetSubJsonTree(Fund) is { } fund && fund.GetInt("expire") <= Game.Now;

    static bool IsGrowthGiftReady()
    {
        if (Activities.CheckGrowthPlanIsShowMain() == 0)
            return false;
        var plan = Player.GetSubJsonTree(GrowthPlan)!;
        var (hasFree, isBought) = (plan.GetInt("canGetFree") == 1, plan.GetInt("payment") == 1);
        return ConfigManager.GetTable(hasFree ? "citygrowth_new" : "citygrowth").Any(step =>
            step.Value is JsonTree row && row.GetInt("maincity") <= City.castleLevel
            && (isBought && plan.GetInt("status.list." + step.Key) != 1 || hasFree && plan.GetInt("freeStatus.list." + step.Key) != 1));
    }

    /// <summary>Marks the fund when its time is over.</summary>
    void AwaitFund()
    {
        if (Player.GetInt(Fund + ".expire") - Now is > 0 and var left)
            TimerMgr.instance.SetDelayTimer(this, nameof(AwaitFund), left,
                () => Player.UpdatePropertySet(new() { [Fund + ".canReceive"] = 1 }));
    }

    sealed class FundDots : IEventDots
    {
        public IEnumerable<EventDot> Dots =>
        [
            new("gather.growthPlan", "GROWTH_FUND", GrowthPlan + " maincity.building_list.1.build_lv", IsGrowthGiftReady),
            new("gather.Investments", "FUNDS", Fund, IsFundReady),
        ];
    }
}

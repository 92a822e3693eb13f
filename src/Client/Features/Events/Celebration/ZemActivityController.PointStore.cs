/*
 * Tells when the points store is open and carries its requests to the server. What the store holds
 * lies in the player's data under PointStore, where UIIntegralStore reads it. The two button and
 * tab checks share one test of time and differ in the feature they ask for.
 */
namespace Crownmere;

/// <remarks>The points store, whose points come with packs.</remarks>
public sealed partial class ZemActivityController
{
    internal const string PointStore = "pointStoreView";

    /// <summary>
    /// False as long as the player has no store data. Both ends count: from 100 to 200 the store is
    /// open at 100 and at 200, but not at 201.
    /// </summary>
    public static bool CheckIntegralStoreIsOpenByTime() => Player.GetSubJsonTree(PointStore) is { } view
        && view.GetInt("set.start_time") <= Now && Now <= view.GetInt("set.end_time");

    /// <summary>Whether its button shows.</summary>
    public static bool CheckIntegralStore1IsOpen() => Features.CheckFeatureIsUnlock("SCORE_SHOP") && CheckIntegralStoreIsOpenByTime();

    /// <summary>Whether it has a tab in the celebration.</summary>
    public static bool CheckIntegralStore2IsOpen() => Features.CheckFeatureIsUnlock("SCORE_SHOP2") && CheckIntegralStoreIsOpenByTime();

    public void GetIntegralStoreDetail(UIEventCallback? cb) =>
        ActivityController.AskFor(PointStore, "TaskAction.pointStoreDetail", null, cb);

    public void GetIntegralStorePointBuyItem(string p_id, int num, UIEventCallback? cb) =>
        Gain("TaskAction.pointBuyItem", JsonTree.Create("p_id", p_id, "num", num), info =>
        {
            // The reply calls the balance now_p, the store's data now_point. Both values are
            // written before the callback runs, so that a page redrawn there shows the new ones.
            Player.UpdatePropertySet(new() { [PointStore + ".list"] = info["list"], [PointStore + ".now_point"] = info.GetInt("now_p") });
            cb?.Invoke(info);
        });

    /// <summary>Chooses which presents there are.</summary>
    public void SetIntegralStoreABType(int abtype, UIEventCallback? cb) =>
        ActivityController.ChoosePlan(PointStore, "TaskAction.setPointStoreABType", abtype, cb);

    /// <summary>Takes a present that the lords of the land have paid for together.</summary>
    public void GetIntegralStorePointWorldReward(string index, UIEventCallback? cb) =>
        ActivityController.AskIn(PointStore, "TaskAction.getPointWorldReward", JsonTree.Create("index", index), cb, "get_reward");

    sealed class PointStoreDots : IEventDots
    {
        /// <summary>
        /// A present that can be taken lights the dot; goods the player could afford do not. The
        /// time is checked first, so presents are not looked at when the store is closed.
        /// </summary>
        public IEnumerable<EventDot> Dots => [new("celebration.integral_store", "SCORE_SHOP", PointStore, static () =>
            CheckIntegralStoreIsOpenByTime() && UIIntegralStore.IsPresentReady())];
    }
}

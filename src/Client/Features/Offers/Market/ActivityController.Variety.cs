namespace Crownmere;

/// <remarks>The variety market: gifts and packs that are taken one after the other.</remarks>
public sealed partial class ActivityController
{
    internal const string Variety = "varietyStore";

    public void ReqVarietyStoreView(UIEventCallback? cb) => Ask("TaskAction.getActivityVarietyStoreView", null, info =>
    {
        Player.SetSubJsonTree(Variety, info.GetSubJsonTree("act_info") ?? new(), false);
        cb?.Invoke(info);
    });

    /// <summary>Takes the next gift.</summary>
    public void ReqGetVarietyStoreReward(UIEventCallback? cb) => Ask("TaskAction.getActivityVarietyStoreReward", null, info =>
    {
        UITaskReward.ShowGetRewardsFlowToTopLeft(info.GetSubJsonTreeList("syncItem"));
        cb?.Invoke(info);
    });
}

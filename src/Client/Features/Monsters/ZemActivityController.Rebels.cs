namespace Crownmere;

/// <remarks>Rebels, whom an alliance calls to beat them together.</remarks>
public sealed partial class ZemActivityController
{
    public void UpdateRebellionAttackView(UIEventCallback? cb) => Ask("WorldwarAction.rebelView", null, cb);

    /// <summary>Calls them. An open page of the event shows at once that they come.</summary>
    public void StartRebellionAttack(int rebel_lv, UIEventCallback? cb) =>
        Ask("WorldwarAction.callRebel", JsonTree.Create("rebel_lv", rebel_lv), info =>
        {
            cb?.Invoke(info);
            UIMgr.instance.OnEvent("RebellionAttackUI", nameof(UIRebellionAttack.OnUpdateActivityView), info);
        });

    /// <summary>Fetches who was best before.</summary>
    /// <param name="type">1 for lords, 2 for alliances; the callback gets it too.</param>
    public void UpdateRebellionAttackRanking(int type, UIEventCallback? cb) =>
        Ask("RankingAction.rebelRankview", JsonTree.Create("type", type), info =>
        {
            info["type"] = type;
            cb?.Invoke(info);
        });
}

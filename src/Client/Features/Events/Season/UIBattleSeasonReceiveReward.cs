/*
 * Shows the gains of a claim, read from the server's answer that Show passes along as "data", next
 * to an offer of the pass. The offer is worked out from the season's tree when the window opens,
 * not from the answer.
 */
namespace Crownmere;

/// <summary>What the player's levels have brought, and what the pass would add.</summary>
public sealed class UIBattleSeasonReceiveReward : XUI
{
    public UIBattleSeasonReceiveReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="data">The server's answer, with the changes in "syncItem".</param>
    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("BattleSeasonReceiveRewardUI", JsonTree.Create("data", data));

    public override void OnStart()
    {
        xButton("UpgradeBtn").SetListener(_ =>
        {
            UIBattleSeasonBuySeason.Show();
            CloseUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        var view = ZemActivityController.SeasonView;
        var received = ZemItemController.GainsOf(e.ps.GetSubJsonTreeList("data.syncItem"));
        var premium = SeasonRewards.PremiumUpTo(ZemActivityController.GetBattleSeasonLevel(view.GetInt("point")));
        // Two things are needed for the offer: the pass isn't paid for, and the levels reached so
        // far hold at least one premium reward.
        var hasMore = view.GetInt("pay") < 1 && premium.Count > 0;
        xSubObject("UpgradRewardBox").SetActive(hasMore); // sic
        if (hasMore)
            XListEx.UpdateReward(xWidget<XList>("more"), premium);
        xSubObject("NowRewardBox").ShowFoot(hasMore);
        RewardItems.Show(this, "received", JsonTree.ToID_CountArray(received));
    }
}

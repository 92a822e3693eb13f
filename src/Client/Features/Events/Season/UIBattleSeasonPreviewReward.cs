/*
 * Shows the season's rewards in one list, the core ones in front and with an effect.
 * UIBattleSeasonCollectReward inherits the filling in OnShow and adds its own screen and a button
 * that leads to the purchase.
 */
namespace Crownmere;

/// <summary>All rewards of the season, the best first.</summary>
public class UIBattleSeasonPreviewReward : XUI
{
    public UIBattleSeasonPreviewReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("BattleSeasonPreviewRewardUI");

    public override void OnShow(XEvent e)
    {
        var (core, others) = (JsonTree.ToID_CountArray(SeasonRewards.All(true)), JsonTree.ToID_CountArray(SeasonRewards.All(false)));
        xWidget<XList>("list").Fill([.. core, .. others], (cell, item) =>
        {
            cell.GetWidget<XZemViewBox>("vb").SetItem(item.id, item.count);
            cell.GetWidget<Label>("name").SetText(ZemItemController.GetItemName(item.id));
            // Being among the core rewards decides, not the place in the joined list.
            cell.GetElement("CoreFx").SetActive(core.Contains(item));
        });
        RewardItems.Fit(this, "list");
    }
}

/// <summary>The season's rewards for those without the pass, with the way to it.</summary>
public sealed class UIBattleSeasonCollectReward : UIBattleSeasonPreviewReward
{
    /// <summary>
    /// A static method can't be overridden, so this hides the base's Show; called through the base
    /// class, Show opens the plain preview.
    /// </summary>
    public static new void Show() => UIMgr.instance.ShowUI("BattleSeasonCollectRewardUI");

    public override void OnStart()
    {
        xButton("UpgradeBtn").SetListener(_ =>
        {
            UIBattleSeasonBuySeason.Show();
            CloseUI();
        });
    }
}

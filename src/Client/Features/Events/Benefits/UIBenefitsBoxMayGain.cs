/*
 * Lists the contents of one box, split into what is certain and what is possible. The item's
 * funct_id leads to the lots of its lottery.
 */
namespace Crownmere;

/// <summary>What can be in a box of plenty: some things for certain, and one of the others.</summary>
public sealed class UIBenefitsBoxMayGain : XUI
{
    public UIBenefitsBoxMayGain() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string itemId) => UIMgr.instance.ShowUI("BenefitsBoxMayGainUI", JsonTree.Create("itemId", itemId));

    public override void OnShow(XEvent e)
    {
        var item = ZemItemController.GetItemCfg(e.ps.GetString("itemId")) ?? JsonTree.Empty;
        var (certain, possible) = (new JsonTree(), new JsonTree());
        // Odds of 1 or more make a lot certain, while 0.25 puts it among the possible. The items
        // of all lots on one side end up in one tree.
        foreach (var lot in ConfigManager.GetRow("f_lottery_list", item.GetString("funct_id")).Values.OfType<JsonTree>())
            (lot.GetDouble("odds") >= 1 ? certain : possible).AddNumberic(lot.GetTree("item"));
        xLabel("name").SetText(ZemItemController.GetItemName(item));
        XListEx.UpdateReward(xWidget<XList>("certain"), certain);
        XListEx.UpdateReward(xWidget<XList>("possible"), possible);
    }
}

/*
 * Lists the items of one gift. The tree given to Show is itself the window's data, with item ids
 * as keys and their amounts as values.
 */
namespace Crownmere;

/// <summary>What a ruler's gift holds.</summary>
public sealed class UIKingdomRewardDetail : XUI
{
    const int LeastHeight = 120;

    public UIKingdomRewardDetail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="items">How many of each.</param>
    public static void Show(JsonTree items) => UIMgr.instance.ShowUI("KingdomRewardDetailUI", items);

    public override void OnShow(XEvent e)
    {
        var items = e.ps;
        xWidget<XList>("Items").Fill(items.GetKeys(), (row, id) =>
        {
            // An item without a configuration still gets its row and amount.
            var item = ZemItemController.GetItemCfg(id) ?? JsonTree.Empty;
            row.GetWidget<Sprite>("icon").SetSpriteName(item.GetString("iconName"), 52, 52);
            row.GetWidget<Label>("desc").SetTextKey(item.GetString("name"));
            row.GetWidget<Label>("num").SetText(items.GetString(id));
        });
        // Comes after Fill, because it measures the height of the filled list.
        topFrame!.FitTo(xWidget<ScrollView>("Items"), xWidget<XList>("Items").GetComponent<Widget>()!.Height, LeastHeight);
    }
}

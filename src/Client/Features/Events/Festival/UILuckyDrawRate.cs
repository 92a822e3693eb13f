/*
 * Groups the rows of the festival_draw table by type when the window opens, so that a kind of
 * prize becomes one cell with its summed odds and a nested list of its rewards. Rows of type 0 are
 * left out, in the list and in the sums.
 */
namespace Crownmere;

/// <summary>How likely each prize of the slot machine is, by what the reels show for it.</summary>
public sealed class UILuckyDrawRate : XUI
{
    public UILuckyDrawRate() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("LuckyDrawRateUI");

    public override void OnShow(XEvent e)
    {
        var groups = ConfigManager.GetTable("festival_draw").Values.OfType<JsonTree>()
            .Where(static row => row.GetInt("type") != 0).GroupBy(static row => row.GetInt("type"));
        xWidget<XList>("list").Fill(groups, static (cell, group) =>
        {
            cell.GetWidget<Label>("name").SetTextKey("festival_slot_type_" + group.Key);
            cell.GetWidget<Label>("total").SetText(XUtil.ToFullPercent(group.Sum(static row => row.GetDouble("odds"))));
            cell.GetWidget<XList>("rewards").Fill(group, static (element, row) =>
            {
                // Just the first entry of a reward is shown; an empty array gives a null item,
                // which becomes an empty id with count 0.
                var (item, count) = JsonTree.ToID_CountArray(row.GetTree("reward")).FirstOrDefault();
                element.GetWidget<XZemViewBox>("Vb").SetItem(item ?? "", count);
                element.GetWidget<Label>("LblRateVal").SetText(XUtil.ToFullPercent(row.GetDouble("odds")));
            });
        });
    }
}

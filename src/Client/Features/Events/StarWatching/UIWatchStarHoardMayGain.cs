/*
 * Lists what the hoard's chests can hold, one list for each grade, with the odds of each find.
 * OnShow goes through the grades, and SetList picks the matching rows of store_secret and fills
 * the list.
 */
namespace Crownmere;

/// <summary>What can be in the chests of the hoard, and how likely each thing is.</summary>
public sealed class UIWatchStarHoardMayGain : XUI
{
    /// <summary>
    /// Each grade from 1 to this needs its own "list/" object and "starGaTruheRate" text.
    /// </summary>
    const int Grades = 3;

    public UIWatchStarHoardMayGain() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("WatchStarHoardMayGainUI");

    public override void OnShow(XEvent e)
    {
        for (var grade = 1; grade <= Grades; grade++)
            SetList(xSubObject($"list/{grade}"), grade, Localization.Get($"starGaTruheRate{grade}"));
    }

    static void SetList(GameObject go, int grade, string title)
    {
        var finds = ConfigManager.GetTable("store_secret").Values.OfType<JsonTree>().Where(row => row.GetInt("grade") == grade).ToList();
        // The heading adds up the odds of its rows: finds of 0.05 and 0.1 make 0.15 for the grade.
        go.GetWidget<Label>("condition").SetText($"{title} {XUtil.ToFullPercent(finds.Sum(static row => row.GetDouble("odds")))}");
        go.GetWidget<XList>("awardList").Fill(finds, static (cell, row) =>
        {
            cell.GetWidget<Label>("what").SetText(string.Join("  ", JsonTree.ToID_CountArray(row.GetTree("reward"))
                .Select(static one => $"{ZemItemController.GetItemName(one.id)} x{one.count:N0}")));
            cell.GetWidget<Label>("odds").SetText(XUtil.ToFullPercent(row.GetDouble("odds")));
        });
    }
}

/*
 * Fills one label with the fixed lines goddess_tips1 to goddess_tips5, followed by an indented
 * line for each row of the union_goddess table.
 */
using System.Text;

namespace Crownmere;

/// <summary>What the statue in the alliance's camp does for those who ask for help.</summary>
public sealed class UIStrongestUnionGoddessHelpRule : XUI
{
    /// <summary>
    /// The next text, goddess_tips6, is the pattern for the table's rows, so a sixth fixed line
    /// can't simply be had by raising this.
    /// </summary>
    const int Lines = 5;

    public UIStrongestUnionGoddessHelpRule() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("StrongestUnionGoddessHelpRuleUI");

    public override void OnShow(XEvent e)
    {
        var text = new StringBuilder();
        for (var i = 1; i <= Lines; i++)
            text.Append(Localization.Get($"goddess_tips{i}")).Append('\n');
        foreach (var (level, row) in ConfigManager.GetTable("union_goddess").Rows)
            text.Append("  ").Append(Localization.Get("goddess_tips6", level, row.GetInt("help_num"),
                row.GetInt("time_reduce"))).Append('\n');
        xLabel("desc").SetText(text.ToString());
    }
}

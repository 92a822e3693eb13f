/*
 * Shows one of three rule texts, chosen by the type that Show passes along. OnShow picks a title
 * and a text for it, puts the numbers from the configuration into the text, and fits the frame to
 * the result.
 */
namespace Crownmere;

/// <summary>The rules of the alliance battle, of its raid, or of its league.</summary>
public sealed class UIUnionBattleRule : XUI
{
    public UIUnionBattleRule() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="type">"union_battle_rule", "union_raid" or "union_lm_battle".</param>
    public static void Show(string type) => UIMgr.instance.ShowUI("UnionBattleRuleUI", JsonTree.Create("type", type));

    public override void OnShow(XEvent e)
    {
        var level = ConfigManager.GetRow("f_funtion_unlock_h5", "UNION_BATTLE").GetInt("build_lv");
        var rules = ConfigManager.rules;
        // The league text takes its last number from another rule than the battle text, while the
        // raid text takes none.
        var (title, text) = e.ps.GetString("type") switch
        {
            "union_battle_rule" => ("allianzeBattleDuijue",
                Localization.Get("allianzBattleRule0", level, rules.GetInt("union_battle_num"), rules.GetInt("union_battle_rank"))),
            "union_raid" => ("allianzeBattleDuijue", Localization.Get("allianzBattleRule4")),
            "union_lm_battle" => ("allianzeBattleDuijue1",
                Localization.Get("allianzeBattleguizei1", level, rules.GetInt("union_battle_num"), rules.GetInt("league_match_limit2"))),
            _ => ("", ""),
        };
        // An unknown type leaves the labels and the frame as they were.
        if (title == "")
            return;
        xLabel("Title").SetTextKey(title);
        xLabel("Rule").SetText(text);
        // Must follow SetText, since the label's height depends on its text.
        topFrame!.FitTo(xWidget<ScrollView>("view"), xLabel("Rule").Height);
    }
}

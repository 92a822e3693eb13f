/*
 * Puts together a rule text of three paragraphs when the window opens. The first takes its figures
 * from the general rules, the third from the rows of the player's league in union_activity_rank
 * and union_match.
 */
namespace Crownmere;

/// <summary>How the tasks for the alliance work, with the figures of its league.</summary>
public sealed class UIGuildActivityRuleInfo : XUI
{
    public UIGuildActivityRuleInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("GuildActivityRuleInfoUI");

    public override void OnShow(XEvent e)
    {
        // Level 1 stands in when the player's data has no league level.
        var (rules, level) = (ConfigManager.rules, Player.GetInt("groupActivity.groupLevel", 1));
        var shares = ConfigManager.GetConfig("union_activity_rank", $"{level}");
        var places = ConfigManager.GetConfig("union_match", $"{level}");
        // The figures must keep the order of the placeholders in the localized texts.
        string[] parts =
        [
            Localization.Get("activity_clan_rule1", rules.GetInt("task_fresh_time") / Span.Minute,
                rules.GetInt("union_actvt_exc_refresh_d"), rules.GetInt("union_actvt_exc_refresh_time") / Span.Minute,
                rules.GetInt("union_actvt_exc_limit200"),
                rules.GetInt("union_actvt_exc_limit120")),
            Localization.Get("activity_clan_rule2"),
            Localization.Get("activity_clan_rule3", Number(shares, "1.union_score"), Number(shares, "1.personal_score"),
                Number(places, "1.union_score")),
        ];
        xLabel("Tip").SetText(string.Join("\n\n", parts));

        // A missing row gives 0 instead of an exception.
        static string Number(JsonTree? row, string column) => XUtil.ToFormatString(row?.GetInt64(column) ?? 0, 1);
    }
}

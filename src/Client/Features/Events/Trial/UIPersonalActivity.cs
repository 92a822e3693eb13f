/*
 * Draws the trial window from the view that ActivityController.Trial holds and from the config row
 * picked by that view's section and rewardID. Show fetches the view first and opens the window
 * from the callback. Refresh then looks up the row once and hands it to UpdateTop for points, bar
 * and countdown, and to UpdateBottom for the two lists. The window keeps no copy of the view, so a
 * redraw shows what Trial.View holds then.
 */
namespace Crownmere;

/// <summary>The lord's trial: what counts today, the points that the player has, and the gift for each aim.</summary>
public sealed class UIPersonalActivity : XUI
{
    /// <summary>
    /// Aims has to agree with the three thirds that GetPersonalActivitySliderVal adds up for -1.
    /// </summary>
    const int Aims = 3, OwnKingdom = 4, Thousands = 1;

    public UIPersonalActivity() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, ActivityController.Trial);

    static JsonTree m_info => ActivityController.Trial.View;

    public static void Show() => ActivityController.Trial.Fetch(static _ => UIMgr.instance.ShowUI("PersonalActivityUI"));

    public override void OnStart()
    {
        xSubObject("tip").SetListener(static _ => UIRule.Show(0, Localization.Get("personal_activity_6"), "word_ruleDescription"));
        xButton("rankRewardBtn").SetListener(static _ => UIPersonalActivityRank.Show(m_info.GetInt("section"), "rank",
            UIPersonalActivityRank.Trial, OwnKingdom));
    }

    protected override void Refresh()
    {
        // A missing row comes back as an empty tree, not null, so the targets below then read as
        // 0.
        var aims = ActivityController.GetPersonalActivityCfg(m_info.GetInt("section"), m_info.GetInt("rewardID"));
        UpdateTop(aims, m_info.GetInt("scores"));
        UpdateBottom(aims);
    }

    void UpdateTop(JsonTree aims, int scores)
    {
        for (var i = 1; i <= Aims; i++)
            xLabel($"targetScore{i}").SetText(XUtil.ToFormatString(aims.GetInt($"target.{i}"), Thousands));
        // The gap to the first target still above the points, or 0 when there is none: with
        // targets 100, 200, 300 and 150 points the gaps are -50, 50 and 150, so 50 is shown. The
        // targets must rise for this to be the nearest one.
        var missing = Enumerable.Range(1, Aims).Select(i => aims.GetInt($"target.{i}") - scores).FirstOrDefault(static gap => gap > 0);
        xLabel("curScores").SetText(Localization.Get("personal_activity_7") + XUtil.ToFormatString(scores, Thousands));
        xLabel("nextScores").SetText(Localization.Get("personal_activity_8") + XUtil.ToFormatString(missing, Thousands));
        xWidget<Slider>("scoreArea").Value = ActivityController.GetPersonalActivitySliderVal(aims, scores, -1);
        xWidget<XCountdown>("countdown").before_string = Localization.Get("trial_day_ends") + " ";
        xWidget<XCountdown>("countdown").StartCountdown(Math.Max(0, m_info.GetInt("endTime") - Now), XCountdown.MODE.D_H_M_S);
    }

    void UpdateBottom(JsonTree aims)
    {
        var kinds = ConfigManager.GetTable("personal_activity_task");
        xWidget<XList>("taskList").Fill(aims.GetStringList("type_show"), (cell, kind) =>
        {
            var row = kinds.GetTree(kind);
            cell.GetWidget<Sprite>("icon").SetSpriteName(row.GetString("icon"));
            if (row.GetString("panel_key") is { Length: > 0 } name)
                cell.GetWidget<Label>("name").SetTextKey(name);
            cell.GetElement("tip").SetTip(() => UITip.ShowTextTip(Localization.Get(row.GetString("tips_key"))));
        });
        xWidget<XList>("rewardList").Fill(Enumerable.Range(1, Aims), (row, i) =>
        {
            var aim = XUtil.ToFormatString(aims.GetInt($"target.{i}"), Thousands);
            row.GetWidget<Label>("need_score").SetText(Localization.Get("personal_activity_11") + aim);
            row.GetWidget<Label>("label_val").SetTextKey("personal_activity_15");
            row.GetWidget<Label>("target_val").SetText(XUtil.ToFormatString(aims.GetInt($"target_value.{i}"), Thousands));
            XListEx.UpdateReward(row.GetWidget<XList>("list"), aims.GetSubJsonTree($"reward_{i}"));
            // Without the empty check a missing config row would mark the aims as reached, since a
            // score of 0 already passes a target of 0.
            row.GetElement("reached").SetActive(m_info.GetInt("scores") >= aims.GetInt($"target.{i}") && !aims.IsEmpty());
        });
    }
}

/*
 * Lists the rows of union_integral as stages and lets the player pick one item from each open one.
 * The view data's "type" decides whether the alliance's points and rewards are used or the
 * player's own. The window hands m_chosen to its cells, which write their picks straight into it,
 * and Claim sends a copy. Both kinds of claim end in OnTaken, which leads to the results.
 */
namespace Crownmere;

/// <summary>
/// The stages that points have opened. The player chooses one thing from each, and takes all at once when the tasks are over.
/// </summary>
public sealed class UIAllianceAvtivityReceiveReward : XUI // sic
{
    const int OfAlliance = 1;

    /// <summary>The chosen items by their stages.</summary>
    readonly JsonTree m_chosen = [];

    public UIAllianceAvtivityReceiveReward() => (m_modal, m_isNeedGoBack) = (MODAL_TYPE.MODAL_WITH_DARK, true);

    /// <summary>
    /// Read anew at each use, so a redraw works with the present scores.
    /// </summary>
    static JsonTree League => Player.GetTree("groupActivity");

    /// <summary>Shows the stages of the alliance, not the player's own.</summary>
    bool IsOfAlliance => viewData?.GetInt("type") == OfAlliance;

    public static void ShowUI() => UIMgr.instance.ShowUI("AllianceActivityReceiveRewardUI");

    /// <summary>Shows what the alliance has reached.</summary>
    public static void ShowAlliance() => UIMgr.instance.ShowUI("AllianceActivityReceiveRewardUI", JsonTree.Create("type", OfAlliance));

    public override void OnStart() => xButton("btn").SetListener(_ => Claim());

    public override void OnShow(XEvent e)
    {
        // Cleared on opening but not in Refresh, so picks outlive a redraw when the time runs out.
        m_chosen.Clear();
        Refresh();
    }

    protected override void Refresh()
    {
        var level = League.GetInt("groupLevel");
        xLabel("title").SetTextKey(IsOfAlliance ? "activity_bonus_stage" : "Own_points_reward");
        xLabel("toplabel1").SetTextKey(IsOfAlliance ? "msg_clan_tips4" : "msg_clan_tips8");
        xWidget<Sprite>("icon_lv").SetSpriteName(ActivityController.LevelToName(level));
        xLabel("lv_name").SetTextKey($"clan_Leaguematches_{level}");
        // The button stays visible in state 0, where Claim answers with a message instead of a
        // request.
        xSubObject("btn").SetActive(ActivityController.GetState() != 2);
        ActivityController.ShowTimeLeft(this, Refresh);
        var stages = ConfigManager.GetTable("union_integral");
        xWidget<XList>("xlist").Fill(stages.GetKeys(), (row, stage) =>
            row.GetComponent<UIAllianceActivitySelectRewardCell>()!.Show(stage, stages.GetSubJsonTree(stage)!, League, IsOfAlliance, m_chosen));
    }

    void Claim()
    {
        // The request gets its own copy, since later picks and the clearing in OnShow change
        // m_chosen itself.
        var chosen = m_chosen.Clone();
        // The order decides which message is seen: state 0 comes before an empty choice. The
        // user_stage_rewarded check holds for the player's own stages alone.
        if (ActivityController.GetState() == 0)
            UIMgr.instance.ShowMessage("msg_clan_tips5");
        else if (chosen.IsEmpty())
            UIMgr.instance.ShowMessage("activity_clan_tips6");
        else if (IsOfAlliance)
            Calendar.sendHttpGetStageReward(chosen, OnTaken);
        else if (League.GetInt("user_stage_rewarded") != 0)
            UIMgr.instance.ShowMessage("msg_code_703");
        else
            Calendar.sendHttpGetUserStageReward(chosen, OnTaken);
    }

    void OnTaken(JsonTree reply)
    {
        CloseUI();
        UIAllianceActivityFinished.ShowUI();
    }
}

/// <summary>A stage with the things from which one can be chosen.</summary>
public sealed class UIAllianceActivitySelectRewardCell : XUIBehaviour
{
    /// <param name="chosen">Takes what the player chooses here.</param>
    internal void Show(string stage, JsonTree row, JsonTree league, bool isOfAlliance, JsonTree chosen)
    {
        // The league sets the highest stage: with 5 in its row, stage 5 is unlocked and stage 6 is
        // locked. The table's keys must be whole numbers, or the parsing throws.
        var isLocked = int.Parse(stage)
            > ConfigManager.GetRow("union_condition", league.GetString("groupLevel")).GetInt("stage");
        var needed = row.GetInt64(isOfAlliance ? "integral" : "p_integral");
        // Reaching the exact number is enough: with 1000 needed, 1000 points open the stage and
        // 999 do not.
        var isOpen = !isLocked && league.GetInt64(isOfAlliance ? "groupScore" : "my_score") >= needed;
        gameObject.Name = stage;
        xLabel("lv").SetText(isOfAlliance ? stage : XUtil.ToFormatString(needed, 1));
        xWidget<XList>("items").Fill(JsonTree.ToID_CountArray(row.GetTree(isOfAlliance ? "reward" : "p_reward")),
            (cell, item) =>
        {
            cell.Name = item.id;
            cell.GetElement("icon_lock").SetActive(isLocked);
            cell.GetElement("packet_viewbox").SetActive(!isLocked);
            // Marks an earlier pick again after a redraw.
            cell.GetElement("bg").SetActive(chosen.GetString(stage) == item.id);
            var box = cell.GetWidget<XZemViewBox>("packet_viewbox");
            box.SetItem(item.id, item.count);
            // Items of a stage that is unlocked but short of points can be seen, yet have no
            // listener and cannot be picked.
            box.SetListener(isOpen ? _ => Choose(item.id) : null);
        });
        gameObject.GetComponent<Widget>().SetGrey(!isOpen);

        void Choose(string item)
        {
            // The stage is the key, so a second pick replaces the first. The loop then moves the
            // mark by comparing cell names, which is why each cell is named after its item.
            chosen[stage] = item;
            foreach (var cell in xWidget<XList>("items"))
                cell.gameObject.GetElement("bg").SetActive(cell.gameObject.Name == item);
        }
    }
}

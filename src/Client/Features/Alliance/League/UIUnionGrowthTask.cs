/*
 * Shows the alliance's growth goals, joining the fixed table union_task_growth with the progress
 * in "groupGrowthTaskView". Show fetches that view before it opens the window, and OnStart loads
 * the goals once. Refresh sorts them, rebuilds the rows if their heights have changed, and lets
 * ShowGoal fill each row. A row's button takes the reward or, through Goto, leads to where the
 * goal is worked on.
 */
namespace Crownmere;

/// <summary>What the alliance reaches together, and what each member gets for it.</summary>
public sealed class UIUnionGrowthTask : XUI
{
    /// <summary>
    /// The number in a goal's "type" column is cast to this, so the order of the names must stay:
    /// UnionFlagNum is 3.
    /// </summary>
    enum UnionGrowthTaskType { None, DemolishedUnionBuilding, UnionPower, UnionFlagNum, UnionResMineNum }

    /// <summary>Rewards beside each other.</summary>
    const int Row = 5;

    List<(string Id, JsonTree Goal)> m_goals = [];

    /// <summary>How many lines of rewards the rows have room for. Rows that fit are used again.</summary>
    List<int> m_heights = [];

    public UIUnionGrowthTask() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static JsonTree View => Player.GetTree("groupGrowthTaskView");

    public static void Show() => Alliance.UnionGrowthTaskView(static _ => UIMgr.instance.ShowUI("UnionGrowthTaskUI"));

    public override void OnStart()
    {
        RefreshOn("groupGrowthTaskView");
        RenewOn(static () => Alliance.UnionGrowthTaskView(null), OthersDeeds);
        // Without the table the error is logged and the window opens with no goals. The order by
        // s_id set here also holds within the groups that Refresh makes, because OrderBy is
        // stable.
        if (ConfigManager.GetConfig("union_task_growth") is { Count: > 0 } table)
            m_goals = [.. table.GetKeys().Select(id => (id, table.GetSubJsonTree(id)!)).OrderBy(static goal => goal.Item2.GetInt("s_id"))];
        else
            GlobalManager.LogException(new("table'union_task_growth' is null"));
    }

    public override void OnShow(XEvent e)
    {
        Refresh();
    }

    /// <summary>What can be taken stands first, and what was taken last.</summary>
    protected override void Refresh()
    {
        var list = (XMoreList)xWidget<XList>("TaskList");
        // Taken is tested first, as a taken goal may well count as reached too.
        var goals = m_goals.OrderBy(static goal => IsTaken(goal.Id) ? 2 : IsReached(goal.Goal) ? 0 : 1).ToList();
        // The height is the number of extra lines: up to 5 rewards give 0, 6 give 1 and 11 give 2.
        // The clamp keeps 16 or more at 2. No rewards give -1 / 5, which is 0 in whole numbers.
        var heights = goals.ConvertAll(static goal => Math.Clamp(((goal.Goal.GetSubJsonTree("reward")?.Count ?? 0) - 1) / Row, 0, 2));
        // The sequence is compared, not just the count, since goals that change places may need
        // rows of other heights.
        if (!heights.SequenceEqual(m_heights))
        {
            list.Clear();
            foreach (var height in heights)
                list.AddElement(height);
            m_heights = heights;
        }
        // Row i fits goal i because the rows were added in the order of the goals.
        for (var i = 0; i < list.count; i++)
            ShowGoal(list[i].gameObject, goals[i].Id, goals[i].Goal);
        list.Layout(false);
    }

    void ShowGoal(GameObject row, string id, JsonTree goal)
    {
        var (target, isTaken) = (goal.GetInt64("target_num"), IsTaken(id));
        // A taken goal shows its full target, even if the alliance's count is lower now.
        var reached = isTaken ? target : Reached(goal);
        row.Name = id;
        row.SetActive(true);
        row.GetWidget<Label>("desc").SetText(Localization.Get(goal.GetString("key"), XUtil.ToFormatString(target, 1)));
        // A target below 1 counts as full, which avoids dividing by zero. Progress beyond the
        // target is cut to 1.
        row.GetWidget<Slider>("slider").Value = target < 1 ? 1 : Math.Min(1, (float)((double)reached / target));
        row.GetWidget<Label>("slider/Label").SetText(XUtil.OutOf(reached, target));
        XListEx.UpdateReward(row.GetWidget<XList>("list"), goal.GetSubJsonTree("reward"));
        var (button, isReached) = (row.GetWidget<Button>("btn"), reached >= target);
        button.SetButtonSpriteName(isReached ? "button_teal" : "button_sky");
        button.SetTextKey(isTaken ? "word_aReceive" : isReached ? "word_receive" : "word_goTo");
        button.IsEnabled = !isTaken;
        // Set anew on each drawing, because a row that is used again may now show another goal.
        button.SetListener(_ =>
        {
            if (isReached)
                Alliance.GetUnionGrowthTaskReward(id, WhileOpen(_ => Refresh()));
            else
                Goto((UnionGrowthTaskType)goal.GetInt("type"));
        });
    }

    void Goto(UnionGrowthTaskType type)
    {
        if (type == UnionGrowthTaskType.DemolishedUnionBuilding)
        {
            UIMgr.instance.CloseUI("StrongestUnionUI");
            UIWorldMap.Show();
        }
        else if (type is UnionGrowthTaskType.UnionFlagNum or UnionGrowthTaskType.UnionResMineNum)
            UIUnionBuilding.Show();
        // Reached for all types; UnionPower opens nothing and just closes this window.
        CloseUI();
    }

    static bool IsTaken(string id) => View.GetInt("task_get." + id) == 1;

    static bool IsReached(JsonTree goal) => Reached(goal) >= goal.GetInt64("target_num");

    /// <summary>
    /// Progress is kept by type, not by goal, so goals of one type share a count: at 30, a target
    /// of 20 is reached and one of 50 is not.
    /// </summary>
    static long Reached(JsonTree goal) => View.GetInt64("task_state." + goal.GetString("type"));
}

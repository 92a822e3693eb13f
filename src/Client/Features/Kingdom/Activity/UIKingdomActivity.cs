/*
 * Shows the running kingdom activities as tabs, with one page below that is refilled for whichever
 * tab is chosen. Show asks the server first and opens the screen from the answer; OnShow then
 * filters and sorts the activities into m_openActvityData, where Find looks them up afterwards.
 * Select fills the page and sets m_selectName, which FillTasks and the reward button read. Goals
 * and times come from the rows of that list, while progress is read from KingdomActivities at each
 * fill.
 */
namespace Crownmere;

/// <summary>The activities of the player's kingdom that go on now, a tab for each.</summary>
public sealed class UIKingdomActivity : XUI
{
    string m_selectName = "", task_rule = "";

    /// <summary>The activities that go on, the oldest first, as they were when the screen was opened.</summary>
    List<JsonTree> m_openActvityData = []; // sic

    public UIKingdomActivity() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    HubTabs Tabs => xWidget<HubTabs>("ToggleInfo");

    /// <param name="activityId">Which to begin with, if it goes on.</param>
    public static void Show(string activityId) => KingdomActivities.UpdateKingdomActivityView(_ =>
        UIMgr.instance.ShowUI("KingdomActivityUI", JsonTree.Create("activityId", activityId)));

    /// <summary>How an activity looks; without that it isn't shown.</summary>
    internal static JsonTree? LookOf(string activity) =>
        ConfigManager.GetConfig("activity_entry", "1")?.GetSubJsonTree(activity) is { Count: > 0 } look ? look : null;

    public override void OnStart()
    {
        Guide.SetEventListener(ZemKingdomActivityController.Place, this, _ => Tabs.ShowDots());
        // Set once for all tabs: the handler reads task_rule at the click, so Select only has to
        // change the field.
        xButton("DetailBtn").SetListener(_ => UIRule.Show(-1, Localization.Get(task_rule), "word_ruleDescription"));
        RefreshOn(ZemKingdomActivityController.Place);
    }

    public override void OnShow(XEvent e)
    {
        // Activities without a look are dropped here because Tabs.Fill and Select use LookOf(id)
        // without a null check. Equal start times are ordered by the number of the id.
        m_openActvityData = [.. KingdomActivities.m_openActvityData.Where(static one => LookOf(one.GetString("activity_id")) is not null)
            .OrderBy(static one => one.GetInt("period.start_time")).ThenBy(static one => one.GetInt("activity_id"))];
        if (m_openActvityData.Count == 0)
        {
            CloseUI();
            return;
        }
        Tabs.Fill(m_openActvityData.Select(static one => one.GetString("activity_id")).Select(static id => new HubTab(id,
            LookOf(id)!.GetString("icon"), LookOf(id)!.GetString("task_name"), $"{ZemKingdomActivityController.Place}.{id}")), Select);
        // Find searches the filtered list, so an id that is absent, over or without a look falls
        // back to the first tab.
        Select(Find(e.ps.GetString("activityId")) is null ? Tabs.First : e.ps.GetString("activityId"));
    }

    /// <summary>The player's armies may finish a task while he looks at it.</summary>
    protected override void Refresh()
    {
        // Before the first Select the name is "" and Find yields nothing. Only the rows are
        // refilled; the countdown runs on.
        if (xSubObject("NormalTask").Active && Find(m_selectName) is { } period)
            FillTasks(period);
    }

    JsonTree? Find(string id) => m_openActvityData.Find(one => one.GetString("activity_id") == id);

    /// <summary>Shows an activity as it is now.</summary>
    void Select(string id)
    {
        // Must come before ShowTasks, since FillTasks picks the progress rows by this name.
        m_selectName = id;
        var (look, period) = (LookOf(id)!, Find(id)!);
        var hasTasks = look.GetInt("task_view") == 1;
        xSubObject("NormalTask").SetActive(hasTasks);
        xSubObject("NoTask").SetActive(!hasTasks);
        xLabel("title").SetTextKey(look.GetString("task_name"));
        xWidget<Sprite>("Picture").SetSpriteName("event_kingdom_" + id, "image_richanghuodong");
        xLabel("Slogan").SetText(look.GetString("task_desc") is { Length: > 0 } slogan ? Localization.Get(slogan) : "");
        task_rule = look.GetString("task_rule");
        xSubObject("DetailBtn").SetActive(task_rule != "");
        // Has to precede ShowDots: it clears the "not yet opened" mark, so the tab keeps its dot
        // only if a reward waits.
        KingdomActivities.NoteOpened(id);
        Tabs.Mark(id);
        Tabs.ShowDots();
        if (hasTasks)
            ShowTasks(period, look);
    }

    void ShowTasks(JsonTree period, JsonTree look)
    {
        // The list isn't renewed while the screen is open, so a tab may be chosen after its
        // activity has ended; 0 left already counts as over.
        var left = period.GetInt("period.end_time") - Now;
        if (left <= 0)
        {
            CloseAsOver();
            return;
        }
        xWidget<XCountdown>("EndTime").StartCountdown(left, CloseAsOver);
        xSubObject("page").ShowFoot(period.GetInt("rank_open") == 1);
        FillTasks(period);
        xSubObject("ShopAndRankBtn").SetActive(period.GetInt("rank_open") == 1);
        xButton("ShopAndRankBtn").SetListener(_ => UIPersonalActivityRank.Show(
            period.GetInt("activity_id"), "rank", UIPersonalActivityRank.Kingdom, period.GetInt("kid")));
        xSubObject("HighestPowerInfo").SetActive(look.GetInt("show_highest_power") == 1);
        xLabel("HighestPowerInfo/power")
            .SetText($"{Localization.Get("power_highest")}: {XUtil.ToFormatString(Player.GetInt64("his_Sword"), 1)}");
    }

    /// <summary>What was taken stands behind the others.</summary>
    void FillTasks(JsonTree period)
    {
        // Progress is matched to tasks by "index". A task without an entry gets the empty one and
        // counts as not begun; a task without rewards is left out. The sort is stable: if tasks 1,
        // 2, 3 have status 1, 0, 0, the rows read 2, 3, 1.
        var entries = KingdomActivities.m_userActivityData.GetSubJsonTreeList(m_selectName + ".index_arr");
        var tasks = period.GetTree("level").Values.OfType<JsonTree>()
            .Where(static task => task.GetSubJsonTree("reward") is { Count: > 0 })
            .Select(task => (Task: task, Entry: entries.Find(entry => entry.GetInt("index") == task.GetInt("index")) ?? JsonTree.Empty))
            .OrderBy(static one => one.Entry.GetInt("status") == 1).ToList();
        var list = xWidget<XList>("TaskList");
        list.Fill(tasks, (cell, one) => ShowTask(cell.GetComponent<EventTask>()!, one.Task, one.Entry));
        list.Layout(false);
    }

    void ShowTask(EventTask row, JsonTree task, JsonTree entry)
    {
        var (goal, done) = (task.GetInt("goalnum"), entry.GetInt("hasNum"));
        row.Show(Localization.Get(task.GetString("name_key"), $" {Tints.Better}{XUtil.ToFormatString(goal, 1)}[-]"),
            EventTask.Progress(done, goal), task.GetSubJsonTree("reward"));
        // Status decides before progress, so a taken reward isn't offered again. With a goal of 5,
        // hasNum 5 offers the reward and 4 leads to the task. GetActivityReward sets the status to
        // 1 before its callback, so the new Select already moves the row to the end.
        if (entry.GetInt("status") == 1)
            row.Close(isTaken: true);
        else if (done >= goal)
            row.Offer("word_receive", () =>
                KingdomActivities.GetActivityReward(m_selectName, task.GetInt("index"), WhileOpen(_ => Select(m_selectName))));
        else
            row.Lead(task, CloseUI);
    }
}

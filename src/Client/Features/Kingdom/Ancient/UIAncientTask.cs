/*
 * Lists the realm's tasks by type (the tabs 1 to 3) and by group within a type, with progress and
 * a button for the reward. OnShow draws what is known at once, then Load asks the server and draws
 * again from the reply. Each ShowTasks rebuilds m_ready and m_type by way of ShowTask, and the
 * "BtnGetAll" button sends these two, so they must match the page on view.
 */
namespace Crownmere;

/// <summary>The tasks that bring honour in the ancient realm: for the lord himself, for his alliance and for his kingdom.</summary>
public sealed class UIAncientTask : XUI
{
    /// <summary>
    /// Group 999 holds no tasks: ShowTasks leaves its list empty and shows "Ranking", and a click
    /// on its tab opens UIRankAncientHonor. Taken is what GetHonorWarFn gives for a task whose
    /// reward has been received.
    /// </summary>
    const int m_rank_group_value = 999, Taken = 1;

    /// <summary>
    /// Indexed by task type less one, so a fourth type needs a fourth icon.
    /// </summary>
    static readonly string[] s_rankIcons = ["icon_gerenrongyupaihang", "icon_lianmengrongyupaihang", "icon_wangguorongyupaihang"];

    readonly List<string> m_ready = [];

    /// <summary>The kind of tasks that shows, and its group; 0 before the player has seen any.</summary>
    int m_task_type, m_group;

    /// <summary>By what the server knows the tasks of this page whose rewards wait.</summary>
    string m_type = "";

    public UIAncientTask() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Types => xWidget<UIToggleEx>("Info/Toggle");

    public static void Show() => UIMgr.instance.ShowUI("AncientTaskUI");

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(_ => UIAncientTaskRankReward.ShowHonorRankReward(m_task_type, UIRankAncientHonor.Honor));
        // The ids are copied into a new collection, since ShowTasks clears m_ready and may run
        // while the request is under way.
        xButton("BtnGetAll").SetListener(_ => WorldMap.RequestAllHornorReward([.. m_ready], m_type, _ => ShowTasks()));
        xWidget<EmptyState>("Ranking").SetNext(static () => UIRankAncientHonor.Show(0));
        RenewOn(Load, FarDeeds, OthersDeeds);
        Types.SetListener(() =>
        {
            // Ignores a tab that is already current, which would otherwise lose the chosen group.
            // Group 0 makes ShowGroups take the first group of the new type.
            if (Types.currentTab?.gameObject.Name is { } name && name != $"{m_task_type}")
            {
                (m_task_type, m_group) = (int.Parse(name), 0);
                ShowGroups();
                ShowTasks();
            }
        });
    }

    public override void OnShow(XEvent e)
    {
        // At first the type is 0, so setting tab "1" is left to run the listener, which stores the
        // type and fills the groups. Later the type and group are kept, and only the group tabs
        // are filled again.
        if (m_task_type == 0)
            Types.SetTab("1", true);
        else
            ShowGroups();
        Refresh();
        Load();
    }

    protected override void Refresh()
    {
        ShowTime();
        ShowTasks();
    }

    void Load()
    {
        if (WorldMap.IsOpenAncient())
            WorldMap.RequestAncientHonorView(WhileOpen(_ => Refresh()));
    }

    void ShowTime()
    {
        var (start, end) = (WorldMap.GetAncientTaskStartTime(), WorldMap.GetAncientTaskEndTime());
        xSubObject("label_coming_soon").SetActive(start < 1);
        xSubObject("ContainerRemainTime").SetActive(start >= 1);
        if (start >= 1)
            AncientTimes.Tell(xSubObject("ContainerRemainTime"), start, end, Refresh);
    }

    void ShowGroups()
    {
        var groups = WorldController.GetTaskGroupsByTaskType(m_task_type);
        // Only an unset group is replaced, so a refill keeps the player's choice.
        if (m_group == 0 && groups.Count > 0)
            m_group = groups[0];
        xWidget<HubTabs>("ToggleInfo").Fill(groups.Select(group =>
        {
            var (icon, name) = GetGroupIconName(group);
            // The mark is a function, not a value, so that ShowDots can ask again after rewards
            // are taken. Type 2 with group 5 looks up the path "2.5".
            return new HubTab($"{group}", icon, name, IsMarked: () => Waiting($"{m_task_type}.{group}"));
        }), OnGroup);
        xWidget<HubTabs>("ToggleInfo").Mark($"{m_group}");
    }

    static bool Waiting(string path) => WorldMap.CheckHonorTaskRedByTypeGroup().GetSubJsonTree(path) is { Count: > 0 };

    void OnGroup(string group)
    {
        m_group = int.Parse(group);
        xWidget<HubTabs>("ToggleInfo").Mark(group);
        ShowTasks();
        if (m_group == m_rank_group_value)
            UIRankAncientHonor.Show(0);
    }

    (string Icon, string Name) GetGroupIconName(int group)
    {
        if (group == m_rank_group_value)
            return (s_rankIcons[m_task_type - 1], "word_RANKING");
        // A group has no row of its own; its icon and name come from its first task. An empty
        // group or an unknown id falls through to the error.
        if (WorldController.GetAncientTaskCfgList(m_task_type, group) is [var first, ..]
            && WorldController.GetAncientTaskCfgById(first) is { } row)
            return (row.GetString("icon"), row.GetString("key"));
        GlobalManager.LogError($"error GetGroupIconName {m_task_type} {group}");
        return ("", "");
    }

    void ShowTasks()
    {
        var (isRanking, list) = (m_group == m_rank_group_value, xWidget<XList>("list"));
        // Must come before the fill, because ShowTask adds to m_ready for each row, and the state
        // of "BtnGetAll" is read from it afterwards.
        m_ready.Clear();
        m_type = "";
        xLabel("title_group").SetTextKey(GetGroupIconName(m_group).Name);
        xSubObject("Ranking").SetActive(isRanking);
        list.Fill(isRanking ? [] : WorldMap.GetAncientTaskIdListBySort(m_task_type, m_group), ShowTask);
        list.Layout(false);
        xButton("BtnGetAll").IsEnabled = m_ready.Count > 0;
        foreach (var type in (ReadOnlySpan<string>)["1", "2", "3"])
            xSubObject("Info/Toggle/" + type).SetGuidePoint(Waiting(type));
        xWidget<HubTabs>("ToggleInfo").ShowDots();
    }

    void ShowTask(GameObject cell, string id)
    {
        if (WorldController.GetAncientTaskCfgById(id) is not { } row)
            return;
        var task = cell.GetComponent<EventTask>()!;
        var done = WorldMap.GetHonorWarValue(id);
        var goal = row.GetInt("target_num");
        var honor = row.GetInt("honor");
        // A task may ask for personal honour besides its own goal. With a goal of 10 and honour
        // 500, a player at 10 and 400 still can't receive the reward.
        var own = WorldMap.GetPersonalHonor();
        var title = row.GetString("title");
        task.Show(Localization.Get(row.GetString("desc"), XUtil.ToFormatString(goal, 1)),
            EventTask.Progress(done, goal), RewardOf(row, title));
        cell.GetWidget<Label>("honor").SetText(honor < 1 ? ""
            : $"{Localization.Get("point_honor_personal", XUtil.ToFormatString(honor, 1))} {EventTask.Progress(own, honor)}");
        if (WorldMap.GetHonorWarFn(id) == Taken)
        {
            // A task that brings a title stays useful after the reward is taken: its button then
            // leads to the title.
            if (title == "")
                task.Close(isTaken: true);
            else
                task.Follow("word_goTo", () => UILordTitle.Show(title));
        }
        else if (done < goal || own < honor || row.GetInt("status", 1) == GreatEvents.AfterTheEnd && Now < WorldMap.GetAncientTaskEndTime())
        {
            // Shown without an action while the goal or the honour is short. The end time matters
            // only for rows with the status AfterTheEnd, as && binds before ||.
            task.Offer("word_receive", null);
        }
        else
        {
            task.Offer("word_receive", () => WorldMap.RequestHornorReward(id, WhileOpen(_ => ShowTasks())));
            m_ready.Add(id);
            // Each ready row overwrites this, so the last one in the list gives the type that is
            // sent.
            m_type = row.GetString("type");
        }
    }

    /// <summary>A title is shown first, as a thing.</summary>
    static JsonTree? RewardOf(JsonTree row, string title)
    {
        var reward = row.GetSubJsonTree("reward");
        if (title == "" || ConfigManager.GetConfig("lord_title", title)?.GetString("item_id") is not { Length: > 0 } medal
            || reward?.ContainsKey(medal) == true)
            return reward;
        // The title's item goes in first, then a clone of the reward, so that the new tree shares
        // nothing with the config row.
        var all = JsonTree.Create(medal, 1);
        all.Merge(reward?.Clone() ?? new());
        return all;
    }
}

namespace Crownmere;

/// <remarks>The tasks, and the rewards for cards.</remarks>
public sealed partial class UIHeroFight
{
    /// <summary>The lists of tasks by their tabs: what the server calls them, their table, and where each type of task is done.</summary>
    static readonly Dictionary<string, (string Type, string Table, Dictionary<int, Action<UIHeroFight>> Ways)> s_tasks = new()
    {
        ["1"] = ("day", "hero_fighter_everyday", Ways([([1, 11, 12], GoToTavern), ([2, 3], GoToExchange),
            ([4, 8, 9], GoToMonsters), ([7], GoToFields), ([5], GoToCampaign), ([6], GoToPacks), ([10], GoToBarracks)])),
        ["2"] = ("main", "hero_fighter_task", Ways([([1, 3, 4, 8], GoToMonsters), ([2, 9, 10], GoToTavern), ([5], GoToPacks),
            ([6, 7], GoToExchange)])),
    };

    static readonly string[] s_barracks =
        [EnumBuildName.Camp_infantry, EnumBuildName.Camp_archer, EnumBuildName.Camp_cavalry, EnumBuildName.Camp_magic];

    /// <summary>The list that was chosen last.</summary>
    string m_renwu_type = "1";

    static Dictionary<int, Action<UIHeroFight>> Ways(ReadOnlySpan<(int[] Types, Action<UIHeroFight> Go)> ways)
    {
        var all = new Dictionary<int, Action<UIHeroFight>>();
        foreach (var (types, go) in ways)
            foreach (var type in types)
                all[type] = go;
        return all;
    }

    static void GoToTavern(UIHeroFight ui)
    {
        UIPubLottery.Show();
        ui.CloseUI();
    }

    static void GoToExchange(UIHeroFight ui) => ui.Tabs.SetTab(Exchange, true);

    static void GoToMonsters(UIHeroFight ui) => GoToMap(ui, EnumKingdom.TYPE_MONSTER);

    static void GoToFields(UIHeroFight ui) => GoToMap(ui, EnumKingdom.TYPE_RES);

    static void GoToMap(UIHeroFight ui, int wanted)
    {
        UIWorldMap.openSearchRes(wanted);
        ui.CloseUI();
    }

    static void GoToCampaign(UIHeroFight ui)
    {
        UILevel.ShowLatest();
        ui.CloseUI();
    }

    static void GoToPacks(UIHeroFight ui)
    {
        UIStoredValueNew.Show();
        ui.CloseUI();
    }

    static void GoToBarracks(UIHeroFight ui)
    {
        if (s_barracks.Select(City.GetBuildIduById).FirstOrDefault(static place => place is { Length: > 0 }) is { } barracks)
            UITrainingSoldier.Show(barracks);
        else
            TaskManager.instance.JumpDailyTask(TASK_SUB_TYPE.TRAINING_SOLIDER);
        ui.CloseUI();
    }

    void StartTasks() => xWidget<UIToggleEx>("RenWuToggle").SetListener(() =>
    {
        m_renwu_type = xWidget<UIToggleEx>("RenWuToggle").currentTab?.gameObject.Name ?? m_renwu_type;
        UpdateRenWuList();
        xSubObject("RenWu_box").GetWidget<ScrollView>("list").ResetPosition();
    });

    /// <summary>What can be collected stands first, and what was collected last.</summary>
    void UpdateRenWuList()
    {
        var (type, table, ways) = s_tasks[m_renwu_type];
        var tasks = Player.GetTree($"{ActivityController.HeroFighter}.task.{type}").Values.OfType<JsonTree>()
            .Select(task => (Task: task, Row: ConfigManager.GetConfig(table, task.GetString("id"))))
            .Where(static task => task.Row is not null)
            .OrderBy(static task => task.Task.GetInt("status"))
            .ThenBy(static task => task.Task.GetInt64("num") < task.Row!.GetInt64("condition"))
            .ThenBy(static task => task.Task.GetInt("id")).ToList();
        var list = xSubObject("RenWu_box").GetWidget<XList>("list");
        list.Fill(tasks, (cell, entry) =>
        {
            var task = entry.Task;
            var row = entry.Row!;
            var view = cell.GetComponent<EventTask>()!;
            var (done, goal) = (task.GetInt64("num"), row.GetInt64("condition"));
            view.Show(Localization.Get(row.GetString("task_key"), XUtil.ToFormatString(goal, 1)),
                EventTask.Progress(Math.Min(done, goal), goal), row.GetSubJsonTree("reward"));
            if (task.GetInt("status") > 0)
                view.Close(isTaken: true);
            else if (done >= goal)
                view.Offer("word_receive", () => Claim(type, task.GetString("id"), task.GetInt("dayoff")));
            else
                view.Offer("word_goTo", () => Go(ways.GetValueOrDefault(row.GetInt("type"))), "sky");
        });
        list.Layout(false);
        xSubObject("activityEndLbl").SetActive(tasks.Count == 0);
    }

    void Go(Action<UIHeroFight>? way)
    {
        if (ActivityController.CheckHeroFightIsOpenByEndTime())
            way?.Invoke(this);
        else
            UIMgr.instance.ShowMessage("activity_alreadyEnd");
    }

    static void Claim(string type, string id, int day) => ActivityController.GetHeroFighterReward(type, id, day, static reply =>
        UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem")));

    void UpdateJiangLi()
    {
        var list = xSubObject("JiangLi_box").GetWidget<XList>("list");
        list.Fill(ConfigManager.GetTable("hero_fighter_reward").Where(static row => row.Value is JsonTree),
            static (cell, entry) =>
        {
            var (row, view) = ((JsonTree)entry.Value!, cell.GetComponent<EventTask>()!);
            var have = ActivityController.GetHaveHeroCardNumByStar(row.GetInt("star"));
            var need = row.GetInt("num");
            view.Show(Localization.Get(row.GetString("task_key")), $"{Localization.Get("divinaton_now")}{have}/{need}",
                row.GetSubJsonTree("reward"));
            if (Player.GetInt($"{ActivityController.HeroFighter}.task.card.{entry.Key}.status") > 0)
                view.Close(isTaken: true);
            else if (have >= need)
                view.Offer("word_receive", () => Claim("card", entry.Key, 0));
            else
                view.Wait();
        });
        list.Layout(false);
    }
}

/*
 * Shows the present stage of the arms race: its tasks, the boxes of stage and day, and the rivals'
 * places. Show requests the view and opens the page with it; UpdateUI then stores it in m_data and
 * m_team and redraws everything from there. Renewals and the end of a stage request the view again
 * and come back to UpdateUI. Taking a box is lighter: it rereads the player's data and redraws the
 * boxes alone.
 */
namespace Crownmere;

/// <summary>The arms race: what counts in this stage, the boxes of the stage and of the day, and how the rivals do.</summary>
public sealed class UIArmsRace : XUI
{
    /// <summary>
    /// Replaced as a whole by UpdateUI. The buttons read this field and m_team at the click, so
    /// setting them up in OnStart, before any view has come, does no harm.
    /// </summary>
    JsonTree m_data = JsonTree.Empty;
    string m_team = "";

    public UIArmsRace() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => Calendar.ArmsRaceView(static view => UIMgr.instance.ShowUI("ArmsRaceUI", view));

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("armsRaceRule"), "word_ruleDescription"));
        xButton("BtnRankReward").SetListener(_ => UIRankingReward.Show(ConfigManager.GetConfig("arms_race_rank", m_team), ""));
        xButton("BtnCalendar").SetListener(_ => UIArmsRaceCalendar.Show(m_data));
        RenewOn(() => Calendar.ArmsRaceView(WhileOpen(UpdateUI)), FarDeeds, OthersDeeds);
    }

    public override void OnShow(XEvent e)
    {
        UpdateUI(e.ps);
    }

    /// <summary>The team's range of castle levels; beyond level 30 castles have stars.</summary>
    internal static string GetRangeString(JsonTree? team)
    {
        // No row for the team in the configuration leaves the heading without a range.
        if (team is null)
            return Localization.Get("armsRaceRank");
        return $"{Localization.Get("armsRaceRank")}: {BuildingStars.Range(team.GetInt("lv_min"), team.GetInt("lv_max"))}";
    }

    void UpdateUI(JsonTree view)
    {
        (m_data, m_team) = (view, view.GetString("team_type"));
        var tasks = ConfigManager.GetRow("arms_race_task", GetThemeId());
        // Title and picture belong to the stage, but are taken from its first task.
        xLabel("StageTitle").SetTextKey(tasks.GetString("1.group_name"));
        xWidget<Sprite>("StageTex").SetSpriteName(tasks.GetString("1.icon"));
        xLabel("Range").SetText(GetRangeString(ConfigManager.GetConfig("arms_race_type", m_team)));
        xWidget<XList>("TaskList").Fill(tasks.Values.OfType<JsonTree>(), (row, task) =>
        {
            row.GetWidget<Label>("name").SetTextKey(task.GetString("key"));
            row.GetWidget<Label>("value").SetText("+" + XUtil.ToFormatString(task.GetInt("score"), 1));
            row.GetWidget<Button>("go").SetListener(_ => TaskManager.Lead((Deed)task.GetInt("type"), CloseUI));
        });
        UpdateStageInfo();
        UpdateBoxes(isNew: true);
        UpdateMatch();
        xWidget<UIGridEx>("Grid").ResetPositionAndAdjustParentSize();
    }

    /// <summary>What this stage is about, by the plan of the days.</summary>
    string GetThemeId()
    {
        // Three steps lead to the theme. With day 2 and stage 3, task_plan.list.2 names a row of
        // arms_race_time_list, and that row's 3.group is the key into arms_race_task.
        var day = m_data.GetString("task_plan.day");
        return ConfigManager.GetRow("arms_race_time_list", m_data.GetString("task_plan.list." + day))
            .GetString($"{m_data.GetString("stage_index")}.group");
    }

    /// <summary>Counts to the end of the stage. The next one is fetched a little later, and not by all players at once.</summary>
    void UpdateStageInfo()
    {
        // The value goes to the clock without Now being subtracted: it is the time left, not a
        // moment like the fairs' end_time.
        var (clock, left) = (xWidget<XCountdown>("countdown"), m_data.GetInt("stage_et"));
        clock.before_string = "";
        // A stage with no time left gets no callback, so a view that arrives already expired
        // doesn't set off one request after another.
        clock.StartCountdown(Math.Max(0, left), XCountdown.MODE.H_M_S, left < 1 ? null : () =>
        {
            UIMgr.instance.ShowMessage("word_HasEnded");
            clock.before_string = Localization.Get("StoneStore_Reset");
            // The upper bound is exclusive, so the wait is 2 to 12. WhileOpen guards the reply in
            // case the page is closed by then.
            clock.StartCountdown(GlobalManager.random.Next(2, 13), () => Calendar.ArmsRaceView(WhileOpen(UpdateUI)));
        });
    }

    void UpdateBoxes(bool isNew)
    {
        xLabel("scoreNum").SetText(XUtil.ToFormatString(m_data.GetInt64("stage_score"), 1));
        xLabel("LblMedal").SetInt(m_data.GetInt("MEDAL"));
        Update("StageBoxes", ActivityController.StageBoxes, "stage", m_data.GetInt("stage_score"), isNew);
        // The day's boxes are measured by medals, those of the stage by points.
        Update("XDailyBox", ActivityController.DailyBoxes, "daily", m_data.GetInt("MEDAL"), isNew);
        var bar = xWidget<XBoxProgressBar>("StageBoxes");
        // Pairs widgets with boxes by position, so it must come after InitBox has built both for
        // this stage. Zip ends with the shorter of the two.
        foreach (var (box, item) in xWidget<XList>("StageBoxes/BoxList").Zip(bar.boxItems))
            box.gameObject.GetWidget<Label>("LblDiamond")
                .SetText(XUtil.ToFormatString(ZemItemController.GetRewardSellPrice(item.reward), 1));
    }

    void Update(string name, JsonTree boxes, string type, int score, bool isNew)
    {
        var (bar, targets) = (xWidget<XBoxProgressBar>(name), boxes.GetTree("target"));
        // Boxes are built anew for a new view, whose stage or team may differ. After a box is
        // taken the same ones stay and just the progress is set.
        if (isNew)
        {
            (bar.NeedInit, bar.BoxType) = (true, 3);
            bar.InitBox([.. targets.GetKeys().Select(id => new BoxItem
            {
                id = id, score = targets.GetInt(id), reward = boxes.GetTree("reward_" + id),
            })]);
        }
        bar.SetProgress(score, m_data.GetSubJsonTree(type + "_box"), id => Calendar.GetArmsRaceReward(type, id, WhileOpen(reply =>
        {
            // GetArmsRaceReward merges the reply into the player's data before it calls back, so
            // the box already counts as taken there. If that data is missing, the old view stays.
            m_data = Player.GetSubJsonTree(ActivityController.ArmsRace) ?? m_data;
            UpdateBoxes(isNew: false);
            // The number of medals comes from the box's configured reward and not from the reply,
            // and is added to the reply's items as an entry of its own.
            FlowAddItem(reply, boxes.GetInt($"reward_{id}.{ItemIds.RaceMedal}"));
        })));
    }

    /// <summary>The medals fly to where they are counted.</summary>
    void FlowAddItem(JsonTree reply, int medals) => UITaskReward.ShowBySyncItem(
        [.. reply.GetSubJsonTreeList("syncItem"), JsonTree.Create("itemId", ItemIds.RaceMedal, "diff", medals)], null, 0, 0,
        UITaskReward.FlowType.ToPosition,
        UITaskReward.TopLeft, targetPos: JsonTree.Create(ItemIds.RaceMedal, UIMgr.UIWorldPosToDesktopPos(xSubObject("spMedal").Position)));

    void UpdateMatch()
    {
        // GetPrefs overwrites what it reads, so it may be called once per drawing; a second call
        // would return the present places, and every change would come out as 0.
        var (lords, before) = (m_data.GetSubJsonTreeList("list"), GetPrefs());
        xLabel("MyRank").SetText(m_data.GetInt("myRank") == 0 ? "" : $"{Localization.Get("island_myRank")}: {m_data.GetInt("myRank")}");
        // DefaultIfEmpty makes the best score 0 for an empty list, where Max alone would throw.
        var best = lords.Select(static lord => lord.GetInt64("score")).DefaultIfEmpty().Max();
        xWidget<XList>("MatchList").Fill(lords, (row, lord) =>
        {
            // 0 stands for a lord without a remembered place, who shows no change. Otherwise a
            // climb is positive: from place 5 to 3 gives 2.
            var last = before.GetInt(lord.GetString("uid"));
            row.GetComponent<XRankItemProgress>()!.SetItem(lord, XRankItemProgress.IconType.Head, WorldMap.GetHomeKid(), best,
                last == 0 ? 0 : last - lord.GetInt("rank"), m_data.GetInt("myRank"));
        });
    }

    /// <summary>Gives the places that the player saw last on this day, and remembers the present ones.</summary>
    JsonTree GetPrefs()
    {
        var (key, places) = (Lord.uidk + ".matchPrefs", new JsonTree());
        foreach (var lord in m_data.GetSubJsonTreeList("list"))
            places[lord.GetString("uid")] = lord.GetInt("rank");
        // Must be read before the next line writes the new places under the same key. Nothing
        // stored, or nothing that parses, counts as empty.
        var old = JsonTree.Parse(PlayerPrefs.GetString(key)) ?? JsonTree.Empty;
        PlayerPrefs.SetString(key, JsonTree.Create("end_time", m_data.GetInt("end_time"), "places", places).ToString());
        // Places are kept with the end_time of their race, and ones saved under another end_time
        // are dropped, so rivals aren't compared across races.
        return old.GetInt("end_time") == m_data.GetInt("end_time") ? old.GetTree("places") : JsonTree.Empty;
    }
}

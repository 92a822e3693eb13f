/*
 * Draws the alliance's task board and the player's own task, and sends what he does with them to
 * the server. ShowUI asks for the activity info first and chooses a window once the reply is
 * there. Refresh then draws the head, the board and the own task from the shared "groupActivity"
 * tree, which OnStart also names to RefreshOn. The static actions below serve this window's cells
 * and the message box alike; they judge by the state at the moment of the call and leave the
 * redrawing to Refresh.
 */
using static Crownmere.AllianceTask;

namespace Crownmere;

/// <summary>
/// The tasks that members take for their alliance: how all do together, what there is to take, and what the player is doing.
/// </summary>
public sealed class UIAllianceActivityMain : XUI
{
    const string Data = "groupActivity", Ended = "activity_alreadyEnd";

    public UIAllianceActivityMain() => (m_modal, m_isNeedGoBack) = (MODAL_TYPE.MODAL_WITH_DARK, true);

    static JsonTree Info => Player.GetTree(Data);

    /// <summary>
    /// While the flag is 1, the board is filled with nothing, the own task and the bottom bar are
    /// hidden, and the landmark button answers with a message.
    /// </summary>
    static bool HasChanged => Info.GetInt("change_flag") == 1;

    /// <summary>Shows the tasks; when they are over, what they have brought.</summary>
    public static void ShowUI() => Calendar.sendHttpGuildActivityInfo(static _ =>
    {
        // A waiting stage prize is tested first, so it leads to the results even when the state is
        // no longer 0. The board opens just for state 0 with the reward not yet accepted.
        if (ActivityController.IsStagePrizeWaiting())
            UIAllianceActivityFinished.ShowUI();
        else if (ActivityController.GetState() != 0 || ActivityController.IsAcceptedReward)
            UIMgr.instance.ShowMessage(Ended);
        else
            UIMgr.instance.ShowUI("AllianceActivityMainUI");
    });

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => UIGuildActivityRuleInfo.Show());
        xButton("btn_phase_reward").SetListener(static _ => UIAllianceAvtivityReceiveReward.ShowUI());
        xButton("btn_rank").SetListener(static _ => UIAllianceActivityContribute.ShowUI());
        xSubObject("label4").SetListener(static _ => UIGuildRank.Show());
        xButton("btn_landmask_reward").SetListener(static _ =>
        {
            if (HasChanged)
                UIMgr.instance.ShowMessage("activity_clan_tips10");
            else
                UIUnionLandmaskReward.Show();
        });
        // The count is read when the delegate runs, not when the window starts.
        xSubObject("btn_hint_label2").SetTip(static () =>
            UITip.ShowTextTip(Localization.Get("word_LEAGUE_zhuanshu_num", CountExclusive(Info))));
        xSubObject("btn_hint_label4").SetTip(static () => UITip.ShowTextTip(TellOfLeague(Info.GetInt("groupLevel"))));
        RefreshOn(Data, Data + ".myTask", Data + ".user_task", Data + ".landmarkReward");
    }

    public override void OnShow(XEvent e)
    {
        Refresh();
    }

    /// <summary>Others were faster at the board.</summary>
    protected internal override void OnRefused() => Calendar.sendHttpGuildActivityInfo(null);

    protected override void Refresh()
    {
        // Whoever has left his alliance has no tasks in it.
        if (Info.IsEmpty())
        {
            CloseUI();
            return;
        }
        // The callback goes through ShowUI again, so fresh info decides whether the results, the
        // message or the board comes next.
        ActivityController.ShowTimeLeft(this, () =>
        {
            CloseUI();
            ShowUI();
        });
        xSubObject("unorganized").SetActive(HasChanged);
        ShowHead();
        ShowTasks();
        // An AllianceTask built from Info without a slot is the player's own task. HandIn and Take
        // build it the same way.
        ShowOwnTask(new(Info));
        xSubObject("btn_landmask_reward").SetGuidePoint(ActivityController.IsMilestoneWaiting());
    }

    /// <summary>Hands the player's finished task in.</summary>
    internal static void HandIn() => Calendar.sendHttpCompleteTask(new AllianceTask(Info).Rate, static reply =>
        UIMgr.instance.ShowMessage($"{Localization.Get("activity_clan_score_increase")}{reply.GetInt("score_delta")}"));

    /// <summary>Takes a task. One that is finished is handed in first.</summary>
    internal static void Take(AllianceTask task)
    {
        // The state is that of the task the player holds, not of the one passed in. If it is
        // finished, this call hands it in and does not take the new one; that needs another call.
        switch (new AllianceTask(Info).GetState())
        {
            case State.FINISHED:
                HandIn();
                break;
            case State.UNACCEPT:
                // An empty Place means a task from the board and sends 0; a task from the player's
                // own place sends 1.
                Calendar.sendHttpGetTask(task.Id, task.Place == "" ? 0 : 1, null);
                break;
            default:
                UIMgr.instance.ShowMessage("msg_clan_tips3");
                break;
        }
    }

    /// <summary>Gives the player's task up. He is asked first if he has done something for it.</summary>
    internal static void GiveUp(AllianceTask task)
    {
        if (task.Reached > 0)
            UIMgr.instance.ShowOKCancelMessageBox("union_tasks_give_up", static () => Calendar.sendHttpAbandonTask(null));
        else
            Calendar.sendHttpAbandonTask(null);
    }

    /// <summary>Exchanges a task for another one. What hangs on the board is for officers to judge.</summary>
    internal static void Exchange(AllianceTask task)
    {
        // Other states end here without a message.
        if (task.GetState() != State.ACCEPTABLE)
            return;
        // The player's own places come first, so the officer check concerns the board alone. A
        // member of lower rank gets no answer for a board task.
        if (task.Place != "")
            UIMgr.instance.ShowOKCancelMessageBox("wold_Update_Tasks2", () => Calendar.RefreshUserTask(task.Place, 0, null));
        else if (Alliance.IsR4R5)
            UIMgr.instance.ShowOKCancelMessageBox("wold_Update_Tasks1", () => Calendar.sendHttpDelTask(task.Id, null));
    }

    /// <summary>Pays for a task that would still have to wait.</summary>
    internal static void Hurry(AllianceTask task)
    {
        // If the wait is over by the time of the call, no request is sent.
        if (task.GetState() == State.UPDATE_CD)
            Calendar.RefreshUserTask(task.Place, 1, null);
    }

    static string TellOfLeague(int level)
    {
        // The points are those under key 1 of the league's row. Level 1 has a text with the points
        // alone; level 3 also puts in the name from clan_Leaguematches_3.
        var points = XUtil.ToFormatString(ConfigManager.GetRow("union_match", $"{level}").GetInt64("1.union_score"), 1);
        return level == 1 ? Localization.Get("wold_Alliance_rank2", points)
            : Localization.Get("wold_Alliance_rank1", Localization.Get($"clan_Leaguematches_{level}"), points);
    }

    void ShowHead()
    {
        var level = Info.GetInt("groupLevel");
        xLabel("value1").SetText(XUtil.ToFormatString(Info.GetInt64("groupScore"), 1));
        xLabel("value2").SetText($"{CountExclusive(Info)}/{MostExclusive}");
        xLabel("value3").SetInt(Info.GetInt("actNUm"));
        xLabel("value4").SetText($"[u]{Info.GetString("groupRank")}[/u]");
        // The text is formatted with an empty value and trimmed, so that one with room for a rank
        // serves as a bare caption.
        xLabel("label4").SetText($"[u]{Localization.Get("word_clanRank_value", "").Trim()}[/u]");
        xWidget<Sprite>("icon_lv").SetSpriteName(ActivityController.LevelToName(level));
        xLabel("lv_name").SetTextKey($"clan_Leaguematches_{level}");
    }

    void ShowTasks() => xWidget<XList>("xlist").Fill(HasChanged ? [] : AllianceTask.All(Info), (cell, task) =>
    {
        // The board may have the same task as a place of the player's own.
        cell.Name = task.Slot is null ? "mine" : task.Place == "" ? task.Id : "own" + task.Place;
        cell.GetComponent<UIAllianceActivityCell>()!.Show(task, HandIn, () => Hurry(task), Refresh);
        cell.SetListener(_ =>
        {
            // The state is read at the click, not when the cell was filled. A place that still has
            // to wait gives no answer here.
            if (task.GetState() is State.ACCEPTED or State.FINISHED or State.ACCEPTABLE)
                UIAllianceActivityMessageBox.Show(task);
            else if (task.Slot is null)
                UIMgr.instance.ShowMessage("select_task_tip");
        });
    });

    void ShowOwnTask(AllianceTask task)
    {
        var state = task.GetState();
        var (isHeld, isDone) = (state != State.UNACCEPT && !HasChanged, state == State.FINISHED);
        xSubObject("held").SetActive(isHeld);
        xSubObject("select_tip").SetActive(!isHeld);
        xSubObject("bottom").SetActive(!HasChanged);
        xSubObject("page").ShowFoot(!HasChanged);
        // Stopped before the early return; otherwise the clock of a task no longer held would run
        // on and call Refresh.
        xWidget<XCountdown>("bottomCountDown").StopCountDown();
        if (!isHeld)
            return;
        xLabel("task_name").SetText(task.Text);
        xLabel("label_score").SetText($"{Localization.Get("personal_activity_11")}{task.Score}");
        // A target below 1 gives a full bar instead of a division by zero. The cast keeps the
        // fraction: 3 of 4 gives 0.75, not 0.
        xWidget<Slider>("bottom_progress").Value = isDone || task.Target < 1 ? 1 : task.Reached / (float)task.Target;
        xLabel("bottom_progress/Label").SetText(XUtil.OutOf(task.Reached, task.Target));
        xSubObject("own_countdown").SetActive(!isDone);
        xSubObject("sp_finished").SetActive(isDone);
        if (!isDone)
            xWidget<XCountdown>("bottomCountDown").StartCountdown(task.Left, XCountdown.MODE.H_M_S, Refresh);
    }
}

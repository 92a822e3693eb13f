namespace Crownmere;

/// <remarks>The tasks that members take for their alliance: the board, milestones, rankings and prizes.</remarks>
public sealed partial class ActivityController
{
    const string League = "groupActivity", Marks = League + ".landmarkReward", Done = "finish_rate_list_100";

    /// <summary>How far the tasks are: 0 while they can be taken, 1 while prizes wait, 2 when all is over.</summary>
    public static int GetState() => Now < Player.GetInt(League + ".reward_time") ? 0
        : Now < Player.GetInt(League + ".act_end_time") ? 1 : 2;

    /// <summary>Whether the alliance's stages were paid.</summary>
    public static bool IsAcceptedReward => Player.GetInt(League + ".stage_rewarded") == 1;

    /// <summary>Whether tasks are over and something waits for the stages that the alliance has reached, or the player himself.</summary>
    internal static bool IsStagePrizeWaiting() => GetState() == 1 && Alliance.isJoinUnion
        && Player.GetSubJsonTree(League) is { } league && league.GetInt("change_flag") == 0 && league.GetInt("groupNewLevel") > 0
        && (!IsAcceptedReward && lve(league.GetInt64("groupScore")) > 0 || HasOwnStages());

    /// <summary>Whether the player has reached stages himself that weren't paid.</summary>
    internal static bool HasOwnStages() => Player.GetInt(League + ".user_stage_rewarded") == 0
        && Player.GetInt64(League + ".my_score") >= ConfigManager.GetRow("union_integral", "1").GetInt64("p_integral");

    /// <summary>Tells in a screen how long tasks can be done, and after that how long prizes wait.</summary>
    /// <param name="then">Runs when that time is over.</param>
    internal static void ShowTimeLeft(XUI screen, StdCallbackFunc then)
    {
        var (state, end) = Phase.Next(("dekaron_tips5", Player.GetInt(League + ".reward_time")),
            ("activity_tips1", Player.GetInt(League + ".act_end_time")));
        Phase.Show(screen.xLabel("countdown_label"), screen.xWidget<XCountdown>("LabelCountDown"),
            state == "" ? "" : Localization.Get(state), end - Now, then);
    }

    /// <summary>The badge of a league.</summary>
    public static string LevelToName(int level) =>
        level switch { 1 => "heitie", 2 => "baiyin", 3 => "huangjin", 4 => "baijin", _ => "zuanshi" };

    /// <summary>The stage that an alliance has reached with its points.</summary>
    public static int lve(long groupScore) => ConfigManager.GetTable("union_integral").Values.OfType<JsonTree>()
        .TakeWhile(stage => stage.GetInt64("integral") <= groupScore).Count();

    /// <summary>Whether the player can take something for what the alliance has reached.</summary>
    internal static bool IsMilestoneWaiting()
    {
        var league = Player.GetTree(League);
        return GetState() == 0 && league.GetInt("change_flag") == 0
            && (Milestone.All(Tables, league).Exists(static step => step.CanTake) || Milestone.ChestOf(Tables, league).IsFull);
    }

    public void sendHttpGuildActivityInfo(UIEventCallback? cb) => AskFor(League, "GroupActivityAction.Info", null, cb);

    /// <param name="task_type">1 for one of the player's own places, 0 for the alliance's board.</param>
    public void sendHttpGetTask(string taskId, int task_type, UIEventCallback? cb)
    {
        var request = JsonTree.Create("taskId", taskId);
        if (task_type != 0)
            request["task_type"] = task_type;
        Ask("GroupActivityAction.getTask", request, info =>
        {
            foreach (var part in (string[])["myTask", "user_task", "taskNum", "actNUm"])
                Player.SetObject($"{League}.{part}", info[part], false);
            if (task_type == 0)
                Renew(taskId, info);
            UIMgr.instance.ShowMessage("msg_clan_tips2");
            Player.FirePropertyChangeEvent(MyTask);
            cb?.Invoke(info);
        });
    }

    public void sendHttpAbandonTask(UIEventCallback? cb) => Ask("GroupActivityAction.abandonTask", null, info =>
    {
        if (info.ContainsKey("newTaskId"))
            Renew(info.GetString("taskId"), info);
        if (info.GetSubJsonTree("user_task") is { } own)
            Player.SetObject($"{League}.user_task", own, false);
        Player.UpdatePropertySet(new() { [MyTask] = null });
        cb?.Invoke(info);
    });

    /// <summary>Hands the player's task in. The callback finds in "score_delta" what it has brought the alliance.</summary>
    /// <param name="rate">How much more the task was worth.</param>
    public void sendHttpCompleteTask(float rate, UIEventCallback? cb) => Ask("GroupActivityAction.completeTask", null, info =>
    {
        // His allies have gone on since he looked, so the points of all tell nothing of his own.
        var before = Player.GetInt64(League + ".my_score");
        var done = Player.GetSubJsonTree($"{League}.{Done}") ?? new();
        done.AddInt($"{(int)(rate * 100)}", 1);
        info[Done] = done;
        Player.UpdatePropertySet(new() { [League] = info });
        info["score_delta"] = info.GetInt64("my_score") - before;
        cb?.Invoke(info);
    });

    /// <summary>Lets an officer exchange a task on the board.</summary>
    public void sendHttpDelTask(string taskId, UIEventCallback? cb) =>
        Ask("GroupActivityAction.delTask", JsonTree.Create("taskId", taskId), info =>
    {
        Renew(taskId, info);
        Player.FirePropertyChangeEvent(League);
        cb?.Invoke(info);
    });

    /// <param name="index">Which of the player's own places.</param>
    /// <param name="quick">1 pays diamonds for a task that still has to wait, 0 exchanges one.</param>
    public void RefreshUserTask(string index, int quick, UIEventCallback? cb) =>
        Ask("GroupActivityAction.refreshUserTask", JsonTree.Create("index", index, "quick", quick), info =>
        {
            Player.UpdatePropertySet(new() { [League + ".user_task"] = info.GetSubJsonTree("user_task") });
            cb?.Invoke(info);
        });

    /// <summary>Takes all milestones that are reached.</summary>
    public void GetUnionLandmarkReward(UIEventCallback? cb) => Ask("GroupActivityAction.getLandmarkReward", null, info =>
    {
        Player.UpdatePropertySet(new() { [Marks] = info.GetSubJsonTree("landMark") });
        cb?.Invoke(info);
    });

    /// <summary>Takes what the player has chosen from the stages of his alliance.</summary>
    /// <param name="reward_ids">The item by the stage.</param>
    public void sendHttpGetStageReward(JsonTree reward_ids, UIEventCallback? cb) =>
        TakeStages("getStageReward", "stage_rewarded", reward_ids, cb);

    /// <summary>Takes what the player has chosen from the stages that he has reached himself.</summary>
    public void sendHttpGetUserStageReward(JsonTree reward_ids, UIEventCallback? cb) =>
        TakeStages("getUserStageReward", "user_stage_rewarded", reward_ids, cb);

    /// <summary>How the members of the alliance do.</summary>
    public void sendHttpMemberRank(UIEventCallback? cb) => Ask("GroupActivityAction.MemberRank", null, cb);

    /// <summary>How the alliances do.</summary>
    public static void GetGuildRankData(int page, int page_num, UIEventCallback? cb) =>
        Ask("GroupActivityAction.GroupRank", JsonTree.Create("page", page, "page_num", page_num), cb);

    static void TakeStages(string action, string taken, JsonTree chosen, UIEventCallback? cb) =>
        Ask("GroupActivityAction." + action, JsonTree.Create("reward_ids", chosen.ToString()), info =>
        {
            Player.SetInt($"{League}.{taken}", 1, true);
            ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
            UIMgr.instance.ShowMessage("copy_tips3");
            cb?.Invoke(info);
        });

    /// <summary>Hangs the next task where one was taken from the board.</summary>
    static void Renew(string taskId, JsonTree news)
    {
        var old = Player.GetSubJsonTree(League + ".taskList") ?? new();
        var board = new JsonTree();
        foreach (var id in old.GetKeys())
            board[id == taskId ? news.GetString("newTaskId") : id] = id == taskId ? news.GetInt("refreshTime") : old.GetInt(id);
        Player.SetSubJsonTree(League + ".taskList", board, false);
    }

    sealed class LeagueDots : IEventDots
    {
        public IEnumerable<EventDot> Dots =>
        [
            new(Node + "LEAGUE", "ACTIVITY", $"{League} activityCalendar", static () =>
                GetActivityCalendarData("LEAGUE")?.GetInt("redTip") == 1 || IsMilestoneWaiting() || IsStagePrizeWaiting()),
        ];
    }
}

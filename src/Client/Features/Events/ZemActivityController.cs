namespace Crownmere;

/// <summary>What each day brings: its tasks and their boxes. A new list is fetched when the old one ends.</summary>
public sealed partial class ZemActivityController : XActorBehaviour
{
    const string TaskList = "TaskView";
    const int Retries = 3, RetrySeconds = 2;

    /// <summary>How often an answer with a list that has ended already is asked for again.</summary>
    int dailyLimitTime = Retries;

    public override void OnStart()
    {
        m_seven_close_time_1 = Now + Player.GetInt("sevenTaskView1.close_time");
        m_seven_close_time_2 = Now + Player.GetInt("sevenTaskView2.close_time");
        WatchLord();
        AwaitOnlineGift();
        AwaitLoginGift();
        AwaitMeals();
        AwaitFund();
        UpdateNoobViewLoginDay();
        WatchRaces();
        StarGazingViewRedPoint(StarGazing.View);
        Player.SetPropertyChangeEventListenerNextFrameOnce(StarGazing.Place, Stars, this,
            static _ => StarGazingViewRedPoint(StarGazing.View));
        // The wheel is for lords who buy.
        Player.SetPropertyChangeEventListener("first_pay_gift", this, _ => GetGemLotteryView(null));
        // The log-in has brought the day's list.
        Keep(Player.GetTree(TaskList));
    }

    public void DailyTaskView(UIEventCallback? cb) => Ask("DailyTaskAction.TaskView", null, view =>
    {
        Player.SetSubJsonTree(TaskList, view, false);
        Keep(view);
        cb?.Invoke(view);
    });

    /// <summary>Claims the reward of a task, or of all that are done. The callback gets their ids as the keys of "get".</summary>
    public void GetDailyTaskReward(string index, UIEventCallback? cb) =>
        Ask("DailyTaskAction.getDailyTaskReward", JsonTree.Create("index", index), info =>
        {
            UIMgr.instance.PlayClaim();
            AddDailyTaskData(
                index == RewardState.All ? info.GetSubJsonTree("get")?.GetKeysArray() ?? [] : [index], info.ContainsKey("syncItem"));
            if (info.GetSubJsonTree("box") is { } boxes)
                Player.UpdatePropertySet(new() { [TaskList + ".box"] = boxes });
            cb?.Invoke(info);
        });

    public void GetAllDailyTaskRewards(UIEventCallback? cb) => GetDailyTaskReward(RewardState.All, cb);

    public void OpenDailyTaskBox(int index, UIEventCallback? cb) =>
        Ask("DailyTaskAction.openBox", JsonTree.Create("index", index), info =>
        {
            Player.UpdatePropertySet(new() { [$"{TaskList}.box.{index}"] = RewardState.Taken });
            cb?.Invoke(info);
        });

    /// <summary>Days since the server opened, the first one being 1; 0 when that isn't known.</summary>
    public int GetServerDay() =>
        Player.GetInt("open_zero_time") is > 0 and var opened ? TimeMgr.instance.GetPassedServerDays(opened, Now) + 1 : 0;

    /// <param name="isBooked">Whether the reply has named the gifts, so that the bag holds them already.</param>
    void AddDailyTaskData(IReadOnlyCollection<string> taskList, bool isBooked)
    {
        var changes = new JsonTree();
        var (score, experience) = (Player.GetInt(TaskList + ".score"), Player.GetInt64("lord.exp"));
        foreach (var id in taskList)
        {
            var row = ConfigManager.GetRow("task_daily", id);
            if (!isBooked)
                Bag.AddItemData(row.GetTree("reward"), false);
            if (Player.GetInt($"{TaskList}.single_task.{id}") != RewardState.Taken)
                score += row.GetInt("score");
            changes[$"{TaskList}.single_task.{id}"] = RewardState.Taken;
            experience += row.GetInt("lord_exp");
        }
        (changes[TaskList + ".score"], changes["lord.exp"]) = (score, experience);
        Player.UpdatePropertySet(changes);
    }

    /// <summary>Takes over a list and waits for its end.</summary>
    void Keep(JsonTree view)
    {
        if (Tasks is not null)
        {
            Tasks.daily_new = view.GetInt("daily_new") == 1;
            Tasks.UpdateDailyTask();
        }
        var left = view.GetInt("end_time") - Now;
        dailyLimitTime = left > 0 ? Retries : dailyLimitTime - 1;
        if (dailyLimitTime >= 0)
            TimerMgr.instance.SetDelayTimer(this, nameof(DailyTaskView), left > 0 ? left : RetrySeconds, () => DailyTaskView(null));
    }
}

public static partial class Game
{
    public static ZemActivityController Activities => GlobalManager.main_actor.GetZemActivityController();
}

public static partial class GameObjectComponentEx
{
    public static ZemActivityController GetZemActivityController(this GameObject go) => go.GetComponent<ZemActivityController>()!;
}

namespace Crownmere;

/// <remarks>What the server tells of deeds that the game doesn't see itself, such as those of armies far away.</remarks>
public sealed partial class ActivityController
{
    const string MyTask = "groupActivity.myTask";

    /// <summary>What a notice is about.</summary>
    public enum TASK_NOTICE_TYPE
    {
        NULL, TASK_NOTICE_TYPE_COLLECT, TASK_NOTICE_TYPE_NPC, TASK_NOTICE_TYPE_BOSS, TASK_NOTICE_TYPE_COLLECT_ITEM,
        TASK_NOTICE_TYPE_PLUNDER,
        TASK_NOTICE_TYPE_KILL, TASK_NOTICE_TYPE_ATTACK, TASK_NOTICE_TYPE_DEFEND, TASK_NOTICE_TYPE_GROWTH,
        TASK_UNION_BATTLE = 20, TASK_ARMS_RACE = 21, TASK_NOTICE_TYPE_BOSS_WIN = 22,
        TASK_NOTICE_TYPE_ENERGY = 23,
    }

    /// <summary>The deeds that notices tell of. Of gathered goods there are two, one for the tasks of the day and one for events.</summary>
    static readonly Dictionary<TASK_NOTICE_TYPE, Deed> s_deeds = new()
    {
        [TASK_NOTICE_TYPE.TASK_NOTICE_TYPE_NPC] = Deed.MonsterKind, [TASK_NOTICE_TYPE.TASK_NOTICE_TYPE_BOSS] = Deed.LairKind,
        [TASK_NOTICE_TYPE.TASK_NOTICE_TYPE_PLUNDER] = Deed.Plunder, [TASK_NOTICE_TYPE.TASK_NOTICE_TYPE_KILL] = Deed.Kill,
        [TASK_NOTICE_TYPE.TASK_NOTICE_TYPE_ATTACK] = Deed.Attack, [TASK_NOTICE_TYPE.TASK_NOTICE_TYPE_DEFEND] = Deed.Defend,
        [TASK_NOTICE_TYPE.TASK_NOTICE_TYPE_ENERGY] = Deed.Energy,
    };

    void OnAllianceActSync(XEvent e)
    {
        if (JsonTree.Parse(e.ps.GetString("taskInfo")) is not { } task)
            return;
        if (e.ps.GetString("type") == "group_act")
            UpdateMyTask(task);
        else if (e.ps.GetString("type") == "task")
            CountDeed(task);
    }

    /// <summary>News of the task that the player has taken for his alliance.</summary>
    void UpdateMyTask(JsonTree task)
    {
        if (Player.GetSubJsonTree(MyTask) is not { } mine || mine.GetString("taskId") != task.GetString("taskId"))
            return;
        mine.Merge(task);
        Player.FirePropertyChangeEvent(MyTask);
    }

    void CountDeed(JsonTree task)
    {
        // What was done before midnight is no part of a new day, and the views that came with that have it already.
        if (task.GetInt("day_end") is > 0 and var end && end < Player.GetInt("TaskView.end_time"))
            return;
        var (type, points) = ((TASK_NOTICE_TYPE)task.GetInt("type"), task.GetTree("task"));
        var sum = (int)points.GetKeys().Sum(id => points.GetInt64(id));
        if (s_deeds.TryGetValue(type, out var deed))
            Tasks.Count(deed, task.GetInt("num"));
        else if (type == TASK_NOTICE_TYPE.TASK_NOTICE_TYPE_COLLECT)
            Tasks.UpdateDailyProgress(TASK_SUB_TYPE.RESOURCE_MINING, task.GetInt("num"));
        else if (type == TASK_NOTICE_TYPE.TASK_NOTICE_TYPE_COLLECT_ITEM)
            TaskController.CountForEvents(Deed.Gather, task.GetInt("num"));
        else if (type == TASK_NOTICE_TYPE.TASK_NOTICE_TYPE_GROWTH)
            Tasks.SetGrowTaskProcessValue(task.GetTree("growth"));
        else if (type == TASK_NOTICE_TYPE.TASK_UNION_BATTLE && Features.CheckFeatureIsUnlock("UNION_BATTLE"))
        {
            var old = Player.GetInt("UnionBattle.score");
            Player.SetInt("UnionBattle.score", old + sum, true);
            UIActivityScoreProcessChange.ShowUI(old, old + sum, UIActivityScoreProcessChange.enActivityScoreProcessChangeType.UnionBattle);
        }
        else if (type == TASK_NOTICE_TYPE.TASK_ARMS_RACE && IsCalendarSubActivityOpen("ARMS_RACE"))
            CountArmsRace(task, sum);
        // A battle is several deeds, which are told one by one.
        TimerMgr.instance.SetDelayTimer(this, XUI.FarDeeds, 1, static () => Player.FirePropertyChangeEvent(XUI.FarDeeds));
    }
}

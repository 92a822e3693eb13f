namespace Crownmere;

/// <summary>Carries out the steps of the guide, and knows the things on the screen that they point at by the names that they have for them.</summary>
public static class GuideActionManager
{
    /// <summary>What steps can do. A step with any other action is done at once.</summary>
    static readonly Dictionary<string, Action<GuideObj>> s_actions = new()
    {
        ["showGuideDlg"] = UIGuideDlg.Show,
        ["showDlg"] = UIGuideHeroDlg.Show,
        ["clickRect"] = UIScreenMask.Show,
        ["openPanel"] = static step =>
        {
            UIMgr.instance.ShowUI(step.Param(0));
            Complete(step);
        },
        ["moveToGrid"] = static step => UIMainCity.MoveToBuildIdu(step.Param(0), () => Complete(step)),
        ["selectBuildId"] = static step =>
        {
            GuideManager.instance.m_jumpBuildId = step.Param(0);
            Complete(step);
        },
        ["startAutoSkill"] = static step =>
        {
            GlobalManager.main_combat_actor.GetComponent<FormationController>()?.SetAutoSkill(true);
            Complete(step);
        },
        ["checkBuildComplete"] = static step =>
        {
            Complete(step);
            CheckBuild(step);
        },
        ["checkStep"] = static step =>
        {
            GuideManager.instance.CompleteGuideStep(step, false);
            SwitchStep(step);
        },
        ["checkTaskState"] = static step =>
        {
            if (Tasks.m_curTask is { m_fn: TASK_TYPE_FN.CAN_OVER } task && task.m_id == step.Param(0))
                Run(step.Param(1));
            else
                Complete(step);
        },
    };

    static readonly Dictionary<string, GameObject> s_targets = [];

    /// <summary>A step that begins when the rewards that fly just now have arrived.</summary>
    static GuideObj? s_waitGuideObj;

    /// <summary>Forgets all things, for another player.</summary>
    public static void Init()
    {
        s_targets.Clear();
        s_waitGuideObj = null;
    }

    /// <summary>Names a thing unless another one has the name.</summary>
    public static void AddClickRect(string key, GameObject obj)
    {
        if (!s_targets.GetValueOrDefault(key).IsAlive())
            s_targets[key] = obj;
    }

    public static void ForceAddClickRect(string key, GameObject obj) => s_targets[key] = obj;

    public static void RemoveClickRect(string key) => s_targets.Remove(key);

    public static GameObject? GetClickRect(string key) => s_targets.GetValueOrDefault(key).Alive();

    /// <summary>Begins a step. A battle waits until it is done.</summary>
    public static void Run(GuideObj step)
    {
        if (UIMgr.instance.IsUIActive("TaskRewardUI"))
        {
            s_waitGuideObj = step;
            return;
        }
        GuideManager.Battle?.Pause();
        s_actions.GetValueOrDefault(step.action, Complete)(step);
    }

    public static void RunWaiting(XEvent e)
    {
        if (s_waitGuideObj is not { } step)
            return;
        s_waitGuideObj = null;
        Run(step);
    }

    /// <summary>Goes on with one of two steps: the first when the player has a building of a kind that is ready.</summary>
    static void CheckBuild(GuideObj step)
    {
        var (kind, city) = (step.Param(0), City);
        Run(step.Param(city.GetBuildListInfoById(kind).Count == 0 || city.IsBuilding(kind) ? 2 : 1));
    }

    /// <summary>Goes on with one of two steps: the second when the first is done.</summary>
    static void SwitchStep(GuideObj step) =>
        Run(step.Param(GuideManager.instance.GetGuide(step.Param(0)) is { } first && GuideManager.instance.IsClose(first.recordId) ? 1 : 0));

    static void Run(string id)
    {
        if (GuideManager.instance.GetGuide(id) is { } step && !GuideManager.instance.IsClose(step.recordId))
            Run(step);
    }

    static void Complete(GuideObj step) => GuideManager.instance.CompleteGuideStep(step, true);
}

namespace Crownmere;

/// <remarks>What steps can do, by the names of the column "action". A step with any other action is done at once.</remarks>
public static partial class GuideActionManager
{
    static readonly Dictionary<string, Action<GuideObj>> s_actions = new()
    {
        ["showGuideDlg"] = UIGuideDlg.Show,
        ["showDlg"] = UIGuideHeroDlg.Show,
        ["clickRect"] = UIScreenMask.Show,
        ["clickRectFree"] = UIScreenMask.Show,
        ["moveHeroToPos"] = UIScreenMask.Show,
        ["clickResTile"] = ClickField,
        ["moveToGrid"] = static step => UIMainCity.MoveToBuildIdu(step.Param(0), () => Complete(step)),
        ["openPanel"] = static step => Do(step, () => UIMgr.instance.ShowUI(step.Param(0))),
        ["selectBuildId"] = static step => Do(step, () => GuideManager.instance.m_jumpBuildId = step.Param(0)),
        ["startAutoSkill"] = static step =>
            Do(step, static () => GlobalManager.main_combat_actor.GetComponent<FormationController>()?.SetAutoSkill(true)),
        ["findRes"] = static step => Do(step, static () =>
        {
            if (NearestField(ResType.ALL) is { } field)
                UIWorldMap.ShowAndMove(field.GetInt("x"), field.GetInt("y"));
        }),
        ["showNewHero"] = static step => Do(step, () => MeetHero(step.Param(0))),
        // The step stays open, and the screen closed to taps, until another one takes the mask away.
        ["addFullMask"] = static _ => UIScreenMask.ShowFull(true),
        ["removeMask"] = static step => Do(step, static () => UIMgr.instance.CloseUI(UIScreenMask.Name)),
        ["maskClose"] = static step => Do(step, static () => UIMgr.instance.CloseUI(UIScreenMask.Name)),
        ["checkStep"] = static step =>
        {
            GuideManager.instance.CompleteGuideStep(step, false);
            SwitchStep(step);
        },
        ["checkBuildComplete"] = static step =>
        {
            Complete(step);
            CheckBuild(step);
        },
        ["checkSocket"] = static step =>
        {
            Complete(step);
            if (GlobalManager.main_actor.GetComponent<ZemSocketController>() is not { isConnected: true })
                Run(step.Param(0));
        },
        ["checkTaskState"] = static step =>
        {
            if (Tasks.m_curTask is { m_fn: TASK_TYPE_FN.CAN_OVER } task && task.m_id == step.Param(0))
                Run(step.Param(1));
            else
                Complete(step);
        },
        ["checkTaskId"] = CheckTaskId,
        ["checkJieMi"] = CheckPuzzle,
    };

    /// <summary>The field nearest to the player's city that yields a good.</summary>
    static JsonTree? NearestField(ResType good) => WorldMap.FindNearestRes(MAP_TP.RES, good, "", 0, isCurPos: false);

    static void Complete(GuideObj step) => GuideManager.instance.CompleteGuideStep(step, true);

    static void Do(GuideObj step, Action deed)
    {
        deed();
        Complete(step);
    }

    static void Run(string id)
    {
        if (GuideManager.instance.GetGuide(id) is { } step && !GuideManager.instance.IsClose(step.recordId))
            Run(step);
    }

    /// <summary>Waits for a tap on the nearest field of the world map, if possible one with what a newcomer builds with.</summary>
    static void ClickField(GuideObj step)
    {
        if ((NearestField(ResType.R) ?? NearestField(ResType.W) ?? NearestField(ResType.ALL)) is not { } field)
        {
            Complete(step);
            return;
        }
        var (x, y) = (field.GetInt("x"), field.GetInt("y"));
        step.Target = $"item_{x}_{y}";
        UIWorldMap.ShowAndMove(x, y, false);
        UIMgr.instance.OnEvent("WorldMapUI", nameof(AddClickRect), JsonTree.Create("key", step.Target));
        UIScreenMask.Show(step);
    }

    /// <summary>
    /// Goes on with the step that the present task has; without any this part of the guide is over until the next log-in.
    /// </summary>
    static void CheckTaskId(GuideObj step)
    {
        var guide = GuideManager.instance;
        if (guide.GetGuide(step.StepFor(Tasks.m_curTask?.m_id ?? "")) is { } next)
        {
            if (guide.IsClose(next.recordId))
                guide.GoBackTo(next.recordId);
            Run(next);
            return;
        }
        guide.GoBackTo(step.recordId);
        UIMgr.instance.CloseUI(UIScreenMask.Name);
        GuideManager.Battle?.Resume();
    }

    /// <summary>Opens the puzzle of the level that was won last. Its screen ends the step.</summary>
    static void CheckPuzzle(GuideObj step)
    {
        if (MainlineController.GetJieMiUIName(Campaign.GetCurrentLevel()) is not { } puzzle || PlayerPrefs.GetString("heroResPath") == "")
        {
            Complete(step);
            return;
        }
        PlayerPrefs.SetString("jiemi_guide_id", step.id);
        UIMgr.instance.ShowUI(puzzle);
    }

    /// <summary>Goes on with one of two steps: the first when the player has a building of a kind that is ready.</summary>
    static void CheckBuild(GuideObj step)
    {
        var (kind, city) = (step.Param(0), City);
        Run(step.Param(city.GetBuildListInfoById(kind).Count == 0 || city.IsBuilding(kind) ? 2 : 1));
    }

    /// <summary>Goes on with one of two steps: the second when the first is done.</summary>
    static void SwitchStep(GuideObj step) =>
        Run(step.Param(GuideManager.instance.GetGuide(step.Param(0)) is { } first
            && GuideManager.instance.IsClose(first.recordId) ? 1 : 0));
}

/*
 * Ties the dance show to a waiting GIRL_DANCE task: arrows lead the player to the dance button and
 * later to the close button, and closing the screen clears the task.
 */
namespace Crownmere;

/// <summary>The dancer in the city. Whoever sees her dance has done a task with it.</summary>
public sealed class UILoverDance : LoverShow
{
    static bool IsTask => TaskManager.instance.waitTask?.type == TASK_SUB_TYPE.GIRL_DANCE;

    public static void Show() => UIMgr.instance.ShowUI("LoverDanceUI");

    public override void OnShow(XEvent e)
    {
        // Goes first, as it switches on the button that the arrow points at.
        base.OnShow(e);
        if (IsTask)
            ArrowManager.ShowArrowAtObj(xSubObject("danceBtn"));
    }

    public override void CloseUI()
    {
        base.CloseUI();
        if (!IsTask)
            return;
        PlayerEvents.FireEvent(CommonEventName.Show_MainUI_Queue_View, JsonTree.Create("isShow", true));
        TaskManager.instance.waitTask = null;
    }

    /// <summary>
    /// Runs before every dance, so again for each new dress.
    /// </summary>
    protected override void OnDance() => Tasks.SetGrowthTask(TASK_SUB_TYPE.GIRL_DANCE);

    protected override void OnEnd()
    {
        if (IsTask)
            ArrowManager.ShowArrowAtObj(xSubObject("Close"));
    }
}

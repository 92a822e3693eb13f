namespace Crownmere;

/// <summary>Where the arrow stands to what it points at.</summary>
public enum ArrowDirection { NONE, BUTTOM, TOP, LEFT, RIGHT } // sic

/// <summary>The one arrow that shows the player what to tap next. It goes with his next touch, wherever that is.</summary>
public static class ArrowManager
{
    /// <summary>The line of the main screen that shows the present task, and the button of a row of work.</summary>
    public const string TASK_BTN_NAME = "task", QUEUE_BTN = "Btn_Queue_Cell";

    const string Pointer = "arrow_guidePre";
    const int AboveAll = 20000;

    static ArrowGuidePre? s_arrow;

    /// <summary>What the arrow points at; null without an arrow.</summary>
    public static string? GetNameArrowShow() => s_arrow.Alive()?.targetObj.Alive()?.Name;

    /// <summary>What whoever showed the arrow wants to remember with it.</summary>
    public static JsonTree? GetArrowExtJsonTree() => s_arrow.Alive()?.m_extJsonTree;

    public static void ShowArrowAtObj(GameObject? targetObj, ArrowDirection direction = ArrowDirection.NONE, JsonTree? extJsonTree = null)
    {
        RemoveArrow();
        if (!targetObj.IsAlive() || FeatureLinks.IsGuiding() || GlobalManager.CreatePrefab(GlobalManager.uiRoot, Pointer) is not { } made)
            return;
        made.GetComponent<Panel>()!.Depth = AboveAll;
        s_arrow = made.GetComponent<ArrowGuidePre>()!;
        s_arrow.SetTargetObj(targetObj, direction, extJsonTree);
    }

    /// <summary>Points at a place of the city.</summary>
    public static void ShowArrowByBuildIds(string idu) =>
        ShowArrowAtObj(UIMgr.instance.FindUI("MainCityUI")?.GetComponentInChildren<XMainCityMap>()?.GetBuildByIdu(idu));

    public static void RemoveArrow()
    {
        if (s_arrow.Alive() is not { } arrow)
            return;
        s_arrow = null;
        arrow.gameObject.Discard();
        XQueueItemBase.OnArrowRemoved();
    }
}

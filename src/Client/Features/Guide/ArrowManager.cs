namespace Crownmere;

/// <summary>Where the arrow stands to what it points at.</summary>
public enum ArrowDirection { NONE, BUTTOM, TOP, LEFT, RIGHT } // sic

/// <summary>
/// The one arrow that shows the player what to tap next. It goes with his next touch, wherever that is, or, when all else is dark,
/// with a tap on that thing. The newcomer's guide has the screen for itself.
/// </summary>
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

    /// <param name="targetObj">Without one the arrow goes away.</param>
    /// <param name="txt">Words in a bubble beside the arrow; empty for none.</param>
    /// <param name="maskType">1 or 2 darkens all but a rectangular or round hole around the thing.</param>
    public static void ShowArrowAtObj(GameObject? targetObj, ArrowDirection direction = ArrowDirection.NONE, string txt = "", int maskType = 0,
        JsonTree? extJsonTree = null) => Show(targetObj, null, direction, txt, maskType, extJsonTree);

    /// <summary>Points at a place of an object, given in its own units.</summary>
    public static void ShowArrowAtPos(GameObject parent, Vector3 pos, ArrowDirection direction = ArrowDirection.NONE, string txt = "") =>
        Show(parent, pos, direction, txt, 0, null);

    /// <summary>Points at a place of the city.</summary>
    public static void ShowArrowByBuildIds(string idu) =>
        ShowArrowAtObj(UIMgr.instance.FindUI("MainCityUI")?.GetComponentInChildren<XMainCityMap>()?.GetBuildByIdu(idu));

    /// <summary>Points at the row of the research that is under way.</summary>
    public static void ShowArrowByTechId(string techId) => PlayerEvents.FireEvent(CommonEventName.Show_Queue_Item_Arrow,
        JsonTree.Create("type", (int)XQueueItemBase.QueueItemType.Tech, "techId", techId));

    /// <summary>Points at a cell of the world map while that is open.</summary>
    public static void ShowArrowOnWorldMapByPos(int x, int y)
    {
        if (UIMgr.instance.FindUI("WorldMapUI") is { Active: true } map && map.FindDeep("mapnode") is { } land)
            ShowArrowAtPos(land, new(MapMgr.instance.MapItemWorldCoordToLocalPos(x, y), 0));
    }

    /// <summary>Points at an element of a screen, if it has the one that is asked for: "targetId", with "dir" and "maskType".</summary>
    public static void ShowArrowIn(GameObject screen, JsonTree wish)
    {
        if (Elements.Find(screen, wish.GetString("targetId")) is { } target)
            ShowArrowAtObj(target, wish["dir"] is ArrowDirection dir ? dir : (ArrowDirection)wish.GetInt("dir"), maskType: wish.GetInt("maskType"));
    }

    public static void RemoveArrow()
    {
        if (s_arrow.Alive() is not { } arrow)
            return;
        s_arrow = null;
        arrow.gameObject.Discard();
        XQueueItemBase.OnArrowRemoved();
    }

    static void Show(GameObject? target, Vector3? pos, ArrowDirection direction, string txt, int maskType, JsonTree? extJsonTree)
    {
        RemoveArrow();
        if (!target.IsAlive() || GuideManager.IsGuiding || GlobalManager.CreatePrefab(GlobalManager.uiRoot, Pointer) is not { } made)
            return;
        made.GetComponent<Panel>()!.Depth = AboveAll;
        s_arrow = made.GetComponent<ArrowGuidePre>()!;
        s_arrow.SetTarget(target, pos, direction, txt, maskType, extJsonTree);
    }
}

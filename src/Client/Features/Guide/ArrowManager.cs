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

    /// <summary>What the arrow is said to point at when that is a place.</summary>
    public const string OTHER_NAME = "other";

    /// <summary>The arrow itself. Screens that come to the front stay below what has this name.</summary>
    public const string GUIDE_NAME = "arrow_guide";

    const string Pointer = "arrow_guidePre";
    const int AboveAll = 20000;

    static ArrowGuidePre? s_arrow;

    /// <summary>The newcomer's guide has the screen for itself, and whoever speaks isn't interrupted.</summary>
    static bool IsRefused => GuideManager.IsGuiding || UIMgr.instance.IsUIActive(UIGuideDlg.Name);

    internal static bool IsShown => s_arrow.IsAlive();

    /// <summary>The name of what the arrow points at; null without an arrow.</summary>
    public static string? GetNameArrowShow() => s_arrow.Alive() is not { } arrow ? null
        : arrow.IsAtPlace ? OTHER_NAME : arrow.targetObj.Alive()?.Name;

    /// <summary>What whoever showed the arrow wants to remember with it.</summary>
    public static JsonTree? GetArrowExtJsonTree() => s_arrow.Alive()?.m_extJsonTree;

    /// <param name="targetObj">Without one the arrow goes away.</param>
    /// <param name="txt">Words in a bubble beside the arrow; empty for none.</param>
    /// <param name="maskType">1 or 2 darkens all but a rectangular or round hole around the thing.</param>
    /// <param name="extJsonTree">"w" and "h" give the rectangle another size than the thing has, "x" moves the arrow aside.</param>
    public static void ShowArrowAtObj(GameObject? targetObj, ArrowDirection direction = ArrowDirection.NONE, string txt = "",
        int maskType = 0,
        JsonTree? extJsonTree = null) => Show(targetObj, null, direction, txt, maskType, extJsonTree);

    /// <summary>Points at a place of an object, given in its own units.</summary>
    public static void ShowArrowAtPos(GameObject parent, Vector3 pos, ArrowDirection direction = ArrowDirection.NONE, string txt = "") =>
        Show(parent, pos, direction, txt, 0, null);

    /// <summary>Points at a place of the city; at the row of its work when something is built there.</summary>
    public static void ShowArrowByBuildIds(string idu)
    {
        if (City.TryGetBuildOnUpgradeQueenData(idu) is not null)
            PlayerEvents.FireEvent(CommonEventName.Show_Queue_Item_Arrow,
                JsonTree.Create("type", (int)XQueueItemBase.QueueItemType.Building, "isShow", true, "idu", idu));
        else
            ShowArrowAtObj(XMainCityMap.Shown?.GetBuildByIdu(idu));
    }

    /// <summary>Points at something for a hint, which is done when the player has seen it: with his next touch.</summary>
    public static void ShowArrowByWeakGuide(GameObject go, WeakGuide cfg, ArrowDirection dir)
    {
        const string InCity = "CityGrid_";
        var idu = go.Name;
        if (GuideActionManager.GetClickRect(InCity + idu) == go)
            UIMainCity.MoveToBuildIdu(idu, () =>
            {
                ShowArrowByBuildIds(idu);
                Await();
            });
        else
        {
            ShowArrowAtObj(go, dir);
            Await();
        }

        void Await()
        {
            if (s_arrow.Alive() is { } arrow && cfg.depend_id == "")
                arrow.m_onSeen = () => WeakGuideManager.FinishWeakGuide(cfg);
        }
    }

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
            ShowArrowAtObj(target, wish["dir"] is ArrowDirection dir ? dir : (ArrowDirection)wish.GetInt("dir"),
                maskType: wish.GetInt("maskType"));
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
        if (IsRefused)
            return;
        RemoveArrow();
        if (!target.IsAlive() || GlobalManager.CreatePrefab(GlobalManager.uiRoot, Pointer) is not { } made)
            return;
        made.Name = GUIDE_NAME;
        made.GetComponent<Panel>()!.Depth = AboveAll;
        s_arrow = made.GetComponent<ArrowGuidePre>()!;
        s_arrow.SetTarget(target, pos, direction, txt, maskType, extJsonTree);
    }
}

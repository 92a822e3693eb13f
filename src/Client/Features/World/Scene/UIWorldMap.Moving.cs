namespace Crownmere;

/// <remarks>The map under the player's finger, the way to a cell, and the marks that show it.</remarks>
public sealed partial class UIWorldMap
{
    const string NoSound = "NULL";

    /// <summary>A swipe that moves the map so far in so short a time clears the view.</summary>
    const float SwipeWay = 200, SwipeSeconds = 0.3f;

    const float ArrowBob = 0.5f;

    static readonly Vector3 s_arrowTop = new(0, 70, 0), s_arrowLow = new(0, 60, 0);

    GameObject? arrowGo;
    Vector3 pos_mapNode_start;
    double time_drag_start;
    bool m_isRegisterCameraEvent, m_isDragged, m_isSwept;

    /// <summary>The cell under the finger.</summary>
    public Vector2 GetCurPos()
    {
        var at = m_mapNode.ToLocal(Desktop.ToWorld(Touches.Current.Window));
        MapMgr.instance.LocalPosToMapItemCoord(new(at.X, at.Y), out var x, out var y);
        return new(x, y);
    }

    /// <summary>Goes to the cell x, y, or stays where it is without one.</summary>
    public void OnScrollTo(JsonTree ps)
    {
        var (x, y) = (ps.GetInt("x"), ps.GetInt("y"));
        if (x >= 1 && y >= 1)
            OnScrollTo(x, y, ps.GetBool("isShowArrowToPos", true));
        else
            (x, y) = ((int)GetCurPos().X, (int)GetCurPos().Y);
        OpenUnionBuildingView(ps.GetString("buildId"), x, y, ps.GetInt("diffuse", AboveFinger));
    }

    public void OnScrollTo(int x, int y, bool isShowArrowToPos = true)
    {
        var place = MapMgr.instance.MapItemWorldCoordToLocalPos(x, y);
        m_mapScoller.CalculateScrollRegion();
        m_mapScoller.SetMapCenterMoveTo(-place.X, -place.Y, true);
        CurPos = new(m_mapScoller.centerX, m_mapScoller.centerY);
        if (isShowArrowToPos)
            ShowArrowToPosition(x, y);
    }

    public void OnDragMapTo(JsonTree ps) => m_mapScoller.SetMapCenterMoveTo(-ps.GetFloat("x"), -ps.GetFloat("y"), false);

    /// <summary>Keeps an army in the middle.</summary>
    public void FollowMarch(string marchId) => m_mapScoller.Follow(marchId);

    public void ScaleTo(float scale) => m_mapScoller.ScaleTo(scale);

    /// <summary>Shows that a city comes to a cell or leaves it, if the player sees that one.</summary>
    public void Transfer(JsonTree ps)
    {
        if (m_mapScoller.BlockAt(ps.GetInt("x"), ps.GetInt("y")) is null)
            return;
        var light = GlobalManager.CreatePrefab(m_mapNode, "transfer")!;
        light.LocalPosition = new(MapMgr.instance.MapItemWorldCoordToLocalPos(ps.GetInt("x"), ps.GetInt("y")), 0);
        light.GetComponent<XTransferFx>()!.Init();
    }

    public void ShowArrow(JsonTree ps) => ShowArrowToPosition(ps.GetInt("posx"), ps.GetInt("posy"));

    /// <summary>Takes the mark off the cell that was tapped.</summary>
    public void TouchTipHide()
    {
        touchTip.SetActive(false);
        PutTouchTip(panel);
    }

    void ShowArrowToPosition(int posx, int posy)
    {
        arrowGo ??= GlobalManager.CreatePrefab(m_mapNode, "arrow_world")!;
        arrowGo.SetActive(true);
        arrowGo.LocalPosition = new(MapMgr.instance.MapItemWorldCoordToLocalPos(posx, posy), 0);
        var sign = arrowGo.Find("icon")!;
        sign.LocalPosition = s_arrowTop;
        TweenPosition.Begin(sign, ArrowBob, s_arrowLow).Style = TweenStyle.PingPong;
        MarkCell(posx, posy);
    }

    void MarkCell(int x, int y)
    {
        if (m_mapScoller.BlockAt(x, y) is not { } cell)
            return;
        PutTouchTip(cell);
        touchTip.SetActive(true);
    }

    void PutTouchTip(GameObject parent)
    {
        touchTip.SetParent(parent);
        (touchTip.LocalPosition, touchTip.LocalScale) = (Vector3.Zero, Vector3.One);
    }

    void OpenDrag()
    {
        if (m_isRegisterCameraEvent)
            return;
        m_isRegisterCameraEvent = true;
        Touches.Pressed += OnPress;
        Touches.Dragged += OnDrag;
        m_mapNode.GetComponent<MapScroll>()!.Stopped = OnMapStopped;
    }

    void RemoveDrag()
    {
        m_isRegisterCameraEvent = false;
        m_mapNode.GetComponent<MapScroll>()!.Stop();
        Touches.Pressed -= OnPress;
        Touches.Dragged -= OnDrag;
    }

    void OnPress(GameObject target, bool down)
    {
        if (!IsDraggable(target))
            return;
        m_mapScoller.Press(down);
        if (!down && m_isDragged)
            OnDragEnd();
    }

    void OnDrag(GameObject target, Vector2 by)
    {
        if (!IsDraggable(target) || GuideManager.IsGuiding)
            return;
        if (!m_isDragged)
        {
            (m_isDragged, pos_mapNode_start, time_drag_start) = (true, m_mapNode.LocalPosition, Time.Now);
            BatteryMgr.instance.OnWorldMapDragStart();
            HideMarks();
        }
        m_mapScoller.Drag(by);
    }

    /// <summary>After a quick swipe the main screen gives way until the map comes to rest.</summary>
    void OnDragEnd()
    {
        m_isDragged = false;
        if (!m_mapNode.GetComponent<MapScroll>()!.IsGliding || Time.Now - time_drag_start >= SwipeSeconds
            || (m_mapNode.LocalPosition - pos_mapNode_start).Length() <= SwipeWay)
            return;
        m_isSwept = true;
        PlayerEvents.FireEvent(CommonEventName.ShowOrHideMainUI, JsonTree.Create("isShow", false));
    }

    void OnMapStopped()
    {
        BatteryMgr.instance.OnWorldMapDragEnd();
        if (m_isSwept)
            PlayerEvents.FireEvent(CommonEventName.ShowOrHideMainUI, JsonTree.Create("isShow", true));
        m_isSwept = false;
    }

    void HideMarks()
    {
        arrowGo?.SetActive(false);
        TouchTipHide();
    }

    void OnScreenClosed(XEvent e)
    {
        if (e.ps.GetString("ui_name") is not ("CloudLoadingUI" or "NetworkLoadingUI"))
            arrowGo?.SetActive(false);
    }

    /// <summary>One finger on the map moves it; two zoom it.</summary>
    bool IsDraggable(GameObject target) => IsActive() && Touches.Count < 2 && target.GetComponentInParent<UIWorldMap>() is not null;
}

namespace Crownmere;

/// <remarks>What of the map is in view: dragging, zooming, and moving by itself to a place.</remarks>
public sealed partial class XMainCityMap
{
    /// <summary>How much faster the map moves by itself with each design frame.</summary>
    const float Acceleration = 0.14f;

    /// <summary>So little enlarged, the land needs no finer picture.</summary>
    const float UnseenZoom = 1.06f;

    /// <summary>Where a place that was looked for comes to rest, from the middle of the view: its building rises above it.</summary>
    static readonly Vector2 s_scroll_building_center_offset_pos = new(0, -70);

    int m_min_scroll_x, m_max_scroll_x, m_min_scroll_y, m_max_scroll_y;
    float m_scale = 1;
    bool m_isRegisterCameraEvent;
    Vector2 targetPos;
    float moveSpeed;
    Action? guideCb;

    /// <summary>More room for the view, while a building is shown above a screen: left, bottom, right and top.</summary>
    Vector4 m_shots_screen_offset;

    public bool moveToTarget { get; private set; }

    public void ScreenSizeChanged() => CalcScreenViewFactor();

    public void SetOpenClamp(Vector4 clamp) => m_shots_screen_offset = clamp;

    public void OpenDrag()
    {
        if (m_isRegisterCameraEvent)
            return;
        m_isRegisterCameraEvent = true;
        Touches.Pressed += OnPress;
        Touches.Dragged += OnDrag;
    }

    public void RemoveDrag()
    {
        m_isRegisterCameraEvent = false;
        Touches.Pressed -= OnPress;
        Touches.Dragged -= OnDrag;
    }

    /// <summary>Zooms, and keeps the land under a point of the screen where it is.</summary>
    public void Scale(float scaleFactor, Vector2 center)
    {
        if (scaleFactor == m_scale || UIMgr.instance.IsUIActive("ScreenMaskUI"))
            return;
        UICityMenu.Close();
        var zoom = gameObject.Parent!;
        var place = zoom.Parent!.ToLocal(GlobalManager.uiCamera.ScreenToWorld(new(center, 0)));
        var offset = m_sc.Offset - new Vector2(place.X, place.Y) * (1 / m_scale - 1 / scaleFactor);
        m_scale = scaleFactor;
        zoom.LocalScale = new(scaleFactor, scaleFactor, 1);
        // One step is enough: between them pictures only shrink, and each costs a while to paint.
        foreach (var layer in new[] { m_cityBgPanel, m_scenePanel })
            layer.GetComponent<Panel>()!.Fineness = scaleFactor > UnseenZoom ? gameObject.Parent!.GetComponent<XTouchScale>()!.maxScale : 1;
        CalcScreenViewFactor();
        m_sc.Offset = offset;
        UpdateSceneMap();
    }

    /// <summary>Scrolls to a place of the table of places, or to one of the map when <paramref name="isLocal"/> is set.</summary>
    public void OnScrollPos(int x, int y, bool directly, bool isLocal)
    {
        var place = isLocal ? new(x, y) : SceneItem.GetBuildingPosition(x, y);
        var offset = s_scroll_building_center_offset_pos - place;
        OnScrollWolrdPos(offset.X, offset.Y, directly);
    }

    /// <summary>Moves the map itself to a place.</summary>
    public void OnScrollWolrdPos(float x, float y, bool directly) // sic
    {
        EndMove();
        m_sc.Stop();
        if (directly)
        {
            m_sc.Offset = new(x, y);
            return;
        }
        targetPos = ClampScrollPosition(new(x, y));
        moveToTarget = true;
        // What the player taps meanwhile would start another way.
        UIMgr.instance.DisableInput();
    }

    /// <summary>Brings a building into view and then goes on, or a figure by its name.</summary>
    public void MoveToBuildIdu(string? buildIdu, Action? cb, bool directly)
    {
        if (string.IsNullOrEmpty(buildIdu))
        {
            GlobalManager.LogError("buildIdu == null or empty");
            return;
        }
        if (ConfigManager.GetConfig("building_pos", buildIdu) is { } place)
            OnScrollPos(place.GetInt("pos.x"), place.GetInt("pos.y"), directly, false);
        else if (m_scenePanel.Find(buildIdu) is { } figure)
        {
            figure.GetComponent<XMoveHero>()?.StandStill();
            var at = figure.LocalPosition;
            OnScrollPos((int)MathF.Round(at.X), (int)MathF.Round(at.Y), directly, true);
        }
        if (moveToTarget)
            guideCb = cb;
        else if (!directly)
            cb?.Invoke();
    }

    /// <summary>Puts a point of the map at a point of the screen, counted from its middle.</summary>
    public void Show(Vector3 point, Vector2 at) => OnScrollWolrdPos(at.X / m_scale - point.X, at.Y / m_scale - point.Y, true);

    void CalcScreenViewFactor()
    {
        var (halfWidth, halfHeight) = ((int)(UIMgr.desktopFullSize.X / m_scale) / 2, (int)(UIMgr.desktopFullSize.Y / m_scale) / 2);
        m_max_scroll_x = m_mapWidth / 2 - halfWidth;
        m_min_scroll_x = -m_max_scroll_x;
        m_min_scroll_y = halfHeight - m_mapHeight / 2;
        m_max_scroll_y = -m_min_scroll_y - SceneBlock.BLOCK_BLACK_BORDER_HEIGHT;
        m_sc.Offset = m_sc.Offset;
    }

    Vector2 ClampScrollPosition(Vector2 p) => new(
        Math.Max(Math.Min(p.X, m_max_scroll_x + m_shots_screen_offset.Z), m_min_scroll_x + m_shots_screen_offset.X),
        Math.Max(Math.Min(p.Y, m_max_scroll_y + m_shots_screen_offset.W), m_min_scroll_y + m_shots_screen_offset.Y));

    /// <summary>Goes a part of the way to where the map was sent, a larger one with each frame.</summary>
    void MoveOn()
    {
        if (!moveToTarget)
            return;
        var frames = Time.UnscaledDelta / Time.DesignFrame;
        moveSpeed += Acceleration * frames;
        m_sc.Offset = Vector2.Lerp(m_sc.Offset, targetPos, 1 - MathF.Pow(1 - Math.Min(moveSpeed, 1), frames));
        if (moveSpeed < 1)
            return;
        var arrived = guideCb;
        EndMove();
        GuideManager.Tell("MoveComplete", "");
        arrived?.Invoke();
    }

    void EndMove()
    {
        if (moveToTarget)
            UIMgr.instance.EnableInput();
        (moveToTarget, moveSpeed, guideCb) = (false, 0, null);
    }

    void OnPress(GameObject target, bool down)
    {
        if (IsDraggable(target))
            m_sc.Press(down);
    }

    void OnDrag(GameObject target, Vector2 by)
    {
        if (!IsDraggable(target) || GuideManager.IsGuiding)
            return;
        UICityMenu.Close();
        m_sc.Drag(by / m_scale);
    }

    /// <summary>One finger on the city moves it; two zoom it.</summary>
    bool IsDraggable(GameObject target) => IsActive && Touches.Count < 2 && target.GetComponentInParent<UIMainCity>() is not null;
}

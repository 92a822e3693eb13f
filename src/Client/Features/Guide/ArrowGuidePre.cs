namespace Crownmere;

/// <summary>The arrow itself. It follows what it points at and hides with it.</summary>
public sealed class ArrowGuidePre : XUIBehaviour
{
    const float Distance = 46, BubbleDistance = 66;

    /// <summary>The bubble keeps so far off the edge of the screen.</summary>
    const int Edge = 8;

    /// <summary>The radius of a round hole.</summary>
    const float Radius = 50;

    const int Rectangle = 1;

    ArrowDirection m_direction;
    Vector3? m_place;
    int m_maskType;

    public GameObject? targetObj { get; private set; }

    public JsonTree? m_extJsonTree { get; private set; }

    /// <summary>Told after the touch with which the arrow goes. Nobody may have seen one that goes for another reason.</summary>
    public Action? m_onSeen { get; set; }

    public bool IsAtPlace => m_place is not null;

    XTextureWithScreenMask Sheet => xWidget<XTextureWithScreenMask>("bg");

    protected override void OnEnable()
    {
        Touches.Pressed += OnTouch;
        Touches.Clicked += OnClick;
    }

    protected override void OnDisable()
    {
        Touches.Pressed -= OnTouch;
        Touches.Clicked -= OnClick;
        base.OnDisable();
    }

    public override void OnRenderFrameUpdate()
    {
        if (targetObj is { Destroyed: false, Active: true })
            Follow(targetObj);
        else
            ArrowManager.RemoveArrow();
    }

    public void SetTarget(GameObject target, Vector3? place, ArrowDirection direction, string txt, int maskType, JsonTree? extJsonTree)
    {
        (targetObj, m_place, m_direction, m_maskType, m_extJsonTree) = (target, place, direction, maskType, extJsonTree);
        xSubObject("msgBg").SetActive(txt != "");
        xSubObject("msgBg/msg").GetComponent<Label>().SetText(txt);
        Sheet.gameObject.SetActive(maskType != 0);
        (Sheet.Width, Sheet.Height) = ((int)MathF.Ceiling(UIMgr.desktopFullSize.X), (int)MathF.Ceiling(UIMgr.desktopFullSize.Y));
        Follow(target);
    }

    void Follow(GameObject target)
    {
        var widget = m_place is null ? target.GetComponent<Widget>() : null;
        var middle = widget?.WorldCenter ?? target.ToWorld(m_place ?? default);
        var (turn, away) = m_direction switch
        {
            ArrowDirection.TOP => (180, -Vector3.UnitY),
            ArrowDirection.LEFT => (270, Vector3.UnitX),
            ArrowDirection.RIGHT => (90, -Vector3.UnitX),
            _ => (0, Vector3.UnitY),
        };
        var at = GlobalManager.uiRoot.ToLocal(middle) + Vector3.UnitX * (m_extJsonTree?.GetInt("x") ?? 0);
        var arrow = xSubObject("arrowPre");
        (arrow.LocalPosition, arrow.LocalAngles) = (at + away * Distance, new(0, 0, turn));
        var bubble = at + away * Distance + Vector3.UnitY * (away.Y < 0 ? -BubbleDistance : BubbleDistance);
        var side = (UIMgr.desktopFullSize.X - xWidget<Widget>("msgBg").Width) / 2 - Edge;
        xSubObject("msgBg").LocalPosition = bubble with { X = Math.Clamp(bubble.X, -side, side) };

        if (m_maskType == Rectangle && widget is not null)
            Sheet.SetRectCenter(new(middle.X, middle.Y), Hole(widget).X / 2 / UIMgr.desktopFullSize.X,
                Hole(widget).Y / 2 / UIMgr.desktopFullSize.Y);
        else if (m_maskType != 0)
            Sheet.SetMaskCenter(new(middle.X, middle.Y), Radius, Radius);
    }

    Vector2 Hole(Widget widget) => m_extJsonTree is { } size && size.GetInt("w") > 0 && size.GetInt("h") > 0
        ? new(size.GetInt("w"), size.GetInt("h")) : new(widget.Width, widget.Height);

    void OnTouch(GameObject touched, bool down)
    {
        // What the touch does comes after it has ended.
        if (!down && m_maskType == 0)
            Leave();
    }

    void OnClick(GameObject clicked)
    {
        if (m_maskType != 0 && targetObj is not null && clicked.IsInside(targetObj))
            Leave();
    }

    void Leave()
    {
        ArrowManager.RemoveArrow();
        if (m_onSeen is { } seen)
            UIMgr.instance.NextFrame(_ => seen());
    }
}

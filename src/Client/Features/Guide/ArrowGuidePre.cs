namespace Crownmere;

/// <summary>The arrow itself. It follows what it points at and hides with it.</summary>
public sealed class ArrowGuidePre : XUIBehaviour
{
    const float Distance = 46, BubbleDistance = 66;

    /// <summary>Half of its own size, and how far it keeps off the edge of what it stands beside.</summary>
    const float Half = 29, Gap = 2;

    /// <summary>The bubble keeps so far off the edge of the screen.</summary>
    const int Edge = 8;

    /// <summary>The radius of a round hole.</summary>
    const float Radius = 50;

    const int Rectangle = 1;

    ArrowDirection m_direction;
    float m_distance;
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
        (targetObj, m_place, m_maskType, m_extJsonTree) = (target, place, maskType, extJsonTree);
        (m_direction, m_distance) = txt == "" && maskType == 0 && place is null ? FreeSide(target, direction) : (direction, Distance);
        xSubObject("msgBg").SetActive(txt != "");
        xSubObject("msgBg/msg").GetComponent<Label>().SetText(txt);
        Sheet.gameObject.SetActive(maskType != 0);
        (Sheet.Width, Sheet.Height) = ((int)MathF.Ceiling(UIMgr.desktopFullSize.X), (int)MathF.Ceiling(UIMgr.desktopFullSize.Y));
        Follow(target);
    }

    /// <summary>
    /// It stands where it is wished, or else above what it points at. Where it would hide words of the page or itself, or seem to mean
    /// another button, it finds another side.
    /// </summary>
    static (ArrowDirection Direction, float Distance) FreeSide(GameObject target, ArrowDirection wish)
    {
        if (target.GetComponent<Widget>() is not { } widget || target.GetComponentInParent<XUI>()?.topFrame is not { } page)
            return (wish, Distance);
        // The page may still grow, but not in its own space.
        var middle = page.ToLocal(widget.WorldCenter);
        var others = page.GetComponentsInChildren<Widget>().Where(other => other.IsVisible
            && (other is Label { Text: not "" } || other.GetComponent<Button>() is not null)
            && !other.gameObject.IsInside(target) && !target.IsInside(other.gameObject)).ToList();
        var (aside, below) = (widget.Width / 2f + Half + Gap, widget.Height / 2f + Half + Gap);
        (ArrowDirection Side, float Distance)[] places =
            [(ArrowDirection.BUTTOM, Distance), (ArrowDirection.LEFT, aside), (ArrowDirection.RIGHT, aside), (ArrowDirection.TOP, below)];
        return places.OrderBy(place => place.Side != wish).FirstOrDefault(
            place => IsFree(middle + SideOf(place.Side).Away * place.Distance), (Side: wish, Distance));

        bool IsFree(Vector3 at) => IsOnScreen(GlobalManager.uiRoot.ToLocal(page.ToWorld(at))) && !others.Exists(other =>
        {
            var (low, high) = (other.LocalCorners[0], other.LocalCorners[2]);
            if (other is Label label)
            {
                var (x, y) = label.Corner();
                (low, high) = (new(x, y - label.Block.Height, 0), new(x + label.Block.Width, y, 0));
            }
            (low, high) = (page.ToLocal(other.gameObject.ToWorld(low)), page.ToLocal(other.gameObject.ToWorld(high)));
            return low.X < at.X + Half && high.X > at.X - Half && low.Y < at.Y + Half && high.Y > at.Y - Half;
        });
    }

    static bool IsOnScreen(Vector3 at) =>
        MathF.Abs(at.X) + Half <= UIMgr.desktopFullSize.X / 2 && MathF.Abs(at.Y) + Half <= UIMgr.desktopFullSize.Y / 2;

    static (int Turn, Vector3 Away) SideOf(ArrowDirection direction) => direction switch
    {
        ArrowDirection.TOP => (180, -Vector3.UnitY),
        ArrowDirection.LEFT => (270, Vector3.UnitX),
        ArrowDirection.RIGHT => (90, -Vector3.UnitX),
        _ => (0, Vector3.UnitY),
    };

    void Follow(GameObject target)
    {
        var widget = m_place is null ? target.GetComponent<Widget>() : null;
        var middle = widget?.WorldCenter ?? target.ToWorld(m_place ?? default);
        var (turn, away) = SideOf(m_direction);
        var at = GlobalManager.uiRoot.ToLocal(middle) + Vector3.UnitX * (m_extJsonTree?.GetInt("x") ?? 0);
        var arrow = xSubObject("arrowPre");
        (arrow.LocalPosition, arrow.LocalAngles) = (at + away * m_distance, new(0, 0, turn));
        var bubble = at + away * m_distance + Vector3.UnitY * (away.Y < 0 ? -BubbleDistance : BubbleDistance);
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

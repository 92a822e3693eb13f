namespace Crownmere;

/// <summary>The arrow itself. It follows what it points at and hides with it.</summary>
public sealed class ArrowGuidePre : XUIBehaviour
{
    const float Distance = 46;

    ArrowDirection m_direction;

    public GameObject? targetObj { get; private set; }

    public JsonTree? m_extJsonTree { get; private set; }

    protected override void OnEnable() => Touches.Pressed += OnTouch;

    protected override void OnDisable()
    {
        Touches.Pressed -= OnTouch;
        base.OnDisable();
    }

    public override void OnRenderFrameUpdate()
    {
        if (targetObj is { Destroyed: false, Active: true })
            Follow(targetObj);
        else
            ArrowManager.RemoveArrow();
    }

    public void SetTargetObj(GameObject target, ArrowDirection direction, JsonTree? extJsonTree)
    {
        (targetObj, m_direction, m_extJsonTree) = (target, direction, extJsonTree);
        Follow(target);
    }

    void Follow(GameObject target)
    {
        var middle = target.Position;
        if (target.GetComponent<Widget>() is { } widget)
            middle = widget.WorldCenter;
        var (turn, away) = m_direction switch
        {
            ArrowDirection.TOP => (180, new Vector3(0, -Distance, 0)),
            ArrowDirection.LEFT => (270, new Vector3(Distance, 0, 0)),
            ArrowDirection.RIGHT => (90, new Vector3(-Distance, 0, 0)),
            _ => (0, new Vector3(0, Distance, 0)),
        };
        gameObject.LocalPosition = GlobalManager.uiRoot.ToLocal(middle) + away;
        gameObject.LocalAngles = new(0, 0, turn);
    }

    void OnTouch(GameObject touched, bool down)
    {
        if (down)
            ArrowManager.RemoveArrow();
    }
}

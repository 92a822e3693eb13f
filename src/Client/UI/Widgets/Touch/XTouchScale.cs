namespace Crownmere;

/// <summary>Turns a pinch or the mouse wheel into a scale between two limits and tells each change, with the gesture's centre.</summary>
public sealed class XTouchScale : XUIBehaviour
{
    public float minScale = 1, maxScale = 2;

    public bool isUseMouseWheel = true;

    PinchReader m_pinch = null!;
    XUIEventCallback? m_cb;

    public float m_curScale { get; private set; } = 1;

    protected override void Awake() => m_pinch = new(this);

    public override void OnRenderFrameUpdate()
    {
        var way = m_pinch.Read(isUseMouseWheel);
        var scale = Maths.Lerp(m_curScale, way > 0 ? maxScale : minScale, Math.Abs(way));
        if (scale == m_curScale)
            return;
        m_curScale = scale;
        m_cb?.Callback(JsonTree.Create("scale", scale, "center", m_pinch.Center));
    }

    public void SetCb(XUIEventCallback? cb) => m_cb = cb;

    /// <summary>Tells the gesture where the scale stands now.</summary>
    public void CurScale(float s) => m_curScale = s;
}

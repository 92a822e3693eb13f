namespace Crownmere;

/// <summary>Turns a pinch or the mouse wheel into a place between a near and a far one, to move an object or a camera.</summary>
public sealed class XTouchScaleForDistance : XUIBehaviour
{
    /// <summary>Nearest and farthest place.</summary>
    public Vector3 minPos, maxPos;

    public bool isUseMouseWheel = true;

    /// <summary>The object that is moved; its place is read anew before each change.</summary>
    public GameObject? m_point;

    PinchReader m_pinch = null!;
    Vector3 m_curPos;
    Action<Vector3>? m_cb;
    StdCallbackFunc? m_scaleEndCb;
    bool m_hasTold;

    protected override void Awake() => m_pinch = new(this);

    public override void OnRenderFrameUpdate()
    {
        var way = m_pinch.Read(isUseMouseWheel);
        if (way == 0)
        {
            if (Touches.Count < 2)
                CheckFireScaleEndEvent();
            return;
        }
        m_hasTold = false;
        m_curPos = Vector3.Lerp(m_point.Alive()?.LocalPosition ?? m_curPos, way > 0 ? minPos : maxPos, Math.Abs(way));
        m_cb?.Invoke(m_curPos);
    }

    public void SetCb(Action<Vector3>? cb, StdCallbackFunc? scaleEndCb) => (m_cb, m_scaleEndCb) = (cb, scaleEndCb);

    public void SetCurrentPosition(Vector3 pos) => m_curPos = pos;

    public void SetCurrentPoint(GameObject go) => m_point = go;

    /// <summary>Tells the end of a gesture, once.</summary>
    public void CheckFireScaleEndEvent()
    {
        if (m_hasTold)
            return;
        m_hasTold = true;
        m_scaleEndCb?.Invoke();
    }
}

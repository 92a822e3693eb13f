namespace Crownmere;

/// <summary>One way to look at the scene. The current one places the camera in each frame and hears the player's touches.</summary>
public abstract class CameraState(string name, CameraController camCtrl) : IState(name)
{
    protected CameraController m_camCtrl { get; } = camCtrl;

    /// <summary>The object of the main camera, which the states move.</summary>
    protected GameObject m_camTransform => m_camCtrl.gameObject;

    public virtual void OnDrag(Vector2 delta) { }

    public virtual void OnScroll(float delta) { }

    public virtual void OnPress(bool pressed) { }

    public virtual void OnClick() { }

    /// <summary>The part of the remaining way that a value goes in this frame.</summary>
    protected static float Share(float rate) => Math.Clamp(Time.Delta * rate, 0, 1);
}

/// <summary>Leaves the camera where it is.</summary>
public sealed class CameraIdleState(string name, CameraController camCtrl) : CameraState(name, camCtrl)
{
    public override void Start(JsonTree cfg)
    {
        if (m_camTransform.Parent is { } container)
            (container.Position, container.Rotation) = (Vector3.Zero, Quaternion.Identity);
    }
}

/// <summary>Shakes the camera for a moment, then goes back to what was before.</summary>
public sealed class CameraShakeState(string name, CameraController camCtrl) : CameraState(name, camCtrl)
{
    /// <summary>Radians a second on the three axes, so far apart that no circle can be seen.</summary>
    static readonly Vector3 s_pace = new(61, 73, 67);

    Vector3 m_home, m_intensity;
    float m_keepTime;
    double m_overTime;

    public override void Start(JsonTree cfg)
    {
        m_keepTime = cfg.GetFloat("keep_time", 1);
        m_overTime = Time.Now + m_keepTime;
        m_home = m_camTransform.Position;
        m_intensity = cfg.GetFloatList("intensity") switch
        {
            [var up] => new(0, up, 0),
            [var x, var y, var z] => new(x, y, z),
            _ => Vector3.Zero,
        };
    }

    public override void End() => m_camTransform.Position = m_home;

    public override void OnLateRenderFrameUpdate()
    {
        var left = (float)(m_overTime - Time.Now);
        if (left < 0)
        {
            m_camCtrl.ResumeLastState();
            return;
        }
        var swing = new Vector3(MathF.Cos(left * s_pace.X), MathF.Cos(left * s_pace.Y), MathF.Cos(left * s_pace.Z));
        m_camTransform.Position = m_home + m_intensity * swing * (left / m_keepTime);
    }
}

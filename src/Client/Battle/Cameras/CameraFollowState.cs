namespace Crownmere;

/// <summary>
/// Keeps a point of the battlefield in view and follows it smoothly. All of these states share where the camera is now, so each goes on
/// where the last one ended.
/// </summary>
public abstract class CameraFollowState(string name, CameraController camCtrl) : CameraState(name, camCtrl)
{
    const float m_distanceYawFactor = 0.5f;
    const float m_pitchSpeed = 2, m_yawSpeed = 1, m_seeAngleSpeed = 1;

    /// <summary>Within so many degrees a state that snaps has arrived.</summary>
    const float Near = 0.1f;

    protected static CameraProp m_cur;
    protected static Vector3 m_lookat_pos, m_targetPos;

    protected CameraProp m_to;

    /// <summary>Beside, above and before the target.</summary>
    protected Vector3 m_targetOffset;

    protected float m_followSpeed = 2.5f;

    public float yawAngle => m_cur.yaw;

    /// <summary>Goes exactly to the wanted angles instead of ever nearer.</summary>
    protected virtual bool Snaps => false;

    public override void Start(JsonTree cfg)
    {
        if (cfg.GetSubJsonTree("to") is { } to)
            m_to.Init(to);
        if (cfg.GetSubJsonTree("from") is { } from)
            m_cur.Init(from);
        else
            m_cur = m_to;
        if (!cfg.GetBool("not_reset_look_at"))
            m_lookat_pos = m_targetPos = Vector3.Zero;
    }

    public override void OnLateRenderFrameUpdate()
    {
        HearKeys();
        if (GetCameraTarget() is { } target)
            UpdateCameraTransform(target);
    }

    public override void OnDrag(Vector2 delta)
    {
        Yaw(delta.X * m_yawSpeed);
        AdjustSeeAngle(delta.Y * m_seeAngleSpeed);
    }

    public override void OnScroll(float delta) => Pitch(m_pitchSpeed * delta);

    public override void OnPress(bool pressed)
    {
        if (pressed)
            GlobalManager.RaycastByScreenPos("Box")?.GetComponent<BoxController>()?.OpenBox();
    }

    public void Yaw(float angle) => Add(ref m_to.yaw, angle);

    public void AdjustSeeAngle(float delta) => Add(ref m_to.see, delta);

    /// <summary>Changes the distance.</summary>
    public void Pitch(float delta) => Add(ref m_to.distance, delta);

    /// <summary>What the camera follows; with none it stays where it is.</summary>
    protected abstract GameObject? GetCameraTarget();

    /// <summary>How far before the target the camera looks, along the attack.</summary>
    protected virtual float Ahead(GameObject target) => m_targetOffset.Z;

    protected virtual void UpdateCameraTransform(GameObject target)
    {
        var attack = GlobalManager.GetAttackDirection();
        var right = GlobalManager.GetRightDirection();
        var up = GlobalManager.GetUpDirection();
        var origin = GlobalManager.GetMidLineOrigin();
        var along = Vector3.Dot(attack, target.Position - origin) + Ahead(target);
        var point = right * m_targetOffset.X + attack * along;
        m_targetPos = origin + point with { Y = GlobalManager.GetHeight(point.X, point.Z) + m_targetOffset.Y };

        m_lookat_pos = Maths.Near(m_lookat_pos, Vector3.Zero) ? m_targetPos
            : Vector3.Lerp(m_lookat_pos, m_targetPos, Share(m_followSpeed));
        Approach(ref m_cur.distance, m_to.distance, m_pitchSpeed, false);
        Approach(ref m_cur.yaw, m_to.yaw, m_yawSpeed, Snaps);
        Approach(ref m_cur.see, m_to.see, m_seeAngleSpeed, Snaps);

        var (yawSin, yawCos) = MathF.SinCos(m_cur.yaw * MathF.PI / 180);
        var (seeSin, seeCos) = MathF.SinCos(m_cur.see * MathF.PI / 180);
        var distance = m_cur.distance * (1 + m_distanceYawFactor * (1 - yawCos));
        m_camTransform.Position = m_lookat_pos + (up * seeCos + (right * yawCos - attack * yawSin) * seeSin) * distance;
        m_camTransform.LookAt(m_lookat_pos);
    }

    static void Add(ref CVal number, float change)
    {
        number.val += change;
        number.ClampValue();
    }

    static void Approach(ref CVal now, float to, float rate, bool snaps) =>
        now.val = snaps && MathF.Abs(to - now) < Near ? to : Maths.Lerp(now, to, Share(rate));

    /// <summary>Lets developers look around; the camera swings back by itself.</summary>
    void HearKeys()
    {
        if (Keys.WentDown(Key.Left))
            m_cur.yaw.val += 5;
        else if (Keys.WentDown(Key.Right))
            m_cur.yaw.val -= 5;
        else if (Keys.WentDown(Key.Up))
            m_cur.see.val++;
        else if (Keys.WentDown(Key.Down))
            m_cur.see.val--;
        else if (Keys.WentDown(Key.X))
            m_targetOffset.X += Keys.IsDown(Key.Shift) ? 0.25f : -0.25f;
    }
}

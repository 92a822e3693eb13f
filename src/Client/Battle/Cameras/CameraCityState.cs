/*
 * Holds three camera states of the city and the first battle. The city state keeps a wanted view
 * as two angles and a distance; input changes only these numbers, and each late render frame draws
 * the camera nearer to the place they give. The building state eases to an anchor found under the
 * building, in high performance mode while it flies. The newbie state moves nothing and only
 * passes taps on.
 */
namespace Crownmere;

/// <summary>Circles a point of the main city. The player turns, tilts and zooms it, and finds it again as he left it.</summary>
public sealed class CameraCityState(string name, CameraController camCtrl) : CameraState(name, camCtrl)
{
    const float m_pitchSpeed = 2, m_yawSpeed = 0.3f, m_seeAngleSpeed = 0.1f;

    CameraProp m_view;
    GameObject? m_target;

    /// <summary>
    /// From the point looked at to the camera. The angle "see" is measured from straight up: 0 is
    /// overhead, 90 is level. Yaw 273, see 80 and distance 80 give about (4.1, 13.9, 78.7), so the
    /// camera stands low and far along Z.
    /// </summary>
    Vector3 Offset
    {
        get
        {
            var (yawSin, yawCos) = MathF.SinCos(m_view.yaw * MathF.PI / 180);
            var (seeSin, seeCos) = MathF.SinCos(m_view.see * MathF.PI / 180);
            return new Vector3(seeSin * yawCos, seeCos, -seeSin * yawSin) * m_view.distance;
        }
    }

    public override void Start(JsonTree cfg)
    {
        var row = ConfigManager.GetRow("scene_camera", "zhucheng");
        Read(ref m_view.yaw, "yaw", 273);
        Read(ref m_view.see, "see", 80);
        Read(ref m_view.distance, "distance", 80);
        m_target = GlobalManager.FindObject("zhucheng_logic/city_look_at");
        // A share of 1 puts the camera in place at once. With "reset" false it glides there from
        // where it is, through the late render frames.
        if (cfg.GetBool("reset", true))
            Place(1);

        // Keeps a number that is already set, so the view outlasts a visit to another state.
        // Anything below 0.1, as on the first start, is taken from the config row instead. The
        // bounds are read anew at each start.
        void Read(ref CVal number, string column, float usual) => number = new()
        {
            val = number < 0.1f ? row.GetFloat(column, usual) : number,
            minVal = row.GetFloat("min_" + column),
            maxVal = row.GetFloat("max_" + column),
        };
    }

    /// <summary>
    /// Covers half of the way that is left each time: from 8 degrees off to 4, then 2, so a drag
    /// ends softly.
    /// </summary>
    public override void OnLateRenderFrameUpdate() => Place(0.5f);

    public override void OnDrag(Vector2 delta)
    {
        Yaw(delta.X * m_yawSpeed);
        AdjustSeeAngle(delta.Y * m_seeAngleSpeed);
    }

    public override void OnScroll(float delta) => Pitch(m_pitchSpeed * delta);

    public void Yaw(float angle) => Add(ref m_view.yaw, angle);

    public void AdjustSeeAngle(float delta) => Add(ref m_view.see, delta);

    /// <summary>Changes the distance.</summary>
    public void Pitch(float delta) => Add(ref m_view.distance, delta);

    /// <summary>
    /// Changes the wanted view only; the camera follows at the next late render frame.
    /// </summary>
    static void Add(ref CVal number, float change)
    {
        number.val += change;
        number.ClampValue();
    }

    /// <summary>Brings the camera part of the way to its place.</summary>
    void Place(float share)
    {
        if (!m_target.IsAlive())
            return;
        var centre = m_target.Position;
        // Interpolates the offset from the centre, not the position, so the camera swings round
        // the point and doesn't cut across it.
        m_camTransform.Position = centre + Maths.Slerp(m_camTransform.Position - centre, Offset, share);
        m_camTransform.LookAt(centre);
    }
}

/// <summary>Flies to the place from which a building shows best.</summary>
public sealed class CameraBuildingState(string name, CameraController camCtrl) : CameraState(name, camCtrl)
{
    const float m_followSpeed = 4;

    GameObject? m_target, m_cameraAnchor;
    bool m_arrived;

    public override void Start(JsonTree cfg)
    {
        var building = cfg.GetGameObject("building");
        (m_target, m_cameraAnchor, m_arrived) = (building?.Find("look_at"), building?.Find("camera_pos"), false);
        // Ends on arrival or in End, whichever comes first, so leaving in mid-flight ends it too.
        BatteryMgr.instance.StartHighPerfMode();
    }

    public override void End() => BatteryMgr.instance.StartLowPerfMode();

    public override void OnLateRenderFrameUpdate()
    {
        if (m_arrived || !m_target.IsAlive() || !m_cameraAnchor.IsAlive())
            return;
        m_camTransform.Position = Vector3.Lerp(m_camTransform.Position, m_cameraAnchor.Position, Share(m_followSpeed));
        m_camTransform.LookAt(m_target.Position);
        // Each step covers only a share of the rest, so the camera counts as arrived within 0.1
        // and then stays put.
        if (Vector3.Distance(m_camTransform.Position, m_cameraAnchor.Position) >= 0.1f)
            return;
        m_arrived = true;
        BatteryMgr.instance.StartLowPerfMode();
    }
}

/// <summary>Stays where the first battle of a newcomer has put it, and tells that battle which unit he taps.</summary>
public sealed class CameraNewbieState(string name, CameraController camCtrl) : CameraState(name, camCtrl)
{
    public override void OnClick()
    {
        if (GlobalManager.RaycastByScreenPos("XObject") is not { } unit)
            return;
        GlobalManager.Log("click name:" + unit.Name);
        // Only the name is passed on, so the battle's state has to find the unit by it.
        GlobalManager.currentState?.OnEvent(XEvent.Create("click", "event", "click", "hero", unit.Name));
    }
}

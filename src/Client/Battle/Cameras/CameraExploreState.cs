/*
 * Runs a camera move by the clock, not by easing. Start finds the three scene objects, and each
 * late render frame sets the position from the time gone by, until the end is near and
 * "exploreCameraOk" is fired once. If an object is missing, nothing moves and no event comes.
 */
namespace Crownmere;

/// <summary>Moves straight from one place of a scene to another, always looking at the same point, and tells when it is there.</summary>
public sealed class CameraExploreState(string name, CameraController camCtrl) : CameraState(name, camCtrl)
{
    const float m_runTime = 1.7f, Near = 0.1f;

    GameObject? m_target, m_cameraPos1, m_cameraPos2;
    double m_startTime;
    bool m_isThere;

    public override void Start(JsonTree cfg)
    {
        var logic = World.Find("/tansuo_logic");
        (m_target, m_cameraPos1, m_cameraPos2) = (logic?.Find("look_at"), logic?.Find("camera_pos_1"), logic?.Find("camera_pos_2"));
        (m_startTime, m_isThere) = (Time.Now, false);
        // Puts the camera at the first place at once; the start time and the flag must be set
        // before.
        OnLateRenderFrameUpdate();
    }

    public override void OnLateRenderFrameUpdate()
    {
        if (m_isThere || !m_target.IsAlive() || !m_cameraPos1.IsAlive() || !m_cameraPos2.IsAlive())
            return;
        // After 0.85 of the 1.7 seconds the share is 0.5, halfway; the clamp stops it at the end.
        var share = (float)Math.Clamp((Time.Now - m_startTime) / m_runTime, 0, 1);
        m_camTransform.Position = Vector3.Lerp(m_cameraPos1.Position, m_cameraPos2.Position, share);
        m_camTransform.LookAt(m_target.Position);
        m_isThere = Vector3.Distance(m_camTransform.Position, m_cameraPos2.Position) < Near;
        if (m_isThere)
            GlobalManager.eventService.FireEvent("exploreCameraOk");
    }
}

/*
 * Plays a filmed scene in two ways and calls "cb" when the film stops. The boss state runs a
 * timeline on the main camera itself, whose parent it first moves to the boss. The hero state runs
 * the timeline of a camera in the scene, which the main camera copies in each late render frame.
 * Both set Stopped before Play, and End gives up what the film used.
 */
namespace Crownmere;

/// <summary>Films the entrance of a boss before a battle.</summary>
public sealed class CameraBossShowState(string name, CameraController camCtrl) : CameraState(name, camCtrl)
{
    TimelinePlayer Player => m_camTransform.CheckAddComponent<TimelinePlayer>();

    public override void Start(JsonTree cfg)
    {
        // Moving the parent carries the camera along. Without a boss or a parent the film still
        // plays, wherever the camera's parent stands.
        if (cfg.GetGameObject("boss") is { } boss && m_camTransform.Parent is { } container)
            (container.Position, container.Rotation) = (boss.Position, boss.Rotation);
        var cb = cfg.GetEventCallback("cb");
        Player.Timeline = ResourceManager.Load<Timeline>(cfg.GetString("timelineName"));
        Player.Stopped = () => cb?.Invoke(XEvent.Empty);
        Player.Play();
    }

    public override void End()
    {
        Player.Stop();
        // Sets fixed values, not those from before Start, so the parent has to rest at zero
        // between films.
        if (m_camTransform.Parent is { } container)
            (container.Position, container.Rotation) = (Vector3.Zero, Quaternion.Identity);
    }
}

/// <summary>Shows a hero on a stand of the scene, through a camera that belongs to the scene too.</summary>
public sealed class CamereJieMiState(string name, CameraController camCtrl) : CameraState(name, camCtrl) // sic
{
    GameObject? m_camera;

    public override void Start(JsonTree cfg)
    {
        var (cb, hero) = (cfg.GetEventCallback("cb"), cfg.GetGameObject("hero"));
        var stage = GlobalManager.FindObject("JieMiCameraRefPos");
        m_camera = stage?.Find("CameraRefPos/Camera");
        // In a scene without a stage there is nothing to see.
        if (stage?.Find("HeroRefPos") is not { } stand || m_camera?.GetComponent<TimelinePlayer>() is not { } player || hero is null)
        {
            // The callback comes at once, inside Start, so that a caller who waits for the end of
            // the film goes on.
            cb?.Invoke(XEvent.Empty);
            return;
        }
        GameObjectEx.SetParent(hero, stand);
        hero.GetAnimationController().Play("Hua");
        m_camera.SetActive(true);
        player.Stopped = () =>
        {
            // He may have been destroyed during the film; then only the callback is left to do.
            if (hero.IsAlive())
                GameObjectEx.SetParent(hero, GlobalManager.sceneRoot, resetLocal: false);
            cb?.Invoke(XEvent.Empty);
        };
        player.Play();
    }

    public override void OnLateRenderFrameUpdate()
    {
        if (m_camera.IsAlive())
            m_camTransform.SyncTransform(m_camera);
    }

    public override void End()
    {
        if (m_camera.Alive() is { } camera)
        {
            camera.SetActive(false);
            // Whoever leaves early isn't called back.
            camera.GetComponent<TimelinePlayer>()?.Stopped = null;
        }
    }
}

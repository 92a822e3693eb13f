using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>
/// The one picture of a battle, behind all screens: what lives in the scene, seen through the main camera. It goes with its scene.
/// </summary>
public sealed class BattlePicture : Component
{
    const float DimSeconds = 0.25f, Darkest = 0.6f;

    /// <summary>So near, the camera looks at a face and no longer at a fight.</summary>
    const float CloseBy = 11;

    /// <summary>Beyond the enemies' last row it would fly through their gate.</summary>
    const float GateAhead = -10;

    /// <summary>Behind the bars over units, which lie on the first panel.</summary>
    const int Depth = -1;

    readonly SceneView m_scene = new();
    readonly BattleFrame m_frame = new();
    SpecialBox? m_box;
    Camera? m_camera;

    public Theme Theme { get; set; } = Theme.Meadow;

    public Scenery? Scenery { get; set; }

    protected override void OnDisable()
    {
        if (m_camera.Alive() is { } camera)
            (camera.Span, camera.Shift) = (1, Vector2.Zero);
        m_box.Alive()?.gameObject.Parent?.Destroy();
        m_box = null;
    }

    // After all that moves has moved.
    protected override void LateUpdate()
    {
        // The fighters go before the clouds have met; until then their last moment stays.
        if (BattleMgr.isNoGraphics || !GlobalManager.sceneRoot.IsAlive())
            return;
        m_box ??= AddBox();
        (m_box.Width, m_box.Height) = ((int)Desktop.Size.X, (int)Desktop.Size.Y);
        m_camera = GlobalManager.mainCamera;
        Show(m_scene, Theme, Scenery);
        m_frame.Follow(m_camera, m_scene, SightOf(m_camera));
        m_scene.Camera = Aim(m_camera);
        Celebrate(m_camera);
        var step = Time.UnscaledDelta / DimSeconds * Darkest;
        m_scene.Dim = Math.Clamp(m_scene.Dim + (ScreenEffectManager.instance?.isDimmed == true ? step : -step), 0, Darkest);
    }

    /// <summary>Puts into a picture what lives in the scene at this moment, as the main camera sees it.</summary>
    public static void Show(SceneView picture, Theme theme, Scenery? scenery)
    {
        picture.Figures.Clear();
        picture.Effects.Clear();
        foreach (var shown in SceneRenderer.Shown)
            shown.AddTo(picture);
        picture.Camera = Aim(GlobalManager.mainCamera);
        (picture.Theme, picture.Scenery, picture.Time) = (theme, scenery, Time.Now);
    }

    SpecialBox AddBox()
    {
        var panel = new GameObject("battlePicture", GlobalManager.uiRoot) { Layer = GlobalManager.uiRoot.Layer };
        panel.AddComponent<Panel>().Depth = Depth;
        var box = new GameObject("scene", panel) { Layer = panel.Layer }.AddComponent<SpecialBox>();
        box.Make = place =>
        {
            m_scene.Box = place;
            return m_scene;
        };
        return box;
    }

    /// <summary>Sets the face of the winning side off from all others, with light and confetti.</summary>
    void Celebrate(Camera camera)
    {
        var hero = GlobalManager.isBattleEnd && camera.GetComponent<CameraController>() is { current_state_name: "Closeup" } cameras
            ? cameras.current_state?.state_ps?.GetGameObject("target")?.GetComponentInChildren<FigureModel>() : null;
        var eye = m_scene.Camera.Position;
        var at = SceneRenderer.Seen(hero?.gameObject.Position ?? default);
        var isClose = hero is not null && (Vector3.Distance(eye, at) < CloseBy || eye.Z < GateAhead);
        // He comes to the front first, or he would be blurred for a moment too.
        m_scene.SoftBackground = isClose && hero!.Overlay;
        if (!isClose)
            return;
        hero!.Overlay = true;
        hero.Detail = 2;
        var behind = at + Vector3.Normalize((at - eye) with { Y = 0 }) * 1.2f + new Vector3(0, 1.35f, 0);
        m_scene.Effects.Add(new(Recipe.Rays, behind, behind, Dyes.Orange, 1, 0, (float)(Time.RealNow / 6 % 1)));
        m_scene.Effects.Add(new(Recipe.Confetti, at, at, Palette.Snow, 1, 0, (float)(Time.RealNow / 4 % 1)));
    }

    BattleSight SightOf(Camera camera) => camera.GetComponent<CameraController>()?.current_state_name switch
    {
        "BossShow" or "JieMi" => BattleSight.Show,
        _ when m_scene.SoftBackground => BattleSight.Face,
        "Closeup" => BattleSight.Victory,
        _ => BattleSight.Fight,
    };

    static SceneCamera Aim(Camera camera)
    {
        var (at, ahead) = (camera.gameObject.Position, camera.gameObject.Forward);
        // The haze begins behind the ground in the middle of the picture.
        var far = ahead.Y < -0.1f ? -at.Y / ahead.Y : 30;
        var to = at + ahead * far;
        var (eye, target) = (SceneRenderer.Seen(at) with { Y = at.Y }, SceneRenderer.Seen(to) with { Y = to.Y });
        return new(eye, target, camera.Lens) { Shift = camera.Shift };
    }
}

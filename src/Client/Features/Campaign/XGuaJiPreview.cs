using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>A window onto the battle that goes on behind the city's screens. It stands still while another screen lies in front.</summary>
public sealed class XGuaJiPreview : SpecialBox
{
    const float FollowRate = 1.5f, BackRate = 6, Turn = 28, Tilt = 34, Distance = 13, Lens = 34;

    /// <summary>A fighter fits into a ball of this radius that lies on the ground.</summary>
    const float Body = 1.2f;

    static readonly string[] m_list_except_ui = ["UIMainUI", "LevelUI", "ScreenMaskUI"];

    readonly SceneView m_scene = new();
    Theme m_theme = Theme.Meadow;
    Scenery? m_scenery;
    Vector3? m_middle;
    float m_distance = Distance;

    /// <summary>Shows the battle on the field of a level.</summary>
    public void Init(string field)
    {
        m_theme = BattleScenes.ThemeOf(field);
        m_scenery = Scenery.Arena(m_theme);
        Make = place =>
        {
            m_scene.Box = place;
            return m_scene;
        };
        MarkChanged();
    }

    /// <summary>Where something of the battle shows, as a place of the interface.</summary>
    public Vector3 PlaceOf(Vector3 worldPos)
    {
        var seen = m_scene.ToScreen(SceneRenderer.Seen(worldPos));
        return UIMgr.uiRoot.ToWorld(new(seen.X - Desktop.Size.X / 2, Desktop.Size.Y / 2 - seen.Y, 0));
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        GlobalManager.mainCamera.gameObject.SetActive(true);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        GuaJiController.PauseBattle();
    }

    protected override void Update()
    {
        if (UIMgr.instance.CheckUIOpenExceptList(m_list_except_ui, 0))
            GuaJiController.PauseBattle();
        else if (GlobalManager.currentBattleState?.IsPause() == true)
            GuaJiController.ResumeBattle();
    }

    protected override void LateUpdate()
    {
        BattlePicture.Show(m_scene, m_theme, m_scenery);
        if (m_scene.Figures.Count == 0)
            return;
        // The picture is low and wide: its own camera keeps close to those who fight.
        var middle = m_scene.Figures.Aggregate(Vector3.Zero, static (sum, figure) => sum + figure.Position) / m_scene.Figures.Count;
        m_middle = Vector3.Lerp(m_middle ?? middle, middle, Step(FollowRate));
        // Whoever would be cut off is in sight again soon, and it comes closer slowly.
        var distance = Math.Max(Distance, m_scene.Figures.Max(figure => DistanceFor(figure.Position - m_middle.Value)));
        m_distance = Maths.Lerp(m_distance, distance, Step(distance > m_distance ? BackRate : FollowRate));
        m_scene.Camera = SceneCamera.Around(m_middle.Value, Turn, Tilt, m_distance, Lens);
    }

    static float Step(float rate) => 1 - MathF.Exp(-rate * Time.Delta);

    /// <summary>How far away the camera must be to see a fighter whole, who stands so far from the middle.</summary>
    float DistanceFor(Vector3 place)
    {
        var (camera, high) = (SceneCamera.Around(Vector3.Zero, Turn, Tilt, 1, Lens), MathF.Tan(Lens * MathF.PI / 360));
        var body = place + Vector3.UnitY * Body;
        var (side, rise) = (Math.Abs(Vector3.Dot(body, camera.Right)) + Body, Math.Abs(Vector3.Dot(body, camera.Up)) + Body);
        return Math.Max(side / (high * Width / Height), rise / high) - Vector3.Dot(body, camera.Ahead);
    }
}

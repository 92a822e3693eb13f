/*
 * Drives a camera through its states: following a target, exploring a scene, shaking and filming a
 * boss. The constructor builds the camera, and Follow sends it after a target with a common view.
 * Run and RunSeconds then move time on, and the tests compare positions. The states report that
 * they are done through a callback or an event, which m_calls counts, so a report that is missing
 * or comes twice is noticed.
 */
namespace Crownmere.Tests;

public sealed class CameraTests : FieldTest
{
    /// <summary>
    /// The angle "see" of 45 degrees and the distance decide the height: a distance of 15 gives 15
    /// * sqrt(0.5), about 10.6.
    /// </summary>
    static readonly JsonTree s_view = JsonTree.Create("yaw", 90, "see", 45, "distance", 10, "max_yaw", 100);

    readonly GameObject m_camera;
    readonly CameraController m_control;
    int m_calls;

    public CameraTests()
    {
        m_camera = new("MainCamera", new GameObject("MainCameraContainer")) { Tag = "MainCamera" };
        m_camera.AddComponent<Camera>();
        m_control = m_camera.AddComponent<CameraController>();
        Run(1);
    }

    [Fact]
    public void The_camera_looks_from_behind_pans_to_its_target_and_tells_once()
    {
        Assert.Equal("Idle", m_control.current_state_name);
        Follow(Put(0, 4));
        var far = m_camera.Position;
        Assert.Equal(1, m_calls);

        Follow(Put(0, 8), "not_reset_look_at", true);
        // Without a reset of the view the camera has moved by 2 at most after the first frame,
        // though its target is 4 cells further on.
        Assert.InRange(m_camera.Position.Z - far.Z, 0, 2);
        RunSeconds(6);

        Assert.Equal(2, m_calls);
        Assert.Equal(4 * GridManagerBase.GRID_SIZE_Z, m_camera.Position.Z - far.Z, 0.1f);
        // The distance is half as long again when the camera is turned by 90 degrees.
        Assert.Equal(15 * MathF.Sqrt(0.5f), m_camera.Position.Y, 0.1f);
    }

    [Fact]
    public void The_player_turns_the_camera_within_its_bounds()
    {
        Follow(Put(0, 4));
        var state = (CameraFollowState)m_control.current_state!;
        // The view starts at a yaw of 90 and the drag would carry it further, but max_yaw stops it
        // at 100.
        m_control.OnDrag(new(50, 20));
        RunSeconds(8);

        Assert.Equal(100, state.yawAngle, 0.1f);
    }

    [Fact]
    public void A_scene_may_lead_the_camera_from_place_to_place()
    {
        GlobalManager.eventService = Root.AddComponent<EventController>();
        GlobalManager.eventService.SetEventListener("exploreCameraOk", null, _ => m_calls++);
        var logic = new GameObject("tansuo_logic");
        foreach (var (name, x) in new[] { ("look_at", 0), ("camera_pos_1", 10), ("camera_pos_2", 20) })
            new GameObject(name, logic).Position = new(x, 5, 5);
        // The state is made and started here without GotoState, so the test has to call its late
        // update itself in each frame.
        var ride = new CameraExploreState("Explore", m_control);
        ride.Start([]);
        Assert.Equal(10, m_camera.Position.X);
        for (var frame = 0; frame < 60; frame++)
        {
            Run(1);
            ride.OnLateRenderFrameUpdate();
        }
        Assert.Equal((1, 20), (m_calls, MathF.Round(m_camera.Position.X)));
    }

    [Fact]
    public void A_shake_gives_the_camera_back_as_it_was()
    {
        Follow(Put(0, 4));
        RunSeconds(1);
        var (at, state) = (m_camera.Position, m_control.current_state);
        m_control.GotoState("Shake", JsonTree.Create("intensity", new List<float> { 2 }, "keep_time", 0.5f));
        var highest = 0f;
        for (var i = 0; i < 12; i++)
        {
            Run(1);
            highest = MathF.Max(highest, MathF.Abs(m_camera.Position.Y - at.Y));
            // The shake moves the camera only up and down.
            Assert.Equal((at.X, at.Z), (m_camera.Position.X, m_camera.Position.Z));
        }
        Assert.InRange(highest, 0.5f, 2);
        Run(8);

        // The very same state object goes on where it was. It isn't started anew, so its callback
        // isn't called a second time.
        Assert.Same(state, m_control.current_state);
        Assert.Equal(0, Vector3.Distance(at, m_camera.Position), 0.01f);
        Assert.Equal(1, m_calls);
    }

    [Fact]
    public void A_boss_is_filmed_where_he_stands_and_the_battle_begins_after_that()
    {
        var boss = Put(2, 6);
        m_control.GotoState("BossShow", JsonTree.Create("boss", boss, "timelineName", "boss_show", "cb", (CsCallbackFunc)Count));
        RunSeconds(1);
        Assert.InRange(Vector3.Distance(m_camera.Position, boss.Position), 2, 6);
        // The callback must wait until the show is over, because the battle begins with it.
        Assert.Equal(0, m_calls);
        RunSeconds(3);
        Assert.Equal(1, m_calls);

        m_control.GotoState("JieMi", JsonTree.Create("hero", boss, "cb", (CsCallbackFunc)Count));
        // This state calls back at once, before any frame has run.
        Assert.Equal(2, m_calls);
    }

    void Follow(GameObject target, params ReadOnlySpan<object?> more)
    {
        var cfg = JsonTree.Create(more);
        cfg.SetObject("target", target);
        cfg.SetSubJsonTree("to", s_view);
        cfg.SetEventCallback("on_complete", Count);
        m_control.GotoState("FollowObject", true, false, cfg);
        // One frame passes so that the new state has acted before the test looks at the camera.
        Run(1);
    }

    void Count(XEvent e) => m_calls++;
}

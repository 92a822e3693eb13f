/*
 * Checks that PathMotion leads an object along points by battle ticks, or by frames if it belongs
 * to the scenery. Tick steps the motions by hand, while Run and RunSeconds let frames pass, so a
 * test can tell the two clocks apart.
 */
namespace Crownmere.Tests;

public sealed class PathMotionTests : CoreTest
{
    readonly GameObject m_thing;

    public PathMotionTests() => m_thing = new();

    [Fact]
    public void An_object_passes_the_points_in_battle_ticks_and_arrives_on_time()
    {
        var arrived = 0;
        // Both stretches are 5 long, so ten ticks make one unit each, and the corner is reached
        // after five.
        PathMotion.Start(m_thing, [Vector3.Zero, new(3, 4, 0), new(6, 0, 0)], 10 * BattleTimeMgr.perFrameTime, onEnd: () => arrived++);
        Run(3);
        Assert.Equal(0, m_thing.Position.X);
        Tick(5);
        Assert.Equal(0, Vector3.Distance(new(3, 4, 0), m_thing.Position), 0.001f);
        PathMotion.Pause(m_thing);
        // Paused ticks don't count: 5 + 4 make nine, one short of the end.
        Tick(3);
        PathMotion.Resume(m_thing);
        Tick(4);
        Assert.Equal(0, arrived);
        Tick(3);
        Assert.Equal((1, new Vector3(6, 0, 0)), (arrived, m_thing.Position));
    }

    [Fact]
    public void A_new_motion_replaces_the_old_one_and_only_its_name_stops_it()
    {
        var arrived = "";
        PathMotion.Start(m_thing, [Vector3.UnitY], 1, name: "up", onEnd: () => arrived += "up");
        // The path starts where the object stands, and "up" is dropped without its onEnd.
        PathMotion.Start(m_thing, [Vector3.UnitX], 1, name: "aside", delay: 1, onEnd: () => arrived += "aside");
        PathMotion.Stop(m_thing, "up");
        // These ticks end just within the delay of one second.
        Tick(29);
        Assert.Equal(Vector3.Zero, m_thing.Position);
        Tick(15);
        PathMotion.Stop(m_thing, "aside");
        var stopped = m_thing.Position;
        Tick(40);
        Assert.Equal(("", stopped), (arrived, m_thing.Position));
        Assert.Equal(0.45f, stopped.X, 0.05f);
    }

    [Fact]
    public void Scenery_moves_with_the_frames()
    {
        PathMotion.Start(m_thing, [Vector3.UnitX], 1, Pace.InQuad, inScene: true);
        Tick(20);
        RunSeconds(0.5f);
        // The ticks had no effect; half the time squared gives 0.25.
        Assert.Equal(0.25f, m_thing.Position.X, 0.01f);
    }

    static void Tick(int count)
    {
        for (var i = 0; i < count; i++)
            PathMotion.StepAll();
    }
}

/*
 * Checks flying effects: when they arrive, which path they take and what they report. Start
 * launches one from the effect table, RunTicks moves the clock and the effects, and News collects
 * the reports with their times. Distance and speed are chosen so that the arrival can be reckoned
 * by hand.
 */
namespace Crownmere.Tests;

public sealed class FlightTests : FxTest
{
    readonly GameObject m_archer, m_wolf;

    public FlightTests() => (m_archer, m_wolf) = (Unit("archer", Vector3.Zero), Unit("wolf", new(0, 0, 12)));

    [Theory]
    [InlineData(0, 0)]
    [InlineData(40, 0)]
    [InlineData(0, 2)]
    public void An_arrow_arrives_at_the_time_that_was_settled_at_its_launch(float angle, float sway)
    {
        var arrow = Start("F_arrow", "src_object", m_archer, "target_object", m_wolf, "speed", 8, "fly_delay", 0.5f, "angle", angle,
            "fly_random_radius", sway, "fly_random_speed", 3);

        RunTicks(0.5f);
        // The arrow waits at the archer's hit point, 1.2 above the ground, until its delay is
        // over.
        Assert.Equal(new Vector3(0, 1.2f, 0), arrow.gameObject.Position);
        RunTicks(1.4f);
        Assert.InRange(Vector3.Distance(arrow.gameObject.Position, m_wolf.Position), 0.5f, 4);
        Assert.Empty(News);
        RunTicks(0.2f);

        // 12 at a speed of 8 take 1.5 seconds, and 0.5 of delay make 2.0. Angle and sway bend the
        // path without changing that time.
        Assert.Equal(["2.0 on_hit wolf", "2.0 on_over"], News);
        Assert.Equal(FxEffect.STATE.DISPOSED, arrow.State);
    }

    [Fact]
    public void An_arc_is_highest_in_its_middle()
    {
        var stone = Start("F_arrow", "src_pos", Vector3.Zero, "tgt_pos", new Vector3(10, 0, 0), "speed", 10, "angle", 45);

        RunTicks(0.5f);

        // Ten at a speed of 10 take one second. At half time an angle of 45 degrees has lifted the
        // stone by 5, half the length of the way.
        Assert.Equal(0, Vector3.Distance(new(5, 5, 0), stone.gameObject.Position), 0.5f);
    }

    [Fact]
    public void A_freeze_holds_an_arrow_and_a_dead_target_is_hit_all_the_same()
    {
        var arrow = Start("F_arrow", "src_object", m_archer, "target_object", m_wolf, "speed", 12);
        RunTicks(0.5f);
        arrow.Pause();
        RunTicks(1);
        arrow.Resume();
        Be(m_wolf, "Death");
        var at = arrow.gameObject.Position;
        RunTicks(0.4f);
        // The arrow keeps its place once the wolf is dead, but its time runs on: 0.5 flown, 1 held
        // and 0.5 left make 2.0.
        Assert.Equal(at, arrow.gameObject.Position);
        RunTicks(0.2f);

        Assert.Equal(["2.0 on_hit wolf", "2.0 on_over"], News);
    }

    [Fact]
    public void A_flight_goes_from_target_to_target_and_ends_once()
    {
        GameObject sleeper = Unit("sleeper", new(3, 0, 0)), boar = Unit("boar", new(0, 0, 19));
        // Without a state the sleeper is no target and is passed over, though he is first in the
        // list.
        sleeper.GetBehaviorController().fsm.__State_Transition(null);

        Start("F_soul", "src_object", m_archer, "targets", new List<GameObject> { sleeper, m_wolf, boar }, "speed", 12,
            "surround_time", 0.5f);
        RunTicks(1.8f);
        // 12 to the wolf take one second, and the 7 from there to the boar about 0.6 more. The end
        // is told with the last hit, while the soul still circles the boar for its surround_time.
        Assert.Equal(["1.0 on_hit wolf", "1.6 on_hit boar", "1.6 on_over"], News);
        var soul = Assert.Single(FxBuilder.instance.fxs);
        Assert.InRange(Vector3.Distance(soul.gameObject.Position, boar.Position), 0.3f, 3);
        RunTicks(1);

        Assert.NotEqual(FxEffect.STATE.INITED, soul.State);
    }

    [Fact]
    public void A_flight_without_an_aim_tells_that_it_is_over()
    {
        Start("F_arrow", "src_object", m_archer);

        // The report comes during the launch, before any tick, so whoever waits for the end isn't
        // left hanging.
        Assert.Equal(["0.0 on_over"], News);
        Assert.Contains("tgt_pos", Assert.Single(Errors));
        Assert.Empty(FxBuilder.instance.fxs);
    }

    [Fact]
    public void What_falls_lands_on_the_ground_below()
    {
        Start("F_meteor", "src_pos", new Vector3(4, 0, 4), "height", 10, "speed", 10, "userdata", "here");
        var meteor = Assert.IsType<FlyFxEffect>(Assert.Single(FxBuilder.instance.fxs));

        RunTicks(0.9f);
        Assert.Empty(News);
        RunTicks(0.2f);

        // A fall of 10 at a speed of 10 takes one second. The meteor is then disposed and the
        // explosion lives in its place, but on_over hasn't been told yet.
        Assert.Equal(["1.0 on_hit"], News);
        Assert.Equal("F_explosion", Assert.Single(FxBuilder.instance.fxs).fx_id);
        Assert.Equal(FxEffect.STATE.DISPOSED, meteor.State);
    }
}

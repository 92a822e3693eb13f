/*
 * Steps a simulated world frame by frame and checks which hooks of its components run, when, and
 * how often. Recorder counts its calls in public fields and takes its time from World.Step or Run.
 * Unit belongs to the battle: world frames leave it still, and a test must drive it and the battle
 * clock by hand, tick by tick. The constructor puts one Recorder on Root, which the tests of
 * ordinary components share with any they add themselves.
 */
namespace Crownmere.Tests;

public sealed class FrameHookTests : CoreTest
{
    readonly Recorder m_recorder;

    public FrameHookTests() => m_recorder = Root.AddComponent<Recorder>();

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void Logic_hooks_run_ten_times_a_second_on_every_screen(int rate)
    {
        // Three seconds in frames of 1/rate: 90, 180 or 432 rendered frames, but 30 logic calls
        // each time.
        for (var i = 0; i < rate * 3; i++)
            World.Step(1f / rate);
        Assert.Equal((rate * 3, 30), (m_recorder.Rendered, m_recorder.Logic));
    }

    [Fact]
    public void The_periodic_hook_keeps_to_its_interval_and_comes_at_once_after_a_pause()
    {
        Time.FixedStep = 0.03f;
        m_recorder.StartSmartUpdate();
        // After 0.095 s the hook is not yet due; the next 0.03 s bring the total to 0.125 s and
        // the first call.
        World.Step(0.095f);
        Assert.Equal(0, m_recorder.Periodic);
        World.Step(0.03f);
        Assert.Equal(1, m_recorder.Periodic);

        m_recorder.Pause();
        // Pauses do not add up: one Resume ends both.
        m_recorder.Pause();
        World.Step(0.29f);
        Assert.Equal((1, 2), (m_recorder.Periodic, m_recorder.Rendered));
        m_recorder.Resume();
        // Only 0.03 s of the component's own time have passed since the last call, yet the hook
        // comes, since the wait during the pause counts towards its interval. GetTime does leave
        // the 0.29 s out.
        World.Step(0.03f);
        Assert.Equal(2, m_recorder.Periodic);
        Assert.Equal(Time.Now - 0.29f, m_recorder.GetTime(), 0.001f);
    }

    [Fact]
    public void A_failing_hook_switches_off_its_component_alone()
    {
        var other = Root.AddComponent<Recorder>();
        m_recorder.Fail = true;
        // The hook counts before it throws, so the failing frame is the one in Rendered; the other
        // component gets all three.
        Run(3);
        Assert.Equal((1, 3), (m_recorder.Rendered, other.Rendered));
        Assert.False(m_recorder.Enabled);
        Assert.Single(Errors);
    }

    [Fact]
    public void Delayed_calls_come_on_time_also_during_a_pause()
    {
        List<string> calls = [];
        Run(1);
        m_recorder.Pause();
        m_recorder.NextFrame(_ => calls.Add("next"));
        m_recorder.CallOnTheFrameEnd(_ => calls.Add("end"));
        m_recorder.DelayCall(0.1f, _ => throw new InvalidOperationException("cause"), "source: ");
        m_recorder.NextFrameOnce("refresh", _ => calls.Add("once"));
        // The key "refresh" is still waiting, so this second call is dropped. Once the first has
        // run the key is free again, which "again" shows below.
        m_recorder.NextFrameOnce("refresh", _ => calls.Add("twice"));
        Run(1);
        Assert.Equal(["next", "end", "once"], calls);
        m_recorder.NextFrameOnce("refresh", _ => calls.Add("again"));
        // With the frame before, these reach the 0.1 s of the failing call. Its message arrives
        // behind the given prefix and stops none of the other calls.
        Run(4);
        Assert.Equal("again", calls[^1]);
        Assert.Contains("source: cause", Assert.Single(Errors));
    }

    [Fact]
    public void Battle_components_count_in_ticks()
    {
        var clock = GlobalManager.battleTimeMgr;
        clock.Init();
        List<string> calls = [];
        var unit = Root.AddComponent<Unit>();
        unit.StartNow();
        unit.DelayCall(0.1f, _ => calls.Add($"delayed {clock.frameCount}"));
        unit.NextFrame(_ => calls.Add($"next {clock.frameCount}"));
        unit.Calls = calls;
        // World frames alone must not trigger anything here, not even the call meant for the next
        // frame.
        Run(5);
        Assert.Empty(calls);

        for (var i = 0; i < 4; i++)
        {
            unit.ManualUpdate();
            unit.ManualStartCoroutine();
            unit.ManualLateUpdate();
            unit.ManualCallOnTheFrameEnd();
            // The clock moves last, so the four passes see frameCount 0 to 3. Logic runs on ticks
            // 0 and 3, NextFrame on tick 1, and the delay of 0.1 s ends on tick 3.
            clock.ManualUpdate();
        }
        Assert.Equal(["logic 0", "end 0", "next 1", "logic 3", "delayed 3", "end 3"], calls);
        Assert.Equal(4 * BattleTimeMgr.perFrameTime, unit.GetTime());
    }

    [Fact]
    public void A_slow_screen_gets_at_most_two_ticks_a_frame()
    {
        var clock = GlobalManager.battleTimeMgr;
        clock.Init();
        World.Step(0.1f);
        // The long frame owes more than two ticks but gets two; the next call hands out the one
        // left over, and the third finds none due. The 0.12 s thus yield three ticks in all.
        int[] ticks = [clock.GetNeedUpdateTimes(), 0, 0];
        World.Step(0.01f);
        ticks[1] = clock.GetNeedUpdateTimes();
        World.Step(0.01f);
        ticks[2] = clock.GetNeedUpdateTimes();
        Assert.Equal([2, 1, 0], ticks);
    }

    sealed class Recorder : XSmartBehaviour
    {
        public int Rendered, Logic, Periodic;
        public bool Fail;

        public override void OnRenderFrameUpdate()
        {
            Rendered++;
            if (Fail)
                throw new InvalidOperationException();
        }

        public override void OnLogicFrameUpdate() => Logic++;

        public override void SmartUpdate() => Periodic++;
    }

    sealed class Unit : XBattleSmartBehaviour
    {
        public List<string> Calls = [];

        public override void OnLogicFrameUpdate()
        {
            Calls.Add($"logic {GlobalManager.battleTimeMgr.frameCount}");
            // Registered during the logic hook, this still runs at the end of the same tick: "end
            // 0" belongs to "logic 0".
            CallOnTheFrameEnd(_ => Calls.Add($"end {GlobalManager.battleTimeMgr.frameCount}"));
        }
    }
}

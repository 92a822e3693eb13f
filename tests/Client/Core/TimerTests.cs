using System.Collections;

namespace Crownmere.Tests;

public sealed class TimerTests : CoreTest
{
    readonly List<string> m_calls = [];

    [Fact]
    public void Named_timers_end_at_a_server_time_and_with_their_owner()
    {
        var timers = Root.AddComponent<TimerMgr>();
        var owner = new GameObject("owner").AddComponent<TimeSequence>();
        var now = TimeMgr.instance.GetTimeStamp();
        Assert.Equal(now + 2, timers.SetDelayTimer(timers, "kept", 2, () => m_calls.Add("kept")));
        timers.SetDelayTimer(timers, "fails", 1, () => throw new InvalidOperationException());
        timers.SetDelayTimer(timers, "cancelled", 1, () => m_calls.Add("cancelled"));
        timers.SetDelayTimer(owner, "orphan", 1, () => m_calls.Add("orphan"));
        Assert.Equal(0, timers.SetDelayTimer(timers, "cancelled", 0, () => { }));
        owner.gameObject.SetActive(false);

        RunSeconds(1.3f);
        Assert.Empty(m_calls);
        Assert.Contains("fails", Assert.Single(Errors));
        owner.gameObject.SetActive(true);
        RunSeconds(3);
        Assert.Equal(["kept"], m_calls);
    }

    [Fact]
    public void Tickers_fire_in_the_order_of_their_times()
    {
        var ticker = Root.AddComponent<TickerController>();
        var now = TimeMgr.instance.GetTimeStamp();
        foreach (var (id, seconds) in new[] { ("a", 3), ("b", 2), ("c", 3), ("a", 1), ("now", 0), ("removed", 2) })
            ticker.AddItem(id, now + seconds, data => m_calls.Add(data.GetString("id")), JsonTree.Create("id", id + seconds));
        ticker.AddItem("fails", now + 1, _ => throw new InvalidOperationException(), JsonTree.Empty);
        ticker.RemoveItem("removed");
        Assert.Equal(["now0"], m_calls);
        RunSeconds(5);
        Assert.Equal(["now0", "b2", "a3", "c3"], m_calls);
        Assert.Single(Errors);
    }

    [Fact]
    public void A_sequence_runs_its_steps_by_their_delay_and_waits_while_paused()
    {
        var sequence = Root.AddComponent<TimeSequence>();
        sequence.AddDelayedAction(0.5f, "late", Note);
        sequence.AddDelayedAction(0.2f, "early", Note);
        sequence.Begin();
        RunSeconds(0.1f);
        sequence.Pause();
        RunSeconds(3);
        Assert.Empty(m_calls);
        sequence.Resume();
        RunSeconds(0.2f);
        Assert.Equal(["early 0"], m_calls);
        RunSeconds(0.4f);
        Assert.Equal(["early 0", "late 1"], m_calls);
        Assert.Equal(TimeSequence.STATE.OVER, sequence.State);

        void Note(object? what, int k) => m_calls.Add($"{what} {k}");
    }

    [Fact]
    public void Timed_actions_of_one_frame_run_the_latest_added_first()
    {
        var sequence = Root.AddComponent<DynamicTimeSequence>();
        sequence.AddTimedAction(0.1f, "a", Note);
        sequence.AddTimedAction(0.1f, "b", Note);
        sequence.AddTimedAction(9, "c", Note);
        RunSeconds(0.2f);
        Assert.Equal(["b", "a"], m_calls);
        Assert.Equal(("c", null), (sequence[0]?.userdata, sequence[1]));

        void Note(object? what) => m_calls.Add((string)what!);
    }

    [Fact]
    public async Task Work_from_other_threads_runs_in_the_next_frame_in_order()
    {
        ThreadManager.Initialize();
        await Task.Run(() =>
        {
            ThreadManager.RunOnMainThread(_ => throw new InvalidOperationException());
            ThreadManager.RunOnMainThread(Note, "a");
            ThreadManager.RunOnMainThread(_ => ThreadManager.RunOnMainThread(Note, "later"));
            ThreadManager.RunOnMainThread(Note, "b");
        });
        Assert.Empty(m_calls);
        Run(1);
        Assert.Equal(["a", "b"], m_calls);
        Run(1);
        Assert.Equal("later", m_calls[^1]);
        Assert.Single(Errors);

        void Note(object? what) => m_calls.Add((string)what!);
    }

    [Fact]
    public void Routines_end_with_their_first_result_or_their_failure()
    {
        var good = TimeMgr.instance.StartCoroutine<string>(Steps(false));
        var bad = TimeMgr.instance.StartCoroutine<string>(Steps(true));
        RunSeconds(0.4f);
        Assert.False(good.isOver);
        RunSeconds(0.2f);
        Assert.Equal((true, "ok", null), (good.isOver, good.Value, good.Error));
        Assert.Equal((true, null, "broken"), (bad.isOver, bad.Value, bad.Error));

        static IEnumerator Steps(bool fail)
        {
            yield return new WaitSeconds(0.5f);
            if (fail)
                throw new InvalidOperationException("broken");
            yield return "ok";
            yield return "never";
        }
    }

    [Fact]
    public void Several_routines_advance_together_until_the_last_has_ended()
    {
        var all = MonoBehaviorExt.WaitMulti([Steps(2), Steps(4)]);
        var advances = 1;
        while (all.MoveNext())
            advances++;
        Assert.Equal(5, advances);

        static IEnumerator Steps(int count)
        {
            for (var i = 0; i < count; i++)
                yield return null;
        }
    }
}

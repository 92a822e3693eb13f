/*
 * Checks the engine's core: the order of a component's hooks, what a throwing hook does, when
 * timers and routines go on, and how destroying, parenting and tweening behave. The components
 * declared here write to s_log, count their calls or throw; the tests move time with World.Step
 * and compare what came of it. World and s_log are static, so the constructor clears both before a
 * test. Some effects come at once and others at the next step, so it matters on which side of a
 * step a check stands.
 */
using System.Collections;

namespace Crownmere.Tests.Engine;

/// <summary>Tests that share the one world run one after another.</summary>
[CollectionDefinition("World", DisableParallelization = true)]
public sealed class WorldCollection;

[Collection("World")]
public sealed class WorldTests : IDisposable
{
    /// <summary>
    /// Static because the hooks of Teller and the static lambdas write to it without knowing the
    /// test.
    /// </summary>
    static readonly List<string> s_log = [];

    public WorldTests()
    {
        World.Reset();
        // Comes after Reset, so that nothing said while the old world goes is left in the log.
        s_log.Clear();
        World.Report = e => s_log.Add(e.Message);
    }

    public void Dispose() => World.Reset();

    sealed class Teller : Component
    {
        protected override void Awake() => Say("awake");
        protected override void OnEnable() => Say("on");
        protected override void Start() => Say("start");
        protected override void Update() => Say("frame");
        protected override void OnDisable() => Say("off");
        protected override void OnDestroy() => Say("gone");
        void Say(string what) => s_log.Add(gameObject.Name + " " + what);
    }

    sealed class Thrower : Component
    {
        protected override void Update() => throw new InvalidOperationException("bad update");
    }

    [Fact]
    public void Hooks_run_parents_first_and_wait_for_the_object_to_be_active()
    {
        var parent = new GameObject("parent");
        parent.SetActive(false);
        parent.AddComponent<Teller>();
        new GameObject("child", parent).AddComponent<Teller>();
        Assert.Empty(s_log);

        parent.SetActive(true);
        World.Step(.01f);
        parent.SetActive(false);
        World.Step(.01f);
        parent.Destroy();
        World.Step(.01f);

        // Both start before either has its first frame. "off" goes from parent to child, "gone"
        // from child to parent. The second step adds nothing, as both are inactive by then.
        Assert.Equal(
        [
            "parent awake", "parent on", "child awake", "child on", "parent start", "child start", "parent frame", "child frame",
            "parent off", "child off", "child gone", "parent gone",
        ], s_log);
    }

    class Waiter : Component
    {
        public int Updates, Works;

        protected virtual void Work() { }

        /// <summary>
        /// Ties Update to Work. Where a class doesn't override Work, as Guest doesn't, Update rests
        /// after its first run; Worker overrides it and keeps its frames.
        /// </summary>
        [Serves(nameof(Work))]
        protected override void Update()
        {
            Updates++;
            Work();
        }
    }

    sealed class Guest : Waiter;

    sealed class Worker : Waiter
    {
        protected override void Work() => Works++;
    }

    [Fact]
    public void A_hook_that_only_serves_others_rests_where_there_are_none()
    {
        var (waiter, worker) = (new GameObject().AddComponent<Guest>(), new GameObject().AddComponent<Worker>());
        Step(3);
        // Guest's Update ran once in three frames, Worker's in each. Switching Enabled off and on
        // wakes Guest for a single run more, hence 2, while two more frames take Worker from 3 to
        // 5.
        Assert.Equal((1, 3), (waiter.Updates, worker.Works));
        waiter.Enabled = false;
        waiter.Enabled = true;
        Step(2);
        Assert.Equal((2, 5), (waiter.Updates, worker.Works));

        static void Step(int frames)
        {
            for (var i = 0; i < frames; i++) World.Step(.02f);
        }
    }

    [Fact]
    public void A_throwing_hook_is_reported_once_and_switches_off_its_component_alone()
    {
        var thing = new GameObject("thing");
        // Stands before the Teller on the same object, so the two "thing frame" lines show that
        // its failure doesn't cut off what comes after it.
        var thrower = thing.AddComponent<Thrower>();
        thing.AddComponent<Teller>();

        World.Step(.01f);
        World.Step(.01f);

        Assert.Single(s_log, "bad update");
        Assert.False(thrower.Enabled);
        Assert.Equal(2, s_log.Count(l => l == "thing frame"));
    }

    [Fact]
    public void What_the_calendar_brings_comes_in_time_when_the_machine_has_slept()
    {
        var thing = new GameObject("thing").AddComponent<Teller>();
        s_log.Clear();
        thing.CallLater(60, static () => s_log.Add("motion"));
        // CallLater isn't moved on by Time.Rest, while CallInTime is. After a rest of 3600 s and a
        // step of .01 s only this one is due, though the other asked for just 60.
        thing.CallInTime(3600, static () => s_log.Add("date"));
        Time.Rest(3600);
        World.Step(.01f);
        Assert.Equal("date", s_log[^1]);
        Assert.DoesNotContain("motion", s_log);
    }

    [Fact]
    public void Destroyed_things_count_as_absent()
    {
        var thing = new GameObject("thing");
        var child = new GameObject("child", thing);
        var teller = child.AddComponent<Teller>();

        // Takes effect at the next step and then takes the child and its component along, so the
        // child still counts as alive before it.
        thing.Destroy();
        Assert.True(child.IsAlive());
        World.Step(.01f);

        Assert.Null(thing.Alive()?.Name);
        Assert.Null(teller.Alive());
        child = new GameObject("again", new GameObject("list"));
        var list = child.Parent!;
        // Takes the child from its parent's list at once, though the child itself is still alive
        // then.
        child.Discard();
        Assert.Empty(list.Children);
        Assert.True(child.IsAlive());
    }

    [Fact]
    public void Routines_run_to_their_first_wait_at_once_and_end_with_their_object()
    {
        var owner = new GameObject("owner").AddComponent<Teller>();
        var inner = 0;
        var outer = owner.StartRoutine(Outer());
        // No step has passed yet: StartRoutine itself ran Outer, and through it Inner, up to the
        // wait of one second.
        Assert.Equal(1, inner);

        Step(.5f, 3);
        Assert.Equal(2, inner);
        Step(.5f, 3);
        Assert.True(outer.Done);
        Assert.Equal("result", outer.Last);

        var stopped = owner.StartRoutine(Forever());
        // Lives on another object, which stays active, so it can end only because the routine that
        // it waits for was stopped.
        var waiter = new GameObject("other").AddComponent<Teller>().StartRoutine(Wait());
        owner.gameObject.SetActive(false);
        Step(.1f, 2);
        Assert.True(stopped.Done && waiter.Done);

        IEnumerator Outer()
        {
            yield return owner.StartRoutine(Inner());
            yield return "result";
        }

        IEnumerator Inner()
        {
            inner++;
            yield return new WaitSeconds(1);
            inner++;
            yield return new WaitSeconds(.1f);
        }

        IEnumerator Forever()
        {
            while (true) yield return null;
        }

        IEnumerator Wait()
        {
            yield return stopped;
        }
    }

    [Fact]
    public void A_routine_that_stops_itself_cleans_up_at_its_next_wait()
    {
        var owner = new GameObject("owner").AddComponent<Teller>();
        owner.StartRoutine(Steps());
        Step(.1f, 3);
        // The routine goes on after Update in the same step. The frames of the later steps follow
        // in the log, so just the first six lines are compared.
        Assert.Equal(["owner awake", "owner on", "owner start", "owner frame", "stopped", "cleaned up"], s_log.Take(6));
        Assert.DoesNotContain("went on", s_log);

        IEnumerator Steps()
        {
            try
            {
                yield return null;
                // The iterator is running at this moment and can't be closed yet. It goes on to
                // its next yield, where the finally block runs and the rest is dropped.
                owner.StopAllRoutines();
                s_log.Add("stopped");
                yield return null;
                s_log.Add("went on");
            }
            finally
            {
                s_log.Add("cleaned up");
            }
        }
    }

    [Fact]
    public void Places_follow_the_parent_and_keep_when_asked()
    {
        var parent = new GameObject("parent") { LocalPosition = new(10, 0, 0), LocalScale = new(2, 2, 2), LocalAngles = new(0, 0, 90) };
        var child = new GameObject("child", parent) { LocalPosition = new(1, 0, 0) };
        // The child's (1, 0, 0) is doubled to (2, 0, 0), turned by 90 degrees about z to (0, 2, 0)
        // and moved by the parent's 10.
        Assert.True(Vector3.Distance(new(10, 2, 0), child.Position) < 1e-4f);

        child.SetParent(null, keepPlace: true);
        parent.LocalPosition = Vector3.Zero;

        Assert.True(Vector3.Distance(new(10, 2, 0), child.Position) < 1e-4f);
        // This has a length of about 180, so the setter must bring it to 1.
        child.LocalRotation = new Quaternion(0, 180, 0, 1);
        Assert.Equal(1, child.LocalRotation.Length(), 4);
    }

    [Fact]
    public void A_reused_tween_forgets_its_old_end()
    {
        var thing = new GameObject("thing");
        thing.AddComponent<Widget>();
        var ended = "";
        var first = TweenAlpha.Begin(thing, .3f, 0);
        first.SetOnFinished(() => ended += "first");
        // Outlasts the three steps of .1 s, so the tween is begun anew before it has faded at all.
        first.Delay = .4f;
        Step(.1f, 3);
        var second = TweenAlpha.Begin(thing, .2f, 1);
        second.SetOnFinished(() => ended += "second");
        // Counts from the new beginning: four steps don't get past delay and fading, .6 s
        // together, but eight do. The handler of the first must be gone by then, though the
        // component is the same.
        second.Delay = .4f;
        Step(.1f, 4);
        Assert.Equal("", ended);
        Step(.1f, 4);

        Assert.Equal("second", ended);
        Assert.Equal(1, thing.GetComponent<Widget>()!.Alpha);
        Assert.Single(thing.GetComponents<TweenAlpha>());
    }

    static void Step(float seconds, int frames)
    {
        for (var i = 0; i < frames; i++) World.Step(seconds);
    }
}

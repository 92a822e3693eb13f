/*
 * Pins down the order and lifetime rules of EventController: who hears a dotted name, in what
 * order, and when a listener is dropped. Most tests register Hear, which notes the name it was
 * called with, and compare m_heard with the calls expected. Errors thrown by listeners end up in
 * Errors of the base class.
 */
namespace Crownmere.Tests;

public sealed class EventTests : CoreTest
{
    readonly EventController m_events;
    readonly List<string> m_heard = [];

    public EventTests() => m_events = Root.AddComponent<EventController>();

    /// <summary>
    /// Every dot ends a prefix, and shorter prefixes are told first. An empty part counts too, so
    /// "a..b" reaches "a."; "ab" has no dot and doesn't reach "a".
    /// </summary>
    [Theory]
    [InlineData("a.b.c", "a|a.b|a.b.c")]
    [InlineData("a..b", "a|a.|a..b")]
    [InlineData("ab", "")]
    public void A_dotted_name_tells_the_listeners_of_every_part(string fired, string heard)
    {
        foreach (var name in new[] { "a..b", "a.b.c", "a.", "a.b", "a" })
            m_events.SetEventListener(name, null, Hear);
        m_events.FireEvent(fired);
        Assert.Equal(heard, string.Join('|', m_heard));
    }

    [Fact]
    public void Who_listens_once_does_not_hear_his_own_echo()
    {
        m_events.SetEventListener("a", null, e =>
        {
            Hear(e);
            // Were the listener still registered during its own call, it would hear itself; the
            // limit then stops the recursion at three, and the test fails instead of overflowing
            // the stack.
            if (m_heard.Count < 3)
                m_events.FireEvent("a");
        }, once: true);
        m_events.FireEvent("a");
        Assert.Single(m_heard);
    }

    [Fact]
    public void The_newest_listener_comes_first_and_changes_during_an_event_are_safe()
    {
        m_events.SetEventListener("e", null, _ => m_heard.Add("first"));
        m_events.SetEventListener("e", null, _ => throw new InvalidOperationException());
        m_events.SetEventListener("e", null, Again, once: true);
        // Again runs first and fires inside: "new", the thrower, "first". The outer round goes on
        // with the thrower and "first", without "new", which joined after it began. The second
        // firing gives "new" and "first".
        m_events.FireEvent("e");
        m_events.FireEvent("e");
        // The inner event no longer finds the one-time listener that fires it, but the new one.
        Assert.Equal(["again", "new", "first", "first", "new", "first"], m_heard);
        // The thrower is reached in all three rounds, one of them the inner, and never keeps
        // "first" from its turn.
        Assert.Equal(3, Errors.Count);

        void Again(XEvent e)
        {
            m_events.RemoveEventListener("e", null, Again);
            m_heard.Add("again");
            m_events.SetEventListener("e", null, _ => m_heard.Add("new"));
            m_events.FireEvent("e");
        }
    }

    [Fact]
    public void Listeners_live_and_sleep_with_their_owner()
    {
        var owner = new GameObject("owner");
        var component = owner.AddComponent<TimeSequence>();
        m_events.SetEventListener("e", component, Hear);
        // The same owner and method again: the two counts differ, but an event still calls it
        // once.
        m_events.SetEventListener("e", component, Hear);
        Assert.Equal((2, 1), (m_events.GetEventHandlerCount("e", component, true), m_events.GetEventHandlerCount("e", component, false)));

        owner.SetActive(false);
        m_events.FireEvent("e");
        Assert.Empty(m_heard);
        // What was fired during the sleep is not made up for; only the next event is heard.
        owner.SetActive(true);
        m_events.FireEvent("e");
        Assert.Single(m_heard);
        owner.DestroyNow();
        m_events.FireEvent("e");
        Assert.Single(m_heard);
        Assert.Equal(0, m_events.GetEventHandlerCount("e", null, true));
    }

    [Fact]
    public void A_name_forgets_ended_owners_when_the_next_one_comes()
    {
        var owner = new GameObject("owner");
        m_events.SetEventListener("e", owner.AddComponent<TimeSequence>(), Hear);
        owner.DestroyNow();
        // No event is fired in between, so registering alone must clear out the ended owner.
        m_events.SetEventListener("e", Root.GetComponent<TimeMgr>(), Hear);
        Assert.Equal(0, m_events.GetEventHandlerCount("e", null, true));
    }

    [Fact]
    public void A_one_time_listener_that_failed_is_called_again()
    {
        var calls = 0;
        // The first call throws and leaves the listener in place, the second succeeds and uses it
        // up, and the third event finds nobody: two calls.
        m_events.SetEventListener("e", null, _ => { if (++calls == 1) throw new InvalidOperationException(); }, once: true);
        for (var i = 0; i < 3; i++)
            m_events.FireEvent("e");
        Assert.Equal(2, calls);
    }

    [Fact]
    public void An_event_that_nobody_hears_makes_no_garbage()
    {
        var tree = JsonTree.Parse("""{"lord":{"lv":1,"exp":{"a":2}},"soldier_list":{"s1":{"num":5}}}""")!;
        // A listener under another name keeps the controller from being empty while none of the
        // fired names is heard.
        m_events.SetEventListener("other", null, Hear);
        // A first round outside the measurement takes the one-time costs, such as compiling the
        // methods.
        Fire();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            Fire();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Fire()
        {
            m_events.FireEvent("property_change.lord.lv", JsonTree.Empty);
            m_events.FireEventTreeRecursive(tree, "property_change", JsonTree.Empty);
        }
    }

    void Hear(XEvent e) => m_heard.Add(e.eventName);
}

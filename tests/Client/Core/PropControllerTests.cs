/*
 * Checks the player's property tree, which is addressed by dotted paths, and the events that tell
 * listeners of a change. Listen registers Hear for several paths, and Hear adds each event name to
 * m_heard, so the tests compare which events came and in what order. An event is named
 * "property_change", followed by the path if there is one. Single setters, blocks of changes and
 * renewed trees each announce in their own way.
 */
namespace Crownmere.Tests;

public sealed class PropControllerTests : CoreTest
{
    readonly PropController m_bag;
    readonly List<string> m_heard = [];

    public PropControllerTests()
    {
        Root.AddComponent<EventController>();
        m_bag = Root.AddComponent<PropController>();
        Run(1);
    }

    [Fact]
    public void Single_changes_tell_everyone_on_the_way_once()
    {
        Listen("a.b", "a", "");
        // Tells the root first, then "a", then "a.b", whatever the order of registration. The same
        // value again is silent, and so is the 6 written with false, though it is stored.
        m_bag.SetInt("a.b", 5, true);
        m_bag.SetInt("a.b", 5, true);
        m_bag.SetInt("a.b", 6, false);
        Assert.Equal(["property_change", "property_change.a", "property_change.a.b"], m_heard);
        Assert.Equal((6, true, false), (m_bag.GetInt("a.b"), m_bag.ContainsKey("a.b"), m_bag.ContainsKey("a.c")));
    }

    [Fact]
    public void Writing_the_default_to_an_empty_place_leaves_it_empty()
    {
        Listen("");
        m_bag.SetString("s", "", true);
        // For numbers the value that counts as empty is int.MinValue, not 0.
        m_bag.SetInt("i", int.MinValue, true);
        m_bag.SetBool("b", false, true);
        Assert.Empty(m_heard);
        Assert.True(m_bag.__GetJsonTree().IsEmpty());
    }

    [Fact]
    public void A_block_of_changes_is_complete_before_anyone_hears_of_it()
    {
        m_bag.SetString("gone", "x", false);
        Listen("", "lord.lv", "lord.exp", "lord", "soldier_list.s1.num", "soldier_list.s1", "soldier_list", "gone");
        // Reads two other entries of the block at its first event. The lone "7" proves that num
        // was already written and "gone" already removed.
        m_bag.SetPropertyChangeEventListener("lord.lv", m_bag,
            _ => m_heard.Add($"{m_bag.GetInt("soldier_list.s1.num")}{m_bag.GetString("gone")}"));

        m_bag.UpdatePropertySet(new JsonTree
        {
            ["lord.lv"] = 3L, ["lord.exp"] = 9L, ["soldier_list"] = JsonTree.Parse("""{"s1":{"num":7}}"""), ["gone"] = null,
        });

        // In a block children come before their parent, and a parent comes once, after its last
        // child: "lord" follows both lv and exp. The listener on the root, "", is not told, unlike
        // with SetInt.
        Assert.Equal("7|lord.lv|lord.exp|lord|soldier_list.s1.num|soldier_list.s1|soldier_list|gone",
            string.Join('|', m_heard).Replace("property_change.", ""));
        m_bag.UpdatePropertySet(null);
    }

    [Theory]
    [InlineData("""{"rank":1}""", false)]
    [InlineData("""{"rank":1}""", true)]
    [InlineData("""{"rank":1,"task":{"goal":9}}""", false)]
    [InlineData("", false)]
    public void Whoever_listens_to_a_part_hears_that_a_new_tree_lacks_it(string news, bool isRenewed)
    {
        // The new trees drop the whole task or just its id, so the listener on "league.task.id"
        // must hear of a value that the news does not mention. The events are sorted before
        // comparing, so their order is left open.
        m_bag.SetJson("league", """{"rank":2,"task":{"id":5,"goal":9}}""", false);
        Listen("league.task.id", "league.task", "league.rank", "league");
        if (isRenewed)
            m_bag.Renew("league", JsonTree.Parse(news)!);
        else
            m_bag.UpdatePropertySet(new() { ["league"] = JsonTree.Parse(news) });
        Assert.Equal(["property_change.league", "property_change.league.rank", "property_change.league.task",
            "property_change.league.task.id"], m_heard.Order());
        Assert.False(m_bag.ContainsKey("league.task.id"));
    }

    [Fact]
    public void Many_changes_in_a_frame_refresh_once()
    {
        m_bag.SetPropertyChangeEventListenerNextFrameOnce("bag", "refresh", m_bag, e => m_heard.Add(e.eventName));
        for (var i = 1; i < 4; i++)
            m_bag.SetInt($"bag.item{i}", i, true);
        // The callback waits for the next frame, and three changes below "bag" then give one call.
        Assert.Empty(m_heard);
        Run(2);
        Assert.Equal(["property_change.bag"], m_heard);
    }

    [Fact]
    public void Daily_counts_begin_anew_with_the_day()
    {
        var now = TimeMgr.instance.GetTimeStamp();
        m_bag.SetInt("next_day_time", now - 2 * Span.Day - 5, false);
        // A time gone by is moved on in whole days until it lies ahead: two days and five seconds
        // ago plus three days is one day less five seconds from now.
        Assert.Equal(now + Span.Day - 5, m_bag.next_day_time);

        m_bag.gold_egg_num("egg", 3);
        Assert.Equal(3, m_bag.gold_egg_num("egg"));
        // Passes that moment by five seconds, so the count of 3 no longer holds.
        Clock.UtcNow = Clock.UtcNow.AddDays(1);
        Assert.Equal(0, m_bag.gold_egg_num("egg"));
    }

    void Listen(params string[] paths)
    {
        foreach (var path in paths)
            m_bag.SetPropertyChangeEventListener(path, m_bag, Hear);
    }

    void Hear(XEvent e) => m_heard.Add(e.eventName);
}

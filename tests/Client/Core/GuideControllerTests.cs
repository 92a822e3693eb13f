/*
 * Checks the tree of guide dots, whose dotted names make "a" the parent of "a.b". A dot is lit by
 * SetHandleState and can be hidden by SetRedPointOpenState; IsNeedHandle combines both for a name
 * and what lies below it. The constructor sets up the main actor with its events and its
 * "lord.uidk" before it adds the controller, and m_heard gathers one entry for each
 * "ui_guide_point" event.
 */
namespace Crownmere.Tests;

public sealed class GuideControllerTests : CoreTest
{
    readonly GuideController m_dots;
    readonly List<string> m_heard = [];

    public GuideControllerTests()
    {
        GlobalManager.main_actor = Root;
        var events = Root.AddComponent<EventController>();
        Root.AddComponent<PropController>().SetString("lord.uidk", "7", false);
        m_dots = Root.AddComponent<GuideController>();
        events.SetEventListener("ui_guide_point", null, _ => m_heard.Add("change"));
    }

    [Fact]
    public void A_dot_shows_on_everything_above_it_until_the_last_is_gone()
    {
        m_dots.SetHandleState("a.b.c", true);
        // Repeating a state fires no event, nor does putting out a dot that was never lit. The
        // four events are c on, d on, c off and d off.
        m_dots.SetHandleState("a.b.c", true);
        m_dots.SetHandleState("a.b.d", true);
        Assert.Equal("a a.b a.b.c a.b.d", Shown("a", "a.b", "a.b.c", "a.b.d", "b"));
        m_dots.SetHandleState("a.b.c", false);
        Assert.Equal("a a.b a.b.d", Shown("a", "a.b", "a.b.c", "a.b.d"));
        m_dots.SetHandleState("a.b.d", false);
        m_dots.SetHandleState("never", false);
        Assert.Equal("", Shown("a", "a.b"));
        Assert.Equal(4, m_heard.Count);
    }

    [Fact]
    public void Switched_off_dots_hide_with_all_below_them()
    {
        m_dots.SetHandleState("a.b", true);
        m_dots.SetRedPointOpenState("a", false);
        Assert.Equal("", Shown("a", "a.b"));
        m_dots.SetRedPointOpenState("a", true);
        // The only lit dot below "a" is now hidden, so "a" goes dark although it is switched on
        // itself.
        m_dots.SetRedPointOpenState("a.b", false);
        Assert.Equal("", Shown("a", "a.b"));
        m_dots.SetHandleState("a.c", true);
        Assert.Equal("a a.c", Shown("a", "a.b", "a.c"));
        // The second argument leaves a branch out: without "a.c" only the hidden "a.b" remains.
        Assert.False(m_dots.IsNeedHandle("a", "a.c"));
    }

    [Fact]
    public void Names_that_only_begin_alike_count_where_a_branch_is_left_out_or_cleaned()
    {
        m_dots.SetHandleState("hero.1", true);
        m_dots.SetHandleState("hero.10", true);
        // Hides the longer name, so that the next check rests on "hero.1" alone.
        m_dots.SetRedPointOpenState("hero.10", false);
        Assert.True(m_dots.IsNeedHandle("hero.1"));
        // Names to leave out are matched by their beginning, and every name begins with the empty
        // text, so nothing is left.
        Assert.False(m_dots.IsNeedHandle("hero.1", ""));
        m_dots.SetRedPointOpenState("hero.10", true);
        // Cleaning goes by the beginning of the name too, so "hero.10" goes out with "hero.1".
        m_dots.CleanHandleState("hero.1");
        Assert.False(m_dots.IsNeedHandle("hero.10"));
    }

    string Shown(params string[] names) => string.Join(' ', names.Where(m_dots.IsNeedHandle));
}

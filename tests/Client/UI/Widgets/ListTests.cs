/*
 * Opens one screen that holds three lists and checks what resizing, adding, removing and scrolling
 * do to their elements. The constructor registers the layout, steps a frame and opens the screen;
 * m_list is the list inside the scroll view, while the tests look up the other two by name. Its
 * rows are 50 high with 5 between them, so places are 55 apart, and in a view 160 high the first
 * centre is 80 - 25 = 55. Tests of motion step time before they read the final places.
 */
namespace Crownmere.Tests;

/// <summary>Lists in a scroll view: their number of elements, their places, and what stays in sight.</summary>
public sealed class ListTests : ScreenTest
{
    /// <summary>
    /// A leading @ names a template and # an element of the screen. The single element called long
    /// answers to its name as a list, a scroll view and a scroll bar.
    /// </summary>
    const string Layout = """
        <screen name="ListUI" class="XUI">
          <templates><box name="row" size="200 50"><label name="text"/></box><box name="wide" size="300 80"/></templates>
          <scroll name="Panel" size="200 160">
            <box name="drag" add="DragArea Collider"/>
            <XList name="list" m_element="@row" m_columns="1" y_padding="5" m_align="Top" drag="#drag"/>
          </scroll>
          <XMoreList name="kinds" m_element="@row" m_elements="@wide" m_columns="1"/>
          <list name="long" size="200 160" fit="yes" m_element="@row"/>
        </screen>
        """;

    readonly GameObject m_screen;
    readonly XList m_list;

    public ListTests()
    {
        Layouts.Add("ListUI", Layout);
        Step();
        m_screen = Open("ListUI");
        m_list = m_screen.GetWidget<XList>("list");
    }

    [Fact]
    public void A_list_has_as_many_elements_as_asked_for()
    {
        m_list.Fill(["a", "b", "c"], (row, text) => row.GetWidget<Label>("text").SetText(text));
        Assert.Equal(["a", "b", "c"], m_list.Select(row => Text(row.gameObject, "text")));
        Assert.Equal([55f, 0, -55], Heights(55));

        // The rows below close the gap at once, yet the names stay: the last row is still called 2
        // though it is now second.
        m_list.RemoveElementByGameObject(m_list[1].gameObject);
        Assert.Equal(["0", "2"], m_list.Select(row => row.gameObject.Name));
        Assert.Equal([55f, 0], Heights(55));

        // Asking for more than the two rows that are left empties the list.
        m_list.RemoveElement(7);
        Step();
        Assert.Empty(m_list.gameObject.Children);
    }

    [Fact]
    public void A_list_that_grows_begins_at_its_top()
    {
        var rows = m_screen.GetWidget<XList>("long");
        foreach (var count in (int[])[6, 20])
        {
            rows.Resize(count);
            Step();
            var (first, view) = (rows[0], m_screen.GetWidget<ScrollView>("long"));
            // The row's top edge is measured in the view's own space, where the upper border is
            // 160 / 2 = 80, so the check holds however the view has moved.
            Assert.Equal(80, view.gameObject.ToLocal(first.gameObject.Position).Y + first.Height / 2f, 1f);
        }
    }

    [Fact]
    public void Elements_of_several_kinds_stand_in_the_order_in_which_they_came()
    {
        var list = m_screen.GetWidget<XMoreList>("kinds");

        // Kind 0 is the m_element template, 50 high, and kind 1 the first of m_elements, 80 high.
        // Names count on across the kinds.
        list.AddElement(1);
        list.AddElement(0, 2);

        Assert.Equal([("0", 80), ("1", 50), ("2", 50)], list.Select(element => (element.gameObject.Name, element.Height)));
    }

    [Fact]
    public void Horizontal_lists_count_rows()
    {
        (m_list.m_dir, m_list.m_columns, m_list.m_align) = (XList.DIR.Horizontal, 2, Pivot.TopLeft);

        // Here m_columns is the number of rows: five elements in two rows make three in the first
        // and two in the second.
        m_list.Resize(5);

        Assert.Equal([0, 200, 400, 0, 200], m_list.Select(row => row.gameObject.LocalPosition.X));
    }

    [Fact]
    public void The_last_element_comes_into_sight_and_the_drag_area_follows_the_elements()
    {
        var drag = m_list.drag!.GetComponent<Widget>()!;
        m_list.m_scrollMode = XList.AUTO_SCROLL_MODE.LAST;

        m_list.Resize(2);
        // Two rows and their gap are 50 + 5 + 50 = 105 high, and the middle between the centres 55
        // and 0 is 27.5. With twenty rows the area is as high as the view, 160.
        Assert.Equal((105, 27.5f), (drag.Height, drag.gameObject.LocalPosition.Y));

        m_list.Resize(20);
        Assert.Equal(160, drag.Height);
        Assert.True(m_list.gameObject.GetComponentInParent<ScrollView>()!.Panel.IsVisible(m_list[19].gameObject.Position));
        Assert.False(m_list.gameObject.GetComponentInParent<ScrollView>()!.Panel.IsVisible(m_list[0].gameObject.Position));

        m_list.Resize(0);
        Assert.False(drag.gameObject.Active);
    }

    [Fact]
    public void Elements_move_when_one_comes_or_goes()
    {
        m_list.Resize(3);
        m_list.AddElementTween(0.2f);
        m_list.AddElementTween(0.2f);
        Step(0.5f);
        // Each new element enters at the top and pushes the others down one place, though it comes
        // last in the list's own order: the first row goes from 55 over 0 to -55.
        Assert.Equal([-55f, -110, -165, 0, 55], Heights(55));

        var settled = new List<int>();
        // This puts the places back into list order, so that element 0, removed next, is the
        // topmost one.
        m_list.Layout(false);
        // The others keep their places at first and glide up afterwards; the callback comes once,
        // with the removed row's height under h.
        m_list.RemoveElementByGameObjectWithTwwenMoveTop(m_list[0].gameObject, null, ps => settled.Add(ps.GetInt("h")));
        Assert.Equal([0f, -55, -110, -165], Heights(55));
        Step(0.5f);
        Assert.Equal([50], settled);
        Assert.Equal([55f, 0, -55, -110], Heights(55));
    }

    [Fact]
    public void A_list_that_is_scrolled_by_its_bar_stays_there_when_it_shows_the_same_anew()
    {
        var (view, bar) = (m_screen.GetWidget<ScrollView>("long"), m_screen.GetWidget<XScrollBar>("long"));
        m_screen.GetWidget<XList>("long").Resize(20);
        Step(0.5f);
        bar.OnDrag(new(0, -40));
        var place = view.gameObject.LocalPosition.Y;
        // A reset would otherwise lead back to the start; a place chosen with the bar has to
        // survive it.
        view.ResetPosition();
        Assert.Equal(place, view.gameObject.LocalPosition.Y);
        Assert.True(view.WayToStart.Y < -100);
    }

    /// <summary>The elements' heights, with the first place of the list as the given number.</summary>
    float[] Heights(float top) => [.. m_list.Select(row => row.gameObject.LocalPosition.Y - 55 + top)];
}

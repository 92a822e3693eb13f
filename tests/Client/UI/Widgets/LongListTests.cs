/*
 * Scrolls and resizes a list whose rows are 100 high in a window of 800, and checks which items
 * get an object and which are filled. The constructor opens the screen and sets a callback that
 * writes each item's index into its row's label. That callback also notes in m_filled the indices
 * of real rows, so tests can tell a new filling from a mere move, while Shown reads the labels of
 * the rows that exist.
 */
namespace Crownmere.Tests;

/// <summary>Lists of many rows that keep only a screenful of objects.</summary>
public sealed class LongListTests : ScreenTest
{
    readonly XScrollList m_list;
    readonly ScrollView m_view;
    readonly List<int> m_filled = [];

    public LongListTests()
    {
        Layouts.Add("LongUI", """
            <screen name="LongUI" class="XUI">
              <templates><box name="row" size="200 100"><label name="text"/></box></templates>
              <longlist name="list" size="200 800" m_element="@row" y_padding="0"/>
            </screen>
            """);
        Step();
        var screen = Open("LongUI");
        (m_list, m_view) = (screen.GetWidget<XScrollList>("list"), screen.GetWidget<ScrollView>("list"));
        m_list.SetUpdateItemCallback((index, row, isPlaceholder) =>
        {
            // Placeholders get their label too but aren't counted as filled.
            if (!isPlaceholder)
                m_filled.Add(index);
            row.GetComponentInChildren<Label>().SetInt(index);
        });
    }

    [Fact]
    public void Rows_in_sight_share_a_screenful_of_objects()
    {
        m_list.Resize(1000);
        // The window holds 800 / 100 = 8 whole rows, and one more object covers the rows cut at
        // both edges while scrolling.
        Assert.Equal(9, m_list.viewObjectCount);
        Assert.Equal(Enumerable.Range(0, 9), m_filled);
        Assert.Equal(100_000, m_list.parentWidget!.Height);

        m_filled.Clear();
        m_view.MoveRelative(new(0, 4, 0));
        Assert.Empty(m_filled);

        // With the 4 from before the list has moved 50,050, so the window begins within row 500
        // and ends within row 508.
        m_view.MoveRelative(new(0, 50_046, 0));
        Assert.Equal(Enumerable.Range(500, 9), m_filled);
        Assert.Equal(Enumerable.Range(500, 9), Shown());
        Assert.Equal(9, m_list.gameObject.Children.Count);

        // What is left comes into sight, wherever the list had been scrolled to.
        m_list.Resize(3);
        Assert.Equal([0, 1, 2], Shown());

        m_list.Clear();
        Assert.Empty(Shown());
    }

    [Fact]
    public void A_row_that_fails_leaves_the_others_alone()
    {
        // This second handler throws for item 2. Five filled rows show that items 3 and 4 still
        // had their turn, and the failure is expected among the reported errors.
        m_list.m_cb += (index, _, _) => Assert.NotEqual(2, index);
        m_list.Resize(5);
        Assert.Equal(5, m_filled.Count);
        Expect("NotEqual");
    }

    [Fact]
    public void When_a_row_leaves_the_others_stand_where_their_items_are()
    {
        m_list.Resize(20);
        // The callback shortens the list once the motion is over, and half a second leaves time
        // for both. A row's name is the index of its item, which leads to the place where it
        // should stand.
        m_list.Remove(1, 0.15f, () => m_list.Resize(19));
        Step(0.5f);
        Assert.All(m_list, row =>
            Assert.Equal(m_list.allVirtualElements[int.Parse(row.gameObject.Name)].localPosition, row.gameObject.LocalPosition));
    }

    [Fact]
    public void A_larger_window_gets_more_objects()
    {
        m_list.Resize(100);
        m_view.Panel.BaseClipRegion = new(0, 0, 200, 1000);
        // The count follows the window, 1000 / 100 + 1 = 11, and needn't equal the number of
        // children, here 10.
        Assert.Equal(11, m_list.viewObjectCount);
        Assert.Equal(10, m_list.childrenCount);
    }

    [Fact]
    public void The_last_item_can_come_into_sight()
    {
        m_list.m_scrollMode = XScrollList.AUTO_SCROLL_MODE.LAST;
        m_list.Resize(100);
        Assert.Contains(99, Shown());
    }

    [Fact]
    public void Items_out_of_sight_may_have_placeholders()
    {
        GlobalManager.root.AddComponent<UIObjectPool>();
        m_list.isGenneratePlaceholder = true;
        m_list.Resize(20);
        m_view.MoveRelative(new(0, 500, 0));
        Assert.All(m_list.allVirtualElements, item => Assert.NotNull(item.element));
        // Scrolled by 500, the window touches the nine rows 5 to 13, which leaves 20 - 9 = 11
        // placeholders.
        Assert.Equal(11, m_list.allVirtualElements.Count(item => item.isPlaceholder));
    }

    /// <summary>
    /// Sorted, since objects are used again and their order needn't be that of the items.
    /// </summary>
    IEnumerable<int> Shown() => m_list.Select(row => int.Parse(row.gameObject.GetComponentInChildren<Label>()!.Text)).Order();
}

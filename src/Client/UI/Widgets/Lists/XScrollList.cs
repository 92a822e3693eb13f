using System.Collections;

namespace Crownmere;

/// <summary>
/// Shows thousands of rows in a scroll view with one screenful of objects: rows that leave the window come back in as others.
/// Set <see cref="m_cb"/>, which fills a row for an item, then call <see cref="Resize"/>.
/// </summary>
public sealed partial class XScrollList : Component, IEnumerable<Widget>
{
    public enum DIR { Vertical, Horizontal }

    public enum AUTO_SCROLL_MODE { NONE, FIRST, LAST }

    /// <summary>Fills the object that stands for an item. A placeholder is an empty object out of sight.</summary>
    public delegate void UpdateItemCallBack(int index, GameObject ui, bool isPlaceholder);

    public AUTO_SCROLL_MODE m_scrollMode;

    public Template? m_element;

    public Pivot m_align;

    /// <summary>Columns of a vertical list, rows of a horizontal one; 0 puts all items in one row.</summary>
    public int m_columns;

    public int x_padding, y_padding;

    /// <summary>The list's widget takes the length of all items, so that the scroll view knows it.</summary>
    public bool m_autoAdjustSize = true;

    public float m_scale = 1;

    public DIR m_dir;

    public bool isAdjustDepth = true;

    public bool isGenneratePlaceholder; // sic

    public UpdateItemCallBack? m_cb;

    VirtualElement[] m_allVirtualElements = [];

    /// <summary>One for each item.</summary>
    public IReadOnlyList<VirtualElement> allVirtualElements => m_allVirtualElements;

    public int totalCount => m_allVirtualElements.Length;

    /// <summary>The objects that show now, in the order in which they were taken.</summary>
    public List<Widget> children { get; } = [];

    public int childrenCount => children.Count;

    public Widget this[int index] => children[index];

    public Panel? parentPanel => gameObject.GetComponentInParent<Panel>();

    public Widget? parentWidget => gameObject.GetComponentInParent<Widget>();

    public IEnumerator<Widget> GetEnumerator() => children.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void SetUpdateItemCallback(UpdateItemCallBack cb) => m_cb = cb;

    /// <summary>Sets the number of items and fills all that are in sight.</summary>
    public void Resize(int count)
    {
        if (m_element is null || parentPanel is not { } panel || parentWidget is not { } parent)
            return;
        var shrinks = count < totalCount;
        panel.OnClipMove = _ => Refresh();
        m_isRefreshingPool = true;
        TakeBackAll();
        m_allVirtualElements = new VirtualElement[count];
        m_table = UIGridEx.TableLayout(parent, m_allVirtualElements, m_element, Columns, m_scale, x_padding, y_padding, m_align,
            m_autoAdjustSize, (int)m_dir);
        FitPool();
        m_isRefreshingPool = false;
        m_lastCenter = s_nowhere;
        Refresh();
        UpdateScroll();
        // What is left comes back into sight.
        if (shrinks && m_scrollMode == AUTO_SCROLL_MODE.NONE)
            gameObject.GetComponentInParent<ScrollView>()?.RestrictWithinBounds(true);
    }

    /// <summary>Empties the list and lets its objects go.</summary>
    public void Clear()
    {
        Resize(0);
        while (m_pool.TryDequeue(out var made))
            made.Discard();
    }

    /// <summary>Lets an item vanish while those behind it move up; then the caller asks for one item less.</summary>
    public void Remove(int index, float seconds, Action resize)
    {
        for (var i = totalCount - 1; i > index; i--)
            if (m_allVirtualElements[i].element is { } later)
                TweenPosition.Begin(later, seconds, m_allVirtualElements[i - 1].localPosition);
        m_allVirtualElements[index].element?.SetActive(false);
        this.CallLater(seconds, resize);
    }

    /// <summary>Has every object filled again.</summary>
    public void UpdateAllShowElement()
    {
        for (var i = 0; i < m_allVirtualElements.Length; i++)
        {
            if (m_allVirtualElements[i].element is not null)
                Fill(i);
        }
    }

    /// <summary>Brings the first or last item into sight, as the layout wants it.</summary>
    void UpdateScroll()
    {
        if (m_scrollMode == AUTO_SCROLL_MODE.NONE || totalCount == 0)
            return;
        var at = m_allVirtualElements[m_scrollMode == AUTO_SCROLL_MODE.FIRST ? 0 : ^1].localPosition;
        var size = new Vector3(m_element!.Width, m_element.Height, 0) * m_scale;
        var pivot = m_element.Pivot.Offset();
        var low = at - size * new Vector3(pivot, 0);
        Vector3[] corners = [low, low with { Y = low.Y + size.Y }, low + size, low with { X = low.X + size.X }];
        gameObject.GetComponentInParent<ScrollView>().SetGameObjectOnView(Array.ConvertAll(corners, gameObject.ToWorld), true);
    }

    void Fill(int index)
    {
        try
        {
            m_cb?.Invoke(index, m_allVirtualElements[index].element!, m_allVirtualElements[index].isPlaceholder);
        }
        catch (Exception ex)
        {
            GlobalManager.LogError(ex.ToString());
        }
    }
}

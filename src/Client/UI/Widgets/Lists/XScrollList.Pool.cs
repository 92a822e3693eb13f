/*
 * Moves one windowful of objects from item to item as the panel scrolls. Resize lays out the
 * items, fits the pool and ties Refresh to the panel's clip movement; Refresh takes back the
 * objects of items outside the window, then hands them through Show to items inside it, where the
 * callback fills them. An object waits in m_pool or shows in children, and m_shown holds the item
 * indexes in the same order as children. Placeholders come from UIObjectPool instead and stand
 * only for items that have no object of their own.
 */
namespace Crownmere;

/// <remarks>Which items are in sight, and the objects that stand for them in turn.</remarks>
public sealed partial class XScrollList
{
    /// <summary>How far the list must move before it looks for new items, in units.</summary>
    const float Slack = 5;

    static readonly Vector2 s_nowhere = new(float.MinValue);

    readonly Queue<GameObject> m_pool = new();
    readonly List<int> m_shown = [];
    UniformTable m_table;
    Vector2 m_lastCenter = s_nowhere, m_viewSize;
    int m_viewObjectCount;
    /// <summary>
    /// Set by Resize while items, table and pool are exchanged, so that a clip move raised
    /// meanwhile can't make Refresh mix old and new.
    /// </summary>
    bool m_isRefreshingPool;

    /// <summary>How many objects the window needs.</summary>
    public int viewObjectCount
    {
        get
        {
            if (m_element is null || parentPanel is not { } panel || m_viewObjectCount > 0 && panel.ViewSize == m_viewSize)
                return m_viewObjectCount;
            m_viewSize = panel.ViewSize;
            var across = (int)MathF.Ceiling(m_viewSize.X / (m_scale * m_element.Width + x_padding));
            var down = (int)MathF.Ceiling(m_viewSize.Y / (m_scale * m_element.Height + y_padding));
            // One line more than fits, since scrolling can cut a line at both edges: a window 400
            // high with lines of 100 and 3 columns needs 3 * (4 + 1) = 15.
            return m_viewObjectCount = m_dir == DIR.Horizontal ? Math.Max(m_columns, 1) * (across + 1)
                : m_columns > 0 ? m_columns * (down + 1) : across;
        }
    }

    /// <summary>
    /// In a horizontal list m_columns counts rows, so 10 items in 3 rows give (10 + 2) / 3 = 4
    /// columns.
    /// </summary>
    int Columns => m_dir == DIR.Vertical || m_columns == 0 ? m_columns : (totalCount + m_columns - 1) / m_columns;

    /// <summary>Gives the objects of items that left the window to those that came into it.</summary>
    void Refresh()
    {
        if (m_isRefreshingPool || parentPanel is not { } panel)
            return;
        if (viewObjectCount > children.Count + m_pool.Count)
        {
            FitPool();
            // A centre this far off gets past the slack check below, so the new objects are handed
            // out at once.
            m_lastCenter = s_nowhere;
        }
        var corners = panel.WorldCorners;
        var (low, high) = (gameObject.ToLocal(corners[0]), gameObject.ToLocal(corners[2]));
        var center = new Vector2(low.X + high.X, low.Y + high.Y) / 2;
        if (MathF.Abs(m_dir == DIR.Horizontal ? center.X - m_lastCenter.X : center.Y - m_lastCenter.Y) < Slack)
            return;
        // Stored only after a move that counts, so that several moves smaller than the slack add
        // up.
        m_lastCenter = center;

        var (columns, rows) = m_table.Within(low, high);
        // Runs backwards because TakeBack removes from m_shown, and before the handing out, so
        // that the freed objects are in the pool by then.
        for (var i = m_shown.Count - 1; i >= 0; i--)
        {
            var (row, column) = Math.DivRem(m_shown[i], m_table.Columns);
            if (!columns.Contains(column) || !rows.Contains(row))
                TakeBack(i);
        }
        if (isGenneratePlaceholder)
            AddPlaceholders(columns, rows);
        for (var row = rows.First; row <= rows.Last; row++)
        {
            for (var column = columns.First; column <= columns.Last; column++)
            {
                var index = row * m_table.Columns + column;
                // The last row may be partly filled: with 10 items in 3 columns, row 3 has index 9
                // but no 10 or 11.
                if (index < totalCount && m_pool.Count > 0)
                    Show(index);
            }
        }
    }

    void Show(int index)
    {
        ref var item = ref m_allVirtualElements[index];
        // An item that stayed in sight keeps its object and isn't filled again.
        if (item.element is not null && !item.isPlaceholder)
            return;
        FreePlaceholder(ref item);
        var element = m_pool.Dequeue();
        Place(element, index);
        item.element = element;
        children.Add(element.GetComponent<Widget>()!);
        m_shown.Add(index);
        element.SetActive(true);
        if (isAdjustDepth)
            UIMgr.AdjustDepthRecursive(element, true);
        // Must follow the assignment of item.element, which Fill reads from the array and hands to
        // the callback.
        Fill(index);
    }

    /// <summary>
    /// Takes a position in m_shown, not the index of an item.
    /// </summary>
    void TakeBack(int shown)
    {
        ref var item = ref m_allVirtualElements[m_shown[shown]];
        var element = item.element!;
        element.SetActive(false);
        // Whoever looks for the item by its name finds the object that stands for it next.
        element.Name = "";
        children.Remove(element.GetComponent<Widget>()!);
        m_pool.Enqueue(element);
        m_shown.RemoveAt(shown);
        item.element = null;
    }

    /// <summary>
    /// Must run before the array of items is replaced: m_shown points into the old one, and
    /// placeholders are found only through it.
    /// </summary>
    void TakeBackAll()
    {
        for (var i = m_shown.Count - 1; i >= 0; i--)
            TakeBack(i);
        for (var i = 0; i < totalCount; i++)
            FreePlaceholder(ref m_allVirtualElements[i]);
    }

    /// <summary>Makes as many objects as the window needs and destroys those that are too many.</summary>
    void FitPool()
    {
        // Destroys waiting objects only, not those in sight: with 15 needed, 12 shown and 5
        // waiting, 2 go.
        while (m_pool.Count > 0 && m_pool.Count + children.Count > viewObjectCount)
            m_pool.Dequeue().Discard();
        while (m_pool.Count + children.Count < viewObjectCount)
        {
            var made = m_element!.Build(gameObject);
            made.SetActive(false);
            made.LocalScale = new(m_scale);
            m_pool.Enqueue(made);
        }
    }

    void AddPlaceholders(IndexRange columns, IndexRange rows)
    {
        for (var i = 0; i < totalCount; i++)
        {
            if (m_allVirtualElements[i].element is not null || columns.Contains(i % m_table.Columns) && rows.Contains(i / m_table.Columns))
                continue;
            var made = UIObjectPool.instance.Allocate(gameObject, "ScrollListPlaceholder" + gameObject.Name, Vector3.Zero,
                Quaternion.Identity, () => new GameObject("", gameObject))!;
            var widget = made.GetOrAdd<Widget>();
            (widget.Width, widget.Height) = (m_element!.Width, m_element.Height);
            Place(made, i);
            (m_allVirtualElements[i].element, m_allVirtualElements[i].isPlaceholder) = (made, true);
            // The flag has to be set by now, since the callback is told from it that this is a
            // placeholder.
            Fill(i);
        }
    }

    /// <summary>
    /// Does nothing for an empty entry or a real object, so callers needn't check first.
    /// </summary>
    static void FreePlaceholder(ref VirtualElement item)
    {
        if (item is not { isPlaceholder: true, element: { } placeholder })
            return;
        UIObjectPool.instance.Free(placeholder);
        (item.element, item.isPlaceholder) = (null, false);
    }

    void Place(GameObject at, int index)
    {
        // It may still be on its way as another item, after one was removed.
        if (at.GetComponent<TweenPosition>() is { } move)
            move.Enabled = false;
        at.LocalPosition = m_allVirtualElements[index].localPosition;
        at.Name = $"{index}";
    }
}

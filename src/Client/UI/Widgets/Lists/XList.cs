using System.Collections;

namespace Crownmere;

/// <summary>
/// Shows any number of equal elements as a table. Ask for a number with <see cref="Resize"/>, then fill each element:
/// <c>list[i].gameObject</c>, or do both with <see cref="XListEx.Fill"/>. For thousands of rows there is XScrollList.
/// </summary>
public partial class XList : Component, IEnumerable<Widget>
{
    public enum DIR { Vertical, Horizontal }

    public enum AUTO_SCROLL_MODE { NONE, FIRST, LAST }

    /// <summary>Which end comes into sight when the number of elements changes.</summary>
    public AUTO_SCROLL_MODE m_scrollMode;

    /// <summary>What the elements are made from.</summary>
    public Template? m_element;

    /// <summary>Where the table lies in the list's rectangle.</summary>
    public Pivot m_align;

    /// <summary>Columns of a vertical list, rows of a horizontal one; 0 puts all elements in one row.</summary>
    public int m_columns;

    public int m_initCount;

    public int x_padding, y_padding;

    /// <summary>The list's widget takes the size of the table.</summary>
    public bool m_autoAdjustSize;

    public float m_scale = 1;

    public DIR m_dir;

    /// <summary>Each layout gives the elements' widgets depths in their order; or only their panels.</summary>
    public bool isAdjustDepth, isAdjustDepthOnlyPanel;

    public bool isAdjustWidget = true;

    List<Widget>? m_children;

    /// <summary>The elements in order.</summary>
    public List<Widget> children => m_children ??=
        [.. gameObject.Children.Select(static child => child.GetComponent<Widget>()).OfType<Widget>()];

    public int count => children.Count;

    public Widget this[int index] => children[index];

    public Widget? parentWidget => gameObject.GetComponentInParent<Widget>();

    public int Count() => children.Count;

    public IEnumerator<Widget> GetEnumerator() => children.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Adds or removes elements at the end until there are this many.</summary>
    public void Resize(int count)
    {
        if (count > children.Count)
            AddElement(count - children.Count);
        else
            RemoveElement(children.Count - count);
        ResetDrag();
    }

    public Widget? AddElement(bool layout)
    {
        var element = Create(m_element);
        if (element is not null && layout)
            Layout(isAdjustDepth);
        ResetDrag();
        return element;
    }

    public void AddElement(int count) => AddElements(m_element, count);

    public void RemoveElement(int count)
    {
        count = Math.Clamp(count, 0, children.Count);
        foreach (var element in children[^count..])
            element.gameObject.Discard();
        children.RemoveRange(children.Count - count, count);
        Layout(isAdjustDepth);
        UpdateScroll();
        // What is left comes back into sight.
        if (count > 0 && m_scrollMode == AUTO_SCROLL_MODE.NONE)
            gameObject.GetComponentInParent<ScrollView>()?.RestrictWithinBounds(true);
    }

    public void RemoveElementByGameObject(GameObject g)
    {
        TakeOut(g);
        Layout(isAdjustDepth);
        UpdateScroll();
    }

    public void Clear()
    {
        gameObject.DiscardChildren();
        children.Clear();
        ResetDrag();
    }

    /// <summary>Removes the first child of a name and all after it.</summary>
    public void ClearByListName(string name)
    {
        foreach (var child in gameObject.Children.SkipWhile(child => child.Name != name).ToArray())
            child.Discard();
        m_children = null;
    }

    /// <summary>Starts anew with <see cref="m_initCount"/> elements.</summary>
    public void Generate()
    {
        Clear();
        if (GetComponent<Widget>() is null)
            gameObject.AddComponent<Widget>();
        for (var i = 0; i < m_initCount; i++)
            Create(m_element);
        Layout(isAdjustDepth);
    }

    public virtual void Layout(bool isDepthRecursive) => Layout(isDepthRecursive, children, isAdjustDepthOnlyPanel);

    /// <summary>Follows the order in which the children stand now, for screens that moved them.</summary>
    public virtual void LayoutByTransfromIndex(bool isDepthRecursive) // sic
    {
        if (parentWidget is { } parent && UIGridEx.ShownChildren(parent.gameObject) is { Count: > 1 } shown)
            Layout(isDepthRecursive, shown, isAdjustDepthOnlyPanel);
    }

    protected void Layout(bool isDepthRecursive, IReadOnlyList<Widget> elements, bool onlyPanel)
    {
        if (isDepthRecursive)
            UIMgr.AdjustDepthRecursive(gameObject, isAdjustWidget);
        else if (onlyPanel)
            UIMgr.AdjustDepthRecursiveOnlyPanel(gameObject);
        var columns = m_dir == DIR.Vertical || m_columns == 0 ? m_columns : (elements.Count + m_columns - 1) / m_columns;
        UIGridEx.TableLayout(parentWidget, elements, columns, x_padding, y_padding, m_align, m_autoAdjustSize);
    }

    /// <summary>Makes an element; none when the template has no widget on its own object.</summary>
    protected Widget? Create(Template? template, bool activate = true, string prefix = "")
    {
        // The list looks for its elements when it is first asked for them, and must not find this one.
        var all = children;
        var made = template?.Build(gameObject);
        if (made?.GetComponent<Widget>() is not { } element)
        {
            made?.Discard();
            return null;
        }
        if (activate)
            made.SetActive(true);
        made.LocalScale = new(m_scale);
        made.Name = prefix + all.Count;
        all.Add(element);
        return element;
    }

    protected void AddElements(Template? template, int count, bool activate = true)
    {
        for (var i = 0; i < count; i++)
            Create(template, activate);
        Layout(isAdjustDepth);
        UpdateScroll();
    }

    void TakeOut(GameObject g)
    {
        children.RemoveAll(element => element.gameObject == g);
        g.Discard();
    }
}

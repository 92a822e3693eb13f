namespace Crownmere;

/// <summary>
/// Places the widgets of a container as a table whose columns and rows are as large as their largest members. It lays out only
/// when asked: after showing, hiding or adding children.
/// </summary>
public partial class UIGridEx : Component
{
    /// <summary>Measures children by all that they show, not by their own rectangle.</summary>
    public bool isCalcChildrenRealSize;

    /// <summary>Where the table lies in the container.</summary>
    public Pivot m_align = Pivot.Center;

    public int x_padding = 25, y_padding = 25;

    /// <summary>0 puts all children in one row.</summary>
    public int m_columns;

    public virtual void Reposition() => Lay(false);

    public void ResetPosition() => Lay(false);

    public void ResetPositionAndAdjustParentSize() => Lay(true);

    /// <summary>The rectangle round a widget and all that lies below it, in the space of its parent.</summary>
    public static Bounds GetChildBounds(Widget widget) =>
        Widget.Surround(widget.gameObject.Parent ?? widget.gameObject, widget.gameObject);

    /// <summary>The shown children that carry a widget themselves; others take no cell.</summary>
    internal static List<Widget> ShownChildren(GameObject container)
    {
        var shown = new List<Widget>();
        foreach (var child in container.Children)
        {
            if (child.ActiveSelf && child.GetComponent<Widget>() is { } widget)
                shown.Add(widget);
        }
        return shown;
    }

    void Lay(bool adjustParentSize) => TableLayout(GetComponent<Widget>(), ShownChildren(gameObject), m_columns, x_padding, y_padding,
        m_align, adjustParentSize, isCalcChildrenRealSize);
}

namespace Crownmere;

/// <summary>Fits windows and rows to what they hold.</summary>
public static class WindowEx
{
    /// <summary>
    /// Makes a window as high as the content of one of its scroll views wants, but not higher than it was drawn. What lies between
    /// the two says in the layout how it stretches.
    /// </summary>
    /// <param name="least">The smallest height of the view.</param>
    public static void FitTo(this GameObject window, ScrollView view, int content, int least = 0)
    {
        var frame = window.GetComponent<Widget>()!;
        var most = window.GetOrAdd<DrawnHeight>().Of(frame);
        frame.Height = Math.Min(most, frame.Height + Math.Max(content, least) - (int)view.Panel.Height);
        foreach (var box in window.GetComponentsInChildren<Box>())
            box.UpdateAnchors();
        view.ResetPosition();
    }

    /// <summary>Puts the shown parts of a row side by side, for rows whose texts code sets.</summary>
    public static void LayRow(this GameObject row, Pivot align = Pivot.Center, int gap = 8) =>
        UIGridEx.RowLayout(row.GetComponent<Widget>(), UIGridEx.ShownChildren(row), true, gap, 0, align, false);

    /// <summary>Remembers how high a window is in its layout.</summary>
    sealed class DrawnHeight : Component
    {
        int? m_height;

        public int Of(Widget frame) => m_height ??= frame.Height;
    }
}

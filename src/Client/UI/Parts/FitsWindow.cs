namespace Crownmere;

/// <summary>
/// On a list, or on a text that scrolls: makes its window as high as that wants, but not higher than it was drawn. In a window with
/// tabs each page has one.
/// </summary>
public sealed class FitsWindow : Component
{
    /// <summary>The height without rows, when the list says why it is empty.</summary>
    public int Least = EmptyState.Room + 20;

    /// <summary>So that no bar appears, and the last row keeps clear of the soft edge.</summary>
    const int Air = 8;

    float m_content = -1;
    bool m_isLoose;

    /// <summary>The window may have followed another page since.</summary>
    protected override void OnEnable() => m_content = -1;

    protected override void LateUpdate()
    {
        var view = gameObject.GetComponentInChildren<ScrollView>();
        var longList = gameObject.GetComponentInChildren<XScrollList>();
        var rows = longList?.gameObject ?? gameObject.GetComponentInChildren<XList>()?.gameObject ?? view?.gameObject;
        if (rows is null || gameObject.GetComponentInParent<XUI>()?.topFrame is not { } window)
            return;
        // A long list has objects only for what is in sight.
        var content = longList is null ? HeightOf(rows) : longList.totalCount == 0 ? 0 : rows.GetComponent<Widget>()!.Height;
        if (content == m_content)
            return;
        m_content = content;
        // Hidden pages too, while all of them have the height that they were drawn with.
        foreach (var page in window.GetComponentsInChildren<FitsWindow>(true))
            page.Loosen(window);
        var height = content == 0 ? Least : (int)content + Air;
        if (view is null)
        {
            window.FitTo(GetComponent<Box>()!, height);
            rows.GetComponent<XList>()!.Layout(false);
        }
        else
            window.FitTo(view, height);
    }

    static float HeightOf(GameObject rows)
    {
        var (lowest, highest) = (0f, 0f);
        // Runs in each frame, so it makes no enumerator.
        for (var i = 0; i < rows.Children.Count; i++)
        {
            if (!rows.Children[i].ActiveSelf)
                continue;
            var (low, high) = PlaceOf(rows.Children[i]);
            (lowest, highest) = highest == lowest ? (low, high) : (Math.Min(lowest, low), Math.Max(highest, high));
        }
        return highest - lowest;
    }

    /// <summary>
    /// Lets all that the list lies in grow with the window. What stands above it keeps to the upper edge, what stands below to the
    /// lower one.
    /// </summary>
    void Loosen(GameObject window)
    {
        if (m_isLoose)
            return;
        m_isLoose = true;
        var part = gameObject.GetComponentInChildren<ScrollView>(true)?.gameObject ?? gameObject;
        for (; part != window && part.Parent is { } frame; part = frame)
        {
            var (low, high) = PlaceOf(part);
            foreach (var child in frame.Children)
            {
                if (child.GetComponent<Box>() is not { } box || box.BottomAnchor.Target.IsAlive() || box.TopAnchor.Target.IsAlive())
                    continue;
                var (bottom, top) = PlaceOf(child);
                Tie(box, frame, bottom, top, toBottom: bottom < high, toTop: top > low);
            }
        }
    }

    static (float Low, float High) PlaceOf(GameObject part)
    {
        var ((low, high), y) = (SidesOf(part), part.LocalPosition.Y);
        return (low + y, high + y);
    }

    static (float Low, float High) SidesOf(GameObject part) =>
        part.GetComponent<Box>()?.Sides is { } sides ? (sides.Bottom, sides.Top) : default;

    static void Tie(Box box, GameObject frame, float bottom, float top, bool toBottom, bool toTop)
    {
        var (low, high) = SidesOf(frame);
        box.BottomAnchor.Set(frame, toBottom ? 0 : 1, (int)(bottom - (toBottom ? low : high)));
        box.TopAnchor.Set(frame, toTop ? 1 : 0, (int)(top - (toTop ? high : low)));
        box.UpdateAnchors();
    }
}

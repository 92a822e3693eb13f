namespace Crownmere;

/// <summary>
/// On a list, or on a text that scrolls: makes its window as high as that wants, but not higher than it was drawn. In a window with
/// tabs each page has one. A page without a list says itself how high it wants to be.
/// </summary>
public sealed class FitsWindow : Component
{
    /// <summary>The height without rows, when the list says why it is empty.</summary>
    public int Least = EmptyState.Room + 20;

    /// <summary>What a page without a list wants, such as one that says only that something begins later.</summary>
    public int Room;

    /// <summary>The window that has added this by itself, for as long as no screen decides.</summary>
    internal Window? Frame;

    /// <summary>So that no bar appears, and the last row keeps clear of the soft edge.</summary>
    const int Air = 8;

    /// <summary>The first rows of a page come within so many seconds. Until then its window keeps its middle, later its top.</summary>
    internal const float Opening = 1;

    float m_content = -1;
    double m_opened;
    bool m_isLoose;

    /// <summary>The window may have followed another page since.</summary>
    protected override void OnEnable() => (m_content, m_opened) = (-1, Time.Now);

    protected override void LateUpdate()
    {
        if (Frame is { FitsList: false } or { HasOneList: false })
            return;
        if (Room > 0)
        {
            FitToRoom();
            return;
        }
        var view = gameObject.GetComponentInChildren<ScrollView>();
        var rows = view?.gameObject ?? gameObject.GetComponentInChildren<XList>()?.gameObject;
        if (rows is null || gameObject.GetComponentInParent<XUI>()?.topFrame is not { } window)
            return;
        var content = HeightOf(rows);
        if (content == m_content)
            return;
        // What comes while the player looks moves nothing from under his finger.
        var (isNew, keepsTop) = (m_content < 0, m_content > 0 && Time.Now > m_opened + Opening);
        m_content = content;
        LoosenAll(window);
        var height = content == 0 ? Least : (int)content + Air;
        if (view is null)
        {
            window.Fit(GetComponent<Box>()!, height, keepsTop);
            rows.GetComponent<XList>()!.Layout(false);
        }
        else
        {
            var before = window.GetComponent<Widget>()!.Height;
            window.Fit(view.Panel, height, keepsTop);
            LowerFrame(rows, (int)content);
            // Who has scrolled down a list that gains or loses a row stays there.
            if (isNew && Frame is null || window.GetComponent<Widget>()!.Height != before)
                view.ResetPosition();
            else
                view.RestrictWithinBounds(instant: true);
        }
    }

    void FitToRoom()
    {
        if (m_content == Room || gameObject.GetComponentInParent<XUI>()?.topFrame is not { } window)
            return;
        m_content = Room;
        LoosenAll(window);
        window.Fit(GetComponent<Box>()!, Room);
    }

    /// <summary>Hidden pages too, while all of them have the height that they were drawn with.</summary>
    static void LoosenAll(GameObject window)
    {
        foreach (var page in window.GetComponentsInChildren<FitsWindow>(true))
            page.Loosen(window);
    }

    /// <summary>A list is drawn as high as its view was. In a lower window that would be something to scroll to, and show a bar.</summary>
    static void LowerFrame(GameObject rows, int content)
    {
        if (rows.Children is not [{ } only] || only.GetComponent<XList>() is not { m_autoAdjustSize: false } list
            || only.GetComponent<Widget>() is not { } frame || frame.Height <= content)
            return;
        frame.Height = content;
        list.Layout(false);
    }

    static float HeightOf(GameObject content)
    {
        var (lowest, highest) = (float.PositiveInfinity, float.NegativeInfinity);
        Add(content, 0, ref lowest, ref highest);
        return Math.Max(0, highest - lowest);
    }

    /// <summary>Measures what lies in a frame. The frame of a list or of a grid may be higher than its elements.</summary>
    static void Add(GameObject frame, float at, ref float lowest, ref float highest)
    {
        var isList = frame.GetComponent<XList>() is not null;
        // Runs in each frame, so it makes no enumerator.
        for (var i = 0; i < frame.Children.Count; i++)
        {
            var child = frame.Children[i];
            // A long list is as high as all its rows, but has objects only for those in sight.
            if (!child.ActiveSelf || child.GetComponent<XScrollList>() is { totalCount: 0 })
                continue;
            // A chart is only a point, round which its parts stand.
            if (!isList && child.GetComponent<Widget>()?.GetType() == typeof(Widget))
                Add(child, at + child.LocalPosition.Y, ref lowest, ref highest);
            if (!isList && (child.GetComponent<XList>() is not null || child.GetComponent<UIGridEx>() is not null))
                continue;
            var (low, high) = PlaceOf(child);
            (lowest, highest) = (Math.Min(lowest, at + low), Math.Max(highest, at + high));
        }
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
            var middle = (low + high) / 2;
            foreach (var child in frame.Children)
            {
                if (child.GetComponent<Box>() is not { } box || box.BottomAnchor.Target.IsAlive() || box.TopAnchor.Target.IsAlive())
                    continue;
                var (bottom, top) = PlaceOf(child);
                Tie(box, frame, bottom, top, toBottom: bottom < middle, toTop: top > middle);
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

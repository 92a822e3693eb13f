using SkiaSharp;

namespace Crownmere;

/// <summary>Fits windows and rows to what they hold.</summary>
public static class WindowEx
{
    /// <summary>A window grows so far beyond its drawn height rather than cut off its last row.</summary>
    const int Spare = 64;

    /// <summary>So much of the screen's height stays free for the title of a grown window, which stands out above it.</summary>
    const int Rim = 34;

    /// <summary>
    /// Makes a window as high as the content of one of its scroll views wants, but not higher than it was drawn. What lies between
    /// the two says in the layout how it stretches.
    /// </summary>
    /// <param name="least">The smallest height of the view.</param>
    public static void FitTo(this GameObject window, ScrollView view, int content, int least = 0)
    {
        window.FitTo(view.Panel, Math.Max(content, least));
        view.ResetPosition();
    }

    /// <summary>
    /// Makes a window as high as a part of it wants that doesn't scroll. A window with tabs only grows while it is open, so that they don't
    /// jump about.
    /// </summary>
    public static void FitTo(this GameObject window, Box part, int content)
    {
        // The screen knows better from now on.
        if (window.GetComponent<Window>() is { } itself)
            itself.FitsList = false;
        window.Fit(part, content, window.GetOrAdd<DrawnPlace>().HasStoodOpen);
    }

    /// <param name="keepsTop">What the player is about to tap stays where it is. Otherwise the window keeps its middle.</param>
    internal static void Fit(this GameObject window, Box part, int content, bool keepsTop = false)
    {
        var frame = window.GetComponent<Widget>()!;
        var (drawn, before) = (window.GetOrAdd<DrawnPlace>(), frame.Height);
        var most = drawn.Keep(frame, frame.Height);
        // Measured in the full window, since the part may have had no room at all in a lower one.
        frame.Height = most;
        window.UpdateAnchors();
        var (_, bottom, _, top) = part.Sides;
        var least = window.GetComponentInChildren<UIToggleEx>() is null ? 0 : drawn.Reached;
        var wanted = most + content - (int)(top - bottom);
        var highest = Math.Max(most, Math.Min(most + Spare, (int)Desktop.Size.Y - Rim));
        frame.Height = drawn.Reached = Math.Max(least, wanted <= highest ? wanted : most);
        var (place, middle) = (window.LocalPosition, drawn.Keep(window, (int)window.LocalPosition.Y));
        var lowest = Math.Min(middle, (frame.Height + Rim - (int)Desktop.Size.Y) / 2);
        // A sheet that stands on the screen's lower edge grows and shrinks upwards.
        place.Y = keepsTop && frame.Pivot == Pivot.Center ? Math.Max(lowest, place.Y - (frame.Height - before) / 2) : middle;
        window.LocalPosition = place;
        window.UpdateAnchors();
    }

    /// <summary>
    /// Moves a question up when an answer that binds the player would lie under the finger that has asked for it. So a tap too many agrees
    /// to nothing, and the next one needn't wait.
    /// </summary>
    internal static void LeaveFinger(this GameObject window)
    {
        const int Gap = 30;
        var (finger, scale) = (Touches.Current.Window, window.LocalScale);
        // It still grows.
        window.LocalScale = Vector3.One;
        var answer = window.GetComponentsInChildren<Button>().Where(static button => LastClick.MustBeSeen(button.gameObject))
            .Select(static button => PlaceOf(button.gameObject))
            .FirstOrDefault(place => SKRect.Inflate(place, Gap, Gap).Contains(finger.X, finger.Y));
        var by = answer.Bottom + Gap - finger.Y;
        if (!answer.IsEmpty && PlaceOf(window).Top - by > Rim)
            window.GetOrAdd<DrawnPlace>().Rise(by);
        window.LocalScale = scale;
    }

    /// <summary>Gives a window back the height that it was drawn with.</summary>
    internal static void FitDrawn(this GameObject window)
    {
        var frame = window.GetComponent<Widget>()!;
        var drawn = window.GetOrAdd<DrawnPlace>();
        drawn.Reached = drawn.Keep(frame, frame.Height);
        if (frame.Height == drawn.Reached)
            return;
        frame.Height = drawn.Reached;
        window.UpdateAnchors();
    }

    /// <summary>Makes the window of a screen as high as its list wants.</summary>
    public static void FitToList(this XUI screen) =>
        screen.topFrame!.FitTo(screen.xWidget<ScrollView>("list"), screen.xWidget<XList>("list").GetComponent<Widget>()!.Height);

    /// <summary>Makes the window as high as a grid of choices wants, some of which are hidden, and moves these together.</summary>
    /// <param name="page">What the grid stands on.</param>
    public static void FitToChoices(this XUI screen, string page, string grid)
    {
        const int Row = 66, Margin = 28;
        var choices = screen.xWidget<UIGridEx>(grid);
        var rows = (UIGridEx.ShownChildren(choices.gameObject).Count + choices.m_columns - 1) / choices.m_columns;
        screen.topFrame!.FitTo(screen.xWidget<Widget>(page), rows * Row + Margin);
        choices.Reposition();
    }

    /// <summary>Lets a part reach down to the edge while nothing shows below it. Fit the window afterwards.</summary>
    public static void ShowFoot(this GameObject part, bool shown) => LeaveRoom(part, part.GetComponent<Box>()!.BottomAnchor, shown);

    /// <summary>Lets a part reach up to the edge while nothing shows above it.</summary>
    public static void ShowHead(this GameObject part, bool shown) => LeaveRoom(part, part.GetComponent<Box>()!.TopAnchor, shown);

    /// <summary>Lets a part begin higher than it was drawn, where something above it is hidden. Fit the window afterwards.</summary>
    public static void MoveHead(this GameObject part, int higher)
    {
        var edge = part.GetComponent<Box>()!.TopAnchor;
        edge.Absolute = part.GetOrAdd<DrawnPlace>().Keep(edge, edge.Absolute) + higher;
        part.UpdateAnchors();
    }

    /// <summary>Puts the shown parts of a row side by side, for rows whose texts code sets.</summary>
    public static void LayRow(this GameObject row, Pivot align = Pivot.Center, int gap = 8) =>
        UIGridEx.RowLayout(row.GetComponent<Widget>(), UIGridEx.ShownChildren(row), true, gap, 0, align, false);

    static void LeaveRoom(GameObject part, Anchor edge, bool shown)
    {
        var room = part.GetOrAdd<DrawnPlace>().Keep(edge, edge.Absolute);
        edge.Absolute = shown ? room : 0;
        part.UpdateAnchors();
    }

    /// <summary>In the window, in design units.</summary>
    static SKRect PlaceOf(GameObject part)
    {
        var corners = part.GetComponent<Box>()!.WorldCorners;
        var (upper, lower) = (Desktop.ToWindow(corners[1]), Desktop.ToWindow(corners[3]));
        return new(upper.X, upper.Y, lower.X, lower.Y);
    }

    static void UpdateAnchors(this GameObject window)
    {
        foreach (var box in window.GetComponentsInChildren<Box>())
            box.UpdateAnchors();
    }

    /// <summary>Remembers heights and edges of the layout that code changes.</summary>
    sealed class DrawnPlace : Component
    {
        readonly Dictionary<object, int> m_drawn = [];

        /// <summary>How high the window has become since it opened.</summary>
        public int Reached;

        double m_opened = double.PositiveInfinity;

        /// <summary>Where the window stands when no finger is in its way.</summary>
        Vector3? m_usual;

        /// <summary>The player may be about to tap something in it.</summary>
        public bool HasStoodOpen => Time.Now > m_opened + FitsWindow.Opening;

        protected override void OnEnable() => m_opened = Time.Now;

        protected override void OnDisable()
        {
            (Reached, m_opened) = (0, double.PositiveInfinity);
            gameObject.LocalPosition = m_usual ?? gameObject.LocalPosition;
            m_usual = null;
        }

        public void Rise(float by)
        {
            m_usual ??= gameObject.LocalPosition;
            gameObject.LocalPosition += new Vector3(0, by, 0);
        }

        public int Keep(object what, int place)
        {
            m_drawn.TryAdd(what, place);
            return m_drawn[what];
        }
    }
}

namespace Crownmere;

/// <summary>
/// Turns a list in a scroll view into pages: after each drag the nearest element springs to the middle. Buttons turn the pages with
/// <see cref="CenterNext"/> and <see cref="CenterPre"/>, wheel and arrow keys by themselves; the screen hears of each turn through
/// <see cref="SetListener"/>.
/// </summary>
public sealed class UICenterXListOnScrollView : Component
{
    /// <summary>How far a throw goes on, in design frames of its speed at release.</summary>
    const float ThrowLength = 11;

    public float springStrength = 8;

    /// <summary>A drag that is longer than this turns the page even if it ends nearer to the old one.</summary>
    public float nextPageThreshold = 200;

    /// <summary>Runs when a page has come to rest.</summary>
    public Action? onFinished;

    public Action<GameObject, int, int>? onCenter;

    /// <summary>Centres the middle of an element, wherever its pivot lies.</summary>
    public bool ignoreChildPivotOffset = true;

    public XScrollViewPoint? scPointList;

    ScrollView? m_view;
    XList? m_list;

    public int pageIndex { get; private set; }

    public int pageCount { get; private set; }

    public GameObject? centeredObject { get; private set; }

    protected override void OnEnable()
    {
        m_view = gameObject.GetComponentInParent<ScrollView>();
        if (m_view is null)
            GlobalManager.Log($"{nameof(UICenterXListOnScrollView)} requires {nameof(ScrollView)} on a parent object in order to work");
        else
            (m_view.OnDragFinished, m_view.OnTurn) = (OnDragFinished, way => TurnTo(pageIndex + way));
    }

    protected override void OnDisable()
    {
        if (m_view.IsAlive())
            (m_view.OnDragFinished, m_view.OnTurn) = (null, null);
    }

    /// <summary>Sets what hears the centred element, the number of pages and the page's index.</summary>
    public void SetListener(Action<GameObject, int, int>? cb) => onCenter = cb;

    /// <summary>Begins with a page, unless the player has turned to another one; with -1 goes to the one nearest to the middle.</summary>
    public void Recenter(int pageIdx = -1, bool instant = false)
    {
        if (!m_view.IsAlive() || Pages() is not { Count: > 0 } pages)
            return;
        var thrown = m_view.CurrentMomentum * ThrowLength;
        m_view.CurrentMomentum = default;
        if (pageIdx != -1)
        {
            CenterPageIndex(m_view.IsBrowsed ? Math.Min(pageIndex, pages.Count - 1) : pageIdx, instant);
            return;
        }
        var middle = Middle - thrown;
        var nearest = pages.MinBy(page => Vector3.DistanceSquared(PlaceOf(page), middle))!;
        var index = pages.IndexOf(nearest);
        if (nearest.gameObject == centeredObject && nextPageThreshold > 0)
            index = Math.Clamp(index + Turn(), 0, pages.Count - 1);
        Center(pages, index, false);
    }

    /// <summary>Goes to the page that an element is.</summary>
    public void CenterOn(GameObject target, bool instant = false) =>
        CenterPageIndex(Pages()?.FindIndex(page => page.gameObject == target) ?? -1, instant);

    public void CenterPageIndex(int idx, bool instant = false)
    {
        if (m_view.IsAlive() && Pages() is { } pages && idx >= 0 && idx < pages.Count)
            Center(pages, idx, instant);
    }

    public void CenterNext() => TurnTo(pageIndex + 1);

    public void CenterPre() => TurnTo(pageIndex - 1);

    /// <summary>The player turns to a page with a button.</summary>
    public void TurnTo(int page, bool instant = false)
    {
        m_view.Alive()?.Browse();
        CenterPageIndex(page, instant);
    }

    /// <summary>Goes at once to a page that wasn't there before, or that now stands elsewhere.</summary>
    public void BeginAt(int page)
    {
        m_view.Alive()?.Begin();
        Recenter(page, instant: true);
    }

    void OnDragFinished() => Recenter();

    /// <summary>The middle of the window, in the space of the scrolled content.</summary>
    Vector3 Middle
    {
        get
        {
            var clip = m_view!.Panel.FinalClipRegion;
            return new(clip.X, clip.Y, 0);
        }
    }

    List<Widget>? Pages()
    {
        m_list = m_list.Alive() ?? gameObject.FindComponent<XList>();
        return m_list?.children.FindAll(static page => page.gameObject.ActiveSelf);
    }

    Vector3 PlaceOf(Widget page)
    {
        var corners = page.WorldCorners;
        return m_view!.gameObject.ToLocal(ignoreChildPivotOffset ? (corners[0] + corners[2]) / 2 : page.gameObject.Position);
    }

    /// <summary>Which way a long drag turns the page: -1, 0 or 1.</summary>
    int Turn()
    {
        var drag = Touches.Current.TotalDelta;
        var way = m_view!.CanMoveHorizontally ? drag.X : -drag.Y;
        return way > nextPageThreshold ? -1 : way < -nextPageThreshold ? 1 : 0;
    }

    void Center(List<Widget> pages, int index, bool instant)
    {
        (centeredObject, pageIndex, pageCount) = (pages[index].gameObject, index, pages.Count);
        var by = Middle - PlaceOf(pages[index]);
        var place = m_view!.gameObject.LocalPosition
            + new Vector3(m_view.CanMoveHorizontally ? by.X : 0, m_view.CanMoveVertically ? by.Y : 0, 0);
        if (instant)
        {
            m_view.GetComponent<SpringMove>()?.Stop();
            m_view.MoveTo(place);
        }
        else
        {
            SpringMove.Begin(m_view.gameObject, place, springStrength).OnFinished = onFinished;
        }
        onCenter?.Invoke(centeredObject, pageCount, pageIndex);
        scPointList?.UpdatePointList(pageCount, pageIndex);
    }
}

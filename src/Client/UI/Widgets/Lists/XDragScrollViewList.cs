namespace Crownmere;

/// <summary>An area over two scroll views, one inside the other: each step of a drag moves the one that goes its way.</summary>
public sealed class XDragScrollViewList : Component, ITouched
{
    public ScrollView? m_XScrollView, m_YScrollView;

    /// <summary>While one view is pulled beyond its end, the other one rests.</summary>
    public bool OutOfBounds = true;

    public bool dontScrollWhenMultiTouch;

    IEnumerable<ScrollView> Views => new[] { m_XScrollView.Alive(), m_YScrollView.Alive() }.OfType<ScrollView>();

    protected override void Start()
    {
        foreach (var view in Views)
            view.isRecivePressedEventInScroll = false;
    }

    public void OnPress(bool down)
    {
        foreach (var view in Views)
            view.Press(down);
    }

    public void OnDrag(Vector2 delta)
    {
        var across = Math.Abs(delta.X) >= Math.Abs(delta.Y);
        var (view, other) = across ? (m_XScrollView, m_YScrollView) : (m_YScrollView, m_XScrollView);
        if (view.IsAlive() && !(OutOfBounds && other.Alive()?.IsPulledOut == true) && !(dontScrollWhenMultiTouch && Touches.Count > 1))
            view.Drag(delta);
    }

    public void OnWheel(float delta)
    {
        foreach (var view in Views)
            view.Scroll(delta);
    }
}

/*
 * Each frame LateUpdate checks whether the view has moved or its measurements are old, and only
 * then works out the thumb's size and place from the content's bounds and the clip window. The way
 * it stores there is what OnDrag uses to turn movement of the thumb into movement of the list.
 * OnPress stops a running spring first, so that it doesn't move the list against the drag.
 */
namespace Crownmere;

/// <summary>Shows how much of a scrolled list is in sight, and where, unless everything fits. Dragging it moves the list.</summary>
public sealed class XScrollBar : Component, ITouched
{
    const int ShortestThumb = 36;

    /// <summary>Seconds after which content that grew is noticed.</summary>
    const float MeasureInterval = 0.25f;

    public ScrollView? view;

    public Widget? thumb;

    Vector3 m_place;
    double m_measured = -1;

    /// <summary>How far the content can move.</summary>
    float m_way;

    protected override void LateUpdate()
    {
        if (!view.IsAlive() || !thumb.IsAlive())
            return;
        view.HasOwnBar = true;
        var isOld = Time.RealNow >= m_measured + MeasureInterval;
        if (m_place == view.gameObject.LocalPosition && !isOld)
            return;
        m_place = view.gameObject.LocalPosition;
        if (isOld)
        {
            view.InvalidateBounds();
            m_measured = Time.RealNow;
        }
        var bounds = view.Bounds;
        var clip = view.Panel.FinalClipRegion;
        var track = GetComponent<Widget>()!;
        m_way = bounds.Size.Y - clip.W;
        // Hidden by alpha only: the object stays active, so LateUpdate goes on and can show the
        // bar again.
        track.Alpha = view.NeedsBar ? 1 : 0;
        if (m_way <= 1)
            return;
        thumb.Height = Math.Max(ShortestThumb, (int)(track.Height * clip.W / bounds.Size.Y));
        // 0 at the top, 1 at the end. With content 1000, window 250 and track 200, the way is 750,
        // the thumb 50 high, and its Y runs from 75 to -75.
        var share = Math.Clamp((bounds.Max.Y - clip.Y - clip.W / 2) / m_way, 0, 1);
        thumb.gameObject.LocalPosition = new(0, (track.Height - thumb.Height) * (0.5f - share), 0);
    }

    public void OnPress(bool down)
    {
        if (down)
            view?.GetComponent<SpringMove>()?.Stop();
    }

    public void OnDrag(Vector2 delta)
    {
        if (!view.IsAlive() || !thumb.IsAlive() || GetComponent<Widget>() is not { } track)
            return;
        view.Browse();
        // The thumb's free travel stands for the whole way: 150 units for 750 move the list 5 per
        // unit, against the drag. Math.Max avoids a division by zero when the thumb fills the
        // track.
        view.MoveRelative(new(0, -delta.Y * m_way / Math.Max(1, track.Height - thumb.Height), 0));
        view.RestrictWithinBounds(true);
    }
}

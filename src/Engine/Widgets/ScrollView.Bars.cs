/*
 * Converts between the content's position and the sliders' values, in both directions. UpdateBars
 * sets m_barsMoving while it writes, so that a change it causes itself doesn't come back through
 * FromBars and move the content.
 */
namespace Crownmere.Engine;

/// <remarks>Scroll bars: they follow the content, and the content follows them.</remarks>
public partial class ScrollView
{
    bool m_barsMoving;

    public Slider? HorizontalBar { get; set; }

    public Slider? VerticalBar { get; set; }

    void WireBars()
    {
        if (VerticalBar.IsAlive()) VerticalBar.OnChange.Add(_ => FromBars());
        if (HorizontalBar.IsAlive()) HorizontalBar.OnChange.Add(_ => FromBars());
    }

    void UpdateBars()
    {
        if (VerticalBar is null && HorizontalBar is null) return;
        m_barsMoving = true;
        var (clip, bounds) = (Inner(), Bounds);
        // 1 is the top: with 300 units hidden and 100 of them above the view, the value is 0.67.
        // The lower limit of 1 avoids dividing by zero when everything fits.
        if (VerticalBar.IsAlive())
            VerticalBar.Value = 1 - (bounds.Max.Y - clip.Top) / Math.Max(1, bounds.Size.Y - (clip.Top - clip.Bottom));
        if (HorizontalBar.IsAlive())
            HorizontalBar.Value = (clip.Left - bounds.Min.X) / Math.Max(1, bounds.Size.X - (clip.Right - clip.Left));
        m_barsMoving = false;
    }

    void FromBars()
    {
        if (m_barsMoving) return;
        InvalidateBounds();
        var (clip, bounds) = (Inner(), Bounds);
        var by = Vector2.Zero;
        // Solves the formula of UpdateBars for the distance; content that fits has nothing hidden
        // and goes to the view's top.
        if (VerticalBar.IsAlive())
            by.Y = clip.Top + (1 - VerticalBar.Value) * Math.Max(0, bounds.Size.Y - (clip.Top - clip.Bottom)) - bounds.Max.Y;
        if (HorizontalBar.IsAlive())
            by.X = clip.Left - HorizontalBar.Value * Math.Max(0, bounds.Size.X - (clip.Right - clip.Left)) - bounds.Min.X;
        MoveRelative(new(by, 0));
    }
}

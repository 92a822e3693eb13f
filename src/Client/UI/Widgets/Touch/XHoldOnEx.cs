namespace Crownmere;

/// <summary>
/// Repeats a screen's action at a steady pace while something is held, and reports the count at the end: once, whether the player lets go,
/// the button goes or a window covers it, or the screen ends it with <see cref="SetEnd"/>.
/// </summary>
public sealed class XHoldOnEx : XSmartBehaviour
{
    const float Fastest = 0.1f;

    XUIEventCallback? m_cb, m_end_cb;
    float m_left, m_every;
    int m_times;
    bool m_isHolding;

    protected override void OnDisable()
    {
        SetEnd();
        base.OnDisable();
    }

    /// <summary>
    /// To be called with each press and release. Calls back after <paramref name="star_time"/> seconds, then every
    /// <paramref name="once_time"/>; "times" counts the calls. The end callback gets the number that the next call would have had.
    /// </summary>
    public void SetHoldOnListener(bool pressed, float star_time, float once_time, XUIEventCallback? cb, XUIEventCallback? end_cb) // sic
    {
        if (!pressed)
        {
            SetEnd();
            return;
        }
        if (m_isHolding)
            return;
        m_cb = cb ?? throw new ArgumentNullException(nameof(cb), "m_cb == null");
        m_end_cb = end_cb;
        (m_left, m_every, m_times, m_isHolding) = (star_time, Math.Max(once_time, Fastest), 1, true);
        m_waitInterval = Time.FixedStep;
        StartSmartUpdate();
    }

    public override void SmartUpdate()
    {
        if (IsCovered)
            SetEnd();
        else if ((m_left -= Time.FixedStep) <= 0)
        {
            m_left += m_every;
            m_cb!.Callback(JsonTree.Create("times", m_times++));
        }
    }

    public void SetEnd()
    {
        var (wasHolding, times) = (m_isHolding, m_times);
        // Who isn't told of the end has done all by then, and letting go is no further tap.
        if (wasHolding && times > 1 && m_end_cb is null)
            Touches.Current.MayClick = false;
        DisableHoldOn();
        if (wasHolding)
            m_end_cb?.Callback(JsonTree.Create("times", times));
    }

    /// <summary>Ends the repeating without a report.</summary>
    public void DisableHoldOn()
    {
        m_isHolding = false;
        StopSmartUpdate();
    }

    bool IsCovered => gameObject.GetComponent<Widget>() is { } button
        && Touches.Under(Desktop.ToWindow(button.WorldCenter))?.GetComponentInParent<XUI>() is { HasShade: true } over
        && over != gameObject.GetComponentInParent<XUI>();
}

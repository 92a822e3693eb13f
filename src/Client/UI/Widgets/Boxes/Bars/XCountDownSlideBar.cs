namespace Crownmere;

/// <summary>A bar that empties while time runs out, or fills while it passes.</summary>
public sealed class XCountDownSlideBar : TimerBar
{
    public void StartCountDown(int seconds, bool isCountDown = true)
    {
        var (from, to) = isCountDown ? (1f, 0f) : (0f, 1f);
        if (seconds >= 1)
        {
            Run(from, to, seconds);
            return;
        }
        SetSlideValue(to);
        m_state = STATE.STOP_SLIDE;
    }

    /// <summary>Starts in the middle of a time that has so many seconds left.</summary>
    public void StartCountDown(int seconds, int totalSeconds, bool isCountDown) => RunOn(seconds, totalSeconds, isCountDown);
}

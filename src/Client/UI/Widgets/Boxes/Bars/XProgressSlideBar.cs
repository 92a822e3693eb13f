namespace Crownmere;

/// <summary>
/// The bar of work that takes time: <c>bar.StartProgress(secondsLeft, secondsInAll, false)</c> fills up until it is done.
/// </summary>
public sealed class XProgressSlideBar : TimerBar
{
    StdCallbackFunc? m_secCb;
    int m_lastSeconds;

    /// <summary>Fills the bar, or empties it when it doesn't count down.</summary>
    public void StartProgress(int seconds, bool isCountDown = true)
    {
        var (from, to) = isCountDown ? (0f, 1f) : (1f, 0f);
        if (seconds >= 1)
        {
            Run(from, to, seconds);
            return;
        }
        SetSlideValue(from);
        m_state = STATE.STOP_SLIDE;
    }

    /// <summary>Starts where work stands that has so many seconds left: progress empties the bar, the other way fills it.</summary>
    public void StartProgress(int seconds, int totalSeconds, bool isProgress) => RunOn(seconds, totalSeconds, isProgress);

    public void Stop(bool needCb)
    {
        m_state = STATE.STOP_SLIDE;
        if (needCb)
            Finish();
    }

    public void Paused() => m_state = STATE.PAUSED_SLIDE;

    public void Play() => Go();

    /// <summary>Sets what runs when a run of another length than the one before begins.</summary>
    public void SecCallBack(StdCallbackFunc? cb) => m_secCb = cb;

    protected override void Slide()
    {
        if (m_secCb is { } announce && m_seconds > 0 && m_seconds != m_lastSeconds)
        {
            m_lastSeconds = m_seconds;
            announce();
        }
        base.Slide();
    }

    protected override void OnArrived()
    {
        Finish();
        m_secCb = null;
    }
}

namespace Crownmere;

/// <summary>Writes how far a bar has come, from the seconds that it shows and all of them.</summary>
public delegate string XProgressTextFormat(int cur, int max);

/// <summary>A bar that runs from one end to the other in a number of seconds, and can tell them and a percentage.</summary>
public abstract class TimerBar : SlideBar
{
    protected int m_seconds;

    GameObject? m_barInfo, m_percent;
    float m_speed = 1;
    double m_movedAt;
    StdCallbackFunc? m_cb;
    XProgressTextFormat? m_formatCb;

    public override void OnStart()
    {
        m_barInfo = Elements.Find(gameObject, "BarInfo");
        m_percent = Elements.Find(gameObject, "percent");
        m_barInfo?.SetActive(false);
        m_percent?.SetActive(true);
    }

    public void SetOnFinish(StdCallbackFunc? cb) => m_cb = cb;

    public void FormatBarInfoText(XProgressTextFormat? cb) => m_formatCb = cb;

    protected void Run(float from, float to, int seconds)
    {
        SetSlideValue(from);
        (m_targetValue, m_seconds) = (to, seconds);
        m_speed = seconds > 0 ? Math.Abs(to - from) / seconds : 0;
        Go();
    }

    /// <summary>Runs from now on, from where the bar stands.</summary>
    protected void Go() => (m_movedAt, m_state) = (Time.RealNow, STATE.START_SLIDE);

    /// <summary>Starts in the middle of a time that has so many seconds left; the bar shows them, or those that have passed.</summary>
    protected void RunOn(int seconds, int totalSeconds, bool showsLeft)
    {
        // Work that was made longer has more left than it took at first.
        var left = (float)seconds / Math.Max(1, Math.Max(seconds, totalSeconds));
        if (showsLeft)
            Run(left, 0, seconds);
        else
            Run(1 - left, 1, seconds);
    }

    protected void Finish() => m_cb?.Invoke();

    protected override void Slide()
    {
        // By the clock, like the countdown beside it: a bar that was hidden must not lag behind.
        var seconds = Time.RealNow - m_movedAt;
        m_movedAt += seconds;
        if (!Approach(m_speed * (float)seconds))
        {
            m_state = STATE.STOP_SLIDE;
            OnArrived();
            return;
        }
        var value = GetSlideValue();
        if (m_barInfo.Alive() is { Active: true } info)
        {
            var passed = (int)MathF.Round(value * m_seconds);
            info.FindComponent<Label>().SetText(m_formatCb?.Invoke(passed, m_seconds) ?? $"{passed}/{m_seconds}");
        }
        if (m_percent.Alive() is { Active: true } percent)
            percent.FindComponent<Label>().SetText($"{(int)(value * 100)}%");
    }

    protected virtual void OnArrived() => Finish();
}

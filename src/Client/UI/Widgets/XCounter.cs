namespace Crownmere;

/// <summary>Lets a large number on a label run from one value to another.</summary>
public sealed class XCounter : Component
{
    public enum STATE { IDLE, RUN, OVER }

    long m_initValue, m_targetValue, m_shown;
    float m_duration;
    double m_startTime;
    Label? m_label;

    public STATE m_state { get; private set; }

    /// <summary>The value that the label shows in the end.</summary>
    public long Target => m_targetValue;

    public string before_string { get; set; } = "";

    public string after_string { get; set; } = "";

    /// <summary>The key of a text that takes the number in the place of its {0}.</summary>
    public string format_string { get; set; } = "";

    protected override void Update()
    {
        if (m_state != STATE.RUN)
            return;
        var share = m_duration > 0 ? Math.Clamp((Time.Now - m_startTime) / m_duration, 0, 1) : 1;
        var now = m_initValue + (long)((m_targetValue - m_initValue) * share);
        if (share >= 1 || now >= m_targetValue)
            (now, m_state) = (m_targetValue, STATE.OVER);
        SetLabel(now);
    }

    /// <summary>Shows a value at once.</summary>
    public void SetTarget(long targetValue)
    {
        (m_targetValue, m_state) = (targetValue, STATE.IDLE);
        SetLabel(targetValue);
    }

    public void StartCount(long initValue, long targetValue, float duration) =>
        (m_initValue, m_targetValue, m_duration, m_startTime, m_state) = (initValue, targetValue, duration, Time.Now, STATE.RUN);

    /// <summary>Counts on from the number that the player sees.</summary>
    public void CountOn(long targetValue, float duration) => StartCount(m_shown, targetValue, duration);

    public void SetLabel(long now)
    {
        m_shown = now;
        var number = XUtil.ToFormatString(now, 1);
        (m_label.Alive() ?? (m_label = GetComponent<Label>())).SetText(format_string == ""
            ? before_string + number + after_string
            : Localization.Get(format_string, number));
    }

    /// <summary>Plays the object's scale tween while the number runs, then puts it back.</summary>
    public void StartTween(float gianScale = 1) // sic
    {
        if (GetComponent<TweenScale>() is not { } tween)
            return;
        tween.Duration = m_duration;
        tween.SetOnFinished(tween.ResetToBeginning);
        tween.ResetToBeginning();
        tween.PlayForward();
    }
}

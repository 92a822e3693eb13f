using System.Globalization;

namespace Crownmere;

/// <summary>A date on a label that moves on or back step by step until it reaches a target.</summary>
public sealed class XDate : SteppingLabel
{
    DateTime m_dateTime;
    DateTime? m_targetDate;
    string? m_infoMat;
    string m_timeFormat = "";
    float m_timeUnit = 1;
    bool m_increase = true;

    /// <param name="date">The first date to show.</param>
    /// <param name="targetDate">Ends the run; none lets it go on.</param>
    /// <param name="cb">Called after the end.</param>
    /// <param name="info_mat">Takes the date in the place of its {0}.</param>
    /// <param name="time_format">How the date is written.</param>
    /// <param name="time_unit">Seconds of each step.</param>
    public void StartDateTimeIncrease(DateTime date, DateTime? targetDate, StdCallbackFunc? cb, string? info_mat, string time_format,
        float time_unit) =>
        Begin(true, date, targetDate, cb, info_mat, time_format, time_unit);

    public void StartDateTimeDecrease(DateTime date, DateTime? targetDate, StdCallbackFunc? cb, string? info_mat, string time_format,
        float time_unit) =>
        Begin(false, date, targetDate, cb, info_mat, time_format, time_unit);

    public void SetLabelText(string dateStr) => GetComponent<Label>().SetText(dateStr);

    public void Stop() => End();

    protected override bool Step()
    {
        var isOver = m_targetDate is { } target && (m_increase ? m_dateTime >= target : m_dateTime <= target);
        m_dateTime = m_dateTime.AddSeconds(m_increase ? m_timeUnit : -m_timeUnit);
        return isOver;
    }

    protected override void Show()
    {
        var date = m_dateTime.ToString(m_timeFormat, CultureInfo.CurrentCulture);
        SetLabelText(string.IsNullOrEmpty(m_infoMat) ? date : NumberForms.Fill(m_infoMat, date));
    }

    void Begin(bool increase, DateTime date, DateTime? targetDate, StdCallbackFunc? cb, string? info_mat, string time_format,
        float time_unit)
    {
        (m_increase, m_dateTime, m_targetDate) = (increase, date, targetDate);
        (m_infoMat, m_timeFormat, m_timeUnit) = (info_mat, time_format, Math.Abs(time_unit));
        Begin(m_timeUnit, cb);
    }
}

/// <summary>A label with the time of day.</summary>
public sealed class XClockLabel : Component
{
    int m_shown = -1;

    protected override void Update()
    {
        var now = DeviceClock.Now;
        if (now.Second == m_shown)
            return;
        m_shown = now.Second;
        GetComponent<Label>().SetText($"{now.Hour:D2}:{now.Minute:D2}:{now.Second:D2}");
    }
}

namespace Crownmere;

/// <summary>
/// Tells how long an event is played, then how long its prizes wait, and at last that it is over. The layout is the part "time_info".
/// </summary>
public sealed class XTimeInfo : XUIBehaviour
{
    /// <summary>What lies beside the words.</summary>
    const int Icon = 38, Clock = 112, Gap = 8, Rim = 6;

    int m_endTime, m_prizeTime;
    StdCallbackFunc? m_cb, m_played;

    /// <param name="end_time">When play ends.</param>
    /// <param name="prize_time">When the prizes are gone too.</param>
    /// <param name="cb">Runs at that time.</param>
    /// <param name="played">Runs when play ends while prizes still wait.</param>
    public void StartCountdown(int end_time, int prize_time, StdCallbackFunc? cb = null, StdCallbackFunc? played = null)
    {
        (m_endTime, m_prizeTime, m_cb, m_played) = (end_time, prize_time, cb, played);
        UpdateCountdown();
    }

    void UpdateCountdown()
    {
        var (key, until) = Phase.Next(("personal_activity_3", m_endTime), ("activity_tips1", m_prizeTime));
        xSubObject("FinishTip").SetActive(key == "");
        xSubObject("Grid").SetActive(key != "");
        var clock = xWidget<XCountdown>("TimeLbl");
        clock.StopCountDown();
        if (key == "")
            return;
        xLabel("TimeTip").SetTextKey(key);
        clock.StartCountdown(until - Now, () =>
        {
            UpdateCountdown();
            (Now >= m_prizeTime ? m_cb : m_played)?.Invoke();
        }, false);
        xSubObject("Grid").LayRow(Pivot.Left);
        // No wider than its words, so that it hides little of the picture behind it.
        gameObject.GetComponent<Widget>()!.Width = Icon + xLabel("TimeTip").Width + Gap + Clock + Rim;
    }
}

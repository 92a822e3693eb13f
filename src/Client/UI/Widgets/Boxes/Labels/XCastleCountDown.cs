namespace Crownmere;

/// <summary>A countdown that also calls back every few seconds.</summary>
public sealed class XCastleCountDown : XCountdown
{
    StdCallbackFunc? m_updateCb;
    float m_interval = 2;
    int fixedCount;

    public void StartCountdownAndIntervalUpdate(int seconds, MODE mode, StdCallbackFunc? overCb,
        float IntervalTime, StdCallbackFunc updateCb)
    {
        (m_updateCb, m_interval) = (updateCb, IntervalTime);
        StartCountdown(seconds, mode, overCb);
    }

    public void StartCountdownAndIntervalUpdate(DateTime startTime, DateTime endTime, MODE mode, StdCallbackFunc? overCb,
        float IntervalTime, StdCallbackFunc updateCb)
    {
        (m_updateCb, m_interval) = (updateCb, IntervalTime);
        StartCountdown(startTime, endTime, mode, overCb);
    }

    protected override void OnSecond()
    {
        // Asked first, since the end of the countdown may start another one.
        if (++fixedCount >= m_interval)
        {
            fixedCount = 0;
            m_updateCb?.Invoke();
        }
        base.OnSecond();
    }
}

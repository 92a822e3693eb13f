using System.Numerics;

namespace Crownmere;

/// <summary>A number on a label that moves in steps and ends at its target; a tick later it calls back.</summary>
public abstract class SteppingNumber<T> : XUIBehaviour where T : INumber<T>
{
    public enum STATE { RUN, OVER, STOP }

    T totalValue = T.Zero, baseValue = T.Zero, targetValue = T.Zero;
    StdCallbackFunc? m_cb;
    double m_lastStep;

    public STATE m_state { get; private set; } = STATE.STOP;

    /// <summary>Steps down.</summary>
    public bool isReduce { get; set; }

    public void StopIncrease()
    {
        m_state = STATE.STOP;
        StopSmartUpdate();
    }

    public override void SmartUpdate()
    {
        if (m_state == STATE.OVER)
        {
            m_state = STATE.STOP;
            m_cb?.Invoke();
        }
        if (m_state != STATE.RUN)
            return;
        // After a pause it takes all steps that it has missed.
        do
        {
            m_lastStep += m_waitInterval;
            totalValue += isReduce ? -baseValue : baseValue;
            // The last step may be a shorter one: a wall of 6 that loses 17 has nothing left, not -11.
            if (isReduce ? targetValue >= totalValue : totalValue >= targetValue)
                (totalValue, m_state) = (targetValue, STATE.OVER);
        }
        while (m_state == STATE.RUN && m_waitInterval > 0 && Time.ExactRealNow - m_lastStep >= m_waitInterval);
        GetComponent<Label>().SetText(Write(totalValue));
    }

    protected void Begin(T curNum, T baseNum, T targetNum, StdCallbackFunc? cb, float waitInterval)
    {
        (totalValue, baseValue, targetValue, m_cb, m_state) = (curNum, baseNum, targetNum, cb, STATE.RUN);
        (m_waitInterval, m_lastStep) = (waitInterval, Time.ExactRealNow);
        GetComponent<Label>().SetText(Write(curNum));
        StartSmartUpdate();
    }

    protected abstract string Write(T value);
}

public sealed class XNumIncrease : SteppingNumber<int>
{
    public void StartIncrease(int curNum, int baseNum, int targetNum, StdCallbackFunc? cb, float waitInterval) =>
        Begin(curNum, baseNum, targetNum, cb, waitInterval);

    protected override string Write(int value) => XUtil.ToFormatString(value, 1);
}

/// <summary>The same for parts of numbers, shown as whole ones.</summary>
public sealed class XFloatIncrease : SteppingNumber<float>
{
    bool m_is_celing_or_floor; // sic

    /// <param name="is_celing_or_floor">Shows the next whole number above, else the one below.</param>
    public void StartIncrease(float curNum, float baseNum, float targetNum, StdCallbackFunc? cb, float waitInterval,
        bool is_celing_or_floor = true)
    {
        m_is_celing_or_floor = is_celing_or_floor;
        Begin(curNum, baseNum, targetNum, cb, waitInterval);
    }

    protected override string Write(float value) =>
        XUtil.ToFormatString((long)(m_is_celing_or_floor ? MathF.Ceiling(value) : MathF.Floor(value)), 1);
}

/// <summary>A counting label whose steps a feature decides: override <see cref="FrameBehaviour.SmartUpdate"/>.</summary>
public abstract class XNumIncreaseBase : XUIBehaviour
{
    public enum STATE { RUN, OVER, STOP }

    protected JsonTree? data;
    protected int curNum;
    protected StdCallbackFunc? m_cb;

    public STATE m_state { get; protected set; } = STATE.STOP;

    public virtual Label? m_label => GetComponent<Label>();

    public virtual bool isReduce { get; set; }

    public virtual void StartIncrease(JsonTree data, StdCallbackFunc? cb)
    {
        (this.data, m_cb, m_state) = (data, cb, STATE.RUN);
        m_waitInterval = 1;
        StartSmartUpdate();
    }

    public virtual void StopIncrease()
    {
        m_state = STATE.STOP;
        StopSmartUpdate();
    }
}

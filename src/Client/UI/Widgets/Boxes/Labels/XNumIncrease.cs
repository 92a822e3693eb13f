using System.Numerics;

namespace Crownmere;

/// <summary>A number on a label that moves in steps and ends at its target.</summary>
public abstract class SteppingNumber<T> : SteppingLabel where T : INumber<T>
{
    T totalValue = T.Zero, baseValue = T.Zero, targetValue = T.Zero;

    /// <summary>Steps down.</summary>
    public bool isReduce { get; set; }

    public void StopIncrease() => End();

    protected void Begin(T curNum, T baseNum, T targetNum, StdCallbackFunc? cb, float waitInterval)
    {
        (totalValue, baseValue, targetValue) = (curNum, baseNum, targetNum);
        Begin(waitInterval, cb);
    }

    protected override bool Step()
    {
        totalValue += isReduce ? -baseValue : baseValue;
        if (isReduce ? totalValue > targetValue : totalValue < targetValue)
            return false;
        // The last step may be a shorter one: a wall of 6 that loses 17 has nothing left, not -11.
        totalValue = targetValue;
        return true;
    }

    protected override void Show() => GetComponent<Label>().SetText(Write(totalValue));

    protected abstract string Write(T value);
}

public sealed class XNumIncrease : SteppingNumber<int>
{
    public void StartIncrease(int curNum, int baseNum, int targetNum, StdCallbackFunc? cb, float waitInterval) =>
        Begin(curNum, baseNum, targetNum, cb, waitInterval);

    protected override string Write(int value) => XUtil.ToFormatString(value, 1);
}

/// <summary>Counts up or down in parts of numbers, shown as whole ones.</summary>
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

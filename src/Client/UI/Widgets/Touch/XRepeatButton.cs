namespace Crownmere;

/// <summary>A button that repeats its action while it is held, ever faster.</summary>
public sealed class XRepeatButton : XUIBehaviour, ITouched
{
    const float FastestFactor = 9, FactorStep = 0.25f;

    public float m_interval = 0.2f;

    /// <inheritdoc/>
    public bool IsQuick => true;

    /// <summary>Seconds from the press to the first repeat.</summary>
    public float m_pressDelay = 0.8f;

    Action<int>? m_cb;
    float m_factor;
    double m_nextClickTime;
    int m_clickCount;

    public override void OnStart() => m_waitInterval = 0.02f;

    protected override void OnDisable()
    {
        CancelPress();
        base.OnDisable();
    }

    /// <summary>Sets what is repeated; it gets the number of repeats. Without it the button clicks again and again.</summary>
    public void SetListener(Action<int>? cb) => m_cb = cb;

    public void CancelPress() => StopSmartUpdate();

    public void OnPress(bool down)
    {
        // Whoever lets go after some repeats doesn't mean one more.
        if (!down && m_clickCount > 0)
            Touches.Current.MayClick = false;
        (m_factor, m_clickCount, m_nextClickTime) = (1, 0, Time.Now + m_pressDelay);
        if (down)
            StartSmartUpdate();
        else
            StopSmartUpdate();
    }

    public void OnDrag(Vector2 delta) => CancelPress();

    public override void SmartUpdate()
    {
        if (Time.Now < m_nextClickTime)
            return;
        m_nextClickTime = Time.Now;
        if (m_factor < FastestFactor)
        {
            m_factor += FactorStep;
            m_nextClickTime += MathF.Pow(m_interval, m_factor);
        }
        m_clickCount++;
        if (m_cb is not null)
            m_cb(m_clickCount);
        else
            Touches.Click(gameObject);
    }
}

namespace Crownmere;

/// <summary>
/// A label that counts seconds: <c>countdown.StartCountdown(seconds, Refresh)</c>. It follows the device's clock, so it is right
/// again after a pause. The end callback runs once; it may destroy the countdown or start it anew.
/// </summary>
public partial class XCountdown : XUIBehaviour
{
    public enum STATE { RUN, Timer, Special, SpecialTimer, OVER }

    const int FlashFrom = 5;
    const float FlashSeconds = 0.5f, FlashSteps = 6, BehindClock = 0.05f;

    protected STATE m_state = STATE.OVER;
    protected MODE m_mode;
    protected double m_lastCountdownTime;
    protected int m_remainingSeconds;
    protected bool m_increaseOrReduce;
    protected int m_maxSeconds;
    protected StdCallbackFunc? m_cb;

    Label? m_label;
    // None is the colour that the layout gave the label.
    Color? m_color, m_ownColor;
    StdCallbackFunc? m_timeCb;
    int m_timer, m_fixedCount, m_reduceTime;

    /// <summary>What the label was last given to say.</summary>
    string m_written = "";

    public int remainingSeconds => m_remainingSeconds;

    public Label? Label => m_label.Alive() ?? (m_label = GetComponent<Label>());

    /// <summary>A screen that writes something else in place of the time has no use for it any more.</summary>
    bool IsReplaced => Label is { } label && label.Text != m_written;

    /// <summary>The label pulses red during the last seconds.</summary>
    public bool flash { get; set; }

    // Whoever starts the countdown may do so before its own start step, which must not undo it.
    protected override void Start() { }

    protected override void OnEnable()
    {
        base.OnEnable();
        // It stood still while it was hidden, and its next second is yet to come.
        if (m_state == STATE.OVER || IsReplaced)
            return;
        ReduceRemainingSeconds();
        Write();
        // What ended meanwhile is told of at once.
        if (m_remainingSeconds == 0)
            m_lastCountdownTime = Time.RealNow - 1;
    }

    public void StartCountdown(int seconds, MODE mode, StdCallbackFunc? cb, bool isResetLabelColor = true)
    {
        if (isResetLabelColor)
            m_color = null;
        Begin(seconds, mode, cb);
    }

    public void StartCountdown(int seconds, StdCallbackFunc? cb, bool isResetLabelColor = true) =>
        StartCountdown(seconds, GetModeBySeconds(seconds), cb, isResetLabelColor);

    public void StartCountdown(int seconds, MODE mode) => StartCountdown(seconds, mode, null);

    /// <summary>Counts the time between two dates, whichever comes first.</summary>
    public void StartCountdown(DateTime startTime, DateTime endTime, MODE mode, StdCallbackFunc? cb) =>
        StartCountdown(XDateEx.GetSecondsBetween(startTime, endTime), mode, cb);

    /// <summary>From now on its seconds change together with those of all others that do the same: just after those of the clock.</summary>
    public void KeepStep() => m_lastCountdownTime = Time.RealNow - DeviceClock.UtcNow.TimeOfDay.TotalSeconds % 1 + BehindClock;

    public void ResetTo(int seconds) => StartCountdown(seconds, null);

    /// <summary>Counts up to a value; -1 calls back at the next second, for those who refresh themselves.</summary>
    public void StartIncrease(int seconds, MODE mode, StdCallbackFunc? cb, int maxSeconds)
    {
        var last = maxSeconds == -1 ? seconds : maxSeconds;
        Begin(Math.Min(seconds, last), mode, cb);
        (m_increaseOrReduce, m_maxSeconds) = (true, last);
    }

    public void StartIncrease(DateTime startTime, DateTime endTime, MODE mode, StdCallbackFunc? cb, int maxSeconds) =>
        StartIncrease(XDateEx.GetSecondsBetween(startTime, endTime), mode, cb, maxSeconds);

    /// <summary>Also calls back now and every few seconds.</summary>
    public void StartCountdownTimer(int seconds, MODE mode, int update_time, StdCallbackFunc updateCb, StdCallbackFunc? cb)
    {
        StartCountdown(seconds, mode, cb);
        CallRegularly(STATE.Timer, update_time, updateCb);
    }

    /// <summary>Ends already when so many seconds are left.</summary>
    public void StartCountdownSpecial(int showSeconds, int reduceTime, MODE mode, StdCallbackFunc? cb)
    {
        StartCountdown(showSeconds, mode, cb);
        (m_reduceTime, m_state) = (reduceTime, STATE.Special);
    }

    public void StartCountdownSpecialTimer(int showSeconds, int reduceTime, MODE mode, StdCallbackFunc? cb, int update_time,
        StdCallbackFunc timer_cb)
    {
        StartCountdownSpecial(showSeconds, reduceTime, mode, cb);
        CallRegularly(STATE.SpecialTimer, update_time, timer_cb);
    }

    /// <summary>Stops without calling back; the label keeps its text.</summary>
    public void StopCountDown()
    {
        m_cb = null;
        (before_string, after_string) = ("", "");
        FlashLabel(false);
        m_state = STATE.OVER;
    }

    /// <summary>The label's colour from the next start that doesn't reset it.</summary>
    public void SetLabelColor(Color c) => m_color = c;

    public void FlashLabel(bool b) => Flash(Label, b);

    /// <summary>Lets a label pulse red, or stops it.</summary>
    internal static void Flash(Label? label, bool b)
    {
        if (label is null)
            return;
        if (b)
        {
            // In steps, since every new colour of a text is painted anew.
            var (from, red) = (label.Color, new Color(1, 0, 0, 1));
            TweenValue.Begin(label.gameObject, FlashSeconds, 0, FlashSteps,
                at => label.Color = Color.Lerp(from, red, MathF.Round(at) / FlashSteps)).Style = TweenStyle.PingPong;
        }
        else if (label.GetComponent<TweenValue>() is { IsPlaying: true } running)
        {
            (running.Factor, running.Enabled) = (0, false);
        }
    }

    public sealed override void SmartUpdate()
    {
        if (m_state == STATE.OVER || Time.RealNow - m_lastCountdownTime < 1)
            return;
        if (IsReplaced)
            (m_state, m_cb) = (STATE.OVER, null);
        else
            OnSecond();
    }

    /// <summary>Runs once a second while the countdown runs; after a pause once for all seconds that have passed.</summary>
    protected virtual void OnSecond()
    {
        ReduceRemainingSeconds();
        Write();
        if (m_state is STATE.Timer or STATE.SpecialTimer && ++m_fixedCount >= m_timer)
        {
            m_fixedCount = 0;
            m_timeCb?.Invoke();
        }
        // The callback may have stopped the countdown or started another one.
        if (m_state == STATE.OVER)
            return;
        if (flash && m_remainingSeconds == FlashFrom)
            FlashLabel(true);
        if (m_remainingSeconds == 0 || m_increaseOrReduce && m_remainingSeconds == m_maxSeconds
            || m_state is STATE.Special or STATE.SpecialTimer && m_remainingSeconds <= m_reduceTime)
            End();
    }

    /// <summary>Counts the whole seconds since the last count; the rest counts next time.</summary>
    public virtual int ReduceRemainingSeconds()
    {
        var passed = (int)Math.Round(Time.RealNow - m_lastCountdownTime);
        if (passed < 1)
            return m_remainingSeconds;
        m_lastCountdownTime += passed;
        return m_remainingSeconds = m_increaseOrReduce
            ? Math.Min(m_remainingSeconds + passed, m_maxSeconds) : Math.Max(m_remainingSeconds - passed, 0);
    }

    void Begin(int seconds, MODE mode, StdCallbackFunc? cb)
    {
        // What is over already ends at the next second.
        seconds = Math.Max(seconds, 0);
        (m_state, m_remainingSeconds, m_mode, m_cb, m_increaseOrReduce) = (STATE.RUN, seconds, mode, cb, false);
        m_lastCountdownTime = Time.RealNow;
        FlashLabel(false);
        if (Label is { } label)
        {
            m_ownColor ??= label.Color;
            label.Color = m_color ?? m_ownColor.Value;
            Write();
        }
        StartSmartUpdate();
    }

    void Write()
    {
        Label.SetText(GetTimeString());
        m_written = Label?.Text ?? "";
    }

    void CallRegularly(STATE state, int seconds, StdCallbackFunc callback)
    {
        (m_state, m_timer, m_timeCb, m_fixedCount) = (state, seconds, callback, 0);
        callback();
    }

    /// <summary>Nothing may follow the callback, since it may destroy the countdown or start another one.</summary>
    void End()
    {
        m_state = STATE.OVER;
        var callback = m_cb;
        m_cb = null;
        if (callback is not null)
            RunOut(callback);
    }

    /// <summary>Calls whoever waited for a time. The player hasn't asked for what that brings.</summary>
    internal static void RunOut(StdCallbackFunc callback)
    {
        if (!XUIBehaviour.TakeAsNews(callback))
            ZemBridge.Quietly(new(callback));
    }
}

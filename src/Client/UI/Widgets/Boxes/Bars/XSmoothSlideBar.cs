namespace Crownmere;

/// <summary>A bar that glides to a new value and then calls back.</summary>
public class XSmoothSlideBar : SlideBar
{
    XUIEventCallback? m_callback;

    /// <summary>Full bars a second.</summary>
    public float speed { get; set; } = 1;

    /// <summary>Shows a value at once.</summary>
    public void SetTargetValue(float f) => SetTargetValue(f, false, null);

    /// <summary>Only a bar that glides calls back, one frame after it has arrived.</summary>
    public void SetTargetValue(float f, bool anim, XUIEventCallback? callback)
    {
        (m_targetValue, m_callback) = (f, callback);
        m_state = anim ? STATE.START_SLIDE : STATE.STOP_SLIDE;
        if (!anim)
            SetSlideValue(f);
    }

    public float GetTargetValue() => m_targetValue;

    public void SetText(string text) => Write("Label", text);

    public void SetTextKey(string text) => Write("Label", Localization.Get(text));

    public void SetBarColor(string colorName) => ShowColor(colorName);

    protected override void Slide()
    {
        if (Approach(speed * Time.Delta))
            return;
        m_state = STATE.STOP_SLIDE;
        m_callback?.Callback();
    }
}

/// <summary>A gliding bar as a ring: a round sprite "Foreground" that fills up.</summary>
public sealed class XSmoothCircleSliderBar : XSmoothSlideBar
{
    Sprite? Ring => gameObject.GetWidget<Sprite>("Foreground");

    public override void SetSlideValue(float value)
    {
        if (Ring is { } ring)
            ring.FillAmount = value;
    }

    public override float GetSlideValue() => Ring?.FillAmount ?? 0;
}

namespace Crownmere;

/// <summary>A bar that moves to its target at a steady speed and stops exactly there.</summary>
public abstract class SlideBar : XUIBehaviour
{
    public enum STATE { START_SLIDE, STOP_SLIDE, PAUSED_SLIDE }

    const float Near = 0.0001f;

    protected float m_targetValue;

    Slider? m_sliderBar;

    public STATE m_state { get; protected set; } = STATE.STOP_SLIDE;

    protected Slider? slideBar => m_sliderBar.Alive() ?? (m_sliderBar = gameObject.GetComponentInChildren<Slider>(inactiveToo: true));

    public virtual void SetSlideValue(float value)
    {
        if (slideBar is { } bar)
            bar.Value = value;
    }

    public virtual float GetSlideValue() => slideBar?.Value ?? 0;

    protected override void Update()
    {
        base.Update();
        if (m_state == STATE.START_SLIDE)
            Slide();
    }

    /// <summary>Runs in each frame while the bar moves.</summary>
    protected abstract void Slide();

    /// <summary>Goes on by so much of the bar. False when the target was reached before.</summary>
    protected bool Approach(float way)
    {
        var value = GetSlideValue();
        var left = m_targetValue - value;
        if (Math.Abs(left) < Near)
            return false;
        SetSlideValue(value + left * Math.Clamp(way / Math.Abs(left), 0, 1));
        return true;
    }

    /// <summary>Shows a text on a part that may be switched off.</summary>
    protected void Write(string part, string text)
    {
        if (Elements.Find(gameObject, part) is not { } at)
            return;
        at.SetActive(true);
        at.FindComponent<Label>().SetText(text);
    }

    /// <summary>The sprite of the bar, "Bar_" and a colour.</summary>
    protected void ShowColor(string colorName) => gameObject.Find("Foreground")?.GetComponent<Sprite>().SetSpriteName("Bar_" + colorName);
}

namespace Crownmere;

/// <summary>A gliding bar with two numbers: a fixed one, and one that runs from an old value to a new one.</summary>
public sealed class XSmoothMemorySlideBar : SlideBar
{
    public float speed { get; set; } = 1;

    public void SetTargetValue(float f, bool anim = false)
    {
        m_targetValue = f;
        m_state = anim ? STATE.START_SLIDE : STATE.STOP_SLIDE;
        if (!anim)
            SetSlideValue(f);
    }

    public float GetTargetValue() => m_targetValue;

    public void SetBarColor(string colorName) => ShowColor(colorName);

    public void SetText(string text) => Write("fixed_count", text);

    public void SetTextTarget(int oldCount, int newCount, float time) => Counter()?.StartCount(oldCount, newCount, time);

    /// <summary>Keeps the running number where it is.</summary>
    public void Stop() => Switch(false);

    public void Open() => Switch(true);

    protected override void Slide()
    {
        if (!Approach(speed * Time.Delta))
            m_state = STATE.STOP_SLIDE;
    }

    XCounter? Counter()
    {
        var at = Elements.Find(gameObject, "new_count");
        at?.SetActive(true);
        return at?.GetComponent<XCounter>();
    }

    void Switch(bool running)
    {
        if (Counter() is { } counter)
            counter.Enabled = running;
    }
}

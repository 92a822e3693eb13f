/*
 * Moves a label sideways through a scroll view in a routine that repeats until it is stopped, or
 * ends at once when the text fits. StartScrolling measures text and view and hands over to
 * PlayScrolling, which replaces a running routine with a new one. Widths and start are taken only
 * there, so PlayScrolling, Reset and OnEnable run on the last measurements.
 */
using System.Collections;

namespace Crownmere;

/// <summary>A line that runs through its window when it is too long for it, and rests when it fits.</summary>
public sealed class ScrollingText : Component
{
    const float Speed = 90, Delay = 1.5f;

    float m_speed = Speed, m_delay = Delay;
    /// <summary>
    /// Stays set when Scroll ends by itself on a text that fits; StopScrolling clears it, so
    /// OnEnable doesn't restart a stopped text.
    /// </summary>
    Routine? m_running;
    /// <summary>
    /// While the label is still at m_last, where Scroll put it, StartScrolling returns it to
    /// m_start; a place given to it since becomes the new start.
    /// </summary>
    Vector3 m_start, m_last;
    float m_textWidth, m_viewWidth;

    public Label? textLabel { get; set; }

    public ScrollView? scrollView { get; set; }

    protected override void Awake()
    {
        textLabel ??= GetComponent<Label>();
        scrollView ??= gameObject.GetComponentInParent<ScrollView>();
    }

    protected override void OnEnable()
    {
        // It stood still while it was hidden.
        if (m_running is not null)
            PlayScrolling();
    }

    public void StartScrolling(string text, float scrollSpeed = Speed, float initialDelay = Delay)
    {
        textLabel.SetText(text);
        StartScrolling(scrollSpeed, initialDelay);
    }

    public void StartScrolling(float scrollSpeed = Speed, float initialDelay = Delay)
    {
        if (!textLabel.IsAlive() || !scrollView.IsAlive())
            return;
        // A text that was stopped on its way, or whose screen was closed, would begin the next one there.
        if (textLabel.gameObject.LocalPosition == m_last)
            textLabel.gameObject.LocalPosition = m_start;
        (m_speed, m_delay) = (scrollSpeed, initialDelay);
        scrollView.ResetPosition();
        (m_textWidth, m_viewWidth, m_start) = (textLabel.Width, scrollView.Panel.Width, textLabel.gameObject.LocalPosition);
        PlayScrolling();
    }

    public void PlayScrolling()
    {
        StopScrolling();
        m_running = StartRoutine(Scroll(textLabel!.gameObject));
    }

    public void StopScrolling()
    {
        m_running?.Stop();
        m_running = null;
    }

    public void Reset()
    {
        if (textLabel.IsAlive() && scrollView.IsAlive())
            PlayScrolling();
    }

    public void Clear()
    {
        StopScrolling();
        textLabel.SetText("");
    }

    IEnumerator Scroll(GameObject text)
    {
        while (true)
        {
            Put(m_start.X);
            if (m_textWidth <= m_viewWidth)
                yield break;
            yield return new WaitSeconds(m_delay);
            // With a text 300 wide, a view 200 wide and a start at 0, x runs from 0 to -300, then
            // from 200 back to 0: at speed 90 about 3.3 and 2.2 seconds.
            for (var x = m_start.X; x > m_start.X - m_textWidth; x -= m_speed * Time.Delta)
            {
                Put(x);
                yield return null;
            }
            for (var x = m_start.X + m_viewWidth; x > m_start.X; x -= m_speed * Time.Delta)
            {
                Put(x);
                yield return null;
            }
        }

        void Put(float x) => text.LocalPosition = m_last = m_start with { X = x };
    }
}
